/*
 * Holds the state of the two dialogs that arrange meetings with an applicant and hands out the
 * actions that open them. An action is present only if the viewer may use it, so cards and buttons
 * test for it instead of checking permissions again. Results go to onChange as a whole review. The
 * caller must also render the returned dialogs, or the actions that open them show nothing.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { isUndecided } from '../../../../model/hiring/application'
import { isCallOver } from '../../../../model/hiring/call-times'
import { rpc } from '../../../core/rpc'
import { ask } from '../../../ui/ask'
import { DialogFor } from '../../../ui/dialog-for'
import { useStep } from '../../../ui/form/use-saving'
import { ScheduleCallDialog } from '../../calls/schedule/schedule-call-dialog'
import type { Scheduling } from '../../calls/schedule/use-call-draft'
import type { ReviewProps } from '../review-props'
import { InterviewInviteDialog } from './interview-invite-dialog'

/** What whoever looks can arrange with an applicant who waits for a decision. */
export function useMeetings({ review, onChange }: ReviewProps) {
  const { row, calls, canReview, canDecide } = review
  // Undefined means closed. A value with a call moves that call, one with people books a new one
  // for them.
  const [scheduling, setScheduling] = useState<Scheduling>()
  const [isInviting, setInviting] = useState<true>()
  const { step } = useStep()
  const isOpen = isUndecided(row.status)
  // the latest of those that stand
  const current = calls.find(({ status }) => status !== 'cancelled')

  // Asks first and does nothing on a no. The new review and the toast both wait for the service,
  // so a failed cancellation leaves the page as it was and claims no success.
  const cancelInvite = async () => {
    const isSure = await ask({
      title: 'Cancel the interview?',
      body: "It leaves their applicant portal and they're emailed that it's cancelled. Their application stays with you.",
      confirm: 'Cancel interview',
      cancel: 'Keep it',
      tone: 'warn',
    })
    if (!isSure) return
    await step('cancel', async () => {
      onChange(await rpc('hiring.interview.cancel', row.id))
      toast.success("Interview cancelled. They're emailed.")
    })
  }

  // Spreading false adds nothing, so an action that isn't allowed is missing altogether. Inviting,
  // cancelling and moving need canReview, scheduling needs canDecide, and all of them need an
  // undecided application. A saved call is put in front and replaces the entry with its id, so the
  // search for the current call meets it first.
  return {
    current,
    ...(isOpen &&
      canReview && {
        invite: () => setInviting(true),
        cancelInvite,
        /** moves the call that they are in; once that is over, another one is booked */
        move: () => setScheduling(current && !isCallOver(current) ? { call: current } : { people: [row] }),
      }),
    ...(isOpen && canDecide && { schedule: () => setScheduling({ people: [row] }) }),
    dialogs: (
      <>
        <DialogFor value={scheduling}>
          {(asked, open) => (
            <ScheduleCallDialog
              {...asked}
              open={open}
              onClose={() => setScheduling(undefined)}
              onDone={saved =>
                onChange({ ...review, calls: [saved, ...calls.filter(({ id }) => id !== saved.id)] })
              }
            />
          )}
        </DialogFor>
        <DialogFor value={isInviting}>
          {(_asked, open) => (
            <InterviewInviteDialog
              review={review}
              open={open}
              onClose={() => setInviting(undefined)}
              onChange={onChange}
            />
          )}
        </DialogFor>
      </>
    ),
  }
}
export type Meetings = ReturnType<typeof useMeetings>
