/*
 * Checks the two halves of the palette's search: useSearch, which decides when the service is
 * asked and whose answer shows, and rankGroups, which puts rows in order. The first half runs on a
 * fake clock, so waiting times can be tested to the millisecond. The second is plain input and
 * output.
 */
import { act, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeService } from '../../core/testing'
import { FOUND, type PaletteGroup, rankGroups } from './rank-groups'
import { useSearch } from './use-search'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

/**
 * The label carries the text that was asked for, so a test can tell which question an answer
 * belongs to.
 */
const groupOf = (label: string) => ({ key: 'people' as const, label, total: 1, items: [] })
/**
 * Moves the clock and lets the promises behind it settle inside act, so the hook has rendered
 * before the next line looks.
 */
const wait = (time: number) => act(() => vi.advanceTimersByTimeAsync(time))

test('the service is asked once typing pauses, and its answer shows for that text only', async () => {
  const service = fakeService(({ args }) => ({ ok: true, data: { groups: [groupOf(String(args[0]))] } }))
  const { result, rerender } = renderHook(({ typed }) => useSearch(typed), { initialProps: { typed: 'a' } })
  // One letter is too short: even after half a second nothing is sent, and the hook doesn't claim
  // to be busy.
  await wait(500)
  expect([service.sent.length, result.current.busy]).toEqual([0, false])

  rerender({ typed: 'an' })
  await wait(100)
  rerender({ typed: 'ani' })
  // The count begins again at ani. At 179 ms nothing has been sent, though busy is already true;
  // one more millisecond sends a single request, and an is never asked for.
  await wait(179)
  expect([service.sent.length, result.current.busy]).toEqual([0, true])
  await wait(1)
  expect(service.sent.map(({ args }) => args)).toEqual([['ani', { limit: 5 }]])
  expect(result.current).toMatchObject({ busy: false, groups: [{ label: 'ani' }] })

  // The answer for ani goes at once, before any time passes, so old records don't stand under new
  // text.
  rerender({ typed: 'anik' })
  expect(result.current).toMatchObject({ busy: true, groups: [] })
})

test('a search that fails says so, and can be tried again', async () => {
  const service = fakeService(() => ({ ok: false, code: 'error', error: 'Something broke.' }))
  const { result } = renderHook(() => useSearch('anika'))
  await wait(180)
  expect(result.current).toMatchObject({ busy: false, error: { message: 'Something broke.' } })
  // The service recovers before the retry, with the text unchanged, so it is the retry that brings
  // the answer and clears the error.
  service.reply = () => ({ ok: true, data: { groups: [groupOf('People')] } })
  act(() => result.current.retry())
  await wait(180)
  expect(result.current).toMatchObject({ error: undefined, groups: [{ label: 'People' }] })
})

test('the best match comes first, what the service found below what begins as typed', () => {
  const group = (heading: string, ...matches: (string | number)[]): PaletteGroup => ({
    heading,
    rows: matches.map(match => ({ id: String(match), match, draw: () => match })),
  })
  // For time, the page Time matches in full and stands above the fixed 0.95. Ask for time off has
  // the word in the middle and falls below it. The other two rows don't have the letters of time
  // in that order and drop out.
  const groups = [
    group('Found', FOUND),
    group('Do', 'Ask for time off', 'Invite someone'),
    group('Go to', 'Schedule: who works when', 'Time'),
  ]
  const shown = (typed: string) => rankGroups(groups, typed).map(({ rows }) => rows.map(({ id }) => id))
  expect(shown(' time ')).toEqual([['Time'], ['0.95'], ['Ask for time off']])
  // Without text each row scores the same, and a stable sort leaves groups and rows as they came.
  expect(shown('')).toEqual(groups.map(({ rows }) => rows.map(({ id }) => id)))
})

test('every page is on the list before anything is typed, however many people there are', () => {
  const rows = Array.from({ length: 80 }, (_, place) => ({
    id: `${place}`,
    match: `${place}`,
    // Nothing is drawn here, as just the number of rows counts: 80 without a limit, and 50 where
    // most sets one.
    draw: () => null,
  }))
  const groups = rankGroups(
    [
      { heading: 'Go to', rows },
      { heading: 'People', rows, most: 50 },
    ],
    '',
  )
  expect(groups.map(({ rows }) => rows.length)).toEqual([80, 50])
})

// The second case shows that each typed word may begin a different name. The third pins with an
// escape which of two spellings of a Bengali letter is typed, and both sides are brought to one
// form before they are compared.
test.each([
  ['expense', ['Record money out', 'Found']],
  ['cost exp', ['Record money out', 'Found']],
  ['ব্য\u09df', ['Record money out', 'Found']],
  // only strewn over it
  ['rent', ['Found']],
])('what goes by “%s” comes before the papers that mention it', (typed, ids) => {
  const draw = () => null
  const found = { heading: 'Documents', rows: [{ id: 'Found', match: FOUND, draw }] }
  // The words score 0.96 when each typed word begins one of them, just above the 0.95 of the found
  // paper. The letters of rent do occur here in order, but so far apart that the score stays under
  // LEAST.
  const row = { id: 'Record money out', match: 'Record money out', words: 'expense cost ব্যয়', draw }
  const groups = rankGroups([found, { heading: 'Do', rows: [row] }], typed)
  expect(groups.flatMap(({ rows }) => rows.map(({ id }) => id))).toEqual(ids)
})
