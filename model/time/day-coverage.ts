/*
 * Takes a list of rows through the days of the index and tallies, for each day, the people planned
 * on it. A planned row lands in away, in absent or in neither, so `working` is what remains of
 * `n`; late and `req` are counted within that remainder and may both count one person.
 */
import { type DaysIndex, isPlannedDay } from './schedule-index'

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
  /** the first few of those away, and of those with a birthday */
  faces: { id: string; name: string }[]
  birthdays: string[]
}

const FEWEST = 3
const MANY = 0.4
const FACES = 3
const BIRTHDAYS = 8

export function dayCoverage(index: DaysIndex, rows: number[]): DayCoverage[] {
  return index.data.days.map(({ d, off, hol }, day) => {
    const planned = rows.filter(row => isPlannedDay(index.cell(row, day)))
    const counts = { away: 0, absent: 0, late: 0, req: 0 }
    const faces: DayCoverage['faces'] = []
    for (const row of planned) {
      const leave = index.leaveOn(row, d)
      const { att } = index.cell(row, day)
      // Leave is looked at before attendance, so somebody on leave who is also marked absent
      // counts once.
      if (leave?.st === 'a' && !leave.h) {
        const person = index.data.rows[row]
        if (counts.away++ < FACES && person) faces.push({ id: person.id, name: person.name })
      } else if (att === 'absent') counts.absent++
      else {
        if (att === 'late') counts.late++
        if (leave?.st === 'p') counts.req++
      }
    }
    const n = planned.length
    const out = counts.away + counts.absent
    const birthdays = rows
      .filter(row => index.marksOn(row, d).some(({ k }) => k === 'bday'))
      .slice(0, BIRTHDAYS)
      .map(row => index.data.rows[row]?.name ?? '')
    // With 5 planned, 2 out make the day low; with 2 planned, nothing does.
    const low = !off && !hol && n >= FEWEST && out >= n * MANY
    return { d, n, working: n - out, ...counts, low, faces, birthdays }
  })
}
