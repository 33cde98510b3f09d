import type { OutreachStep } from '../../../model/outreach/plan'
import type { ReadCall } from '../../kernel/call'
import { type Reachable, reachable } from '../people/reachable'
import { Plans } from '../plans/plans'
import { Runs, type StoredAttempt } from './runs'
import { BEFORE_COPY, type Outcome, STOPPED } from './settle'
import { isBeforeCopy, nextMoment } from './when'
import { whyOver } from './why-over'

/**
 * What an attempt is to bring to whom. Whatever calls or writes asks right before it does: since the step was taken somebody
 * may have taken over, asked to be left in peace, or switched it off, or the day be over.
 */
export function stillDue(
  call: ReadCall,
  { run: of, step: id, channel, at }: StoredAttempt,
): { step: OutreachStep; person: Reachable } | Outcome | { waitsUntil: string } | { isOff: true } {
  if (isBeforeCopy(call, at)) return BEFORE_COPY
  const run = call.records(Runs).get(of)
  const plan = run && call.records(Plans).get(run.plan)
  const step = plan?.steps.find(one => one.id === id)
  const person = run && reachable(call, run.audience, run.target)
  if (!run || !plan || !step || !person || run.status === 'stopped') return stopped('')
  const why = whyOver(call, run, person)
  if (why) return stopped(why)
  // it is counted among the day's calls already
  const next = plan.active && nextMoment(call, channel, false)
  if (!next) return { isOff: true }
  return next > call.now ? { waitsUntil: next.toISOString() } : { step, person }
}

const stopped = (outcome: string): Outcome => ({ ...STOPPED, outcome })
