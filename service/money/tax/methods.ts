/*
 * Ties the name of each tax call to the function that answers it, with the right it needs and the
 * arguments it takes. The summary on screen, the PDF and the spreadsheet rest on the same figures,
 * but long lists are cut for the screen alone. Saving a rule is the one call here that changes
 * records: its shape is checked here, its meaning in addTaxRule.
 */
import { z } from 'zod'
import { FINANCE } from '../../../model/money/rights'
import type { TaxSummary } from '../../../model/money/tax'
import type { TaxMethods } from '../../../model/money/tax-methods'
import { TAX_RULES, type TaxRuleKey } from '../../../model/money/tax-rules'
import { as, DAY, day } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { keysOf } from '../arguments'
import { printedPdf, printedWorkbook } from '../reports/printed-files'
import { printedTax } from './tax-files'
import { datedPeriods } from './tax-periods'
import { addTaxRule, taxRules } from './tax-rules'
import { taxSummary } from './tax-summary'

/**
 * An empty setting passes here, because what a setting may hold depends on its key. addTaxRule
 * tests it by the key's unit and refuses an empty one.
 */
const RULE = z.object({
  key: keysOf<TaxRuleKey>(TAX_RULES),
  setting: z.string().trim().max(200),
  effective_from: DAY,
  source: z.string().trim().min(1, 'Say where it comes from.').max(300),
  verified: z.boolean(),
})

export const taxMethods: MethodsOf<TaxMethods> = {
  'acc.taxperiods.list': read({
    title: 'See VAT periods',
    may: FINANCE,
    takes: [],
    run: call => ({ items: datedPeriods(call) }),
  }),
  'acc.tax.summary': read({
    title: 'See the VAT and tax of a period',
    may: FINANCE,
    takes: [day('from'), day('to')],
    run: (call, from, to) => forScreen(taxSummary(call, from, to)),
  }),
  'acc.tax.pdf': read({
    title: 'Download the VAT and tax of a period as PDF',
    may: FINANCE,
    takes: [day('from'), day('to')],
    // The PDF is made in this step, and run only hands over the result.
    prepare(call, [from, to]) {
      return printedPdf(call, printedTax(call, from, to))
    },
    run: ({ prepared }) => prepared,
  }),
  'acc.tax.export': read({
    title: 'Download the VAT and tax of a period as a spreadsheet',
    may: FINANCE,
    takes: [day('from'), day('to')],
    run: (call, from, to) => printedWorkbook(printedTax(call, from, to)),
  }),
  'acc.taxrules.list': read({
    title: 'See tax rules',
    may: FINANCE,
    takes: [],
    run: call => ({ items: taxRules(call) }),
  }),
  'acc.tax.ruleSave': change({
    title: 'Change a tax rule from a day on',
    may: FINANCE,
    takes: [as('rule', RULE)],
    run: addTaxRule,
  }),
}

const MOST_ROWS = 200

/** A busy month has thousands of documents: a screen shows the first of each group. */
function forScreen(summary: TaxSummary): TaxSummary {
  // Only rows are cut: count, value_p and vat_p still cover the whole group. Of 5,000 sales the
  // screen gets 200 rows, with a count of 5,000.
  const groups = Object.entries(summary.documents).map(([group, documents]) => [
    group,
    { ...documents, rows: documents.rows.slice(0, MOST_ROWS) },
  ])
  return {
    ...summary,
    documents: Object.fromEntries(groups) as TaxSummary['documents'],
    withholding: summary.withholding.map(group => ({ ...group, rows: group.rows.slice(0, MOST_ROWS) })),
  }
}
