/*
 * Answers questions about leave across many people: who took none, how much is left to each, and
 * how many days were taken together. Leave taken is read from approved requests by one paged
 * reader, which gives undefined rather than a part of them, so callers must test for that before
 * they count. The exception is the question who took no leave of whatever kind, which goes by
 * ranked hours. The total hands over to the comparison of balances when it is asked what is left,
 * and its short follow-ups lead on to skills that list people.
 */
import { groupBy } from '../../../model/group-by'
import { joinNames, plainName } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { LONGEST_PAGE } from '../../../model/page'
import { isOnStaff } from '../../../model/people/person'
import type { LeaveBalance } from '../../../model/time/leave'
import type { ListedLeave } from '../../../model/time/leave-request'
import { daysText, lowerFirst, plural, upperFirst } from '../../../model/words'
import { eachNamed } from '../../kernel/each-named'
import { LEAVES_OUT, LEFT_OUT_IN_BANGLA, namedIn, WITHOUT } from '../../kernel/left-out'
import { pointsOf } from '../../kernel/points'
import {
  type Group,
  inCalendarYear,
  oneOf,
  skill,
  someDays,
  someForm,
  someGroup,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { departmentCalled, staffDoing } from '../../people'
import { noneSeen } from './none-seen'
import { notOnLeave } from './not-on-leave'
import { rankedHours } from './ranked-hours'
import { isOfKind, kindIn, USUAL_KINDS } from './usual-kinds'

const KIND = oneOf('only leave of this kind', USUAL_KINDS)
export const leaveLeftOut = someForm(
  'the kinds of leave that are left out, such as “without sick leave”',
  WITHOUT,
)

/** What is left without some kinds, some people or a department; `unknown` is what none of those is called. */
async function withoutSome(work: Work, leave: ListedLeave[], without: string) {
  // With nothing to leave out, the same array goes back and the directory isn't asked. Both texts
  // are empty then, so callers can put them into a sentence without a test.
  if (!without) return { left: leave, text: '', unknown: '' }
  const people = (await work.ask('people.dir')).map(({ id, name, department }) => ({ id, name, department }))
  // Each name is tried as a kind of leave, then as a department, then as what staff do, and last
  // as a person's name. The first that fits wins, so a word that is both a kind and a name is
  // taken as the kind.
  const each = await Promise.all(
    eachNamed(namedIn(without)).map(async typed => {
      // Takes one “the” or “our” off the front, so “the sales” is looked up as “sales”. What was
      // typed is kept for quoting it back.
      const name = typed.replace(/^(?:the|our) /i, '')
      // A kind counts if it is a usual one or if some leave in the list has a type of that name,
      // which lets in types that only this company has. A usual word is first turned into its
      // kind: “sick days” becomes “sick leave”, which isOfKind then finds by “sick”.
      if (kindIn(name) || leave.some(({ typeName }) => isOfKind(typeName, name)))
        return { name, isOut: ({ typeName }: ListedLeave) => isOfKind(typeName, kindIn(name) ?? name) }
      const place = plainName(departmentCalled(name) || name)
      // Somebody can be in several departments, kept as one string with commas. Each part is
      // trimmed and compared by how it starts, and one that fits is enough.
      const within = people.filter(({ department }) =>
        department.split(',').some(one => plainName(one.trim()).startsWith(place)),
      )
      const doing = within.length ? within : await staffDoing(work, place)
      const meant = doing.length ? doing : work.called(people, one => one.name, name)
      // Where no one was found the set is empty and isOut stays undefined. That alone marks the
      // name as unknown further down, so a test that is never true wouldn't do in its place.
      const ids = new Set(meant.map(({ id }) => id))
      return {
        name: doing.length ? name : joinNames(meant.map(one => one.name)),
        isOut: ids.size ? ({ personId }: ListedLeave) => ids.has(personId) : undefined,
        typed,
      }
    }),
  )
  const known = each.filter(({ isOut }) => isOut)
  const unknown = each.flatMap(one => (one.isOut ? [] : (one.typed ?? [])))
  // A leave goes as soon as one known name claims it, so several names add up. Unknown names take
  // nothing away: the answer is still given, with a sentence before it that says what couldn't be
  // left out.
  return {
    left: leave.filter(one => !known.some(({ isOut }) => isOut?.(one))),
    text: known.length ? ` without ${joinNames(known.map(({ name }) => name))}` : '',
    unknown: unknown.length
      ? `I can’t leave “${unknown.join('” and “')}” out here. This is what I can tell:\n\n`
      : '',
  }
}

/**
 * Runs to the end of the year and not to today, so approved leave that is still to come counts.
 * For a today of 2031-05-17 it is 2031-01-01 to 2031-12-31.
 */
const thisYear = ({ today }: Work) => ({
  from: `${today.slice(0, 4)}-01-01`,
  to: `${today.slice(0, 4)}-12-31`,
  label: 'this year',
})

const nobodyOff = skill({
  name: 'leave_none',
  title: 'Look who took no leave',
  module: 'time',
  by: 'time.hours.people',
  asked: [
    'Who took no leave {when}?',
    "Who hasn't taken any leave {when}?",
    'Who took the least leave {when}?',
    'Who was never off {when}?',
    'কে কে {when} ছুটি নেয়নি?',
    '{when} কারা একদিনও ছুটি নেয়নি?',
    'কে সবচেয়ে কম ছুটি নিয়েছে?',
  ],
  takes: {
    when: inCalendarYear(someDays('the days to look at; without it, this year')),
    kind: KIND,
    group: someGroup,
  },
  // Whatever noneSeen gives back is the whole answer, so it is asked before any leave is read. A
  // kind then leads to the requests, because the hours used here have totals for leave and unpaid
  // leave but no kinds.
  async run(work, { when = thisYear(work), kind, group }) {
    const hidden = await noneSeen(work, group)
    if (hidden) return hidden
    if (kind) return noneOfKind(work, when, kind, group)
    // what is to come is in nobody's hours yet
    const toCome = when.from > work.today ? await notOnLeave(work, when, group) : undefined
    if (toCome) return toCome
    // The list may be cut at LONGEST_PAGE. As the least comes first, a last person with some leave
    // shows that everybody without leave is on the page. If even the last has none, more such
    // people may follow, and the skill points to the page instead of giving a short list as if it
    // were whole.
    const { items, total = 0 } = await rankedHours(work, when, {
      ...{ by: 'leave', down: false, group, limit: LONGEST_PAGE },
    })
    // Dropping what is empty keeps a stray space out of the sentence where no group was named.
    const then = [group?.label, when.label].filter(Boolean).join(' ')
    const page = work.link('Attendance', 'time.attendance')
    // whoever had the least comes first
    if (total > items.length && !items.at(-1)?.totals.leave)
      return { text: `More people had no leave ${then} than I can go through: look in ${page}.` }
    const here = new Set((await work.ask('people.dir')).filter(isOnStaff).map(({ id }) => id))
    // Unpaid leave has its own total, so both must be zero: somebody with 0 days of leave and 2
    // unpaid was off and isn't listed. The hours are also narrowed to people who are on staff in
    // the directory.
    const found = items.filter(({ id, totals }) => here.has(id) && !totals.leave && !totals.unpaid)
    if (!found.length) return { text: `Everybody whom you can see had some leave ${then}.` }
    return {
      text: [
        `${plural(found.length, 'person', 'people')} took no leave ${then}, as far as you can see:`,
        ...pointsOf(found, ({ id, name }) => work.person(id, name), page),
      ].join('\n'),
      found: plural(found.length, 'person', 'people'),
    }
  },
})

/**
 * Works by taking away: everybody in time.people, less those with an approved request of this
 * kind. Somebody who took another kind is therefore still listed.
 */
async function noneOfKind(
  work: Work,
  when: ReturnType<typeof thisYear>,
  kind: string,
  group: Group | undefined,
) {
  const [leave, people] = await Promise.all([approvedLeave(work, when, group), work.ask('time.people')])
  const then = [group?.label, when.label].filter(Boolean).join(' ')
  if (!leave) return tooMuchLeave(work, then)
  // A set of ids, so several requests of one person count once and two people with the same name
  // stay apart.
  const took = new Set(leave.filter(({ typeName }) => isOfKind(typeName, kind)).map(one => one.personId))
  const found = people.filter(({ id }) => !took.has(id) && (!group || group.has(id)))
  const who = found.length ? plural(found.length, 'person', 'people') : 'Nobody'
  return {
    text: [
      `${who} took no ${kind} ${then}, as far as you can see${found.length ? ':' : '.'}`,
      ...pointsOf(
        found,
        ({ id, name }) => work.person(id, name),
        `the ${work.link('Directory', 'people.directory')}`,
      ),
    ].join('\n'),
    found: who,
  }
}

/**
 * Ranks people by the days they took of one kind, or of every kind where kind is plain “leave”.
 * Names in `without` are taken out before anything is added up, and those it couldn't place are
 * told ahead of the list.
 */
export async function mostOfKind(
  work: Work,
  when: ReturnType<typeof thisYear>,
  kind: string,
  group: Group | undefined,
  without = '',
) {
  const leave = await approvedLeave(work, when, group)
  const then = [group?.label, when.label].filter(Boolean).join(' ')
  if (!leave) return tooMuchLeave(work, then)
  const { left, text, unknown } = await withoutSome(work, leave, without)
  // Requests without a day in the range are dropped, so nobody is listed with zero days. Plain
  // “leave” must skip isOfKind, which cuts off “ leave” only after another word: a type called
  // just “Casual” would not hold “leave” and would be lost.
  const taken = left.filter(
    ({ typeName, daysWithin }) => daysWithin && (kind === 'leave' || isOfKind(typeName, kind)),
  )
  const what = `${kind}${text}`
  if (!taken.length) return { text: `Nobody took ${what} ${then}, as far as you can see.` }
  // Grouped by id, with the name from the first request. Requests of 2 and 3 days make 5, which
  // goes before somebody with a single request of 4.
  const off = [...groupBy(taken, ({ personId }) => personId)]
    .map(([id, theirs]) => ({
      ...{ id, name: theirs[0]?.name ?? '' },
      days: sumOf(theirs, ({ daysWithin }) => daysWithin),
    }))
    .sort((one, other) => other.days - one.days)
  const told = tookLeave(work, off, { kind: what, when: then })
  return { ...told, text: `${unknown}${told.text}` }
}

/** Those who took leave, whoever took most first */
export function tookLeave(
  work: Work,
  off: { id: string; name: string; days: number }[],
  { kind, when }: { kind: string; when: string },
) {
  // The list must come in sorted, since the text promises “the most first” and nothing here puts
  // it in order. One that reaches LONGEST_PAGE may have been cut, so its length is told as “at
  // least”.
  const found = `${off.length < LONGEST_PAGE ? '' : 'at least '}${plural(off.length, 'person', 'people')}`
  return {
    text: [
      `${upperFirst(kind)} taken ${when} by **${found}**, as far as you can see${off.length > 1 ? ', the most first' : ''}:`,
      ...pointsOf(
        off,
        ({ id, name, days }) => `${work.person(id, name)}: ${daysText(days)}`,
        work.link('Attendance', 'time.attendance'),
      ),
    ].join('\n'),
    ...{ found, people: off.map(({ id }) => id) },
  }
}

const tooMuchLeave = (work: Work, then: string) => ({
  text: `There is more leave ${then} than I go through: look in ${work.link('Leave', 'time.leave')}.`,
})

/** A balance is worked out for each person, from all their leave. */
const MOST_COMPARED = 60

/**
 * Some Bangla letters can be written with one code point or with two. Normalizing makes the
 * pattern use one form, and it only matches text in that same form.
 */
const TOGETHER = new RegExp(wordOf('total|altogether|in all|together|mot|মোট').normalize('NFKC'), 'iu')

/**
 * Asks for one balance per person, which is why larger groups are turned away before the first is
 * fetched. The skill for totals runs it too, with `sum` set.
 */
const leftOfAll = skill({
  name: 'leave_left_team',
  title: 'Compare what leave people have left',
  module: 'time',
  by: 'time.people',
  ofOne: 'leave_left',
  asked: [
    'Who has the least leave left?',
    'Who has the most leave left?',
    'Who has no leave left?',
    'How much leave does everybody have left?',
    'Whose leave is used up?',
    'কার কত ছুটি বাকি আছে?',
    'কার ছুটি সবচেয়ে কম বাকি?',
    'কার ছুটি শেষ হয়ে গেছে?',
  ],
  takes: {
    kind: KIND,
    first: oneOf('where those who have the most left are asked for', { most: ['বেশি', 'beshi'] }),
    group: someGroup,
    sum: someForm('only where they ask how much it is of all together, in their words', TOGETHER),
  },
  async run(work, { kind, first = 'least', group, sum }) {
    const people = (await work.ask('time.people')).filter(({ id }) => !group || group.has(id))
    const page = work.link('Directory', 'people.directory')
    if (!people.length) return { text: 'You answer for the leave of nobody here.' }
    if (people.length > MOST_COMPARED)
      return {
        text: `These are ${people.length} people, more than I compare at once. Name a department, or look at somebody in the ${page}.`,
      }
    const all = await Promise.all(
      people.map(async ({ id, name }) => {
        const { balances } = await work.ask('time.balances', id, 0)
        // A null in left is a balance without a number, so it can't be added or ranked. Zero has
        // to stay, because it is what “used up” is read from.
        const counted = balances.filter(
          (one): one is LeaveBalance & { left: number } =>
            one.left !== null && (!kind || isOfKind(one.name, kind)),
        )
        return { id, name, counted, left: sumOf(counted, ({ left }) => left) }
      }),
    )
    // People without a counted balance are dropped, or they would rank as if they had zero left.
    // With 3 and 8 days, the difference of -5 puts 3 first, and “most” turns its sign. The name
    // decides between equals outside of that product, so it runs from A to Z both ways.
    const sorted = all
      .filter(({ counted }) => counted.length)
      .sort(
        (one, other) =>
          (one.left - other.left) * (first === 'most' ? -1 : 1) || one.name.localeCompare(other.name),
      )
    if (!sorted.length) return { text: `Nobody has ${kind ?? 'leave'} of which only so much is left.` }
    // Judged by kind and not by the person's sum: somebody with 0 of 10 sick days and 5 casual
    // days left is still named for sick leave. A kind of which nothing was granted isn't used up.
    const usedUp = sorted.flatMap(({ id, name, counted }) => {
      const kinds = counted.filter(({ left, granted }) => left <= 0 && granted > 0)
      return kinds.length
        ? `${work.person(id, name)} (${joinNames(kinds.map(one => lowerFirst(one.name)))})`
        : []
    })
    const kinds = groupBy(
      sorted.flatMap(({ counted }) => counted),
      ({ name }) => name,
    )
    // Takes people as well as single balances, since both carry `left`. The days by kind therefore
    // add up to the same total as the days by person.
    const daysOf = (some: { left: number }[]) => daysText(sumOf(some, ({ left }) => left))
    const together = [
      `**${daysOf(sorted)}** are left this year, of ${plural(sorted.length, 'person', 'people')} whose leave you answer for: ${joinNames(Array.from(kinds, ([name, some]) => `${daysOf(some)} of ${lowerFirst(name)}`))}.`,
    ]
    return {
      text: [
        ...(sum ? together : []),
        usedUp.length
          ? `Used up: ${joinNames(usedUp)}.`
          : `Nobody has used up ${kind ? `their ${kind}` : 'a kind of leave'}.`,
        `By person${group ? ` ${group.label}` : ''}, the ${first} first:`,
        ...pointsOf(
          sorted,
          ({ id, name, counted }) =>
            `${work.person(id, name)}: ${joinNames(counted.map(one => `${daysText(one.left)} of ${lowerFirst(one.name)}`))}`,
          page,
        ),
        ...(sum ? [] : together),
      ].join('\n'),
      found: plural(sorted.length, 'person', 'people'),
    }
  },
})

const leaveOfAll = skill({
  name: 'leave_total',
  title: 'Add up the leave that people took',
  module: 'time',
  by: 'time.leave.list',
  asked: [
    'How many days of leave did we all take {when}?',
    'Total leave days {when}',
    'How many sick days were there {when}?',
    'How many days was the team on leave {when}?',
    '{when} সবাই মিলে কতদিন ছুটি নিয়েছে?',
    '{when} মোট কত দিন ছুটি গেছে?',
  ],
  // For “How much sick leave did we take last month?” this gives the kind “sick leave” and the
  // time “last month”. A match that names neither still gives an empty object, which differs from
  // the undefined of no match.
  hears(text) {
    const asked = HOW_MUCH_OF_ALL.exec(text)?.groups
    const { kind, when } = asked ?? {}
    return asked && { ...(kind && { kind: `${kind} leave` }), ...(when && { when }) }
  },
  next(text, { when, kind, group, without }) {
    // Asked first, and the one follow-up to a list of people that keeps what was left out.
    if (WHO_MOST.test(text) || PER_PERSON.test(text))
      return { skill: 'leave_most', values: { when, kind, group, without } }
    // A bare “who?” goes to leave_off where days were named and to leave_most where they weren't.
    if (WHO_TOOK_IT.test(text))
      return { skill: when ? 'leave_off' : 'leave_most', values: { when, kind, group } }
    // ONLY_WITHOUT checks that the message says nothing else, then WITHOUT picks out the words.
    // The kind isn't carried along: “without sick leave” after a question about sick leave would
    // otherwise leave nothing to count.
    const [leftOut = ''] = ONLY_WITHOUT.test(text) ? (WITHOUT.exec(text) ?? []) : []
    return leftOut ? { skill: 'leave_total', values: { when, group, without: leftOut } } : undefined
  },
  takes: {
    when: inCalendarYear(someDays('the days to look at; without it, this year')),
    kind: KIND,
    left: oneOf('where they ask what is still left, and not what was taken', {
      left: ['left', 'owed', 'owe', 'unused', 'remaining', 'baki', 'বাকি'],
    }),
    group: someGroup,
    without: leaveLeftOut,
  },
  async run(work, { when = thisYear(work), kind, left, group, without = '' }) {
    // The word for what is left is passed on as `sum`, where any text puts the total before the
    // list of people.
    if (left) return leftOfAll.run(work, { kind, group, sum: left })
    const hidden = await noneSeen(work, group)
    if (hidden) return hidden
    const [leave, people] = await Promise.all([approvedLeave(work, when, group), work.ask('time.people')])
    const then = [group?.label, when.label].filter(Boolean).join(' ')
    if (!leave) return tooMuchLeave(work, then)
    const { left: counted, text: but, unknown } = await withoutSome(work, leave, without)
    const meant = counted.filter(
      ({ typeName, daysWithin }) => daysWithin && (!kind || isOfKind(typeName, kind)),
    )
    const what = `${kind ?? 'leave'}${but}`
    if (!meant.length) return { text: `No ${what} was taken ${then}, as far as you can see.` }
    // Each request has one type, so the lines by kind add up to the bold total.
    const kinds = [...new Set(meant.map(({ typeName }) => typeName))]
    // Only leave that starts after today is still to come; one that is under way isn't split. The
    // line is left out where the whole range lies ahead, since it would repeat the total.
    const ahead = meant.filter(({ start }) => start > work.today)
    // Whoever asks is counted with the people they answer for, because approvedLeave reads their
    // own leave as well.
    const seen = [work.me, ...people].filter(({ id }) => !group || group.has(id)).length
    const sum = (some: ListedLeave[]) => daysText(sumOf(some, ({ daysWithin }) => daysWithin))
    return {
      text: [
        `${unknown}**${sum(meant)}** of approved ${what} ${then}, of the ${plural(seen, 'person', 'people')} whose leave you see:`,
        ...kinds.map(name => `- ${name}: ${sum(meant.filter(({ typeName }) => typeName === name))}`),
        ...(ahead.length && when.from <= work.today ? [`Still to come of that: ${sum(ahead)}.`] : []),
      ].join('\n'),
      found: sum(meant),
    }
  },
})

/** By its words alone, "How much leave did we take last month?" is nearly what people ask about their own. */
const HOW_MUCH_OF_ALL =
  /^how (?:much|many days of) (?:(?<kind>casual|sick|earned|annual|medical|maternity|unpaid) )?leave (?:(?:did|has|have) (?:we|people|every(?:body|one))(?: all)? (?:take|taken|took|have)|(?:was|were|has been) taken)(?: (?<when>(?:in|on|since|last|this) [\w ]{3,20}))?[^\p{L}\p{N}]*$/iu

/** "How much leave did we take?", "who the most?" */
export const WHO_MOST = new RegExp(
  "^(?:and |ar |আর )?(?:who(?:['’]s| has| had| took| takes)?(?: the)? most|(?:(?:ke|কে) )?(?:sh?obch[ea]y?e|সবচেয়ে) (?:besh?i|বেশি)(?: (?:ke|কে))?)[^\\p{L}\\p{N}]*$".normalize(
    'NFKC',
  ),
  'iu',
)
/**
 * Bound to both ends, so only a short follow-up fits: “And per person?” does, but a longer
 * question that has “per person” in it doesn't.
 */
const PER_PERSON = new RegExp(
  '^(?:(?:and|so|ar|আর) )?(?:(?:per|by|for each|of each) (?:person|employee|head|worker|one)|(?:jon ?proti|proti ?jon(?:er)?|ke koto ?din|জনপ্রতি|কে কত ?দিন))[^\\p{L}\\p{M}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Without sick leave", right after it */
const ONLY_WITHOUT = new RegExp(
  `^(?:(?:and|but|ar|আর) )?(?:(?:without|minus|${LEAVES_OUT}) [\\p{L}\\p{M} ]{3,40}|[\\p{L}\\p{M} ]{3,40} ${LEFT_OUT_IN_BANGLA})[^\\p{L}\\p{M}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * After “who” or “who took them” no more letters may follow, so “Who took sick leave?” isn't
 * caught here and its kind isn't lost.
 */
const WHO_TOOK_IT = new RegExp(
  '^(?:(?:and|ar|আর) )?(?:who(?: all)?(?: (?:took|had|were|was) (?:them|it|those|that|they))?|(?:ke(?: ke)?|kara|কে(?: কে)?|কারা)(?: (?:ni\\S*|নি\\S*))?)[^\\p{L}\\p{M}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Counts pages of the team's leave, with up to LONGEST_PAGE requests each; the asker's own come on
 * top.
 */
const MOST_PAGES = 5

/** Nothing where there is more than is read for a question. */
async function approvedLeave(work: Work, { from, to }: { from: string; to: string }, group?: Group) {
  const query = { status: 'approved', typeId: '', from, to, limit: LONGEST_PAGE } as const
  const found: ListedLeave[] = (await work.ask('time.leave.list', { ...query, scope: 'mine' })).items
  let after: string | undefined
  // The first round has no `after` and starts at the front, and each further one goes on from the
  // last `next`. The group is applied only once everything is read, so even a small group gets
  // undefined where the whole team has too many requests.
  for (let page = 0; page < MOST_PAGES; page++) {
    const { items, next } = await work.ask('time.leave.list', { ...query, scope: 'team', after })
    found.push(...items)
    if (!next) return found.filter(({ personId }) => !group || group.has(personId))
    after = next
  }
  // There was still more after the last page. A sum or a “nobody” drawn from a part would be
  // wrong, so none of it is handed on.
  return undefined
}

export const teamLeaveSkills = [nobodyOff, leftOfAll, leaveOfAll]
