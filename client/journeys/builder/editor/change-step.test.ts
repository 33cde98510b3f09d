/*
 * Checks the rules by which editing one field of a step changes others with it: its kind, course
 * or starting moment. It also checks which steps may be waited for, and the texts of a stage's
 * guide. The steps are built by newStep for the cert stage, with only the fields that matter to a
 * case laid over them.
 */
import { expect, test } from 'vitest'
import { newStep } from '../../../../model/journeys/new-step'
import { stepDueText } from '../../../../model/journeys/step-words'
import { DEFAULT_STAGES, type StepKind } from '../../../../model/journeys/vocabulary'
import { stageGuideTour } from '../guides/stage-guide-tour'
import { possibleDeps, withAnchor, withCourse, withKind } from './change-step'

const step = (type: StepKind, more = {}) => ({
  ...newStep(type, { stage: 'cert', track: 'all', stages: DEFAULT_STAGES, taken: [] }),
  ...more,
})

// Only the named fields are compared. A new checkpoint takes the letter W when it's for everyone
// and X when it's for a role; back as a to-do it loses the letter but keeps the manager and the
// check.
test.each([
  ['to-do', 'checkpoint', withKind(step('task'), 'gate'), { gate: 'W', owner: 'M', review: true }],
  ['to-do of a role', 'checkpoint', withKind(step('task', { track: 'sales' }), 'gate'), { gate: 'X' }],
  ['checkpoint', 'to-do', withKind(step('gate'), 'task'), { gate: '', owner: 'M', review: true }],
  // nobody could change it there any more
  ['practice', 'meeting', withKind(step('practice'), 'meeting'), { type: 'meeting', count: 0 }],
  ['to-do', 'course, once it has one', withCourse(step('task'), 'c1'), { type: 'course', course: 'c1' }],
  ['meeting', 'meeting with a course', withCourse(step('meeting'), 'c1'), { type: 'meeting' }],
  ['course', 'course without one', withCourse(step('course', { course: 'c1' }), ''), { type: 'course' }],
])('a %s becomes a %s', (_from, _to, changed, expected) => expect(changed).toMatchObject(expected))

test('a step counts from another moment', () => {
  // Counted from the approval, -3 is raised to 0. The end of probation ignores the old number and
  // sets -10.
  const early = step('task', { due: -3 })
  expect(stepDueText(withAnchor(early, 'approved'))).toBe('When approved')
  expect(stepDueText(withAnchor(early, 'probation_end'))).toBe('10 work days before probation ends')
})

test('a step of a role waits only for what everybody in that role has', () => {
  const tasks = ['all', 'sales', 'tech'].map(track => step('task', { key: track, track }))
  const keysFor = (track: string) =>
    possibleDeps(tasks, step('task', { key: 'x', track })).map(({ key }) => key)
  // A step for everyone may wait for a role's step, but one for sales can't wait for a step of
  // tech.
  expect(keysFor('sales')).toEqual(['all', 'sales'])
  expect(keysFor('all')).toEqual(['all', 'sales', 'tech'])
})

test('the guide of a stage tells what it holds', () => {
  const stage = { id: 'cert', t: 'Getting ready', hint: '' }
  const textsOf = (steps: ReturnType<typeof step>[], mistakes: string[] = []) =>
    stageGuideTour({
      ...{ stage, at: 3, steps },
      role: { id: 's', t: 'Sales', icon: '', family: '', functions: [], titles: [], mistakes, from: '' },
    }).steps.map(({ body }) => body)
  const kinds: StepKind[] = ['meeting', 'task', 'task', 'course', 'meeting', 'task']
  // Seven steps: the checkpoint is left out of the tally of kinds and named by itself, yet it
  // counts among the owners, 4 + 3. Of three mistakes only the first two are told.
  const steps = [...kinds.map(kind => step(kind)), step('gate', { t: 'Ready to work alone' })]
  expect(textsOf(steps, ['Talks.', 'Forgets.', 'Hides.'])).toEqual([
    'Practice and sign-off before real work.',
    'Mostly to-dos (3), meetings (2), courses (1). The checkpoint “Ready to work alone” closes the stage.',
    'Joiner: 4 · Manager: 3.',
    'Talks. Forgets.',
    'Add a step here, or drag a tile from the left.',
  ])
  expect(textsOf([])).toHaveLength(4)
})
