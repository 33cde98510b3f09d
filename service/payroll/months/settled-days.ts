import { dayOfMoment, laterOf, monthEnd, monthYear, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import type { DaysOff, SettledDay, SheetLine } from '../../../model/payroll/salary-month'
import { plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { DayOff } from '../../time'
import { Runs, type StoredLine, type StoredRun } from './month-records'
import { countedLines } from './runs'

/** What a salary line says of the days that were settled with it. */
export interface SettlingLine extends Pick<StoredLine, 'attendance'> {
  run: Rec<StoredRun>
  month: string
  /** when its pay was worked out */
  at: string
  /** the last day that was over by then, and needs no second look unless it changes */
  to: string
  /** the months without a line of their own that it paid late */
  paysFor: string[]
}

/** The lines of these people since a month, by profile, as they were made. */
export function settlingLines(call: ReadCall, from: string, profiles: string[]) {
  const runs = new Map(
    call
      .records(Runs)
      .find({ month: { from } }, { by: 'month' })
      .map(run => [run.id, run]),
  )
  const gone = [...runs.values()].flatMap(
    ({ id, filledAt, savedAt = filledAt, voided, settledUntil = [] }) => [
      ...(voided ? [{ run: id, profile: '', from: savedAt, to: voided.at }] : []),
      ...settledUntil.map(one => ({ run: id, ...one })),
    ],
  )
  /** It left out what another sheet had settled that counts no more. */
  const lacksDays = (whose: string, own: string, { at, saved }: { at: string; saved: string }) =>
    gone.some(
      ({ run, profile, from, to }) =>
        run !== own && (!profile || profile === whose) && from <= saved && at < to,
    )
  const lines = countedLines(call)
    .pick({ profile: { in: profiles }, month: { from } }, [
      'profile',
      'run',
      'attendance',
      'arrears',
      'addedAt',
    ])
    .flatMap(([, profile, id, attendance, arrears, addedAt]) => {
      const run = runs.get(id)
      if (!run) return []
      const { month, filledAt, savedAt = filledAt, daysKnownIn } = run
      const at = addedAt ?? filledAt
      // earlier versions never came back to the day itself
      const seen = daysKnownIn === undefined ? dayOfMoment(at) : lastDayOver(at)
      const isWhole =
        daysKnownIn === undefined || !lacksDays(profile, id, { at, saved: laterOf(at, savedAt) })
      const to = isWhole ? ([monthEnd(`${month}-01`), seen, attendance?.upTo ?? seen].sort()[0] ?? '') : ''
      const paysFor = Object.keys(arrears?.months ?? {})
      return { profile, line: { run, month, at, to, paysFor, ...(attendance && { attendance }) } }
    })
  const known = groupBy(lines, ({ profile }) => profile)
  return (profile: string): SettlingLine[] =>
    (known.get(profile) ?? []).map(({ line }) => line).sort((one, other) => one.at.localeCompare(other.at))
}

/** A night's shift ends in the next morning. */
export const lastDayOver = (at: string) => todayBd(Date.parse(at) - (24 + 8) * 3_600_000)

/** Besides what Time tells of days: what being late often came to in a month. */
type Settled = DayOff['of'] | 'often'

export const keyOf = (day: string, of: Settled) => `${day} ${of}`

export function readKey(key: string) {
  const [day = '', of] = key.split(' ') as [string, Settled]
  return { day, of }
}

/** All that these lines settled, by day. `costs` tells what days come to that changed since. */
export function settledDays(
  lines: Pick<StoredLine, 'attendance'>[],
  costs: (key: string) => number | undefined = () => undefined,
) {
  const settled = new Map<string, Required<SettledDay>>()
  const meant = new Set(lines.flatMap(({ attendance }) => meantIn(attendance?.each)))
  const order = (key: string, { days, cut }: SettledDay) => {
    const now = costs(key)
    if (meant.has(key)) return 0
    return now !== undefined && (cut > 0 ? now < days : now > 0) ? 1 : 2
  }
  for (const { attendance } of lines)
    for (const [key, { days, cut, free }] of attendance ? settledBy(attendance, order) : []) {
      const before = settled.get(key) ?? { days: 0, cut: 0, free: 0 }
      settled.set(key, { days: before.days + days, cut: before.cut + cut, free: before.free + free })
    }
  return settled
}

/** A day that came to something else, as an officer had seen to it by hand already. */
export const MEANT: SettledDay = { days: 0, cut: 0 }

const meantIn = (each: DaysOff['each'] = {}) =>
  Object.entries(each).flatMap(([key, { days, cut }]) => (days || cut ? [] : key))

/**
 * What an officer put back by hand, or took out of what the line gives back, counts for the days that turned out to be so,
 * and else for the earliest.
 */
function settledBy(attendance: DaysOff, order: (key: string, day: SettledDay) => number) {
  const { cut: taken, cost = taken, each = {} } = attendance
  let putBack = cost - taken
  let takenOut = allBack(each) - (attendance.back?.amount ?? 0)
  return Object.entries(each)
    .sort(
      ([one, day], [other, otherDay]) => order(one, day) - order(other, otherDay) || one.localeCompare(other),
    )
    .map(([key, { days, cut, free = 0 }]): [string, Required<SettledDay>] => {
      const byHand = cut > 0 ? Math.min(cut, putBack) : Math.max(cut, -takenOut)
      if (cut > 0) putBack -= byHand
      else takenOut += byHand
      const share = cut && byHand / cut
      return [key, { days, cut: cut - byHand, free: free + (days - free) * share }]
    })
}

const allBack = (each: DaysOff['each'] = {}) =>
  -Math.round(sumOf(Object.values(each), ({ cut }) => Math.min(0, cut)))

/** What a line gives back for days that an earlier one took off. */
export function backFor(each: DaysOff['each'] = {}, amount = allBack(each)): Pick<DaysOff, 'back'> {
  if (!amount) return {}
  const all = Object.entries(each).filter(([, { cut }]) => cut < 0)
  const days = toHundredths(-sumOf(all, ([, one]) => one.days))
  const text = `${formatTaka(amount)} back for ${plural(days, 'day')} in ${monthsOf(all.map(([key]) => readKey(key)))}`
  return { back: { amount, text } }
}

export const monthsOf = (days: { day: string }[]) =>
  joinNames([...new Set(days.map(({ day }) => day.slice(0, 7)))].sort().map(monthYear))

/** Parts of a day are counted in hundredths. */
export const toHundredths = (days: number) => Math.round(days * 100) / 100

/** What a line's basic lacks, or has more, for days off and what was paid too much before. */
export const takenOffBasic = ({ attendance, recovery }: Taken) =>
  (attendance?.cut ?? 0) - (attendance?.back?.amount ?? 0) + (recovery?.amount ?? 0)

type Taken = { [Name in 'attendance' | 'recovery']?: SheetLine[Name] | undefined }

/**
 * What days off still take from a line, or give back with it, once its basic was typed anew: what somebody put back or took out
 * is for good. More than that, or other parts of the pay as well, is a change of pay.
 */
export function stillCut(attendance: DaysOff, more: number): DaysOff {
  const { back, ...others } = attendance
  const { cut, cost = cut, each } = others
  const given = back?.amount ?? 0
  // what was typed before is undone first
  const putBack = more > 0 ? Math.max(0, more - (allBack(each) - given)) : Math.max(more, cut - cost)
  const givenNow = given + more - putBack
  if (!more || putBack > cut || givenNow < 0) return attendance
  return { ...others, cut: cut - putBack, cost, ...backFor(each, givenNow) }
}
