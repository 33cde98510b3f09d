/** How many characters of an element's text stand before a point on the screen; none where it isn't over its text. */
export function caretOffsetAt(element: Element, x: number, y: number) {
  const [node, offset] = caretAt(x, y)
  if (!(node instanceof Text) || !element.contains(node)) return undefined
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT)
  let before = 0
  while (texts.nextNode() && texts.currentNode !== node) before += texts.currentNode.textContent?.length ?? 0
  return before + offset
}

/** Browsers have one of two ways to tell. */
function caretAt(x: number, y: number): [Node | undefined, number] {
  const position = document.caretPositionFromPoint?.(x, y)
  if (position) return [position.offsetNode, position.offset]
  const range = document.caretRangeFromPoint?.(x, y)
  return [range?.startContainer, range?.startOffset ?? 0]
}
