import { isTaskOpen } from '../../../model/compliance/task'
import { linkDocument } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { TaskFiles } from '../files/file-records'
import { removeProof } from '../files/files'
import { noteActivity } from './activity'
import { depositTaskAmong } from './filing-tasks'
import { Tasks } from './task-records'

/** Lays what a month's salaries declare on the task to deposit their tax, where it takes the place of an earlier one. */
export function attachEtdsFiles(
  call: ChangeCall,
  month: string,
  document: string,
  { name, size, mime }: ReceivedFile,
) {
  const task = depositTaskAmong(call.records(Tasks), month)
  if (!task) return
  linkDocument(call, document, { kind: 'comp_task', ref: task.id, label: task.t })
  const at = call.now.toISOString()
  call.records(TaskFiles).put({
    ...{ id: idFor(document), task: task.id, doc: 'eTDS files', step: -1, priv: 'payroll' },
    ...{ name, size, mime, by: call.actor?.id ?? '', at, document, isRemoved: false },
  })
}

/** Nobody is to declare what isn't so any more; on a task that is done they stay, as what was declared. */
export function takeBackEtdsFiles(call: ChangeCall, document: string) {
  const file = call.records(TaskFiles).get(idFor(document))
  const task = file && call.records(Tasks).get(file.task)
  if (!file || file.isRemoved || !task || !isTaskOpen(task)) return
  removeProof(call, file.id, OUTDATED)
  noteActivity(call, task.id, { text: `Removed eTDS files: ${OUTDATED}` })
}
const OUTDATED = 'the salaries were changed after they were made'

const idFor = (document: string) => `etds:${document}`
