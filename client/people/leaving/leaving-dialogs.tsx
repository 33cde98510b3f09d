/*
 * Holds the two ways to alter a leaving that has started: change the last day and reason, or
 * cancel it because the person stays. Both write to the service and then load the list of people
 * again. A change hands the new checklist back to the page, while a cancellation leaves the page,
 * as the checklist is gone.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import type { LeavingChecklist } from '../../../model/people/leaving'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { useSaving } from '../../ui/form/use-saving'
import { usePeople } from '../use-people'
import { LeavingFields } from './leaving-fields'

interface ChangeLeavingDialogProps {
  open: boolean
  id: string
  checklist: LeavingChecklist
  onClose(): void
  onChanged(checklist: LeavingChecklist): void
}

/**
 * open is split off for the modal; the rest goes on to the form as it is.
 */
export function ChangeLeavingDialog({ open, ...form }: ChangeLeavingDialogProps) {
  return (
    <FormModal open={open} onClose={form.onClose} title="Change the leaving details">
      <ChangeLeavingForm {...form} />
    </FormModal>
  )
}

function ChangeLeavingForm({ id, checklist, onClose, onChanged }: Omit<ChangeLeavingDialogProps, 'open'>) {
  const { reload } = usePeople()
  // A copy to edit, taken when the form is first drawn. The checklist stays untouched until the
  // save succeeds, and a later change to it doesn't overwrite what is being typed.
  const [details, setDetails] = useState({ lastDay: checklist.lastDay, reason: checklist.reason })
  const saving = useSaving()
  const save = () =>
    saving.save(
      () => rpc('people.offboard.update', id, details),
      changed => {
        // The page gets the answer first, so it's already right when the dialog closes; the list
        // of people follows in its own time.
        onChanged(changed)
        void reload()
        toast.success('Saved')
        onClose()
      },
    )
  // A last day is required to save, a reason isn't.
  return (
    <DialogForm {...saving} disabled={!details.lastDay} onSave={save} onClose={onClose}>
      <LeavingFields details={details} onChange={setDetails} />
    </DialogForm>
  )
}

interface StayingDialogProps {
  open: boolean
  id: string
  /**
   * The full name; the dialog shows only the first one.
   */
  name: string
  onClose(): void
}

export function StayingDialog({ open, id, name, onClose }: StayingDialogProps) {
  const { go } = useApp()
  const { reload } = usePeople()
  const first = firstName(name)
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={`Is ${first} staying?`}
      desc="The leaving checklist is cleared and their status goes back to Active. Their manager and the People admins are told. Letters already issued stay in the register."
    >
      <ReasonForm
        hint="For example: resignation withdrawn."
        label="Cancel leaving"
        cancel="Keep the checklist"
        run={reason => rpc('people.offboard.cancel', id, reason)}
        onDone={() => {
          toast.success(`${first} is back to working here.`)
          void reload()
          // Replaces the checklist in the history, so going back from the profile doesn't lead to
          // a checklist that was cleared.
          go('people.profile', { id }, { replace: true })
        }}
        onClose={onClose}
      />
    </FormModal>
  )
}
