/*
 * Draws a horizontal track filled in proportion to a value against a maximum, with an optional
 * label row above it and an optional mark for a target. One clamped share sets the width of the
 * fill, while the meter role reports the value and the maximum as they were given.
 */
import type { ReactNode } from 'react'
import { type StatusTone, statusColor } from './colors'

interface MeterProps {
  value: number
  max?: number
  /**
   * A target of 0 draws no mark, nor does a max of 0. One above max sits at the right end.
   */
  target?: number
  label?: ReactNode
  valueText?: ReactNode
  tone?: StatusTone | 'accent'
  className?: string
}

/** How far something has come, and where it should be. */
export function Meter({ value, max = 0, target, label, valueText, tone = 'accent', className }: MeterProps) {
  // A max of 0, which is also the default, gives an empty bar and avoids a division by zero.
  // Otherwise the share stays within 0 to 1, so 150 of 100 fills the track and -5 leaves it empty.
  const share = max ? Math.min(1, Math.max(0, value / max)) : 0
  return (
    <div className={className}>
      {(label || valueText) && (
        <div className="mb-1.5 flex items-baseline justify-between gap-3 text-compact">
          <span className="min-w-0 text-muted">{label}</span>
          <b className="num shrink-0 font-semibold">{valueText}</b>
        </div>
      )}
      <div
        role="meter"
        aria-valuemin={0}
        aria-valuemax={max}
        aria-valuenow={value}
        aria-valuetext={typeof valueText === 'string' ? valueText : undefined}
        aria-label={typeof label === 'string' ? label : undefined}
        className="viz-track relative h-2 rounded-full"
      >
        <div
          className="vkx-grow-x h-full rounded-full"
          style={{
            width: `${share * 100}%`,
            background: tone === 'accent' ? 'var(--c1)' : statusColor(tone),
          }}
        />
        {max > 0 && Boolean(target) && (
          <span
            title="Target"
            className="absolute -top-1 h-4 w-0.5 -translate-x-1/2 rounded-full bg-foreground/70"
            style={{ left: `${Math.min(1, (target as number) / max) * 100}%` }}
          />
        )}
      </div>
    </div>
  )
}
