import { useState } from 'react'

/** Keeps the last value while its dialog closes, so that the text doesn't vanish before the panel does. */
export function useLingering<Value>(value: Value | undefined) {
  const [last, setLast] = useState(value)
  if (value !== undefined && value !== last) setLast(value)
  return value ?? last
}
