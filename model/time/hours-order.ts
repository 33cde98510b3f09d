import type { HoursPerson } from './hours'

/** The figures of a person that can be compared; where there is none, it is the lowest. */
const FIGURES = {
  worked: ({ totals }) => totals.workedMin,
  pct: ({ totals }) => totals.hoursPct ?? -1,
  attendance: ({ totals }) => totals.attendanceRate ?? -1,
  punctuality: ({ totals }) => totals.punctuality ?? -1,
  late: ({ totals }) => totals.late,
  absent: ({ totals }) => totals.absent,
  leave: ({ totals }) => totals.leave + totals.unpaid,
  flags: ({ flags }) => flags,
} satisfies Record<string, (person: HoursPerson) => number>

export type HoursFigure = keyof typeof FIGURES
export const HOURS_ORDERS = [...(Object.keys(FIGURES) as HoursFigure[]), 'name', 'dept'] as const

export interface HoursOrder {
  by: (typeof HOURS_ORDERS)[number]
  /** the most first */
  down: boolean
}

/** People who are equal stand in the order of their names, whichever way it is sorted. */
export function inOrder({ by, down }: HoursOrder) {
  const byName = (one: HoursPerson, other: HoursPerson) => one.name.localeCompare(other.name)
  const compare = {
    name: byName,
    dept: (one: HoursPerson, other: HoursPerson) => one.dept.localeCompare(other.dept),
  }
  return (one: HoursPerson, other: HoursPerson) => {
    const order =
      by === 'name' || by === 'dept' ? compare[by](one, other) : FIGURES[by](one) - FIGURES[by](other)
    return order * (down ? -1 : 1) || byName(one, other)
  }
}
