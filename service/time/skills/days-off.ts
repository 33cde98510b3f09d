import { latinDigits } from '../../../model/bangla-digits'
import {
  addDays,
  daysBetween,
  monthEnd,
  monthStart,
  monthYear,
  periodText,
  rangeWithYear,
} from '../../../model/dates'
import type { ArgsOf } from '../../../model/rpc'
import { daysText } from '../../../model/words'
import { oneOf, type Slot, someDays, someForm, Unclear, type ValuesOf, type Work } from '../../kernel/skill'
import { yearLater } from './one-leave'

const COUNTS: Record<string, number | undefined> = {
  ...{ one: 1, two: 2, three: 3, four: 4, five: 5, ek: 1, dui: 2, du: 2, tin: 3, char: 4, pach: 5 },
  ...{ এক: 1, দুই: 2, দু: 2, তিন: 3, চার: 4, পাঁচ: 5 },
}
export const COUNT = `(?:[\\d০-৯]{1,2}|${Object.keys(COUNTS).join('|')})`
const SO_MANY_DAYS = new RegExp(
  `(?<![\\p{L}\\p{M}\\p{N}]|\\b(?:in|last|past|within|after|worked|(?:and|ar|o|আর|ও) the(?: next)?) )(${COUNT}) ?(?:days?|din(?:er)?|দিন)(?!\\p{L}| (?:old|ago|late)\\b)(?: (?:less|fewer|shorter|kom|কম)(?![\\p{L}\\p{M}]))?`,
  'iu',
)
/** "One day less" than was asked for */
export const isLess = (counted = '') => /(?:less|fewer|shorter|kom|কম)$/iu.test(counted)

export function countIn(text = '') {
  const [, said = ''] = SO_MANY_DAYS.exec(text) ?? []
  return COUNTS[said.toLowerCase()] ?? Number(latinDigits(said))
}

const [NOON, TO_NOON, AFTER] = [
  '(?:dupur|দুপুর)(?:er|ের)?',
  ' (?:porjonto|porzonto|age|পর্যন্ত|আগে)',
  ' (?:por|পর)(?:e|ে)?',
]
const MORNING = new RegExp(
  `morning|(?:sh?okal|সকাল)[\\p{L}\\p{M}]*|(?:before|until|till) (?:lunch|noon|midday)|${NOON}${TO_NOON}`,
  'iu',
)
export const PART_OF_DAY = new RegExp(
  `${MORNING.source}|afternoon|after (?:lunch|noon|midday)|${NOON}${AFTER}|(?:bik[ae]l|dupur|বিকাল|বিকেল|দুপুর)[\\p{L}\\p{M}]*`,
  'iu',
)

const HALVES = {
  none: [
    ...['full day', 'whole day', 'puro din', 'pura din', 'sara din', 'পুরো দিন', 'সারা দিন', 'সারাদিন'],
    ...['sokal theke bikal', 'shokal theke bikal', 'সকাল থেকে বিকাল', 'morning till evening'],
  ],
  first: ['first half', '1st half', 'half day in the morning', 'prothom half', 'প্রথম হাফ', 'প্রথম অর্ধেক'],
  second: ['second half', '2nd half', 'half day in the afternoon', 'last half', 'shesh half', 'শেষ হাফ'],
  either: [
    ...[
      'half',
      'ordhek',
      'হাফ',
      'অর্ধেক',
      'half day',
      'half a day',
      'half of the day',
      'ordhek din',
      'অর্ধেক দিন',
      'হাফ ডে',
    ],
    ...['adha', 'adha din', 'আধা', 'আধা দিন'],
    ...['adha bela', 'ordhek bela', 'half bela', 'ek bela', 'আধা বেলা', 'অর্ধেক বেলা', 'হাফ বেলা', 'এক বেলা'],
    ...['adhabela', 'ordhekbela', 'halfbela', 'ekbela', 'আধাবেলা', 'অর্ধেকবেলা', 'হাফবেলা', 'একবেলা', 'আধবেলা'],
  ],
}

/** Days of leave may be over, and nobody plans weeks ahead to be ill. */
export const leaveDays = (about: string) => ({ ...someDays(about), orOver: ILLNESS })
/** Those that somebody asks for */
export const daysWanted = (about: string) => ({ ...leaveDays(about), isWanted: true as const })
const ILLNESS = /(?<![\p{L}\p{M}])(?:sick|ill|unwell|medical|fever|jw?or|[ao]sh?ustho|অসুস্থ|সিক|জ্বর)/iu

/** Nor does whoever enters it for others plan that somebody is missing without pay. */
export const leaveDaysOfOthers = (about: string) => ({ ...someDays(about), orOver: ILLNESS_OR_ABSENCE })
const ILLNESS_OR_ABSENCE = new RegExp(
  `${ILLNESS.source}|unpaid|without pay|বেতন ছাড়া|বিনা বেতন`.normalize('NFKC'),
  'iu',
)

/**
 * "Put Sumi on casual leave from 15 to 18 November", in February: it may be entered late or planned ahead, and it needs nobody's yes
 * but theirs.
 */
export function checkYear(
  { today }: Work,
  { again, from, to }: Named['when'] & { again?: string },
  words: (string | undefined)[],
) {
  if (again !== 'year' || to >= addDays(today, -31) || ILLNESS_OR_ABSENCE.test(words.join(' '))) return
  const years = [[from, to], [from, to].map(yearLater)]
  throw new Unclear('when', {
    question: 'Which days do you mean?',
    options: years.map(days => ({ label: [...new Set(days)].map(periodText).join(' to ') })),
  })
}

/** What people add to the days off that they name. */
export const HOW_MUCH = {
  half: oneOf('for half a day off: which half', HALVES),
  count: someForm('how many days off, where they say that, such as "3 days"', SO_MANY_DAYS),
  part: someForm('for half a day off: when it is, such as "afternoon"', PART_OF_DAY),
}

/** What a sentence says of that, where a skill reads the rest of it by its form. */
export const howMuchIn = (text: string) =>
  Object.fromEntries(
    Object.entries<Slot>(HOW_MUCH).flatMap(([name, { form }]) => {
      const said = form?.exec(text)?.[0]
      return said ? [[name, said]] : []
    }),
  )

/** Whoever names a whole month hasn't said which of its days. */
const MOST_IN_A_ROW = 27

interface Named extends ValuesOf<typeof HOW_MUCH> {
  when: { from: string; to: string; label: string; isOpen?: true }
  reason?: string
  /** "your", "Sumi's" */
  whose: string
}

/** The days that were named for leave; asks where they are open. */
export function daysNamed(
  { today }: Work,
  { when, half: said, count: counted, part, reason = '', whose }: Named,
) {
  const count = countIn(counted)
  // nobody takes leave for the days of "this week" that are over
  const isNow = when.label.startsWith('this ') && when.from < today && today <= when.to
  const start = isNow ? today : when.from
  const length = daysBetween(start, when.to) + 1
  // "I need Sunday afternoon off"
  const isOfPart = part && !said && !count && length === 1 && !reason.includes(part)
  const half = part && (said === 'either' || isOfPart) ? (MORNING.test(part) ? 'first' : 'second') : said
  if (half === 'either')
    throw new Unclear('half', {
      question: 'Which half of the day?',
      options: [{ label: 'First half, in the morning' }, { label: 'Second half, in the afternoon' }],
    })
  // "3 days next week", "leave in February", "sick last week"
  const most = /^(?:in the )?last /.test(when.label) ? 0 : count || MOST_IN_A_ROW
  if (/^(?:in|this|next|last) /.test(when.label) && (length > most || (isMonth(when) && !count)))
    throw new Unclear(
      'when',
      { question: `Which ${count ? daysText(count) : 'days'} ${when.label}?`, options: [] },
      / week$/.test(when.label)
        ? when.label
        : isMonth(when)
          ? `in ${monthYear(when.from)}`
          : most
            ? ''
            : 'last',
    )
  if (when.isOpen && !count && !half)
    throw new Unclear(
      'when',
      {
        question: `Until when is ${whose} leave from ${rangeWithYear(start, start, today)}?`,
        options: [{ label: 'Only that day' }],
      },
      `from ${start} until`,
    )
  return { start, end: when.to, half: half ?? ('none' as const) }
}

const isMonth = ({ from, to }: Named['when']) => from === monthStart(from) && to === monthEnd(from)

type Wish = ArgsOf<'time.leave.preview'>[0]

/** The last of so many days off, where that was said; asks where it doesn't agree with the days. */
export async function lastDay(work: Work, wish: Wish, counted: string | undefined, isCorrected = false) {
  const count = countIn(counted)
  const { start, end, half } = wish
  if (!count || half !== 'none') return end
  if (isLess(counted)) return withoutLast(work, wish, count)
  // "from 17 to 19 January", "no, 2 days"
  // one day on a closed day takes none, and not the next
  if (count === 1 && start === end) return end
  // "no, 2 days, tomorrow and Friday", though the company is closed on Friday
  if (start !== end && daysBetween(start, end) + 1 === count) return end
  if (isCorrected || start === end || counted?.includes(FROM_THERE)) return lastOf(work, wish, count)
  const { days } = await work.ask('time.leave.preview', wish)
  if (days === count) return end
  throw new Unclear('count', {
    question: `You said ${daysText(count)}, and ${rangeWithYear(start, end, work.today)} takes ${daysText(days)} of leave. Which do you mean?`,
    options: [
      { label: `${daysText(count)}${FROM_THERE}${rangeWithYear(start, start, work.today)}` },
      { label: `${daysText(days)}, until ${rangeWithYear(end, end, work.today)}` },
    ],
  })
}

const FROM_THERE = ' from '

async function withoutLast(work: Work, wish: Wish, fewer: number) {
  const { days } = await work.ask('time.leave.preview', wish)
  if (days > fewer) return lastOf(work, wish, days - fewer)
  const whole = `It takes only ${daysText(days)} of leave. How many do you want?`
  throw new Unclear('count', { question: whole, options: [] })
}

/** "His wedding is on the 5th, I need 2 days": as many working days from there on */
export async function lastOf(work: Work, wish: Wish, count: number) {
  for (let more = count - 1; more < 2 * count + MOST_CLOSED; more++) {
    const end = addDays(wish.start, more)
    if ((await work.ask('time.leave.preview', { ...wish, end })).days >= count) return end
  }
  return wish.end
}

/** Of closed days in a row, such as those of Eid */
const MOST_CLOSED = 10

/** As a card tells it: "31 Dec – 3 Jan", "Thu 31 Dec, second half" */
export const daysOnCard = ({ today }: Work, { start, end, half }: Pick<Wish, 'start' | 'end' | 'half'>) =>
  [rangeWithYear(start, end, today), half !== 'none' && `${half} half`].filter(Boolean).join(', ')
