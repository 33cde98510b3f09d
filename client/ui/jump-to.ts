/** Scrolls to a part of the page; Tab goes on from there as well. */
export function jumpTo(id: string) {
  const part = document.getElementById(id)
  if (!part) return
  part.scrollIntoView({ behavior: 'smooth' })
  part.tabIndex = -1
  part.focus({ preventScroll: true })
}
