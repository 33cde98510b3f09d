import { useState } from 'react'
import { toast } from 'sonner'
import type { IssueResult } from '../../../model/secretarial/methods'
import { errorMessage } from '../../ui/form/error-message'
import { isUnsettledSave, useIdempotentSubmit } from '../../ui/use-idempotent-submit'

interface Issuing<Request> {
  send(request: Request): Promise<IssueResult>
  /** what to say where others are asked to sign */
  sentForSigning(papers: number): string
  onIssued(): void
}

/** Numbers, signs and files papers; the same press again can't do that twice. */
export function useIssuing<Request>({ send, sentForSigning, onIssued }: Issuing<Request>) {
  const { busy, run } = useIdempotentSubmit()
  const [issued, setIssued] = useState<IssueResult>()
  const [isOut, setOut] = useState(false)

  async function issue(request: Request) {
    setOut(true)
    try {
      const result = await run(() => send(request))
      setOut(false)
      setIssued(result)
      if (result.asked) toast.success(sentForSigning(result.asked))
      onIssued()
    } catch (failure) {
      setOut(isUnsettledSave(failure))
      toast.error(errorMessage(failure))
    }
  }
  return {
    busy,
    issued,
    issue,
    /** sent, and nobody knows yet whether it counts */
    isOut,
  }
}
