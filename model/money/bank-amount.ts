import { latinDigits } from '../bangla-digits'
import { type Poisha, poisha } from '../poisha'

const CURRENCIES = /৳|BDT|TK\.?|TAKA|USD|EUR|GBP|[$€£]/g

/**
 * An amount as banks and people write it: "1,23,456.50", "1.234,56", "(500.00)", "500-", "৳ ১,২৫০", "300.00 Dr". What is
 * owed or left the account is less than nothing; nothing for a text that is no amount.
 */
export function readBankAmount(written: string): Poisha | undefined {
  const text = latinDigits(written).toUpperCase().replaceAll(CURRENCIES, '')
  const found = /^([(+−–-]?)([\d.,' ]+)([)+−–-]?)(DR|CR|D|C)?\.?$/.exec(text.replaceAll(/\s/g, ''))
  if (!found) return undefined
  const [, before = '', figure = '', after = '', side = ''] = found
  const amount = hundredthsOf(figure)
  if (amount === undefined) return undefined
  const isLess = /[(−–-]/.test(before) || /[)−–-]/.test(after) || side.startsWith('D')
  return poisha(isLess ? -amount || 0 : amount)
}

/** The last comma or point parts the decimals off when at most two digits follow it; zeros beyond them say nothing. */
function hundredthsOf(figure: string) {
  const [, whole = '', decimals = ''] = /^(.*?)(?:[.,](\d{1,2}|\d{2}0+|0+))?$/.exec(trimmed(figure)) ?? []
  const digits = whole.replaceAll(/[.,']/g, '')
  if (!/^\d{0,13}$/.test(digits) || !(digits + decimals)) return undefined
  return Number(digits + decimals.slice(0, 2).padEnd(2, '0'))
}

/** "1,234,000" is no thousand with three decimals. */
const trimmed = (figure: string) => (/^\d{1,3}(,\d{2,3})*,\d{3}$/.test(figure) ? `${figure}.00` : figure)
