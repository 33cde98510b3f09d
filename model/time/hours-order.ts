import type { HoursPerson, RosterPerson } from './hours'

/** The figures of a person that can be compared; where there is none, it is the lowest. */
const FIGURES = {
  worked: ({ totals }) => totals.workedMin,
  pct: ({ totals }) => totals.hoursPct ?? -1,
  attendance: ({ totals }) => totals.attendanceRate ?? -1,
  punctuality: ({ totals }) => totals.punctuality ?? -1,
  late: ({ totals }) => totals.late,
  early: ({ totals }) => totals.early,
  absent: ({ totals }) => totals.absent,
  leave: ({ totals }) => totals.leave + totals.unpaid,
  flags: ({ flags }) => flags,
} satisfies Record<string, (person: Pick<HoursPerson, 'totals' | 'flags'>) => number>

export type HoursFigure = keyof typeof FIGURES
export const HOURS_ORDERS = [...(Object.keys(FIGURES) as HoursFigure[]), 'name', 'dept'] as const

export interface HoursOrder {
  by: (typeof HOURS_ORDERS)[number]
  /** the most first */
  down: boolean
}

export const figureOf = (figure: HoursFigure, person: Pick<HoursPerson, 'totals' | 'flags'>) =>
  FIGURES[figure](person)

const byName = (one: Named, other: Named) => one.name.localeCompare(other.name)
type Named = Pick<RosterPerson, 'name'>

/** People who are equal stand in the order of their names, whichever way it is sorted. */
export const figureOrder =
  (down: boolean) => (one: Named & { figure: number }, other: Named & { figure: number }) =>
    (one.figure - other.figure) * (down ? -1 : 1) || byName(one, other)

export const nameOrder = (by: 'name' | 'dept', down: boolean) => (one: RosterPerson, other: RosterPerson) =>
  one[by].localeCompare(other[by]) * (down ? -1 : 1) || byName(one, other)
