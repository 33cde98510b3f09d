import {
  EVERYONE_TRACK,
  type Journey,
  type JourneyData,
  type JourneyStep,
} from '../../../model/journeys/journey'
import { journeyDays } from '../../../model/journeys/step-words'
import { plural } from '../../../model/words'
import { tidyTitles } from './roles/change-role'

/** What can be changed of a journey; nothing of it reaches anybody before it's saved. */
export interface JourneyDraft extends Pick<JourneyData, 'stages' | 'tasks' | 'roles'> {
  name: string
}

export const draftOf = ({ name, data: { stages, tasks, roles } }: Journey): JourneyDraft => ({
  ...{ name, stages, tasks, roles },
})

export const isSameDraft = (one: JourneyDraft, other: JourneyDraft) =>
  one.name === other.name &&
  one.stages === other.stages &&
  one.tasks === other.tasks &&
  one.roles === other.roles

/** What is sent to be kept: all else that a journey holds goes back as it came. */
export function contentOf({ data }: Journey, { stages, tasks, roles }: JourneyDraft): JourneyData {
  // the ramp of those who sell stands beside the steps as well
  const ramp = roles.find(({ id }) => id === 'sales')?.metric?.ramp ?? data.ramp
  const tidied = roles.map(role => ({ ...role, titles: tidyTitles(role.titles) }))
  return { ...data, stages, tasks, roles: tidied, ...(ramp && { ramp }) }
}

export const ofTrack = (tasks: JourneyStep[], ...tracks: string[]) =>
  tasks.filter(({ track }) => tracks.includes(track))

/** All that somebody who follows a track goes through. */
export const walkedSteps = (tasks: JourneyStep[], track: string) => ofTrack(tasks, EVERYONE_TRACK, track)

export function draftSummary({ tasks }: JourneyDraft, track: string, isDirty: boolean) {
  const walked = walkedSteps(tasks, track)
  return [
    plural(walked.length, 'step'),
    `about ${plural(journeyDays(walked), 'working day')}`,
    ...(isDirty ? ['unsaved'] : []),
  ].join(' · ')
}
