/*
 * Narrows what a skill has told to the lines within a limit that the person named. `keptToLimit`
 * finds the limit in the last thing said, has the skill look with its lists in full, and hands the
 * text to `withinLimit`. There `readLimit` turns the words into a unit and a test, `sizeIn`
 * measures each line in that unit, and the lines that pass are put under a new count. If a line of
 * a measured list has no clear size, nothing is narrowed and the answer is told as usual.
 */
import { daysBetween, todayBd } from '../../../model/dates'
import { formatTakaGrouped } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { numbersSaid } from '../../../model/numbers-said'
import { plural, upperFirst } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import { TAKA } from '../../kernel/figure'
import { limitSaid, someLimit } from '../../kernel/limit-said'
import { MOST_POINTS, pointsOf, readPoints, withAllPoints } from '../../kernel/points'
import type { Found } from '../../kernel/skill'
import { dayIn, firstDayIn } from './after-answer/day-told'
import { AND_MORE } from './after-answer/points-told'
import { countIn, timeIn } from './after-answer/sizes-told'
import { countOf } from './days/day-words'
import { timesCompared } from './days/times-compared'
import type { Turn, Use } from './engine'
import { figuresTold } from './figure-told'
import type { Request } from './reading/read-request'
import { comparable } from './reading/read-words'
import { writtenSo } from './reading/written-so'
import { think } from './thinking'
import { withCount } from './without-those-named'

/**
 * "Unpaid invoices over 1 lakh", "who has more than 10 days left?": no skill has to know such a limit, as the lines of what it found tell
 * which are within it. Where they do, `limit` is what was said of it.
 */
export async function keptToLimit<Outcome extends object>(
  call: ReadCall,
  turn: Turn,
  use: Use,
  look: () => Promise<Outcome>,
): Promise<Outcome & { limit?: string }> {
  const place = turn.messages.findLastIndex(({ who }) => who === 'person')
  const said = turn.messages[place]
  const text = use.apart?.said ?? said?.text ?? ''
  // Tried first on the bare words, so that a message without a limit goes straight to the skill
  // and isn't read by `think`.
  if (said?.who !== 'person' || !LIMITS.some(limits => limits.test(comparable(text)))) return look()
  // The turn is cut off after the person's message, so that it is read as it stood when it was
  // said.
  const { request } = think(call, { ...turn, messages: turn.messages.slice(0, place + 1) }, { ...said, text })
  const limit = limitIn(request)
  // The first run of digits, or all the words where there are none: “3” of “more than 3 days”, but
  // the whole of “more than a week”.
  const [figure = limit] = limit?.match(/[\d০-৯]+/u) ?? []
  // A value of the use that has these digits in it counts as the limit being in the skill's hands
  // already, and its answer is then left alone.
  const isTaken = Object.values(use.values).some(value => figure && String(value).includes(figure))
  if (!limit || isTaken) return look()
  // Lines beyond the usual end of a list must be measured too; each text told from here on has to
  // be cut again by `inShort`.
  const found = await withAllPoints(look)
  if (!('text' in found) || typeof found.text !== 'string' || 'acts' in found) return found
  const told = withinLimit(found.text, request, todayBd(call.now))
  if (!told) return { ...found, text: inShort(found.text) }
  // The people and the main figure belong to the whole list, so they are dropped; parties stay
  // only where the narrowed text still names them.
  const { people: _, parties, ...rest } = found as Partial<Found>
  const left = parties?.filter(name => told.includes(name))
  return { ...(rest as Outcome), text: told, limit, figures: { main: null }, ...(left && { parties: left }) }
}

/** Nothing where the lines don't tell which are within it. */
export function withinLimit(text: string, request: Pick<Request, 'text' | 'days'>, today: string) {
  const said = limitIn(request)
  const limit = said && readLimit(request.text, said)
  const parts = partsOf(text).map(part => ({ ...part, ...readPoints(part.lines) }))
  // A list in which no line has a size isn't what the limit speaks of. It is kept aside and told
  // below, in `rest`.
  const lists = parts.flatMap(part => {
    const sizes = part.all.map(line => (limit ? sizeIn(line, limit, today) : undefined))
    return sizes.some(size => size !== undefined) ? { ...part, sizes } : []
  })
  // One line without a size, or a list that isn't whole, would make “2 of 3” untrue. `every` also
  // holds for no lists at all, hence the check of `lists.length` beside it.
  const isKnown = lists.every(({ isWhole, sizes }) => isWhole && sizes.every(size => size !== undefined))
  if (!limit || !lists.length || !isKnown) return undefined
  const left = lists.map(({ head, all, sizes, where }) => ({
    ...{ head, where, all },
    some: all.filter((_, place) => limit.holds(sizes[place] ?? 0)),
  }))
  const [count, of] = [sumOf(left, ({ some }) => some.length), sumOf(left, ({ all }) => all.length)]
  // With none or all within the limit there is nothing to take out, so the answer stays as it was
  // under a line that says so.
  if (!count || count === of)
    return `${upperFirst(limit.said)}: **${count ? 'all' : 'none'}** of these.\n\n${inShort(text)}`
  // A single list goes right below the new first line. Of several, each that has lines left keeps
  // its own heading, with the count put right.
  const shown = left.flatMap(({ head, some, where, all }) => [
    ...(lists.length > 1 && some.length ? [withCount(head.at(-1) ?? '', all, some)] : []),
    ...pointsOf(some, line => line.slice(2), where),
  ])
  const rest = parts.flatMap(({ head, lines }) => {
    // Compared by identity: the spread above copies each part but keeps its `lines` array, so this
    // must not become a copy.
    const isRead = lists.some(list => list.lines === lines)
    return isRead ? (lists.length > 1 ? head.slice(0, -1) : head) : [...head, ...lines]
  })
  // Amounts are added up whatever the limit was about: “older than 20 days” may leave invoices
  // too. The sum is told only if each line left has exactly one amount and there are at least two
  // lines.
  const kept = left.flatMap(({ some }) =>
    some.flatMap(line => sizeIn(line, { ...limit, unit: TAKA }, today) ?? []),
  )
  const total =
    kept.length === count && count > 1 ? `, ${formatTakaGrouped(sumOf(kept, taka => taka))} together` : ''
  // A last heading with nothing left below it goes; if it is the only line, its colon becomes a
  // full stop, so “**3 work items are late:**” ends in “late.**”.
  const besides = inShort(rest.join('\n'))
    .trim()
    .replace(/\n[^\n]*:$/, '')
    .replace(/:(\**)$/, '.$1')
  return [
    `${upperFirst(limit.said)}: **${count} of ${of}**${total}.`,
    ...shown,
    ...(besides && ['', besides]),
  ].join('\n')
}

/** Each list with what stands above it; the last may have none. */
function partsOf(text: string) {
  const parts: { head: string[]; lines: string[] }[] = [{ head: [], lines: [] }]
  for (const line of text.split('\n')) {
    // A line that isn't a point opens a new part only after points have been read, so headings of
    // several lines stay together.
    if (!line.startsWith('- ') && parts.at(-1)?.lines.length) parts.push({ head: [], lines: [] })
    parts.at(-1)?.[line.startsWith('- ') ? 'lines' : 'head'].push(line)
  }
  return parts
}

/** As it would have been told without `withAllPoints` */
const inShort = (text: string) =>
  partsOf(text)
    .flatMap(({ head, lines }) => {
      // Only a list that ends in “and 10 more” is cut, and that last line is kept, as it tells of
      // those cut off.
      const isCut = lines.length > MOST_POINTS && AND_MORE.test(lines.at(-1)?.slice(2) ?? '')
      return [...head, ...(isCut ? [...lines.slice(0, MOST_POINTS), ...lines.slice(-1)] : lines)]
    })
    .join('\n')

interface Limit {
  /** "more than 5 days" */
  said: string
  /**
   * “days”, “minutes” or taka, or else the word behind the number without its “s”, such as
   * “customer”; sizes given to `holds` must be in it.
   */
  unit: string
  holds(size: number): boolean
  /** "older than 5 days" is reckoned from the day that a line tells, and not from how late it is */
  isAge: boolean
  /** "waiting for more than a week", and not “more than 5 years of experience” */
  isSince: boolean
  /** leave of more than 2 days: a day by itself is one */
  isLength: boolean
}

function readLimit(text: string, said: string): Limit | undefined {
  const at = text.indexOf(said)
  const how = { isAge: AGE.test(text), isSince: SINCE.test(text), isLength: LEAVE.test(text) }
  const [number] = numbersSaid(said)
  const [word = ''] = IN_WORDS.exec(said) ?? []
  const count = number ? number.value : (COUNTS[word.toLowerCase()] ?? countOf(word))
  // Zero is no limit either, nor is a word that stands for no number.
  if (!count) return undefined
  // Looks up to 12 characters past the limit, as the unit may stand just behind the words that
  // were matched.
  const behind = text.slice(at + (number?.end ?? said.search(IN_WORDS) + word.length), at + said.length + 12)
  const measure = UNITS.find(({ called }) => called.test(/ce$/i.test(word) ? 'times' : behind))
  // A unit of time goes first. Without one, a number is money if it is said to be, or if it is an
  // amount of 1000 or more.
  if (!measure && number && (number.isTaka || (number.isAmount && count >= LEAST_TAKA))) {
    const { text, holds } = limitSaid(someLimit.form?.exec(said)?.[0] ?? said)
    return { ...how, said: text, unit: TAKA, holds }
  }
  const [thing = ''] = /%|\p{L}+/u.exec(behind) ?? []
  const { unit, each } = measure ?? { unit: thing.replace(/s$/, ''), each: 1 }
  const isNot = /(?:^|\s)not?\s+$/i.test(text.slice(0, at))
  // “Not” turns the side round and takes in the limit itself: “not more than 3 days” is at most 3,
  // “no less than 3” at least 3.
  const isMost = LESS.test(said) !== isNot
  const isWith = isNot || WITH_IT.test(said) || /\bfor\s+$/i.test(text.slice(0, at))
  // In the unit of the lines: 2 weeks are 14 days, and 2 months are 60.8, which a line of 61 days
  // is the first to pass.
  const limit = count * each
  return {
    ...how,
    unit,
    said: `${isMost ? (isWith ? 'at most' : 'less than') : isWith ? 'at least' : 'more than'} ${measure ? plural(count, measure.name) : `${count} ${thing}`.replace(' %', '%').trim()}`,
    holds: size => (isMost ? size < limit : size > limit) || (isWith && size === limit),
  }
}

function sizeIn(line: string, { unit, isAge, isSince, isLength }: Limit, today: string) {
  // Two figures in a line leave open which is meant, so neither is taken.
  const only = (found: number[]) => (found.length === 1 ? found[0] : undefined)
  // Figures in taka come in hundredths, while the limit is in whole taka.
  if (unit === TAKA) return only(figuresTold(line).flatMap(one => (one.unit === TAKA ? one.size / 100 : [])))
  if (unit === 'minutes') return timeIn(line)?.unit === 'time' ? timeIn(line)?.size : undefined
  if (unit !== 'days') {
    // “Production: 13” tells what its list counts
    const told = countIn(line)
    if (!unit || unit === '%') return only(Array.from(line.matchAll(/(\d+)%/g), ([, per]) => Number(per)))
    if (told && (!told.unit || told.unit === unit)) return told.size
    return only(figuresTold(line).flatMap(one => (one.unit === unit ? one.size : [])))
  }
  const [, years] = /(\d+(?:\.\d+)?) years?\b/.exec(line) ?? []
  if (years) return 365 * Number(years)
  const told = RANGE.test(line) ? undefined : timeIn(line)
  if (told?.unit === 'days' && !isAge) return told.size
  // Both ends count, so 8 Feb – 9 Feb is 1 day between and 2 days of leave; without an end it is
  // 1.
  const [from, to] = line.split(' – ').map(part => firstDayIn(part, today))
  if (isLength && from && !isAge) return daysBetween(from, to ?? from) + 1
  // of what is marked as late, the day says only when it began
  const isKnown = isAge || (isSince && !line.endsWith('(late)'))
  const day = isKnown && (dayIn(line, today) ?? 0) > 0 ? firstDayIn(line, today) : undefined
  // A day still to come has no age, which leaves its whole list unmeasured.
  return day && day <= today ? daysBetween(day, today) : undefined
}

/** What is asked without such a limit, where there is one */
export const withoutLimit = (text: string) =>
  LIMITS.reduce((left, limit) => left.replace(limit, ' '), comparable(text))
    .replace(/ {2,}/g, ' ')
    .trim()

/** With the whole of an amount: "more than 5 lakh 20 thousand" */
export function limitIn(request: Pick<Request, 'text' | 'days'>) {
  const { text } = request
  // "more than 2025" may be a year
  if (timesCompared(request)) return undefined
  // The first pattern that fits wins by its place in `LIMITS`, even if another fits earlier in the
  // text.
  const limit = LIMITS.map(limits => limits.exec(text)).find(Boolean)
  if (!limit) return undefined
  const end = limit.index + limit[0].length
  // A match may stop inside a number: “between 1 lakh and 2 lakh” is matched up to the “2”, and
  // this finds the number that runs on to the second “lakh”.
  const number = numbersSaid(text).find(one => one.at >= limit.index && one.at < end && one.end > end)
  return text.slice(limit.index, number?.end ?? end).trim()
}

/** "61–90 days late" may be either side of a limit. */
const RANGE = /\d[–-]\d+ days/
/** Whoever names no unit means taka from here on. */
const LEAST_TAKA = 1000
const IN_WORDS = /(?<!\p{L})(?:an?|one|two|three|four|five|six|ten|once|twice)(?!\p{L})/iu
const COUNTS: Record<string, number> = { a: 1, an: 1, once: 1, twice: 2 }
/**
 * The ending lets “20 ghontar” and “৫ দিনের” be read as hours and days; being tied to the start,
 * it takes only the first word behind the number.
 */
const unit = (words: string, unit: string, each: number, name: string) => ({
  ...{ unit, each, name },
  called: writtenSo(`^[^\\p{L}]*(?:${words})(?:er|r|ের|র)?(?![\\p{L}\\p{M}])`),
})
/**
 * Hours are reckoned in minutes, so “over an hour” is above 60 and “1h 6m”, which is 66, passes.
 * Weeks, months and years are reckoned in days.
 */
const UNITS = [
  unit('days?|times?|din|bar|দিন|বার', 'days', 1, 'day'),
  unit('weeks?|wks?|sh?[ao]p[t]?t?[ao]h?o?|সপ্তাহ', 'days', 7, 'week'),
  unit('months?|mash?|মাস', 'days', 30.4, 'month'),
  unit('years?|yrs?|bo(?:chh?|s)h?[oa]r|বছর', 'days', 365, 'year'),
  unit('hours?|hrs?|gh[ao]nta|ঘণ্টা|ঘন্টা', 'minutes', 60, 'hour'),
  unit('min(?:ute)?s?|মিনিট', 'minutes', 1, 'minute'),
]
/**
 * The Bangla words count only at the end of the limit, where “20 diner kom” has them.
 */
const LESS = writtenSo('less|fewer|below|under|younger|lower|smaller|at most|(?:kom|niche|কম|নিচে)$')
const WITH_IT = writtenSo('at least|at most|or (?:more|less|fewer)|(?:dhore|ধরে)$')
const SINCE = writtenSo(
  'late(?!\\p{L})|over ?due|wait|open|since|pending|stuck|unpaid|untouched|der[iy]|dhore|atke|[ao]pekkha|দেরি|ধরে|আটকে|অপেক্ষা',
)
const LEAVE = writtenSo('leave|chh?uti|ছুটি')
const AGE = writtenSo('(?<!\\p{L})old(?:er)?(?!\\p{L})|puran[ao]|purono|পুর[ানো]')

const COUNT = '(?:\\d[\\d,.]{0,15}|one|two|three|four|five|six|ten|once|twice|an?)'
/** "More than 3 days", "over 90 days", "10 or more", "not paid for 90 days"; "20 ghontar beshi", "৫০ হাজারের বেশি" */
const LIMITS = [
  new RegExp(
    `\\b(?:(?:more|less|fewer|longer|older|younger|higher|lower|bigger) th[ae]n|over|above|below|under|at least|at most)\\s+(?:৳ ?|(?:tk|taka)\\.? )?${COUNT}\\b(?:\\s+(?!(?:this|last|in|of|on|at|for|from|to|and|or|a|that|which|went|came|is|are|was|were|since)\\b)[a-z]+)?`,
    'i',
  ),
  /\b\d[\d,.]{0,15}(?:\s[a-z]{1,20})? or (?:more|less|fewer)\b/i,
  /(?<=\bbetween )\d[\d,.]{0,15}(?: [a-z]{1,10})? (?:and|to) \d[\d,.]{0,15}/i,
  /(?<=\bfor )\d{1,3} (?:days|weeks|months)\b(?! (?:from|of)\b)/i,
  /(?<![\p{L}\p{M}\p{N}])[\d০-৯][\d০-৯,.]{0,15}(?:\s?[\p{L}\p{M}]{1,20})?(?:\s[\p{L}\p{M}]{1,20})?\s(?:theke |থেকে )?(?:beshi|kom|upore|opore|niche|dhore|বেশি|কম|উপরে|ওপরে|নিচে|ধরে)(?![\p{L}\p{M}])/iu,
]
