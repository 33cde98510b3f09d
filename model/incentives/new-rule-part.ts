/*
 * Builds a rule that is ready to edit: a fresh id, the kind, a label and that kind's starting
 * values. The month sets the dates of a contest and of a one-off bonus, and the products set the
 * commission rates.
 */
import { monthEnd } from '../dates'
import { RULE_KINDS, type RuleFields, type RuleKind, type RulePart } from './rules'
import type { ProductPrice } from './scheme'

/** A rule as it begins, for a month such as "2026-01". */
export const newRulePart = (kind: RuleKind, month: string, products: ProductPrice[]) =>
  ({
    id: newPartId(),
    kind,
    label: LABELS[kind] ?? RULE_KINDS[kind].label,
    ...startOf(month, products)[kind],
  }) as RulePart

/**
 * Five random digits in base 36 after a "p"; a draw of 0.5 gives 18, written "i". Nothing here
 * compares the id with those already in use.
 */
const newPartId = () =>
  `p${Array.from({ length: 5 }, () => Math.floor(Math.random() * 36).toString(36)).join('')}`

/**
 * Kinds that are absent here take their label from `RULE_KINDS`, so `flat_deal` begins as "Flat
 * per deal".
 */
const LABELS: Partial<Record<RuleKind, string>> = {
  plan_rate: 'Commission on each sale',
  one_off: 'Joining bonus',
}

/**
 * Makes the values of all kinds on each call, so no two rules share a list. A product without a
 * commission starts at 10 per cent, while a commission of 0 stays 0.
 */
const startOf = (month: string, products: ProductPrice[]): RuleFields => ({
  plan_rate: {
    rates: Object.fromEntries(products.map(({ plan, commission }) => [plan, commission ?? 10])),
    ...{ timing: 'every', months: 12, cancel: { mode: 'keep', days: 0 } },
  },
  flat_deal: { amount: 1000, plans: [], cancel: { mode: 'keep', days: 0 } },
  tiered: {
    ...{ measure: 'customers', target: 10, mode: 'marginal' },
    tiers: [
      { from: 0, rate: 0 },
      { from: 50, rate: 500 },
      { from: 100, rate: 1000 },
      { from: 150, rate: 1500 },
    ],
  },
  target_bonus: {
    ...{ measure: 'customers', target: 10, amount: 5000, prorataFrom: null, period: 'month', kpiName: '' },
  },
  spif: {
    ...{ from: `${month}-01`, to: monthEnd(`${month}-01`) },
    ...{ plans: [], amount: 1000, each: true, minCount: 5 },
  },
  kpi: { name: 'CSAT', target: 90, threshold: 80, maxPct: 120, amount: 5000, lowerIsBetter: false },
  per_event: { name: 'Milestone delivered', amount: 3000 },
  pool: { source: 'fixed', amount: 20_000, percent: 5, split: 'equal' },
  one_off: { amount: 10_000, month, stayUntil: '' },
})
