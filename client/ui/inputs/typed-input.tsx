/*
 * A compact labelled entry for any value that can be read from text, shown as text and stepped.
 * useTypedValue does the typing, checking and stepping; this part draws the entry, the optional
 * buttons and suffix, and the problem line. Both the buttons and the arrow keys go through the
 * same move, so they follow the same rules.
 */
import { Minus, Plus } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import { mergeClasses } from '../merge-classes'
import { TypedProblem } from './typed-problem'
import { type TypedReading, useTypedValue } from './use-typed-value'

/**
 * What a wrapper, such as one for times of day, takes from its own callers; the wrapper adds the
 * reading itself.
 */
export interface TypedInputProps<Value> {
  value: Value
  onChange(value: Value): void
  label: string
  disabled?: boolean
  id?: string
}

interface Reading<Value> extends TypedReading<Value> {
  label: string
  disabled?: boolean
  /**
   * Shows the minus and plus buttons; the arrow keys step without them too.
   */
  steppers?: boolean
  suffix?: ReactNode
  inputMode?: ComponentProps<'input'>['inputMode']
  placeholder?: string
  width?: string
}

/** A short entry for a value with a notation of its own, perhaps with a button on either side. */
export function TypedInput<Value>(props: Reading<Value>) {
  const { value, label, disabled = false, refuse, step } = props
  // All props are passed on, so empty, settled and id work although they aren't named here.
  const { entry, problem, problemId, move } = useTypedValue(props)

  // A button is off when the next value is refused or is the present one, as when step stops at a
  // limit. That comparison is by ===, so for objects step must return the same one, not an equal
  // copy. Tab skips the buttons, as the arrow keys do their work.
  const stepper = (by: 1 | -1) => (
    <button
      type="button"
      tabIndex={-1}
      aria-label={`${by < 0 ? 'Less' : 'More'} ${label.toLowerCase()}`}
      disabled={disabled || Boolean(refuse?.(step(value, by))) || step(value, by) === value}
      onClick={() => move(by)}
      className="grid h-full w-9 shrink-0 place-items-center text-muted transition-colors hover:bg-hover hover:text-foreground disabled:opacity-40 disabled:hover:bg-transparent"
    >
      {by < 0 ? <Minus className="size-4" /> : <Plus className="size-4" />}
    </button>
  )
  return (
    <div className="grid gap-1">
      <div className="flex items-center gap-2">
        <span
          className={mergeClasses(
            'flex h-10 items-center overflow-hidden rounded-md border border-line-strong bg-card transition-[border-color,box-shadow] focus-within:border-violet focus-within:ring-[3px] focus-within:ring-violet/20',
            problem && 'border-bad',
            disabled && 'opacity-55',
          )}
        >
          {props.steppers && stepper(-1)}
          <input
            {...entry}
            aria-label={label}
            disabled={disabled}
            inputMode={props.inputMode}
            placeholder={props.placeholder}
            className={mergeClasses(
              'num h-full bg-transparent text-center text-sm text-foreground outline-none',
              props.width ?? 'w-18',
            )}
          />
          {props.steppers && stepper(1)}
        </span>
        {props.suffix && <span className="text-compact text-muted">{props.suffix}</span>}
      </div>
      <TypedProblem id={problemId} text={problem} />
    </div>
  )
}
