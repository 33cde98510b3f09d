import type {
  BookBankAccount,
  BookCharge,
  BookHolding,
  BookInterest,
  BookOffice,
  BookPerson,
  BookSettings,
  CosecEvent,
} from '../../../model/secretarial/book'
import { kind } from '../../kernel/store/kind'

type Kept<T> = Omit<T, 'id'>

/** The law wants all of this kept, whoever leaves: only what was typed by mistake is removed. */
const KEPT = { area: 'secretarial', history: true } as const

export const BookPeople = kind<Kept<BookPerson>>('book_person', KEPT)
export const Offices = kind<Kept<BookOffice>>('book_office', KEPT)
/** In the order in which they were entered. */
export const Holdings = kind<Kept<BookHolding>>('book_holding', KEPT)
export const Charges = kind<Kept<BookCharge>>('book_charge', KEPT)
export const Interests = kind<BookInterest>('book_interest', KEPT)
export const BankAccounts = kind<Kept<BookBankAccount> & { place: number }>('book_bank', KEPT)
export const Settings = kind<Omit<BookSettings, 'banks'>>('book_settings', KEPT)

/** A meeting, a resolution or a letter, with what it brought about. */
export interface StoredEvent extends Omit<Kept<CosecEvent>, 'withdrawnDocs'> {
  at: string
  by: string
  filings: Filing[]
  changes: BookChange[]
  /** of a certified copy, the event whose resolution it copies */
  copyOf?: string
}

interface Filing {
  title: string
  due: string
  /** "Act s.115(2)" */
  law: string
}

/** What a decision did to one record of the book: undoing it puts that back. */
export interface BookChange {
  /** its kind, or `company` for what the company's papers print of it */
  of: string
  id: string
  /** the fields that it changed; nothing where it added the record */
  before?: Fields
  after: Fields
  /** the company's change in which it did so: later ones have higher numbers */
  seq: number
}

export type Fields = Record<string, unknown>

export const Events = kind<StoredEvent>('cosec_event', KEPT)

export const BOOK_RECORDS = [
  BankAccounts,
  BookPeople,
  Charges,
  Events,
  Holdings,
  Interests,
  Offices,
  Settings,
]
