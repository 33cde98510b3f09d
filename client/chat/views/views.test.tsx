/*
 * Runs the chat views against a fake service that answers by function name from `answers` and
 * keeps what was sent. A test sets its answers, renders a view, acts on it as a user would and
 * checks the screen; `asked` gives the arguments of the calls that went out. The last test needs
 * none of this and compares the sentences of `activityText` directly. The shared state is reset
 * before each test, so answers and calls don't leak from one into the next.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ChatActivityItem, SearchFilters } from '../../../model/chat/chat'
import type { RpcAnswer } from '../../../model/rpc'
import { fakeScreen, fakeService } from '../../core/testing'
import { bootOf, conversation, messageFrom } from '../testing'
import { activityText } from './activity-text'
import { ActivityView } from './activity-view'
import { SavedView } from './saved-view'
import { SearchView } from './search-view'

const boot = bootOf([conversation('general', { name: 'General' })])
const onOpen = vi.fn()
/**
 * Looked up at each call, so a test can change an answer between two reads. A function without an
 * entry succeeds with null.
 */
const answers: Record<string, (args: unknown[]) => RpcAnswer> = {}
const refused: RpcAnswer = { ok: false, code: 'error', error: 'The disk is full.' }
let service: ReturnType<typeof fakeService>

beforeEach(() => {
  fakeScreen()
  // every row of a long list would be out of view here
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(5000)
  onOpen.mockReset()
  // Emptied in place, because the constant can't be given a new object.
  for (const fn of Object.keys(answers)) delete answers[fn]
  service = fakeService(({ fn, args }) => answers[fn]?.(args) ?? { ok: true, data: null })
})

const asked = (fn: string) => service.sent.filter(envelope => envelope.fn === fn).map(({ args }) => args)

test('a search waits until somebody stops typing, and goes on behind the oldest match', async () => {
  answers['chat.search'] = ([, filters]) => {
    // The first request has no `before`, so 100 stands in for it and gives the ids 99 down to 60,
    // a full page. The second asks before 60 and gets 59 alone, which ends the list.
    const { before = 100 } = filters as SearchFilters
    const ids = Array.from({ length: before === 100 ? 40 : 1 }, (_, place) => before - 1 - place)
    return { ok: true, data: ids.map(id => messageFrom('Rafi', { id, body: `Invoice ${id}` })) }
  }
  const view = (text: string) => (
    <SearchView text={text} boot={boot} here="" onOpen={onOpen} onClose={vi.fn()} />
  )
  // The text changes before the pause is over, so 'in' must never reach the service.
  const { rerender } = render(view('in'))
  rerender(view('invoice'))
  await userEvent.click(await screen.findByRole('button', { name: 'Show older matches' }))
  await screen.findByText('Invoice 59')
  // One match is less than a page, so nothing further may be offered.
  expect(screen.queryByRole('button', { name: 'Show older matches' })).toBeNull()
  expect(asked('chat.search')).toEqual([
    ['invoice', { limit: 40 }],
    ['invoice', { limit: 40, before: 60 }],
  ])
})

test('what could not be read is not shown as nothing there', async () => {
  answers['chat.saved'] = () => refused
  render(<SavedView boot={boot} onOpen={onOpen} onBack={vi.fn()} />)
  await screen.findByText('The disk is full.')
  expect(screen.queryByText(/Nothing saved yet/)).toBeNull()

  // A reply, to show that a press opens the thread of its parent, 5, and not the message 7 itself.
  answers['chat.saved'] = () => ({ ok: true, data: [messageFrom('Rafi', { id: 7, parentId: 5 })] })
  // Reads again and gets the new answer, as the refusal was replaced just above.
  await userEvent.click(screen.getByRole('button', { name: 'Try again' }))
  await userEvent.click(await screen.findByRole('button', { name: /^Rafi/ }))
  expect(onOpen).toHaveBeenCalledWith('general', { thread: 5 })
})

test('what was marked read leaves at once, and comes back when that failed', async () => {
  const item = {
    id: 'a',
    kind: 'mention',
    read: false,
    channel: boot.channels[0],
    message: messageFrom('Rafi'),
  }
  answers['chat.activity'] = () => ({ ok: true, data: [item] })
  // Kept so that only marking is refused while reading still works, and so that it can be put back
  // for the second half.
  const reply = service.reply
  service.reply = envelope => (envelope.fn === 'chat.activity.mark' ? refused : reply(envelope))
  render(
    <>
      <Toaster />
      <ActivityView boot={boot} onOpen={onOpen} onBack={vi.fn()} />
    </>,
  )
  await userEvent.click(await screen.findByRole('button', { name: 'Mark all read' }))
  await screen.findByText('The disk is full.')
  // The entry was hidden when marking began; the refusal must bring it back.
  await waitFor(() => screen.getByText('Hello'))
  expect(asked('chat.activity.mark')).toEqual([[['a'], { read: true }]])

  // From here on marking succeeds. The service still answers with the entry as unread, so the
  // empty list at the end shows that what was marked here outweighs what is read.
  service.reply = reply
  await userEvent.click(screen.getByRole('button', { name: /^Rafi/ }))
  expect(onOpen).toHaveBeenCalledWith('general', { message: 1 })
  await screen.findByText("You're all caught up")
})

test('activity says what happened and where', () => {
  const people = ['Rafi', 'Karim'].map(id => ({ id, name: id, title: '', away: false, addable: true }))
  const pair = conversation('pair', { kind: 'dm', others: ['Rafi'] })
  const group = conversation('group', { kind: 'dm', others: ['Rafi', 'Karim'] })
  // Only these two conversations are known. The channels with id 'x' below are not among them, so
  // a name such as 'Sales' can only come from the entry itself.
  const known = bootOf([pair, group], people)
  const text = (kind: ChatActivityItem['kind'], channel?: ChatActivityItem['channel']) =>
    activityText({ id: 'a', read: false, message: messageFrom('Rafi'), kind, channel }, known)
  expect([
    text('dm', pair),
    text('dm', group),
    text('mention', pair),
    text('reply', { id: 'x', kind: 'channel', name: 'Sales' }),
    text('mention', { id: 'x', kind: 'dm', name: '' }),
    text('reply'),
  ]).toEqual([
    'sent you a direct message',
    'wrote in your group with Rafi, Karim',
    'mentioned you in with Rafi',
    'replied in a thread in #Sales',
    'mentioned you in direct message',
    'replied in a thread in',
  ])
})
