import { addDays, shortDate } from '../../../model/dates'
import type { DrillPage, DrillSpec } from '../../../model/money/drill'
import { DEPOSITS, type Deposit, type IntentId } from '../../../model/money/intents'
import { formatMoney } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { poisha, totalOf } from '../../../model/poisha'
import { refuse } from '../../kernel/refusal'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

type Lines = DrillPage['lines']
type Days = Pick<DrillSpec, 'from' | 'to'>

/**
 * What the company kept from others for the government in some days, and what of it is paid, by the ledger: whoever reads the books
 * may ask for it, also where “VAT and tax” isn't open to them.
 */
export async function withheldByLedger(work: Work, pays: Deposit, { from, to }: Days) {
  const accounts = [DEPOSITS[pays].account]
  const untilThen = spec(accounts, { from: EVER, to })
  const [own, later, { total_p: owed }] = await Promise.all([
    linesOn(work, accounts, { from, to }),
    to < work.today ? linesOn(work, accounts, { from: addDays(to, 1), to: work.today }, 'tax') : [],
    work.ask('acc.drill.page', untilThen, null),
  ])
  const rows = own.filter(({ value_p }) => value_p > 0)
  const since = later.filter(isPaid)
  const deducted = totalOf(rows, ({ value_p }) => value_p)
  // the oldest is paid first
  const open = owed > 0 ? Math.max(0, owed + totalOf(since, ({ value_p }) => value_p)) : owed
  return {
    rows,
    deducted_p: deducted,
    deposited_p: poisha(Math.max(0, deducted - open)),
    to_deposit_p: poisha(open),
    payments: owed > 0 ? paying(since, owed) : own.filter(isPaid).slice(-1),
  }
}

const isPaid = ({ value_p }: Lines[number]) => value_p < 0

/** The first payments that come to as much. */
const paying = (payments: Lines, owed: number) =>
  payments.filter((_, place) => totalOf(payments.slice(0, place), ({ value_p }) => value_p) > -owed)

/** "On 10 Jan 2027, challan S-2027-01" */
export async function paidWhen(work: Work, payments: Lines) {
  const paid = await Promise.all(
    payments.map(async ({ journal_id, entry_date }) => {
      const challan = (await whereOpen(work.ask('acc.entry.get', journal_id)))?.card?.challan
      return `on ${shortDate(entry_date)}${challan ? `, challan ${challan}` : ''}`
    }),
  )
  return joinNames(paid)
}

/** What stands on some accounts, or of it what was for one thing, the oldest first, but for what was taken back. */
export async function linesOn(work: Work, accounts: string[], days: Days, intent?: IntentId): Promise<Lines> {
  const lines: Lines = []
  let next: string | undefined
  do {
    const page: DrillPage = await work.ask(
      'acc.drill.page',
      { ...spec(accounts, days), intent },
      next ?? null,
    )
    lines.push(...page.lines)
    next = page.next
    // a sum without the oldest would be too low
    if (next && lines.length >= MOST_READ)
      refuse('The books hold more entries for it than I can add up. Ask for less time.')
  } while (next)
  return lines.filter(({ undone, opening }) => !undone && !opening).reverse()
}

const spec = (accounts: string[], days: Days): DrillSpec => ({
  ...{ ...days, accounts, sign: -1, hwm: Number.MAX_SAFE_INTEGER, label: '' },
})
const EVER = '2000-01-01'
const MOST_READ = 10_000

export const exactTaka = (amount: number) => formatMoney(poisha(amount), { decimals: amount % 100 ? 2 : 0 })
