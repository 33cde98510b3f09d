import { monthEnd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { approvedVersion, approvedVersions } from '../../payroll'
import { booksOf } from '../books'
import { type Journal, Journals, Lines } from './ledger-records'

const SALARIES = 'salary:'
export const sourceOf = (month: string) => `${SALARIES}${month}`

/** The entry of a month's approved salaries. */
export const bookedSalaries = (call: ReadCall, month: string) =>
  standing(call.records(Journals).find({ source: sourceOf(month) }))

const standing = (entries: Rec<Journal>[]) =>
  entries.find(({ reversedBy, reverses }) => !reversedBy && !reverses)

/** Of all months, also those that were undone since. */
export const salaryEntries = (call: ReadCall) =>
  call.records(Journals).find({ source: { from: SALARIES, to: `${SALARIES}~` } })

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
export const isBooked = (call: ReadCall, month: string) =>
  !isForBooks(call)(month) || bookedSalaries(call, month)?.ref === approvedVersion(call, month)

function isForBooks(call: ReadCall) {
  const { state, books_from } = booksOf.get(call)
  return (month: string) => state !== 'off' && monthEnd(`${month}-01`) >= books_from
}

/** Months whose salaries the books don't hold as they are approved. */
export function unbookedSalaries(call: ReadCall) {
  const booked = groupBy(salaryEntries(call), ({ source }) => source.slice(SALARIES.length))
  const approved = approvedVersions(call)
  return [...new Set([...approved.keys(), ...booked.keys()])]
    .sort()
    .filter(isForBooks(call))
    .filter(month => standing(booked.get(month) ?? [])?.ref !== approved.get(month))
}
