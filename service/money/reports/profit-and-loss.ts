/*
 * Says which accounts make up a profit and lays out the lines of a profit and loss. The account
 * lists build on each other: the groups, then the workers' share, then the income tax. Subtotals
 * are summed anew from these lists and not from the lines above them, so lines and lists must
 * agree. Packs use the same lists for their profit figure and for what to hide.
 */
import { codesLike } from '../../../model/money/chart'
import type { ReportLine } from '../../../model/money/reports'
import type { Sheet } from './sheet'

/**
 * The group of running costs leaves out the same codes, 601 and 6140. Change both together, or an
 * account counts twice or not at all.
 */
export const STAFF_COSTS = codesLike(/^601|^6140/)

/** Every account of income and costs belongs to one group, but for what the profit itself decides. */
const PROFIT_GROUPS = [
  { key: 'g:rev', label: 'Total revenue', accounts: codesLike(/^40[123]/) },
  { key: 'g:cos', label: 'Total cost of sales', accounts: codesLike(/^5/) },
  { key: 'g:emp', label: 'Total staff costs', accounts: STAFF_COSTS },
  { key: 'g:opx', label: 'Total running costs', accounts: codesLike(/^6(?!01|140)/) },
  { key: 'g:gl', label: 'Total other income and gains', accounts: codesLike(/^4090|^7030/) },
  { key: 'g:fin', label: 'Total finance income', accounts: codesLike(/^4080/) },
  { key: 'g:fco', label: 'Total finance costs', accounts: codesLike(/^70[12]/) },
]

export const WORKERS_SHARE = ['7035']
export const INCOME_TAX = ['7040']
/**
 * An account in none of these groups is missing from every result below, the final profit
 * included.
 */
const BEFORE_SHARE = PROFIT_GROUPS.flatMap(({ accounts }) => accounts)
const BEFORE_TAX = [...BEFORE_SHARE, ...WORKERS_SHARE]
/** What a profit is made of. */
export const PROFIT_ACCOUNTS = [...BEFORE_TAX, ...INCOME_TAX]

/** Income counts as more, costs as less. */
export function profitAndLoss(sheet: Sheet): ReportLine[] {
  const result = (key: string, label: string, accounts: string[], kind: 'subtotal' | 'total' = 'subtotal') =>
    sheet.line(key, label, { accounts, sign: -1 }, { kind, level: 0 })
  // Goes by place: revenue has to stay first in PROFIT_GROUPS and cost of sales second.
  const [revenue, sales, ...others] = PROFIT_GROUPS.map(({ key, label, accounts }) => ({
    total: sheet.line(key, label, { accounts, sign: -1 }, { kind: 'subtotal' }),
    lines: sheet.accounts(accounts, { sign: -1 }),
  }))
  // A group without accounts to show loses its total as well. Revenue does not pass through here,
  // so its total stands even when it has no lines.
  const whole = ({ lines, total }: NonNullable<typeof revenue>) => (lines.length ? [...lines, total] : [])
  const hasSalesCosts = Boolean(sales?.lines.length)
  const share = sheet.accounts(WORKERS_SHARE, { sign: -1 }, { level: 1 })
  const tax = sheet.accounts(INCOME_TAX, { sign: -1 }, { level: 1 })
  // Revenue of 1000 less sales costs of 400 gives a gross profit of 600. Running costs of 300, a
  // workers' share of 20 and tax of 80 then lead to 300 before the share, 280 before tax and 200
  // in the end. Steps that would repeat the result above them are left out.
  return [
    ...(revenue ? [...revenue.lines, revenue.total] : []),
    ...(sales ? whole(sales) : []),
    ...(hasSalesCosts
      ? [
          result(
            'gross',
            'Gross profit',
            PROFIT_GROUPS.slice(0, 2).flatMap(({ accounts }) => accounts),
          ),
        ]
      : []),
    ...others.flatMap(whole),
    ...(share.length ? [result('pbw', 'Profit before the workers’ share', BEFORE_SHARE), ...share] : []),
    ...(share.length || tax.length ? [result('pbt', 'Profit before tax', BEFORE_TAX), ...tax] : []),
    result('profit', 'Profit for the period', PROFIT_ACCOUNTS, 'total'),
  ]
}
