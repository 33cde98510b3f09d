import type { ReactNode } from 'react'
import { Button } from '../button'
import { DialogFooter } from '../dialog'

interface DialogFormProps {
  /** of `useSaving` */
  busy: boolean
  error: string
  /** nothing to save yet */
  disabled?: boolean
  label?: string
  busyLabel?: string
  cancel?: string
  onSave(): void
  onClose(): void
  children: ReactNode
}

/** The form of a dialog: its fields, what went wrong, the way out and its one step, also by Enter. */
export function DialogForm({
  busy,
  error,
  disabled = false,
  label = 'Save',
  busyLabel = 'Saving…',
  cancel = 'Cancel',
  onSave,
  onClose,
  children,
}: DialogFormProps) {
  return (
    <form
      noValidate
      className="grid gap-4"
      onSubmit={event => {
        event.preventDefault()
        if (!busy && !disabled) onSave()
      }}
    >
      {children}
      <DialogFooter error={error}>
        <Button variant="outline" onClick={onClose}>
          {cancel}
        </Button>
        <Button type="submit" disabled={busy || disabled}>
          {busy ? busyLabel : label}
        </Button>
      </DialogFooter>
    </form>
  )
}
