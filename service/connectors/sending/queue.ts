import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { randomText } from '../../kernel/ids'
import type { Module } from '../../kernel/module'
import { pagePath } from '../../notify'
import { Deliveries, type Delivery, Targets } from '../targets/target-records'
import { begin } from './send-waiting'
import { WEBHOOK_EVENTS } from './webhook-events'

/** What happens in the company is written down for whoever chose it, in the transaction in which it happens. */
export const hears: Module['on'] = {
  ...Object.fromEntries(
    WEBHOOK_EVENTS.map(({ id, data }) => [
      id,
      (call: ChangeCall, news: never) =>
        queue(call, id, () => {
          const facts = data(call, news)
          return facts && webhookBody(call, id, facts)
        }),
    ]),
  ),
  'channels.told': (call, { kind, text, link }) =>
    queue(call, kind, () => JSON.stringify({ text, url: call.office.settings.origin + pagePath(link) })),
  'person.erased': (call, { person }) => forgetNewsOf(call, person),
  'lead.erased': (call, { lead }) => forgetNewsOf(call, lead),
  // that they left is still to be sent: other tools close their accounts by it
  'person.forgetting': (call, { person }) => forgetNewsOf(call, person, ({ due }) => !due),
}

/** What tells of them is neither sent nor kept any more. */
function forgetNewsOf(call: ChangeCall, id: string, isOver: (delivery: Delivery) => boolean = () => true) {
  const deliveries = call.records(Deliveries)
  for (const delivery of deliveries.find())
    if (delivery.body.includes(id) && isOver(delivery)) deliveries.erase(delivery.id)
}

function queue(call: ChangeCall, event: string, write: () => string | undefined) {
  const targets = call
    .records(Targets)
    .find()
    .filter(({ enabled, events }) => enabled && events.includes(event))
  const body = targets.length ? write() : undefined
  if (!body) return
  const at = call.now.toISOString()
  for (const { id: target } of targets) {
    call.records(Deliveries).add({ ...NEW_DELIVERY, target, event, body, at, due: at })
    begin(call, target)
  }
}

export const NEW_DELIVERY = {
  ...{ test: false, hasArrived: false },
  ...{ code: 0, ms: 0, attempts: 0, error: '' },
}

/** Kept as the very letters that are signed and sent. */
export function webhookBody(call: ReadCall, event: string, data: object) {
  const { number } = call.company
  const company = { id: String(number), name: companyDetails(call).name }
  const created_at = call.now.toISOString()
  return JSON.stringify({ id: `evt_${randomText(20)}`, event, created_at, company, data })
}
