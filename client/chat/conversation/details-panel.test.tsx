/*
 * Opens the details panel for different kinds of channel and checks which buttons it offers, and
 * that leaving and going public wait for their answers. Every test goes through open, which draws
 * the panel with a Toaster, so messages to the reader can be checked as well. The service is faked
 * anew before each test, and a test swaps its reply to make a call fail.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ChatChannel } from '../../../model/chat/chat'
import { fakeScreen, fakeService } from '../../core/testing'
import { setAskHost } from '../../ui/ask'
import { bootOf, conversation, somebody } from '../testing'
import { DetailsPanel } from './details-panel'

const onLeft = vi.fn()
let service: ReturnType<typeof fakeService>

beforeEach(() => {
  fakeScreen()
  onLeft.mockReset()
  // The members come with chat.messages, so that call needs a real answer; for the others, success
  // without data is enough.
  service = fakeService(({ fn }) =>
    fn === 'chat.messages'
      ? { ok: true, data: { messages: [], members: ['me', 'Rafi'] } }
      : { ok: true, data: null },
  )
})

function open(fields: Partial<ChatChannel>) {
  const channel = conversation('plan', fields)
  render(
    <>
      <Toaster />
      <DetailsPanel
        channel={channel}
        boot={bootOf([channel], [somebody('Rafi'), somebody('Karim')])}
        onLeft={onLeft}
      />
    </>,
  )
  // Rafi's name appears once the members are loaded. Without waiting for it, "Take Rafi out" could
  // be missing from the list of steps.
  return screen.findByText('Rafi')
}
/**
 * Buttons in the order they are drawn, by label or else by text. queryAll gives an empty list for
 * the archived channel, where getAll would throw.
 */
const steps = () =>
  screen.queryAllByRole('button').map(({ textContent, ariaLabel }) => ariaLabel ?? textContent)

// Only the last case sets lastId, and only there is "Mark as unread" offered: a conversation
// without messages has nothing to mark.
test.each<[string, Partial<ChatChannel>, string[]]>([
  ['a direct message', { kind: 'dm', others: ['Rafi'] }, ['Star (keep at the top)']],
  ['a department', { auto: 'dept', canManage: true }, ['Edit', 'Star (keep at the top)']],
  ['an archived channel', { archived: true, canManage: true }, []],
  [
    'a channel that somebody looks after',
    { canManage: true, lastId: 4 },
    [
      ...['Edit', 'Add', 'Take Rafi out', 'Star (keep at the top)', 'Mark as unread'],
      ...['Make private', 'Leave channel', 'Archive channel'],
    ],
  ],
])('%s offers only what can be done with it', async (_, fields, offered) => {
  await open(fields)
  expect(steps()).toEqual(offered)
})

test('nobody is led away from a channel that they could not leave', async () => {
  await open({})
  const reply = service.reply
  // Fails the leaving alone and passes every other call on, so the panel keeps working around it.
  service.reply = envelope =>
    envelope.fn === 'chat.channel.leave' ? { ok: false, code: 'error', error: 'Not now.' } : reply(envelope)
  await userEvent.click(screen.getByRole('button', { name: 'Leave channel' }))
  await screen.findByText('Not now.')
  expect(onLeft).not.toHaveBeenCalled()

  // The same button must still work after the failure, and only now may onLeft be called.
  service.reply = reply
  await userEvent.click(screen.getByRole('button', { name: 'Leave channel' }))
  await screen.findByText('You left the channel.')
  await vi.waitFor(() => expect(onLeft).toHaveBeenCalled())
})

test('a private channel is made public only once somebody agreed to it', async () => {
  const asked = vi.fn(async () => false)
  setAskHost(asked)
  await open({ canManage: true, private: true })
  const changes = () => service.sent.filter(({ fn }) => fn === 'chat.channel.update')
  const press = () => userEvent.click(screen.getByRole('button', { name: 'Make public' }))
  await press()
  expect(asked).toHaveBeenCalledOnce()
  // The question was answered with no, so nothing may have been sent.
  expect(changes()).toEqual([])

  asked.mockResolvedValue(true)
  await press()
  // The first press left no trace: exactly one change is in the list, and it turns private from
  // true to false.
  await vi.waitFor(() => expect(changes()).toMatchObject([{ args: [{ id: 'plan', private: false }] }]))
  // The host is shared by the whole module, so it is taken away again for whatever runs next.
  setAskHost(undefined)
})
