/*
 * Gives a row what it takes to answer one notice: a busy flag, two handlers and the dialog that
 * asks for a reason. Approving calls the server straight away, while declining only opens the
 * dialog, whose form makes the call. Both end in `finish`. The caller has to render
 * `declineDialog` somewhere, or `decline` has nothing to show.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import type { SentNotice } from '../../../model/notices/notice'
import { announceChange } from '../../core/changed-areas'
import { rpc } from '../../core/rpc'
import { afterDialogsClose } from '../../ui/focus-restore'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { useStep } from '../../ui/form/use-saving'
import { approvedText, audienceLine } from './approval-texts'

/** An owner's yes or no to a notice; a no says why. */
export function useApproval(notice: SentNotice, onAnswered: () => void) {
  const [declining, setDeclining] = useState(false)
  // the row stays until the list without it has come
  const [isAnswered, setAnswered] = useState(false)
  const { busy, step } = useStep()
  const { id, rev, by, title } = notice
  // Marks the row answered before asking for the new list, so its busy flag has no gap in between.
  // Nothing sets `isAnswered` back to false: the row stays busy until it unmounts. The toast waits
  // until dialogs have closed, as a decline ends with one open.
  const finish = (text: string) => {
    setAnswered(true)
    onAnswered()
    announceChange(['notices'])
    afterDialogsClose(() => toast.success(text))
  }
  return {
    busy: Boolean(busy) || isAnswered,
    approve: () =>
      step('approve', async () => {
        // `seen` sends along the revision this row was drawn from. If the call rejects, `finish`
        // is never reached and the row isn't marked as answered.
        await rpc('notices.approve', id, { seen: rev })
        finish(approvedText(notice))
      }),
    decline: () => setDeclining(true),
    declineDialog: (
      <FormModal
        open={declining}
        onClose={() => setDeclining(false)}
        title={`Decline ${firstName(by)}'s notice?`}
        desc={`“${title}” · ${audienceLine(notice)}`}
      >
        <ReasonForm
          hint="Say why in a few words (at least 4 letters). They see it with the decline, and can change it and post again."
          placeholder="Let's wait until the policy is signed off on Monday."
          label="Decline"
          busyLabel="Declining…"
          destructive
          maxLength={300}
          run={reason => rpc('notices.decline', id, reason, { seen: rev })}
          onDone={() => finish(`Declined. ${firstName(by)} is told why.`)}
          onClose={() => setDeclining(false)}
        />
      </FormModal>
    ),
  }
}
