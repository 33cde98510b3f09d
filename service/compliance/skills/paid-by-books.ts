/*
 * Tells from the accounts whether a tax was paid, both for a task that was ticked and for a
 * question about tax kept from salaries or suppliers. Either way the month has to lie within the
 * books, or the answer is undefined and the caller has nothing to add. Withheld tax comes from the
 * ledger and VAT from the tax summary. For a ticked salary tax task, the challans of Salary stand
 * in where the books aren't open.
 */
import type { ComplianceTask } from '../../../model/compliance/task'
import { monthEnd, monthLater, monthYear, shortDate } from '../../../model/dates'
import { MET_BY_PAYING } from '../../../model/money/intents'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { exactTaka, paidWhen, withheldByLedger } from './withheld-by-ledger'

const VAT_RETURN = 'OB-004'

/** What the books hold of a payment that was ticked in Compliance, as a tick moves no money; nothing for whoever may not see them. */
export async function paidByBooks(work: Work, { rid, id, t }: ComplianceTask) {
  const pays = rid === VAT_RETURN ? 'vat' : MET_BY_PAYING[rid]
  // The month is read from the end of the id: one that ends in “2026-11” gives 2026-11. A task
  // without such an ending has no period to look up, so it gets no answer.
  const [month = ''] = /\d{4}-\d\d$/.exec(id) ?? []
  if (!pays || pays === 'salary' || !month) return undefined
  const books = await whereOpen(work.ask('acc.setup.get'))
  if (!books && pays === 'salary_tds') return depositedBySalaries(work, month)
  if (!books?.on || month < (books.books_from ?? '').slice(0, 7)) return undefined
  const from = `${month}-01`
  // A title with “ · Q2 ” stands for a quarter, so the end moves two months on from the month in
  // the id.
  const to = monthEnd(from, / · Q\d /.test(t) ? 2 : 0)
  if (pays !== 'vat') {
    const { deducted_p, deposited_p, payments } = await withheldByLedger(work, pays, { from, to })
    return paidText(deducted_p, deposited_p, await paidWhen(work, payments))
  }
  const { net_p, vat_deposited_p } = (await whereOpen(work.ask('acc.tax.summary', from, to)))?.totals ?? {}
  if (net_p === undefined || vat_deposited_p === undefined) return undefined
  return net_p <= 0 ? 'by the books, there was nothing to pay' : paidText(net_p, vat_deposited_p)
}

function paidText(due: number, paid: number, when = '') {
  // This comes before the comparison, so that nothing paid isn't told as “0 of” a sum.
  if (paid <= 0) return 'the books hold no payment of it'
  return paid < due
    ? `by the books, ${exactTaka(paid)} of ${exactTaka(due)} is paid`
    : `by the books, ${exactTaka(paid)} was paid${when && ` ${when}`}`
}

const SALARY = /salar|wage|beton|বেতন|স্যালারি/iu
const SUPPLIERS = /supplier|vendor|landlord|rent|bhara|সাপ্লায়ার|ভাড়া/iu
const TAX = /tax|tds|deduct|(?:^| )কর|ট্যাক্স|টিডিএস|উৎসে/iu

/** "Was December's salary tax deposited?", where its task isn't open to them and the books are. */
export async function depositByBooks(
  work: Work,
  filing: string,
  named?: string,
  month = named ?? monthLater(work.today, -1).slice(0, 7),
): Promise<string | undefined> {
  const pays = !TAX.test(filing)
    ? undefined
    : SALARY.test(filing)
      ? 'salary_tds'
      : SUPPLIERS.test(filing)
        ? 'supplier_tds'
        : undefined
  const books = pays && (await whereOpen(work.ask('acc.setup.get')))
  if (!pays || !books?.on || month < (books.books_from ?? '').slice(0, 7)) return undefined
  const from = `${month}-01`
  const { deducted_p, deposited_p, payments } = await withheldByLedger(work, pays, {
    from,
    to: monthEnd(from),
  })
  const whose = `the tax kept from ${pays === 'salary_tds' ? 'salaries' : 'suppliers'} in ${monthYear(month)}`
  // that of the last month is there only once its salaries are approved
  const before = monthLater(month, -1)
  // Passing the earlier month as `named` ends the search after one step back. Asked on 1 Dec 2026
  // without a month, it tries 2026-11, then 2026-10, and says so if that is empty too. If the
  // books began in 2026-11, the second try gives undefined.
  if (!deducted_p && !named) return depositByBooks(work, filing, before)
  if (!deducted_p) return `The books hold no ${whose.replace('the ', '')} yet.`
  if (!deposited_p)
    return `Not yet: by the books, ${whose} is **${exactTaka(deducted_p)}**, and none of it is paid.`
  return deposited_p < deducted_p
    ? `Not all of it: by the books, **${exactTaka(deposited_p)}** of ${exactTaka(deducted_p)} is paid, ${whose}.`
    : `Yes. By the books, ${whose}, **${exactTaka(deposited_p)}**, was paid ${await paidWhen(work, payments)}.`
}

/** Whoever does the salaries sees their challans, also without the books. */
async function depositedBySalaries(work: Work, month: string) {
  const year = await whereOpen(work.ask('legacy:apiPayYear', fyStartMonth(month), undefined, [month]))
  const challan = year?.ch[month]
  if (!year) return undefined
  return challan
    ? `by its challan, it was deposited on ${shortDate(challan.date)}`
    : 'no deposit of it is recorded: Salary has no challan for that month'
}
