import type { EntryDir } from '../../../model/money/intents'
import { NUMBER_WORDS } from '../../../model/number-words'
import { says } from './phrase'

interface Told {
  /** from a place of ours */
  leaves: boolean
  isCustomer: boolean
  /** it says which customer or supplier */
  isNamed: boolean
  /** it was for something that companies buy */
  buys: boolean
}

/** Which way money goes for a thing, where nobody says what they did: "Rent 45,000 from Karim", "lunch from Star Kabab". */
export function wayOfWhat(text: string, { leaves, isCustomer, isNamed, buys }: Told): EntryDir | undefined {
  const isFrom = says(text, 'from|theke|থেকে') && (!leaves || LENT.test(text))
  // money goes the other way than its bill
  if (isBill(text)) {
    if (isCustomer) return isFrom ? undefined : 'in'
    return says(text, 'to') ? undefined : 'out'
  }
  if (isFrom) {
    if (isCustomer) return 'in'
    // "oil from Karim" may be bought, or paid for
    const isMoney = says(text, `${EARNED}|${MONEY}`) || NOTHING_ELSE.test(text)
    return isMoney === buys ? undefined : isMoney ? 'in' : 'out'
  }
  // banks pay it, and charge it
  if (says(text, 'interest|সুদ') && !says(text, 'loan|ঋণ|লোন')) return undefined
  if (says(text, 'refund|sales?|becha|বেচা')) return 'in'
  // "buyer visit 2,000"
  if (isCustomer && !buys) return isNamed ? 'in' : undefined
  return 'out'
}

export const BILL = '(?:bills?|invoices?|বিল|ইনভয়েস)'
export const isBill = (text: string) => says(text, BILL) && !says(text, 'payment')

export const MONEY = 'money|payment|advance|deposit|cheque|চেক|bikrir?|বিক্রির?|sales?'
/** What companies get money for as well as pay it. */
export const EARNED = 'rent|bhara|vara|loan|interest|refund|commission|ভাড়া|ঋণ|লোন|সুদ'

/** Banks lend, and pay interest. */
const LENT = /(?:loan|interest)[^\p{L}]*(?:(?:taka|lakh) )?from/iu

const AMOUNT = `(?:[^\\p{L}\\p{M}]|(?:tk|taka|bdt|usd|dollars?|euros?|cash|টাকা|${NUMBER_WORDS})(?![\\p{L}\\p{M}]))*`
/** "80,000 taka from Karim", "Karim theke 80 hajar" */
const NOTHING_ELSE = new RegExp(`^${AMOUNT}from |(?:theke|থেকে)${AMOUNT}$`, 'iu')
