import type { ReactNode } from 'react'
import { createRoot } from 'react-dom/client'

/** What lies in front of the page, the topmost last: that one alone can be reached. */
const inFront: Element[] = []

export const isPageHeldBack = () => inFront.length > 0

/** Draws something over all else, out of reach until the answer is called. It is no part of the app, which may be broken. */
export function coverPage(id: string, content: ReactNode) {
  const cover = document.createElement('div')
  cover.id = id
  cover.className = 'pointer-events-auto fixed inset-0 z-[2147483647] bg-background'
  document.body.append(cover)
  inFront.push(cover)
  holdRest()
  const root = createRoot(cover)
  root.render(content)
  return () => {
    root.unmount()
    cover.remove()
    letGo(cover)
  }
}

/** Keeps focus and taps from everything on the page but a panel, and from that one too while the page is covered. */
export function holdBack(panel: Element) {
  inFront.unshift(panel)
  holdRest()
  return () => letGo(panel)
}

function letGo(element: Element) {
  inFront.splice(inFront.indexOf(element), 1)
  holdRest()
}

function holdRest() {
  const topmost = inFront.at(-1)
  for (const element of document.body.children)
    if (element instanceof HTMLElement) element.inert = Boolean(topmost) && element !== topmost
}
