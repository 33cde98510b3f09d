import { latinDigits } from '../../../model/bangla-digits'
import { addDays, dayRangeText, daysBetween, shortDay } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { joinNames } from '../../../model/names'
import type { ArgsOf } from '../../../model/rpc'
import type { HoursPerson } from '../../../model/time/hours'
import type { LeaveBalance } from '../../../model/time/leave'
import type { LeaveCalendarDay } from '../../../model/time/leave-request'
import { daysText, lowerFirst, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import {
  act,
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
} from '../../kernel/skill'
import { noneSeen } from './none-seen'
import { rankedHours } from './ranked-hours'
import { MOST_TOLD, mostOfKind } from './team-leave-skills'
import { isOfKind, USUAL_KINDS } from './usual-kinds'

/** "And sick?": where they ask how much is left, the kind alone is enough. */
const ONE_KIND = {
  ...USUAL_KINDS,
  'casual leave': ['casual', ...USUAL_KINDS['casual leave']],
  'sick leave': ['sick', 'osusthotar', 'অসুস্থতার', ...USUAL_KINDS['sick leave']],
  'earned leave': ['earned', 'annual', ...USUAL_KINDS['earned leave']],
}

const leaveLeft = skill({
  name: 'leave_left',
  title: 'Look up leave balances',
  module: 'time',
  by: 'time.balances',
  asked: [
    'How much leave do I have left?',
    'How many days off does {who} still have?',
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
  takes: {
    who: somebody('whose leave; without it, their own'),
    kind: oneOf('only one kind of leave', ONE_KIND),
  },
  async run(work, { who = work.me, kind = '' }) {
    const all = await balancesOf(work, who.id)
    const ofKind = kind ? all.filter(({ name }) => isOfKind(name, kind)) : []
    const balances = ofKind.length ? ofKind : all
    const left = balances.flatMap(({ name, left, taken, pending }) => {
      if (left === null && !taken) return []
      const more = [taken && `${daysText(taken)} taken`, pending && `${daysText(pending)} asked for`]
      const rest = left === null ? 'no limit' : `${daysText(left)} left`
      return [`- **${name}**: ${[rest, ...more].filter(Boolean).join(', ')}`]
    })
    const isOwn = who.id === work.me.id
    const page = isOwn ? work.link('Your leave', 'time.leave') : work.person(who.id, who.name)
    if (!left.length) return { text: `${page}: no kind of leave with a limit.` }
    return {
      text: [`${page} this year:`, ...left].join('\n'),
      found: plural(left.length, 'kind'),
    }
  },
})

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
  ],
  hears(text) {
    if (ANYBODY_OFF.test(text)) return {}
    return WHO_IS_SICK.test(text) ? { kind: 'sick leave' } : undefined
  },
  takes: {
    when: someDays('the days to look at; without it, today'),
    kind: oneOf('only leave of one kind', USUAL_KINDS),
    group: someGroup,
  },
  async run(work, { when = { from: work.today, to: work.today, label: 'today' }, kind = 'leave', group }) {
    // the calendar shows some months at a time
    if (daysBetween(when.from, when.to) > LONGEST) return mostLeave.run(work, { when, kind, group })
    const days = await work.ask('time.leave.calendar', when.from, when.to)
    const is = when.to < work.today ? 'was' : 'is'
    const isMeant = ({ type, personId }: { type: string; personId: string }) =>
      (kind === 'leave' || isOfKind(type, kind)) && (!group || group.has(personId))
    const then = [group?.label, when.label].filter(Boolean).join(' ')
    const off = groupBy(
      days.flatMap(({ day, people }) => people.filter(isMeant).map(person => ({ ...person, day }))),
      ({ personId }) => personId,
    )
    const lineOf = ([id, away]: [string, LeaveDay[]]) => {
      const person = work.person(id, away[0]?.name ?? '')
      const kinds = [...new Set(away.map(({ type }) => type))]
      return `${person}: ${joinNames(spansOf(away.map(({ day }) => day)))} (${joinNames(kinds)})`
    }
    if (!off.size) return { text: `Nobody whose leave you can see ${is} on ${kind} ${then}.` }
    const found = plural(off.size, 'person', 'people')
    return {
      text: [
        `${found} on ${kind} ${then}:`,
        ...pointsOf([...off], lineOf, `the ${work.link('schedule', 'time.calendar')}`),
      ].join('\n'),
      found,
    }
  },
})

export const LONGEST = 92

/** "Any leave or sick today?" */
const ANYBODY_OFF =
  /^(?:is |are )?(?:there )?any(?:one|body)? (?:(?:on )?leaves?,? (?:or|and) sick|sick,? (?:or|and) (?:on )?leave)(?: leave)?(?: (?:today|tomorrow|this week))?[^\p{L}\p{N}]*$/iu

const WHO_IS_SICK =
  /^(?:who(?:'?s| is| are)|is any(?:one|body)) (?:on )?(?:sick|ill|unwell)(?: leave)?(?: today)?[^\p{L}\p{N}]*$/iu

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
  ],
  takes: {
    when: someDays('the days to look at; without it, this year'),
    kind: oneOf('only leave of one kind', USUAL_KINDS),
    group: someGroup,
  },
  async run(
    work,
    {
      when = { from: `${work.today.slice(0, 4)}-01-01`, to: work.today, label: 'this year' },
      kind = 'leave',
      group,
    },
  ) {
    const hidden = await noneSeen(work, group)
    if (hidden) return hidden
    if (kind !== 'leave') return mostOfKind(work, when, kind, group)
    const label = [group?.label, when.label].filter(Boolean).join(' ')
    const { items } = await rankedHours(work, when, { by: 'leave', group, limit: MOST_TOLD })
    const daysOf = ({ totals: { leave, unpaid } }: HoursPerson) => leave + unpaid
    const away = items.filter(daysOf).slice(0, MOST_TOLD)
    if (!away.length) return { text: `Nobody took leave ${label}, as far as you can see.` }
    const nameOf = ({ id, name }: HoursPerson) => work.person(id, name)
    return {
      text: [
        `Most leave taken ${label}, as far as you can see:`,
        ...away.map(person => `- ${nameOf(person)}: ${daysText(daysOf(person))}`),
      ].join('\n'),
    }
  },
})

/** Whoever names a whole month hasn't said which of its days. */
const MOST_IN_A_ROW = 27

const COUNTS: Record<string, number | undefined> = {
  ...{ one: 1, two: 2, three: 3, four: 4, five: 5, ek: 1, dui: 2, du: 2, tin: 3, char: 4, pach: 5 },
  ...{ এক: 1, দুই: 2, দু: 2, তিন: 3, চার: 4, পাঁচ: 5 },
}
const COUNT = `(?:[\\d০-৯]{1,2}|${Object.keys(COUNTS).join('|')})`
const SO_MANY_DAYS = new RegExp(
  `(?<![\\p{L}\\p{M}\\p{N}]|\\b(?:in|last|past|within|after|worked) )(${COUNT}) ?(?:days?|din|দিন)(?!\\p{L}| (?:old|ago|late)\\b)`,
  'iu',
)

function countIn(text: string) {
  const [, said = ''] = SO_MANY_DAYS.exec(text) ?? []
  return COUNTS[said.toLowerCase()] ?? Number(latinDigits(said))
}

const MORNING = /morning|sh?okal|সকাল/i
const PART_OF_DAY = new RegExp(`${MORNING.source}|afternoon|after lunch|bikal|dupur|বিকাল|বিকেল|দুপুর`, 'i')

/** "I need Sunday off, dentist", "kal chuti lagbe, jor": what follows may as well say when, thank, or want something else */
const NO_REASON =
  '[\\d০-৯]|day|morr?ow|tmrw|half|hap|haf|ordhek|আধা|অর্ধেক|হাফ|morning|noon|off|leave|chuti|ছুটি|bar |বার |kal|কাল|thank|please|pls|plz|if |only|(?:tell|ask|inform|message|remind|let|bolo|বলো) '
const WHY = new RegExp(
  `(?<=(?:off|leave|day|tomorrow|bar|বার|chuti|ছুটি|lagbe|chai|dorkar|লাগবে|চাই|দরকার)(?:,|\\.| [-–]) ?)(?!(?:and|ar|আর) |.*(?:${NO_REASON}))[^,;.?]{3,80}(?=[\\s.!।]*$)`,
  'iu',
)

const HALVES = {
  first: ['first half', 'half day in the morning'],
  second: ['second half', 'half day in the afternoon'],
  either: ['half day', 'half a day', 'ordhek din', 'adha bela', 'অর্ধেক দিন', 'আধা বেলা', 'হাফ ডে'],
}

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
    const [, weekday, then = weekday && `last ${weekday}`] = WAS_SICK.exec(text) ?? []
    if (then) return { kind: 'sick', when: then }
    const [sick, when = 'today'] = SICK.exec(text) ?? []
    if (sick) return { kind: 'sick', when }
    const [, first, reason, day = first] = OFF_BECAUSE.exec(text) ?? []
    if (reason && ILL.test(reason)) return { kind: 'sick', when: day ?? 'today', reason }
    if (reason && (day || !NAMES_DAYS.test(reason))) return { reason, ...(day && { when: day }) }
    // so many days, but not which
    return SOME_DAYS.test(text) ? {} : undefined
  },
  takes: {
    when: needed(someDays('the days off'), 'Which days?'),
    kind: someText('the kind of leave, as the company calls it'),
    half: oneOf('for half a day off: which half', HALVES),
    usual: oneOf('the kind, where it is one of these', USUAL_KINDS),
    reason: { ...someText('why'), aside: WHY },
    count: someForm('how many days off, where they say that, such as "3 days"', SO_MANY_DAYS),
    part: someForm('for half a day off: when it is, such as "afternoon"', PART_OF_DAY),
    corrects: someCorrection,
  },
  async run(work, { when, usual, kind, half: said, reason = '', count: counted = '', part, corrects }) {
    const count = countIn(counted)
    const length = daysBetween(when.from, when.to) + 1
    // "I need Sunday afternoon off"
    const isOfPart = part && !said && !count && length === 1 && !reason.includes(part)
    const half = part && (said === 'either' || isOfPart) ? (MORNING.test(part) ? 'first' : 'second') : said
    if (half === 'either')
      throw new Unclear('half', {
        question: 'Which half of the day?',
        options: [{ label: 'First half, in the morning' }, { label: 'Second half, in the afternoon' }],
      })
    // "3 days next week", "leave in February"
    if (/^(?:in|this|next) /.test(when.label) && length > (count || MOST_IN_A_ROW))
      throw new Unclear('when', {
        question: `Which ${count ? daysText(count) : 'days'} ${when.label}?`,
        options: [],
      })
    if (when.isOpen && !count && !half)
      throw new Unclear(
        'when',
        {
          question: `Until when is your leave from ${shortDay(when.from, true)}?`,
          options: [{ label: 'Only that day' }],
        },
        `from ${when.from} until`,
      )
    const type = await leaveTypeOf(work, work.me.id, [kind, usual, ILL.test(reason) ? 'sick' : reason])
    const before = corrects === JUST_MADE ? await justAskedFor(work) : undefined
    const first = { typeId: type.typeId, start: when.from, end: when.to, half: half ?? ('none' as const) }
    const instead = before && { instead: before.id }
    // "from 17 to 19 January", "no, 2 days"
    const isCounted = corrects ? count > 0 && !half : length === 1 && count > 1
    const end = isCounted ? await lastOf(work, { ...first, ...instead }, count) : first.end
    const days = { ...first, end }
    const { ok, days: cost, warnings } = await work.ask('time.leave.preview', { ...days, ...instead })
    if (!ok) return { text: joinNames(warnings) }
    const what = `${daysText(cost)} of ${lowerFirst(type.name)}`
    const details = [
      {
        k: 'Days',
        v: [dayRangeText(days.start, days.end), half && `${half} half`].filter(Boolean).join(', '),
      },
      { k: 'Kind', v: type.name },
      { k: 'Reason', v: reason || 'None given' },
      ...warnings.map(v => ({ k: 'Note', v })),
    ]
    const rest = { show: { page: 'time.leave', params: {} }, weight: 'danger' } as const
    if (!before)
      return {
        acts: [
          act('time.leave.request', [{ ...days, reason }], {
            ...{ title: `Ask for ${what}`, details, ...rest },
            undo: undoBy('time.leave.cancel', [MADE, 'Taken back']),
          }),
        ],
      }
    const { id, typeName, ...was } = before
    return {
      acts: [
        act('time.leave.amend', [id, { ...days, reason }], {
          title: `Change your leave to ${what}`,
          details: [
            { k: 'Until now', v: `${dayRangeText(was.start, was.end)}, ${lowerFirst(typeName)}` },
            ...details,
          ],
          ...rest,
          undo: undoBy('time.leave.amend', [
            id,
            { start: was.start, end: was.end, half: was.half, typeId: was.typeId, reason: was.reason },
          ]),
        }),
      ],
    }
  },
})

/** What they just asked for here, as long as it can be changed. */
async function justAskedFor(work: Work) {
  const [done] = await work.ask('vexo.done', work.thread)
  const isLeave = done && ['time.leave.request', 'time.leave.amend'].includes(done.fn)
  const leave = isLeave && (await work.ask('time.leave.get', String(done.undo?.args[0])))
  return leave && ['pending', 'approved'].includes(leave.status) ? leave : undefined
}

/** "I was sick on Thursday, forgot to put it in" */
const WAS_SICK =
  /^i was (?:sick|ill|unwell) (?:(?:on |last )*((?:sun|mon|tues|wednes|thurs|fri|satur)day)|(yesterday|today|(?:on )?\d{1,2}(?:st|nd|rd|th)?(?: of)? [a-z]{3,9}))(?:[\s,.].*)?$/i

/** "I'm sick today" */
const SICK =
  /^(?:(?:i'?m|i am) (?:feeling )?(?:sick|ill|unwell)(?: (today|tomorrow))?|আমি (?:আজ )?অসুস্থ|ami (?:aj |ajke )?[ao]sh?ustho)[\s.!।]*$/i

const A_DAY = '(aj|ajke|kal|kalke|porshu|\\S+bar|আজ|আজকে|কাল|কালকে|পরশু|\\S+বার)'
/** "Pet betha, aj chuti chai", "ammur osukh, kal chuti lagbe", "kal doctor er kache jabo, chuti lagbe" */
const OFF_BECAUSE = new RegExp(
  `^(?:${A_DAY} )?([^,।?]{3,80})[,।]\\s*(?:${A_DAY} )?(?:ekta |একটা )?(?:chuti|ছুটি) (?:chai|lagbe|dorkar|চাই|লাগবে|দরকার)[\\s.!।]*$`,
  'iu',
)
const MONTH = '(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)[a-z]*'
/** "Robibar theke 3 din basay jabo", "my exam is on 5 January" */
export const NAMES_DAYS = new RegExp(
  [
    '\\S(?:bar|বার)(?![\\p{L}\\p{M}])',
    `(?<![\\p{L}\\p{M}])(?:${[
      'theke|থেকে|aj|ajke|আজ|আজকে|kal|kalke|কাল|কালকে|porshu|পরশু|tarikh|তারিখ|sh?optah?o?|সপ্তাহ',
      '(?:to|sun|mon|tues|wednes|thurs|fri|satur)day|tomorrow|tmrw|(?:this|next) week',
      `\\d{1,2}(?:st|nd|rd|th)|\\d{1,2} ${MONTH}|${MONTH} \\d{1,2}`,
    ].join('|')})(?![\\p{L}\\p{M}])`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** Somebody who is ill themselves */
const ILL =
  /^(?:amar |ami |আমার |আমি )?(?:(?:onek|khub|অনেক|খুব) )?(?:jw?or|[ao]sh?ustho|sick|fever|জ্বর|অসুস্থ|\S+ (?:b[aey]*tha|ব্যা?থা))/iu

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

/** "His wedding is on the 5th, I need 2 days": as many working days from there on */
async function lastOf(work: Work, first: ArgsOf<'time.leave.preview'>[0], count: number) {
  for (let more = count - 1; more < 2 * count + MOST_CLOSED; more++) {
    const end = addDays(first.start, more)
    if ((await work.ask('time.leave.preview', { ...first, end })).days >= count) return end
  }
  return first.end
}

/** Of closed days in a row, such as those of Eid */
const MOST_CLOSED = 10

/** The first of these words that names a kind counts. */
export async function leaveTypeOf(
  work: Work,
  person: string,
  words: (string | undefined)[],
): Promise<LeaveBalance> {
  const kinds = await balancesOf(work, person)
  const named =
    words
      .map(word => (word ? kinds.filter(({ name }) => isOfKind(name, word)) : []))
      .find(({ length }) => length) ?? []
  const [only, ...others] = named.length ? named : kinds
  if (only && !others.length) return only
  throw new Unclear('kind', {
    question: 'Which kind of leave?',
    options: kinds.map(({ name, left }) => ({
      label: name,
      ...(left !== null && { description: `${daysText(left)} left` }),
    })),
  })
}

async function balancesOf(work: Work, person: string) {
  return (await work.ask('time.balances', person, 0)).balances
}

type LeaveDay = LeaveCalendarDay['people'][number] & { day: string }

/** Days in their order as the stretches that they make. */
export function spansOf(days: string[]) {
  const firsts = days.filter((day, place) => addDays(day, -1) !== days[place - 1])
  const lasts = days.filter((day, place) => addDays(day, 1) !== days[place + 1])
  return firsts.map((first, place) => dayRangeText(first, lasts[place] ?? first))
}

export const leaveSkills = [leaveLeft, whoIsOff, mostLeave, askForLeave]
