/*
 * Asks for the company's legal name, form, registration number, day of incorporation and year end.
 * The form starts from the stored fields, with fallbacks from the company or the offered options,
 * and stays local until `answer` sends it whole. Its keys are therefore the names in the answer,
 * and renaming one changes what is sent. Only the legal name is required: a name of nothing but
 * spaces trims to '' and keeps Continue shut.
 */
import { useState } from 'react'
import { isDay } from '../../../model/dates'
import { ChoiceChips } from '../../ui/choice-chips'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { DateInput } from '../../ui/inputs/date-input'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'

export function Identity({ state: { company, options, today }, busy, answer }: StepProps) {
  const { fields } = company
  const { 'Incorporated on': incorporated = '' } = fields
  // Read once, on the first render, so later changes to `company` don't overwrite what is being
  // typed. `??` falls back only when a field is missing: without a stored 'Legal form' the first
  // option is chosen, and without any options it is ''. A stored empty string stays empty.
  const [form, setForm] = useState({
    legal_name: fields['Company name'] ?? company.name,
    legal_form: fields['Legal form'] ?? options.legal_forms[0] ?? '',
    reg_no: fields['Registration no (RJSC)'] ?? '',
    incorporated: isDay(incorporated) ? incorporated : '',
    year_end: fields['Year end'] ?? options.year_ends[0] ?? '',
  })
  // Merges one changed entry into the form of this render; the other entries must be spread in, as
  // `setForm` replaces the whole object.
  const set = (part: Partial<typeof form>) => setForm({ ...form, ...part })
  return (
    <>
      <Field label="Legal name" hint="Exactly as on the certificate of incorporation or trade licence.">
        <FormInput
          value={form.legal_name}
          maxLength={160}
          autoComplete="organization"
          onChange={legal_name => set({ legal_name })}
        />
      </Field>
      <LabelledField label="Kind of business" isSmall>
        <ChoiceChips
          label="Kind of business"
          options={Object.fromEntries(options.legal_forms.map(form => [form, form]))}
          value={form.legal_form}
          onChange={legal_form => set({ legal_form: String(legal_form) })}
        />
      </LabelledField>
      <div className="grid gap-5 sm:grid-cols-2">
        <Field
          label="Registration number"
          hint="RJSC number, if registered. Leave empty if you don't have it to hand."
        >
          <FormInput
            value={form.reg_no}
            maxLength={60}
            placeholder="C-123456/2025"
            onChange={reg_no => set({ reg_no })}
          />
        </Field>
        <Field label="Incorporated or registered on" hint="Your first filings and AGM count from this day.">
          <DateInput value={form.incorporated} max={today} onChange={incorporated => set({ incorporated })} />
        </Field>
      </div>
      <LabelledField
        label="Financial year ends"
        hint="Most companies end on 30 June. Banks and insurers use 31 December."
        isSmall
      >
        <ChoicePills
          label="Financial year ends"
          items={options.year_ends.map(day => [day, day] as const)}
          value={form.year_end}
          onChange={year_end => set({ year_end })}
        />
      </LabelledField>
      <AnswerButtons
        label="Continue"
        disabled={!form.legal_name.trim()}
        busy={busy}
        answer={answer}
        onAnswer={() => answer('done', form)}
      />
    </>
  )
}
