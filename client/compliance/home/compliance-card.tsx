/*
 * Sums up on one card how the filings that concern a person stand. The tasks in boot are narrowed
 * by right or ownership and counted by status; the counts then give the headline and a bar, some
 * of whose segments lead to a task view. When nothing is behind, a ring above the bar tells what
 * share was finished on time.
 */
import { mayIn } from '../../../model/compliance/boot'
import {
  type ComplianceTask,
  countTaskStatuses,
  isTaskOpen,
  type TaskStatus,
} from '../../../model/compliance/task'
import { TASK_VIEWS, type TaskView } from '../../../model/compliance/task-views'
import { useApp } from '../../core/app-context'
import { seriesColor, statusColor } from '../../ui/charts/colors'
import { RingChart } from '../../ui/charts/ring-chart'
import { ShareBar } from '../../ui/charts/share-bar'
import { MetricCard } from '../../ui/metric-card'
import { ErrorState } from '../../ui/states'
import { TitledCard } from '../../ui/titled-card'
import { complianceStore } from '../data/compliance-store'
import { useComplianceData } from '../data/use-compliance'
import { SHOWN_STATUSES, statusSegment } from '../kit/status-look'

/** On Home: what is late of the filings that this person looks after. */
export function ComplianceCard() {
  const { go } = useApp()
  const { boot, error } = useComplianceData()
  // The error takes over the card only when there is no data; if both are there, the data is
  // shown.
  if (!boot && error)
    return (
      <TitledCard className="h-full" title="Compliance">
        <ErrorState compact title="Couldn’t load your filings" error={error} retry={complianceStore.reload} />
      </TitledCard>
    )
  // Those with the see_all right get every task, others only the ones they own. Until boot is
  // there the list is empty, so the counting below needs no case of its own.
  const tasks = boot?.tasks.filter(({ owner }) => mayIn(boot, 'see_all') || owner === boot.me.id) ?? []
  const counts = countTaskStatuses(tasks, boot?.today ?? '')
  // Backlog counts as behind too: 2 late and 3 in backlog make a headline of 5 in the bad tone.
  const behind = counts.late + counts.backlog
  return (
    <MetricCard
      title="Compliance"
      link="Compliance"
      to={() => go('compliance.overview')}
      loading={!boot}
      headline={behind}
      tone={behind ? 'bad' : 'good'}
      caption={behind ? 'late or in backlog' : 'nothing late'}
    >
      {tasks.length === 0 && (
        <p className="text-muted text-sm">
          {boot?.setup.needed === false && !mayIn(boot, 'see_all')
            ? 'No filing is yours to look after.'
            : "No filings tracked yet. Set up Compliance to see what's due."}
        </p>
      )}
      {tasks.length > 0 && (
        <>
          {!behind && <OnTime tasks={tasks} />}
          <ShareBar
            segs={SHOWN_STATUSES.map(status => {
              // A status without a view gets no onClick, so its segment leads nowhere.
              const f = VIEW_OF[status]
              return {
                ...statusSegment(status),
                ...(status === 'soon' && { label: TASK_VIEWS.week }),
                count: counts[status],
                ...(f && { onClick: () => go('compliance.tasks', { f }) }),
              }
            })}
          />
        </>
      )}
    </MetricCard>
  )
}

/**
 * The status soon opens the week view, which is why its segment borrows that view's label.
 */
const VIEW_OF: Partial<Record<TaskStatus, TaskView>> = { backlog: 'backlog', late: 'late', soon: 'week' }

function OnTime({ tasks }: { tasks: ComplianceTask[] }) {
  const closed = tasks.filter(task => !isTaskOpen(task))
  // Done on the due day still counts as on time. A closed task from the backlog, or one without a
  // doneOn, is not on time but stays in the total, so it lowers the share.
  const onTime = closed.filter(({ backlog, doneOn, due }) => !backlog && doneOn && doneOn <= due)
  // With 7 of 10 on time the share is 0.7, which is under 0.8 and turns the ring to the serious
  // colour. With nothing closed it is 0 rather than a division by zero, and the ring keeps its
  // usual colour.
  const share = closed.length ? onTime.length / closed.length : 0
  return (
    <div className="mb-4 flex items-center gap-3">
      <RingChart
        value={share}
        size={52}
        label="Done on time"
        color={closed.length && share < 0.8 ? statusColor('serious') : seriesColor(0)}
      />
      <p className="text-sm">
        <span className="block font-medium">Finished on time</span>
        <span className="text-muted">
          {closed.length
            ? `${onTime.length} of the ${closed.length} finished so far`
            : 'Nothing finished yet'}
        </span>
      </p>
    </div>
  )
}
