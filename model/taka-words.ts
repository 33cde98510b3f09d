/*
 * Spells whole taka amounts in English with crore, lakh and thousand. Both exported functions
 * round first and share numberWords, which splits the amount from the largest unit down and leaves
 * each part to hundredWords and smallWords. They differ in capitals, in what zero gives and in how
 * large counts of crores are said.
 */
import { takaTyped } from './numbers-said'
import { upperFirst } from './words'

/** "Taka Eighty-Five Thousand only" of an amount as people write it; nothing for nothing. For letters. */
export function takaInWords(text: string) {
  const amount = Math.round(takaTyped(text))
  // Catches zero, NaN, infinity and whole numbers too large to be exact; all of them give an empty
  // text.
  if (!amount || !Number.isSafeInteger(amount)) return ''
  // 1999 crores are "nineteen hundred ninety-nine"; from 2000 on they are split again, as "two
  // thousand".
  const words = numberWords(amount, crores => (crores < 2000 ? hundredWords(crores) : numberWords(crores)))
  // Runs of letters are matched, so both halves of "eighty-five" get a capital; "only" is added
  // afterwards and stays small.
  return `Taka ${words.replaceAll(/[a-z]+/g, upperFirst)} only`
}

/** "Taka eighty-five thousand only", "Taka zero only". For pay documents. */
export const payAmountWords = (amount: number) => `Taka ${numberWords(Math.round(Math.abs(amount)))} only`

/**
 * The larger unit must stand first, since each step of the loop passes on just its remainder.
 */
const UNITS = { lakh: 100_000, thousand: 1000 }
const CRORE = 10_000_000

/**
 * Takes a whole number from zero up. 12,345,678 gives one crore, 23 lakh, 45 thousand and 678. The
 * count of crores has no upper unit, so by default it is spelled by this same function.
 */
function numberWords(
  whole: number,
  croreWords: (crores: number) => string = crores => numberWords(crores),
): string {
  const parts = whole >= CRORE ? [`${croreWords(Math.floor(whole / CRORE))} crore`] : []
  let left = whole % CRORE
  for (const [unit, size] of Object.entries(UNITS)) {
    if (left >= size) parts.push(`${hundredWords(Math.floor(left / size))} ${unit}`)
    left %= size
  }
  // Less than a thousand is left here. Zero is said just when the whole amount is zero, so
  // 10,000,000 ends at "one crore".
  if (left || !whole) parts.push(hundredWords(left))
  return parts.join(' ')
}

/** Below ten thousand: "nineteen hundred five" */
function hundredWords(whole: number) {
  const rest = whole % 100
  if (whole < 100) return smallWords(rest)
  return `${smallWords(Math.floor(whole / 100))} hundred${rest ? ` ${smallWords(rest)}` : ''}`
}

function smallWords(whole: number) {
  // Below twenty the words are irregular and come straight from the list; above, 85 is made of
  // "eighty" and "five".
  if (whole < 20) return SMALL[whole] as string
  const one = whole % 10
  return `${TENS[Math.floor(whole / 10)]}${one ? `-${SMALL[one]}` : ''}`
}

const SMALL =
  'zero one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen'.split(
    ' ',
  )
/**
 * The two dashes hold places 0 and 1, so that the tens digit is the index: 8 finds "eighty".
 */
const TENS = '- - twenty thirty forty fifty sixty seventy eighty ninety'.split(' ')
