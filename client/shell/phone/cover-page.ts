import type { ReactNode } from 'react'
import { createRoot } from 'react-dom/client'

/** Draws something over all else, out of reach until the answer is called. It is no part of the app, which may be broken. */
export function coverPage(id: string, content: ReactNode) {
  const cover = document.createElement('div')
  cover.id = id
  cover.className = 'pointer-events-auto fixed inset-0 z-[2147483647] bg-background'
  const showBehind = holdBack(cover)
  document.body.append(cover)
  const root = createRoot(cover)
  root.render(content)
  return () => {
    root.unmount()
    cover.remove()
    showBehind()
  }
}

/** Keeps focus and taps from everything on the page but one element. */
export function holdBack(except: Element) {
  const others = [...document.body.children].filter(
    (element): element is HTMLElement =>
      element instanceof HTMLElement && element !== except && !element.inert,
  )
  for (const element of others) element.inert = true
  return () => {
    for (const element of others) element.inert = false
  }
}
