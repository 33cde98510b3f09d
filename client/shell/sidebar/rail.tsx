import { createContext, type ReactNode, useContext, useMemo, useState } from 'react'
import { deviceStorage } from '../../core/device-storage'
import { useVexo } from '../../core/vexo'
import { useMedia } from '../../ui/use-media'
import { isForPage, useWindowKeys } from '../../ui/use-window-keys'

const RailContext = createContext({ rail: false, toggle: () => {} })
/** Whether the sidebar is folded to its icons. */
export const useRail = () => useContext(RailContext)

/** Below it, the sidebar and the assistant together leave a page less room than it has on a small computer. */
const ROOM_FOR_ALL = 1424

export function RailProvider({ children }: { children: ReactNode }) {
  const [isFolded, setFolded] = useState(() => deviceStorage.get('vkx-rail') === '1')
  const [wantsAll, setWantsAll] = useState(false)
  const isNarrow = useMedia(`(max-width: ${ROOM_FOR_ALL - 1}px)`)
  const givesWay = Boolean(useVexo()?.open) && isNarrow && !wantsAll
  const rail = isFolded || givesWay
  // the same one while an answer is written: the whole sidebar hears of it
  const state = useMemo(() => {
    const toggle = () => {
      deviceStorage.set('vkx-rail', rail ? '0' : '1')
      setFolded(!rail)
      setWantsAll(rail)
    }
    return { rail, toggle }
  }, [rail])
  useWindowKeys(event => {
    const { key, ctrlKey, metaKey, altKey, shiftKey } = event
    const asked = ctrlKey || metaKey ? key === 'b' && !shiftKey : key === '[' && !altKey
    if (!asked || !isForPage(event)) return
    event.preventDefault()
    state.toggle()
  })
  return <RailContext value={state}>{children}</RailContext>
}
