import { addDays, monthsAfter } from '../dates'
import { monthsBetween } from '../periods'
import type { Billing, PriceSettings } from './products'

/** What was sold when a lead first paid, as it stood on that day. */
export interface Sale {
  lead: string
  /** who worked the lead then */
  seller: string
  /** id, or empty for what no product stands for */
  product: string
  plan: string
  /** taka before VAT */
  price: number | null
  billing: Billing
  /** per cent of the price */
  rate: number | null
  paidOn: string
  cancelledOn: string
  /** the win was taken back: it never earned anything */
  reversedOn: string
  /** how it stood until it ended, and then until that was taken back or it was written down anew; first one first */
  was?: readonly (SoldAs & Pick<Sale, 'reversedOn'> & { cancelledOn?: string; until: string })[]
}

export type SoldAs = Pick<Sale, 'product' | 'plan' | 'price' | 'billing' | 'rate' | 'paidOn'>

interface Earning {
  /** the day on which it was earned, or taken back */
  day: string
  amount: number
  isTakenBack?: true
}

type Mode = Pick<PriceSettings, 'commissionMode' | 'clawbackDays'>

/** All that a sale earns up to a day: once, or with each payment of the customer; less what leaving early takes back. */
export function earningsOf(
  { price, rate, billing, paidOn, cancelledOn, reversedOn }: Sale,
  { commissionMode, clawbackDays }: Mode,
  until: string,
): Earning[] {
  if (reversedOn || price === null || rate === null || !paidOn) return []
  const amount = Math.round((price * rate) / 100)
  const days = commissionMode === 'once' ? [paidOn] : paymentDays(billing, paidOn, cancelledOn || until)
  const earned = days.filter(day => day <= until).map(day => ({ day, amount }))
  const isTakenBack =
    cancelledOn !== '' &&
    clawbackDays > 0 &&
    cancelledOn <= addDays(paidOn, clawbackDays) &&
    cancelledOn <= until
  if (!isTakenBack || !earned.length) return earned
  const total = earned.reduce((sum, one) => sum + one.amount, 0)
  return [...earned, { day: cancelledOn, amount: -total, isTakenBack }]
}

/** Each month or year on the day of the first payment, as long as they are a customer; from a month on, where it names one. */
export function paymentDays(billing: Billing, paidOn: string, until: string, since = paidOn) {
  if (billing === 'once') return paidOn < since ? [] : [paidOn]
  const months = billing === 'monthly' ? 1 : 12
  const days: string[] = []
  let nth = Math.max(0, Math.ceil(monthsBetween(paidOn, since) / months))
  for (let day = monthsAfter(paidOn, nth * months); day <= until; day = monthsAfter(paidOn, ++nth * months))
    days.push(day)
  return days
}

/** What one person earned, month by month. */
export interface CommissionReport {
  mode: string
  clawbackDays: number
  /** incentive schemes pay in the last of the months, in place of these rules */
  bySchemes: boolean
  months: string[]
  people: CommissionOf[]
  everyone: boolean
  /** ids of those whom the reader may see */
  visible: string[]
  notes: string[]
}

export interface CommissionOf {
  /** id of the seller */
  id: string
  name: string
  total: number
  months: Record<string, { earned: number; clawback: number; net: number; lines: CommissionLine[] }>
}

export interface CommissionLine {
  name: string
  plan: string
  rate: number
  price: number
  charge: number
  annual: boolean
  once: boolean
  kind: 'earned' | 'clawback'
  paidOn: string
  cancelledOn: string
  amount: number
  /** from an incentive statement: how the amount came about, in place of rate and price */
  text?: string
}
