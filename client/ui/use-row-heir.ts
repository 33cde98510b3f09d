import { useLayoutEffect, useRef } from 'react'
import { focusPage } from './focus-restore'

/** For a row that leaves its list when its own button is pressed: the row in its place has the focus, else the page. */
export function useRowHeir() {
  const row = useRef<HTMLLIElement>(null)
  useLayoutEffect(() => {
    const own = row.current
    return () => {
      const list = own?.parentElement
      if (!list || !own.contains(document.activeElement)) return
      const place = [...list.children].indexOf(own)
      focusPage()
      // only then is it known which rows stay
      queueMicrotask(() => {
        const heir = list.isConnected && (list.children[place] ?? list.children[place - 1])
        // its first button opens it: a key held too long does nothing more
        if (heir) heir.querySelector('button')?.focus()
      })
    }
  }, [])
  return row
}
