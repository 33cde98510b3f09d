/*
 * Reads the label's text turn by turn on fake timers, to see its phrases rotate and start over.
 */
import { act, render } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { VexoPhaseLabel } from './vexo-phase-label'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('phrases take turns, and begin anew with another phase or module', () => {
  const { container, rerender } = render(<VexoPhaseLabel phase="read" module="payroll" />)
  // Reads before it moves the clock, so the first call gives the phrase shown at mount. 2600 ms is
  // one full turn.
  const next = () => {
    const words = container.textContent
    act(() => void vi.advanceTimersByTime(2600))
    return words
  }
  const round = [next(), next(), next(), next(), next()]
  expect(round).toEqual([
    'Reading Salary…',
    'Gathering the facts…',
    'Looking at Salary…',
    'Checking Salary…',
    'Reading Salary…',
  ])

  // Five turns have passed, which would show the second of four phrases; the new module remounts
  // the label, so it starts with the first.
  rerender(<VexoPhaseLabel phase="read" module="unheard of" />)
  expect([next(), next()]).toEqual(['Reading VexoKX…', 'Gathering the facts…'])
  rerender(<VexoPhaseLabel phase="read" module="unheard of" label="Reading 3 letters" />)
  expect([next(), next()]).toEqual(['Reading 3 letters…', 'Reading 3 letters…'])
})
