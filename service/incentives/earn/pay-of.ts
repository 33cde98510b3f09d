/*
 * Picks the way of paying by a rule's kind: `payOf` passes part and month to the function kept for
 * it and gives back what pays one person.
 */
import type { RuleKind, RuleOf, RulePart } from '../../../model/incentives/rules'
import { oneOff, perEvent, score, share, targetBonus } from './pay-by-results'
import { commission, contest, perDeal, tiers } from './pay-by-sales'
import type { PayRule, RuleMonth } from './pay-rule'

const RULES: { [Kind in RuleKind]: PayRule<Kind> } = {
  plan_rate: commission,
  flat_deal: perDeal,
  tiered: tiers,
  target_bonus: targetBonus,
  spif: contest,
  kpi: score,
  per_event: perEvent,
  pool: share,
  one_off: oneOff,
}

/**
 * TypeScript can't see that the function found by `part.kind` takes this very part, hence the
 * casts.
 */
export const payOf = (part: RulePart, month: RuleMonth) =>
  (RULES[part.kind] as PayRule<RuleKind>)(part as RuleOf<RuleKind>, month)
