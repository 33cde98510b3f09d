import { useEffect, useState } from 'react'
import type { LeaveAsk, LeavePreview } from '../../../model/time/leave-request'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'

const PAUSE = 180

/** What the chosen days would cost, asked once the choosing pauses. */
export function useLeavePreview(ask?: LeaveAsk) {
  const [answer, setAnswer] = useState<{ for: string; preview?: LeavePreview; error?: string }>()
  const [tries, setTries] = useState(0)
  const wanted = ask && JSON.stringify(ask)

  // biome-ignore lint/correctness/useExhaustiveDependencies: another try asks the same again
  useEffect(() => {
    if (!wanted) return
    let isWanted = true
    const timer = setTimeout(() => {
      rpc('time.leave.preview', JSON.parse(wanted)).then(
        preview => isWanted && setAnswer({ for: wanted, preview }),
        error => isWanted && setAnswer({ for: wanted, error: errorMessage(error) }),
      )
    }, PAUSE)
    return () => {
      isWanted = false
      clearTimeout(timer)
    }
  }, [wanted, tries])

  return {
    preview: answer?.preview,
    error: answer?.error,
    /** the answer is about the days chosen now */
    isCurrent: answer?.for === wanted,
    retry: () => setTries(tries + 1),
  }
}
