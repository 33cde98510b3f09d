import { accountOf } from '../../../model/money/chart'
import { poisha } from '../../../model/poisha'
import { netOf } from '../ledger/balances'
import type { Line } from '../ledger/ledger-records'

/** Costs beside a purchase: tax that the company bears for the supplier, and differences of rates. */
const ON_NO_BILL = ['6150', '7030']

/** What is bought later, or used up later. */
const AHEAD = ['1220', '1350']

/** Whether what stands on an account was bought: a cost, or something that is kept, held in stock or paid ahead. */
export const isBought = (account: string) =>
  (accountOf(account)?.type === 'expense' && !ON_NO_BILL.includes(account)) ||
  /^(10|1410)/.test(account) ||
  AHEAD.includes(account)

/** What an entry bought, before VAT. What was paid ahead for it takes nothing off. */
export function boughtIn(lines: Pick<Line, 'account' | 'net'>[]) {
  const ahead = netOf(lines.filter(({ account }) => AHEAD.includes(account)))
  const bought = netOf(lines.filter(({ account }) => isBought(account) && !AHEAD.includes(account)))
  return ahead * bought < 0 ? bought : poisha(ahead + bought)
}
