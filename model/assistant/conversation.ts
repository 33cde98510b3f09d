import type { VexoConsent } from './consent'

/** A detail, as cards list them. */
export interface Pair {
  k: string
  v: string
}

export interface PageTarget {
  page: string
  params: Record<string, string>
}

/** Where the links of an answer lead, by what stands in it: `leave:3`. */
export type ReplyLinks = Record<string, PageTarget>

/** Something taken along with a question: a record, what was selected on a page, or a task handed over. */
export interface VexoTask {
  /** the part of the product it comes from */
  source: string
  id: string
  title: string
  /** what it is, such as "document" */
  what?: string
  /** it was attached to be asked about */
  about?: boolean
  /** selected on the screen */
  text?: string
  due?: string
  status?: string
}

export type VexoMessage = PersonMessage | VexoReply

export interface PersonMessage {
  who: 'person'
  id: string
  text: string
  /** the page it was sent from, by its title */
  page: string
  /** the title of what was taken along */
  att?: string
}

/** What one run produced, as it grows. */
export interface VexoReply extends ReplyBody {
  who: 'vexo'
  id: string
  done: boolean
  /** when the run began, in milliseconds */
  started: number
  phase: VexoPhase | 'done'
  module?: string
  ms?: number
  error?: string
}

/** What is kept of a reply. */
export interface ReplyBody {
  text: string
  plan: string[]
  steps: VexoStep[]
  acts: VexoAct[]
  /** ids */
  confirms: string[]
  usd?: number
  /** a backup model went on with it */
  fallback?: boolean
  links?: ReplyLinks
  sources?: VexoSource[]
  ask?: VexoAsk
}

export type VexoPhase = 'think' | 'find' | 'read' | 'change'

export interface VexoStep {
  id: string
  label: string
  state: 'run' | 'wait' | 'done' | 'fail'
  /** "danger" deletes, sends or moves money */
  kind: 'find' | 'read' | 'change' | 'danger' | 'open'
  /** the method it went through */
  action?: string
  detail?: string
  /** the entry of the plan it belongs to, from 1 */
  step?: number
  title?: string
  args?: Pair[]
  result?: string
  ms?: number
}

/** A change, and where it can be seen. */
export interface VexoAct extends PageTarget {
  id: string
  module: string
  label: string
  changes: Pair[]
  show?: PageTarget
  /** unset while it goes on */
  ok?: boolean
  error?: string
}

/** A change that waits for the person's yes. */
export interface VexoConfirm {
  id: string
  /** those of one group are answered together */
  group: string
  action: string
  title: string
  why: string
  kind: 'change' | 'danger'
  args: Pair[]
  state: ConfirmState
  live?: boolean
  error?: string
}

export type ConfirmState = 'waiting' | 'running' | 'declined' | 'done' | 'failed' | 'expired'

export interface VexoAsk {
  id: string
  questions: VexoQuestion[]
  answered?: { question: string; answer: string }[]
}

export interface VexoQuestion {
  /** a short tag before it */
  header?: string
  question: string
  /** several options may be picked */
  multi?: boolean
  /** a label that ends in "(recommended)" is what the assistant would choose */
  options: { label: string; description?: string }[]
}

/** A web page that an answer draws on. */
export interface VexoSource {
  url: string
  title: string
}

/** A conversation as it is kept. */
export interface VexoThread {
  id: string
  title: string
  confirms: StoredConfirm[]
  messages: StoredMessage[]
}

export interface StoredConfirm extends Pick<VexoConfirm, 'id' | 'group' | 'action' | 'title' | 'state'> {
  summary: string
  view: Pair[]
  /** why it failed */
  result?: string
}

export type StoredMessage =
  | { id: string; who: 'person'; body: { text: string; page?: { label: string }; att?: string } }
  | { id: string; who: 'vexo'; body: ReplyBody }

/** How far the assistant goes without asking. */
export type ApprovalMode = 'ask' | 'changes' | 'all'

export interface Approval {
  auto: ApprovalMode
  /** the most this person may choose */
  max: ApprovalMode
}

/** What the assistant is for the caller just now. */
export interface VexoBoot {
  mode: VexoMode
  ready: boolean
  /** may open its settings */
  canSettings: boolean
  /** why it can't be used now; empty when it can */
  blocked: string
  /** absent while nothing leaves for an AI provider */
  consent?: VexoConsent
  approval?: Approval
  /** of this month, in US dollars; 0 for none */
  allowance: { cap: number; pct: number }
  threads: { id: string; title: string }[]
}

/** Whether it acts for people, only answers them, or isn't there for them. */
export type VexoMode = 'act' | 'ask' | 'off'
