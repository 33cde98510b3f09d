/*
 * Provides the form inputs of the time setup: durations, plain numbers, times of day, spans of
 * time and weekdays. The first three configure `TypedInput` with functions that read the typed
 * text, show a value and move it by a step. The two number inputs also refuse a typed value
 * outside their bounds, while their steps are kept within them. A span is built from two time
 * inputs, and the weekday picker is a row of toggle buttons; the caller holds the value of both.
 */
import { WEEKDAY_ABBR, WEEKDAY_NAMES } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import { isOvernight, minutesOfTime, timeOfMinutes, weekOrder } from '../../../model/time/pattern-arithmetic'
import { timeText } from '../../../model/time/pattern-words'
import type { TimeSpan } from '../../../model/time/work-pattern'
import { mergeClasses } from '../../ui/merge-classes'
import { readDuration, readNumber, readTime } from './read-values'
import { TypedInput, type TypedInputProps } from './typed-input'

/**
 * The upper bound is applied last, so it wins if `min` were ever above `max`.
 */
const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max)

/**
 * Both bounds belong to the allowed range. For a duration they are in minutes, and so is `step`,
 * even when hours are shown.
 */
interface NumberBounds {
  min?: number
  max?: number
  step?: number
  steppers?: boolean
}

interface DurationInputProps extends TypedInputProps<number>, NumberBounds {
  /**
   * Changes how the value is written and read, not the value itself, which stays in minutes.
   */
  unit?: 'hours' | 'minutes'
}

/** Minutes, written as hours or as minutes. */
export function DurationInput({
  min = 0,
  max = 1440,
  step = 30,
  unit = 'hours',
  steppers = true,
  ...rest
}: DurationInputProps) {
  const isHours = unit === 'hours'
  const show = (minutes: number) => (isHours ? durationText(minutes) : String(minutes))
  // Used in the messages for a refused value. There "min" has to be written out, as in "At least
  // 15 min.", whereas in the field the suffix supplies it.
  const bound = (minutes: number) => (isHours ? durationText(minutes) : `${minutes} min`)
  // A step lands on a multiple of `step`: with 30, going up from 50 gives 80, rounded to 90, and
  // going down gives 20, rounded to 30. Clamping comes after rounding, so a bound that isn't a
  // multiple can still be reached.
  return (
    <TypedInput
      {...rest}
      steppers={steppers}
      inputMode={isHours ? 'decimal' : 'numeric'}
      read={text => readDuration(text, unit)}
      show={show}
      refuse={minutes => outside(minutes, min, max, bound)}
      step={(minutes, by) => clamp(Math.round((minutes + by * step) / step) * step, min, max)}
      example={isHours ? 'Write hours, like 8, 7.5 or 7:30.' : 'Write minutes, like 15 or 45.'}
      suffix={isHours ? undefined : 'min'}
    />
  )
}

interface NumberStepperProps extends TypedInputProps<number>, NumberBounds {
  suffix?: string
}

/**
 * Characters other than digits and dots are dropped before reading, so "3 days" is read as "3".
 * Steps are added as they are, without rounding to a multiple: 4 with a step of 5 goes to 9.
 */
export function NumberStepper({ min = 0, max = 999, step = 1, ...rest }: NumberStepperProps) {
  return (
    <TypedInput
      {...rest}
      inputMode="decimal"
      width="w-14"
      read={text => readNumber(text.replaceAll(/[^\d.]/g, ''))}
      show={String}
      refuse={number => outside(number, min, max, String)}
      step={(number, by) => clamp(number + by * step, min, max)}
      example="Write a number, like 3."
    />
  )
}

/**
 * Returns the message for a value that is out of range and undefined for one that is allowed.
 * `words` writes the bound in the unit of the input.
 */
const outside = (value: number, min: number, max: number, words: (value: number) => string) =>
  value < min ? `At least ${words(min)}.` : value > max ? `At most ${words(max)}.` : undefined

/**
 * The first step from an empty field gives 9:00 in either direction, because the 15 minutes are
 * added only when there is a time already. From 9:00 a step up then gives 9:15.
 */
export function TimeOfDayInput(props: TypedInputProps<string>) {
  return (
    <TypedInput
      {...props}
      placeholder="9:00"
      read={readTime}
      show={timeText}
      step={(time, by) => timeOfMinutes(minutesOfTime(time || '09:00') + (time ? by * 15 : 0))}
      example="Write a time, like 9:00, 17:30 or 5:30pm."
    />
  )
}

/**
 * Each field reports a whole new span with the other end unchanged, so the value passed in is
 * never altered. The note about the next morning waits until both ends are filled in.
 */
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

interface WeekdayPickerProps {
  chosen: number[]
  /**
   * Only the order of the buttons depends on this; the numbers given to `onToggle` stay the same
   * weekdays.
   */
  weekStart: number
  onToggle(weekday: number): void
  label?: string
}

/**
 * Keeps no state: a press reports the weekday, and the button changes once the caller passes
 * another `chosen`. `aria-pressed` tells screen readers what the colour shows.
 */
export function WeekdayPicker({ chosen, weekStart, onToggle, label = 'Working days' }: WeekdayPickerProps) {
  return (
    <div role="group" aria-label={label} className="grid grid-cols-7 gap-1.5 sm:flex">
      {weekOrder(weekStart).map(weekday => (
        <button
          key={weekday}
          type="button"
          aria-pressed={chosen.includes(weekday)}
          aria-label={WEEKDAY_NAMES[weekday]}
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
