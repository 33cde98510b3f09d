import type { ComplianceTask } from '../../../model/compliance/task'
import { monthEnd, shortDate } from '../../../model/dates'
import { MET_BY_PAYING } from '../../../model/money/intents'
import { formatMoney } from '../../../model/money-text'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { poisha } from '../../../model/poisha'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

const VAT_RETURN = 'OB-004'

/** What the books hold of a payment that was ticked in Compliance, as a tick moves no money; nothing for whoever may not see them. */
export async function paidByBooks(work: Work, { rid, id, t }: ComplianceTask) {
  const pays = rid === VAT_RETURN ? 'vat' : MET_BY_PAYING[rid]
  const [month = ''] = /\d{4}-\d\d$/.exec(id) ?? []
  if (!pays || pays === 'salary' || !month) return undefined
  const books = await whereOpen(work.ask('acc.setup.get'))
  if (!books && pays === 'salary_tds') return depositedBySalaries(work, month)
  if (!books?.on || month < (books.books_from ?? '').slice(0, 7)) return undefined
  const from = `${month}-01`
  const to = monthEnd(from, / · Q\d /.test(t) ? 2 : 0)
  const { withholding, totals } = await work.ask('acc.tax.summary', from, to)
  const kept = withholding.find(group => group.pays === pays)
  const isVat = pays === 'vat'
  const [due, paid] = isVat
    ? [totals.net_p, totals.vat_deposited_p]
    : [kept?.deducted_p ?? poisha(0), kept?.deposited_p ?? poisha(0)]
  if (isVat && due <= 0) return 'by the books, there was nothing to pay'
  if (paid <= 0) return 'the books hold no payment of it'
  const [all, part] = [due, paid].map(amount => formatMoney(amount, { decimals: amount % 100 ? 2 : 0 }))
  return paid < due ? `by the books, ${part} of ${all} is paid` : `by the books, ${part} was paid`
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
