/*
 * Draws a percentage as a bar or as a ring, each of them one image with a name for screen readers.
 * `value` goes into the shape and the words just as it comes, so callers pass it rounded and
 * between 0 and 100.
 */
import { mergeClasses } from './merge-classes'

interface ProgressBarProps {
  /** per cent */
  value: number
  tone?: 'violet' | 'good'
  showValue?: boolean
  className?: string
}

export function ProgressBar({ value, tone = 'violet', showValue = false, className }: ProgressBarProps) {
  return (
    <span className={mergeClasses('flex items-center gap-2', className)}>
      <span
        role="img"
        aria-label={`${value}%`}
        className="h-1.5 grow overflow-hidden rounded-full bg-[hsl(var(--chart-track))]"
      >
        <span
          className={mergeClasses(
            'block h-full rounded-full transition-[width] duration-300',
            tone === 'good' ? 'bg-good' : 'bg-(--c1)',
          )}
          style={{ width: `${value}%` }}
        />
      </span>
      {showValue && <span className="num w-9 text-right text-muted text-xs">{value}%</span>}
    </span>
  )
}

interface ProgressRingProps {
  value: number
  size?: number
  stroke?: number
  /**
   * Takes the place of the percentage as the accessible name; the figure in the middle stays.
   */
  label?: string
  color?: string
}

export function ProgressRing({
  value,
  size = 44,
  stroke = 4,
  label,
  color = 'var(--c1)',
}: ProgressRingProps) {
  // Half of a stroke lies outside its radius, so this keeps the ring within the box: 44 and 4 give
  // 20.
  const radius = (size - stroke) / 2
  // The filled part is a dash cut from this length: at the default size it is about 125.7, so 25
  // per cent draws about 31.4.
  const length = 2 * Math.PI * radius
  const circle = { cx: size / 2, cy: size / 2, r: radius, fill: 'none', strokeWidth: stroke }
  // At 0 the coloured circle is left out, as its round caps could still show as a dot. The turn by
  // -90 degrees makes it start at the top instead of the right.
  return (
    <svg width={size} height={size} role="img" aria-label={label ?? `${value}%`} className="shrink-0">
      <circle {...circle} stroke="hsl(var(--chart-track))" />
      {value > 0 && (
        <circle
          {...circle}
          stroke={color}
          strokeLinecap="round"
          strokeDasharray={`${(length * value) / 100} ${length}`}
          transform={`rotate(-90 ${size / 2} ${size / 2})`}
        />
      )}
      <text
        x="50%"
        y="50%"
        dy="0.35em"
        textAnchor="middle"
        fontSize={size * 0.27}
        fontWeight={600}
        className="num fill-current"
      >
        {value}%
      </text>
    </svg>
  )
}
