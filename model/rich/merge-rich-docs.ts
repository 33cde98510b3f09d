import type { RichNode } from './rich-doc'

/**
 * Two people's changes to a text that both began from. Where they wrote in different places, all of it stays; where
 * both changed the same words, mine do.
 */
export function mergeRichDocs<Node extends RichNode>(was: Node, mine: Node, theirs: Node): Node {
  if (isSameText(was, theirs) || isSameText(mine, theirs)) return mine
  const before = was.content ?? []
  const my = changeOf(before, mine.content)
  const their = changeOf(before, theirs.content)
  const attrs = isSameText(was.attrs, mine.attrs) ? theirs.attrs : mine.attrs
  const merged = (content: RichNode[]) => ({ ...mine, ...(attrs && { attrs }), content })

  if (my.to <= their.from || their.to <= my.from) {
    const [first, second] = my.to <= their.from ? [my, their] : [their, my]
    return merged([
      ...before.slice(0, first.from),
      ...first.put,
      ...before.slice(first.to, second.from),
      ...second.put,
      ...before.slice(second.to),
    ])
  }
  const [old, ...others] = before.slice(Math.min(my.from, their.from), Math.max(my.to, their.to))
  const [[myNode, ...myMore], [theirNode, ...theirMore]] = [my.put, their.put]
  if (others.length || myMore.length || theirMore.length || !old || !myNode || !theirNode) return mine
  // both began on the same empty line
  if (old.type === 'paragraph' && !old.content?.length)
    return merged(before.toSpliced(my.from, 1, myNode, theirNode))
  return old.type === myNode.type && old.type === theirNode.type
    ? merged(before.toSpliced(my.from, 1, mergeRichDocs(old, myNode, theirNode)))
    : mine
}

/** Whether two texts say the same; only the editor writes down what isn't set. */
export const isSameText = (one: unknown, other: unknown) => one === other || written(one) === written(other)

const written = (part: unknown) =>
  JSON.stringify(part, (_, value) => value ?? undefined)?.replaceAll(',"attrs":{}', '')

/** The one stretch in which a list differs from what it was. */
function changeOf(before: RichNode[], after: RichNode[] = []) {
  const shorter = Math.min(before.length, after.length)
  let from = 0
  while (from < shorter && isSameText(before[from], after[from])) from++
  let end = 0
  while (end < shorter - from && isSameText(before.at(-1 - end), after.at(-1 - end))) end++
  return { from, to: before.length - end, put: after.slice(from, after.length - end) }
}
