/*
 * Keeps the proofs of compliance tasks and decides who may see, add, remove and put them back. A
 * proof is a `TaskFiles` record that points to a document in Documents, which in turn links to the
 * task, so each change here has to touch both sides. Uploads pass from `receiveProof` through
 * `addFile` to `keepProof`, while `addFiledPaper` makes a proof of a paper that is already filed.
 * Removing only marks the record, which is what lets `putBack` restore it with its id and sender.
 * The document's `module` decides whether it is taken back along with its proof or merely
 * unlinked.
 */
import { COMPANY_FILES, type ComplianceFile } from '../../../model/compliance/boot'
import type { TaskUpload } from '../../../model/compliance/methods'
import { isTaskOpen } from '../../../model/compliance/task'
import type { FileData } from '../../../model/kernel/files'
import { SEES_NUMBERS } from '../../../model/payroll/rights'
import { isReason } from '../../../model/words'
import {
  type Document,
  Documents,
  fileDocument,
  kindsInText,
  linkDocument,
  ownFile,
  putBackDocument,
  takeBackDocument,
  typeFromName,
  unlinkDocument,
  versionIds,
} from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { MB, type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { Files } from '../../kernel/files/stored-file'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { checkMay, may } from '../rights'
import { ruleOf } from '../rules/rules'
import { noteActivity } from '../tasks/activity'
import { seenTask } from '../tasks/seen-tasks'
import { Tasks } from '../tasks/task-records'
import { type TaskFile, TaskFiles } from './file-records'
import { isForTaxReturns, isOthersReturn } from './tax-returns'

export const MOST_MB = 15

/** Papers, pictures and tables; nothing that runs where it is opened. */
const TYPES = [
  'application/pdf',
  ...['jpeg', 'png', 'webp', 'heic', 'heif', 'gif'].map(type => `image/${type}`),
  'application/msword',
  'application/vnd.ms-excel',
  'application/vnd.openxmlformats-officedocument',
  'application/x-cfb',
  'application/zip',
  'text/csv',
  'text/plain',
]

/** What these are, their content doesn't tell, nor does every browser. */
const TYPES_BY_ENDING: Record<string, string> = {
  csv: 'text/csv',
  txt: 'text/plain',
  doc: 'application/msword',
  xls: 'application/vnd.ms-excel',
}

/**
 * The ending overrules the type that the browser sent: `July.CSV` gives `csv` and so `text/csv`.
 * Other endings keep the sent type. `Object.hasOwn` is needed because an ending such as
 * `constructor` would otherwise find an inherited property.
 */
export function receiveProof(call: ReadCall, { name, mime, b64 }: FileData) {
  const ending = name.toLowerCase().split('.').at(-1) ?? ''
  const file = {
    name,
    b64,
    mime: (Object.hasOwn(TYPES_BY_ENDING, ending) && TYPES_BY_ENDING[ending]) || mime,
  }
  return receiveFile(call, file, { types: TYPES, most: MOST_MB * MB })
}

/**
 * Rights are checked here, before anything is stored, because `keepProof` checks none. Company
 * records have no task to be seen, so the `records` right stands in for it.
 */
export function addFile(call: ChangeCall, { quiet, ...place }: TaskUpload, received: ReceivedFile) {
  if (place.task === COMPANY_FILES) checkMay(call, 'records')
  else seenTask(call, place.task)
  const file = keepProof(call, place, received)
  if (!quiet) noteOnTask(call, file, `Uploaded ${file.doc || file.name}`, [file.id])
  return { id: file.id }
}

/** Also for what somebody outside sends, who has no rights of their own. */
export function keepProof(
  call: ChangeCall,
  { task, doc, step }: Omit<TaskUpload, 'quiet'>,
  received: ReceivedFile,
  by = call.actor?.id ?? '',
  tellsPay = isForTaxReturns(call, task),
) {
  const { name, size, mime } = received
  // The document comes first, as the proof record stores its id. `module: 'compliance'` marks it
  // as brought in by this area, and `isOwnPaper` later goes by that mark.
  const document = fileDocument(call, {
    ...ownFile(call, received),
    title: doc || name,
    type: typeFromName(`${doc} ${name}`).type,
    personId: '',
    access: 'hr',
    module: 'compliance',
    by,
    ...(tellsPay && { tellsPay }),
  })
  linkToTask(call, document.id, task)
  const at = call.now.toISOString()
  return call
    .records(TaskFiles)
    .add({ task, doc, step, name, size, mime, by, at, document: document.id, isRemoved: false })
}

/** What of this the caller may see, unless it was removed. */
export function seesFiles(call: ReadCall, seesTask: (task: string) => boolean) {
  const isOpen = isOpenTo(call, seesTask)
  return (file: Rec<TaskFile>) => !file.isRemoved && isOpen(file)
}

/**
 * Reads the caller's rights once and returns a check that can run over many files. All three
 * conditions must hold: a payroll file among the company's records needs both the payroll right
 * and `records`.
 */
function isOpenTo(call: ReadCall, seesTask: (task: string) => boolean) {
  // they hold whole TINs
  const [records, payroll] = [may(call, 'records'), hasRight(call, SEES_NUMBERS)]
  const isHidden = isOthersReturn(call)
  return (file: Rec<TaskFile>) =>
    (file.priv !== 'payroll' || payroll) &&
    (file.task === COMPANY_FILES ? records : seesTask(file.task)) &&
    !isHidden(file)
}

/**
 * Gives the id of the stored file, reached through the document. Since it goes by `seenFile`, a
 * removed proof can't be opened even by those who may restore it.
 */
export function openedFile(call: ReadCall, id: string) {
  const file = seenFile(call, id)
  return call.records(Documents).need(file.document).file
}

/**
 * Tells only of files with `priv` set. It looks up the record without asking who sees it; that
 * question is settled in `openedFile`.
 */
export function noteOpened(call: ChangeCall, id: string) {
  const { priv, document } = call.records(TaskFiles).need(id)
  if (priv) call.tell('payroll.filesOpened', { document })
}

/** It leaves its task; what was filed with a closed one needs a reason, and can be put back. */
export function removeFile(call: ChangeCall, id: string, why: string) {
  // The order decides the answer: a file that is hidden is refused as unseen before rights or the
  // missing reason could reveal that it exists.
  const file = seenFile(call, id)
  checkMayRemove(call, file)
  if (isOfClosedTask(call, file) && !isReason(why)) refuse('Say in a few words why: the task is closed.')
  // On an open task an empty reason is stored as "Removed from its task", but the note on the task
  // then ends after the file's name.
  removeProof(call, id, why || 'Removed from its task')
  noteOnTask(call, file, `Removed ${file.doc || file.name}${why && `: ${why}`}`)
}

/**
 * Checks no rights, so callers must have done so. `withFiling` is what `proofsBefore` looks for:
 * with the default `false`, the proof doesn't return when the paper is filed again.
 */
export function removeProof(call: ChangeCall, id: string, why: string, withFiling = false) {
  const by = call.actor?.id ?? ''
  const removed = { by, at: call.now.toISOString(), why, withFiling }
  const { document, task } = call.records(TaskFiles).change(id, { isRemoved: true, removed }, why)
  if (isOwnPaper(call, document)) takeBackDocument(call, document, why)
  else unlinkDocument(call, document, { kind: 'comp_task', ref: task }, why)
}

/**
 * Uses `openFile` because `seenFile` refuses removed files. Restoring a file that is in place does
 * nothing and leaves no note. Whoever removed it may put it back without `delete_files`.
 */
export function restoreFile(call: ChangeCall, id: string) {
  const file = openFile(call, id)
  if (!file.isRemoved) return
  checkIsNoPay(file)
  if (file.removed?.by !== call.me.id) checkMay(call, 'delete_files')
  putBack(call, file)
}

function putBack(call: ChangeCall, file: Rec<TaskFile>) {
  const { id, document, task, doc, name } = file
  call.records(TaskFiles).change(id, { isRemoved: false, removed: undefined })
  // A paper from Documents lost only its link, so it is linked anew. Each version gets the link,
  // since a newer one may have come while the proof was off the task.
  if (isOwnPaper(call, document)) putBackDocument(call, document)
  else for (const version of versionIds(call, document)) linkToTask(call, version, task)
  noteOnTask(call, file, `Put back ${doc || name}`)
}

/** Others were in Documents before, and stay there. */
const isOwnPaper = (call: ReadCall, document: string) =>
  call.records(Documents).get(document)?.module === 'compliance'

const linkToTask = (call: ChangeCall, document: string, task: string) =>
  linkDocument(call, document, {
    ...{ kind: 'comp_task', ref: task },
    label: call.records(Tasks).get(task)?.t ?? 'Company records',
  })

/** The proofs that a paper was for a task until somebody took its filing back. */
export function proofsBefore(call: ReadCall, task: string, id: string) {
  // A proof keeps the id of the version it was made from. If version 1 was the proof and version 2
  // is filed now, comparing ids alone would miss it, so all versions are searched.
  const versions = versionIds(call, id)
  return call
    .records(TaskFiles)
    .find({ task, isRemoved: true })
    .filter(({ document, removed }) => removed?.withFiling && versions.includes(document))
}

/** A paper that lies in Documents proves a task as well. */
export function addFiledPaper(call: ChangeCall, task: string, id: string) {
  // Must come before a new record is added: putting the old proof back keeps its id, sender and
  // time, where adding would leave a second record beside the removed one.
  const before = proofsBefore(call, task, id)
  if (before.length) {
    for (const file of before) putBack(call, file)
    return
  }
  const document = call.records(Documents).need(id)
  const { title, file } = document
  const { name, size, mime } = call.records(Files).need(file)
  const known = call.records(TaskFiles).find({ task, isRemoved: false })
  // Linking the same paper to the task twice changes nothing and leaves no note.
  if (known.some(({ document }) => document === id)) return
  const [by, at] = [call.actor?.id ?? '', call.now.toISOString()]
  const doc = paperToKeep(call, task, document) ?? title
  const added = call
    .records(TaskFiles)
    .add({ task, doc, step: -1, name, size, mime, by, at, document: id, isRemoved: false })
  linkToTask(call, id, task)
  noteActivity(call, task, { text: `Linked ${title}`, files: [added.id] })
}

/** Which of the papers that the task asks for it is: "Salary tax challan" is called by the tax before the challan. */
function paperToKeep(call: ReadCall, task: string, { type }: Document) {
  const { rid } = call.records(Tasks).need(task)
  const named = (ruleOf(call, rid)?.guide.docs ?? []).map(doc => ({ doc, kinds: kindsInText(doc) }))
  // First a paper whose leading kind is this type, then one that mentions it anywhere. Without the
  // first pass, an earlier entry that merely mentions a challan would win over one that is led by
  // it. With no match, the caller falls back to the title.
  const asked =
    named.find(({ kinds }) => kinds[0] === type) ??
    named.find(({ kinds }) => kinds.some(kind => kind === type))
  return asked?.doc
}

/** Records of the company lie on no task. */
function noteOnTask(call: ChangeCall, { task }: TaskFile, text: string, files: string[] = []) {
  if (task !== COMPANY_FILES) noteActivity(call, task, { text, files })
}

function seenFile(call: ReadCall, id: string): Rec<TaskFile> {
  const file = openFile(call, id)
  return file.isRemoved ? refuseUnseen() : file
}

/** Also one that was removed. */
function openFile(call: ReadCall, id: string) {
  const file = call.records(TaskFiles).get(id)
  // A missing file and a hidden one end in the same refusal, so the answer doesn't tell whether
  // the id exists.
  return file && isOpenTo(call, task => Boolean(seenTask(call, task)))(file) ? file : refuseUnseen()
}

function checkMayRemove(call: ReadCall, file: TaskFile) {
  // Stands before the check of who sent it, so even the sender can't remove a pay document here.
  checkIsNoPay(file)
  if (file.by !== call.me.id) checkMay(call, 'delete_files')
}

function checkIsNoPay({ priv }: TaskFile) {
  if (priv) refuse('Pay documents are withdrawn from the salary sheet.')
}

function isOfClosedTask(call: ReadCall, { task }: TaskFile) {
  const record = call.records(Tasks).get(task)
  // A file without a task record, as with company records, counts as not closed and needs no
  // reason.
  return record !== undefined && !isTaskOpen(record)
}

/**
 * Leaves out what clients shouldn't get by naming it. A field added to `TaskFile` goes out with
 * the rest unless it is named here too, and the type check doesn't complain about extra fields.
 */
export function fileView({
  rev: _rev,
  seq: _seq,
  document: _doc,
  removed: _removed,
  isRemoved: _is,
  ...file
}: Rec<TaskFile>): ComplianceFile {
  return file
}
