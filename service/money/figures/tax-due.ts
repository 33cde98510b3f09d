import { addDays, monthEnd, todayBd } from '../../../model/dates'
import { DEPOSITS, type Deposit } from '../../../model/money/intents'
import type { OverviewFigures } from '../../../model/money/overview'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { balances, netOf } from '../ledger/balances'
import { Journals } from '../ledger/ledger-records'

/** What is paid on to the government, by the words of the task that pays it; VAT is less what is claimed back. */
const TAXES: { pays: Deposit; task: RegExp; less?: string[] }[] = [
  { pays: 'salary_tds', task: /salary tax/i },
  { pays: 'supplier_tds', task: /tax deducted|tax from suppliers/i },
  { pays: 'supplier_vds', task: /\bvds\b|vat (kept|held back)/i },
  { pays: 'vat', task: /vat return/i, less: ['1310', '2150'] },
]

interface FilingTask {
  id: string
  t: string
  due: string
}

/**
 * What the books owe with each task, the earliest first: every month's tax once, with the task of its month. What has no
 * task yet is told beside them.
 */
export function taxDue(call: ReadCall, tasks: FilingTask[]): Pick<OverviewFigures, 'filings' | 'books_due'> {
  const today = todayBd(call.now)
  const amounts = new Map<string, Poisha>()
  const books_due = TAXES.flatMap(tax => {
    const { label } = DEPOSITS[tax.pays]
    let told = poisha(0)
    for (const { id, due } of tasks.filter(({ t }) => tax.task.test(t))) {
      const end = periodEnd(due)
      const owed = owedUntil(call, tax, end)
      // of a month that isn't over, nothing may be in the books yet
      if (owed > told || end < today) amounts.set(id, poisha(Math.max(0, owed - told)))
      told = poisha(Math.max(told, owed))
    }
    const rest = poisha(owedUntil(call, tax, today) - told)
    return rest > 0 ? [{ key: tax.pays, label, amount_p: rest }] : []
  })
  return {
    filings: tasks.map(({ id, t, due }) => ({
      ...{ id, title: t, due_on: due, amount_p: amounts.get(id) ?? null },
    })),
    books_due,
  }
}

/** Tax is paid in the month after; only June's is due before its month ends. */
const periodEnd = (due: string) => (due.slice(8) > '24' ? monthEnd(due) : monthEnd(due, -1))

/** Of what was kept or charged until the end of a month, as much as nobody has paid since. */
function owedUntil(call: ReadCall, { pays, less = [] }: (typeof TAXES)[number], day: string): Poisha {
  const accounts = [DEPOSITS[pays].account, ...less]
  const month = day.slice(0, 7)
  const owed = -netOf(balances(call).filter(row => accounts.includes(row.account) && row.month <= month))
  const paid = call
    .records(Journals)
    .find({ intent: 'tax', date: { from: addDays(monthEnd(day), 1) }, posted: { from: 1 } })
    .filter(({ card, reversedBy }) => card?.what === pays && !reversedBy)
  return poisha(Math.max(0, owed - totalOf(paid, ({ amount }) => amount)))
}
