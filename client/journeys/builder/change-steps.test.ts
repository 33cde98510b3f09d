/*
 * Checks the list operations on a journey's steps and stages against one small draft of five
 * steps. Orders are compared as strings of keys, and `toBe` marks the cases where the very same
 * array must come back, which `isSameDraft` reads as no change. STEPS and DEFAULT_STAGES are
 * shared between the tests, so an operation that changed its input in place would upset the
 * others. The expected places rest on the stages' order: pre, day1, week1, cert, live, review.
 */
import { describe, expect, test } from 'vitest'
import type { JourneyStage, JourneyStep } from '../../../model/journeys/journey'
import { newStep } from '../../../model/journeys/new-step'
import { DEFAULT_STAGES } from '../../../model/journeys/vocabulary'
import { dissolveStage, putBackStage, renameStage, swapStage } from './change-stages'
import {
  copyOfStep,
  dragStepInto,
  dropStepOn,
  insertStep,
  moveStep,
  putBackStep,
  removeStep,
} from './change-steps'
import type { JourneyDraft } from './draft'

/**
 * A pattern for `step`, which lays key, stage and name over it and `more` last, so that a test can
 * replace even those. The due day stays as it is here, whatever stage is given.
 */
const FIRST = newStep('task', { stage: 'pre', track: 'all', stages: DEFAULT_STAGES, taken: [] })
const step = (key: string, stage: string, more: Partial<JourneyStep> = {}): JourneyStep => ({
  ...{ ...FIRST, key, stage, t: key },
  ...more,
})

/** `a` and `c` are the first day's, `b` is of the first week, `s` of those who sell; `c` waits for `b`, `b` for `a`. */
const STEPS = [
  step('a', 'day1'),
  step('b', 'week1', { deps: ['a'] }),
  step('c', 'day1', { deps: ['b'] }),
  step('s', 'day1', { track: 'sales' }),
  step('z', 'review', { anchor: 'approved', due: 2 }),
]
/**
 * The id has to equal the track of `s`: putBackStep looks the role up by it.
 */
const SALES = { id: 'sales', t: 'Sales', icon: 'phone', family: 'sales', from: '' }
const DRAFT: JourneyDraft = {
  name: 'Joining',
  stages: DEFAULT_STAGES,
  tasks: STEPS,
  roles: [{ ...SALES, functions: [], titles: [], mistakes: [] }],
}
const order = (tasks: JourneyStep[]) => tasks.map(({ key }) => key).join(' ')
const withTasks = (tasks: JourneyStep[]): JourneyDraft => ({ ...DRAFT, tasks })

describe('a new step', () => {
  test.each([
    ['before the card it was dropped on', 'day1', 'c', 'a b new c s z'],
    ['after the last of its stage on the screen', 'day1', undefined, 'a b c new s z'],
    ['before later stages, where its own shows none', 'pre', undefined, 'new a b c s z'],
    ['at the end, where no later stage has steps', 'review', undefined, 'a b c s z new'],
  ])('stands %s', (_where, stage, before, expected) => {
    // `s` counts as hidden here. In the second row the last shown step of day1 is therefore `c` at
    // 2, and the new one goes in at 3, before `s`. In the last row `z` is itself a shown step of
    // review at 4, so the place is 5.
    const isShown = ({ track }: JourneyStep) => track === 'all'
    expect(order(insertStep(DRAFT, step('new', stage), { before, isShown }))).toBe(expected)
  })
})

test('a step moves to the end of a stage with the menu, and to where it is dragged', () => {
  // Without `a` the list is b c s z; only review comes after live, so the place is that of `z`, 3.
  // The due day becomes that of the new stage, as `a` counts from the start.
  const moved = moveStep(DRAFT, 'a', 'live')
  expect(order(moved)).toBe('b c s a z')
  expect(moved[3]).toMatchObject({ stage: 'live', due: 12 })
  // `z` counts from the approval, so its 2 days outlast the change of stage.
  expect(moveStep(DRAFT, 'z', 'day1').find(({ key }) => key === 'z')).toMatchObject({ due: 2 })
  expect(order(dragStepInto(DRAFT, 'b', 'day1', 'c'))).toBe('a b c s z')
  // With no card under it, `a` goes below `b`, the only step of week1, and not before later stages
  // as with the menu.
  expect(order(dragStepInto(DRAFT, 'a', 'week1'))).toBe('b a c s z')
  expect(order(dropStepOn(STEPS, 'a', 'c'))).toBe('b c a s z')
  expect(dropStepOn(STEPS, 'a', 'gone')).toBe(STEPS)
})

test('a copy has a key and a name of its own', () => {
  // 199 letters and the 7 of " (copy)" make 206; the cut at 200 leaves the letters and one space.
  // WN1 is taken, hence WN2.
  const long = step('b', 'week1', { t: 'x'.repeat(199), deps: ['a'] })
  expect(copyOfStep([long, step('WN1', 'week1')], long)).toMatchObject({
    ...{ key: 'WN2', deps: ['a'], t: `${'x'.repeat(199)} ` },
  })
  expect(copyOfStep(STEPS, step('b', 'week1', { t: '' })).t).toBe('')
})

describe('a removed step', () => {
  // Removed once for all tests below. Each of them builds its own later draft from these two
  // values, so neither may be changed in place.
  const { tasks, removed } = removeStep(STEPS, 'b')
  const undo = (now: JourneyDraft) => putBackStep(now, removed as NonNullable<typeof removed>)

  test('leaves those that waited for it waiting for what it waited for', () => {
    expect(order(tasks)).toBe('a c s z')
    expect(tasks[1]?.deps).toEqual(['a'])
  })

  test('comes back as if nothing had happened', () => {
    expect(undo(withTasks(tasks))).toEqual(STEPS)
  })

  test('comes back without taking away what was done since', () => {
    const later = tasks.map(one => (one.key === 'c' ? { ...one, t: 'Renamed', deps: ['a', 's'] } : one))
    const back = undo(withTasks([step('new', 'pre'), ...later]))
    expect(order(back)).toBe('new a b c s z')
    expect(back[3]).toMatchObject({ t: 'Renamed', deps: ['b', 's'] })
  })

  test('takes a new key, where its own was given away, and waits for nothing that is gone', () => {
    // With `a` removed too, `c` waits for nothing. The step that comes back drops its own wait for
    // `a`, and `c` is given the new key instead of `b`.
    const back = undo(withTasks([step('b', 'pre'), ...removeStep(tasks, 'a').tasks]))
    expect(order(back)).toBe('b WN1 c s z')
    expect(back.find(({ key }) => key === 'WN1')?.deps).toEqual([])
    expect(back.find(({ key }) => key === 'c')?.deps).toEqual(['WN1'])
  })

  test('goes to the first stage, where its own is gone, and stays away without its role', () => {
    const stages = DEFAULT_STAGES.filter(({ id }) => id !== 'week1')
    expect(undo({ ...withTasks(tasks), stages })[1]).toMatchObject({ key: 'b', stage: 'pre' })
    const ofSales = removeStep(STEPS, 's')
    // A step for a role that the draft lacks is refused, and the same array is returned.
    const now = { ...withTasks(ofSales.tasks), roles: [] }
    expect(putBackStep(now, ofSales.removed as NonNullable<typeof removed>)).toBe(ofSales.tasks)
  })
})

describe('a stage', () => {
  const ids = (stages: { id: string }[]) => stages.map(({ id }) => id).join(' ')

  test('hands its steps on in their order and with their days', () => {
    // `b` and `z` are left; cert, live and review come after week1, so the three go in at the
    // place of `z`, 1. Unlike moveStep, this keeps their due days.
    const { stages, tasks } = dissolveStage(DRAFT, 'day1', 'week1')
    expect(ids(stages)).toBe('pre week1 cert live review')
    expect(order(tasks)).toBe('b a c s z')
    expect(tasks[1]).toMatchObject({ stage: 'week1', due: STEPS[0]?.due })
  })

  test('comes back among those that changed since', () => {
    const [pre, day1, ...after] = DEFAULT_STAGES as [JourneyStage, JourneyStage, ...JourneyStage[]]
    // week1 is gone as well, so the place is that of cert, the next one still there. With none of
    // them left, day1 goes to the end.
    expect(ids(putBackStage([pre, ...after.slice(1)], day1, after))).toBe('pre day1 cert live review')
    expect(ids(putBackStage([pre], day1, after))).toBe('pre day1')
  })

  test('keeps its name where the new one is empty, and its place at either end', () => {
    expect(renameStage(DEFAULT_STAGES, 'pre', '   ', 'x')).toBe(DEFAULT_STAGES)
    expect(renameStage(DEFAULT_STAGES, 'pre', `  ${'n'.repeat(50)}`, '')[0]).toMatchObject({
      ...{ t: 'n'.repeat(40), hint: '' },
    })
    expect(swapStage(DEFAULT_STAGES, 'pre', -1)).toBe(DEFAULT_STAGES)
    expect(ids(swapStage(DEFAULT_STAGES, 'pre', 1))).toBe('day1 pre week1 cert live review')
  })
})
