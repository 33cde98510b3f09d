import type { RichDoc, RichNode } from '../../../model/rich/rich-doc'

/** The text with its nth box flipped, counted through all of its checklists. */
export function toggleChecklistItem(doc: RichDoc, place: number): RichDoc {
  let at = 0
  const walk = <Node extends RichNode>(node: Node): Node => {
    const flips = node.type === 'taskItem' && at++ === place
    return {
      ...node,
      ...(flips && { attrs: { ...node.attrs, checked: node.attrs?.checked !== true } }),
      ...(node.content && { content: node.content.map(walk) }),
    }
  }
  return walk(doc)
}
