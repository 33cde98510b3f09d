/*
 * Two typed entries for the start and end of a time span, each read and stepped as a time of day.
 * Nothing is kept here: a change to one end hands up a new span with the other end as it was.
 */
import { isOvernight, minutesOfTime, timeOfMinutes } from '../../../model/time/pattern-arithmetic'
import { timeText } from '../../../model/time/pattern-words'
import type { TimeSpan } from '../../../model/time/work-pattern'
import { onClock } from '../../core/own-clock'
import { readTime } from './read-values'
import { TypedInput, type TypedInputProps } from './typed-input'

/**
 * An arrow key on an empty entry gives 09:00 itself, otherwise 15 minutes more or less. No empty
 * value is set, so clearing the entry brings the last time back.
 */
function TimeOfDayInput(props: TypedInputProps<string>) {
  return (
    <TypedInput
      {...props}
      placeholder="9:00"
      read={readTime}
      show={time => onClock(timeText(time))}
      step={(time, by) => timeOfMinutes(minutesOfTime(time || '09:00') + (time ? by * 15 : 0))}
      example="Write a time, like 9:00, 17:30 or 5:30pm."
    />
  )
}

export function TimeSpanInput({ value, onChange, label, disabled }: TypedInputProps<TimeSpan>) {
  const { start, end } = value
  return (
    <div className="flex flex-wrap items-center gap-2 text-compact text-muted">
      <TimeOfDayInput
        label={`${label}: from`}
        disabled={disabled}
        value={start}
        onChange={time => onChange({ start: time, end })}
      />
      to
      <TimeOfDayInput
        label={`${label}: to`}
        disabled={disabled}
        value={end}
        onChange={time => onChange({ start, end: time })}
      />
      {start && end && isOvernight(value) && 'ends the next morning'}
    </div>
  )
}
