/*
 * Picks one day, either by stepping with the arrows at its sides or from a calendar in a popover.
 * One `isAllowed` check serves both, so neither way leads past `min` or `max`.
 */
import { addDays, dayText, parseIsoDate, todayBd } from '../../../model/dates'
import { StepButton } from '../step-button'
import { DayCalendar } from './day-calendar'
import { Picker } from './picker'

interface DayPickerProps {
  /** `YYYY-MM-DD` */
  value: string
  onChange(day: string): void
  label?: string
  max?: string
  min?: string
}

export function DayPicker({ value, onChange, label = 'Day', max = todayBd(), min = '' }: DayPickerProps) {
  // `YYYY-MM-DD` strings sort in date order, so plain string comparison is enough.
  const isAllowed = (day: string) => min <= day && day <= max
  const step = (name: string, days: number) => (
    <StepButton
      back={days < 0}
      label={name}
      disabled={!isAllowed(addDays(value, days))}
      onClick={() => onChange(addDays(value, days))}
    />
  )
  // The `key` remounts the calendar whenever the day changes, so it opens at the month of the new
  // day.
  return (
    <div className="flex max-w-full items-center">
      {step('Day before', -1)}
      <Picker label={label} text={nameOf(value)}>
        {close => (
          <DayCalendar
            key={value}
            value={value}
            isAllowed={isAllowed}
            onPick={day => {
              onChange(day)
              close()
            }}
          />
        )}
      </Picker>
      {step('Next day', 1)}
    </div>
  )
}

/** "Today", "Mon 5 Jan", "Mon 5 Jan 2025" */
function nameOf(day: string) {
  const today = todayBd()
  if (day === today) return 'Today'
  if (day === addDays(today, -1)) return 'Yesterday'
  // The year is added only when it isn't the current one: in March 2026, 2026-01-05 reads "Mon 5
  // Jan" and 2025-12-31 reads "Wed 31 Dec 2025".
  return dayText(parseIsoDate(day), { weekday: true, year: day.slice(0, 4) !== today.slice(0, 4) })
}
