/*
 * Offers to remind those who haven't done what a notice asks, or shows a short text in its place.
 * The report decides which: canRemind gives the button, an earlier remindedAt gives its age, and
 * without either it shows "All done" or nothing. The component keeps no reminder state of its own,
 * so the button gives way only when the parent passes a newer report.
 */
import { toast } from 'sonner'
import type { NoticeReport } from '../../../model/notices/report'
import { daysAgoText } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'

interface RemindButtonProps {
  report: NoticeReport
  onReminded(): void
}

/** Once a day; until the next it says when they were reminded. */
export function RemindButton({ report, onReminded }: RemindButtonProps) {
  const { id, canRemind, remindedAt, states } = report
  const { busy, step } = useStep()
  const isAllDone = !states.unopened && !states.opened && !report.hidden
  if (!canRemind && !remindedAt)
    return isAllDone ? <span className="text-compact text-muted">All done</span> : null
  if (!canRemind)
    return (
      <span className="text-compact text-muted" title="Once a day at most.">
        Reminded {daysAgoText(remindedAt)}
      </span>
    )
  return (
    <Button
      size="sm"
      disabled={Boolean(busy)}
      onClick={() =>
        step('remind', async () => {
          // The message and the callback wait for this call, and neither runs if it rejects.
          await rpc('notices.remind', id)
          toast.success("Reminded everyone who hasn't done it yet.")
          onReminded()
        })
      }
    >
      Remind the rest
    </Button>
  )
}
