/*
 * Checks how long a celebration shows, and that title and sound are handled apart. The host is
 * rendered anew for each test, and time moves only through `pass`.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { celebrate, setSoundOn } from '../core/celebrate'
import { CelebrationHost } from './celebration-host'

// The card's text is then just its title and sub.
vi.mock('./page-preview', () => ({ PagePreview: () => null }))

/**
 * Stands in for the browser's audio; its calls show whether a sound was started.
 */
const AudioContext = vi.fn()
const card = () => screen.queryByRole('button')?.textContent
const pass = (ms: number) => act(() => vi.advanceTimersByTime(ms))

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('AudioContext', AudioContext)
  AudioContext.mockClear()
  render(<CelebrationHost />)
})
afterEach(() => {
  cleanup()
  // The setting lives outside the host and would carry over to the next test.
  setSoundOn(true)
  vi.useRealTimers()
})

test('the newest thing finished shows for 3.4 seconds', () => {
  act(() => celebrate({ title: 'Payroll is done', sub: '42 people are paid' }))
  pass(1000)
  act(() => celebrate({ title: 'VAT return filed' }))
  // The first card would have ended 2400 ms after the second came, so this also shows that the
  // timer began anew.
  pass(3399)
  expect(card()).toBe('VAT return filed')
  expect(AudioContext).toHaveBeenCalledTimes(2)
  pass(1)
  expect(card()).toBeUndefined()
})

test('without a title nothing shows; without sound it shows all the same', () => {
  act(() => celebrate({ title: '' }))
  expect(card()).toBeUndefined()
  setSoundOn(false)
  act(() => celebrate({ title: 'Done' }))
  expect(card()).toBe('Done')
  expect(AudioContext).not.toHaveBeenCalled()
})
