import type { JourneyStage } from '../../../model/journeys/journey'
import { randomId } from '../../../model/training/blocks'
import { beforeLaterStages } from './change-steps'
import type { JourneyDraft } from './draft'

export const LONGEST_STAGE_NAME = 40
export const LONGEST_STAGE_HINT = 80

export const newStage = (): JourneyStage => ({ id: randomId('st_').slice(0, 8), t: 'New stage', hint: '' })

export function insertStage(stages: JourneyStage[], stage: JourneyStage, after?: string) {
  const at = stages.findIndex(({ id }) => id === after)
  return stages.toSpliced(at < 0 ? stages.length : at + 1, 0, stage)
}

/** An empty name changes nothing. */
export function renameStage(stages: JourneyStage[], stage: string, name: string, hint: string) {
  const t = name.trim().slice(0, LONGEST_STAGE_NAME)
  if (!t) return stages
  return stages.map(one => (one.id === stage ? { ...one, t, hint: hint.slice(0, LONGEST_STAGE_HINT) } : one))
}

/** To the other side of its neighbour, where it has one there. */
export function swapStage(stages: JourneyStage[], stage: string, by: -1 | 1) {
  const at = stages.findIndex(({ id }) => id === stage)
  const [one, other] = [stages[at], stages[at + by]]
  return one && other ? stages.with(at, other).with(at + by, one) : stages
}

/** Where it stood among those that are still there. */
export function putBackStage(stages: JourneyStage[], stage: JourneyStage, after: JourneyStage[]) {
  const next = after.map(({ id }) => stages.findIndex(one => one.id === id)).find(at => at >= 0)
  return stages.toSpliced(next ?? stages.length, 0, stage)
}

/** The stage before it takes its steps, or the next one where it's the first. */
export function stageBeside(stages: JourneyStage[], stage: string) {
  const at = stages.findIndex(({ id }) => id === stage)
  return stages[at === 0 ? 1 : at - 1]
}

/** Its steps go to another stage, in their order and with their days. */
export function dissolveStage({ stages, tasks }: JourneyDraft, stage: string, to: string) {
  const left = stages.filter(({ id }) => id !== stage)
  const others = tasks.filter(step => step.stage !== stage)
  const moved = tasks.filter(step => step.stage === stage).map(step => ({ ...step, stage: to }))
  return { stages: left, tasks: others.toSpliced(beforeLaterStages(others, left, to), 0, ...moved) }
}
