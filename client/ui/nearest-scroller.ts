/** What scrolls an element; where nothing has grown long enough yet, what will. */
export function nearestScroller(element: Element): Element {
  let first: Element | undefined
  for (let it = element.parentElement; it; it = it.parentElement) {
    if (!/auto|scroll|overlay/.test(getComputedStyle(it).overflowY)) continue
    if (it.scrollHeight > it.clientHeight + 1) return it
    first ??= it
  }
  return first ?? documentScroller()
}

export const documentScroller = () => document.scrollingElement ?? document.documentElement
