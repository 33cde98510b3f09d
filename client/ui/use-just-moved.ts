import { useEffect, useState } from 'react'

const SECOND_TAP = 400

/** For lists whose lines go once they are answered: the next line, now under the finger, must not get its second tap. */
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
