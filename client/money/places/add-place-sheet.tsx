/*
 * Collects a new money account in a modal and stores it with acc.place.add. The sheet hands a
 * starting kind to the form, which keeps the whole draft in one state object and shows bank or
 * personal fields as the kind changes. Fields that disappear keep their values, and the entire
 * draft is sent on saving. A successful save shows a toast and then closes the modal.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import {
  hasBank,
  type NewPlace,
  PLACE_CURRENCIES,
  PLACE_KINDS,
  type PlaceKind,
} from '../../../model/money/place'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { useEntryOptions } from '../kit/use-entry-options'

interface AddPlaceSheetProps {
  open: boolean
  onClose(): void
  /** what is missing where it opens */
  kind?: PlaceKind
}

export const AddPlaceSheet = ({ open, onClose, kind = 'bank' }: AddPlaceSheetProps) => (
  <FormModal open={open} onClose={onClose} title={translate('places.add')}>
    <AddPlaceForm onClose={onClose} first={kind} />
  </FormModal>
)

/**
 * Kind is absent because the caller supplies it. The currency picker appears only for a personal
 * account, so a draft that never was personal goes out in BDT.
 */
const EMPTY = { name: '', bank: '', last4: '', currency: 'BDT', holder_person_id: '' }

/**
 * Last 4 digits are optional and never block Add: 1234 is sent as typed, while an unfinished 12 is
 * left out of the request.
 */
function AddPlaceForm({ onClose, first }: { onClose(): void; first: PlaceKind }) {
  // The kind passed in only seeds the draft; after the first render the select alone changes it.
  const [place, setPlace] = useState<NewPlace>({ ...EMPTY, kind: first })
  // A failure to load the options appears in the form's error slot, but an error from saving takes
  // precedence over it.
  const { data: options, error: missing } = useEntryOptions()
  const saving = useSaving()
  // Merges into the draft of the current render, so two calls in one handler would lose the first;
  // pass both fields in one call instead.
  const set = (part: Partial<NewPlace>) => setPlace({ ...place, ...part })
  const { kind, name, bank, last4, currency, holder_person_id } = place
  // A personal account also needs a holder before Add is enabled.
  const isOwn = kind === 'personal'
  // A blank name falls back to the bank for kinds that have one: with only City Bank typed as the
  // bank, Add is enabled and the toast says Added City Bank. The name field itself is still sent
  // as typed.
  const called = name.trim() || (hasBank(kind) ? bank.trim() : '')
  return (
    <DialogForm
      {...saving}
      error={saving.error || (missing ?? '')}
      label="Add"
      busyLabel="Adding…"
      disabled={!called || (isOwn && !holder_person_id)}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.place.add', { ...place, last4: /^\d{4}$/.test(last4) ? last4 : '' }),
          () => {
            toast.success(`Added ${called}`)
            onClose()
          },
        )
      }
    >
      <Field label="What kind">
        <FormSelect
          value={kind}
          onChange={next => set({ kind: (next || 'bank') as PlaceKind })}
          options={Object.entries(PLACE_KINDS).map(([key, { choice }]) => [key, choice])}
        />
      </Field>
      <Field
        label="Name"
        hint={isOwn ? "As it will appear, e.g. Karim's bank account" : 'e.g. City Bank – Current account'}
      >
        <FormInput value={name} maxLength={120} onChange={next => set({ name: next })} />
      </Field>
      {hasBank(kind) && (
        <div className="grid grid-cols-2 gap-4">
          <Field label="Bank">
            <FormInput value={bank} maxLength={80} onChange={next => set({ bank: next })} />
          </Field>
          <Field label="Last 4 digits" optional>
            <FormInput
              inputMode="numeric"
              value={last4}
              maxLength={4}
              onChange={next => set({ last4: next.replaceAll(/\D/g, '') })}
            />
          </Field>
        </div>
      )}
      {isOwn && (
        <>
          <div className="grid grid-cols-2 gap-4">
            <Field label="Whose account">
              <FormSelect
                value={holder_person_id}
                onChange={next => set({ holder_person_id: next })}
                options={(options?.people ?? []).map(({ id, name }) => [id, name])}
              />
            </Field>
            <Field label="Currency" hint="A dual-currency card used for USD bills is a USD account.">
              <FormSelect
                value={currency}
                onChange={next => set({ currency: next || 'BDT' })}
                options={Object.entries(PLACE_CURRENCIES)}
              />
            </Field>
          </div>
          <NoteBox>
            It is not company cash: its balance is what the director holds for the company, or what the
            company owes them.
          </NoteBox>
          <NoteBox>
            Payments from a personal account may not be tax-deductible; some must go through the company's own
            bank account.
          </NoteBox>
          <NoteBox>
            These are related-party transactions and will be disclosed. The holder's own consent is needed
            before its statements are stored.
          </NoteBox>
        </>
      )}
    </DialogForm>
  )
}
