/*
 * Checks where an applicant resumes, which screens count as done, how many minutes remain, how the
 * search for a missing answer wraps round, and what counts as filled in. The cases share a fixed
 * clock, `NOW`, and a small application that the tests vary through overrides. Nothing here reads
 * the real time, so the time-limit results don't depend on when the tests run.
 */
import { expect, test } from 'vitest'
import type { CandidateApplication } from '../../../model/careers/candidate'
import { isFilled } from './answered'
import { firstOpen, isDone, minutesLeft, nextMissing, screensOf } from './screens'

const NOW = Date.parse('2026-12-24T10:00:00Z')
const field = { id: 'f1', kind: 'text', label: 'Name', required: true } as const
const question = { id: 'b1', type: 'written', q: 'Why us?', required: true } as const
const optional = { id: 'b2', type: 'link', q: 'Your work', required: false } as const
const given = { answer: 'x', attempts: 0, savedAt: '' }

/**
 * Overrides replace whole keys, so `{ progress: { s1: over } }` leaves `s2` not begun. The cast is
 * needed because only part of a `CandidateApplication` is filled in.
 */
const application = (more: Partial<CandidateApplication> = {}) =>
  ({
    ...{ form: [field], values: {}, files: {}, progress: {}, answers: {}, finished: false },
    steps: [
      { id: 's1', t: 'Test', kind: 'assessment', minutes: 5, blocks: [question] },
      { id: 's2', t: 'Work', kind: 'assessment', blocks: [optional] },
      { id: 's3', t: 'Call', kind: 'call', blocks: [] },
    ],
    ...more,
  }) as unknown as CandidateApplication

const begun = { startedAt: '2026-12-24T09:50:00Z', endsAt: '2026-12-24T10:05:00Z' }
const over = { ...begun, endsAt: '2026-12-24T09:55:00Z' }
const named = { values: { f1: 'Rina' } }

// The `gender` row leaves that field empty and still expects to move on to `s1`. The all-answered
// row must also begin `s2`: its only question is optional, and a step that was never begun stays
// open however few answers it needs.
test.each<[string, Partial<CandidateApplication>, string]>([
  ['with a required field open', {}, 'form'],
  ['with only the question about gender open', { form: [{ ...field, id: 'gender' }] }, 's1'],
  ['in a step that runs', { ...named, progress: { s1: begun } }, 's1'],
  ['after a step whose time is up', { ...named, progress: { s1: over } }, 's2'],
  ['after a step that closed', { ...named, progress: { s1: { ...begun, leftAt: begun.startedAt } } }, 's2'],
  ['with all answered', { ...named, progress: { s1: begun, s2: begun }, answers: { b1: given } }, 'review'],
  ['once the answers are closed', { finished: true }, 'review'],
  ['where nothing is asked', { form: [], steps: [] }, 'review'],
])('somebody comes back %s', (_, more, screen) => {
  const own = application(more)
  const screens = screensOf(own)
  expect(screens[firstOpen(own, screens, NOW)]?.id).toBe(screen)
})

test('what is done, and how long the rest takes', () => {
  const own = application({ progress: { s1: over } })
  const screens = screensOf(own)
  expect(screens.map(({ label }) => label)).toEqual(['Your details', 'Test', 'Work', 'Send'])
  expect(screens.map(screen => isDone(own, screen, NOW))).toEqual([false, true, true, true])
  expect(minutesLeft(application(), screens, NOW)).toBe(2 + 5 + 1)
  // Two and a half minutes after `NOW`, 2.5 of the step's minutes are left, which rounds up to 3.
  expect(minutesLeft(application({ progress: { s1: begun } }), screens, NOW + 150_000)).toBe(2 + 3 + 1)
  expect(minutesLeft(own, screens, NOW)).toBe(2 + 0 + 1)
  const long = application({ form: Array(10).fill(field), steps: [] })
  expect(minutesLeft(long, screens.slice(0, 1), NOW)).toBe(4)
})

test('from the review, questions that were answered are passed over', () => {
  const blocks = ['b1', 'b2', 'b3'].map(id => ({ ...question, id }))
  expect(nextMissing(application({ answers: { b1: given, b2: given } }), blocks, 0)).toBe(2)
  // From the last place the search wraps to 0; started at 0 itself, as below, it skips that place
  // and finds nothing.
  expect(nextMissing(application({ answers: { b2: given, b3: given } }), blocks, 2)).toBe(0)
  expect(nextMissing(application({ answers: { b2: given, b3: given } }), blocks, 0)).toBeUndefined()
})

test.each([
  [0, true],
  [' ', true],
  ['', false],
  [[], false],
  [{ text: ' ', seconds: 3 }, false],
  [{ text: '', seconds: 1, cantType: true as const }, true],
])('%j is an answer: %s', (value, is) => {
  expect(isFilled(value)).toBe(is)
})
