import { useEffect, useEffectEvent } from 'react'

/**
 * Keys that stay in this row: Enter would send the form around it, Escape would close the dialog. Dialogs hear keys
 * before the fields in them do, so that this has to listen above them all.
 */
export function useOwnKeys(
  active: boolean,
  row: { current: HTMLElement | null },
  acts: { Enter(): unknown; Escape(): unknown },
) {
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.isComposing || !row.current?.contains(event.target as Node)) return
    const isPress = event.key === 'Enter' && event.target instanceof HTMLButtonElement
    if (isPress || (event.key !== 'Enter' && event.key !== 'Escape')) return
    event.preventDefault()
    event.stopImmediatePropagation()
    acts[event.key]()
  })
  useEffect(() => {
    if (!active) return
    addEventListener('keydown', onKey, { capture: true })
    return () => removeEventListener('keydown', onKey, { capture: true })
  }, [active])
}
