import { dayMonthShort, dayOfMoment, monthEnd, monthLater } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { RULE_KINDS, type RuleOf, type RulePart } from '../../../model/incentives/rules'
import { sumOf } from '../../../model/numbers'
import { type EarnedLine, lineOf } from './earned-line'
import { isFor } from './is-for'
import { limitsFor, withinLimits } from './limits'
import type { Earner, MonthFacts, MonthLines, SoldThing } from './month-facts'
import { isInContest } from './pay-by-sales'
import { payOf } from './pay-of'
import { type SalesOfMonth, salesOfMonth } from './sales-of-month'

/**
 * What an ended sale takes along of what somebody was paid, in the first month that can still hold it: all that a win that
 * was taken back, or a customer who left early, made of each month by its own rules and limits, and payments that never
 * came. What was taken back of one who stayed after all returns.
 */
export function takenBack(
  person: Earner,
  own: EarnedLine[],
  sales: SalesOfMonth,
  facts: MonthFacts,
): EarnedLine[] {
  const { month, countsIn } = facts
  const changed = sales
    .allOf(person.id)
    .filter(sale => sale.endedAt && (!endOf(sale) || countsIn(endOf(sale), sale.endedAt) <= month))
  if (!changed.length) return []
  const paid = [...facts.earlier(person.id), { month, lines: own }].flatMap(one => rulesPaid(one, facts))
  return changed.flatMap(sale => {
    const since = countsIn(sale.paidOn, sale.soldAt)
    const ofMonths = paid.filter(one => one.month >= since)
    const byRule = groupBy(
      sale.was ? [...ofMonths, ...rulesUnpaid(person, since, ofMonths, facts)] : ofMonths,
      ({ scheme, rule }) => `${scheme} ${rule}`,
    )
    return [...byRule.values()].flatMap(months => {
      const lines = months.flatMap(one => one.lines)
      const ofSale = groupBy(
        lines.filter(line => line.sale === sale.id),
        ({ type }) => type,
      )
      const lost = sumOf(months, one => lostOf(one, sale, { person, sales, facts }))
      const amount = -lost - sumOf(ofSale.get('clawback') ?? [], line => line.amount)
      const [line = likeOf(months, sale)] = ofSale.get('earned') ?? lines
      if (!amount || !line) return []
      const { id, lead, paidOn, cancelledOn } = sale
      return {
        ...{ ...line, sale: id, lead, paidOn, cancelledOn, type: 'clawback' as const, amount },
        ...{ text: whyOf(sale, amount), backUntil: '' },
      }
    })
  })
}

const endOf = ({ reversedOn, cancelledOn }: SoldThing) => reversedOn || cancelledOn

/** What a rule paid somebody in a month, or took back. */
interface RulePaid extends MonthLines {
  scheme: string
  schemeName: string
  rule: string
  /** as it was then, where it was in force */
  part: RulePart | undefined
}

function rulesPaid({ month, lines }: MonthLines, { month: now, schemes, schemesIn }: MonthFacts): RulePaid[] {
  const ofRules = lines.filter(({ part }) => part)
  const then = ofRules.length ? (month === now ? schemes : schemesIn(month)) : []
  return [...groupBy(ofRules, ({ scheme, part }) => `${scheme} ${part}`).values()].flatMap(own => {
    const [{ scheme = '', schemeName = '', part: rule = '' } = {}] = own
    const part = then.find(({ id }) => id === scheme)?.body.parts.find(({ id }) => id === rule)
    return { month, lines: own, scheme, schemeName, rule, part }
  })
}

/** What paid nobody anything for a sale may do so once the sale is put right. */
function rulesUnpaid(
  person: Earner,
  since: string,
  paid: RulePaid[],
  { month: now, schemesIn, wasOn }: MonthFacts,
): RulePaid[] {
  const found: RulePaid[] = []
  for (let month = since; month < now; month = monthLater(month, 1))
    for (const { id: scheme, body } of wasOn(person.id, month) ? schemesIn(month) : [])
      for (const part of isFor(body.audience, person) ? body.parts : [])
        if (!paid.some(one => one.month === month && one.scheme === scheme && one.rule === part.id))
          found.push({ month, lines: [], scheme, schemeName: body.name, rule: part.id, part })
  return found
}

const likeOf = ([one]: RulePaid[], sale: SoldThing) =>
  one?.part && lineOf({ ...one, part: one.part }, { sale, text: '', amount: 0 })

/** What a month would have come to less without a sale. */
function lostOf(
  { month, lines, scheme, part }: RulePaid,
  sale: SoldThing,
  { person, sales, facts }: { person: Earner; sales: SalesOfMonth; facts: MonthFacts },
) {
  const own = lines.filter(line => line.type === 'earned' && line.sale === sale.id && isLost(line, sale))
  const isLimited = own.length > 0 && (part?.cap || part?.floor)
  const isAnew = sale.was && part && (RULE_KINDS[part.kind].sales || countsTogether(part))
  if (!part || !(isLimited || isAnew || (sale.reversedOn && countsTogether(part))))
    return sumOf(own, ({ amount }) => amount)
  const isWon = (contest: RuleOf<'spif'>) =>
    !contest.each && sales.newUpTo(person).filter(isInContest(contest)).length >= contest.minCount
  if (part.kind === 'spif' && isWon(part)) return 0
  const { countsIn } = facts
  // ends follow each other as they were taken back
  const place = (one: SoldThing) =>
    `${countsIn(endOf(one) || dayOfMoment(one.endedAt), one.endedAt)} ${one.endedAt} ${one.id}`
  const isBefore = (other: SoldThing) => other.endedAt !== '' && place(other) < place(sale)
  const payOnce = (isKnown: (other: SoldThing) => boolean) =>
    paidFor(part, { scheme, person, facts, month, isKnown })
  return payOnce(isBefore) - payOnce(other => other.id === sale.id || isBefore(other))
}

const isLost = (
  { day = '', backUntil = '' }: { day?: string; backUntil?: string },
  { cancelledOn, reversedOn }: SoldThing,
) => reversedOn !== '' || (cancelledOn !== '' && (day > cancelledOn || cancelledOn <= backUntil))

/** One sale more or less changes what the others bring. */
const countsTogether = (part: RulePart) =>
  part.kind === 'tiered' || part.kind === 'target_bonus' || (part.kind === 'spif' && !part.each)

interface Then {
  scheme: string
  person: Earner
  facts: MonthFacts
  month: string
  /** which ends are known: others left the month as it was, where it was approved before them */
  isKnown(sale: SoldThing): boolean
}

function paidFor(part: RulePart, { scheme, person, facts, month, isKnown }: Then) {
  const { countsIn, earlier, soldBy } = facts
  const isAfter = (moment: string) => countsIn(`${month}-01`, moment) > month
  const wasApproved = ({ endedAt }: SoldThing) => endedAt !== '' && isAfter(endedAt)
  const then: MonthFacts = {
    ...{ ...facts, month, until: month === facts.month ? facts.until : monthEnd(`${month}-01`) },
    earlier: id => earlier(id).filter(one => one.month < month),
    sales: soldBy(person.id).map(sale =>
      wasApproved(sale) && !isKnown(sale)
        ? { ...sale, cancelledOn: '', reversedOn: '', ...sale.was?.find(({ until }) => isAfter(until)) }
        : sale,
    ),
  }
  const pay = payOf(part, { scheme, earners: [person], sales: salesOfMonth(then), facts: then })(person)
  const kept = pay.filter(one => !(one.sale && isKnown(one.sale) && isLost(one, one.sale)))
  return sumOf(withinLimits(limitsFor(part, person, month), kept), ({ amount }) => amount)
}

function whyOf({ cancelledOn, reversedOn, was }: SoldThing, amount: number) {
  if (reversedOn) return `The sale was taken back on ${dayMonthShort(reversedOn)}`
  const anew = was?.at(-1)
  if (anew && !cancelledOn) return `The sale was put right on ${dayMonthShort(dayOfMoment(anew.until))}`
  if (amount > 0) return 'Taken back before, and given again: they are still a customer'
  return `They cancelled on ${dayMonthShort(cancelledOn)}`
}
