/*
 * Gives columns their widths and places, then lays out the blocks of each inside its padding.
 */
import { sumOf } from '../numbers'
import { blockStrips, naturalWidth, type Setting } from './block-strips'
import type { Columns } from './paper'
import type { Cell } from './side-by-side'

/** Columns in their widths. */
export function columnCells({ columns, gap, stands }: Columns, width: number, setting: Setting): Cell[] {
  const fixed = columns.map(({ width, most = Number.POSITIVE_INFINITY, blocks, padding = 0 }) =>
    width === 'fit' ? Math.min(most, naturalWidth(blocks, setting) + 2 * padding + 0.1) : width,
  )
  // In a width of 300 with gaps of 10, a column of 80 and two without a width leave 200, so those
  // two get 100 each and the columns begin at 0, 90 and 200.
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
