/*
 * Draws a level's pay band as a bar on a scale shared with the other levels of its track. Amounts
 * become percentages of the width, so the bars need no measuring, and the open level is painted
 * last, over the pale others.
 */
import type { GradeFrameworkData, GradeLevel } from '../../../model/grades/framework'
import { gradeTaka } from '../parts/amounts'
import { gradeInk, levelGradient } from '../parts/grade-colours'
import type { OpenLevel } from './open-level'

interface LevelBandBarProps {
  level: GradeLevel
  opened: OpenLevel
  framework: GradeFrameworkData
}

/** The level's band among those of its track. */
export function LevelBandBar({ level, opened: { track, index }, framework }: LevelBandBarProps) {
  const { min, mid, max } = level.pay
  // Without both ends, or with no width between them, there is no bar to draw.
  if (min === null || max === null || max <= min) return null
  // The saved copy of the open level is dropped by its place, since `level` may carry unsaved pay
  // or another code.
  const others = track.levels.filter((_, at) => at !== index)
  const ends = [level, ...others]
    .flatMap(({ pay }) => [pay.min, pay.max])
    .filter(amount => amount !== null && amount > 0) as number[]
  const [lowest, highest] = [Math.min(...ends), Math.max(...ends)]
  // Air of 4 percent at each side, or 1 where all ends are equal and the division below would be
  // by zero. Ends of 20000 and 70000 give 2000, so they sit at about 3.7 and 96.3 percent.
  const margin = (highest - lowest) * 0.04 || 1
  const at = (amount: number) => `${((amount - lowest + margin) / (highest - lowest + 2 * margin)) * 100}%`
  // `right` is measured from the other edge, hence the subtraction.
  const span = (from: number, to: number) => ({ left: at(from), right: `calc(100% - ${at(to)})` })
  // Without a set midpoint, halfway is taken: 30000 and 45000 give 37500.
  const middle = mid ?? Math.round((min + max) / 2)
  const tone = framework.tracks.findIndex(({ key }) => key === track.key)
  return (
    <div role="img" aria-label={`Band ${gradeTaka(min)} to ${gradeTaka(max)}, midpoint ${gradeTaka(middle)}`}>
      <div className="relative h-6">
        <span className="absolute inset-x-0 top-1/2 h-px bg-line-strong" />
        {others.map(
          ({ code, pay }) =>
            pay.min !== null &&
            pay.max !== null && (
              <span
                key={code}
                title={code}
                className="absolute inset-y-2 rounded-full bg-foreground/10"
                style={span(pay.min, pay.max)}
              />
            ),
        )}
        <span
          className="absolute inset-y-1 rounded-full"
          style={{
            ...span(min, max),
            background: levelGradient(tone, index + 1, Math.max(track.levels.length, index + 1)),
          }}
        />
        <span
          className="absolute inset-y-0.5 w-0.5 rounded-full"
          style={{ left: at(middle), background: gradeInk(tone) }}
        />
      </div>
      <p className="num mt-1 flex justify-between text-muted text-xs">
        <span>
          {track.name} from {gradeTaka(lowest)}
        </span>
        <span>to {gradeTaka(highest)}</span>
      </p>
    </div>
  )
}
