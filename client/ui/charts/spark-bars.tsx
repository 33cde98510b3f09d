/*
 * Draws the latest values as small bars on a common base, the newest at full strength and the
 * earlier ones faded.
 */
import { mergeClasses } from '../merge-classes'

interface SparkBarsProps {
  values: number[]
  color?: string
  height?: number
  /** how many of the latest are drawn */
  last?: number
  className?: string
}

export function SparkBars({
  values,
  color = 'var(--c1)',
  height = 34,
  last = 14,
  className,
}: SparkBarsProps) {
  const latest = values.slice(-last)
  // With at least 1 as the top, values of 50 and 100 give heights of 50% and 100%, while a 0 among
  // them keeps a stub of 8%.
  const top = Math.max(1, ...latest)
  // Covers an empty list too.
  if (!latest.some(value => value > 0)) return null
  return (
    <span
      aria-hidden="true"
      className={mergeClasses('flex items-end gap-[3px]', className)}
      style={{ height }}
    >
      {latest.map((value, index) => (
        <span
          key={index}
          className="w-1.5 rounded-xs transition-[height] duration-500"
          style={{
            height: `${Math.max(8, (value / top) * 100)}%`,
            background: color,
            opacity: index === latest.length - 1 ? 1 : 0.38,
          }}
        />
      ))}
    </span>
  )
}
