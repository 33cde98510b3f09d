import { useEffect, useEffectEvent, useState } from 'react'
import { errorString } from './error-texts'
import { isUnanswered } from './rpc'

const EVERY = 1000

/** What came of a long job so far, read again each second until nothing of it is still coming, or it can't be read. */
export function useFollowed<State extends { coming?: unknown }>(first: State, read: () => Promise<State>) {
  const [state, setState] = useState(first)
  const [refusal, setRefusal] = useState('')
  const look = useEffectEvent(() =>
    // what isn't answered is made up for by the next
    read().then(setState, error => isUnanswered(error) || setRefusal(errorString(error))),
  )
  const goesOn = Boolean(state.coming) && !refusal
  useEffect(() => {
    if (!goesOn) return
    const timer = setInterval(() => look(), EVERY)
    return () => clearInterval(timer)
  }, [goesOn])
  return { state, setState, refusal }
}
