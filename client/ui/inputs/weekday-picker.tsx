/*
 * Draws a toggle button for each weekday, in the order weekOrder gives for the first day of the
 * week. It keeps no state: a press reports the weekday, and the look follows from chosen.
 */
import { WEEKDAY_ABBR, WEEKDAY_NAMES } from '../../../model/dates'
import { weekOrder } from '../../../model/time/pattern-arithmetic'
import { mergeClasses } from '../merge-classes'

interface WeekdayPickerProps {
  /**
   * Weekdays as indexes into WEEKDAY_NAMES and WEEKDAY_ABBR; their order here doesn't matter.
   */
  chosen: number[]
  weekStart: number
  /**
   * Called alike for adding and removing, so the parent has to look which it is.
   */
  onToggle(weekday: number): void
}

export function WeekdayPicker({ chosen, weekStart, onToggle }: WeekdayPickerProps) {
  return (
    <div role="group" aria-label="Working days" className="grid grid-cols-7 gap-1.5 sm:flex">
      {weekOrder(weekStart).map(weekday => (
        <button
          key={weekday}
          type="button"
          aria-pressed={chosen.includes(weekday)}
          title={WEEKDAY_NAMES[weekday]}
          onClick={() => onToggle(weekday)}
          className={mergeClasses(
            'hit h-9 rounded-md border border-line-strong text-compact sm:min-w-12 sm:px-2.5 text-muted transition-colors hover:bg-hover',
            chosen.includes(weekday) &&
              'border-violet bg-violet-soft font-medium text-violet-ink hover:bg-violet-soft',
          )}
        >
          {WEEKDAY_ABBR[weekday]}
        </button>
      ))}
    </div>
  )
}
