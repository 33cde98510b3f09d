import { useEffect, useEffectEvent } from 'react'

/**
 * Keys that stay in this row: Enter would send the form around it, Escape would close the dialog. Dialogs hear keys
 * before the fields in them do, so that this has to listen above them all.
 */
export function useOwnKeys(
  active: boolean,
  row: { current: HTMLElement | null },
  acts: Record<string, () => unknown>,
) {
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.isComposing || !row.current?.contains(event.target as Node)) return
    const act = acts[event.key]
    const isPress = event.key === 'Enter' && event.target instanceof HTMLButtonElement
    if (!act || isPress) return
    event.preventDefault()
    event.stopImmediatePropagation()
    act()
  })
  useEffect(() => {
    if (!active) return
    addEventListener('keydown', onKey, { capture: true })
    return () => removeEventListener('keydown', onKey, { capture: true })
  }, [active])
}
