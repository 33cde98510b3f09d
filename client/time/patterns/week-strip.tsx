/*
 * Shows a pattern's week as seven boxes, or as one sentence when the arrangement has no fixed week
 * to draw. Working days are coloured and carry their planned hours, in the order that weekStart
 * gives.
 */
import { WEEKDAY_NAMES } from '../../../model/dates'
import { toTenth } from '../../../model/numbers'
import { plannedDayMinutes, weekOrder, workingDays } from '../../../model/time/pattern-arithmetic'
import type { EditedPattern } from '../../../model/time/work-pattern'
import { plural } from '../../../model/words'
import { mergeClasses } from '../../ui/merge-classes'

/** The week of a pattern at a glance. */
export function WeekStrip({
  pattern,
  weekStart,
  size = 'sm',
}: {
  pattern: EditedPattern
  weekStart: number
  size?: 'sm' | 'md'
}) {
  const { arrangement, anyDays, cycleWeeks } = pattern
  // Doubles as the test for the sentence: an arrangement not listed here gives undefined and goes
  // on to the boxes. The cast only satisfies the type of the lookup.
  const words = {
    output: 'No set days. Check-ins log visits.',
    none: 'No check-ins.',
    rotating: `A ${cycleWeeks}-week cycle.`,
  }[arrangement as 'output']
  if (words) return <p className="flex h-11 items-center text-compact text-muted">{words}</p>

  // With any days allowed no box is coloured, and the label says so instead.
  const isAny = arrangement === 'weekly' || (arrangement === 'flex_day' && Boolean(anyDays))
  const working = workingDays(pattern)
  return (
    <div
      role="img"
      aria-label={isAny ? 'Any days of the week' : `Works ${plural(working.length, 'day')}`}
      className="grid grid-cols-7 gap-1"
    >
      {weekOrder(weekStart).map(weekday => {
        const isOn = !isAny && working.includes(weekday)
        // Minutes become hours in tenths, so 450 minutes show as 7.5h. A working day with zero
        // planned minutes is coloured but has no figure.
        const hours = toTenth(plannedDayMinutes(pattern, weekday) / 60)
        return (
          <span
            key={weekday}
            className={mergeClasses(
              'num flex h-11 flex-col items-center justify-center rounded-sm border border-line text-2xs text-muted leading-4',
              isOn && 'border-transparent bg-violet-soft font-medium text-violet-ink',
            )}
          >
            {WEEKDAY_NAMES[weekday]?.slice(0, size === 'sm' ? 2 : 3)}
            {isOn && hours > 0 && <span className="font-normal">{hours}h</span>}
          </span>
        )
      })}
    </div>
  )
}
