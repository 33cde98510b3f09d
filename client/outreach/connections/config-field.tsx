import type { Choice, ProviderField } from '../../../model/outreach/channel'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'

interface ConfigFieldProps {
  field: ProviderField
  /** what the account or we offer for it */
  choices: Choice[] | undefined
  /** a secret one has a value already */
  isStored: boolean
  value: string
  onChange(value: string): void
}

export function ConfigField({ field, choices = [], isStored, value, onChange }: ConfigFieldProps) {
  const { label, hint, optional, secret } = field
  const entry = { value, onChange }
  if (secret)
    return (
      <Field
        label={label}
        optional={optional}
        hint={isStored ? 'Saved. Paste a new one only to replace it.' : hint}
      >
        <FormInput type="password" autoComplete="off" {...entry} />
      </Field>
    )
  // what was chosen before stays, also where the account no longer lists it
  const isListed = !value || choices.some(({ id }) => id === value)
  const listed = isListed ? choices : [...choices, { id: value, label: value }]
  return (
    <Field label={label} optional={optional} hint={hint}>
      {choices.length ? (
        <FormSelect options={listed.map(({ id, label: text }) => [id, text])} {...entry} />
      ) : (
        <FormInput autoComplete="off" {...entry} />
      )}
    </Field>
  )
}
