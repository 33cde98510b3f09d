import type { LetterDoc } from './letter-doc'
import type { Letterhead } from './letterhead'

/** A detail that the service fills into letters. */
export interface LetterField {
  key: string
  label: string
  /** "Private" marks what not everyone may put into a letter */
  group: string
  sample: string
}

export interface LetterTemplate {
  /** empty until it's saved */
  key: string
  name: string
  grp: string
  descr: string
  /** stands for the kind in reference numbers */
  code: string
  /** may hold fields: "{name}" */
  subject: string
  body: LetterDoc
  asks: LetterAsk[]
  opts: LetterOptions
  builtin?: boolean
  /** a built-in one whose wording the company changed */
  edited?: boolean
  hidden?: boolean
  /** absent counts as yes */
  canIssue?: boolean
  /** the one thing that keeps the reader from issuing it, where somebody can give them the right to */
  keptBack?: string
  version: number
  updatedBy: string
  updatedAt: string
}

/** In the order of menus. */
export const ASK_TYPES = {
  text: 'Text',
  long: 'Paragraph',
  date: 'Date',
  money: 'Amount (BDT)',
  number: 'Number',
  select: 'Choice',
}

/** A detail that is asked for whenever a letter is made. */
export interface LetterAsk {
  key: string
  label: string
  type: keyof typeof ASK_TYPES
  options?: string[]
  /** left blank, its paragraph, item or row is left out */
  optional?: boolean
  /** "today", "today+30", or a text */
  def?: string
  hint?: string
}

export interface LetterOptions {
  /** opens with the person's name; else it's to whom it may concern */
  addressed: boolean
  heading: string
  closing: string
  /** what the person signs at the foot */
  sign: '' | 'accept' | 'receipt'
  seal: boolean
  /** asks the person to confirm that they have read it */
  ack: boolean
  requestable: boolean
}

export interface LetterGroup {
  id: string
  label: string
}

export interface ReferenceStyle {
  /** with {CO}, {TYPE}, {YYYY}, {YY}, {MM} and {SEQ} */
  pattern: string
  co: string
  digits: number
}

export interface LetterLibrary {
  templates: LetterTemplate[]
  groups: LetterGroup[]
  fields: LetterField[]
  refExample: string
  refStyle: ReferenceStyle
  /** letters carry a code that leads to their check page */
  verify: boolean
  seal: string
  sealFrom: 'pay' | 'letters' | ''
  canEdit: boolean
  canSeal: boolean
  canPrivate: { salary: boolean; passport: boolean }
}

export interface LetterAudience {
  people: LetterPerson[]
  signatories: Signatory[]
  /** who is signed in */
  signer: Signer
  company: LetterCompany
  letterhead: Letterhead
  canBrand: boolean
  canSign: boolean
  teams: string[]
}

export interface LetterPerson {
  id: string
  /** the staff id */
  pid: string
  name: string
  title: string
  team: string
  fn: string
  start: string
  probationEnd: string
  /** of whoever leaves, or has left */
  lastDay?: string
  type: string
  gender: string
  /** whom they report to */
  manager?: string
  /** the days and hours they work, in words */
  hours?: string
  /** can't sign in: what is sent reaches them on paper alone */
  isOffline?: boolean
}

export interface Signer {
  name: string
  title?: string
  /** the signature as a data URL */
  image?: string
}

export interface Signatory extends Signer {
  id: string
  /** the templates that they sign unless somebody picks another */
  defaultFor: string[]
}

export interface LetterCompany {
  name: string
  legalName: string
  address: string
  phone: string
  email: string
  website: string
  /** a data URL */
  logo: string
  reg: string
  tin: string
}

/** The name that papers print. */
export const printedName = ({ legalName, name }: Pick<LetterCompany, 'legalName' | 'name'>) =>
  legalName || name
