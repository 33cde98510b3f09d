import { LIBRARY_STAGES, type LibraryStep } from '../../../model/journeys/role-library'
import { DEFAULT_STAGES } from '../../../model/journeys/vocabulary'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { deleteJourney, jobsWithJourney } from '../design/give-to-jobs'
import { Journeys, journeySettings } from '../design/journeys'
import { saveJourney } from '../design/save-journey'
import { Plans } from '../plans/plans'
import { copySteps } from './add-role'
import { essentials } from './essentials'

/** What joiners of a trade go through: what the law asks of every company, and what that trade needs beside it. */
export function tradeSteps(own: LibraryStep[]) {
  const stages = Object.keys(LIBRARY_STAGES)
  const place = ({ stage }: LibraryStep) => stages.indexOf(stage)
  return [...essentials.steps, ...own].sort((one, other) => place(one) - place(other))
}

/** For everybody whom a job, or whoever starts their plan, gives it. */
export function makeJourney(call: ChangeCall, name: string, library: LibraryStep[]) {
  const stages = DEFAULT_STAGES
  const { steps: tasks } = copySteps(call, library, { stages, tasks: [] })
  return saveJourney(call, { name, data: { stages, tasks, roles: [] } }).id
}

/** The journey with this id, which may have another name by now, or with this name. */
export const journeyThere = (call: ReadCall, { id = '', name }: { id?: string | undefined; name: string }) =>
  (call.records(Journeys).get(id) ?? call.records(Journeys).first({ name }))?.id

/** Deletes a journey that stands as it was made, and which nobody ever got; answers whether it did. */
export function deleteUnused(call: ChangeCall, id: string) {
  const journey = call.records(Journeys).get(id)
  const isUsed =
    journeySettings.get(call).defaultId === id ||
    jobsWithJourney(call).some(({ journeyId }) => journeyId === id) ||
    call.records(Plans).count({ journey: id }) > 0
  if (!journey || journey.rev > 1 || isUsed) return false
  deleteJourney(call, id)
  return true
}
