import { addDays } from '../../../model/dates'
import { codesLike, isOwedByName } from '../../../model/money/chart'
import type { DrillPart, ReportLine } from '../../../model/money/reports'
import type { Period } from '../../../model/periods'
import { PROFIT_ACCOUNTS } from './profit-and-loss'
import { hasFigures, type Sheet } from './sheet'
import { VAT_TO_CLAIM, VAT_TO_PAY, type VatSides } from './vat-sides'

/** What lies between directors and the company, in whichever direction, is one balance. */
export const WITH_DIRECTORS = ['2031', '1170', '1240']

const ASSETS = [
  { key: 'kept', label: 'Things kept for years', accounts: codesLike(/^10/) },
  { key: 'cash', label: 'Cash and bank', accounts: codesLike(/^11(?!70)/) },
  { key: 'owed', label: 'Owed to the company', accounts: [...codesLike(/^12(?!40)/), '2010'] },
  { key: 'claim', label: 'Tax and VAT to claim', accounts: codesLike(/^13[1-4]/) },
  { key: 'other', label: 'Stock and costs paid ahead', accounts: codesLike(/^1350|^14/) },
]

const DEBTS = [
  { key: 'owing', label: 'Suppliers, staff and customers', accounts: [...codesLike(/^20[12]|^22/), '1210'] },
  { key: 'directors', label: 'Directors', accounts: ['2030', ...WITH_DIRECTORS] },
  { key: 'loans', label: 'Lenders and investors', accounts: codesLike(/^203[56]|^204/) },
  { key: 'taxes', label: 'Tax and VAT to pay', accounts: codesLike(/^21/) },
]

/** Whoever paid too much is owed it, and whoever was paid too much owes it: by the other side's group and account. */
const TOO_MUCH: Record<string, { code: string; label: string }> = {
  owed: { code: '2010', label: 'Suppliers who were paid too much' },
  owing: { code: '1210', label: 'Customers who paid too much' },
}

/** What is one balance has one line. */
const JOINED = [
  { key: 'current', label: 'Current accounts of directors', accounts: WITH_DIRECTORS },
  { key: 'vat_claim', label: 'VAT to claim back', accounts: VAT_TO_CLAIM },
  { key: 'vat_due', label: 'VAT to pay', accounts: VAT_TO_PAY },
]

const EQUITY = codesLike(/^3/)
const accountsOf = (groups: typeof ASSETS) => groups.flatMap(({ accounts }) => accounts)

export function balanceSheet(
  sheet: Sheet,
  begin: string,
  yearOf: (day: string) => Period,
  vatSides: VatSides,
): ReportLine[] {
  const total = (key: string, label: string, accounts: string[], sign: 1 | -1, kind: ReportLine['kind']) =>
    sheet.line(
      key,
      label,
      { accounts, sign },
      { kind, level: kind === 'total' ? 0 : 1, span: onItsSide(accounts, sign, vatSides(accounts)) },
    )
  const group =
    (sign: 1 | -1) =>
    ({ key, label, accounts }: (typeof ASSETS)[number]) => {
      const other = TOO_MUCH[key]
      const alone = accounts.filter(
        code => code !== other?.code && !JOINED.some(one => one.accounts.includes(code)),
      )
      const byName = (code: string) => onItsSide([code], sign)
      const lines = [
        ...alone.flatMap(code => sheet.accounts([code], { sign }, { span: byName(code) })),
        ...(other
          ? [
              sheet.line(
                `${key}:other`,
                other.label,
                { accounts: [other.code], sign },
                { level: 2, span: byName(other.code) },
              ),
            ].filter(hasFigures)
          : []),
        ...JOINED.filter(one => one.accounts.every(code => accounts.includes(code)))
          .map(one =>
            sheet.line(
              one.key,
              one.label,
              { accounts: one.accounts, sign },
              { level: 2, span: vatSides(one.accounts) },
            ),
          )
          .filter(hasFigures),
      ]
      return lines.length ? [...lines, total(key, label, accounts, sign, 'subtotal')] : []
    }
  const [assets, debts] = [accountsOf(ASSETS), accountsOf(DEBTS)]
  return [
    sheet.heading('h:assets', 'What the company owns'),
    ...ASSETS.flatMap(group(1)),
    total('assets', 'Total assets', assets, 1, 'total'),
    sheet.heading('h:debts', 'What it owes'),
    ...DEBTS.flatMap(group(-1)),
    total('debts', 'Total owed', debts, -1, 'subtotal'),
    sheet.heading('h:equity', 'What is left for the owners'),
    ...sheet.accounts(EQUITY, { sign: -1 }),
    ...profits(sheet, begin, yearOf).filter(hasFigures),
    total('equity', 'Total for the owners', [...EQUITY, ...PROFIT_ACCOUNTS], -1, 'subtotal'),
    total('sources', 'Owed and for the owners', [...debts, ...EQUITY, ...PROFIT_ACCOUNTS], -1, 'total'),
  ]
}

type OfColumn = (column: DrillPart) => DrillPart

/** What contacts owe stands among what the company owns, and what they are owed among its debts, each in full. */
export const onItsSide = (accounts: string[], sign: 1 | -1, span?: OfColumn): OfColumn | undefined =>
  accounts.some(isOwedByName) ? column => ({ ...span?.(column), sided: { sign, on: column.to ?? '' } }) : span

/** No entry carries a year's profit over: what was earned before this year is added up anew. */
const profits = (sheet: Sheet, begin: string, yearOf: (day: string) => Period) => {
  const year = ({ to = '' }: DrillPart) => yearOf(to).from
  const drill = { accounts: PROFIT_ACCOUNTS, sign: -1 as const }
  return [
    sheet.line('earlier', 'Profit of earlier years', drill, {
      level: 2,
      span: column => ({ from: begin, to: addDays(year(column), -1) }),
    }),
    sheet.line('year', 'Profit of this year', drill, {
      level: 2,
      span: column => ({ from: year(column), to: column.to ?? '' }),
    }),
  ]
}
