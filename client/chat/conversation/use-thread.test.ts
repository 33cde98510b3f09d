/*
 * Mounts a thread beside the chat store over a faked service, changes what that service holds,
 * then raises a `hello` with `missed`. The store turns that into a `resync`, on which the thread
 * reads itself anew.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { raise } from '../../core/app-events'
import { fakeService } from '../../core/testing'
import { useChat } from '../data/chat-store'
import { bootOf, conversation, messageFrom } from '../testing'
import { useThread } from './use-thread'

test('after a break in the line a thread shows what others did, and keeps what the reader did', async () => {
  const channel = conversation('general')
  const { people, ...start } = bootOf([channel])
  const reply = (id: number, fields = {}) =>
    messageFrom('Rafi', { id, clientId: `c${id}`, parentId: 1, ...fields })
  const stored = { root: messageFrom('Rafi', { id: 1 }), replies: [reply(2), reply(3)] }
  fakeService(({ fn }) => ({
    ok: true,
    data:
      { 'chat.boot': start, 'chat.people': people, 'chat.thread': stored, 'chat.messages': {} }[fn] ?? null,
  }))
  const onClose = vi.fn()
  const asked = { root: 1, channel, me: start.me, onClose }
  const { result } = renderHook(() => ({ chat: useChat(), ...useThread(asked) }))
  await waitFor(() => expect(result.current.replies).toHaveLength(2))

  // deleted here, and not yet on the service, as it can be undone
  act(() =>
    result.current.setReplies(list => list.map(one => (one.id === 3 ? { ...one, deleted: true } : one))),
  )
  // The service still holds reply 3 undeleted, so the next reading disagrees with what the reader
  // did here.
  stored.replies = [reply(2, { body: 'At four' }), reply(3), reply(4)]
  const comeBack = () => act(() => raise('vkx:live', { t: 'hello', missed: true }))
  comeBack()
  await waitFor(() => expect(result.current.replies).toHaveLength(3))
  // Others' edit of 2 and their new 4 come in, while 3 keeps the deletion that only this screen
  // knows of.
  expect(result.current.replies).toMatchObject([{ body: 'At four' }, { deleted: true }, { deleted: false }])
  expect(onClose).not.toHaveBeenCalled()

  // The first message was shown undeleted before, so reading it back as deleted closes the thread.
  stored.root = messageFrom('Rafi', { id: 1, deleted: true })
  comeBack()
  await waitFor(() => expect(onClose).toHaveBeenCalled())
})
