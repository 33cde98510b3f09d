/*
 * Runs the presence hook against a fake service under fake timers, so that what it sends and what
 * it shows can be followed step by step. `reports` picks the `presence.get` calls out of the
 * service's log. One long test walks a single hook through opening, live news, typing and leaving;
 * its later checks slice off the reports already seen, so the order of its steps matters.
 */
import { act, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { handleLiveEvent } from './live'
import { presenceText, typingText, usePresence } from './presence'
import { fakeService } from './testing'

const rahim = { id: 'p2', name: 'Md. Rahim Uddin' }
const salma = { id: 'p3', name: 'Salma Akter', typing: true }
let service: ReturnType<typeof fakeService>
const reports = () => service.sent.filter(({ fn }) => fn === 'presence.get').map(({ args }) => args)

beforeEach(() => {
  vi.useFakeTimers()
  service = fakeService(() => ({ ok: true, data: { people: [rahim] } }))
})
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('reports the page, keeps the list current, and leaves', async () => {
  const { result, rerender, unmount } = renderHook(usePresence, { initialProps: 'lead:1' })
  await act(() => vi.advanceTimersByTimeAsync(20_000))
  // One report on opening, one when the 20 s interval first fires.
  expect(reports()).toEqual([
    ['lead:1', {}],
    ['lead:1', {}],
  ])
  expect(result.current.people).toEqual([rahim])

  act(() => handleLiveEvent({ t: 'presence', key: 'lead:2', people: [] }))
  expect(result.current.people).toEqual([rahim])
  act(() => handleLiveEvent({ t: 'presence', key: 'lead:1', people: [rahim, salma] }))
  expect(result.current.people).toEqual([rahim, salma])

  result.current.typing()
  result.current.typing()
  await act(() => vi.advanceTimersByTimeAsync(0))
  // The second call comes within 3 s of the first, so it sends nothing.
  expect(reports().slice(2)).toEqual([['lead:1', { typing: true }]])

  rerender('')
  expect(result.current.people).toEqual([])
  unmount()
  await vi.advanceTimersByTimeAsync(20_000)
  // The change to an empty key sent this; without a key, unmounting and another 20 s add nothing.
  expect(reports().slice(3)).toEqual([['lead:1', { leave: true }]])
})

test('names who is here and who is typing', () => {
  expect(presenceText([])).toBe('')
  expect(presenceText([rahim])).toBe('Rahim is here too')
  // "Md." is dropped before a further name, but kept where it is the whole name.
  expect(presenceText([rahim, salma, { id: 'p4', name: 'Md.' }])).toBe('Rahim, Salma and Md. are here too')
  expect(typingText([rahim, salma])).toBe('Salma is typing…')
})
