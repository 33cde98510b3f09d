/*
 * Checks a pattern's name and body and returns the first problem as a sentence to show, or an
 * empty string. Callers can therefore use the result as a condition as well as a message.
 */
import { isOvernight, minutesOfTime, workingDays } from '../../../../model/time/pattern-arithmetic'
import type { EditedPattern, TimeSpan } from '../../../../model/time/work-pattern'

/** What still keeps a pattern from being saved; nothing when it is complete. */
export function patternProblem(name: string, body: EditedPattern) {
  const { arrangement, cycle = [], cycleWeeks, breakWindow } = body
  const working = workingDays(body)
  // Blocks of working days alone: hours left on a day that is off can't cause a problem. Days
  // without `segments` add nothing.
  const blocks = working.flatMap(weekday => body.days[weekday]?.segments ?? [])
  if (!name.trim()) return 'Give the pattern a name.'
  if (arrangement === 'fixed') {
    if (!working.length) return 'Pick at least one working day.'
    if (blocks.some(({ start, end }) => !start || !end)) return 'Set a start and an end time.'
  }
  // Weeks without a shift are dropped before counting, so a cycle of 2 weeks with one shift picked
  // gives 1 < 2 and is refused.
  if (arrangement === 'rotating' && cycle.filter(Boolean).length < cycleWeeks)
    return 'Pick a shift for each week of the cycle.'
  // A window over midnight needs at least one block that holds it. 23:30–00:30 fits 22:00–06:00,
  // as 1410 >= 1320 and 30 <= 360, but not 09:00–18:00, which doesn't cross midnight.
  if (breakWindow && isOvernight(breakWindow) && !blocks.some(block => isWithinNight(breakWindow, block)))
    return 'The break window ends before it starts.'
  return ''
}

/** A break over midnight belongs to a shift over midnight. */
const isWithinNight = (rest: TimeSpan, block: TimeSpan) =>
  isOvernight(block) &&
  minutesOfTime(rest.start) >= minutesOfTime(block.start) &&
  minutesOfTime(rest.end) <= minutesOfTime(block.end)
