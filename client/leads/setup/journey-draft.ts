import { builtInPhases, builtInSteps, ordered } from '../../../model/leads/journey'
import {
  type JourneyChange,
  type LeadsSetup,
  MOST_OWN_STEPS,
  MOST_PHASES,
  type OwnStep,
} from '../../../model/leads/setup'
import { normText } from '../../../model/words'

/** A step as its editor has it. An automatic one knows how it is unless the company says otherwise. */
export interface DraftStep extends OwnStep {
  usual?: Pick<OwnStep, 'ph' | 't' | 'btn' | 'hint'>
}

export interface DraftPhase {
  id: string
  t: string
  goal: string
}

/** The journey while it's being changed, with how the company sells, from which its automatic steps follow. */
export interface JourneyDraft {
  journey: JourneyChange
  usualPhases: DraftPhase[]
  usualSteps: DraftStep[]
}

export function draftOf(
  { setup, sales }: Pick<LeadsSetup, 'setup' | 'sales'>,
  maxTries: number,
): JourneyDraft {
  const usualPhases = builtInPhases(sales).map(({ id, t, goal }) => ({ id, t, goal }))
  const { phases = [], customer = {}, steps = {}, order = {}, custom = [] } = setup.journey ?? {}
  return {
    journey: {
      phases: phases.length ? phases : usualPhases.slice(0, -1),
      ...{ customer, steps, order, custom, moves: {} },
    },
    usualPhases,
    usualSteps: builtInSteps(sales).map(({ id, ph, t, btn, hint }) => {
      const usual = { ph, t, btn, hint: hint.replace('{max}', String(maxTries)) }
      return { id, ...usual, after: '', usual }
    }),
  }
}

/** The steps of a phase in the order in which the team will see them. */
export function stepsIn({ journey, usualSteps }: JourneyDraft, phase: string): DraftStep[] {
  const { phases, steps, custom, order } = journey
  const phaseFor = (id: string) => (phases.some(one => one.id === id) ? id : (phases[0]?.id ?? ''))
  const inPhase = (all: DraftStep[]) =>
    all.map(step => ({ ...step, ph: phaseFor(step.ph) })).filter(({ ph }) => ph === phase)
  const automatic = usualSteps.map(step => {
    const { ph, t, btn, hint } = steps[step.id] ?? {}
    return {
      ...step,
      ...{ ph: ph || step.ph, t: t || step.t, btn: btn || step.btn, hint: hint || step.hint },
    }
  })
  return ordered({ automatic: inPhase(automatic), byHand: inPhase(custom) }, order[phase])
}

export const orderedSteps = (draft: JourneyDraft) =>
  draft.journey.phases.flatMap(({ id }) => stepsIn(draft, id))

export const lastPhase = ({ journey, usualPhases }: JourneyDraft): DraftPhase => ({
  ...{ id: 'customer', t: journey.customer.t || 'Customer' },
  goal: journey.customer.goal || usualPhases.at(-1)?.goal || '',
})

export const phaseTitle = (draft: JourneyDraft, id: string) =>
  draft.journey.phases.find(phase => phase.id === id)?.t ?? 'Phase'

/** One place up or down among the steps of its phase. */
export function withStepMoved(draft: JourneyDraft, { id, ph }: DraftStep, by: 1 | -1): JourneyChange {
  const ids = stepsIn(draft, ph).map(step => step.id)
  const from = ids.indexOf(id)
  const other = ids[from + by]
  if (!other) return draft.journey
  const order = { ...draft.journey.order, [ph]: ids.with(from, other).with(from + by, id) }
  return { ...draft.journey, order }
}

export const usualButton = (name: string) => `Done: ${name}`

/** The journey with a step as it was written; in another phase it takes its usual place. */
export function applyStepEdit(draft: JourneyDraft, typed: DraftStep): JourneyChange {
  const { journey } = draft
  const { id, ph, after, usual } = typed
  const [t, btn, hint] = [typed.t.trim(), typed.btn.trim(), typed.hint.trim()]
  const before = orderedSteps(draft).find(step => step.id === id)
  const order = before && before.ph !== ph ? dropFromOrder(journey.order, id) : journey.order
  if (!usual) {
    const step = { id, ph, t, btn: btn || usualButton(t), hint, after }
    const at = journey.custom.findIndex(own => own.id === id)
    const custom = at < 0 ? [...journey.custom, step] : journey.custom.with(at, step)
    return { ...journey, order, custom }
  }
  const changed = {
    ...(t !== usual.t && { t }),
    ...(btn && btn !== usual.btn && { btn }),
    ...(hint !== usual.hint && { hint }),
    ...(ph !== usual.ph && { ph }),
  }
  const { [id]: _was, ...others } = journey.steps
  return { ...journey, order, steps: Object.keys(changed).length ? { ...others, [id]: changed } : others }
}

/** Its leads go where somebody said, else back to the automatic journey. */
export function withoutStep({ journey }: JourneyDraft, id: string, holdsLeads: boolean): JourneyChange {
  const { custom, order, moves } = journey
  return {
    ...journey,
    custom: custom.filter(step => step.id !== id),
    order: dropFromOrder(order, id),
    moves: holdsLeads ? { [id]: '', ...moves } : moves,
  }
}

const dropFromOrder = (order: JourneyChange['order'], id: string) =>
  Object.fromEntries(Object.entries(order).map(([phase, ids]) => [phase, ids.filter(step => step !== id)]))

const tidy = (text: string) => text.replaceAll(/\s+/g, ' ').trim()

/** Why a phase can't be called so, or be added. */
export function phaseProblem(draft: JourneyDraft, { id, t }: DraftPhase) {
  const { phases } = draft.journey
  const name = tidy(t)
  const isTaken = [...phases, lastPhase(draft)].some(
    other => other.id !== id && normText(other.t) === normText(name),
  )
  if (!name) return 'Give the phase a name.'
  if (isTaken) return `Another phase is already called ${name}.`
  const isNew = id !== 'customer' && !phases.some(phase => phase.id === id)
  return isNew && phases.length >= MOST_PHASES ? `${MOST_PHASES} phases is the most.` : undefined
}

/** The journey with a phase as it was written, behind another one, or first. */
export function applyPhaseEdit({ journey }: JourneyDraft, typed: DraftPhase, after: string): JourneyChange {
  const phase = { id: typed.id, t: tidy(typed.t), goal: tidy(typed.goal) }
  if (phase.id === 'customer') return { ...journey, customer: { t: phase.t, goal: phase.goal } }
  const others = journey.phases.filter(({ id }) => id !== phase.id)
  const place = others.findIndex(({ id }) => id === after) + 1
  return { ...journey, phases: others.toSpliced(place, 0, phase) }
}

/** Its steps go to another phase with every lead in them, behind those that are there. */
export function removePhaseEdit(draft: JourneyDraft, id: string, target: string): JourneyChange {
  const steps = stepsIn(draft, id)
  const { [id]: own = [], ...order } = draft.journey.order
  const there = order[target] ?? []
  const moved = steps.reduce(
    (journey, step) => applyStepEdit({ ...draft, journey }, { ...step, ph: target }),
    {
      ...draft.journey,
    },
  )
  const { [id]: _gone, ...rest } = moved.order
  return {
    ...moved,
    phases: moved.phases.filter(phase => phase.id !== id),
    order: own.length && there.length ? { ...rest, [target]: [...there, ...own] } : rest,
  }
}

/** As the way of selling has it; the company's own steps stay. */
export const usualJourney = ({ journey, usualPhases }: JourneyDraft): JourneyChange => ({
  ...{ phases: usualPhases.slice(0, -1), customer: {}, steps: {}, order: {} },
  ...{ custom: journey.custom, moves: journey.moves },
})

export const mayAddStep = ({ journey }: JourneyDraft) => journey.custom.length < MOST_OWN_STEPS
export const mayAddPhase = ({ journey }: JourneyDraft) => journey.phases.length < MOST_PHASES
