/*
 * Checks that undoing a removal doesn't bring back old contents along with what was removed. It
 * runs once for a block and once for a lesson: remove, edit another block, undo, then compare the
 * course with the start plus that edit. The mocked toast hands its undo action to told, so the
 * test can run it without a screen message.
 */
import { act, renderHook } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { newCourse } from '../../../model/training/course'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen } from '../../core/testing'
import { useCourseBuilder } from './use-course-builder'

/**
 * Hoisted because vi.mock is moved above the imports and its factory refers to this.
 */
const told = vi.hoisted(() => ({ undo: () => {} }))
vi.mock('sonner', () => ({
  toast(_done: string, { action }: { action: { onClick(): void } }) {
    told.undo = action.onClick
  },
}))

const reading = (id: string, lesson: string) => ({
  ...{ id, lesson, type: 'reading' as const },
  data: { t: id },
})
const COURSE = {
  ...newCourse(),
  lessons: ['l1', 'l2', 'l3'].map(id => ({ id, t: id })),
  blocks: [reading('a', 'l1'), reading('b', 'l1'), reading('c', 'l2')],
}

test.each(['block', 'lesson'])('what is written after a %s was removed outlives its undo', removed => {
  fakeScreen()
  const { result } = renderHook(() => useCourseBuilder(COURSE), {
    wrapper: ({ children }) => (
      <AppCtx value={{ go: vi.fn(), back: vi.fn() } as unknown as AppContext}>{children}</AppCtx>
    ),
  })
  const { course, removeBlock, removeLesson } = result.current
  // Block a from l1, or lesson l2 together with its block c.
  const [block, lesson] = [course.blocks[0], course.lessons[1]]
  act(() => (removed === 'block' ? block && removeBlock(block) : lesson && removeLesson(lesson)))
  act(() => result.current.changeBlock('b', { t: 'written since' }))
  act(() => told.undo())
  const { lessons, blocks } = result.current.course
  expect(lessons).toEqual(COURSE.lessons)
  expect(blocks.map(({ data }) => data.t)).toEqual(['a', 'written since', 'c'])
})
