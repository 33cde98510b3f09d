/*
 * Lists the rarely used settings for the rule's kind and counts those that are truthy. RuleCard
 * shows the number on the folded options.
 */
import type { CancelRule, RulePart } from '../../../../model/incentives/rules'

/** How many of a rule's rare settings are other than usual. */
export const countSet = (rule: RulePart) => settings(rule).filter(Boolean).length

/**
 * Entries can be amounts, lengths or comparisons, and only their truthiness matters: a cap of 0,
 * an empty plans list or a null adds nothing.
 */
function settings(rule: RulePart): unknown[] {
  const limits = [rule.cap, rule.floor]
  switch (rule.kind) {
    case 'flat_deal':
      return [...limits, rule.plans.length, takesBack(rule.cancel)]
    case 'tiered':
      return [...limits, rule.mode === 'retro']
    case 'target_bonus':
      return [...limits, rule.period === 'quarter', rule.prorataFrom, rule.lowerIsBetter]
    case 'spif':
      return [...limits, rule.plans.length]
    case 'kpi':
      // The first two are compared with their usual values, so a threshold of 0 counts and one of
      // 80 doesn't.
      return [...limits, rule.threshold !== 80, rule.maxPct !== 100, rule.lowerIsBetter]
    // The limits are left out because OneOffOptions has no fields for them.
    case 'one_off':
      return [rule.stayUntil]
    default:
      return limits
  }
}

/**
 * A missing cancel rule counts as keeping.
 */
const takesBack = (cancel?: CancelRule) => cancel?.mode === 'clawback'
