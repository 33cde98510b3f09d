/*
 * Lists people in plans page by page and lets a running plan be stopped for one of them. RunList
 * asks for the rows and passes its reload down; RunRow confirms, sends the stop and then calls
 * that reload, so the new state comes from the server and isn't guessed in the row.
 */
import { toast } from 'sonner'
import type { OutreachRun } from '../../../model/outreach/methods'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { ask } from '../../ui/ask'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Card, MetaLine } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { EmptyState } from '../../ui/states'
import { VirtualList } from '../../ui/virtual-list'
import { attemptBadge, HELD, humanizeCode, RUN_STATES } from '../attempt-words'
import type { ActivityListProps } from './activity-list-props'

/** Everybody who is or was in a plan. */
export function RunList({ filters: { chosen, isSet }, search }: ActivityListProps) {
  // Of the filters only plan, state and name apply here. The chosen state is sent as status, the
  // name under which the log sends its result.
  const asked = { planId: chosen.planId, status: chosen.state, q: search }
  const { items, next, more, error, reload } = usePages(
    page => rpc('outreach.runs', { ...asked, ...page }),
    asked,
  )
  if (!items || error)
    return <NotLoaded rows={5} label="Loading people in plans" error={error} retry={reload} />
  // The words differ by cause: filters that fit nobody, or no one in a plan at all. A next page
  // rules out both.
  if (!items.length && !next)
    return isSet ? (
      <EmptyState title="Nobody matches" body="Nobody in a plan fits these filters." />
    ) : (
      <EmptyState
        title="Nobody in a plan yet"
        body="Start a plan for people from Outreach, or let a plan start by itself."
      />
    )
  return (
    <>
      <Card>
        <VirtualList
          divided
          items={items}
          keyOf={({ id }) => id}
          render={run => <RunRow run={run} onStopped={reload} />}
        />
      </Card>
      <MoreRows next={next} more={more} />
    </>
  )
}

/**
 * The step counts from 0 and is shown from 1, capped at the total: step 0 of 3 reads "step 1 of
 * 3", and step 3 of 3 still reads "step 3 of 3".
 */
function RunRow({ run, onStopped }: { run: OutreachRun; onStopped(): Promise<void> }) {
  const { id, name, plan, step, steps, last_result, stop_reason, held, status, canStop } = run
  // Each row has its own, so a stop under way disables just this row's button and can't be sent
  // twice from it.
  const stopping = useStep()
  const state = RUN_STATES[status]
  const stop = async () => {
    const isMeant = await ask({
      title: `Stop “${plan}” for ${name || 'this person'}?`,
      body: 'Nothing more is sent or called for them in this plan. You can start the plan for them again later.',
      confirm: 'Stop',
      tone: 'warn',
    })
    // The order matters: a declined question returns before anything is sent, and a stop that
    // gives no truthy result returns before the success message and the reload.
    if (!isMeant || !(await stopping.step('stop', () => rpc('outreach.stop', id)))) return
    toast.success('Stopped.')
    // The row keeps no copy of the status, so its badge and button change only with the reloaded
    // data.
    await onStopped()
  }
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-2 px-4 py-3">
      <div className="min-w-0 grow max-sm:basis-full">
        <p data-vexo-outside="" className="truncate font-medium text-sm">
          {name || 'Unknown person'}
        </p>
        <MetaLine
          className="mt-0.5"
          items={[
            plan,
            // a plan that was removed has none
            steps > 0 && `step ${Math.min(step + 1, steps)} of ${steps}`,
            last_result && attemptBadge(last_result).text,
            humanizeCode(stop_reason),
            held && HELD[held],
          ]}
        />
      </div>
      <Badge tone={state.tone} className="w-24 justify-center">
        {state.text}
      </Badge>
      {canStop && (
        <Button
          variant="outline"
          size="sm"
          className="max-sm:ml-auto"
          aria-label={`Stop the plan for ${name || 'this person'}`}
          disabled={stopping.busy !== ''}
          onClick={stop}
        >
          Stop
        </Button>
      )}
    </div>
  )
}
