/*
 * Shows one of two views: signing, or a form for the reason not to. Both send their choice through
 * `decide`, which reports the outcome in a toast and then has the parent reload the request.
 * Somebody without a signature gets the field to add one in place of the Sign button, and saving
 * it reloads too, so that the button can appear once `hasSignature` is true.
 */
import { PenLine } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { type SignRequest, type SignStatus, signsInInk } from '../../model/signing/signing'
import { rpc } from '../core/rpc'
import { Button } from '../ui/button'
import { FormTextArea } from '../ui/form/form-entries'
import { useStep } from '../ui/form/use-saving'
import { useFocusHeir } from '../ui/use-focus-heir'
import { MySignature } from './my-signature'

interface AnswerToSignProps {
  request: SignRequest
  reload(): Promise<void>
}

/** Signs the paper, for which somebody without a signature adds it first, or says why not. */
export function AnswerToSign({ request: { id, hasSignature, inInk }, reload }: AnswerToSignProps) {
  /** false once they turned back from it */
  const [isDeclining, setDeclining] = useState<boolean>()
  // Kept here and not in the form, so a reason half written survives a turn back.
  const [reason, setReason] = useState('')
  // One `busy` for both choices: while either is being sent, all the buttons here are off.
  const { busy, step } = useStep()
  const part = useFocusHeir<HTMLDivElement>()

  const decide = async (choice: 'sign' | 'decline') => {
    await step(choice, async () => {
      // Signing sends an empty reason. For declining, the button has already required one that
      // isn't just spaces.
      const { status } = await rpc('sign.decide', id, choice, choice === 'decline' ? reason.trim() : '')
      // When the paper is complete but `inInk` has entries, their note replaces the usual "last
      // one" text. A status without a text of its own reads as waiting.
      toast.success(
        status === 'signed' && inInk.length
          ? `Signed. ${signsInInk(inInk)}`
          : (ANSWERED[status] ?? ANSWERED.waiting),
      )
    })
    // Comes after the step, so the request isn't read again while the choice is still on its way.
    await reload()
  }
  // `isDeclining` starts undefined, so Decline doesn't grab the focus on first sight. Back sets it
  // to false, and then the focus returns to the button that opened the form.
  return (
    <div ref={part}>
      {isDeclining ? (
        <div className="grid gap-3">
          <FormTextArea
            autoFocus
            value={reason}
            onChange={setReason}
            maxLength={1000}
            placeholder="Why you won't sign it (they'll see this)"
            aria-label="Why you won't sign it"
          />
          <div className="flex gap-2">
            <Button variant="ghost" disabled={Boolean(busy)} onClick={() => setDeclining(false)}>
              Back
            </Button>
            <Button
              variant="destructive"
              disabled={!reason.trim() || Boolean(busy)}
              onClick={() => decide('decline')}
            >
              {busy ? 'Sending…' : 'Decline'}
            </Button>
          </div>
        </div>
      ) : (
        <div className="grid gap-3">
          {!hasSignature && <MySignature compact onSaved={reload} />}
          <div className="flex gap-2">
            {hasSignature && (
              <Button disabled={Boolean(busy)} onClick={() => decide('sign')}>
                <PenLine />
                {busy ? 'Signing…' : 'Sign'}
              </Button>
            )}
            <Button
              variant="outline"
              autoFocus={isDeclining === false}
              disabled={Boolean(busy)}
              onClick={() => setDeclining(true)}
            >
              Decline
            </Button>
          </div>
        </div>
      )}
    </div>
  )
}

const ANSWERED: Partial<Record<SignStatus, string>> = {
  signed: 'Signed. You were the last one.',
  waiting: 'Signed. Waiting for the others.',
  declined: "Declined. They've been told why.",
}
