import { latinDigits } from '../../../../model/bangla-digits'
import {
  addDays,
  daysBetween,
  isDay,
  MONTH_NAMES,
  monthsAfter,
  sameDayIn,
  WEEKDAY_NAMES,
} from '../../../../model/dates'
import { periodOf } from '../../../../model/periods'
import { workdayAfter } from '../../../../model/time/leave'
import { SHORT_WEEKDAY } from '../../../../model/weekdays-said'
import { MOST_NAMED } from '../reading/read-words'
import { isSlip } from '../reading/slips'
import { DAY_RULES } from './day-rules'
import {
  AND,
  COUNT,
  countOf,
  IN,
  MODDHE,
  MONTH,
  MORE_THAN_THAT,
  NO_DATE,
  OR_ELSE,
  THIS,
  UNMISTAKABLE_MONTH,
  WEEKDAY,
  YEAR_FROM_NOW,
} from './day-words'
import { withDaysBeside } from './days-beside'
import { withMonthsSpelled } from './months-spelled'
import { type Clock, daysFrom, monthOf, type Named, oneDay } from './named-days'

/** Days that a text names, and where in it. */
export interface NamedDays extends Named {
  at: number
  end: number
}

const LONG_NAMES = [...WEEKDAY_NAMES, ...MONTH_NAMES, 'quarter']
  .map(name => name.toLowerCase())
  .filter(name => name.length > 5)

/** "Thrusday", "novmber" and "quater" are times, too, and so are "রবি সোম" and "robi o budhbar", though Robi alone is a name. */
export const withDaysSpelled = (text: string) =>
  withMonthsSpelled(text)
    .replace(/(?<![\p{L}\p{M}])[a-z]{5,10}(?![\p{L}\p{M}])/giu, typed => {
      const word = typed.toLowerCase()
      // "januarir", "januaryr": that of January
      const plain = word.replace(/(?<=[iy])r$/, '')
      return LONG_NAMES.includes(word.replace(/s$/, ''))
        ? typed
        : (LONG_NAMES.find(name => name === plain || isSlip(plain, name)) ?? typed)
    })
    .replace(THEN_AS_WELL, '$1')
    .replace(OF_MONTH, '$1')
    .replace(SHORT_DAYS, days => days.replace(SHORT_DAY, day => day + (/[a-z]$/i.test(day) ? 'bar' : 'বার')))
    .replace(LAST_ONES, '$1 $2')
    .replace(YEAR_FIRST, '$2 $1')
    .replace(LAST_BESIDE_THIS, '$<month> last year')
    .replace(YEAR_APART, (_, month, between, year) => `${month} ${year}${between}`)
    .replace(MONTH_APART, (_, year, between, month) => `${month} ${year}${between}`)
    .replace(NEXT_IN_LATIN, 'agami')
    .replace(SO_FAR, '')
    .replace(SIDE_BY_SIDE, (both, first, next) =>
      Number(latinDigits(next)) === Number(latinDigits(first)) + 1 ? `${first} and ${next}` : both,
    )
    .replace(LISTED, (listed, days, month) => eachWithMonth(listed, days, day => `${day} ${month}`))
    .replace(LISTED_AFTER, (listed, month, days) => eachWithMonth(listed, days, day => `${month} ${day}`))
    .replace(NOT_SAID_AGAIN, '$1 $2')
    .replace(ON_BOTH, '$1 and on the $2')
    .replace(ONLY_BOTH, 'on the $1 and on the $2')
    .replace(FROM_ONE_TO_OTHER, (span, first, than, then) => {
      if (!ROSE_OR_FELL.test(text)) return span
      return than === 'to' ? `in ${then} compared to ${first}` : `${first} er cheye ${then}`
    })

/** "Agami soptaheo", "আগামী মাসেও": then, too */
const THEN_AS_WELL =
  /(?<![\p{L}\p{M}])((?:sh?o[pb]taho?|mash?|bocho?r|[a-z]{3,8}bar)e|(?:সপ্তাহ|মাস|বছর|[\p{L}\p{M}]{2,8}বার)ে)(?:o|ও)(?![\p{L}\p{M}])/giu

/** "This November and last November": not the same twice */
const LAST_BESIDE_THIS = new RegExp(
  `(?:last|goto|গত) (?<month>${UNMISTAKABLE_MONTH})(?:(?<=(?:this|ei|এই) \\k<month>(?![\\p{L}\\p{M}]).*)|(?=(?![\\p{L}\\p{M}]).*(?:this|ei|এই) \\k<month>))(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'giu',
)

/** "Last months pay", "this weeks applicants" without its sign; "the last months" are several */
const LAST_ONES = /(?<!\b(?:the|in|for|over) )\b(last|this|next) (month|week|year)s\b/gi

/** "How many leads this month vs last?" */
const NOT_SAID_AGAIN =
  /((?<=\b(?:this|last) (week|month|quarter|year)(?:'s)?\s.{0,40})\b(?:vs\.?|versus|than|against|over|and|or|n|(?:compared? )?(?:to|with)) (?:the )?(?:last|previous|this))(?: one)?(?=[^\p{L}\p{N}]*$|[,.?!;])/iu

/** "2025 saler december e": the December of that year, not of this one */
const YEAR_FIRST = new RegExp(
  `(?<![\\p{L}\\p{M}\\p{N}]|(?:${UNMISTAKABLE_MONTH})${IN},? )((?:20|২০)[\\d০-৯]{2})(?:[ -]?(?:sh?aler|er|সালের|এর))? ((?:${UNMISTAKABLE_MONTH})${IN})(?![\\p{L}\\p{M}]| [\\d০-৯])`.normalize(
    'NFKC',
  ),
  'giu',
)

/** What holds one time against another, or names both. */
const HELD_AGAINST =
  'than|with|vs|versus|to|from|since|over|against|as|compared?|or|theke|cheye|chaite|tulonay|থেকে|চেয়ে|চাইতে|তুলনায়'
const FEW_BETWEEN = `((?: (?!(?:${HELD_AGAINST}|${AND})(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}'’]+){1,5}?)`
const IN_QUESTION =
  '(?<=^(?!(?:please |pls )?(?:tell|ask|message|write|send|remind|add|note|post)(?! me)\\b).{0,80}(?<![\\p{L}\\p{M}]))'
/** "November sales last year", "october er beton koto chilo goto bochor" */
const YEAR_APART = new RegExp(
  `${IN_QUESTION}((?:${UNMISTAKABLE_MONTH})${IN})${FEW_BETWEEN} ${YEAR_FROM_NOW}(?=[^\\p{L}\\p{N}]*$)`.normalize(
    'NFKC',
  ),
  'iu',
)
/** "What were last year's sales in November?" */
const MONTH_APART = new RegExp(
  `${IN_QUESTION}${YEAR_FROM_NOW}(?:'s)?${FEW_BETWEEN} ((?:${UNMISTAKABLE_MONTH})${IN})(?=(?: e)?[^\\p{L}\\p{N}]*$)`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Samner mashe", সামনের মাসে */
const NEXT_IN_LATIN = /\bsh?amner(?= (?:mash?|month|sh?[oa]ptah|week|bochor|year|\w+(?:bar|day)))/gi

/** "Aj porjonto ei mashe": this month says as much, and never all of the year until today */
const TO_TODAY = '(?:(?:aa?j|আজ)(?:ke|কে)? ?(?:por[jz]onto|পর্যন্ত)|(?:until|till|up to|upto) (?:today|now))'
const RUNNING = `(?:${THIS}) (?:we+k|month|year|sh?[oa]ptah?o?|mash?|bochh?or|সপ্তাহ|মাস|বছর)${IN}`
const SO_FAR = new RegExp(
  `(?<![\\p{L}\\p{M}])${TO_TODAY} (?=(?:in |for )?${RUNNING}(?![\\p{L}\\p{M}]))|(?<=(?<![\\p{L}\\p{M}])${RUNNING}) ${TO_TODAY}(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'giu',
)

const LISTED_DAY = '[\\d০-৯]{1,2}(?:st|nd|rd|th)?'

/** "3 4 January" */
const SIDE_BY_SIDE = new RegExp(
  `(?<![\\p{L}\\p{M}\\p{N}:.,/-]|(?:line|gate|floor|room|unit|no\\.?) )([\\d০-৯]{1,2})(?:st|nd|rd|th)? ([\\d০-৯]{1,2})(?=(?:st|nd|rd|th)? (?:${MONTH}|tarikh|তারিখ))`.normalize(
    'NFKC',
  ),
  'giu',
)

/** "13, 14 and 17 January", "the 3rd and 5th of February", "১৩ আর ১৭ তারিখ" */
const LISTED = new RegExp(
  `(?<![\\p{L}\\p{M}\\p{N}:.,/-]|between (?:the )?)(${LISTED_DAY}(?:(?:\\s*,\\s*|\\s*(?:,\\s*)?${AND}\\s+)(?:the )?${LISTED_DAY}){1,9})(?: of)? ?(${MONTH}|tarikh(?:er?)?|তারিখ(?:ের?)?)(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'giu',
)

/** "Januarir 5 ar 6 tarikh": those of that month */
const OF_MONTH = new RegExp(
  `(?<![\\p{L}\\p{M}])(${MONTH} ${LISTED_DAY}(?:\\s*,\\s*${LISTED_DAY}){0,8}\\s*${AND}\\s+${LISTED_DAY}) ?(?:tarikh(?:er?)?|তারিখ(?:ের?)?)(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'giu',
)

/** "February 10 and 12", though "February 10 and 12 people" names only one */
const LISTED_AFTER = new RegExp(
  `(?<![\\p{L}\\p{M}]|between )${MONTH} (${LISTED_DAY}(?:\\s*,\\s*${LISTED_DAY}){0,8}\\s*(?:,\\s*)?${AND}\\s+(?:the )?${LISTED_DAY})(?!${NO_DATE})`.normalize(
    'NFKC',
  ),
  'giu',
)

/** "On the 13th and 17th" */
const ON_BOTH = new RegExp(
  `\\b(on the \\d{1,2}(?:st|nd|rd|th)) (?:and|&) (?:the )?(\\d{1,2}(?:st|nd|rd|th))\\b(?! (?:of )?${MONTH})`,
  'gi',
)

/** "3rd and 4th" as an answer */
const ONLY_BOTH =
  /^(?:the )?(\d{1,2}(?:st|nd|rd|th)) (?:and|&|n) (?:the )?(\d{1,2}(?:st|nd|rd|th))(?=[^\p{L}\p{N}]*$)/iu

const WHOLE_TIME = `(?:(?:${UNMISTAKABLE_MONTH})${IN}(?: (?:19|20)\\d\\d)?|(?:last|this|goto|ei|গত|এই) (?:week|month|quarter|year|mash?|sh?[oa]ptaho?|bochh?or|মাস|সপ্তাহ|বছর)${IN})`
/** How people say that something became more or less */
export const ROSE = `\\b(?:go|goes|going|went|gone) (?:up|down)|\\b(?:r[io]se|risen|increased?|grow|grew|grown|f[ae]ll|fallen|drop|dropped|decreased?|improved?)\\b|(?<!\\p{L})(?:b[ae]re?|kome?)(?:chh?|s|l)[eo]|(?:বেড়ে|বাড়|কমে|কম)(?:ছে|ল)`
/** "Did sales go up from November to December?": one is held against the other, and not all of it against what was before */
const ROSE_OR_FELL = new RegExp(
  `^(?:\\S+ .*(?:${ROSE})|(?:how|did|has|have) .*\\bchanged?\\b)`.normalize('NFKC'),
  'iu',
)
const FROM_ONE_TO_OTHER = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:from )?(${WHOLE_TIME}) (to|theke|থেকে) (${WHOLE_TIME})(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

/** Two that follow each other are one period as they stand. */
function eachWithMonth(listed: string, days: string, withMonth: (day: string) => string) {
  const [first = 0, second, ...others] = (latinDigits(days).match(/\d+/g) ?? []).map(Number)
  if (second === first + 1 && !others.length) return listed
  return days.replace(/(?:the )?([\d০-৯]+(?:st|nd|rd|th)?)/gi, (_, day) => withMonth(day))
}

const ALONE = '(?![\\p{L}\\p{M}])'
const SHORT_DAY = new RegExp(`(?<![\\p{L}\\p{M}])(?:${SHORT_WEEKDAY})(?<!bar)${ALONE}`, 'giu')
const ANY_DAY = `(?:${SHORT_WEEKDAY})(?:bar|বার)?${ALONE}`
/** Somebody may be called Robi, and another Soni. */
const SHORT_DAYS = new RegExp(
  `(?<![\\p{L}\\p{M}])${ANY_DAY}(?:(?:\\s*[,–-]\\s*|\\s+)(?:(?:${AND}|theke|থেকে)\\s+)?${ANY_DAY})+(?!\\s(?:ke|re|bh?ai|vai|apa|কে|ভাই|আপা)${ALONE})`,
  'giu',
)

/** The days that a text names, in English, in Bangla, or in Bangla with Latin letters. */
export function daysIn(text: string, clock: Clock): NamedDays[] {
  const typed = latinDigits(text).replace(AS_THING, ' '.repeat('টা'.length))
  const found: NamedDays[] = []
  // each letter belongs to one of them
  const taken = new Uint8Array(typed.length)
  for (const { phrase, isMeant, read } of DAY_RULES)
    for (const match of typed.matchAll(phrase)) {
      const { index: at } = match
      const end = at + match[0].length
      if (taken.subarray(at, end).includes(1) || isMeant?.(clock, match.slice(1)) === false) continue
      // "31 February" is no day, and not the whole of February either
      taken.fill(1, at, end)
      const isPast =
        SINCE.test(typed.slice(Math.max(0, at - 12), at)) ||
        /^since\b/i.test(match[0]) ||
        ILL_FROM_THERE.test(typed.slice(end, end + 40)) ||
        SINCE_IN_BANGLA.test(typed.slice(end, end + 80))
      const named = read(isPast ? { ...clock, tense: 'past' } : clock, match.slice(1))
      if (named && isDay(named.from) && isDay(named.to)) found.push({ ...named, at, end })
    }
  found.sort((one, other) => one.at - other.at)
  const named = withDaysBeside(typed, found.slice(0, MOST_NAMED), clock)
  return inTurn(typed, inTheirWeek(typed, joined(typed, inOneYear(typed, named))))
    .map(one => untilNow(typed, one, clock))
    .map(one => fromNow(typed, one, clock))
    .map(one => (one.from === one.to ? withCount(typed, one, clock) : one))
    .map(one => withPart(typed, one))
    .map(one => onOneSide(typed, one, clock))
    .map(one => byThen(typed, one, clock))
    .map(one => ({ ...one, end: one.end + (THING.exec(text.slice(one.end))?.[0].length ?? 0) }))
    .map(one => ({ ...one, at: one.at - (LEADS_TO.exec(typed.slice(0, one.at))?.[0].length ?? 0) }))
}

const THING = /^(?:টা|টি)(?![\p{L}\p{M}])/u
/** নভেম্বরেরটা, "that of November", which others write apart */
const AS_THING = new RegExp(
  `(?<=(?<![\\p{L}\\p{M}])(?:${MONTH}|${WEEKDAY}|(?:মাস|সপ্তাহ|বছর|তারিখ|(?:আজ|(?:গত|আগামী)?কাল)(?:কে)?|পরশু)(?:ের|র)?))${THING.source.slice(1)}`.normalize(
    'NFKC',
  ),
  'giu',
)

/** "on 25 December", "by Friday": it belongs to the day. */
const LEADS_TO = /(?<![\p{L}\p{M}\p{N}])(?:in|on|for|from|between|during|since|of|by)\s+(?:the\s+)?$/iu

/** "Sunday morning", "kal sokale" */
function withPart(text: string, one: NamedDays): NamedDays {
  const part = one.from === one.to ? PART_OF_DAY.exec(text.slice(one.end))?.[0] : undefined
  return part ? { ...one, end: one.end + part.length } : one
}

const PART_OF_DAY =
  /^\s+(?:(?:in the )?(?:morning|afternoon|evening|night)|(?:at )?noon|(?:sh?okal|bik[ae]l|dupur|sh?ondha|rat)e?|(?:সকাল|বিকাল|বিকেল|দুপুর|সন্ধ্যা|রাত)(?:ে|য়)?)(?![\p{L}\p{M}])/iu

/** "November and December last year": both of that year */
const inOneYear = (text: string, found: NamedDays[]) =>
  found.map((one, place) => {
    const next = found[place + 1]
    const isMonth = [one, next].every(each => each && daysBetween(each.from, each.to) > 26)
    const isOpen = one.again === 'year' && next && !next.again && BOTH.test(text.slice(one.end, next.at))
    return isOpen && isMonth && next.label.startsWith('in ') && one.from.slice(5) < next.from.slice(5)
      ? { ...one, ...monthOf(sameDayIn(next.from.slice(0, 4), one.from)) }
      : one
  })

/** "Monday to Wednesday" is one period. */
function joined(text: string, found: NamedDays[]) {
  const all: NamedDays[] = []
  for (const next of found) {
    const last = all.at(-1)
    const between = last ? text.slice(last.end, next.at) : ''
    const behind = last ? betweenThem(text, last, next) : undefined
    if (last && UNTIL_BEFORE.test(between)) {
      const to = addDays(comingAfter(next, addDays(last.from, 1)), -1)
      all[all.length - 1] = { ...daysFrom(last.from, to), at: last.at, end: next.end }
    } else if (last && (UNTIL.test(between) || behind !== undefined))
      all[all.length - 1] = {
        ...daysFrom(...fromTo(last, next)),
        ...(last.again && { again: last.again }),
        ...(last.isWeekday && { isWeekday: true }),
        at: last.at,
        end: next.end + (behind?.length ?? 0),
      }
    else all.push(next)
  }
  return all
}

/**
 * "Between July and September", "july ar september er moddhe" have August as well, while a difference between them is of those
 * two: what says so behind them, if it does.
 */
function betweenThem(text: string, first: NamedDays, last: NamedDays) {
  if (!ONLY_AND.test(text.slice(first.end, last.at)) || HELD_APART.test(text) || ROSE_OR_FELL.test(text))
    return undefined
  return BETWEEN_BEFORE.test(text.slice(0, first.at)) ? '' : BETWEEN_BEHIND.exec(text.slice(last.end))?.[0]
}

const ONLY_AND = new RegExp(`^\\s+${AND}\\s+(?:the\\s+)?$`, 'iu')
const BETWEEN_BEFORE = /(?<!\p{L})between\s+(?:the\s+)?$/iu
const BETWEEN_BEHIND = /^\s*(?:er\s+|এর\s+)?(?:mod?dh?e|majh?e|মধ্যে|মাঝে)(?![\p{L}\p{M}])/iu
const HELD_APART = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:differ|compar|chang|which (?:one|is|was)|tofat|parthok|tulona|konta|তফাত|পার্থক্য|তুলনা|কোনটা)'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "1 December to 5 December 2025": both of that year */
function fromTo(first: NamedDays, last: NamedDays): [from: string, to: string] {
  const to = comingAfter(last, first.from)
  if (to >= first.from || first.again !== 'year') return [first.from, to]
  const sameYear = sameDayIn(to.slice(0, 4), first.from)
  return [sameYear > to ? sameDayIn(String(Number(to.slice(0, 4)) - 1), sameYear) : sameYear, to]
}

/** "Next week Sunday to Tuesday", "robibar agami shoptahe": those of that week */
function inTheirWeek(text: string, found: NamedDays[]) {
  const all: NamedDays[] = []
  for (const next of found) {
    const last = all.at(-1)
    const isBeside = last !== undefined && BESIDE.test(text.slice(last.end, next.at))
    const [week, days] = last && isWeek(last) ? [last, next] : [next, last]
    if (isBeside && days?.isWeekday && isWeek(week)) {
      const later = Math.floor(daysBetween(week.from, days.from) / 7) * -7
      const [from, to] = [addDays(days.from, later), addDays(days.to, later)]
      all[all.length - 1] = { ...daysFrom(from, to), at: last.at, end: next.end }
    } else if (isBeside && isWeek(week) && days && week.from <= days.from && days.to <= week.to)
      all[all.length - 1] = { ...days, at: last.at, end: next.end }
    else all.push(next)
  }
  return all
}

/** "Monday and Wednesday": the Wednesday after that Monday; "tomorrow, Thursday" is one day */
function inTurn(text: string, found: NamedDays[]) {
  const all: NamedDays[] = []
  for (const next of found) {
    const last = all.at(-1)
    const isBeside = last && next.again === 'week' && BOTH.test(text.slice(last.end, next.at))
    const day = isBeside && daysBetween(last.from, last.to) < 7 ? comingAfter(next, last.from) : next.from
    if (isBeside && day === last.from) all[all.length - 1] = { ...last, end: next.end }
    else all.push(day === next.from ? next : { ...next, ...oneDay(day) })
  }
  return all
}

const isWeek = ({ from, to, label }: NamedDays) => daysBetween(from, to) === 6 && / week$/.test(label)
const BESIDE = /^(?:,?\s+(?:on |of )?)$/i

const UNTIL = /^\s*(?:(?:to|till|until|through|upto|up to|and until|-|–|—|theke|থেকে|only)\s*){1,2}$/i

/** "From tomorrow until before Sunday" */
const UNTIL_BEFORE = /^\s*(?:theke |থেকে )?(?:until|till) before\s+(?:the\s+)?$/i

/** "Since July", "from July to now", "অক্টোবর থেকে" */
function untilNow(text: string, one: NamedDays, { today, goesOn }: Clock): NamedDays {
  const [toNow] = TO_NOW.exec(text.slice(one.end)) ?? FROM_THERE.exec(text.slice(one.end)) ?? []
  // sales "from yesterday" are those of that day
  const isFrom =
    goesOn && one.from === one.to && one.label !== 'yesterday' && FROM.test(text.slice(0, one.at))
  const isSince = isFrom || SINCE.test(text.slice(0, one.at)) || /^since\b/i.test(text.slice(one.at))
  if (one.from >= today || !(isSince || toNow)) return one
  return { ...daysFrom(one.from, today), at: one.at, end: one.end + (toNow?.length ?? 0) }
}

const SINCE = /\bsince\s+(?:the\s+)?$/i
const FROM = /\bfrom\s+(?:the\s+)?$/i
/** "Until Sunday", "robibar porjonto": from today on, or from what was spoken of before */
function fromNow(text: string, one: NamedDays, { today, tense, beside }: Clock): NamedDays {
  const [before = ''] = UNTIL_THEN.exec(text.slice(0, one.at)) ?? []
  const [after = ''] = before ? [] : (AS_LAST_DAY.exec(text.slice(one.end)) ?? [])
  const from = beside && beside.from >= today ? beside.from : today
  // "until today" tells of what was
  const isOver = one.to < today || tense === 'past' || (one.to === today && !one.again && !isAhead(tense))
  if (!(before || after) || isOver || isSpan(one)) return one
  // on a Wednesday, "until Wednesday" is the next
  const to = one.again === 'week' ? comingAfter(one, addDays(from, 1)) : one.to
  return {
    ...daysFrom(to < from ? today : from, to),
    ...{ day: to, at: one.at - before.length, end: one.end + after.length },
  }
}

/** "Sombar theke osustho" tells what is, whatever is wanted for it. */
const ILL_FROM_THERE =
  /^\s*(?:theke|থেকে)\s(?:\S+\s){0,2}?(?:[ao]sh?ustho|jw?or|sick|অসুস্থ|জ্বর)(?![\p{L}\p{M}]|\s+(?:leave|chh?uti|লিভ|ছুটি))/iu

/** "July theke mot sell koto", "july theke ekhon porjonto": since the last one, as no leave from then on is counted */
const SINCE_IN_BANGLA =
  /^\s*(?:theke|থেকে)\s(?:(?:ekhon|এখন) ?(?:porjonto|পর্যন্ত)|(?!.*(?:chh?uti|leave|din|ছুটি|দিন)).*(?:koto|কত)(?![\p{L}\p{M}]))/iu

const UNTIL_THEN =
  /(?<![\p{L}\p{M}])(?:until|till?|up ?(?:to|till?|until)|through)\s+(?:the\s+)?(?:end\s+(?:of\s+(?:the\s+)?)?)?$/iu
const AS_LAST_DAY = /^\s*(?:por[jz]onto|পর্যন্ত|obdhi|অবধি)(?![\p{L}\p{M}])/iu

/** "By Sunday", "before Sunday", "robibar er moddhe": all that comes until then */
function byThen(text: string, one: NamedDays, { today }: Clock): NamedDays {
  const [before = ''] = BY_THEN.exec(text.slice(0, one.at)) ?? []
  const [after = ''] = before ? [] : (BY_THEN_IN_BANGLA.exec(text.slice(one.end)) ?? [])
  const isBy = before || after || /^by\s/i.test(text.slice(one.at))
  if (!isBy || one.from <= today) return one
  const to = /before|ag|আগ/i.test(before + after) ? addDays(one.from, -1) : one.to
  const { at: _, end: __, ...itself } = one
  return {
    ...(to === today ? oneDay(to) : daysFrom(today, to)),
    ...{ itself, day: to, at: one.at - before.length, end: one.end + after.length },
  }
}

const BY_THEN = /(?<![\p{L}\p{M}])(?:by|(?<!\bday )before|no(?:t)? later than)\s+(?:the\s+)?$/iu
const BY_THEN_IN_BANGLA = new RegExp(
  `^\\s*(?:er\\s+|এর\\s+)?(?:${MODDHE}|majh?e|ag[ea]i?|মাঝে|আগেই?)(?![\\p{L}\\p{M}])`,
  'iu',
)

/**
 * "Before 2020", "until October", "after October", "২০২২ সালের পরে": all that was until that began or was over, or since then.
 * What adds up does so from the beginning of its year, or of the time that was spoken of.
 */
function onOneSide(text: string, one: NamedDays, clock: Clock): NamedDays {
  const { today, tense } = clock
  const sides = [SIDE, UNTIL_THEN, BY_THEN].flatMap(side => side.exec(text.slice(0, one.at)) ?? [])
  const behind = [SIDE_IN_BANGLA, AS_LAST_DAY].flatMap(side => side.exec(text.slice(one.end)) ?? [])
  const [before = ''] = sides
  const [after = ''] = before ? [] : behind
  const side = before || after || (/^by\s/i.exec(text.slice(one.at))?.[0] ?? '')
  if (/^after/i.test(before) && SALARIES_THEN.test(text.slice(one.end))) return one
  const isAfter = /after|^\s*(?:er\s+|এর\s+)?(?:por(?![jz])|পর(?!্য))/iu.test(side)
  const isBefore = /before|ag|আগ/i.test(side)
  const isUntil = !isAfter && !isBefore
  // before the running month is over all the same
  const last = isUntil || one.from === one.to ? one.to : isBefore ? one.from : one.to
  if (
    !side ||
    (isUntil
      ? isAhead(tense) || isSpan(one) || one.from > today || (last > today && tense !== 'past')
      : last >= today)
  )
    return one
  const place = { at: one.at - before.length, end: one.end + after.length }
  const label = one.label.replace(/^(?:in|on) /, '')
  if (isAfter) return { from: addDays(one.to, 1), to: today, label: `after ${label}`, ...place }
  const to = isBefore ? addDays(one.from, -1) : one.to
  const from = beginningOf(one, to, clock)
  return from === FIRST_DAY
    ? { from, to, label: `${isBefore ? 'before' : 'until'} ${label}`, ...place }
    : { ...daysFrom(from, to), ...place }
}

function beginningOf(one: NamedDays, to: string, { beside, yearBegins }: Clock) {
  const isWithin = beside && beside.from < one.from && to <= beside.to && beside.from > FIRST_DAY
  if (isWithin && daysBetween(beside.from, beside.to) > 31) return beside.from
  return yearBegins && daysBetween(one.from, one.to) < 300 ? periodOf(to, 12, yearBegins).from : FIRST_DAY
}

/** "From 3 to 5 January" has its beginning. */
const isSpan = ({ from, to, label }: NamedDays) => from !== to && label.startsWith('from ')
const isAhead = (tense: Clock['tense']) => tense !== undefined && tense !== 'past' && tense !== 'near'

export const FIRST_DAY = '2000-01-01'
const SIDE = /(?<![\p{L}\p{M}])(?<!\b(?:day|week|month|year)s? )(?:before|after)\s+(?:the\s+)?$/iu
/** "How much is left after October's salaries?" asks for no time after October. */
const SALARIES_THEN = /^(?:['’]s)?\s+(?:salaries|wages|payroll)(?!\p{L})/iu
const SIDE_IN_BANGLA = /^\s*(?:er\s+|এর\s+)?(?:ag[ea]i?|pore?|আগেই?|পরে?)(?![\p{L}\p{M}])/iu

const TO_NOW = /^\s*(?:to|till|until|up to|upto|-|–)\s*(?:now|date)(?![\p{L}\p{N}])/iu

function comingAfter({ to, again, isWeekday }: NamedDays, from: string) {
  if (isWeekday) return addDays(to, Math.ceil(daysBetween(to, from) / 7) * 7)
  return to < from && again ? sameDayIn(String(Number(to.slice(0, 4)) + 1), to) : to
}

/** "3 days from Monday", "from Monday for 3 days": those on which the company works. "A week from Monday" has seven. */
function withCount(text: string, one: NamedDays, { isOpen }: Clock): NamedDays {
  const [from = ''] = FROM_THERE.exec(text.slice(one.end)) ?? []
  const before = (from ? COUNTED_IN_BANGLA : COUNTED).exec(text.slice(0, one.at))
  const after = before ? undefined : COUNTED_AFTER.exec(text.slice(one.end))
  const [, counted = 'one', isWeeks, isMonths] = before ?? after ?? []
  const count = countOf(counted)
  if (!(count > 1 || isWeeks || isMonths)) return { ...one, end: one.end + from.length }
  const to = isMonths
    ? addDays(monthsAfter(one.from, count), -1)
    : isWeeks
      ? addDays(one.from, 7 * count - 1)
      : lastCounted(one.from, count, isOpen)
  const end = one.end + (after?.[0] ?? from).length
  return { ...one, ...daysFrom(one.from, to), at: before?.index ?? one.at, end }
}

/** "3 days from the 10th", with Eid from the 10th to the 12th: those, and not three others behind them. No weekend has three. */
function lastCounted(from: string, count: number, isOpen: Clock['isOpen']) {
  const named = Array.from({ length: count }, (_, day) => addDays(from, day))
  return count < 3 || named.some(isOpen)
    ? workdayAfter(from, isOpen(from) ? count - 1 : count, isOpen)
    : addDays(from, count - 1)
}

const COUNTED = new RegExp(
  `(?<![\\p{L}\\p{N}])${COUNT}\\s*(?:days?|(weeks?)|(months?))(?!\\p{L})[^.?!\\d]{0,20}\\b(?:from|starting|beginning)(?: on)?\\s*$`,
  'iu',
)
/** "2 din robibar theke" */
const COUNTED_IN_BANGLA = /(\d{1,2}|ek|এক) ?(?:din|দিন|(sh?optah?o?|সপ্তাহ)|(mash?|মাস))\s*$/i
/** "From Sunday for 3 days", "robibar theke 3 din" */
const COUNTED_AFTER = new RegExp(
  `^\\s*(?:(?:until|for|theke|থেকে)\\s+)+${COUNT}\\s*(?:days?|din|দিন|(weeks?|sh?optah?o?|সপ্তাহ)|(months?|mash?|মাস))(?:er|ের)?(?![\\p{L}\\p{M}])`,
  'iu',
)
const FROM_THERE = new RegExp(
  `^\\s*(?:theke|থেকে)(?![\\p{L}\\p{M}]|${MORE_THAN_THAT})`.normalize('NFKC'),
  'iu',
)

/** "I need Sunday and Monday off" is one leave. */
export const oneAfterAnother = (text: string, named: NamedDays[]) =>
  joinedWhere((last, next) => BOTH.test(text.slice(last.end, next.at)), named)

/** "Who is off today or tomorrow?" is about both; of what is over, “or” mostly asks which was better. */
export const eitherOfThem = (text: string, named: NamedDays[], today: string) =>
  joinedWhere((last, next) => last.to >= today && OR.test(text.slice(last.end, next.at)), named)

function joinedWhere(isOne: (last: NamedDays, next: NamedDays) => boolean, named: NamedDays[]) {
  const all: NamedDays[] = []
  for (const next of named) {
    const last = all.at(-1)
    if (last && addDays(last.to, 1) === next.from && isOne(last, next))
      all[all.length - 1] = { ...daysFrom(last.from, next.to), at: last.at, end: next.end }
    else all.push(next)
  }
  return all
}

const BOTH = new RegExp(`^(?:\\s*,)?\\s*(?:${AND}\\s+(?:on\\s+)?)?$`, 'iu')
const OR = new RegExp(`^(?:\\s*,)?\\s*${OR_ELSE}\\s+(?:on\\s+)?$`, 'iu')
