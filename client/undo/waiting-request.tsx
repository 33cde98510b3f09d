/*
 * Shows one waiting request with what approving it would do, and takes the answer. An owner can
 * approve or decline, the person who asked can withdraw, and an owner who asked can do all three.
 * Each of these goes through `answer`, which makes the call, tells the outcome and has the list
 * load again. Declining first swaps the buttons for a small form, since it needs a reason.
 */
import { type FormEvent, useState } from 'react'
import { toast } from 'sonner'
import type { UndoRequest } from '../../model/undo/methods'
import { isReason } from '../../model/words'
import { rpc } from '../core/rpc'
import { BlockedNote } from '../ui/blocked-note'
import { Button } from '../ui/button'
import { Disclosure } from '../ui/form/disclosure'
import { Field } from '../ui/form/field'
import { FormInput } from '../ui/form/form-entries'
import { useStep } from '../ui/form/use-saving'
import { UNDO_AREA_LABELS } from './areas'
import { UndoEffects } from './undo-effects'

interface WaitingRequestProps {
  request: UndoRequest
  /**
   * Whether the reader is an owner, not whether the request is theirs; that is `request.mine`.
   */
  owner: boolean
  onAnswered(): void
}

export function WaitingRequest({ request, owner, onAnswered }: WaitingRequestProps) {
  const { id, title, area, by, mine, reason, plan } = request
  const [declining, setDeclining] = useState(false)
  const { busy, step } = useStep()
  // Approving may only pass the matter on to a second person, so “Undone.” would be too early
  // then. A request without a plan also reads “Undone.”
  const done = plan?.needsApproval ? 'Waits for a second person’s approval.' : 'Undone.'

  // `done` is the whole toast text here and hides the outer one. For somebody else's request the
  // approval adds that they are told; for one's own it doesn't.
  async function answer(call: () => Promise<unknown>, done: string) {
    // If the call fails, the form stays open with its text, and the list isn't loaded again.
    if (!(await step('answer', call))) return
    toast.success(done)
    // The row can outlive the answer if the new list still holds the request, so the form is
    // closed here and not left to vanish with it.
    setDeclining(false)
    onAnswered()
  }

  return (
    <div className="space-y-2 px-4 py-3">
      <p>
        <span className="font-medium">Undo {title}</span>
        <span className="text-muted">
          {' '}
          · {UNDO_AREA_LABELS[area] ?? area} · asked by {mine ? 'you' : by}
        </span>
      </p>
      <p data-vexo-outside="" className="text-muted italic">
        “{reason}”
      </p>
      {plan?.blocked && <BlockedNote text={plan.blocked} />}
      {plan && !plan.blocked && (
        <Disclosure title="What approving does">
          <UndoEffects plan={plan} />
        </Disclosure>
      )}
      {declining ? (
        <DeclineForm
          busy={Boolean(busy)}
          onCancel={() => setDeclining(false)}
          onDecline={why => answer(() => rpc('undo.decline', id, why), `Declined. ${by} is told why.`)}
        />
      ) : (
        <div className="flex flex-wrap gap-2">
          {owner && (
            <>
              <Button
                haptic
                variant="outline"
                size="sm"
                disabled={Boolean(busy || plan?.blocked)}
                onClick={() => answer(() => rpc('undo.approve', id), mine ? done : `${done} ${by} is told.`)}
              >
                Approve and undo
              </Button>
              <Button size="sm" variant="ghost" disabled={Boolean(busy)} onClick={() => setDeclining(true)}>
                Decline with a reason
              </Button>
            </>
          )}
          {mine && (
            <Button
              size="sm"
              variant="outline"
              disabled={Boolean(busy)}
              onClick={() => answer(() => rpc('undo.withdraw', id), 'Withdrawn.')}
            >
              Withdraw
            </Button>
          )}
        </div>
      )}
    </div>
  )
}

interface DeclineFormProps {
  busy: boolean
  onCancel(): void
  /**
   * Gets the reason trimmed, and only once it is long enough.
   */
  onDecline(reason: string): void
}

function DeclineForm({ busy, onCancel, onDecline }: DeclineFormProps) {
  const [reason, setReason] = useState('')
  const submit = (event: FormEvent) => {
    // Without this the browser would send the form itself and load the page anew.
    event.preventDefault()
    // Checks again what already disables the button, so that no way of submitting gets past it,
    // Enter included. Spaces around the reason are not sent.
    if (!busy && isReason(reason)) onDecline(reason.trim())
  }
  return (
    <form onSubmit={submit} className="space-y-3">
      <Field label="Why not?">
        <FormInput autoFocus maxLength={300} value={reason} onChange={setReason} />
      </Field>
      <div className="flex gap-2">
        <Button size="sm" variant="outline" onClick={onCancel}>
          Cancel
        </Button>
        <Button size="sm" type="submit" disabled={busy || !isReason(reason)}>
          Decline
        </Button>
      </div>
    </form>
  )
}
