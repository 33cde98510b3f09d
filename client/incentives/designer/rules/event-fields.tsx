/*
 * Edits what a per-event rule counts and what it pays each time. Each box reports only its own
 * field, so typing a name can't overwrite the amount, and an amount reported as undefined goes out
 * as 0.
 */
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import type { FieldsProps } from './fields-props'
import { TakaInput } from './taka-input'

export const EventFields = ({ rule: { name, amount }, change }: FieldsProps<'per_event'>) => (
  <div className="grid gap-4 sm:grid-cols-2">
    <Field label="What counts" hint="Recorded on their monthly statement.">
      <FormInput
        maxLength={80}
        placeholder="Milestone delivered, referral hired"
        value={name}
        onChange={typed => change({ name: typed })}
      />
    </Field>
    <Field label="Pays each time">
      <TakaInput emptyAs={0} value={amount} onChange={typed => change({ amount: typed ?? 0 })} />
    </Field>
  </div>
)
