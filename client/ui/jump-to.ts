/** Scrolls to a part of the page; Tab goes on from its heading. */
export function jumpTo(id: string) {
  const part = document.getElementById(id)
  if (!part) return
  focusHeading(part)
  part.scrollIntoView({ behavior: 'smooth' })
}

export function focusHeading(part: Element) {
  const head = part.querySelector<HTMLElement>('h2, h3') ?? (part as HTMLElement)
  head.tabIndex = -1
  head.focus({ preventScroll: true })
}
