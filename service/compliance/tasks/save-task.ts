import { isTaskOpen } from '../../../model/compliance/task'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { isGeneralMeeting } from './general-meetings'
import { followGeneralMeetings } from './make-tasks'
import { type Task, Tasks } from './task-records'

/** Changes a task; whoever waits for what it asks for hears that it's done. */
export function saveTask(call: ChangeCall, task: Rec<Task>, fields: Partial<Task>, why?: string) {
  const saved = call.records(Tasks).change(task.id, fields, why)
  if (saved.st === 'Done' && isTaskOpen(task)) call.tell('compliance.done', { task: task.id })
  if (isGeneralMeeting(task.rid) && saved.doneOn !== task.doneOn) followGeneralMeetings(call)
  return saved
}
