import type { ReadCall } from '../../kernel/call'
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
