import { isDay, monthEnd } from '../../../model/dates'
import {
  type CommissionLine,
  type CommissionOf,
  type CommissionReport,
  earningsOf,
  monthsOf,
  type Sale,
} from '../../../model/leads/commission'
import { sumOf } from '../../../model/numbers'
import { type EarnedLine, linesSeen, schemesIn } from '../../incentives'
import type { ReadCall } from '../../kernel/call'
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
  const days = isDay(from) ? { from, to } : { from: `${from}-01`, to: monthEnd(`${to}-01`) }
  const sales = call.seen(Sales).find(countsFor(commissionMode, days))
  const today = nowOf(call).slice(0, 10)
  const withSchemes = months.filter(month => schemesIn(call, month).length)
  const people = new Map<string, CommissionOf>()
  const add = (id: string, month: string, line: CommissionLine) => {
    const person = people.get(id) ?? { id, name: everyone(call).nameOf(id), total: 0, months: {} }
    const known = person.months[month] ?? { earned: 0, clawback: 0, net: 0, lines: [] }
    const isTakenBack = line.kind === 'clawback'
    known.lines.push(line)
    known[isTakenBack ? 'clawback' : 'earned'] += line.amount
    known.net += isTakenBack ? -line.amount : line.amount
    person.months[month] = known
    people.set(id, person)
  }
  for (const sale of sales)
    for (const { day, amount, isTakenBack } of earningsOf(sale, { commissionMode, clawbackDays }, today)) {
      const month = day.slice(0, 7)
      if (day >= days.from && day <= days.to && !withSchemes.includes(month))
        add(sale.seller, month, lineOf(call, sale, amount, isTakenBack))
    }
  for (const month of withSchemes)
    for (const [person, lines] of linesSeen(call, month))
      for (const line of lines) {
        const day = dayOf(line, month)
        if (day >= days.from && day <= days.to) add(person, month, statementLine(call, line))
      }
  const reach = withSchemes.length ? reachOf(call, 'incentives')?.in : undefined
  return {
    ...{ mode: commissionMode, clawbackDays, months, bySchemes: withSchemes.includes(months.at(-1) ?? '') },
    ...{ everyone: runsSales(call) && !reach, visible: reach ?? [call.me.id] },
    people: [...people.values()].map(person => ({
      ...person,
      total: sumOf(Object.values(person.months), ({ net }) => net),
    })),
    notes: sales.flatMap(sale =>
      sale.price === null || sale.rate === null
        ? `${customerOf(call, sale)} · ${sale.plan || 'no product'}`
        : [],
    ),
  }
}

/** What isn't for one payment, such as a bonus, or came late, counts from the first of its month. */
function dayOf({ type, day, cancelledOn }: EarnedLine, month: string) {
  const own = type === 'clawback' ? cancelledOn : day
  return own.startsWith(month) ? own : `${month}-01`
}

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
  if (mode === 'once')
    return { reversedOn: '', any: [{ paidOn: { from, to } }, { cancelledOn: { from, to } }] }
  return { reversedOn: '', paidOn: { to }, any: [{ cancelledOn: '' }, { cancelledOn: { from } }] }
}

function lineOf(call: ReadCall, sale: Sale, amount: number, isTakenBack = false): CommissionLine {
  const { plan, rate, price, billing, paidOn, cancelledOn } = sale
  return {
    ...{ name: customerOf(call, sale), plan, paidOn, cancelledOn, rate: rate ?? 0 },
    ...{ price: price ?? 0, charge: price ?? 0, annual: billing === 'yearly', once: billing === 'once' },
    ...{ kind: isTakenBack ? 'clawback' : 'earned', amount: Math.abs(amount) },
  }
}

const customerOf = (call: ReadCall, { lead }: Sale) => call.records(Leads).get(lead)?.name ?? ''
