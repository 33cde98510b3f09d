import { useEffect, useEffectEvent } from 'react'

/** Hears every key that is pressed on the page, wherever the focus is. */
export function useWindowKeys(hear: (event: KeyboardEvent) => void) {
  const onKey = useEffectEvent(hear)
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKey(event)
    addEventListener('keydown', listener)
    return () => removeEventListener('keydown', listener)
  }, [])
}

/** Whether a key is meant for the page: nobody types it into a field, and no dialog lies over the page. */
export function isForPage({ target }: KeyboardEvent) {
  const isTyped =
    target instanceof HTMLElement &&
    target.closest('input, textarea, select, [contenteditable]:not([contenteditable=false])')
  return !isTyped && !document.querySelector('[role=dialog]')
}
