/*
 * Checks that useReportChoice shows the running year while the books have no full one, and the
 * last year afterwards.
 */
import { renderHook, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { fakeService } from '../../core/testing'
import { useReportChoice } from './report-choice'

afterEach(() => void vi.useRealTimers())

test('the statements are of the running year until the books hold a full one, however old the company is', async () => {
  // Only Date is faked, so the timers waitFor relies on keep running.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-24T06:00Z') })
  const dates = { first_from: '2016-02-14', first_to: '2016-06-30', fy_start: 7, books_from: '2026-07-01' }
  fakeService(() => ({ ok: true, data: { on: true, state: 'final', ...dates } }))
  const { result, rerender } = renderHook(() => useReportChoice('fs'))
  await waitFor(() => expect(result.current.choice.year).toBe('running'))

  // Books from July 2026 now have a full July-to-June year behind them.
  vi.setSystemTime(new Date('2027-07-01T06:00Z'))
  rerender()
  expect(result.current.choice.year).toBe('last')
})
