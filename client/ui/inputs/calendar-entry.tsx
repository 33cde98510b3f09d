/*
 * Joins a typed field and a popover calendar over one value. `useTypedValue` supplies the field's
 * props, the problem to show and `take`; a pick from the calendar goes through that same `take`,
 * so there is one way in for values that weren't typed. How a day or a month is read, shown and
 * stepped comes with `reading`.
 */
import { CalendarDays } from 'lucide-react'
import { type ComponentProps, type ReactNode, useState } from 'react'
import { FORM_ENTRY, Input } from '../input'
import { mergeClasses } from '../merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../popover'
import { TypedProblem } from './typed-problem'
import { type TypedReading, useTypedValue } from './use-typed-value'

interface CalendarEntryProps {
  reading: TypedReading<string>
  /**
   * Without `value` and `onChange`, as those belong to `reading`.
   */
  input: Omit<ComponentProps<'input'>, 'value' | 'onChange'>
  /** what its button opens */
  calendar(pick: (value: string) => void): ReactNode
}

/** A day or a month in a form: written as people write one, or picked behind its button. */
export function CalendarEntry({ reading, input: { className, ...rest }, calendar }: CalendarEntryProps) {
  const [open, setOpen] = useState(false)
  const { entry, problem, problemId, take } = useTypedValue({ ...reading, id: rest.id })
  // Handed to the calendar, which needn't know of the popover: the pick is taken first, then the
  // popover closes.
  const pick = (value: string) => {
    take(value)
    setOpen(false)
  }
  // `entry` is spread after `rest`, so the hook's props win over the caller's. The caller's
  // description is used only while the hook has none.
  return (
    <div className={mergeClasses('grid min-w-0 gap-1', className)}>
      <div className="relative">
        <Input
          autoComplete="off"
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
            {calendar(pick)}
          </PopoverContent>
        </Popover>
      </div>
      <TypedProblem id={problemId} text={problem} />
    </div>
  )
}
