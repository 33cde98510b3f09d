/*
 * Turns a monthly basic into label, amount and note rows for provident fund, gratuity, festival
 * bonus and overtime.
 */
import { linkedPay } from '../../../model/grades/linked-pay'
import { gradeTaka } from '../parts/amounts'

/** What a month's basic drives, with how it comes about. */
export function basicFigures(basic: number, pfPct: number | null): [string, string, string][] {
  // Null means provident fund is off. A pfPct of 0 still counts as on, and its note reads "0% of
  // basic, matched".
  const linked = linkedPay(basic, { pf: pfPct !== null, pfPct })
  return [
    pfPct === null
      ? ['Provident fund', 'Off', 'Switch it on below']
      : ['Provident fund', gradeTaka(linked.pfEmployee), `${pfPct}% of basic, matched`],
    ['Gratuity a year', gradeTaka(linked.gratuityPerYear), "30 days' basic; 45 after 10 years"],
    ['Festival bonus cap', gradeTaka(linked.festivalBonusCap), 'Each of two a year'],
    ['Overtime an hour', gradeTaka(linked.overtimeHourly), 'Twice basic ÷ 208 hours'],
  ]
}
