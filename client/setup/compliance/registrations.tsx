/*
 * Asks for the trade licence and the startup registration, prefilled from the company's fields.
 * The entries sit in one local form that `answer` gets whole on Continue. Nothing is required, and
 * two other answers, 'later' and 'dont', are offered as well.
 */
import { useState } from 'react'
import { isDay } from '../../../model/dates'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'

export function Registrations({ state: { company, options }, busy, answer }: StepProps) {
  const { fields } = company
  // `from` is kept apart from the form because the list of authorities needs it too: if it is
  // missing from the options it is added at the end, if it is there the Set keeps it once, and if
  // it is empty nothing is added. Picking another authority therefore doesn't remove the stored
  // one from the list.
  const { 'Trade licence from': from = '', 'Trade licence valid to': validTo = '' } = fields
  const [form, setForm] = useState({
    licence_from: from,
    licence_no: fields['Trade licence no'] ?? '',
    licence_to: isDay(validTo) ? validTo : '',
    startup_no: fields['Startup registration no'] ?? '',
  })
  // Builds on the form of this render, so one event should make one call with all its changes.
  const set = (part: Partial<typeof form>) => setForm({ ...form, ...part })
  return (
    <>
      <Field label="Trade licence from">
        <FormSelect
          placeholder="Pick the authority"
          // one that was written elsewhere stays
          options={[...new Set([...options.licence_from, ...(from ? [from] : [])])]}
          value={form.licence_from}
          onChange={licence_from => set({ licence_from })}
        />
      </Field>
      <div className="grid gap-5 sm:grid-cols-2">
        <Field label="Licence number">
          <FormInput value={form.licence_no} maxLength={60} onChange={licence_no => set({ licence_no })} />
        </Field>
        <Field label="Valid to" hint="We'll remind you before it runs out.">
          <DateInput value={form.licence_to} onChange={licence_to => set({ licence_to })} />
        </Field>
      </div>
      <Field
        label="Startup registration number"
        hint="Only if the company is registered as a startup (VAT-exempt under SRO 147/2026)."
      >
        <FormInput value={form.startup_no} maxLength={60} onChange={startup_no => set({ startup_no })} />
      </Field>
      <AnswerButtons
        label="Continue"
        others={['later', 'dont']}
        busy={busy}
        answer={answer}
        onAnswer={() => answer('done', form)}
      />
    </>
  )
}
