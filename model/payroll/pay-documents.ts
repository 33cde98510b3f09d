import type { Paper } from '../papers/paper'
import type { Challan } from './pay-year'
import type { SheetLine } from './salary-month'

export type PayDocKind = 'slip' | 'cert' | 'emp'

/** A pay slip, a certificate of salary and tax, or one of employment, as somebody asked for it. */
export interface PayDocOrder {
  kind: PayDocKind
  /** whose */
  id: string
  /** the month, empty for the last one that was saved; for a certificate of tax the July that begins the income year */
  per: string
  /** printed on a slip */
  paid: string
  /** of issue */
  date: string
  seal: boolean
  /** to whom an employment certificate is addressed, and what for */
  to: string
  pur: string
}

/** What a document waits for before anybody signs it: its pay can still change, or its tax isn't deposited. */
export type PayDocDraft = 'approval' | 'deposits'

/** The paper as it would be sent, and where to. */
export interface PayDoc {
  paper: Paper
  /** the file's */
  name: string
  /** empty without an address */
  to: string
  /** why it is unsigned, and can't be sent */
  draft: PayDocDraft | false
  /** as it was asked for, or found */
  per: string
  /** months whose tax it tells of, and where that was deposited */
  deposits: Deposit[]
  /** what they were sent of this sort before, and still have */
  sent: SentPayDoc[]
}

/** A copy among the documents. */
export interface SentPayDoc {
  id: string
  title: string
  at: string
}

export interface Deposit extends Challan {
  m: string
  tax: number
}

/** Slips for everybody who was paid in a month. */
export type SlipsOrder = Pick<PayDocOrder, 'per' | 'paid' | 'date' | 'seal'>

interface SlipOfPerson {
  id: string
  name: string
  to: string
  /** `filed` lies among their documents, as there is no mail server */
  outcome: '' | 'sent' | 'filed' | 'failed'
}

export const hasSlip = ({ outcome }: SlipOfPerson) => outcome === 'sent' || outcome === 'filed'

export const waitsForSlip = (slip: SlipOfPerson) => Boolean(slip.to) && !hasSlip(slip)

/** How far a month's slips are. */
export interface SlipsState {
  /** until then, nobody is sent theirs */
  isApproved: boolean
  /** of the month's tax, where some was withheld */
  deposit?: Deposit
  people: SlipOfPerson[]
  running: boolean
  done: number
  total: number
}

/** Somebody's own pay slip, among their documents. */
export interface OwnSlip {
  id: string
  month: string
}

export interface SlipFigures extends OwnSlip, Pick<SheetLine, 'tax' | 'employeePf' | 'loan' | 'attendance'> {
  /** what they take home by it */
  net: number
  /** before anything was kept back */
  gross: number
  /** what stands there as bonus, arrear, leave or overtime */
  bonus: number
}

/** Who signs pay documents, and with what. */
export interface PayBrand {
  /** `a` signs certificates and checks slips, `b` authorises slips */
  signers: Record<'a' | 'b', PaySigner> | null
  canEdit: boolean
  /** data URLs; empty without one */
  images: Record<PayImage, string>
  /** they are there for whoever issues documents with them */
  imagesHidden?: true
}

export interface PaySigner {
  name: string
  role: string
}

export type PayImage = 'sigA' | 'sigB' | 'seal'
