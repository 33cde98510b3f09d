/*
 * Finds out whose planned days a change of rules or calendar may touch. `plannedDays` gathers what
 * the days depend on, and `replannedIn` compares two such states over a span and returns a test to
 * run on each person. Facts that hold for the whole company are compared day by day, and rules by
 * a text of what they say within the span.
 */
import { daysOf } from '../../model/dates'
import { groupBy } from '../../model/group-by'
import type { Person } from '../../model/people/person'
import { remembered } from '../../model/remembered'
import { byPrecedence, reaches } from '../../model/time/day-plan'
import { isClosedWeekday } from '../../model/time/work-week'
import type { ReadCall } from '../kernel/call'
import type { Rec } from '../kernel/store/kind'
import { companyCalendar } from './calendar'
import { pastRules } from './past-rules'

/** What everybody's days hang on, as it stands. */
export const plannedDays = (call: ReadCall) => ({ ...pastRules(call), calendar: companyCalendar(call) })

export type PlannedDays = ReturnType<typeof plannedDays>

export interface Span {
  from: string
  to: string
}

/** Tells whose days in a span may come to something else than before. */
export function replannedIn(span: Span, before: PlannedDays, now: PlannedDays) {
  const isForAll = daysOf(span.from, span.to).some(day => factsOf(before, day) !== factsOf(now, day))
  const [were, are] = [rulesIn(span, before.calendar), rulesIn(span, now.calendar)]
  // An edited rule is in here twice, as it was and as it is, so that people it no longer reaches
  // are found too.
  const changed = [...without(were, are), ...without(are, were)]
  // The rules both sides share are compared in their order, since the one tried first can decide
  // the day.
  const isReordered = without(were, changed).map(saysOf).join() !== without(are, changed).map(saysOf).join()
  return (person: Readonly<Rec<Person>>) =>
    isForAll ||
    isReordered ||
    changed.some(({ rule }) =>
      [person, ...(person.formerPositions ?? [])].some(position => reaches(rule, person.id, position)),
    )
}

function factsOf({ calendar, isRecorded, recordedSince, countsOvertime }: PlannedDays, day: string) {
  const { planUnder, weekStart } = calendar
  const ofCompany = [planUnder(undefined, day).state, isClosedWeekday(calendar, day), weekStart(day)]
  return [...ofCompany, isRecorded(day), recordedSince(day), countsOvertime(day)].join()
}

type RuleInSpan = ReturnType<typeof rulesIn>[number]

/** The rules that plan these days, in the order in which they are tried, each with all that it says of them. */
function rulesIn({ from, to }: Span, { rules, versions }: PlannedDays['calendar']) {
  const versionsOf = groupBy(versions, ({ patternId }) => patternId)
  const versionsIn = remembered((patternId: string) => {
    const own = versionsOf.get(patternId) ?? []
    // Versions that begin after the span can't change its days.
    const begun = own.filter(version => version.from <= to)
    // before its first version a pattern counts as it began
    return (begun.length ? begun : own).map(({ id, rev }) => `${id} ${rev}`).join()
  })
  return rules
    .filter(rule => rule.from <= to && (!rule.to || from <= rule.to))
    .sort(byPrecedence)
    .map(rule => {
      const { scope, key, patternId, temporary = false } = rule
      // Bounds outside the span are left blank: for a span in June, a rule whose start moves from
      // 1 May to 3 May says the same as before.
      const first = rule.from > from ? rule.from : ''
      const last = rule.to && rule.to < to ? rule.to : ''
      return { rule, says: [scope, key, temporary, first, last, patternId, versionsIn(patternId)].join() }
    })
}

const saysOf = ({ says }: RuleInSpan) => says

function without(rules: RuleInSpan[], others: RuleInSpan[]) {
  const said = new Set(others.map(saysOf))
  return rules.filter(({ says }) => !said.has(says))
}
