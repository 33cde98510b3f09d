/*
 * Builds the lines of a cash flow statement by the direct method. Captions group accounts under
 * three activities, and each figure sums what entries that moved cash did to those accounts in a
 * column's days. An activity with no figure in any column disappears whole, with its heading and
 * its net line. The cash at the start, the change and the cash at the end are summed apart from
 * one another, so that the caller can check that they agree.
 */
import { codesLike } from '../../../../model/money/chart'
import type { DrillPart, ReportLine } from '../../../../model/money/reports'
import { CASH_ACCOUNTS } from '../../ledger/ledger-records'
import { beforeIt, inPosition } from '../cash-summary'
import { hasFigures, type Sheet } from '../sheet'

/** What the money was for tells which activity moved it. */
const ACTIVITIES: { key: string; label: string; captions: [label: string, accounts: string[]][] }[] = [
  {
    key: 'operating',
    label: 'operating activities',
    captions: [
      ['Received from customers', codesLike(/^4(?!080)|^1210|^13[23]|^2210/)],
      ['Paid to suppliers', codesLike(/^5|^6(?!01)|^2010|^1220|^1310|^1350|^1410|^2150|^7030/)],
      ['Paid to staff', codesLike(/^601|^2015|^202|^1230|^7035/)],
      ['VAT and withheld tax', ['2110', '2120', '2130', '2140']],
      ['Income tax paid', ['1340', '2160', '7040']],
      ['Interest and bank charges', ['4080', '7010', '7020']],
    ],
  },
  {
    key: 'investing',
    label: 'investing activities',
    captions: [['Bought to keep for years, less sold', codesLike(/^10/)]],
  },
  {
    key: 'financing',
    label: 'financing activities',
    captions: [
      ['Shares, less dividends', codesLike(/^3/)],
      ['Loans and accounts of directors', ['2030', '2031', '1170', '1240']],
      ['Borrowings', ['2035', '2036', '2040']],
    ],
  },
]

/**
 * The change in cash is summed over this list, so an account that no caption names is missing from
 * the change as well. The patterns keep captions apart: `^4(?!080)` leaves 4080 out of what
 * customers paid, and it counts under interest.
 */
export const FLOW_ACCOUNTS = ACTIVITIES.flatMap(({ captions }) =>
  captions.flatMap(([, accounts]) => accounts),
)

export function cashFlows(sheet: Sheet, begin: string): ReportLine[] {
  // Sign -1 turns the other side of a cash entry into the view of the cash: 500 credited to 1210
  // sums to -500 and shows as 500 received, 200 debited to 5010 shows as -200.
  const flow = (key: string, label: string, accounts: string[], kind: ReportLine['kind'] = 'line') =>
    sheet.line(
      `cf:${key}`,
      label,
      { accounts, cash: true, sign: -1 },
      { kind, level: kind === 'line' ? 2 : 1 },
    )
  const held = { accounts: CASH_ACCOUNTS }
  // Replaces the column's own days, since the closing figure is all that was held since the books
  // began and not what moved within the column.
  const atEnd = ({ to = '' }: DrillPart) => ({ from: begin, to })
  return [
    ...ACTIVITIES.flatMap(({ key, label, captions }) => {
      const lines = captions.map(([caption, accounts]) => flow(caption, caption, accounts)).filter(hasFigures)
      return lines.length
        ? [
            sheet.heading(`cf:h:${key}`, `Cash flows from ${label}`),
            ...lines,
            flow(
              key,
              `Net cash from ${label}`,
              captions.flatMap(([, accounts]) => accounts),
              'subtotal',
            ),
          ]
        : []
    }),
    flow('change', 'Change in cash', FLOW_ACCOUNTS, 'subtotal'),
    sheet.line('cf:opening', 'Cash at the start', held, { span: beforeIt(begin) }),
    ...[sheet.line('cf:began', 'There as the books began', { ...held, cash: false })].filter(hasFigures),
    sheet.line('cf:closing', 'Cash at the end', held, { kind: 'total', span: atEnd }),
    ...inPosition(sheet, atEnd, {
      key: 'cf:parts',
      heading: 'As in the financial position',
      held: 'Cash and cash equivalents',
      overdrawn: 'Bank overdrafts',
    }),
  ]
}
