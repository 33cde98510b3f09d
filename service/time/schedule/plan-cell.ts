/*
 * Reduces a planned day to a cell: its kind, and where hours are planned also their window and
 * minutes. The state decides first, and the pattern is looked at only for what remains.
 */
import type { DayPlan } from '../../../model/time/day-plan'
import type { PlanKind, ScheduleCell } from '../../../model/time/schedule'
import type { TimeSpan } from '../../../model/time/work-pattern'

/** A planned day as the schedule shows it. */
export function planCell(plan: DayPlan, isClosed: boolean): ScheduleCell {
  const { state, minutes, pattern, day: expected } = plan
  if (state === 'pre' || state === 'post' || state === 'off') return { k: state }
  if (state === 'holiday') return { k: 'hol' }
  // A closed weekday shows as off even if the pattern sets no hours; only open days name the
  // arrangement.
  if (state === 'free') return { k: isClosed ? 'off' : freeKind(plan) }
  if (pattern?.arrangement === 'flex_day')
    return { k: 'flexday', m: minutes, ...(pattern.core && { w: windowText([pattern.core]) }) }
  // Without segments the cell is still 'work', with an empty window.
  const segments = expected?.segments ?? []
  return { k: segments.length > 1 ? 'split' : 'work', w: windowText(segments), m: minutes }
}

function freeKind({ pattern }: DayPlan): PlanKind {
  if (!pattern || pattern.arrangement === 'none') return 'none'
  return pattern.arrangement === 'output' ? 'output' : 'flex'
}

/** "09:00-13:00,14:00-18:00" */
const windowText = (segments: TimeSpan[]) => segments.map(({ start, end }) => `${start}-${end}`).join(',')
