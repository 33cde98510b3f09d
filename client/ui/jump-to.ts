/** Scrolls to a part of the page; Tab goes on from its heading. */
export function jumpTo(id: string) {
  const part = document.getElementById(id)
  if (!part) return
  const head = part.querySelector<HTMLElement>('h2, h3') ?? part
  head.tabIndex = -1
  head.focus({ preventScroll: true })
  part.scrollIntoView({ behavior: 'smooth' })
}
