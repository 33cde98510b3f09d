import { useLayoutEffect, useRef } from 'react'
import { focusPage } from './focus-restore'

/** For parts that go when one of their own buttons is pressed: the page has the focus after them. */
export function useFocusHeir<Element extends HTMLElement>() {
  const part = useRef<Element>(null)
  useLayoutEffect(() => {
    const own = part.current
    return () => {
      if (own?.contains(document.activeElement)) focusPage()
    }
  }, [])
  return part
}
