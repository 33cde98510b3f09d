import { useEffect, useEffectEvent } from 'react'

/** Runs when somebody comes back to the page from another tab or window. */
export function useReturn(back: () => void) {
  const onReturn = useEffectEvent(() => {
    if (!document.hidden) back()
  })
  useEffect(() => {
    const listener = () => onReturn()
    window.addEventListener('focus', listener)
    document.addEventListener('visibilitychange', listener)
    return () => {
      window.removeEventListener('focus', listener)
      document.removeEventListener('visibilitychange', listener)
    }
  }, [])
}
