/*
 * Puts together what the settings show of targets: webhooks and chats apart, the events and kinds
 * on offer, and how each target fares. A target's state comes from the connection named after its
 * id, and pending from its deliveries: an empty due sorts before '0', so those that arrived or
 * were given up don't count.
 */
import type { TargetsOverview } from '../../../model/connectors/overview'
import type { ConnectorTarget } from '../../../model/connectors/targets'
import { CHANNEL_KINDS } from '../../../model/notify/kinds'
import { upperFirst } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { connectionTo } from '../../kernel/connections'
import type { Rec } from '../../kernel/store/kind'
import { WEBHOOK_EVENTS } from '../sending/webhook-events'
import { Deliveries, type StoredTarget, Targets } from './target-records'

export function targetsOverview(call: ReadCall): TargetsOverview {
  const targets = call.seen(Targets).find().map(targetView(call))
  // Events of people are offered whatever the company's modules are, the others when their module
  // is in its list.
  const modules: string[] = ['people', ...companyDetails(call).modules]
  return {
    webhooks: targets.filter(({ kind }) => kind === 'webhook'),
    chats: targets.filter(({ kind }) => kind !== 'webhook'),
    events: WEBHOOK_EVENTS.flatMap(({ id, label, module }) =>
      modules.includes(module) ? { id, label, module } : [],
    ),
    kinds: CHANNEL_KINDS.map(id => ({ id, label: upperFirst(id) })),
  }
}

/** Without its address, which lets anybody in who knows it. */
const targetView =
  (call: ReadCall) =>
  ({ id, kind, name, urlHint, events, enabled, by }: Rec<StoredTarget>): ConnectorTarget => {
    // Without a connection both are empty and the state is new. An error outweighs an earlier
    // success, and a pause outweighs both.
    const { lastOk = '', lastError = '' } = connectionTo(call, `target:${id}`) ?? {}
    const state = lastError ? 'attention' : lastOk ? 'ok' : 'new'
    return {
      ...{ id, kind, name, urlHint, events, enabled, lastError, lastOkAt: lastOk },
      state: enabled ? state : 'off',
      pending: call.records(Deliveries).first({ target: id, due: { from: '0' } }) !== undefined,
      createdBy: call.member(by)?.name ?? '',
    }
  }
