import { useEffect, useState } from 'react'
import type { PreviewRequest, ServedWhoChanges } from '../../../model/time/patterns-board'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'

const PAUSE = 280

/** Who would move, asked once the choosing pauses. */
export function useWhoChanges(request?: PreviewRequest) {
  const wanted = request?.keys.length && request.from ? JSON.stringify(request) : ''
  const [answer, setAnswer] = useState<{ for: string; preview?: ServedWhoChanges; error?: string }>()
  useEffect(() => {
    if (!wanted) return
    let isWanted = true
    const timer = setTimeout(() => {
      rpc('time.patterns.preview', JSON.parse(wanted)).then(
        preview => isWanted && setAnswer({ for: wanted, preview }),
        error => isWanted && setAnswer({ for: wanted, error: errorMessage(error) }),
      )
    }, PAUSE)
    return () => {
      isWanted = false
      clearTimeout(timer)
    }
  }, [wanted])
  if (!wanted) return { busy: false }
  const busy = answer?.for !== wanted
  return { preview: answer?.preview, error: busy ? undefined : answer?.error, busy }
}

/** What the save button says: the first part of the service's sentence. */
export const actionOf = (preview?: ServedWhoChanges) =>
  preview?.changes.length ? preview.sentence.split(';')[0] : undefined
