/*
 * Builds the cash report, from what was there at the start, through what came and went, to what is
 * there at the end and in which place. Opening and closing are sums over the days since the books
 * began, while the steps cover a column's own days. Where a bank is overdrawn, inPosition adds the
 * split that the balance sheet shows.
 */
import { addDays } from '../../../model/dates'
import { CHART } from '../../../model/money/chart'
import { OVERDRAWABLE } from '../../../model/money/place'
import type { DrillPart, ReportLine } from '../../../model/money/reports'
import type { ReadCall } from '../../kernel/call'
import { CASH_STEPS } from '../figures/cash-flow'
import { CASH_ACCOUNTS } from '../ledger/ledger-records'
import { Places } from '../places/place-records'
import { onItsSide } from './balance-sheet'
import { hasFigures, type Sheet } from './sheet'

/** What the company had, what came and went by what it was for, and where it lies now. */
export function cashSummary(call: ReadCall, sheet: Sheet, begin: string): ReportLine[] {
  const held = { accounts: CASH_ACCOUNTS }
  // A balance is all that was posted since the books began, so a column for one month is widened
  // back to begin.
  const atEnd = { span: ({ to = '' }: DrillPart) => ({ from: begin, to }) }
  const places = call.records(Places).find()
  return [
    sheet.line('opening', 'Cash at the start', held, { kind: 'subtotal', level: 0, span: beforeIt(begin) }),
    ...[sheet.line('began', 'There as the books began', { ...held, cash: false })].filter(hasFigures),
    ...cashSteps(sheet),
    sheet.line('closing', 'Cash at the end', held, { kind: 'total', level: 0, ...atEnd }),
    ...inPosition(sheet, atEnd.span, {
      key: 'parts',
      heading: 'As in the balance sheet',
      held: 'Cash and bank',
      overdrawn: 'Overdrawn bank accounts',
    }),
    sheet.heading('h:places', 'Where it lies'),
    ...places
      .filter(({ kind }) => kind !== 'personal')
      .map(({ id, name }) => sheet.line(`place:${id}`, name, { place: id }, atEnd))
      .filter(hasFigures),
  ]
}

interface Named {
  key: string
  heading: string
  held: string
  overdrawn: string
}

/** The balance sheet has what is overdrawn among the debts: with the cash there, it makes the cash at the end. */
export function inPosition(
  sheet: Sheet,
  atEnd: (column: DrillPart) => DrillPart,
  { key, heading, ...labels }: Named,
) {
  // The sign only picks the side and is not in the drill, so an overdrawn bank shows below zero:
  // with 900 in one bank and -200 in another, held is 900 and overdrawn -200, together the 700 at
  // the end.
  const part = (name: 'held' | 'overdrawn', accounts: string[], sign: 1 | -1) =>
    sheet.line(`${key}:${name}`, labels[name], { accounts }, { span: onItsSide(accounts, sign, atEnd) })
  const overdrawn = part('overdrawn', OVERDRAWABLE, -1)
  return hasFigures(overdrawn)
    ? [sheet.heading(`${key}:h`, heading), part('held', CASH_ACCOUNTS, 1), overdrawn]
    : []
}

/** All that lies before a column's days. */
export const beforeIt =
  (begin: string) =>
  ({ from = '' }: DrillPart) => ({ from: begin, to: addDays(from, -1) })

/**
 * Steps are read from the other accounts of cash entries, where a receipt of 500 stands as -500;
 * sign -1 shows it as 500, and a payment below zero.
 */
const cashSteps = (sheet: Sheet) =>
  CASH_STEPS.map(({ label, isOf }) =>
    sheet.line(`step:${label}`, label, { accounts: accountsOf(isOf), cash: true, sign: -1 }),
  ).filter(hasFigures)

const accountsOf = (isOf: (account: string) => boolean) =>
  CHART.map(({ code }) => code).filter(code => !CASH_ACCOUNTS.includes(code) && isOf(code))
