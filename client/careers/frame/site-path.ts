import { type MouseEvent, useSyncExternalStore } from 'react'
import { leaveWrittenPage } from '../written-answer'
import { runTransition } from './transition'

const MOVED = 'vkx-apply-nav'

/** Path and query of the page that is shown. */
export const useSitePath = () => useSyncExternalStore(onMove, () => location.pathname + location.search)

export function navigateTo(path: string, replace = false) {
  runTransition(() => {
    history[replace ? 'replaceState' : 'pushState']({}, '', path)
    dispatchEvent(new Event(MOVED))
  })
}

/** A real link, which can also be opened in another tab; an ordinary click stays on this page. */
export const linkTo = (path: string) => ({
  href: path,
  onClick(event: MouseEvent) {
    if (event.button || event.metaKey || event.ctrlKey || event.shiftKey || event.altKey) return
    event.preventDefault()
    navigateTo(path)
  },
})

function onMove(hear: () => void) {
  const move = () => {
    leaveWrittenPage()
    hear()
  }
  for (const event of ['popstate', MOVED]) addEventListener(event, move)
  return () => {
    for (const event of ['popstate', MOVED]) removeEventListener(event, move)
  }
}
