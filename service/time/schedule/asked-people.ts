/*
 * Finds the people a schedule request is about and keeps the lists for the next request. Everybody
 * the caller sees is taken as of one day, then narrowed by `show`; grouping and filter options are
 * worked out only when asked for. Kept lists are handed out as they are, so changing one in place
 * would change later answers.
 */
import { daysOf, todayBd } from '../../../model/dates'
import { personOn } from '../../../model/people/person'
import type { ScheduleRequest } from '../../../model/time/schedule'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { refuse } from '../../kernel/refusal'
import { Departments, RIGHTS_FROM } from '../../people'
import { companyCalendar, plannedPerson } from '../calendar'
import { Holidays } from '../holidays/holiday-records'
import { PatternRules, Patterns, PatternVersions } from '../patterns/pattern-records'
import { Settings } from '../settings'
import { filterOptions, groupLabels, inGroups, isShown, type ListedPerson } from './schedule-filter'
import { refuseSchedule, visibleStaff } from './visible-staff'

const LONGEST = 100

/** Whom a request shows, as they stood then, among all whom the caller sees. */
export function askedPeople(call: ReadCall, { from, to, show, group, lines }: ScheduleRequest) {
  const dates = daysOf(from, to)
  if (!dates.length || dates.length > LONGEST) refuse('Choose a period of three months at most.')
  const today = todayBd(call.now)
  // Today if the period includes it, otherwise its nearest end: on 15 July, 1 to 10 July gives the
  // 10th and 1 to 10 August gives the 1st.
  const day = from > today ? from : to < today ? to : today
  const visible = kept(call, ['visible', from, day], () => visibleOn(call, from, day))
  const all = kept(call, ['all', from, day, show], () => visible.filter(isShown(call, show)))
  // `person:42` gives `42`, other values give undefined. One person who isn't found is refused,
  // while an empty group is just an empty list.
  const [, personId] = show.split('person:')
  if (personId && !all.length) refuseSchedule(call, personId)

  const grouped = (people: ListedPerson[]) => inGroups(people, groupLabels(call, group), Boolean(lines))
  return {
    dates,
    visible,
    all,
    personId,
    // Only the full list is kept: the key says nothing about a narrower one passed in, which would
    // get the wrong groups.
    grouped: (people = all) =>
      people === all
        ? kept(call, ['grouped', from, day, show, group, lines ? 'lines' : ''], () => grouped(all))
        : grouped(people),
    options: () => kept(call, ['options', from, day], () => filterOptions(call, visible)),
  }
}

function visibleOn(call: ReadCall, from: string, day: string): ListedPerson[] {
  const { ruleOn } = companyCalendar(call)
  return visibleStaff(call, from).map(({ person: now, isPeer }) => {
    const person = personOn(now, day)
    return { person, isPeer, rule: isPeer ? undefined : ruleOn(plannedPerson(person), day) }
  })
}

/**
 * What was found for a caller, until somebody's rights or place changes, or what they are grouped by: whoever scrolls through
 * thousands asks for the same list again with each part of it.
 */
function kept<T>(call: ReadCall, asked: string[], find: () => T): T {
  const known = keptLists(call)
  // Starts with the caller, as each sees different people. Whatever else changes the result has to
  // be in `asked`, or one request gets another's list.
  const key = JSON.stringify([call.me.id, ...asked])
  if (known.has(key)) return known.get(key) as T
  const found = find()
  if (known.size >= MOST_KEPT) known.clear()
  known.set(key, found)
  return found
}

const keptLists = keptWhile(
  [...RIGHTS_FROM, Departments, Patterns, PatternRules, PatternVersions, Holidays, Settings],
  () => new Map<string, unknown>(),
)

/**
 * One request can keep up to four lists, and a full map is emptied at once.
 */
const MOST_KEPT = 20
