/*
 * Draws one level's pay as a bar placed by percentages of a given scale, with the amounts written
 * above it. The result of `rangeOf` decides the shape: without a lower end a dashed box holds the
 * caller's words, and without an upper end the bar fades out to the right. Positions all go
 * through `at`, so the bars of two levels compare only when both get the same scale.
 */
import type { GradeLevel } from '../../../model/grades/framework'
import { legalMinimum, rangeOf } from '../../../model/grades/levels'
import { compactTaka, gradeTaka } from '../parts/amounts'
import { gradeColour, gradeInk, levelGradient, levelStrength } from '../parts/grade-colours'

/**
 * `to` must be above `from`, since positions are divided by their difference.
 */
export interface PayScale {
  from: number
  to: number
}

interface LevelBandProps {
  level: GradeLevel
  scale: PayScale | undefined
  /**
   * `rank` counts from 1 at the most junior level and `of` is the number of levels in the track;
   * together they set how strong the colour is.
   */
  place: { tone: number; rank: number; of: number }
  /** said where no band is set or shown */
  nothing: string
}

/** A level's pay on the scale of its track. */
export function LevelBand({ level, scale, place: { tone, rank, of }, nothing }: LevelBandProps) {
  const { min, max } = rangeOf(level.pay)
  // Asked for on the level's own basis, so the diamond and the bar speak of the same kind of
  // amount.
  const minimum = legalMinimum(level, level.pay.basis)
  // On a scale from 20,000 to 60,000, an amount of 30,000 stands at 10,000 / 40,000, which is 25%.
  const at = (amount: number) => (scale ? `${((amount - scale.from) / (scale.to - scale.from)) * 100}%` : '0')
  const diamond = (bottom: string) =>
    minimum !== null &&
    scale && (
      <span
        title={`Legal minimum ${gradeTaka(minimum)}`}
        className={`-translate-x-1/2 absolute size-2 rotate-45 bg-foreground ring-1 ring-card ${bottom}`}
        style={{ left: at(minimum) }}
      />
    )
  // A legal minimum can be known where no band is set, so the dashed box carries the diamond too.
  if (min === null)
    return (
      <span className="relative block">
        <span className="block text-balance rounded-md border border-line-strong border-dashed px-3 py-1.5 text-center text-faint text-xs">
          {nothing}
        </span>
        {diamond('-bottom-1')}
      </span>
    )
  // `max` may still be null from here on, so the bar and the midpoint tick each test it. The dots
  // leave out the first and last step: five steps give three dots.
  const { mid, steps } = level.pay
  return (
    <span className="relative block h-9">
      <span
        className="num absolute top-0 whitespace-nowrap text-muted text-xs"
        // an amount far to the right is read from its end
        style={
          scale && min > (scale.from + scale.to) / 2
            ? { right: `calc(100% - ${at(max ?? min)})` }
            : { left: at(min) }
        }
      >
        {bandText(min, max)}
      </span>
      <span
        className="absolute bottom-0.5 h-3 min-w-1.5 rounded-full"
        style={
          max === null
            ? {
                left: at(min),
                width: '18%',
                background: `linear-gradient(to right, ${gradeColour(tone, levelStrength(rank, of))}, transparent)`,
              }
            : {
                left: at(min),
                width: `calc(${at(max)} - ${at(min)})`,
                background: levelGradient(tone, rank, of),
              }
        }
      />
      {steps.slice(1, -1).map((amount, step) => (
        <span
          key={step}
          className="-translate-x-1/2 absolute bottom-1.5 size-1 rounded-full"
          style={{ left: at(amount), background: gradeInk(tone) }}
        />
      ))}
      {mid !== null && max !== null && (
        <span
          className="absolute bottom-0 h-4 w-0.5 rounded-full"
          style={{ left: at(mid), background: gradeInk(tone) }}
        />
      )}
      {diamond('bottom-1')}
    </span>
  )
}

/**
 * 35,400 and 50,000 read "৳35k to ৳50k", as compact amounts are rounded. Equal ends are written
 * once, and an open top gives the lower end in full after "from".
 */
function bandText(min: number, max: number | null) {
  if (max === null) return `from ${gradeTaka(min)}`
  return min === max ? compactTaka(min) : `${compactTaka(min)} to ${compactTaka(max)}`
}
