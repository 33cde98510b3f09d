import { todayBd } from '../../../model/dates'
import { accountOf, isPay } from '../../../model/money/chart'
import type { MoneyDraft } from '../../../model/money/draft'
import type { Deposit, EntryDir } from '../../../model/money/intents'
import type { Party } from '../../../model/money/party'
import { clockOf, daysIn } from '../../assistant'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { partyCalled } from '../contacts/party-called'
import { openInvoicesOf } from '../invoices/open-invoices'
import { costsCalled } from '../skills/costs-called'
import { amountIn } from './amount-in'
import { isNotPaid, isPaid } from './not-paid'
import { says } from './phrase'
import { BANK_CHARGE, endsOf, PUT_IN, placesIn } from './places-said'
import { isBill } from './way-of-what'
import { dayPaid, isStillToCome } from './when-paid'
import { whichWay } from './which-way'

/** Reads what somebody says of a payment. What the words leave open stays open, for them to say. */
export function draftMoney(call: ReadCall, said: string): MoneyDraft {
  const text = said.normalize()
  const today = todayBd(call.now)
  // "1/2 of 2 lakh" is no first of February
  const days = daysIn(text, clockOf(call, 'past')).filter(({ at }) => !/^\d\/\d of /.test(text.slice(at)))
  const day = dayPaid(text, days, today)
  if (isNotPaid(text) || (!isPaid(text) && isStillToCome(call, text, days)))
    return refuse(
      'This reads as not paid yet, so there is no payment to fill in. If money did move, say “Paid …” or “Received …”. What a customer owes is recorded in Invoices, and a bill to pay in Month-end, as a new journal.',
    )
  const places = placesIn(call, text)
  const party = partyCalled(call, text)
  const { intent } = paidFor(text, party)
  const undated = days.reduce(
    (left, { at, end }) => left.slice(0, at) + ' '.repeat(end - at) + left.slice(end),
    text,
  )
  const amount = amountIn(text, days)
  const isSeveral = amount.amount_why === 'ambiguous'
  const hasPurpose = Boolean(intent) || says(text, 'loan|interest|ঋণ|লোন|সুদ')
  const isAdvanceBack = intent === 'advance' && says(text, `${GIVEN_BACK}|${SETTLED}`)
  const dir = isAdvanceBack
    ? wayOfAdvanceBack(text)
    : whichWay(undated, { places, party, hasPurpose, isSeveral })
  if (!dir)
    return refuse('Did this come in or go out? Say who paid whom, such as “We paid …” or “… paid us”.')
  if (dir === 'move' && places.length === 1 && says(text, PUT_IN) && says(text, SALES))
    return refuse(
      'Is this sale recorded already? If so, say “Moved … from the cash box to the bank”, else “Sold for …, paid into the bank”.',
    )
  const ownSide = dir === 'in' ? 'to' : 'from'
  // each of several payments may have its own
  const isOpen = isSeveral && places.length > 1
  const { place } = (isOpen ? undefined : (places.find(({ side }) => side === ownSide) ?? places[0])) ?? {}
  return {
    ...{ dir, date: day ?? today, ...(day && { date_from: 'words' }) },
    ...amount,
    ...(dir === 'move'
      ? { intent: 'move', ...endsOf(text, places) }
      : { ...purposeOf(call, dir, text, party), ...(place && { place_id: place.id }) }),
    ...(party && dir !== 'move' && { party_id: party.id }),
    ...(dir === 'out' && intent === 'tax' && depositOf(text)),
  }
}

/** Which tax was paid, where the words tell, and with what challan: "TDS" alone is kept from salaries as well as suppliers. */
function depositOf(text: string): Pick<MoneyDraft, 'what' | 'challan'> {
  const [what] = DEPOSITS_CALLED.find(([, ...all]) => all.every(words => says(text, words))) ?? []
  const [, challan] = CHALLAN.exec(text) ?? []
  return { ...(what && { what }), ...(challan && { challan }) }
}

const VAT = 'vat|vds|ভ্যাট'
const DEPOSITS_CALLED: [Deposit, ...string[]][] = [
  ['salary_tds', 'salary|salaries|wages|beton|বেতন'],
  ['supplier_vds', 'vds'],
  ['supplier_vds', VAT, 'held back|withh[eo]ld|kept|suppliers?|সাপ্লায়ার'],
  ['vat', VAT],
  ['supplier_tds', 'suppliers?|vendors?|landlord|contractors?|rent|bhara|vara|সাপ্লায়ার|ভাড়া'],
  ['advance_tax', 'advance|ait|ogrim|অগ্রিম'],
]
const CHALLAN = /(?:challan|চালান)(?: ?(?:no|number|নং|নম্বর)\.?)?[ :#]*([\p{L}]{0,6}[-/]?\d[\p{L}\d/-]{0,40})/iu

const SALES = 'sold|sales?|bikrir?|becha|beche|বিক্রির?|বেচা|বেচে'

const ADVANCE = 'advance|ogrim|অগ্রিম'
/** It is given back already: not "ferot dibe" or "to be returned". */
const GIVEN_BACK =
  '(?<!be )(?:refunded|returned|repaid)|(?:gave|paid|got|came) back|(?:ferot|ফেরত)(?! (?:d[ie]b|দ[িে]ব))'

/** An advance that came off the pay moved no money, and "ferot dilam" may be said by whoever had it. */
const SETTLED =
  'adjust(?:ed)?|deducted|kat(?:a|lam|e?(?:ch?h?|s)i)|kete|কাটা|কেটে|(?:ferot|ফেরত) (?:dilam|di(?:ye|e)?(?:ch?h?|s)i|দিলাম|দিয়েছি)'

const wayOfAdvanceBack = (text: string) => (says(text, SETTLED) ? undefined : 'in')

type Purpose = Pick<MoneyDraft, 'intent' | 'account_id'>

function purposeOf(call: ReadCall, dir: EntryDir, text: string, party: Party | undefined): Purpose {
  if (dir === 'out') return paidFor(text, party)
  if (says(text, 'loan|ঋণ|লোন')) return party?.roles.includes('lender') ? { intent: 'loan_in' } : {}
  if (says(text, `refund|${GIVEN_BACK}`)) {
    if (!says(text, ADVANCE)) return { intent: 'refund' }
    return paidFor(text, party).intent === 'advance' ? { intent: 'staff_paid_back' } : {}
  }
  if (says(text, 'interest')) return { intent: 'interest_in' }
  if (party && says(text, 'advance|ahead')) return { intent: 'paid_ahead' }
  if (party && openInvoicesOf(call, party.id).length) return { intent: 'customer_paid' }
  if (says(text, 'rent|ভাড়া')) return { intent: 'other_in', account_id: '4090' }
  return says(text, SALES) || party?.roles.includes('customer') ? { intent: 'sale' } : {}
}

function paidFor(text: string, party: Party | undefined): Purpose {
  if (says(text, 'loan|ঋণ|লোন')) return party?.roles.includes('lender') ? { intent: 'loan_paid_back' } : {}
  const isSupplier = party?.roles.includes('supplier')
  if (says(text.replace(WITH_TAX, ''), TAX) && !(isSupplier && isBill(text))) return { intent: 'tax' }
  if (says(text, BANK_CHARGE)) return { intent: 'bank_charge' }
  if (isSupplier && says(text, ADVANCE)) return { intent: 'deposit_paid' }
  const [kept] = (!says(text, UPKEEP) && KEPT.find(([, words]) => says(text, words))) || []
  if (kept) return { intent: 'asset', account_id: kept }
  // of "transport 2000 taka tea 500", the first counts
  const named = costsCalled(text.replace(/(?<=\p{N}) /gu, ', '))
  // "paid by bank" names no bank charge, and nobody pays depreciation
  const account_id = named.find(code => code !== '7010' && !accountOf(code)?.control)
  if (!account_id) return {}
  if (isPay(account_id)) {
    if (says(text, ADVANCE)) return { intent: 'advance' }
    // agents get it as well as colleagues
    return says(text, 'commission') ? {} : { intent: 'salary' }
  }
  if (account_id === '6020') return { intent: 'rent' }
  return { intent: says(text, 'bill|বিল') && party ? 'paid_bill' : 'cost', account_id }
}

/** করে is no কর */
const TAX = 'vat|tax|tds|vds|challan|ভ্যাট|কর(?!ে(?!র))'
/** "Incl. VAT", "with 15% VAT", "after TDS", "ভ্যাট সহ": a part of what was paid for something else, as is who helps with taxes */
const WITH_TAX = new RegExp(
  `(?<!\\p{L})(?:incl(?:\\.|uding|usive(?: of)?)?|excl(?:\\.|uding)?|with(?:out)?|plus|before|after|less|\\+)\\s*(?:[\\d০-৯.]+ ?% ?)?(?:${TAX})(?!\\p{L})|(?:${TAX})\\s?(?:incl|soho|shoho|সহ|deducted|consultant|lawyer|advis[eo]r)`,
  'giu',
)

/** What a company keeps for years. */
const KEPT: [account: string, words: string][] = [
  ['1010', 'laptops?|computers?|printers?|ল্যাপটপ|কম্পিউটার'],
  ['1020', 'furniture|desks?|আসবাব'],
  ['1030', 'machines?|machinery|মেশিন'],
  ['1040', 'cars?|vans?|motorbikes?|গাড়ি'],
]

/** Costs of what was kept: "machine oil", "car rent". */
const UPKEEP =
  'paper|kagoj|কাগজ|repair(?:ed|s|ing)?|servic(?:e|ed|ing)|maintenance|oil|parts?|spares?|needles?|fuel|diesel|petrol|cng|rent|hire|fare|bhara|vara|driver|toner|ink|cartridges?|kali|মেরামত|ভাড়া|তেল|ডিজেল|কালি|টোনার'
