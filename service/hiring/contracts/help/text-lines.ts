import { isSameText } from '../../../../model/rich/merge-rich-docs'
import type { RichDoc, RichNode } from '../../../../model/rich/rich-doc'

/** A paragraph or heading of a text, wherever it stands: also within lists and tables. */
export interface Line {
  /** the places of the blocks that lead to it */
  path: number[]
  /** one character for each that an edit can name by its place */
  text: string
}

export const linesOf = ({ content = [] }: RichDoc) => content.flatMap((node, at) => linesIn(node, [at]))

function linesIn(node: RichNode, path: number[]): Line[] {
  if (isLine(node)) return [{ path, text: lineText(node) }]
  return (node.content ?? []).flatMap((child, at) => linesIn(child, [...path, at]))
}

export const isLine = ({ type }: RichNode) => type === 'paragraph' || type === 'heading'

export const lineText = ({ content = [] }: RichNode) => content.map(({ text = '\n' }) => text).join('')

/** What stands between two characters of a line, with its looks. */
export function cut(content: RichNode[] = [], from: number, to = Number.POSITIVE_INFINITY): RichNode[] {
  let at = 0
  return content.flatMap(node => {
    const begin = at
    at += node.text?.length ?? 1
    if (at <= from || begin >= to) return []
    return node.text === undefined
      ? [node]
      : [{ ...node, text: node.text.slice(Math.max(0, from - begin), to - begin) }]
  })
}

/** Neighbours that look the same are one text, as the editor writes them. */
export function joined(content: RichNode[]) {
  const all: RichNode[] = []
  for (const node of content) {
    const last = all.at(-1)
    if (last?.text && node.text && isSameText(last.marks, node.marks))
      all.splice(-1, 1, { ...last, text: last.text + node.text })
    else all.push(node)
  }
  return all
}
