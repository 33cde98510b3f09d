import type { LevelBenefits } from './framework'
import type { LinkedPay } from './person-grade'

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
