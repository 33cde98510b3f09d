/*
 * Checks the conversation list on two levels: the plain functions that sort, filter and label, and
 * the whole pane as its reader meets it, on wide screens and phones. The pane is found through its
 * roles and accessible names, so the tests also fix what a screen reader is told. Each test builds
 * its own boot data with bootOf and conversation, and show renders the pane with mocks for its
 * callbacks.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ChatBoot, MessagePreview } from '../../../model/chat/chat'
import { fakeScreen, fakeService } from '../../core/testing'
import { setZones } from '../../core/time-zones'
import { bootOf, conversation, somebody } from '../testing'
import { ChatListPane } from './chat-list-pane'
import { listTimeLabel } from './list-time-label'
import { listedOnPhone, sectionsOf } from './listed-conversations'

/**
 * The given fields are spread last, so they override each default, deleted included.
 */
const last = (fields: Partial<MessagePreview> = {}): MessagePreview => ({
  ...{ by: 'rafi', author: 'Rafi Islam', kind: 'text', text: 'Hello', at: '2026-12-01T04:00:00Z' },
  ...{ deleted: false, ...fields },
})
/**
 * Joined into one string, so that a single comparison checks both which conversations are there
 * and their order.
 */
const ids = (channels: { id: string }[]) => channels.map(({ id }) => id).join(' ')

// Storage outlives a rendered pane, so what one test leaves there would reach the next.
beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  fakeService()
})

test('each conversation stands in one section, and what concerns everybody comes first', () => {
  const sections = sectionsOf(
    bootOf([
      conversation('zebra'),
      conversation('announce', { auto: 'announce' }),
      conversation('apple'),
      conversation('general', { auto: 'general', name: 'Zzz' }),
      conversation('sales', { auto: 'dept' }),
      conversation('loved', { starred: true }),
      conversation('others', { member: false }),
      conversation('earlier', { kind: 'dm', lastId: 4 }),
      conversation('later', { kind: 'dm', lastId: 9 }),
    ]),
  )
  // The values come in the order in which sectionsOf writes its keys: starred, channels, depts,
  // dms. 'general' is named Zzz to show that its place counts before its name, and 'others' is
  // missing because its reader is no member.
  expect(Object.values(sections).map(ids)).toEqual([
    'loved',
    'general announce apple zebra',
    'sales',
    'later earlier',
  ])
})

test('phones list what is starred, then what was written last', () => {
  const boot = bootOf([
    conversation('silent', { lastId: 3 }),
    conversation('old', { lastId: 1, last: last({ at: '2025-01-01T04:00:00Z' }) }),
    conversation('new', { lastId: 2, last: last(), mentions: 1 }),
    conversation('loved', { starred: true }),
    conversation('direct', { kind: 'dm', unread: 1 }),
  ])
  // 'silent' has no last message and sorts by its lastId of 3, far below the parsed time of 'old',
  // even though 'old' has the lower lastId of 1.
  expect(ids(listedOnPhone(boot, 'all'))).toBe('loved new old silent direct')
  // One mention is enough for 'new', and one unread message for 'direct'.
  expect(ids(listedOnPhone(boot, 'unread'))).toBe('new direct')
  expect(ids(listedOnPhone(boot, 'dms'))).toBe('direct')
})

test('a row on a phone says all that its marks show', () => {
  fakeScreen(390)
  show(
    bootOf(
      [
        conversation('Launch plan', { unread: 3, mentions: 1, notify: 'none' }),
        conversation('General', { mentions: 2, last: last() }),
        conversation('a', { kind: 'dm', others: ['rafi'], unread: 150, last: last() }),
        conversation('b', { kind: 'dm', others: ['gone'], last: last({ by: 'me' }) }),
        conversation('c', { last: last({ deleted: true, text: 'Message deleted' }) }),
      ],
      [somebody('rafi', { name: 'Rafi Islam', away: true })],
    ),
  )
  const row = (name: string) => screen.getByRole('button', { name })
  row('Launch plan, 3 unread, 1 mention, muted')
  // Only mentions are set for this conversation, yet its row must count them as 2 unread as well.
  expect(row('General, 2 unread, 2 mentions').textContent).toContain('Rafi: Hello')
  // The accessible name gives the full count of 150, while the visible badge stops at 99+.
  expect(row('Rafi Islam, on leave today, 150 unread').textContent).toMatch(/[^:] ?Hello99\+$/)
  // The boot data has no person with the id 'gone', which is why the row falls back to a general
  // name.
  expect(row('Former member').textContent).toContain('You: Hello')
  expect(row('c').textContent).toMatch(/[^:] ?Message deleted$/)
})

test('a section stays folded for whoever folded it', async () => {
  fakeScreen()
  const boot = bootOf([conversation('General')], [], false)
  const { unmount } = show(boot)
  await userEvent.click(screen.getByRole('button', { name: 'Channels' }))
  unmount()
  // A second mount starts with new component state, so the fold must have been kept outside the
  // component.
  show(boot)
  expect(screen.queryByRole('button', { name: 'General' })).toBeNull()
  expect(screen.queryByRole('button', { name: 'New channel' })).toBeNull()
})

test('the menu offers what its reader may start, and closes before that opens', async () => {
  fakeScreen()
  // The expectation runs at the very moment of the call. Looking for the menu afterwards would
  // prove nothing about which came first.
  const onNew = vi.fn(() => expect(screen.queryByRole('menu')).toBeNull())
  const items = async () => {
    await userEvent.click(screen.getByRole('button', { name: 'New message or channel' }))
    return screen.getAllByRole('menuitem').map(({ textContent }) => textContent)
  }
  const { unmount } = show(bootOf([], [], false), onNew)
  expect(await items()).toEqual(['New message', 'Chat settings'])
  unmount()
  show(bootOf([]), onNew)
  expect(await items()).toEqual(['New message', 'New channel', 'Browse channels', 'Chat settings'])
  await userEvent.click(screen.getByRole('menuitem', { name: 'New channel' }))
  // The call comes with the closing of the menu, which may end later than the click, hence the
  // wait.
  await vi.waitFor(() => expect(onNew).toHaveBeenCalledWith('channel'))
})

test.each([
  ['2026-12-10T08:05:00', '8:05am'],
  ['2026-12-09T22:00:00', 'Yesterday'],
  ['2026-12-04T08:00:00', 'Fri'],
  ['2026-12-03T23:00:00', '3 Dec'],
  ['2025-03-03T08:00:00', '3 Mar 25'],
])('a message of %s is from %s', (at, label) => {
  // Now is fixed at 9:00 on Thursday 10 December 2026. The 4th is six days back and still gets its
  // weekday; the 3rd is seven days back and gets a date.
  expect(listTimeLabel(`${at}+06:00`, new Date('2026-12-10T09:00:00+06:00'))).toBe(label)
})

test('day and time of a message are those of its reader’s zone', () => {
  const label = () => listTimeLabel('2026-12-09T18:30:00Z', new Date('2026-12-10T09:00:00+06:00'))
  // 18:30 UTC on the 9th is already 0:30 on the 10th at +06:00, the same day as now.
  expect(label()).toBe('12:30am')
  setZones('Europe/London', 'Asia/Dhaka')
  // In London the message is still of the 9th, while now is 3:00 on the 10th.
  expect(label()).toBe('Yesterday')
  // The zones outlast the call that sets them and beforeEach leaves them alone, so they are put
  // back for later tests.
  setZones('', 'Asia/Dhaka')
})

/**
 * Tests further up can use this constant because their bodies run only after the whole module has
 * been evaluated.
 */
const show = (boot: ChatBoot, onNew = vi.fn()) =>
  render(
    <ChatListPane
      boot={boot}
      active=""
      view="chats"
      setView={vi.fn()}
      onOpen={vi.fn()}
      onNew={onNew}
      search=""
      setSearch={vi.fn()}
    />,
  )
