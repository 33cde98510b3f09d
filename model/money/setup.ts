import { addDays } from '../dates'
import type { Poisha } from '../poisha'
import type { MoneyPlace } from './place'
import type { UsualVat } from './vat'

export const SELLS = {
  services: 'Services',
  software: 'Software',
  goods: 'Goods',
  cod: 'Goods delivered by courier with cash on delivery',
} as const
export type Sells = keyof typeof SELLS

const SOLD_ACCOUNT: Record<Sells, string> = { services: '4010', software: '4030', goods: '4020', cod: '4020' }

/** Where a sale goes until somebody picks another account; a company that sells more than one thing begins with services. */
export function soldAccount(sells: Sells[]) {
  const accounts = new Set(sells.map(sold => SOLD_ACCOUNT[sold]))
  const [only] = accounts
  return accounts.size === 1 && only ? only : SOLD_ACCOUNT.services
}

export const VAT_STATUSES = {
  registered: 'Registered',
  not_registered: 'Not registered',
  enlisted: 'Enlisted (turnover tax)',
} as const
export type VatStatus = keyof typeof VAT_STATUSES

export const STARTS = {
  new: { title: "We're a new company", desc: 'Start from the first day; nothing to catch up.' },
  catchup: {
    title: 'Catch up from our bank statements',
    desc: 'Recommended for a first year. Upload statements and sort the lines.',
  },
  tb: {
    title: 'Our accountant has a trial balance',
    desc: "Start from your accountant's balances (the file must balance).",
  },
} as const
export type BooksStart = keyof typeof STARTS

export interface BookDates {
  /** the first financial year */
  first_from: string
  first_to: string
  /** the day on which the books start */
  books_from: string
  /** the month in which later years start */
  fy_start: number
}

export interface YearTurns {
  /** the days from which its years begin in another month, oldest first */
  turns?: { from: string; fy_start: number }[] | undefined
}

/** What an owner says as the books begin. */
export interface SwitchOn extends BookDates {
  sells: Sells[]
  vat_status: VatStatus
  /** whether the board set a first period of its own */
  first_year: FirstYear
  /** left out by whoever isn't sure */
  start?: BooksStart | undefined
}
export type FirstYear = 'yes' | 'no' | 'not_sure'

export interface SetupState extends Partial<BookDates>, YearTurns {
  on: boolean
  state: 'off' | 'setup' | 'final'
  days_in_setup: number
  /** until when the dates can be put right */
  rebase_until: string
  rebase_days_left: number
  /** setup has been open for long, and nobody said why */
  ask_reason: boolean
  first_year: FirstYear
  usual_vat: UsualVat[]
  /** what the company said already, here or in Compliance */
  vat: VatStatus
  /** what the company said that it sells, and how it wants to start */
  sells: Sells[]
  start: BooksStart
  /** before Money is on, the day on which the company began, or by which it paid people, where that is known */
  incorporated?: string
  /** the last entry of opening balances, and what of them came from nobody knows where */
  opening: { id: string; no: string; to_confirm_p: Poisha } | null
  /** somebody said that there are none to enter */
  starts_at_zero: boolean
  /** `statement_to` is the last day that a statement covers; none comes for a cash box */
  places: { name: string; as_of: string; statement_to: string | null }[]
  /** bank lines that wait to be sorted */
  to_sort: number
  /** id of the account from which incentives are paid; empty until it is chosen */
  incentives_paid_from: string
  has_closed_month: boolean
  rebases: { at: string; reason: string }[]
}

/** What a place held as the books began, in its own currency. */
export interface OpeningLine {
  place_id: string
  amount_p: Poisha
  /** taka for one of a foreign currency; without it, the rate of that day */
  rate?: string | undefined
}

export interface OpeningState {
  /** open ones, with what is entered for them */
  places: (Pick<MoneyPlace, 'id' | 'name' | 'kind' | 'currency'> & { amount: number; rate: string })[]
  /** where the last of it came from */
  source: OpeningSource
  director: string
  /** a correction isn't approved yet */
  waits: boolean
}

/** Where the money came from that the company began with. */
export const OPENING_SOURCES = {
  shares: { label: 'Paid for shares', account: '3010' },
  loan: { label: 'Lent by a director', account: '2030' },
  earned: { label: 'Earned and kept', account: '3040' },
  not_sure: { label: 'Not sure yet', account: '3060' },
} as const
export type OpeningSource = keyof typeof OPENING_SOURCES

/** The income year runs from July to June, whatever a company's first period is. */
export const incomeYearEnd = (day: string) =>
  `${Number(day.slice(0, 4)) + (day.slice(5) > '06-30' ? 1 : 0)}-06-30`

export const incomeYearStart = (day: string) => `${Number(incomeYearEnd(day).slice(0, 4)) - 1}-07-01`

const CORRECTION_DAYS = 90

export function correctableUntil(switchedOn: string) {
  const [yearEnd, later] = [incomeYearEnd(switchedOn), addDays(switchedOn, CORRECTION_DAYS)]
  return yearEnd > later ? yearEnd : later
}
