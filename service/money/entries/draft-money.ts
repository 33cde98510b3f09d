import { addDays, todayBd } from '../../../model/dates'
import { accountOf, isPay } from '../../../model/money/chart'
import type { MoneyDraft } from '../../../model/money/draft'
import type { EntryDir } from '../../../model/money/intents'
import type { Party } from '../../../model/money/party'
import { numbersSaid, type SaidNumber } from '../../../model/numbers-said'
import { poisha } from '../../../model/poisha'
import { clockOf, daysIn } from '../../assistant'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { partyCalled } from '../contacts/party-called'
import { openInvoicesOf } from '../invoices/open-invoices'
import { costsCalled } from '../skills/costs-called'
import { isNotPaid, isPaid } from './not-paid'
import { says } from './phrase'
import { BANK_CHARGE, endsOf, PUT_IN, placesIn } from './places-said'
import { isBill } from './way-of-what'
import { whichWay } from './which-way'

/** Reads what somebody says of a payment. What the words leave open stays open, for them to say. */
export function draftMoney(call: ReadCall, said: string): MoneyDraft {
  const text = said.normalize()
  const today = todayBd(call.now)
  // "1/2 of 2 lakh" is no first of February
  const days = daysIn(text, clockOf(call, 'past')).filter(({ at }) => !/^\d\/\d of /.test(text.slice(at)))
  const day = days.find(
    one =>
      one.from === one.to &&
      one.to <= today &&
      !isDue(text, one) &&
      !IS_FOR.test(text.slice(one.at, one.end)),
  )?.from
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
  const advanceWay = intent === 'advance' && says(text, `${GIVEN_BACK}|${SETTLED}`)
  const dir = advanceWay
    ? says(text, SETTLED)
      ? undefined
      : 'in'
    : whichWay(undated, { places, party, hasPurpose, isSeveral })
  if (!dir)
    return refuse('Did this come in or go out? Say who paid whom, such as “We paid …” or “… paid us”.')
  if (dir === 'move' && places.length === 1 && says(text, PUT_IN) && says(text, SALES))
    return refuse(
      'Is this sale recorded already? If so, say “Moved … from the cash box to the bank”, else “Sold for …, paid into the bank”.',
    )
  const ownSide = dir === 'in' ? 'to' : 'from'
  const { place } =
    (!(isSeveral && places.length > 1) && (places.find(({ side }) => side === ownSide) ?? places[0])) || {}
  return {
    ...{ dir, date: day ?? today, ...(day && { date_from: 'words' }) },
    ...amount,
    ...(dir === 'move'
      ? { intent: 'move', ...endsOf(text, places) }
      : { ...purposeOf(call, dir, text, party), ...(place && { place_id: place.id }) }),
    ...(party && dir !== 'move' && { party_id: party.id }),
  }
}

/** One that is marked as taka counts before others: "2 chairs for 4,500 taka". What one piece costs isn't what was paid. */
function amountIn(text: string, days: { at: number; end: number }[]): Partial<MoneyDraft> {
  const around = ({ at, end }: SaidNumber, { before, after }: typeof FOREIGN) =>
    before.test(text.slice(0, at)) || after.test(text.slice(end))
  const all = numbersSaid(text, days).filter(({ isAmount }) => isAmount)
  const isOfMonth = ({ end }: SaidNumber) => MONTHS.test(text) && A_MONTH.test(text.slice(end))
  const amounts = all.filter(number => !around(number, OF_ONE) && !isOfMonth(number))
  const marked = amounts.filter(({ isTaka }) => isTaka)
  // "12 shirts at 450 each"
  if (!marked.length && amounts.length < all.length) return {}
  if (!marked.length && amounts.some(amount => around(amount, FOREIGN))) return { amount_why: 'currency' }
  // "transport 2,000 taka, tea 500"
  const isApart = (one: SaidNumber) =>
    ((one.value ?? LEAST_APART) >= LEAST_APART || ENDS.test(text.slice(one.end))) &&
    !around(one, FOREIGN) &&
    !PAID_WITH.test(text.slice(0, one.end)) &&
    marked.every(({ at, end }) =>
      one.at > end ? !OF_SAME.test(text.slice(end, one.at)) : APART.test(text.slice(one.end, at)),
    )
  const [first, ...others] = marked.length ? amounts.filter(one => one.isTaka || isApart(one)) : amounts
  // "Sumi 12,000, Hasina 12,000" are two as well
  if (
    first &&
    others.some(({ value, at }) => value !== first.value || !AGAIN.test(text.slice(first.end, at)))
  )
    return { amount_why: 'ambiguous' }
  return first?.value ? { amount_p: poisha(Math.round(first.value * 100)) } : {}
}

/** Fewer are things, or people, unless what they are for stands before: "2 chairs, 4,500 taka", "tea 50" */
const LEAST_APART = 100
const ENDS = /^\s*(?:$|[,;.+&\n]|(?:and|ar|আর|ও)(?!\p{L}))/iu
/** "By cheque 445566" */
const PAID_WITH = /(?:cheque|check|account|a\/c)\s*[\d০-৯]{6,}$/iu
/** "2,000 taka for 500 needles" */
const OF_SAME = /^\s*(?:(?:taka|tk|টাকা)\s*)?(?:for|diye|দিয়ে|\(|=)/iu
/** "5,000 (5000 taka)" */
const AGAIN = /^\s*(?:tk|taka|টাকা)?\s*[(=]\s*(?:tk\.?|৳)?\s*$/iu
const APART = /[,;+&\n]|(?<!\p{L})(?:and|ar|then|আর|ও)(?!\p{L})/iu

/** "12 pcs at 450", "450 taka each", "প্রতি পিস ৪৫০ টাকা", "৪৫০ টাকা করে" */
const OF_ONE = {
  before:
    /(?:@|[\d০-৯] ?\p{L}+ at|(?<!\p{L})(?:proti|প্রতি) ?(?!ma[sh]|মাস)[\p{L}\p{M}]+)\s*(?:tk\.?|taka|৳)?\s*$/iu,
  after:
    /^\s*(?:\/-|৳|tk|taka|টাকা)?\s*(?:(?:each|per|every)(?! (?:month|week|year))(?!\p{L})|a ?(?:piece|pc|kg|head|yard|day)|kore(?!\p{L})|dore(?!\p{L})|করে|দরে)/iu,
}
/** "3 months' rent at 45,000 per month" */
const MONTHS =
  /(?<![\p{L}\d০-৯])(?:[2-9২-৯]|[1১][\d০-৯]|two|three|four|six|dui|tin|char|choy|দুই|তিন|চার|ছয়) ?(?:months|ma[sh]h?|মাস)/iu
const A_MONTH = /^\s*(?:tk|taka|টাকা)?\s*(?:(?:per|a|each|every) month|(?:proti|প্রতি) ?(?:ma[sh]h?|মাস))/iu
const FOREIGN = {
  before: /(?:[$€£₹¥]|(?<![a-z])(?:usd|eur|gbp|inr|cny|rmb|sgd|aed|aud|cad|myr))\s*$/i,
  after:
    /^\s*(?:[$€£₹¥]|(?:(?:us|singapore|australian|canadian) )?dollar|euros?\b|pounds?\b(?! of)|rupee|rupi|yuan|dirham|ringgit|(?:usd|eur|gbp|inr|cny|rmb|sgd|aed|aud|cad|myr)\b|ডলার|ইউরো|পাউন্ড|রুপি|ইউয়ান)/i,
}

/** "Due 10 January", "by Friday", "10 tarikher moddhe": by then it is to be paid, which tells no day on which it was. */
const isDue = (text: string, { at, end }: { at: number; end: number }) =>
  /(?:(?<!\p{L})(?:due|payable|dite hobe)(?: date)?|দিতে হবে)[\s:,(]*$/iu.test(text.slice(0, at)) ||
  /^by\s/i.test(text.slice(at, end)) ||
  /^\s*(?:er|ের)?\s*(?:moddhe|মধ্যে|dite hobe|দিতে হবে)/i.test(text.slice(end))

/** "A hotel for 5 January" says what was paid, and not when. */
const IS_FOR = /^for\s/i

/** "Due 10 January", "rent tomorrow", and at the end of December "rent, 2 January" */
function isStillToCome(call: ReadCall, text: string, days: ReturnType<typeof daysIn>) {
  const today = todayBd(call.now)
  const next = daysIn(text, clockOf(call, 'coming'))
  return days.some(one => {
    if (IS_FOR.test(text.slice(one.at, one.end))) return false
    const isNearer =
      one.from === one.to &&
      one.from < addDays(today, -183) &&
      next.some(({ at, from }) => at === one.at && from > today)
    return one.from > today || isNearer || isDue(text, one)
  })
}

const SALES = 'sold|sales?|bikrir?|becha|beche|বিক্রির?|বেচা|বেচে'

const ADVANCE = 'advance|ogrim|অগ্রিম'
/** It is given back already: not "ferot dibe" or "to be returned". */
const GIVEN_BACK =
  '(?<!be )(?:refunded|returned|repaid)|(?:gave|paid|got|came) back|(?:ferot|ফেরত)(?! (?:d[ie]b|দ[িে]ব))'

/** An advance that came off the pay moved no money, and "ferot dilam" may be said by whoever had it. */
const SETTLED =
  'adjust(?:ed)?|deducted|kat(?:a|lam|e?(?:ch?h?|s)i)|kete|কাটা|কেটে|(?:ferot|ফেরত) (?:dilam|di(?:ye|e)?(?:ch?h?|s)i|দিলাম|দিয়েছি)'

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
  // "paid by bank" names no bank charge, and nobody pays depreciation
  const account_id = costsCalled(text).find(code => code !== '7010' && !accountOf(code)?.control)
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
  'repair(?:ed|s|ing)?|servic(?:e|ed|ing)|maintenance|oil|parts?|spares?|needles?|fuel|diesel|petrol|cng|rent|hire|fare|bhara|vara|driver|toner|ink|cartridges?|kali|মেরামত|ভাড়া|তেল|ডিজেল|কালি|টোনার'
