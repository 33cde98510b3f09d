/*
 * Shows how a reply's run is going: one line, and below it the foldable list of what was done.
 * While the reply runs, the line has a moving mark and the current phase; afterwards `workText`
 * sums up time and actions. The line is a button only if there is a list to unfold, and a finished
 * reply without plan or steps shows nothing.
 */
import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import type { VexoConfirm, VexoReply } from '../../../../model/assistant/conversation'
import { formatDuration } from '../../../../model/durations'
import { Collapse } from '../../../ui/motion'
import { actionsText } from './actions-text'
import { TrailList } from './trail-list'
import { VexoPhaseLabel } from './vexo-phase-label'
import { VexoWorkingMark } from './vexo-working-mark'

interface RunTrailProps {
  reply: VexoReply
  confirms: Record<string, VexoConfirm>
}

/** What the assistant did for a reply: open while it works, folded once it is done. */
export function RunTrail({ reply, confirms }: RunTrailProps) {
  // The user's choice is stored with the `done` it was made under, so it lapses when the reply
  // ends.
  const [chosen, setChosen] = useState<{ done: boolean; open: boolean }>()
  const hasList = reply.plan.length > 0 || reply.steps.length > 0
  // A click to fold during the run gives `{ done: false, open: false }` and holds until `done`
  // turns true; then the default `!reply.done` applies again. Before the first click `chosen` is
  // undefined and matches neither value.
  const open = chosen?.done === reply.done ? chosen.open : !reply.done

  if (reply.done && !hasList) return null
  const line = reply.done ? <span className="num">{workText(reply)}</span> : <WorkingLine {...reply} />
  if (!hasList) return <div className={LINE}>{line}</div>
  return (
    <div>
      <button
        type="button"
        aria-expanded={open}
        onClick={() => setChosen({ done: reply.done, open: !open })}
        className={`${LINE} group hit max-w-full rounded-sm text-left transition-colors hover:text-foreground`}
      >
        {line}
        <ChevronRight
          aria-hidden="true"
          className="size-3.5 shrink-0 text-faint transition-transform duration-200 group-aria-expanded:rotate-90"
        />
      </button>
      <Collapse open={open} className="-mx-1 px-1">
        <TrailList reply={reply} confirms={confirms} />
      </Collapse>
    </div>
  )
}

const LINE = 'flex min-h-6 items-center gap-2 text-compact text-muted'

/**
 * The label is that of the latest step still running, or undefined when none runs, which leaves
 * the phase and module to go by.
 */
function WorkingLine({ text, phase, module, steps }: VexoReply) {
  return (
    <>
      <VexoWorkingMark size={text ? 16 : 18} />
      <VexoPhaseLabel
        phase={phase}
        module={module}
        label={steps.findLast(({ state }) => state === 'run')?.label}
        className="min-w-0"
      />
    </>
  )
}

/** "Worked for 1m 5s · 2 actions" */
function workText({ steps, error, ms, fallback }: VexoReply) {
  // False when nothing counted as an action, and then filtered out of the line below.
  const actions = actionsText(steps)
  // An error reads as "Stopped" only if no action was taken; after two actions the line still
  // tells the time and "2 actions".
  const work = error && !actions ? 'Stopped' : `Worked for ${formatDuration(ms) || 'a moment'}`
  return [work, actions, fallback && 'backup model'].filter(Boolean).join(' · ')
}
