/*
 * Checks what `sendMessage` does with unanswered messages when the page closes: those already sent
 * go out again, and those still waiting stay behind.
 */
import { expect, test } from 'vitest'
import { fakeService } from '../../core/testing'
import { sendMessage } from './message-draft'

test('a message on its way is sent once more as the page closes, and is still the same message', async () => {
  const service = fakeService(() => 'silence')
  const draft = {
    body: 'On my way',
    files: [],
    cards: [],
    mentions: [],
    quote: undefined,
    clientId: 'client-1',
  }
  // Never answered, so the draft stays pending and can be sent again.
  void sendMessage(draft, 'general').catch(() => {})
  await expect.poll(() => service.sent.length).toBe(1)
  dispatchEvent(new Event('pagehide'))
  await expect.poll(() => service.sent.length).toBe(2)
  // Equal arguments include the same `clientId`, which marks both as one message.
  expect(service.sent[1]?.args).toEqual(service.sent[0]?.args)
})

test('a message waits for the one before it in its conversation, also as the page closes', async () => {
  const service = fakeService(() => 'silence')
  const draft = { body: '', files: [], cards: [], mentions: [], quote: undefined }
  for (const [clientId, channel] of [
    ['first', 'one'],
    ['second', 'one'],
    ['third', 'two'],
  ] as const)
    void sendMessage({ ...draft, clientId }, channel).catch(() => {})
  // `second` waits behind `first`, while `third` has a channel to itself.
  await expect.poll(() => service.sent.length).toBe(2)
  expect(service.sent.map(({ args }) => args[0])).toMatchObject([
    { clientId: 'first' },
    { clientId: 'third' },
  ])
  dispatchEvent(new Event('pagehide'))
  // Two first tries and two repeats make four.
  await expect.poll(() => service.sent.length).toBeGreaterThan(3)
  expect(JSON.stringify(service.sent)).not.toContain('second')
})
