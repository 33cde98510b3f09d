import { codeMark } from './code-mark'
import { columnCells } from './column-cells'
import { itemStrips } from './item-strips'
import type { Look } from './look'
import type { Block } from './paper'
import { pictureRatio } from './picture-ratio'
import { shortLines } from './short-lines'
import { sideBySide } from './side-by-side'
import { type Strip, strip } from './strip'
import { tableStrips } from './table-strips'
import { type Measure, wordsOf } from './words'

export interface Setting {
  look: Look
  measure: Measure
  /** the height of a page's text */
  tallest: number
  /** the room that the cells of tables need, each in the look it was measured in */
  measured: WeakMap<Block[], { least: number; most: number; look: Look }>
}

/** Blocks one under the other in a width, cut wherever a page may end. */
export function blockStrips(blocks: Block[], width: number, setting: Setting): Strip[] {
  const strips: Strip[] = []
  let before: Block | undefined
  for (const block of blocks) {
    const [first, ...more] = stripsOf(block, width, setting)
    if (!first) continue
    const above = before?.kind === 'newPage' ? 0 : first.above + (before?.below ?? 0) + (block.above ?? 0)
    strips.push({ ...first, above, isJoined: first.isJoined || before?.keepsNext })
    // one by one: a call takes no hundred thousand of them
    for (const strip of more) strips.push(strip)
    before = block
  }
  return strips
}

function stripsOf(block: Block, width: number, setting: Setting): Strip[] {
  const look = { ...setting.look, ...('look' in block && block.look) }
  switch (block.kind) {
    case 'text':
      return shortLines(block, look, width, setting.measure).map(({ height, marks }, place, { length }) =>
        // neither the first line nor the last stands alone
        strip(height, marks, { isJoined: place > 0 && (place === 1 || place === length - 1) }),
      )
    case 'list':
      return block.items.flatMap((item, place) => {
        const [first, ...more] = itemStrips(item, block.indent, width, setting)
        const above = place ? block.gap : 0
        return first ? [{ ...first, above, isJoined: place === 1 }, ...more] : []
      })
    case 'table':
      return tableStrips(block, width, { ...setting, look })
    case 'columns':
      return sideBySide(columnCells(block, width, setting), setting.tallest)
    case 'group': {
      const strips = blockStrips(block.blocks, width, { ...setting, look })
      return block.isClosing ? strips.map(strip => ({ ...strip, isJoined: true })) : strips
    }
    case 'picture': {
      const { source, opacity } = block
      const ratio = pictureRatio(source) ?? block.width / block.height
      const size = Math.min(block.width, width, block.height * ratio)
      const x = indentOf(block.align, width - size)
      return [
        strip(size / ratio, [
          { kind: 'picture', x, y: 0, width: size, height: size / ratio, source, opacity },
        ]),
      ]
    }
    case 'drawing': {
      const { height, scale, shapes } = block
      const marks = shapes.flatMap(({ at = [[0, 0]], ...shape }) =>
        at.map(([x, y]) => ({ kind: 'shape' as const, x: x * scale, y: y * scale, scale, ...shape })),
      )
      return [strip(height, marks)]
    }
    case 'code':
      return [strip(block.size, [codeMark(block.text, block.size)])]
    case 'rule': {
      const { thickness, ink, width: own = width } = block
      const x = (width - own) / 2
      return [strip(thickness, [{ kind: 'box', x, y: 0, width: own, height: thickness, fill: ink }])]
    }
    case 'newPage':
      return [strip(0, [], { beginsPage: true })]
  }
}

const indentOf = (align: Look['align'], left: number) =>
  align === 'right' ? left : align === 'center' ? left / 2 : 0

/**
 * Points, more than twice as wide as a page: a text that is broken in two here still fills one. With all of a long text in
 * one line, each of its words would be tried as the end of it.
 */
const UNBROKEN = 2000

/** How wide blocks are when no line is broken; of what no page is wide enough for, only that. */
export function naturalWidth(blocks: Block[], setting: Setting) {
  const look = { ...setting.look, align: 'left' as const }
  const marks = blockStrips(blocks.map(leftAligned), UNBROKEN, { ...setting, look }).flatMap(
    ({ marks }) => marks,
  )
  return Math.max(0, ...marks.map(mark => (mark.kind === 'shape' ? 0 : mark.x + mark.width)))
}

const leftAligned = (block: Block): Block =>
  block.kind === 'text' ? { ...block, look: { ...block.look, align: 'left' } } : block

/** How wide the longest word in texts and lists is: a column that has this room breaks none. */
export function widestWord(blocks: Block[], setting: Setting): number {
  const widths = blocks.map(block => {
    const look = { ...setting.look, ...('look' in block && block.look) }
    if (block.kind === 'text')
      return Math.max(
        0,
        ...wordsOf(block.runs, look, Number.POSITIVE_INFINITY, setting.measure).map(({ width }) => width),
      )
    if (block.kind === 'group') return widestWord(block.blocks, { ...setting, look })
    if (block.kind === 'list')
      return block.indent + Math.max(0, ...block.items.map(item => widestWord(item.blocks, setting)))
    return 0
  })
  return Math.max(0, ...widths)
}
