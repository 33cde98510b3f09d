import type { DueFrequency } from './due-code'

/** Research that an outside assistant does: it is handed a brief, and its answer is pasted back. */
export interface ResearchState {
  /** suggestions that wait for a decision */
  pending: number
  /** newest first */
  runs: ResearchRun[]
  /** since when a brief is out without an answer */
  waiting?: { started: string }
  /** shown about research that somebody has scheduled elsewhere */
  autoNote: string
  canRun: boolean
  canApprove: boolean
  /** what the brief says of the company */
  profile: string
}

export const RUN_STAGE_WORDS = {
  waiting: 'waiting for Claude',
  done: 'done',
  failed: 'failed',
  expired: 'no result',
  replaced: 'replaced',
}

export interface ResearchRun {
  id: string
  stage: keyof typeof RUN_STAGE_WORDS
  started: string
  finished: string
  /** how many findings were read, and how many passed the checks */
  found: number
  kept: number
  by: string
  note: string
}

export const RESEARCH_FOCUS = {
  all: 'Research everything',
  opps: 'Only opportunities',
  watch: 'Only law changes',
}
export type ResearchFocus = keyof typeof RESEARCH_FOCUS

export interface Suggestion {
  id: string
  title: string
  /** "Law change" and "Correction" become a review task, all else an obligation */
  kind: string
  category: string
  /** 1 to 5 */
  impact: number
  confidence: number
  /** "Industry pack · Garments", or where else it came from */
  origin: string
  authority: string
  repeats: DueFrequency
  due_rule: string
  deadline: string
  deadline_why: string
  effective: string
  what_changed: string
  /** ids of obligations */
  affects: string[]
  why: string
  gain: string
  if_ignored: string
  eligibility: string
  caveats: string
  cost: string
  effort: string
  verifier: string
  sources: { url: string; title: string }[]
  steps: { t: string; d: string; u: string }[]
  docs: string[]
  st: 'Pending' | 'Later' | 'Approved' | 'Dismissed'
  by: string
  at: string
  /** the day on which a parked one comes back */
  snooze: string
  note: string
  /** the task that approving it made */
  task: string
}

export const isLawChange = ({ kind }: Pick<Suggestion, 'kind'>) =>
  kind === 'Law change' || kind === 'Correction'

const FROM_PACK = 'Industry pack · '

export const packOrigin = (pack: string) => `${FROM_PACK}${pack}`

/** The name of the industry pack that brought it, or nothing. */
export const packOf = ({ origin }: Pick<Suggestion, 'origin'>) =>
  origin.startsWith(FROM_PACK) ? origin.slice(FROM_PACK.length) : ''

export interface SuggestionApproval {
  owner: string
  due: string
  repeats: DueFrequency
  rule: string
}
