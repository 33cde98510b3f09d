import { addDays } from '../../model/dates'
import type { BookDates, BooksStart, FirstYear, Sells } from '../../model/money/setup'
import { type Period, periodOf } from '../../model/periods'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { single } from '../kernel/single'
import { kind } from '../kernel/store/kind'

/** How a company keeps its books; without a first save there are none. */
interface Books extends BookDates {
  state: 'off' | 'setup' | 'final'
  sells: Sells[]
  first_year: FirstYear
  start: BooksStart
  /** somebody said that no place held anything yet */
  startsAtZero?: boolean
  switchedOn: string
  /** until when the dates can be put right */
  rebaseUntil: string
  /** why setup is still open */
  whyOpen: string
  /** the account from which incentives are paid */
  incentives_paid_from?: string
  /** each correction of the dates */
  rebases: { at: string; reason: string; before: BookDates }[]
}

export const BooksKind = kind<Books>('acc_books', { area: 'money', history: true })

export const booksOf = single<Books>(BooksKind, 'books', {
  state: 'off',
  ...{ first_from: '', first_to: '', books_from: '', fy_start: 7 },
  ...{ sells: [], first_year: 'not_sure', start: 'catchup' },
  ...{ switchedOn: '', rebaseUntil: '', whyOpen: '', rebases: [] },
})

export function needBooks(call: ReadCall) {
  const books = booksOf.get(call)
  if (books.state === 'off') refuse('An owner switches Money on first.')
  return books
}

/** The company's own year in which a day falls; its first one may be longer or shorter than those that follow. */
export function financialYear(call: ReadCall, day: string): Period {
  const { first_from, first_to, fy_start } = booksOf.get(call)
  if (first_from && day >= first_from && day <= first_to) return { from: first_from, to: first_to }
  const year = periodOf(day, 12, fy_start)
  if (day < first_from && first_from <= year.to) return { from: year.from, to: addDays(first_from, -1) }
  const follows = first_to >= year.from && first_to < day
  return follows ? { from: addDays(first_to, 1), to: year.to } : year
}

/** From this amount on, an entry should have a receipt. */
export const RECEIPT_OVER = 500_000
