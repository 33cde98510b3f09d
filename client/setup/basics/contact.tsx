/*
 * Asks for the company's address, phone, email and website, starting from what its fields already
 * hold. Typing changes only local state; the whole form goes out through `answer` when the user
 * continues. No entry is required here, and the step can also be put off with 'later'.
 */
import { useState } from 'react'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'

export function Contact({ state: { company }, busy, answer }: StepProps) {
  // The fields are keyed by their labels, so these strings must match the stored ones exactly; a
  // missing field starts as an empty string.
  const { 'Registered office': office = '', Phone: phone = '' } = company.fields
  const { Email: email = '', Website: website = '' } = company.fields
  const [form, setForm] = useState({ office, phone, email, website })
  // Spreads the form of the current render, so call it once per event: a second call in the same
  // handler would undo the first.
  const set = (part: Partial<typeof form>) => setForm({ ...form, ...part })
  return (
    <>
      <Field label="Registered office">
        <FormInput
          value={form.office}
          maxLength={300}
          placeholder="House, road, area, city"
          onChange={office => set({ office })}
        />
      </Field>
      <div className="grid gap-5 sm:grid-cols-2">
        <Field label="Phone">
          <FormInput type="tel" maxLength={60} value={form.phone} onChange={phone => set({ phone })} />
        </Field>
        <Field label="Email">
          <FormInput type="email" maxLength={254} value={form.email} onChange={email => set({ email })} />
        </Field>
      </div>
      <Field label="Website">
        <FormInput
          inputMode="url"
          maxLength={200}
          placeholder="www.example.com"
          value={form.website}
          onChange={website => set({ website })}
        />
      </Field>
      <AnswerButtons
        label="Continue"
        others={['later']}
        busy={busy}
        answer={answer}
        onAnswer={() => answer('done', form)}
      />
    </>
  )
}
