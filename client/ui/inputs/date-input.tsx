import { CalendarDays } from 'lucide-react'
import { type ComponentProps, useState } from 'react'
import { addDays, shortDate, todayBd } from '../../../model/dates'
import { FORM_ENTRY, Input } from '../input'
import { mergeClasses } from '../merge-classes'
import { DayCalendar } from '../pickers/day-calendar'
import { Popover, PopoverContent, PopoverTrigger } from '../popover'
import { readDay } from './read-values'
import { TypedProblem } from './typed-problem'
import { useTypedValue } from './use-typed-value'

type DateInputProps = Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'min' | 'max'> & {
  /** `YYYY-MM-DD`, or nothing */
  value: string
  onChange(day: string): void
  min?: string
  max?: string
  /** tells a day once it's finished, not as it is typed: for what is saved at once */
  settled?: boolean
}

/** A day in a form: written as people write one, or picked from the calendar behind its button. */
export function DateInput({
  value,
  onChange,
  min = '',
  max = '9999',
  settled,
  className,
  ...rest
}: DateInputProps) {
  const [open, setOpen] = useState(false)
  const today = todayBd()
  const { entry, problem, problemId, take } = useTypedValue<string>({
    value,
    onChange,
    read: text => readDay(text, today),
    show: shortDate,
    refuse: day =>
      day && day < min
        ? `${shortDate(min)} at the earliest.`
        : day > max
          ? `${shortDate(max)} at the latest.`
          : undefined,
    step: (day, by) => (day ? addDays(day, by) : today),
    example: `Write a day, like ${shortDate(today)}.`,
    empty: '',
    settled,
    id: rest.id,
  })
  return (
    <div className={mergeClasses('grid min-w-0 gap-1', className)}>
      <div className="relative">
        <Input
          autoComplete="off"
          placeholder="dd/mm/yyyy"
          {...rest}
          {...entry}
          aria-describedby={entry['aria-describedby'] ?? rest['aria-describedby']}
          className={mergeClasses(FORM_ENTRY, 'num pr-10')}
        />
        <Popover open={open} onOpenChange={setOpen}>
          <PopoverTrigger
            disabled={rest.disabled}
            aria-label="Open the calendar"
            // a form may have several: of which field
            aria-describedby={`${entry.id}-label`}
            className="hit absolute inset-y-1 right-1 grid w-8 place-items-center rounded-sm text-muted transition-colors hover:bg-hover hover:text-foreground disabled:opacity-50"
          >
            <CalendarDays aria-hidden="true" className="size-4" />
          </PopoverTrigger>
          <PopoverContent align="end" aria-label="Calendar" className="w-auto p-0">
            <DayCalendar
              picksYear
              value={value || (today > max ? max : today < min ? min : today)}
              isAllowed={day => min <= day && day <= max}
              onPick={day => {
                take(day)
                setOpen(false)
              }}
            />
          </PopoverContent>
        </Popover>
      </div>
      <TypedProblem id={problemId} text={problem} />
    </div>
  )
}
