import type { JobSettings } from '../../../model/hiring/job'
import { Jobs } from '../../hiring'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { Journeys, journeySettings } from './journeys'

/** The jobs of Hiring, each with the journey that it gives: a job's description is long, and only its name is asked for. */
export const jobsWithJourney = keptWhile([Jobs], (call: ReadCall) =>
  call
    .records(Jobs)
    .pick({}, ['title', 'status', 'archived', 'at', 'settings'])
    .filter(([, , , archived]) => !archived)
    .sort(([, , , , one], [, , , , other]) => (one < other ? 1 : -1))
    .map(([id, title, status, _archived, _at, { onboarding }]) => ({
      ...{ id, title, status },
      journeyId: onboarding?.planId ?? '',
    })),
)

/** Exactly these jobs give it from now on. */
export function giveToJobs(call: ChangeCall, journey: string, jobs: string[]) {
  call.records(Journeys).need(journey)
  for (const { id, journeyId } of jobsWithJourney(call)) {
    const gives = jobs.includes(id)
    if (gives !== (journeyId === journey)) giveWithJob(call, id, gives ? journey : undefined)
  }
}

function giveWithJob(call: ChangeCall, id: string, planId: string | undefined) {
  const { settings } = call.records(Jobs).need(id)
  const { onboarding, ...others } = settings
  const courses = onboarding?.courses ?? []
  const chosen: JobSettings['onboarding'] = { courses, ...(planId && { planId }) }
  call.records(Jobs).change(id, {
    settings: { ...others, ...((planId || courses.length) && { onboarding: chosen }) },
  })
}

/** Its stages and steps go; whoever follows it has a plan of their own. */
export function deleteJourney(call: ChangeCall, journey: string) {
  call.records(Journeys).need(journey)
  giveToJobs(call, journey, [])
  if (journeySettings.get(call).defaultId === journey) journeySettings.save(call, { defaultId: '' })
  call.records(Journeys).remove(journey)
}
