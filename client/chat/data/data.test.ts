import { beforeEach, expect, test, vi } from 'vitest'
import type { ChatMessage } from '../../../model/chat/chat'
import { fakeService } from '../../core/testing'
import { continuesGroup, mergeMessage, refreshCards } from './merge-message'

beforeEach(() => {
  sessionStorage.clear()
  vi.resetModules()
})

test('what was typed is stored before the page goes, and belongs to whoever typed it', async () => {
  const before = await import('./drafts')
  before.writeDraft('chat:1', { text: ' ', mentions: {} })
  expect(sessionStorage).toHaveLength(0)
  dispatchEvent(new Event('pagehide'))
  vi.resetModules()
  const { readDraft, writeDraft } = await import('./drafts')
  const identity = await import('../../core/identity')
  expect(readDraft('chat:1').text).toBe(' ')

  identity.setToken('ayesha')
  writeDraft('chat:1', { text: 'My salary', mentions: {} })
  identity.setToken('tanvir')
  dispatchEvent(new Event('pagehide'))
  expect(readDraft('chat:1').text).toBe('')
  expect(JSON.stringify({ ...sessionStorage })).not.toContain('salary')
})

test('after a reload the outbox gives back what never arrived', async () => {
  const { chatOutbox } = await import('./outbox')
  for (const clientId of ['one', 'two', 'three'])
    chatOutbox.sending('1', message({ id: -1, clientId, local: 'sending' }))
  chatOutbox.failed('1', 'one')
  chatOutbox.done('1', 'three')
  const states = (left: ChatMessage[]) => left.map(({ clientId, local }) => `${clientId} ${local}`)
  expect(states(chatOutbox.take('1', []))).toEqual(['one failed', 'two sending'])

  vi.resetModules()
  const { chatOutbox: reloaded } = await import('./outbox')
  expect(states(reloaded.take('2', []))).toEqual([])
  expect(states(reloaded.take('1', [message({ id: 9, clientId: 'one' })]))).toEqual(['two failed'])
  reloaded.done('1', 'two')
  expect(sessionStorage).toHaveLength(0)
})

test('a stored message takes the place of its local copy, whichever way it comes first', () => {
  const local = message({ id: -5, clientId: 'mine', cards: [{ type: 'issue', id: 'i', title: 'Door' }] })
  const stored = message({
    id: 8,
    clientId: 'mine',
    cards: [{ type: 'issue', id: 'i', title: '', pending: true }],
  })
  const other = message({ id: 7, clientId: 'theirs' })
  const merged = mergeMessage([local, other], stored)
  expect(merged).toEqual([other, { ...stored, cards: local.cards }])
  expect(mergeMessage(merged, stored, 'mine')).toBe(merged)
  expect(mergeMessage([local, other, stored], stored)).toEqual([other, stored])
  expect(mergeMessage([other], stored)).toEqual([other, stored])
  expect(mergeMessage([stored, local], other)).toEqual([other, stored, local])
})

test('a shared record that cannot be looked up leaves the others to be shown', async () => {
  fakeService(({ args }) =>
    JSON.stringify(args).includes('broken')
      ? { ok: false, code: 'server', error: 'No.' }
      : { ok: true, data: [{ type: 'issue', id: 'i', title: 'Door' }] },
  )
  const pending = (id: string) => [{ type: 'issue' as const, id, title: '', pending: true }]
  let list = [message({ id: 1, cards: pending('broken') }), message({ id: 2, cards: pending('i') })]
  await refreshCards(list, change => (list = change(list)))
  expect(list.map(({ cards }) => cards[0]?.title)).toEqual(['', 'Door'])
})

test.each([
  [{ at: '2026-12-24T05:04:59Z' }, true],
  [{ at: '2026-12-24T05:05:00Z' }, false],
  [{ authorId: 'other' }, false],
  [{ kind: 'call' as const }, false],
  [{ quote: { id: 1, author: '', body: '', deleted: false, files: 0 } }, false],
])('a message with %o stands under the one before: %s', (change, isSame) => {
  const before = message({ at: '2026-12-24T05:00:00Z' })
  expect(continuesGroup(before, { ...before, ...change })).toBe(isSame)
  expect(continuesGroup(undefined, before)).toBe(false)
})

const message = (fields: Partial<ChatMessage>): ChatMessage => ({
  ...{ id: 1, clientId: '', channelId: '1', authorId: 'me', author: 'Me', kind: 'text', body: 'Hi' },
  ...{ mentions: [], mentionAll: false, files: [], reactions: [], cards: [], quote: null, parentId: null },
  ...{ alsoChannel: false, replies: 0, lastReplyAt: null, edited: false, deleted: false, pinned: false },
  ...{ saved: false, at: '2026-12-24T05:00:00Z', ...fields },
})
