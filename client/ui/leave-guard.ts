import { useEffect } from 'react'
import { askLeave } from './ask'

const unsaved = new Set<object>()

/** While there are changes to lose, the app asks before it shows another page, and the browser before it closes. */
export function useLeaveGuard(active: boolean) {
  useEffect(() => {
    if (!active) return
    const own = {}
    const warn = (event: BeforeUnloadEvent) => event.preventDefault()
    unsaved.add(own)
    addEventListener('beforeunload', warn)
    return () => {
      unsaved.delete(own)
      removeEventListener('beforeunload', warn)
    }
  }, [active])
}

export const hasUnsavedChanges = () => unsaved.size > 0

/** Whether the page may be left; the changes on it are given up then. */
export async function mayLeave() {
  const leaves = await askLeave()
  if (leaves) unsaved.clear()
  return leaves
}
