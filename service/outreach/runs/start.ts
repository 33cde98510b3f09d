/*
 * Makes runs, one for each person and plan, along two paths that meet in start: somebody enrols
 * chosen people by hand, or a plan with auto switched on takes in a new lead or applicant. A run
 * carries the channel and due time of the plan's first step, and nothing is sent from here.
 * goOnSoon is called after the runs are added, so that it finds them.
 */
import { parseBdDateTime, wallTimeOf } from '../../../model/dates'
import type { EnrollResult } from '../../../model/outreach/methods'
import { Applications } from '../../hiring'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { Leads } from '../../leads'
import { reachable } from '../people/reachable'
import { mayStart, seenTargets } from '../people/targets'
import { Plans, type StoredPlan } from '../plans/plans'
import { outreachSettings } from '../settings'
import { goOnSoon } from './go-on'
import { Runs } from './runs'

/**
 * A run in another status, such as 'stopped', doesn't keep somebody from being started in the same
 * plan again.
 */
const UNDER_WAY = { in: ['active', 'waiting'] }

/** Puts people into a plan, as far as the caller handles them. */
export function enroll(call: ChangeCall, id: string, targets: string[]): EnrollResult {
  const plan = call.seen(Plans).need(id)
  if (!mayStart(call, plan.audience))
    refuse('You can see this plan, but not start it for people.', 'forbidden')
  if (!plan.active) refuse('This plan is off. Switch it on first.')
  // Targets that don't come back from here are counted nowhere: of 5 sent, 4 seen and 3 started,
  // the answer is 3 started and 1 skipped.
  const seen = seenTargets(call, plan.audience, targets)
  if (!seen.length) refuse('Nobody of these can be started any more. Search again.', 'stale')
  // The filter is used for its effect too: start adds the run and answers true only if it did.
  const started = seen.filter(target => start(call, plan, target, call.me.id)).length
  goOnSoon(call)
  // Runs are added even while Outreach is off; paused lets the caller say that they wait.
  return { started, skipped: seen.length - started, paused: !outreachSettings.get(call).on }
}

/** Whether they weren't in it already. */
function start(call: ChangeCall, plan: Rec<StoredPlan>, target: string, startedBy: string) {
  const runs = call.records(Runs)
  const [first] = plan.steps
  const person = reachable(call, plan.audience, target)
  // Another plan that somebody is in doesn't count, but the same plan reached through another
  // application of theirs does. It is a function so that nothing is searched where the step or the
  // person is lacking.
  const isInIt = () =>
    runs
      .find({ target: { in: allOf(call, plan.audience, target) }, status: UNDER_WAY })
      .some(run => run.plan === plan.id)
  if (!first || !person || isInIt()) return false
  // A waitMin of 5 makes it due 300,000 ms from now. The person's calls are kept as they stand,
  // because whyOver ends the run once that number has grown: started at 2, it is over at 3.
  runs.add({
    ...{ plan: plan.id, audience: plan.audience, target, status: 'active', via: first.channel, startedBy },
    ...{ due: new Date(call.now.getTime() + first.waitMin * 60_000).toISOString(), calls: person.calls },
    ...{ done: [], reached: false, lastResult: '', stopReason: '', startedAt: call.now.toISOString() },
  })
  return true
}

/** Who applied for two jobs has one phone: one call at a time. */
function allOf(call: ChangeCall, audience: StoredPlan['audience'], target: string) {
  const applications = call.records(Applications)
  const candidate = audience === 'candidates' && applications.get(target)?.candidate
  return candidate ? applications.find({ candidate }).map(({ id }) => id) : [target]
}

/** A form may bring leads of last month: nobody expects a call "five minutes after they asked". */
const NEWS_MS = 24 * 3_600_000

/**
 * Both times are compared as wall times. A lead of exactly 24 hours ago still starts, an older one
 * or an unreadable time doesn't.
 */
export function startForLead(call: ChangeCall, { lead, at }: { lead: string; at: string }) {
  const asked = parseBdDateTime(at)
  if (!asked || wallTimeOf(call.now).getTime() - asked.getTime() > NEWS_MS) return
  const { cameFrom } = call.records(Leads).need(lead)
  // A plan that names no sources takes leads from every source.
  startAll(call, 'leads', lead, ({ sources }) => !sources.length || sources.includes(cameFrom))
}

export function startForApplicant(
  call: ChangeCall,
  { application, job }: { application: string; job: string },
) {
  if (call.records(Applications).get(application))
    startAll(call, 'candidates', application, ({ jobs }) => !jobs.length || jobs.includes(job))
}

/**
 * The empty startedBy tells these runs from those that somebody enrolled by hand.
 */
function startAll(
  call: ChangeCall,
  audience: StoredPlan['audience'],
  target: string,
  isMeant: (auto: StoredPlan['auto']) => boolean,
) {
  const plans = call
    .records(Plans)
    .find()
    .filter(plan => plan.active && plan.audience === audience && plan.auto.on && isMeant(plan.auto))
  for (const plan of plans) start(call, plan, target, '')
  if (plans.length) goOnSoon(call)
}
