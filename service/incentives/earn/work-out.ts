/*
 * Builds the month's pay as a map that starts with an empty list per person, and pushes lines into
 * it step by step: scheme parts first, then adjustments, then what is taken back, with the carried
 * amount put in front. Pushes for an id outside `facts.people` are dropped by the optional calls.
 * Lists that are still empty at the end are deleted.
 */
import { RULE_KINDS } from '../../../model/incentives/rules'
import { type EarnedLine, lineOf } from './earned-line'
import { isFor } from './is-for'
import { hasLeft, limitsFor, withinLimits } from './limits'
import type { MonthFacts } from './month-facts'
import { payOf } from './pay-of'
import { salesOfMonth } from './sales-of-month'
import { takenBack } from './taken-back'

/** What each person earned in a month, line by line; whoever has no line earned nothing. */
export function workOutMonth(facts: MonthFacts): Map<string, EarnedLine[]> {
  const sales = salesOfMonth(facts)
  const lines = new Map<string, EarnedLine[]>(facts.people.map(({ id }) => [id, []]))
  for (const { id: scheme, body } of facts.schemes) {
    const earners = facts.people.filter(person => person.isOn && isFor(body.audience, person))
    const here = earners.filter(person => !hasLeft(person, facts.month))
    for (const part of body.parts) {
      const pay = payOf(part, { scheme, earners: here, sales, facts })
      // Somebody who left gets lines from kinds marked `sales` alone. `payOf` is handed `here` in
      // either case, so a leaver isn't among the earners it knows of.
      for (const person of RULE_KINDS[part.kind].sales ? earners : here)
        lines
          .get(person.id)
          ?.push(
            ...withinLimits(limitsFor(part, person, facts.month), pay(person)).map(one =>
              lineOf({ scheme, schemeName: body.name, part }, one),
            ),
          )
    }
  }
  // Adjustments don't look at `isOn`: a correction reaches somebody who is switched off.
  for (const { person, value, note } of facts.entries.filter(({ kind }) => kind === 'adjustment'))
    lines
      .get(person)
      ?.push({ ...OF_NO_RULE, type: 'adjustment', partLabel: 'Correction', text: note, amount: value })
  for (const person of facts.people) {
    const { id } = person
    const own = lines.get(id) ?? []
    if (sales.allOf(id).some(({ endedAt }) => endedAt)) own.push(...takenBack(person, facts))
    const carried = facts.carried(id)
    if (carried)
      own.unshift({
        ...{ ...OF_NO_RULE, type: 'carried', partLabel: 'Carried over', amount: carried },
        text: 'Taken back in an earlier month, and not covered yet',
      })
    if (!own.length) lines.delete(id)
  }
  return lines
}

const OF_NO_RULE = {
  ...{ scheme: '', part: '', schemeName: '', sale: '', lead: '', day: '', paidOn: '', cancelledOn: '' },
  backUntil: '',
}
