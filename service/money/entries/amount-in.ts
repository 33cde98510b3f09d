import type { MoneyDraft } from '../../../model/money/draft'
import { numbersSaid, type SaidNumber } from '../../../model/numbers-said'
import { poisha } from '../../../model/poisha'

/** One that is marked as taka counts before others: "2 chairs for 4,500 taka". What one piece costs isn't what was paid. */
export function amountIn(text: string, days: { at: number; end: number }[]): Partial<MoneyDraft> {
  const around = ({ at, end }: SaidNumber, { before, after }: typeof FOREIGN) =>
    before.test(text.slice(0, at)) || after.test(text.slice(end))
  const said = numbersSaid(text, days).filter(({ isAmount }) => isAmount)
  // "450 for tea for 12 guests"
  const isCount = ({ value = 0, end }: SaidNumber) =>
    value < A_FEW && COUNTS.test(text.slice(end)) && said.some(one => (one.value ?? 0) >= LEAST_APART)
  const all = said.filter(number => !isCount(number))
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

const A_FEW = 20
const COUNTS = /^ (?!(?:taka|tk|bdt|and|ar|for|from|to|in|by|on)(?!\p{L}))\p{L}{3,}/iu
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
