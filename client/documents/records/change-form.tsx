import type { ReactNode } from 'react'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { Spinner } from '../../ui/spinner'

interface ChangeFormProps {
  label: string
  busy: boolean
  /** there is something to save */
  ready: boolean
  destructive?: boolean
  /** another way out, at the far end */
  aside?: ReactNode
  onSave(): void
  onClose(): void
  children: ReactNode
}

/** What the dialogs of a record share: their fields, "Cancel" and the one step, also by Enter. */
export function ChangeForm(props: ChangeFormProps) {
  const { label, busy, ready, destructive, aside, onSave, onClose, children } = props
  return (
    <form
      noValidate
      className="grid gap-4"
      onSubmit={event => {
        event.preventDefault()
        if (ready && !busy) onSave()
      }}
    >
      {children}
      <DialogFooter>
        {aside}
        <Button variant="outline" onClick={onClose}>
          Cancel
        </Button>
        <Button type="submit" variant={destructive ? 'destructive' : 'default'} disabled={busy || !ready}>
          {busy && <Spinner />}
          {label}
        </Button>
      </DialogFooter>
    </form>
  )
}
