import { latinDigits } from './bangla-digits'
import { normalForm } from './normal-form'
import { ADDED, anyOf, IN_PARTS, SHORT_UNITS, UNITS, WHOLE } from './number-words'

interface Place {
  at: number
  end: number
}

/** A number as people write or say it: "12,500", "1 lakh 80 hajar", "দেড় লাখ", "10k". */
export interface SaidNumber extends Place {
  /** nothing where the words leave it open: "1 lakh 20" may mean 1,20,000 */
  value: number | undefined
  /** it may be money: no percentage, no count of things, no number of an invoice or a phone */
  isAmount: boolean
  /** they say that it is taka */
  isTaka: boolean
}

/** The first numbers of a text but for those of `others`, such as its days. */
export function numbersSaid(text: string, others: Place[] = []): SaidNumber[] {
  const read = others.reduce(
    (left, { at, end }) => left.slice(0, at) + '|'.repeat(end - at) + left.slice(end),
    latinDigits(text),
  )
  const found: Part[] = []
  for (const match of read.matchAll(PART)) {
    const part = partOf(match)
    const last = found.at(-1)
    if (part && last && isOneNumber(read, last, part)) found[found.length - 1] = joined(read, last, part)
    else if (part && found.push(part) > MOST) break
  }
  return found.slice(0, MOST).map(part => numberOf(read, part))
}

/** No sentence is about more. */
const MOST = 20

/** What was typed where one amount in taka was asked for; 0 for none. */
export function takaTyped(text: string) {
  const typed = normalForm(text, 'NFKC')
  const [only, ...more] = numbersSaid(typed)
  // "12 34 567"
  const isSpaced = /^[\d ]+$/.test(latinDigits(typed).trim())
  return only && !more.length && !isSpaced
    ? (only.value ?? 0)
    : Number(latinDigits(text).replaceAll(/[^\d.]/g, '')) || 0
}

/** "80 hajar" of "1 lakh 80 hajar" */
interface Part extends Place {
  value: number | undefined
  unit: number
}

const END = '(?![\\p{L}\\p{M}])'
/** "50 hajarer beshi", "৫০০০০র বেশি" */
const CASE = `(?:er|r|e|ের|র|ে)${END}`
const UNIT = `(?<unit>${anyOf(UNITS)})(?:${END}|${CASE})`
/** "20L diesel" is a measure, and "500 so" no fifty thousand. */
const SHORT_UNIT = `(?<short>so| ?(?:cr|k|l(?! ?(?:of|diesel|petrol|octane|oil|water|milk|paint|তেল|পানি|দুধ)${END})))${END}`
/** "Lakh takar beshi" is more than one, as is "lakh" for an answer. */
const ONE_OF_IT = `(?=(?:${anyOf(UNITS)})(?:${CASE}| (?:er|takar?|টাকার?)){1,2} (?:er )?(?:beshi|kom|upore|niche|বেশি|কম|উপরে|নিচে)${END})|^(?=(?:${anyOf(UNITS)})$)`
/** "180 000", "1 80 000", "180'000" */
const SPACED = "\\d{1,3}(?:[ '’]\\d\\d)*[ '’]\\d{3}(?!\\d|[.,]\\d)"
const PART = new RegExp(
  [
    '(?:(?<![\\p{L}\\p{M}\\p{N}][-–]?|[.,/:])|(?<=(?<!\\p{L})(?:tk|bdt|usd)\\.?))',
    `(?:(?<added>${anyOf(ADDED)}) )?`,
    `(?:(?<digits>${SPACED}|\\d+(?:,\\d+)*(?:\\.\\d+)?)|(?:(?<tens>${anyOf(WHOLE)})[ -])?(?<word>${anyOf(WHOLE, IN_PARTS)})|${ONE_OF_IT})`,
    `(?: and (?:a )?(?<more>half|quarter))?(?:[\\s-]?${UNIT}|(?<=\\d)${SHORT_UNIT})?`,
  ].join(''),
  'giu',
)

/** Words stand for a number only before a unit: "one" may be anything. */
function partOf({ 0: typed, index: at, groups = {} }: RegExpExecArray): Part | undefined {
  const { added = '', digits, tens = '', word = '', more, unit = '', short = '' } = groups
  if (!digits && !unit) return undefined
  const [ten = 0, one = 0] = [tens, word].map(
    said => WHOLE.get(said.toLowerCase()) ?? IN_PARTS.get(said.toLowerCase()),
  )
  // "ek dui hajar" is one or two thousand
  const isClear = digits
    ? isGrouped(digits, unit || short)
    : !tens || (ten >= 20 && ten % 10 === 0 && one < 10)
  const count = digits ? Number(digits.replaceAll(/[ ,'’]/g, '')) : word ? ten + one : 1
  const size = UNITS.get(unit.toLowerCase()) ?? SHORT_UNITS.get(short.trim().toLowerCase()) ?? 1
  const value =
    (count + (more ? (MORE[more.toLowerCase()] ?? 0) : 0) + (ADDED.get(added.toLowerCase()) ?? 0)) * size
  return { at, end: at + typed.length, value: isClear ? rounded(value) : undefined, unit: size }
}

const MORE: Record<string, number> = { half: 0.5, quarter: 0.25 }

/**
 * "1,80,000" and "180 000"; "1,80.000", "2,5 lakh" or "80,0000" may mean one amount or another, and "12 500" a count and an
 * amount.
 */
const isGrouped = (digits: string, unit: string) =>
  /[ '’]0/.test(digits) ||
  (/^(?:\d+|\d{1,3}(?:,\d{2,3})*,\d{3})(?:\.\d+)?$/.test(digits) &&
    (Boolean(unit) || !/\.\d{3}/.test(digits)))

/** 1.1 lakh has no fractions of a poisha. */
const rounded = (value: number) => Number(value.toFixed(6))

/** "1 lakh 80 hajar 500", and not "80 hajar 2 jon ke" */
function isOneNumber(read: string, last: Part, next: Part) {
  const between = read.slice(last.end, next.at)
  if (next.unit < 1) return /^\s*(?:taka|tk|টাকা)?\s*(?:and|ar|আর)?\s*$/i.test(between)
  if (last.unit <= 1) return false
  // "between 80 thousand and 1 lakh" are two
  const isLess = next.value !== undefined && next.value < last.unit
  if (next.unit > 1) return (isLess ? /^\s+(?:(?:and|ar|আর)\s+)?$/i : /^\s+$/).test(between)
  const isLitre = /\dl$/i.test(read.slice(last.at, last.end))
  return /^\s+$/.test(between) && !isLitre && !(isFew(last, next) && isCounted(read, next))
}

function joined(read: string, last: Part, next: Part): Part {
  const { value: rest = Number.NaN } = next
  const isWhole =
    next.unit !== 1 || !isFew(last, next) || (last.unit <= 1000 && TAKA_BEHIND.test(read.slice(next.end)))
  return {
    ...{ at: last.at, end: next.end, unit: next.unit },
    value: last.value !== undefined && rest < last.unit && isWhole ? rounded(last.value + rest) : undefined,
  }
}

/** "1 lakh 20" may be short for 1 lakh 20 thousand. */
const isFew = (last: Part, { value = 0 }: Part) => value < Math.min(last.unit / 10, 100)

function numberOf(read: string, part: Part): SaidNumber {
  const { at, end, value, unit } = part
  const [typed, after] = [read.slice(at, end), read.slice(end, end + NEAR)]
  const before = read.slice(Math.max(0, at - NEAR), at)
  const isOpen =
    // "১ লাখ বাইশ হাজার", where a word between is no number that is known here
    (unit > 1 && UNKNOWN_BEHIND.test(after)) ||
    (/\p{L}/u.test(typed) && LIKE_ADDED.test(before)) ||
    /^[.,]\d/.test(after) ||
    PART_OF.test(before) ||
    PART_BEHIND.test(read.slice(end - 2, end + NEAR))
  const isTaka = TAKA_BEFORE.test(before) || TAKA_BEHIND.test(after) || /taka|tk|টাকা/i.test(typed)
  return {
    ...{ at, end, isTaka },
    isAmount:
      isTaka ||
      !(isCounted(read, part) || NUMBERED.test(before + typed.replaceAll(/(?<=\d)[ '’](?=\d)/g, ''))),
    value: isOpen ? undefined : value,
  }
}

/** How far around a number it is read what it counts. */
const NEAR = 30

/** In "500 tk 2 jon ke" it belongs to the number before. */
const TAKA_BEFORE = new RegExp(
  `(?:৳|(?<!\\p{L}|(?:\\d|${anyOf(UNITS)})\\s?)(?:tk|taka|bdt|টাকা)\\.?)\\s*$`,
  'iu',
)
const TAKA_BEHIND = /^\s*(?:\/[-=]|৳|tk|taka|bdt|টাকা)/i
const UNKNOWN_BEHIND = new RegExp(`^ [\\p{L}\\p{M}]+ ${UNIT}`, 'iu')

/** Sounds like "sare", "sowa" or "poune", in a spelling that isn't known here: "share tin hajar" */
const LIKE_ADDED =
  /(?<![\p{L}\p{M}])(?:s+h?[aeo]+[rd]+h?(?:[ea]+[iy]?|[iy])|s+h?[aou]+[wy]*[ao]+h?|p[ao]*[uow]+n+[aeiy]+|[সশ]া?(?:র|ড়|ঢ়)[েিী]|[সশ][োুও]*য়া|প[ৌোউ]*নে) $/iu

/** "Half of 2 lakh", "20% advance of 5 lakh", "2 lakher ordhek", "5 lakh er 20%": what is meant is another amount. */
const PERCENT = '(?:%|per ?cent|shotang?sho|শতাংশ)'
const HALF = '(?:half|ordhek|অর্ধেক)'
const PART_OF = new RegExp(
  `(?:${HALF}|(?:(?:${HALF}|quarters?|thirds?|part|\\d/\\d) of|${PERCENT} (?:\\p{L}+ ){0,2}(?:of|on))(?: \\p{L}+){0,2})(?: (?:an?|the|tk\\.?|taka|bdt))* ?৳?$`,
  'iu',
)
const PART_BEHIND = new RegExp(
  `^.{0,2}\\s*(?:taka|tk|টাকা)?\\s*(?:(?:e?r|ের|র)?\\s+${HALF}|(?:e?r|ের|র)\\s+[\\d.]+ ?${PERCENT})`,
  'iu',
)

/** "5%", "12 pcs", "2nd", "10:30", "10-12"; "5000 din" asks to give it */
const isCounted = (read: string, { at, end }: Part) => {
  const after = read.slice(end, end + NEAR)
  return COUNTED.test(after) || /^\d{1,2} ?(?:din|দিন)/i.test(read.slice(at, end) + after)
}

const COUNTED = new RegExp(
  `^(?:(?!${CASE})[\\p{L}:%]|[/–-]\\d| (?:%|(?:per ?cent|pcs?|pieces?|people|persons?|workers?|days?|weeks?|months?|years?|hours?|times|kgs?|kilos?|lit(?:er|re)s?|yards?|dozens?|bags?|rolls?|jon|t[ai]|mash?|bochor|ghonta|pis|শতাংশ|জন|ট[াি]|মাস|বছর|ঘণ্টা|ঘন্টা|পিস|কেজি|লিটার|গজ|ডজন|বস্তা)(?:${END}|${CASE}|(?:ke|কে)${END})))`,
  'iu',
)

/** "Invoice 4521", "bill no. 12", "#7", "line 3", "top 5", "01711…", "0012" */
const NUMBERED =
  /(?:#|(?<!\p{L})(?:(?<=\S )no\.?|number|nombor|invoice|নম্বর|নং|ইনভয়েস)[\s:]*)\d+$|(?<!\p{L})(?:line|floor|gate|room|grade|top|first|last|লাইন) \d{1,2}$|(?<![\d.,])(?:0\d+|\d{10,})$/iu
