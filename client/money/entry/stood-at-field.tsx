/*
 * A field for an optional amount that keeps the typed text itself and reports poisha to its
 * parent.
 */
import { useState } from 'react'
import { groupAmountInput, readAmountInput } from '../../../model/money-text'
import { type Poisha, poisha } from '../../../model/poisha'
import { Field } from '../../ui/form/field'
import { AmountText } from '../kit/amount-input'

interface StoodAtFieldProps {
  value: Poisha | undefined
  onChange(amount: Poisha | undefined): void
}

/** What the books still had something at that is sold: nothing, where all of it was written off. */
export function StoodAtField({ value, onChange }: StoodAtFieldProps) {
  // Poisha are a hundredth of a taka: 5,500,000 starts as 55000, then grouped. Later changes of
  // `value` don't reach the text.
  const [typed, setTyped] = useState(() => (value === undefined ? '' : groupAmountInput(String(value / 100))))
  return (
    <Field
      label="What the books still had it at"
      optional
      hint="What it cost, less what was written off since. The rest is a gain or a loss."
    >
      <AmountText
        placeholder=""
        value={typed}
        onChange={next => {
          const text = groupAmountInput(next)
          setTyped(text)
          // Empty text means no answer and gives undefined; text that can't be read as an amount
          // gives 0.
          onChange(text ? (readAmountInput(text) ?? poisha(0)) : undefined)
        }}
      />
    </Field>
  )
}
