import { canEditTask } from '../../../model/compliance/boot'
import type { ComplianceTask } from '../../../model/compliance/task'
import type { ReadCall } from '../../kernel/call'
import { refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { isOwner, may } from '../rights'
import { type Task, Tasks } from './task-records'

/** Whether the caller sees a task: every one, or those that they have to do with. */
export function seesTasks(call: ReadCall) {
  const me = call.me.id
  const seesAll = may(call, 'see_all')
  return ({ owner, createdBy, doneBy, followers }: Task) =>
    seesAll || [owner, createdBy, doneBy, ...followers].includes(me)
}

export function seenTask(call: ReadCall, id: string): Rec<Task> {
  const task = call.records(Tasks).get(id)
  return task && call.me.permissions.length && seesTasks(call)(task) ? task : refuseUnseen()
}

/** For the search: a condition can't look into lists. */
export const seenInSearch = (call: ReadCall): Where<Task> =>
  may(call, 'see_all') ? {} : { owner: call.me.id }

export const mayEdit = (call: ReadCall, task: Task) =>
  canEditTask({ me: { id: call.me.id, admin: isOwner(call), perms: call.me.permissions } }, task)

/** As screens get it. */
export function taskView(task: Rec<Task>): ComplianceTask {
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
