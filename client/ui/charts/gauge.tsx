/*
 * Draws a percentage as a half ring with the number under it and, if wanted, a mark for a target.
 * The track and the value share one path, and a dash as long as the value's part covers the track
 * from the left. The dash starts at 0 and grows by a transition once useFirstFrame reports true.
 */
import { ChartNumber } from './chart-number'
import { useFirstFrame } from './use-first-frame'

interface GaugeProps {
  /** per cent */
  value?: number
  label?: string
  sub?: string
  color?: string
  /** per cent */
  target?: number
  size?: number
}

export function Gauge({ value = 0, label, sub, color = 'var(--c1)', target, size = 168 }: GaugeProps) {
  const hasGrown = useFirstFrame()
  // Values outside the scale are held at its ends, so 130 draws a full arc and reads 100%.
  const shown = Math.min(100, Math.max(0, value))
  // Rounded for the words alone; the arc keeps the fraction, so 0.4 reads 0% but still draws a
  // trace.
  const percent = Math.round(shown)
  const band = 0.1 * size
  // The target mark is drawn upright at the top and turned about this point: 50 stays upright, and
  // 75 turns by (0.75 − 0.5) × 180 = 45° to the right.
  const middle = size / 2
  const radius = (size - band) / 2
  // Length of the half ring. At size 168 the radius is 75.6 and this is about 237.5, so 40% gives
  // a dash of 95. The space after it is twice this length, so no second dash appears.
  const half = Math.PI * radius
  const arc = {
    d: `M${band / 2} ${middle}A${radius} ${radius} 0 0 1 ${size - band / 2} ${middle}`,
    fill: 'none',
    strokeWidth: band,
    strokeLinecap: 'round' as const,
  }
  return (
    <div className="text-center" style={{ width: size }}>
      <svg
        role="img"
        aria-label={`${label ?? 'Rate'} ${percent}%`}
        width={size}
        height={middle + band / 2}
        className="block"
      >
        <path {...arc} stroke="hsl(var(--chart-track))" />
        {shown > 0 && (
          <path
            {...arc}
            stroke={color}
            strokeDasharray={`${hasGrown ? (shown / 100) * half : 0} ${2 * half}`}
            className="transition-[stroke-dasharray] duration-700 ease-out"
          />
        )}
        {target !== undefined && (
          <line
            x1={middle}
            x2={middle}
            y1={middle - radius}
            y2={middle - radius + band}
            stroke="var(--viz-ink)"
            strokeWidth={2}
            opacity={0.5}
            transform={`rotate(${(target / 100 - 0.5) * 180} ${middle} ${middle})`}
          />
        )}
      </svg>
      <div className="-mt-9">
        <p className="font-semibold text-2xl">
          <ChartNumber value={`${percent}%`} />
        </p>
        {label && <p className="text-compact text-muted">{label}</p>}
        {sub && <p className="text-muted text-xs">{sub}</p>}
      </div>
    </div>
  )
}
