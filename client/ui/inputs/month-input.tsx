import type { ComponentProps } from 'react'
import { monthLater, periodText, todayBd } from '../../../model/dates'
import { MonthCalendar } from '../pickers/month-calendar'
import { CalendarEntry } from './calendar-entry'
import { readMonth } from './read-values'

type MonthInputProps = Omit<ComponentProps<'input'>, 'value' | 'onChange'> & {
  /** `YYYY-MM`, or nothing */
  value: string
  onChange(month: string): void
  /** tells a month once it's finished, not as it is typed: for what is done at once */
  settled?: boolean
}

/** Firefox and Safari on a Mac have no month field of their own. */
export function MonthInput({ value, onChange, settled, ...input }: MonthInputProps) {
  const today = todayBd()
  const thisMonth = today.slice(0, 7)
  return (
    <CalendarEntry
      input={{ placeholder: 'mm/yyyy', ...input }}
      reading={{
        value,
        onChange,
        read: text => readMonth(text, today),
        show: periodText,
        step: (month, by) => (month ? monthLater(month, by) : thisMonth),
        example: `Write a month, like ${periodText(thisMonth)}.`,
        empty: '',
        settled,
      }}
      calendar={pick => <MonthCalendar value={value || thisMonth} onPick={pick} />}
    />
  )
}
