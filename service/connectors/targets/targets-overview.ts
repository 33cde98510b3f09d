import type { TargetsOverview } from '../../../model/connectors/overview'
import type { ConnectorTarget } from '../../../model/connectors/targets'
import type { ReadCall } from '../../kernel/call'
import { connectionTo } from '../../kernel/connections'
import type { Rec } from '../../kernel/store/kind'
import { type StoredTarget, Targets } from './target-records'

export function targetsOverview(call: ReadCall): TargetsOverview {
  const targets = call.seen(Targets).find().map(targetView(call))
  return {
    webhooks: targets.filter(({ kind }) => kind === 'webhook'),
    chats: targets.filter(({ kind }) => kind !== 'webhook'),
    events: [],
    kinds: [],
  }
}

/** Without its address, which lets anybody in who knows it. */
const targetView =
  (call: ReadCall) =>
  ({ id, kind, name, urlHint, events, enabled, by }: Rec<StoredTarget>): ConnectorTarget => {
    const { lastOk = '', lastError = '' } = connectionTo(call, `target:${id}`) ?? {}
    const state = lastError ? 'attention' : lastOk ? 'ok' : 'new'
    return {
      ...{ id, kind, name, urlHint, events, enabled, lastError, lastOkAt: lastOk },
      state: enabled ? state : 'off',
      pending: false,
      createdBy: call.member(by)?.name ?? '',
    }
  }
