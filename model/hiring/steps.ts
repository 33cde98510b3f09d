import { sumOf } from '../numbers'

/** What applicants do, in its order: tests that they take on the site, and live calls that the hiring team books. */
export type JobStep = TestStep | CallStep

interface AnyStep {
  id: string
  t: string
  /** of a test, its timer; of a call, its length */
  minutes?: number
}

export interface TestStep extends AnyStep {
  kind: 'assessment'
  blocks: StepBlock[]
  /** per cent of the points that the service marks */
  passMark?: number
  randomise?: boolean
  intro?: string
  introBn?: string
}

export interface CallStep extends AnyStep {
  kind: 'call'
  blocks: []
  mode?: CallMode
  panel?: string[]
  extraEmails?: string[]
  meetLink?: string
  place?: string
  /** several applicants in one call */
  group?: { max: number }
  inviteText?: string
}

export const CALL_MODES = { video: 'Video', phone: 'Phone', 'in-person': 'In person' } as const
export type CallMode = keyof typeof CALL_MODES

export const isCallStep = (step: JobStep): step is CallStep => step.kind === 'call'

export const STEP_BLOCK_KINDS = {
  quiz: { label: 'Quiz question', hint: 'Marked automatically', group: 'auto' },
  scenario: { label: 'Scenario', hint: 'Pick the best reply', group: 'auto' },
  number: { label: 'Number answer', hint: 'A sum, marked automatically', group: 'auto' },
  typing: { label: 'Typing test', hint: 'Speed and accuracy', group: 'auto' },
  written: { label: 'Written answer', hint: 'A reviewer scores it', group: 'judge' },
  video: { label: 'Video answer', hint: 'Recorded on their phone', group: 'judge' },
  voice: { label: 'Voice answer', hint: 'Recorded, then scored', group: 'judge' },
  upload: { label: 'Upload', hint: 'A file they made', group: 'judge' },
  link: { label: 'Link', hint: 'Work they can show', group: 'judge' },
} as const
export type BlockKind = keyof typeof STEP_BLOCK_KINDS

/** Answered with a file: recorded, or picked. */
export const isFileBlock = (kind: BlockKind) => kind === 'video' || kind === 'voice' || kind === 'upload'

export const isAutoMarked = (kind: BlockKind) => STEP_BLOCK_KINDS[kind].group === 'auto'

export interface StepBlock {
  id: string
  type: BlockKind
  q: string
  bn?: string
  /** optional only where this is false */
  required?: boolean
  points?: number
  /** for reviewers alone */
  guide?: string
  kind?: 'single' | 'multi'
  options?: BlockOption[]
  unit?: string
  text?: string
  lang?: 'en' | 'bn'
  limitSec?: number
  targetWpm?: number
  minAccuracy?: number
  /** the least and the most */
  words?: [number, number]
  prepSec?: number
  answerSec?: number
  attempts?: number
  accept?: string
}

export interface BlockOption {
  /** answers are kept by it, so that no other order changes a mark; the service gives new ones theirs */
  id?: string
  t: string
  ok?: boolean
  pts?: number
}

/** How long an applicant needs: the timer where there is one. */
export const stepMinutes = ({ minutes, blocks }: JobStep) =>
  minutes || Math.max(1, Math.round(sumOf<StepBlock>(blocks, blockMinutes)))

const blockMinutes = ({ type, prepSec = 0, answerSec = 0 }: StepBlock) =>
  (prepSec + answerSec) / 60 + (MINUTES[type] ?? 0)

const MINUTES: Partial<Record<BlockKind, number>> = {
  quiz: 0.75,
  scenario: 0.75,
  number: 0.75,
  written: 4,
  upload: 2,
  link: 2,
}
