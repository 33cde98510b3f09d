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
  const [reason, setReason] = useState('')
  const [isRejecting, setIsRejecting] = useState(false)
  const { busy, error, save } = useSaving()
  const first = firstName(name)
  const isCheck = status === 'Requested'

  const decide = (start: () => Promise<PayoutChange[]>, done: string) => () =>
    save(start, changes => {
      toast.success(done)
      onDone(changes)
    })
  const check = decide(() => rpc('people.payout.verify', id, note), 'Checked. An owner approves next.')
  const approve = decide(() => rpc('people.payout.approve', id), 'Approved. It starts in 72 hours.')
  const reject = decide(() => rpc('people.payout.cancel', id, reason.trim()), 'Request rejected.')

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
        <Field label="Why are you rejecting it?">
          <FormInput value={reason} onChange={setReason} placeholder="They didn't ask for this change" />
        </Field>
      ) : (
        isCheck &&
        !waits && (
          <Field label="How you checked">
            <FormInput
              value={note}
              onChange={setNote}
              placeholder="Called their usual number, they confirmed"
            />
          </Field>
        )
      )}
      {waits && !isRejecting && <BlockedNote text={`You had a hand in this already. ${waits}`} />}
      {isRejecting ? (
        <DialogFooter error={error}>
          <Button variant="outline" disabled={busy} onClick={() => setIsRejecting(false)}>
            Back
          </Button>
          <Button variant="destructive" disabled={busy || !reason.trim()} onClick={reject}>
            Reject request
          </Button>
        </DialogFooter>
      ) : (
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
      )}
    </FormModal>
  )
}

const numberToCall = ({ phone, phoneSince }: PayoutChange) =>
  phone ? `${phone}, on file since ${shortDate(phoneSince)}` : 'None on file: ask them in person'
