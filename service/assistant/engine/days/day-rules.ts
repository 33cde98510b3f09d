import {
  addDays,
  daysBetween,
  fiscalYearLabel,
  fiscalYearOf,
  isDay,
  monthEnd,
  monthStart,
  monthsAfter,
  periodText,
  sameDayIn,
  shortDay,
  weekdayOf,
} from '../../../../model/dates'
import { anyOf, SHORT_UNITS, UNITS } from '../../../../model/number-words'
import { lastMonths, type Period, periodOf } from '../../../../model/periods'
import { plural } from '../../../../model/words'
import {
  AND,
  COUNT,
  countOf,
  DATE,
  IN,
  IN_YEAR,
  LAST,
  LONG_UNIT,
  MONTH,
  monthCalled,
  NEXT,
  NO_DATE,
  NTH,
  NTH_WEEK,
  OF_YEAR,
  ON_WEEKDAY,
  OR_ELSE,
  offsetOf,
  placeOf,
  THIS,
  UNIT,
  UNMISTAKABLE_MONTH,
  WEEKDAY,
  WHICH,
  weekdayCalled,
  words,
  YEAR,
  YEAR_FROM_NOW,
  yearSaid,
} from './day-words'
import { type Clock, daysFrom, monthOf, type Named, oneDay, yearOf } from './named-days'

interface Rule {
  phrase: RegExp
  /** whether it names days at all, where its words alone don't tell */
  isMeant?(clock: Clock, found: (string | undefined)[]): boolean
  /** nothing for what looks like days, but names none */
  read(clock: Clock, found: (string | undefined)[]): Named | undefined
}

const FINANCIAL_YEAR = `(?:fy|(?:fiscal|financial|tax|income) year|ortho ?bochor${IN}|অর্থ ?বছর${IN})`

/** "And the 14th?", "no, the 5th" */
const ALONE = '(?<=^(?:(?:and|no|not|sorry),? )?)(?:the )?'

/** "Make it the 17th", "… instead of the 16th"; "I want the 2nd" may be one of a list */
const INSTEAD =
  '(?<=(?:make it|need|want|take|instead of|not) )(?:the )?([6-9]|[12]\\d|3[01])(?:st|nd|rd|th)(?=[^\\p{L}\\p{N}]*$|[,.;!?]| (?:instead|please|pls|for|as|because|and|not|off|too)(?!\\p{L}))'

/** "Anyone on leave 27th?", "what's on my list for the 10th"; a lower one may be that of a list */
const AT_END =
  '(?<=(?:leave|off|absent|late|working|meetings?|calls?|interviews?|due|for) )(?:the )?([6-9]|[12]\\d|3[01])(?:st|nd|rd|th)(?=[^\\p{L}\\p{N}]*$)'

const OF_AMOUNT = `,\\d{2,3}(?!\\d)|\\s*(?:${anyOf(UNITS, SHORT_UNITS)})(?![\\p{L}\\p{M}])`

const WITH_WEEKDAY = `(?:(?:on|by) )?(?:${WHICH} )?${WEEKDAY},? ?(?:the )?`
/** What makes a number a day of the month: "Sunday 1st shift" has none. */
const NTH_DAY =
  '(?:(?:st|nd|rd|th)(?! (?:floor|line|gate|row|shift|half|batch|lot|class|round|week|hour|time))| ?(?:tarikh(?:er?)?|তারিখ(?:ের?)?))'
/** "Compared to 2025", "2026 vs 2025", "compare 2026 with 2025": held against another time, and no amount */
const BESIDE_YEAR = `(?<=(?:compared? (?:to|with|against)|20\\d\\d (?:vs\\.?|versus|than|with|to|and)) )|(?<=compare )(?=20\\d\\d (?:vs|versus|with|to|and) 20)`

/** "October mashe", অক্টোবর মাসের */
const AS_MONTH = `(?: (?:month|mash?|মাস)${IN})`

/** "Last year's November", "last year in November" */
const BEHIND_YEAR = "(?:'?s)?,? (?:(?:in|on|of) )?(?:the )?"

/** "This time last year" */
const SAME_MONTH = `(?:the )?((?:this|same|that|ei|oi|এই|ওই|একই) (?:month|time|mash?|sh?omoy|মাস|সময়)${IN})`

const DAY_OF_MONTH = `(?:${DATE}\\s*${MONTH}|${MONTH} ${DATE})`

const dates: Rule[] = [
  {
    phrase: words(`(?:between|from) ${YEAR} (?:and|to|till|until) ${YEAR}`),
    read: (_, [first = '', last = '']) =>
      first < last
        ? { from: `${first}-01-01`, to: `${last}-12-31`, label: `from ${first} to ${last}` }
        : undefined,
  },
  {
    phrase: words(`${YEAR_FROM_NOW}${BEHIND_YEAR}${DATE}\\s*${MONTH}`),
    read: (clock, [year, day, name]) => dated(clock, day, name, year),
  },
  {
    // a quarter of the income year, as returns have it: without its year the last one that began
    phrase: words(
      `(?:in |of |for )?(?:the )?(?:q([1-4])|(?!last|sh?esh|শেষ)${NTH} (?:quarter|কোয়ার্টার)${IN}(?! of (?!(?:fy )?\\d{4}[-–/])))(?: (?:of )?(?:fy )?(\\d{4})[-–/]\\d\\d)?`,
    ),
    read({ today }, [called, nth = '', year]) {
      const place = called ? Number(called) - 1 : placeOf(nth)
      const first = monthStart(`${year ?? fiscalYearOf(today)}-07-01`, 3 * place)
      const from = year || first <= today ? first : monthStart(first, -12)
      return { ...periodOf(from, 3), label: `in Q${place + 1} ${fiscalYearLabel(fiscalYearOf(from))}` }
    },
  },
  {
    phrase: words(`(?:in )?(?:the )?${FINANCIAL_YEAR} ?(\\d{4})(?:[-–/](?:\\d{4}|\\d\\d))?`),
    read: (_, [year]) => financialYear(Number(year)),
  },
  {
    // "2026-27"; "2026-12" is a month
    phrase: words(`(?:in )?(?:the )?(\\d{4})[-–/](?:20)?(1[3-9]|[2-9]\\d)(?: ${FINANCIAL_YEAR}|${IN_YEAR})?`),
    read: (_, [year, next]) =>
      Number(year) % 100 === Number(next) - 1 ? financialYear(Number(year)) : undefined,
  },
  {
    phrase: words('(\\d{4}-\\d\\d-\\d\\d)'),
    read: (_, [day = '']) => (isDay(day) ? oneDay(day, `on ${periodText(day)}`) : undefined),
  },
  { phrase: words('(\\d{4}-(?:0[1-9]|1[0-2]))'), read: (_, [month]) => monthOf(`${month}-01`) },
  {
    phrase: words(
      `(?:in )?(?:the )?${NTH_WEEK} (?:of|in) (?:the )?(?:${WHICH} month|${MONTH}(?:${OF_YEAR})?)`,
    ),
    read: (clock, [nth, which, name, year]) => weekOfMonth(clock, nth, { which, name, year }),
  },
  {
    phrase: words(`(?:${WHICH} (?:month|mash?|মাস)${IN}|${MONTH}${AS_MONTH}?) ${NTH_WEEK}`),
    read: (clock, [which, name, nth]) => weekOfMonth(clock, nth, { which, name }),
  },
  {
    phrase: words('(\\d{1,2})[/.](\\d{1,2})[/.](\\d{4}|\\d\\d)'),
    read: (_, [day, month, year = '']) => dateOf(year.padStart(4, '20'), Number(month) - 1, day),
  },
  {
    phrase: words('(\\d{1,2})/(\\d{1,2})'),
    read: (clock, [day, month]) => eachYear(clock, year => dateOf(year, Number(month) - 1, day)),
  },
  {
    phrase: words(
      `(?:from )?${ON_WEEKDAY}${DATE}\\s*(?:to|till|until|-|–|theke|থেকে|${AND})\\s*(?:the )?${DATE}\\s*${MONTH}(?:${OF_YEAR})?`,
    ),
    read(clock, [first = '', last, month, year]) {
      const to = dated(clock, last, month, year)?.to
      if (!to) return undefined
      // "28 to 3 January" begins in December
      const begins = monthStart(to, Number(first) > Number(last) ? -1 : 0)
      const days = daysFrom(`${begins.slice(0, 8)}${first.padStart(2, '0')}`, to)
      return year ? days : { ...days, again: 'year' }
    },
  },
  {
    // "the week of 23 January", "23 january r soptahe"; what is asked “about the week of …” goes by its first day
    phrase: words(
      `(?:in |during |for |on )?(?:the )?(?<!about (?:the )?)week (?:of|beginning|starting) (?:the )?${DAY_OF_MONTH}|${DAY_OF_MONTH}(?: ?(?:e?r|এর|ের|র))?(?: (?:tarikher|তারিখের))? (?:week|sh?[oa]pt[ao]h?o?|সপ্তাহ)${IN}`,
    ),
    read(clock, found) {
      const [day, name] = [/^\d/, /^\D/].map(form => found.find(said => said && form.test(said)))
      const { from } = dated(clock, day, name) ?? {}
      if (!from) return undefined
      const first = clock.weekStart(from)
      return daysFrom(first, addDays(first, 6))
    },
  },
  {
    phrase: words(`${ON_WEEKDAY}${DATE}\\s*${MONTH}(?:${OF_YEAR})?`),
    read: (clock, [day, month, year]) => dated(clock, day, month, year),
  },
  {
    phrase: words(`(?:from )?${MONTH} ${DATE}\\s*(?:to|till|until|-|–)\\s*${DATE}(?!\\s*(?:${MONTH}|[:/]))`),
    read(clock, [month, first, last]) {
      const [from, to] = [first, last].map(day => dated(clock, day, month)?.from ?? '') as [string, string]
      return from && from < to ? daysFrom(from, to) : undefined
    },
  },
  {
    phrase: words(`(?:on )?${MONTH} ${DATE}\\s*${AND}\\s*(?:the )?${DATE}(?!${NO_DATE})`),
    read(clock, [month, first, last]) {
      const day = dated(clock, first, month)
      return day && Number(last) === Number(first) + 1 ? daysFrom(day.from, addDays(day.from, 1)) : day
    },
  },
  {
    // "rent of November 12,000" names no 12th, nor does "মার্চে ৩ দিন"
    phrase: words(
      `${ON_WEEKDAY}${MONTH} ${DATE}(?!${OF_AMOUNT}| ?(?:days?|din|দিন)(?![\\p{L}\\p{M}]))(?:${OF_YEAR})?`,
    ),
    read: (clock, [month, day, year]) => dated(clock, day, month, year),
  },
  {
    // "Tuesday the 12th and 13th", "mongolbar 12 o 13 tarikh"
    phrase: words(
      `${WITH_WEEKDAY}(\\d{1,2})(?:st|nd|rd|th)?(?:,? ${AND} |(?: to |-|–| theke | থেকে ))(?:the )?(\\d{1,2})${NTH_DAY}`,
    ),
    read(clock, [, name = '', first, last]) {
      const { from = '' } = dayOfMonth(clock, first, weekdayCalled(name)) ?? {}
      const to = from && `${from.slice(0, 8)}${last?.padStart(2, '0')}`
      return from < to ? daysFrom(from, to) : undefined
    },
  },
  {
    // "Tuesday the 12th", "মঙ্গলবার ১২ তারিখ"
    phrase: words(`${WITH_WEEKDAY}(\\d{1,2})${NTH_DAY}`),
    read: (clock, [, name = '', day]) => dayOfMonth(clock, day, weekdayCalled(name)),
  },
  {
    // "the 12th, Tuesday", while "the 2nd Sunday" is one of a month
    phrase: words(`(?:(?:on|by) )?(?:the )?(?![1-5](?:st|nd|rd|th) )(\\d{1,2})${NTH_DAY},? ${WEEKDAY}`),
    read: (clock, [day, name = '']) => dayOfMonth(clock, day, weekdayCalled(name)),
  },
  {
    // "off on Tuesday 12", though "Tuesday 10" may be an hour
    phrase: words(
      `${WITH_WEEKDAY}(\\d{1,2})(?=[^\\p{L}\\p{N}]*$|,? (?:for|as|because|off|please|pls)(?!\\p{L})| (?:to|till|until|and|&) (?:on )?${WEEKDAY})`,
    ),
    isMeant: (clock, [, name = '', day]) =>
      Number(day) > 12 || weekdayOf(dayOfMonth(clock, day)?.from ?? '') === weekdayCalled(name),
    read: (clock, [, name = '', day]) => dayOfMonth(clock, day, weekdayCalled(name)),
  },
  {
    phrase: words(
      '(\\d{1,2}) ?(?:-|–|to|and|ar|r|o|আর|ও|theke|থেকে) ?(\\d{1,2}) ?(?:tarikh(?:er?)?|তারিখ(?:ের?)?)',
    ),
    read(clock, [first, last]) {
      const [from, to] = [first, last].map(day => dayOfMonth(clock, day)?.from ?? '') as [string, string]
      return from && from < to ? daysFrom(from, to) : undefined
    },
  },
  {
    // "Babul wants the 8th and 9th off", "is the 21st a holiday?"
    phrase: words(
      `(?:the )?(\\d{1,2})(?:st|nd|rd|th)(?:,? (?:and|to|till|until) (?:the )?(\\d{1,2})(?:st|nd|rd|th))?(?= (?:off|an? (?:\\p{L}+ )?(?:holiday|day))(?!\\p{L})| (?:open|closed|free)[^\\p{L}]*$)`,
    ),
    read(clock, [first, last]) {
      const day = dayOfMonth(clock, first)
      const to = day && last && `${day.from.slice(0, 8)}${last.padStart(2, '0')}`
      return day && to && day.from < to ? daysFrom(day.from, to) : day
    },
  },
  {
    phrase: words(
      `(\\d{1,2})(?:st|nd|rd|th)? ?(?:tarikh(?:er?)?|তারিখ(?:ের?)?)|(?:on |(?<=\\b(?:until|till|to|from|by|before|since) ))(?:the )?(\\d{1,2})(?:st|nd|rd|th)(?! (?:floor|line|gate|row))|${ALONE}(\\d{1,2})(?:st|nd|rd|th)(?=[^\\p{L}\\p{N}]*$)|${INSTEAD}|${AT_END}`,
    ),
    read: (clock, found) => dayOfMonth(clock, found.find(Boolean)),
  },
  {
    // a list of holidays is for all of it
    phrase: words(
      "(?:the )?(?:new year(?:'?s)?|notun bochor(?:er)?|নতুন বছর(?:ের)?)(?= (?:holidays?|chh?uti|ছুটি)(?: ?(?:r|er|র|ের))? (?:list|calendar|talika|তালিকা|লিস্ট|ক্যালেন্ডার))",
    ),
    read: clock => newYear(clock),
  },
  {
    phrase: words(
      "(?:on )?(?:the )?(?:new year'?s day|(?:first|1st) (?:day )?of the (?:new|next) year|(?:new year|notun bochor) ?(?:er|r) (?:prothom )?din|(?:নিউ ইয়ার|ইংরেজি নববর্ষ|নতুন বছর)(?:ের|র)? (?:প্রথম )?দিন|(?:new year(?:'?s)?|notun bochor(?:er)?|নতুন বছর(?:ের)?)(?= (?:holiday|chuti|ছুটি)))",
    ),
    read: clock => eachYear(clock, year => dateOf(year, 0, '1')),
  },
  {
    // one time, and not that month of now beside the whole of another year
    phrase: words(
      `(?<!(?:end|day|rest) (?:of )?)(?:in |during |for |of |since )?${MONTH}(?: e|${AS_MONTH})?${OF_YEAR}`,
    ),
    read: (clock, [name, year]) => month(clock, name, year),
  },
  {
    phrase: words(`${YEAR_FROM_NOW}${BEHIND_YEAR}${MONTH}${AS_MONTH}?`),
    read: (clock, [year, name]) => month(clock, name, year),
  },
  {
    phrase: words(
      `(?:in |during |for |of )?${SAME_MONTH}${OF_YEAR}|${YEAR_FROM_NOW}${BEHIND_YEAR}${SAME_MONTH}`,
    ),
    read({ today, beside }, [same, year, yearBefore, sameAfter]) {
      const { from } = (/^(?:same|that|oi|ওই|একই)/i.test(same ?? sameAfter ?? '') && beside) || {
        from: today,
      }
      return monthOf(`${yearSaid(today, year ?? yearBefore)}${from.slice(4, 7)}-01`)
    },
  },
]

/** As seen from today. */
const NEAR: [called: string, days: number, label: string][] = [
  ['(?:the )?day after tomorrow|agami ?p[ao]rsh?u|আগামী ?পরশু', 2, 'the day after tomorrow'],
  ['(?:day )?before yesterday|g[ao]to ?p[ao]rsh?u|গত ?পরশু', -2, 'the day before yesterday'],
  [
    "(?:yesterday|ye?s?t[a-z]{0,4}da?y|yday|yest)(?:'?s)?|last night|g[ao]to ?kal(?:ker?|er)?|গত ?কাল(?:কে|কের|ের)?",
    -1,
    'yesterday',
  ],
  [
    "tomorrow(?:'?s)?|(?:to?|2)m[mor]{0,6}w|tomoro|2moro|tmr|(?<!(?:tell|ask|call|to|with|for|from|and|mr\\.?) )tom(?=[^\\p{L}\\p{N}]*$)|agami ?kal(?:ker?|er)?|আগামী ?কাল(?:কে|কের|ের)?",
    1,
    'tomorrow',
  ],
  [
    "today(?:'?s)?|tonight|this (?:morning|afternoon|evening)|tdy|2day|aa?j(?:ker?|er)?|আজ(?:কে|কের|ের)?",
    0,
    'today',
  ],
]

const nearDays: Rule[] = [
  ...NEAR.map(
    ([called, days, label]): Rule => ({
      phrase: words(called),
      read: ({ today }) => oneDay(addDays(today, days), label),
    }),
  ),
  {
    // in Bangla, the same word for the day before and the day after
    phrase: words('kal(?:ker?|er)?|কাল(?:কে|কের|ের)?'),
    read: clock =>
      tenseBeside(clock) === 'past'
        ? oneDay(addDays(clock.today, -1), 'yesterday')
        : oneDay(addDays(clock.today, 1), 'tomorrow'),
  },
  {
    phrase: words('p[ao]rsh?ur?|পরশুর?'),
    read: clock =>
      tenseBeside(clock) === 'past'
        ? oneDay(addDays(clock.today, -2), 'the day before yesterday')
        : oneDay(addDays(clock.today, 2), 'the day after tomorrow'),
  },
]

/** The day after the one that was spoken of: "not tomorrow, the day after" */
const dayAfter: Rule = {
  phrase: words('(?:the )?(?:day after|next day)(?=[^\\p{L}\\p{N}]*$)'),
  read: ({ today, beside }) => oneDay(addDays(beside?.to ?? addDays(today, 1), 1)),
}

const counted: Rule[] = [
  {
    phrase: words(`(?:(?:with)?in )?(?:the )?(?:${NEXT}) ${COUNT} ${UNIT}`),
    read: ({ today }, [count, unit]) => ahead(today, count, unit),
  },
  {
    phrase: words(`(?:(?:with)?in|over) (?:the )?${COUNT} ${UNIT}`),
    read: ({ today }, [count, unit]) => ahead(today, count, unit),
  },
  {
    // whole months by the calendar, as rent and salaries come once in each
    phrase: words(`(?:in |over |during )?(?:the )?(?:${LAST}) (?:${COUNT} ${LONG_UNIT}|half(?: a)?[ -]year)`),
    read({ today }, [count, unit]) {
      const { months, text } = count ? monthsIn(count, unit) : monthsIn('6')
      // of a single one, next to nothing may have passed yet
      const from = months > 1 ? lastMonths(today, months).from : addDays(monthsAfter(today, -1), 1)
      return { from, to: today, label: `in the last ${text} (since ${periodText(from)})` }
    },
  },
  {
    phrase: words(`${COUNT} ${LONG_UNIT} (?:ago|agh?e|আগে)`),
    read({ today }, [count, unit]) {
      const { months } = monthsIn(count, unit)
      const day = monthStart(today, -months)
      return months % 12 ? monthOf(day) : yearOf(Number(day.slice(0, 4)))
    },
  },
  {
    phrase: words(`(?:in |over |during )?(?:the )?(?:${LAST}) ${COUNT} ${UNIT}`),
    read({ today }, [count, unit]) {
      const size = sizeOf(count, unit)
      // today is one of them
      return { from: addDays(today, 1 - size.days), to: today, label: `in the last ${size.text}` }
    },
  },
  {
    phrase: words(`${COUNT} ${UNIT} ago`),
    read: ({ today }, [count, unit]) => oneDay(addDays(today, -sizeOf(count, unit).days)),
  },
]

/** The closed days that come next, or were last */
const weekend: Rule[] = [
  {
    // what is due on one of them has to be done before
    phrase: words('(?:before|by|until|till?) (?:the |this )?weekend'),
    read(clock) {
      const off = closedDays(clock, 1)
      return off && { from: clock.today, to: off.to, day: addDays(off.from, -1), label: 'before the weekend' }
    },
  },
  {
    phrase: words(
      '(?<!(?:when|which|what) (?:is|are) )(?:(?:on|at|over|during|for) )?(?:the|this|coming|(last)) weekend',
    ),
    read: (clock, [last]) => closedDays(clock, last || clock.tense === 'past' ? -1 : 1),
  },
]

function closedDays({ today, isOpen }: Clock, way: 1 | -1) {
  const ahead = Array.from({ length: 14 }, (_, place) => addDays(today, way * (place + (way < 0 ? 1 : 0))))
  const first = ahead.findIndex(day => !isOpen(day))
  const days = first < 0 ? [] : ahead.slice(first)
  const off = days.slice(0, Math.max(1, days.findIndex(isOpen))).sort()
  const [from, to] = [off[0], off.at(-1)]
  return from && to && days.length ? daysFrom(from, to) : undefined
}

/** "First half", "first three months", "last quarter" */
const PART = `${NTH} (half|quarter|${COUNT} months)`
const PART_IN_BANGLA = `${NTH} (ordhek|অর্ধেক|${COUNT} ?(?:mash?|মাস))${IN}`
const NEW_YEAR = 'new year|notun bochh?or|নতুন বছর'

/** The one that goes on now, or so many before or after it. */
const PERIODS: [called: string, name: string, (clock: Clock, offset: number) => Period][] = [
  [
    `(?:we+k|wk|shoptaho?|soptaho?|saptaho?|সপ্তাহ)${IN}`,
    'week',
    ({ today, weekStart }, offset) => {
      const from = weekStart(addDays(weekStart(today), 7 * offset))
      return { from, to: addDays(from, 6) }
    },
  ],
  [`(?:mo?nth|mash|mas|মাস)${IN}`, 'month', ({ today }, offset) => periodOf(monthStart(today, offset), 1)],
  ['quarter', 'quarter', ({ today }, offset) => periodOf(monthStart(today, 3 * offset), 3)],
  [`(?:year|yr|bochor|বছর)${IN}`, 'year', ({ today }, offset) => yearOf(Number(today.slice(0, 4)) + offset)],
]

const periods: Rule[] = [
  {
    // of what is still to come, it may begin on any day
    phrase: words(
      `all (?:the )?week(?: long)?|(?:for |during )?the (?:whole|entire|full) week|(?:sh?ara|pur[ao]|gota|সারা|পুর[াো]|গোটা) (?:sh?[oa]pt[ao]h?o?|সপ্তাহ)${IN}`,
    ),
    read: ({ today, weekStart, tense, goesOn }) =>
      tense === 'past' || goesOn ? daysFrom(weekStart(today), addDays(weekStart(today), 6)) : undefined,
  },
  {
    // "rent in November?", "and the whole year?": the year of that November
    phrase: words(
      `(?:in |for |over |during |of )?(?:(?:(?:the|a) )?(?:whole|entire|full|complete) year|all (?:the )?year(?: (?:long|round|through))?|(?:sh?ara|pur[ao]|gota|সারা|পুর[াো]|গোটা) (?:bochh?or|bosh?or|বছর|বৎসর)${IN})`,
    ),
    read: ({ today, beside }) => yearOf(Number((beside?.from ?? today).slice(0, 4))),
  },
  {
    phrase: words(
      `(?:in |during |for |over )?(?:the )?${PART} of (?:the )?(?:(${NEW_YEAR})|(?:${WHICH} )?(?:(${FINANCIAL_YEAR})|year|(month))|${YEAR}|${MONTH})`,
    ),
    read(clock, [nth, part, count, isNew, which, fiscal, month, year, name]) {
      return partOf(wholeOf(clock, { isNew, which, fiscal, month, year, name }), nth, part, count)
    },
  },
  {
    phrase: words(
      `(?:(${NEW_YEAR})(?:er|ের)|(?:${WHICH} )?(?:(${FINANCIAL_YEAR})|(?:bochh?or|বছর)(?:er|ের)|(mash?er|মাসের)|${MONTH})) ${PART_IN_BANGLA}`,
    ),
    read(clock, [isNew, which, fiscal, month, name, nth, part, count]) {
      return partOf(wholeOf(clock, { isNew, which, fiscal, month, name }), nth, part, count)
    },
  },
  {
    // "notun bochorer shubhechha" are wishes
    phrase: words('(?:in|during) the new year|notun bochh?ore|নতুন বছরে'),
    read: clock => newYear(clock),
  },
  {
    phrase: words(
      'since (?:we|the company) (?:started|began|opened)|since the (?:start|beginning)|(?:of )?all[- ]time|sh?uru theke|শুরু থেকে',
    ),
    read: ({ today }) => ({ from: '2000-01-01', to: today, label: 'since the beginning' }),
  },
  {
    // a day that is over: how much there was by then
    phrase: words(
      `(?:at |by |on )?(?:the )?(?<!(?:until|till|up to) (?:the )?)(?:end|last day) of (?:the )?(?:(?:${LAST}) (month|year)|${MONTH}(?:${OF_YEAR})?)|(?:(?:${LAST}) (month|mash|mas|মাস|year|bochor|বছর)(?:er|ের)?|${MONTH}(?: (?:mash?|মাস)(?:er|ের)?)?) (?:sh?esh(?:e|er? din| din)?|শেষ(?:ে|ের? দিন| দিন)?)`,
    ),
    read(clock, [unit, name, year, unitAfter, nameAfter]) {
      const said = unit ?? unitAfter
      if (said) {
        const first = monthStart(clock.today, -1)
        return oneDay(
          /^(?:y|b|ব)/i.test(said) ? `${Number(clock.today.slice(0, 4)) - 1}-12-31` : monthEnd(first),
        )
      }
      const { to } = month(clock, name ?? nameAfter, year) ?? {}
      if (!to) return undefined
      return to < clock.today ? oneDay(to) : untilDay(clock, to)
    },
  },
  {
    phrase: words(`(?:the )?(?:rest|end) of (?:(?:the|this) )?(week|month|year)|(?:eom|month[- ]end)`),
    read({ today, weekStart }, [unit]) {
      const to =
        unit === 'week'
          ? addDays(weekStart(today), 6)
          : unit === 'year'
            ? yearOf(Number(today.slice(0, 4))).to
            : monthEnd(today)
      return untilDay({ today }, to)
    },
  },
  {
    phrase: words(`(?:for )?(?:the )?rest of (${UNMISTAKABLE_MONTH})`),
    read(clock, [name]) {
      const { from, to } = month({ ...clock, tense: 'coming' }, name) ?? {}
      return from && to ? daysFrom(from < clock.today ? clock.today : from, to) : undefined
    },
  },
  {
    phrase: words(`(?:the )?${WHICH} ${FINANCIAL_YEAR}`),
    read: ({ today }, [which]) => financialYear(fiscalYearOf(today) + offsetOf(which)),
  },
  ...PERIODS.map(
    ([called, name, periodAt]): Rule => ({
      phrase: words(`(?:the )?(?:${LAST}) ${called} ?(?:agh?er|আগের) ${called}|the ${called} before last`),
      read: clock => ({ ...periodAt(clock, -2), label: `in the ${name} before last` }),
    }),
  ),
  ...PERIODS.flatMap(([called, name, periodAt]): Rule[] => [
    {
      // "this week or next", without its "week"
      phrase: words(
        `(?:the )?(?:${NEXT})(?: one)?(?<=(?:${THIS}) ${called} (?:${AND}|${OR_ELSE}) (?:the )?(?:${NEXT})(?: one)?)(?=[^\\p{L}\\p{N}]*$|[,.?!;]| (?:for|in|at|with|from|by|please|pls) )`,
      ),
      read: clock => ({ ...periodAt(clock, 1), label: `next ${name}` }),
    },
    {
      // "this and next week"
      phrase: words(`(?:${THIS})(?= (?:${AND}|${OR_ELSE}) (?:the )?(?:${NEXT}) ${called}(?![\\p{L}\\p{M}]))`),
      read: clock => ({ ...periodAt(clock, 0), label: `this ${name}` }),
    },
  ]),
  ...PERIODS.map(
    ([called, name, periodAt]): Rule => ({
      phrase: words(`(?:the )?${WHICH} ${called}`),
      read(clock, [which]) {
        const offset = offsetOf(which)
        const { from, to } = periodAt(clock, offset)
        return { from, to, label: `${['last', 'this', 'next'][offset + 1]} ${name}` }
      },
    }),
  ),
]

const names: Rule[] = [
  {
    // in "sewing e robibar", that letter belongs to the place
    phrase: words(`(?:on |by )?(?:(?!(?:e|এ) )${WHICH} )?${WEEKDAY}`),
    read: (clock, [which, name = '']) => weekday(clock, which, name),
  },
  {
    phrase: words(
      `(?:in |during |for |of |since )?(?:${WHICH} )?(${UNMISTAKABLE_MONTH})${IN}${AS_MONTH}?(?:,? ${YEAR})?`,
    ),
    read: (clock, [which, name, year]) => month(clock, name, year, which),
  },
  {
    // "who may see this" names no month
    phrase: words(`(?:in|during|for|of|since|${WHICH}) (may|মে)(?:,? ${YEAR})?`),
    read: (clock, [which, name, year]) => month(clock, name, year, which),
  },
  {
    phrase: words(`(may|মে)(?:,? ${YEAR}|${AS_MONTH})`),
    read: (clock, [name, year]) => month(clock, name, year),
  },
  {
    phrase: words(
      `(?:(?:in|during|for|of|since) |(?<=(?:before|after) )|${BESIDE_YEAR})${YEAR}(?:${IN_YEAR}|(?!${OF_AMOUNT}| ?(?:taka|tk|টাকা)))|${YEAR}${IN_YEAR}`,
    ),
    read: (_, [year, other]) => yearOf(Number(year ?? other)),
  },
  {
    // "2026 expenses", "profit 2026": elsewhere it may be any number
    phrase: words('(?<=^(?:\\p{L}+ ){1,2})(20[12]\\d)(?=[^\\p{L}\\p{N}]*$)|^(20[12]\\d)(?= \\p{L})'),
    read: ({ today }, [year = '', other = year]) =>
      other <= today.slice(0, 4) ? yearOf(Number(other)) : undefined,
  },
]

/** Earlier ones take their words from the later. */
export const DAY_RULES = [...dates, ...nearDays, dayAfter, ...weekend, ...counted, ...periods, ...names]

const untilDay = ({ today }: Pick<Clock, 'today'>, to: string): Named => ({
  ...{ from: today, to },
  ...{ label: `until ${shortDay(to, true)}`, day: to },
})

const financialYear = (year: number): Named => ({
  from: `${year}-07-01`,
  to: `${year + 1}-06-30`,
  label: `in ${fiscalYearLabel(year)}`,
})

function monthsIn(count: string | undefined, unit = '') {
  const isYear = /^(?:y|b|ব)/i.test(unit)
  const many = countOf(count)
  return { months: isYear ? 12 * many : many, text: plural(many, isYear ? 'year' : 'month') }
}

function sizeOf(count: string | undefined, unit = 'day') {
  const name = /^(?:week|s|স)/i.test(unit) ? 'week' : /^(?:m|ম)/i.test(unit) ? 'month' : 'day'
  const many = countOf(count)
  return { days: many * { day: 1, week: 7, month: 30 }[name], text: plural(many, name) }
}

function ahead(today: string, count?: string, unit?: string): Named {
  const { days, text } = sizeOf(count, unit)
  const to = addDays(today, days)
  return { from: today, to, label: `in the next ${text}`, day: to }
}

interface Whole {
  isNew?: string | undefined
  which?: string | undefined
  fiscal?: string | undefined
  month?: string | undefined
  year?: string | undefined
  name?: string | undefined
}

/** What somebody names a part of: without its name the one that runs. */
function wholeOf(
  clock: Clock,
  { isNew, which, fiscal, month: isMonth, year, name }: Whole,
): Period | undefined {
  const { today } = clock
  const offset = offsetOf(which)
  if (isNew) return newYear(clock)
  if (name) return month(clock, name, undefined, which)
  if (isMonth) return monthOf(monthStart(today, offset))
  return fiscal
    ? financialYear(fiscalYearOf(today) + offset)
    : yearOf(Number(year ?? today.slice(0, 4)) + offset)
}

/** The one that is near, whether it began or not */
function newYear(clock: Clock) {
  const first = eachYear(clock, year => dateOf(year, 0, '1'))
  return first && yearOf(Number(first.from.slice(0, 4)))
}

function partOf(whole: Period | undefined, nth = '', part = '', count?: string) {
  if (!whole) return undefined
  const { from, to } = whole
  const place = placeOf(nth)
  const isHalf = !count && !/^quarter/i.test(part)
  if (daysBetween(from, to) <= 31) {
    const middle = addDays(from, 15)
    if (!isHalf) return undefined
    return place ? daysFrom(middle, to) : daysFrom(from, addDays(middle, -1))
  }
  const months = isHalf ? 6 : count ? countOf(count) : 3
  const first = place === LAST_ONE ? monthStart(to, 1 - months) : monthStart(from, place * months)
  const last = monthEnd(first, months - 1)
  return from <= first && last <= to ? daysFrom(first, last) : undefined
}

/** "The first week of January" has its first seven days, and the last week its last. */
function weekOfMonth(clock: Clock, nth = '', said: { which?: string; name?: string; year?: string }) {
  const { from, to } =
    (said.name
      ? month(clock, said.name, said.year)
      : monthOf(monthStart(clock.today, offsetOf(said.which)))) ?? {}
  if (!from || !to) return undefined
  const place = placeOf(nth)
  const first = place === LAST_ONE ? addDays(to, -6) : addDays(from, 7 * place)
  return daysFrom(first, addDays(first, 6))
}
const LAST_ONE = 4

function weekday(clock: Clock, which: string | undefined, name: string): Named {
  const { today, weekStart } = clock
  const tense = tenseBeside(clock)
  const place = weekdayCalled(name)
  const upcoming = addDays(today, (place - weekdayOf(today) + 7) % 7)
  // "who was late this Thursday?" on a Friday
  const isOver = tense === 'past' && (!which || upcoming !== today)
  const offset = (which && offsetOf(which)) || (isOver ? -1 : 0)
  const weeks = which ? 0 : weeksBeside(clock, upcoming)
  if (offset < 0) return { ...oneDay(addDays(upcoming, 7 * Math.min(weeks, -1))), isWeekday: !which }
  if (!offset) return { ...oneDay(addDays(upcoming, 7 * Math.max(weeks, 0))), again: 'week', isWeekday: true }
  // on a Thursday, "আগামী বৃহস্পতিবার" is no more today than "next Thursday" is
  if (/^(coming|upcoming|agami|আগাম[ীি]|সামনের)$/i.test(which ?? ''))
    return { ...oneDay(upcoming === today ? addDays(today, 7) : upcoming), again: 'week', isWeekday: true }
  // "ar porer shukrobar?" after an answer about a day is counted from there
  if (clock.beside && clock.beside.from === clock.beside.to && /^(porer|পরের)$/i.test(which ?? '')) {
    const after = addDays(clock.beside.to, 1)
    return oneDay(addDays(after, (place - weekdayOf(after) + 7) % 7))
  }
  // "next Friday" is the one of next week, "আগামী শুক্রবার" the one that comes
  const first = addDays(weekStart(today), 7)
  return oneDay(addDays(first, (place - weekdayOf(first) + 7) % 7))
}

/** How many weeks after a day the same weekday is nearest to the day or the week that was spoken of before. */
function weeksBeside({ beside }: Clock, day: string) {
  const length = beside ? daysBetween(beside.from, beside.to) : 0
  return beside && length < 7 ? Math.round((daysBetween(day, beside.from) + length / 2) / 7) : 0
}

function dated(clock: Clock, day?: string, name = '', year?: string) {
  const month = monthCalled(name)
  return year
    ? dateOf(yearSaid(clock.today, year), month, day)
    : eachYear(clock, each => dateOf(each, month, day))
}

function dateOf(year: string, month: number, day = '') {
  const date = `${year}-${String(month + 1).padStart(2, '0')}-${day.padStart(2, '0')}`
  return isDay(date) ? oneDay(date, `on ${periodText(date)}`) : undefined
}

/** "The 27th" of this month, or of the one before or after it: the one that is the weekday which they say, if any is. */
function dayOfMonth(clock: Clock, day = '', place?: number) {
  const { today, beside } = clock
  const months = [-1, 0, 1].map(later => monthStart(beside?.from ?? today, later))
  // the 28th comes again soon, unless something says that it is over, or what was spoken of is
  const tense =
    clock.tense && clock.tense !== 'lately' ? clock.tense : beside && beside.to < today ? undefined : 'coming'
  const days = months.flatMap(first => dateOf(first.slice(0, 4), Number(first.slice(5, 7)) - 1, day) ?? [])
  const near = {
    ...clock,
    ...{ tense, beside: beside && { from: monthStart(beside.from), to: monthEnd(beside.to) } },
  }
  const fitting = days.filter(({ from }) => weekdayOf(from) === place)
  return nearest(fitting, near) ?? nearest(days, near)
}

function month(clock: Clock, name = '', year?: string, which?: string) {
  const number = String(monthCalled(name) + 1).padStart(2, '0')
  if (year) return monthOf(`${yearSaid(clock.today, year)}-${number}-01`)
  const offset = offsetOf(which)
  const named = clock.isPastBefore ? 'soon' : clock.tense
  const tense = which ? ([undefined, 'coming', 'past'] as const).at(offset) : named
  return eachYear({ ...clock, tense }, each => {
    const named = monthOf(`${each}-${number}-01`)
    // neither "last December" nor "next December" is the one that goes on now
    const isNow = named.from <= clock.today && clock.today <= named.to
    return offset && isNow ? undefined : named
  })
}

/** What was named without its year: as if it were asked alone, unless they spoke of another year by its number. */
function eachYear(clock: Clock, read: (year: string) => Named | undefined): Named | undefined {
  const { beside, ...alone } = clock
  const asNamed = beside && inNearestYear(alone, year => oneDay(sameDayIn(year, beside.from)))
  const isOtherYear = asNamed && asNamed.from !== beside.from
  const named = inNearestYear(isOtherYear ? clock : alone, read)
  return named && { ...named, again: 'year' }
}

function inNearestYear(clock: Clock, read: (year: string) => Named | undefined) {
  const year = Number((clock.beside?.from ?? clock.today).slice(0, 4))
  return nearest(
    [-1, 0, 1].flatMap(later => read(String(year + later)) ?? []),
    clock,
  )
}

/** "Sunday" and "the 5th" lie on the same side of today as what was spoken of before. */
const tenseBeside = ({ tense, today, beside }: Clock) =>
  tense ?? (beside && (beside.from > today ? 'coming' : beside.to < today ? 'past' : undefined))

function nearest(days: Named[], { today, tense, isWanted, beside = { from: today, to: today } }: Clock) {
  const distance = ({ from, to }: Named) =>
    from > beside.to ? daysBetween(beside.to, from) : Math.max(0, daysBetween(to, beside.from))
  const earliest =
    tense === 'coming' ? today : tense === 'lately' ? addDays(today, isWanted ? -JUST_OVER : -LATELY) : ''
  const latest = tense === 'past' ? today : tense === 'soon' ? monthEnd(today, 1) : '9999'
  return days
    .filter(({ from, to }) => to >= earliest && from <= latest)
    .toSorted((one, other) => distance(one) - distance(other))[0]
}

/** Nobody enters older days, while they may well plan for the next time. */
const LATELY = 92
/** “Book 15 to 18 November”, in February, is for a wedding to come. */
const JUST_OVER = 31
