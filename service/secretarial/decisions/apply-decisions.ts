/*
 * Carries out the items of an event on the book, either at once or through a job on the day when
 * they take effect. Both ways run the item's entry in `EFFECTS` with a `BookWriter`, then add the
 * changes it gathered to the event. An item is known by its place in the event's list, which ties
 * it to its certificate lines and its job.
 */
import { todayBd } from '../../../model/dates'
import { effectiveDay } from '../../../model/secretarial/answers'
import type { CertificateLine, DecisionItem } from '../../../model/secretarial/book'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { BookWriter } from '../book/change-book'
import { Events, type StoredEvent } from '../book/records'
import type { Decided } from './decided'
import { EFFECTS, TAKES_EFFECT_LATER } from './effects'

/** Does to the book what was decided, and notes with the event what that changed. */
export function applyDecisions(call: ChangeCall, event: Rec<StoredEvent>, certs: CertificateLine[]) {
  const book = new BookWriter(call)
  for (const [place, item] of event.data.items.entries()) {
    // Only an explicit `false` holds an item back; one without `passed` is carried out.
    if (item.passed === false) continue
    const decided = decidedOf(
      event,
      item,
      certs.filter(line => line.item === place),
    )
    const day = effectiveDay(decided)
    // An effective day of today or earlier is applied right away. A later one waits for its start
    // in Dhaka: 2027-01-05 begins at 18:00 UTC on the 4th.
    if (TAKES_EFFECT_LATER.includes(item.key) && day > todayBd(call.now))
      call.later(takeEffect, { event: event.id, place }, { at: startOf(day), key: keyOf(event.id, place) })
    else EFFECTS[item.key]?.(book, decided)
  }
  noteChanges(book, event.id)
}

export const takeEffect = job('cosec.effect', {
  run(call, { event: id, place }: { event: string; place: number }) {
    const event = call.records(Events).need(id)
    const item = event.data.items[place]
    if (!item) return
    const book = new BookWriter(call)
    EFFECTS[item.key]?.(book, decidedOf(event, item, []))
    noteChanges(book, id)
  },
})

/** What was to change on a later day doesn't any more. */
export function forgetLaterEffects(call: ChangeCall, { id, data }: Rec<StoredEvent>) {
  // Goes through all places without asking which of them had a job waiting.
  for (const place of data.items.keys()) call.forget(takeEffect, keyOf(id, place))
}

const decidedOf = (
  { id, date }: Rec<StoredEvent>,
  { key, answers }: DecisionItem,
  certs: CertificateLine[],
): Decided => ({ key, answers, event: id, date, certs })

/**
 * Scheduling and forgetting must build the same key, or the job would still run: item 0 of event
 * `e1` is `e1.0`.
 */
const keyOf = (event: string, place: number) => `${event}.${place}`

/** Days of the company begin in Dhaka. */
const startOf = (day: string) => new Date(`${day}T00:00:00+06:00`)

function noteChanges({ call, changes }: BookWriter, event: string) {
  // Appended, not replaced: a job that runs later must keep what the items applied at once have
  // noted.
  const earlier = call.records(Events).need(event).changes
  call.records(Events).change(event, { changes: [...earlier, ...changes] })
}
