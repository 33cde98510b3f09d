import { Dot, Line, type Point } from './line'

/** Where a figure comes from, without an axis; in a row it gives way to the figure. */
export function Sparkline({
  values,
  width = 88,
  height = 28,
}: {
  values: number[]
  width?: number
  height?: number
}) {
  const lowest = Math.min(...values)
  const range = Math.max(...values) - lowest || 1
  const points = values.map(
    (value, index): Point => [
      3 + (index / (values.length - 1)) * (width - 6),
      3 + (1 - (value - lowest) / range) * (height - 6),
    ],
  )
  return (
    <svg
      aria-hidden="true"
      viewBox={`0 0 ${width} ${height}`}
      preserveAspectRatio="xMaxYMid"
      height={height}
      className="min-w-11 grow basis-11 overflow-visible"
      style={{ maxWidth: width }}
    >
      <Line points={points} color="var(--viz-axis)" width={1.5} />
      <Dot at={points.at(-1)} color="var(--c1)" radius={3} halo={1.5} />
    </svg>
  )
}
