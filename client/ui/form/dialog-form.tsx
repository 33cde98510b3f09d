import type { KeyboardEvent, ReactNode } from 'react'
import { Button } from '../button'
import { DialogFooter } from '../dialog'

interface DialogFormProps {
  /** of `useSaving` */
  busy: boolean
  error: string
  /** nothing to save yet */
  disabled?: boolean
  label?: ReactNode
  busyLabel?: string
  /** its step takes something away */
  destructive?: boolean
  cancel?: string
  /** another way out, at the far end */
  aside?: ReactNode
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
  destructive = false,
  cancel = 'Cancel',
  aside,
  onSave,
  onClose,
  children,
}: DialogFormProps) {
  return (
    <form
      noValidate
      // what stands above it in the dialog leaves its buttons in reach as well
      className="grid grid-cols-1 gap-4 [.vkx-form>&]:contents"
      onKeyDown={keepSearching}
      onSubmit={event => {
        event.preventDefault()
        // a dialog opened within another form would send that one too
        event.stopPropagation()
        if (!busy && !disabled) onSave()
      }}
    >
      {children}
      <DialogFooter error={error}>
        {aside}
        <Button variant="outline" onClick={onClose}>
          {cancel}
        </Button>
        <Button type="submit" variant={destructive ? 'destructive' : 'default'} disabled={busy || disabled}>
          {busy ? busyLabel : label}
        </Button>
      </DialogFooter>
    </form>
  )
}

/** Enter in a search within the form looks for something; it doesn't save. */
function keepSearching(event: KeyboardEvent) {
  const { key, target } = event
  if (key === 'Enter' && target instanceof HTMLInputElement && target.type === 'search')
    event.preventDefault()
}
