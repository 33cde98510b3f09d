/*
 * Saves journeys and chooses the default one. New and edited journeys both pass through `whole`,
 * which refuses or mends the data before the store gets it, so what is kept has stages and no
 * circle of waiting steps. Archiving and choosing the default change just a flag or the setting.
 */
import type { JourneyData, JourneyStep } from '../../../model/journeys/journey'
import type { JourneySave } from '../../../model/journeys/methods'
import { DEFAULT_STAGES } from '../../../model/journeys/vocabulary'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { Journeys, journeySettings } from './journeys'

/** Keeps a journey as its builder sends it whole, or makes a new one. */
export function saveJourney(call: ChangeCall, { id, version, name, data }: JourneySave) {
  const journeys = call.records(Journeys)
  const written = { name, by: call.me.id, at: call.now.toISOString() }
  // A new journey may come without stages; the empty list then makes `whole` fill in the default
  // ones.
  if (!id) return journeys.add({ ...written, archived: false, data: whole({ stages: [], ...data }) })
  const before = journeys.need(id)
  if (before.rev !== version)
    refuse(
      'Someone saved this journey while you were editing. Note what you changed, then open it again to add it to theirs.',
      'stale',
    )
  // Parts that the builder left out keep their stored value, and `archived` stays as it was.
  return journeys.change(id, { ...written, data: whole({ ...before.data, ...data }) })
}

/** Refuses what nobody could follow to its end. */
export function whole({ stages: given, ...data }: JourneyData): JourneyData {
  const stages = given.length ? given : DEFAULT_STAGES
  const { tasks } = data
  if (new Set(stages.map(({ id }) => id)).size < stages.length) refuse('Two stages have the same id.')
  const steps = new Map(tasks.map(step => [step.key, step]))
  if (steps.size < tasks.length) refuse('Two steps have the same key.')
  const homeless = tasks.find(({ stage }) => !stages.some(({ id }) => id === stage))
  if (homeless) refuse(`“${homeless.t || 'Untitled'}” is in a stage that is gone. Move it to another one.`)
  const circle = circleIn(steps)
  if (circle)
    refuse(
      `${circle.map(({ t }) => `“${t || 'Untitled'}”`).join(' waits for ')}, so none of them would ever open. Change what they open after.`,
    )
  // Dependencies on the step itself or on a step that is gone are dropped silently, so removing a
  // step can't lock those after it.
  return {
    ...data,
    stages,
    tasks: tasks.map(step => ({
      ...step,
      deps: step.deps.filter(key => steps.has(key) && key !== step.key),
    })),
  }
}

/** Steps that wait for each other, the first of them again at the end. */
function circleIn(steps: ReadonlyMap<string, Pick<JourneyStep, 'key' | 'deps' | 't'>>) {
  const cleared = new Set<string>()
  const follow = (key: string, way: string[]): string[] | undefined => {
    // With a way of A, B, C and B coming up again, this gives B, C, B: the lead-in A is cut off.
    if (way.includes(key)) return [...way.slice(way.indexOf(key)), key]
    if (cleared.has(key)) return undefined
    for (const dep of steps.get(key)?.deps ?? []) {
      const circle = dep === key ? undefined : follow(dep, [...way, key])
      if (circle) return circle
    }
    // Nothing behind this step leads into a circle, so later walks may stop here.
    cleared.add(key)
    return undefined
  }
  for (const key of steps.keys()) {
    const circle = follow(key, [])
    if (circle) return circle.flatMap(one => steps.get(one) ?? [])
  }
  return undefined
}

export function archiveJourney(call: ChangeCall, id: string, archived: boolean) {
  call.records(Journeys).change(id, { archived })
}

/** For those whose job gives none; empty leaves the company without one. */
export function chooseDefault(call: ChangeCall, id: string) {
  // An empty id skips the look-up, which would fail on it.
  if (id && call.records(Journeys).need(id).archived)
    refuse('This journey is archived. Restore it before new people get it.')
  journeySettings.save(call, { defaultId: id })
}
