import { addDays, dayMonthShort, dayOfMoment, monthEnd, monthLater } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { RULE_KINDS, type RulePart } from '../../../model/incentives/rules'
import { sumOf } from '../../../model/numbers'
import { monthsOf } from '../../../model/periods'
import { type EarnedLine, lineOf } from './earned-line'
import { isFor } from './is-for'
import { hasLeft, limitsFor, withinLimits } from './limits'
import type { Earner, MonthFacts, MonthLines, SoldThing } from './month-facts'
import { payOf } from './pay-of'
import { salesOfMonth } from './sales-of-month'
import { touchedSince, versionsOf } from './versions-of'

/**
 * What was found out since the last approval about earlier sales: that a customer left, that a win was none, is one after
 * all, or another one. By each rule somebody has the difference between what all months so far come to with that and what
 * they came to without: in which order things became known never matters.
 */
export function takenBack(person: Earner, facts: MonthFacts): EarnedLine[] {
  const ended = endedSales(person, facts)
  const changed = ended.filter(({ old, now }) => old !== now)
  if (!changed.length) return []
  return rulesTouched(person, changed, facts).flatMap(months => {
    const [{ part, scheme, schemeName }] = months.slice(-1) as [RuleInMonth]
    const areApart = months.every(({ part }) => paysApart(part))
    const all = { person, facts, ended, sold: facts.soldBy(person.id) }
    const known = new Set<string>()
    let before = areApart ? 0 : comeTo(months, { ...all, known })
    return changed.flatMap(({ now: sale }) => {
      // of ten years of customers, most have nothing to do with it
      const world = areApart ? { ...all, sold: all.sold.filter(({ id }) => id === sale.id) } : all
      if (areApart) before = comeTo(months, { ...world, known })
      const after = comeTo(months, { ...world, known: known.add(sale.id) })
      const amount = after - before
      before = after
      const line = lineOf({ part, scheme, schemeName }, { sale, amount, text: whyOf(sale, amount) })
      return amount ? { ...line, type: 'clawback' as const } : []
    })
  })
}

/** A sale that ended once, as the last statement knew it, and as this one does. */
interface EndedSale {
  old: SoldThing
  now: SoldThing
}

function endedSales({ id }: Earner, facts: MonthFacts): EndedSale[] {
  const { month, soldBy } = facts
  const taken = facts.earlier(id).flatMap(({ lines }) => lines.filter(({ type }) => type === 'clawback'))
  return soldBy(id)
    .filter(({ endedAt }) => endedAt)
    .sort((one, other) => one.endedAt.localeCompare(other.endedAt) || one.id.localeCompare(other.id))
    .flatMap(sale => {
      const versions = versionsOf(sale, facts, taken)
      const old = versions.findLast(({ since }) => since < month)
      const now = versions.findLast(({ since }) => since <= month)
      return old && now ? { old: old.as, now: now.as } : []
    })
}

interface RuleInMonth {
  month: string
  scheme: string
  schemeName: string
  part: RulePart
}

/** Each rule that pays by sales, in the months in which one of these may have changed what it pays. */
function rulesTouched(person: Earner, changed: EndedSale[], facts: MonthFacts): RuleInMonth[][] {
  const { month: present, countsIn } = facts
  const [since = present] = changed.map(({ now }) => countsIn(now.paidOn, now.soldAt)).sort()
  const own = monthsOf(since, present).flatMap(month => rulesIn(month, person, facts))
  // a contest is won once, in whichever month: all of them are looked at again
  const contests = own.flatMap(({ part }) => (isContest(part) ? part.from.slice(0, 7) : []))
  const [began = since] = contests.sort()
  const before = monthsOf(began, monthLater(since, -1)).flatMap(month => rulesIn(month, person, facts))
  const found = [
    ...before.filter(({ part }) => isContest(part)),
    ...own.filter(({ part, month }) => changed.some(change => touches(change, part, month))),
  ]
  return [...groupBy(found, ({ scheme, part }) => `${scheme} ${part.id}`).values()]
}

/** Those that pay somebody by sales in a month, or did. */
function rulesIn(month: string, person: Earner, facts: MonthFacts): RuleInMonth[] {
  const isPresent = month === facts.month
  const isOn = isPresent ? person.isOn : facts.wasOn(person.id, month)
  const then = isPresent ? person : facts.asIn(person, month)
  const paid = facts.earlier(person.id).find(one => one.month === month)?.lines ?? []
  return (isPresent ? facts.schemes : facts.schemesIn(month)).flatMap(({ id: scheme, body }) =>
    body.parts
      .filter(part => paysBySales(part, person, month))
      .filter(
        part =>
          (isOn && isFor(body.audience, then)) ||
          paid.some(line => line.type === 'earned' && line.scheme === scheme && line.part === part.id),
      )
      .map(part => ({ month, scheme, schemeName: body.name, part })),
  )
}

const isContest = (part: RulePart): part is Extract<RulePart, { kind: 'spif' }> =>
  part.kind === 'spif' && !part.each

/** A pot that several share stays as it was paid. */
const paysBySales = (part: RulePart, person: Earner, month: string) =>
  RULE_KINDS[part.kind].sales || (part.kind === 'target_bonus' && !hasLeft(person, month))

/** Who cancels after years takes along what the rule still holds back, and payments that never came. */
function touches({ old, now }: EndedSale, part: RulePart, month: string) {
  const day = touchedSince(old, now)
  const { mode, days } = ('cancel' in part && part.cancel) || { mode: 'keep', days: 0 }
  const isHeld = mode === 'clawback' && day <= addDays(now.paidOn, days)
  return isContest(part) || isHeld || month >= day.slice(0, 7)
}

/** What one sale brings has nothing to do with the others. */
const paysApart = (part: RulePart) =>
  !part.cap &&
  !part.floor &&
  (part.kind === 'plan_rate' || part.kind === 'flat_deal' || (part.kind === 'spif' && part.each))

interface World {
  person: Earner
  facts: MonthFacts
  ended: EndedSale[]
  sold: readonly SoldThing[]
  /** ids of those of which this statement's news is known */
  known: ReadonlySet<string>
}

/** What a rule's months come to. In this one, what its lines pay already counts as paid until a customer's end is known. */
function comeTo(months: RuleInMonth[], { person, facts, ended, sold, known }: World) {
  const { month: present, until } = facts
  const stood = new Map(ended.map(({ old, now }) => [now.id, known.has(now.id) ? now : old]))
  const then = sold.map(sale => stood.get(sale.id) ?? sale)
  const paid: MonthLines[] = facts.earlier(person.id).filter(({ month }) => month < (months[0]?.month ?? ''))
  return sumOf(months, ({ month, part, scheme, schemeName }) => {
    const isPresent = month === present
    const own: MonthFacts = {
      ...{ ...facts, month, until: isPresent ? until : monthEnd(`${month}-01`) },
      ...{ sales: [...(isPresent ? sold : then)], earlier: () => paid },
    }
    const pay = payOf(part, { scheme, earners: [person], sales: salesOfMonth(own), facts: own })(person)
    const kept = pay.filter(
      one =>
        !(
          one.sale &&
          (!isPresent || known.has(one.sale.id)) &&
          isLost(one, stood.get(one.sale.id) ?? one.sale)
        ),
    )
    const lines = withinLimits(limitsFor(part, person, month), kept)
    paid.push({ month, lines: lines.map(one => lineOf({ part, scheme, schemeName }, one)) })
    return sumOf(lines, ({ amount }) => amount)
  })
}

const isLost = (
  { day = '', backUntil = '' }: { day?: string; backUntil?: string },
  { cancelledOn }: SoldThing,
) => cancelledOn !== '' && (day > cancelledOn || cancelledOn <= backUntil)

function whyOf({ cancelledOn, reversedOn, was }: SoldThing, amount: number) {
  if (reversedOn) return `The sale was taken back on ${dayMonthShort(reversedOn)}`
  const anew = was?.at(-1)
  if (anew?.reversedOn && !cancelledOn)
    return `The sale was put right on ${dayMonthShort(dayOfMoment(anew.until))}`
  if (amount > 0) return 'Taken back before, and given again: they are still a customer'
  return `They cancelled on ${dayMonthShort(cancelledOn)}`
}
