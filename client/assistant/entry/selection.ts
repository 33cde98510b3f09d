/** Text on the page that may be asked about, and where the offer for it stands. */
export interface Selected {
  text: string
  left: number
  top: number
}

const SHORTEST = 3
const LONGEST = 4000
const TITLE = 70
/** What lies over the page also lies over the offer. */
const NOT_ASKED =
  '[role=dialog], [data-vexo-panel], input, textarea, [contenteditable]:not([contenteditable=false]), [data-no-ask]'

export function askableSelection(selection = getSelection()): Selected | undefined {
  const text = selection?.toString().trim() ?? ''
  if (!selection || selection.isCollapsed || text.length < SHORTEST) return undefined
  const start = selection.anchorNode
  const element = start instanceof Element ? start : start?.parentElement
  if (!element || element.closest(NOT_ASKED)) return undefined
  const place = selection.getRangeAt(0).getBoundingClientRect()
  if (!place.width && !place.height) return undefined
  return { text: text.slice(0, LONGEST), ...besides(place) }
}

/** Above what is selected, else below it, and always within the window. */
function besides({ left, width, top, bottom }: DOMRect) {
  return {
    left: Math.max(8, Math.min(left + width / 2 - 56, innerWidth - 130)),
    top: top > 52 ? top - 40 : bottom + 8,
  }
}

/** “The first words of it…” */
export function titleOfText(text: string) {
  const line = text.replaceAll(/\s+/g, ' ')
  return `“${line.length > TITLE ? `${line.slice(0, TITLE - 2)}…` : line}”`
}
