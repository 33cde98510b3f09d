import { MONTH_ABBR, MONTH_NAMES, WEEKDAY_ABBR, WEEKDAY_NAMES } from '../../../../model/dates'
import { SHORT_WEEKDAY, WEEKDAYS_AS_HEARD, WEEKDAYS_IN_BANGLA } from '../../../../model/weekdays-said'

/** How people name days in English, in Bangla, and in Bangla with Latin letters: parts of patterns, without their capitals. */

/** What stands as words of its own. */
export const words = (phrase: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}\\p{N}])(?:${phrase.normalize('NFKC')})(?![\\p{L}\\p{M}\\p{N}])`, 'giu')

export const MONTHS_IN_BANGLA = 'জানুয়ারি ফেব্রুয়ারি মার্চ এপ্রিল মে জুন জুলাই আগস্ট সেপ্টেম্বর অক্টোবর নভেম্বর ডিসেম্বর'
  .normalize('NFKC')
  .split(' ')

/** "Goto masher theke koto beshi" holds one time against another, and begins at none. */
export const MORE_THAN_THAT =
  '\\s+(?:(?:koto|ki|কত|কি|কী)\\s+)?(?:(?:beshi|kom|বেশি|কম)(?![\\p{L}\\p{M}])|(?:bar|bere|kome|বাড়|বেড়ে|কমে)(?=chh?e|s[ei]|ছ))'

/** What stands between things that are named together. */
export const AND = '(?:and|&|n|ar|r|o|ebong|ও|আর|এবং)'

export const OR_ELSE = '(?:or|ba|kimba|othoba|বা|কিংবা|অথবা)'

/** The endings of words that say "in" or "of" in Bangla. */
export const IN = '(?:e|er|ে|ের|র|এ|এর|তে|য়ে|য়ের)?'

/** "Robibarer moddhe", as people spell it */
export const MODDHE = '(?:mod(?:d|d?h+)y?[eo]y?i?|মধ্যেই?)'

const monthName = (name: string) => `${name.slice(0, 3)}(?:${name.slice(3) || '(?!)'})?`
const MAY = MONTH_NAMES.indexOf('May')
/** All months but May, which is also a word of its own. */
export const UNMISTAKABLE_MONTH = [
  ...MONTH_NAMES.filter(name => name !== 'May').map(monthName),
  'sept',
  ...MONTHS_IN_BANGLA.filter((_, month) => month !== MAY),
].join('|')
export const MONTH = `(${UNMISTAKABLE_MONTH}|may|মে)${IN}`
export const WEEKDAY = `(sun|mon(?!e\\b)|tues?|wed|thur?s?|fri|sat|${WEEKDAY_NAMES.join('|')}|(?:${SHORT_WEEKDAY}) ?(?:bar|বার))(?:${IN}|s)`
/** Says nothing more than the date after it. */
export const ON_WEEKDAY = `(?:(?:(?:${WEEKDAY_ABBR.join('|')})[a-z]*|(?:${SHORT_WEEKDAY})(?:bar|বার)),? (?:the )?)?`
/** What makes a number behind a month none of its days: "February 10 and 12 people" */
export const NO_DATE = `[\\p{L}\\p{N}%]|[:.,/]\\d| ?(?:${MONTH}|[ap]m|tarikh|তারিখ|people|persons?|workers?|operators?|days?|hours?|din|jon|taka|tk|lakh|দিন|জন|টা)(?![\\p{L}\\p{M}])`
export const DATE = '(\\d{1,2})(?:st|nd|rd|th)?(?: of)?'
export const YEAR = '((?:19|20)\\d\\d)'
/** "2026 e", "2026 saler", "২০২৬-এ"; "2000 er beshi" is an amount, and "2026 sale koto" asks what was sold */
export const IN_YEAR =
  '[ -]?(?:e|te|er|এ|তে|এর|(?:sh?al|সাল)(?: ?(?:er|e|ের|ে))?(?! koto(?:[^\\p{L}]*$| ho| ch| s)))(?! (?:beshi|kom|taka|বেশি|কম|টাকা))'

export const THIS = 'this|current|ei|e|এই|এ|চলতি'
export const NEXT = 'next|coming|upcoming|following|agami|porer|আগামী|আগামি|সামনের|পরের|নেক্সট'
export const LAST = 'last|previous|past|goto|gato|gelo|ager|গত|গেল|গেলো|আগের'
export const WHICH = `(${THIS}|${NEXT}|${LAST})`
const YEAR_WORD = `(?:year|yr|bochh?or|bosh?or|বছর|বৎসর)${IN}`

const isOneOf = (typed: string | undefined, these: string) =>
  these.split('|').includes((typed ?? '').toLowerCase())

/** Minus one for last, 0 for this, 1 for next. */
export const offsetOf = (which: string | undefined) =>
  isOneOf(which, NEXT) ? 1 : isOneOf(which, LAST) ? -1 : 0

const COUNTS: Record<string, number> = {
  ...{ a: 1, one: 1, two: 2, three: 3, four: 4, five: 5, six: 6, seven: 7, eight: 8, nine: 9, ten: 10 },
  ...{ eleven: 11, twelve: 12, ek: 1, dui: 2, tin: 3, char: 4, pach: 5, choy: 6, chhoy: 6, baro: 12 },
  ...{ এক: 1, দুই: 2, তিন: 3, চার: 4, পাঁচ: 5, ['ছয়'.normalize('NFKC')]: 6, সাত: 7, আট: 8, দশ: 10, বারো: 12 },
}
/** Which week of a month, or which part of a year, from its first. */
const PLACES = [
  'first|1st|prothom|প্রথম',
  'second|2nd|ditiyo|দ্বিতীয়',
  'third|3rd|tritiyo|তৃতীয়',
  'fourth|4th|choturtho|চতুর্থ',
  'last|sh?esh|শেষ',
]
export const NTH = `(${PLACES.join('|')})`
export const NTH_WEEK = `${NTH} (?:week|wk|sh?[oa]ptaho?|সপ্তাহ)${IN}`
export const placeOf = (typed: string) =>
  PLACES.findIndex(names => new RegExp(`^(?:${names})$`.normalize('NFKC'), 'i').test(typed))

export const COUNT = `(\\d{1,3}|${Object.keys(COUNTS).join('|')})`
export const UNIT = '(day|din|দিন|week|sh?optah?o?|সপ্তাহ|month|mash?|মাস)(?:s|er|e|ের|ে)?'
export const LONG_UNIT = '(month|mash?|মাস|year|yr|bochor|বছর)(?:s|er|e|ের|ে)?'
export const countOf = (typed = '') => COUNTS[typed.toLowerCase()] ?? Number(typed)

const COUNTED_YEARS = `(?:\\d{1,2}|${Object.keys(COUNTS).join('|')}) (?:${YEAR_WORD}|years|yrs) (?:ago|agh?e|আগে)`
/** "Last year", "two years ago", as it stands beside a month or a date */
export const YEAR_FROM_NOW = `((?:${THIS}|${NEXT}|${LAST}) ${YEAR_WORD}|${COUNTED_YEARS})`
/** The same behind one, or "2025" */
export const OF_YEAR = `,? (?:(?:of|in) (?:the )?(?!\\d{4}))?(?:the )?(${YEAR.slice(1, -1)}|${YEAR_FROM_NOW.slice(1, -1)})`

/** What these found, in figures. */
export function yearSaid(today: string, typed = '') {
  if (!typed || /^\d{4}$/.test(typed)) return typed
  const [first = ''] = typed.split(' ')
  const isAgo = /(?:ago|agh?e|আগে)$/i.test(typed)
  return String(Number(today.slice(0, 4)) + (isAgo ? -countOf(first) : offsetOf(first)))
}

/** From 0 for January. */
export const monthCalled = (name: string) => placeIn(name, MONTH_ABBR, MONTHS_IN_BANGLA)

/** From 0 for Sunday. */
export function weekdayCalled(name: string) {
  const inBangla = WEEKDAYS_AS_HEARD.findIndex((heard, day) =>
    new RegExp(`^(?:${heard}|${WEEKDAYS_IN_BANGLA[day]})`, 'iu').test(name),
  )
  return inBangla < 0 ? placeIn(name, WEEKDAY_NAMES) : inBangla
}

/** Which of a list of names a word begins like, in whatever script. */
function placeIn(typed: string, ...lists: readonly (readonly string[])[]) {
  const name = typed.toLowerCase()
  for (const list of lists) {
    const place = list.findIndex(each => name.startsWith(each.toLowerCase().slice(0, 3)))
    if (place >= 0) return place
  }
  return -1
}
