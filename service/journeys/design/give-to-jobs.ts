import type { JobSettings } from '../../../model/hiring/job'
import { Jobs, listedJobs } from '../../hiring'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Journeys, journeySettings } from './journeys'

/** The jobs of Hiring, each with the journey that it gives. */
export const jobsWithJourney = (call: ReadCall) =>
  listedJobs(call).flatMap(({ id, title, status, archived, settings: { onboarding } }) =>
    archived ? [] : { id, title, status, journeyId: onboarding?.planId ?? '' },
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
