import type { OutreachStep, OutreachVia } from '../../../model/outreach/plan'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job, LONG_PAUSE } from '../../kernel/job'
import type { Rec } from '../../kernel/store/kind'
import { channelFor } from '../channels/channels'
import { reachable } from '../people/reachable'
import { Plans, type StoredPlan } from '../plans/plans'
import { Attempts, Runs, type StoredRun } from './runs'
import { send } from './send'
import { gotThrough } from './settle'
import { stopRun } from './stop-run'
import { switchOff } from './switch-off'
import { callsLeft, isBeforeCopy, nextMoment } from './when'
import { whyOver } from './why-over'

const VIAS: OutreachVia[] = ['call', 'whatsapp', 'email']
/** So that nobody's save waits for a thousand of them; the others follow at once. */
const AT_ONCE = 25

/** Takes the steps that are due, as far as they may go out now, and comes back when the next ones may. */
export const goOn = job<{ due: string } | null>('outreach.goOn', {
  run(call, planned) {
    if (planned && call.now.getTime() - Date.parse(planned.due) > LONG_PAUSE) return switchOff(call)
    for (const { plan, via } of openWays(call)) {
      const most = via === 'call' ? Math.min(AT_ONCE, callsLeft(call)) : AT_ONCE
      const due = { plan: plan.id, status: 'active', via, due: { to: call.now.toISOString() } }
      for (const run of call.records(Runs).find(due, { by: 'due', limit: most })) takeStep(call, run, plan)
    }
    const next = nextWake(call)
    if (next) call.later(goOn, { due: next.toISOString() }, { at: next, key: 'next' })
  },
})

/** For whatever may have made something due, or let it go out. */
export const goOnSoon = (call: ChangeCall) => call.later(goOn, null, { key: 'next' })

const activePlans = (call: ReadCall) =>
  call
    .records(Plans)
    .find()
    .filter(({ active }) => active)

const openWays = (call: ReadCall) =>
  VIAS.filter(via => Number(nextMoment(call, via)) <= Number(call.now)).flatMap(via =>
    activePlans(call).map(plan => ({ plan, via })),
  )

function nextWake(call: ReadCall) {
  const moments = VIAS.flatMap(via => {
    const open = nextMoment(call, via)
    const runs = activePlans(call).flatMap(
      ({ id }) => call.records(Runs).first({ plan: id, status: 'active', via }, { by: 'due' }) ?? [],
    )
    return open ? runs.map(({ due }) => Math.max(Date.parse(due), Number(open))) : []
  })
  return moments.length ? new Date(Math.min(...moments)) : undefined
}

function takeStep(call: ChangeCall, run: Rec<StoredRun>, plan: Rec<StoredPlan>) {
  const person = reachable(call, run.audience, run.target)
  const why = whyOver(call, run, person)
  if (why || !person) return stopRun(call, run, why)
  const step = nextStep(plan, run.done)
  if (!step) return finish(call, run, run.done)
  // the plan was changed since, and that way may be closed now
  if (step.channel !== run.via) return call.records(Runs).change(run.id, { via: step.channel })
  const to = step.channel === 'email' ? person.email : person.phone
  const through = step.channel === 'email' ? '' : channelFor(call, step)?.id
  if (!isMeant(run, step) || !to || through === undefined) return moveOn(call, run, step.id, run.due)
  return send(call, { run, step, to, through })
}

const isMeant = ({ reached }: StoredRun, { onlyIf }: OutreachStep) => onlyIf === 'always' || !reached

const nextStep = (plan: StoredPlan | undefined, done: string[]) => stepsLeft(plan, done)[0]

/** Those behind all that were taken, also where the plan was changed meanwhile. */
const stepsLeft = ({ steps }: Pick<StoredPlan, 'steps'> = { steps: [] }, done: string[]) =>
  steps.slice(steps.findLastIndex(({ id }) => done.includes(id)) + 1)

/** What came of a step is known: the one after it waits its time. */
export function goOnAfter(call: ChangeCall, { attempt: id }: { attempt: string }) {
  const attempt = call.records(Attempts).need(id)
  const { run: of, step, status, at } = attempt
  const run = call.records(Runs).get(of)
  if (!run) return
  const reached = run.reached || gotThrough(attempt)
  const changed = call.records(Runs).change(run.id, { reached, lastResult: status })
  // stopped meanwhile, it stays so
  if (run.status !== 'active' && run.status !== 'waiting') return
  moveOn(call, changed, step, at)
  goOnSoon(call)
}

/** A step is behind them, sent or left out. What followed one from before a copy was brought back may be out as well. */
function moveOn(call: ChangeCall, run: Rec<StoredRun>, step: string, at: string) {
  const done = [...run.done, step]
  const left = stepsLeft(call.records(Plans).get(run.plan), done)
  const [next] = left
  // whoever was reached doesn't wait for days for steps that aren't for them
  if (!next || !left.some(one => isMeant(run, one)))
    return finish(call, run, [...done, ...left.map(({ id }) => id)])
  const since = isBeforeCopy(call, at) ? Date.parse(at) : call.now.getTime()
  const due = new Date(since + next.waitMin * 60_000).toISOString()
  return call.records(Runs).change(run.id, { done, due, via: next.channel, status: 'active' })
}

const finish = (call: ChangeCall, { id }: Rec<StoredRun>, done: string[]) =>
  call.records(Runs).change(id, { status: 'done', due: '', via: '', done })
