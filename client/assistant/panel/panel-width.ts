import { createContext, useState, useSyncExternalStore } from 'react'
import { deviceStorage } from '../../core/device-storage'

const KEY = 'vkx-vexo-w'
export const USUAL_WIDTH = 400
export const LEAST_WIDTH = 340
export const GENEROUS_WIDTH = 640
const MOST = 860
/** for the page beside it */
const PAGE = 620

/** How wide the panel is beside the page. What somebody chose waits for a window that has the room. */
export function usePanelWidth() {
  const max = useSyncExternalStore(onWindowResize, widest)
  const [chosen, setChosen] = useState(() => Number(deviceStorage.get(KEY)) || USUAL_WIDTH)
  const [dragging, setDragging] = useState(false)
  const fitting = (width: number) => Math.round(Math.min(max, Math.max(LEAST_WIDTH, width)))
  return {
    w: fitting(chosen),
    max,
    set(width: number) {
      setChosen(fitting(width))
      deviceStorage.set(KEY, String(fitting(width)))
    },
    dragging,
    setDragging,
  }
}

/** Only the panel beside the page has a width to choose. */
export const PanelWidth = createContext<ReturnType<typeof usePanelWidth> | undefined>(undefined)

const widest = () => Math.max(LEAST_WIDTH, Math.min(MOST, innerWidth - PAGE))

function onWindowResize(changed: () => void) {
  addEventListener('resize', changed)
  return () => removeEventListener('resize', changed)
}
