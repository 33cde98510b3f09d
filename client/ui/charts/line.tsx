export type Point = readonly [x: number, y: number]

/** "x y" pairs for a path, to a tenth of a px. */
export const pathOf = (points: readonly Point[]) =>
  points.map(([x, y]) => `${Number(x.toFixed(1))} ${Number(y.toFixed(1))}`).join('L')

interface LineProps {
  points: readonly Point[]
  color: string
  width?: number
}

export function Line({ points, color, width = 2 }: LineProps) {
  if (!points.length) return null
  return (
    <path
      d={`M${pathOf(points)}`}
      fill="none"
      stroke={color}
      strokeWidth={width}
      strokeLinejoin="round"
      strokeLinecap="round"
    />
  )
}

interface DotProps {
  at?: Point
  color: string
  radius?: number
  /** keeps it apart from what it lies on */
  halo?: number
}

export function Dot({ at, color, radius = 4, halo = 2 }: DotProps) {
  if (!at) return null
  return (
    <circle cx={at[0]} cy={at[1]} r={radius} fill={color} stroke="var(--viz-surface)" strokeWidth={halo} />
  )
}
