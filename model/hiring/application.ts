export const APPLICATION_STATES = {
  started: 'Applying',
  submitted: 'New',
  in_review: 'In review',
  approved: 'Approved',
  rejected: 'Not selected',
  withdrawn: 'Withdrew',
} as const
export type ApplicationState = keyof typeof APPLICATION_STATES

/** Sent, and waiting for a decision. */
export const OPEN_STATES = ['submitted', 'in_review'] as const satisfies ApplicationState[]
export const isUndecided = (status: ApplicationState) => (OPEN_STATES as ApplicationState[]).includes(status)

export const APPLICANT_SOURCES = {
  facebook: { label: 'Facebook', hint: 'Page posts and ads' },
  linkedin: { label: 'LinkedIn', hint: 'Posts and job ads' },
  website: { label: 'Website', hint: 'Your careers page' },
  bdjobs: { label: 'Bdjobs', hint: 'Job board listing' },
  whatsapp: { label: 'WhatsApp', hint: 'Groups and status' },
  referral: { label: 'Referral', hint: 'Shared by your team' },
  other: { label: 'Other', hint: 'Anywhere else' },
} as const
export type ApplicantSource = keyof typeof APPLICANT_SOURCES

/** An application in lists. While `blind`, who it is from is not in it. */
export interface Application {
  id: string
  name: string
  email: string
  phone: string
  blind: boolean
  jobId: string
  jobTitle: string
  source: ApplicantSource
  /** of the job's link that they came through */
  linkLabel?: string
  status: ApplicationState
  /** set aside without telling them */
  held: boolean
  /** where they are: "Form", or the title of a step */
  stage: string
  autoScore: number | null
  reviewScore: number | null
  flags: number
  knockedOut: boolean
  startedAt: string
  submittedAt: string
  /** only the job's hiring manager does */
  canDecide: boolean
}

/** How an answer stands with its question. */
export interface StepAnswer {
  /** a place in the options, several, a text, or what was typed; nothing for a file */
  answer: AnswerValue
  file?: AnswerFile
  /** tries used on a recording */
  attempts: number
  savedAt: string
}

export type AnswerValue = null | number | number[] | string | TypedText

export interface TypedText {
  text: string
  seconds: number
  /** they said that they can't type the language */
  cantType?: true
}

export interface AnswerFile {
  name: string
  url: string
  mime: string
  size: number
}

/** They left the page during a timed step; a signal, never a fail. */
export interface AwayRecord {
  q: string
  at: string
  backAt: string
  awayMs: number | null
  how: 'hidden' | 'blur' | 'fullscreen' | ''
  timeLeft: number | null
  copyBefore?: number
  pasteAfter?: number
  env: string
}

/** Whoever is reviewed blind goes by the number of their application. */
export const shownName = ({ id, name, blind }: { id: string; name?: string; blind?: boolean }) =>
  blind || !name ? `Candidate ${id}` : name
