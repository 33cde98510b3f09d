import { raise } from '../../core/app-events'
import { personalStorage } from '../../core/personal-storage'
import { OPEN_KEY, type VexoStore } from './vexo-store'

/** Whether the panel is open, also the next time the app is. */
export function panelOf({ now, change }: VexoStore) {
  function setOpen(open: boolean) {
    personalStorage.set(OPEN_KEY, open ? '1' : '0')
    change({ open, unseen: 0 })
  }

  /** What somebody pressed may be gone or at rest by now. On a phone the keyboard comes only for a reason. */
  function toMessageBox(hasReason = false) {
    if (now().open && (hasReason || !matchMedia('(pointer: coarse)').matches)) raise('vkx:vexo-focus')
  }
  return { setOpen, toggle: () => setOpen(!now().open), toMessageBox }
}

export type Panel = ReturnType<typeof panelOf>
