import {
  isLinkAddress,
  isPictureSource,
  LONGEST_ALT,
  PICTURE_PLACES,
  type RichDoc,
  type RichNode,
} from './rich-doc'

/** Eight pictures as large as the editor keeps them, and a long text. */
const LARGEST = 6_000_000
/** Far more than anybody nests; what reads a document walks down all of it. */
const DEEPEST = 60

/** Why a document that was sent can't be kept, as a sentence; nothing when it can. */
export function checkRichDoc(doc: unknown) {
  if (!isNode(doc, ['doc'], DEEPEST))
    return "This text holds something that can't be kept. Paste it again as plain text."
  if (JSON.stringify(doc).length > LARGEST)
    return 'This text is too large to keep. Take out a picture or two.'
  return undefined
}

/**
 * What this build can edit of a document that a newer one wrote. An editor that meets anything else would open empty,
 * and the next save would lose the whole text.
 */
export const editablePart = (doc: RichDoc): RichDoc => ({
  ...doc,
  content: (doc.content ?? []).flatMap(editable),
})

function editable(node: RichNode): RichNode[] {
  if (!Object.hasOwn(NODES, node.type) || (node.type === 'text' && !node.text)) return []
  const { marks, content } = node
  return [
    {
      ...node,
      ...(marks && { marks: marks.filter(({ type }) => Object.hasOwn(MARKS, type)) }),
      ...(content && { content: content.flatMap(editable) }),
    },
  ]
}

type Rule = (value: unknown) => boolean

interface NodeRule {
  holds?: string[]
  attrs?: Record<string, Rule>
}

const INLINE = ['text', 'hardBreak']
const BLOCKS = [
  'paragraph',
  'heading',
  'blockquote',
  'codeBlock',
  'bulletList',
  'orderedList',
  'taskList',
  'table',
  'image',
  'horizontalRule',
]

const oneOf =
  (...values: unknown[]): Rule =>
  value =>
    values.includes(value)
const isText: Rule = value => typeof value === 'string' && value.length <= LONGEST_ALT
const isWhole: Rule = value => Number.isSafeInteger(value)
const isWidths: Rule = value => Array.isArray(value) && value.length <= 1000 && value.every(isWhole)

const textAlign = oneOf('left', 'center', 'right', 'justify')
const CELL: NodeRule = {
  holds: BLOCKS,
  attrs: { colspan: isWhole, rowspan: isWhole, colwidth: isWidths, align: textAlign },
}

const NODES: Record<string, NodeRule> = {
  doc: { holds: BLOCKS },
  paragraph: { holds: INLINE, attrs: { textAlign } },
  heading: { holds: INLINE, attrs: { level: oneOf(1, 2, 3), textAlign } },
  blockquote: { holds: BLOCKS },
  codeBlock: { holds: ['text'], attrs: { language: isText } },
  bulletList: { holds: ['listItem'] },
  orderedList: { holds: ['listItem'], attrs: { start: isWhole, type: isText } },
  listItem: { holds: BLOCKS },
  taskList: { holds: ['taskItem'] },
  taskItem: { holds: BLOCKS, attrs: { checked: oneOf(true, false) } },
  table: { holds: ['tableRow'] },
  tableRow: { holds: ['tableHeader', 'tableCell'] },
  tableHeader: CELL,
  tableCell: CELL,
  horizontalRule: {},
  hardBreak: {},
  text: {},
  image: { attrs: { src: isPictureSource, alt: isText, align: oneOf(...PICTURE_PLACES), width: isWhole } },
}

const MARKS: Record<string, Record<string, Rule>> = {
  bold: {},
  italic: {},
  underline: {},
  strike: {},
  code: {},
  link: { href: isLinkAddress },
}

const NODE_KEYS = new Set(['type', 'attrs', 'content', 'text', 'marks'])

function isNode(node: unknown, allowed: string[], depth: number): boolean {
  if (!isRecord(node) || depth === 0 || !allowed.includes(String(node.type))) return false
  const { holds = [], attrs = {} } = NODES[String(node.type)] ?? {}
  const { content = [], marks = [], text } = node
  return (
    Object.keys(node).every(key => NODE_KEYS.has(key)) &&
    (node.type === 'text' ? typeof text === 'string' && text !== '' : text === undefined) &&
    hasOnly(node.attrs, attrs) &&
    Array.isArray(marks) &&
    marks.every(isMark) &&
    Array.isArray(content) &&
    content.every(child => isNode(child, holds, depth - 1))
  )
}

const isMark = (mark: unknown) =>
  isRecord(mark) && Object.hasOwn(MARKS, String(mark.type)) && hasOnly(mark.attrs, MARKS[String(mark.type)])

/** The editor writes an attribute that isn't set as null. */
const hasOnly = (attrs: unknown = {}, rules: Record<string, Rule> = {}) =>
  isRecord(attrs) &&
  Object.entries(attrs).every(
    ([name, value]) => Object.hasOwn(rules, name) && (value === null || rules[name]?.(value)),
  )

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
