/*
 * Asks for a reason before a meeting is cancelled or a letter withdrawn. The event's kind only
 * picks the wording: both cases send the same `cosec.void` call with the event's id and the typed
 * reason. After success a toast confirms it and the book is reloaded.
 */
import { toast } from 'sonner'
import type { CosecEvent } from '../../../model/secretarial/book'
import { rpc } from '../../core/rpc'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { useBook } from '../use-book'

interface EventDialogProps {
  event: CosecEvent
  open: boolean
  onClose(): void
}

/** Calls a meeting off, or takes back a letter. */
export function CancelOrWithdrawDialog({ event, open, onClose }: EventDialogProps) {
  const { reload } = useBook()
  // Every kind except 'letter' gets the meeting wording, circulars included.
  const { step, text, example, done } = event.kind === 'letter' ? WITHDRAW : CANCEL
  return (
    <FormModal open={open} onClose={onClose} title={step} desc={text}>
      <ReasonForm
        destructive
        label={step}
        cancel="Keep it"
        placeholder={example}
        run={reason => rpc('cosec.void', event.id, reason)}
        onDone={() => {
          toast.success(done)
          void reload()
        }}
        onClose={onClose}
      />
    </FormModal>
  )
}

/**
 * These texts stand below the component that reads them. That works because they are read at
 * render, after the whole module has run.
 */
const WITHDRAW = {
  step: 'Withdraw it',
  text: 'The letter stays in the book and in Documents › Issued, marked withdrawn. Tell whoever received it separately.',
  example: 'Sent to the wrong branch',
  done: 'Withdrawn. It stays in the book, marked, and the letter is kept in Documents › Withdrawn.',
}
const CANCEL = {
  step: 'Cancel the meeting',
  text: 'The notice stays in the book, marked cancelled. Tell the directors separately.',
  example: 'Postponed to next week',
  done: 'Cancelled. It stays in the book, marked cancelled; its notice is kept in Documents › Withdrawn.',
}
