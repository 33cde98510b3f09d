import { useState } from 'react'
import { toast } from 'sonner'
import type { IssueRequest, IssueResult } from '../../../model/secretarial/methods'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'

/** Numbers, signs and files the pack; the same press again can't do that twice. */
export function useIssuing(onIssued: () => void) {
  const { busy, run } = useIdempotentSubmit()
  const [issued, setIssued] = useState<IssueResult>()

  async function issue(request: IssueRequest) {
    try {
      const result = await run(() => rpc('cosec.issue', request))
      setIssued(result)
      if (result.asked) toast.success(sentForSigning(result.asked))
      onIssued()
    } catch (failure) {
      toast.error(errorMessage(failure))
    }
  }
  return { busy, issued, issue }
}

const sentForSigning = (papers: number) =>
  papers === 1
    ? "Sent for signing. The document is ready once everyone has signed; you'll be told."
    : `Sent for signing. ${plural(papers, 'document')} are ready once everyone has signed; you'll be told.`
