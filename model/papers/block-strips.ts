import { encode } from 'uqr'
import { sumOf } from '../numbers'
import type { Look } from './look'
import type { Mark } from './page'
import { type Block, type Column, type ListItem, mm } from './paper'
import { pictureRatio } from './picture-ratio'
import { type Cell, sideBySide } from './side-by-side'
import { type Strip, strip } from './strip'
import { tableStrips } from './table-strips'
import { textLines } from './text-marks'
import type { Measure } from './words'

export interface Setting {
  look: Look
  measure: Measure
  /** the height of a page's text */
  tallest: number
}

export type BlockStrips = typeof blockStrips

/** Blocks one under the other in a width, cut wherever a page may end. */
export function blockStrips(blocks: Block[], width: number, setting: Setting): Strip[] {
  const strips: Strip[] = []
  let before: Block | undefined
  for (const block of blocks) {
    const [first, ...more] = stripsOf(block, width, setting)
    if (!first) continue
    const above = before?.kind === 'newPage' ? 0 : first.above + (before?.below ?? 0) + (block.above ?? 0)
    strips.push({ ...first, above, isJoined: first.isJoined || before?.keepsNext }, ...more)
    before = block
  }
  return strips
}

function stripsOf(block: Block, width: number, setting: Setting): Strip[] {
  const look = { ...setting.look, ...('look' in block && block.look) }
  switch (block.kind) {
    case 'text':
      return textLines(block.runs, look, width, setting.measure).map(({ height, marks }, place, { length }) =>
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
      return tableStrips(block, width, { ...setting, look }, blockStrips)
    case 'columns':
      return sideBySide(columnCells(block.columns, block.gap, width, setting, block.stands), setting.tallest)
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
    case 'code':
      return [strip(block.size, [drawCode(block.text, block.size)])]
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

const MARKER_GAP = mm(1.6)
const TICK_BOX = mm(3.4)

function itemStrips({ marker, blocks }: ListItem, indent: number, width: number, setting: Setting): Strip[] {
  const strips = blockStrips(blocks, width - indent, setting).map(strip => ({
    ...strip,
    marks: strip.marks.map(mark => ({ ...mark, x: mark.x + indent })),
  }))
  const [first] = strips
  if (first) first.marks = [...drawMarker(marker, indent, setting), ...first.marks]
  return strips
}

function drawMarker(marker: ListItem['marker'], indent: number, { look, measure }: Setting): Mark[] {
  if (typeof marker === 'string')
    return (
      textLines([{ text: marker }], { ...look, align: 'right' }, indent - MARKER_GAP, measure)[0]?.marks ?? []
    )
  const y = (look.size * look.lead - TICK_BOX) / 2
  const box = { kind: 'box' as const, x: 0, y, width: TICK_BOX, height: TICK_BOX, radius: mm(0.6) }
  if (!marker.isChecked) return [{ ...box, line: { ink: '#5D6481', thickness: 0.7 } }]
  const tick = { kind: 'shape' as const, x: 0, y, scale: TICK_BOX, outline: 'M.26 .52L.43 .69L.75 .33' }
  return [
    { ...box, fill: '#190046' },
    { ...tick, ink: '#FFFFFF', thickness: 0.12 },
  ]
}

function columnCells(
  columns: Column[],
  gap: number,
  width: number,
  setting: Setting,
  stands?: Cell['stands'],
) {
  const fixed = columns.map(({ width, most = Number.POSITIVE_INFINITY, blocks, padding = 0 }) =>
    width === 'fit' ? Math.min(most, naturalWidth(blocks, setting) + 2 * padding + 0.1) : width,
  )
  const left = width - gap * (columns.length - 1) - sumOf(fixed, width => width ?? 0)
  const share = left / fixed.filter(width => width === undefined).length
  let x = 0
  return columns.map(({ blocks, fill, padding = 0 }, place): Cell => {
    const own = fixed[place] ?? share
    const cell = {
      x,
      width: own,
      padding: { x: padding, y: padding },
      stands,
      box: fill ? { fill } : undefined,
    }
    x += own + gap
    return { ...cell, strips: blockStrips(blocks, own - 2 * padding, setting) }
  })
}

/** How wide blocks are when no line is broken. */
export function naturalWidth(blocks: Block[], setting: Setting) {
  const look = { ...setting.look, align: 'left' as const }
  const marks = blockStrips(blocks.map(leftAligned), 1e5, { ...setting, look }).flatMap(({ marks }) => marks)
  return Math.max(0, ...marks.map(mark => (mark.kind === 'shape' ? 0 : mark.x + mark.width)))
}

const leftAligned = (block: Block): Block =>
  block.kind === 'text' ? { ...block, look: { ...block.look, align: 'left' } } : block

function drawCode(text: string, size: number): Mark {
  const code = encode(text, { ecc: 'M', boostEcc: false, border: 0 })
  const outline = code.data.map(rowOutline).join('')
  return { kind: 'shape', x: 0, y: 0, scale: size / code.size, outline, ink: '#1B1726' }
}

/** Neighbours are one box, and rows overlap by a hair: no light line runs through the dark. */
const rowOutline = (row: boolean[], y: number) =>
  [
    ...row
      .map(isDark => (isDark ? '#' : ' '))
      .join('')
      .matchAll(/#+/g),
  ]
    .map(({ 0: { length }, index }) => `M${index} ${y}h${length}v1.03h-${length}z`)
    .join('')
