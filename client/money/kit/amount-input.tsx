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
  const { text, type } = useTypedAmount(value, onChange)
  return <AmountText {...rest} value={text} onChange={type} />
}

export function AmountText({ onChange, ...rest }: ComponentProps<typeof FormInput>) {
  const [hasWords, setHasWords] = useState(false)
  return (
    <>
      <FormInput
        inputMode="decimal"
        placeholder="0"
        autoComplete="off"
        data-vexo-money=""
        {...rest}
        onChange={text => {
          setHasWords(/\p{L}/u.test(text))
          onChange(text)
        }}
      />
      {/* who sees the field sees that they don't come */}
      <span role="status" className="sr-only">
        {hasWords && 'Figures only: 5 lakh is 500000.'}
      </span>
    </>
  )
}

/** What stands in the field, for whatever else types into it. */
export function useTypedAmount(value: Poisha | undefined, onChange: AmountInputProps['onChange']) {
  const [typed, setTyped] = useState(() => amountTyped(value))
  // a value that came from elsewhere, such as a suggestion
  const text = readAmountInput(typed) === value ? typed : amountTyped(value)
  const type = (next: string) => {
    const grouped = groupAmountInput(next)
    setTyped(grouped)
    onChange(readAmountInput(grouped))
  }
  return { text, type }
}

/** "45,000" of 4,500,000 poisha */
const amountTyped = (amount: number | undefined) => (amount ? groupAmountInput(String(amount / 100)) : '')
