import { type ComponentProps, useId, useState } from 'react'
import { latinDigits } from '../../../model/bangla-digits'
import { saveNothingByThisPress } from './save-nothing-by-this-press'

export interface TypedReading<Value> {
  value: Value
  onChange(value: Value): void
  read(text: string): Value | undefined
  show(value: Value): string
  /** why a value can't be taken, if it can't */
  refuse?(value: Value): string | undefined
  /** the value one step up or down */
  step(value: Value, by: 1 | -1): Value
  /** what to write instead of what doesn't read */
  example: string
  /** what an emptied entry stands for; without it the last value comes back */
  empty?: Value
  /** tells a value once it's finished, not as it is typed: for what is saved at once */
  settled?: boolean
  id?: string
}

/**
 * Takes what people type as soon as it makes sense, and says in a sentence what it expects when it doesn't: the value from
 * before stays then, not what the text began with, such as 17:07 of "17:75".
 */
export function useTypedValue<Value>(props: TypedReading<Value>) {
  const { value, onChange, read, show, refuse, step, example, empty, settled } = props
  const [typed, setTyped] = useState<{ text: string; before: Value }>()
  const [problem, setProblem] = useState('')
  const made = useId()
  const id = props.id ?? made

  const take = (next: Value) => {
    setProblem('')
    if (next !== value) onChange(next)
  }
  const type = (text: string) => {
    const before = typed ? typed.before : value
    setTyped({ text, before })
    if (settled) return
    const next = text.trim() ? read(latinDigits(text)) : empty
    take(next !== undefined && !refuse?.(next) ? next : before)
  }
  /** false when what stands there can't be taken */
  const leave = () => {
    const text = typed?.text
    setTyped(undefined)
    if (!text?.trim()) {
      if (text !== undefined && empty !== undefined) take(empty)
      return true
    }
    const next = read(latinDigits(text))
    const wrong = next === undefined ? example : refuse?.(next)
    if (wrong) setProblem(wrong)
    else take(next as Value)
    return !wrong
  }
  const move = (by: 1 | -1) => {
    const next = step(value, by)
    setTyped(undefined)
    if (!refuse?.(next)) take(next)
  }

  const entry: ComponentProps<'input'> = {
    id,
    value: typed?.text ?? show(value),
    'aria-invalid': Boolean(problem) || undefined,
    'aria-describedby': problem ? `${id}-problem` : undefined,
    onChange: event => type(event.target.value),
    onFocus: event => event.target.select(),
    onBlur: () => {
      if (!leave()) saveNothingByThisPress()
    },
    onKeyDown: event => {
      // a form isn't sent with what stood there before
      if (event.key === 'Enter' && !leave()) event.preventDefault()
      const by = { ArrowUp: 1, ArrowDown: -1 }[event.key] as 1 | -1 | undefined
      if (!by || event.altKey) return
      event.preventDefault()
      move(by)
    },
  }
  return { entry, problem, problemId: `${id}-problem`, move, take }
}
