/*
 * Shows a bar while applications are ticked and offers to schedule a call with them or turn them
 * down. Both buttons work on the map from useTicks and check it on the click, answering with a
 * toast where nothing can be done. Scheduling opens a dialog held in this component and clears the
 * ticks when done; turning down only hands a request to ask, which sets the shared state in
 * useTicks.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { type Application, isUndecided } from '../../../model/hiring/application'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { PicksBar } from '../../ui/picks-bar'
import { ScheduleCallDialog } from '../calls/schedule/schedule-call-dialog'
import type { Scheduling } from '../calls/schedule/use-call-draft'
import type { Ticks } from './use-ticks'

/** What can be done with those that are ticked. */
export function TickedBar({ ticks }: { ticks: Ticks }) {
  const { ticked, clear, ask } = ticks
  const [scheduling, setScheduling] = useState<Scheduling>()
  const schedule = () => {
    const people = [...ticked.values()]
    // One job first, then the status of each: a single person who doesn't fit stops the whole
    // call, unlike turnDown, which leaves such people out.
    if (new Set(people.map(({ jobId }) => jobId)).size > 1)
      toast.info('Pick candidates from one job to call them together.')
    else if (!people.every(({ status }) => isUndecided(status)))
      toast.info('Pick only those who sent their application and wait for a decision.')
    else setScheduling({ people })
  }
  const turnDown = () => {
    const all = [...ticked.values()]
    const waiting = all.filter(canTurnDown)
    const [first] = waiting
    if (!first)
      return toast.info(
        all.some(({ canDecide }) => !canDecide)
          ? "Only their job's hiring manager can turn these down."
          : 'Those are already decided.',
      )
    const { name, jobTitle, blind } = first
    // Of three ticked with one already decided, two ids go out and no name; name, job and blind go
    // along only when a single one is left.
    ask({
      ...{ ids: waiting.map(({ id }) => id), decision: 'reject' },
      ...(waiting.length === 1 && { name, jobTitle, blind }),
    })
  }
  return (
    <>
      {ticked.size > 0 && (
        <PicksBar tour="hc-bulk" text={`${ticked.size} selected`} onClear={clear}>
          <Button variant="outline" data-tour="hc-schedule" onClick={schedule}>
            {ticked.size > 1 ? 'Schedule a group call' : 'Schedule a call'}
          </Button>
          <Button variant="destructive" onClick={turnDown}>
            Turn down {ticked.size}
          </Button>
        </PicksBar>
      )}
      <DialogFor value={scheduling}>
        {(asked, open) => (
          <ScheduleCallDialog
            {...asked}
            open={open}
            onClose={() => setScheduling(undefined)}
            onDone={clear}
          />
        )}
      </DialogFor>
    </>
  )
}

/**
 * Also takes those still applying, as dropping them on Not selected does; a hold doesn't matter.
 */
const canTurnDown = ({ canDecide, status }: Application) =>
  canDecide && (status === 'submitted' || status === 'in_review' || status === 'started')
