/*
 * Lays an invisible input over six drawn cells, which show the characters of its value by
 * position. The input takes all typing, focus and pointer presses, while the cells are hidden from
 * screen readers. The code itself is held by the caller, and only the focus is kept here.
 */
import { type ComponentProps, useState } from 'react'
import { digitsOnly } from '../../model/bangla-digits'
import { mergeClasses } from './merge-classes'

/**
 * The grid's six columns and the spoken label have the number written out, so they must change
 * along with it.
 */
const LENGTH = 6

interface CodeBoxProps extends Pick<ComponentProps<'input'>, 'id' | 'aria-describedby' | 'ref'> {
  value: string
  /**
   * Gets the whole code so far, not one digit: the input's text goes through digitsOnly and is
   * then cut to six, so a longer paste loses its end.
   */
  onChange(code: string): void
  disabled: boolean
  invalid: boolean
}

/** Six cells over one input, so that pasting, autofill and screen readers work as in any field. */
export function CodeBox({ value, onChange, disabled, invalid, ...rest }: CodeBoxProps) {
  const [focused, setFocused] = useState(false)
  // The cell that gets the ring: with two digits it is the third, at index 2. A full code would
  // point to index 6, past the end, so it stays on the last cell.
  const next = Math.min(value.length, LENGTH - 1)
  return (
    <div className="relative">
      <input
        {...rest}
        aria-label="6-digit code"
        aria-invalid={invalid}
        inputMode="numeric"
        autoComplete="one-time-code"
        disabled={disabled}
        value={value}
        onChange={event => onChange(digitsOnly(event.target.value).slice(0, LENGTH))}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        className="absolute inset-0 z-10 w-full cursor-text opacity-0"
      />
      <div aria-hidden="true" className="grid grid-cols-6 gap-2">
        {Array.from({ length: LENGTH }, (_, place) => (
          <span
            key={place}
            className={mergeClasses(
              'num grid h-14 place-items-center rounded-lg border border-line-strong bg-card font-semibold text-xl transition-[border-color,box-shadow]',
              value[place] && 'border-muted',
              invalid && 'border-bad',
              focused && place === next && 'border-violet ring-3 ring-violet/20',
            )}
          >
            {value[place] ??
              (focused && place === next && <span className="h-6 w-px animate-pulse bg-foreground" />)}
          </span>
        ))}
      </div>
    </div>
  )
}
