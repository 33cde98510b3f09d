/*
 * Draws the profit or loss from revenue down to total comprehensive income, with costs grouped by
 * nature or by function. Subtotals are summed straight from lists of accounts, so they don't
 * depend on which captions are shown. An account that no caption covers would still count in the
 * profit, but the lines above would no longer add up to it.
 */
import { codesLike, PAY } from '../../../../model/money/chart'
import type { ReportLine } from '../../../../model/money/reports'
import type { ExpensesBy } from '../../../../model/money/statements'
import { poisha } from '../../../../model/poisha'
import { INCOME_TAX, PROFIT_ACCOUNTS, WORKERS_SHARE } from '../profit-and-loss'
import { hasFigures, type Sheet } from '../sheet'

const REVENUE = codesLike(/^40[123]/)
/**
 * By function these accounts make up the cost of sales. By nature there is no such line, and the
 * captions name accounts from 5010 to 5030 themselves, so a new account beginning with 5 needs a
 * caption there.
 */
const SALES_COSTS = codesLike(/^5/)

/** Whatever way costs are told apart, each account has one caption. */
const CAPTIONS: Record<ExpensesBy, [label: string, accounts: string[]][]> = {
  nature: [
    ['Other income', ['4080', '4090']],
    ['Goods and materials', ['5010']],
    ['Delivery and subcontractors', ['5020', '5030']],
    ['Employee benefits', [...PAY, '6015', '6140']],
    ['Rent, energy and upkeep', ['6020', '6030', '6100']],
    ['Depreciation', ['6160']],
    ['Other operating expenses', codesLike(/^6(?!01|020|030|100|140|160)/)],
    ['Exchange rate differences', ['7030']],
    ['Finance costs', ['7010', '7020']],
    ['Workers’ share of the profit (WPPF)', WORKERS_SHARE],
  ],
  function: [
    ['Other income', ['4080', '4090']],
    ['Distribution and selling expenses', ['6060']],
    ['Administrative expenses', codesLike(/^6(?!060)/)],
    ['Exchange rate differences', ['7030']],
    ['Finance costs', ['7010', '7020']],
    ['Workers’ share of the profit (WPPF)', WORKERS_SHARE],
  ],
}

export function profitOrLoss(sheet: Sheet, expensesBy: ExpensesBy): ReportLine[] {
  // Sign -1 makes income positive and costs negative, so lines simply add up: revenue of 1,000 and
  // sales costs of -600 give a gross profit of 400.
  const line = (key: string, label: string, accounts: string[], kind: ReportLine['kind'] = 'line') =>
    sheet.line(`pl:${key}`, label, { accounts, sign: -1 }, { kind })
  const byFunction = expensesBy === 'function'
  // Worked out before the lines, because the zeros of other comprehensive income take their number
  // of columns from it.
  const income = line('total', 'Total comprehensive income', PROFIT_ACCOUNTS, 'total')
  return [
    line('revenue', 'Revenue', REVENUE),
    ...(byFunction
      ? [
          line('sales', 'Cost of sales', SALES_COSTS),
          line('gross', 'Gross profit', [...REVENUE, ...SALES_COSTS], 'subtotal'),
        ]
      : []),
    ...CAPTIONS[expensesBy].map(([label, accounts]) => line(label, label, accounts)).filter(hasFigures),
    line(
      'before',
      'Profit before tax',
      PROFIT_ACCOUNTS.filter(code => !INCOME_TAX.includes(code)),
      'subtotal',
    ),
    line('tax', 'Income tax', INCOME_TAX),
    line('profit', 'Profit for the year', PROFIT_ACCOUNTS, 'subtotal'),
    {
      ...{ key: 'pl:oci', label: 'Other comprehensive income', level: 1, kind: 'line' },
      values_p: income.values_p.map(() => poisha(0)),
    },
    income,
  ]
}
