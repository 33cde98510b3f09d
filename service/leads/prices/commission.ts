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
import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { everyone } from '../../people'
import { Leads } from '../leads'
import { runsSales } from '../sight'
import { nowOf } from '../work/change-lead'
import { priceSettings } from './price-settings'
import { Sales } from './sales'

/** What sellers earned from one month or day to another, as far as the caller sees it. */
export function commissionReport(
  call: ReadCall,
  { from, to }: { from: string; to: string },
): CommissionReport {
  const { commissionMode, clawbackDays } = priceSettings(call)
  const months = monthsOf(from.slice(0, 7), to.slice(0, 7))
  const days = isDay(from) ? { from, to } : { from: `${from}-01`, to: monthEnd(`${to}-01`) }
  const sales = call.seen(Sales).find(countsFor(commissionMode, days))
  const today = nowOf(call).slice(0, 10)
  const people = new Map<string, CommissionOf>()
  for (const sale of sales)
    for (const { day, amount, isTakenBack } of earningsOf(sale, { commissionMode, clawbackDays }, today)) {
      if (day < days.from || day > days.to) continue
      const month = day.slice(0, 7)
      const person = people.get(sale.seller) ?? {
        ...{ id: sale.seller, name: everyone(call).nameOf(sale.seller), total: 0, months: {} },
      }
      const known = person.months[month] ?? { earned: 0, clawback: 0, net: 0, lines: [] }
      known.lines.push(lineOf(call, sale, amount, isTakenBack))
      person.months[month] = {
        ...known,
        ...(isTakenBack ? { clawback: known.clawback - amount } : { earned: known.earned + amount }),
        net: known.net + amount,
      }
      people.set(sale.seller, person)
    }
  return {
    ...{ mode: commissionMode, clawbackDays, months, everyone: runsSales(call), visible: [call.me.id] },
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
