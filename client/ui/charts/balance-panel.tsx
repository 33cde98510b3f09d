/*
 * Draws one balance as a line in a small SVG of its own, set under a column chart. The width,
 * `columnAt` and the pointed index come from that chart through `ColumnsBelow`, so each point
 * stands on the centre of its column. Pointer moves over this panel go back through `point`, which
 * lets both drawings mark the same period. Only the vertical scale is the panel's own.
 */
import type { NumberFormat } from '../../../model/numbers'
import type { ColumnsBelow } from './column-chart'
import { Dot, Line, type Point } from './line'
import { levelOn } from './scale'
import { placeIn } from './use-pointed'

export interface BalanceSeries {
  name: string
  /** one for each period */
  values: number[]
  height?: number
}

interface BalancePanelProps extends BalanceSeries, ColumnsBelow {
  format: NumberFormat
}

/** A balance under the flows that made it, point below column. */
export function BalancePanel({
  name,
  values,
  height = 64,
  format,
  width,
  columnAt,
  pointed,
  point,
}: BalancePanelProps) {
  // Zero is counted among the values, so it lies within the scale even when every balance is far
  // above it. `lo` drops below 0 only with a negative balance, and that alone draws the dashed
  // zero line.
  const lo = Math.min(0, ...values)
  const levelOf = levelOn({ lo, hi: Math.max(0, ...values) }, height - 16, 10)
  const points = values.map((value, index): Point => [columnAt(index).center, levelOf(value)])
  // `values` must hold at least one number, as both ends are read below without a check. With a
  // single one, first and last are the same point.
  const [first, last] = [points[0] as Point, points.at(-1) as Point]
  const [firstText, lastText] = [values[0], values.at(-1)].map(value => format(value as number))
  const { center, slot } = columnAt(0)
  // The left edge of the first slot, where the plot begins.
  const left = center - slot / 2

  return (
    <svg
      role="img"
      aria-label={`${name}, its own scale: ${firstText} to ${lastText}`}
      data-panel="balance"
      height={height}
      className="mt-2 block w-full touch-pan-y overflow-visible"
      onPointerMove={event => {
        const { x } = placeIn(event.currentTarget, event)
        // With `left` 34 and a slot of 50, x = 140 gives floor(106 / 50) = 2. The clamp gives the
        // first period to the room left of the plot and the last one to whatever lies beyond it.
        point(Math.max(0, Math.min(values.length - 1, Math.floor((x - left) / slot))))
      }}
    >
      <rect width={width} height={height} fill="transparent" />
      {lo < 0 && (
        <line
          x1={left}
          x2={width}
          y1={levelOf(0)}
          y2={levelOf(0)}
          stroke="var(--viz-axis)"
          strokeDasharray="3 3"
        />
      )}
      <Line points={points} color="var(--viz-ink)" width={1.75} />
      <Dot at={first} color="var(--viz-ink)" radius={2.5} halo={0} />
      <Dot at={last} color="var(--viz-ink)" radius={3.5} halo={1.5} />
      {pointed !== undefined && <Dot at={points[pointed]} color="var(--viz-ink)" radius={3.5} halo={1.5} />}
      <text x={left} y={10} className="viz-label viz-over" style={{ fill: 'var(--viz-ink-2)' }}>
        {name}
      </text>
      <text x={first[0] - 8} y={first[1]} dy="0.32em" textAnchor="end" className="viz-label">
        {firstText}
      </text>
      <text
        x={last[0]}
        y={last[1] - 9}
        textAnchor="end"
        className="viz-label viz-over"
        style={{ fontWeight: 600, fill: 'var(--viz-ink)' }}
      >
        {lastText}
      </text>
    </svg>
  )
}
