/*
 * Drives the chat store as the app does, with live events on the window and a faked service behind
 * it, and looks at the counts that `useChat` then shows. Most of it is about timing:
 * `service.during` lets an event arrive after an answer was put together but before the store has
 * it.
 */
import { act } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { LiveEvent } from '../../../model/live-events'
import { fakeService } from '../../core/testing'
import { bootOf, conversation, messageFrom } from '../testing'

vi.mock('../../core/notify-sound', () => ({ playDing() {} }))

// The store keeps its state in module variables and its last boot in the session, so both are
// emptied and each test imports it anew.
beforeEach(() => {
  sessionStorage.clear()
  vi.resetModules()
})

const hear = (detail: LiveEvent) => dispatchEvent(new CustomEvent('vkx:live', { detail }))
const say = (id: number) =>
  hear({ t: 'chat.message', channelId: 'general', message: messageFrom('rafi', { id, clientId: `c${id}` }) })

/** The store with a service that knows so many messages of Rafi's, none of them read. */
async function openStore(known: number) {
  const service = { known, activity: 0, during: () => {} }
  fakeService(({ fn }) => {
    // Taken before `during` runs, so that what `during` changes is missing from this answer and
    // shows only in the next.
    const { known, activity } = service
    // said after the service has put its answer together
    service.during()
    if (fn === 'chat.people') return { ok: true, data: [] }
    if (fn === 'chat.boot')
      return {
        ok: true,
        data: { ...bootOf([conversation('general', { lastId: known, unread: known })]), activity },
      }
    const messages = Array.from({ length: known }, (_, at) =>
      messageFrom('rafi', { id: at + 1, clientId: '' }),
    )
    return { ok: true, data: { messages, older: false, newer: false } }
  })
  const store = await import('./chat-store')
  const { renderHook } = await import('@testing-library/react')
  const { result } = renderHook(() => store.useChat())
  const untilUnread = (count: number) =>
    vi.waitFor(() => expect(result.current.boot?.channels[0]?.unread).toBe(count))
  await untilUnread(known)
  return { store, service, untilUnread }
}

test('a message is counted once, whether it is heard before, while or after the conversations are read', async () => {
  const { store, service, untilUnread } = await openStore(2)
  // Message 2 isn't above the `lastId` of 2 and is among the unread already; 3 is above it and
  // makes them 3.
  say(2)
  say(3)
  await untilUnread(3)
  service.known = 3
  service.during = () => {
    // Put back first, as any later call to the service would otherwise say it again.
    service.during = () => {}
    service.known = 4
    say(4)
  }
  await store.reloadChat()
  // The answer knows 3 messages, and the fourth is added from those heard meanwhile. Losing it
  // would give 3, counting it twice 5.
  await untilUnread(4)
})

test('a mention in a thread waits in Activity until that thread is open, also beside an open conversation', async () => {
  const { store } = await openStore(2)
  const { renderHook } = await import('@testing-library/react')
  const { result } = renderHook(() => store.useChat())
  store.setActiveChannel('general')
  const nameMe = (id: number) => {
    const mentions = [bootOf([]).me.id]
    const message = messageFrom('rafi', { id, clientId: `c${id}`, parentId: 1, mentions })
    act(() => void hear({ t: 'chat.message', channelId: 'general', message }))
    return result.current.boot
  }
  // Looking at the conversation keeps its own `mentions` at 0, but the thread isn't open, so
  // Activity rises to 1.
  expect(nameMe(3)).toMatchObject({ activity: 1, channels: [{ mentions: 0 }] })
  store.setActiveThread(1)
  expect(nameMe(4)).toMatchObject({ activity: 1 })
})

test('an answer that names nobody waits in Activity at once, unless its thread is open', async () => {
  const { store, service } = await openStore(2)
  const { renderHook } = await import('@testing-library/react')
  const { result } = renderHook(() => store.useChat())
  const answerMe = async (unseen: number) => {
    service.activity = unseen
    hear({ t: 'chat.activity', channelId: 'general', parentId: 1 })
    // A fixed wait, since the second call expects no change that could be waited for.
    await new Promise(done => setTimeout(done, 50))
    return result.current.boot?.activity
  }
  expect(await answerMe(1)).toBe(1)
  store.setActiveThread(1)
  // The service would say 2 by now; it stays 1 because an answer in the open thread starts no
  // reading.
  expect(await answerMe(2)).toBe(1)
})

test('what was read on another device counts no more, also when it is heard while conversations are read', async () => {
  const { store, service, untilUnread } = await openStore(3)
  const hearRead = (unread: number) =>
    hear({ t: 'chat.read', channelId: 'general', upTo: 2, unread, mentions: 0, activity: 0 })
  hearRead(1)
  await untilUnread(1)
  service.during = () => {
    service.during = () => {}
    service.known = 0
    // The answer on its way still says 3 unread. Hearing this while reading asks for one more
    // round, and that one finds 0.
    hearRead(0)
  }
  await store.reloadChat()
  await untilUnread(0)
})

test('what is said while a conversation is read, or before the first stream is open, is there', async () => {
  const { store, service } = await openStore(1)
  service.during = () => say(2)
  const { messages } = await store.loadMessages('general')
  expect(messages.map(({ id }) => id)).toEqual([1, 2])

  const heard: string[] = []
  store.onChatEvent(({ t }) => heard.push(t))
  // The first `hello` counts as a gap because no stream was open before it, the second brings
  // nothing, and the third says itself that something was missed: two `resync` in all.
  for (const missed of [undefined, undefined, true] as const) hear({ t: 'hello', ...(missed && { missed }) })
  expect(heard).toEqual(['resync', 'resync'])
})

test('what its reader opens first is read before they do: what waits for them, then the latest', async () => {
  // Only `setTimeout` is faked, as the reading ahead is spread over timers, the last of them after
  // 2.4 seconds.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const channels = [
    conversation('old', { lastId: 3 }),
    conversation('new', { lastId: 9 }),
    conversation('waiting', { lastId: 2, unread: 1 }),
    conversation('empty'),
    conversation('not-in-it', { lastId: 10, member: false }),
    conversation('later', { lastId: 5 }),
    conversation('oldest', { lastId: 1 }),
  ]
  const read: unknown[] = []
  fakeService(({ fn, args }) => {
    if (fn === 'chat.messages') read.push(args[0])
    return { ok: true, data: { 'chat.boot': bootOf(channels), 'chat.people': [] }[fn] ?? { messages: [] } }
  })
  const { reloadChat } = await import('./chat-store')
  await reloadChat()
  await vi.advanceTimersByTimeAsync(10_000)
  // Only the first load reads ahead, so this one must add nothing to `read`.
  await reloadChat()
  await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  // `waiting` leads despite its low `lastId`, the rest follow by `lastId` from 9 down to 3, and
  // `oldest` falls outside the four. `empty` has no message and `not-in-it` no membership.
  expect(read).toEqual(['waiting', 'new', 'later', 'old'])
})
