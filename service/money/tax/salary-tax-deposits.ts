import { monthLater, todayBd } from '../../../model/dates'
import type { Challan } from '../../../model/payroll/pay-year'
import type { ReadCall } from '../../kernel/call'
import { typedChallans } from '../../payroll'
import { readDay } from '../bank/reading/read-day'
import { paidMonths } from '../ledger/paid-months'

interface Months {
  from: string
  to: string
}

/** With which challans the tax of each month's salaries went to the government, as far as it all did. */
export function salaryTaxDeposits(call: ReadCall, { from, to }: Months): Record<string, Challan> {
  const paymentsOf = paidMonths(call, 'salary_tds')
  const deposits: Record<string, Challan> = {}
  for (let month = from; month <= to; month = monthLater(month, 1)) {
    const challans = paymentsOf(month).map(({ card, date }) => challanIn(card?.challan ?? '', date))
    const numbers = challans.flatMap(({ no }) => no || [])
    const date = challans.at(-1)?.date
    if (date) deposits[month] = { no: [...new Set(numbers)].join(', '), date }
  }
  return deposits
}

/** Money asks for “Number and date” in one: "T-10, 12 Nov 2026". Without a date, it's the day of the payment. */
function challanIn(typed: string, paid: string): Challan {
  const [, no = '', day = ''] =
    /^(.+?)[\s,;(]+(?:dated?\s+|of\s+)?([\d০-৯][^,;()]+)\)?$/iu.exec(typed.trim()) ?? []
  const date = readDay(day, 'DD/MM/YYYY') ?? readDay(day, 'YYYY-MM-DD')
  return date ? { no, date } : { no: typed, date: paid }
}

/** Challans that were typed with the salaries of the last year: by the entry that paid them, and the first without one. */
export function challansOfSalaries(call: ReadCall) {
  const today = todayBd(call.now)
  const paymentsOf = paidMonths(call, 'salary_tds')
  const byEntry = new Map<string, string>()
  let unpaid = ''
  for (const { month, no } of typedChallans(call, {
    from: monthLater(today, -12),
    to: today.slice(0, 7),
  })) {
    const payments = paymentsOf(month)
    for (const { id } of payments) byEntry.set(id, no)
    if (!payments.length && no.length <= LONGEST) unpaid ||= no
  }
  return { byEntry, unpaid }
}

/** As an entry takes it. */
const LONGEST = 60
