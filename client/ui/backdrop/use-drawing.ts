import { type RefObject, useEffect, useRef } from 'react'

/** Starts a drawing in an element once its code has come, and ends it when the element goes or `start` changes. */
export function useDrawing<Box extends HTMLElement>(
  start: () => Promise<(box: Box) => () => void>,
): RefObject<Box | null> {
  const box = useRef<Box>(null)
  useEffect(() => {
    let stop: (() => void) | undefined
    let gone = false
    start().then(
      begin => {
        if (!gone && box.current) stop = begin(box.current)
      },
      // It is decoration: without its code the ground stays plain.
      () => undefined,
    )
    return () => {
      gone = true
      stop?.()
    }
  }, [start])
  return box
}
