import { useEffect, useEffectEvent, useState } from 'react'

const EVERY = 1000

/** What came of a long job so far, read again each second until nothing of it is still coming. */
export function useFollowed<State extends { coming?: unknown }>(first: State, read: () => Promise<State>) {
  const [state, setState] = useState(first)
  const isComing = Boolean(state.coming)
  // one that fails is made up for by the next
  const look = useEffectEvent(() => read().then(setState, () => undefined))
  useEffect(() => {
    if (!isComing) return
    const timer = setInterval(() => look(), EVERY)
    return () => clearInterval(timer)
  }, [isComing])
  return [state, setState] as const
}
