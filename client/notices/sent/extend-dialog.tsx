/*
 * Asks for a new end for a notice and hands it to the caller as a Date. The dialog saves nothing
 * itself, which is why its form is never busy and never shows an error.
 */
import { useState } from 'react'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { MomentInput } from '../../ui/inputs/moment-input'
import { clockOf, momentOn } from '../composer/notice-form'

interface ExtendDialogProps {
  open: boolean
  /** the end that it begins with */
  first(): Date
  onClose(): void
  onExtend(end: Date): void
}

export const ExtendDialog = ({ open, onClose, ...form }: ExtendDialogProps) => (
  <FormModal open={open} onClose={onClose} title="Show it until">
    <ExtendForm onClose={onClose} {...form} />
  </FormModal>
)

function ExtendForm({ first, onClose, onExtend }: Omit<ExtendDialogProps, 'open'>) {
  // `first` is called once, when the form mounts, so a later render can't overwrite what was
  // picked.
  const [end, setEnd] = useState(() => clockOf(first()))
  // The end must lie after now, as of the last render; an end at this very moment doesn't count.
  const isAhead = momentOn(end).getTime() > Date.now()
  return (
    <DialogForm
      busy={false}
      error=""
      label="Extend"
      disabled={!isAhead}
      onClose={onClose}
      onSave={() => {
        // Closes without waiting for what `onExtend` sets off.
        onClose()
        onExtend(momentOn(end))
      }}
    >
      <MomentInput label="New end" value={end} onChange={setEnd} />
    </DialogForm>
  )
}
