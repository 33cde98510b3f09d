/*
 * Draws a score as a bar with its number, coloured by how it stands to the pass mark. The score is
 * rounded and clamped once, and the width, the number and the colour all use that result.
 */
import { clamp } from '../../../model/numbers'
import { seriesColor, statusColor } from '../../ui/charts/colors'

interface ScoreBarProps {
  value?: number | null
  /** per cent */
  pass?: number
  label?: string
}

/** A score of a hundred as a bar, against the pass mark where there is one. */
export function ScoreBar({ value, pass, label }: ScoreBarProps) {
  // Catches null and undefined but not 0, which is a real score and gets an empty bar.
  if (value == null) return <span className="text-faint">–</span>
  // Rounding comes before the comparison with the pass mark: 69.6 against 70 shows as 70 and
  // counts as passed.
  const score = clamp(Math.round(value), 0, 100)
  return (
    <span title={label} className="flex items-center gap-2">
      <span className="viz-track relative h-1.5 min-w-10 flex-1 overflow-clip rounded-full">
        <span
          className="vkx-grow-x block h-full rounded-full"
          style={{ width: `${score}%`, background: colorOf(score, pass) }}
        />
        {pass !== undefined && (
          <span className="absolute inset-y-0 w-px bg-ink" style={{ left: `${pass}%` }} aria-hidden="true" />
        )}
      </span>
      <span className="num text-compact">{score}</span>
    </span>
  )
}

const NEARLY = 10

/**
 * With a pass mark of 70, scores from 70 are good, 60 to 69 a warning and anything lower critical.
 * Without a mark there is nothing to judge by, so the bar takes a plain series colour.
 */
function colorOf(score: number, pass?: number) {
  if (pass === undefined) return seriesColor(0)
  if (score >= pass) return statusColor('good')
  return statusColor(score >= pass - NEARLY ? 'warn' : 'critical')
}
