/*
 * Adds a contact or changes an existing one, in one dialog that picks its form by whether a party
 * was passed in. Both forms hold a local draft, trim the text on saving and close themselves after
 * success. The Finance right decides how much can be touched: without it a new contact cannot be a
 * director, and an edit reaches the name alone. The acc.party.add and acc.party.update calls carry
 * the result.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import {
  EDITABLE_PARTY_ROLES,
  PARTY_ROLE_LABELS,
  type Party,
  type PartyRole,
  partyRolesText,
} from '../../../model/money/party'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { mergeClasses } from '../../ui/merge-classes'
import { useMoneyRights } from '../kit/money-section'

/**
 * The presence of party is the mode switch: it selects the title, the description and the form, so
 * there is no separate flag to keep in step.
 */
interface ContactEditDialogProps {
  /** the one to change; nothing for a new one */
  party?: Party
  open: boolean
  onClose(): void
}

export const ContactEditDialog = ({ party, open, onClose }: ContactEditDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title={party ? `Edit ${party.name}` : 'Add a contact'}
    desc={
      party
        ? 'Entries keep naming this contact, so every report shows the change.'
        : 'A customer, supplier or lender, ready to pick in Money in and Money out.'
    }
  >
    {party ? <EditForm party={party} onClose={onClose} /> : <AddForm onClose={onClose} />}
  </FormModal>
)

/**
 * Roles offered for a new contact, in the order of the select. AddForm takes director out for
 * anyone without Finance; the other four stay for everybody who reaches the form.
 */
const NEW_ROLES: PartyRole[] = ['customer', 'supplier', 'director', 'lender', 'investor']

/**
 * Asks for a name and a single role. The length test works on the trimmed name, so a space
 * followed by one letter counts as 1 and leaves Add disabled.
 */
function AddForm({ onClose }: { onClose(): void }) {
  const { finance } = useMoneyRights()
  const [name, setName] = useState('')
  // A role is always set: it starts as customer, and an emptied select falls back to customer as
  // well, so the call never goes out without one.
  const [role, setRole] = useState<PartyRole>('customer')
  const saving = useSaving()
  return (
    <DialogForm
      {...saving}
      label="Add"
      disabled={name.trim().length < 2}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.party.add', { name: name.trim(), role }),
          () => {
            // Uses the trimmed name, matching what was sent.
            toast.success(`${name.trim()} added.`)
            onClose()
          },
        )
      }
    >
      <Field label="Name, as it should read on reports">
        <FormInput value={name} maxLength={160} onChange={setName} />
      </Field>
      <Field label="What are they?">
        <FormSelect
          value={role}
          onChange={next => setRole((next || 'customer') as PartyRole)}
          options={NEW_ROLES.filter(one => finance || one !== 'director').map(one => [
            one,
            PARTY_ROLE_LABELS[one],
          ])}
        />
      </Field>
    </DialogForm>
  )
}

/**
 * Saving needs a trimmed name of at least two characters and at least one role. The role test also
 * applies to people without Finance, who cannot change roles here. For them the payload is the
 * name alone; roles, related and relation are left out entirely, not sent back unchanged. With
 * Finance all four go in one call.
 */
function EditForm({ party, onClose }: { party: Party; onClose(): void }) {
  const { finance } = useMoneyRights()
  // The draft starts as a copy of the reference to party and is replaced on each change, never
  // altered in place. A later party prop does not reset it, since useState reads its argument on
  // the first render only. The read-only line about roles uses party, not the draft.
  const [edit, setEdit] = useState(party)
  const saving = useSaving()
  const { name, roles, related, relation } = edit
  // Lays the given fields over the draft of the current render. Two calls in one event would both
  // start from that same draft and the second would win, so changes that belong together go in one
  // call.
  const set = (part: Partial<Party>) => setEdit({ ...edit, ...part })
  return (
    <DialogForm
      {...saving}
      disabled={name.trim().length < 2 || !roles.length}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () =>
            rpc('acc.party.update', party.id, {
              name: name.trim(),
              ...(finance && { roles, related, relation: relation.trim() }),
            }),
          () => {
            // Reached once the update succeeded; closing is left to this callback so that a failed
            // save keeps the draft on screen.
            toast.success("Saved. The change is in the contact's history.")
            onClose()
          },
        )
      }
    >
      <Field label="Name, as it should read on reports">
        <FormInput value={name} maxLength={160} onChange={next => set({ name: next })} />
      </Field>
      {!finance && (
        <p className="text-compact text-muted">
          Roles and related party: {partyRolesText(party)}
          {party.related && ', related party'}. Someone with Finance changes these.
        </p>
      )}
      {finance && (
        <>
          <fieldset>
            <legend className="mb-2 font-medium text-compact">Roles</legend>
            <div className="flex flex-wrap gap-2">
              {EDITABLE_PARTY_ROLES.map(role => (
                <button
                  key={role}
                  type="button"
                  aria-pressed={roles.includes(role)}
                  onClick={() => set({ roles: toggled(roles, role) })}
                  className={mergeClasses(
                    'h-9 rounded-full border border-line px-3.5 text-sm hover:bg-hover',
                    roles.includes(role) && 'border-primary bg-primary text-on-primary hover:bg-primary',
                  )}
                >
                  {PARTY_ROLE_LABELS[role]}
                </button>
              ))}
            </div>
          </fieldset>
          <ToggleRow
            label="A related party"
            hint="A director, their family, or a company they control. The financial statements disclose these."
            on={related}
            onChange={next => set({ related: next })}
          >
            <Field label="How they are related">
              <FormInput
                value={relation}
                maxLength={120}
                placeholder="For example: a director's spouse"
                onChange={next => set({ relation: next })}
              />
            </Field>
          </ToggleRow>
        </>
      )}
    </DialogForm>
  )
}
