import type { CompliancePermission } from '../people/access-levels'
import { normText } from '../words'
import type { CompanyFacts } from './company-details'
import type { ComplianceRequest } from './request'
import type { ComplianceRule } from './rule'
import type { SetupAnswers } from './setup'
import type { ResearchState } from './suggestion'
import type { ComplianceTask } from './task'

/** All that the compliance screens of one person are drawn from. */
export interface ComplianceBoot {
  me: { id: string; admin: boolean; perms: CompliancePermission[] }
  today: string
  /** sent back with the next question: only what changed since is answered */
  verC: string
  tasks: ComplianceTask[]
  rules: ComplianceRule[]
  reqs: ComplianceRequest[]
  files: ComplianceFile[]
  /** who may own tasks */
  team: ComplianceMember[]
  /** the names of everybody whom these records name */
  names: Record<string, string>
  accessReqs: AccessRequest[]
  company: CompanyFacts
  /** until it is answered, with what is `known` of the company already */
  setup: { needed: boolean; can: boolean; answers?: SetupAnswers; known?: Partial<SetupAnswers> }
  /** areas, the company's own among them */
  cats: string[]
  /** by day */
  holidays: Record<string, string>
  /** papers that every company keeps */
  records: string[]
  /** those of them that lie in Documents already; a service of an earlier build doesn't tell */
  inDocuments?: RecordInDocuments[]
  /** absent for who neither starts research nor decides on what it found */
  ai?: ResearchState
  maxMb: number
}

/** An answer to who has the boot of some moment: the lists hold only what was written since. */
export interface ComplianceChanges extends ComplianceBoot {
  partly: true
  /** ids of tasks, requests and files that are gone, or no longer theirs to see */
  gone: string[]
}

export interface ComplianceFile {
  id: string
  /** "COMPANY" for a record of the company */
  task: string
  /** the paper it stands for */
  doc: string
  /** place of the guide's step, or -1 */
  step: number
  name: string
  size: number
  mime: string
  by: string
  at: string
  /** for those alone who may see pay */
  priv?: 'payroll'
}

export const COMPANY_FILES = 'COMPANY'

interface RecordInDocuments {
  record: string
  /** of the document */
  id: string
  title: string
}

interface ComplianceMember {
  id: string
  name: string
  role: string
  /** compliance is switched on for them; owners may always */
  kx: boolean
}

export interface AccessRequest {
  id: string
  by: string
  perm: CompliancePermission
  why: string
  at: string
  st: 'Pending' | 'Approved' | 'Declined'
}

/** What a task's sheet shows beside the task itself. */
export interface TaskDetail {
  hist: TaskHistoryEntry[]
  ups: TaskActivity[]
}

export interface TaskHistoryEntry {
  at: string
  who: string
  t: string
}

export interface TaskActivity {
  id: string
  kind: 'system' | 'request' | 'post'
  /** names, as whoever reads it needs no more */
  by: string
  at: string
  text: string
  files: string[]
  notified: string[]
}

export const mayIn = (boot: Pick<ComplianceBoot, 'me'> | undefined, permission: CompliancePermission) =>
  Boolean(boot && (boot.me.admin || boot.me.perms.includes(permission)))

/** Whoever answers for a task changes it, and whoever may change any. */
export const canEditTask = (
  boot: Pick<ComplianceBoot, 'me'>,
  { owner, createdBy, doneBy }: Pick<ComplianceTask, 'owner' | 'createdBy' | 'doneBy'>,
) => mayIn(boot, 'edit_any') || [owner, createdBy, doneBy].includes(boot.me.id)

export const canDeleteFile = (boot: Pick<ComplianceBoot, 'me'>, { by }: Pick<ComplianceFile, 'by'>) =>
  mayIn(boot, 'delete_files') || by === boot.me.id

/**
 * A link, a note or a file shows that it was done. What nobody closed needs none: it fell away with what the company said
 * of itself, or with a decision.
 */
export const hasProof = (
  { files }: Pick<ComplianceBoot, 'files'>,
  { id, st, doneBy, proof, note }: Pick<ComplianceTask, 'id' | 'st' | 'doneBy' | 'proof' | 'note'>,
) => Boolean(proof || note.trim() || (st === 'Not needed' && !doneBy) || tasksWith(files).has(id))

const knownTasks = new WeakMap<ComplianceFile[], Set<string>>()

/** Asked about thousands of tasks in a row: each list of files is looked through only once. */
function tasksWith(files: ComplianceFile[]) {
  // what salaries declare isn't yet their tax deposited
  const known = knownTasks.get(files) ?? new Set(files.flatMap(({ task, priv }) => (priv ? [] : task)))
  knownTasks.set(files, known)
  return known
}

/** The papers that every company keeps, with where this one has each: uploaded here, or in Documents. */
export function companyRecords({
  records,
  files,
  inDocuments = [],
}: Pick<ComplianceBoot, 'records' | 'files' | 'inDocuments'>) {
  const kept = files.filter(({ task }) => task === COMPANY_FILES)
  return records.map(record => {
    const theirs = kept.filter(({ doc }) => normText(doc) === normText(record))
    const document = theirs.length ? undefined : inDocuments.find(one => one.record === record)
    return { record, files: theirs, document }
  })
}

/** The task of another obligation that belongs before this one: of those due by then, not of the periods after. */
export const taskToDoFirst = (
  { tasks }: Pick<ComplianceBoot, 'tasks'>,
  rule: string,
  { due: by }: Pick<ComplianceTask, 'due'>,
) =>
  currentTaskOfRule({ tasks: tasks.filter(({ due }) => due <= by) }, rule) ??
  currentTaskOfRule({ tasks }, rule)

/** The obligation's next open task, else the one that was closed last. */
export function currentTaskOfRule({ tasks }: Pick<ComplianceBoot, 'tasks'>, rule: string) {
  const theirs = tasks.filter(({ rid, st }) => rid === rule && st !== 'Not needed')
  const open = theirs.filter(({ st }) => st !== 'Done')
  const before = (one: ComplianceTask, other: ComplianceTask) => (one.due <= other.due ? one : other)
  const after = (one: ComplianceTask, other: ComplianceTask) => (one.due >= other.due ? one : other)
  if (open.length) return open.reduce(before)
  return theirs.length ? theirs.reduce(after) : undefined
}
