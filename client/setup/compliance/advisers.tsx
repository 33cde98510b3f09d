/*
 * Asks for the names of the auditor and the income tax practitioner, as free text that starts from
 * the company's fields. Both may stay empty, and the step can also be put off or marked as not
 * applying. The names are sent together, only on Continue.
 */
import { useState } from 'react'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'

export function Advisers({ state: { company }, busy, answer }: StepProps) {
  const [auditor, setAuditor] = useState(company.fields.Auditor ?? '')
  const [itp, setItp] = useState(company.fields['Income tax practitioner'] ?? '')
  return (
    <>
      <div className="grid gap-5 sm:grid-cols-2">
        <Field label="Auditor">
          <FormInput maxLength={160} placeholder="Firm or person" value={auditor} onChange={setAuditor} />
        </Field>
        <Field label="Income tax practitioner">
          <FormInput maxLength={160} placeholder="Name" value={itp} onChange={setItp} />
        </Field>
      </div>
      <AnswerButtons
        label="Continue"
        others={['later', 'na']}
        busy={busy}
        answer={answer}
        onAnswer={() => answer('done', { auditor, itp })}
      />
    </>
  )
}
