import { dayOfMoment, monthEnd, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { clamp } from '../../../model/numbers'
import type { DaysOff, SettledDay, SheetLine } from '../../../model/payroll/salary-month'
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
  const voids = [...runs.values()].flatMap(({ filledAt, voided }) =>
    voided ? { from: filledAt, to: voided.at } : [],
  )
  /** It left out what another one had settled that counts no more. */
  const lacksDays = (at: string) => voids.some(({ from, to }) => from <= at && at < to)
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
      const { month, filledAt, daysKnownIn } = run
      const at = addedAt ?? filledAt
      // earlier versions never came back to the day itself
      const seen = daysKnownIn === undefined ? dayOfMoment(at) : lastDayOver(at)
      const isWhole = daysKnownIn === undefined || !lacksDays(at)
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

/** All that these lines settled, by day: where somebody put back what days had cost, they cost nothing. */
export function settledDays(lines: Pick<StoredLine, 'attendance'>[]) {
  const settled = new Map<string, Required<SettledDay>>()
  for (const { attendance } of lines)
    for (const [key, { days, cut, free = 0 }] of Object.entries(attendance?.each ?? {})) {
      const before = settled.get(key) ?? { days: 0, cut: 0, free: 0 }
      const taken = cut > 0 ? shareTaken(attendance) : 1
      settled.set(key, {
        days: before.days + days,
        cut: before.cut + cut * taken,
        free: before.free + free + (days - free) * (1 - taken),
      })
    }
  return settled
}

const shareTaken = ({ cut, cost = cut }: Partial<DaysOff> = {}) =>
  cost && cut !== undefined ? cut / cost : 1

/** What a line's basic lacks, or has more, for days off and what was paid too much before. */
export const takenOffBasic = ({ attendance, recovery }: Taken) =>
  (attendance?.cut ?? 0) - (attendance?.back?.amount ?? 0) + (recovery?.amount ?? 0)

type Taken = { [Name in 'attendance' | 'recovery']?: SheetLine[Name] | undefined }

/**
 * What days off still take from a line whose basic was typed anew: what was put back is for good. More than that, or other
 * parts of the pay as well, is a change of pay.
 */
export function stillCut(attendance: DaysOff, more: number): DaysOff {
  const { cut, cost = cut } = attendance
  return more && clamp(cut - more, 0, cost) === cut - more
    ? { ...attendance, cut: cut - more, cost }
    : attendance
}
