import type { AnswerFile, ApplicationState, StepAnswer } from '../hiring/application'
import type { Rsvp } from '../hiring/calls'
import type { QuestionKind } from '../hiring/job'
import type { BlockKind, CallMode } from '../hiring/steps'

/** Who applies, with all that they applied for. */
export interface CandidateMe {
  candidate: { name: string; phone: string; email: string }
  apps: CandidateAppRow[]
  /** part of VexoKX doesn't answer just now: there may be more of them */
  isAway?: boolean
}

export interface CandidateAppRow {
  /** in the address of their application */
  id: string
  careersSlug: string
  jobSlug: string
  status: ApplicationState
  job: string
  company: string
  logo: string
  /** what happens next, as a sentence */
  next: string
  /** they had the job and left it, so they can apply for it anew */
  isOver?: boolean
}

/** An application as whoever applies works on it: nothing in it tells what is right. */
export interface CandidateApplication {
  id: string
  status: ApplicationState
  /** the service's clock, in ms */
  now: number
  job: { title: string }
  company: SiteCompany
  accent: string
  formIntro: string
  form: ApplicationField[]
  values: Record<string, string | string[]>
  files: Record<string, AnswerFile>
  steps: ApplicationStep[]
  progress: Record<string, StepProgress>
  answers: Record<string, StepAnswer>
  /** the answers are closed */
  finished: boolean
  limits: { uploadMb: number }
  /** one line about tools that write */
  aiPolicy: string
  /** a step closes once the next one is started */
  oneAttempt: boolean
  calls: CandidateCall[]
  /** once they are hired */
  joining?: JoiningState | undefined
  /** where the job stands, once they had it and left: they can apply for it anew */
  formerJob?: string
  interview?: { at: string; atMs: number; link: string; wish: string } | undefined
}

export interface JoiningState {
  /** to fill in, sent back, waiting for approval, or let in */
  status: 'todo' | 'fix' | 'sent' | 'done'
  /** the next of the four steps */
  step: number
  /** a contract is accepted as the last one */
  contract: boolean
  start: string
  /** a Dhaka time */
  sentAt: string
}

export interface StepProgress {
  startedAt: string
  endsAt?: string
  /** when it was closed for good, as another one was started */
  leftAt?: string
}

export interface SiteCompany {
  name: string
  logo: string
}

export interface ApplicationField {
  id: string
  kind: QuestionKind
  label: string
  bn?: string | undefined
  help?: string | undefined
  required: boolean
  options?: string[] | undefined
}

export interface ApplicationStep {
  id: string
  t: string
  kind: 'assessment' | 'call'
  minutes?: number | undefined
  intro?: string | undefined
  introBn?: string | undefined
  blocks: AskedBlock[]
}

/** A question without its points, its right answers and what reviewers look for. */
export interface AskedBlock {
  id: string
  type: BlockKind
  q: string
  bn?: string | undefined
  required: boolean
  kind?: 'single' | 'multi' | undefined
  options?: { t: string }[] | undefined
  unit?: string | undefined
  text?: string | undefined
  lang?: 'en' | 'bn' | undefined
  limitSec?: number | undefined
  words?: [number, number] | undefined
  prepSec?: number | undefined
  answerSec?: number | undefined
  attempts?: number | undefined
  accept?: string | undefined
}

export interface CandidateCall {
  id: string
  title: string
  startsAt: string
  startsAtMs: number
  minutes: number
  status: 'scheduled' | 'cancelled' | 'done'
  mode: CallMode
  link: string
  joinFromMs: number
  rsvp: Rsvp
  rescheduleNote: string
  group: string
  place: string
}

/** What the link in an invitation did. */
export interface RsvpLinkAnswer {
  /** `yes` once they are confirmed; anything else when the interview isn't on any more */
  rsvp: Rsvp
  company: string
  job: string
  /** on Dhaka's clock */
  startsAt: string
}

export interface PublicCareers {
  slug: string
  company: SiteCompany
  accent: string
  intro: string
  jobs: {
    slug: string
    title: string
    location: string
    workType: string
    salary: string
    minutes: number
    closesOn: string
  }[]
}
