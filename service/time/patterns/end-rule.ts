/*
 * Ends a rule after a chosen last day, and supplies the two steps that other code here shares:
 * endOn for the write and firstDayWithout for the first day affected.
 */
import { addDays, todayBd } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { type MadeRule, PatternRules } from './pattern-records'
import { checkReachesOthers } from './save-pattern'
import { tellNewHours } from './tell-new-hours'

export function endRule(call: ChangeCall, id: string, lastDay: string) {
  const rule = call.records(PatternRules).need(id)
  if (rule.scope === 'company' && !rule.temporary) refuse('Everyone needs a pattern to fall back on.')
  if (lastDay < addDays(todayBd(call.now), -1)) refuse('Days that are over keep the hours they had.')
  // The people to check come out of tellNewHours, so checkReachesOthers can only follow it.
  const moved = tellNewHours(call, [firstDayWithout(rule, lastDay)], () => endOn(call, rule, lastDay))
  checkReachesOthers(call, moved)
}

/** A rule that hasn't begun by its last day was never in force. */
export function endOn(call: ChangeCall, { id, from }: Rec<MadeRule>, lastDay: string) {
  if (lastDay < from) call.records(PatternRules).remove(id)
  else call.records(PatternRules).change(id, { to: lastDay })
}

/**
 * A rule from 1 June ended on 9 June is first absent on 10 June. One from 20 June is removed by
 * endOn, so its own first day is the first to differ.
 */
export const firstDayWithout = ({ from }: MadeRule, lastDay: string) =>
  from > lastDay ? from : addDays(lastDay, 1)
