/*
 * Works out the overview's figures on cash, costs, profit and runway from the monthly balances of
 * the ledger. In those balances money that is spent or held is positive and income is negative, so
 * some nets are turned round before they are shown. Days are cut to months before balances are
 * asked for, so the figures are of whole months. The flows, steps, costs and profit each carry a
 * drill with their span, from which the lines behind them can be found; the runway has none.
 */
import { dayNumber, monthEnd, monthLater, monthStart, monthYear } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { accountLabel, CHART } from '../../../model/money/chart'
import type { DrillSpec } from '../../../model/money/drill'
import type { CostSpan, OverviewFigures, Runway } from '../../../model/money/overview'
import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { balances, contactBalances, netOf } from '../ledger/balances'
import { CASH_ACCOUNTS, CashMonths } from '../ledger/ledger-records'

/** The span of a figure, up to the last entry that it counts. */
interface Span {
  from: string
  to: string
  /**
   * The drill leaves out lines posted after this mark.
   */
  hwm: number
}

/**
 * A span from 2026-01-15 to 2026-03-10 becomes 2026-01 to 2026-03, so a day within a month brings
 * in the whole month.
 */
const monthsOf = ({ from, to }: Span) => ({ from: from.slice(0, 7), to: to.slice(0, 7) })

const MONTHS_SHOWN = 12

/** Each month's money in and out, and the company's cash at its end. */
export function cashFlows(
  call: ReadCall,
  booksFrom: string,
  today: string,
  hwm: number,
): OverviewFigures['flows'] {
  // ISO dates sort by time as plain text, so the last one is the later. On 2026-07-10 with books
  // from 2026-02-15, the choice is between 2025-08-01 and 2026-02-01, and six months are shown.
  // Where the books start in a later month than today's, the loop below doesn't run and the list
  // is empty.
  const first = [monthStart(today, 1 - MONTHS_SHOWN), monthStart(booksFrom)].sort().at(-1) ?? today
  const cash = balances(call, { accounts: CASH_ACCOUNTS })
  const flows: OverviewFigures['flows'] = []
  for (let day = first; day <= today; day = monthStart(day, 1)) {
    const month = day.slice(0, 7)
    const moved = call.records(CashMonths).get(month)
    // The balance adds up all cash rows until this month, also those before the first month shown.
    // A month in which nothing moved therefore shows zero in and out but keeps the balance of the
    // month before.
    flows.push({
      ...{ month, partial: month === today.slice(0, 7) },
      in_p: moved?.in ?? poisha(0),
      out_p: moved?.out ?? poisha(0),
      balance_p: netOf(cash.filter(row => row.month <= month)),
      drill: cashDrill({ from: day, to: monthEnd(day), hwm }),
    })
  }
  return flows
}

/**
 * The lines opposite to cash have the opposite sign: 500 received is −500 on the other account,
 * and −1 makes it 500 again.
 */
const cashDrill = (span: Span, accounts?: string[]): DrillSpec => ({
  ...span,
  ...{ cash: true, sign: -1, accounts, label: monthYear(span.from) },
})

/** Kinds of money movements that people tell apart. */
export const CASH_STEPS: { label: string; isOf(account: string): boolean }[] = [
  { label: 'Sales and customers', isOf: code => /^(4|1210|13[23]|2210)/.test(code) },
  { label: 'Running costs', isOf: code => /^(5|6|70[1-3]|201|202|12[23]|135|141)/.test(code) },
  { label: 'Tax and VAT', isOf: code => /^(21|1310|1340|7040)/.test(code) },
  { label: 'Things bought to keep', isOf: code => /^10/.test(code) },
  { label: 'Owners and loans', isOf: code => /^(3|20[34]|1170|1240)/.test(code) },
]

/** How cash became what it is: the steps lead from the opening balance to the closing one. */
export function whyCashChanged(call: ReadCall, span: Span): OverviewFigures['why'] {
  const cash = balances(call, { accounts: CASH_ACCOUNTS })
  const months = monthsOf(span)
  const { from: first, to: last } = months
  // Only the other side of each cash movement is kept. Money moved from one cash account to
  // another has cash accounts on both sides, so it makes no step.
  const others = balances(call, months).filter(row => row.cash && !CASH_ACCOUNTS.includes(row.account))
  const stepOf = (account: string) => CASH_STEPS.find(({ isOf }) => isOf(account))?.label ?? 'Other'
  // Cash rows without the cash flag have no step that explains them, so those of the span count as
  // opening money. With 100 from before, 20 unflagged and 50 flagged, the opening is 120, the
  // steps come to 50 and the closing is 170. The "|| 0" in the steps turns −0 into 0.
  return {
    ...{ from: span.from, to: span.to },
    opening_p: netOf(cash.filter(row => row.month < first || (row.month <= last && !row.cash))),
    closing_p: netOf(cash.filter(({ month }) => month <= last)),
    steps: [...groupBy(others, ({ account }) => stepOf(account))].map(([label, rows]) => ({
      label,
      value_p: poisha(-netOf(rows) || 0),
      drill: { ...cashDrill(span, [...new Set(rows.map(({ account }) => account))]), label },
    })),
  }
}

const COSTS = CHART.filter(({ type }) => type === 'expense').map(({ code }) => code)
const INCOME = CHART.filter(({ type }) => type === 'income').map(({ code }) => code)
const MOST_COSTS = 7

/** What the money was spent on, biggest first; the small ones together. */
export function costsIn(call: ReadCall, span: Span): CostSpan {
  const rows = balances(call, { accounts: COSTS, ...monthsOf(span) })
  // An account that comes to zero or below, such as after a big refund, is left out, so the rows
  // can come to more than the net of all costs.
  const costs = [...groupBy(rows, ({ account }) => account)]
    .map(([account, own]) => ({ account, value_p: netOf(own) }))
    .filter(({ value_p }) => value_p > 0)
    .sort((one, other) => other.value_p - one.value_p)
  // Of nine costs seven get their own row, and the last two share one whose drill names both
  // accounts.
  const [shown, rest] = [costs.slice(0, MOST_COSTS), costs.slice(MOST_COSTS)]
  const row = (key: string, label: string, value_p: Poisha, accounts: string[]) => ({
    ...{ key, label, value_p },
    drill: { ...span, accounts, sign: 1 as const, label },
  })
  return {
    ...{ from: span.from, to: span.to },
    rows: [
      ...shown.map(({ account, value_p }) => row(account, accountLabel(account), value_p, [account])),
      ...(rest.length
        ? [
            row(
              'other',
              'Everything else',
              poisha(rest.reduce((sum, { value_p }) => sum + value_p, 0)),
              rest.map(({ account }) => account),
            ),
          ]
        : []),
    ],
  }
}

/** Income less costs, as the books have them, whether paid or not. */
export function profitIn(call: ReadCall, span: Span) {
  // Income of 500 is −500 here and costs of 300 are 300, which nets to −200 and gives a profit of
  // 200.
  const accounts = [...INCOME, ...COSTS]
  const rows = balances(call, { accounts, ...monthsOf(span) })
  return {
    profit_p: poisha(-netOf(rows) || 0),
    drill: { ...span, accounts, sign: -1, label: monthYear(span.from) } satisfies DrillSpec,
  }
}

const MONTHS_COUNTED = 3

/** How long cash lasts at what the last three complete months cost. */
export function runwayOf(
  call: ReadCall,
  booksFrom: string,
  today: string,
  cash: Poisha,
  dueSoon: Poisha,
): Runway {
  // On 2026-07-10 this counts April to June; the running month would make the average too low.
  const first = monthStart(today, -MONTHS_COUNTED)
  const isWhole = monthStart(booksFrom) === booksFrom
  // Books that start within a month hold only part of it, so counting starts with the next one.
  const firstWhole = isWhole ? booksFrom : monthStart(booksFrom, 1)
  const months = { from: first.slice(0, 7), to: monthLater(today, -1) }
  const running = contactBalances(call, { accounts: RUNNING, ...months }).filter(({ cash }) => cash)
  // Only rows that cost money count towards the burn, so what customers pay doesn't lower it.
  // Whether income covers the costs is asked of all rows together, below.
  const spent = running.filter(({ net }) => net > 0)
  const burn = poisha(Math.round(Math.max(0, netOf(spent)) / MONTHS_COUNTED))
  const isCovered = netOf(running) <= 0
  // Tenths of a month, rounded down: 1,000,000 at a burn of 300,000 gives 33, or 3.3 months.
  // Without a burn there is no answer, and a negative amount gives 0.
  const tenths = (amount: number) => (burn > 0 ? Math.max(0, Math.floor((10 * amount) / burn)) : null)
  return {
    enough: firstWhole <= first,
    // where nothing moved, nothing is covered either
    positive: isCovered && running.length > 0,
    months_x10: tenths(cash),
    cautious_x10: isCovered ? null : tenths(cash - dueSoon),
    burn_p: burn,
    history_from: monthStart(firstWhole, MONTHS_COUNTED),
  }
}

/** Neither loans and shares nor things bought to keep come every month. */
const RUNNING = CHART.map(({ code }) => code).filter(code => !/^(10|11|3|20[34]|1240)/.test(code))

/**
 * Zero today and negative for a day that has passed.
 */
export const daysUntil = (today: string, day: string) => dayNumber(day) - dayNumber(today)
