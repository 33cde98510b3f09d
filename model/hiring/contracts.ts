import type { LetterCompany } from '../letters/letter'
import type { Letterhead } from '../letters/letterhead'
import type { Block } from '../papers/paper'
import type { RichDoc } from '../rich/rich-doc'
import type { ContractTerms } from './job-contract'

export interface ContractLayout {
  header: boolean
  footer: boolean
  pages: 'all' | 'first'
  /** millimetres, 12 to 35 */
  margin: number
  /** stamps the company's seal beside the signatures */
  seal: boolean
}

export const USUAL_LAYOUT: ContractLayout = {
  header: true,
  footer: true,
  pages: 'all',
  margin: 20,
  seal: true,
}
export const MOST_SIGNERS = 2

/** What its editor changes and sends back. */
export interface ContractDraft {
  id: string
  name: string
  kind: string
  /** when to use it */
  summary: string
  doc: RichDoc
  layout: ContractLayout
  signers: string[]
}

export const EMPTY_CONTRACT_DOC: RichDoc = {
  type: 'doc',
  content: [
    { type: 'heading', attrs: { level: 1 }, content: [{ type: 'text', text: 'Contract' }] },
    { type: 'paragraph' },
  ],
}

export const draftOf = ({ id, name, kind, summary, doc, layout, signers }: ContractDoc): ContractDraft => ({
  ...{ id, name, kind, summary, doc, layout, signers },
})

/** Creating one sends only what it begins with. */
export type ContractSave = Pick<ContractDraft, 'id' | 'name' | 'kind' | 'doc'> &
  Partial<ContractDraft> & {
    /** what changed */
    note?: string
    /** the version that was changed: it's refused when somebody else saved since */
    rev?: number
  }

/** A contract of the library, as its editor gets it. */
export interface ContractDoc extends ContractDraft {
  rev: number
  version: number
  archived: boolean
  updatedBy: string
  jobs: { id: string; title: string }[]
  /** the newest first */
  versions: ContractVersionEntry[]
  /** chosen from the company's signatories, as nobody has said yet who signs it */
  signersAuto: boolean
}

export interface ContractVersionEntry {
  version: number
  savedBy: string
  savedAt: string
  note: string
}

export interface ContractSummary {
  id: string
  name: string
  summary: string
  kind: string
  version: number
  archived: boolean
  /** one of those that every company starts with */
  seeded: boolean
  jobs: { id: string; title: string }[]
}

export interface ContractSigner {
  id: string
  name: string
  title: string
  /** the signature as a data URL, or empty */
  image: string
  hasImage: boolean
}

export interface ContractClause {
  id: string
  topic: string
  t: string
  /** its plain text, without its title */
  markdown: string
  doc: RichDoc
}

export interface ContractLibraryData {
  templates: ContractSummary[]
  /** the company's own fields with what they say now; empty where nobody set it */
  companyFields: { key: string; value: string }[]
  clauses: ContractClause[]
  letterhead: Letterhead
  company: LetterCompany
  signatories: ContractSigner[]
  /** people on record who could sign */
  suggestedSigners: { name: string; title: string; from: string }[]
  seal: string
  hasSeal: boolean
  canEdit: boolean
  /** adds signatories, their signatures and the seal */
  canSign: boolean
}

/** A text that isn't saved, or not as it is, with the terms of the job that it is looked at for. */
export type PreviewedContract = Pick<ContractDraft, 'name' | 'kind' | 'doc' | 'layout' | 'signers'> & {
  terms?: ContractTerms
}

export interface ContractsToSend {
  /** with the whole taka a month that each names; 0 where it names none */
  papers: { name: string; pay: number }[]
  /** by which legal minimum they pay too little; empty where they don't */
  lowPay: string
}

export interface ContractPreview {
  /** the filled text, for `contractPaper` */
  body: Block[]
  /** labels of the fields without a value */
  missing: string[]
  /** by which legal minimum the job's terms pay too little; empty where they don't */
  lowPay: string
  signers: ContractSigner[]
  /** the PDF, where it was asked for */
  b64?: string
}

/** One that somebody was sent, as the hiring team follows it. */
export interface ApplicantContract {
  id: string
  name: string
  version: number
  status: 'sent' | 'viewed' | 'accepted' | 'withdrawn'
  sentAt: string
  sentBy: string
  viewedAt: string
  acceptedAt: string
  acceptedName: string
  acceptedIp: string
  hash: string
  withdrawnBy: string
  withdrawnAt: string
  withdrawnReason: string
  download: boolean
  /** of a stay before this one */
  isPast: boolean
  /** labels of what the company has to fill in before they can accept it */
  gaps: string[]
}
