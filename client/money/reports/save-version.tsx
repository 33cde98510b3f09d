/*
 * Offers a button that opens a dialog and, once confirmed, stores the report with the given kind
 * and params as a version. Only the kind and params are sent, not the figures on screen.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { ReportKind, ReportParams } from '../../../model/money/reports'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'

interface SaveVersionProps {
  kind: ReportKind
  params: ReportParams
  /** nothing is shown yet */
  disabled: boolean
}

/**
 * Everything but disabled is passed on to the form as it is, so a prop added to the interface
 * reaches Save too.
 */
export function SaveVersion({ disabled, ...asked }: SaveVersionProps) {
  const [open, setOpen] = useState(false)
  const close = () => setOpen(false)
  return (
    <>
      <Button variant="outline" data-tour="rep-publish" disabled={disabled} onClick={() => setOpen(true)}>
        Save as a version
      </Button>
      <FormModal
        open={open}
        onClose={close}
        title="Save as a version?"
        desc="A saved version keeps these figures for good, to share or come back to. If later entries change them, it says so, and you can update it."
      >
        <Save {...asked} onClose={close} />
      </FormModal>
    </>
  )
}

/**
 * The dialog asks for no input, hence the null child. It closes only after a successful save, so
 * on failure it stays open with the error.
 */
function Save({ kind, params, onClose }: Omit<SaveVersionProps, 'disabled'> & { onClose(): void }) {
  const { busy, error, save } = useSaving()
  return (
    <DialogForm
      busy={busy}
      error={error}
      label="Save version"
      onClose={onClose}
      onSave={() =>
        save(
          () => rpc('acc.snapshot.publish', kind, params),
          ({ provisional }) => {
            // A version can be saved before setup is finished; the server's answer says so and the
            // message passes it on.
            toast.success(
              provisional ? "Version saved. It's marked as set up before setup finished." : 'Version saved.',
            )
            onClose()
          },
        )
      }
    >
      {null}
    </DialogForm>
  )
}
