/*
 * Corrects the descriptive details of an existing account through acc.place.update. The dialog
 * wraps a form that copies the editable fields into local state, so typing changes nothing
 * elsewhere until the save succeeds. Success shows a toast and closes the dialog; this code does
 * not reload the account itself.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { hasBank, isCashBox, type MoneyPlace } from '../../../model/money/place'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'

interface EditPlaceDialogProps {
  place: MoneyPlace
  open: boolean
  onClose(): void
}

export const EditPlaceDialog = ({ place, open, onClose }: EditPlaceDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="Edit account details"
    desc="For a typo. The account keeps its number in the books and every entry stays as it is."
  >
    <EditPlaceForm place={place} onClose={onClose} />
  </FormModal>
)

/**
 * Save needs a name of at least two characters after trimming, and either no last 4 digits or all
 * four. Unlike in the add form, an unfinished 123 blocks saving here.
 */
function EditPlaceForm({ place, onClose }: Omit<EditPlaceDialogProps, 'open'>) {
  const { id, kind } = place
  // Copied from the place on the first render only. The whole object is sent, so fields not shown
  // for this kind, such as the bank of a cash box, go back with the values they came with.
  const [edit, setEdit] = useState({
    ...{ name: place.name, bank: place.bank, branch: place.branch, last4: place.number_last4 },
  })
  const saving = useSaving()
  // Builds on the edit of the current render, so fields that change together belong in one call.
  const set = (part: Partial<typeof edit>) => setEdit({ ...edit, ...part })
  return (
    <DialogForm
      {...saving}
      disabled={edit.name.trim().length < 2 || !/^(\d{4})?$/.test(edit.last4)}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.place.update', id, edit),
          () => {
            toast.success('Saved.')
            onClose()
          },
        )
      }
    >
      <Field label="Name">
        <FormInput value={edit.name} maxLength={120} onChange={name => set({ name })} />
      </Field>
      {!isCashBox(kind) && (
        <>
          <Field label={hasBank(kind) ? 'Bank' : 'Provider'} optional>
            <FormInput value={edit.bank} maxLength={80} onChange={bank => set({ bank })} />
          </Field>
          {hasBank(kind) && (
            <Field label="Branch" optional>
              <FormInput value={edit.branch} maxLength={80} onChange={branch => set({ branch })} />
            </Field>
          )}
          <Field label="Last 4 digits of the account number" optional>
            <FormInput
              inputMode="numeric"
              maxLength={4}
              value={edit.last4}
              onChange={last4 => set({ last4: last4.replaceAll(/\D/g, '') })}
            />
          </Field>
        </>
      )}
    </DialogForm>
  )
}
