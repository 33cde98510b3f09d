import { addDays, daysBetween, longDayText } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { DirectoryPerson } from '../../../model/people/profile'
import type { ServedBoard } from '../../../model/time/patterns-board'
import { indexSchedule } from '../../../model/time/schedule-index'
import { listed } from '../../../model/words'
import { skill, somebody, someDays, someForm, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { isThere } from './planned-then'

const standIn = skill({
  name: 'stand_in',
  title: 'Look who could stand in for somebody',
  module: 'time',
  by: 'time.schedule',
  asked: [
    'Who covers for {who} {when}?',
    'Who stands in for {who} {when}?',
    'Who could cover for {who} {when}?',
    "Who can take {who}'s shift {when}?",
    "Who does {who}'s work while they are away?",
    "Who does {who}'s job {when}?",
    'Find a replacement for {who} {when}',
    'Who works in place of {who} {when}?',
    '{who} এর জায়গায় কে কাজ করবে {when}?',
    '{who} না থাকলে তার কাজ কে দেখবে?',
    '{who} এর বদলে কে আসবে {when}?',
  ],
  takes: {
    who: somebody('who is away; without it, they themselves'),
    when: someDays('the days on which somebody is needed'),
  },
  async run(work, { who = work.me, when }) {
    const [people, { reportsTo, name }] = await Promise.all([
      work.ask('people.dir'),
      work.ask('people.get', who.id),
    ])
    const isOwn = who.id === work.me.id
    // Cut before the schedules are read, as each person compared costs a request of their own.
    const alike = likeThem(people, who.id).slice(0, MOST_COMPARED)
    const days = when ? daysOf(when) : []
    const planned = await Promise.all(alike.map(({ id }) => plannedOn(work, id, days)))
    // nobody is missed on a day when all are off
    const isOpen = (_: unknown, place: number) =>
      days.length < 2 || planned.some(one => one && one[place] !== 'away')
    const there = when ? planned.map(one => worstOf(one?.filter(isOpen))) : []
    const own = when && !isOwn ? worstOf((await plannedOn(work, who.id, days))?.filter(isOpen)) : undefined
    // place is an index into alike and there, so the mapping and the filter must come before the
    // sort. A person whose plan is unknown isn't “away” and stays in the list.
    const found = alike
      .map((one, place) => ({ ...one, isAskedOff: there[place] === 'asked off' }))
      .filter((_, place) => there[place] !== 'away')
      // whoever wants that day off themselves is the last to ask
      .sort((one, other) => Number(one.isAskedOff) - Number(other.isAskedOff))
      .slice(0, MOST_NAMED)
    // not everybody sees when their colleagues work
    const isKnown = !there.includes(undefined)
    const [day = work.today, ...more] = days
    const then = more.length ? when?.label : day === work.today ? 'today' : `on ${longDayText(day)}`
    // Stays falsy without days or with a hidden plan. The names are then listed as nearest in work
    // only, and an empty list isn't explained by absence.
    const on = when && isKnown && then
    const decides =
      reportsTo &&
      (reportsTo === work.me.name
        ? ': as their manager, you decide who does'
        : `: **${reportsTo}**, ${isOwn ? 'your' : 'their'} manager, decides who does`)
    return {
      text: [
        ...(own === 'in' ? [`No leave of ${name} is entered ${then}.`] : []),
        ...(own === 'asked off' ? [`${name} asked for leave ${then}, which still waits for an answer.`] : []),
        `Nobody is noted here as standing in for ${isOwn ? 'you' : work.person(who.id, name)}${decides || ''}.`,
        ...(found.length
          ? [`The nearest to ${isOwn ? 'your' : 'their'} work${on ? ` who are to be in ${on}` : ''}:`]
          : []),
        ...found.map(
          one =>
            `- ${[work.person(one.id, one.name), one.jobTitle, one.isAskedOff && 'asked for leave then'].filter(Boolean).join(', ')}`,
        ),
        ...(on && alike.length && !found.length
          ? [`Nobody with such work is to be there ${more.length ? 'every day ' : ''}${on}.`]
          : []),
      ].join('\n'),
    }
  },
})

/**
 * More are compared than named, so that some may drop out: with 8 of 12 away, 4 are still named.
 */
const [MOST_COMPARED, MOST_NAMED] = [12, 5]

/** Whoever has the same job there, then those who work for them or beside them. */
function likeThem(people: DirectoryPerson[], id: string) {
  const one = people.find(person => person.id === id)
  // Somebody who isn't in the directory has nobody like them, and the answer comes without names.
  if (!one) return []
  const departments = listed(one.department)
  // Without a department of their own, everybody counts as near. Otherwise one shared department
  // is enough.
  const isNear = ({ department }: DirectoryPerson) =>
    !departments.length || listed(department).some(name => departments.includes(name))
  // The same job title gives 3, working for them 2, having the same manager 1. With 0 a person is
  // left out below. Empty titles and managers are ruled out first, so that two people who both
  // lack one don't count as alike.
  const closeness = (other: DirectoryPerson) => {
    if (other.jobTitle && other.jobTitle === one.jobTitle) return 3
    if (other.reportsTo === one.name) return 2
    return one.reportsTo && other.reportsTo === one.reportsTo ? 1 : 0
  }
  return people
    .filter(other => other.id !== id && isOnStaff(other) && hasStarted(other) && !other.isGuest)
    .filter(other => isNear(other) && closeness(other))
    .sort((other, another) => closeness(another) - closeness(other))
}

/** Each of those days, as far as a plan for them is any use */
const daysOf = ({ from, to }: { from: string; to: string }) =>
  Array.from({ length: Math.min(daysBetween(from, to) + 1, MOST_DAYS) }, (_, day) => addDays(from, day))
/**
 * Longer ranges are judged by their first 31 days: for a whole year from 1 January, that is
 * January.
 */
const MOST_DAYS = 31

/**
 * “away” is any day on which isThere says no, and “asked off” a day on which they are still
 * planned in but have a request waiting.
 */
type Planned = 'away' | 'asked off' | 'in'

/** A request that waits is no leave yet, but whoever made it may not be there. */
async function plannedOn(work: Work, person: string, days: string[]): Promise<Planned[] | undefined> {
  // Without days there is nothing to look up, and undefined is returned as for a hidden schedule.
  const [from, last] = [days[0], days.at(-1)]
  if (!from || !last) return undefined
  // Narrowed to one person and ungrouped, which is why row 0 is the one read below.
  const asked = { from, to: addDays(last, 1), show: `person:${person}` as const, group: 'none' as const }
  const schedule = await whereOpen(work.ask('time.schedule', asked))
  const index = schedule && indexSchedule(schedule)
  return (
    index &&
    days.map(day =>
      isThere(index, day, 0) ? (index.leaveOn(0, day)?.st === 'p' ? 'asked off' : 'in') : 'away',
    )
  )
}

/**
 * The worst day decides: in, asked off, in gives “asked off”, and a single “away” outweighs both.
 * An empty list means that no day was left to be there on, so it is “away” too, while undefined
 * stays undefined.
 */
const worstOf = (planned?: Planned[]) =>
  planned &&
  (planned.length ? ((['away', 'asked off'] as const).find(one => planned.includes(one)) ?? 'in') : 'away')

/**
 * Must stand above changeHours, which reads it as soon as the skill is defined. “With somebody”
 * doesn't match, because there the shift to change is the speaker's own.
 */
const ANYBODYS =
  /(?<!\p{L}|with )(?:some(?:body|one)|people|an? (?:operator|worker|person)|kauke|karo)(?!\p{L})|কাউকে|কারো/iu

const changeHours = skill({
  name: 'shift_change',
  title: "Find where somebody's shift is changed",
  module: 'time',
  by: 'time.schedule',
  guides: true,
  asked: [
    'Swap the shifts of {who} and {other}',
    "Change {who}'s shift",
    'Put {who} on the night shift',
    'Can I swap my shift with {other}?',
    '{who} আর {other} এর শিফট বদলে দাও',
    '{who} এর শিফট বদলাতে চাই',
    '{who} কে নাইট শিফটে দাও',
  ],
  // An empty object claims the sentence without filling a slot. With nobody named, run then sends
  // them to whoever leads them.
  hears: text => (SWAPS_DAY_OFF.test(text) ? {} : undefined),
  takes: {
    who: somebody('whose shift; without it, their own'),
    other: somebody('with whom they swap'),
    any: someForm('only where they ask of others and name nobody, such as “somebody”', ANYBODYS),
  },
  async run(work, { who = work.me, other, any }) {
    // The asker is taken out, so a question about their own shift alone leaves this empty and the
    // patterns aren't even asked for.
    const whose = [who, ...(other ? [other] : [])].filter(({ id }) => id !== work.me.id)
    const isOpen =
      (whose.length > 0 || any !== undefined) && (await whereOpen(work.ask('time.patterns.list')))
    const { reportsTo } = await work.ask('people.get', work.me.id)
    // The way to the setup is shown only if the patterns are open to the asker and everyone named
    // is among the people there. One person missing is enough for the other answer.
    if (!isOpen || whose.some(({ id }) => !isOpen.people.some(({ personId }) => personId === id)))
      return {
        text: `Shifts and days off are changed by whoever leads you: ask ${reportsTo ? `**${reportsTo}**` : 'a People admin'}.`,
      }
    // Empty if they only said “somebody”, hence “them”.
    const names = joinNames(whose.map(({ id, name }) => work.person(id, name))) || 'them'
    return {
      text: `Shifts go by work patterns, so I can't swap them for a few days. ${patternsThereAre(isOpen)} Choose ${names} under ${work.link('Work patterns', 'time.setup', { s: 'patterns' })}, then the new pattern and the day on which it begins. For some days alone, put them back on theirs from the day after.`,
    }
  },
})

/** "Can I work this Friday and take another day off instead?", "shukrobar kaj kore ki onno din chuti nite pari" */
const SWAPS_DAY_OFF = new RegExp(
  [
    '^(?:can|could|may) (?:i|we) (?:(?:work|come(?: in)?) (?:on )?(?:this |next )?\\p{L}+day and (?:then )?(?:take|get|have|be) (?:another|a different|some other|any other) day off|(?:swap|exchange|switch) (?:my|our) (?:weekly )?(?:day off|off day|weekend))(?: instead| for .{3,30}| with .{3,30})?[^\\p{L}]*$',
    '^(?:(?:ami|amra|আমি|আমরা) )?(?:(?:ki|কি) )?[\\p{L}\\p{M}]+(?:bar|বার)(?:e|ে)? (?:kaj|duty|কাজ|ডিউটি) (?:kore|korle|করে|করলে) (?:(?:ki|কি) )?(?:onno ?(?:ek ?)?din|অন্য ?(?:এক ?)?দিন) (?:chh?uti|off|ছুটি) (?:(?:nite|pete|নিতে|পেতে) (?:par|পার)|(?:pab|nib|পাব|নিব|নেব))[\\p{L}\\p{M}]*(?: (?:ki|কি))?[^\\p{L}\\p{M}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** Nobody can be put on a shift for which there is no pattern yet. */
const patternsThereAre = ({ patterns, today }: ServedBoard) =>
  `${patterns.length === 1 ? 'There is only' : 'There are'} ${joinNames(
    patterns.map(({ name, versions }) => {
      const hours = versions.findLast(({ from }) => from <= today)?.summary
      return `**${name}**${hours ? ` (${hours})` : ''}`
    }),
  )}.`

const shifts = skill({
  name: 'shift_patterns',
  title: 'Look which shifts there are',
  module: 'time',
  by: 'time.patterns.list',
  asked: [
    'Which shifts do we have?',
    'What work patterns are there?',
    'Is there an evening shift here?',
    'আমাদের কী কী শিফট আছে?',
  ],
  takes: {},
  // Hours come from the latest version that has begun by today. A pattern that starts next week is
  // named without any.
  run: async work => ({
    text: `${patternsThereAre(await work.ask('time.patterns.list'))} Who is on which is in ${work.link('Work patterns', 'time.setup', { s: 'patterns' })}.`,
    isWritten: true,
  }),
})

export const standInSkills = [standIn, changeHours, shifts]
