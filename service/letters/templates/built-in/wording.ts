import { FIELD_KEY, type LetterDoc } from '../../../../model/letters/letter-doc'
import type { RichNode } from '../../../../model/rich/rich-doc'

/** A letter from its paragraphs, in which `{name}` is a field and `**text**` bold; lists and tables stand among them. */
export const wording = (...blocks: (string | RichNode)[]): LetterDoc => ({
  type: 'doc',
  content: blocks.map(block => (typeof block === 'string' ? paragraph(block) : block)),
})

export const heading = (text: string, level = 2): RichNode => ({
  ...paragraph(text),
  type: 'heading',
  attrs: { level },
})

export const points = (...items: string[]): RichNode => list('bulletList', items)
export const steps = (...items: string[]): RichNode => list('orderedList', items)

/** Rows of two cells: what it is, and how much. */
export const rows = (...cells: [label: string, value: string][]): RichNode => ({
  type: 'table',
  content: cells.map(row => ({
    type: 'tableRow',
    content: row.map(text => ({ type: 'tableCell', content: [paragraph(text)] })),
  })),
})

const list = (type: 'bulletList' | 'orderedList', items: string[]): RichNode => ({
  type,
  content: items.map(text => ({ type: 'listItem', content: [paragraph(text)] })),
})

const PIECES = new RegExp(`(\\*\\*.+?\\*\\*|\\{${FIELD_KEY}\\})`)

function paragraph(text: string): RichNode {
  return { type: 'paragraph', content: text.split(PIECES).filter(Boolean).map(inline) }
}

function inline(piece: string): RichNode {
  if (piece.startsWith('**')) return { ...inline(piece.slice(2, -2)), marks: [{ type: 'bold' }] }
  return PIECES.test(piece)
    ? { type: 'field', attrs: { key: piece.slice(1, -1) } }
    : { type: 'text', text: piece }
}

/** What somebody earns, part by part: those that they don't have are left out. */
export const payRows = rows(
  ['Basic salary', '{basicSalary}'],
  ['House rent', '{houseRent}'],
  ['Medical allowance', '{medicalAllowance}'],
  ['Conveyance', '{conveyance}'],
  ['Other allowances', '{otherAllowance}'],
  ['**Gross salary a month**', '**{grossSalary}**'],
)
