import type { Deposit } from '../../../model/money/intents'
import { fromTaka, type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { approvedDues } from '../../payroll'
import { netOf } from './balances'
import { bookedSalaries, unbookedSalaries } from './booked-salaries'
import { Journals, type Line, Lines } from './ledger-records'
import { paidWithin, SALARY } from './settle-salaries'

const OWED = {
  salary: { account: '2020', part: 'net' },
  salary_tds: { account: '2140', part: 'tax' },
} as const

/** What approved salaries owe beyond what the books hold of it: those of a closed month wait until it is open again. */
export function salariesToCome(
  call: ReadCall,
  pays: Deposit | 'salary',
  months = unbookedSalaries(call),
): { month: string; net: Poisha }[] {
  if (pays !== 'salary' && pays !== 'salary_tds') return []
  const { account, part } = OWED[pays]
  return months.map(month => {
    const booked = call.records(Lines).find({ journal: bookedSalaries(call, month)?.id ?? '', account })
    const owed = fromTaka(approvedDues(call, month)[part]) + netOf(booked)
    const paid = pays === 'salary' && owed > 0 ? Math.min(owed, costPayments(call, month).paid) : 0
    return { month, net: poisha(owed - paid) }
  })
}

/** What payments settled of salaries that were owed, from a day on. */
export function salariesPaidSince(call: ReadCall, from: string): Poisha {
  const settled = call.records(Lines).find({ account: OWED.salary.account, net: { from: 1 }, date: { from } })
  return paidBy(settled, standingPayments(call, settled))
}

/** What paid a month's people and is a cost by itself, as their sheet isn't in the books; a bonus alone pays no month. */
export function costPayments(call: ReadCall, month: string, until = paidWithin(month).to) {
  const { from, to } = paidWithin(month)
  const date = { from, to: until < to ? until : to }
  const costs = call.records(Lines).find({ account: SALARY, net: { from: 1 }, date })
  const payments = standingPayments(call, costs)
  return { payments, paid: paidBy(costs, payments) }
}

function paidBy(lines: Line[], payments: { id: string }[]) {
  const ids = new Set(payments.map(({ id }) => id))
  return netOf(lines.filter(({ journal }) => ids.has(journal)))
}

const standingPayments = (call: ReadCall, lines: Line[]) =>
  paymentsAmong(call, lines).filter(({ reversedBy }) => !reversedBy)

export const paymentsAmong = (call: ReadCall, lines: Line[]) =>
  call
    .records(Journals)
    .find(
      { id: { in: [...new Set(lines.map(({ journal }) => journal))] }, posted: { from: 1 } },
      { by: 'date' },
    )
    .filter(({ place }) => place)
