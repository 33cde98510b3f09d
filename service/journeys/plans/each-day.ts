/*
 * Keeps two daily chains of jobs going while somebody has a running plan: one refreshes the plans
 * when a day begins, the other sends reminders in the morning. Each job books its own successor
 * before it does its work, and books none once no plan is active. `keepPlansMoving` then has to be
 * called to start the chains again.
 */
import { addDays, dayBegins, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { inShares } from '../../../model/in-shares'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { nextMorning } from '../../kernel/next-morning'
import { notifyAfter } from '../../notify'
import { PlanSteps, Plans, type StoredPlanStep } from './plans'
import { refreshPlan } from './refresh-plan'
import { peopleBehind } from './who-does'

/** Whoever saves at night waits for no more of them. */
const AT_ONCE = 5

/** As long as anybody is on a plan, it moves on with each day, and people hear each morning what is due. */
export function keepPlansMoving(call: ChangeCall) {
  // Asks first what is already waiting, so it can be called any number of times without booking a
  // second run.
  if (!call.awaits(newDay)) planNextDay(call)
  if (!call.awaits(remindOfSteps))
    call.later(remindOfSteps, null, { at: nextMorning(call.now), key: 'daily' })
}

const planNextDay = (call: ChangeCall) =>
  call.later(newDay, null, { at: new Date(dayBegins(addDays(todayBd(call.now), 1))), key: 'daily' })

const isAnybodyOn = (call: ReadCall) => call.records(Plans).first({ status: 'Active' }) !== undefined

export const newDay = job<null>('journeys.newDay', {
  run(call) {
    if (!isAnybodyOn(call)) return
    planNextDay(call)
    const plans = call.records(Plans).find({ status: 'Active' })
    const shares = inShares(
      plans.map(({ id }) => id),
      AT_ONCE,
    )
    // Passes on ids rather than plans, so that each plan is read anew when its share has its turn.
    // The date in the key sets one night's run apart from the next.
    call.inSteps(movePlans, shares, { key: todayBd(call.now) })
  },
})

export const movePlans = job<string[]>('journeys.movePlans', {
  run(call, plans) {
    for (const id of plans) refreshPlan(call, id)
  },
})

export const remindOfSteps = job<null>('journeys.remind', {
  run(call) {
    if (!isAnybodyOn(call)) return
    call.later(remindOfSteps, null, { at: nextMorning(call.now), key: 'daily' })
    const today = todayBd(call.now)
    tellOfDay(call, today, 'due', 'due today')
    // Looks at steps due exactly yesterday, not at everything late. A step due on the 3rd is told
    // of on the 3rd and once more on the 4th, then no more.
    tellOfDay(call, addDays(today, -1), 'overdue', 'late since yesterday')
  },
})

/** One notice a person, however many joiners they look after. */
function tellOfDay(call: ChangeCall, due: string, kind: 'due' | 'overdue', standing: string) {
  const steps = call.records(PlanSteps).find({ due, status: { in: ['To do', 'Sent back'] } })
  if (kind === 'overdue' && steps.length)
    call.tell('channels.told', {
      kind,
      text: `${plural(steps.length, 'onboarding step')} late since yesterday.`,
      link: 'projects.mywork',
    })
  // A step can have several people behind it and a person several steps, so pairs are made first
  // and then grouped by person.
  const theirs = steps.flatMap(step => peopleBehind(call, step.doer, step.person).map(to => ({ to, step })))
  for (const [to, asked] of groupBy(theirs, one => one.to)) {
    const own = asked.map(({ step }) => step)
    const notice = {
      to,
      kind,
      event: `journey.${kind}`,
      text: `${namesOf(own)} ${own.length === 1 ? 'is' : 'are'} ${standing}`,
    }
    notifyAfter(call, { seconds: 0, key: `${notice.event}.${to}` }, { ...notice, link: linkFor(to, own) })
  }
}

/**
 * Names the first step and counts the others: three steps beginning with “Meet the team” give
 * “Meet the team” and 2 other onboarding steps.
 */
function namesOf([first, ...others]: StoredPlanStep[]) {
  const name = `“${first?.step.t || 'Untitled'}”`
  return others.length ? `${name} and ${plural(others.length, 'other onboarding step')}` : name
}

function linkFor(to: string, steps: StoredPlanStep[]) {
  // Their own steps lead to their training, those of a single joiner to that joiner's page.
  // Several joiners, or own steps mixed with somebody else's, lead to the work list.
  if (steps.every(({ person }) => person === to)) return 'training.home'
  const joiners = new Set(steps.map(({ person }) => person))
  return joiners.size === 1 ? `training.person?pid=${[...joiners][0]}` : 'projects.mywork'
}
