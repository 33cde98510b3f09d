/*
 * Answers how much leave is left, who is on leave and who took most of it, and prepares leave
 * requests for somebody to confirm. In each skill, hears and takes turn a text into values, and
 * run fetches data through work.ask and words it. Spans too long for the calendar pass from
 * whoIsOff to mostLeave. askForLeave only previews: what it returns is an act with its undo, and a
 * later correction finds the request again through justAskedFor. Days are ISO strings throughout,
 * so comparing them as text puts them in order of time.
 */
import { addDays, daysBetween, rangeWithYear, weekdayOf } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { LONGEST_PAGE } from '../../../model/page'
import type { LeaveBalance } from '../../../model/time/leave'
import type { LeaveCalendarDay, LeaveRequest } from '../../../model/time/leave-request'
import { daysText, lowerFirst, plural } from '../../../model/words'
import { seenIn } from '../../kernel/as-seen'
import { leftOutOf, WITHOUT } from '../../kernel/left-out'
import { pointsOf } from '../../kernel/points'
import { asksWhether } from '../../kernel/settled'
import {
  act,
  inCalendarYear,
  JUST_MADE,
  MADE,
  needed,
  oneOf,
  skill,
  somebody,
  someCorrection,
  someDays,
  someForm,
  someGroup,
  someText,
  Unclear,
  undoBy,
  type Work,
  wordOf,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { hasLeft } from '../../people'
import { AWAY } from '../leave/leave-calendar'
import { weekdaysSaid } from './by-weekday'
import { comingAfterAll } from './coming-after-all'
import {
  COUNT,
  countIn,
  daysNamed,
  daysOnCard,
  daysWanted,
  HOW_MUCH,
  howMuchIn,
  isLess,
  lastDay,
} from './days-off'
import { fewSeen } from './few-seen'
import { illAndOff } from './ill-and-off'
import { carriedNext, rulesOf } from './leave-rule-skills'
import { letsThem } from './lets-them'
import { askedForAgain, leaveAsLeft, WAITS_AGAIN, waitsAgain } from './move-leave-skill'
import { noneSeen } from './none-seen'
import { NOT_ON_LEAVE, notOnLeave } from './not-on-leave'
import { isOffAnyway, offAnyway } from './off-anyway'
import { payInsteadNext } from './paid-instead'
import { rankedHours } from './ranked-hours'
import { isIll, NAMES_DAYS, reasonIn } from './reasons'
import { leaveLeftOut, mostOfKind, tookLeave, WHO_MOST } from './team-leave-skills'
import { isOfKind, KINDS_IN_SHORT, kindIn, USUAL_KINDS } from './usual-kinds'
import { withdrawalOf } from './withdrawal'

/** "And sick?": where they ask how much is left, the kind alone is enough. */
const ONE_KIND = {
  ...KINDS_IN_SHORT,
  'sick leave': [
    ...['sick', 'osusthotar', 'অসুস্থতার', 'oshukh', 'osukh', 'oshukher', 'osukher', 'অসুখ'],
    ...USUAL_KINDS['sick leave'],
  ],
  'earned leave': ['earned', 'annual', 'orjito', 'অর্জিত', ...USUAL_KINDS['earned leave']],
}

/** "How many days of leave does Shirin have in 2027?", "agami bochor koto din chuti pabo?" */
const HAS_IN_YEAR = new RegExp(
  [
    '^(?=.*(?<![\\p{L}\\p{M}\\p{N}])(?:(?:this|next|new|coming|ei|agami|samner|porer|notun|এই|আগামী|সামনের|পরের|নতুন) (?:year|bochh?or|বছর)|20\\d\\d|২০[০-৯]{2}))',
    '(?!.*\\b(?:booked|planned|taken|asked|applied|requested)\\b)',
    '.*(?:how (?:many|much) .*\\b(?:have|get|left|entitled)\\b',
    '|(?<![\\p{L}\\p{M}])(?:koto|koy|কত|কয়).* (?:pab|thakb|ach?h?e|ase|পাব|থাকব|আছে))',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Which of them were ill?" is about leave, whoever else falls ill, but "who earned most?" is about pay. */
const KIND_TAKEN = {
  ...ONE_KIND,
  'earned leave': ONE_KIND['earned leave'].filter(word => word !== 'earned'),
  'sick leave': [...['ill', 'unwell', 'osustho', 'asustho', 'oshustho', 'অসুস্থ'], ...ONE_KIND['sick leave']],
}

/**
 * The first finds a name before “wants” or “asked”, the second one between “does” and “have”: both
 * take up to three words. Pronouns are kept out, so “Sumi wants 2 days off, does she have enough
 * leave left?” gives Sumi and not “she”.
 */
const WHOSE_ENOUGH = [
  /^(?!(?:i|we|do|does|has|have|is|are|if|my)(?!\p{L}))(\p{L}+(?: \p{L}+){0,2}) (?:wants?|asks?|asked|needs?|has asked|would like|takes?)(?!\p{L})/iu,
  /(?<!\p{L})(?:does|has|did) (?!(?:s?he|they|it|any\p{L}*)(?!\p{L}))(\p{L}+(?: \p{L}+){0,2}?) (?:still )?(?:have|has|got)(?!\p{L})/iu,
]

/** Nobody is ill or has a child because there are days left for it. */
function isEnoughOf(balances: { name: string; left: number | null }[], count: number, kind = '') {
  // A count of 0 means that no number of days was asked about, so there is nothing to say yes or
  // no to.
  if (!count) return []
  const open = balances.filter(
    ({ name, left }) => (kind || !/sick|maternity|unpaid/i.test(name)) && left !== null,
  )
  // Each kind has to be enough by itself. For 6 days, 5 of casual and 8 of earned leave give “Yes,
  // enough for 6 days of earned leave”; 5 and 4 give “No”, though together they would do.
  const fit = open.filter(({ left }) => (left ?? 0) >= count)
  return [
    fit.length
      ? `Yes, enough for ${daysText(count)} of ${joinNames(
          fit.map(({ name }) => lowerFirst(name)),
          'or',
        )}.`
      : `No, not enough for ${daysText(count)}.`,
  ]
}

/** "Do I have 6 casual days left?", "is a week off possible?": as many days of leave as they ask about */
async function daysAsked(work: Work, asked = '') {
  // “A week” becomes “1 week” and then “1 days”, so that countIn can read weeks as it reads days.
  // The order matters: the article is replaced while “week” is still there.
  const weeks = asked
    .replace(/(?<!\p{L})an? (?:(?:full|whole) )?(?=week)/iu, '1 ')
    .replace(/(?<!\p{L})(?:weeks?|sh?optah?o?)(?!\p{L})|সপ্তাহ/iu, 'days')
  // “6 casual days” becomes “6 days”, with the number right before the word it counts.
  const days = countIn(asked.replace(/(?:casual|sick|earned|more) (?=days?(?!\p{L}))/iu, ''))
  // A number of days wins over one of weeks. A week counts as its working days: with one weekly
  // day off, “a week” is 1 × (7 − 1) = 6.
  return days || countIn(weeks) * (7 - (await work.ask('time.boot')).settings.weeklyOff.length)
}

/** "Sumi wants 2 days off from Sunday, does she have enough leave left?" */
const HAS_ENOUGH =
  /(?<!\p{L})(?:do|does|has|have|had|is there|are there|got) (?:\S+ ){0,4}?(?:enough|that many|so many|that much)(?: \p{L}+){0,2}? (?:leave|days?(?: off| left)|left)(?!\p{L})/iu

const TAKES =
  "(?:if|when|once|after) (?:i|we)(?:['’](?:ve|ll))? ?(?:have |will )?(?:take|took|taken|get|use|book)(?!\\p{L})"
/** "If I take Sunday and Monday off, how many casual days will be left?", "3 din chuti nile ar koto din thakbe?" */
const AFTER_TAKING = new RegExp(
  [
    `^(?=.*(?<!\\p{L})(?:left|remain\\p{L}*|still have|(?:will|would|do|can) i (?:still )?have)(?!\\p{L}))(?=.*(?<!\\p{L})how (?:many|much)(?!\\p{L})).*${TAKES}`,
    '(?:chh?uti|leave|off|ছুটি) (?:nile|নিলে).*(?:kot[ao]|koy|কত|কয়).*(?:thak|baki|থাক|বাকি)',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/**
 * Lists the balances of one person for one year. A question whether it is enough, or what is left
 * after some days off, gets its own sentence first, and the list follows as the ground for it.
 */
const leaveLeft = skill({
  name: 'leave_left',
  title: 'Look up leave balances',
  module: 'time',
  by: 'time.balances',
  asked: [
    'How much leave do I have left?',
    'How many days off does {who} still have?',
    'How many leave days does {who} have?',
    'My leave balance',
    'How much earned leave do I have?',
    'Which leave has {who} taken?',
    'How many sick days do I have?',
    'আমার কত দিন ছুটি বাকি আছে?',
    'How many days can I still take off?',
    'How much casual leave is left?',
    'আর কত দিন ছুটি নিতে পারব?',
    '{who} এর কত দিন ছুটি বাকি আছে?',
    'আমার ছুটির ব্যালেন্স কত?',
    'How many of my leave days are left?',
    'আমার আর কয়টা ছুটি আছে?',
    'Do I have any leave left?',
    'How many days may I still be off?',
    'ছুটি আর কয়দিন আছে?',
    'How many leaves can I still take?',
    '{who} এর কত দিন ছুটি বাকি?',
    'How many casual leaves do I have?',
    'How much leave do I have left this year?',
    '{who} আর কত দিন ছুটি পাবে?',
  ],
  hears(text) {
    const ofKind = kindIn(text)
    // This stands before HAS_ENOUGH, so a text that fits both is answered with what is left
    // afterwards.
    if (AFTER_TAKING.test(text)) return { after: text, ...(ofKind && { kind: ofKind }) }
    if (!HAS_ENOUGH.test(text)) return undefined
    // The first form that finds a name decides. Without one, who is left out and run takes whoever
    // asks.
    const who = WHOSE_ENOUGH.map(form => form.exec(text)?.[1]).find(Boolean)
    return { enough: text, ...(who && { who }) }
  },
  takes: {
    who: somebody('whose leave; without it, their own'),
    kind: oneOf('only one kind of leave', ONE_KIND),
    when: { ...someDays('another year than this one, such as “next year”'), form: HAS_IN_YEAR },
    without: someForm('the kinds of leave that are left out, such as “without sick leave”', WITHOUT),
    enough: someForm('only where they ask whether it is enough, with how many days', HAS_ENOUGH),
    after: someForm('only where they ask how much is left after some days off: the question', AFTER_TAKING),
    off: {
      ...daysWanted('the days wanted off, where they ask whether it is enough, or what is left after them'),
      form: new RegExp(`${HAS_ENOUGH.source}|${AFTER_TAKING.source}`, 'iu'),
    },
  },
  // Pay instead of leave is tried first, and carrying over only if that doesn't fit.
  next: (text, before) => payInsteadNext(text) ?? carriedNext(text, before),
  async run(work, { who = work.me, kind = '', without = '', when, enough, after, off }) {
    // Any question that asks “whether” may hold a number of days, not just those with “enough”.
    // Otherwise the text is empty and isEnoughOf adds nothing.
    const asked = enough ?? (asksWhether(work.asked) ? work.asked : '')
    const running = work.today.slice(0, 4)
    const year = when?.from.slice(0, 4) ?? running
    const then = year > running ? `in ${year}, as it stands now` : year < running ? `in ${year}` : 'this year'
    const all = await balancesOf(work, who.id, Number(year))
    // If this person has no such kind, the list below falls back to all kinds.
    const ofKind = kind ? all.filter(({ name }) => isOfKind(name, kind)) : []
    const leftOut = leftOutOf(without, name => all.filter(one => isOfKind(one.name, name)))
    // The balances left out are compared as objects and not by name. That works because the lookup
    // picks them from the same list that is filtered next.
    const isOut = new Set(leftOut.flatMap(({ found }) => found))
    const balances = (ofKind.length ? ofKind : all).filter(one => !isOut.has(one))
    const left = balances.flatMap(({ name, left, taken, pending }) => {
      // A kind without a limit is worth a line only once something was taken from it or asked for.
      if (left === null && !taken && !pending) return []
      const more = [
        taken && `${daysText(taken)} taken or approved`,
        pending && `${daysText(pending)} asked for`,
      ]
      const rest = left === null ? 'no limit' : `${daysText(left)} left`
      return [`- **${name}**: ${[rest, ...more].filter(Boolean).join(', ')}`]
    })
    const isOwn = who.id === work.me.id
    // Said of the running year alone, where “so far” makes sense.
    const isUntouched = year === running && balances.every(({ taken }) => !taken)
    const page = isOwn ? work.link('Your leave', 'time.leave') : work.person(who.id, who.name)
    // This has to come before the general answer: for a kind without a limit and with nothing
    // taken, such as maternity leave, its rule says more than that there is no limit.
    if (!left.length && ofKind.length) return { text: `${page}: ${await rulesOf(work, ofKind)}` }
    if (!left.length) return { text: `${page}: no kind of leave with a limit.` }
    const hasGone = isOwn ? undefined : await hasLeft(work, who.id)
    return {
      text: [
        ...(hasGone ? [hasGone.text] : []),
        ...isEnoughOf(balances, await daysAsked(work, asked), kind),
        ...(after ? await leftAfter(work, balances, { after, off, kind }) : []),
        `${page} ${then}${isUntouched ? ', none taken so far' : ''}:`,
        ...left,
      ].join('\n'),
      found: plural(left.length, 'kind'),
    }
  },
})

function nextSuch(after: string, weekday: number) {
  // The same weekday gives the day itself, not one a week later. With Tuesday as 2 and Thursday as
  // 4, (4 − 2 + 7) % 7 moves two days on; from Thursday to Tuesday it is (2 − 4 + 7) % 7 = 5.
  // Adding 7 keeps the result from going below zero.
  const day = addDays(after, (weekday - weekdayOf(after) + 7) % 7)
  return { from: day, to: day }
}

/** "On the 16th and 18th": several that aren't one leave */
const DATES_APART = /\d[^\d,]*(?:,|(?<![\p{L}\p{M}])(?:and|ar|o|আর|ও)(?![\p{L}\p{M}]))[^\d,]*\d/iu

/** Holidays and days off within those days take nothing away. */
async function leftAfter(
  work: Work,
  balances: LeaveBalance[],
  { after, off, kind }: { after: string; off?: { from: string; to: string } | undefined; kind: string },
) {
  // Without a named kind, sick and maternity leave aren't offered for planned days off. Kinds
  // without a limit have nothing to subtract from.
  const open = balances.filter(({ name, left }) => left !== null && (kind || !/sick|maternity/i.test(name)))
  const [first] = open
  if (!first) return []
  // Only one of several dates was understood here. A count from it would be too low, so they are
  // asked for the number.
  if (off && off.from === off.to && DATES_APART.test(after))
    return ['Tell me how many days it is, as in “if I take 2 days off”, and I say what is left after them.']
  // "if I take Tuesday and Thursday off": each of them, and not the days between
  const others =
    off && off.from === off.to ? weekdaysSaid(after).filter(day => day !== weekdayOf(off.from)) : []
  // Weekdays may be named in any order, and the sentence below lists them by date.
  const wanted = off
    ? [off, ...others.map(day => nextSuch(off.from, day))].toSorted((one, other) =>
        one.from.localeCompare(other.from),
      )
    : []
  // The preview needs a kind, so the first open one lends its typeId. Only the number of days is
  // used from the result.
  const costs = await Promise.all(
    wanted.map(({ from, to }) =>
      work.ask('time.leave.preview', { typeId: first.typeId, start: from, end: to, half: 'none' }),
    ),
  )
  // A number that they say wins over what the dates cost. If both give 0, such as for a closed
  // day, nothing is said.
  const days = (await daysAsked(work, after)) || sumOf(costs, cost => cost.days)
  if (!days) return []
  const named = joinNames(wanted.map(({ from, to }) => rangeWithYear(from, to, work.today)))
  // For 2 days, 5 left become “**3 days** of casual leave”, and 1 left becomes “not enough casual
  // leave”, never a negative number.
  const rest = open.map(({ name, left }) =>
    (left ?? 0) < days
      ? `not enough ${lowerFirst(name)}`
      : `**${daysText((left ?? 0) - days)}** of ${lowerFirst(name)}`,
  )
  return [`After ${daysText(days)} off${named && ` (${named})`}, that leaves ${joinNames(rest, 'or')}.`]
}

/** "Babul wants two days off, who else from cutting is away then?" */
const WHO_ELSE = new RegExp(
  wordOf('(?:who|any(?:one|body)) else', '(?:ar|আর) (?:ke|kara|keu|কে|কারা|কেউ)').normalize('NFKC'),
  'iu',
)

/** "Which department has the most people on leave?" */
const MOST_OF_DEPARTMENT = new RegExp(
  '^(?:which|what|kon|কোন) (?:department|dept|section|team|bibhag|বিভাগ|ডিপার্টমেন্ট|সেকশন|টিম)(?:s|e|er|ে|ের)?(?![\\p{L}\\p{M}])(?=.*(?:most|more|besh?i|বেশি)).*(?<![\\p{L}\\p{M}])(?:on leave|away|off|chh?uti|ছুটি)(?:te|তে)?(?![\\p{L}\\p{M}])(?!.*(?:left|taken|took|baki|বাকি|ni[a-z]*chh?e|নিয়েছে))'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Looks up who is on leave in some days, by kind, group or department. Questions on who is not on
 * leave and spans over LONGEST turn off early. The others read the calendar, gather the days by
 * person and stretch them to the whole leave. What the asker can't see and what is still
 * unanswered is told beside it, so that the list doesn't pass for complete.
 */
export const whoIsOff = skill({
  name: 'leave_off',
  title: 'Look who is on leave',
  module: 'time',
  by: 'time.leave.calendar',
  asked: [
    "Who's off {when}?",
    "Who's on leave {when}?",
    'How many are on leave {when}?',
    'Who is away today?',
    'আজ কে কে ছুটিতে আছে?',
    'আজ কতজন ছুটিতে আছে?',
    'আজ কার ছুটি?',
    '{when} কে কে আসবে না?',
    '{when} কে কে ছুটি নেবে?',
    'Is anybody on leave {when}?',
    '{when} ছুটিতে কে কে?',
    '{when} কারা ছুটিতে থাকবে?',
    'Who is going to be away {when}?',
    '{when} কে কে থাকবে না?',
    '{when} কে কে ছুটি নিয়েছে?',
    'Who is on holiday {when}?',
    'Who took {when} off?',
    'Who will be missing {when}?',
    '{when} কার কার ছুটি?',
    'Which of my people are off {when}?',
    'Which employees are on leave {when}?',
    '{when} ছুটিতে কারা?',
    '{when} আমাদের টিমের কে কে ছুটিতে যাবে?',
    'Which colleagues are away {when}?',
    '{when} কে কে ছুটিতে যাচ্ছে?',
    'Who took casual leave {when}?',
    'Who was sick {when}?',
  ],
  hears(text) {
    // An empty result is meant: “any leave or sick today?” asks for all kinds, so no kind may
    // narrow it.
    if (ANYBODY_OFF.test(text)) return {}
    if (MOST_OF_DEPARTMENT.test(text)) return { places: text }
    return WHO_IS_SICK.test(text) ? { kind: 'sick leave' } : undefined
  },
  takes: {
    when: someDays('the days to look at; without it, today'),
    kind: oneOf('only leave of one kind', KIND_TAKEN),
    group: someGroup,
    none: someForm('only where they ask who is not on leave, in their words', NOT_ON_LEAVE),
    places: someForm('only where they ask which department has the most, in their words', MOST_OF_DEPARTMENT),
    beside: { ...somebody('whom “who else” leaves out, where they name one'), form: WHO_ELSE },
  },
  next: (text, before) =>
    WHO_MOST.test(text) ? { skill: 'leave_most', values: before } : letsThem(text, before.beside),
  async run(work, { when: said, kind: named = 'leave', group, none, places, beside }) {
    const isWish = beside && WANTED.test(work.asked ?? '')
    // "is anyone else off when Priya wants her sick leave?": whichever leave the others have
    const kind = isWish ? 'leave' : named
    // Only without days of their own in the question: then it is about the days that the named
    // person has asked for. If no such request is found, it stays with today.
    const wanted = !said && isWish && (await daysAskedBy(work, beside.id))
    const when = said || wanted || { from: work.today, to: work.today, label: 'today' }
    // This comes before the check for LONGEST, because notOnLeave decides for itself what it can
    // go through, and a ranking of leave would be the wrong answer here.
    if (none) {
      const here = await notOnLeave(work, when, group)
      return here ?? { text: 'That is longer than I can go through. Ask me for one month.', people: [] }
    }
    // the calendar shows some months at a time
    if (daysBetween(when.from, when.to) > LONGEST) return mostLeave.run(work, { when, kind, group })
    const days = await work.ask('time.leave.calendar', when.from, when.to)
    // “Was” needs the last day to be over. A span that still includes today is told in the
    // present.
    const is = when.to < work.today ? 'was' : 'is'
    // The same test serves the calendar and the open requests, so both parts of the answer follow
    // the same kind, group and person left out.
    const isMeant = ({ type, personId }: { type: string; personId: string }) =>
      (kind === 'leave' || isOfKind(type, kind)) && (!group || group.has(personId)) && personId !== beside?.id
    const then = [group?.label, when.label].filter(Boolean).join(' ')
    // A calendar entry of type AWAY tells that somebody is away but not the kind, so it can
    // neither be counted as sick leave nor ruled out. The set counts each person once, however
    // many days they are away.
    const unknown = new Set(
      days.flatMap(({ people }) =>
        people.flatMap(({ type, personId }) =>
          kind !== 'leave' && type === AWAY && (!group || group.has(personId)) ? personId : [],
        ),
      ),
    ).size
    const unseen = unknown
      ? [
          `You can’t see why ${plural(unknown, 'colleague')} ${unknown > 1 ? `${is === 'is' ? 'are' : 'were'}` : is} away ${then}, so I can’t tell whether that ${is} ${kind}.`,
        ]
      : []
    // Turns days with people into people with days. The days keep the order of the calendar, which
    // leaveAround and spansOf need.
    const off = groupBy(
      days.flatMap(({ day, people }) => people.filter(isMeant).map(person => ({ ...person, day }))),
      ({ personId }) => personId,
    )
    // The wider calendar is fetched only if there is somebody whose leave could reach beyond the
    // days asked about.
    const wholeLeave = off.size ? await leaveAround(work, when) : () => []
    const lineOf = ([id, away]: [string, LeaveDay[]]) => {
      const person = personOf(work, id, away[0]?.name ?? '')
      const kinds = [...new Set(away.map(({ type }) => type))]
      const days = wholeLeave(
        id,
        away.map(({ day }) => day),
      )
      return `${person}: ${joinNames(spansOf(work, days))} (${joinNames(kinds)})`
    }
    const waiting = when.to < work.today ? [] : await stillWaiting(work, when, isMeant)
    // With unknown entries the sentence “Nobody … is on sick leave” is held back, since one of
    // those colleagues may well be. The count of what can't be seen stands in its place.
    if (!off.size)
      return {
        text: [
          ...(unknown
            ? []
            : [
                `Nobody${beside ? ' else' : ''} whose leave you can see ${is} on ${kind} ${then}.${await ifClosed(work, when)}`,
              ]),
          ...(await fewSeen(work, group)),
          ...unseen,
          ...waiting,
        ].join('\n'),
        people: [],
      }
    const found = plural(off.size, 'person', 'people')
    // The line by department comes before the people, as that was the question. The filter drops
    // the empty line that a day without closing leaves behind.
    return {
      text: [
        ...(places ? [await byDepartment(work, off)] : []),
        `${found} on ${kind} ${then}, as far as you can see:`,
        ...pointsOf([...off], lineOf, `the ${work.link('schedule', 'time.calendar')}`),
        ...unseen,
        ...waiting,
        (await ifClosed(work, when)).trim(),
      ]
        .filter(Boolean)
        .join('\n'),
      ...{ found, people: [...off.keys()] },
    }
  },
})

async function byDepartment(work: Work, off: ReadonlyMap<string, unknown>) {
  // Departments come from the directory, so somebody on leave who isn't listed there is missing
  // from these counts, though not from the list of people.
  const away = (await work.ask('people.dir')).filter(({ id }) => off.has(id))
  const places = [...groupBy(away, ({ department }) => department || 'no department')]
  const most = places.toSorted(([, one], [, other]) => other.length - one.length)
  return `By department, the most first: ${joinNames(most.map(([place, { length }]) => `**${place}** ${length}`))}.`
}

/** Who is off "this week" until Saturday isn't back on Friday: the days right before and after belong to the same leave. */
async function leaveAround(work: Work, { from, to }: { from: string; to: string }) {
  // Spreads what is left of LONGEST evenly: a single day gets 46 days on each side, a week with
  // its ends 6 apart gets 43. The whole span never exceeds LONGEST as long as the days given
  // don't, which run checks first.
  const more = Math.floor((LONGEST - daysBetween(from, to)) / 2)
  const days = await work.ask('time.leave.calendar', addDays(from, -more), addDays(to, more))
  // The key holds no kind, so sick leave right after casual leave counts as one stretch.
  const isOff = new Set(days.flatMap(({ day, people }) => people.map(({ personId }) => personId + day)))
  return (id: string, away: string[]) => {
    // Walks day by day in one direction and stops at the first day without leave, or at the edge
    // of what was fetched.
    const beside = (day: string, step: number): string[] => {
      const next = addDays(day, step)
      return isOff.has(id + next) ? [next, ...beside(next, step)] : []
    }
    // The days before are gathered backwards from the nearest, so they are turned round. With the
    // 10th and 11th asked about and leave from the 9th to the 13th, the result is 9, 10, 11, 12,
    // 13.
    return [...beside(away[0] ?? from, -1).toReversed(), ...away, ...beside(away.at(-1) ?? to, 1)]
  }
}

const personOf = (work: Work, id: string, name: string) =>
  `${work.person(id, name)}${id === work.me.id ? ' (you)' : ''}`

/** On a Friday nobody is on leave, and nobody comes. */
async function ifClosed(work: Work, { from, to }: { from: string; to: string }) {
  // Over several days, one closed day wouldn't explain why nobody is on leave.
  if (from !== to) return ''
  const { days } = await work.ask('time.schedule', { from, to, group: 'none', show: 'mine' })
  // The leading space is for the place where this follows a sentence. Where it is a line of its
  // own, it is trimmed.
  return days[0]?.off ? ` You ${from < work.today ? 'were' : 'are'} closed that day.` : ''
}

/** Whoever answers for them may well be the one who hasn't yet; their own waits for somebody else. */
async function stillWaiting(
  work: Work,
  { from, to }: { from: string; to: string },
  isMeant: (leave: { type: string; personId: string }) => boolean,
) {
  const items = await waitingIn(work, { from, to })
  // A request calls its kind typeName where the calendar says type, so it is put into the form
  // that isMeant takes.
  const meant = items.filter(({ personId, typeName }) => isMeant({ personId, type: typeName }))
  if (!meant.length) return []
  return [
    'Asked for, and not answered yet:',
    ...pointsOf(
      meant,
      ({ personId, name, start, end, typeName }) =>
        `${personOf(work, personId, name)}: ${rangeWithYear(start, end, work.today)} (${typeName})`,
      work.link('Leave', 'time.leave'),
    ),
  ]
}

/**
 * Own requests and those of the team are separate scopes and are asked for together. A scope that
 * yields no list counts as empty, so the other one is still told.
 */
async function waitingIn(work: Work, days: { from: string; to: string }) {
  const query = { status: 'pending', typeId: '', ...days } as const
  const lists = await Promise.all(
    (['mine', 'team'] as const).map(scope => whereOpen(work.ask('time.leave.list', { ...query, scope }))),
  )
  return lists.flatMap(list => list?.items ?? [])
}

/** "Who else is away on the days that Rafiqul asked for?", "rafiqul je chuti chaise oi koidin ar ke ke thakbe na?" */
async function daysAskedBy(work: Work, id: string) {
  // Looks from today up to LONGEST days ahead and takes the first open request of that person.
  // Leave that was already answered isn't found here.
  const waiting = await waitingIn(work, { from: work.today, to: addDays(work.today, LONGEST) })
  const leave = waiting.find(({ personId }) => personId === id)
  return (
    leave && {
      from: leave.start,
      to: leave.end,
      label: `on ${rangeWithYear(leave.start, leave.end, work.today)}`,
    }
  )
}
const WANTED = /(?<!\p{L})(?:wants?|wanted|asked|asks|applied) |chai[sc]|chai?ye?[sc]h?|(?:চেয়ে|চাই)[ছস]/iu

/**
 * Compared with daysBetween, which doesn't count the first day: up to 93 days with both ends pass.
 * leaveAround and daysAskedBy measure with it too, so a change reaches all of them.
 */
export const LONGEST = 92

/** "Any leave or sick today?", "কেউ কি ছুটিতে": of colleagues, and no holidays */
const ANYBODY_OFF = new RegExp(
  [
    '^(?:is |are )?(?:there )?any(?:one|body)? (?:(?:on )?leaves?,? (?:or|and) sick|sick,? (?:or|and) (?:on )?leave)(?: leave)?(?: (?:today|tomorrow|this week))?[^\\p{L}\\p{N}]*$',
    '^(?:(?:aa?j|kal|আজ|কাল)(?:ke|কে)? )?(?:keu|কেউ) (?:(?:ki|কি) )?(?:(?:aa?j|kal|আজ|কাল)(?:ke|কে)? )?(?:chh?utite|ছুটিতে)(?: (?:ac?he|ase|আছে))?(?: (?:na?ki|নাকি|কি))?[^\\p{L}\\p{N}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/**
 * Fits only without a time or with “today”, which is what whoIsOff takes by default. “Who was sick
 * in November?” isn't caught, or its month would be dropped.
 */
const WHO_IS_SICK =
  /^(?:and )?(?:who(?:'?s| is| are)|is any(?:one|body)) (?:on )?(?:sick|ill|unwell)(?: leave)?(?: today)?[^\p{L}\p{N}]*$/iu

/**
 * Ranks people by days of leave. whoIsOff also calls its run directly for spans that are too long
 * for the calendar, so the values may come from there and not from a question about “most”.
 */
const mostLeave = skill({
  name: 'leave_most',
  title: 'Look who took most leave',
  module: 'time',
  by: 'time.hours.people',
  asked: [
    'Who took the most leave {when}?',
    'Who took most days off {when}?',
    'কে সবচেয়ে বেশি ছুটি নিয়েছে {when}?',
    'Who takes the most leave?',
    'Who has the most {kind} {when}?',
  ],
  // “How many in all?” keeps the days, the kind and the group of the ranking before it.
  next: (text, { when, kind, group }) =>
    IN_ALL.test(text) ? { skill: 'leave_total', values: { when, kind, group } } : undefined,
  takes: {
    when: inCalendarYear(someDays('the days to look at; without it, this year')),
    kind: oneOf('only leave of one kind', KIND_TAKEN),
    group: someGroup,
    without: leaveLeftOut,
  },
  async run(
    work,
    {
      when = { from: `${work.today.slice(0, 4)}-01-01`, to: work.today, label: 'this year' },
      kind = 'leave',
      group,
      without,
    },
  ) {
    const hidden = await noneSeen(work, group)
    if (hidden) return hidden
    // The ranked hours know leave and unpaid leave but no single kinds, so a kind or something
    // left out takes another way.
    if (kind !== 'leave' || without) return mostOfKind(work, when, kind, group, without)
    const label = [group?.label, when.label].filter(Boolean).join(' ')
    const { items } = await rankedHours(work, when, { by: 'leave', group, limit: LONGEST_PAGE })
    // Unpaid leave counts as well: 3 days of leave and 1 unpaid make 4. Whoever has 0 is dropped,
    // or the list would name people who took none.
    const away = items.flatMap(({ id, name, totals: { leave, unpaid } }) =>
      leave + unpaid ? { id, name, days: leave + unpaid } : [],
    )
    if (!away.length) return { text: `Nobody took leave ${label}, as far as you can see.` }
    return tookLeave(work, away, { kind, when: label })
  },
})

/** "How many days in all?", "mot koto din?" */
const IN_ALL = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    '(?:how (?:many|much)(?: (?:days|leave))?(?: (?:is|was|were) (?:it|that|they))? )?(?:in (?:all|total)|altogether|all together|together|total)(?: (?:days|leave))?',
    '(?:(?:total|mot|sh?ob miliye|sh?obai mile|মোট|সব মিলিয়ে|সবাই মিলে) )(?:koto|koy|কত|কয়)(?: ?(?:din|দিন))?',
  ].join('|')})[^\\p{L}\\p{M}]*$`.normalize('NFKC'),
  'iu',
)

/** "Robibar ekdin sick leave diye den", "রবিবার একদিন অসুস্থতার ছুটি দিয়ে দাও": nobody else's is named, so it is their own. */
const GIVEN_TO_ME = new RegExp(
  [
    '^(?:(?:tahole|taile|accha|ok|তাহলে|আচ্ছা),? )?(?:(?:amake|আমাকে) )?(?!(?:sh?obar|ebar|সবার|এবার) )(?<day>\\S*(?:bar|বার)|a?aj(?:ke)?|kal(?:ke)?|porshu|আজ(?:কে)?|কাল(?:কে)?|পরশু)',
    '(?: (?:ekta|একটা|ek ?din(?:er)?|এক ?দিন(?:ের)?|[1১] ?(?:din|দিন)(?:er|ের)?))*(?: (?<of>\\S+))?',
    ' (?:chh?uti|leave|ছুটি)(?: ?ta|টা)? (?:(?:diye|দিয়ে) )?(?:d(?:ao|en|in|iyen)|দাও|দেন|দিন|দিয়েন)[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/**
 * Turns a wish for days off into an act to confirm: a new request, or a change to the one just
 * made. The days are settled first, then the kind, then the last day, and a preview decides
 * whether there is anything to ask for. If they would be off anyway, the answer says so, and no
 * new leave is requested.
 */
export const askForLeave = skill({
  name: 'leave_request',
  title: 'Ask for leave',
  module: 'time',
  by: 'time.leave.request',
  asked: [
    'Ask for {kind} leave {when}',
    'I need {when} off',
    'I need leave {when}',
    'Book {when} off',
    'Apply for leave {when}',
    'I want to take leave {when}',
    'Apply for leave {when} because {reason}',
    'I need leave {when} for {reason}',
    'আমি {when} ছুটি চাই',
    'আমার ছুটি লাগবে',
    'Take {when} off for me',
    'Put me down for a day off {when}',
    '{when} আমার ছুটি লাগবে',
    'আমি {when} ছুটি নিতে চাই',
    'I would like {when} off',
  ],
  hears(text) {
    // Somebody who comes to work after all may still speak of being ill, so this has to be ruled
    // out before the patterns for illness.
    if (comingAfterAll(text)) return undefined
    // The pattern has three groups, and the defaults fill the last one from the other two: “on
    // Thursday” becomes “last Thursday”, “this week” becomes “last 7 days”, and “yesterday” stays
    // as said. This keeps days of past illness from being read as days to come.
    const [, weekdays, week, then = week ? 'last 7 days' : weekdays && `last ${weekdays}`] =
      WAS_SICK.exec(text) ?? []
    if (then) return { kind: 'sick', when: then }
    const [sick, when = 'today'] = SICK.exec(text) ?? []
    if (sick) return { kind: 'sick', when }
    const { day: given, of = '' } = GIVEN_TO_ME.exec(text)?.groups ?? {}
    const kind = isIll(of) ? 'sick' : kindIn(of)
    // A word before “chuti” that is neither an illness nor a kind of leave isn't understood, so
    // the text isn't taken as a request here. Without such a word, the kind stays open.
    if (given && (kind || !of)) return { when: given, ...(kind && { kind }), ...howMuchIn(text) }
    // A day may stand before the reason or after the comma. The later one wins, and the first is
    // used if there is no other.
    const [, first, reason, day = first] = OFF_BECAUSE.exec(text) ?? []
    // Illness without a day is taken as today. Any other reason isn't, and its days are asked for.
    if (reason && isIll(reason)) return { kind: 'sick', when: day ?? 'today', reason }
    // A reason that itself names days is left alone if no day was found, or those days would be
    // lost.
    if (reason && (day || !NAMES_DAYS.test(reason))) return { reason, ...(day && { when: day }) }
    // so many days, but not which
    return illAndOff(text) ?? (SOME_DAYS.test(text) ? {} : undefined)
  },
  cancelledBy: 'leave_withdraw',
  takes: {
    when: needed(daysWanted('the days off'), 'Which days?'),
    kind: someText('the kind of leave, as the company calls it'),
    usual: oneOf('the kind, where it is one of these', KINDS_IN_SHORT),
    reason: { ...someText('why'), aside: reasonIn },
    ...HOW_MUCH,
    corrects: someCorrection,
  },
  async run(work, { when, usual, kind, reason = '', corrects, ...howMuch }) {
    const named = daysNamed(work, { when, reason, whose: 'your', ...howMuch })
    const words = [kind, usual, reason]
    // Only a correction of what was just made changes a leave; without one, before is undefined
    // and a new request follows.
    const before = corrects === JUST_MADE ? await justAskedFor(work) : undefined
    // nobody has to choose a kind first, only to hear that they need none; "Friday, 3 days" goes on behind that day
    const isWhole = [0, daysBetween(named.start, named.end) + 1].includes(countIn(howMuch.count) || 0)
    // This has to run before leaveTypeOf, which throws a question back if the kind is unclear. If
    // a leave is being corrected, the answer also offers to withdraw it, since its days aren't
    // wanted any more.
    if (!kind && !usual && isWhole && (await isOffAnyway(work, named)))
      return inPlaceOf(work, before, await offAnyway(work, named, isIll(reason)))
    // The kinds are those of the year in which the leave starts, so a request for January is held
    // against next year's balances.
    const type = await leaveTypeOf(work, work.me.id, words, named.start)
    // With isLess the new days are counted from the leave as it was, so its start and end replace
    // the ones just named.
    const first = {
      ...{ typeId: type.typeId, ...named },
      ...(before && isLess(howMuch.count) && { start: before.start, end: before.end }),
    }
    const instead = before && { instead: before.id }
    const end = await lastDay(work, { ...first, ...instead }, howMuch.count, Boolean(corrects))
    const days = { ...first, end }
    // instead names the leave being changed, both here and in lastDay, so the preview is told
    // which one the new days replace.
    const { ok, days: cost, warnings } = await work.ask('time.leave.preview', { ...days, ...instead })
    // Refused, though the days would cost something: a rule forbids them, and its warnings say
    // why. Refused at a cost of 0 means that none of the days is a working day, which the next
    // branch explains.
    if (!ok && cost)
      return {
        text: [
          // "3 days from the 11th", of which two are closed: they never named the day on which it fails
          ...(countIn(howMuch.count) > 1 ? [`That would be ${daysOnCard(work, days)}.`] : []),
          joinNames(warnings),
          ...(before ? [`Your leave of ${daysOnCard(work, before)} stays as it is.`] : []),
        ].join(' '),
      }
    if (!ok)
      return inPlaceOf(
        work,
        before,
        await offAnyway(work, days, isIll(reason) || isOfKind(type.name, 'sick')),
      )
    const what = `${daysText(cost)} of ${lowerFirst(type.name)}`
    // Warnings go onto the card as notes, so they are read before anybody confirms. alreadyHere is
    // skipped if a warning already tells that they came to work.
    const details = [
      { k: 'Days', v: daysOnCard(work, days) },
      { k: 'Kind', v: type.name },
      { k: 'Reason', v: reason || 'None given' },
      ...[...warnings, ...(warnings.some(said => CAME.test(said)) ? [] : await alreadyHere(work, days))].map(
        v => ({ k: 'Note', v }),
      ),
    ]
    const rest = { show: { page: 'time.leave', params: {} }, weight: 'danger' } as const
    // The request has no id before it is made, so MADE is passed in its place to the undo and to
    // leaveAsLeft.
    if (!before)
      return {
        acts: [
          act('time.leave.request', [{ ...days, reason }], {
            ...{ title: `Ask for ${what}`, details, ...rest },
            undo: { ...undoBy('time.leave.cancel', [MADE, 'Taken back']), asLeft: leaveAsLeft(MADE) },
          }),
        ],
      }
    const { id, typeName, ...was } = before
    const isAskedAgain = await waitsAgain(work, was.status, days.typeId)
    // An amendment keeps the id. seen holds the days, kind and status that the card was built
    // from, and undo sends the former days, kind and reason back under the same id.
    return {
      acts: [
        act('time.leave.amend', [id, { ...days, reason }], {
          title: `Change your leave to ${what}`,
          details: [
            { k: 'Until now', v: `${daysOnCard(work, was)}, ${lowerFirst(typeName)}` },
            ...details,
            ...(isAskedAgain ? [WAITS_AGAIN] : []),
          ],
          ...rest,
          seen: seenIn('time.leave.get', [id], {
            ...{ start: was.start, end: was.end, half: was.half, typeId: was.typeId, status: was.status },
          }),
          undo: {
            ...undoBy(
              'time.leave.amend',
              [
                id,
                { start: was.start, end: was.end, half: was.half, typeId: was.typeId, reason: was.reason },
              ],
              askedForAgain(daysOnCard(work, was), isAskedAgain),
            ),
            asLeft: leaveAsLeft(id),
          },
        }),
      ],
    }
  },
})

/** "Not today, tomorrow", which is a day off: today isn't meant any more either. */
const inPlaceOf = (work: Work, before: LeaveRequest | undefined, text: string) =>
  before ? { text, acts: [withdrawalOf(work, before)] } : { text }

/** Says the same of whole days */
const CAME = /^You came to work on /

/** Whoever came this morning and falls ill sees that both are kept. */
async function alreadyHere({ ask, me, today }: Work, { start, end }: { start: string; end: string }) {
  // A check-in matters only if today is one of the days off. On other days the schedule isn't
  // asked.
  if (today < start || end < today) return []
  const { actual } = await ask('time.schedule.cell', me.id, today)
  return actual?.in ? [`You checked in today at ${actual.in}`] : []
}

/** What they just asked for here, as long as it can be changed. */
export async function justAskedFor(work: Work) {
  const [done] = await work.ask('vexo.done', work.thread)
  const isLeave = done && ['time.leave.request', 'time.leave.amend'].includes(done.fn)
  // The id is read from the first argument of the undo. Both acts of askForLeave put it there, so
  // changing the order of those arguments would break corrections.
  const leave = isLeave && (await work.ask('time.leave.get', String(done.undo?.args[0])))
  // Leave that was refused or withdrawn can't be corrected; then a new request is made.
  return leave && ['pending', 'approved'].includes(leave.status) ? leave : undefined
}

const WEEKDAY = '(?:sun|mon|tues|wednes|thurs|fri|satur)day'
/**
 * Further days stay within the same group as the first one, so “Thursday and Friday” is handed on
 * whole. It may also match nothing, for a single day.
 */
const OTHER_DAYS = `(?:(?:,? and|,| to| till| until) (?:today|yesterday|(?:the )?(?:\\w+ )?days? (?:before|after)(?: yesterday)?|the next (?:\\w+ )?days?|(?:on |last )*${WEEKDAY}))*`
/** "I was sick on Thursday, forgot to put it in", "I was sick this week" */
const WAS_SICK = new RegExp(
  `^i (?:was|have been) (?:sick|ill|unwell) (?:${[
    `(?:on |last )*(${WEEKDAY}${OTHER_DAYS})`,
    '(this week)',
    `(since (?:last )?(?:${WEEKDAY}|yesterday)|last week|(?:yesterday|today|(?:on )?\\d{1,2}(?:st|nd|rd|th)?(?: of)? [a-z]{3,9})${OTHER_DAYS})`,
  ].join('|')})(?:[\\s,.].*)?$`,
  'i',
)

/** "I'm sick today" */
const SICK =
  /^(?:(?:i'?m|i am) (?:feeling )?(?:sick|ill|unwell)(?: (today|tomorrow|this week|(?:until|till) [^,.]{3,20}))?|আমি (?:আজ )?অসুস্থ|ami (?:aj |ajke )?[ao]sh?ustho)[\s.!।]*$/i

/**
 * The outer brackets capture, so each use adds a group. OFF_BECAUSE uses it twice, and hears reads
 * the groups by position: day, reason, day.
 */
const A_DAY = '(aj|ajke|kal|kalke|porshu|\\S+bar|আজ|আজকে|কাল|কালকে|পরশু|\\S+বার)'
/** "Pet betha, aj chuti chai", "ammur osukh, kal chuti lagbe", "kal doctor er kache jabo, chuti lagbe" */
const OFF_BECAUSE = new RegExp(
  `^(?:${A_DAY} (?!theke |থেকে ))?([^,।?]{3,80})[,।]\\s*(?:${A_DAY} )?(?:ekta |একটা )?(?:chuti|ছুটি) (?:chai|lagbe|dorkar|চাই|লাগবে|দরকার)[\\s.!।]*$`,
  'iu',
)
/** "I need 2 days off", "chuti lagbe dui din" */
const SOME_DAYS = new RegExp(
  `^(?:${[
    'i (?:need|want) (?:\\d{1,2}|two|three|four|five) days?(?: off| leave| of leave)',
    '(?:amar |ami |আমার |আমি )?(?:chuti|ছুটি) (?:lagbe|chai|dorkar|লাগবে|চাই|দরকার) COUNT ?(?:din|দিন)',
    '(?:amar |ami |আমার |আমি )?COUNT ?(?:din|দিন)(?:er|ের)? (?:chuti|ছুটি) (?:lagbe|chai|dorkar|লাগবে|চাই|দরকার)',
  ]
    .join('|')
    .replaceAll('COUNT', COUNT)})[\\s.!।]*$`.normalize('NFKC'),
  'iu',
)

/** The first of these words that names a kind counts. */
export async function leaveTypeOf(
  work: Work,
  person: string,
  words: (string | undefined)[],
  day = work.today,
): Promise<LeaveBalance> {
  const year = day.slice(0, 4)
  const kinds = await balancesOf(work, person, Number(year))
  const then = year === work.today.slice(0, 4) ? '' : ` in ${year}`
  // The words are tried in the order given, and the first that fits some kind decides alone; later
  // words aren't used to narrow it.
  const named =
    words
      .map(word => (word ? kinds.filter(({ name }) => isOfKind(name, asUsual(word))) : []))
      .find(({ length }) => length) ?? []
  // If no word fits, all kinds are in question. A person with just one kind gets that one without
  // being asked.
  const [only, ...others] = named.length ? named : kinds
  if (only && !others.length) return only
  // Thrown when several kinds remain, as it never picks one by itself. The options are all kinds,
  // not just those that fit, with the days left where there is a limit.
  throw new Unclear('kind', {
    question: 'Which kind of leave?',
    options: kinds.map(({ name, left }) => ({
      label: name,
      ...(left !== null && { description: `${daysText(left)} left${then}` }),
    })),
  })
}

/** "Fever", "annual" */
const asUsual = (word: string) =>
  isIll(word) ? 'sick' : (!word.includes(' ') && kindIn(`${word} leave`)) || word

async function balancesOf(work: Work, person: string, year = 0) {
  return (await work.ask('time.balances', person, year)).balances
}

type LeaveDay = LeaveCalendarDay['people'][number] & { day: string }

/** Days in their order as the stretches that they make. */
export function spansOf({ today }: Work, days: string[]) {
  // A day opens a stretch if the entry before it isn't the day before, and closes one if the next
  // entry isn't the day after. The 10th, 11th and 13th give firsts 10 and 13 and lasts 11 and 13,
  // so 10 to 11 and 13. The days have to be sorted and each be there once, or a stretch falls
  // apart.
  const firsts = days.filter((day, place) => addDays(day, -1) !== days[place - 1])
  const lasts = days.filter((day, place) => addDays(day, 1) !== days[place + 1])
  return firsts.map((first, place) => rangeWithYear(first, lasts[place] ?? first, today))
}

export const leaveSkills = [leaveLeft, whoIsOff, mostLeave, askForLeave]
