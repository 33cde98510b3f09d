/*
 * Runs `stageProgress` over one plan standing in its third stage, then over the same plan marked
 * Done.
 */
import { expect, test } from 'vitest'
import { onboardingPlan, planStep } from '../testing'
import { stageProgress } from './stage-progress'

test('a stage is full once the joiner’s part of it is done, or when it had none', () => {
  const tasks = [
    planStep({ stage: 'pre', owner: 'M' }),
    planStep({ stage: 'day1', status: 'Done' }),
    planStep({ stage: 'week1', key: 'A', status: 'Skipped' }),
    planStep({ stage: 'week1', key: 'B' }),
    planStep({ stage: 'week1', key: 'C', owner: 'M', gate: 'W', deps: ['A', 'B'], status: 'Locked' }),
    planStep({ stage: 'own', status: 'Locked' }),
  ]
  const plan = onboardingPlan({ stage: 'week1', tasks })
  const stages = stageProgress(plan)
  // In week1 the skipped A counts as finished, B and the gated C don't: 1 of 3 is 33. pre holds
  // nothing of the joiner's but lies before week1, so it is full.
  expect(stages.map(({ id, fill }) => [id, Math.round(fill * 100)])).toEqual([
    ['pre', 100],
    ['day1', 100],
    ['week1', 33],
    ...['cert', 'live', 'review', 'own'].map(id => [id, 0]),
  ])
  // C depends on A and B, and one of them is finished.
  expect(stages[2]?.checkpoint).toEqual({ opens: 'VexoKX', progress: '1/2' })
  expect(
    stageProgress({ ...plan, status: 'Done' }).every(({ fill, isCurrent }) => fill === 1 && !isCurrent),
  ).toBe(true)
})
