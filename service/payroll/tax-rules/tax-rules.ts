/*
 * Keeps a company's own tax rules, one record for an income year, over the rules built in. A save
 * writes the whole year, and a reset removes the record so that the built-in rules hold again. The
 * history of a record tells what the thresholds were at an earlier moment.
 */
import { todayBd } from '../../../model/dates'
import type { TaxRulesAnswer } from '../../../model/payroll/methods'
import { DOES_SALARIES } from '../../../model/payroll/rights'
import {
  FY_TAX_RULES,
  fyOfMonth,
  type TaxRules,
  taxRulesFor,
  taxRulesForYear,
} from '../../../model/payroll/tax-rules'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'
import { everyone } from '../../people'

type EditedYear = Omit<TaxRules, 'editedBy'> & { editedBy: string }

/** What a company changed of the rules of an income year; its id is the year. */
export const TaxRuleYears = kind<EditedYear>('payroll_tax_rules', { area: 'payroll', history: true })

export function taxRulesAnswer(call: ReadCall): TaxRulesAnswer {
  const edits = editedYears(call)
  const current = fyOfMonth(todayBd(call.now))
  // The current year is listed even if it has neither built-in nor saved rules. Names like 2025-26
  // sort as text in order of time.
  const years = [...new Set([...Object.keys(FY_TAX_RULES), ...edits.map(({ fy }) => fy), current])].sort()
  return {
    years: years.map(fy => taxRulesForYear(fy, edits)),
    canEdit: hasRight(call, DOES_SALARIES),
    current,
  }
}

/** For whoever works out the tax of a salary. */
export function editedYears(call: ReadCall): TaxRules[] {
  // A record holds the id of its editor; the name is looked up at each read.
  const { nameOf } = everyone(call)
  return call
    .records(TaxRuleYears)
    .find()
    .map(({ id: _id, rev: _rev, seq: _seq, editedBy, ...rules }) => ({
      ...rules,
      editedBy: nameOf(editedBy),
    }))
}

/** What was free of tax in a month's income year, as the company had it at that moment. */
export function thresholdsAt(call: ReadCall, month: string, moment: string) {
  const past = call.records(TaxRuleYears).past(fyOfMonth(month))
  // An entry made exactly at the moment counts, and entries that left the thresholds alone are
  // passed over. The second value of a change is the one it led to.
  const last = past.findLast(({ at, changes }) => at <= moment && changes.thresholds)
  return last?.changes.thresholds?.[1] ?? taxRulesFor(month).thresholds
}

export function saveTaxRules(call: ChangeCall, fy: string, rules: TaxRules) {
  const known = taxRulesForYear(fy, editedYears(call))
  // Each save sets a new editedAt, so rules read before somebody else's save no longer match.
  if (rules.editedAt !== known.editedAt)
    refuse(
      'Somebody else changed these rules while you had them open. Close this and open them again to see the newest, then change them.',
      'stale',
    )
  // With four slabs, the widths at places 0 to 2 must be numbers and the one at place 3 must be
  // null.
  const sameSlabs = rules.slabs.length === known.slabs.length
  if (
    !sameSlabs ||
    rules.slabs.some(([width], place) => (width === null) !== (place === rules.slabs.length - 1))
  )
    refuse('The number of slabs stays, and the last one takes the rest.')
  const { thresholds, slabs, exemption, rebate, minTax } = rules
  // What isn't taken from the caller comes from the known year, as does the fraction below: a
  // fraction of 1 sent for a year with 1 / 3 stays 1 / 3.
  const { fy: _fy, assumed: _assumed, ...rest } = known
  call.records(TaxRuleYears).put({
    ...rest,
    id: fy,
    fy,
    thresholds,
    slabs,
    exemption: { ...exemption, fraction: known.exemption.fraction },
    rebate,
    minTax,
    editedBy: call.me.id,
    editedAt: call.now.toISOString(),
  })
}

/**
 * A year without a record is left as it is, so a second reset does nothing.
 */
export function resetTaxRules(call: ChangeCall, fy: string) {
  if (call.records(TaxRuleYears).get(fy)) call.records(TaxRuleYears).remove(fy)
}
