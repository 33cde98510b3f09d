/*
 * Drives useFollowed with fake timers, one second for each reading, and counts the calls of `read`
 * to tell when the polling ended.
 */
import { act, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RpcError } from './rpc'
import { useFollowed } from './use-followed'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const second = () => act(() => vi.advanceTimersByTimeAsync(1000))

test('a long job is followed over a lost answer until it is over, and no longer than it may be read', async () => {
  const read = vi.fn<() => Promise<{ saved: number; coming?: object }>>()
  const follow = () => renderHook(() => useFollowed({ saved: 0, coming: {} }, read)).result
  const followed = follow()
  read.mockRejectedValueOnce(new RpcError('network', 'No connection', true))
  await second()
  // A failure that counts as unanswered touches neither state nor refusal, so the interval runs on
  // to the next reading.
  expect(followed.current).toMatchObject({ state: { coming: {} }, refusal: '' })
  read.mockResolvedValueOnce({ saved: 9 })
  for (let count = 0; count < 3; count++) await second()
  expect(followed.current.state).toEqual({ saved: 9 })
  // One lost answer and one that came: without `coming` the interval is cleared, so the last two
  // seconds read nothing.
  expect(read).toHaveBeenCalledTimes(2)

  const refused = follow()
  read.mockRejectedValue(new RpcError('forbidden', 'Not yours'))
  for (let count = 0; count < 3; count++) await second()
  expect(refused.current.refusal).toBe('Not yours')
  // The count goes on from the two above: a single refusal ends the polling.
  expect(read).toHaveBeenCalledTimes(3)
})
