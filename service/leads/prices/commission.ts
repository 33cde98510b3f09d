/*
 * Works out commission for each person and month, from two sources that must not overlap. Months
 * without an incentive scheme are computed from the sales and their stored shares; months with one
 * take the lines of the statements instead. Both sources yield the same Earned entries, which
 * byPerson then groups and adds up. Amounts travel as positive numbers whose kind says whether
 * they add or subtract, so sums have to look at the kind.
 */
import { isDay, monthEnd, monthLater } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import {
  type CommissionLine,
  type CommissionOf,
  type CommissionReport,
  earningsOf,
  type Sale,
} from '../../../model/leads/commission'
import { sumOf } from '../../../model/numbers'
import { monthsOf } from '../../../model/periods'
import { type EarnedLine, linesSeen, schemesIn } from '../../incentives'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { everyone, reachOf } from '../../people'
import { Leads } from '../leads'
import { runsSales } from '../sight'
import { nowOf } from '../work/change-lead'
import { priceSettings } from './price-settings'
import { Sales } from './sales'

/**
 * What sellers earned from one month or day to another, as far as the caller sees it. A month in which an incentive scheme is
 * in force shows what stands on their statements.
 */
export function commissionReport(
  call: ReadCall,
  { from, to }: { from: string; to: string },
): CommissionReport {
  const { commissionMode, clawbackDays } = priceSettings(call)
  const months = monthsOf(from.slice(0, 7), to.slice(0, 7))
  // Whole months are widened to days: '2024-02' to '2024-03' becomes 2024-02-01 to 2024-03-31.
  // Only the start is tested, so both ends must be of the same sort, as the schema of
  // leads.commission asks.
  const days = isDay(from) ? { from, to } : { from: `${from}-01`, to: monthEnd(`${to}-01`) }
  const sales = call.seen(Sales).find(countsFor(commissionMode, days))
  // One scheme is enough to move the whole month to statements. Asked for March and April with a
  // scheme in April alone, an earning of 20 March comes from the sale and one of 12 April from the
  // statement; without the exclusion below, April would count twice.
  const withSchemes = months.filter(month => schemesIn(call, month).length)
  const isAsked = (day: string) => day >= days.from && day <= days.to
  const earned = [
    ...earnedByPrices(call, sales, day => isAsked(day) && !withSchemes.includes(day.slice(0, 7))),
    ...withSchemes.flatMap(month => earnedBySchemes(call, month, isAsked)),
  ]
  // The last month asked decides for the report as a whole, even where earlier months went by
  // prices.
  const bySchemes = withSchemes.includes(months.at(-1) ?? '')
  const reach = withSchemes.length ? reachOf(call, 'incentives')?.in : undefined
  return {
    ...{ mode: commissionMode, clawbackDays, bySchemes, months },
    ...{ everyone: runsSales(call) && !reach, visible: reach ?? [call.me.id] },
    people: byPerson(call, earned),
    notes: sales.flatMap(sale =>
      sale.price === null || (sale.rate === null && !bySchemes)
        ? `${customerOf(call, sale)} · ${sale.plan || 'no product'}`
        : [],
    ),
  }
}

/**
 * The day places an entry in its month and is not always the day of payment, see dayOf.
 */
interface Earned {
  person: string
  day: string
  line: CommissionLine
  /** carried over from a month that is asked for as well */
  isCountedBefore?: boolean
}

/**
 * Months and total can differ on purpose. Say March has 300 earned and 500 taken back, and April
 * 1000 earned with 200 carried over as a clawback. April alone nets 800. For both months the total
 * is 300 - 500 + 1000 = 800 as well, since the carried 200 is already within March and is skipped;
 * adding the two nets would give 600.
 */
function byPerson(call: ReadCall, earned: Earned[]): CommissionOf[] {
  const { nameOf } = everyone(call)
  return [...groupBy(earned, ({ person }) => person)].map(([id, own]) => {
    const months = [...groupBy(own, ({ day }) => day.slice(0, 7))].map(([month, inMonth]) => {
      const lines = inMonth.map(({ line }) => line)
      const sumOfKind = (kind: CommissionLine['kind']) =>
        sumOf(
          lines.filter(line => line.kind === kind),
          ({ amount }) => amount,
        )
      const [sold, clawback] = [sumOfKind('earned'), sumOfKind('clawback')]
      return [month, { earned: sold, clawback, net: sold - clawback, lines }] as const
    })
    const total = sumOf(own, ({ line: { kind, amount }, isCountedBefore }) =>
      isCountedBefore ? 0 : kind === 'clawback' ? -amount : amount,
    )
    return { id, name: nameOf(id), total, months: Object.fromEntries(months) }
  })
}

/** At the share that each product had when it was sold. */
function earnedByPrices(call: ReadCall, sales: Rec<Sale>[], isAsked: (day: string) => boolean): Earned[] {
  // One sale can yield several entries, such as an earning and a later clawback, so each is
  // filtered by its own day and not by that of the sale.
  const { commissionMode, clawbackDays } = priceSettings(call)
  const today = nowOf(call).slice(0, 10)
  return sales.flatMap(sale =>
    earningsOf(sale, { commissionMode, clawbackDays }, today)
      .filter(({ day }) => isAsked(day))
      .map(({ day, amount, isTakenBack }) => ({
        ...{ person: sale.seller, day },
        line: lineOf(call, sale, amount, isTakenBack),
      })),
  )
}

/**
 * A carried line counts as counted before only if the first day of the previous month is asked for
 * too; a range from 15 March leaves March's out, so April's carried line stays in the total.
 */
const earnedBySchemes = (call: ReadCall, month: string, isAsked: (day: string) => boolean): Earned[] =>
  linesSeen(call, month).flatMap(([person, lines]) =>
    lines.flatMap(line => {
      const day = dayOf(line, month)
      const isCountedBefore = line.type === 'carried' && isAsked(`${monthLater(month, -1)}-01`)
      return isAsked(day) ? { person, day, line: statementLine(call, line), isCountedBefore } : []
    }),
  )

/** What isn't for one payment, such as a bonus, or came late, counts from the first of its month. */
function dayOf({ type, day, cancelledOn }: EarnedLine, month: string) {
  // For the month 2024-04, a payment of 2024-04-12 keeps its day, and one of 2024-03-30 becomes
  // 2024-04-01. A clawback goes by the day of cancelling.
  const own = type === 'clawback' ? cancelledOn : day
  return own.startsWith(month) ? own : `${month}-01`
}

/**
 * Without a stored sale the line carries just its label and zeros. The last spread has to stay
 * last: it puts the statement's own dates, kind and amount over those that lineOf took from the
 * sale.
 */
function statementLine(
  call: ReadCall,
  { sale: id, partLabel, text, paidOn, cancelledOn, amount }: EarnedLine,
): CommissionLine {
  const sale = id && call.records(Sales).get(id)
  return {
    ...(sale
      ? lineOf(call, sale, amount, amount < 0)
      : { name: partLabel, plan: '', rate: 0, price: 0, charge: 0, annual: false, once: false }),
    ...{ text, paidOn, cancelledOn, kind: amount < 0 ? 'clawback' : 'earned', amount: Math.abs(amount) },
  }
}

/** Older sales count only where they earn again, or are taken back now. */
function countsFor(mode: CommissionReport['mode'], { from, to }: { from: string; to: string }): Where<Sale> {
  // A sale earns once here, so it matters if it was paid or cancelled within the days: paid in
  // January and cancelled in March, it is needed for March.
  if (mode === 'once')
    return { reversedOn: '', any: [{ paidOn: { from, to } }, { cancelledOn: { from, to } }] }
  // A sale can earn month after month, so any paid by the end counts unless it was cancelled
  // before the start. Reversed sales are left out in both modes.
  return { reversedOn: '', paidOn: { to }, any: [{ cancelledOn: '' }, { cancelledOn: { from } }] }
}

/**
 * A missing price or share shows as 0 here; the notes of commissionReport are what tells it from a
 * real zero.
 */
function lineOf(call: ReadCall, sale: Sale, amount: number, isTakenBack = false): CommissionLine {
  const { plan, rate, price, billing, paidOn, cancelledOn } = sale
  return {
    ...{ name: customerOf(call, sale), plan, paidOn, cancelledOn, rate: rate ?? 0 },
    ...{ price: price ?? 0, charge: price ?? 0, annual: billing === 'yearly', once: billing === 'once' },
    ...{ kind: isTakenBack ? 'clawback' : 'earned', amount: Math.abs(amount) },
  }
}

const customerOf = (call: ReadCall, { lead }: Sale) => call.records(Leads).get(lead)?.name ?? ''
