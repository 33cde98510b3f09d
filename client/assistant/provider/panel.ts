import { deviceStorage } from '../../core/device-storage'
import { OPEN_KEY, type VexoStore } from './vexo-store'

/** Whether the panel is open, also the next time the app is. */
export function panelOf({ now, change }: VexoStore) {
  function setOpen(open: boolean) {
    deviceStorage.set(OPEN_KEY, open ? '1' : '0')
    change({ open })
  }
  return { setOpen, toggle: () => setOpen(!now().open) }
}

export type Panel = ReturnType<typeof panelOf>
