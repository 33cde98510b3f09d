import { yearOfBooks } from '../../model/money/financial-year'
import type { BookDates, BooksStart, FirstYear, Sells, YearTurns } from '../../model/money/setup'
import type { Period } from '../../model/periods'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { single } from '../kernel/single'
import { kind } from '../kernel/store/kind'

/** How a company keeps its books; without a first save there are none. */
interface Books extends BookDates, YearTurns {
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

/** The company's own year in which a day falls. */
export const financialYear = (call: ReadCall, day: string): Period => yearOfBooks(booksOf.get(call), day)

/** From this amount on, an entry should have a receipt. */
export const RECEIPT_OVER = 500_000
