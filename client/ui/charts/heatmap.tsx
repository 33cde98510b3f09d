/*
 * Draws a grid of shaded cells with a tip for the one pointed at. Mouse, finger and arrow keys all
 * end in `point`, which stores the cell together with the place of its tip, and both the outline
 * and the tip are drawn from that. With onPick the box can take the focus and be worked by keys;
 * without it the map is there to be read. Sizes follow from the measured width, so they are worked
 * out again on each render.
 */
import type { KeyboardEvent, PointerEvent } from 'react'
import { ChartTip } from './chart-tip'
import { shadeColor } from './colors'
import { placeIn, usePlaces, usePointed } from './use-pointed'
import { useWidth } from './use-width'

interface HeatmapProps {
  rows: string[]
  cols: string[]
  /** one list a row */
  values: (number | null | undefined)[][]
  fmtCell?(value: number, row: number, col: number): string
  title?: string
  onPick?(row: number, col: number): void
  legendLow?: string
  legendHigh?: string
  /** how strongly a cell is shaded, from 0 to 1, where its value alone doesn't say */
  rate?(row: number, col: number): number | null | undefined
  labelWidth?: number
}

interface Cell {
  row: number
  col: number
}

const GAP = 2

export function Heatmap({
  rows,
  cols,
  values,
  fmtCell = String,
  title = 'Heatmap',
  onPick,
  legendLow = 'Fewer',
  legendHigh = 'More',
  rate,
  labelWidth = 44,
}: HeatmapProps) {
  const [box, width] = useWidth()
  const { pointed, point, leaving } = usePointed<Cell & { x: number; y: number }>(box)
  const placeAt = usePlaces()

  // A missing row and an empty cell both count as 0, in the shading as well as in the tip.
  const amountIn = ({ row, col }: Cell) => values[row]?.[col] ?? 0
  // The tiny floor avoids 0 / 0 when all cells are empty, yet lets a map of small fractions still
  // reach the darkest shade.
  const top = Math.max(1e-9, ...values.flat().map(value => value ?? 0))
  const colorOf = (cell: Cell) => {
    const value = amountIn(cell)
    // A value of 0 goes through as 0 without asking `rate`, so an empty cell never looks busy.
    // When `rate` gives null or undefined, the value's share of the largest is used.
    return shadeColor(value && (rate?.(cell.row, cell.col) ?? value / top))
  }

  // At a width of 400 with 7 columns this is (400 − 44 − 14) / 7, about 48.9 px. Below 10 px it
  // stops shrinking, and the grid may then run past the box.
  const wide = Math.max(10, (width - labelWidth - GAP * cols.length) / Math.max(1, cols.length))
  // Follows the cell's width within 16 to 26 px: a width of 48.9 gives 26, and one of 10 gives 16.
  const high = Math.round(Math.min(26, Math.max(16, 0.8 * wide)))
  const bottom = rows.length * (high + GAP)
  // Rounded to whole pixels, and a cell's width is taken from where the next one starts. The gaps
  // so stay at exactly 2 px while the cells differ by a pixel, 49 or 48 in the example of 400 px.
  const leftOf = (col: number) => Math.round(labelWidth + col * (wide + GAP))
  const topOf = (row: number) => row * (high + GAP)

  const follow = (cell: Cell) => (event: PointerEvent) => {
    const { x, y } = placeIn(box.current, event)
    // Keeps the tip below both the pointer and the cell's row, so that it doesn't cover the cell
    // being read.
    point({ ...cell, x, y: Math.max(y + 14, topOf(cell.row + 1) + 2) })
  }
  // Without a pointed cell the first arrow just lands on the top left one; from then on each press
  // moves one cell and stops at the edges.
  const step = (event: KeyboardEvent) => {
    const [down, right] = STEPS[event.key] ?? [0, 0]
    if (event.key === 'Enter' && pointed) onPick?.(pointed.row, pointed.col)
    // Other keys leave here before preventDefault, so Tab and the rest keep their usual effect,
    // while the arrows no longer scroll the page.
    if (!down && !right) return
    event.preventDefault()
    const row = Math.min(rows.length - 1, Math.max(0, (pointed?.row ?? 0) + (pointed ? down : 0)))
    const col = Math.min(cols.length - 1, Math.max(0, (pointed?.col ?? 0) + (pointed ? right : 0)))
    // Keys have no pointer position, so the tip is set under the middle of the cell.
    point({ row, col, x: leftOf(col) + wide / 2, y: topOf(row + 1) + 2 })
  }

  return (
    <div>
      <div
        ref={box}
        className="relative rounded-sm"
        {...leaving}
        {...(onPick && { tabIndex: 0, role: 'group', 'aria-label': title, onKeyDown: step })}
      >
        <svg role="img" aria-label={title} className="block w-full overflow-visible" height={bottom + 20}>
          {rows.map((label, row) => (
            <g key={row}>
              <text
                x={labelWidth - 8}
                y={topOf(row) + high / 2}
                dy="0.32em"
                textAnchor="end"
                className="viz-label"
              >
                {label}
              </text>
              {cols.map((_, col) => {
                const cell = { row, col }
                const isPointed = pointed?.row === row && pointed.col === col
                return (
                  <rect
                    key={col}
                    x={leftOf(col)}
                    y={topOf(row)}
                    width={leftOf(col + 1) - GAP - leftOf(col)}
                    height={high}
                    rx={3}
                    fill={colorOf(cell)}
                    stroke={isPointed ? 'var(--viz-ink-2)' : undefined}
                    className={onPick && 'cursor-pointer'}
                    {...placeAt(isPointed, follow(cell), onPick && (() => onPick(row, col)))}
                    onPointerMove={follow(cell)}
                  />
                )
              })}
            </g>
          ))}
          {cols.map(
            (label, col) =>
              (cols.length <= 12 || col % 3 === 0) && (
                <text
                  key={col}
                  x={leftOf(col) + wide / 2}
                  y={bottom + 13}
                  textAnchor="middle"
                  className="viz-label"
                >
                  {label}
                </text>
              ),
          )}
        </svg>
        <ChartTip
          width={width}
          tip={
            pointed && {
              x: pointed.x,
              y: pointed.y + 8,
              title: `${rows[pointed.row]} · ${cols[pointed.col]}`,
              rows: [
                { color: colorOf(pointed), value: fmtCell(amountIn(pointed), pointed.row, pointed.col) },
              ],
            }
          }
        />
      </div>
      <div aria-hidden="true" className="mt-2 flex items-center justify-end gap-0.5 text-2xs text-faint">
        <span className="mr-1">{legendLow}</span>
        {[0, 1, 2, 3, 4, 5, 6].map(shade => (
          <span key={shade} className="size-2.5 rounded-xs" style={{ background: `var(--s${shade})` }} />
        ))}
        <span className="ml-1">{legendHigh}</span>
      </div>
    </div>
  )
}

/**
 * Row change first, then column change, with down and right positive. Keys that aren't listed
 * count as no move.
 */
const STEPS: Record<string, [down: number, right: number]> = {
  ArrowUp: [-1, 0],
  ArrowDown: [1, 0],
  ArrowLeft: [0, -1],
  ArrowRight: [0, 1],
}
