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

/** Whether a key is meant for the page: nothing took it, nobody types it elsewhere, and no dialog lies over the page. */
export const isForPage = ({ target, defaultPrevented }: KeyboardEvent) =>
  !defaultPrevented && !isTypedElsewhere(target) && !document.querySelector('[role=dialog]')

/** Into a field, or in what stands beside the page, as `data-beside-page` says: it would change what they don't look at. */
export const isTypedElsewhere = (target: EventTarget | null | undefined) =>
  target instanceof Element &&
  target.closest(
    'input, textarea, select, [contenteditable]:not([contenteditable=false]), [data-beside-page]',
  ) !== null
