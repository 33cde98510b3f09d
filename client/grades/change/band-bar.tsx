/*
 * Draws the new level's band as a stretch of a line, with a dot for the pay now and another for
 * the new pay. The draft gives the band and the present pay, the pay gives the new amount, and
 * both are read on the band's own basis. The scale is fitted to these figures, so a pay outside
 * the band still lands on the line.
 */
import type { GradeChangeDraft, GradePay } from '../../../model/grades/grade-change'
import { bandPosition } from '../../../model/grades/levels'
import { mergeClasses } from '../../ui/merge-classes'
import { gradeTaka } from '../parts/amounts'
import { BAND_DOT, BAND_LABELS, levelGradient } from '../parts/grade-colours'
import { levelRankIn } from './from-and-to'

/** The pay now and the new one against the new level's band. */
export function BandBar({ draft, pay }: { draft: GradeChangeDraft; pay: GradePay }) {
  const { from, to } = draft
  const basis = to?.band.basis === 'basic' ? 'basic' : 'gross'
  // Both amounts follow one basis: for a band on basic, basic pay is set against basic pay.
  const [amount, now] = [pay[basis], from[basis]]
  if (!to || amount === null) return null
  const { min, max } = to.band
  // A scale needs two ends, so a band that is open on one side draws nothing.
  if (min === null || max === null || max <= min) return null

  // Without a recorded pay the new amount stands in, which leaves the lowest and highest as they
  // are.
  const amounts = [min, max, amount, now ?? amount]
  const [low, high] = [Math.min(...amounts), Math.max(...amounts)]
  const margin = (high - low) * 0.08 || 1
  // For a band of 35,000 to 50,000, a pay now of 30,000 and a new one of 36,000, the margin is
  // 1,600 and the new pay sits at 7,600 / 23,200, about 33%.
  const at = (value: number) => `${((value - low + margin) / (high - low + 2 * margin)) * 100}%`
  const position = bandPosition(amount, min, max) ?? 'in'
  const MARKER = '-translate-x-1/2 absolute top-1/2 size-3 -translate-y-1/2 rounded-full border-2'
  return (
    <div
      role="img"
      aria-label={`New pay ${gradeTaka(amount)}: ${BAND_LABELS[position].toLowerCase()} ${gradeTaka(min)} to ${gradeTaka(max)}`}
    >
      <div className="relative h-5">
        <span className="absolute inset-x-0 top-1/2 h-px bg-line-strong" />
        <span
          className="absolute inset-y-1 rounded-full"
          style={{
            left: at(min),
            right: `calc(100% - ${at(max)})`,
            background: levelGradient(levelRankIn(draft, to.level)?.tone ?? 0, to.rank, to.of),
          }}
        />
        {now !== null && (
          <span
            title={`Now ${gradeTaka(now)}`}
            className={mergeClasses(MARKER, 'border-foreground bg-card')}
            style={{ left: at(now) }}
          />
        )}
        <span
          title={`New ${gradeTaka(amount)}`}
          className={mergeClasses(MARKER, 'border-card ring-1 ring-foreground', BAND_DOT[position])}
          style={{ left: at(amount) }}
        />
      </div>
      <p className="num mt-1 flex justify-between gap-2 text-muted text-xs">
        <span>{gradeTaka(min)}</span>
        <span>
          {to.level} band{basis === 'basic' && ' on basic'}
        </span>
        <span>{gradeTaka(max)}</span>
      </p>
    </div>
  )
}
