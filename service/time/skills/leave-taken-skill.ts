/*
 * Answers questions about when somebody was, is or will be on leave, and whether that leave was
 * approved. Wording is matched first, by the patterns here or by the declared forms, and gives a
 * person, days, a kind and hints on what is asked. The run step then searches the leave requests,
 * and for a colleague without any it falls back to the days the calendar shows as away. Only when
 * both give nothing does it work out why: leave the asker can't see, a person who has left, or
 * days that hold none. Dates are compared as strings throughout, so they must keep a form that
 * sorts by time.
 */
import { addDays, rangeWithYear } from '../../../model/dates'
import { LONGEST_PAGE } from '../../../model/page'
import { daysText, lowerFirst, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { inCalendarYear, oneOf, skill, somebody, someDays, someForm, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { hasLeft } from '../../people'
import { AWAY } from '../leave/leave-calendar'
import { cantSee } from './has-left'
import { LONGEST, spansOf } from './leave-skills'
import { letsThem, whoLetsThem } from './lets-them'
import { leaveStands } from './one-leave'
import { plannedThen } from './planned-then'
import { isOfKind, kindIn, USUAL_KINDS } from './usual-kinds'
import { answersForLeave, whoAnswers } from './who-answers'

/** "Has Moriom's leave been approved?", "by whom?" */
const APPROVED = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:approved|did i approve|(?:by|from) whom|approve (?:korse|koreche|hoise|hoyeche)|onumodon|অনুমোদন|অনুমোদিত)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "When is my next leave?", "when does Nusrat's leave start?", "আমার পরের ছুটি কবে" */
const NEXT =
  /(?<!\p{L})(?:next|porer|agami) (?:(?:on )?leave|off|time off|away|chh?uti)|leave (?:start|begin)s?(?!\p{L})|chh?uti ?te (?:jab|jach?h)|(?:পরের|আগামী) ছুটি/iu
/** "When was I last on leave?", "sumi sesh kobe chuti niche": those, or the next */
const LAST_OR_NEXT = new RegExp(
  `(?<!\\p{L})last(?= (?:time |day )?(?:on|off|away|take|took|leave|chh?uti)|[^\\p{L}]*$)|(?:sh?esh|last|শেষ) ?(?:bar |বার )?(?:kobe|কবে)|${NEXT.source}`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * The patterns given to someForm below are read while this call is evaluated, so they must be
 * declared above it. Those used inside hears, next and run are read only when these are called,
 * and can stand further down.
 */
export const leaveTaken = skill({
  name: 'leave_taken',
  title: 'Look up when somebody was on leave',
  module: 'time',
  by: 'time.leave.list',
  asked: [
    'When was I last on leave?',
    'Which days was {who} on leave {when}?',
    "When is {who}'s next leave?",
    "When does {who}'s leave start?",
    "Show {who}'s leave {when}",
    "Show {who}'s {kind} {when}",
    'Show my {kind} {when}',
    '{who} এর {when} ছুটি দেখাও',
    '{who} {when} কয়দিন ছুটি নিয়েছে?',
    'আমি {when} কয়দিন ছুটি নিয়েছি?',
    'How many days was {who} on leave {when}?',
    '{who} শেষ কবে ছুটি নিয়েছে?',
    'How many leave days did I use {when}?',
    'আমার কয়টা ছুটি খরচ হয়েছে {when}?',
    '{who} এর ছুটি কবে?',
    'How many leaves did I take {when}?',
    'How often was I off {when}?',
    'How many leaves has {who} taken {when}?',
    'How many days of leave did {who} take {when}?',
    '{who} {when} কত দিন ছুটি কাটিয়েছে?',
  ],
  hears(text) {
    // Tried first because it is the narrowest pattern. "Sumir chuti ta ki pass hoise?" gives who
    // "Sumi", with the "r" of the possessive left out, and the whole text goes on as the approval
    // wording.
    const theirs = IS_APPROVED.exec(text)?.groups?.who
    if (theirs) return { who: theirs, approved: text }
    // "How much leave did Moriom take in August?" gives who "Moriom" and when "in August". If that
    // pattern fails, the empty array leaves both unset and the name comes from SINCE_WHEN, without
    // any days.
    const [, who = SINCE_WHEN.exec(text)?.[1], when] = HOW_MUCH.exec(text) ?? []
    const kind = kindIn(text)
    // "how much leave did I take?" names nobody else
    const whose = /^i$/i.test(who ?? '') ? {} : { who }
    // Tests who and not whose: for "I" whose is empty, yet the sentence was understood and must
    // still give a result. Without a name from either pattern it is undefined.
    return who ? { ...whose, ...(when && { when }), ...(kind && { kind }) } : undefined
  },
  // by itself, "how many are left?" counts people
  next: (text, { who }) =>
    STILL_LEFT.test(text)
      ? { skill: 'leave_left', values: { who } }
      : (whoLetsThem(text, who) ?? letsThem(text, who)),
  takes: {
    who: somebody('whose leave; without it, their own'),
    when: inCalendarYear(someDays('the days to look at; without it, the last year and the next')),
    kind: oneOf('only leave of one kind', USUAL_KINDS),
    asked: oneOf('where they ask what was applied for', {
      'asked for': [
        'ask for',
        'applied',
        'request',
        'chaise',
        'chaiche',
        'abedon',
        'চেয়েছে',
        'চাইছে',
        'আবেদন',
      ],
    }),
    approved: someForm('where they ask whether it was approved, or by whom', APPROVED),
    only: someForm('only where they ask for the last time or the next, in their words', LAST_OR_NEXT),
  },
  async run(work, { who = work.me, when, kind = 'leave', asked, approved, only: one }) {
    // Named days win over "last" or "next": with them, all leave in those days is listed instead
    // of one time being picked.
    const how = { isOfRequests: Boolean(asked), tellsByWhom: Boolean(approved), one: when ? undefined : one }
    // colleagues see who is away, never what somebody asks for
    if ((asked ?? approved) && who.id !== work.me.id && !(await answersForLeave(work, who.id)))
      return { text: `What ${who.name} asks for is seen by ${await whoAnswers(work, who.id)}.` }
    // Reaches a year both ways, so that one search can serve "last" as well as "next" when no days
    // are named.
    const year = {
      ...{ from: addDays(work.today, -365), to: addDays(work.today, 365) },
      label: 'in the last twelve months or the next',
    }
    const days = when ?? year
    const found = await leaveDuring(work, who, days, kind, how)
    // Undefined means that neither requests nor away days turned up; whatever follows only
    // explains that.
    if (found) return found
    // Must come before the "No leave" answer, since an empty result may only mean that the asker
    // isn't allowed to see it.
    if (!(await seesLeaveOf(work, who.id)))
      return { text: await cantSee(work, who, { what: 'leave', from: days.to }) }
    const name = who.id === work.me.id ? 'yours' : work.person(who.id, who.name)
    const none = `No ${kind} of ${name} ${days.label}, as far as you can see.${await plannedThen(work, who.id, days)}`
    const left = await hasLeft(work, who.id)
    if (left) return { text: `${none}\n${left.text}` }
    // "Did Selina ask for leave tomorrow?": it may be for other days
    const soon = {
      ...{ from: work.today, to: addDays(work.today, AHEAD) },
      label: `in the next ${AHEAD} days`,
    }
    // True only if the days lie wholly between today and 90 days on. Tomorrow does, so the wider
    // stretch is searched too; the default year starts 365 days back and never does.
    const isSoon = soon.from <= days.from && days.to <= soon.to
    const other = isSoon
      ? await leaveDuring(work, who, soon, kind, { ...how, isOfRequests: false })
      : undefined
    // Keeps whatever else the second search returned and puts the plain "No leave" in front, so
    // the other days aren't taken for the ones asked about.
    return other ? { ...other, text: `${none}\n\n${other.text}` } : { text: none }
  },
})

/**
 * Matches a bare follow-up such as "and how many days does he have left?". It is anchored at both
 * ends, so a longer question with other words in it doesn't match.
 */
const STILL_LEFT =
  /^(?:and |so )?how (?:many|much)(?: (?:days?|leaves?|more|of (?:it|them)))*(?: (?:are|is|still|does|do|has|have|he|she|they|i))* left[^\p{L}\p{N}]*$/iu

const AHEAD = 90

/** Colleagues who see each other's schedule know who is away, but not why. */
const seesLeaveOf = async (work: Work, id: string) =>
  Boolean(
    (await whereOpen(work.ask('time.balances', id, 0))) ??
      (await whereOpen(work.ask('time.schedule.cell', id, work.today))),
  )

/**
 * Gives one of four answers: the days away without a reason, the single last or next time, a line
 * that nothing lies ahead, or the full list. It gives undefined when there is nothing to show,
 * which for one's own leave means no requests at all.
 */
async function leaveDuring(
  work: Work,
  who: { id: string; name: string },
  { from, to, label }: { from: string; to: string; label: string },
  kind: string,
  {
    isOfRequests,
    tellsByWhom,
    one,
  }: { isOfRequests: boolean; tellsByWhom: boolean; one?: string | undefined },
) {
  const isOwn = who.id === work.me.id
  const scope = isOwn ? 'mine' : 'team'
  const asked = { scope, typeId: '', personId: who.id, from, to, limit: LONGEST_PAGE } as const
  // each by itself: what was approved still holds while a change of it waits
  const lists = await Promise.all(
    (['pending', 'approved'] as const).map(status => work.ask('time.leave.list', { ...asked, status })),
  )
  const items = lists
    .flatMap(list => list.items)
    .filter(({ typeName }) => kind === 'leave' || isOfKind(typeName, kind))
  const name = isOwn ? 'You' : work.person(who.id, who.name)
  if (!items.length) {
    // One's own requests are the whole answer, so the calendar is asked only about others.
    const away = isOwn ? [] : await daysAway(work, who.id, { from, to })
    if (!away.length) return undefined
    const page = work.link('schedule', 'time.calendar')
    return {
      text: [
        kind === 'leave'
          ? `${name}, away ${label} (you can’t see why):`
          : `You can’t see why ${name} is away, so any of these days ${label} may be ${kind}, or none:`,
        ...pointsOf(spansOf(work, away).toReversed(), span => span, page),
      ].join('\n'),
    }
  }
  const isNext = one !== undefined && NEXT.test(one)
  const inTurn = items.toSorted((one, other) => one.start.localeCompare(other.start))
  // Next is the earliest start after today, pending or approved. Last is the latest approved start
  // up to today, since a request still waiting was not leave taken. With starts on the 1st, 10th
  // and 20th, all approved, and today the 10th, last is the 10th and next the 20th.
  const only = isNext
    ? inTurn.find(({ start }) => start > work.today)
    : one && inTurn.findLast(({ start, status }) => start <= work.today && status === 'approved')
  if (only) {
    const is = isNext ? (isOwn ? 'are next' : 'is next') : isOwn ? 'were last' : 'was last'
    const waits = only.status === 'pending' ? ', which waits for an answer' : ''
    return {
      text: `${name} ${is} on ${kind} **${rangeWithYear(only.start, only.end, work.today)}**: ${lowerFirst(only.typeName)}, ${daysText(only.days)}${waits}.`,
      found: '1 time',
    }
  }
  // A "last" without a match doesn't stop here but goes on to the list.
  if (isNext) return { text: `${name} ${isOwn ? 'have' : 'has'} no ${kind} ahead, as far as you can see.` }
  const ahead = items.filter(({ end, status }) => status === 'pending' || end >= work.today)
  // Items can't be empty at this point, so every() isn't true for lack of requests.
  const isAnswered = isOfRequests && items.every(({ status }) => status === 'approved')
  return {
    text: [
      ...(isAnswered ? [`Nothing that ${isOwn ? 'you' : name} asked for waits for an answer.`] : []),
      `${name}, on ${kind} ${label}:`,
      ...pointsOf(
        items.toSorted((one, other) => other.start.localeCompare(one.start)),
        ({ start, end, typeName, days, status, decidedBy }) => {
          const by = tellsByWhom ? `, approved${decidedBy && ` by ${decidedBy}`}` : ''
          // Said only when the range began before today and so mixes past and future; in a range
          // that starts today or later it would say nothing new.
          const ahead = from < work.today && start > work.today ? ', still to come' : ''
          return `${rangeWithYear(start, end, work.today)}: ${lowerFirst(typeName)}, ${daysText(days)}${status === 'pending' ? ', waits for an answer' : ahead + by}`
        },
        work.link('Leave', 'time.leave'),
      ),
    ].join('\n'),
    found: plural(items.length, 'time'),
    // of what is long over, nobody asks whether it is approved
    ...(ahead.length && { stands: leaveStands(ahead) }),
  }
}

/** Colleagues see who is away, without the requests, and some months at a time. */
async function daysAway(work: Work, id: string, { from, to }: { from: string; to: string }) {
  // Each part covers LONGEST + 1 days, both ends counted, and the next starts the day after, so no
  // day is asked for twice. Days beyond the eighth part are not looked at: a wider range or a
  // smaller LONGEST needs a larger MOST_PARTS.
  const parts = Array.from({ length: MOST_PARTS }, (_, part) => addDays(from, part * (LONGEST + 1)))
  const days = await Promise.all(
    parts
      .filter(first => first <= to)
      .map(first => {
        // The last part is cut at the end of the range, so no later day slips into the answer.
        const last = addDays(first, LONGEST)
        return work.ask('time.leave.calendar', first, last < to ? last : to)
      }),
  )
  // Promise.all keeps the order of the parts, whichever reply comes first.
  return days
    .flat()
    .filter(({ people }) => people.some(({ personId, type }) => personId === id && type === AWAY))
    .map(({ day }) => day)
}

/** Two years */
const MOST_PARTS = 8

/** "How much leave did Moriom take in August?" isn't how much she has left, and "did we take" names nobody. */
const HOW_MUCH =
  /^how (?:much|many days of) (?:\w+ )?leave (?:did|has|have) (?!(?:(?:my|our|the|all) )*(?:he|she|they|we|you|people|every(?:body|one)|team|line)\b)([\p{L}\p{M}. ]{1,40}?) (?:take|taken|took|have)(?: ((?:in|on|since|last|this) [\w ]{3,20}))?[^\p{L}\p{N}]*$/iu

/** "Selina kobe theke chutite r kobe ashbe": both stand in her leave */
const SINCE_WHEN =
  /^([\p{L}\p{M}]{2,20}(?: (?:apa|apu|bhai|vai|আপা|আপু|ভাই))?) (?:kobe|কবে) (?:theke|থেকে) (?:chutite|ছুটিতে)(?![\p{L}\p{M}])/iu

/** "Sumir chuti ta ki pass hoise?": a question, which “approve” alone would make a wish */
const IS_APPROVED = new RegExp(
  [
    '^(?:(?:accha|ar|আচ্ছা|আর) )?(?!(?:amar|amader|kar|kader|আমার|আমাদের|কার|কাদের) )(?<who>[\\p{L}\\p{M}]{2,20}?(?: (?:apa|apu|bhai|vai|আপা|আপু|ভাই))?)(?: ?(?:er|r|ের|র)) (?:(?:sick|casual|earned) )?(?:chh?uti|leave|ছুটি)(?: ?(?:ta|টা))?',
    ' (?:(?:ki|কি) )?(?:pass?|pash|approve|m[ao]njur|onumodon|পাস|পাশ|মঞ্জুর|অনুমোদন|অনুমোদিত|অ্যাপ্রুভ|এপ্রুভ)(?: (?:ki|কি))? (?:ho(?:i|ye)?(?:s|ch?h?)[ei]|হ(?:য়েছে|ইছে|ইসে|ইয়াছে))(?: (?:ki|naki|কি|নাকি))?[^\\p{L}\\p{M}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

export const leaveTakenSkills = [leaveTaken]
