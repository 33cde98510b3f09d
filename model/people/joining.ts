import type { PayoutAccount } from './payout'
import type { ContactEntry, PersonStatus } from './person'

export const SEND_BACK_TOPICS = [
  'NID photos',
  'Legal name',
  'Date of birth',
  'Address',
  'Emergency contacts',
  'References',
  'Payout account',
  'TIN',
]

/** What somebody agrees to when they sign. */
export const agreementPoints = ({ name, legalName }: { name: string; legalName?: string }) => [
  `Your appointment letter or agreement with ${legalName || name}`,
  `Keeping company and customer information confidential; work you make for ${name} belongs to it`,
  'The code of conduct, and the rules for company devices and data',
]

export interface InviteRequest {
  name: string
  email: string
  phone?: string
  fn: string
  title?: string
  type?: string
  start?: string
  basis?: string
  reportsTo?: string
  dept?: string
  /** a colleague has the same name, and that's meant */
  isMeant?: boolean | undefined
}

/** Somebody who is joining, as the company sees them. */
export interface JoiningPerson {
  id: string
  name: string
  /** worked here before, and is joining again */
  returns?: true
  status: PersonStatus
  title: string
  fn: string
  /** how many of the four steps are done */
  step: number
  invitedAt: string
  invitedBy: string
  submittedAt: string
  /** when they start or started, where their invitation says */
  startDate: string
  sentBack?: { note: string }
  /** through Hiring: they join from the page of their application, whose link never ends */
  isHired?: true
  /** the day on which their offer was withdrawn */
  calledOff?: string
  rev: number
  /** for those who approve */
  checks?: JoinerChecks
  /** who approves them, where the viewer had a hand in it already; in a sentence */
  waits?: string
}

export interface JoinerChecks {
  nidPhotos: boolean
  payoutNameMatches: boolean
  /** others who are paid into the same account */
  payoutSharedWith: string
  contract?: { name: string; status: string }
  signed: boolean
  references: number
}

/** A new joiner's own record, opened with their joining link. Identity numbers come masked. */
export interface Joiner {
  /** the next one to do */
  step: number
  consent: boolean
  data: Record<'s0' | 's1' | 's2' | 's3', boolean>
  /** a contract is to be read and accepted as the last step */
  contract: boolean
  sentBack: { fields: string[]; note: string } | null
  start: string
  title: string
  fn: string
  /** `logo` is a path, or empty */
  company: { name: string; legalName: string; logo: string }
  email: string
  phone: string
  saved: JoinerSaved
  has: Record<JoinPhoto, boolean>
  /** whether emails leave here, as their signing code does */
  mails: boolean
}

export interface JoinerSaved extends Partial<Omit<AboutYou, 'consent'>> {
  whatsapp?: string
  presentAddress?: string
  permanentAddress?: string
  emergency?: ContactEntry[]
  references?: ContactEntry[]
  nominees?: Nominee[]
  payout?: SavedPayout
  tin?: string
}

export interface AboutYou {
  consent: true
  legalName: string
  nameBangla: string
  preferredName: string
  dateOfBirth: string
  gender: string
  father: string
  mother: string
  maritalStatus: string
  spouse: string
  nationality: string
  nid: string
  passport: string
  bloodGroup: string
  religion: string
  education: string
  lastEmployer: string
}

export interface ContactAndFamily {
  phone: string
  whatsapp: string
  presentAddress: string
  permanentAddress: string
  emergency: ContactEntry[]
  references: ContactEntry[]
  nominees: Nominee[]
}

export interface GetPaid {
  payout: WithoutNumber & Partial<PayoutAccount>
  tin: string
}

/** Its number is masked. */
export type SavedPayout = WithoutNumber & { number: string }
type WithoutNumber = Omit<PayoutAccount, 'mfsNumber' | 'accountNumber'>

interface Nominee {
  name: string
  relation: string
  nid: string
  /** percent */
  share: number
}

export type JoinPhoto = 'nidFront' | 'nidBack' | 'photo'
