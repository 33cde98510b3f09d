import { useEffect, useState } from 'react'

const SECOND_TAP = 400

/** For lines that others answer as well, or that take turns in one place: what is new under the finger must not get a tap meant for the last. */
export function useJustMoved(items: { id: string }[]) {
  const order = items.map(({ id }) => id).join()
  const [settled, setSettled] = useState(order)
  useEffect(() => {
    const timer = setTimeout(() => setSettled(order), SECOND_TAP)
    return () => clearTimeout(timer)
  }, [order])
  // what is added at the end moves nothing
  return settled !== order && !order.startsWith(`${settled},`)
}
