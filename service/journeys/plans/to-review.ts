import { dayOfMoment, todayBd } from '../../../model/dates'
import type { StepToReview } from '../../../model/journeys/plan'
import { stageTitleOf } from '../../../model/journeys/vocabulary'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { PlanSteps, Plans } from './plans'
import { ownParts } from './who-does'
import { companyWorkdays, workingDaysBetween } from './workdays'

/** Working days within which a joiner should have an answer. */
const AIM = 2

/** Joiners' steps and checkpoints that wait for the caller's word, the longest first. */
export function stepsToReview(call: ReadCall): StepToReview[] {
  const { nameOf } = everyone(call)
  const isWorkday = companyWorkdays(call)
  const today = todayBd(call.now)
  return call
    .records(PlanSteps)
    .find({ judge: { in: ownParts(call) }, status: 'Pending review' }, { by: 'sentAt' })
    .filter(({ person }) => person !== call.me.id || call.me.role === 'owner')
    .map(({ id, plan, person: pid, step, sentAt: since, doneAt, evidence }) => {
      const { t: title, gate, deps, stage } = step
      return {
        ...{ id, kind: gate ? 'gate' : 'task', name: nameOf(pid), pid, title, since },
        stage: stageTitleOf(call.records(Plans).get(plan)?.stages, stage),
        overdue: workingDaysBetween(dayOfMoment(since), today, isWorkday) > AIM,
        waitedH: Math.floor((call.now.getTime() - Date.parse(since)) / 3_600_000),
        task: { id, title, deps, gate, evidence, doneAt },
      }
    })
}

/** Whether anything of that is the caller's, for the page that lists it. */
export const reviewsSteps = (call: ReadCall) =>
  call.records(Plans).first({ any: [{ buddy: call.me.id }, { reviewer: call.me.id }], status: 'Active' }) !==
    undefined || call.records(PlanSteps).first({ judge: call.me.id, status: 'Pending review' }) !== undefined
