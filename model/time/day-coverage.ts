import { isPlannedDay, type ScheduleIndex } from './schedule-index'

/** How many of the people planned for a day are there. */
export interface DayCoverage {
  d: string
  n: number
  working: number
  away: number
  absent: number
  late: number
  req: number
  /** many people are out */
  low: boolean
}

const FEWEST = 3
const MANY = 0.4

export function dayCoverage(index: ScheduleIndex, rows: number[]): DayCoverage[] {
  return index.data.days.map(({ d, off, hol }, day) => {
    const planned = rows.filter(row => isPlannedDay(index.cell(row, day)))
    const counts = { away: 0, absent: 0, late: 0, req: 0 }
    for (const row of planned) {
      const leave = index.leaveOn(row, d)
      const { att } = index.cell(row, day)
      if (leave?.st === 'a' && !leave.h) counts.away++
      else if (att === 'absent') counts.absent++
      else {
        if (att === 'late') counts.late++
        if (leave?.st === 'p') counts.req++
      }
    }
    const n = planned.length
    const out = counts.away + counts.absent
    return { d, n, working: n - out, ...counts, low: !off && !hol && n >= FEWEST && out >= n * MANY }
  })
}
