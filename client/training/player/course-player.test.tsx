/*
 * Checks that the course player keeps what a learner typed or picked where it belongs. The first
 * test moves away from an unsaved answer and back again; the second swaps the course for a newer
 * version under a mounted player. Both render the player itself with a hand-made view, so no page
 * loads anything, and `change` does nothing, which leaves the view as the tests pass it in.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import type { CourseBlock } from '../../../model/training/blocks'
import { newCourse } from '../../../model/training/course'
import type { CourseView } from '../../../model/training/progress'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { hasUnsavedChanges } from '../../ui/leave-guard'
import { TooltipProvider } from '../../ui/tooltip'
import { CoursePlayer } from './course-player'

const course = newCourse()
/**
 * The blocks below need the id of a lesson that is really in the course, so it is taken from the
 * new course and not made up.
 */
const [lesson = ''] = course.lessons.map(({ id }) => id)
/**
 * The reading already has an answer and the written question has none. The first test relies on
 * that to find the answer box on screen without moving first.
 */
const VIEW: CourseView = {
  course: {
    ...{ ...course, id: 'c1', title: 'Safe sewing' },
    blocks: [
      { id: 'read', lesson, type: 'reading', data: { t: 'Keep the needle guard on.' } },
      { id: 'why', lesson, type: 'written', data: { q: 'Why the guard?', rubric: [], max: 4 } },
    ],
  },
  progress: {
    assignment: { id: 'a1', status: 'In progress', score: null, attempts: 0, note: '' },
    answers: { read: { answer: { seen: true }, at: '' } },
    ...{ keys: {}, checkpoints: {}, locked: [], lessons: [], mocks: [], reviews: [], cert: '' },
  },
}

test('an answer that isn’t saved yet outlives a look back at the lesson, and leaving the course asks first', async () => {
  fakeScreen()
  fakeService()
  render(
    <AppCtx value={{ back: vi.fn() } as unknown as AppContext}>
      <TooltipProvider>
        <CoursePlayer view={VIEW} change={() => {}} />
      </TooltipProvider>
    </AppCtx>,
  )
  const user = userEvent.setup()
  // Checked before typing as well, so that the true below can only come from the text just typed.
  expect(hasUnsavedChanges()).toBe(false)
  await user.type(screen.getByLabelText('Your answer'), 'সুইচ থেকে আঙুল বাঁচে')
  expect(hasUnsavedChanges()).toBe(true)
  // Going back takes the answer box off the screen, so the text has to be kept somewhere other
  // than in the box itself. Only then does continuing bring it back.
  await user.click(screen.getByRole('button', { name: 'Back' }))
  await user.click(screen.getByRole('button', { name: /^Continue/ }))
  expect(await screen.findByDisplayValue('সুইচ থেকে আঙুল বাঁচে')).toBeTruthy()
})

test('a fix that reaches somebody leaves them at their part, and nothing they picked moves to another answer', async () => {
  fakeScreen()
  fakeService()
  const question = (id: string, answers: string[]): CourseBlock => ({
    ...{ id, lesson, type: 'quiz' },
    data: { q: id, kind: 'single', draw: answers.join(), options: answers.map(t => ({ t })) },
  })
  // Keeps the reading in first place and the same assignment, so just the version and the
  // questions after the reading differ between the two views.
  const ofVersion = (version: number, blocks: CourseBlock[]): CourseView => ({
    ...VIEW,
    course: { ...VIEW.course, version, blocks: [...VIEW.course.blocks.slice(0, 1), ...blocks] },
  })
  // Both renders use the same tree without a key, so React updates the mounted player and its
  // state is carried over. A remount would lose the pick and prove nothing.
  const drawn = (view: CourseView) => (
    <AppCtx value={{ back: vi.fn() } as unknown as AppContext}>
      <TooltipProvider>
        <CoursePlayer view={view} change={() => {}} />
      </TooltipProvider>
    </AppCtx>
  )
  const { rerender } = render(drawn(ofVersion(1, [question('Guard?', ['On', 'Off'])])))
  await userEvent.setup().click(screen.getByRole('radio', { name: /On/ }))
  // The new question pushes "Guard?" from place 1 to place 2, and its first option changes from
  // "On" to "Always on" while keeping its position.
  const fixed = [question('Pedal?', ['Yes', 'No']), question('Guard?', ['Always on', 'Off'])]
  rerender(drawn(ofVersion(2, fixed)))
  // Finding this radio at all shows that the learner was kept at "Guard?", since a player that
  // held on to place 1 would show "Pedal?". It must be unchecked because the pick was for "On",
  // and a pick remembered by position would have moved to the new wording.
  expect(screen.getByRole('radio', { name: /Always on/ }).getAttribute('aria-checked')).toBe('false')
})
