/*
 * Holds which step of the minute book is under way and renders its dialog. Rows and menus call
 * `begin` with an `EventStep`; its `what` decides where it goes. Signing, cancelling, emailing and
 * undoing share one state here, while giving up and voiding an allotment have hooks with dialogs
 * of their own. The caller has to render `dialogs`, or `begin` has no visible effect.
 */
import { useState } from 'react'
import type { BookHolding, BookPaper, CosecEvent } from '../../../model/secretarial/book'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import { TakeBackDialog } from '../../undo'
import { useBook } from '../use-book'
import { useReasonConfirm } from '../use-reason-confirm'
import { useVoidAllotment } from '../use-void-allotment'
import { CancelOrWithdrawDialog } from './cancel-or-withdraw-dialog'
import { EmailPaperDialog } from './email-paper-dialog'
import { SignedOnPaperDialog } from './signed-on-paper-dialog'

/**
 * `what` tells the variants apart, so each branch below can use only the fields its step carries:
 * an email step has a paper and no event, a void step a line of shares.
 */
export type EventStep =
  | { what: 'sign' | 'cancel' | 'give up'; event: CosecEvent }
  | { what: 'undo'; event: CosecEvent; kind: 'cosec.signed' | 'cosec.decision'; label: string }
  | { what: 'email'; paper: BookPaper }
  | { what: 'void'; line: BookHolding }

/** The steps that ask something first. Their `dialogs` stand beside the list: a row may leave it meanwhile. */
export function useEventSteps() {
  const { reload } = useBook()
  // One step at a time: a new one replaces the last, and undefined means none is open.
  const [step, setStep] = useState<EventStep>()
  const { giveUp, giveUpDialog } = useGiveUp()
  const { voidAllotment, voidDialog } = useVoidAllotment()
  const close = () => setStep(undefined)

  // The two hooks are asked first because they keep their own state. Whatever falls through needs
  // a matching branch in `dialogs`; a new kind of step without one would be stored and show
  // nothing.
  const begin = (next: EventStep) => {
    if (next.what === 'give up') giveUp(next.event)
    else if (next.what === 'void') voidAllotment(next.line)
    else setStep(next)
  }
  // The dialogs read `shown` and `open` from `DialogFor` and not `step`, which is already
  // undefined once `close` has run.
  const dialogs = (
    <>
      <DialogFor value={step}>
        {(shown, open) => (
          <>
            {shown.what === 'sign' && <SignedOnPaperDialog event={shown.event} open={open} onClose={close} />}
            {shown.what === 'cancel' && (
              <CancelOrWithdrawDialog event={shown.event} open={open} onClose={close} />
            )}
            {shown.what === 'email' && <EmailPaperDialog paper={shown.paper} open={open} onClose={close} />}
            {shown.what === 'undo' && (
              <TakeBackDialog
                kind={shown.kind}
                id={shown.event.id}
                label={shown.label}
                open={open}
                onClose={close}
                onDone={reload}
              />
            )}
          </>
        )}
      </DialogFor>
      {giveUpDialog}
      {voidDialog}
    </>
  )
  return { begin, dialogs }
}

/** For a decision that was taken back and won't be recorded again. */
function useGiveUp() {
  // Serves undone events, whose menu offers "Won't record it again…".
  const { reload } = useBook()
  const { confirm, dialog } = useReasonConfirm()
  const giveUp = ({ id, title }: CosecEvent) =>
    confirm({
      title: "Won't record it again",
      about: title,
      will: [
        'Mark it cancelled in the minute book, with the reason',
        'Keep its number: it is never given to another meeting',
        'Leave the papers it had in Documents › Withdrawn, as they are now',
      ],
      placeholder: 'Recorded on the wrong date; the 3rd board meeting covers it',
      action: 'Cancel it for good',
      // The same call as cancelling a called meeting. Only the wording differs, since this event
      // had been recorded before.
      run: reason => rpc('cosec.void', id, reason),
      done: 'Cancelled. It stays in the book, marked cancelled, with its number.',
      onDone: reload,
    })
  return { giveUp, giveUpDialog: dialog }
}
