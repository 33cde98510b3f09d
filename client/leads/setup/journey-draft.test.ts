/*
 * Checks the edits made to a journey draft: changing, moving and removing steps, and adding,
 * naming and removing phases. The edit functions return a changed journey instead of a draft, so
 * the helpers lay that journey over a common starting draft before the result is read again. The
 * tests mostly compare ids in display order, since that order comes from phases, saved orders and
 * the steps' own settings together.
 */
import { expect, test } from 'vitest'
import type { JourneyChange, LeadsSetup } from '../../../model/leads/setup'
import {
  applyPhaseEdit,
  applyStepEdit,
  type DraftStep,
  draftOf,
  orderedSteps,
  phaseProblem,
  removePhaseEdit,
  stepsIn,
  usualJourney,
  withoutStep,
  withStepMoved,
} from './journey-draft'

const sales = { style: 'demo', word: 'Demo', company: { name: 'Padma' } }
/**
 * An empty setup means nothing has been customised, so phases and steps are the built-in ones. The
 * 3 takes the place of `{max}` in the hints, which the first test looks for.
 */
const start = draftOf({ setup: {}, sales } as unknown as LeadsSetup, 3)
/**
 * Puts an edit's result back into a full draft, so that edits can be chained. Fields left out keep
 * their starting values.
 */
const draft = (journey: Partial<JourneyChange>) => ({ ...start, journey: { ...start.journey, ...journey } })
/**
 * Finds the step as it is displayed, with `usual` still on it. That property is what makes an edit
 * count as one to an automatic step.
 */
const step = (from: typeof start, id: string) => orderedSteps(from).find(one => one.id === id) as DraftStep
const ids = (from: typeof start, phase: string) => stepsIn(from, phase).map(({ id }) => id)
/**
 * Has no `usual`, so it's handled as the company's own step. Its empty button text is filled in on
 * saving, as "Done: Send samples".
 */
const visit = { id: 'c1', ph: 'demo', t: 'Send samples', btn: '', hint: '', after: 'book' }

test('an automatic step keeps only what differs, and nothing once it is as before', () => {
  const renamed = applyStepEdit(start, { ...step(start, 'first'), t: ' Say hello ' })
  expect(renamed.steps).toEqual({ first: { t: 'Say hello' } })
  // Typing the usual name again leaves no difference, so the entry for the step disappears
  // altogether instead of staying behind empty.
  expect(applyStepEdit(draft(renamed), { ...step(draft(renamed), 'first'), t: 'First call' }).steps).toEqual(
    {},
  )
  expect(stepsIn(start, 'reach')[2]?.hint).toContain('Up to 3 tries')
})

test('a step takes its usual place in another phase, and an own one behind the step it follows', () => {
  // Moving down by one swaps the step with its neighbour: 'callback' trades places with 'first',
  // and the whole order of the phase is written down.
  const moved = withStepMoved(start, step(start, 'callback'), 1)
  expect(ids(draft(moved), 'reach')).toEqual(['first', 'callback', 'retry', 'later'])
  // A change of phase takes the id out of the saved order. In 'trial' no order is saved, so the
  // step falls into its usual place, ahead of 'setup'.
  const away = applyStepEdit(draft(moved), { ...step(draft(moved), 'callback'), ph: 'trial' })
  expect([ids(draft(away), 'reach'), ids(draft(away), 'trial')]).toEqual([
    ['first', 'retry', 'later'],
    ['callback', 'setup', 'onboard'],
  ])
  const added = applyStepEdit(start, visit)
  expect(added.custom).toEqual([{ ...visit, btn: 'Done: Send samples' }])
  expect(ids(draft(added), 'demo')).toEqual(['logdemo', 'rebook', 'book', 'c1', 'demo'])
})

test('leads of a removed step go back to the automatic journey, unless somebody says where', () => {
  const added = draft(applyStepEdit(start, visit))
  // The step is said to hold leads, so an entry is needed for them; the empty string stands for
  // the automatic journey.
  expect(withoutStep(added, 'c1', true)).toMatchObject({ custom: [], moves: { c1: '' } })
  // A destination that's already chosen is spread over the empty default and so survives the
  // removal.
  const chosen = { ...added, journey: { ...added.journey, moves: { c1: 'c2' } } }
  expect(withoutStep(chosen, 'c1', true).moves).toEqual({ c1: 'c2' })
})

test('the steps of a removed phase follow those of the other one, in the order of both', () => {
  // Both phases have a saved order that differs from the usual one, which is the case where the
  // two lists are joined.
  const both = draft({
    ...applyStepEdit(start, visit),
    order: { demo: ['c1', 'book', 'rebook', 'logdemo', 'demo'], trial: ['onboard', 'setup'] },
  })
  // The trial's order is read before its steps are moved, because each move drops the step from
  // it. The five demo ids come first, then 'onboard' and 'setup' in their saved order.
  const left = draft(removePhaseEdit(both, 'trial', 'demo'))
  expect(left.journey.phases.map(({ id }) => id)).toEqual(['reach', 'demo'])
  expect(ids(left, 'demo')).toEqual(['c1', 'book', 'rebook', 'logdemo', 'demo', 'onboard', 'setup'])
  // back to how it was: own steps stay
  expect(ids(draft(usualJourney(left)), 'trial')).toEqual(['setup', 'onboard'])
  expect(ids(draft(usualJourney(left)), 'demo')).toContain('c1')
})

test('a phase has a name of its own, and stands where somebody puts it', () => {
  // The stray spaces are there on purpose: outer ones are cut and the double one becomes single.
  const phase = { id: 'p1', t: ' Send  a quote ', goal: '' }
  expect(applyPhaseEdit(start, phase, 'reach').phases.map(({ t }) => t)).toEqual([
    'Reach',
    'Send a quote',
    'Demo',
    'Trial',
  ])
  // An empty `after` matches no phase, so the index is -1 + 1 = 0 and the phase goes first. The
  // existing 'trial' is taken out beforehand, so it moves rather than appearing twice.
  expect(applyPhaseEdit(start, { ...phase, id: 'trial' }, '').phases[0]?.t).toBe('Send a quote')
  expect(phaseProblem(start, { ...phase, t: ' ' })).toBe('Give the phase a name.')
  expect(phaseProblem(start, { ...phase, t: 'customer' })).toBe('Another phase is already called customer.')
  // A phase isn't compared with itself, so the customer phase may keep its own name.
  expect(phaseProblem(start, { ...phase, id: 'customer', t: 'Customer' })).toBeUndefined()
  const five = draft({ phases: [1, 2, 3, 4, 5].map(n => ({ id: `p${n}`, t: `${n}`, goal: '' })) })
  expect(phaseProblem(five, { ...phase, id: 'p6' })).toBe('5 phases is the most.')
  // With five phases the limit is reached, but 'p1' is already one of them, so editing it is still
  // allowed.
  expect(phaseProblem(five, phase)).toBeUndefined()
})
