import { useEffect, useState } from 'react'

/** A value once it has stayed the same for a moment: what is slow to draw waits until somebody stops typing. */
export function useSettled<Value>(value: Value, pause: number) {
  const [settled, setSettled] = useState(value)
  useEffect(() => {
    const timer = setTimeout(() => setSettled(() => value), pause)
    return () => clearTimeout(timer)
  }, [value, pause])
  return settled
}
