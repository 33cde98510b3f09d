import { arrayMove } from '@dnd-kit/sortable'
import { EVERYONE_TRACK, type JourneyStage, type JourneyStep } from '../../../model/journeys/journey'
import { newStepKey, stageDayOffset } from '../../../model/journeys/step-words'
import type { JourneyDraft } from './draft'

type Steps = Pick<JourneyDraft, 'stages' | 'tasks'>

const LONGEST_NAME = 200

/** Before another step; else after those of its stage that are on the screen. */
export function insertStep(
  { stages, tasks }: Steps,
  step: JourneyStep,
  { before, isShown }: { before?: string | undefined; isShown(step: JourneyStep): boolean },
) {
  const place = tasks.findIndex(({ key }) => key === before)
  const last = tasks.findLastIndex(one => one.stage === step.stage && isShown(one))
  if (place >= 0) return tasks.toSpliced(place, 0, step)
  return tasks.toSpliced(last >= 0 ? last + 1 : beforeLaterStages(tasks, stages, step.stage), 0, step)
}

/** Nothing waits for the copy. */
export function copyOfStep(tasks: JourneyStep[], step: JourneyStep): JourneyStep {
  const t = step.t && `${step.t} (copy)`.slice(0, LONGEST_NAME)
  return { ...structuredClone(step), key: newStepKey(step.stage, keysOf(tasks)), t }
}

export const insertAfter = (tasks: JourneyStep[], key: string, step: JourneyStep) =>
  tasks.toSpliced(tasks.findIndex(one => one.key === key) + 1, 0, step)

export const replaceStep = (tasks: JourneyStep[], step: JourneyStep) =>
  tasks.map(one => (one.key === step.key ? step : one))

/** To another stage, as the menu of a card does it: before all that comes later. */
export function moveStep({ stages, tasks }: Steps, key: string, stage: string) {
  const { moved, others } = taken({ stages, tasks }, key, stage)
  return moved ? others.toSpliced(beforeLaterStages(others, stages, stage), 0, moved) : tasks
}

/** Into another stage as soon as it's dragged over it: before the card it is over, else below the others. */
export function dragStepInto({ stages, tasks }: Steps, key: string, stage: string, over?: string) {
  const { moved, others } = taken({ stages, tasks }, key, stage)
  return moved ? insertStep({ stages, tasks: others }, moved, { before: over, isShown: () => true }) : tasks
}

/** To the place of another; those between them make room. */
export function dropStepOn(tasks: JourneyStep[], key: string, over: string) {
  const [from, to] = [key, over].map(one => tasks.findIndex(step => step.key === one)) as [number, number]
  return from < 0 || to < 0 || from === to ? tasks : arrayMove(tasks, from, to)
}

/** A removed step, and what it takes to put it back among steps that changed since. */
interface RemovedStep {
  step: JourneyStep
  /** those that came after it */
  after: JourneyStep[]
  /** those that waited for it */
  waited: JourneyStep[]
}

/** Whatever waited for it waits for what it waited for itself. */
export function removeStep(
  tasks: JourneyStep[],
  key: string,
): { tasks: JourneyStep[]; removed?: RemovedStep } {
  const at = tasks.findIndex(step => step.key === key)
  const step = tasks[at]
  if (!step) return { tasks }
  return {
    tasks: tasks
      .toSpliced(at, 1)
      .map(one => (one.deps.includes(key) ? { ...one, deps: depsWithout(one.deps, step) } : one)),
    removed: { step, after: tasks.slice(at + 1), waited: tasks.filter(({ deps }) => deps.includes(key)) },
  }
}

/** The step, its place and what waited for it; whatever else was changed meanwhile stays. */
export function putBackStep({ stages, tasks, roles }: JourneyDraft, { step, after, waited }: RemovedStep) {
  if (step.track !== EVERYONE_TRACK && !roles.some(({ id }) => id === step.track)) return tasks
  const stage = stages.some(({ id }) => id === step.stage) ? step.stage : (stages[0]?.id ?? '')
  const keys = keysOf(tasks)
  // a step that was added since may have taken its key
  const key = keys.includes(step.key) ? newStepKey(stage, keys) : step.key
  const back = { ...step, key, stage, deps: step.deps.filter(dep => keys.includes(dep)) }
  const next = after.find(one => tasks.some(other => other.key === one.key && other.stage === one.stage))
  const waiting = tasks.map(one => {
    const before = waited.find(other => other.key === one.key)?.deps
    if (!before) return one
    const own = one.deps.filter(dep => before.includes(dep) || !step.deps.includes(dep))
    return { ...one, deps: own.toSpliced(before.indexOf(step.key), 0, key) }
  })
  const place = next ? waiting.findIndex(one => one.key === next.key) : waiting.length
  return waiting.toSpliced(place, 0, back)
}

const depsWithout = (deps: string[], { key, deps: own }: JourneyStep) => [
  ...new Set([...deps.filter(dep => dep !== key), ...own]),
]

function taken({ stages, tasks }: Steps, key: string, stage: string) {
  const step = tasks.find(one => one.key === key)
  const moved = step && {
    ...step,
    stage,
    due: step.anchor === 'start' ? stageDayOffset(stages, stage) : step.due,
  }
  return { moved, others: tasks.filter(one => one !== step) }
}

/** Just before the first step of a later stage, or at the end. */
export function beforeLaterStages(tasks: JourneyStep[], stages: JourneyStage[], stage: string) {
  const later = stages.slice(stages.findIndex(({ id }) => id === stage) + 1).map(({ id }) => id)
  const place = tasks.findIndex(step => later.includes(step.stage))
  return place < 0 ? tasks.length : place
}

const keysOf = (tasks: JourneyStep[]) => tasks.map(({ key }) => key)
