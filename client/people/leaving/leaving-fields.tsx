/*
 * Draws the inputs for the last working day and the reason, and keeps no state: the caller holds
 * the details and gets a complete new object on each change, with the other field carried over.
 */
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'

interface LeavingDetails {
  /**
   * ChangeLeavingForm can't be saved while this is empty.
   */
  lastDay: string
  reason: string
}

interface LeavingFieldsProps {
  details: LeavingDetails
  onChange(details: LeavingDetails): void
}

export function LeavingFields({ details, onChange }: LeavingFieldsProps) {
  return (
    <div className="grid gap-4 sm:grid-cols-2">
      <Field label="Last working day">
        <DateInput value={details.lastDay} onChange={lastDay => onChange({ ...details, lastDay })} />
      </Field>
      <Field label="Reason (optional)">
        <FormInput
          placeholder="Resigned"
          value={details.reason}
          onChange={reason => onChange({ ...details, reason })}
        />
      </Field>
    </div>
  )
}
