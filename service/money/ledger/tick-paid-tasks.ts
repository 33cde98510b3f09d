/*
 * Finds, for the compliance tasks that a payment meets, which entry in the books paid them, and
 * hands that to Compliance. The job gathers the payments in a snapshot first; its run then uses
 * them or gathers them again, and tells that paid salaries may have changed.
 */
import { quarterStart, shortDate, todayBd } from '../../../model/dates'
import { PAY } from '../../../model/money/chart'
import { MET_BY_PAYING } from '../../../model/money/intents'
import { remembered } from '../../../model/remembered'
import { followPayments, paidOtherwise } from '../../compliance'
import type { ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { Journals } from './ledger-records'
import { dueAccount, type MonthlyDue, paidMonths } from './paid-months'

const QUARTERLY = ['OB-042']
const ACCOUNTS = new Set([...PAY, ...Object.values(MET_BY_PAYING).map(pays => dueAccount(pays).account)])

/**
 * One side on a pay account or on one that such a payment settles is enough; an entry without
 * lines concerns none.
 */
export const concernsPaidTasks = (lines: { account: string }[]) =>
  lines.some(({ account }) => ACCOUNTS.has(account))

/** Nobody ticks in Compliance what they recorded as paid here. */
export const tickPaidTasks = job<null, ToTick>('money.paid-tasks', {
  // years of payments are read where nobody saves
  prepare: async call => call.company.db.snapshot(() => toTick(call)),
  run(call) {
    // A journal written since the snapshot makes the prepared tasks stale, so they are gathered
    // again within the run.
    const isOfNow = call.prepared.posted === call.company.lastWrite(Journals)
    followPayments(call, (isOfNow ? call.prepared : toTick(call)).tasks)
    call.tell('money.paidsalaries', null)
  },
})

type ToTick = ReturnType<typeof toTick>

function toTick(call: ReadCall) {
  const thisMonth = todayBd(call.now).slice(0, 7)
  const payments = remembered((pays: MonthlyDue) => paidMonths(call, pays))
  const tasks = Object.entries(MET_BY_PAYING).flatMap(([rid, pays]) => {
    const paymentsOf = payments(pays)
    return paidOtherwise(call, rid, month => {
      // salaries are decided once; of suppliers more can come until the month is over
      const isKnown = month < thisMonth || pays.startsWith('salary')
      // A quarterly task looks back to the first month of its quarter: where that starts in April,
      // 2024-06 gives 2024-04.
      const since = QUARTERLY.includes(rid) ? quarterStart(`${month}-01`).slice(0, 7) : month
      // The last payment found stands for the task; a month not known yet, or without payments,
      // gives none.
      const payment = isKnown && paymentsOf(month, since).at(-1)
      if (!payment) return undefined
      const { id, date, by, no, card } = payment
      const challan = card?.challan ? `, challan ${card.challan}` : ''
      return { id, date, by, text: `Paid ${shortDate(date)}: entry ${no}${challan}` }
    })
  })
  // Read in the same call as the tasks, this mark is what the run compares.
  return { tasks, posted: call.company.lastWrite(Journals) }
}
