/** Currencies for which a company can use a rate of its own. */
export const OWN_RATE_CURRENCIES = ['USD', 'GBP', 'EUR', 'SGD', 'INR', 'AED', 'AUD', 'CAD', 'MYR'] as const
export const SHOWN_CURRENCIES = ['USD', 'GBP', 'EUR'] as const
export type OwnRateCurrency = (typeof OWN_RATE_CURRENCIES)[number]

/** Taka for one of a currency, as exact decimals. */
export interface FxRates {
  today: string
  /** of `SHOWN_CURRENCIES` */
  now: RateNow[]
  /** how the last look at the central bank's sheet went; nothing while no sheet is set up */
  check: { ok: boolean; at: string; latest_on: string; failing_since: string; note: string } | null
  /** whether the service knows where to find the sheet */
  has_sheet: boolean
  /** those with a rate among the last 30, newest first */
  days: RateDay[]
  /** newest first */
  own: OwnRate[]
}

interface RateNow {
  cur: string
  /** empty when there is none */
  rate: string
  from: 'bb' | 'own'
  bid: string
  on_date: string
  by_name: string
  reason: string
}

interface RateDay {
  on_date: string
  rates: Record<string, string>
  own: Record<string, { rate: string; reason: string }>
}

export interface OwnRate {
  cur: string
  on_date: string
  rate: string
  by_name: string
  reason: string
}

/** Up to six digits before the point and eight after it. */
export const isRate = (text: string) => /^\d{1,6}(\.\d{1,8})?$/.test(text) && Number(text) > 0
