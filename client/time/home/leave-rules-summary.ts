import type { LeaveType } from '../../../model/time/leave'
import { daysText } from '../../../model/words'

/** The first kinds of leave in a sentence, for who hasn't set them up yet. */
export function leaveRulesSummary(types: LeaveType[]) {
  const kinds = types.filter(({ active, rule }) => active && rule !== 'none').slice(0, 4)
  if (!kinds.length) return 'Set your work week and the kinds of leave people can take.'
  return `Filled in to start: ${kinds.map(ruleInWords).join(', ')}. Change anything.`
}

function ruleInWords({ name, rule, amount, perDays }: LeaveType) {
  if (rule === 'earned') return `${name}: 1 day per ${perDays || 18} worked`
  return rule === 'per_request' ? `${name}: up to ${daysText(amount)}` : `${name}: ${daysText(amount)} a year`
}
