import type { ApplicantSource } from './application'

/** How hiring went for those who began to apply in a period. Shares are whole per cents, money whole taka; null is what can't be told. */
export interface HiringAnalytics {
  funnel: FunnelCount[]
  sources: SourceFigures[]
  applicants: ApplicantFigures
  time: TimeFigures
  steps: StepFigures[]
  questions: QuestionFigures[]
  scores: JobScores[]
  reviewers: ReviewerFigures[]
  fairness: FairnessFigures
  quality: QualityFigures
  interviews: InterviewFigures
}

/** The days on which they began, both included; without them, all there are. */
export interface BegunIn {
  from?: string | undefined
  to?: string | undefined
}

export interface FunnelCount {
  /** `views`, `started`, `submitted`, `step:` and its id, `passed`, `reviewed`, `approved`, `joined`, `probation` */
  key: string
  label: string
  /** who reached this stage and all before it */
  n: number
  /** of the stage before, who reached this one, and who didn't */
  conv: number | null
  drop: number | null
}

/** What came through one link, or from a source without one. */
export interface SourceFigures {
  source: ApplicantSource
  linkId: string
  label: string
  views: number
  applicants: number
  submitted: number
  passed: number
  hires: number
  onboarded: number
  spend: number
  perApplicant: number | null
  perHire: number | null
  completion: number | null
  passRate: number | null
}

export interface ApplicantFigures {
  /** where those stand who haven't sent it */
  dropoff: { at: string; n: number }[]
  devices: { device: string; n: number }[]
  completionMinutes: Spread
  /** by weekday, Sunday first, and hour in Dhaka */
  heatmap: number[][]
}

/** The middle one, and what the slowest quarter goes past. */
export interface Spread {
  median: number | null
  p75: number | null
}

export interface TimeFigures {
  byJob: ({ jobId: string; title: string; n: number } & Spread)[]
  stages: { stage: 'apply' | 'wait' | 'decide'; label: string; medianDays: number | null }[]
  /** by the first day of the week */
  weekly: { week: string; applicants: number; submitted: number; hires: number }[]
}

export interface StepFigures {
  jobId: string
  stepId: string
  t: string
  /** who opened it, finished it and passed */
  started: number
  completed: number
  passed: number
  /** who finished it and stopped later: nothing is marked before an application is sent */
  unmarked: number
  completion: number | null
  passRate: number | null
}

export interface QuestionFigures {
  blockId: string
  jobId: string
  stepId: string
  q: string
  n: number
  pctRight: number | null
  /** from -1 to 1: how much more often strong applicants get it right than weak ones */
  discrimination: number | null
  avgSeconds: number | null
  flag?: 'easy' | 'hard' | undefined
}

export interface JobScores {
  jobId: string
  title: string
  passMark: number | null
  /** `to` belongs to the next one, but for the last */
  buckets: { from: number; to: number; n: number }[]
  /** the newest of those whose reviews the viewer may know */
  pairs: { id: string; auto: number; review: number }[]
}

export interface ReviewerFigures {
  id: string
  name: string
  reviewed: number
  /** of a hundred */
  avg: number | null
  /** how far they are from colleagues who scored the same people, in points of a hundred */
  spread: number | null
  medianHours: number | null
}

export interface FairnessFigures {
  /** so few were sent that rates would mislead */
  hidden: boolean
  /** sent */
  n: number
  /** of those decided on, by what they answered; an answer that only a few gave is left out */
  groups: { gender: string; applicants: number; approved: number; rate: number }[]
  /** whether each group comes to four fifths of the highest rate */
  fourFifths: boolean | null
}

export const NO_GENDER = 'not given'

/** Hires, and how they did. */
export interface Lasting {
  key: string
  hires: number
  /** signed for work on their own, in their onboarding */
  gateL: number
  /** through with all of it */
  planDone: number
  /** still here after their probation */
  stayed: number
  /** whose probation is over, or who left in it; of all others nothing can be told yet */
  known: number
}

export interface QualityFigures {
  bySource: (Lasting & { key: ApplicantSource })[]
  byBand: Lasting[]
  byStep: (Lasting & { jobId: string; stepId: string; label: string; band: string })[]
  byReviewer: (Lasting & { label: string })[]
}

export interface InterviewFigures {
  funnel: Omit<FunnelCount, 'drop'>[]
  noShowRate: number | null
  medianDaysToCall: number | null
  noShows: { source: ApplicantSource; marked: number; noShows: number; rate: number | null }[]
}
