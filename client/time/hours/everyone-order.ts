import type { HoursPerson } from '../../../model/time/hours'
import { HOW_COUNTED, hoursText, percentText } from './hours-words'

type Figure = 'worked' | 'pct' | 'attendance' | 'punctuality' | 'late' | 'absent' | 'leave' | 'flags'
export type SortKey = Figure | 'name'

interface EveryoneColumn {
  label: string
  hint?: string
  /** what it is sorted by */
  value(person: HoursPerson): number
  text(person: HoursPerson): string
}

const count = (label: string, of: (person: HoursPerson) => number): EveryoneColumn => ({
  label,
  value: of,
  text: person => (of(person) ? String(of(person)) : '—'),
})
const share = (label: string, hint: string, of: (person: HoursPerson) => number | null): EveryoneColumn => ({
  label,
  hint,
  value: person => of(person) ?? -1,
  text: person => percentText(of(person)),
})

/** The figures of a person that can be compared. */
export const COLUMNS: Record<Figure, EveryoneColumn> = {
  worked: {
    label: 'Worked',
    value: ({ totals }) => totals.workedMin,
    text: ({ totals }) => hoursText(totals.workedMin),
  },
  pct: share(
    'Of expected',
    'Hours worked as a share of the hours their working pattern expects',
    ({ totals }) => totals.hoursPct,
  ),
  attendance: share('Attendance', HOW_COUNTED.attendance, ({ totals }) => totals.attendanceRate),
  punctuality: share('On time', HOW_COUNTED.onTime, ({ totals }) => totals.punctuality),
  late: count('Late', ({ totals }) => totals.late),
  absent: count('Absent', ({ totals }) => totals.absent),
  leave: count('Leave', ({ totals }) => totals.leave + totals.unpaid),
  flags: count('Flags', ({ flags }) => flags),
}

export interface Sort {
  by: SortKey
  /** the most first */
  down: boolean
}

/** The orders to choose from where there are no headings to press. */
export const PHONE_SORTS: (Sort & { label: string })[] = [
  { label: 'Most flags', by: 'flags', down: true },
  { label: 'Most hours', by: 'worked', down: true },
  { label: 'Lowest % of expected', by: 'pct', down: false },
  { label: 'Most late', by: 'late', down: true },
  { label: 'Most absent', by: 'absent', down: true },
  { label: 'Lowest attendance', by: 'attendance', down: false },
  { label: 'Least on time', by: 'punctuality', down: false },
  { label: 'Name', by: 'name', down: false },
]

/** People who are equal stand in the order of their names, whichever way it is sorted. */
export const inOrder =
  ({ by, down }: Sort) =>
  (one: HoursPerson, other: HoursPerson) => {
    const names = one.name.localeCompare(other.name)
    if (by === 'name') return down ? -names : names
    const { value } = COLUMNS[by]
    return (value(one) - value(other)) * (down ? -1 : 1) || names
  }
