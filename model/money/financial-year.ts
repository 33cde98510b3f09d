import { addDays } from '../dates'
import { type Period, periodOf } from '../periods'
import type { BookDates, YearTurns } from './setup'

export type BookYears = Pick<BookDates, 'first_from' | 'first_to' | 'fy_start'> & YearTurns

/** The company's own year in which a day falls; its first one may be longer or shorter than those that follow. */
export function yearOfBooks({ first_from, first_to, fy_start, turns }: BookYears, day: string): Period {
  const turn = turns?.findLast(({ from }) => from <= day)
  // the first year after a change is a short one
  if (turn) {
    const { to } = periodOf(turn.from, 12, turn.fy_start)
    return yearOfBooks({ first_from: turn.from, first_to: to, fy_start: turn.fy_start }, day)
  }
  if (first_from && day >= first_from && day <= first_to) return { from: first_from, to: first_to }
  const year = periodOf(day, 12, fy_start)
  if (day < first_from && first_from <= year.to) return { from: year.from, to: addDays(first_from, -1) }
  const follows = first_to >= year.from && first_to < day
  return follows ? { from: addDays(first_to, 1), to: year.to } : year
}
