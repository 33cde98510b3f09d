/*
 * Tests the preview card against fake time and a picture whose loading the test controls. Each
 * test sends the pointer into the row, lets time pass and looks for the title, which is in the
 * document only while the card is shown.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { NavPreviewCard } from './nav-preview-card'

/**
 * Settles the decode asked for last, so a test decides when the picture is ready.
 */
let arrives: () => void

beforeEach(() => {
  vi.useFakeTimers()
  // Without a match the preloading never starts, so the decode under test is the one the hovered
  // row asked for.
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      unobserve() {}
      disconnect() {}
    },
  )
  HTMLImageElement.prototype.decode = () => new Promise(resolve => (arrives = resolve))
  render(
    <NavPreviewCard id="p-dir" title="Directory">
      <button type="button">Go</button>
    </NavPreviewCard>,
  )
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const row = () => screen.getByText('Go')
/**
 * The async variant also lets promises settle, which is why even a rest of 0 ms is useful after
 * the picture arrives.
 */
const rest = (time: number) => act(() => vi.advanceTimersByTimeAsync(time))
const enter = (pointerType = 'mouse') => fireEvent.pointerEnter(row(), { pointerType })
const card = () => screen.queryByText('Directory')

test('a mouse that rests for two seconds sees the page once its picture is there', async () => {
  enter()
  await rest(1_999)
  expect(card()).toBeNull()
  await rest(1)
  expect(card()).toBeNull()
  arrives()
  await rest(0)
  expect(card()).not.toBeNull()
  fireEvent.pointerLeave(row(), { pointerType: 'mouse' })
  expect(card()).toBeNull()
})

test('a picture that never comes is not waited for longer than 900 ms', async () => {
  enter()
  // 2,000 ms of rest and 900 ms of waiting for the picture.
  await rest(2_900)
  expect(card()).not.toBeNull()
})

test.each([
  [
    'a mouse that left while the picture loaded',
    () => fireEvent.pointerLeave(row(), { pointerType: 'mouse' }),
  ],
  ['a press', () => fireEvent.pointerDown(row())],
])('%s sees nothing', async (_name, end) => {
  enter()
  await rest(2_000)
  end()
  arrives()
  await rest(3_000)
  expect(card()).toBeNull()
})

test('a finger sees nothing', async () => {
  enter('touch')
  await rest(4_000)
  expect(card()).toBeNull()
})

test('the page that is open has no preview', async () => {
  row().setAttribute('aria-current', 'page')
  enter()
  await rest(4_000)
  expect(card()).toBeNull()
})
