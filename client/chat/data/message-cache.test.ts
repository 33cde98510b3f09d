/*
 * Pins down three promises of messageCache: simultaneous loads share one request, the 41st channel
 * pushes out the one stored longest ago, and an answer that comes after a change of identity isn't
 * kept.
 */
import { expect, test, vi } from 'vitest'
import { setToken } from '../../core/identity'
import { messageCache } from './message-cache'

test('the newest messages of 40 channels are kept, and asked for once', async () => {
  const fetchNewest = vi.fn(async (channel: string) => `messages of ${channel}`)
  const { cachedMessages, loadMessages, prefetchMessages, storeMessages } = messageCache(fetchNewest)
  await Promise.all([loadMessages('c0'), loadMessages('c0')])
  prefetchMessages('c0')
  expect(fetchNewest).toHaveBeenCalledTimes(1)

  for (let number = 1; number < 40; number++) storeMessages(`c${number}`, 'older')
  // Storing c0 again moves it behind c39, so c40 makes 41 and c1 is the one to go.
  storeMessages('c0', 'newer')
  storeMessages('c40', 'older')
  expect(['c0', 'c1', 'c2'].map(cachedMessages)).toEqual(['newer', undefined, 'older'])

  fetchNewest.mockRejectedValue(new Error('no connection'))
  await expect(loadMessages('c0')).rejects.toThrow('no connection')
  // With a limit of 0 every age is old enough to ask again.
  prefetchMessages('c0', 0)
  expect(cachedMessages('c0')).toBe('newer')
})

test('what was asked for one person never reaches the next', async () => {
  setToken('ayesha')
  let answer = (_page: string) => {}
  const { cachedMessages, loadMessages } = messageCache(
    () =>
      new Promise<string>(resolve => {
        answer = resolve
      }),
  )
  const load = loadMessages('c1')
  // Changes the identity while the request is open, which empties the loads.
  setToken('karim')
  answer("ayesha's")
  await load
  expect(cachedMessages('c1')).toBeUndefined()
})
