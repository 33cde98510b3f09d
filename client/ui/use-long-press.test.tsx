/*
 * Plays a hold that starts on one button and ends over another, with fake time.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { useLongPress } from './use-long-press'

afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

const Tab = ({ onHold }: { onHold(): void }) => <button type="button" {...useLongPress(onHold)} />

test('a long press opens something, and presses nothing of what opened under the finger', () => {
  vi.useFakeTimers()
  const open = vi.fn()
  const press = vi.fn()
  render(
    <>
      <Tab onHold={open} />
      <button type="button" onClick={press}>
        Save
      </button>
    </>,
  )
  const [tab, save] = screen.getAllByRole('button') as [HTMLElement, HTMLElement]
  fireEvent.pointerDown(tab)
  // 450 ms is the hook's default, so the hold fires just here.
  vi.advanceTimersByTime(450)
  fireEvent.pointerUp(save)
  // This click belongs to the hold and is stopped at the document in the capture phase, before it
  // gets to `press`.
  fireEvent.click(save)
  expect([open, press].map(({ mock }) => mock.calls.length)).toEqual([1, 0])
  // The swallowing ended with the one click it caught, so a fresh press counts.
  fireEvent.pointerDown(save)
  fireEvent.click(save)
  expect(press).toHaveBeenCalledTimes(1)
})
