/*
 * Runs the conversation hook against a fake service and checks which messages it ends up with. The
 * first cases look at the page it opens on. The others open a room of stored messages, change what
 * the service holds, and raise `hello` with `missed` set, which makes the hook read again what it
 * shows and what it missed.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { raise } from '../../core/app-events'
import { fakeService } from '../../core/testing'
import { useChat } from '../data/chat-store'
import { bootOf, conversation, messageFrom } from '../testing'
import { useConversation } from './use-conversation'

const LAST = 200
/**
 * Fifty messages with ids that count up from `first`.
 */
const pageFrom = (first: number, newer: boolean) => ({
  messages: Array.from({ length: 50 }, (_, at) =>
    messageFrom('Rafi', { id: first + at, clientId: `c${first + at}` }),
  ),
  ...{ older: true, newer },
})

// The last number is the id that has to come first. The newest page holds 151 to 200, so it will
// do if 190 was the last one known. If that was 80, there are 120 unread, and the page around 80
// begins at 80 - 25 = 55.
test.each([
  ['few are new', 190, 151],
  ['more are new than a page holds', 80, 55],
  ['nothing is new', undefined, 151],
])('a conversation opens with the first new message: %s', async (_, newAfter, first) => {
  const service = fakeService(({ args: [, where] }) => {
    const { around } = where as { around?: number }
    return { ok: true, data: around ? pageFrom(around - 25, true) : pageFrom(LAST - 49, false) }
  })
  const unread = newAfter ? LAST - newAfter : 0
  // Each case gets an id of its own, so that no page cached by an earlier one is shown.
  const channel = conversation(`room${newAfter}`, { lastId: LAST, unread })
  const asked = { channel, boot: bootOf([channel]), newAfter, onArrived() {} }
  const { result } = renderHook(() => useConversation(asked))
  await waitFor(() => expect(result.current.messages?.[0]?.id).toBe(first))
  // The right page is asked for straight away, not after a look at the newest one.
  expect(service.sent).toHaveLength(1)
})

/** A conversation on screen, of which the service holds so many messages. */
async function openRoom(id: string, count: number) {
  const say = (no: number, fields = {}) =>
    messageFrom('Rafi', { id: no, clientId: `c${no}`, channelId: id, ...fields })
  const stored = Array.from({ length: count }, (_, at) => say(at + 1))
  const channel = conversation(id, { lastId: count })
  const { people, ...start } = bootOf([channel])
  const service = { during: () => {} }
  fakeService(({ fn, args: [, where] }) => {
    if (fn !== 'chat.messages')
      return { ok: true, data: { 'chat.boot': start, 'chat.people': people }[fn] ?? null }
    const { after } = where as { after?: number }
    const later = stored.filter(one => one.id > (after ?? 0))
    // Without `after` these are the newest fifty, as when the room opens; with it, the fifty that
    // come next.
    const messages = after === undefined ? later.slice(-50) : later.slice(0, 50)
    // what happens once the service has put its answer together
    service.during()
    return { ok: true, data: { messages, older: true, newer: after !== undefined && later.length > 50 } }
  })
  const asked = { channel, boot: { ...start, people }, onArrived() {} }
  const { result } = renderHook(() => ({ chat: useChat(), ...useConversation(asked) }))
  await waitFor(() => expect(result.current.messages).toHaveLength(Math.min(count, 50)))
  const comeBack = () => act(() => raise('vkx:live', { t: 'hello', missed: true }))
  return { result, service, stored, say, comeBack }
}

test('what was changed or deleted during a break in the line shows on the messages that are there', async () => {
  const { result, stored, say, comeBack } = await openRoom('changed', 60)
  // Ids are one more than the index. The room shows 11 to 60, so 21 and 60 are both on screen when
  // they change.
  stored[20] = say(21, { body: 'At four', edited: true })
  stored[59] = say(60, { deleted: true, body: '' })
  stored.push(say(61))
  comeBack()
  await waitFor(() => expect(result.current.messages).toHaveLength(51))
  // From index 10 on: the fifty from 11 to 60 and the new 61.
  expect(result.current.messages).toEqual(stored.slice(10))
})

test('after a long break nothing is left out before what the reader wrote meanwhile', async () => {
  const { result, stored, say, comeBack } = await openRoom('long', 50)
  // Too many for one catch-up, which reads six pages here: one for the fifty on screen and five
  // more, up to 300. The reader's own 451 arrives live during this and must not stand right behind
  // 300.
  for (let no = 51; no <= 450; no++) stored.push(say(no))
  const own = say(451, { authorId: 'me' })
  stored.push(own)
  comeBack()
  act(() => raise('vkx:live', { t: 'chat.message', channelId: 'long', message: own }))
  await waitFor(() => expect(result.current.isDetached).toBe(true))
  // Each round reads one more page, until the list reaches the newest message.
  while (result.current.isDetached) await act(async () => result.current.loadNewer())
  expect(result.current.messages?.map(({ id }) => id)).toEqual(stored.map(({ id }) => id))
})

test('what is changed while messages are read again stays changed', async () => {
  const { result, service, stored, say, comeBack } = await openRoom('meanwhile', 3)
  stored.push(say(4))
  // The answer already holds the old text of message 2 when this event comes, so the page that
  // arrives later must not undo the edit.
  service.during = () =>
    raise('vkx:live', {
      t: 'chat.update',
      channelId: 'meanwhile',
      message: say(2, { body: 'At five', edited: true }),
    })
  comeBack()
  await waitFor(() => expect(result.current.messages).toHaveLength(4))
  expect(result.current.messages?.[1]?.body).toBe('At five')
})
