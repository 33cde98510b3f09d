/*
 * Declares the calls for tax periods, summaries, their two file exports and the dated tax rules.
 * The traits table is checked against the interface, so its keys must match method names.
 */
import type { FileData } from '../kernel/files'
import type { Traits } from '../traits'
import type { TaxPeriod, TaxSummary } from './tax'
import type { TaxRule, TaxRuleKey, TaxRuleRow } from './tax-rules'

export interface TaxMethods {
  /** newest first: the running one, then the one whose return is due */
  'acc.taxperiods.list'(): { items: TaxPeriod[] }
  'acc.tax.summary'(from: string, to: string): TaxSummary
  'acc.tax.pdf'(from: string, to: string): FileData
  /** a workbook */
  'acc.tax.export'(from: string, to: string): FileData
  'acc.taxrules.list'(): { items: TaxRule[] }
  'acc.tax.ruleSave'(rule: TaxRuleRow & { key: TaxRuleKey }): void
}

/**
 * Just the two calls that return files are listed here.
 */
export const taxTraits = {
  'acc.tax.pdf': 'read apart',
  'acc.tax.export': 'read apart',
} as const satisfies Traits<TaxMethods>
