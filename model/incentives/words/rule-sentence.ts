/*
 * Puts the rules of a scheme into plain sentences. `ruleSentence` gets what a rule pays from the
 * entry for its kind in `PAYS`, then adds cap, floor and cancellation; a piece with nothing to say
 * is an empty string and drops out before the join. `schemeSummary` strings the rules together in
 * their order. Nothing is calculated for a person here, but `versionChanges` compares these
 * sentences, so their wording decides what counts as a changed rule.
 */
import { shortDate } from '../../dates'
import { groupBy } from '../../group-by'
import { formatTaka } from '../../money-text'
import { joinNames } from '../../names'
import { plural, pluralWord } from '../../words'
import { RULE_KINDS, type RuleKind, type RuleOf, type RulePart } from '../rules'
import type { ProductPrice, SchemeBody } from '../scheme'
import { monthText } from './month-text'

/** All rules of a scheme, as everybody whom it's for reads them. */
export const schemeSummary = ({ parts }: Pick<SchemeBody, 'parts'>, products: ProductPrice[]) =>
  parts.map(part => ruleSentence(part, products)).join(' ')

/** What a rule pays, in plain words. */
export const ruleSentence = (part: RulePart, products: ProductPrice[]) =>
  [payWords(part, products), ...limitWords(part), cancelWords(part)].filter(Boolean).join(' ')

/**
 * `Kind` ties the part to its entry in the table, so the call type-checks without a cast.
 */
const payWords = <Kind extends RuleKind>(part: RuleOf<Kind>, products: ProductPrice[]) =>
  PAYS[part.kind](part, products)

/**
 * The mapped type demands an entry for every kind. Entries such as `commissionWords` are read
 * while the module loads, which works because they are hoisted function declarations; as constants
 * further down they would throw.
 */
const PAYS: { [Kind in RuleKind]: (part: RuleOf<Kind>, products: ProductPrice[]) => string } = {
  plan_rate: commissionWords,
  flat_deal: ({ amount, plans }, products) =>
    `Earn ${formatTaka(amount)} for every new paying customer${onlyWords(plans, products)}.`,
  tiered: bandWords,
  target_bonus: targetWords,
  spif({ from, to, amount, each, minCount, plans }, products) {
    // `minCount` counts only where customers aren't paid one by one.
    const customers = each ? 'for every new customer' : `once you sign ${plural(minCount, 'new customer')}`
    const days = `from ${shortDate(from)} to ${shortDate(to)}`
    return `Contest ${days}: ${formatTaka(amount)} ${customers}${onlyWords(plans, products)}.`
  },
  kpi: scoreWords,
  per_event: ({ amount, name }) => `Earn ${formatTaka(amount)} for each ${name.toLowerCase() || 'event'}.`,
  pool({ source, amount, percent, split }) {
    const pot = source === 'revenue' ? `${percent}% of the team's new sales` : formatTaka(amount)
    return `A team pool of ${pot} each month, split ${split === 'contribution' ? "by each person's sales" : 'equally'}.`
  },
  // `stayUntil` wins over `month` where both are set.
  one_off: ({ amount, month, stayUntil }) =>
    `A one-off ${formatTaka(amount)}, paid ${
      stayUntil ? `if they are still here on ${shortDate(stayUntil)}` : `in ${monthText(month)}`
    }.`,
}

function commissionWords({ rates, timing, months }: RuleOf<'plan_rate'>, products: ProductPrice[]) {
  // Products with the same rate share one phrase: A and B at 10 and C at 0 give "A and B sales
  // earn 10%". A product without a rate counts as 0.
  const byRate = groupBy(products, ({ plan }) => rates[plan] ?? 0)
  const unpaid = byRate.get(0)
  // Taken out after `unpaid` has been read, so that no share says 0% and an empty map means that
  // nothing pays.
  byRate.delete(0)
  if (!byRate.size) return 'No product earns commission yet.'
  const shares = [...byRate].map(([rate, paid]) => `${labelsOf(paid)} sales earn ${rate}%`)
  const when = {
    first: 'once, at the first payment (the full year for yearly ones)',
    months: `for the first ${months || 1} ${pluralWord(months || 1, 'month')} the customer pays`,
    every: `every month the customer pays${products.some(({ once }) => once) ? ' (once for a one-off sale)' : ''}`,
  }[timing]
  return `${joinNames(shares)} of the price before VAT, ${when}.${unpaid ? ` ${labelsOf(unpaid)} earn nothing.` : ''}`
}

const labelsOf = (products: ProductPrice[]) => joinNames(products.map(({ label }) => label))

/**
 * No plans means no restriction, so nothing is added. An id that is no longer among the products
 * stands as it is.
 */
const onlyWords = (plans: string[], products: ProductPrice[]) =>
  plans.length
    ? ` (${joinNames(plans.map(plan => products.find(product => product.plan === plan)?.label ?? plan))} only)`
    : ''

function bandWords({ measure, target, mode, tiers }: RuleOf<'tiered'>) {
  const isMoney = measure === 'revenue'
  // they are paid in the order of their starts, however they stand in the editor
  const bands = tiers.toSorted((one, other) => one.from - other.from)
  // A band ends where the next one starts: starts of 0, 80 and 120 give 0–80%, 80–120% and above
  // 120%.
  const words = bands.map(({ from, rate }, at) => {
    const next = bands[at + 1]
    const pay = isMoney ? `${rate}%` : `${formatTaka(rate)} each`
    return next ? `${from}–${next.from}% of target pays ${pay}` : `above ${from}% pays ${pay}`
  })
  const goal = isMoney ? `${formatTaka(target)} of new sales` : plural(target, 'new customer')
  const how =
    mode === 'retro' ? 'The highest band reached applies to everything.' : 'Each band pays its own rate.'
  return `Each month the target is ${goal}. ${words.join('; ')}. ${how}`
}

function targetWords(part: RuleOf<'target_bonus'>) {
  const { measure, target, amount, prorataFrom, period, kpiName, lowerIsBetter } = part
  const reached = {
    customers: `you sign ${plural(target, 'new customer')}`,
    revenue: `new sales reach ${formatTaka(target)}`,
    kpi: `${kpiName || 'the score'} ${lowerIsBetter ? 'is at or below' : 'reaches'} ${target}`,
  }[measure]
  // Without `prorataFrom` nothing is said about a share.
  const share = prorataFrom ? ` From ${prorataFrom}% of the target you earn a matching share.` : ''
  return `Earn ${formatTaka(amount)} when ${reached} in a ${period}.${share}`
}

function scoreWords({ name, target, threshold, maxPct, amount, lowerIsBetter }: RuleOf<'kpi'>) {
  const atTarget = `At the target (${target}${lowerIsBetter ? ' or lower' : ''}) you earn ${formatTaka(amount)}.`
  const better = maxPct > 100 ? ` Doing better pays more, up to ${maxPct}%.` : ''
  return `Each month ${name || 'a score'} is recorded. ${atTarget} Below ${threshold}% of the target, nothing.${better}`
}

/**
 * A limit of 0 reads like none at all.
 */
const limitWords = ({ cap, floor }: RulePart) => [
  cap ? `Up to ${formatTaka(cap)} a month.` : '',
  floor ? `At least ${formatTaka(floor)} a month.` : '',
]

function cancelWords(part: RulePart) {
  // Only kinds that `RULE_KINDS` marks with `sales` speak of cancelling, and of those only parts
  // with a `cancel` set.
  if (!RULE_KINDS[part.kind].sales || !('cancel' in part) || !part.cancel) return ''
  if (part.cancel.mode === 'clawback')
    return `If a customer cancels within ${part.cancel.days} days, this is taken back.`
  // Any mode but `clawback` is worth a sentence for monthly commission alone; other kinds stay
  // silent.
  return part.kind === 'plan_rate'
    ? 'If a customer cancels, you keep commission for every month they paid.'
    : ''
}
