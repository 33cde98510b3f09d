/*
 * Checks how the steps of a plan become track nodes, without rendering anything: first the state
 * of each stop, then which steps are shown and how they are labelled.
 */
import { expect, test } from 'vitest'
import type { PlanStep } from '../../../model/journeys/plan'
import { planStep } from '../testing'
import { planTrackNodes } from './plan-steps'

/**
 * Keys follow the position (S0, S1), and a step can override its own because it is spread last.
 */
const states = (...steps: Partial<PlanStep>[]) =>
  planTrackNodes({ tasks: steps.map((step, index) => planStep({ key: `S${index}`, ...step })) }).map(
    ({ state }) => state,
  )

test('the joiner is where something is to be put right, else at their next step, else where they wait', () => {
  // The step that was sent back takes the focus from the earlier "To do", so nothing is 'current'.
  expect(states({ status: 'Done' }, { status: 'To do' }, { status: 'Sent back' })).toEqual([
    'done',
    'todo',
    'fix',
  ])
  // The optional step is passed over, and only the first required one becomes 'current'.
  expect(
    states(
      { status: 'To do', optional: true },
      { status: 'To do' },
      { status: 'To do' },
      { status: 'Locked' },
    ),
  ).toEqual(['todo', 'current', 'todo', 'locked'])
  expect(states({ status: 'To do', optional: true }, { status: 'Pending review' })).toEqual([
    'todo',
    'waiting',
  ])
})

test('a track shows the joiner’s own steps, and checkpoints with how near they are', () => {
  const tasks = [
    planStep({ key: 'A', status: 'Skipped' }),
    planStep({ key: 'B', owner: 'M', ownerName: 'Rahim Uddin' }),
    planStep({ key: 'C', owner: 'M', gate: 'X', unlocks: 'The archive', deps: ['A', 'B'], status: 'Locked' }),
    planStep({ key: 'D', owner: 'M', gate: 'L' }),
  ]
  // B is not shown, being the manager's and no checkpoint, yet it counts among C's `deps`. A is
  // skipped, which counts as finished, hence "1 of 2". D waits for nothing and shows no count.
  expect(planTrackNodes({ tasks }).map(({ who, gateLabel }) => [who, gateLabel])).toEqual([
    ['Joiner', undefined],
    ['Manager', 'The archive · 1 of 2'],
    ['Manager', 'Live leads'],
  ])
})
