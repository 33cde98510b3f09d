import { type ComponentProps, type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react'
import { latinDigits } from '../../../model/bangla-digits'
import { groupAmountInput } from '../../../model/money-text'
import { mergeClasses } from '../merge-classes'

type InputProps = Pick<
  ComponentProps<'input'>,
  'id' | 'disabled' | 'autoFocus' | 'aria-describedby' | 'aria-invalid'
>

type NumberInputProps = Look & (MayBeEmpty | CountsEmpty)

interface MayBeEmpty {
  /** nothing for an empty field */
  onChange(value: number | undefined): void
  emptyAs?: undefined
}

interface CountsEmpty {
  onChange(value: number): void
  /** what an empty field counts as; it says so once it's left */
  emptyAs: number
}

interface Look extends InputProps {
  value?: number | null
  min?: number
  max?: number
  /** 1 for whole numbers */
  step?: number
  prefix?: ReactNode
  suffix?: ReactNode
  /** an amount, shown as 1,20,000 */
  grouped?: boolean
  placeholder?: string
  /** for screen readers, where no label stands beside it */
  label?: string
  width?: number | string
  className?: string
}

/** A number between two bounds. It reports within them at once, but rewrites what was typed only when it's left. */
export function NumberInput({
  value,
  onChange,
  emptyAs,
  min = 0,
  max,
  step,
  prefix,
  suffix,
  grouped = false,
  placeholder,
  label,
  width,
  className,
  ...rest
}: NumberInputProps) {
  const shown = (typed: string) => (grouped ? groupAmountInput(typed) : typed)
  const textOf = (amount?: number | null) => shown(amount == null ? '' : String(amount))
  const [text, setText] = useState(() => textOf(value))
  const input = useRef<HTMLInputElement>(null)
  const keepCaret = useCaret(input, text)
  const [known, setKnown] = useState(value)
  const meant = numberIn(text, { min, max, step, emptyAs })

  // changed from outside, not by what is typed here
  if (!Object.is(value, known)) {
    setKnown(value)
    if ((value ?? undefined) !== meant) setText(textOf(value))
  }

  const type = (typed: string) => {
    const kept = latinDigits(typed).replace(/[^\d.]/g, '')
    if (grouped) keepCaret()
    setText(shown(kept))
    const number = numberIn(kept, { min, max, step, emptyAs })
    if (!Number.isNaN(number)) onChange(number as number)
  }

  return (
    <span
      className={mergeClasses(
        'flex h-10 items-center gap-1.5 rounded-md border border-line-strong px-3 text-base transition-[border-color,box-shadow] duration-150 sm:text-sm',
        'focus-within:border-violet focus-within:ring-3 focus-within:ring-violet/20 has-aria-invalid:border-bad has-disabled:opacity-60',
        className,
      )}
      style={{ width }}
    >
      {prefix && <span className="shrink-0 text-muted">{prefix}</span>}
      <input
        {...rest}
        ref={input}
        type="text"
        inputMode="decimal"
        autoComplete="off"
        aria-label={label}
        placeholder={placeholder}
        value={text}
        onChange={event => type(event.target.value)}
        onBlur={() => setText(textOf(value))}
        className="num h-full w-full min-w-0 bg-transparent outline-none placeholder:text-faint"
      />
      {suffix && <span className="shrink-0 text-muted">{suffix}</span>}
    </span>
  )
}

interface NumberRules {
  min: number
  max?: number | undefined
  step?: number | undefined
  emptyAs?: number | undefined
}

/** Not a number for what is none. */
function numberIn(text: string, { min, max, step, emptyAs }: NumberRules) {
  if (!text) return emptyAs
  const within = Math.max(min, Math.min(Number(text.replaceAll(',', '')), max ?? Number.POSITIVE_INFINITY))
  return step === 1 ? Math.round(within) : within
}

/** Commas that come and go would send the caret to the end: it stays before the same figures. */
function useCaret(input: RefObject<HTMLInputElement | null>, text: string) {
  const figuresAfter = useRef<number>(undefined)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the text is what moves the caret
  useLayoutEffect(() => {
    if (figuresAfter.current === undefined) return
    let at = text.length
    for (let left = figuresAfter.current; at > 0 && left > 0; at--) if (text[at - 1] !== ',') left--
    figuresAfter.current = undefined
    input.current?.setSelectionRange(at, at)
  }, [text])
  return () => {
    const { value = '', selectionEnd } = input.current ?? {}
    figuresAfter.current = value.slice(selectionEnd ?? value.length).replaceAll(',', '').length
  }
}
