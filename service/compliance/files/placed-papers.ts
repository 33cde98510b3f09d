/*
 * Links papers filed in Documents to the compliance tasks that they prove, and takes the link away
 * again. A filed paper is matched with tasks by its type and dates, placed at the first that fits,
 * and added there as proof if the placing goes through. A paper that is placed at a task in
 * another way, or taken back from it, comes in through the two handlers at the end. All of them
 * tell tasks from other records by the same id prefix.
 */
import { isTaskOpen } from '../../../model/compliance/task'
import { addDays } from '../../../model/dates'
import type { Events } from '../../../model/events'
import { datesIn } from '../../../model/read-dates'
import { type Document, Documents, placeAtRecord, versionIds } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { noteActivity } from '../tasks/activity'
import { Tasks } from '../tasks/task-records'
import { returnOf } from '../tasks/vat-return'
import { TaskFiles } from './file-records'
import { addFiledPaper, proofsBefore, removeProof } from './files'

const TASK = 'comp_task:'

/** Which tax a challan paid, by its words, and the obligations that it meets. */
const DEPOSITS: [words: RegExp, rids: string[]][] = [
  [/\bsalar(y|ies)\b/, ['OB-002']],
  [/\b(suppliers?|contractors?|rent)\b/, ['OB-007', 'OB-008']],
]
/** A new licence is the renewal of the one before. */
const LICENCES: Record<string, string> = {
  trade_licence: 'OB-015',
  fire_licence: 'OB-033',
  trade_registration: 'OB-034',
}

/** A paper whose period is that of an open task is linked to it at once, and one that proved a closed task once more. */
export function placeFiledPaper(call: ChangeCall, { document: id }: Events['document.filed']) {
  const document = call.records(Documents).need(id)
  if (!document.file || document.personId || document.module === 'compliance') return
  // The first match wins. A task that isn't open counts only if proofsBefore finds something for
  // this very paper on it.
  const task = tasksOf(call, document).find(
    task => isTaskOpen(task) || proofsBefore(call, task.id, id).length > 0,
  )
  if (!task) return
  const { period } = document.fields ?? {}
  const reason = period
    ? `It is for ${period}, as the task is`
    : 'It is valid beyond the day on which the old one ends'
  const place = { target: 'compliance', record: TASK + task.id, label: task.t, reason, score: 90 } as const
  const checks = [{ ok: true, label: period ? 'The same period' : 'The task waits for it' }]
  const linking = placeAtRecord(call, id, { ...place, checks }, true)
  // The proof is added with the call that placeAtRecord gives back, not with the one that came in.
  // Without one, nothing is linked.
  if (linking) addFiledPaper(linking, task.id, id)
}

function tasksOf(call: ReadCall, { type, fields = {}, words = '', issued, expires }: Rec<Document>) {
  const tasks = call.records(Tasks)
  const licence = LICENCES[type]
  // With a due day of 2025-06-30, 120 days before is 2025-03-02: the new licence is issued from 3
  // March on and ends after 30 June.
  if (licence)
    // not a copy of the one that ends
    return tasks
      .find({ rid: licence })
      .filter(({ due }) => due && issued > addDays(due, -RENEWED_BEFORE) && expires > due)
  const { period = '' } = fields
  // The 1 in front turns a period such as "June 2025" into a full date. A period that gives no
  // date matches no task.
  const [first] = datesIn(`1 ${period}`)
  if (!first) return []
  if (type === 'vat_return') {
    const task = returnOf(call, first.day.slice(0, 7))
    return task ? [task] : []
  }
  const paid = type === 'challan' ? DEPOSITS.filter(([form]) => form.test(words)) : []
  // A challan has to fit exactly one kind of deposit. One whose words name both salaries and rent
  // fits two, and is left for somebody to place.
  const [deposit, ...others] = paid
  if (!deposit || others.length) return []
  // Supplier tax can be the monthly task or June's own, so the period at the end of the title
  // decides between them.
  return tasks.find({ rid: { in: deposit[1] } }).filter(({ t }) => t.endsWith(` · ${period}`))
}

const RENEWED_BEFORE = 120

export function linkPlacedPaper(call: ChangeCall, { document, record }: Events['document.placed']) {
  if (record.startsWith(TASK)) addFiledPaper(call, record.slice(TASK.length), document)
}

export function unlinkPlacedPaper(
  call: ChangeCall,
  { document, record, isRefused }: Events['document.unplaced'],
) {
  if (!record.startsWith(TASK)) return
  const task = record.slice(TASK.length)
  // The proof may hang on another version of the document, so files are compared with all of its
  // versions.
  const versions = versionIds(call, document)
  const why = isRefused
    ? 'Taken back after it was linked by itself'
    : 'Its filing was taken back in Documents'
  for (const { id, doc, name, ...file } of call.records(TaskFiles).find({ task, isRemoved: false })) {
    if (!versions.includes(file.document)) continue
    removeProof(call, id, why, !isRefused)
    noteActivity(call, task, { text: `Removed ${doc || name}: ${why}` })
  }
}
