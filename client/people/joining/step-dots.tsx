/*
 * Shows joining progress as four bars, filled where the place is below `step`: step 2 fills places
 * 0 and 1. Screen readers get the same progress as a sentence.
 */
import { mergeClasses } from '../../ui/merge-classes'

/** How far somebody got with the four joining steps. */
export function StepDots({ step }: { step: number }) {
  return (
    <span role="img" aria-label={stepsDoneText(step)} className="flex gap-1">
      {[0, 1, 2, 3].map(place => (
        <span
          key={place}
          className={mergeClasses('h-1.5 w-4 rounded-full bg-line-strong', place < step && 'bg-muted')}
        />
      ))}
    </span>
  )
}

/**
 * Capped because `step` can run past the last of the four: 5 still reads '4 of 4 steps done'.
 */
export const stepsDoneText = (step: number) => `${Math.min(step, 4)} of 4 steps done`
