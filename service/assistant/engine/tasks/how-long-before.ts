import { latinDigits } from '../../../../model/bangla-digits'
import { addDays, monthsAfter } from '../../../../model/dates'
import { COUNT, countOf, UNIT } from '../days/day-words'
import { POLITE } from '../reading/ke-bolo'

/** "A week before the first one ends to call him": `what` is empty where it is only “that”. */
export interface Before {
  count: number
  unit: string
  what: string
  /** of leave, its last day and not its first */
  isEnd: boolean
  /** "Before Nafisa joins": `what` is who */
  isJoining: boolean
  /** "before the meeting": that day may be today */
  isLoose: boolean
  /** "the day after the meeting to send the minutes" */
  isAfter: boolean
  title?: string | undefined
  /** whoever else is to be reminded, as typed */
  who?: string | undefined
  /** "a day before at 3" */
  hour?: string | undefined
}

/** How long before something somebody wants to be reminded, in all ways of saying so */
export function howLongBefore(whole: string): Before | undefined {
  const [, typed = whole, hour] = AT_HOUR.exec(whole) ?? []
  const text = latinDigits(typed.normalize('NFKC'))
    .trim()
    .replace(TASK_BEFORE, 'remind me ')
    .replace(ON_THAT_DAY, '0 days before it')
    .replace(ON_FIRST_DAY, '0 days before $1 joins')
    .replace(ON_THAT_DAY_IN_BANGLA, '0 din age')
    .replace(ON_FIRST_DAY_IN_BANGLA, '$1 joins 0 din age')
    .replace(ASKED_FIRST, inOneWish)
    .replace(ASKED_FIRST_IN_BANGLA, '$1 $2 howar ')
    .replace(DAY_BEFORE, '1 $1 $2')
    .replace(DAY_BEFORE_IN_BANGLA, '1 din age')
    .replace(BEFORE_THAT_IN_BANGLA, '1 din age ')
  const said = WAYS.map(way => way.exec(text)?.groups).find(Boolean)
  if (!said || TIMES_OF_WORK.test(said.what ?? '')) return undefined
  const what = (said.what ?? '')
    .replace(HAPPENS, '')
    .replace(/ (?:er|এর)$/iu, '')
    .trim()
  const isAfter = Boolean(said.after)
  // "2 hours after lunch" is no day
  if (isAfter && (!said.title || /^(?:h|min)/i.test(said.unit ?? ''))) return undefined
  return {
    count: countOf(said.count?.replace(/^an$/i, 'a') ?? 'one'),
    unit: said.unit ?? 'day',
    what: ONLY_IT.test(what) ? '' : what,
    isEnd: ENDS.test(said.what ?? ''),
    isJoining: JOINS.test(said.what ?? ''),
    isLoose: !said.count,
    isAfter,
    title: said.title?.trim() || undefined,
    who: said.who,
    hour,
  }
}

const AT_HOUR =
  /^(.*\b(?:days?|weeks?|months?) (?:before|ahead|earlier|in advance)(?: (?:it|that|this))?),? (at \d{1,2}(?:[:.]\d\d)?(?: ?[ap]\.?m)?)[\s.!]*$/isu

/** "Remind me a day before": of nothing that the words name */
export const isBeforeIt = (text: string) => howLongBefore(text)?.what === ''

export const isInHours = ({ unit }: Before) => /^(?:h|gh|min|ঘ|মিন)/iu.test(unit)

export const isInMinutes = ({ unit }: Before) => /^(?:min|মিন)/iu.test(unit)

/** In milliseconds, where it is told in hours or minutes */
export const lengthOf = (before: Before) => before.count * (isInMinutes(before) ? 60_000 : 3_600_000)

/** An hour before is still that day, and the day after comes behind it. */
export function dayBefore(day: string, before: Before) {
  const { unit } = before
  const count = before.isAfter ? -before.count : before.count
  if (isInHours(before)) return day
  if (/^(?:m|ম)/iu.test(unit)) return monthsAfter(day, -count)
  return addDays(day, -count * (/^(?:w|s|স)/iu.test(unit) ? 7 : 1))
}

/** "Put a task for me to do her review a week before": of what was told, as a reminder is */
const TASK_BEFORE =
  /^(?:(?:ok|and|please|pls|so|then|can you|could you)[\s,]+)*(?:put|add|make|create|set|give me) (?:an? )?(?:task|item|to-?do|reminder)(?: for me)? (?=to .{2,120} (?:days?|weeks?|months?) before(?: (?:that|it|then)(?: ends)?)?[\s.!]*$)/iu

/** "Does the fire licence end? Remind me a week before": before what, the question says. */
const ASKED_FIRST =
  /^(?:(?:when|by when|on (?:which|what) day) )?(?:does|do|will|is|are) (?!(?:it|that|this|they|you|we|i)\b)([^?,;.]{2,80}?)(?: (end|expire|start|begin|happen|come|run out|due|over))?\s*[?,;.]+ *(?:(?:and|please|pls) )*(?:remind|tell|inform) (\p{L}+ .{3,30}? before)(?: (?:it|that))?[\s.!]*$/iu
const inOneWish = (_: string, what: string, does = '', before = '') =>
  `remind ${before} ${what} ${/^(?:due|over)$/i.test(does) ? `is ${does}` : does.replace(/^\p{L}+/u, '$&s')}`.trim()

const ASKED_FIRST_IN_BANGLA = new RegExp(
  '^([^?,;।]{2,80}?) (?:kobe|কবে) (sh?esh|শেষ|sh?uru|শুরু)(?: (?:ho|হ)[\\p{L}\\p{M}]+)? *[?,;।]+ *'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Remind me on that day to call her", "oi din sokale amake mone koriye dio": no day before it */
const ON_THAT_DAY = /(?:(?:on|for) )?(?<!\p{L})(?:that|the same) (?:day|date|morning)(?= to |[\s.!]*$)/iu
const ON_THAT_DAY_IN_BANGLA = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:oi|sh?ei|ওই|ঐ|সেই) ?(?:din|দিন)(?:i|ই)?(?: (?:sh?okal|dupur|bik[ae]l|সকাল|দুপুর|বিক[াে]ল)(?:e|ে)?)?(?![\\p{L}\\p{M}]| ?(?:er|এর) )'.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Remind me on Nafisa's first day to give her the card" */
const ON_FIRST_DAY = /(?<!\p{L})on (\p{L}+(?: \p{L}+)?)['’]s (?:first|joining) day(?= to |[\s.!]*$)/iu
const ON_FIRST_DAY_IN_BANGLA = new RegExp(
  '(?<![\\p{L}\\p{M}])([\\p{L}\\p{M}]{3,}?) ?(?:e?r|এর|ের|র) (?:prothom|first|join(?:ing|er)?|jogdaner|প্রথম|জয়েনিং|যোগদানের) ?(?:din|day|দিন)(?: ?(?:e|এ)|ে)?(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Remind me the day before", "tar ager din mone koriye dio" */
const DAY_BEFORE = /\bthe (day|week|month) (before|after)\b/i
const DAY_BEFORE_IN_BANGLA = /(?<![\p{L}\p{M}])(?:ager|আগের) (?:din|দিন)(?![\p{L}\p{M}])/iu

/** "Fire officer kobe ashbe?", "tar age mone koriye dio" */
const BEFORE_THAT_IN_BANGLA =
  /^(?:(?:amake|আমাকে) )?(?:tar|er|[eo]tar|তার|এর|ওটার) (?:agh?e|আগে) (?=(?:(?:amake|ektu|আমাকে|একটু) )*(?:mone kor|মনে কর))/iu

const ONLY_IT = new RegExp(
  "^(?:(?:that|it|this)(?:[’']s (?:due|over))?|then|the (?:date|day|deadline)|tar|er|oi ?tar|eitar|etar|setar|otar|তার|এর|ওটার|এটার|সেটার)?$".normalize(
    'NFKC',
  ),
  'iu',
)
/** "… ends", "… shesh howar": the day of it is looked up, whatever happens then */
const HAPPENS = new RegExp(
  ' (?:(?:joins?|ends?|expires?|runs out|is (?:due|over)|begins?|starts?|happens?|comes)|(?:sh?esh|shuru|শেষ|শুরু) ho(?:wa|ba)r?|(?:শেষ|শুরু) হ(?:ওয়া|বা)র?)$'.normalize(
    'NFKC',
  ),
  'iu',
)

const JOINS = / joins?$/iu
const ENDS = /(?:ends?|expires?|runs out|over|(?:sh?esh|শেষ) \S+)$/iu

/** What comes each working day, and is on no list: "before lunch", "10 minutes before my shift ends" */
export const AT_WORK =
  '(?:lunch|tea|breakfast|iftar|work|prayers?|namaz|jummah|closing|(?:my|the) shift(?: ends| is over)?|i (?:leave|go(?: home)?))'
const TIMES_OF_WORK = new RegExp(`^${AT_WORK}$`, 'i')

const LONG = `(?<count>${COUNT.slice(1, -1)}|an) ?(?<unit>(?:${UNIT.replace('(', '(?:')})|hours?|hrs?|min(?:ute)?s?|gh?onta|ঘণ্টা|ঘন্টা|মিনিট)`
const BEGINS = '^(?:(?:ok|and|please|pls|so|then|can you|could you)[\\s,]+)*remind '
const FIRST = `${BEGINS}(?:me|(?!(?:them|him|her|us|it|that|this|all|the|my|our|of|about|to|every\\p{L}+) )(?<who>\\p{L}+)) `
const BEFORE = '(?:before|ahead of|prior to|(?<after>after))'
const FOR_ME = '(?:(?:amake|ektu|আমাকে|একটু) )*'
/** "Rafi ke", "রাফিকে", but nobody is “kalke” or “take” */
const FOR_THEM = `(?:(?!(?:ama|kal|aj|porshu|ta|o|una|ona|ei?ta|ota|oi?ta|sh?obai|আমা|কাল|আজ|পরশু|তা|ও|উনা|ওনা|এটা|ওটা|সবাই) ?(?:ke|কে) )(?<who>[\\p{L}\\p{M}]{2,20}?)(?: ${POLITE})? ?(?:ke|কে) )?`
const REMINDS =
  '(?:(?:mone kor(?:iy?e|a[iy]?e?|ay)|মনে কর(?:িয়ে|ায়ে?|াইয়া)) (?:d|দ)[\\p{L}\\p{M}]+|mone kora(?:i?y?(?:o|en)|n|ben)|মনে করা(?:ও|ন|বেন|ইও|য়েন|ইয়েন))'
const WAYS = [
  `${FIRST}${LONG} before,? to (?<title>\\p{L}.+?)[\\s.!]*$`,
  `${FIRST}(?:(?:about|of) (?<what>.{2,80}?) )?${LONG} (?:before|ahead|earlier|in advance)(?: (?:it|that|this))?[\\s.!]*$`,
  `${FIRST}(?:about (?:it|that|this) )?${LONG} ${BEFORE} (?<what>.{2,80}?)(?:,? to (?<title>\\p{L}.+?))?[\\s.!]*$`,
  `${BEGINS}me before (?!\\d)(?<what>.{2,80}?),? to (?<title>\\p{L}.+?)[\\s.!]*$`,
  `${FIRST}to (?<title>\\p{L}.{2,120}?),? ${LONG} ${BEFORE} (?<what>.{2,80}?)[\\s.!]*$`,
  `${FIRST}to (?<title>\\p{L}.{2,120}?),? ${LONG} before[\\s.!]*$`,
  `^${FOR_ME}${FOR_THEM}(?:(?<what>.{2,80}?) )?${FOR_ME}${LONG} (?:agh?e|আগে) ${FOR_ME}(?:(?<title>[^,;]{2,80}(?:te|তে)) )?${REMINDS}[\\s.!।]*$`,
  `^${FOR_ME}${FOR_THEM}(?:(?<what>.{2,80}?) )?${FOR_ME}${LONG} (?:agh?e|আগে) ${FOR_ME}${REMINDS} (?<title>[^,;]{2,80}(?:te|তে))[\\s.!।]*$`,
  `^${FOR_ME}${FOR_THEM}${REMINDS} (?:(?<what>.{2,80}?) )?${LONG} (?:agh?e|আগে)[\\s.!।]*$`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))
