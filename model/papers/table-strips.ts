import { groupBy } from '../group-by'
import { sumOf } from '../numbers'
import { blockStrips, naturalWidth, type Setting, widestWord } from './block-strips'
import { type Look, sameLook } from './look'
import { type Mark, moved } from './page'
import { type Block, mm, type Row, type Table, type TableCell } from './paper'
import { type Cell, cellHeight, cutAt, drawCell } from './side-by-side'
import { heightOf, type Strip, strip } from './strip'

const LINE = { ink: '#D6DCE5', thickness: 0.6 }
const HEAD_FILL = '#F3F1F8'
const PADDING = { grid: { x: mm(2.4), y: mm(1.7) }, rows: { x: mm(1.2), y: mm(1.3) } }

const TIGHT = mm(0.45)

/** Rows as strips: the head stands on every page, and at least two rows stay with it where the table begins. */
export function tableStrips(table: Table, width: number, setting: Setting): Strip[] {
  const rows = tableCells(table, width, setting)
  const firstOfBody = endOfHead(table.rows, rows, setting.tallest / 2)
  const head = heldTogether(rows.slice(0, firstOfBody)).map((group, place) => ({
    ...drawRows(group),
    isJoined: place > 0,
  }))
  const tallest = setting.tallest - heightOf(head)
  const body = heldTogether(rows.slice(firstOfBody)).flatMap((group, place) =>
    partsOf(group, tallest).map((part, at) => {
      const staysWithHead = place === 1 || (place === 0 && head.length > 0)
      return { ...drawRows(part), head, isJoined: at === 0 && staysWithHead }
    }),
  )
  return [...head, ...body]

  function drawRows(group: SpanningCell[][]) {
    const heights = rowHeights(group)
    const marks = group.flatMap((row, index) => {
      const height = heights[index] as number
      const heightFor = ({ down }: SpanningCell) => sumOf(heights.slice(index, index + down))
      const own = row.flatMap(cell => drawCell(cell, heightFor(cell)))
      return moved([...own, ...lineUnder(height)], 0, sumOf(heights.slice(0, index)))
    })
    return strip(sumOf(heights), marks)
  }

  function lineUnder(height: number): Mark[] {
    if (table.lines === 'grid') return []
    const y = height - LINE.thickness
    return [{ kind: 'box', x: 0, y, width, height: LINE.thickness, fill: LINE.ink }]
  }
}

type SpanningCell = Cell & { down: number }

/** Where the rows end that stand again on each page: none do where they are too high, or reach into the body. */
function endOfHead(rows: Row[], cells: SpanningCell[][], highest: number) {
  const end = Math.max(
    0,
    rows.findIndex(row => !row.isHead),
  )
  const head = cells.slice(0, end)
  const reachesOut = head.some((row, index) => row.some(({ down }) => index + down > end))
  return reachesOut || sumOf(rowHeights(head)) > highest ? 0 : end
}

/** Each row alone, or with those that its merged cells reach into. */
function heldTogether(rows: SpanningCell[][]) {
  const groups: SpanningCell[][][] = []
  let end = 0
  for (const [index, row] of rows.entries()) {
    if (index < end) groups.at(-1)?.push(row)
    else groups.push([row])
    end = Math.max(end, index + 1, ...row.map(({ down }) => index + down))
  }
  return groups
}

/** Rows that are held together, cut where they are higher than a page; merged cells go on in the next part. */
function partsOf(rows: SpanningCell[][], tallest: number): SpanningCell[][][] {
  const heights = rowHeights(rows)
  let count = 0
  let filled = 0
  for (const height of heights) {
    if (filled + height > tallest) break
    filled += height
    count++
  }
  if (count === rows.length) return [rows]
  // a row that no page holds begins on this one, where there is room
  const isTorn = (heights[count] as number) > tallest && (!count || filled < tallest * 0.75)
  const end = isTorn ? count + 1 : count
  const rest: SpanningCell[] = isTorn ? [] : [...(rows[count] as SpanningCell[])]
  const part = rows.slice(0, end).map((row, index) =>
    row.map(cell => {
      const below = index + cell.down - count
      if (below <= 0) return cell
      const [upper, lower] = cutAt(cell, (isTorn ? tallest : filled) - sumOf(heights.slice(0, index)))
      rest.push({ ...lower, down: below })
      return { ...upper, down: end - index }
    }),
  )
  return [part, ...partsOf([rest, ...rows.slice(count + 1)], tallest)]
}

function tableCells(table: Table, width: number, setting: Setting): SpanningCell[][] {
  const { rows, lines, isTight } = table
  const padding = { ...PADDING[lines], ...(isTight && { y: TIGHT }) }
  const places = placesOf(rows)
  // without boxes around them, the texts stand in line with those above the table
  const outdent = lines === 'rows' ? padding.x : 0
  const widths = columnWidths(table, places, width + 2 * outdent, setting)
  const starts = [-outdent]
  for (const each of widths) starts.push((starts.at(-1) ?? 0) + each)
  return rows.map((row, index) =>
    row.cells.map((cell, place) => {
      const column = places[index]?.[place] ?? 0
      const own = sumOf(widths.slice(column, column + (cell.across ?? 1)))
      return {
        x: starts[column] ?? 0,
        width: own,
        padding,
        strips: blockStrips(cell.blocks, own - 2 * padding.x, setting),
        box: lines === 'grid' ? { line: LINE, ...(cell.isHead && { fill: HEAD_FILL }) } : undefined,
        down: Math.min(cell.down ?? 1, rows.length - index),
      }
    }),
  )
}

/** The column in which each cell begins: those that reach down from above take their room in later rows. */
function placesOf(rows: Row[]) {
  /** the row from which each column is free again */
  const free: number[] = []
  return rows.map((row, index) => {
    let column = 0
    return row.cells.map(({ across = 1, down = 1 }) => {
      while ((free[column] ?? 0) > index) column++
      for (let each = column; each < column + across; each++)
        free[each] = Math.max(free[each] ?? 0, index + down)
      return column
    })
  })
}

/** Where a cell over several rows needs more than they have, the last of them grows. */
function rowHeights(cells: SpanningCell[][]) {
  const heights = cells.map(row => Math.max(0, ...row.filter(({ down }) => down === 1).map(cellHeight)))
  for (const [index, row] of cells.entries())
    for (const cell of row) {
      const last = index + cell.down - 1
      const missing = cellHeight(cell) - sumOf(heights.slice(index, last + 1))
      if (missing > 0) heights[last] = (heights[last] as number) + missing
    }
  return heights
}

/** Narrow columns get what they need, the others share the rest without breaking words; all together fill the width. */
function columnWidths(
  { rows, widths = [], lines }: Table,
  places: number[][],
  width: number,
  setting: Setting,
) {
  const count = Math.max(
    0,
    ...rows.flatMap((row, index) => row.cells.map((cell, place) => endOf(cell, places[index]?.[place]))),
  )
  const unmerged = rows.flatMap((row, index) =>
    row.cells.flatMap((cell, place) =>
      (cell.across ?? 1) === 1 ? { blocks: cell.blocks, column: places[index]?.[place] } : [],
    ),
  )
  const cellsIn = groupBy(unmerged, ({ column }) => column)
  const columns = Array.from({ length: count }, (_, column) => {
    const own = widths[column]
    // a paper that was kept holds null for none
    return own ? { least: own, most: own } : needsOf(column)
  })
  const shared = fairShares(columns, width)
  const spare = width / (sumOf(shared) || 1)
  return shared.map(share => share * spare)

  function needsOf(column: number): Needs {
    const cells = (cellsIn.get(column) ?? []).map(({ blocks }) => needsOfCell(blocks, setting))
    // a hair more, so that what just fits isn't broken
    const room = 2 * PADDING[lines].x + 0.1
    return {
      least: Math.max(mm(6), ...cells.map(({ least }) => least)) + room,
      most: Math.max(mm(6), ...cells.map(({ most }) => most)) + room,
    }
  }
}

interface Needs {
  /** for its longest word */
  least: number
  /** with no line broken */
  most: number
}

/**
 * Kept, as a table is laid out once to be measured and once to be drawn: of tables in tables, each would double the work
 * for all within it.
 */
function needsOfCell(blocks: Block[], setting: Setting): Needs {
  // how lines are aligned says nothing of how wide they are
  const look: Look = { ...setting.look, align: 'left' }
  const known = setting.measured.get(blocks)
  if (known && sameLook(known.look, look)) return known
  const needs = { least: widestWord(blocks, setting), most: naturalWidth(blocks, setting), look }
  setting.measured.set(blocks, needs)
  return needs
}

const endOf = (cell: TableCell, column = 0) => column + (cell.across ?? 1)

/** Every column is as wide as the others, within what it needs. */
function fairShares(columns: Needs[], width: number) {
  const breaksWords = sumOf(columns, ({ least }) => least) > width
  const sharesAt = (level: number) =>
    columns.map(({ least, most }) => Math.min(most, Math.max(level, breaksWords ? 0 : least)))
  let [low, high] = [0, width]
  while (high - low > 0.01) {
    const level = (low + high) / 2
    if (sumOf(sharesAt(level)) > width) high = level
    else low = level
  }
  return sharesAt(low)
}
