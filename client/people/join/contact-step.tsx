/*
 * Collects how to reach somebody who is joining: phone numbers, addresses, emergency contacts, a
 * nominee and references. The fields start from what was saved before and are kept as plain texts,
 * with the two contact lists held apart. On each render they are put together into the answers,
 * and that same object is both checked for gaps and sent. Moving on saves first and passes the
 * step's onSaved along to follow.
 */
import { type ReactNode, useState } from 'react'
import { rpc } from '../../core/rpc'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { useSaving } from '../../ui/form/use-saving'
import { ContactFields, contactSlots } from '../contact-fields'
import { useEntries } from '../use-entries'
import type { JoinStepProps } from './joining-steps'
import { StepForm } from './step-form'
import { missingContact } from './step-rules'
import { TickBox } from './tick-box'

export function ContactStep({ token, joiner, onBack, onSaved }: JoinStepProps) {
  const { saved } = joiner
  // The form has room for one nominee, so only the first saved one is read. Without any it is
  // undefined, and its three fields start empty.
  const [nominee] = saved.nominees ?? []
  // Every field gets a text, never undefined, so each input has a value from the start.
  const { texts, entry } = useEntries({
    phone: joiner.phone,
    whatsapp: saved.whatsapp ?? '',
    presentAddress: saved.presentAddress ?? '',
    permanentAddress: saved.permanentAddress ?? '',
    nomineeName: nominee?.name ?? '',
    nomineeRelation: nominee?.relation ?? '',
    nomineeNid: nominee?.nid ?? '',
  })
  // Starts ticked when no permanent address was saved or when it equals the present one. A saved
  // pair that differs starts unticked, so the second address is in view.
  const [isSameAddress, setIsSameAddress] = useState(
    !saved.permanentAddress || saved.permanentAddress === saved.presentAddress,
  )
  // Read once, when the step first appears. Later changes to joiner don't overwrite what is being
  // typed.
  const [emergency, setEmergency] = useState(() => contactSlots(saved.emergency))
  const [references, setReferences] = useState(() => contactSlots(saved.references))
  // The nominee's three texts are taken out here so that they aren't also sent as loose fields.
  // What remains goes along under its own name.
  const { nomineeName, nomineeRelation, nomineeNid, ...contact } = texts
  // The ticked box is applied here and not in the field itself. With it ticked, the present
  // address is sent twice, and any later edit to it counts for both. A different permanent address
  // typed earlier stays in the texts and returns when the box is unticked. A nominee counts only
  // once there is a name: a relation or NID alone is left out and the list is empty. The single
  // nominee gets the whole share of 100.
  const answers = {
    ...contact,
    permanentAddress: isSameAddress ? texts.presentAddress : texts.permanentAddress,
    emergency,
    references,
    nominees: nomineeName
      ? [{ name: nomineeName, relation: nomineeRelation, nid: nomineeNid, share: 100 }]
      : [],
  }
  const saving = useSaving()
  // Built from the answers of the current render, so what is sent is what the check for gaps has
  // just seen.
  const save = () => saving.save(() => rpc('join.save', token, 1, answers), onSaved)

  return (
    <StepForm {...saving} missing={missingContact(answers)} onBack={onBack} onNext={save}>
      <div className="grid gap-x-3 gap-y-5 sm:grid-cols-2">
        <Field label="Mobile">
          <FormInput {...entry('phone')} type="tel" autoComplete="tel" />
        </Field>
        <Field label="WhatsApp (optional)" hint="If it's a different number">
          <FormInput {...entry('whatsapp')} type="tel" />
        </Field>
      </div>
      <Field label="Present address" hint="House, road, area, thana, district and postcode">
        <FormTextArea {...entry('presentAddress')} />
      </Field>
      <TickBox on={isSameAddress} onChange={setIsSameAddress}>
        My permanent address is the same
      </TickBox>
      {!isSameAddress && (
        <Field label="Permanent address">
          <FormTextArea {...entry('permanentAddress')} />
        </Field>
      )}
      <Group title="Emergency contacts" note="Who we call if something happens. At least one.">
        <ContactFields contacts={emergency} onChange={setEmergency} />
      </Group>
      <Group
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
      </Group>
      <Group title="References" note="Two people who know your work, not family.">
        <ContactFields
          label="Reference"
          relation="Former manager"
          contacts={references}
          onChange={setReferences}
        />
      </Group>
    </StepForm>
  )
}

/**
 * Sets a part of the form apart with a line, a title and a note on why it is asked.
 */
function Group({ title, note, children }: { title: string; note: string; children: ReactNode }) {
  return (
    <section className="grid gap-4 border-line border-t pt-5">
      <div>
        <h2 className="font-semibold text-reading">{title}</h2>
        <p className="text-compact text-muted">{note}</p>
      </div>
      {children}
    </section>
  )
}
