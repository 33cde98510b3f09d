/*
 * Finds the days, weeks, months and years that a text names and turns each into a first and last
 * day, a label and its place in the text. `daysIn` tries RULES from top to bottom, and words that
 * one rule has matched are closed to those below it. What is found is then put in the order of the
 * text, joined where “to” or the like stands between, and stretched where a number of days stands
 * before it. Names without a year or week are settled by the clock: by its tense where it has one,
 * otherwise by a default for weekdays and by nearness for dates and months.
 */
import { latinDigits } from '../../../model/bangla-digits'
import {
  addDays,
  dayRangeText,
  daysBetween,
  fiscalYearLabel,
  fiscalYearOf,
  isDay,
  MONTH_ABBR,
  MONTH_NAMES,
  monthEnd,
  monthStart,
  monthYear,
  periodText,
  sameDayIn,
  shortDay,
  WEEKDAY_ABBR,
  WEEKDAY_NAMES,
  weekdayOf,
} from '../../../model/dates'
import { type Period, periodOf } from '../../../model/periods'
import { plural } from '../../../model/words'

/** Days that a text names, and where in it. */
export interface NamedDays extends Period {
  /** as it follows "Nobody is on leave" */
  label: string
  at: number
  end: number
  /** what is meant where a single day is asked for */
  day?: string
  /** the same name comes again: next week, or next year */
  again?: 'week' | 'year'
}

/**
 * Days are strings like “2025-03-05”, which is why < and >= can compare them as dates throughout.
 */
export interface Clock {
  today: string
  /** the first day of the company's week around a day */
  weekStart(day: string): string
  /** whether the company works */
  isOpen(day: string): boolean
  /** where "Friday" or "25 December" lies; without it whichever is nearer */
  tense?: 'past' | 'coming' | undefined
}

/**
 * What a rule returns: it sees only its captured words, so `daysIn` adds the place.
 */
type Named = Omit<NamedDays, 'at' | 'end'>

/** All days that a text names, in English, in Bangla, or in Bangla with Latin letters. */
export function daysIn(text: string, clock: Clock): NamedDays[] {
  const typed = latinDigits(text)
  const found: NamedDays[] = []
  // Kept apart from `found`, because words that turn out to name no real day must still be closed
  // to later rules.
  const taken: Pick<NamedDays, 'at' | 'end'>[] = []
  for (const { phrase, read } of RULES)
    for (const match of typed.matchAll(phrase)) {
      const { index: at } = match
      const end = at + match[0].length
      // Any overlap is enough: once “day after tomorrow” is taken, the rule for “tomorrow” can't
      // find its word in there again.
      if (taken.some(other => at < other.end && other.at < end)) continue
      // "31 February" is no day, and not the whole of February either
      taken.push({ at, end })
      // The captured groups go to `read` in order, without the whole match. Another capturing
      // group in a shared piece such as MONTH or WEEKDAY would shift what each rule using it
      // receives.
      const named = read(clock, match.slice(1))
      // Both ends are checked, since a range may begin on a day that doesn't exist: “31 to 5
      // March” would begin on 31 February, and is dropped.
      if (named && isDay(named.from) && isDay(named.to)) found.push({ ...named, at, end })
    }
  // `found` is in the order of the rules until it is sorted, and `joined` compares neighbours in
  // the text. Leading words such as “from” are added to the place only at the end, because
  // `withCount` has to find “from” still in front of the day.
  return joined(
    typed,
    found.sort((one, other) => one.at - other.at),
    clock,
  ).map(one => ({ ...one, at: one.at - (LEADS_TO.exec(typed.slice(0, one.at))?.[0].length ?? 0) }))
}

/** "on 25 December", "by Friday": it belongs to the day. */
const LEADS_TO = /(?<![\p{L}\p{M}\p{N}])(?:in|on|for|from|between|during|since|of|by)\s+(?:the\s+)?$/iu

/** "Monday to Wednesday" is one period, as is "3 days from Monday". */
function joined(text: string, found: NamedDays[], clock: Clock) {
  const all: NamedDays[] = []
  for (const next of found) {
    const last = all.at(-1)
    // Nothing but the joining word may stand between the two. “Monday and Wednesday” stay two
    // days, as “and” alone is not in UNTIL.
    if (last && UNTIL.test(text.slice(last.end, next.at))) {
      const to = comingAfter(next, last.from)
      all[all.length - 1] = {
        from: last.from,
        to,
        label: rangeLabel(last.from, to),
        at: last.at,
        end: next.end,
      }
    } else all.push(next)
  }
  // Only single days are stretched by a count before them; a period that already has two ends
  // stays as it is.
  return all.map(one => (one.from === one.to ? withCount(text, one, clock) : one))
}

const UNTIL = /^\s*(?:to|till|until|through|upto|up to|and until|-|–|—|theke|থেকে)\s*$/i

/**
 * Moves the end of a range behind its beginning where its name comes again. If “Thursday” is the
 * 5th and “Monday” was read as the 2nd, the gap of 3 days is rounded up to one week, and the range
 * ends on the 9th. A day that is fixed, such as one with its year, has no `again` and stays.
 */
function comingAfter({ to, again }: NamedDays, from: string) {
  if (to >= from || !again) return to
  if (again === 'year') return sameDayIn(String(Number(to.slice(0, 4)) + 1), to)
  return addDays(to, Math.ceil(daysBetween(to, from) / 7) * 7)
}

/** "2 days from Thursday": those on which the company works. */
function withCount(text: string, one: NamedDays, { isOpen }: Clock): NamedDays {
  const before = /(\d{1,2})\s*days?\b[^.?!\d]{0,20}\b(?:from|starting|beginning)(?: on)?\s*$/i.exec(
    text.slice(0, one.at),
  )
  // Without a number before it the count is 1, and the day is returned unchanged.
  const count = Number(before?.[1] ?? 1)
  if (!before || count < 2) return one
  let to = one.from
  // The first day counts as one, whether or not the company works then. “3 days from Thursday”
  // with Friday closed goes on to Saturday and Sunday. The limit of 200 tries ends the loop where
  // `isOpen` is never true.
  for (let left = count - 1, tries = 0; left > 0 && tries < 200; tries++) {
    to = addDays(to, 1)
    if (isOpen(to)) left--
  }
  // The place moves back to the number, so that “3 days from Thursday” is one stretch of the text.
  return { ...one, to, at: before.index, label: rangeLabel(one.from, to) }
}

const rangeLabel = (from: string, to: string) => `from ${dayRangeText(from, to).replace(' – ', ' to ')}`

const oneDay = (day: string, label = `on ${shortDay(day, true)}`): Named => ({ from: day, to: day, label })

/** What stands as words of its own. */
const words = (phrase: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}\\p{N}])(?:${phrase.normalize('NFKC')})(?![\\p{L}\\p{M}\\p{N}])`, 'giu')

/**
 * A letter such as য় can be written as one character or as two. NFKC gives these names the same
 * form as the patterns that `words` builds.
 */
const MONTHS_IN_BANGLA = 'জানুয়ারি ফেব্রুয়ারি মার্চ এপ্রিল মে জুন জুলাই আগস্ট সেপ্টেম্বর অক্টোবর নভেম্বর ডিসেম্বর'
  .normalize('NFKC')
  .split(' ')
/**
 * Has to keep the same order as WEEKDAYS_AS_HEARD and WEEKDAY_NAMES: a place found in any of the
 * three is compared with `weekdayOf`.
 */
const WEEKDAYS_IN_BANGLA = 'রবি সোম মঙ্গল বুধ বৃহস্পতি শুক্র শনি'.split(' ')
/** The same in Latin letters, as they are spelled. */
const WEEKDAYS_AS_HEARD = ['robi', 'sh?om', 'mongol', 'budh', 'bri[a-z]+', 'sh?ukk?ro', 'sh?oni']

/**
 * “January” becomes `Jan(?:uary)?`, which takes the short and the full name but nothing between.
 * For a name of three letters the rest is `(?!)`, which never matches, so the name stands alone.
 */
const monthName = (name: string) => `${name.slice(0, 3)}(?:${name.slice(3) || '(?!)'})?`
const MAY = MONTH_NAMES.indexOf('May')
const IN = '(?:e|er|ে|ের|র|এ|এর|তে)?'
/**
 * Months that may be named without a day or a year beside them. May is left out in both scripts
 * and has stricter rules of its own.
 */
const UNMISTAKABLE = [
  ...MONTH_NAMES.filter(name => name !== 'May').map(monthName),
  'sept',
  ...MONTHS_IN_BANGLA.filter((_, month) => month !== MAY),
].join('|')
/**
 * Stands only beside the number of a day, where “may” can be let in too. The ending stays outside
 * the group, so that the name is captured without it.
 */
const MONTH = `(${UNMISTAKABLE}|may|মে)${IN}`
/**
 * Bangla names count only with “bar” or “বার” behind them, in either script, and that part is
 * captured along with the name.
 */
const WEEKDAY = `(sun|mon|tues?|wed|thur?s?|fri|sat|${WEEKDAY_NAMES.join('|')}|(?:${[...WEEKDAYS_AS_HEARD, ...WEEKDAYS_IN_BANGLA].join('|')})(?:bar|বার))${IN}`
/** Says nothing more than the date after it. */
const ON_WEEKDAY = `(?:(?:${WEEKDAY_ABBR.join('|')})[a-z]*,? )?`
const DATE = '(\\d{1,2})(?:st|nd|rd|th)?(?: of)?'
const YEAR = '((?:19|20)\\d\\d)'
/**
 * This list and the two below serve twice: as part of a pattern, and split at “|” by `isOneOf`.
 * They must stay plain words, because a “?” or a bracket would match in the pattern but not in the
 * comparison.
 */
const THIS = 'this|current|ei|এই|চলতি'
const NEXT = 'next|coming|upcoming|following|agami|আগামী|সামনের'
const LAST = 'last|previous|past|goto|gato|গত'
const WHICH = `(${THIS}|${NEXT}|${LAST})`
const WEEK = `(?:week|wk|shoptaho?|soptaho?|saptaho?|সপ্তাহ)${IN}`
const MONTH_WORD = `(?:month|mash|mas|মাস)${IN}`
/**
 * Every word added here needs its number in NUMBER_WORDS as well, or `sizeOf` would reckon with
 * NaN.
 */
const COUNT = '(\\d{1,3}|a|one|two|three|four|five|six|ten)'
const NUMBER_WORDS: Record<string, number> = {
  a: 1,
  one: 1,
  two: 2,
  three: 3,
  four: 4,
  five: 5,
  six: 6,
  ten: 10,
}
const UNIT = '(day|din|দিন|week|month)(?:s|er|ের|ে)?'

const isOneOf = (typed: string | undefined, these: string) =>
  these.split('|').includes((typed ?? '').toLowerCase())
/** Minus one for last, 0 for this, 1 for next. */
const offsetOf = (which: string | undefined) => (isOneOf(which, NEXT) ? 1 : isOneOf(which, LAST) ? -1 : 0)
/**
 * The offsets -1, 0 and 1 become the places 0, 1 and 2. Whatever the language of the text, the
 * label gets the English word.
 */
const whichWord = (which: string | undefined) => ['last', 'this', 'next'][offsetOf(which) + 1]

/**
 * `found` holds the captured groups in order, undefined for those that took no part. Where `read`
 * returns undefined, no day is named, yet the words stay taken.
 */
interface Rule {
  phrase: RegExp
  read(clock: Clock, found: (string | undefined)[]): Named | undefined
}

/** Earlier ones take their words from the later. */
const RULES: Rule[] = [
  {
    phrase: words('(\\d{4}-\\d\\d-\\d\\d)'),
    read: (_, [day = '']) => (isDay(day) ? oneDay(day, `on ${periodText(day)}`) : undefined),
  },
  { phrase: words('(\\d{4}-(?:0[1-9]|1[0-2]))'), read: (_, [month]) => monthOf(`${month}-01`) },
  {
    phrase: words('(\\d{1,2})[/.](\\d{1,2})[/.](\\d{4}|\\d\\d)'),
    // The day comes before the month, so “3/4/25” is 3 April 2025: `padStart` puts “20” before a
    // year of two digits. `written` counts months from 0, hence the minus one.
    read: (_, [day, month, year = '']) => written(year.padStart(4, '20'), Number(month) - 1, day),
  },
  {
    phrase: words('(\\d{1,2})/(\\d{1,2})'),
    read: (clock, [day, month]) => yearly(clock, Number(month) - 1, day),
  },
  {
    phrase: words(
      `(?:from )?${DATE}\\s*(?:to|till|until|-|–|থেকে|and)\\s*${DATE}\\s*${MONTH}(?:,? ${YEAR})?`,
    ),
    read(clock, [first, last, month, year]) {
      // The last day is settled first, since the month and perhaps the year stand with it; the
      // first day is then reckoned back from there.
      const to = dated(clock, last, month, year)?.to
      if (!to) return undefined
      // "28 to 3 January" begins in December
      const begins = monthStart(to, Number(first) > Number(last) ? -1 : 0)
      // Keeps “2025-12-” of the month's first day and puts the number behind it: “28 to 3 January”
      // in 2026 begins on 2025-12-28.
      const from = `${begins.slice(0, 8)}${first?.padStart(2, '0')}`
      return { from, to, label: rangeLabel(from, to) }
    },
  },
  {
    phrase: words(`${ON_WEEKDAY}${DATE}\\s*${MONTH}(?:,? ${YEAR})?`),
    read: (clock, [day, month, year]) => dated(clock, day, month, year),
  },
  {
    phrase: words(`${ON_WEEKDAY}${MONTH} ${DATE}(?:,? ${YEAR})?`),
    read: (clock, [month, day, year]) => dated(clock, day, month, year),
  },
  {
    phrase: words('day after tomorrow|porshu|porsu|পরশু'),
    read: ({ today }) => oneDay(addDays(today, 2), 'the day after tomorrow'),
  },
  {
    phrase: words('day before yesterday'),
    read: ({ today }) => oneDay(addDays(today, -2), 'the day before yesterday'),
  },
  {
    phrase: words("yesterday(?:'?s)?|yday|goto ?kal(?:ke)?|gato ?kal(?:ke)?|গত ?কাল(?:কে)?"),
    read: ({ today }) => oneDay(addDays(today, -1), 'yesterday'),
  },
  {
    phrase: words(
      "tomorrow(?:'?s)?|tomm?orr?ow|tomorow|tomoro|tmrw|tmr|tmrow|2moro|agami ?kal(?:ke)?|আগামী ?কাল(?:কে)?",
    ),
    read: ({ today }) => oneDay(addDays(today, 1), 'tomorrow'),
  },
  {
    // the same word for the day before and the day after
    phrase: words('kal(?:ke)?|কাল(?:কে)?'),
    read: ({ today, tense }) =>
      tense === 'past' ? oneDay(addDays(today, -1), 'yesterday') : oneDay(addDays(today, 1), 'tomorrow'),
  },
  {
    phrase: words("today(?:'?s)?|tonight|tdy|2day|aa?j(?:ke)?|আজ(?:কে|কের)?"),
    read: ({ today }) => oneDay(today, 'today'),
  },
  {
    phrase: words(`(?:(?:with)?in )?(?:the )?(${NEXT}) ${COUNT} ${UNIT}`),
    read: ({ today }, [, count, unit]) => ahead(today, count, unit),
  },
  {
    phrase: words(`(?:(?:with)?in|over) (?:the )?${COUNT} ${UNIT}`),
    read: ({ today }, [count, unit]) => ahead(today, count, unit),
  },
  {
    phrase: words(`(?:in |over |during )?(?:the )?(${LAST}) ${COUNT} ${UNIT}`),
    read({ today }, [, count, unit]) {
      const size = sizeOf(count, unit)
      // Today is included, so “last 2 weeks” on 15 March runs from 1 to 15 March.
      return { from: addDays(today, -size.days), to: today, label: `in the last ${size.text}` }
    },
  },
  {
    phrase: words(`${COUNT} ${UNIT} ago`),
    read: ({ today }, [count, unit]) => oneDay(addDays(today, -sizeOf(count, unit).days)),
  },
  {
    phrase: words(`(?:the )?(?:rest|end) of (?:the|this) (week|month|year)|(eom|month[- ]end)`),
    read({ today, weekStart }, [unit]) {
      // For “eom” and “month end” the group is empty, and like “month” they fall through to the
      // end of the month.
      const to =
        unit === 'week'
          ? addDays(weekStart(today), 6)
          : unit === 'year'
            ? `${today.slice(0, 4)}-12-31`
            : monthEnd(today)
      // The label and the period begin today, but whoever needs a single day, as for a due date,
      // gets the last one.
      return { from: today, to, label: `until ${shortDay(to, true)}`, day: to }
    },
  },
  {
    phrase: words(`(?:the )?${WHICH} ${WEEK}`),
    read({ today, weekStart }, [which]) {
      // The start of this week is moved by whole weeks, and `weekStart` is then asked again for
      // the week in which that day lies.
      const from = weekStart(addDays(weekStart(today), 7 * offsetOf(which)))
      return { from, to: addDays(from, 6), label: `${whichWord(which)} week` }
    },
  },
  {
    phrase: words(`(?:the )?${WHICH} ${MONTH_WORD}`),
    // The label comes after the spread so that “last month” replaces the “in …” of `monthOf`.
    read: ({ today }, [which]) => ({
      ...monthOf(monthStart(today, offsetOf(which))),
      label: `${whichWord(which)} month`,
    }),
  },
  {
    phrase: words(`(?:the )?${WHICH} quarter`),
    // Three months back or ahead always lies in the neighbouring quarter, whichever month of its
    // quarter today is in.
    read: ({ today }, [which]) => ({
      ...periodOf(monthStart(today, 3 * offsetOf(which)), 3),
      label: `${whichWord(which)} quarter`,
    }),
  },
  {
    phrase: words(`(?:the )?${WHICH} (?:fiscal|financial|tax|income) year`),
    read({ today }, [which]) {
      const year = fiscalYearOf(today) + offsetOf(which)
      // A fiscal year runs from July to June and is counted here by the year in which it begins:
      // 2024 ends on 2025-06-30.
      return { from: `${year}-07-01`, to: `${year + 1}-06-30`, label: `in ${fiscalYearLabel(year)}` }
    },
  },
  {
    phrase: words(`(?:the )?${WHICH} (?:year|bochor|বছর)${IN}`),
    read({ today }, [which]) {
      const year = Number(today.slice(0, 4)) + offsetOf(which)
      return { ...yearOf(year), label: `${whichWord(which)} year` }
    },
  },
  {
    phrase: words(`(?:on |by )?(?:${WHICH} )?${WEEKDAY}`),
    read: (clock, [which, name = '']) => weekday(clock, which, name),
  },
  {
    phrase: words(`(?:in |during |for |of |since )?(?:${WHICH} )?(${UNMISTAKABLE})${IN}(?:,? ${YEAR})?`),
    read: (clock, [which, name, year]) => month(clock, name, year, which),
  },
  {
    // "who may see this" names no month
    phrase: words(`(?:in|during|for|of|since|${WHICH}) (may|মে)(?:,? ${YEAR})?`),
    read: (clock, [which, name, year]) => month(clock, name, year, which),
  },
  { phrase: words(`(may|মে),? ${YEAR}`), read: (clock, [name, year]) => month(clock, name, year) },
  { phrase: words(`(?:in|during|for|of|since) ${YEAR}`), read: (_, [year]) => yearOf(Number(year)) },
]

const yearOf = (year: number): Named => ({ from: `${year}-01-01`, to: `${year}-12-31`, label: `in ${year}` })

const monthOf = (day: string): Named => ({
  from: monthStart(day),
  to: monthEnd(day),
  label: `in ${monthYear(day)}`,
})

/**
 * Gives the length in days and in words: “two weeks” is 14 days and “2 weeks”. A month counts as
 * 30 days, whatever the calendar says, and each unit that is neither week nor month counts as
 * days.
 */
function sizeOf(count = '', unit = 'day') {
  const many = NUMBER_WORDS[count.toLowerCase()] ?? Number(count)
  const [name, days] = /^(week|month)/i.test(unit)
    ? [unit.toLowerCase(), unit.toLowerCase() === 'week' ? 7 : 30]
    : ['day', 1]
  return { days: many * days, text: plural(many, name) }
}

/**
 * The period begins today, while `day` is its end: “in 3 days” can mean all the days until then,
 * or that one day.
 */
function ahead(today: string, count?: string, unit?: string): Named {
  const { days, text } = sizeOf(count, unit)
  const to = addDays(today, days)
  return { from: today, to, label: `in the next ${text}`, day: to }
}

function weekday({ today, weekStart, tense }: Clock, which: string | undefined, name: string) {
  // Names in Latin letters that end in “bar” are matched by sound, as their spelling varies; the
  // others by their first three letters.
  const place = /bar$/i.test(name)
    ? WEEKDAYS_AS_HEARD.findIndex(heard => new RegExp(`^${heard}`, 'i').test(name))
    : placeIn(name, WEEKDAY_NAMES, WEEKDAYS_IN_BANGLA)
  // From 0 to 6 days ahead, so today counts: on a Wednesday “Wednesday” is today, and “Sunday” is
  // 4 days away.
  const upcoming = addDays(today, (place - weekdayOf(today) + 7) % 7)
  // A word such as “last” or “this” outweighs the tense. Without either, the weekday is the
  // upcoming one.
  const offset = which ? offsetOf(which) : tense === 'past' ? -1 : 0
  // Always 1 to 7 days back. On a Friday, “last Friday” is a week ago and not today.
  if (offset < 0) return oneDay(addDays(upcoming, -7))
  if (!offset || /^(coming|upcoming)$/i.test(which ?? ''))
    return { ...oneDay(upcoming), again: 'week' as const }
  // "next Friday" is the one of next week
  const first = addDays(weekStart(today), 7)
  // With weeks that begin on Saturday, “next Friday” said on Wednesday the 5th is the 14th: next
  // week starts on the 8th, and its Friday is 6 days later. The Friday in two days is “this” or
  // “coming”.
  return oneDay(addDays(first, (place - weekdayOf(first) + 7) % 7))
}

function dated(clock: Clock, day?: string, name = '', year?: string) {
  const place = placeIn(name, MONTH_ABBR, MONTHS_IN_BANGLA)
  return year ? written(year, place, day) : yearly(clock, place, day)
}

/**
 * Takes months from 0 and gives undefined for a date that doesn't exist, which callers have to
 * expect.
 */
function written(year: string, month: number, day = '') {
  const date = `${year}-${String(month + 1).padStart(2, '0')}-${day.padStart(2, '0')}`
  return isDay(date) ? oneDay(date, `on ${periodText(date)}`) : undefined
}

/** A day or month without its year. */
function yearly(clock: Clock, month: number, day?: string): Named | undefined {
  // Years without such a day fall out, so of “29 February” only leap years are left to choose
  // from.
  const days = yearsAround(clock).flatMap(year => written(year, month, day) ?? [])
  const named = meant(days, clock)
  return named && { ...named, again: 'year' }
}

function month(clock: Clock, name = '', year?: string, which?: string): Named | undefined {
  const number = String(placeIn(name, MONTH_ABBR, MONTHS_IN_BANGLA) + 1).padStart(2, '0')
  if (year) return monthOf(`${year}-${number}-01`)
  const { today } = clock
  const months = yearsAround(clock)
    .map(each => monthOf(`${each}-${number}-01`))
    // neither "last December" nor "next December" is the one that goes on now
    .filter(({ from, to }) => !which || !offsetOf(which) || to < today || from > today)
  // Offset 0 gives undefined, 1 “coming”, and -1 the last entry, “past”. With “this” the tense of
  // the clock is therefore set aside, and the nearest month is taken.
  const tense = which ? ([undefined, 'coming', 'past'] as const).at(offsetOf(which)) : clock.tense
  const named = meant(months, { ...clock, tense })
  return named && { ...named, again: 'year' }
}

/**
 * Last year, this year and next year, in this order: `meant` relies on it when it takes the first
 * or the last that fits.
 */
const yearsAround = ({ today }: Clock) => [-1, 0, 1].map(more => String(Number(today.slice(0, 4)) + more))

function meant(days: Named[], { today, tense }: Clock) {
  // Compares the end, so that a month which has already begun still counts as coming; for the
  // past, below, it is the beginning that counts.
  if (tense === 'coming') return days.find(({ to }) => to >= today)
  if (tense === 'past') return days.findLast(({ from }) => from <= today)
  // Zero while today lies within the period, otherwise the days to its nearer end. On 10 January,
  // “25 December” is 16 days back but 349 ahead, so last year's is taken.
  const distance = ({ from, to }: Named) =>
    from > today ? daysBetween(today, from) : Math.max(0, daysBetween(to, today))
  return days.toSorted((one, other) => distance(one) - distance(other))[0]
}

/** Which of a list of names a word begins like, in whatever script. */
function placeIn(typed: string, ...lists: readonly (readonly string[])[]) {
  const name = typed.toLowerCase()
  for (const list of lists) {
    // Three letters are enough to tell the names within a list apart, and they let “sept” find
    // “Sep”. The place is that within its own list, so all lists passed together must have the
    // same order.
    const place = list.findIndex(each => name.startsWith(each.toLowerCase().slice(0, 3)))
    if (place >= 0) return place
  }
  return -1
}
