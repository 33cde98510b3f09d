/*
 * Works out, for each span of days, how the parts of equity went from their opening to their
 * closing amounts. A block starts with what was held the day before the span, adds the profit and
 * the moves with and without cash, and ends with what was held on the last day. The closing row is
 * summed afresh from the start of the books instead of adding up the rows above it.
 */
import { addDays, shortDate } from '../../../../model/dates'
import type { StatementRow, StatementsExtra } from '../../../../model/money/statements'
import { type Poisha, poisha, totalOf } from '../../../../model/poisha'
import type { BookSums } from '../book-sums'
import { spanLabel } from '../columns'
import { PROFIT_ACCOUNTS } from '../profit-and-loss'

const PARTS = [
  { label: 'Share capital', account: '3010' },
  { label: 'Share premium', account: '3030' },
  { label: 'Share money', account: '3020' },
  { label: 'Retained earnings', account: '3040' },
  { label: 'To confirm', account: '3060' },
]
const EARNED = '3040'

/** How each part of the owners' equity came from what it was to what it is. */
export function changesInEquity(
  { sum, begin }: BookSums,
  spans: { from: string; to: string }[],
): StatementsExtra['soce'] {
  // Profit stays in the income and cost accounts, so it is added to retained earnings here; the
  // other parts get zero.
  const profitOf = (account: string, from: string, to: string) =>
    account === EARNED ? sum({ accounts: PROFIT_ACCOUNTS, sign: -1, from, to }) : poisha(0)
  // With 300 on 3040 and a profit of 200 since the books began, retained earnings stand at 500.
  const heldAt = (account: string, to: string) =>
    poisha(sum({ accounts: [account], sign: -1, from: begin, to }) + profitOf(account, begin, to))
  // Share capital and retained earnings stay as columns even at zero.
  const shown = PARTS.filter(
    ({ account }) => account === EARNED || account === '3010' || spans.some(({ to }) => heldAt(account, to)),
  )
  const row = (
    label: string,
    amountOf: (account: string) => Poisha,
    kind: 'line' | 'total' = 'line',
  ): StatementRow => {
    const values = shown.map(({ account }) => amountOf(account))
    return { label, kind, values_p: [...values, totalOf(values)] }
  }
  // Blocks keep the order of the spans: the checks in `statements.ts` match a block to a report
  // column by its position.
  return {
    columns: [...shown.map(({ label }) => label), 'Total'],
    blocks: spans.map(({ from, to }) => {
      const moved = (cash: boolean) => (account: string) =>
        sum({ accounts: [account], sign: -1, cash, from, to })
      return {
        key: to,
        label: spanLabel({ from, to }),
        rows: [
          row(`At ${shortDate(from)}`, account => heldAt(account, addDays(from, -1))),
          row('Profit for the year', account => profitOf(account, from, to)),
          ...[
            row('Paid in by owners, less dividends', moved(true)),
            row('Opening balances and moves without cash', moved(false)),
          ].filter(({ values_p }) => values_p.some(Boolean)),
          row(`At ${shortDate(to)}`, account => heldAt(account, to), 'total'),
        ],
      }
    }),
  }
}
