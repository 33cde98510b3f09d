import type { DayCoverage } from './schedule'
import { isPlannedDay, type ScheduleIndex } from './schedule-index'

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
