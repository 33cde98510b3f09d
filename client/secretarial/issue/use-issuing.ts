import { useState } from 'react'
import { toast } from 'sonner'
import type { IssueResult } from '../../../model/secretarial/methods'
import { errorMessage } from '../../ui/form/error-message'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'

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

  async function issue(request: Request) {
    try {
      const result = await run(() => send(request))
      setIssued(result)
      if (result.asked) toast.success(sentForSigning(result.asked))
      onIssued()
    } catch (failure) {
      toast.error(errorMessage(failure))
    }
  }
  return { busy, issued, issue }
}
