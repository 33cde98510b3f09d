import { monthEnd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { approvedMonths, approvedVersion } from '../../payroll'
import { booksOf } from '../books'
import { Journals, Lines } from './ledger-records'

export const SALARIES = 'salary:'
export const sourceOf = (month: string) => `${SALARIES}${month}`

/** The entry of a month's approved salaries. */
export const bookedSalaries = (call: ReadCall, month: string) =>
  call
    .records(Journals)
    .find({ source: sourceOf(month) })
    .find(({ reversedBy, reverses }) => !reversedBy && !reverses)

/** Whether a month's approved salaries are what made something a cost, such as a festival bonus. */
export function isOnSheet(call: ReadCall, month: string, account: string) {
  const { id: journal = '' } = bookedSalaries(call, month) ?? {}
  return (
    Boolean(journal) &&
    call
      .records(Lines)
      .find({ journal })
      .some(line => line.account === account)
  )
}

/** Whether the books hold what is approved for a month, or rightly nothing. */
export function isBooked(call: ReadCall, month: string) {
  const { state, books_from } = booksOf.get(call)
  if (state === 'off' || monthEnd(`${month}-01`) < books_from) return true
  return bookedSalaries(call, month)?.ref === approvedVersion(call, month)
}

/** Months whose salaries the books don't hold as they are approved. */
export function unbookedSalaries(call: ReadCall) {
  const booked = call
    .records(Journals)
    .find({ source: { from: SALARIES, to: `${SALARIES}~` } })
    .map(({ source }) => source.slice(SALARIES.length))
  return [...new Set([...approvedMonths(call), ...booked])].sort().filter(month => !isBooked(call, month))
}
