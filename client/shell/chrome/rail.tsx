/*
 * Holds whether the sidebar is folded, keeps that on the device, and folds or unfolds it by
 * keyboard.
 */
import { createContext, type ReactNode, useContext, useEffect, useEffectEvent, useState } from 'react'
import { deviceStorage } from '../../core/device-storage'

const RailContext = createContext({ rail: false, toggle: () => {} })
/** Whether the sidebar is folded to its icons. */
export const useRail = () => useContext(RailContext)

export function RailProvider({ children }: { children: ReactNode }) {
  // Read from storage once, at mount. Anything but '1', a missing value included, means unfolded.
  const [rail, setRail] = useState(() => deviceStorage.get('vkx-rail') === '1')
  const toggle = () => {
    deviceStorage.set('vkx-rail', rail ? '0' : '1')
    setRail(!rail)
  }
  // The listener is added once, yet has to see the current fold state. A plain closure would keep
  // the first one and store the same value at each press.
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    const withControl = event.ctrlKey || event.metaKey
    const asked =
      (event.key === '[' && !withControl && !event.altKey) ||
      (event.key === 'b' && withControl && !event.shiftKey)
    const typing =
      event.target instanceof HTMLElement &&
      event.target.closest('input,textarea,select,[contenteditable=true]')
    // Comes before preventDefault, so a "[" typed into a field still arrives there.
    if (!asked || typing || document.querySelector('[role=dialog]')) return
    event.preventDefault()
    toggle()
  })
  useEffect(() => {
    addEventListener('keydown', onKey)
    return () => removeEventListener('keydown', onKey)
  }, [])
  return <RailContext value={{ rail, toggle }}>{children}</RailContext>
}
