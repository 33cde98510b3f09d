import { useEffect } from 'react'

/** Marks the whole document while something holds, for the styles of what lies elsewhere on the page. */
export function useRootFlag(name: `data-${string}`, holds = true) {
  useEffect(() => {
    if (!holds) return
    const root = document.documentElement
    root.setAttribute(name, '')
    return () => root.removeAttribute(name)
  }, [name, holds])
}
