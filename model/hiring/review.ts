import type { OnboardingPreview } from '../journeys/onboarding-preview'
import type { AnswerFile, AnswerValue, Application, AwayRecord } from './application'
import type { Meetings } from './calls'
import type { JobQuestion, ReviewRules } from './job'
import type { JobStep } from './steps'

/** One application as its reviewers read it, as far as whoever asks may see it. */
export interface ApplicationDetail extends Meetings {
  row: Application
  /** what was asked when they began, whatever the job asks by now */
  job: Pick<ReviewRules, 'criteria' | 'minReviewers' | 'passScore'> & {
    id: string
    title: string
    form: JobQuestion[]
    steps: JobStep[]
    /** names of those whom the hire reports to */
    reportsTo: string[]
    /** who decides on them; empty where nobody does any more */
    decider: string
  }
  /** of the form, by question */
  form: Record<string, string | string[]>
  files: Record<string, AnswerFile>
  /** must-haves that they don't meet */
  knockouts: { question: string; reason: string }[]
  /** what else the form's rules marked */
  reviewFlags: string[]
  answers: MarkedAnswer[]
  canReview: boolean
  canDecide: boolean
  /** whoever asks only meets them in a live call */
  panelOnly: boolean
  myReview?: CandidateReview
  /** one for each live call that they scored */
  myReviews: CandidateReview[]
  reviews: CandidateReview[]
  /** how many people have scored them */
  scorers: number
  /** so many show once whoever asks has saved their own */
  othersHidden: number
  /** oldest first */
  timeline: TimelineEntry[]
  /** how often they left the page in timed steps */
  flags: { tab: number }
  /** what tells who they are was removed */
  purged: boolean
  /** in People, once hired */
  personId: string
  /** what they learn in their first weeks, for those who have a part in the job */
  onboarding?: OnboardingPreview | undefined
  /** whether whoever asks may bring a turned-down application back, withdraw an offer or remove the data */
  may: { reopen: boolean; withdrawOffer: boolean; erase: boolean }
  /** why it takes somebody else to bring it back; empty where whoever asks can */
  othersReopen: string
}

export interface MarkedAnswer {
  stepId: string
  blockId: string
  answer: AnswerValue
  /** places of the right options */
  correct?: number[]
  autoScore?: number
  maxScore?: number
  seconds: number
  attempts: number
  flags: { tab?: number; paste?: number }
  file?: AnswerFile
}

export const VERDICTS = { yes: 'Yes', maybe: 'Maybe', no: 'No' } as const
export type Verdict = keyof typeof VERDICTS

export interface CandidateReview {
  reviewerId: string
  reviewer: string
  /** 1 to 5, by line of the rubric */
  scores: Record<string, number>
  verdict: Verdict
  note: string
  /** of a hundred, twenty for each point */
  total: number
  /** the live call that it is of; empty for the application as a whole */
  stepId: string
}

export interface TimelineEntry {
  kind: string
  text: string
  /** a colleague's name, `applicant`, or nobody */
  by: string
  at: string
  /** when they left the page, on Dhaka's clock */
  switches?: AwayRecord[]
}

/** The share of its points that a step got, of what the service marks. */
export function stepPercent(answers: MarkedAnswer[], step: string) {
  const marked = answers.filter(({ stepId, maxScore }) => stepId === step && maxScore)
  const most = marked.reduce((sum, { maxScore = 0 }) => sum + maxScore, 0)
  return most
    ? Math.round((marked.reduce((sum, { autoScore = 0 }) => sum + autoScore, 0) / most) * 100)
    : undefined
}

/** Kept from reviewers until a decision, as it says who somebody is. */
export const tellsWho = ({ kind, blind }: Pick<JobQuestion, 'kind' | 'blind'>) =>
  Boolean(blind) || kind === 'cv' || kind === 'link' || kind === 'phone'
