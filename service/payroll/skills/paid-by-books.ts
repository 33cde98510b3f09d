import { monthLater, monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { bookkeepers } from '../../people'

/** What the books tell of a month's approved salaries: nobody has their money because a sheet is approved. */
export async function paidByBooks(work: Work, books: OwedByMonth | undefined, month: string, net: number) {
  const salaries = `the salaries of ${monthYear(month)}`
  if (!books || month < books.since)
    return {
      ofSum: 'by the sheet',
      isKnown: false,
      told: `Whether ${salaries} were sent to the bank and **paid out, I can’t see**: ask ${await bookkeepers(work)}.`,
    }
  const open = books.open.get(month)
  if (!open)
    return {
      isKnown: true,
      ofSum: '**paid out** by the books',
      told: `By the books, ${salaries} are **paid out**.`,
    }
  return open < net
    ? {
        isKnown: true,
        ofSum: `for them, **${formatTaka(open)}** of it still to pay out,`,
        told: `By the books, ${salaries} are paid out **in part**: ${formatTaka(open)} is still to pay.`,
      }
    : {
        isKnown: true,
        ofSum: '**to pay out**',
        told: `By the books, ${salaries} are **not paid out yet**, though they are approved.`,
      }
}

/**
 * What the books owe of approved salaries, by month: the oldest are paid first. It looks back a year, as what they began
 * with may be owed for no month at all. Nothing for whoever may not see them.
 */
export async function toPayOut(work: Work): Promise<OwedByMonth | undefined> {
  const books = await owedByBooks(work, 'salary')
  if (!books) return undefined
  const running = work.today.slice(0, 7)
  const yearAgo = monthLater(running, 1 - MONTHS_BACK)
  const first = books.since > yearAgo ? books.since : yearAgo
  const open = new Map<string, number>()
  let left = books.taka
  for (let month = running; left >= 1 && month >= first; month = monthLater(month, -1)) {
    const { run } = await work.ask('legacy:apiPayLoad', month)
    if (run?.status !== 'approved') continue
    open.set(month, Math.min(left, run.totals.net))
    left -= run.totals.net
  }
  return { since: left < 1 ? books.since : first, open }
}

export interface OwedByMonth {
  /** the first month of which it is known */
  since: string
  open: Map<string, number>
}

/** What is still to be paid of approved salaries, or to be deposited of their tax. */
export async function owedByBooks(work: Work, what: 'salary' | 'salary_tds') {
  if (!(await whereOpen(work.ask('acc.setup.get')))?.on) return undefined
  const { filings, books_due, books_from } = await work.ask('acc.ahead.get')
  const owed = [...filings, ...books_due].filter(({ key }) => key === what)
  return { since: books_from.slice(0, 7), taka: sumOf(owed, ({ amount_p }) => amount_p ?? 0) / POISHA }
}

const MONTHS_BACK = 12
/** In a taka. */
const POISHA = 100
