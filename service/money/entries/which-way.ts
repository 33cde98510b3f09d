import type { EntryDir } from '../../../model/money/intents'
import type { Party, PartyRole } from '../../../model/money/party'
import { anyOf, SHORT_UNITS, UNITS } from '../../../model/number-words'
import { BILL_CAME } from './not-paid'
import { nameIn, phrase, says } from './phrase'
import { PUT_IN, type SaidPlace, TAKEN_OUT } from './places-said'
import { BILL, EARNED, isBill, MONEY, wayOfWhat } from './way-of-what'

interface Known {
  places: SaidPlace[]
  party: Party | undefined
  /** it says what the money was for */
  hasPurpose: boolean
  /** more than one amount: "2,000 for transport in cash, 500 from bKash" */
  isSeveral: boolean
}

/**
 * Whether money came in, went out or was only moved, by who gave or got it. Nothing where that may be a customer as well as a
 * colleague: "Rahim paid 5,000".
 */
export function whichWay(
  said: string,
  { places, party, hasPurpose, isSeveral }: Known,
): EntryDir | undefined {
  const name = party && nameIn(said, party.name)?.[0]
  const text = (name ? said.replace(name, THEM) : said).replace(OTHERS, THEM)
  const isOurs = !text.includes(THEM)
  const leaves = places.some(({ side }) => side === 'from')
  const arrives = places.some(({ side }) => side === 'to')
  const isMoved = says(text, TAKEN_OUT) || (!hasPurpose && says(text, leaves ? `${MOVED}|${TAKEN}` : MOVED))
  const isBetween = places.length > 1 && arrives && !(hasPurpose && isSeveral)
  if (isOurs && ((places.length && isMoved) || isBetween)) return 'move'
  // "Deposited Nakshi Bazar's cheque into the bank"
  if (!isOurs && arrives && says(text, PUT_IN)) return 'in'

  const buys = hasPurpose && !says(text, EARNED)
  const isCustomer = party ? party.roles.every(role => role === 'customer') : says(said, CUSTOMER)
  const deed = !BILL_ITSELF.test(text) && DEEDS.exec(text)
  if (!deed)
    return FOR_THEM.test(text) && !isBill(text)
      ? 'out'
      : wayOfWhat(text, { leaves, isCustomer, isNamed: Boolean(party), buys })
  const { gave, got, lent, weGave, theyGave, weGot, theyGot, sold } = deed.groups ?? {}
  const before = text.slice(0, deed.index)
  const isSomebodys = SOMEBODY.test(before) || THEY.test(before) || BY_THEM.test(text)
  const isToUs = TO_US.test(text) || ((isSomebodys || theyGave) && TO_COMPANY.test(text))
  // "Ayesha invested 5 lakh", and not "we invested" or "Ayesha lent Karim 5,000"
  if (lent && !isToUs && isSomebodys) return LENT_MONEY.test(text.slice(deed.index)) ? 'in' : undefined
  // "Took 2,000 from petty cash for lunch"
  if (weGave || theyGot || (buys && leaves)) return 'out'
  // "Received yarn worth 80,000" tells nothing of the money
  const isGoods = says(text, GOODS) || (buys && !/^\p{L}+[^\p{L}]+\d/u.test(text.slice(deed.index)))
  if ((got || weGot) && isGoods && !isCustomer && !says(text, `${BILL}|${MONEY}`)) return undefined
  if (weGot) return 'in'
  const isTheirs = theyGave ? !isOurs && !TO_THEM.test(text) : THEY.test(before) || BY_THEM.test(text)
  // "Ayesha paid the electricity bill"
  const isColleague = party ? party.roles.every(role => COLLEAGUES.includes(role)) : says(said, OWNER)
  if (buys && isColleague && (gave || theyGave) && !isToUs) return 'out'
  // "Supplier paid 30,000" mostly says that we did
  if (isTheirs && !party && deed[0].toLowerCase() === 'paid' && says(said, SUPPLIER)) return undefined
  // "Green Tower bill diyeche" tells of the bill, and "Aarong bill diyeche" of money
  const isSupplier = party?.roles.includes('supplier')
  if (isTheirs && theyGave && isSupplier && isBill(text) && !says(text, 'ferot|ফেরত')) return undefined
  if (isTheirs || isToUs) return gave || lent || theyGave ? 'in' : 'out'
  // "Moriom paid back 2,000 of her loan"
  const isPaidBack = /^(?:paid back|repaid|returned|refunded)/i.test(text.slice(deed.index))
  const isBack = isPaidBack || says(text, 'ferot|ফেরত')
  // "Transport fare returned 200", and not "we returned"
  const isSomethings = theyGave || SOMEBODY.test(before) || (isBack && /\p{L}/u.test(before.replace(WE, '')))
  if (isOurs && (!hasPurpose || isBack) && !leaves && !sold && isSomethings) return undefined
  return gave || lent || theyGave ? 'out' : 'in'
}

/** Stands for whoever it is with, so that what is said around them can be read. */
const THEM = '§'
const CUSTOMER = 'customer|buyer|client|কাস্টমার|ক্রেতা'
const SUPPLIER = 'supplier|vendor|সাপ্লায়ার'
const OWNER = 'owner|director|founder|মালিক'
const OTHERS = phrase(`(?:(?:an?|the|our) )?(?:${CUSTOMER}|${SUPPLIER}|${OWNER})`)
const COLLEAGUES: PartyRole[] = ['director', 'shareholder', 'staff']

const MOVED = `moved?|transferred|(?<!(?:by|bank|online|wire) )transfer|shifted|সরিয়েছি|${PUT_IN}`
const TAKEN = 'took|taken|brought|refilled|nilam|নিলাম|নিয়েছি'

/** In Bangla the verb says who did it: "dilam" is "I gave", "dilo" is "they gave". */
const DEEDS = phrase(
  Object.entries({
    gave: 'paid|pay|gave|sent|transferred|deposited|put|refunded|returned|repaid|bought|purchased|ordered|spent',
    lent: 'lent|loaned|invested',
    got: 'received|got(?! paid)|collected|took',
    sold: 'sold|earned',
    weGave:
      'deducted|debited|invest kor(?:lam|e?(?:ch?h?|s)i)|বিনিয়োগ কর(?:লাম|েছি)|dilam|di(?:ye|e)?(?:ch?h?|s)i|pathalam|pathai?(?:ye)?(?:ch?h?|s)i|kinlam|kine?(?:ch?h?|s)i|khoroch|de(?:w|o|y)a ho(?:ye|i)(?:ch?h?|s)e|দিয়েছি|দিছি|দিলাম|পাঠিয়েছি|পাঠালাম|কিনেছি|কিনলাম|খরচ|দে(?:ওয়া|য়া) হয়েছে',
    theyGave:
      'invest kor(?:lo|len|e?(?:ch?h?|s)en?)|বিনিয়োগ কর(?:লো?|লেন|েছেন?)|dil(?:o|en)|di(?:ye|e)?(?:ch?h?|s)en?|pathal(?:o|en)|pathai?(?:ye)?(?:ch?h?|s)en?|দিয়েছেন?|দিছে|দিলো?|দিলেন|পাঠিয়েছেন?|পাঠালো?|পাঠালেন',
    weGot: `credited(?! to ${THEM})|came|arrived|pelam|pe(?:ye)?(?:ch?h?|s)i|paisi|nilam|ni(?:ye)?(?:ch?h?|s)i|esh?e(?:ch?h?|s)e|aise|bikri|পেয়েছি|পেলাম|নিয়েছি|নিলাম|এসেছে|বিক্রি|bech(?:a|e|lam|e?(?:ch?h?|s)i)|বেচা|বেচে|বেচলাম|বেচেছি`,
    theyGot: 'nil(?:o|en)|ni(?:ye)?(?:ch?h?|s)en?|peye(?:ch?h?|s)en?|paise|নিয়েছেন?|নিলো?|নিলেন|পেয়েছেন?',
  })
    .map(([who, words]) => `(?<${who}>${words})`)
    .join('|'),
)

const GOODS = 'goods|materials?|worth|takar|মাল|টাকার'

/** It is the bill that came or went: "gave the DESCO bill, 35,000" */
const BILL_ITSELF = phrase(
  `${BILL_CAME}|(?:sent|gave)(?: (?!(?:for|against|of|on|by|payment) )[^\\s\\d]+){0,3} ${BILL}`,
)

const BETWEEN = '(?:(?:ltd|limited|has|have|had|just|also|already|now|finally|only|on)\\.? )*$'
/** "Nakshi Bazar paid", "we were paid"; and not "to Nakshi Bazar sent" */
const THEY = new RegExp(
  `(?<!\\b(?:to|from|of|for) )${THEM} +${BETWEEN}|\\b(?:(?:we|i) (?:were|was|have been)|got) $`,
  'i',
)
const BY_THEM = new RegExp(
  `\\bby ${THEM}|\\b(?:returned|refunded|repaid|lent|invested) by (?!us|bank|cash|cheque|bkash)`,
  'i',
)
const TO_US =
  /\b(?:paid|gave|sent|lent|refunded|returned) (?:it )?(?:to )?us\b|\b(?:to us|ama(?:der|ke))\b|আমা(?:দের|কে)/i
/** "Gave the company 5 lakh as a loan", and not "paid the company phone bill" */
const TO_COMPANY =
  /\b(?:the|our) company(?= *(?:[^\p{L}\s'’]|$|(?:an?|as|in|by|from|on|tk|taka|bdt|money|today|yesterday)\b))|(?:company|কোম্পানি) ?(?:ke|te|কে|তে)(?![\p{L}\p{M}])(?=.*(?:loan|dhar|invest|ঋণ|লোন|ধার|বিনিয়োগ))/iu
const TO_THEM = new RegExp(`\\bto ${THEM}|${THEM} ?(?:ke\\b|কে)`, 'i')
const FOR_THEM = new RegExp(`\\bfor ${THEM}|${TO_THEM.source}`, 'i')
const WE = /^\s*(?:we|i|amra|ami|আমরা|আমি)(?: (?:have|had|just|also|already))*\s*$/iu
const LENT_MONEY = /^\p{L}+ (?:(?:tk|taka|bdt)\b|by\b|[^\p{L}]*\d)/iu
/** "Rahim Traders paid", and not "we paid", "5,000 taka was paid" or "fare paid" */
const SOMEBODY = new RegExp(
  `(?<!\\p{L})(?!(?:we|i|amra|company|factory|${anyOf(UNITS, SHORT_UNITS)}|and|then|fare|fee|bill|fine|tip|advance|taka|tk|bdt|was|were|been|has|have|had|just|also|already|now|finally|only|on|money|payment|cheque|loan|instal?lment) )\\p{L}+ +${BETWEEN}`,
  'iu',
)
