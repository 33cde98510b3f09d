import type { TaskActivity } from '../../../model/compliance/boot'
import { type ComplianceTask, isTaskOpen } from '../../../model/compliance/task'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { may } from '../rights'

export interface Task extends Omit<ComplianceTask, 'id'> {
  /** the day that the law names, for one that was made from an obligation */
  legal: string
  /** somebody moved it by hand: it no longer follows holidays */
  isMoved?: boolean
  isOpen: boolean
  /** who sees it though they neither own it nor see every task */
  followers: string[]
  /** a decision in the company book that asked for it */
  event?: string
  /** the meeting in the company book that closed it */
  heldAt?: string | undefined
  /** the entry in the books that closed it, and what was noted of it */
  paid?: { entry: string; note: string } | undefined
}

export const Tasks = kind<Task>('compliance_task', {
  area: 'compliance',
  history: true,
  columns: ['rid', 'owner', 'isOpen', 'due', 'event', 'createdBy', 'doneBy'],
  indexes: [
    ['owner', 'isOpen', 'due'],
    ['isOpen', 'due'],
    ['rid', 'isOpen'],
    ['event'],
    ['createdBy'],
    ['doneBy'],
  ],
  lists: ['followers'],
  seenBy: seenTasks,
  foundBy: { texts: ['t', 'note', 'details'], within: ['isOpen'] },
  onChange: (_before, after) => ({ ...after, isOpen: isTaskOpen(after) }),
})

/** Every one, or those that the caller has to do with. */
function seenTasks(call: ReadCall): Where<Task> {
  const { id, permissions } = call.me
  if (!permissions.length) return { any: [] }
  if (may(call, 'see_all')) return {}
  return { any: [{ owner: id }, { createdBy: id }, { doneBy: id }, { followers: { has: id } }] }
}

/** What happened on a task, in people's own words or ours. */
export const Activities = kind<Omit<TaskActivity, 'id'> & { task: string }>('compliance_activity', {
  area: 'compliance',
  columns: ['task', 'at'],
  indexes: [['task', 'at']],
  personal: ['text'],
})
