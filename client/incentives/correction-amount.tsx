/*
 * Takes a correction as a direction and a size, and reports them to the parent as one signed
 * number. The parent only listens: both parts live in state here, so a new amount can't be set
 * from outside.
 */
import { useState } from 'react'
import { NativeSelect } from '../ui/form/native-select'
import { NumberInput } from '../ui/form/number-input'
import { FORM_ENTRY } from '../ui/input'

interface CorrectionAmountProps {
  id?: string
  'aria-describedby'?: string
  /** below nothing for what is taken off; nothing while there is no amount */
  onChange(amount: number | null): void
}

/** Whole taka to add to somebody's statement, or to take off it. */
export function CorrectionAmount({ onChange, ...control }: CorrectionAmountProps) {
  const [sign, setSign] = useState<1 | -1>(1)
  const [size, setSize] = useState<number>()
  // Gets both parts as arguments because state set here is read only on the next render; reading
  // it would report the old sign or size.
  const change = (sign: 1 | -1, size: number | undefined) => {
    setSign(sign)
    setSize(size)
    // Take off with 500 gives -500. An empty field and a 0 both give null, so a correction of
    // nothing is never reported as an amount.
    onChange(size ? sign * size : null)
  }
  return (
    <div className="grid grid-cols-[8rem_minmax(0,1fr)] gap-2">
      <NativeSelect
        aria-label="Add or take off"
        className={FORM_ENTRY}
        value={sign}
        onChange={value => change(value === '1' ? 1 : -1, size)}
      >
        <option value="1">Add</option>
        <option value="-1">Take off</option>
      </NativeSelect>
      <NumberInput
        {...control}
        label="Correction amount"
        prefix="৳"
        placeholder="0"
        step={1}
        grouped
        className="h-11 sm:h-10"
        value={size}
        onChange={size => change(sign, size)}
      />
    </div>
  )
}
