import { addDays, monthEnd, todayBd } from '../../../model/dates'
import type { OverviewFigures } from '../../../model/money/overview'
import { type Poisha, poisha } from '../../../model/poisha'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { booksOf } from '../books'
import { balances, netOf } from '../ledger/balances'
import { lacksSalaries } from '../ledger/book-salaries'
import { unbookedSalaries } from '../ledger/booked-salaries'
import { depositedSince } from '../ledger/deposited-since'
import { dueAccount, type MonthlyDue } from '../ledger/paid-months'
import { salariesPaidSince, salariesToCome } from '../ledger/salary-payments'
import { paidWithin } from '../ledger/settle-salaries'
import { claimedInVain } from '../vat/unclaimable'

/** What is paid each month, by the words of the task that pays it; VAT is less what is claimed back. */
const DUES: { pays: MonthlyDue; task: RegExp; less?: string[] }[] = [
  { pays: 'salary', task: /pay salaries/i },
  { pays: 'salary_tds', task: /salary tax/i },
  { pays: 'supplier_tds', task: /tax deducted|tax from suppliers/i },
  { pays: 'supplier_vds', task: /\bvds\b|vat (kept|held back)/i },
  { pays: 'vat', task: /vat return/i, less: ['1310', '2150'] },
]

/** The government takes whole taka: what was rounded up for one return pays nothing of the next. */
const ROUNDED = 100

const OF_SALARIES = new Set<MonthlyDue>(['salary', 'salary_tds'])

interface FilingTask {
  id: string
  t: string
  due: string
  /** its day before anybody moved it, which tells what it covers; empty for a task of the company's own */
  legal: string
  /** the caller may open it */
  seen: boolean
  /** somebody marked it so: the money may not have left */
  isDone: boolean
}

interface CoveringTask extends FilingTask {
  /** the last day that it covers */
  end: string
}

/**
 * What the books owe with each task, the earliest first: every month's once, with the task of its month, also where that
 * was marked as done without a payment. What has no task yet is told beside them.
 */
export function monthlyDues(
  call: ReadCall,
  tasks: FilingTask[],
): Pick<OverviewFigures, 'filings' | 'books_due'> {
  const today = todayBd(call.now)
  const { books_from } = booksOf.get(call)
  const unbooked = unbookedSalaries(call)
  const lacks = remembered((month: string) => lacksSalaries(call, month))
  const amounts = new Map<string, { amount_p: Poisha; earlier_p: Poisha }>()
  const books_due = DUES.flatMap(one => {
    const { label } = dueAccount(one.pays)
    const openUntil = openFor(call, one, unbooked)
    const owedUntil = (day: string) => poisha(Math.max(0, openUntil(day)))
    // what a payment left, such as half a taka, goes with the next; one that only paid those before it paid nothing of it
    const isUnpaid = (task: CoveringTask) =>
      openUntil(endBefore(task)) > -ROUNDED ||
      !paidSince(call, one.pays, paidWithin(task.end.slice(0, 7)).from)
    let told = poisha(0)
    const own = tasks
      .filter(({ t }) => one.task.test(t))
      .map((task): CoveringTask => ({ ...task, end: periodEnd(task.legal || task.due) }))
      .filter(task => !task.isDone || (task.end < today && isUnpaid(task)))
      .sort((one, other) => one.end.localeCompare(other.end))
    for (const task of own) {
      const { id, end } = task
      const owed = owedUntil(end)
      const amount_p = poisha(Math.max(0, owed - told))
      const before = owedUntil(endBefore(task))
      // of a month that isn't over, nothing may be in the books yet, and of one before them nothing ever is
      const isKnown =
        end < today && end >= books_from && !(OF_SALARIES.has(one.pays) && lacks(end.slice(0, 7)))
      if (owed > told || isKnown)
        amounts.set(id, { amount_p, earlier_p: poisha(Math.min(amount_p, Math.max(0, before - told))) })
      told = poisha(Math.max(told, owed))
    }
    const rest = poisha(owedUntil(today) - told)
    return rest > 0 ? [{ key: one.pays, label, amount_p: rest }] : []
  })
  return {
    filings: tasks
      .filter(({ id, isDone }) => !isDone || amounts.get(id)?.amount_p)
      .sort((one, other) => one.due.localeCompare(other.due))
      .map(({ id, t, due, seen, isDone }) => ({
        ...{ id, key: DUES.find(({ task }) => task.test(t))?.pays ?? '', title: t, due_on: due, seen },
        ...(amounts.get(id) ?? { amount_p: null, earlier_p: poisha(0) }),
        ...(isDone && { done: true as const }),
      })),
    books_due,
  }
}

const endBefore = ({ t, end }: CoveringTask) => monthEnd(end, isQuarterly(t) ? -3 : -1)

/** "VAT return · Q2 FY 2026-27" */
const isQuarterly = (title: string) => / · Q\d /.test(title)

/** It is paid in the month after; only June's is due before its month ends. */
const periodEnd = (due: string) => (due.slice(8) > '24' ? monthEnd(due) : monthEnd(due, -1))

/** What was kept or charged until the end of a month less all that was paid by now; below nothing, later months were paid too. */
function openFor(call: ReadCall, { pays, less = [] }: (typeof DUES)[number], unbooked: string[]) {
  const { account } = dueAccount(pays)
  const toCome = salariesToCome(call, pays, unbooked)
  return (day: string) => {
    const month = day.slice(0, 7)
    const booked = balances(call, { accounts: [account, ...less], to: month })
    const inVain = pays === 'vat' ? claimedInVain(call, monthEnd(day)) : 0
    const owed = netOf(toCome.filter(one => one.month <= month)) - netOf(booked) + inVain
    return owed - paidSince(call, pays, addDays(monthEnd(day), 1))
  }
}

const paidSince = (call: ReadCall, pays: MonthlyDue, day: string) =>
  pays === 'salary' ? salariesPaidSince(call, day) : depositedSince(call, dueAccount(pays).account, day)
