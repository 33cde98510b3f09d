import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'

/** What whoever gets a lead reads with it. */
export const NoteForThem = ({ value, onChange }: { value: string; onChange(value: string): void }) => (
  <Field label="Note for them" optional hint="Goes in their alert email and the lead’s history.">
    <FormTextArea
      maxLength={500}
      placeholder="E.g. Wants a call on Sunday. Ask about their budget."
      value={value}
      onChange={onChange}
    />
  </Field>
)
