/*
 * Runs useInsights against a fake service through a load that succeeds, a change of dates that
 * fails, and then a change of months.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { rangeFromPreset } from '../core/date-ranges'
import { fakeService } from '../core/testing'
import { useInsights } from './use-insights'

test('figures of another period are never taken for those of which only the days of attendance lack', async () => {
  const service = fakeService(() => ({ ok: true, data: {} }))
  const { result } = renderHook(useInsights)
  await waitFor(() => expect(result.current.insights).toBeDefined())

  // Requests fail from here on, so the first answer stays and differs from the choice.
  service.reply = () => ({ ok: false, code: 'error', error: 'It takes too long.' })
  act(() => result.current.setDates(rangeFromPreset('month')))
  await waitFor(() => expect(result.current.lacksDates).toBe(true))

  // Now the months differ too, which makes lacksDates false although the dates still don't match.
  act(() => result.current.setMonths(3))
  expect(result.current).toMatchObject({ isStale: true, lacksDates: false })
})
