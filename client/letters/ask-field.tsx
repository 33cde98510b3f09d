/*
 * Draws one question of a letter by looking up the control for its type, and passes value and
 * onChange on to it as they come. The answer stays with the caller.
 */
import type { LetterAsk } from '../../model/letters/letter'
import { Field } from '../ui/form/field'
import { FormInput, FormSelect, FormTextArea } from '../ui/form/form-entries'
import { DateInput } from '../ui/inputs/date-input'

interface AskFieldProps {
  ask: LetterAsk
  value: string
  onChange(text: string): void
}

/** A detail that a letter asks for, whoever answers it. */
export function AskField({ ask: { label, type, optional, hint, options = [] }, ...entry }: AskFieldProps) {
  // The entries are only elements; React mounts just the one that is picked. A new type needs an
  // entry here.
  const control = {
    text: <FormInput {...entry} maxLength={2000} />,
    long: <FormTextArea {...entry} maxLength={2000} />,
    date: <DateInput {...entry} />,
    money: <FormInput {...entry} inputMode="decimal" />,
    number: <FormInput {...entry} inputMode="decimal" />,
    select: <FormSelect {...entry} options={options} placeholder="Choose" />,
  }[type]
  return (
    <Field label={label} optional={optional} hint={hint}>
      {control}
    </Field>
  )
}
