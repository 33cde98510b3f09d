/*
 * Draws a stacked bar for each area, split by task status, and passes the area to onPick when its
 * row is clicked. It counts the tasks due in the current fiscal year and the open backlog of any
 * year.
 */
import { countTaskStatuses, isTaskOpen, TASK_STATUS, type TaskStatus } from '../../../model/compliance/task'
import { fiscalYearOf } from '../../../model/dates'
import { BarList } from '../../ui/charts/bar-list'
import { statusColor } from '../../ui/charts/colors'
import { useCompliance } from '../data/use-compliance'
import { EmptyNote, GroupHeading } from '../kit/group-heading'
import { STATUS_LOOKS } from '../kit/status-look'

/**
 * The numbers of a row and the names and colours of the segments are both mapped from this list
 * and matched by position, so they have to keep using the same order.
 */
const ORDER: TaskStatus[] = ['done', 'later', 'upcoming', 'soon', 'late', 'backlog']

/** How far each area is this year. */
export function AreaProgress({ onPick }: { onPick(area: string): void }) {
  const { tasks, cats, today } = useCompliance().boot
  // A task without a due date, or due in another fiscal year, counts only while it is open and
  // marked as backlog.
  const counted = tasks.filter(
    task =>
      task.st !== 'Not needed' &&
      ((task.due && fiscalYearOf(task.due) === fiscalYearOf(today)) || (isTaskOpen(task) && task.backlog)),
  )
  const rows = cats.flatMap(cat => {
    const theirs = counted.filter(task => task.cat === cat)
    // flatMap drops the empty array, so an area with nothing to count gets no row.
    if (!theirs.length) return []
    const counts = countTaskStatuses(theirs, today)
    // Backlog goes before late: 2 backlog and 3 late read "2 backlog". With neither, the text is
    // empty and the row says "On track".
    const behind = counts.backlog ? `${counts.backlog} backlog` : counts.late ? `${counts.late} late` : ''
    return {
      key: cat,
      label: cat,
      value: ORDER.map(status => counts[status]),
      display: theirs.length,
      sub: (
        <>
          {counts.done} of {theirs.length} done ·{' '}
          <span className={behind ? 'text-bad' : undefined}>{behind || 'On track'}</span>
        </>
      ),
      onClick: () => onPick(cat),
    }
  })
  return (
    <section>
      <GroupHeading title="By area" tour="ov-area" />
      {rows.length ? (
        <BarList
          rows={rows}
          segments={ORDER.map(status => ({
            name: TASK_STATUS[status].t,
            color: statusColor(STATUS_LOOKS[status].chart),
          }))}
          layout="stack"
          legend={false}
        />
      ) : (
        <EmptyNote>No tasks yet.</EmptyNote>
      )}
    </section>
  )
}
