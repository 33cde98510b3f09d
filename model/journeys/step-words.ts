import { plural } from '../words'
import type { JourneyStep } from './journey'

/** When a step is due, as designers read it: it has a date only once somebody follows it. */
export function stepDueText({ anchor, due, unit }: Pick<JourneyStep, 'anchor' | 'due' | 'unit'>) {
  const days = plural(Math.abs(due), unit === 'cal' ? 'day' : 'work day')
  if (anchor === 'start') return due < 0 ? `${days} before day 1` : `Day ${due + 1}`
  if (anchor === 'probation_end') return due < 0 ? `${days} before probation ends` : 'Probation end'
  const words = anchor && AFTER[anchor]
  if (words) return due > 0 ? `${days} after ${words.after}` : words.at
  return due ? `${due} days` : 'Any time'
}

const AFTER = {
  approved: { at: 'When approved', after: 'approval' },
  offer: { at: 'When the offer goes out', after: 'the offer' },
  gate_L: { at: 'When live', after: 'going live' },
  gate_H: { at: 'On hot leads', after: 'hot leads' },
}

const STAGE_DAY_OFFSETS: Record<string, number> = {
  pre: -1,
  day1: 0,
  week1: 3,
  cert: 6,
  live: 12,
  review: 30,
}

/** The working day on which a new step of a stage is due: a company's own stage follows the one before it. */
export function stageDayOffset(stages: { id: string }[], id: string) {
  if (id in STAGE_DAY_OFFSETS) return STAGE_DAY_OFFSETS[id] as number
  const at = stages.findIndex(stage => stage.id === id)
  for (let before = at - 1; before >= 0; before--) {
    const offset = STAGE_DAY_OFFSETS[stages[before]?.id ?? '']
    if (offset !== undefined) return offset + 2 * (at - before)
  }
  return Math.max(0, 3 * at)
}

/** `WN1` in the stage `week1`. */
export function newStepKey(stage: string, taken: Iterable<string>) {
  const letter = stage.match(/[a-z]/)?.[0]?.toUpperCase() ?? 'S'
  const keys = new Set(taken)
  let number = 1
  while (keys.has(`${letter}N${number}`)) number++
  return `${letter}N${number}`
}

/** What a journey holds, as lists say it. */
export function journeySummary({
  stages,
  tasks,
  roles,
}: {
  stages: unknown[]
  tasks: Pick<JourneyStep, 'anchor' | 'due'>[]
  roles: unknown[]
}) {
  const days = journeyDays(tasks)
  return [
    plural(stages.length, 'stage'),
    plural(tasks.length, 'step'),
    days > 0 && `about ${plural(days, 'working day')}`,
    roles.length > 0 && plural(roles.length, 'role track'),
  ]
    .filter(Boolean)
    .join(' · ')
}

/** How long it takes from the first day on, as far as its steps are counted from there. */
export const journeyDays = (tasks: Pick<JourneyStep, 'anchor' | 'due'>[]) =>
  Math.max(0, ...tasks.flatMap(({ anchor, due }) => (anchor === 'start' ? due + 1 : [])))
