import {
  EVERYONE_TRACK,
  type JourneyData,
  type JourneyRole,
  type JourneyStep,
} from '../../../model/journeys/journey'
import type { RoleAdded } from '../../../model/journeys/methods'
import { newStep } from '../../../model/journeys/new-step'
import {
  LIBRARY_STAGES,
  type LibraryRole,
  type LibraryStage,
  type LibraryStep,
} from '../../../model/journeys/role-library'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { draftCourse } from '../../training'
import { Journeys } from '../design/journeys'
import { whole } from '../design/save-journey'
import { essentials } from './essentials'
import { LIBRARY_ROLES } from './role-library'

/** The stages of a new journey that stand for those of the library, in the same order. */
const STAGES: Record<LibraryStage, string> = {
  before: 'pre',
  day1: 'day1',
  week1: 'week1',
  week2_4: 'cert',
  month2_3: 'live',
  probation_end: 'review',
}

/** Copies a role with its steps into a journey, or the legal essentials for everybody; what it has already stays as it is. */
export function addRole(call: ChangeCall, journeyId: string, wanted: string): RoleAdded {
  const { data } = call.records(Journeys).need(journeyId)
  const role = LIBRARY_ROLES.find(({ id }) => id === wanted)
  if (!role && wanted !== 'essentials')
    refuse('The library has no such role any more. Open it again.', 'notfound')
  if (role && data.roles.some(({ from }) => from === role.id)) refuse(`${role.t} is in this journey already.`)
  const track = role ? freeId(role.id, data.roles) : EVERYONE_TRACK
  const known = new Set(data.tasks.map(({ from }) => from))
  const missing = (role ?? essentials).steps.filter(({ key }) => role || !known.has(key))
  const { steps, draftCourses } = copySteps(call, missing, data, track)
  call.records(Journeys).change(journeyId, {
    ...{ by: call.me.id, at: call.now.toISOString() },
    data: whole({
      ...data,
      roles: role ? [...data.roles, roleFrom(role, track)] : data.roles,
      tasks: [...data.tasks, ...steps],
    }),
  })
  return { added: track, steps: steps.length, draftCourses }
}

/** Steps of the library as a journey with these stages has them, with a draft of each course that they name. */
export function copySteps(
  call: ChangeCall,
  library: LibraryStep[],
  { stages, tasks }: Pick<JourneyData, 'stages' | 'tasks'>,
  track = EVERYONE_TRACK,
) {
  let draftCourses = 0
  const steps: JourneyStep[] = []
  for (const one of library) {
    const course = one.course && draftCourse(call, one.course.title)
    if (course?.isNew) draftCourses++
    const taken = [...tasks, ...steps].map(({ key }) => key)
    steps.push(copied(one, { track, stages, taken, course: course?.id ?? '', before: steps }))
  }
  return { steps, draftCourses }
}

function copied(
  { key: from, t, kind, owner, gate, unlocks, course: _, ...one }: LibraryStep,
  {
    course,
    before,
    ...place
  }: { track: string; stages: { id: string }[]; taken: string[]; course: string; before: JourneyStep[] },
): JourneyStep {
  const { stage: bucket, count, optional = false, reviewer, ...texts } = one
  const stage = stageFor(bucket, place.stages)
  const step = newStep(kind, { ...place, stage })
  return {
    ...step,
    ...{ from, t, owner, course, gate, optional },
    review: Boolean(gate) || (step.review && owner === 'J'),
    ...(bucket === 'probation_end' && { anchor: 'probation_end', due: -10 }),
    ...(count && { count }),
    ...(reviewer && { reviewer }),
    ...(unlocks && { unlocks }),
    // somebody works alone once they have done what prepares them for it
    ...(gate && { deps: before.flatMap(({ key, optional }) => (optional ? [] : key)) }),
    ...texts,
  }
}

/** A company may have removed stages: then the one at the same place takes their steps. */
function stageFor(bucket: LibraryStage, stages: { id: string }[]) {
  const usual = STAGES[bucket]
  if (stages.some(({ id }) => id === usual)) return usual
  const place = Object.keys(LIBRARY_STAGES).indexOf(bucket)
  return stages[Math.min(place, stages.length - 1)]?.id ?? usual
}

function freeId(wanted: string, roles: { id: string }[]) {
  let id = wanted
  for (let number = 2; roles.some(role => role.id === id); number++) id = `${wanted}-${number}`
  return id
}

const roleFrom = (
  { t, icon, family, functions, titles, metric, probation, mistakes, id: from }: LibraryRole,
  id: string,
): JourneyRole => ({
  ...{ id, t, icon, family, functions, titles, mistakes, from },
  ...(metric && { metric }),
  ...(probation && { probation }),
})

/** Takes a role out with its steps; what waited for one of them waits for it no longer. */
export function removeRole(call: ChangeCall, journeyId: string, role: string) {
  const { data } = call.records(Journeys).need(journeyId)
  const tasks = data.tasks.filter(({ track }) => track !== role)
  call.records(Journeys).change(journeyId, {
    ...{ by: call.me.id, at: call.now.toISOString() },
    data: whole({ ...data, roles: data.roles.filter(({ id }) => id !== role), tasks }),
  })
}
