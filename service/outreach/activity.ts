/*
 * Lists what outreach did, as pages for the screen: single calls and messages, and the runs that
 * lead people through a plan. Both hand their filters to one shared pager, which reads records
 * newest first and lets a view function turn each into a row or drop it. Rights and the search by
 * name are applied in that function, after reading, since they depend on the person behind the
 * record.
 */
import { bdMoment } from '../../model/dates'
import { plainName } from '../../model/names'
import type { AttemptsAsked, OutreachAttempt, OutreachRun, RunsAsked } from '../../model/outreach/methods'
import { PAGE_LENGTH, type Page, type PageAsked } from '../../model/page'
import type { ReadCall } from '../kernel/call'
import type { Kind, Rec } from '../kernel/store/kind'
import type { Where } from '../kernel/store/where'
import { mayStart, personSeen } from './people/targets'
import { Plans } from './plans/plans'
import { Attempts, Runs, type StoredAttempt, withoutPerson } from './runs/runs'
import { heldNow } from './runs/when'
import { runsOutreach } from './sight'

/** A name that nobody has, or leads of others, must not lead through years of calls at once. */
const LOOKED_THROUGH = 5_000

/** Calls and messages, newest first, to people whom the caller sees. */
export function attempts(
  call: ReadCall,
  { channel, planId, status, q, from, to, ...asked }: AttemptsAsked,
): Page<OutreachAttempt> {
  // Only filters that were given take part, and an empty one counts as not given. A span of days
  // needs both its ends. Asking for completed attempts finds answered ones as well.
  const where: Where<StoredAttempt> = {
    ...(channel && { channel }),
    ...(planId && { plan: planId }),
    ...(status && { status: status === 'completed' ? { in: ['completed', 'answered'] } : status }),
    ...(from && to && { day: { from, to } }),
  }
  const seen = personSeen(call)
  const plans = planNames(call)
  return newest(call, Attempts, { where, by: 'at', ...asked }, attempt => {
    // A test went to the caller's own phone and has no person behind it. It shows only to those
    // who run outreach, under the name of whoever is looking.
    const { id, channel, status, test, audience, target, outcome, plan } = attempt
    const person = test
      ? runsOutreach(call) && { name: call.me.name, isBlind: false }
      : seen(audience, target)
    if (!person || !isCalled(person.name, q)) return undefined
    // Whatever could tell who a blind person is must be read from `shown`, not from `attempt`, or
    // it would slip past `withoutPerson`.
    const shown = person.isBlind ? withoutPerson(attempt) : attempt
    const { to: to_addr, seconds: duration_s, summary, transcript, error } = shown
    return {
      ...{ id, channel, status, test, name: person.name, outcome, plan: plans.get(plan) ?? '' },
      ...{ to_addr, duration_s, summary, transcript, error },
      at: bdMoment(new Date(attempt.at)).slice(0, 16).replace('T', ' '),
    }
  })
}

export function runs(call: ReadCall, { planId, status, q, ...asked }: RunsAsked): Page<OutreachRun> {
  const seen = personSeen(call)
  // Worked out once for each channel, not for each run, as it is the same for all of them.
  const held = {
    ...{ call: heldNow(call, 'call'), whatsapp: heldNow(call, 'whatsapp'), email: heldNow(call, 'email') },
  }
  const plans = new Map(
    call
      .records(Plans)
      .find()
      .map(plan => [plan.id, plan]),
  )
  const where = { ...(planId && { plan: planId }), ...(status && { status }) }
  return newest(call, Runs, { where, by: 'startedAt', ...asked }, run => {
    const { name } = seen(run.audience, run.target) ?? {}
    if (name === undefined || !isCalled(name, q)) return undefined
    // A run can outlive its plan. It then shows no plan name and no steps, and counts as one whose
    // plan is off.
    const { name: plan = '', steps = [], active = false } = plans.get(run.plan) ?? {}
    // Only an active run whose time has come can be held up; the others get an empty `held`.
    // Moments are compared as ISO text, which sorts in order of time.
    const dueBy = run.status === 'active' && run.due <= call.now.toISOString() ? run.via : ''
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
      held: dueBy && (active ? held[dueBy] : 'plan_off'),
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

/** Whoever may see few of them gets a page all the same, and its `next` goes on where the looking ended. */
function newest<T, View>(
  call: ReadCall,
  kind: Kind<T>,
  { limit = PAGE_LENGTH, after, ...asked }: PageAsked & { where: Where<T>; by: 'at' | 'startedAt' },
  viewOf: (record: Rec<T>) => View | undefined,
): Page<View> {
  const items: View[] = []
  let next = after
  // Counts the records asked for, not the rows found: with a limit of 50 it stops after 100 pages
  // at the latest.
  for (let looked = 0; looked < LOOKED_THROUGH && items.length < limit; looked += limit) {
    const page = call.records(kind).page({ ...asked, by: asked.by as never, down: true, limit, after: next })
    // A page is taken whole, so there can be more rows than the limit: 49 found so far and 50 more
    // make 99. Cutting them off would lose rows, because `next` already points past the whole
    // page.
    items.push(...page.items.flatMap(record => viewOf(record) ?? []))
    next = page.next
    if (!next) break
  }
  return { items, next }
}
