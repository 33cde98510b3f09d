import type { Node } from '@tiptap/pm/model'

/** The place in a document that so many characters of its text lead to; nothing beyond its end. */
export function pointAt(doc: Node, characters: number) {
  let left = characters
  let point: number | undefined
  doc.descendants((node, at) => {
    if (point !== undefined || !node.isText) return
    if (left <= node.nodeSize) point = at + left
    else left -= node.nodeSize
  })
  return point
}
