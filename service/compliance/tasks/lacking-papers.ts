/*
 * Counts the closed tasks that have no proof, as one entry for a list of lacking papers.
 */
import { hasProof } from '../../../model/compliance/boot'
import { HAS_COMPLIANCE } from '../../../model/compliance/rights'
import type { LackingPapers } from '../../../model/documents/sorting'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { TaskFiles } from '../files/file-records'
import { isOwner } from '../rights'
import { Tasks } from './task-records'

/** What was closed with nothing to show for it: by the caller, or for owners by anybody. */
export function lacksPapers(call: ReadCall): LackingPapers[] {
  if (!hasRight(call, HAS_COMPLIANCE)) return []
  // Passing no files first leaves the tasks that their own fields don't prove, so files are looked
  // up for those alone.
  const bare = call
    .seen(Tasks)
    .find({ isOpen: false })
    .filter(task => (isOwner(call) || task.doneBy === call.me.id) && !hasProof({ files: [] }, task))
  const files = call.records(TaskFiles).find({ task: { in: bare.map(({ id }) => id) }, isRemoved: false })
  // A file that isn't removed now takes its task out of the count, which may reach 0 and is still
  // returned.
  const count = bare.filter(task => !hasProof({ files }, task)).length
  return [{ key: 'filings', label: 'Closed filings', count, page: 'compliance.overview' }]
}
