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

/** What the law and a level's benefits work out on a month's basic. */
export function linkedPay(basic: number, { pf, pfPct }: Pick<LevelBenefits, 'pf' | 'pfPct'>): LinkedPay {
  const pct = pf ? (pfPct ?? USUAL_PF) : null
  return {
    pfPct: pct,
    pfEmployee: Math.round((basic * (pct ?? 0)) / 100),
    gratuityPerYear: basic,
    festivalBonusCap: basic,
    overtimeHourly: Math.round((basic / HOURS_A_MONTH) * 2),
  }
}
