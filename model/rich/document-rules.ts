import { sumOf } from '../numbers'
import type { RichDoc, RichNode } from './rich-doc'

type Rule = (value: unknown) => boolean
type AttributeRules = Record<string, Rule>

interface NodeRule {
  holds?: 'blocks' | 'inline' | string[]
  attrs?: AttributeRules
}

/** What a kind of document may hold besides what all of them do. */
interface DocumentParts {
  blocks: Record<string, NodeRule>
  inline: Record<string, NodeRule>
  marks: Record<string, AttributeRules>
}

export type DocumentRules = ReturnType<typeof documentRules>

export const oneOf =
  (...values: unknown[]): Rule =>
  value =>
    values.includes(value)
export const isShort: Rule = value => typeof value === 'string' && value.length <= 200
export const isWhole: Rule = value => Number.isSafeInteger(value)
const isWidths: Rule = value => Array.isArray(value) && value.length <= 1000 && value.every(isWhole)

const textAlign = oneOf('left', 'center', 'right', 'justify')
const CELL: NodeRule = {
  holds: 'blocks',
  attrs: { colspan: isWhole, rowspan: isWhole, colwidth: isWidths, align: textAlign },
}

const BLOCKS: Record<string, NodeRule> = {
  paragraph: { holds: 'inline', attrs: { textAlign } },
  heading: { holds: 'inline', attrs: { level: oneOf(1, 2, 3), textAlign } },
  bulletList: { holds: ['listItem'] },
  orderedList: { holds: ['listItem'], attrs: { start: isWhole, type: isShort } },
  taskList: { holds: ['taskItem'] },
  table: { holds: ['tableRow'] },
  horizontalRule: {},
}

const INNER: Record<string, NodeRule> = {
  doc: { holds: 'blocks' },
  listItem: { holds: 'blocks' },
  taskItem: { holds: 'blocks', attrs: { checked: oneOf(true, false) } },
  tableRow: { holds: ['tableHeader', 'tableCell'] },
  tableHeader: CELL,
  tableCell: CELL,
}

const INLINE: Record<string, NodeRule> = { text: {}, hardBreak: {} }
const MARKS: Record<string, AttributeRules> = { bold: {}, italic: {}, underline: {}, strike: {} }

export function documentRules({ blocks, inline, marks }: DocumentParts) {
  const all = { blocks: { ...BLOCKS, ...blocks }, inline: { ...INLINE, ...inline } }
  return {
    nodes: { ...all.blocks, ...all.inline, ...INNER } as Record<string, NodeRule>,
    marks: { ...MARKS, ...marks } as Record<string, AttributeRules>,
    blocks: Object.keys(all.blocks),
    inline: Object.keys(all.inline),
  }
}

/** Eight pictures as large as the editor keeps them, and a long text. */
const LARGEST = 6_000_000
/** A hundred pages and more: to lay out a text as long as pictures are large holds up others for half a minute. */
const MOST_LETTERS = 500_000
/** As many as a page holds: thousands of empty ones take as long to print. */
const PAGE = 3000
/** Far more than anybody nests; what reads a document walks down all of it. */
const DEEPEST = 60

/** Why a document that was sent can't be kept, as a sentence; nothing when it can. */
export function faultIn(doc: unknown, rules: DocumentRules) {
  if (!isNode(doc, ['doc'], rules, DEEPEST))
    return "This text holds something that can't be kept. Paste it again as plain text."
  if (JSON.stringify(doc).length > LARGEST)
    return 'This text is too large to keep. Take out a picture or two.'
  if (lettersIn(doc as RichDoc) > MOST_LETTERS) return 'This text is too long to keep. Split it into several.'
  return undefined
}

const lettersIn = ({ type, text = '', content = [] }: RichNode): number =>
  (type === 'pageBreak' ? PAGE : text.length) + sumOf(content, lettersIn)

const NODE_KEYS = new Set(['type', 'attrs', 'content', 'text', 'marks'])

function isNode(node: unknown, allowed: string[], rules: DocumentRules, depth: number): boolean {
  if (!isRecord(node) || depth === 0 || !allowed.includes(String(node.type))) return false
  const { holds = [], attrs } = rules.nodes[String(node.type)] ?? {}
  const held = typeof holds === 'string' ? rules[holds] : holds
  const { content = [], marks = [], text } = node
  return (
    Object.keys(node).every(key => NODE_KEYS.has(key)) &&
    (node.type === 'text' ? typeof text === 'string' && text !== '' : text === undefined) &&
    hasOnly(node.attrs, attrs) &&
    Array.isArray(marks) &&
    marks.every(mark => isMark(mark, rules)) &&
    Array.isArray(content) &&
    content.every(child => isNode(child, held, rules, depth - 1))
  )
}

const isMark = (mark: unknown, { marks }: DocumentRules) =>
  isRecord(mark) && Object.hasOwn(marks, String(mark.type)) && hasOnly(mark.attrs, marks[String(mark.type)])

/** The editor writes an attribute that isn't set as null. */
const hasOnly = (attrs: unknown = {}, rules: AttributeRules = {}) =>
  isRecord(attrs) &&
  Object.entries(attrs).every(
    ([name, value]) => Object.hasOwn(rules, name) && (value === null || rules[name]?.(value)),
  )

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * What this build can edit of a document that a newer one wrote. An editor that meets anything else would open empty,
 * and the next save would lose the whole text.
 */
export const editablePart = <Doc extends RichDoc>(doc: Doc, rules: DocumentRules): Doc => ({
  ...doc,
  content: (doc.content ?? []).flatMap(node => editable(node, rules)),
})

function editable(node: RichNode, rules: DocumentRules): RichNode[] {
  if (!Object.hasOwn(rules.nodes, node.type) || (node.type === 'text' && !node.text)) return []
  const { marks, content } = node
  return [
    {
      ...node,
      ...(marks && { marks: marks.filter(({ type }) => Object.hasOwn(rules.marks, type)) }),
      ...(content && { content: content.flatMap(child => editable(child, rules)) }),
    },
  ]
}
