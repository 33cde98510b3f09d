import {
  addDays,
  dayOfMoment,
  earlierOf,
  laterOf,
  monthEnd,
  monthLater,
  monthStart,
  monthYear,
  todayBd,
} from '../../../model/dates'
import { MONTHS_PUT_RIGHT } from '../../../model/payroll/graded-pay'
import { rememberedBy } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { changedDays, hasTimes } from '../../time'
import { backSince } from '../profiles/back-since'
import type { StoredProfile } from '../profiles/profile-records'
import type { paidStays } from '../profiles/stays'
import { Runs, type StoredRun } from './month-records'
import { currentRun, runsOf } from './runs'
import { type SettlingLine, settlingLines } from './settled-days'

export interface Unsettled {
  lines: SettlingLine[]
  /**
   * those that they are paid for: no day until `closed` is looked at again, nor one after `end`, and until `to` only where it
   * changed
   */
  months: Map<string, { closed: string; to: string; end?: string | undefined }>
  changed: ReadonlySet<string>
  /** the first day to look at */
  from: string
}

/** Which of these people's days are still to be settled with a month's sheet. */
export function unsettledDays(
  call: ReadCall,
  month: string,
  profiles: Rec<StoredProfile>[],
  { at, last, stays }: { at: string; last: string; stays: ReturnType<typeof paidStays> },
) {
  const first = `${monthLater(month, -MONTHS_PUT_RIGHT)}-01`
  const to = earlierOf(addDays(`${month}-01`, -1), last)
  const changedSince = rememberedBy(
    ({ id }: Rec<StoredRun>) => id,
    ({ filledAt: at, daysKnownIn: seq }) =>
      // what earlier versions counted stays as it is
      seq === undefined ? () => NONE : changedDays(call, { from: first, to, at, seq }),
  )

  /** Days that are paid after all, and no sheet has looked at. */
  function paidSince(person: string, month: string, { filledAt }: StoredRun) {
    const { earlier, longer } = stays.paidSince(person, month, filledAt)
    // nobody's times are taken in for days before their first: until some are, who came then isn't known
    return hasTimes(call, person, earlier) ? [...earlier, ...longer] : longer
  }

  // of thousands, hardly anybody has more to settle than what came since the last sheet
  const before = runBefore(call, month, first)
  const newest = before && settlingLines(call, before.month, idsOf(profiles))
  const isSettled = ({ id, person }: Rec<StoredProfile>) => {
    const [line] = newest?.(id) ?? []
    if (!before || !line?.to || line.at !== before.filledAt) return false
    const isWhole = addDays(line.to, 1) >= `${before.month}-01` && !line.attendance?.upTo
    return (
      isWhole &&
      !line.paysFor.length &&
      !changedSince(before)(person).size &&
      !stays.movedFrom(person, before.month, before.filledAt)
    )
  }
  const others = new Set(idsOf(profiles.filter(one => !isSettled(one))))
  const all = settlingLines(call, first.slice(0, 7), [...others])
  const linesOf = (id: string) => (others.has(id) ? all(id) : (newest?.(id) ?? []))

  /** The months that somebody is paid for, and the sheet that looked at them last. */
  function monthsPaid(lines: SettlingLine[]) {
    const paid = new Map(lines.flatMap(line => line.paysFor.map(one => [one, line.at])))
    for (const line of lines) paid.set(line.month, line.at)
    return [...paid].flatMap(([one, since]) => {
      if (one >= month || `${one}-01` < first || since > at) return []
      const end = monthEnd(`${one}-01`)
      const settling = lines.filter(line => line.month === one || (line.month > one && line.at > since))
      const upTo = (some: SettlingLine[]) =>
        earlierOf(
          end,
          some
            .map(({ to }) => to)
            .sort()
            .at(-1) ?? '',
        )
      const closed = upTo(settling.filter(({ run }) => run.daysKnownIn === undefined))
      const to = upTo(settling)
      const run = settling.findLast(line => line.to >= to)?.run
      return [{ month: one, closed, to, run }]
    })
  }

  const voided = runsOf(call, month).filter(({ daysKnownIn }) => daysKnownIn === undefined)
  /** Made anew, a month leaves what its sheet of an earlier version had lacked to the later one that took it off. */
  function endOf(lines: SettlingLine[]) {
    const later = lines.find(
      ({ month: other, run, attendance }) =>
        other > month && run.daysKnownIn === undefined && attendance?.earlier?.includes(monthYear(month)),
    )
    const before = later && voided.find(run => run.filledAt < later.at && (run.voided?.at ?? '') > later.at)
    return before && dayOfMoment(before.filledAt)
  }

  const began = backSince(call, month)
  return new Map(
    profiles.flatMap(({ id, person }): [string, Unsettled][] => {
      const back = began(person)
      const lines = linesOf(id).filter(line => line.month >= back)
      const earlier = monthsPaid(lines)
      const own = { month, closed: '', to: '', end: voided.length ? endOf(lines) : undefined }
      const months = new Map([...earlier, own].map(one => [one.month, one]))
      const [run] = earlier
        .flatMap(({ run }) => (run?.daysKnownIn === undefined ? [] : run))
        .sort((one, other) => one.filledAt.localeCompare(other.filledAt))
      const isClosed = (day: string) => day <= (months.get(day.slice(0, 7))?.closed ?? day)
      const paid = earlier.flatMap(({ month, run }) => (run ? paidSince(person, month, run) : []))
      const changed = new Set(
        [...(run ? changedSince(run)(person) : NONE), ...paid].filter(day => !isClosed(day)),
      )
      const uncounted = [...months.values()].flatMap(one => {
        const next = one.to ? addDays(one.to, 1) : ''
        return next.slice(0, 7) > one.month ? [] : laterOf(`${one.month}-01`, next)
      })
      const [from] = [...uncounted, ...[...changed].map(day => monthStart(day))]
        .filter(day => day <= last)
        .sort()
      return from ? [[id, { lines, months, changed, from }]] : []
    }),
  )
}

const NONE: ReadonlySet<string> = new Set()

const idsOf = (profiles: Rec<StoredProfile>[]) => profiles.map(({ id }) => id)

/** The sheet of the month before, where it was made after all others and with all that they settled. */
function runBefore(call: ReadCall, month: string, first: string) {
  const runs = call.records(Runs).find({ month: { from: first.slice(0, 7) } }, { by: 'month' })
  const last = runs.findLast(({ status }) => status !== 'void')
  const savedAt = (run?: StoredRun) => run?.savedAt ?? run?.filledAt ?? ''
  const isOverNewer = (run: StoredRun) =>
    run.status === 'void'
      ? savedAt(run) <= savedAt(last) && (run.voided?.at ?? '') > (last?.filledAt ?? '')
      : run.filledAt > (last?.filledAt ?? '')
  /** What somebody put back there by hand may have been given back already. */
  const isChangedSince = ({ id, changedIn }: Rec<StoredRun>) =>
    id !== last?.id && changedIn > (last?.daysKnownIn ?? Number.POSITIVE_INFINITY)
  return last?.month === monthLater(month, -1) && !runs.some(run => isOverNewer(run) || isChangedSince(run))
    ? last
    : undefined
}

/** Whoever is added to a saved sheet is counted as it was made, unless the next one was made without them since. */
export function workedOutAt(call: ReadCall, month: string) {
  const made = currentRun(call, month)?.filledAt
  const isNextMade = call
    .records(Runs)
    .find({ month: { from: monthLater(month, 1) } })
    .some(({ status, filledAt }) => status !== 'void' && filledAt > (made ?? ''))
  return made && !isNextMade ? made : call.now.toISOString()
}

/** The days whose cost a month's sheet may still put right. */
export const daysPutRight = (call: ReadCall, month: string) => ({
  from: `${monthLater(month, -MONTHS_PUT_RIGHT)}-01`,
  to: earlierOf(monthEnd(`${month}-01`), todayBd(call.now)),
})

/** No sheet puts right any more what one of an earlier version counted, or one of long ago. */
export function staysTakenOff(call: ReadCall, day: string) {
  const month = day.slice(0, 7)
  const isCounted = ({ status, daysKnownIn, filledAt }: StoredRun) =>
    status !== 'void' && daysKnownIn === undefined && day <= dayOfMoment(filledAt)
  return (
    month < monthLater(todayBd(call.now), -MONTHS_PUT_RIGHT) ||
    call
      .records(Runs)
      .find({ month: { from: month } })
      .some(isCounted)
  )
}
