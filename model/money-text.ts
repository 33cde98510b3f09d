import { banglaDigits, latinDigits } from './bangla-digits'
import { shortDate } from './dates'
import { shortNumber } from './numbers'
import { divided, type Poisha, poisha } from './poisha'

type MoneyLanguage = 'en' | 'bn'

interface MoneyLook {
  /** 0 rounds to whole taka */
  decimals?: 0 | 2
  /** "৳1.2L", where there's room for a few characters only */
  compact?: boolean
  /** how less than nothing reads: with a minus, or in parentheses as in accounts */
  sign?: 'minus' | 'parens'
  language?: MoneyLanguage
}

/** "৳12,34,567.89", "−৳1,500.00"; in Bangla "১২,৩৪,৫৬৭.৮৯ ৳" */
export function formatMoney(
  amount: Poisha | bigint,
  { decimals = 2, compact = false, sign = 'minus', language = 'en' }: MoneyLook = {},
) {
  const value = typeof amount === 'bigint' ? amount : BigInt(poisha(Math.round(amount)))
  const size = value < 0n ? -value : value
  const figure = compact ? compactFigure(size, language) : fullFigure(size, decimals)
  const text = language === 'bn' ? `${banglaDigits(figure)}\u00a0৳` : `৳${figure}`
  // what rounds to nothing is never less than nothing
  if (value >= 0n || !/[1-9]/.test(figure)) return text
  return sign === 'parens' ? `(${text})` : `−${text}`
}

function fullFigure(size: bigint, decimals: 0 | 2) {
  if (!decimals) return grouped(divided(size, 100n))
  return `${grouped(size / 100n)}.${String(size % 100n).padStart(2, '0')}`
}

function compactFigure(size: bigint, language: MoneyLanguage) {
  const taka = divided(size, 100n)
  if (taka < 100_000n) return grouped(taka)
  const lakhs = divided(size, 1_000_000n)
  return lakhs < 1000n
    ? tenths(lakhs) + COMPACT_UNITS[language].lakh
    : tenths(divided(size, 100_000_000n)) + COMPACT_UNITS[language].crore
}

const COMPACT_UNITS = { en: { lakh: 'L', crore: 'Cr' }, bn: { lakh: '\u00a0লাখ', crore: '\u00a0কোটি' } }

const tenths = (count: bigint) => grouped(count / 10n) + (count % 10n ? `.${count % 10n}` : '')

const grouped = (whole: bigint) => INDIAN.format(whole)

const INDIAN = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 0 })

/** "৳12,34,568", "−৳1,500" of an amount in taka; "—" where there is none */
export const formatTaka = (amount?: number | null) => (amount == null ? '—' : wholeTaka(amount))

/** "৳1.2 L" of an amount in taka, where there's room for a few characters only */
export const shortTaka = (amount: number) => `৳${shortNumber(amount)}`

/** The same for whatever a form or a sheet holds: what is no number counts as nothing. */
export const formatTakaGrouped = (amount?: number | string | null) => wholeTaka(Number(amount) || 0)

/** A refund rounds as its payment does, and nothing is never less than nothing. */
function wholeTaka(amount: number) {
  const whole = Math.round(Math.abs(amount))
  return `${whole && amount < 0 ? '−' : ''}৳${INDIAN.format(whole)}`
}

const SYMBOLS: Record<string, string> = { BDT: '৳', USD: '$', GBP: '£', EUR: '€' }

export const currencySymbol = (currency: string) => SYMBOLS[currency] ?? currency

/** "$1,234.56", "SGD 1.00" of hundredths of another currency; the sign is its caller's */
export function formatForeign(currency: string, hundredths: number) {
  const size = Math.abs(Math.round(hundredths))
  const figure = `${THREES.format(Math.floor(size / 100))}.${String(size % 100).padStart(2, '0')}`
  return currencySymbol(currency) + (SYMBOLS[currency] ? '' : '\u00a0') + figure
}

const THREES = new Intl.NumberFormat('en-US', { maximumFractionDigits: 0 })

/** "117.50" of "117.5000": as precise as it is, with two decimals at least */
export function rateText(rate: string) {
  const [whole, decimals = ''] = rate.split('.')
  return `${whole}.${decimals.replace(/0+$/, '').padEnd(2, '0')}`
}

/** "at 117.50 on 3 Jan 2025" */
export const rateNote = (rate: string, day?: string) =>
  `at ${rateText(rate)}${day ? ` on ${shortDate(day)}` : ''}`

/** An amount above nothing as people type it, "৳1,000.5" or "১০০০"; nothing for anything else. */
export function readAmountInput(typed: string): Poisha | undefined {
  const found = /^(\d{1,13})(?:\.(\d{0,2}))?$/.exec(latinDigits(typed).replaceAll(/[,\s৳]/g, ''))
  if (!found) return undefined
  const [, whole = '', decimals = ''] = found
  const amount = Number(whole + decimals.padEnd(2, '0'))
  return amount > 0 ? poisha(amount) : undefined
}

/** What an amount field shows while somebody types in it. */
export function groupAmountInput(typed: string) {
  const [whole = '', ...rest] = latinDigits(typed)
    .replaceAll(/[^\d.]/g, '')
    .split('.')
  const decimals = rest.length ? `.${rest.join('').slice(0, 2)}` : ''
  return whole || decimals ? grouped(BigInt(whole)) + decimals : ''
}
