/*
 * Text and number fields that save when they're left, not on each keystroke. `SaveOnBlurField`
 * keeps a draft and passes it on trimmed if it differs from the stored value; Enter merely leaves
 * the field, so there is one path to saving. `SaveNumberOnBlur` wraps it, shows 0 as blank and
 * reads the text as a number before passing it on.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { latinDigits } from '../../../model/bangla-digits'
import { groupAmountInput } from '../../../model/money-text'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'

interface SaveOnBlurFieldProps {
  label: string
  hint?: string
  value: string
  onSave(text: string): void
}

/** Saves what was typed once it's left, also with Enter. */
export function SaveOnBlurField({ label, hint, value, onSave }: SaveOnBlurFieldProps) {
  const [text, setText] = useState(value)
  const [stored, setStored] = useState(value)
  // A value changed from outside replaces the draft during render, so no effect is needed.
  // Updating `stored` along with it keeps this from looping.
  if (stored !== value) {
    setStored(value)
    setText(value)
  }
  return (
    <Field label={label} hint={hint}>
      <FormInput
        value={text}
        onChange={setText}
        onBlur={() => text !== value && onSave(text.trim())}
        onKeyDown={({ key, currentTarget }) => key === 'Enter' && currentTarget.blur()}
      />
    </Field>
  )
}

interface NumberOnBlurProps extends Omit<SaveOnBlurFieldProps, 'value' | 'onSave'> {
  value: number
  onSave(number: number): void
}

export const SaveNumberOnBlur = ({ value, onSave, ...field }: NumberOnBlurProps) => (
  <SaveOnBlurField
    {...field}
    value={value ? groupAmountInput(String(value)) : ''}
    onSave={text => {
      const number = readNumber(text)
      if (Number.isNaN(number)) toast.error(`"${text}" isn't a number.`)
      else onSave(number)
    }}
  />
)

/** "10,00,000" and "Tk 500" are numbers; nothing typed is 0. */
function readNumber(text: string) {
  // Bangla digits are converted first, as `\d` matches only 0 to 9. "abc" leaves nothing although
  // something was typed, so it gives NaN and the toast shows.
  const digits = latinDigits(text).replaceAll(/[^\d.]/g, '')
  return digits || !text.trim() ? Number(digits) : Number.NaN
}
