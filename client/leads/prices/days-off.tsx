/*
 * Shows seven-day toggles for the weekly days off and a sentence naming the work week they leave.
 * It keeps no state: a click hands a new list to onChange, and the parent passes it back as
 * offDays. The saved list comes along only to tell whether the start of the week would move.
 */
import { WEEKDAY_ABBR } from '../../../model/dates'
import { workWeekOf } from '../../../model/leads/work-week'
import { weekOrder } from '../../../model/time/pattern-arithmetic'
import { Section } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'

const SATURDAY = 6

interface DaysOffProps {
  offDays: string[]
  /**
   * Compared by the start of the week it gives, so a change that leaves the start alone shows no
   * note about ad-spend weeks.
   */
  savedOffDays: string[]
  disabled: boolean
  onChange(offDays: string[]): void
}

/** On which days nobody is called, and the week that follows from them. */
export function DaysOff({ offDays, savedOffDays, disabled, onChange }: DaysOffProps) {
  // Worked out from the unsaved choice, so the sentence follows each click: Fri and Sat off reads
  // Sunday to Thursday.
  const week = workWeekOf(offDays)
  return (
    <Section
      title="Weekly day off"
      info="Used for due dates, calling hours and the weeks ad spend is counted in."
    >
      <div
        role="group"
        aria-label="Weekly day off"
        data-tour="prices-days"
        className="flex flex-wrap gap-1.5"
      >
        {weekOrder(SATURDAY)
          .map(day => WEEKDAY_ABBR[day] as string)
          .map(day => {
            // Pressed days are filtered out and others appended, so the list is in click order:
            // Fri, then Sat, gives Fri, Sat.
            const isOff = offDays.includes(day)
            return (
              <button
                key={day}
                type="button"
                aria-pressed={isOff}
                disabled={disabled}
                onClick={() => onChange(isOff ? offDays.filter(off => off !== day) : [...offDays, day])}
                className={mergeClasses(
                  'hit h-9 min-w-12 rounded-md border border-line-strong px-2.5 text-compact text-muted transition-colors enabled:hover:bg-hover disabled:cursor-not-allowed',
                  isOff &&
                    'border-violet bg-violet-soft font-medium text-violet-ink enabled:hover:bg-violet-soft',
                )}
              >
                {day}
              </button>
            )
          })}
      </div>
      <p className="mt-3 text-muted text-sm">
        Your week runs <strong className="font-semibold text-foreground">{week.label}</strong>.
        {week.start !== workWeekOf(savedOffDays).start &&
          ' Saving moves every saved ad-spend week to the new week it overlaps most, so cost per lead keeps lining up.'}
      </p>
    </Section>
  )
}
