/*
 * Stores a changed part of a learner's work; the first save adds the record, under the
 * assignment's id, with the rest of the run's work.
 */
import type { ChangeCall } from '../../kernel/call'
import type { CourseRun } from './own-course'
import { type StoredWork, Work } from './work'

export function saveWork(call: ChangeCall, { assignment, work }: CourseRun, part: Partial<StoredWork>) {
  const records = call.records(Work)
  const { id, person } = assignment
  if (records.get(id)) records.change(id, part)
  else records.add({ ...work, ...part, id, person })
}
