import { formatBdDateTime, wallTimeOf } from '../../model/dates'
import { plainName } from '../../model/names'
import type { AttemptsAsked, OutreachAttempt, OutreachRun, RunsAsked } from '../../model/outreach/methods'
import type { ReadCall } from '../kernel/call'
import type { Kind, Rec } from '../kernel/store/kind'
import type { Where } from '../kernel/store/where'
import { mayStart, nameSeen } from './people/targets'
import { Plans } from './plans/plans'
import { Attempts, Runs, type StoredAttempt } from './runs/runs'
import { runsOutreach } from './sight'

const SHOWN = 200
/** A name that nobody has, or leads of others, must not lead through years of calls. */
const LOOKED_THROUGH = 5_000

/** Calls and messages, newest first, to people whom the caller sees. */
export function attempts(
  call: ReadCall,
  { channel, planId, status, q, from, to }: AttemptsAsked,
): OutreachAttempt[] {
  const where: Where<StoredAttempt> = {
    ...(channel && { channel }),
    ...(planId && { plan: planId }),
    ...(status && { status: status === 'completed' ? { in: ['completed', 'answered'] } : status }),
    ...(from && to && { day: { from, to } }),
  }
  const nameOf = nameSeen(call)
  const plans = planNames(call)
  return newest(call, Attempts, where, 'at', attempt => {
    const { id, channel, status, test, audience, target, outcome, plan, to: to_addr } = attempt
    const name = test ? call.me.name : nameOf(audience, target)
    if (name === undefined || (test && !runsOutreach(call)) || !isCalled(name, q)) return undefined
    const { seconds: duration_s, summary, transcript, error } = attempt
    return {
      ...{ id, channel, status, test, name, outcome, plan: plans.get(plan) ?? '', to_addr },
      ...{ duration_s, summary, transcript, error },
      at: formatBdDateTime(wallTimeOf(new Date(attempt.at)))
        .slice(0, 16)
        .replace('T', ' '),
    }
  })
}

export function runs(call: ReadCall, { planId, status, q }: RunsAsked): OutreachRun[] {
  const nameOf = nameSeen(call)
  const plans = new Map(
    call
      .records(Plans)
      .find()
      .map(plan => [plan.id, plan]),
  )
  const where = { ...(planId && { plan: planId }), ...(status && { status }) }
  return newest(call, Runs, where, 'startedAt', run => {
    const name = nameOf(run.audience, run.target)
    if (name === undefined || !isCalled(name, q)) return undefined
    const { name: plan = '', steps = [] } = plans.get(run.plan) ?? {}
    const { id, done, lastResult: last_result, stopReason: stop_reason, status } = run
    const canStop = ['active', 'waiting'].includes(status) && mayStart(call, run.audience)
    return {
      id,
      name,
      plan,
      step: done.length,
      steps: steps.length,
      last_result,
      stop_reason,
      status,
      canStop,
    }
  })
}

const isCalled = (name: string, typed: string) => !typed.trim() || plainName(name).includes(plainName(typed))

const planNames = (call: ReadCall) =>
  new Map(
    call
      .records(Plans)
      .find()
      .map(({ id, name }) => [id, name]),
  )

function newest<T, View>(
  call: ReadCall,
  kind: Kind<T>,
  where: Where<T>,
  by: 'at' | 'startedAt',
  viewOf: (record: Rec<T>) => View | undefined,
): View[] {
  const found: View[] = []
  let after: string | undefined
  for (let looked = 0; looked < LOOKED_THROUGH; ) {
    const page = call.records(kind).page({ where, by: by as never, down: true, limit: SHOWN, after })
    for (const record of page.items) {
      const view = viewOf(record)
      if (view !== undefined) found.push(view)
      if (found.length === SHOWN) return found
    }
    looked += page.items.length
    after = page.next
    if (!after) break
  }
  return found
}
