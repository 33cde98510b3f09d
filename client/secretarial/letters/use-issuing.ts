/*
 * Sends a letter to be issued, keeps the result for the screen and tells the caller.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { IssueResult, LetterRequest } from '../../../model/secretarial/methods'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'

/** Numbers, signs and files the letter; the same press again can't do that twice. */
export function useIssuing(onIssued: () => void) {
  const { busy, run } = useIdempotentSubmit()
  const [issued, setIssued] = useState<IssueResult>()

  async function issue(letter: LetterRequest) {
    try {
      // A failure skips the lines below, so no result is set and the form stays open with its
      // text.
      const result = await run(() => rpc('cosec.letter.issue', letter))
      setIssued(result)
      // Signatures still to come from others; at 0 there is nothing to wait for and no toast.
      if (result.asked)
        toast.success("Sent for signing. It's ready once everyone has signed; you'll be told.")
      onIssued()
    } catch (failure) {
      toast.error(errorMessage(failure))
    }
  }
  return { busy, issued, issue }
}
