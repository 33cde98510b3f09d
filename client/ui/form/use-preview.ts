import { useEffect, useState } from 'react'
import { errorMessage } from './error-message'

/** What a form's choices would do, asked once the choosing pauses. Nothing is asked without a request. */
export function usePreview<Request, Preview>(
  request: Request | undefined,
  ask: (request: Request) => Promise<Preview>,
  pause: number,
) {
  const [answer, setAnswer] = useState<{ for: string; preview?: Preview; error?: string }>()
  const [tries, setTries] = useState(0)
  const wanted = request && JSON.stringify(request)

  // biome-ignore lint/correctness/useExhaustiveDependencies: the text says all of the request; another try asks the same again
  useEffect(() => {
    if (!wanted) return
    let isWanted = true
    const timer = setTimeout(() => {
      ask(JSON.parse(wanted)).then(
        preview => isWanted && setAnswer({ for: wanted, preview }),
        error => isWanted && setAnswer({ for: wanted, error: errorMessage(error) }),
      )
    }, pause)
    return () => {
      isWanted = false
      clearTimeout(timer)
    }
  }, [wanted, tries])

  return {
    preview: answer?.preview,
    error: answer?.error,
    /** the answer is about what is chosen now */
    isCurrent: answer?.for === wanted,
    retry: () => setTries(tries + 1),
  }
}
