import { todayBd } from '../../../model/dates'
import type { PlanStep } from '../../../model/journeys/plan'
import { IN_JOURNEYS } from '../../../model/journeys/rights'
import type { MyWorkTask } from '../../../model/projects/my-work'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { everyone } from '../../people'
import { planView } from './plan-view'
import { PlanSteps, Plans } from './plans'
import { runningPlan } from './start-plan'
import { ownParts } from './who-does'

/** The caller's own first weeks, and what of them they can do now. */
export function ownPlan(call: ReadCall) {
  const plan = runningPlan(call, call.me.id) ?? justDone(call)
  if (!plan) return { next: [] }
  const view = planView(call, plan)
  const open = view.tasks.filter(
    ({ owner, status }) => owner === 'J' && (status === 'To do' || status === 'Sent back'),
  )
  return { plan: view, next: open.sort((one, other) => urgency(one).localeCompare(urgency(other))) }
}

/** For the rest of the day on which the last step was finished they read that all is done. */
const justDone = (call: ReadCall) =>
  call.records(Plans).first({ person: call.me.id, status: 'Done', endedOn: todayBd(call.now) })

/** What was sent back comes first, then what is late or due first; what is optional comes last. */
const urgency = ({ status, optional, due }: PlanStep) =>
  `${Number(optional)}${Number(status !== 'Sent back')}${due || '9999'}`

/** More than these nobody reads in one list. */
const MOST_TASKS = 200

/** Steps of a plan, of the caller's own or of somebody's whom they help. */
export function stepTasks(call: ReadCall): MyWorkTask[] {
  if (!hasRight(call, IN_JOURNEYS)) return []
  const { nameOf } = everyone(call)
  const steps = call.records(PlanSteps)
  const open = { doer: { in: ownParts(call) }, status: { in: ['To do', 'Sent back'] } }
  const dated = steps.find({ ...open, due: { from: '1' } }, { by: 'due', limit: MOST_TASKS })
  const undated = steps.find({ ...open, due: '' }, { limit: MOST_TASKS - dated.length })
  return [...dated, ...undated]
    .filter(({ person, step }) => step.owner === 'J' || person !== call.me.id)
    .map(({ id, person, step, due, status }) => {
      const isOwn = person === call.me.id
      const params: Record<string, string> = isOwn ? {} : { pid: person }
      return {
        source: 'onboarding',
        id,
        due,
        when: '',
        status: status === 'Sent back' ? 'Needs a fix' : 'To do',
        title: isOwn ? step.t : `${step.t} · ${nameOf(person)}`,
        page: isOwn ? 'training.home' : 'training.person',
        params,
      } satisfies MyWorkTask
    })
}
