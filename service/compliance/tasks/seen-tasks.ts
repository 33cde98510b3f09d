/*
 * Decides which tasks a caller sees and may edit, and shapes a stored task for screens. Sight
 * follows the filter of `Tasks`, editing the model's `canEditTask`, so seeing a task doesn't mean
 * that it can be changed.
 */
import { canEditTask } from '../../../model/compliance/boot'
import type { ComplianceTask } from '../../../model/compliance/task'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { isOwner } from '../rights'
import { type Task, Tasks } from './task-records'

export const seesTasks = (call: ReadCall) => call.sees(Tasks)

export const seenTask = (call: ReadCall, id: string) => call.seen(Tasks).need(id)

export const mayEdit = (call: ReadCall, task: Task) =>
  canEditTask({ me: { id: call.me.id, admin: isOwner(call), perms: call.me.permissions } }, task)

/** As screens get it. */
export function taskView(task: Rec<Task>): ComplianceTask {
  // Whatever isn't taken out by name here goes to the screens.
  const {
    rev: _rev,
    seq: _seq,
    legal: _legal,
    isMoved: _moved,
    isOpen: _open,
    followers: _f,
    event: _e,
    paid: _paid,
    ...view
  } = task
  return view
}
