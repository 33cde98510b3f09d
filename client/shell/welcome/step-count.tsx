/*
 * Shows how far somebody is in the choices of the welcome, as words and as a bar; with fewer than
 * two choices neither shows. The position is the index in `stages`, used as it is, so the words
 * start at 1 only if another stage comes before the first choice.
 */
import type { WelcomeFlow } from './use-welcome'

/** "2 of 3", above the heading of a choice. */
export const StepCount = ({ flow: { choicesToMake, stages, stage } }: { flow: WelcomeFlow }) =>
  choicesToMake.length > 1 && (
    <p className="num mb-2 text-compact text-muted">
      {stages.indexOf(stage)} of {choicesToMake.length}
    </p>
  )

/** How many of the choices are made, at the top of the screen. */
export function ChoicesBar({ flow: { choicesToMake, stages, stage } }: { flow: WelcomeFlow }) {
  const count = choicesToMake.length
  if (count < 2) return null
  const now = stages.indexOf(stage)
  // A stage after the last choice could count past the end; the cap keeps the value within
  // `aria-valuemax`.
  const answered = Math.min(now, count)
  return (
    <div
      role="progressbar"
      aria-label={`${answered} of ${count} answered`}
      aria-valuemin={0}
      aria-valuemax={count}
      aria-valuenow={answered}
      className="flex gap-1.5 max-sm:hidden"
    >
      {choicesToMake.map(choice => {
        const place = stages.indexOf(choice)
        // At the second of three choices the bars are full, half and empty.
        const share = place < now ? 'w-full' : place === now ? 'w-1/2' : 'w-0'
        return (
          <span key={choice} className="h-1 w-12 overflow-clip rounded-full bg-line-strong">
            <span className={`block h-full bg-violet transition-[width] duration-300 ${share}`} />
          </span>
        )
      })}
    </div>
  )
}
