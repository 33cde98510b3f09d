import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { randomText } from '../../kernel/ids'
import type { Module } from '../../kernel/module'
import { pageAddress } from '../../notify'
import { People } from '../../people'
import { Deliveries, Targets } from '../targets/target-records'
import { begin, GIVEN_UP, giveUpErased } from './send-waiting'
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
    queue(call, kind, () => JSON.stringify({ text, url: pageAddress(call, link) })),
  'person.erased': (call, { person }) => forgetNewsOf(call, person),
  'lead.erased': (call, { lead }) => forgetNewsOf(call, lead),
}

/** What tells of them is neither sent nor kept any more. */
function forgetNewsOf(call: ChangeCall, id: string) {
  const deliveries = call.records(Deliveries)
  for (const delivery of deliveries.find()) if (delivery.body.includes(id)) deliveries.erase(delivery.id)
}

/** Whose record still says who they were. */
export function forgetLeaver(call: ChangeCall, person: string) {
  const { name } = call.records(People).need(person)
  // chats and sales tell of people by name; a single word may stand anywhere, and tells nobody who it was
  forgetAfterwards(call, [person, ...(name.includes(' ') ? [name] : [])])
}

/** That somebody left is still to be sent, as other tools close their accounts by it, and isn't kept after that. */
function forgetAfterwards(call: ChangeCall, traces: string[]) {
  const deliveries = call.records(Deliveries)
  const at = new Date(call.now.getTime() + GIVEN_UP)
  for (const { id, due, body } of deliveries.find()) {
    if (!traces.some(trace => body.includes(trace))) continue
    deliveries.change(id, due ? { isOfErased: true } : { body: '' })
    if (due) call.later(giveUpErased, { delivery: id }, { at, key: id })
  }
}

/** Of those who were erased while news of them was on its way, before that was kept in mind. */
export function forgetEarlierLeavers(call: ChangeCall) {
  const told = call
    .records(Deliveries)
    .find()
    .flatMap(({ event, body }) => (event.startsWith('person.') && body ? [JSON.parse(body).data.id] : []))
  for (const id of new Set<string>(told))
    if (call.records(People).get(id)?.isForgotten) forgetAfterwards(call, [id])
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
