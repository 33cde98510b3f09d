/*
 * The two required remarks, side by side on wider screens. The text lives in useDecision, so these
 * fields only show it and report changes.
 */
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import type { useDecision } from './use-decision'

/**
 * Taken from the hook's return type, so a field renamed there shows up here as a type error.
 */
type WellChangeProps = Pick<ReturnType<typeof useDecision>, 'well' | 'setWell' | 'change' | 'setChange'>

export const WellChangeFields = ({ well, setWell, change, setChange }: WellChangeProps) => (
  <div className="grid gap-4 sm:grid-cols-2">
    <Field label="One thing done well">
      <FormTextArea rows={2} maxLength={2000} value={well} onChange={setWell} />
    </Field>
    <Field label="One thing to change">
      <FormTextArea rows={2} maxLength={2000} value={change} onChange={setChange} />
    </Field>
  </div>
)
