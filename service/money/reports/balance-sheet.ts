/*
 * Builds the lines of a balance sheet from groups of account codes. For each group, balanceSheet
 * makes lines for single accounts, one for balances that fell on the unusual side and one for
 * accounts that count together, then a subtotal. Accounts listed on both sides are divided by
 * onItsSide, which adds to a column's span the side that BookSums should count. Profit is summed
 * from the profit accounts, since no equity account holds it.
 */
import { addDays } from '../../../model/dates'
import { codesLike, isOwedByName } from '../../../model/money/chart'
import { OVERDRAWABLE } from '../../../model/money/place'
import type { DrillPart, ReportLine } from '../../../model/money/reports'
import type { Period } from '../../../model/periods'
import { PROFIT_ACCOUNTS } from './profit-and-loss'
import { hasFigures, type Sheet } from './sheet'
import { VAT_TO_CLAIM, VAT_TO_PAY, type VatSides } from './vat-sides'

/** What lies between directors and the company, in whichever direction, is one balance. */
export const WITH_DIRECTORS = ['2031', '1170', '1240']

/**
 * 1170 and 1240 are left out because they stand with 2031 under the directors in DEBTS. 2010 is in
 * both lists, and onItsSide gives each its share.
 */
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
  {
    key: 'loans',
    label: 'Lenders and investors',
    accounts: [...codesLike(/^203[56]|^204/), ...OVERDRAWABLE],
  },
  { key: 'taxes', label: 'Tax and VAT to pay', accounts: codesLike(/^21/) },
]

/** Whoever paid too much is owed it, and a bank what was overdrawn: by the other side's group and accounts. */
const OTHER_SIDE: Record<string, { codes: string[]; label: string }> = {
  owed: { codes: ['2010'], label: 'Suppliers who were paid too much' },
  owing: { codes: ['1210'], label: 'Customers who paid too much' },
  loans: { codes: OVERDRAWABLE, label: 'Overdrawn bank accounts' },
}

/** What is one balance has one line. */
const JOINED = [
  { key: 'current', label: 'Current accounts of directors', accounts: WITH_DIRECTORS },
  { key: 'vat_claim', label: 'VAT to claim back', accounts: VAT_TO_CLAIM },
  { key: 'vat_due', label: 'VAT to pay', accounts: VAT_TO_PAY },
]

const EQUITY = codesLike(/^3/)
const accountsOf = (groups: typeof ASSETS) => groups.flatMap(({ accounts }) => accounts)

/**
 * Each total is asked of the sheet by its accounts, not added up from the lines above, so a line
 * dropped by hasFigures takes nothing off it.
 */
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
      const other = OTHER_SIDE[key]
      // Codes that get a shared line below are taken out here, or they would show twice: in owed,
      // 1210 has its own line, while 2010 goes to the one for suppliers who were paid too much.
      const alone = accounts.filter(
        code => !other?.codes.includes(code) && !JOINED.some(one => one.accounts.includes(code)),
      )
      const onSide = (...codes: string[]) => onItsSide(codes, sign)
      const lines = [
        ...alone.flatMap(code => sheet.accounts([code], { sign }, { span: onSide(code) })),
        ...(other
          ? [
              sheet.line(
                `${key}:other`,
                other.label,
                { accounts: other.codes, sign },
                { level: 2, span: onSide(...other.codes) },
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
  // The lists overlap in codes such as 1210 and 2010, so a plain sum would take their whole net
  // balance into both totals; total divides them through onItsSide.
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

/**
 * What contacts owe and banks hold stands among what the company owns, and what they are owed among its debts, each in
 * full.
 */
export function onItsSide(accounts: string[], sign: 1 | -1, span?: OfColumn): OfColumn | undefined {
  const [isSided, isHeld] = [accounts.some(isOwedByName), accounts.some(code => OVERDRAWABLE.includes(code))]
  if (!isSided && !isHeld) return span
  return column => {
    // Who is on which side is settled by the column's last day. If customer A owes 500 and B paid
    // 200 too much, 1210 nets 300: with sign 1 BookSums takes 300 - (-200) = 500, and with sign -1
    // it takes -200, which the line's own sign shows as 200.
    const side = { sign, on: column.to ?? '' }
    return { ...span?.(column), ...(isSided && { sided: side }), ...(isHeld && { held: side }) }
  }
}

/** No entry carries a year's profit over: what was earned before this year is added up anew. */
const profits = (sheet: Sheet, begin: string, yearOf: (day: string) => Period) => {
  const year = ({ to = '' }: DrillPart) => yearOf(to).from
  const drill = { accounts: PROFIT_ACCOUNTS, sign: -1 as const }
  return [
    sheet.line('earlier', 'Profit of earlier years', drill, {
      level: 2,
      // With a year from 2026-07-01 this ends on 2026-06-30 and the next line starts the day
      // after, so no day counts twice. In the first year of the books the end lies before begin,
      // and the sum is zero.
      span: column => ({ from: begin, to: addDays(year(column), -1) }),
    }),
    sheet.line('year', 'Profit of this year', drill, {
      level: 2,
      span: column => ({ from: year(column), to: column.to ?? '' }),
    }),
  ]
}
