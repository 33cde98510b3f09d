import { monthsAfter } from '../dates'
import type { LevelBenefits } from './framework'

/** What follows from a month's basic, in taka. */
export interface LinkedPay {
  /** none while provident fund is off */
  pfPct: number | null
  /** a month, matched by the company */
  pfEmployee: number
  gratuityPerYear: number
  /** each of two a year */
  festivalBonusCap: number
  overtimeHourly: number
}

export const USUAL_PF = 8
const HOURS_A_MONTH = 208

/** What the law and a level's benefits work out on a month's basic, for somebody in their first ten years or later. */
export function linkedPay(
  basic: number,
  { pf, pfPct }: Pick<LevelBenefits, 'pf' | 'pfPct'>,
  servedLong = false,
): LinkedPay {
  const pct = pf ? (pfPct ?? USUAL_PF) : null
  return {
    pfPct: pct,
    pfEmployee: Math.round((basic * (pct ?? 0)) / 100),
    gratuityPerYear: Math.round(servedLong ? basic * 1.5 : basic),
    festivalBonusCap: basic,
    overtimeHourly: Math.round((basic / HOURS_A_MONTH) * 2),
  }
}

/** From then on, every year of service brings 45 days' basic as gratuity in place of 30, the first ten too. */
export const isLongServing = (startDate: string, day: string) =>
  Boolean(startDate) && monthsAfter(startDate, 120) <= day
