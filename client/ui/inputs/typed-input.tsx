import { Minus, Plus } from 'lucide-react'
import { type ComponentProps, type ReactNode, useId, useState } from 'react'
import { mergeClasses } from '../merge-classes'

export interface TypedInputProps<Value> {
  value: Value
  onChange(value: Value): void
  label: string
  disabled?: boolean
  id?: string
}

interface Reading<Value> extends TypedInputProps<Value> {
  read(text: string): Value | undefined
  show(value: Value): string
  /** why a value can't be taken, if it can't */
  refuse?(value: Value): string | undefined
  /** the value one step up or down */
  step(value: Value, by: 1 | -1): Value
  /** what to write instead of what doesn't read */
  example: string
  steppers?: boolean
  suffix?: ReactNode
  inputMode?: ComponentProps<'input'>['inputMode']
  placeholder?: string
  width?: string
}

/**
 * Takes what people type as soon as it makes sense, and says in a sentence what it expects when it doesn't; the last
 * good value stays.
 */
export function TypedInput<Value>(props: Reading<Value>) {
  const { value, onChange, label, disabled = false, read, show, refuse, step, example } = props
  const [text, setText] = useState<string>()
  const [problem, setProblem] = useState('')
  const made = useId()
  const id = props.id ?? made

  const take = (next: Value) => {
    if (next !== value) onChange(next)
  }
  const type = (typed: string) => {
    setText(typed)
    const next = read(typed)
    if (next === undefined || refuse?.(next)) return
    setProblem('')
    take(next)
  }
  const leave = () => {
    const next = text?.trim() ? read(text) : value
    setProblem(next === undefined ? example : (refuse?.(next) ?? ''))
    setText(undefined)
  }
  const move = (by: 1 | -1) => {
    const next = step(value, by)
    setText(undefined)
    setProblem('')
    if (!refuse?.(next)) take(next)
  }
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
            id={id}
            aria-label={label}
            aria-invalid={Boolean(problem)}
            aria-describedby={problem ? `${id}-problem` : undefined}
            disabled={disabled}
            inputMode={props.inputMode}
            placeholder={props.placeholder}
            value={text ?? show(value)}
            className={mergeClasses(
              'num h-full bg-transparent text-center text-[14.5px] text-foreground outline-none',
              props.width ?? 'w-18',
            )}
            onChange={event => type(event.target.value)}
            onFocus={event => event.target.select()}
            onBlur={leave}
            onKeyDown={event => {
              if (event.key === 'Enter') event.currentTarget.blur()
              const by = { ArrowUp: 1, ArrowDown: -1 }[event.key] as 1 | -1 | undefined
              if (!by) return
              event.preventDefault()
              move(by)
            }}
          />
          {props.steppers && stepper(1)}
        </span>
        {props.suffix && <span className="text-compact text-muted">{props.suffix}</span>}
      </div>
      {problem && (
        <p id={`${id}-problem`} role="alert" className="text-bad text-compact">
          {problem}
        </p>
      )}
    </div>
  )
}
