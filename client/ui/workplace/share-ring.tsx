interface ShareRingProps {
  /** from 0 to 1 */
  value: number
  isDone: boolean
  size?: number
}

const STROKE = 3

/** How much of a list is done; what stands beside it says it in words. */
export function ShareRing({ value, isDone, size = 24 }: ShareRingProps) {
  const radius = size / 2 - STROKE
  const length = 2 * Math.PI * radius
  const circle = { cx: size / 2, cy: size / 2, r: radius, fill: 'none', strokeWidth: STROKE }
  return (
    <svg width={size} height={size} aria-hidden="true" className="-rotate-90 shrink-0">
      <circle {...circle} stroke="var(--line-strong)" />
      <circle
        {...circle}
        strokeLinecap={value ? 'round' : 'butt'}
        strokeDasharray={`${length * value} ${length}`}
        stroke={isDone ? 'var(--st-good)' : 'var(--violet)'}
        className="transition-[stroke-dasharray] duration-500"
      />
    </svg>
  )
}
