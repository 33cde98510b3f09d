/*
 * Draws a row of numbers as a smooth line with a fading area below and a dot on the last value.
 * The values become points in a fixed drawing box, the points become one path, and the area reuses
 * that path closed along the bottom edge. The box is stretched to the space there is, so the dot
 * is placed in percent outside the drawing and stays round.
 */
import { useId } from 'react'

const WIDTH = 320
const HEIGHT = 72

export function PaceSparkline({ values }: { values: number[] }) {
  // An id of its own for each sparkline, so that two on a page don't refer to the same gradient.
  const gradient = useId()
  const points = pointsOf(values)
  const [x, y] = points.at(-1) ?? [0, 0]
  const line = lineThrough(points)
  return (
    <div className="relative my-2 h-26">
      <svg
        aria-hidden="true"
        viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
        preserveAspectRatio="none"
        className="size-full overflow-visible"
      >
        <linearGradient id={gradient} x1="0" x2="0" y1="0" y2="1">
          <stop offset="0" stopColor="var(--violet)" stopOpacity="0.28" />
          <stop offset="1" stopColor="var(--violet)" stopOpacity="0" />
        </linearGradient>
        <path d={`${line} L${WIDTH} ${HEIGHT} L0 ${HEIGHT} Z`} fill={`url(#${gradient})`} />
        <path
          d={line}
          fill="none"
          stroke="var(--violet)"
          strokeWidth="1.75"
          strokeLinecap="round"
          vectorEffect="non-scaling-stroke"
        />
      </svg>
      {/* apart from the drawing, which is stretched */}
      <span
        className="absolute size-[7px] -translate-x-1/2 -translate-y-1/2 rounded-full bg-violet ring-2 ring-card"
        style={{ left: `${(x / WIDTH) * 100}%`, top: `${(y / HEIGHT) * 100}%` }}
      />
    </div>
  )
}

/**
 * Spreads the values evenly over the width and scales them to the highest, which lies at y 8,
 * while zero lies at y 66. For example, [0, 5, 10] gives the points (0, 66), (160, 37) and (320,
 * 8).
 */
function pointsOf(values: number[]): [x: number, y: number][] {
  // At least 1, so that a span of zeros is a flat line at the bottom and not a division by zero.
  const most = Math.max(1, ...values)
  // At least 1 for the same reason: a single value would otherwise divide 0 by 0.
  const last = Math.max(1, values.length - 1)
  return values.map((value, index) => [(index / last) * WIDTH, 66 - (value / most) * 58])
}

/**
 * Joins the points with curves whose two control points lie halfway across, one at each end's
 * height. The line is therefore level at every point and doesn't swing past a value. From (0, 66)
 * to (160, 37) it writes 'C80.0 66.0 80.0 37.0 160.0 37.0'.
 */
function lineThrough(points: [x: number, y: number][]) {
  const at = (x: number, y: number) => `${x.toFixed(1)} ${y.toFixed(1)}`
  return points
    .map(([x, y], index) => {
      // The first point has none before it and starts the path with a move.
      const before = points[index - 1]
      if (!before) return `M${at(x, y)}`
      const middle = (before[0] + x) / 2
      return `C${at(middle, before[1])} ${at(middle, y)} ${at(x, y)}`
    })
    .join(' ')
}
