import { nextQuarter, shortDate, todayBd } from '../../../model/dates'
import { TAX_RULES, type TaxRule, type TaxRuleKey, type TaxRuleRow } from '../../../model/money/tax-rules'
import { changeVatReturns } from '../../compliance'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { refuse } from '../../kernel/refusal'
import { kind } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Months, monthOf } from '../close/month-records'

/** What a company says of a rule from a day on; rows are added, never changed. */
export const TaxRuleRows = kind<TaxRuleRow & { key: TaxRuleKey; by: string; at: string }>('acc_tax_rule', {
  area: 'money',
})

const since = (setting: string, source: string, from = '2023-07-01'): TaxRuleRow => ({
  ...{ setting, source, effective_from: from, verified: false },
})

/** What applied first, until a company says otherwise; nobody has checked it for them. */
const FIRST: Record<TaxRuleKey, TaxRuleRow> = {
  vat: since('1500', 'Value Added Tax and Supplementary Duty Act, 2012: the standard rate'),
  vat_period: since('month', 'Value Added Tax and Supplementary Duty Act, 2012'),
  vat_certificate: since('6', 'Usual practice; ask your VAT adviser'),
  tds_goods: since('500', 'Income Tax Act, 2023, section 89; rates differ by what is sold'),
  tds_services: since('1000', 'Income Tax Act, 2023, section 90; rates differ by service'),
  tds_final: since('89, 90', 'Income Tax Act, 2023, section 163; ask your tax adviser'),
}

/** How the law changed since, newest first. */
const CHANGED: Partial<Record<TaxRuleKey, TaxRuleRow[]>> = {
  tds_final: [
    since(
      '138, 139',
      'Income Tax Act, 2023, section 163 as amended in 2026, by one reading that nobody reviewed; ask your tax adviser',
      '2026-07-01',
    ),
  ],
}

const builtIn = (key: TaxRuleKey) => [...(CHANGED[key] ?? []), FIRST[key]]

/** The row in force on a day; of two for the same day, the one that was made last. What a company says itself goes first. */
export function taxRuleOn(call: ReadCall, key: TaxRuleKey, day: string): TaxRuleRow {
  const rows = [...rowsOf(call, key), ...builtIn(key)]
  return rows.find(({ effective_from }) => effective_from <= day) ?? FIRST[key]
}

/** Sorting a bank statement asks for them a thousand times. */
const allRows = keptWhile([TaxRuleRows], call => call.records(TaxRuleRows).find())

const rowsOf = (call: ReadCall, key: TaxRuleKey) =>
  allRows(call)
    .filter(row => row.key === key)
    .reverse()
    .sort((one, other) => other.effective_from.localeCompare(one.effective_from))

export function taxRules(call: ReadCall): TaxRule[] {
  const { nameOf } = everyone(call)
  const today = todayBd(call.now)
  return (Object.keys(TAX_RULES) as TaxRuleKey[]).map(key => ({
    key,
    now: shown(taxRuleOn(call, key, today)),
    history: [
      ...rowsOf(call, key).map(row => ({ ...shown(row), by_name: nameOf(row.by) || 'VexoKX' })),
      ...builtIn(key).map(row => ({ ...row, by_name: 'VexoKX' })),
    ],
  }))
}

const shown = ({ setting, effective_from, source, verified }: TaxRuleRow): TaxRuleRow => ({
  ...{ setting, effective_from, source, verified },
})

const VALID: Record<(typeof TAX_RULES)[TaxRuleKey]['unit'], RegExp> = {
  bp: /^(10000|\d{1,4})$/,
  months: /^([1-9]|[1-9]\d)$/,
  list: /^\d+[A-Z]*(\s*,\s*\d+[A-Z]*)*,?$/,
  word: /^(month|quarter)$/,
}

/** A change applies from its own day: earlier periods keep the rule they had. */
export function addTaxRule(call: ChangeCall, row: TaxRuleRow & { key: TaxRuleKey }) {
  if (!VALID[TAX_RULES[row.key].unit].test(row.setting))
    refuse('This setting can’t be read. Look at its hint.')
  const quarter = nextQuarter(todayBd(call.now))
  // a period that has begun keeps its task to file
  if (row.key === 'vat_period' && row.effective_from !== quarter)
    refuse(`VAT returns change with the next quarter. Let this apply from ${shortDate(quarter)}.`)
  const month = monthOf(row.effective_from)
  if (
    call
      .records(Months)
      .find({ status: 'closed' })
      .some(({ id }) => id >= month)
  )
    refuse('This month is closed. Pick a day after the last closed month.')
  call.records(TaxRuleRows).add({ ...row, by: call.me.id, at: call.now.toISOString() })
  if (row.key === 'vat_period')
    changeVatReturns(call, row.setting === 'month' ? 'monthly' : 'quarterly', { isDated: true })
}
