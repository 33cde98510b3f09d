/** Where a guided tour points, and how it fits its card beside that; all in px of the window. */
export interface Rectangle {
  left: number
  top: number
  width: number
  height: number
}

/** The spotlight reaches this far beyond what it shows. */
export const TOUR_HOLE_PAD = 6
/** Between the spotlight and the card. */
export const TOUR_GAP = 14
/** Between the card and the edges of the window. */
export const TOUR_MARGIN = 12

/** The first element on the page that a step points at. */
export function findTourAnchor({ at }: { at?: string }, root: ParentNode = document) {
  if (!at) return undefined
  const anchors = root.querySelectorAll(`[data-tour="${CSS.escape(at)}"]`)
  return [...anchors].find(isShownOnScreen)
}

/** Whether an element can be seen; in a drawer that has faded out it can't. */
export function isShownOnScreen(element?: Element | null) {
  if (!element?.getClientRects().length) return false
  const { width, height } = element.getBoundingClientRect()
  if (!width || !height || getComputedStyle(element).visibility === 'hidden') return false
  for (let it: Element | null = element; it && it !== document.body; it = it.parentElement)
    if (getComputedStyle(it).opacity === '0') return false
  return true
}

export function overlapArea(one: Rectangle, other: Rectangle) {
  const shared = (from: 'left' | 'top', length: 'width' | 'height') =>
    Math.max(
      0,
      Math.min(one[from] + one[length], other[from] + other[length]) - Math.max(one[from], other[from]),
    )
  return shared('left', 'width') * shared('top', 'height')
}

/** The outline of a spotlight, clockwise from the top left, as the path of a vector shape. */
export function roundedRectPath(left: number, top: number, width: number, height: number, radius: number) {
  const r = Math.max(0, Math.min(radius, width / 2, height / 2))
  const corner = (x: number, y: number) => `a${r} ${r} 0 0 1 ${x} ${y}`
  return [
    `M${left + r} ${top}`,
    `h${width - 2 * r}`,
    corner(r, r),
    `v${height - 2 * r}`,
    corner(-r, r),
    `h${2 * r - width}`,
    corner(-r, -r),
    `v${2 * r - height}`,
    corner(r, -r),
    'Z',
  ].join('')
}
