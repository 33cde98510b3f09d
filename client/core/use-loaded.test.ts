/*
 * Pins down which answer useLoaded shows when loads overlap, fail or follow a change elsewhere.
 * Where the order of answers matters, `load` hands out the resolvers of its promises and the test
 * settles them itself. Nothing here clears the session cache between tests, so each test keeps its
 * answers under names that no other uses.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { announceChange } from './changed-areas'
import { sessionCacheSet } from './session-cache'
import { useLoaded } from './use-loaded'

test('a screen shows what was seen under its name, then what it loaded', async () => {
  sessionCacheSet('home.a', 'old a')
  const load = vi.fn(async (name: string) => `new ${name}`)
  const { result, rerender } = renderHook(({ name }) => useLoaded(() => load(name), [], { seenAs: name }), {
    initialProps: { name: 'home.a' },
  })
  expect(result.current.data).toBe('old a')
  await waitFor(() => expect(result.current.data).toBe('new home.a'))

  rerender({ name: 'home.b' })
  // Nothing is kept for home.b yet, so the answer of home.a stands until the new load ends.
  expect(result.current.data).toBe('new home.a')
  await waitFor(() => expect(result.current.data).toBe('new home.b'))

  load.mockRejectedValue(new Error('No connection.'))
  rerender({ name: 'home.a' })
  // The first load kept this answer, so it shows at once. It answers the same question as the load
  // that fails next, which is why it outlasts the failure.
  expect(result.current.data).toBe('new home.a')
  await waitFor(() => expect(result.current.error).toBe('No connection.'))
  expect(result.current.data).toBe('new home.a')
})

test.each([
  ['what it is seen as', (day: string) => useLoaded(() => readDay(day), [], { seenAs: `day ${day}` })],
  ['what it depends on', (day: string) => useLoaded(() => readDay(day), [day])],
])('where the next day doesn’t come, the one before it isn’t taken for it: told by %s', async (_, useDay) => {
  const { result, rerender } = renderHook(({ day }) => useDay(day), { initialProps: { day: 'today' } })
  await waitFor(() => expect(result.current.data).toBe('today: 9 came'))
  isOffline = true
  await act(() => result.current.reload())
  expect(result.current).toMatchObject({ data: 'today: 9 came', error: 'No connection.' })

  rerender({ day: 'yesterday' })
  // The data still answers for today while the failed load asked for yesterday, so it is dropped
  // and the error stands alone.
  await waitFor(() => expect(result.current.data).toBeUndefined())
  expect(result.current.error).toBe('No connection.')
  // The second row of the table starts with the same variable, and its first load needs it false.
  isOffline = false
  await act(() => result.current.reload())
  expect(result.current).toMatchObject({ data: 'yesterday: 9 came', error: undefined })
})

let isOffline = false
async function readDay(day: string) {
  if (isOffline) throw new Error('No connection.')
  return `${day}: 9 came`
}

test('what a screen changed itself is what the next one begins with', async () => {
  const options = { seenAs: 'home.c', persist: true }
  const first = renderHook(() => useLoaded(async () => 5, [], options))
  await waitFor(() => expect(first.result.current.data).toBe(5))
  act(() => first.result.current.setData(6))
  first.unmount()
  // This load never settles, so the 6 can only come from the cache, where setData put it over the
  // loaded 5.
  const next = renderHook(() => useLoaded(() => new Promise<number>(() => {}), [], options))
  expect(next.result.current.data).toBe(6)
})

test('what changed elsewhere is read again, but not under the hands of somebody who fills it in', async () => {
  let balance = 5
  const load = async () => balance
  const shown = renderHook(() => useLoaded(load)).result
  const filledIn = renderHook(() => useLoaded(load, [], { live: false })).result
  await waitFor(() => expect([shown.current.data, filledIn.current.data]).toEqual([5, 5]))

  balance = 4
  await act(async () => void announceChange(['time']))
  // The change is announced to both, but with `live: false` no refresh is registered, so that one
  // keeps its 5.
  expect([shown.current.data, filledIn.current.data]).toEqual([4, 5])
})

test('changes that come faster than answers keep no screen from showing, nor the service busy', async () => {
  const answers: ((text: string) => void)[] = []
  const load = () => new Promise<string>(resolve => answers.push(resolve))
  const { result } = renderHook(() => useLoaded(load))
  for (const _ of [1, 2, 3]) await act(async () => void announceChange(['time']))
  // The first load is still under way, so the three changes merely mark it as outdated.
  expect(answers).toHaveLength(1)

  await act(async () => answers[0]?.('before the changes'))
  expect(result.current.data).toBe('before the changes')
  // Once the outdated load ends it is followed by one more, which makes up for all three changes
  // together.
  expect(answers).toHaveLength(2)
  await act(async () => answers[1]?.('after them'))
  expect(result.current.data).toBe('after them')
  // Nothing changed during the second load, so no third follows.
  expect(answers).toHaveLength(2)
})

test('only the answer to the last question counts, however late the others come', async () => {
  const answers = new Map<number, (text: string) => void>()
  const load = (year: number) => new Promise<string>(resolve => answers.set(year, resolve))
  const { result, rerender } = renderHook(({ year }) => useLoaded(() => load(year), [year]), {
    initialProps: { year: 2025 },
  })
  rerender({ year: 2026 })
  await act(async () => answers.get(2026)?.('this year'))
  // By now the load for 2026 is the newest, so this late answer is not put into the state.
  await act(async () => answers.get(2025)?.('last year'))
  expect(result.current.data).toBe('this year')
})
