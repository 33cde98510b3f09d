import { banglaDigits, latinDigits } from '../../../../model/bangla-digits'
import { OOPS } from '../cards/what-is-right'
import { BEHIND_DAY, dayAsWritten } from '../days/day-as-written'
import type { Clock } from '../days/named-days'
import { daysIn } from '../days/read-days'
import { comparable, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/**
 * What somebody is to read, with what is right in place of what was wrong: "the price is 4.20 dollars" and "it's 4.50". Only where
 * the correction is nothing but a day or a figure, and the text has one of that sort.
 */
export function withRight(typed: string, right: string, clock: Clock): string | undefined {
  const text = asLastSaid(typed)
  const said = comparable(right)
  const anew = partsOf(said, clock)
  const rest = anew.reduceRight((all, { at, end }) => `${all.slice(0, at)} ${all.slice(end)}`, said)
  // "4.50 dollars", but not "5 pieces"
  const known = new Set(wordsOf(text).map(({ typed }) => typed))
  if (!anew.length || !wordsOf(rest).every(({ typed }) => ALONG.has(typed) || known.has(typed)))
    return undefined
  // "before the 15th", "make it the 10th": still before it
  const before = partsOf(text, clock, BEFORE_OR_AFTER.test(said) ? LEADS_TO : LEADS_BEFORE)
  const changed = anew.map(part => {
    const alike = before.filter(({ kind }) => kind === part.kind)
    // "12 machines on line 4", "15 machines"
    const [old, ...others] =
      alike.length > 1 ? alike.filter(one => isBesideSame(text, one, said, part)) : alike
    const isSame = old && !others.length && anew.filter(({ kind }) => kind === part.kind).length === 1
    const isHour = old && LEADS_TO_HOUR.test(text.slice(0, old.at))
    const [was, now] = [old ? text.slice(old.at, old.end) : '', said.slice(part.at, part.end)]
    const typed =
      isSame &&
      (part.kind === 'day'
        ? (dayAsWritten(was, now, text.slice(old.end)) ?? withPartOfDay(was, now))
        : inPlaceOf(was, now, isHour))
    const [sign, oldSign] = [signOf(said, part), old ? signOf(text, old) : '']
    // "shonibar sokal 8 tay", "bikal 4 tay": the morning stood with the day
    const [morning = ''] =
      (old && BEFORE_HOUR.exec(now)?.groups?.day && DAY_PART_LAST.exec(text.slice(0, old.at))) || []
    if (!typed || !sign || sign === oldSign)
      return typed ? { ...old, at: old.at - morning.length, typed } : undefined
    // "110 pieces" and "120%" are told in other ways
    const isOfSort = oldSign || /^\s?\p{L}/u.test(text.slice(old.end))
    return isOfSort ? undefined : { ...old, typed: sign === '%' ? `${typed}%` : `${sign}${typed}` }
  })
  const sure = changed.filter(one => one !== undefined)
  if (sure.length < changed.length) return undefined
  return sure
    .toSorted((one, other) => other.at - one.at)
    .reduce((all, { at, end, typed }) => all.slice(0, at) + typed + all.slice(end), text)
}

/** "Call the doctor", "at 3", "৩টায়": in the order of its language */
export function withHour(text: string, hour: string) {
  const isInBangla = /[\u0980-\u09ff]|(?:te|bo|ben|[cs]h?en?)$/iu.test(text) && !/^at /i.test(hour)
  if (isInBangla) return `${hour} ${text}`
  return `${text} ${/^[\d:.]+ ?[ap]\.?m/i.test(hour) ? 'at ' : ''}${hour}`
}

/** Whether the same thing is counted, as in "15 machines", or has that number, as in "line 5". */
function isBesideSame(text: string, old: Place, said: string, anew: Place) {
  const [before, now] = [wordsBeside(text, old), wordsBeside(said, anew)]
  return now.some((word, side) => word && word === before[side])
}
interface Place {
  at: number
  end: number
}
const wordsBeside = (text: string, { at, end }: Place) =>
  [/[\p{L}\p{M}]+(?=\s*$)/u.exec(text.slice(0, at)), /(?<=^\s*)[\p{L}\p{M}]+/u.exec(text.slice(end))].map(
    found => found?.[0].toLowerCase(),
  )

/** "My team", beside what they are told, has nothing that a day or a figure could put right, nor has a phone number where “500” is. */
export function holdsFigure(text: string, right: string, clock: Clock) {
  const isPhone = partsOf(comparable(right), clock).some(({ kind }) => kind === 'phone')
  return partsOf(text, clock).some(({ kind }) => (kind === 'phone') === isPhone)
}

/** "Come 7 no 8", "8 tay, sorry 9 tay": the last of two figures, where those are all and the first is no number of a line. */
export function asLastSaid(text: string) {
  const figures = text.match(FIGURE) ?? []
  return figures.length === 2 && !/[?？]/.test(text) ? text.replace(FIRST_SAID, '') : text
}

/** "12 Jan", "13": the same month, where a time names one day by its number. */
export function withDayNumber(time: string, right: string, clock: Clock): string | undefined {
  const [number] = /^\d{1,2}$/.exec(right.replace(/(?:st|nd|rd|th| tarikh)?[\s.!]*$/i, '')) ?? []
  const numbers = time.match(DAY_NUMBER) ?? []
  const anew = number && numbers.length === 1 ? time.replace(DAY_NUMBER, number) : undefined
  const [day, ...others] = anew ? daysIn(anew, clock) : []
  return day && day.from === day.to && !others.length ? anew : undefined
}
const DAY_NUMBER = /(?<![\d:.])\d{1,2}(?![\d:.])/g

/** "5%", "5 $", "$5" */
const signOf = (text: string, { at, end }: { at: number; end: number }) =>
  (/^\s?([%$€£৳₹])/.exec(text.slice(end)) ?? /([$€£৳₹])\s?$/.exec(text.slice(0, at)))?.[1] ?? ''

function partsOf(text: string, clock: Clock, leadsTo = LEADS_TO) {
  const days = daysIn(text, clock).map(({ at, end }) => {
    const [leads = ''] = leadsTo.exec(text.slice(at, end)) ?? []
    const [behind = ''] = BEHIND_DAY.exec(text.slice(end)) ?? []
    return { kind: 'day', at: at + leads.length, end: end + behind.length }
  })
  const figures = Array.from(text.matchAll(FIGURE_IN_FULL), ({ 0: typed, index, groups }) => {
    const { before = '' } = groups ?? {}
    // "kal sokal" is a day already
    const isOfDay = days.some(day => index < day.end && day.at < index + before.length)
    const at = isOfDay ? index + before.length : index
    return { kind: PHONE.test(typed) ? 'phone' : 'figure', at, end: index + typed.length }
  }).filter(({ at, end }) => !days.some(day => at < day.end && day.at < end))
  return [...days, ...figures]
}

/** "Tomorrow night at 8", "no, Sunday": still at night, or she comes at 8 in the morning */
function withPartOfDay(old: string, anew: string) {
  const [part = ''] = PART_OF_DAY.exec(old.replace(/^tonight$/i, 'today night')) ?? []
  return PART_OF_DAY.test(` ${anew}`) ? anew : `${anew}${part}`.replace(/^today night$/i, 'tonight')
}
const PART_OF_DAY = writtenSo(
  '\\s+(?:(?:in the )?(?:morning|afternoon|evening|night)|at noon|tonight|(?:sh?okal|bik[ae]l|dupur|sh?ondha|rat)e?',
  '|(?:সকাল|বিকাল|বিকেল|দুপুর|সন্ধ্যা|রাত)(?:ে|য়)?)$',
)

/** "5" for "4pm" is 5pm, and "7ta 45" for "8tar" is "7ta 45 er"; an hour is no price. */
function inPlaceOf(old: string, anew: string, isHour = false): string | undefined {
  const [was, now] = [old, anew].map(typed => BEFORE_HOUR.exec(typed)?.groups ?? {})
  const [before, behind] = [was, now].map(({ day = '', part = '' } = {}) => day + part)
  if (before || behind) {
    const hour = inPlaceOf(old.slice(before?.length), anew.slice(behind?.length), isHour)
    // "sokal 10 tay", "sare 11 tay": still in the morning
    return hour && `${now?.day ?? was?.day ?? ''}${now?.part ?? ''}${hour}`
  }
  const [, hour = ''] = HOUR.exec(old) ?? []
  const [, number = '', minutes = ''] = HOUR_IN_BANGLA.exec(anew) ?? []
  const ending = ENDINGS[hour.trim()]
  if (number && ending !== undefined) {
    // as the rest is written: "kal 8tar age", "৭টা ৪৫"
    const [hours, rest] = [number, minutes].map(/t/i.test(hour) ? latinDigits : banglaDigits)
    return rest ? `${hours}${/t/i.test(hour) ? 'ta' : 'টা'} ${rest}${ending}` : `${hours}${hour}`
  }
  const wasExact = Boolean(HOUR_IN_BANGLA.exec(old)?.[2])
  const plain = minutes ? `${number}:${minutes}` : anew
  if (HOUR.test(plain))
    return hour || isHour || wasExact || /^\d{1,2}(?::\d\d)?$/.test(old) ? plain : undefined
  if (!hour) return isHour || plain.includes(':') === old.includes(':') ? plain : undefined
  return /^(?:\d|1[0-2])(?::\d\d)?$/.test(plain)
    ? `${plain}${nearestHalf(old, plain, hour)}`
    : plain.includes(':')
      ? plain
      : undefined
}

/** "12" for "11am" is noon, and "2" for "10am" in the afternoon. */
function nearestHalf(old: string, anew: string, half: string) {
  if (!/[ap]\.?m/i.test(half)) return half
  const hourOf = (time: string) => Number.parseInt(latinDigits(time), 10) % 12
  const [isLate, hour] = [/p/i.test(half), hourOf(anew)]
  const was = hourOf(old) + (isLate ? 12 : 0)
  const isOther = Math.abs(hour + (isLate ? 0 : 12) - was) < Math.abs(hour + (isLate ? 12 : 0) - was)
  return isOther ? half.replace(/[ap]/i, isLate ? 'a' : 'p') : half
}

/** "7", "7tay", "7ta 45", "7:45" */
const HOUR_IN_BANGLA =
  /^([\d০-৯]{1,2})(?:(?::|\s?(?:ta|টা)\s)([0-5০-৫][\d০-৯])|\s?(?:t(?:a|ay|ar)|টায়|টার|টা))?$/iu
/** What goes behind the minutes, for how the hour ended */
const ENDINGS: Record<string, string> = Object.fromEntries(
  Object.entries({ ta: '', tay: ' e', tar: ' er', টা: '', টায়: ' এ', টার: ' এর' }).map(([hour, ending]) => [
    hour.normalize('NFKC'),
    ending,
  ]),
)
const LEADS_TO_HOUR = /(?<!\p{L})(?:at|before|by|after|until|till|around)\s$/iu

const PHONE = /^(?:88|৮৮)?[0০][1১][\d০-৯]{9}$/

const LEADS_TO = /^(?:(?:in|on|for|from|between|during|since|of|by|to|the)\s+)+/i
const BEFORE_OR_AFTER = /(?<!\p{L})(?:before|after|until|till)\s+/iu
const LEADS_BEFORE = /^(?:(?:before|after|until|till|in|on|for|from|between|during|since|of|by|to|the)\s+)+/i
const FIGURE =
  /(?<![\p{L}\p{M}\p{N}.,:-])[\d০-৯]+(?:[.,:][\d০-৯]+)*(?:\s?(?:[ap]\.?m\b|o'?clock\b|(?:ta|টা)\s[0-5০-৫][\d০-৯]|t(?:a|ay|ar)\b|(?:টায়|টার|টা)(?![\p{L}\p{M}])))?(?![\p{L}\p{N}-])/giu
const MORNING_OR_LATER = '(?:sh?okal|bik[ae]l|dupur|sh?ond[hy]a|rat|সকাল|বিকাল|বিকেল|দুপুর|সন্ধ্যা|রাত)(?:e|y|ে|য়)?'
/** "Sokal 10 tay", "সাড়ে ৭টায়", "half past 7" */
const BEFORE = [
  `(?<day>${MORNING_OR_LATER}\\s)?`,
  '(?<part>(?:half past|quarter (?:past|to)|sa[rd]+h?e|shadhe|p[ou]+ne|sh?[ou]wa|sh?oya|সাড়ে|পৌনে|সোয়া)\\s)?',
].join('')
const DAY_PART_LAST = writtenSo(`(?<![\\p{L}\\p{M}])${MORNING_OR_LATER} $`)
const BEFORE_HOUR = writtenSo(`^${BEFORE}(?=[\\d০-৯])`)
const FIGURE_IN_FULL = new RegExp(
  `(?<before>(?<![\\p{L}\\p{M}])${BEFORE}(?=[\\d০-৯]{1,2}(?:[:.]|\\s?(?:t[ae]|টা|[ap]\\.?m)|[\\s,.!।]*$)))?${FIGURE.source}`.normalize(
    'NFKC',
  ),
  'giu',
)
/** Of "line 7 no 8 machine" both are numbers of something; what has an hour, such as "8 tay", may go on with anything. */
const FIRST_SAID = new RegExp(
  `(?<!(?:line|machine|table|gate|floor|unit|block|room|number|order|style|lot|lane|size|no|লাইন|মেশিন|গেট|নম্বর|নং)\\.? ?)${FIGURE.source}[\\s,.]+(?:(?:no|na|না|wait|${OOPS})[\\s,.]+)+(?:(?:at|by) )?(?=${FIGURE.source}(?:[\\s.,!।]*$|(?<=\\p{L}\\p{M}*)\\s|\\s+(?:to(?:day|morrow)|tmrw|a?aj(?:ke)?|ka?l(?:ke)?|আজ(?:কে)?|কাল(?:কে)?|please|pls)(?![\\p{L}\\p{M}])))`.normalize(
    'NFKC',
  ),
  'iu',
)
const HOUR = /[\d০-৯](\s?(?:[ap]\.?m|o'?clock|t(?:a|ay|ar)|টায়|টার|টা))$/iu
const ALONG = new Set(
  `only just it its it's s is was that that's at on by to for from the make should be will not now actually sorry please pls i mean meant
  write say put change bolo bolen bolun likho lekho likhen lekhen likhe lekhe kore koro dao den din লিখো লেখো লেখেন লিখেন লিখুন লিখে করে করো দাও দেন দিন বলো বলেন বলুন
  eta ota hobe na e te এটা ওটা হবে না`
    .normalize('NFKC')
    .split(/\s+/),
)
