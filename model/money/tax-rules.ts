import { latinDigits } from '../bangla-digits'
import { listed } from '../words'

/** Rates and settings that the law changes. Each is a row with the day from which it applies. */
export const TAX_RULES = {
  vat: { label: 'VAT on sales', unit: 'bp' },
  vat_period: { label: 'VAT return', unit: 'word' },
  vat_certificate: { label: 'Time to use a VAT certificate (6.6)', unit: 'months' },
  tds_goods: { label: 'Tax that customers keep on goods', unit: 'bp' },
  tds_services: { label: 'Tax that customers keep on services', unit: 'bp' },
  tds_final: { label: 'Tax that is final (minimum tax)', unit: 'list' },
} as const satisfies Record<string, { label: string; unit: 'bp' | 'months' | 'list' | 'word' }>
export type TaxRuleKey = keyof typeof TAX_RULES

export interface TaxRuleRow {
  setting: string
  effective_from: string
  source: string
  /** an accountant looked at it */
  verified: boolean
}

export interface TaxRule {
  key: TaxRuleKey
  now: TaxRuleRow
  /** newest first */
  history: (TaxRuleRow & { by_name: string })[]
}

const PERIOD_WORDS: Record<string, string> = {
  month: 'Every month',
  monthly: 'Every month',
  quarter: 'Every quarter',
  quarterly: 'Every quarter',
}

/** "7.5%", "6 months", "Sections 52, 52A", "Every month" */
export function taxRuleValue(key: TaxRuleKey, setting: string) {
  switch (TAX_RULES[key].unit) {
    case 'bp':
      return percentText(Number(setting))
    case 'months':
      return `${setting} months`
    case 'list':
      return `Sections ${listed(setting).join(', ')}`
    default:
      return PERIOD_WORDS[setting] ?? setting
  }
}

/** "7.5%" of 750 basis points */
export const percentText = (basisPoints: number) => `${Number((basisPoints / 100).toFixed(2))}%`

/** 750 of "7.5", "7.5%" or "৭.৫"; nothing for a text that is no rate */
export function readPercent(typed: string) {
  const [, figure] = /^(\d{1,3}(?:\.\d{1,2})?)\s*%?$/.exec(latinDigits(typed).trim()) ?? []
  return figure && Number(figure) <= 100 ? Math.round(Number(figure) * 100) : undefined
}
