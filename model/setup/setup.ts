import type { VatDate } from '../company/details'
import type { Sells } from '../money/setup'

/** The parts of the product that open once somebody has answered a few questions. */
export const SETUP_PARTS = ['money', 'compliance', 'documents'] as const
export type SetupModule = (typeof SETUP_PARTS)[number]

export const SETUP_SECTIONS = ['basics', ...SETUP_PARTS] as const
export type SetupSectionId = (typeof SETUP_SECTIONS)[number]

export const ANSWER_LABELS = {
  done: 'Done',
  estimate: 'Estimate',
  later: 'Later',
  dont: "Don't have it",
  na: 'Not applicable',
} as const
export type AnswerKind = keyof typeof ANSWER_LABELS
export type GivenAnswer = Exclude<AnswerKind, 'estimate'>

/** What is known of a company's setup, as far as whoever asks has to do with it. */
export interface OnboardState {
  sections: Record<SetupSectionId, SetupSection>
  /** its details by the labels under which Compliance shows them as well */
  company: { name: string; fields: Record<string, string> }
  options: { legal_forms: readonly string[]; year_ends: readonly string[]; licence_from: readonly string[] }
  today: string
  can: {
    /** the sections whose questions are theirs to answer */
    answer: SetupSectionId[]
    open_anyway: boolean
  }
  /** the papers that each company should have at hand */
  file: ChecklistPaper[]
}

export interface SetupSection {
  open: boolean
  /** per cent */
  progress: number
  why: '' | WhyOpen
  /** none for those who wait */
  steps: SetupStep[]
}

/** A company used it before there were questions; all are answered; or somebody didn't want to wait for that. */
export type WhyOpen = 'in_use' | 'answered' | 'anyway'

export interface SetupStep {
  id: string
  required: boolean
  state?: AnswerKind
  data: StepValues
}

export interface ChecklistPaper {
  key: PaperKey
  have: boolean
}

/** The answer of a step, whichever it is; each reads its own. */
export type StepValues = Partial<
  IdentityAnswer &
    TaxAnswer &
    ContactAnswer &
    WorkAnswer &
    StartAnswer &
    SupplyAnswer &
    RegistrationsAnswer &
    StandAnswer &
    ReturnsAnswer &
    AdvisersAnswer &
    TrackAnswer &
    ChecklistAnswer
>

export interface IdentityAnswer {
  legal_name: string
  legal_form: string
  reg_no: string
  incorporated: string
  year_end: string
}

export const VAT_ANSWERS = ['registered', 'enlisted', 'not_registered', 'applied'] as const
export type VatAnswer = (typeof VAT_ANSWERS)[number]

export interface TaxAnswer {
  tin: string
  vat: VatAnswer
  bin: string
  vat_from: string
  /** asked for where another date changes the VAT of sales */
  vat_date?: VatDate
}

export interface ContactAnswer {
  office: string
  phone: string
  email: string
  website: string
}

export interface WorkAnswer {
  sells: Sells[]
  employees: number
  salaries: boolean
  rent: boolean
  suppliers: boolean
}

export const BOOKS_STARTS = ['new', 'catchup', 'tb', 'not_sure'] as const
export interface StartAnswer {
  how: (typeof BOOKS_STARTS)[number]
}

export interface SupplyAnswer {
  kind: 'service' | 'trader' | 'manufacturer' | 'mixed'
}

export interface RegistrationsAnswer {
  licence_from: string
  licence_no: string
  licence_to: string
  startup_no: string
}

/** When each was last done: a month, a year or a day, or one of these; empty where nobody said. */
export interface StandAnswer {
  vat_return: string
  tax_return: string
  agm: string
  audit: string
}
export const NEVER = 'never'
export const UNKNOWN = 'unknown'

export interface ReturnsAnswer {
  returns: 'monthly' | 'quarterly'
  division: string
}

export interface AdvisersAnswer {
  auditor: string
  itp: string
}

export interface TrackAnswer {
  track_from: string
}

export const PAPER_LABELS = {
  incorporation: 'Certificate of incorporation',
  moa_aoa: 'Memorandum and articles',
  rjsc_return: 'Latest RJSC return (Schedule X, Form XII)',
  tin: 'e-TIN certificate',
  bin: 'BIN / VAT registration',
  trade_licence: 'Trade licence (this year)',
  bank_account: 'Bank account letter',
  lease: 'Office lease',
  audit_report: 'Latest audited accounts',
  tax_return: 'Latest income tax return',
  vat_return: 'Latest VAT return',
  insurance: 'Insurance policy',
} as const
export type PaperKey = keyof typeof PAPER_LABELS

export const PAPER_ANSWERS = { have: 'Have it', ask: 'Ask for it', dont: "Don't have", na: 'N/A' } as const
export type PaperAnswer = keyof typeof PAPER_ANSWERS | ''

export interface ChecklistAnswer {
  items: Partial<Record<PaperKey, PaperAnswer>>
}

export const setupStepData = (
  { sections }: OnboardState,
  section: SetupSectionId,
  step: string,
): StepValues => sections[section].steps.find(({ id }) => id === step)?.data ?? {}

/** Whether it waits for somebody to come back to it. */
export const isLeftForLater = ({ state }: Pick<SetupStep, 'state'>) => state === 'later' || state === 'dont'
