/*
 * Lays some fields over a new rule of each kind, so the expected numbers include whatever such a
 * rule starts with.
 */
import { expect, test } from 'vitest'
import { newRulePart } from '../../../../model/incentives/new-rule-part'
import type { RuleKind, RulePart } from '../../../../model/incentives/rules'
import { countSet } from './count-set'

// In the third row the two plans count once, the clawback once and the cap once. The floor of 0 is
// falsy and adds nothing, which makes 3.
test.each<[RuleKind, change: object, count: number]>([
  ['flat_deal', {}, 0],
  ['flat_deal', { plans: ['a', 'b'], cancel: { mode: 'clawback', days: 90 } }, 2],
  ['flat_deal', { plans: ['a', 'b'], cancel: { mode: 'clawback', days: 90 }, cap: 5000, floor: 0 }, 3],
  ['kpi', {}, 1],
  ['kpi', { threshold: 0, maxPct: 100, lowerIsBetter: true }, 2],
  ['tiered', { mode: 'retro' }, 1],
  ['target_bonus', { period: 'quarter', prorataFrom: 80 }, 2],
  ['one_off', { stayUntil: '2027-01-31' }, 1],
])('%s with %o', (kind, change, count) => {
  expect(countSet({ ...newRulePart(kind, '2026-12', []), ...change } as RulePart)).toBe(count)
})
