/*
 * Follows what a reader writes from draft to stored message: drafts that outlive the page, an
 * outbox that outlives the tab, and the merging of stored messages with their local copies.
 * Reloads and new tabs are played by resetting the modules and importing them again, so that only
 * what reached browser storage is carried over. The last tests cover the cards of shared records
 * and the grouping of messages.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import type { ChatMessage } from '../../../model/chat/chat'
import { fakeService } from '../../core/testing'
import { continuesGroup, loadCards, mergeMessage } from './merge-message'

// Drafts and outbox are kept in both storage and module state; clearing only one would let a test
// see what another wrote.
beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  vi.resetModules()
})

test('what was typed is stored before the page goes, and belongs to whoever typed it', async () => {
  const before = await import('./drafts')
  before.writeDraft('chat:1', { text: ' ', mentions: {} })
  // Writing to storage is put off, so nothing is there yet; `pagehide` is the last chance to store
  // it.
  expect(sessionStorage).toHaveLength(0)
  dispatchEvent(new Event('pagehide'))
  // Acts as a reload: the new module knows the draft only from storage. Its single space must come
  // back untrimmed.
  vi.resetModules()
  const { readDraft, writeDraft } = await import('./drafts')
  const identity = await import('../../core/identity')
  expect(readDraft('chat:1').text).toBe(' ')

  identity.setToken('ayesha')
  writeDraft('chat:1', { text: 'My salary', mentions: {} })
  identity.setToken('tanvir')
  // The page goes while somebody else is signed in, and must not store the text of the one before
  // under any key.
  dispatchEvent(new Event('pagehide'))
  expect(readDraft('chat:1').text).toBe('')
  expect(JSON.stringify({ ...sessionStorage })).not.toContain('salary')
})

describe('what was never sent', () => {
  /** A tab of whoever is signed in, with all that it loads. */
  async function openTab(token = 'ayesha') {
    // Each call gives modules of its own, while an earlier tab keeps working with those it was
    // given.
    vi.resetModules()
    const identity = await import('../../core/identity')
    identity.setToken(token)
    const [{ chatOutbox }, { postMessage, sendLeft }, { lossesNow }] = await Promise.all([
      import('./outbox'),
      import('./post-message'),
      import('../../ui/pending-changes'),
    ])
    // Passes the stored messages to `take`, which leaves out those that arrived, and shows each
    // remaining one with its state.
    const shown = (stored: ChatMessage[] = []) =>
      chatOutbox.take('1', stored).map(({ clientId, local }) => `${clientId} ${local}`)
    return { ...identity, chatOutbox, postMessage, sendLeft, lossesNow, shown }
  }
  const written = (clientId: string, id: number) => message({ id, clientId, body: clientId })

  test('waits for its author after the tab was closed, and leaves in order once there is a line', async () => {
    // No answer ever comes, so both messages stay `sending` until the tab is gone.
    const service = fakeService(() => 'silence')
    const closed = await openTab()
    void closed.postMessage('1', written('first', -1))
    void closed.postMessage('1', written('second', -2))
    expect(closed.shown()).toEqual(['first sending', 'second sending'])

    // Session storage ends with the tab, so the new one has to find the messages elsewhere.
    sessionStorage.clear()
    const tab = await openTab()
    // No request of this tab is under way for them, so they come back as `failed` and count as
    // what would be lost.
    expect([tab.shown(), tab.lossesNow()]).toEqual([['first failed', 'second failed'], ['2 unsent messages']])
    service.sent = []
    service.reply = ({ args: [sent] }) => ({ ok: true, data: message({ ...(sent as object), id: 7 }) })
    tab.sendLeft()
    // Called twice on purpose: the list below has exactly two requests, so the second call must
    // not send anything again.
    tab.sendLeft()
    await vi.waitFor(() => expect(tab.shown()).toEqual([]))
    expect(service.sent.map(({ args }) => args[0])).toMatchObject([
      { clientId: 'first' },
      { clientId: 'second' },
    ])
    expect(tab.lossesNow()).toEqual([])
  })

  test('is gone after a sign-out, and what arrived after all is not shown twice', async () => {
    fakeService(() => 'silence')
    const tab = await openTab()
    void tab.postMessage('1', written('first', -1))
    void tab.postMessage('1', written('second', -2))
    // The stored message has another id than the local one; the shared `clientId` is what shows
    // that `first` arrived.
    expect(tab.shown([message({ id: 9, clientId: 'first' })])).toEqual(['second sending'])
    tab.setToken('')
    expect(JSON.stringify({ ...localStorage })).not.toContain('second')
  })

  test('is not overtaken by what was written after it', async () => {
    const answered = ({ args: [sent] }: { args: unknown[] }) =>
      ({ ok: true, data: message({ ...(sent as object), id: 7 }) }) as const
    const arrived: unknown[] = []
    const service = fakeService(envelope => {
      // Fails until more than two requests were made, so `first` and `second` fail and whatever
      // follows gets through.
      if (service.sent.length <= 2) return new Error('The service restarts.')
      arrived.push(envelope.args[0])
      return answered(envelope)
    })
    const tab = await openTab()
    const both = [tab.postMessage('1', written('first', -1)), tab.postMessage('1', written('second', -2))]
    await Promise.all(both)
    expect([tab.shown(), arrived]).toEqual([['first failed', 'second failed'], []])
    // Posting the third takes the two failed ones along, ahead of it, so the service gets them in
    // the order they were written.
    await tab.postMessage('1', written('third', -3))
    expect(arrived).toMatchObject(['first', 'second', 'third'].map(clientId => ({ clientId })))
  })

  test('is sent again by itself unless the service refused it', async () => {
    const service = fakeService(() => ({ ok: false, code: 'error', error: 'This channel is archived.' }))
    const tab = await openTab()
    await tab.postMessage('1', written('first', -1))
    tab.sendLeft()
    // A refusal would only be repeated, so `sendLeft` leaves it alone: still one request, and the
    // message stays for its author to decide on.
    expect([tab.shown(), service.sent.length]).toEqual([['first failed'], 1])

    // nobody could find it there to decide on it
    service.reply = () => ({ ok: false, code: 'notfound', error: 'This is no longer here.' })
    await tab.postMessage('1', written('first', -1))
    // With `notfound` the message leaves the outbox altogether, and isn't counted as a loss
    // either.
    expect([tab.shown(), tab.lossesNow()]).toEqual([[], []])
  })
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
  // The stored copy goes behind 7 by its id 8, and keeps the looked-up card with its title, as its
  // own is still pending.
  expect(merged).toEqual([other, { ...stored, cards: local.cards }])
  // Checks for the very same list, not an equal one: merging what is there already must change
  // nothing.
  expect(mergeMessage(merged, stored, 'mine')).toBe(merged)
  expect(mergeMessage([local, other, stored], stored)).toEqual([other, stored])
  expect(mergeMessage([other], stored)).toEqual([other, stored])
  // A local message stays last although its id of -5 is the lowest; 7 is put in before 8 by id.
  expect(mergeMessage([stored, local], other)).toEqual([other, stored, local])
})

test('a shared record that cannot be looked up leaves the others to be shown', async () => {
  // A request that names the broken record fails as a whole, so `Door` can only come from one
  // without it.
  fakeService(({ args }) =>
    JSON.stringify(args).includes('broken')
      ? { ok: false, code: 'server', error: 'No.' }
      : { ok: true, data: [{ type: 'issue', id: 'i', title: 'Door' }] },
  )
  const pending = (id: string) => [{ type: 'issue' as const, id, title: '', pending: true }]
  let list = [message({ id: 1, cards: pending('broken') }), message({ id: 2, cards: pending('i') })]
  await loadCards(list, change => (list = change(list)))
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
  // The limit is five minutes and excludes its end: 299 seconds after the first still group, 300
  // don't. Another author, a call or a quote breaks the group even at the same time.
  expect(continuesGroup(before, { ...before, ...change })).toBe(isSame)
  expect(continuesGroup(undefined, before)).toBe(false)
})

/**
 * Being a `const` at the end, it can be called only once the whole module has run, so from within
 * tests but not from the table of `test.each`.
 */
const message = (fields: Partial<ChatMessage>): ChatMessage => ({
  ...{ id: 1, clientId: '', channelId: '1', authorId: 'me', author: 'Me', kind: 'text', body: 'Hi' },
  ...{ mentions: [], mentionAll: false, files: [], reactions: [], cards: [], quote: null, parentId: null },
  ...{ alsoChannel: false, replies: 0, lastReplyAt: null, edited: false, deleted: false, pinned: false },
  ...{ saved: false, at: '2026-12-24T05:00:00Z', ...fields },
})
