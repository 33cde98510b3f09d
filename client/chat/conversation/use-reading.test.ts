/*
 * Checks when the reading hook lets a conversation count as read and when it tells the service.
 * One test mounts it beside the chat store and watches the unread count; the other uses a fake
 * clock and looks at the `chat.read` calls that were sent.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { raise } from '../../core/app-events'
import { fakeService } from '../../core/testing'
import { useChat } from '../data/chat-store'
import { bootOf, conversation, messageFrom } from '../testing'
import { useReading } from './use-reading'

test('what comes while somebody reads further up waits for them', async () => {
  const channel = conversation('general')
  const { people, ...start } = bootOf([channel])
  fakeService(({ fn }) => ({ ok: true, data: { 'chat.boot': start, 'chat.people': people }[fn] ?? null }))
  const { result } = renderHook(() => ({
    unread: useChat().boot?.channels[0]?.unread,
    ...useReading(channel, { isAway: false }),
  }))
  await waitFor(() => expect(result.current.unread).toBe(0))
  const comes = (id: number) =>
    act(() =>
      raise('vkx:live', {
        t: 'chat.message',
        channelId: 'general',
        message: messageFrom('Rafi', { id, clientId: `c${id}` }),
      }),
    )
  comes(1)
  expect(result.current.unread).toBe(0)
  // The reader is no longer at the newest messages, so the next one stays unread.
  result.current.look(false)
  comes(2)
  expect(result.current.unread).toBe(1)
})

test('readers of a large conversation tell what they read together, and before their page closes', async () => {
  vi.useFakeTimers()
  const { sent } = fakeService()
  // The arguments of the `chat.read` calls alone, in the order they were sent.
  const told = () => sent.flatMap(({ fn, args }) => (fn === 'chat.read' ? [args] : []))
  const read = (members: number, id: string) => {
    const channel = conversation(id, { members, unread: 4 })
    return renderHook(() => useReading(channel, { isAway: false })).result.current.markRead
  }
  // With two members the call goes out without a wait. With 500, three marks in a row become one
  // call after the delay, carrying the last id.
  read(2, 'small')(1)
  const markRead = read(500, 'general')
  for (const message of [1, 2, 3]) markRead(message)
  await vi.advanceTimersByTimeAsync(0)
  expect(told()).toEqual([['small', 1]])
  await vi.advanceTimersByTimeAsync(3000)
  expect(told().slice(1)).toEqual([['general', 3]])
  markRead(4)
  // Message 4 is still waiting for its delay; hiding the page sends it without the clock moving
  // on.
  dispatchEvent(new Event('pagehide'))
  await vi.advanceTimersByTimeAsync(0)
  expect(told().slice(2)).toEqual([['general', 4]])
  vi.useRealTimers()
})
