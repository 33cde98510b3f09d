import { addDays, dayMonthShort } from '../../../model/dates'
import type { CancelRule, RuleOf, TierBand } from '../../../model/incentives/rules'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import type { SoldThing } from './month-facts'
import type { PayRule } from './pay-rule'

/** A share of each payment that a customer makes, at the rate of the month in which it counts. */
export const commission: PayRule<'plan_rate'> =
  ({ rates, timing, months, cancel }, { sales }) =>
  person =>
    sales.paymentsTo(person).flatMap(({ sale, day, after }) => {
      const rate = rates[sale.product] ?? 0
      const isPaid = timing === 'every' || after < (timing === 'first' ? 1 : months)
      if (!rate || !isPaid || sale.price === null) return []
      const again = after ? `, payment of ${dayMonthShort(day)}` : ''
      const amount = Math.round((sale.price * rate) / 100)
      const text = `${rate}% of ${formatTaka(sale.price)}${again}`
      return { sale, day, amount, text, backUntil: backUntil(cancel, sale) }
    })

export const perDeal: PayRule<'flat_deal'> =
  ({ amount, plans, cancel }, { sales }) =>
  person =>
    sales
      .newIn(person)
      .filter(isOneOf(plans))
      .map(sale => ({
        ...{ sale, day: sale.paidOn, amount, text: 'New paying customer' },
        backUntil: backUntil(cancel, sale),
      }))

/** Each new customer, or what they pay, at the rate of the band in which it falls; or all at that of the highest one. */
export const tiers: PayRule<'tiered'> =
  (part, { sales }) =>
  person => {
    const bands = [...part.tiers].sort((one, other) => one.from - other.from)
    const sold = sales.newIn(person)
    const sizeOf = ({ price }: SoldThing) => (part.measure === 'customers' ? 1 : (price ?? 0))
    const reached = sumOf(sold, sizeOf)
    const top = bands.findLast(({ from }) => reached >= startOf(from, part)) ?? bands[0]
    let before = 0
    return sold.map(sale => {
      const after = before + sizeOf(sale)
      const amount =
        part.mode === 'retro'
          ? Math.round(payOfBand(sizeOf(sale), top?.rate ?? 0, part))
          : Math.round(payUpTo(after, bands, part)) - Math.round(payUpTo(before, bands, part))
      const place = part.measure === 'customers' ? `Customer ${after}` : `Sales up to ${formatTaka(after)}`
      before = after
      return {
        ...{ sale, day: sale.paidOn, amount, backUntil: backUntil(part.cancel, sale) },
        text:
          part.mode === 'retro'
            ? `${percentOf(reached, part)}% of the month’s target reached: all at the same rate`
            : `${place}, ${percentOf(after, part)}% of the month’s target`,
      }
    })
  }

type Tiered = Pick<RuleOf<'tiered'>, 'measure' | 'target'>

const startOf = (percent: number, { target }: Tiered) => (percent * target) / 100

const percentOf = (reached: number, { target }: Tiered) => Math.floor((reached * 100) / target)

const payOfBand = (size: number, rate: number, { measure }: Tiered) =>
  measure === 'customers' ? size * rate : (size * rate) / 100

/** What the first so many customers, or taka of sales, come to when each band pays its own rate. */
function payUpTo(reached: number, bands: TierBand[], part: Tiered) {
  return sumOf(bands, ({ from, rate }) => {
    const next = bands.find(other => other.from > from)
    const end = next ? Math.min(reached, startOf(next.from, part)) : reached
    return payOfBand(Math.max(0, whole(end, part) - whole(startOf(from, part), part)), rate, part)
  })
}

/** A customer lies in one band, also where a target of seven puts its end between two of them. */
const whole = (size: number, { measure }: Tiered) => (measure === 'customers' ? Math.floor(size) : size)

/** For each new customer between two days; or once, for the one with whom there are enough of them. */
export const contest: PayRule<'spif'> =
  ({ id, from, to, plans, amount, each, minCount, cancel }, { scheme, sales, facts }) =>
  person => {
    const isInside = isInContest({ from, to, plans })
    const sold = sales.newIn(person).filter(isInside)
    if (each)
      return sold.map(sale => ({
        ...{ sale, day: sale.paidOn, amount, text: 'New customer in the contest' },
        backUntil: backUntil(cancel, sale),
      }))
    const all = sales.newUpTo(person).filter(isInside)
    const paid = facts
      .earlier(person.id)
      // a rule may be used again for another round
      .filter(one => one.month >= from.slice(0, 7))
      .flatMap(({ lines }) =>
        lines.filter(
          line => line.scheme === scheme && line.part === id && (!line.paidOn || line.paidOn >= from),
        ),
      )
    if (!sold.length || all.length < minCount) return []
    // what was taken back may be won again
    return sumOf(paid, line => line.amount) > 0
      ? []
      : [{ amount, text: `${plural(minCount, 'new customer')} in the contest` }]
  }

const isInContest =
  ({ from, to, plans }: Pick<RuleOf<'spif'>, 'from' | 'to' | 'plans'>) =>
  (sale: SoldThing) =>
    sale.paidOn >= from && sale.paidOn <= to && isOneOf(plans)(sale)

const isOneOf =
  (plans: string[]) =>
  ({ product }: SoldThing) =>
    !plans.length || plans.includes(product)

const backUntil = (cancel: CancelRule | undefined, { paidOn }: SoldThing) =>
  cancel?.mode === 'clawback' ? addDays(paidOn, cancel.days) : ''
