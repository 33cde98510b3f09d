import type { DayCoverage } from '../../../model/time/day-coverage'
import { isPlannedDay, type ScheduleIndex } from '../../../model/time/schedule-index'

export const coverageText = ({ working, n }: DayCoverage) => `${working} of ${n} working`

/** What a day says of itself: its holiday, that it is off, or how many work. */
export function dayWords(
  index: ScheduleIndex,
  day: number,
  coverage: DayCoverage,
  holiday = (name: string) => name,
) {
  const { off, hol } = index.data.days[day] ?? {}
  if (hol && !coverage.n) return holiday(hol)
  if (off && !coverage.n) return 'Day off'
  return coverage.n ? coverageText(coverage) : ''
}

/** Who is on approved leave for the whole of a day on which they'd work. */
export const awayPeople = (index: ScheduleIndex, rows: number[], day: number) =>
  rows.filter(row => {
    const leave = index.leaveOn(row, index.data.days[day]?.d ?? '')
    return leave?.st === 'a' && !leave.h && isPlannedDay(index.cell(row, day))
  })
