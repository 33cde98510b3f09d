import type {
  BookPerson,
  CertificateLine,
  CosecEvent,
  DecisionItem,
  MeetingRecord,
  NumberedKind,
  PaperKind,
} from './book'
import type { BookView } from './book-view'
import type { DecisionSpec, LetterCategory } from './decision'

/** What every paper of an event is written from. */
export interface PaperContext {
  C: BookView
  kind: NumberedKind
  no: number
  /** of the decision */
  date: string
  stage: IssueStage
  /** with its notice date, and whether that was short */
  m: MeetingRecord
  items: DecidedItem[]
  certs: CertificateLine[]
  seal: boolean
  /** the board meeting before this one */
  prev?: CosecEvent | undefined
  /** resolutions by circulation since then */
  circulars: CosecEvent[]
  /** who enters the minutes in the minute book */
  entry?: MinuteEntry | undefined
}

/** Only the notice or the circular goes out, or the decisions of an event that was called are recorded, or both at once. */
export type IssueStage = 'call' | 'record' | 'both'

export interface DecidedItem extends DecisionItem {
  /** stays while the pack is put together: the keys of its papers end in it */
  uid: string
  spec: DecisionSpec
}

export interface MinuteEntry {
  on: string
  by: string
  /** "Company Secretary" */
  as: string
}

/** One paper of a pack. */
export interface PaperSpec {
  /** unique in the pack, and the same whichever items were taken out before it */
  key: string
  kind: PaperKind
  title: string
  /** whether it's in the pack unless somebody says otherwise */
  on: boolean
  /** the line under it in the editor */
  why: string
  /** paper text; empty for a certificate */
  text: string
  layout: PaperLayout
  category?: LetterCategory | ''
}

export interface PaperLayout {
  sign: SignBlock
  /** "Date" unless given */
  dateLabel?: string
  /** escaped lines */
  to?: string[]
  subject?: string
  salutation?: string
  closing?: string
  enclosures?: string[]
  /** on every page: the chair's, or somebody's */
  initials?: true | PaperSigner
}

export interface PaperSigner {
  /** id of the colleague; empty for who signs in ink */
  pid: string
  name: string
  title: string
}

export type SignBlock =
  | ({ kind: 'order' | 'letter' | 'person' } & PaperSigner)
  | ({ kind: 'chair'; entry?: MinuteEntry | undefined } & PaperSigner)
  | { kind: 'certify' | 'certificate'; people: PaperSigner[] }
  | { kind: 'directors'; people: PaperSigner[]; label?: string }
  | { kind: 'none' }

export const paperSigner = (person: BookPerson | undefined, title: string): PaperSigner => ({
  pid: person?.personId ?? '',
  name: person?.name ?? '',
  title,
})
