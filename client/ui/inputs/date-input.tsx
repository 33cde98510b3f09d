/*
 * Supplies `CalendarEntry` with what is particular to days: reading, display, limits and stepping,
 * plus a day calendar held to the same limits. Days are compared as strings, which works because
 * `YYYY-MM-DD` sorts by date.
 */
import type { ComponentProps } from 'react'
import { addDays, shortDate, todayBd } from '../../../model/dates'
import { DayCalendar } from '../pickers/day-calendar'
import { CalendarEntry } from './calendar-entry'
import { readDay } from './read-values'

type DateInputProps = Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'min' | 'max'> & {
  /** `YYYY-MM-DD`, or nothing */
  value: string
  onChange(day: string): void
  min?: string
  max?: string
  /** tells a day once it's finished, not as it is typed: for what is saved at once */
  settled?: boolean
}

/**
 * The defaults act as no limit: an empty string sorts before any day, and `9999` after one like
 * `2026-12-24`.
 */
export function DateInput({ value, onChange, min = '', max = '9999', settled, ...input }: DateInputProps) {
  const today = todayBd()
  return (
    <CalendarEntry
      input={{ placeholder: 'dd/mm/yyyy', ...input }}
      reading={{
        value,
        onChange,
        read: text => readDay(text, today),
        show: shortDate,
        // An empty value passes both comparisons, so a day can be cleared even when there is a
        // `min`.
        refuse: day =>
          day && day < min
            ? `${shortDate(min)} at the earliest.`
            : day > max
              ? `${shortDate(max)} at the latest.`
              : undefined,
        // From an empty field the first step gives today, whichever way it goes.
        step: (day, by) => (day ? addDays(day, by) : today),
        example: `Write a day, like ${shortDate(today)}.`,
        empty: '',
        settled,
      }}
      calendar={pick => (
        <DayCalendar
          picksYear
          value={value || (today > max ? max : today < min ? min : today)}
          isAllowed={day => min <= day && day <= max}
          onPick={pick}
        />
      )}
    />
  )
}
