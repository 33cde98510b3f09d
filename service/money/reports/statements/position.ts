/*
 * Draws the statement of financial position: assets first, then equity and debts, each section
 * with captions, a heading and a subtotal. The totals are summed from the accounts of all their
 * captions and not from the lines above them, so dropping an empty caption can't change them. Both
 * sides are worked out separately, and the caller compares them.
 */
import { codesLike } from '../../../../model/money/chart'
import { OVERDRAWABLE } from '../../../../model/money/place'
import type { ReportLine } from '../../../../model/money/reports'
import { CASH_ACCOUNTS } from '../../ledger/ledger-records'
import { TO_STAFF } from '../../owners/owed-to'
import { onItsSide, WITH_DIRECTORS } from '../balance-sheet'
import { PROFIT_ACCOUNTS } from '../profit-and-loss'
import { hasFigures, type Sheet } from '../sheet'
import type { VatSides } from '../vat-sides'

type Caption = [label: string, accounts: string[]]

const LASTING: Caption[] = [
  ['Property, plant and equipment', codesLike(/^10(?!60)/)],
  ['Intangible assets', ['1060']],
]
/**
 * 1210 and 2010 stand here and among the debts too, as a customer or a supplier can be on either
 * side. What counts on which side is decided by the span that `line` passes on, not by these
 * lists.
 */
const CURRENT: Caption[] = [
  ['Inventories', ['1410']],
  ['Trade receivables', ['1210']],
  // also what suppliers were paid too much
  ['Other receivables and advances', ['1220', '1230', '1350', '2010']],
  ['Tax and VAT recoverable', codesLike(/^13[1-4]/)],
  ['Cash and cash equivalents', CASH_ACCOUNTS],
]
/**
 * The income and cost accounts count as retained earnings, so a profit that no entry has moved to
 * 3040 is still part of equity.
 */
const EQUITY: Caption[] = [
  ['Share capital', ['3010']],
  ['Share premium', ['3030']],
  ['Share money, shares to be issued', ['3020']],
  ['Retained earnings', ['3040', ...PROFIT_ACCOUNTS]],
  ['Opening balances to confirm', ['3060']],
]
const DEBTS: Caption[] = [
  ['Trade payables', ['2010']],
  ['Owed to staff', ['2015', ...TO_STAFF]],
  // or too much
  ['Paid ahead by customers', ['2210', '1210']],
  ['Current accounts of directors', WITH_DIRECTORS],
  ['Loans from directors', ['2030']],
  ['Borrowings', ['2035', '2036', '2040']],
  ['Bank overdrafts', OVERDRAWABLE],
  ['Withheld tax and VAT payable', codesLike(/^21[1-5]/)],
  ['Income tax payable', ['2160']],
]

const accountsOf = (captions: Caption[]) => captions.flatMap(([, accounts]) => accounts)

/**
 * Assets are summed with sign 1 and sources with -1, so that both come out positive in the usual
 * case: 1,000 of share capital credited to 3010 shows as 1,000.
 */
export function financialPosition(sheet: Sheet, vatSides: VatSides): ReportLine[] {
  // The span depends on the exact list of accounts, so a total gets its own and doesn't take over
  // those of its captions.
  const line = (
    key: string,
    label: string,
    accounts: string[],
    sign: 1 | -1,
    more: Partial<Pick<ReportLine, 'kind' | 'level'>>,
  ) =>
    sheet.line(
      `fp:${key}`,
      label,
      { accounts, sign },
      { ...more, span: onItsSide(accounts, sign, vatSides(accounts)) },
    )
  const total = (key: string, label: string, captions: Caption[], sign: 1 | -1, kind: 'subtotal' | 'total') =>
    line(key, label, accountsOf(captions), sign, { kind })
  // An empty section leaves out its subtotal as well. Whoever looks up a key such as `fp:equity`
  // must take a missing line for zero, as the checks do.
  const section = (key: string, label: string, captions: Caption[], sign: 1 | -1) => {
    const lines = captions
      .map(([caption, accounts]) => line(caption, caption, accounts, sign, { level: 2 }))
      .filter(hasFigures)
    if (!lines.length) return []
    return [
      sheet.heading(`fp:h:${key}`, label),
      ...lines,
      total(key, `Total ${label.toLowerCase()}`, captions, sign, 'subtotal'),
    ]
  }
  return [
    ...section('lasting', 'Non-current assets', LASTING, 1),
    ...section('current', 'Current assets', CURRENT, 1),
    total('assets', 'Total assets', [...LASTING, ...CURRENT], 1, 'total'),
    ...section('equity', 'Equity', EQUITY, -1),
    ...section('debts', 'Current liabilities', DEBTS, -1),
    total('sources', 'Total equity and liabilities', [...EQUITY, ...DEBTS], -1, 'total'),
  ]
}
