import type { FileData } from '../kernel/files'
import type { Page, PageAsked } from '../page'
import type { Traits } from '../traits'
import type {
  FileSend,
  InboxItem,
  IssuedLetter,
  IssuedLetters,
  LetterDue,
  LettersInWork,
  PersonDocument,
  Recipients,
  RegisterAsked,
  RegisterCounts,
  RegisterEntry,
  SendDetail,
  SendRecipient,
} from './sending'

export interface SendingMethods {
  'docs.recipients'(): Recipients
  'docs.send'(sending: FileSend | IssuedLetter): IssuedLetters
  /** what stands, the newest first */
  'docs.register'(asked: RegisterAsked): Page<RegisterEntry>
  'docs.register.counts'(): RegisterCounts
  /** whoever will soon expect a letter */
  'docs.suggest'(): LetterDue[]
  /** letters to many that are on their way */
  'docs.writing'(): LettersInWork[]
  'docs.detail'(document: string): SendDetail
  /** who got it, by name */
  'docs.detail.people'(document: string, asked: PageAsked): Page<SendRecipient>
  /** answers how many were reminded: nobody twice in twelve hours */
  'docs.remind'(document: string): { reminded: number }
  /** hides it from whoever got it, or shows it again */
  'docs.archive'(document: string, archived: boolean): void
  'docs.revoke'(ref: string, reason: string): void
  'docs.inbox'(asked: PageAsked): Page<InboxItem>
  /** what was sent to somebody, for them and those who answer for them */
  'docs.person'(person: string, asked: PageAsked): Page<PersonDocument>
  /** somebody's copy, or with an empty person the caller's own, else the document as it was sent */
  'docs.open'(document: string, person: string): FileData
  'docs.ack'(document: string): { acked: string }
}

export const sendingTraits = {
  'docs.recipients': 'read',
  'docs.register': 'read',
  'docs.register.counts': 'read',
  'docs.suggest': 'read',
  'docs.writing': 'read',
  'docs.detail': 'read',
  'docs.detail.people': 'read',
  'docs.inbox': 'read',
  'docs.person': 'read',
  'docs.open': 'read apart',
} as const satisfies Traits<SendingMethods>
