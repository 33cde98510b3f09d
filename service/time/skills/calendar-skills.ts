/*
 * Answers questions about the company's holidays, its open days and its people's birthdays. Each
 * skill lists example questions and what it takes, and its run asks the app through work.ask and
 * words the reply. Where hears is given, it first tries patterns on the raw text, so that wordings
 * such as "Eid kobe" arrive with a name or days already picked out. Past closings branch off to
 * closedFor and long ranges to closedDays. When holidays seem not to be entered yet,
 * holidaysToEnter supplies the text that says so.
 */
import { latinDigits } from '../../../model/bangla-digits'
import {
  addDays,
  daysBetween,
  daysOf,
  longDayText,
  shortDay,
  WEEKDAY_NAMES,
  weekdayOf,
} from '../../../model/dates'
import { joinNames } from '../../../model/names'
import type { CompanyHoliday } from '../../../model/time/holidays'
import { isOpen } from '../../../model/time/leave'
import { isClosedWeekday } from '../../../model/time/work-week'
import { daysText, normText, plural, upperFirst } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import { daysToWork, oneOf, skill, somebody, someDays, someText, type Work } from '../../kernel/skill'
import { holidayLine, holidaysToEnter } from './holidays-entered'

/** "Next chuti ta kobe", "porer chuti kobe theke": everybody's, where nobody says whose */
const NEXT_CLOSED = new RegExp(
  '^(?:(?:and|ar|আর|amader|আমাদের) )?(?:next|porer|agami|নেক্সট|পরের|আগামী) (?:sh?orkari |সরকারি )?(?:chh?utt?i|ছুটি|holiday|off ?day) ?(?:ta|টা|r din|র দিন)? ?(?:kobe|koto tarikhe?|কবে|কত তারিখে?)(?: (?:theke|থেকে))?[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Gives a list, empty when no weekday is closed, so that the caller can spread it into its
 * sentences.
 */
async function weeklyOff(work: Work) {
  const { weeklyOff: off } = (await work.ask('time.boot')).settings
  const days = off.map(day => `${WEEKDAY_NAMES[day]}s`)
  return days.length ? [`The company is closed on ${joinNames(days)} anyway.`] : []
}

const holidays = skill({
  name: 'holidays',
  title: 'Look up holidays',
  module: 'time',
  by: 'time.holidays.list',
  asked: [
    'When is the next holiday?',
    'Is there a public holiday {when}?',
    'Which holidays are {when}?',
    'What is on the calendar {when}?',
    'How many holidays are there {when}?',
    'পরের সরকারি ছুটি কবে?',
    'আগামী ছুটি কবে?',
    '{when} কি সরকারি ছুটি?',
    'Is there a government holiday {when}?',
    'Which days off do we all have {when}?',
    'সামনে কী কী ছুটি আছে?',
    'ঈদের ছুটি কবে থেকে?',
    'ঈদের ছুটি কত দিন?',
    'When do we get the next day off?',
    'How long is the Eid holiday?',
    '{when} কি ছুটির দিন?',
    'Do we get {when} off?',
    'Which holidays are coming?',
    'আগামী ছুটি কত তারিখে?',
    '{when} কি ছুটি?',
    'When is the next government holiday?',
    '{when} কোন কোন দিন সরকারি ছুটি?',
  ],
  // The first pattern that fits decides, so their order matters. An empty object means the
  // question is heard but names nothing, and undefined means that no pattern here knows it. The
  // days are handed on as words, while run gets them as from, to and label.
  hears(text) {
    if (NEXT_CLOSED.test(text)) return {}
    const { isNew, listed } = LIST_OF_YEAR.exec(text)?.groups ?? {}
    // Just one of the two groups can be set. "২০২৭" becomes "in 2027", while "agami bochor" has no
    // leading digit and stays as it is.
    if (isNew || listed)
      return { when: isNew ? 'in the new year' : latinDigits(listed ?? '').replace(/^(?=\d)/, 'in ') }
    const was = WAS_CLOSED.exec(text)?.groups?.name ?? WAS_CLOSED_IN_BANGLA.exec(text)?.groups?.name
    // A name without an entry in IN_ENGLISH is kept as typed, as with "victory", which is already
    // the English one.
    if (was) return { name: IN_ENGLISH[was.toLowerCase()] ?? was, about: 'past' }
    const then = ANY_THEN.exec(text)?.[1] ?? OFF_THEN.exec(text)?.[1]
    if (then) return { when: then }
    const called = (FESTIVAL.exec(text) ?? FESTIVAL_IN_BANGLA.exec(text))?.[1]
    // EID goes first because the festival patterns capture just "eid" from "eid ul adha", and
    // eidMeant needs the rest to tell the two Eids apart.
    const name = called && (EID.exec(text)?.[0] ?? IN_ENGLISH[called.toLowerCase()] ?? called)
    if (!name) return undefined
    const year = YEAR.exec(text)?.[0]
    // "When was" has to reach back before today, which run doesn't do without days. Hence "this
    // year" where no year is named.
    const when = year
      ? latinDigits(year).replace(/^(?=\d)/, 'in ')
      : /^when was/i.test(text)
        ? 'this year'
        : undefined
    return { name, ...(when && { when }) }
  },
  takes: {
    when: daysToWork('the days to look at; without it, the next ones'),
    about: oneOf('which of them', {
      // only those that are still to come
      left: ['বাকি', 'সামনে', 'samne'],
      all: ['list', 'talika', 'তালিকা', 'সব', 'all'],
      'long weekend': ['long weekends'],
      past: [],
    }),
    name: {
      ...someText('the name of one holiday, such as "Eid"', [
        // “and Victory Day?” after another of them
        ...['Eid', 'puja', 'Christmas', 'Victory Day', 'Independence Day', 'May Day', 'Pohela Boishakh'],
        ...['ঈদ', 'পূজা', 'বিজয় দিবস', 'স্বাধীনতা দিবস', 'মে দিবস', 'পহেলা বৈশাখ'],
      ]),
      aside: text => EID.exec(text)?.[0],
    },
  },
  async run(work, { when: named, name: typed = '', about }) {
    // “which days off do we all have?” names none
    const name = eidMeant(typed) ?? typed.replace(/^days?$/i, '')
    // Without days, a question about the past looks back over a year; with days named, the steps
    // below handle it.
    if (about === 'past' && !named) return closedFor(work, name)
    // "which others are coming, like the one on 16 December?"
    const when = about === 'left' && named && named.to < work.today ? undefined : named
    // When just the remaining holidays are asked for, a range that began earlier is cut to start
    // today: "this month" on the 15th runs from the 15th. One that is wholly over was dropped
    // above, and the coming 365 days are taken instead.
    const { from: begin, to } = when ?? { from: work.today, to: addDays(work.today, 365) }
    const isRest = about === 'left' && begin < work.today
    const from = isRest ? work.today : begin
    // Holidays are listed by calendar year. From 15 December 2026 the coming year needs both 2026
    // and 2027, while a range inside one year asks once. Just the years of the two ends are asked
    // for.
    const years = [...new Set([from, to].map(day => Number(day.slice(0, 4))))]
    const lists = await Promise.all(years.map(year => work.ask('time.holidays.list', year)))
    // Settings are loaded for long weekends alone; for other questions both stay undefined, and
    // the two helpers below aren't used.
    const { settings, holidays } = (about === 'long weekend' && (await work.ask('time.boot'))) || {}
    const isClosed = (day: string) => settings && holidays && !isOpen(day, { ...settings, holidays })
    // A holiday makes a long weekend when it falls on a day otherwise worked and the day before or
    // after is closed. With Friday as the weekly day off, a holiday on Thursday counts and one on
    // Friday doesn't.
    const addsToOthers = ({ day }: CompanyHoliday) =>
      settings && !isClosedWeekday(settings, day) && [-1, 1].some(by => isClosed(addDays(day, by)))
    const isMeant = ({ day, name: called }: Pick<CompanyHoliday, 'day' | 'name'>) =>
      from <= day &&
      day <= to &&
      normText(called).includes(normText(name)) &&
      // the Prophet's birthday is called so as well
      (name !== 'Eid' || !/milad/i.test(called))
    // The first one found is taken as the earliest below. That rests on each year's list being in
    // order of date, with the earlier year asked for first.
    const found = lists
      .flat()
      .filter(isMeant)
      .filter(holiday => about !== 'long weekend' || addsToOthers(holiday))
    const page = work.link('Holidays', 'time.holidays')
    const [first] = found
    if (!first) {
      const what = name ? `${upperFirst(name)} isn't` : 'No holiday is'
      const none = isRest
        ? `${name ? `No ${upperFirst(name)} holiday` : 'No holiday'} is left ${when?.label}: see ${page}.`
        : `${what} entered ${when?.label ?? 'for the coming year'}: see ${page}.`
      // "Is 1 January a holiday?" of a Friday on which nobody works anyway
      const isOneDay = when && when.from === when.to && !name
      // The schedule is asked about just a single day without a holiday name. In other cases day
      // stays undefined, which the steps below use to tell the two apart.
      const [day] = isOneDay
        ? (await work.ask('time.schedule', { from, to, group: 'none', show: 'mine' })).days
        : []
      // The same test picks the holidays that are expected but not entered. For a range or a name
      // their text replaces the plain "none"; for a single day it does so just when that day is
      // open and something is expected on it.
      const toEnter = await holidaysToEnter(work, [from, to], isMeant)
      // an ordinary day needs no list to be a working day
      if (toEnter && (!day || (!day.off && toEnter.expected.length))) return { text: toEnter.text }
      // "next week kon din off?"
      if (!day) return { text: [none, ...(name ? [] : await weeklyOff(work))].join(' ') }
      // No holiday doesn't mean open: the day may still be a weekly day off, so the reply says
      // which it is.
      return {
        text: `${none} ${day.off ? `It is a ${WEEKDAY_NAMES[weekdayOf(from)]}, when you are closed.` : 'You are open then.'}`,
      }
    }
    // Zero when the first holiday is today and negative when it is past, and then the title
    // doesn't say "begins in".
    const away = daysBetween(work.today, first.day)
    // "how long is the Eid holiday?"
    const inARow = found.filter(({ day }, place) => daysBetween(first.day, day) === place)
    // A lone match is called by its full name in the list, and several share the name that was
    // asked for.
    const called = name && found.length === 1 ? first.name : upperFirst(name)
    // Days in a row are those whose distance from the first equals their place. Holidays on the
    // 20th, 21st, 22nd and 27th have distances 0, 1, 2 and 7 at places 0 to 3, so it lasts 3 days.
    // With days named, this title is used just when there is no such gap, as it would otherwise
    // hide the later ones.
    const title =
      name && away > 0 && (!when || inARow.length === found.length)
        ? `The ${called} holiday begins in ${daysText(away)} and lasts ${daysText(inARow.length)}:`
        : when
          ? `${plural(found.length, name ? `${upperFirst(name)} holiday` : 'holiday')} ${isRest ? 'left ' : ''}${when.label}:`
          : about === 'long weekend'
            ? 'The next holidays beside other days off:'
            : 'The next holidays:'
    // Named days or "all" show everything found, a name alone shows its first unbroken run, and
    // the rest show the first three.
    const shown = when || about === 'all' ? found : name ? inARow : found.slice(0, NEXT)
    return {
      text: [title, ...pointsOf(shown, holidayLine, page, found.length)].join('\n'),
      found: plural(shown.length, 'holiday'),
    }
  },
})

/** "Was the office closed on Victory Day?": on the last one */
async function closedFor(work: Work, name: string) {
  // The same date a year ago is left out and today is let in, so that a yearly holiday on a fixed
  // date isn't found twice. Optional holidays are skipped, as they don't close the company.
  const from = addDays(work.today, -365)
  const years = [...new Set([from, work.today].map(day => Number(day.slice(0, 4))))]
  const lists = await Promise.all(years.map(year => work.ask('time.holidays.list', year)))
  const found = lists
    .flat()
    .filter(({ day, kind }) => from < day && day <= work.today && kind !== 'optional')
    .filter(holiday => normText(holiday.name).includes(normText(name)))
  const page = work.link('Holidays', 'time.holidays')
  // Asked just when the list has no match, with the same days and name, so that a holiday nobody
  // entered isn't reported as a day you worked.
  const toEnter = found.length
    ? undefined
    : await holidaysToEnter(
        work,
        [from, work.today],
        one => from < one.day && one.day <= work.today && normText(one.name).includes(normText(name)),
      )
  if (toEnter) return { text: toEnter.text }
  if (!found.length)
    return {
      text: `You weren’t closed for ${upperFirst(name) || 'a holiday'} in the last year: see ${page}.`,
    }
  return {
    text: ['You were closed on:', ...pointsOf(found, holidayLine, page)].join('\n'),
    found: plural(found.length, 'holiday'),
  }
}

/** "Eid", "রোজার ঈদ", "eid ul adha" */
const EID = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:ro[jz]ar?|ramadh?an|[kq][ou]rbanir?|রোজার|রমজানের|কোরবানির?|কুরবানির?) )?(?:eid|ঈদ)(?:(?:[- ]?(?:ul|al)|[- ]?উল|ুল)[- ]?(?:fit(?:o?r|ri)|a[dzj]h?a|ফিতর|আজহা|আযহা))?'.normalize(
    'NFKC',
  ),
  'iu',
)
/**
 * The digits around it are checked so that part of a longer number isn't taken for a year.
 */
const YEAR = new RegExp(
  '(?<!\\d)20\\d\\d(?!\\d)|২০[০-৯]{2}|(?:last|this|next) year|(?:agami|porer) bochor|(?:আগামী|পরের) বছর'.normalize(
    'NFKC',
  ),
  'iu',
)

/** Each has a name of its own in the list. */
function eidMeant(typed: string) {
  // For other names this gives undefined, and run keeps what was typed.
  if (!EID.test(typed)) return undefined
  if (/ro[jz]a|ramadh?an|fit|রোজা|রমজান|ফিতর/i.test(typed)) return 'Eid-ul-Fitr'
  // "eid ul adha" ends in "adha" and becomes Eid-ul-Azha, as does "qurbanir eid" through "rbani".
  // A bare "Eid" stays short, so that it is found within the names of both.
  return /rbani|a[dzj]h?a$|রবানি|আজহা|আযহা/i.test(typed) ? 'Eid-ul-Azha' : 'Eid'
}

/** "When is Eid?", "how many days till Eid?" */
const FESTIVAL =
  /^(?:when(?:'s| is| are| was)?|how (?:many days|long)(?: is it)?(?: left)? (?:till|until|to|for)) (?:the |our |next )*(eid|puja|durga puja|christmas|ashura|victory day|independence day|may day|pohela boishakh|bengali new year|buddha purnima|janmashtami|shab[- ]?e[- ]?(?:barat|qadr))\b[\w\s-]*\??$/i

/**
 * The first word of each row is what gets searched for in the holiday list, and the others become
 * keys: "bijoy" leads to "victory", which is part of "Victory Day". Keys are in lower case and
 * NFKC, so a word has to be put into lower case before it is looked up.
 */
const IN_ENGLISH: Record<string, string | undefined> = Object.fromEntries(
  [
    ['eid', 'ঈদ'],
    ['puja', 'পূজা'],
    ['victory', 'বিজয়', 'bijoy'],
    ['independence', 'স্বাধীনতা', 'shadhinota', 'sadhinota'],
    ['may day', 'মে', 'may'],
    ['bengali new year', 'পহেলা বৈশাখ', 'pohela boishakh', 'pohela boisakh'],
    ['christmas', 'বড়দিন', 'ক্রিসমাস', 'borodin', 'boro din', 'বড় দিন'],
    ['ashura', 'আশুরা', 'moharrom', 'মহররম'],
    ['shab-e-barat', 'শবে বরাত', 'shob e borat', 'shobe borat', 'shab e barat', 'shobe barat'],
    ['shab-e-qadr', 'শবে কদর', 'shob e kodor', 'shobe kodor', 'shab e qadr'],
    ['mother language', 'একুশে ফেব্রুয়ারি', 'ekushe february'],
    ['buddha purnima', 'বুদ্ধ পূর্ণিমা', 'buddho purnima'],
    ['janmashtami', 'জন্মাষ্টমী', 'jonmashtomi'],
  ].flatMap(([name, ...others]) => others.map(other => [other.normalize('NFKC'), name])),
)
/**
 * Both the keys and their English names, without repeats. They go into the patterns unescaped, so
 * a new name must not hold signs that mean something in a regular expression. It has to stand
 * above the patterns that use it, as they are built while the module loads.
 */
const FESTIVALS = [...new Set(Object.entries(IN_ENGLISH).flat())].join('|')

/** "শুক্রবার বাদে আগামী সপ্তাহে কোনো ছুটির দিন আছে?": weekly days off are no holidays anyway */
const ANY_THEN = new RegExp(
  `^(?:(?:\\S+(?:bar|বার) (?:bade|chh?ara|বাদে|ছাড়া)|(?:amader|আমাদের)),? )*((?:\\S+ )?(?:(?:sh?opta?h?o?|ma(?:sh|s)|সপ্তাহ|মাস)(?:e|ে)?|week|month)) (?:(?:e|ki|kono|sh?orkari|কি|কোনো|কোন|সরকারি) )*(?:chh?utir din|ছুটির দিন) (?:ki |কি )?(?:a(?:ch?h?|s)e|আছে)(?: (?:ki|naki|কি|নাকি))?[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Amader notun bochorer chutir list ta dao", "২০২৭ সালের ছুটির তালিকা": the days off of all, and not who took leave */
const LIST_OF_YEAR = new RegExp(
  `^(?:(?:amader|আমাদের|our|the) )*(?:(?<isNew>(?:notun|নতুন) (?:bochh?or|bosh?or|বছর)(?:er|ের)?|new year(?:['’]?s| ?er)?)|(?<listed>(?:(?:ei|agami|এই|আগামী) (?:bochh?or|bosh?or|বছর)|[2২][0০][\\d০-৯]{2}))(?: ?(?:sh?al|সাল))?(?: ?(?:er|ের|এর))?) (?:(?:sh?orkari|সরকারি) )?(?:chh?utt?ir?|ছুটির?|holidays?) (?:list|talika|calendar|লিস্ট|তালিকা|ক্যালেন্ডার)(?: ?(?:ta|টা))?(?: (?:ekta |একটা |amake |আমাকে )?(?:d(?:ao|en|in|ekhao|ekhan)|chai|lagbe|pathao|দাও|দেন|দিন|দেখাও|দেখান|চাই|লাগবে))?[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Friday off?", "1 jan chuti?", "শুক্রবার ছুটি?": whether all are off then, and not their own leave */
const OFF_THEN = new RegExp(
  '^(?:is )?((?:(?:this|next|coming) )?(?:(?:sun|mon|tues?|wed(?:nes)?|thu(?:rs?)?|fri|sat(?:ur)?)(?:day)?|\\S+(?:bar|বার)|\\d{1,2} \\p{L}[\\p{L}\\p{M}]+|tomorrow|kal(?:ke)?|কাল(?:কে)?|আগামীকাল)) (?:ki |কি )?(?:off|chh?uti|ছুটি)(?: (?:ki|naki|কি|নাকি))?\\s*\\?+$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Was the office closed on Victory Day?", "বিজয় দিবসে কি অফিস বন্ধ ছিল?": the last one */
const WAS_CLOSED =
  /^(?:was|were|did) (?:the |our )?(?:office|factory|company|shop|we|there|it)\b[^,.;?]{0,40} (?:on|for|at|during) (?:the )?(?<name>eid|puja|christmas|ashura|victory|independence|may day|pohela boishakh)\b[^,.;?]{0,20}[^\p{L}\p{N}]*$/iu
/**
 * Up to four words may stand between the festival and "closed". In "বিজয় দিবসে কি অফিস বন্ধ ছিল?"
 * the name is "বিজয়", "দিবসে" is taken as its ending, and "কি অফিস" fills two of the four.
 */
const WAS_CLOSED_IN_BANGLA = new RegExp(
  `^(?:(?:office|factory|karkhana|amader|amra|অফিস|ফ্যাক্টরি|কারখানা|আমাদের|আমরা) (?:ki |কি )?)?(?<name>${FESTIVALS})(?:e|te|er|ে|তে|ের|র)?(?: (?:dib[ou]sh?|দিবস|day|din|দিন)(?: ?e|ে|er|ের)?)?(?: [\\p{L}\\p{M}]+){0,4} (?:bondho|off|chh?uti|khola|বন্ধ|ছুটি|খোলা) (?:chh?ilo|ছিল|ছিলো)[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Pohela boishakh kobe", "শবে বরাতে কি বন্ধ?"; “may te” is the month */
const FESTIVAL_IN_BANGLA = new RegExp(
  [
    '^(?:(?:20\\d\\d|২০[০-৯]{2}|agami bochor|porer bochor|আগামী বছর|পরের বছর)(?: ?(?:e|er|te|sh?ale|sh?aler|এ|এর|তে|সালে|সালের))? )?',
    '(?:(?:ro[jz]ar|[kq][ou]rbanir?|রোজার|কোরবানির|কুরবানির) )?',
    `(?!(?:may|মে) (?!day|dib|ডে|দিব))(${FESTIVALS})(?:(?:[- ]?(?:ul|al)|ুল)[- ]?(?:fito?r|a[dzj]h?a|ফিতর|আজহা|আযহা))?`,
    '(?: (?:dib[ou]sh?|day|দিবস|ডে))?(?: ?(?:er|e|te)|ের|ে|তে|র|য়)? ',
    '(?:(?:chuti |bondho |ছুটি |বন্ধ )?(?:kobe|(?:koy|koto) ?din|কবে|(?:কয়|কত) ?দিন)(?: (?:chuti|bondho|off|theke|sh?uru|sh?esh|hobe|ছুটি|বন্ধ|থেকে|শুরু|শেষ|হবে)){0,2}',
    '|(?:(?:ki|কি) )?(?:(?:amader|office|factory|আমাদের|অফিস|ফ্যাক্টরি) )?(?:chuti|bondho|off|ছুটি|বন্ধ)(?: (?:ache|ase|naki|ki|thakbe|আছে|নাকি|কি|থাকবে)){0,2})[^\\p{L}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/**
 * How many of the coming holidays are shown when neither days nor a name narrow them down.
 */
const NEXT = 3

/** "How many working days did January have?": nobody's own */
const COUNTED_OF_MONTH =
  /^how many work(?:ing)? ?days (?:(?:are|were) (?:there )?|(?:did|does|do) (?:we have )?|has )?(?:in |(?:the )?(?:this|last|next) )?(?:month|year|jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)/iu

const openDays = skill({
  name: 'open_days',
  title: 'Look up working days',
  module: 'time',
  by: 'time.schedule.coverage',
  asked: [
    'Is the factory closed or open {when}?',
    'Is the office closed or open {when}?',
    'How many people work {when}?',
    '{when} কি অফিস খোলা?',
    '{when} অফিস খোলা?',
    '{when} কি অফিস বন্ধ?',
    '{when} কি অফিস আছে?',
    'Is {when} a working day?',
    '{when} কি ফ্যাক্টরি খোলা?',
    'Is the factory shut {when}?',
    'Do we have work {when}?',
    '{when} কি ফ্যাক্টরি বন্ধ?',
    'Is the shop closed {when}?',
    'Are we open {when}?',
    'Is there work {when}?',
    '{when} কি কাজ হবে?',
    'Is the factory open {when}?',
    '{when} কি বন্ধ?',
  ],
  hears: text => (COUNTED_OF_MONTH.test(text) ? {} : undefined),
  takes: {
    when: daysToWork('the days to look at; without it, today'),
    weekly: oneOf('where they ask which weekdays are closed', {
      weekly: ['weekend', 'saptahik', 'shaptahik', 'সাপ্তাহিক'],
    }),
  },
  // Weekly days off come straight from the settings, whatever days were named with the question.
  async run(work, { when = { from: work.today, to: work.today, label: 'today' }, weekly }) {
    if (weekly) {
      const { weeklyOff } = (await work.ask('time.boot')).settings
      const closed = joinNames(weeklyOff.map(day => `${WEEKDAY_NAMES[day]}s`))
      return { text: closed ? `You are closed on **${closed}**.` : 'You are open on every weekday.' }
    }
    // The distance leaves out the first day: the 1st to the 14th is 13, so those 14 days are still
    // listed one by one, while the 1st to the 15th goes to closedDays.
    if (daysBetween(when.from, when.to) >= MOST_DAYS) return closedDays(work, when)
    const last = addDays(when.from, MOST_DAYS - 1)
    const query = { from: when.from, to: when.to < last ? when.to : last, group: 'none' } as const
    // The head count covers everybody the asker may look at, but whether a day is closed is read
    // from the asker's own schedule.
    const [covered, { days }] = await Promise.all([
      work.ask('time.schedule.coverage', { ...query, show: 'all' }),
      work.ask('time.schedule', { ...query, show: 'mine' }),
    ])
    // The two answers are joined by position, so both have to hold the same days in the same
    // order; that is why they share one query. When n is 0, just the state of the day is told,
    // without a head count.
    const lines = covered.map(({ d, n, working, away }, place) => {
      const { hol, off } = days[place] ?? {}
      const closed = hol ? `closed for ${hol}` : off ? 'closed' : 'open'
      const people = `${plural(working, 'person', 'people')} ${working === 1 ? 'works' : 'work'}`
      const others = away ? `, ${away} on leave` : ''
      return `**${longDayText(d)}**: ${[closed, n && people + others].filter(Boolean).join('; ')}`
    })
    const schedule = `the ${work.link('schedule', 'time.calendar')}`
    // A holiday still to be entered changes the answer just on days shown as open, so closed ones
    // are left out of the check.
    const open = days.flatMap(({ d, off }) => (off ? [] : d))
    const toEnter = await holidaysToEnter(work, open, ({ day }) => open.includes(day))
    return {
      text: [
        ...(lines.length > 1 ? lines.map(line => `- ${line}`) : lines.map(line => `${line}.`)),
        `That is what you can see on ${schedule}.`,
        ...(toEnter?.expected.length ? [toEnter.text] : []),
      ].join('\n'),
    }
  },
})

const MOST_DAYS = 14

/** Of a month, "which days are we closed?" and "how many days do we work?" want no list of all its days. */
async function closedDays(work: Work, { from, to, label }: { from: string; to: string; label: string }) {
  // Counts with the company's settings and holidays, not with the schedule of the one who asks.
  // Weekly days off and holidays are both taken away: 31 days with 9 closed leave 22 working days.
  const { settings, holidays } = await work.ask('time.boot')
  const days = daysOf(from, to)
  const closed = days.filter(day => !isOpen(day, { ...settings, holidays }))
  // A weekly day off has no name here, and its line then shows the date alone.
  const nameOf = (day: string) => holidays.find(one => one.day === day && one.kind !== 'optional')?.name
  // A holiday expected on a day already closed wouldn't change the count, so it is left out. If
  // others remain, the total is marked as being without them.
  const toEnter = await holidaysToEnter(work, days, ({ day }) => days.includes(day) && !closed.includes(day))
  return {
    text: [
      `**${plural(days.length - closed.length, 'working day')}** ${label}${toEnter?.expected.length ? ', without any holiday taken off' : ''}.${closed.length ? ' Closed on:' : ''}`,
      ...pointsOf(
        closed,
        day => [longDayText(day), nameOf(day)].filter(Boolean).join(': '),
        `the ${work.link('schedule', 'time.calendar')}`,
      ),
      ...(toEnter?.expected.length ? [toEnter.text] : []),
    ].join('\n'),
  }
}

const birthdays = skill({
  name: 'birthdays',
  title: 'Look up birthdays',
  module: 'time',
  by: 'time.schedule.birthdays',
  asked: [
    'Whose birthday is near?',
    'Who has a birthday {when}?',
    'Whose birthday is it today?',
    'কার জন্মদিন কাছে?',
    "When is {who}'s birthday?",
    '{who} এর জন্মদিন কবে?',
    'Does anybody have a birthday {when}?',
    'Birthdays {when}',
    '{when} কার জন্মদিন?',
  ],
  takes: {
    who: somebody('whose; without it, everybody'),
    when: someDays('the days to look at; without it, the next 30'),
  },
  // With a person named, the days are ignored and the next birthday within a year is given.
  // Otherwise everybody's birthdays in those days are listed, 30 days ahead by default.
  async run(
    work,
    { who, when = { from: work.today, to: addDays(work.today, 30), label: 'in the next 30 days' } },
  ) {
    const { from, to, label } = when
    const schedule = `the ${work.link('schedule', 'time.calendar')}`
    if (who) {
      // A whole year ahead has to be searched, as the birthday may have just passed. A person who
      // isn't in that list is answered as not sharing it.
      const aYear = await work.ask('time.schedule.birthdays', work.today, addDays(work.today, 365))
      const next = aYear.find(({ id }) => id === who.id)
      const whose = work.person(who.id, who.name)
      return {
        text: next ? `${whose}: ${shortDay(next.day)}` : `${whose} doesn’t share a birthday on ${schedule}.`,
      }
    }
    const found = await work.ask('time.schedule.birthdays', from, to)
    // Says whose birthdays were looked at, as an empty list doesn't prove that nobody has one.
    if (!found.length) return { text: `No birthday ${label} among those who share theirs on ${schedule}.` }
    return {
      text: [
        `Birthdays ${label}, of those who share theirs:`,
        ...pointsOf(found, ({ name, day }) => `**${name}**: ${shortDay(day, true)}`, schedule),
      ].join('\n'),
      found: plural(found.length, 'birthday'),
    }
  },
})

export const calendarSkills = [holidays, openDays, birthdays]
