/*
 * A form entry that shows a time on the chosen clock while its value stays 24-hour text.
 * useTypedValue holds what is being typed, reads it through TIME_READING and calls onChange as
 * soon as a new time can be read. Text that still can't be read on leaving puts a problem line
 * under the entry.
 */
import type { ComponentProps } from 'react'
import { minutesOfTime, timeOfMinutes } from '../../../model/time/pattern-arithmetic'
import { onClock, ownClock } from '../../core/own-clock'
import { FORM_ENTRY, Input } from '../input'
import { mergeClasses } from '../merge-classes'
import { readTime } from './read-values'
import { TypedProblem } from './typed-problem'
import { useTypedValue } from './use-typed-value'

type TimeInputProps = Omit<ComponentProps<'input'>, 'value' | 'onChange'> & {
  /** `HH:MM`, or nothing */
  value: string
  onChange(time: string): void
}

/** A time of day in a form, on the reader's own clock. */
export function TimeInput({ value, onChange, className, ...rest }: TimeInputProps) {
  // With empty set to '', clearing the entry counts as an answer; without it the last time would
  // come back.
  const { entry, problem, problemId } = useTypedValue({
    ...TIME_READING,
    value,
    onChange,
    empty: '',
    id: rest.id,
  })
  return (
    <div className={mergeClasses('grid min-w-0 gap-1', className)}>
      <Input
        autoComplete="off"
        // who writes "5:30 pm" needs letters
        inputMode={ownClock() === '24' ? 'numeric' : undefined}
        placeholder={onClock('09:00')}
        {...rest}
        {...entry}
        aria-describedby={entry['aria-describedby'] ?? rest['aria-describedby']}
        className={mergeClasses(FORM_ENTRY, 'num')}
      />
      <TypedProblem id={problemId} text={problem} />
    </div>
  )
}

export const TIME_READING = {
  read: readTime,
  show: (time: string) => (time ? onClock(time) : ''),
  // Arrow keys move by 15 minutes, 09:00 to 09:15 or 08:45; an empty entry starts at 09:00 in
  // either direction.
  step: (time: string, by: 1 | -1) =>
    time ? timeOfMinutes(minutesOfTime(time) + by * 15) : timeOfMinutes(minutesOfTime('09:00')),
  example: 'Write a time, like 9:00, 17:30 or 5:30pm.',
}
