/*
 * Asks for the second step's contact details: phone numbers, addresses, emergency contacts, a
 * nominee and references. The form keeps the nominee as three flat fields and the address choice
 * as a tick, which suits the inputs but not the saved record. `answers` is therefore worked out
 * from the typed values on each render, and the same object is both checked by `missingContact`
 * and saved, so what was checked is what gets sent.
 */
import type { ReactNode } from 'react'
import { Field } from '../../../ui/form/field'
import { FormInput, FormTextArea } from '../../../ui/form/form-entries'
import { ContactFields, contactSlots } from '../../contact-fields'
import { StepForm } from './step-form'
import { missingContact } from './step-rules'
import { TickBox } from './tick-box'
import { type JoinStepProps, useJoinStep } from './use-join-step'

export function ContactStep(props: JoinStepProps) {
  const { joiner, onBack } = props
  const { saved } = joiner
  // The form deals with one nominee, the first on record; with none saved this is undefined, hence
  // the `?.` below.
  const [nominee] = saved.nominees ?? []
  // `phone` comes from the joiner itself, not from `saved`. The same-address box starts ticked
  // when no permanent address is saved or when it equals the present one; two different addresses
  // start it unticked, so both are shown.
  const { typed, change, entry, busy, error, save } = useJoinStep(1, props, {
    phone: joiner.phone,
    whatsapp: saved.whatsapp ?? '',
    presentAddress: saved.presentAddress ?? '',
    permanentAddress: saved.permanentAddress ?? '',
    nomineeName: nominee?.name ?? '',
    nomineeRelation: nominee?.relation ?? '',
    nomineeNid: nominee?.nid ?? '',
    isSameAddress: !saved.permanentAddress || saved.permanentAddress === saved.presentAddress,
    emergency: contactSlots(saved.emergency),
    references: contactSlots(saved.references),
  })
  // Takes the fields that exist only for the form out of `contact`, so that they don't end up in
  // what is saved.
  const { nomineeName, nomineeRelation, nomineeNid, isSameAddress, ...contact } = typed
  // With the box ticked, the present address is copied at each render, so a later edit to it
  // carries over. The nominee's name decides whether there is a nominee: a relation or NID without
  // a name gives an empty list. A named one gets the share of 100, being the only one.
  const answers = {
    ...contact,
    permanentAddress: isSameAddress ? typed.presentAddress : typed.permanentAddress,
    nominees: nomineeName
      ? [{ name: nomineeName, relation: nomineeRelation, nid: nomineeNid, share: 100 }]
      : [],
  }

  // Ticking the same-address box leaves `typed.permanentAddress` alone, so unticking it brings the
  // earlier text back. The contact lists are handed over whole: `ContactFields` gives back a new
  // list, which replaces the old one under its key.
  return (
    <StepForm
      busy={busy}
      error={error}
      missing={missingContact(answers)}
      onBack={onBack}
      onNext={() => save(answers)}
    >
      <div className="grid gap-x-3 gap-y-5 sm:grid-cols-2">
        <Field label="Mobile">
          <FormInput {...entry('phone')} type="tel" autoComplete="tel" />
        </Field>
        <Field label="WhatsApp" optional hint="If it's a different number">
          <FormInput {...entry('whatsapp')} type="tel" />
        </Field>
      </div>
      <Field label="Present address" hint="House, road, area, thana, district and postcode">
        <FormTextArea {...entry('presentAddress')} />
      </Field>
      <TickBox on={isSameAddress} onChange={isSameAddress => change({ isSameAddress })}>
        My permanent address is the same
      </TickBox>
      {!isSameAddress && (
        <Field label="Permanent address">
          <FormTextArea {...entry('permanentAddress')} />
        </Field>
      )}
      <FieldGroup title="Emergency contacts" note="Who we call if something happens. At least one.">
        <ContactFields contacts={typed.emergency} onChange={emergency => change({ emergency })} />
      </FieldGroup>
      <FieldGroup
        title="Nominee"
        note="Who receives what we owe you if something happens to you. Optional, but recommended."
      >
        <Field label="Name">
          <FormInput {...entry('nomineeName')} />
        </Field>
        <div className="grid grid-cols-2 gap-3">
          <Field label="Relation">
            <FormInput {...entry('nomineeRelation')} />
          </Field>
          <Field label="Their NID">
            <FormInput {...entry('nomineeNid')} inputMode="numeric" />
          </Field>
        </div>
      </FieldGroup>
      <FieldGroup title="References" note="Two people who know your work, not family.">
        <ContactFields
          label="Reference"
          relation="Former manager"
          contacts={typed.references}
          onChange={references => change({ references })}
        />
      </FieldGroup>
    </StepForm>
  )
}

/**
 * The heading is an `h2` and not a `legend`, so `aria-label` is what gives the fieldset its name.
 * `min-w-0` is needed because browsers don't let a fieldset shrink below its content, which could
 * push the form wider than a phone.
 */
function FieldGroup({ title, note, children }: { title: string; note: string; children: ReactNode }) {
  return (
    <fieldset aria-label={title} className="grid min-w-0 gap-4 border-line border-t pt-5">
      <div>
        <h2 className="font-semibold text-base">{title}</h2>
        <p className="text-compact text-muted">{note}</p>
      </div>
      {children}
    </fieldset>
  )
}
