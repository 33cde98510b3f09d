/*
 * Merges partial answers into one schedule by shifting each part's row, cell and pattern numbers
 * to their joined places.
 */
import type { ScheduleData } from '../../../model/time/schedule'

/** One schedule of the parts of a long list that are there so far; the rows between them are missing. */
export function joinLines(parts: ScheduleData[]): ScheduleData | undefined {
  const newest = parts.at(-1)
  // An answer without lines is already whole; an empty list gives undefined.
  if (!newest?.lines) return newest
  const joined: ScheduleData = {
    ...newest,
    ...{ rows: [], cells: [], spans: [], marks: [], flags: [], types: [], pats: [] },
  }
  // Sets the full length first, leaving holes for rows not yet there.
  joined.rows.length = newest.lines.of
  for (const part of parts) {
    const { from } = part.lines ?? { from: 0 }
    const cellsBefore = joined.cells.length
    const patsBefore = joined.pats.length
    // Types merge by name: if "Annual leave" is 0 in its part but 1 in the joined list, its spans
    // change from 0 to 1.
    const typePlaces = part.types.map(type => {
      const known = joined.types.findIndex(({ name }) => name === type.name)
      return known < 0 ? joined.types.push(type) - 1 : known
    })
    part.rows.forEach((row, place) => {
      joined.rows[from + place] = {
        ...row,
        c: row.c.map(cell => cell + cellsBefore),
        ...(row.pat !== undefined && { pat: row.pat + patsBefore }),
      }
    })
    joined.cells.push(...part.cells)
    joined.pats.push(...part.pats)
    // A negative type finds no place and stays -1.
    joined.spans.push(...part.spans.map(span => ({ ...span, r: span.r + from, t: typePlaces[span.t] ?? -1 })))
    joined.marks.push(...part.marks.map(mark => ({ ...mark, r: mark.r + from })))
    joined.flags.push(...part.flags.map(flag => ({ ...flag, r: flag.r + from })))
  }
  return joined
}
