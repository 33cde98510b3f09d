/*
 * Turns cells that share a row into strips that no page break cuts. `drawCell` stacks a cell's
 * strips inside its box; where the highest cell doesn't fit on a page, `cutAt` splits every cell
 * and the lower parts go round again.
 */
import { type BoxMark, type Mark, moved } from './page'
import type { Standing } from './paper'
import { heightOf, type Strip, stacked, strip } from './strip'

/** Content in a part of the width, and the box around it. */
export interface Cell {
  x: number
  width: number
  strips: Strip[]
  padding: { x: number; y: number }
  box?: Pick<BoxMark, 'fill' | 'line' | 'radius'>
  stands?: Standing
}

export const cellHeight = ({ strips, padding }: Cell) => heightOf(strips) + 2 * padding.y

/** Cells as one strip; as several where they are higher than a page. */
export function sideBySide(cells: Cell[], tallest: number): Strip[] {
  const height = Math.max(0, ...cells.map(cellHeight))
  if (height <= tallest)
    return [
      strip(
        height,
        cells.flatMap(cell => drawCell(cell, height)),
      ),
    ]
  // Each round takes at least one strip from every cell that has any, so less is left for the
  // next. A cell that has run out still draws its box, as high as the others.
  const parts = cells.map(cell => cutAt(cell, tallest))
  const upper = parts.map(([upper]) => upper)
  const upperHeight = Math.max(...upper.map(cellHeight))
  return [
    strip(
      upperHeight,
      upper.flatMap(cell => drawCell(cell, upperHeight)),
    ),
    ...sideBySide(
      parts.map(([, lower]) => lower),
      tallest,
    ),
  ]
}

export function drawCell({ x, width, strips, padding, box, stands = 'top' }: Cell, height: number): Mark[] {
  // Of 100 points, 60 of strips and 5 of padding above and below leave 30, so 'middle' moves the
  // content down by 15.
  const left = height - heightOf(strips) - 2 * padding.y
  const down = stands === 'bottom' ? left : stands === 'middle' ? left / 2 : 0
  return [
    ...(box ? [{ kind: 'box' as const, x, y: 0, width, height, ...box }] : []),
    ...moved(stacked(strips), x + padding.x, padding.y + down),
  ]
}

/** At least the first strip stays above the cut. */
export function cutAt(cell: Cell, height: number): [upper: Cell, lower: Cell] {
  const { strips, padding } = cell
  // Both parts keep their padding, so it counts in full here.
  let filled = 2 * padding.y
  let count = 0
  for (const { height: own, above } of strips) {
    filled += own + (count ? above : 0)
    if (count && filled > height + 0.01) break
    count++
  }
  return [
    { ...cell, strips: strips.slice(0, count) },
    { ...cell, strips: strips.slice(count) },
  ]
}
