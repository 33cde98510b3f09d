import { toast } from 'sonner'
import { type ComplianceBoot, canEditTask, hasProof } from '../../../model/compliance/boot'
import type { TaskChange } from '../../../model/compliance/methods'
import { type ComplianceTask, isTaskOpen, taskName } from '../../../model/compliance/task'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { complianceStore } from './compliance-store'
import { useCompliance } from './use-compliance'

/** Changes a task at once on screen; when the service refuses, it's put back. Answers whether it was saved. */
export async function updateTask({ id }: ComplianceTask, change: TaskChange, done?: string) {
  try {
    await complianceStore.save(
      boot => ({ tasks: boot.tasks.map(task => (task.id === id ? changedTask(boot, task, change) : task)) }),
      () => rpc('legacy:apiKxTask', id, change),
    )
  } catch (error) {
    toast.error(`Not saved: ${errorOr(error, 'Something went wrong.')}`)
    return false
  }
  if (done) toast.success(done)
  await complianceStore.reload()
  return true
}

/** As the service will have it. */
function changedTask(
  { today, me }: ComplianceBoot,
  task: ComplianceTask,
  { why: _why, amt, ...change }: TaskChange,
): ComplianceTask {
  const defined = Object.fromEntries(Object.entries(change).filter(([, value]) => value !== undefined))
  const next: ComplianceTask = { ...task, ...defined, ...(amt !== undefined && { amt: amt ?? undefined }) }
  if (next.st === 'To do' && change.sd?.length) next.st = 'In progress'
  if (isTaskOpen(next)) return { ...next, doneOn: '', doneBy: '' }
  if (!isTaskOpen(task)) return next
  return { ...next, doneOn: today, doneBy: me.id, owner: next.owner || me.id }
}

/** What to say of a task that is closed without anything to show for it. */
export const closeCaution = (st: string) =>
  st === 'Not needed'
    ? 'Closed as not needed. Caution: add a note saying why, so it can be checked later.'
    : 'Marked done. Caution: no proof yet. Upload the challan, acknowledgement or receipt, or add a reference note.'

/** The round button of a task; nothing for who may not change it. */
export function useToggleDone(task: ComplianceTask) {
  const { boot } = useCompliance()
  if (!canEditTask(boot, task) || task.st === 'Not needed') return undefined
  if (task.st === 'Done') return () => updateTask(task, { st: 'To do' }, 'Reopened.')
  const said = hasProof(boot, task) ? `Done. ${taskName(task.t)}.` : closeCaution('Done')
  return () => updateTask(task, { st: 'Done' }, said)
}
