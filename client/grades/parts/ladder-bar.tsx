/*
 * Draws one segment for each level of a track and colours those up to the given rank, each
 * stronger than the one before.
 */
import { mergeClasses } from '../../ui/merge-classes'
import { gradeColour, levelStrength } from './grade-colours'

interface LadderBarProps {
  /**
   * Counted from 1: rank 2 of 4 colours the first two segments, and 0 colours none.
   */
  rank: number
  of: number
  tone: number
  className?: string
}

/** How far up their track somebody is. */
export const LadderBar = ({ rank, of, tone, className }: LadderBarProps) => (
  <div aria-hidden="true" className={mergeClasses('flex gap-[3px]', className)}>
    {Array.from({ length: of }, (_, step) => (
      <span
        key={step}
        className="h-1 grow rounded-full bg-foreground/10"
        style={
          step < rank
            ? { background: gradeColour(tone, Math.min(1, levelStrength(step + 1, of) + 0.2)) }
            : undefined
        }
      />
    ))}
  </div>
)
