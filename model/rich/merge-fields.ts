import type { RichDoc, RichNode } from './rich-doc'

/** `{{job.grade}}`: a detail that is filled in for each person. Documents keep it as text. */
export const MERGE_FIELD_PATTERN = /\{\{\s*([A-Za-z]+\.[A-Za-z\d]+)\s*\}\}/g

/** The fields of a text, each once, in its order. */
export function mergeFieldsIn(doc: RichDoc) {
  const keys = new Set<string>()
  const visit = ({ text = '', content = [] }: RichNode) => {
    for (const [, key = ''] of text.matchAll(MERGE_FIELD_PATTERN)) keys.add(key)
    content.forEach(visit)
  }
  visit(doc)
  return keys
}

/**
 * The same text with a `field` node in the place of each written field, as letters are filled; `pattern` finds other
 * places, and captures what they are called.
 */
export const withFieldNodes = (doc: RichDoc, pattern = MERGE_FIELD_PATTERN): RichDoc => ({
  ...doc,
  content: (doc.content ?? []).flatMap(node => split(node, pattern)),
})

function split(node: RichNode, pattern: RegExp): RichNode[] {
  if (node.text === undefined)
    return [
      { ...node, ...(node.content && { content: node.content.flatMap(child => split(child, pattern)) }) },
    ]
  // what a pattern captures stands between the texts around it
  return node.text.split(pattern).flatMap((piece, at): RichNode[] => {
    const marks = node.marks && { marks: node.marks }
    if (at % 2) return [{ type: 'field', attrs: { key: piece }, ...marks }]
    return piece ? [{ type: 'text', text: piece, ...marks }] : []
  })
}
