/*
 * Shows the answer buttons under a shared record and passes the decision to onDecide. Declining
 * takes two submits of the same form: the first opens the reason field, the second sends what was
 * typed. Approving takes a single click.
 */
import { Check } from 'lucide-react'
import { type FormEvent, useState } from 'react'
import type { MessageCard } from '../../../model/chat/chat'
import { Button } from '../../ui/button'
import { Input } from '../../ui/input'
import type { MessageActions } from './message-actions'

/** Approves what was shared, or declines it with a reason. */
export function CardAnswer({ card, onDecide }: { card: MessageCard; onDecide: MessageActions['decide'] }) {
  // Undefined means that no decline was begun; an empty string means that the field is open with
  // nothing in it yet.
  const [reason, setReason] = useState<string>()
  const [busy, setBusy] = useState(false)
  const isDeclining = reason !== undefined

  async function decide(choice: 'approve' | 'reject') {
    setBusy(true)
    const isDecided = await onDecide(card, choice, reason?.trim() ?? '')
    setBusy(false)
    // After a failure the field stays open with its reason, ready for another try.
    if (isDecided) setReason(undefined)
  }

  function decline(event: FormEvent) {
    event.preventDefault()
    // A reason of spaces alone sends nothing, and Enter in the field can't send twice while busy.
    if (!isDeclining) setReason('')
    else if (reason.trim() && !busy) decide('reject')
  }

  return (
    <form onSubmit={decline} className="flex flex-wrap gap-2 border-line border-t p-2">
      {isDeclining && (
        <Input
          autoFocus
          aria-label="Reason"
          placeholder="Why? They'll see this."
          maxLength={300}
          value={reason}
          onChange={event => setReason(event.target.value)}
        />
      )}
      <Button size="sm" disabled={busy} onClick={() => decide('approve')}>
        <Check className="max-sm:hidden" aria-hidden="true" />
        Approve
      </Button>
      <Button type="submit" variant="outline" size="sm" disabled={busy}>
        {isDeclining ? 'Send decline' : 'Decline'}
      </Button>
      {isDeclining && (
        <Button variant="ghost" size="sm" disabled={busy} onClick={() => setReason(undefined)}>
          Cancel
        </Button>
      )}
    </form>
  )
}
