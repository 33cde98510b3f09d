import type { LetterDoc } from '../letters/letter-doc'

export interface ContractLayout {
  header: boolean
  footer: boolean
  pages: 'all' | 'first'
  /** millimetres, 12 to 35 */
  margin: number
  /** stamps the company's seal beside the signatures */
  seal: boolean
}

/** What its editor changes and sends back. */
export interface ContractDraft {
  id: string
  name: string
  kind: string
  /** when to use it */
  summary: string
  doc: LetterDoc
  layout: ContractLayout
  signers: string[]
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
}
