/*
 * Invites a new person from a short form in a dialog. All fields are texts in one object, which is
 * sent whole, including those the signed-in user doesn't get to see. The request runs inside two
 * wrappers, one for the email address and one for the name, before the invite counts as sent.
 * After that a toast confirms it, the people are reloaded and the dialog closes.
 */
import { useState } from 'react'
import { employmentTypeOptions } from '../../../model/people/choices'
import { rpc } from '../../core/rpc'
import { saveAddress } from '../../ui/ask-former-holder'
import { saveName } from '../../ui/ask-namesake'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { PersonField } from '../../ui/pickers/person-field'
import { toastEmailed } from '../../ui/toast-emailed'
import { usePeople } from '../use-people'

/**
 * Holds only the frame. The field values live in the form inside it, and whoever opens the dialog
 * keeps the open state.
 */
export function InviteDialog({ open, onClose }: { open: boolean; onClose(): void }) {
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Invite someone"
      desc="They'll fill in four short steps on their phone. You approve them after."
    >
      <InviteForm onClose={onClose} />
    </FormModal>
  )
}

function InviteForm({ onClose }: { onClose(): void }) {
  const { boot, reload } = usePeople()
  // Whoever invites starts out as the manager. Only an admin sees that field and can change it, so
  // for others the default is what gets sent. The picker offers those who lead, plus the user
  // themselves, so that the default isn't filtered out for somebody who leads nobody. Employment
  // type and pay basis stay empty unless an owner fills them in.
  const [invitation, setInvitation] = useState({
    name: '',
    email: '',
    phone: '',
    fn: '',
    title: '',
    type: '',
    start: '',
    basis: '',
    reportsTo: boot.me?.id ?? '',
    dept: '',
  })
  // Gives a field its value and its change handler by key, and so keeps the field names tied to
  // the object that is sent.
  const entry = (key: keyof typeof invitation) => ({
    value: invitation[key],
    // Builds on the latest state rather than on the one from this render, so two fields changing
    // in quick succession, as when a browser fills them in, don't undo each other.
    onChange: (text: string) => setInvitation(now => ({ ...now, [key]: text })),
  })
  // These three are what the button waits for. Name and email must hold more than spaces, and a
  // function must be chosen. The rest may be left empty.
  const { name, email, fn } = invitation
  const saving = useSaving()
  // The order runs from outside in: the address wrapper calls the name wrapper, which calls the
  // request. The inner one supplies isMeant, which travels with the invitation, so the request has
  // to be made inside its callback. Either wrapper can call its callback more than once, so
  // nothing in there should rely on running a single time.
  const send = () =>
    saving.save(
      () => saveAddress(email, () => saveName(isMeant => rpc('people.invite', { ...invitation, isMeant }))),
      ({ sentTo }) => {
        // Shows the address from the reply, not the text in the field.
        toastEmailed(`Invite sent to ${sentTo}. The link works for 72 hours.`)
        // Not waited for, so the dialog closes at once and the list catches up behind it.
        void reload()
        onClose()
      },
    )

  return (
    <DialogForm
      {...saving}
      label="Send invite"
      busyLabel="Sending…"
      disabled={!name.trim() || !email.trim() || !fn}
      onSave={send}
      onClose={onClose}
    >
      <Field label="Full name">
        <FormInput {...entry('name')} autoComplete="off" maxLength={120} />
      </Field>
      <Field label="Personal email" hint="Their sign-in codes go here.">
        <FormInput {...entry('email')} type="email" autoComplete="off" maxLength={80} />
      </Field>
      <Field label="Mobile">
        <FormInput {...entry('phone')} type="tel" autoComplete="off" placeholder="01XXXXXXXXX" />
      </Field>
      <div className="grid grid-cols-2 gap-x-3 gap-y-4">
        <Field
          label="Function"
          hint={
            fn && fn !== 'Sales' ? 'Only Sales people get Leads. An owner can switch it on for others.' : ''
          }
        >
          <FormSelect {...entry('fn')} options={boot.functions} />
        </Field>
        <Field label="Job title">
          <FormInput {...entry('title')} placeholder="Sales Executive" maxLength={40} />
        </Field>
        <Field label="Start date">
          <DateInput {...entry('start')} />
        </Field>
        {boot.isAdmin && (
          <Field label="Reports to">
            <PersonField
              {...entry('reportsTo')}
              people={boot.team.filter(({ id, leads }) => leads || id === boot.me?.id)}
            />
          </Field>
        )}
      </div>
      {boot.depts.length > 0 && (
        <Field label="Department">
          <FormSelect {...entry('dept')} options={boot.depts} />
        </Field>
      )}
      {boot.isAdmin && !boot.isOwner && (
        <p className="text-compact text-muted">
          An owner sets the employment type and the pay basis, on their profile.
        </p>
      )}
      {boot.isOwner && (
        <div className="grid grid-cols-2 gap-x-3 gap-y-4">
          <Field label="Employment type">
            <FormSelect {...entry('type')} options={employmentTypeOptions(boot.types)} />
          </Field>
          <Field label="Pay basis">
            <FormSelect {...entry('basis')} options={boot.payBasis} />
          </Field>
        </div>
      )}
    </DialogForm>
  )
}
