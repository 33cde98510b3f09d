import { createContext, type ReactNode, useContext, useState } from 'react'
import { deviceStorage } from '../../core/device-storage'
import { isForPage, useWindowKeys } from '../../ui/use-window-keys'

const RailContext = createContext({ rail: false, toggle: () => {} })
/** Whether the sidebar is folded to its icons. */
export const useRail = () => useContext(RailContext)

export function RailProvider({ children }: { children: ReactNode }) {
  const [rail, setRail] = useState(() => deviceStorage.get('vkx-rail') === '1')
  const toggle = () => {
    deviceStorage.set('vkx-rail', rail ? '0' : '1')
    setRail(!rail)
  }
  useWindowKeys(event => {
    const { key, ctrlKey, metaKey, altKey, shiftKey } = event
    const asked = ctrlKey || metaKey ? key === 'b' && !shiftKey : key === '[' && !altKey
    if (!asked || !isForPage(event)) return
    event.preventDefault()
    toggle()
  })
  return <RailContext value={{ rail, toggle }}>{children}</RailContext>
}
