/*
 * Takes one new payout account through its two steps, a check by phone and then an owner's
 * approval. The status decides the step, and with it the title, the rows and the main button.
 * Rejecting is offered in both steps and swaps the body for a form that asks why. All three
 * decisions end in `decided`, which hands the returned list to the caller.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import { firstName } from '../../../model/names'
import type { PayoutChange } from '../../../model/people/payout'
import { rpc } from '../../core/rpc'
import { BlockedNote } from '../../ui/blocked-note'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { DetailList, type DetailRow } from '../../ui/form/detail-list'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { useSaving } from '../../ui/form/use-saving'
import { usePeople } from '../use-people'

interface PayoutReviewDialogProps {
  open: boolean
  change: PayoutChange
  onClose(): void
  onDone(changes: PayoutChange[]): void
}

/** A People admin checks a new account, an owner approves it, and either can stop it. */
export function PayoutReviewDialog({ open, change, onClose, onDone }: PayoutReviewDialogProps) {
  const { isOwner } = usePeople().boot
  const { id, name, where, accountName, by, at, status, verifiedBy, verifyNote, sharedWith, waits } = change
  const [note, setNote] = useState('')
  const [isRejecting, setIsRejecting] = useState(false)
  // Shared by checking and approving, which never show together. While either is being saved,
  // `busy` also locks the Reject button, so that a second decision can't start from there.
  const { busy, error, save } = useSaving()
  const first = firstName(name)
  // Every status other than `Requested` is shown as ready for approval, so this dialog should only
  // get changes that are `Requested` or `Verified`, as the list in `PayoutChanges` makes sure.
  const isCheck = status === 'Requested'

  // Takes the message first and the list later, when the server has answered. It doesn't close the
  // dialog: that is up to the caller's `onDone`.
  const decided = (done: string) => (changes: PayoutChange[]) => {
    toast.success(done)
    onDone(changes)
  }
  // The button for this needs a note that isn't blank. When `waits` is set the note field is
  // hidden, so the note stays empty and the button stays disabled, which keeps somebody who
  // already had a hand in the request from checking it too.
  const check = () =>
    save(() => rpc('people.payout.verify', id, note), decided('Checked. An owner approves next.'))
  // The button for this is enabled only for an owner without `waits`, so an owner who had a hand
  // in the request must leave the approval to somebody else.
  const approve = () =>
    save(() => rpc('people.payout.approve', id), decided('Approved. It starts in 72 hours.'))

  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={`${isCheck ? 'Check' : 'Approve'} ${first}'s new account`}
      desc={
        isCheck
          ? `Call ${first} on the number you already have and confirm they asked for this.`
          : `Checked by ${verifiedBy}: “${verifyNote}”. Starts 72 hours after you approve.`
      }
    >
      <DetailList
        rows={[
          ['New account', where],
          ['Name on account', accountName],
          ...(sharedWith ? [['Also paid into it', sharedWith] satisfies DetailRow] : []),
          ['Asked by', `${by}, ${shortDate(at)}`],
          ...(isCheck ? [['Number to call', numberToCall(change)] satisfies DetailRow] : []),
        ]}
      />
      {isRejecting ? (
        <ReasonForm
          question="Why are you rejecting it?"
          placeholder="They didn't ask for this change"
          label="Reject request"
          busyLabel="Rejecting…"
          destructive
          cancel="Back"
          run={reason => rpc('people.payout.cancel', id, reason)}
          onDone={decided('Request rejected.')}
          onClose={() => setIsRejecting(false)}
        />
      ) : (
        <>
          {isCheck && !waits && (
            <Field label="How you checked">
              <FormInput
                value={note}
                onChange={setNote}
                placeholder="Called their usual number, they confirmed"
              />
            </Field>
          )}
          {waits && <BlockedNote text={`You had a hand in this already. ${waits}`} />}
          <DialogFooter error={error}>
            <Button variant="outline" disabled={busy} onClick={() => setIsRejecting(true)}>
              Reject…
            </Button>
            {isCheck ? (
              <Button disabled={busy || !note.trim()} onClick={check}>
                Mark as checked
              </Button>
            ) : (
              <Button disabled={busy || !isOwner || Boolean(waits)} onClick={approve}>
                {isOwner ? 'Approve' : 'Waiting for an owner'}
              </Button>
            )}
          </DialogFooter>
        </>
      )}
    </FormModal>
  )
}

/**
 * The date tells the one who calls how long the number has been on file, and so how much a yes on
 * that number is worth. Without a number there is no date to show, and the row says to ask in
 * person.
 */
const numberToCall = ({ phone, phoneSince }: PayoutChange) =>
  phone ? `${phone}, on file since ${shortDate(phoneSince)}` : 'None on file: ask them in person'
