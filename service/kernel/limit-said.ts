/*
 * Builds one expression from the ways people say a limit, in English and Bangla, and turns the
 * words it matches into a test on amounts in taka. `someLimit` finds the words in a text;
 * `limitSaid` then looks for the limit among the same forms and takes the numbers from
 * `numbersSaid`. The patterns are in NFKC but the text isn't changed here, so callers normalize it
 * first.
 */
import { formatMoney } from '../../model/money-text'
import { ADDED, anyOf, IN_PARTS, SHORT_UNITS, UNITS, WHOLE } from '../../model/number-words'
import { numbersSaid } from '../../model/numbers-said'
import { fromTaka } from '../../model/poisha'
import { someForm, Unclear } from './skill'

/**
 * Keeps a number or unit from ending inside a word, so “20k” isn't read out of “20km”; `\b`
 * doesn't know Bangla letters.
 */
const END = '(?![\\p{L}\\p{M}\\d০-৯])'
const UNIT = `(?: ?(?:${anyOf(UNITS, SHORT_UNITS)})(?:er|r|ের|র)?${END})`
/** No amount is longer, and a text may be nothing but digits. */
const DIGITS = '[\\d০-৯][\\d০-৯,]{0,14}(?:\\.[\\d০-৯]{1,6})?(?:er|r|ের|র)?'
/**
 * Digits may stand alone, but a number in words needs a unit: “bish hajar” counts and “bish”
 * doesn't.
 */
const ONE = `(?:${DIGITS}(?:${UNIT}|${END})|(?:(?:${anyOf(ADDED)}) )?(?:${DIGITS}|${anyOf(WHOLE, IN_PARTS)})${UNIT})`
const TAKA = '(?:৳|tk\\.?|taka|bdt|টাকা)'
/** "1 lakh 20 hajar taka"; "more than 5 payments" is no amount */
const AMOUNT = `(?:${TAKA} ?)?${ONE}(?: ${ONE})?(?: ?${TAKA}(?:r|র)?${END})?(?! (?:payments?|people|persons?|days?|times|months?|years?|jon|din|bar|mash?|bochh?or|জন|দিন|বার|মাস|বছর)${END})`
const OF = '(?: ?(?:er|r|এর|ের|র))?(?: (?:cheye|theke|চেয়ে|থেকে))?'

/** How each limit is said before an amount, and behind it; what holds the words of another comes first. */
const LIMITS = [
  {
    says: 'at least',
    before:
      'at least|(?:a )?minimum(?: of)?|min|(?:no|not) (?:less|lower|fewer) than|not (?:below|under)|kom(?:se)? ?kom|kom ?pokk?he|কমপক্ষে|কমসে কম|অন্তত|ontoto',
    behind:
      '(?:or|and) (?:more|above|over|higher|up)|\\+|plus|(?:ba|r|ar|বা|আর) (?:tar|তার) (?:besh?i|upore?|বেশি|উপরে?)',
    holds: (taka: number, limit: number) => taka >= limit,
  },
  {
    says: 'at most',
    before:
      'at most|up ?to|(?:a )?maximum(?: of)?|max|(?:no|not) (?:more|higher|bigger|larger) than|not (?:above|over)|sh?[ou]rbocch?o|সর্বোচ্চ',
    behind: `(?:or|and) (?:less|below|under|lower)|(?:ba|বা) (?:tar|তার) (?:kom|niche|কম|নিচে)|por[jz]onto|পর্যন্ত|${OF} (?:besh?i|বেশি) (?:na|noy|না|নয়)`,
    holds: (taka: number, limit: number) => taka <= limit,
  },
  {
    says: 'more than',
    before: '(?:more|higher|bigger|larger|greater) than|over|above|exceeding',
    behind: `${OF} (?:besh?i|upore?|বেশি|উপরে?)`,
    holds: (taka: number, limit: number) => taka > limit,
  },
  {
    says: 'less than',
    before: '(?:less|lower|smaller|fewer) than|under|below',
    behind: `${OF} (?:kom|niche?|কম|নিচে?)`,
    holds: (taka: number, limit: number) => taka < limit,
  },
].map(({ before, behind, ...limit }) => ({
  ...limit,
  form: `(?:(?:${before}) ${AMOUNT}|${AMOUNT} ?(?:${behind})(?![\\p{L}\\p{M}]))`,
}))

/** "20 to 30 thousand", "between 20,000 and 30,000"; from 2025 to 2026 there are years */
const BETWEEN = `${DIGITS}${UNIT}? ?(?:-|–|to|and|theke|থেকে|ar|আর) ?(?:${DIGITS}${UNIT}|[\\d০-৯]{1,3},[\\d০-৯,]{1,14}|[\\d০-৯]{5,12})`

/**
 * A match can't start within a number: in “1,20,000 or more” it doesn't begin at “20,000”.
 */
const reading = (form: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}\\d০-৯]|[\\d০-৯][,.])(?=[\\p{L}\\d০-৯৳])(?:${form})`.normalize('NFKC'), 'iu')

/** Which amounts they ask for, such as those “over 1.5 lakh”: `limitSaid` reads it. */
export const someLimit = someForm(
  'only amounts within a limit, in their words, such as “at least 20000” or “between 20000 and 30000”',
  reading([BETWEEN, ...LIMITS.map(({ form }) => form)].join('|')),
)

export interface LimitSaid {
  /** "at least ৳20,000" */
  text: string
  /**
   * Takes whole taka or fractions of them, not poisha.
   */
  holds(taka: number): boolean
  /** asks for the low ones */
  isOfLow: boolean
}

export function limitSaid(said: string): LimitSaid {
  // The first form that fits decides: “20 hajarer beshi na” fits “more than” as well, but “at
  // most” stands before it.
  const limit = LIMITS.find(({ form }) => reading(form).test(said))
  // “20-30 thousand” is read as “20 to 30 thousand”.
  const amounts = numbersSaid(said.replace(/[-–]/, ' to '))
  const [first, second] = amounts.map(({ value }) => value)
  // With no number at all the slice quotes everything said; a number without a value is quoted
  // alone.
  if (first === undefined)
    throw new Unclear(
      'limit',
      { question: `What do you mean by “${said.slice(amounts[0]?.at, amounts[0]?.end)}”?`, options: [] },
      limit?.says,
    )
  // Two amounts make a range, whatever limit was found. For 20 and 30,000 the sizes give
  // 200,000,000, 2,000,000 and then 20,000, the first below 30,000. A first amount of 100 or more
  // stays as it is.
  if (second !== undefined) {
    // "20 to 30 thousand" begins with 20 thousand
    const least = [1e7, 1e5, 1000].map(size => first * size).find(one => first < 100 && one < second) ?? first
    return {
      text: `between ${inTaka(least)} and ${inTaka(second)}`,
      // Both ends belong to the range.
      holds: taka => taka >= least && taka <= second,
      isOfLow: false,
    }
  }
  return {
    text: `${limit?.says ?? 'exactly'} ${inTaka(first)}`,
    // Where no limit fits, only the very amount does.
    holds: taka => (limit ? limit.holds(taka, first) : taka === first),
    isOfLow: limit?.says === 'at most' || limit?.says === 'less than',
  }
}

/**
 * Decimals show only for a part of a taka: two for 99.5, none for 20,000.
 */
const inTaka = (taka: number) => formatMoney(fromTaka(taka), { decimals: taka % 1 ? 2 : 0 })
