import type { VatDate } from '../company/details'
import type { FileData } from '../kernel/files'
import type { CompliancePermission } from '../people/access-levels'
import type { Traits } from '../traits'
import type { AccessRequest, ComplianceBoot, ComplianceChanges, TaskActivity, TaskDetail } from './boot'
import type { CompanyFacts } from './company-details'
import type { ComplianceGuide } from './guide'
import type { Asked, ComplianceRequest, RequestPageMethods } from './request'
import type { RuleDraft } from './rule'
import type { SetupAnswers } from './setup'
import type { ResearchFocus, Suggestion, SuggestionApproval } from './suggestion'
import type { ComplianceTask, TaskState } from './task'

export interface ComplianceMethods extends RequestPageMethods {
  'legacy:apiKxBoot'(since?: string): ComplianceBoot | ComplianceChanges | { same: true }
  'legacy:apiKxDetail'(task: string): TaskDetail
  'legacy:apiKxGuide'(rule: string): ComplianceGuide

  'legacy:apiKxTask'(task: string, change: TaskChange): void
  /** answers its id */
  'legacy:apiKxAddTask'(task: NewTask): { added: string }
  'legacy:apiKxTaskDelete'(task: string): void
  'legacy:apiKxBulk'(
    tasks: string[],
    change: BulkChange,
  ): { changed: string[]; skipped: number; emailed: number }
  /** tells the owner now */
  'legacy:apiKxRemind'(task: string): { to: string }
  'legacy:apiKxPost'(post: TaskPost): { ups: TaskActivity[]; notified: string[] }
  /** answers the area as it is kept: the same word in other letters is the same area */
  'legacy:apiKxAreaAdd'(area: string): { area: string }

  'legacy:apiKxUpload'(file: FileData & TaskUpload): { id: string }
  'legacy:apiKxFile'(file: string): FileData
  'legacy:apiKxFileDelete'(file: string, reason: string): void
  'legacy:apiKxFileRestore'(file: string): void

  'legacy:apiKxAsk'(request: NewRequest): void
  'legacy:apiKxReqAdd'(request: string, people: Asked[]): void
  /** answers whom it reminded: nobody twice a day */
  'legacy:apiKxReqRemind'(request: string): { sent: string[] }
  'legacy:apiKxReqAct'(request: string, act: 'close' | 'cancel' | 'reopen'): void
  /** the private page of somebody outside */
  'legacy:apiKxReqLink'(request: string, place: number): { url: string }
  'legacy:apiKxReqMine'(request: string, reply: 'done' | 'decline', msg: string): void
  'legacy:apiKxReqUpload'(request: string, file: FileData): void

  'legacy:apiKxSetup'(answers: SetupAnswers): void
  'legacy:apiKxRuleSave'(rule: RuleDraft): void
  'legacy:apiKxRuleToggle'(rule: string, on: boolean): void
  'legacy:apiKxRuleDelete'(rule: string): void
  /** `vatdate`: it has to say what another date of the VAT registration is */
  'legacy:apiKxCompanySave'(changes: Partial<CompanyFacts>, vatDate?: VatDate): void
  /** a data URL, or empty */
  'legacy:apiKxLogoGet'(): string
  'legacy:apiKxLogoRemove'(): void
  'legacy:apiKxAccessAsk'(permission: CompliancePermission, why: string): void
  /** what owners haven't decided yet */
  'compliance.access'(): AccessRequest[]
  'legacy:apiKxAccessDecide'(request: string, yes: boolean): void

  'legacy:apiKxSugg'(): Suggestion[]
  /** the brief, and the address that opens it with the outside assistant */
  'legacy:apiKxAiClaude'(focus: ResearchFocus): { claudeUrl: string; claudePrompt: string }
  'legacy:apiKxAiImport'(answer: string): { found: number; passed: number }
  'legacy:apiKxAiSettings'(settings: { profile: string; autoNote: string }): void
  'legacy:apiKxSuggApprove'(suggestion: string, approval: SuggestionApproval): void
  'legacy:apiKxSuggDecide'(suggestion: string, action: 'later' | 'dismiss' | 'restore', note: string): void
}

export const complianceTraits = {
  'compliance.access': 'read',
  'legacy:apiKxDetail': 'read anew',
  'legacy:apiKxGuide': 'read',
  'legacy:apiKxFile': 'read apart',
  'legacy:apiKxSugg': 'read',
  'req.load': 'read anew',
} as const satisfies Traits<ComplianceMethods>

/** What of a task changes; `why` says it for one that is opened again. */
export type TaskChange = Partial<
  Pick<ComplianceTask, 'st' | 'owner' | 'details' | 't' | 'cat' | 'note' | 'proof' | 'due' | 'sd'>
> & {
  /** null for none */
  amt?: number | null | undefined
  why?: string | undefined
}

export type NewTask = Pick<ComplianceTask, 'rid' | 't' | 'due' | 'cat' | 'owner' | 'details'>

export type BulkChange = { owner: string } | { st: TaskState } | { due: string }

export interface TaskPost {
  task: string
  text: string
  files: string[]
  notify: string[]
}

export interface TaskUpload {
  /** or "COMPANY" */
  task: string
  doc: string
  step: number
  /** it goes with a post, which tells of it */
  quiet?: boolean | undefined
}

export type NewRequest = Pick<ComplianceRequest, 'task' | 'type' | 'ask' | 'detail' | 'due' | 'each'> & {
  people: Asked[]
}
