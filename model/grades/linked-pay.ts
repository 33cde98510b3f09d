import { monthsAfter } from '../dates'
import type { LevelBenefits } from './framework'

/** What follows from a month's basic, in taka. */
export interface LinkedPay {
  /** none while provident fund is off */
  pfPct: number | null
  /** a month, matched by the company unless `pfCompany` says otherwise */
  pfEmployee: number
  /** of somebody who is paid already */
  pfCompany?: number
  /** 0 where the level has none */
  gratuityPerYear: number
  /** each of two a year; 0 where the level has none */
  festivalBonusCap: number
  overtimeHourly: number
}

export const USUAL_PF = 8
const HOURS_A_MONTH = 208

/** What the law and a level's benefits work out on a month's basic, for somebody in their first ten years or later. */
export function linkedPay(
  basic: number,
  {
    pf,
    pfPct,
    gratuity = true,
    festival = true,
  }: Pick<LevelBenefits, 'pf' | 'pfPct'> & Partial<LevelBenefits>,
  servedLong = false,
): LinkedPay {
  const pct = pf ? (pfPct ?? USUAL_PF) : null
  return {
    pfPct: pct,
    pfEmployee: Math.round((basic * (pct ?? 0)) / 100),
    gratuityPerYear: gratuity ? gratuityOfYear(basic, servedLong) : 0,
    festivalBonusCap: festival ? basic : 0,
    overtimeHourly: Math.round((basic / HOURS_A_MONTH) * 2),
  }
}

const gratuityOfYear = (basic: number, servedLong: boolean) => Math.round(servedLong ? basic * 1.5 : basic)

/** What gratuity comes to for whoever leaves on a day: each full year since their first day counts. */
export function gratuityBy(day: string, startDate: string, basic: number) {
  const aYear = gratuityOfYear(basic, isLongServing(startDate, day))
  const begun = startDate ? Number(day.slice(0, 4)) - Number(startDate.slice(0, 4)) : 0
  const years = Math.max(0, begun - (startDate.slice(5) > day.slice(5) ? 1 : 0))
  return { years, aYear, total: years * aYear }
}

/** From then on, every year of service brings 45 days' basic as gratuity in place of 30, the first ten too. */
export const isLongServing = (startDate: string, day: string) =>
  Boolean(startDate) && monthsAfter(startDate, 120) <= day
