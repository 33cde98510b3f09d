import type { AssistChange } from '../../../../model/hiring/contract-help'
import type { RichDoc, RichNode } from '../../../../model/rich/rich-doc'
import { cut, joined, lineText } from './text-lines'

/** A change with what it does to the text that was looked through. */
export interface PlannedChange extends AssistChange {
  edits: Edit[]
}

export type Edit = WordEdit | BlockEdit | { does: 'kind'; kind: string }

interface WordEdit {
  does: 'words'
  /** of the line */
  path: number[]
  from: number
  to: number
  put: string
}

/** `at` is the place of a block of the whole text. */
type BlockEdit =
  | { does: 'look'; at: number; look: { level: number } | { textAlign: 'center' } }
  | { does: 'group'; at: number; count: number; as: 'table' | 'orderedList' }
  | { does: 'insert'; at: number; blocks: RichNode[] }
  /** as the last points of a list */
  | { does: 'points'; at: number; blocks: RichNode[] }

/** The text with these changes alone: all else stays, letter by letter. */
export function withChanges(
  doc: RichDoc,
  changes: Pick<PlannedChange, 'edits'>[],
): { doc: RichDoc; kind: string } {
  const edits = changes.flatMap(change => change.edits)
  const words = edits.filter(edit => edit.does === 'words').toSorted((one, other) => other.from - one.from)
  // of several that go to the same place, the first is put there last, so that it stands above the others
  const inserted = edits.filter(edit => edit.does === 'insert').toReversed()
  const blocks = [...edits.filter(changesBlocks), ...inserted].toSorted(fromTheEnd)
  const worded = words.reduce<RichNode>((node, edit) => withWords(node, edit.path, edit), doc)
  return {
    doc: { ...doc, content: blocks.reduce(withBlockEdit, worded.content ?? []) },
    kind: edits.find(edit => edit.does === 'kind')?.kind ?? '',
  }
}

const changesBlocks = (edit: Edit) => edit.does === 'look' || edit.does === 'group' || edit.does === 'points'

const ORDER: BlockEdit['does'][] = ['look', 'points', 'group', 'insert']

/** So that the places of those still to come stay right; what comes before a block is put there last. */
const fromTheEnd = (one: BlockEdit, other: BlockEdit) =>
  other.at - one.at || ORDER.indexOf(one.does) - ORDER.indexOf(other.does)

function withWords(node: RichNode, [at, ...path]: number[], edit: WordEdit): RichNode {
  const { content = [] } = node
  if (at !== undefined) {
    const child = content[at]
    return child ? { ...node, content: content.with(at, withWords(child, path, edit)) } : node
  }
  const marks = cut(content, edit.from, edit.to)[0]?.marks
  return {
    ...node,
    content: joined([
      ...cut(content, 0, edit.from),
      { type: 'text', text: edit.put, ...(marks && { marks }) },
      ...cut(content, edit.to),
    ]),
  }
}

function withBlockEdit(blocks: RichNode[], edit: BlockEdit): RichNode[] {
  const block = blocks[edit.at]
  if (edit.does === 'insert') return blocks.toSpliced(edit.at, 0, ...edit.blocks)
  if (!block) return blocks
  if (edit.does === 'group') {
    const lines = blocks.slice(edit.at, edit.at + edit.count)
    return blocks.toSpliced(edit.at, edit.count, edit.as === 'table' ? asTable(lines) : asSteps(lines))
  }
  if (edit.does === 'points') {
    const points = edit.blocks.map(one => ({ type: 'listItem', content: [one] }))
    return blocks.with(edit.at, { ...block, content: [...(block.content ?? []), ...points] })
  }
  const type = 'level' in edit.look ? 'heading' : block.type
  return blocks.with(edit.at, { ...block, type, attrs: { ...block.attrs, ...edit.look } })
}

export const ROW = /^([^:\t]{2,40}?)\s*[:\t]\s*(?=\S)/
export const NUMBER = /^\s*(\d{1,2})[.)]\s+(?=\S)/

/** "Basic salary: BDT 20,000" becomes a row of two cells. */
const asTable = (lines: RichNode[]): RichNode => ({
  type: 'table',
  content: lines.map(line => {
    const [lead = '', label = ''] = ROW.exec(lineText(line)) ?? []
    const cells = [cut(line.content, 0, label.length), cut(line.content, lead.length)]
    return {
      type: 'tableRow',
      content: cells.map(content => ({ type: 'tableCell', content: [asLine(content)] })),
    }
  }),
})

/** Typed numbers give way to those that count by themselves. */
const asSteps = (lines: RichNode[]): RichNode => ({
  type: 'orderedList',
  attrs: { start: Number(NUMBER.exec(lineText(lines[0] ?? asLine([])))?.[1] ?? 1) },
  content: lines.map(line => ({
    type: 'listItem',
    content: [asLine(cut(line.content, NUMBER.exec(lineText(line))?.[0].length ?? 0))],
  })),
})

const asLine = (content: RichNode[]): RichNode => ({ type: 'paragraph', content })
