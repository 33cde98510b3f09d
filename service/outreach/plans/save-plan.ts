/*
 * Saves and removes plans, and minds the people who are part-way through them.
 */
import type { OutreachPlan } from '../../../model/outreach/plan'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { goOnSoon } from '../runs/go-on'
import { Runs } from '../runs/runs'
import { stopRun } from '../runs/stop-run'
import { Plans } from './plans'

const UNDER_WAY = { in: ['active', 'waiting'] }

export function savePlan(call: ChangeCall, { id, rev, ...plan }: OutreachPlan) {
  const name = plan.name.trim()
  const before = id ? call.records(Plans).need(id) : undefined
  if (before && before.audience !== plan.audience) {
    // Each run keeps the audience it began with, and its target is looked up by that.
    if (call.records(Runs).first({ plan: before.id, status: UNDER_WAY }))
      refuse('People are part-way through this plan. Make a new one for others, or wait until it ends.')
  }
  if (before) call.records(Plans).save({ ...before, ...plan, name, rev: rev ?? before.rev })
  else call.records(Plans).add({ ...plan, name })
  // A changed step or a plan switched on may let something go out now.
  goOnSoon(call)
}

/** What was sent stays in the activity. */
export function removePlan(call: ChangeCall, id: string) {
  // Steps are taken only for stored plans, so a run left due here would stay active for good.
  for (const run of call.records(Runs).find({ plan: id, status: UNDER_WAY }))
    stopRun(call, run, 'plan_removed')
  call.records(Plans).remove(id)
}
