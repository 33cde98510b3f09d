/*
 * Offers a reviewer the next steps that a review's status and permissions allow. Steps that need
 * input in place swap the button bar for a form, while deductions and warnings open on top of it.
 * Reopening needs no input and runs at once. Forms and reopening pass through the shared review
 * action, whereas the deduction sheet and the warning dialog trigger a reload when done.
 */
import { useState } from 'react'
import { type CheckInReview, flagLabel } from '../../../../model/time/reviews'
import { rpc } from '../../../core/rpc'
import { DialogFooter } from '../../../ui/dialog'
import { DeductSheet } from '../../deductions/deduct-sheet'
import { SendWarningDialog } from '../../warnings/send-warning-dialog'
import { warningFrom } from '../record-warning'
import { isActive } from '../review-words'
import { ActionBar, type ReviewAction } from './action-bar'
import { AskForm } from './ask-form'
import { DismissForm } from './dismiss-form'
import { RecordForm } from './record-form'
import { type ReviewActionProps, useReviewAction } from './use-review-action'

type Form = 'ask' | 'dismiss' | 'record'

/** What a reviewer can do next: ask, dismiss, put it on the record, or take time off. */
export function ReviewerActions(props: ReviewActionProps) {
  const { review, onReload } = props
  // At most one form is open; undefined means the buttons are showing.
  const [form, setForm] = useState<Form>()
  const [deducting, setDeducting] = useState(false)
  const [warning, setWarning] = useState(false)
  // Serves reopening only, as each form calls the hook for itself.
  const { busy, act } = useReviewAction(props)
  const { id, status, can, left, name, personId, day } = review
  const close = () => setForm(undefined)
  // These returns come after the hooks above, so switching between form and buttons does not
  // change which hooks run.
  if (form === 'ask') return <AskForm {...props} onClose={close} />
  if (form === 'dismiss') return <DismissForm {...props} onClose={close} />
  if (form === 'record') return <RecordForm {...props} onClose={close} />

  const isRecorded = status === 'recorded'
  // One server call serves both cases; only the message differs between taking a review off the
  // record and reopening a dismissed one.
  const reopen = () =>
    act(isRecorded ? 'Removed from their record' : 'Reopened', () => rpc('time.reviews.reopen', id))
  // The order is a ranking, since ActionBar makes the first remaining entry the main button. If
  // only asking, recording and dismissing are possible, "Ask for an explanation" leads; once the
  // person has left, asking drops out and "Add to their record" takes its place.
  const actions: (ReviewAction | false)[] = [
    can.ask &&
      !left && {
        label: status === 'asked' ? 'Ask again' : 'Ask for an explanation',
        run: () => setForm('ask'),
      },
    can.warn && { label: 'Send warning', run: () => setWarning(true) },
    can.reopen && { label: isRecorded ? 'Remove from record' : 'Reopen', run: () => void reopen() },
    isActive(review) && {
      label: 'Add to their record',
      // Recording is listed for any active review, even when it isn't allowed yet, so that the
      // reason can be shown. An empty why means the action is enabled.
      run: () => setForm('record'),
      why: can.record ? '' : can.recordWhy,
    },
    can.deduct && { label: 'Deduct time', run: () => setDeducting(true) },
    can.dismiss && { label: 'Dismiss', run: () => setForm('dismiss') },
  ]
  // Comparing with false, not just testing for truth, lets TypeScript narrow the result to
  // ReviewAction[].
  const offered = actions.filter(action => action !== false)
  return (
    <DialogFooter className="max-sm:flex-row">
      {offered.length ? (
        <ActionBar actions={offered} busy={busy} />
      ) : (
        <p className="grow text-muted text-sm">
          {isRecorded ? 'On their record. Nothing more to do here.' : 'Nothing more to do here.'}
        </p>
      )}
      <DeductSheet
        open={deducting}
        personId={personId}
        day={day}
        reviewId={id}
        onClose={() => setDeducting(false)}
        onDone={() => void onReload()}
      />
      {warning && (
        <SendWarningDialog
          open
          person={{ id: personId, name }}
          topic="attendance"
          {...warningFrom(name, [recordedOf(review)], [])}
          reviews={[id]}
          onClose={() => setWarning(false)}
          onDone={() => void onReload()}
        />
      )}
    </DialogFooter>
  )
}

/**
 * Shapes a review like a record entry for the warning text. Flags that were cleared are left out,
 * so a warning names only those that still stand: of two reasons with one cleared, one label
 * remains. The reason is cut to 200 characters.
 */
const recordedOf = ({ reasons = [], reason, ...review }: CheckInReview) => ({
  ...review,
  labels: reasons.filter(({ cleared }) => !cleared).map(flagLabel),
  reason: reason.slice(0, 200),
})
