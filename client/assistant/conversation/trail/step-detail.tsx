/*
 * Draws the unfolded details of one step: its name and time, the arguments it ran with, its
 * outcome and the name of its action. `outcomeOf` puts the state into words, and `stepTime`
 * shortens the milliseconds.
 */
import { CornerDownRight } from 'lucide-react'
import { useFoldedList } from '../../../ui/use-folded-list'
import { PairList } from '../pair-list'
import type { ShownStep } from './shown-steps'

/**
 * How many arguments show before the rest is folded: with 8 of them, the link reads "3 more".
 */
const FIRST = 5

/** What a step ran with, and what came of it. */
export function StepDetail({ step }: { step: ShownStep }) {
  const { state, title, label, args = [], action, kind, ms } = step
  const { shown, link } = useFoldedList(args, FIRST, `${args.length - FIRST} more`)
  return (
    <div className="space-y-2 rounded-md bg-surface px-3 py-2.5 text-compact">
      <p className="flex items-baseline gap-3">
        <span className="wrap-anywhere min-w-0 grow font-medium">{title || label}</span>
        {ms !== undefined && <span className="num shrink-0 text-faint text-xs">{stepTime(ms)}</span>}
      </p>
      {shown.length > 0 && <PairList pairs={shown} />}
      {link && <p>{link}</p>}
      <p className="flex gap-1.5 text-muted">
        <CornerDownRight aria-hidden="true" className="mt-0.5 size-3.5 shrink-0 text-faint" />
        <span className={`wrap-anywhere min-w-0 ${state === 'fail' ? 'text-bad' : ''}`}>
          {outcomeOf(step)}
        </span>
      </p>
      {action && kind !== 'open' && kind !== 'find' && (
        <p className="wrap-anywhere font-mono text-2xs text-faint">{action}</p>
      )}
    </div>
  )
}

/**
 * A state without a line of its own, such as `done`, falls through to the end, where result and
 * detail are joined and an empty detail leaves no stray dot.
 */
function outcomeOf({ state, result, detail }: ShownStep) {
  if (state === 'run') return 'Working…'
  if (state === 'wait') return 'Waiting for your yes on the card below'
  if (state === 'retry') return `Vexo corrected this itself. ${detail ?? ''}`
  // An empty detail falls back to the general words too, which `??` would not do.
  if (state === 'fail') return detail || "Didn't work"
  if (state === 'stop') return 'Stopped before it was over'
  if (state === 'declined') return 'You said no'
  return [result || 'Done', detail].filter(Boolean).join(' · ')
}

/** "999ms", "2.3s", "12s" */
function stepTime(ms: number) {
  // Never below 1: a step of 0.3 ms rounds to 0 but is shown as "1ms".
  if (ms < 1000) return `${Math.max(1, Math.round(ms))}ms`
  // One decimal below ten seconds, none from there on: 2345 gives "2.3s" and 12400 gives "12s".
  return `${(ms / 1000).toFixed(ms < 10_000 ? 1 : 0)}s`
}
