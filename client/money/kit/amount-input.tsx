import { type ComponentProps, useState } from 'react'
import { groupAmountInput, readAmountInput } from '../../../model/money-text'
import type { Poisha } from '../../../model/poisha'
import { FormInput } from '../../ui/form/form-entries'

type AmountInputProps = Omit<ComponentProps<typeof FormInput>, 'value' | 'onChange'> & {
  value: Poisha | undefined
  onChange(amount: Poisha | undefined): void
}

/** An amount in taka, grouped as somebody types it. */
export function AmountInput({ value, onChange, ...rest }: AmountInputProps) {
  const [typed, setTyped] = useState(() => amountTyped(value))
  // a value that came from elsewhere, such as a suggestion
  const text = readAmountInput(typed) === value ? typed : amountTyped(value)
  return (
    <FormInput
      inputMode="decimal"
      placeholder="0"
      autoComplete="off"
      data-vexo-money=""
      {...rest}
      value={text}
      onChange={next => {
        const grouped = groupAmountInput(next)
        setTyped(grouped)
        onChange(readAmountInput(grouped))
      }}
    />
  )
}

/** "45,000" of 4,500,000 poisha */
export const amountTyped = (amount: number | undefined) =>
  amount ? groupAmountInput(String(amount / 100)) : ''
