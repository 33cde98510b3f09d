import { NUMBER_WORDS } from '../../../model/number-words'
import { phrase, says } from './phrase'
import { BANK_CHARGE } from './places-said'
import { BILL } from './way-of-what'

/** Whether no money has moved: a bill that only came, what is still owed or will be paid, what was bought or sold on credit. */
export const isNotPaid = (text: string) =>
  NOT_PAID.some(
    ([words, paid]) => says(text, words) && !says(text.replace(new RegExp(phrase(words), 'giu'), '|'), paid),
  )

export const isPaid = (text: string) => says(text, PAID)

/** Its bill came or went without money: "Received a bill from DESCO", "DESCO er bill eseche". */
export const BILL_CAME =
  `(?:received|got|came|sent an?|gave us)(?: (?!(?:for|against|of|on|by|payment) )[^\\s\\d]+){0,3} ${BILL}(?! (?:payment|money|er taka))|` +
  `${BILL}(?: [\\d০-৯,.]+| (?:taka|tk|টাকা|${NUMBER_WORDS}))* (?:came|arrived|esh?e(?:ch?h?|s)e|ash?(?:ch?h?|s)e|aise|pelam|peyechi|এসেছে|পেলাম|পেয়েছি)`

const BANGLA_PAST = '(?:লাম|লো?|লেন|ছি|ছেন?|ছে)'
/** Money that did move, whatever else is still open: "Paid 20,000, the rest is due" */
const PAID = [
  'paid|repaid|gave|sent|transferred|deposited|moved|withdrew|refunded|returned|spent|lent|collected|took|cleared|settled|credited|debited|deducted',
  '(?:received|got)(?= (?:from|[\\d০-৯৳]|tk|taka|cash|money|payment|cheque))',
  '(?:di|pe|pa|ni|pathi?a?)(?:ye|e|i)?(?:l(?:am|o|en)|(?:ch?h?|s)(?:i|en?))|de(?:w|o|y)a ho(?:ye|i)(?:ch?h?|s)e|khoroch',
  // "bokeya bill porishodh korlam", "baki taka joma hoise"
  '(?:pay|payment|porishodh|clear|adai|joma|পরিশোধ|আদায়|জমা) (?:kora )?(?:(?:korl|hol)(?:am|o|en)|(?:kor|ho)(?:e|i|ye)?(?:ch?h?|s)(?:i|en?)|done|কর(?:লাম|লেন|লো?|েছ(?:ি|েন?))|হ(?:লো?|য়েছে))',
  `(?:দি|পে|পা|নি|পাঠা|পাঠি)(?:য়ে|ই)?${BANGLA_PAST}|দে(?:ওয়া|য়া) হয়েছে|খরচ`,
].join('|')

const NOT = "(?:not|never|(?:ha(?:ve|s|d)|did|do(?:es)?|was|were|is|are|ca|wo|could)n['’]?t|cannot)"
const OPEN = [
  `${NOT}(?: (?:yet|been|be|even|fully|us))* (?:pay|paid|receive[ds]?|got|get|sent|sen[dt]|given?|gave|come|arrived)`,
  'not yet|unpaid|due(?! (?:payment|collection))|owe[sd]?|owing|outstanding|payable|receivable|pending',
  'promised|expect(?:ed|ing)?|plan(?:s|ned|ning)? (?:to|for)|budget (?:for|of)|quot(?:ed?|ation)|estimated?|invoiced|billed|cancell?ed|should',
  // and not "I want to record rent"
  "(?:will|shall|(?:i|we|they|s?he)['’]ll|(?:going|needs?|ha(?:ve|s)|wants?|agreed|yet) to|must)(?! (?:record|add|enter|write|note|book|log))|to (?:be paid|pay)",
  // "dei nai", "hoyni", "dibo", "pabo", "dite hobe"
  '(?:de[iy]?|di[iy]?|ho[iy]|pa[iy]|par[ie]|kor[ie]|pathai|pathay|ash?e) ?(?:nai|ni)|pa[iy] ?na',
  '(?:di|de|pa|ni|ne|patha|kin|kor)b(?:o|e|en|a)|hobe|lagbe|baki|bokeya|bakeya|pa[ow]na',
  '(?:দেই|দিই|দেয়|দি|হয়|পাই|পায়|পারি|পারে|করি|করে|পাঠাই|আসে) ?(?:নি|নাই)',
  '(?:দি|দে|পা|নি|নে|পাঠা|কিন|কর)ব(?:ো|ে|েন)?|হবে|লাগবে|বাকি|বকেয়া|পাওনা',
].join('|')

/** What says that it isn't paid, and what tells that something was all the same */
const NOT_PAID: [words: string, paid: string][] = [
  // the cheque was given, and brought nothing
  [
    'bounced?(?! (?:cheque|check|charge|fee))|dishonou?red|(?:cheque|check|চেক)(?: (?:was|is|has been|taka))? (?:returned|ferot|ফেরত)|বাউন্স',
    `${BANK_CHARGE}|charged?|charges|fees?|fine`,
  ],
  // goods were given or received
  [
    'on credit(?! card)|(?:baki|বাকি) ?(?:te|তে)|dhare|ধারে|' +
      '(?:gave|sent|shipped|delivered|supplied)(?: [^\\s\\d]+){0,3} (?:goods|materials?)|' +
      '(?:mal|মাল) (?:di(?:lam|(?:ye|e)?(?:ch?h?|s)i)|patha(?:lam|i(?:ye)?(?:ch?h?|s)i)|দিলাম|দিয়েছি|পাঠালাম|পাঠিয়েছি)',
    'paid|porishodh|পরিশোধ',
  ],
  [BILL_CAME, PAID],
  [OPEN, PAID],
]
