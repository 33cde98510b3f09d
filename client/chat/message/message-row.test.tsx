/*
 * Tests message rows together with the real `useMessageActions`, against a fake service that
 * records calls and answers through `service.reply`. `show` renders a `Conversation` that holds
 * the messages in state, so what an action changes is drawn again as it would be in the app. Tests
 * find a row by its author, work it with mouse or keys, then compare both the screen and the list
 * from `sent`. Setup and cleanup around each test replace the service and clear the ask host,
 * which otherwise would outlive a test.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ChatMessage, MessageCard } from '../../../model/chat/chat'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { setAskHost } from '../../ui/ask'
import { MessageRow } from './message-row'
import { type MessageOptions, useMessageActions } from './use-message-actions'

const user = userEvent.setup()
/**
 * Pairs each name with the id at the same place, so 'Mina Akter' gets 'mina'.
 */
const people = ['Md. Rafi Islam', 'Mina Akter'].map((name, place) => ({
  id: ['rafi', 'mina'][place] as string,
  name,
}))
/**
 * The base for the other messages: tests spread it and override only what they are about.
 */
const fromMina: ChatMessage = {
  ...{ id: 1, clientId: 'one', channelId: 'general', authorId: 'mina', author: 'Mina Akter', kind: 'text' },
  ...{
    body: 'Lunch at one',
    mentions: [],
    mentionAll: false,
    files: [],
    reactions: [],
    cards: [],
    quote: null,
  },
  ...{ parentId: null, alsoChannel: false, replies: 0, lastReplyAt: null },
  ...{ edited: false, deleted: false, pinned: false, saved: false, at: '2026-03-04T09:05:00.000Z' },
}
/**
 * Keeps Mina's time and channel, so rows are told apart by author.
 */
const fromRafi: ChatMessage = {
  ...fromMina,
  id: 2,
  authorId: 'rafi',
  author: 'Md. Rafi Islam',
  body: 'See you there',
}

let service: ReturnType<typeof fakeService>
/**
 * Answers any call with a failure; set it as `service.reply` before the step that should be
 * refused.
 */
const refuse = () => ({ ok: false, code: 'forbidden', error: 'This conversation is archived.' }) as const
/**
 * Flattens each recorded call into one array, such as ['chat.delete', 1], for comparing in one go.
 */
const sent = () => service.sent.map(({ fn, args }) => [fn, ...args])

beforeEach(() => {
  fakeScreen()
  service = fakeService()
})
afterEach(() => {
  cleanup()
  setAskHost(undefined)
  vi.useRealTimers()
})

interface ConversationProps extends Partial<MessageOptions> {
  messages: ChatMessage[]
  members: typeof people
}

/** Rafi, an admin, reads the conversation. */
function Conversation({ messages, members, ...options }: ConversationProps) {
  // `messages` is only the starting state; after that, changes come through the actions.
  const [shown, setShown] = useState(messages)
  // `options` are spread last, so a test can put its own `resend` in place of the empty one.
  const a = useMessageActions(setShown, { resend() {}, ...options })
  return shown.map(m => (
    <MessageRow key={m.id} m={m} cont={false} isStop people={members} me="rafi" admin canPost a={a} />
  ))
}

/**
 * Passes on what `render` returns, which gives a test `unmount` when it needs to show a second
 * conversation.
 */
const show = (messages: ChatMessage[], options: Partial<MessageOptions> = {}, members = people) =>
  render(
    <AppCtx value={{ go() {} } as unknown as AppContext}>
      <Conversation messages={messages} members={members} {...options} />
    </AppCtx>,
  )

/**
 * A row's accessible name is author and time, so patterns start with the author, as in /^Mina/.
 */
const row = (name: RegExp) => screen.getByRole('group', { name })
/**
 * The hover has to come first, since a row draws its toolbar, and the More button in it, only
 * while somebody is near.
 */
const choose = async (name: RegExp, item: string) => {
  await user.hover(row(name))
  await user.click(screen.getByRole('button', { name: 'More' }))
  await user.click(await screen.findByRole('menuitem', { name: item }))
}

test('a reaction shows at once, and goes back when it is refused', async () => {
  show([{ ...fromMina, reactions: [{ emoji: '👍', n: 1, mine: false, names: ['Mina Akter'] }] }])
  service.reply = refuse
  await user.click(screen.getByRole('button', { name: '👍 1' }))
  await vi.waitFor(() => expect(sent()).toEqual([['chat.react', 1, '👍', true]]))
  // The refused reaction must leave the chip as it was: count 1 and not pressed.
  const chip = await screen.findByRole('button', { name: '👍 1' })
  expect(chip.getAttribute('aria-pressed')).toBe('false')
})

test('what could not be saved stays in the box, and spaces alone are no change', async () => {
  show([fromRafi])
  await choose(/^Md. Rafi/, 'Edit')
  const box = screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Edit message' })
  await user.type(box, ' @Mina')
  service.reply = refuse
  await user.keyboard('{Enter}')
  await vi.waitFor(() => expect(sent()[0]).toEqual(['chat.edit', 2, 'See you there @Mina', ['mina']]))
  expect(box.value).toBe('See you there @Mina')

  // Forgets the refused call, so that the empty list at the end speaks for the second attempt
  // alone.
  service.sent.length = 0
  await user.clear(box)
  // Apart from the two spaces at the end this equals the stored body, so Enter closes the box
  // without a call.
  await user.type(box, 'See you there  ')
  await vi.waitFor(() =>
    expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Save' }).disabled).toBe(false),
  )
  await user.keyboard('{Enter}')
  expect(screen.queryByRole('textbox')).toBeNull()
  expect(sent()).toEqual([])
})

test('of two who are called the same, the one who was meant stays meant', async () => {
  const other = { id: 'other', name: 'Mina Begum' }
  show([{ ...fromRafi, body: '@Mina hello', mentions: ['mina'] }], {}, [other, ...people])
  await choose(/^Md. Rafi/, 'Edit')
  await user.keyboard('!{Enter}')
  await vi.waitFor(() => expect(sent()).toEqual([['chat.edit', 2, '@Mina hello!', ['mina']]]))
})

test("one's own message goes when the time for Undo is up; an admin is asked about that of somebody else", async () => {
  const ask = vi.fn(async () => true)
  setAskHost(ask)
  show([fromMina, fromRafi])
  await choose(/^Mina/, 'Delete (as admin)')
  await vi.waitFor(() => expect(sent()).toEqual([['chat.delete', 1]]))
  expect(ask).toHaveBeenCalledOnce()
  await vi.waitFor(() => expect(row(/^Mina/).textContent).toContain('This message was deleted.'))

  // One's own message looks deleted at once, yet the count of calls stays at 1, the admin's
  // earlier one, because the call waits for Undo to run out. No second question is asked.
  await choose(/^Md. Rafi/, 'Delete')
  expect(row(/^Md. Rafi/).textContent).toContain('This message was deleted.')
  expect(sent()).toHaveLength(1)
  expect(ask).toHaveBeenCalledOnce()
})

test('a message that was not sent can only be sent again or thrown away', async () => {
  const resend = vi.fn()
  // With `local` set, the row draws no toolbar, so the buttons found are just those of the 'Not
  // sent' line.
  const failed: ChatMessage = { ...fromRafi, id: -1, local: 'failed' }
  const { unmount } = show([failed], { resend })
  await user.hover(row(/^Md. Rafi/))
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual(['Retry'])
  await user.click(screen.getByRole('button', { name: 'Retry' }))
  expect(resend).toHaveBeenCalledWith(failed)
  // Removes the first row, so that the Delete button can only come from the second one, which was
  // given `discard`.
  unmount()
  show([failed], { discard() {} })
  expect(screen.getByRole('button', { name: 'Delete' })).toBeDefined()
})

test('keys go from message to message, and into the tools of one', async () => {
  // Moving the focus may scroll, and a DOM without layout, such as jsdom, has no `scrollIntoView`.
  Element.prototype.scrollIntoView = vi.fn()
  show([fromMina, fromRafi])
  // The focus is set by hand rather than through `user`, so `act` is needed to flush the state it
  // changes.
  act(() => row(/^Mina/).focus())
  // Two presses with only two rows: the second must stay at the last row instead of going round to
  // the first.
  await user.keyboard('{ArrowDown}{ArrowDown}')
  expect(document.activeElement).toBe(row(/^Md. Rafi/))
  // Home returns to the first row, and Enter steps into its toolbar, landing on the first quick
  // reaction.
  await user.keyboard('{Home}{Enter}')
  expect(document.activeElement?.getAttribute('aria-label')).toBe('React 👍')
})

test('shared leave is answered in place, and shows how it is now where that is refused', async () => {
  const card: MessageCard = { type: 'leave', id: 'l1', title: 'Mina: Casual leave', decidable: { rev: 3 } }
  show([{ ...fromMina, cards: [card] }])
  // Refuses the decision but answers the request for cards with a newer revision, 4 in place of 3,
  // as if the leave had changed meanwhile.
  service.reply = ({ fn }) =>
    fn === 'chat.cards' ? { ok: true, data: [{ ...card, sub: '9 Dec', decidable: { rev: 4 } }] } : refuse()
  await user.click(screen.getByRole('button', { name: 'Decline' }))
  // A reason of spaces alone must not be sent.
  await user.type(screen.getByRole('textbox', { name: 'Reason' }), '  {Enter}')
  expect(sent()).toEqual([])
  await user.type(screen.getByRole('textbox', { name: 'Reason' }), 'Too busy{Enter}')
  await screen.findByText('9 Dec')

  service.reply = () => ({ ok: true, data: { ...card, decidable: undefined } })
  // The reason isn't typed again: it has to survive the refusal, and the second call below carries
  // it with revision 4.
  await user.click(screen.getByRole('button', { name: 'Send decline' }))
  await vi.waitFor(() => expect(screen.queryByRole('button', { name: 'Approve' })).toBeNull())
  // Filters out the `chat.cards` request, leaving the two decisions to compare.
  expect(sent().filter(([fn]) => fn === 'chat.card.decide')).toEqual([
    ['chat.card.decide', 'l1', 'reject', 'Too busy', 3],
    ['chat.card.decide', 'l1', 'reject', 'Too busy', 4],
  ])
})

test('a call without a link has nothing to join, and what is restricted says so', () => {
  // The body 'soon' is no link, so the call is announced without anything to follow.
  show([
    { ...fromMina, kind: 'call', body: 'soon' },
    { ...fromRafi, cards: [{ type: 'issue', id: 'i1', title: 'Restricted item', restricted: true }] },
  ])
  expect(row(/^Mina/).textContent).toContain('Mina started a call')
  expect(screen.queryByRole('link')).toBeNull()
  expect(row(/^Md. Rafi/).textContent).toContain("Restricted item: you don't have access to this.")
})
