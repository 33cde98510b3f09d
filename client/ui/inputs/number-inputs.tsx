/*
 * Two numeric fields on top of `TypedInput`, which gets from each how to read, show, refuse and
 * step a value. Typed values out of range are refused with a message, whereas steps are clamped to
 * the range. The props set here come after the caller's and win over them.
 */
import { durationText } from '../../../model/durations'
import { clamp } from '../../../model/numbers'
import { readDuration, readNumber } from './read-values'
import { TypedInput, type TypedInputProps } from './typed-input'

/**
 * Both ends are allowed values. For durations all three are in minutes, whichever `unit` is shown.
 */
interface NumberBounds {
  min?: number
  max?: number
  step?: number
}

interface DurationInputProps extends TypedInputProps<number>, NumberBounds {
  unit?: 'hours' | 'minutes'
}

/** Minutes, written as hours or as minutes. */
export function DurationInput({
  min = 0,
  max = 1440,
  step = 30,
  unit = 'hours',
  ...rest
}: DurationInputProps) {
  // Steps land on multiples of `step`. With 30, going up from 50 gives round(80 / 30) * 30 = 90,
  // and going down round(20 / 30) * 30 = 30.
  const isHours = unit === 'hours'
  const show = (minutes: number) => (isHours ? durationText(minutes) : String(minutes))
  // A message has no suffix beside it as the field does, so minutes name their unit here.
  const bound = (minutes: number) => (isHours ? durationText(minutes) : `${minutes} min`)
  return (
    <TypedInput
      {...rest}
      steppers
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
  steppers?: boolean
}

/**
 * Steps add without rounding, so 3.5 goes to 4.5. Reading first drops all but digits and dots:
 * `1,200` becomes 1200, and a minus sign is lost.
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
 * The answer is the message to show; `undefined` means the value is accepted.
 */
const outside = (value: number, min: number, max: number, words: (value: number) => string) =>
  value < min ? `At least ${words(min)}.` : value > max ? `At most ${words(max)}.` : undefined
