/*
 * Keeps the log of a task: one function appends entries stamped with the time of the call, the
 * other reads the latest ones back. Entries hold ids of people and files, so names and what the
 * caller may see are worked out on each read.
 */
import type { TaskActivity } from '../../../model/compliance/boot'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { TaskFiles } from '../files/file-records'
import { isOthersReturn } from '../files/tax-returns'
import { Activities } from './task-records'

const SHOWN = 60

/** What happened on a task, newest first. */
export function activityOf(call: ReadCall, task: string): TaskActivity[] {
  const { nameOf } = everyone(call)
  const isHidden = isOthersReturn(call)
  // An id with no file record passes; a file is dropped only when found and hidden from this
  // caller.
  const isTold = (id: string) => {
    const file = call.records(TaskFiles).get(id)
    return !file || !isHidden(file)
  }
  return call
    .records(Activities)
    .find({ task }, { by: 'at', down: true, limit: SHOWN })
    .map(({ rev: _rev, seq: _seq, task: _task, by, notified, files, ...activity }) => ({
      ...activity,
      files: files.filter(isTold),
      by: nameOf(by),
      notified: notified.map(nameOf),
    }))
}

export function noteActivity(
  call: ChangeCall,
  task: string,
  { by = call.actor?.id ?? '', ...activity }: Partial<TaskActivity> & { text: string },
) {
  call.records(Activities).add({
    kind: 'system',
    files: [],
    notified: [],
    ...activity,
    by,
    task,
    at: call.now.toISOString(),
  })
}
