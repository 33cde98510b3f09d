import { linkDocument } from '../../documents'
import type { ChangeCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { TaskFiles } from '../files/file-records'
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
    ...{ id: `etds:${document}`, task: task.id, doc: 'eTDS files', step: -1, priv: 'payroll' },
    ...{ name, size, mime, by: call.actor?.id ?? '', at, document, isRemoved: false },
  })
}
