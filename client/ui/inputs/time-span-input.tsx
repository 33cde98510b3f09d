/*
 * Edits a time span through two typed entries that share TIME_READING with the single time entry.
 * The parent holds the span and gets a new one, both ends included, for each change.
 */
import { isOvernight } from '../../../model/time/pattern-arithmetic'
import type { TimeSpan } from '../../../model/time/work-pattern'
import { onClock } from '../../core/own-clock'
import { TIME_READING } from './time-input'
import { TypedInput, type TypedInputProps } from './typed-input'

/**
 * TIME_READING is spread after the props, so a caller can't replace how a time is read, shown or
 * stepped.
 */
function TimeOfDayInput(props: TypedInputProps<string>) {
  return <TypedInput {...props} {...TIME_READING} placeholder={onClock('09:00')} />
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
