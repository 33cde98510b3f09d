/*
 * Tests the picker without a map through what it renders, on a fake clock and with a faked
 * service. `type` and `pass` drive the pause after typing to the millisecond, and `offered` reads
 * the list of results. The read cache is emptied before each test, so replies don't carry over.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { PlaceResult } from '../../../model/time/places'
import { clearReadCache } from '../../core/read-cache'
import { fakeService, type Reply } from '../../core/testing'
import { PlacePickerSearch } from './place-picker-search'

/**
 * The latitude has eight decimals so that rounding shows: it is reported as 23.793712 and
 * displayed as 23.79371.
 */
const BANANI: PlaceResult = { label: 'Banani', sub: 'Dhaka', lat: 23.79371234, lng: 90.4066 }
const found = (...results: PlaceResult[]): Reply => ({ ok: true, data: { results } })
/**
 * The async form lets promises settle between timers, and `act` has React render before the next
 * check.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
const type = (value: string) => fireEvent.change(screen.getByRole('searchbox'), { target: { value } })
const offered = () => screen.queryAllByRole('listitem').map(({ textContent }) => textContent)

beforeEach(() => {
  clearReadCache()
  vi.useFakeTimers()
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a search waits for the typing to pause, and a chosen place ends it', async () => {
  const service = fakeService(() => found(BANANI))
  const onChange = vi.fn()
  render(<PlacePickerSearch start={null} onChange={onChange} />)
  type('ba')
  await pass(1000)
  // Each text comes 1 ms before the pause of the last one is over, so the timer starts again each
  // time.
  for (const text of ['ban', 'bana', 'banan']) {
    type(text)
    await pass(449)
  }
  expect(service.sent).toEqual([])
  await pass(1)
  // Only the last text is sent. The null says that no position is known to look near.
  expect(service.sent.map(({ args }) => args)).toEqual([['banan', null]])

  fireEvent.click(screen.getByRole('button', { name: /Banani/ }))
  await pass(1000)
  expect(onChange.mock.calls).toEqual([[{ lat: 23.793712, lng: 90.4066 }]])
  // The chosen label fills the box but isn't searched for, so the count stays at one.
  expect([offered(), service.sent.length]).toEqual([[], 1])
  expect(screen.getByText(/Banani · 23.79371, 90.40660/)).toBeTruthy()
})

test('a text too short, or a search that fails or finds nothing, leaves nothing to choose', async () => {
  const replies: Record<string, Reply> = {
    gulshan: { ok: false, code: 'busy', error: '' },
    atlantis: found(),
  }
  // A text without an entry in `replies` finds Banani.
  fakeService(({ args }) => replies[String(args[0])] ?? found(BANANI))
  render(<PlacePickerSearch start={BANANI} onChange={() => {}} />)
  expect(screen.getByText(/Your saved place/)).toBeTruthy()
  // A good search comes first each time, so the bad text has to clear a list that is really there.
  for (const bad of ['ba', 'gulshan', 'atlantis']) {
    type('banani')
    await pass(450)
    // `textContent` joins label and sub without a space.
    expect(offered()).toEqual(['BananiDhaka'])
    type(bad)
    await pass(450)
    expect(offered()).toEqual([])
    // Only a search that was answered with no results says so; a short text and a failed search
    // stay silent.
    expect(Boolean(screen.queryByText(/^Nothing found/))).toBe(bad === 'atlantis')
  }
})

test('where the person is counts as chosen, with how exact it is', async () => {
  const coords = { latitude: 23.7, longitude: 90.4, accuracy: 7.6 }
  vi.stubGlobal('navigator', {
    userAgent: '',
    geolocation: {
      clearWatch() {},
      // Answers after 1 ms on the fake clock, which the 2 ms below get past.
      watchPosition: (read: (at: unknown) => void) => void setTimeout(read, 1, { coords }),
    },
  })
  const onChange = vi.fn()
  render(<PlacePickerSearch start={null} onChange={onChange} autoLocate />)
  await pass(2)
  // An accuracy of 7.6 is rounded to 8.
  expect(screen.getByText(/Where you are now \(±8 m\)/)).toBeTruthy()
  expect(onChange).toHaveBeenCalledWith({ lat: 23.7, lng: 90.4 })
})
