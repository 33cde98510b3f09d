/*
 * Tries out rules before they are published, with the same workOutMonth for both answers. For the
 * sample, invented sales, events and scores run through twelve months from this one, and the first
 * of them is also shown line by line. For the impact, the facts of a real month are worked out
 * twice, once as they are and once with these rules in place of the scheme's own.
 */
import { addDays, earlierOf, laterOf, monthEnd, monthLater, monthsAfter } from '../../../model/dates'
import type { SimInputs, SimResult } from '../../../model/incentives/methods'
import { emptyAudience, type SchemeBody } from '../../../model/incentives/scheme'
import type { Product } from '../../../model/leads/products'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { priceSettings } from '../../leads'
import { everyone } from '../../people'
import type { Earner, MonthLines, SoldThing } from '../earn/month-facts'
import { workOutMonth } from '../earn/work-out'
import { factsFor, thisMonth, workedMonth } from '../statements/open-months'
import { checkRules } from './check-body'
import { coveredBy } from './covered-by'

/** Somebody who sells these samples this month; and what the rules would have made of a month's real sales. */
export function simulate(
  call: ReadCall,
  scheme: string,
  body: SchemeBody,
  inputs: SimInputs,
  month: string,
): SimResult {
  // Refuses rules that can't be worked out, such as a missing target, before any month is tried.
  checkRules(body)
  const year = sampleYear(call, body, inputs)
  const [first] = year
  return {
    first: {
      total: first?.total ?? 0,
      lines: (first?.lines ?? []).map(({ partLabel, text, amount }) => ({
        text: `${partLabel}: ${text}`,
        amount,
      })),
    },
    yearTotal: sumOf(year, ({ total }) => total),
    year: year.map(({ month, total }) => ({ month, total })),
    ...(month && { impact: impactOn(call, scheme, body, month) }),
  }
}

const SAMPLE = 'sample'

/** Twelve months of a made-up person among those whom the scheme is for. */
function sampleYear(call: ReadCall, body: SchemeBody, inputs: SimInputs) {
  const start = thisMonth(call)
  const isShared = body.parts.some(({ kind }) => kind === 'pool')
  // Colleagues join only where there is a pool, and without sales, events or scores of their own.
  const people = [SAMPLE, ...(isShared ? coveredBy(call, body.audience, start) : [])].map(earner)
  const sales = sampleSales(call, body, inputs, start)
  // The audience is opened to everyone, since the sample person has no function, team or role by
  // which a narrower one could include them.
  const schemes = [{ id: SAMPLE, body: { ...body, audience: { ...emptyAudience, everyone: true } } }]
  const entries = Object.entries(inputs.events).map(([part, value]) => ({
    ...{ person: SAMPLE, kind: 'event' as const, scheme: SAMPLE, part, value, note: '' },
  }))
  // Grows with the loop below, so the months have to be worked out in order: the third sees the
  // lines of the first two.
  const earlier: MonthLines[] = []
  return Array.from({ length: 12 }, (_one, nth) => {
    const month = monthLater(start, nth)
    const lines =
      workOutMonth({
        ...{ month, until: monthEnd(`${month}-01`), schemes, people, sales, entries },
        // A day counts in its own month: 2026-05-15 in 2026-05.
        countsIn: day => day.slice(0, 7),
        asIn: person => person,
        wasOn: () => true,
        // The score entered for a part is repeated for each month asked about; colleagues have
        // none.
        scoresOf: (person, _scheme, part, months) =>
          months.flatMap(() => (person === SAMPLE ? (inputs.scores[part] ?? []) : [])),
        earlier: person => (person === SAMPLE ? earlier : []),
        schemesIn: () => schemes,
        soldBy: person => (person === SAMPLE ? sales : []),
        gotBefore: () => new Set(),
        // a year that adds its months up counts each amount once
        carried: () => 0,
      }).get(SAMPLE) ?? []
    // Added only after the month is worked out, so that it doesn't find its own lines among the
    // earlier ones.
    earlier.push({ month, lines })
    return { month, total: sumOf(lines, ({ amount }) => amount), lines }
  })
}

const earner = (id: string): Earner => ({
  ...{ id, isOn: true, fn: '', team: '', role: '', worksLeads: true, lastDay: '' },
})

/** Signed in the middle of the month, or on the nearest day of its contest. */
function sampleSales(call: ReadCall, { parts }: SchemeBody, { deals, keepMonths }: SimInputs, month: string) {
  const { products } = priceSettings(call)
  const middle = `${month}-15`
  // Moves the 15th into each contest: one from the 20th to the 31st gives the 20th, one from the
  // 1st to the 10th gives the 10th. A contest in another month gives a day outside this one, which
  // the search below passes over.
  const inContests = parts.flatMap(part =>
    part.kind === 'spif' ? laterOf(part.from, earlierOf(part.to, middle)) : [],
  )
  const paidOn = inContests.find(day => day.startsWith(month)) ?? middle
  // Kept for 3 months from 2026-05-15, a sale ends on 2026-08-14. From 12 months on it has no end,
  // as the sample year is over by then.
  const cancelledOn = keepMonths < 12 ? addDays(monthsAfter(paidOn, keepMonths), -1) : ''
  return deals.flatMap(({ plan, annual, count }, row) => {
    const product = products.find(({ id }) => id === plan)
    // A plan that is no longer on the price list adds no sales.
    if (!product) return []
    // Each unit is a sale of its own: a count of 2 in the first row gives the ids 0.0 and 0.1.
    // What is billed once has no end date.
    return Array.from({ length: count }, (_one, nth): SoldThing => {
      const once = product.billing === 'once'
      return {
        ...{ id: `${row}.${nth}`, lead: '', seller: SAMPLE, product: plan, plan: product.name, rate: null },
        ...{
          price: priceOf(product, products, annual),
          billing: once ? 'once' : annual ? 'yearly' : 'monthly',
        },
        ...{ paidOn, cancelledOn: once ? '' : cancelledOn, reversedOn: '' },
        ...{ soldAt: paidOn, endedAt: once ? '' : cancelledOn },
      }
    })
  })
}

/** Of a year or a month; where only the other is sold, twelve months make a year. */
function priceOf({ price, billing, group }: Product, products: Product[], annual: boolean) {
  if (price === null || billing === 'once' || (billing === 'yearly') === annual) return price
  const wanted = annual ? 'yearly' : 'monthly'
  // Products without a group must not match each other, hence the check that there is one.
  const sibling = products.find(one => group && one.group === group && one.billing === wanted)
  // With no sibling price, 50 a month becomes 600 a year, and 600 a year becomes 50 a month.
  return sibling?.price ?? (annual ? price * 12 : price / 12)
}

function impactOn(call: ReadCall, scheme: string, body: SchemeBody, month: string): SimResult['impact'] {
  const facts = factsFor(call, month)
  const before = totalsOf(facts)
  const others = facts.schemes.filter(({ id }) => id !== scheme)
  // The scheme's own rules were taken out above, so they don't count twice. One that isn't saved
  // yet has no id and goes by the sample's.
  const after = totalsOf({ ...facts, schemes: [...others, { id: scheme || SAMPLE, body }] })
  // Taken from both results, so that somebody who gains or loses everything is listed too, with 0
  // on the other side.
  const people = [...new Set([...before.keys(), ...after.keys()])]
    .map(id => ({
      id,
      name: everyone(call).nameOf(id),
      before: before.get(id) ?? 0,
      after: after.get(id) ?? 0,
    }))
    .filter(one => one.before !== one.after)
    .sort((one, other) => Math.abs(other.after - other.before) - Math.abs(one.after - one.before))
  // The sums cover everybody, while the list holds only those whose amount changes, the biggest
  // change first.
  return { month, before: sumOf([...before.values()]), after: sumOf([...after.values()]), people }
}

const totalsOf = (facts: Parameters<typeof workOutMonth>[0]) =>
  new Map(workedMonth(workOutMonth(facts)).totals.map(({ person, total }) => [person, total]))
