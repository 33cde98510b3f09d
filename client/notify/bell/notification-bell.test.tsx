/*
 * Tests the bell together with its hook and its list against a fake service, with sound, toasts
 * and the live stream mocked. A typical test opens with some items, swaps `service.reply` for the
 * next answer and calls `ring`, which makes the hook ask again. What was sent is then read from
 * `service.sent`, and what the user sees from the button's label and the list.
 */
import { act, render, screen } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { toast } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { NotifyItem, NotifyList } from '../../../model/notify/methods'
import { raise } from '../../core/app-events'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService, type Reply } from '../../core/testing'
import { NotificationBell } from './notification-bell'

// The bell both calls `toast` and uses `toast.dismiss`, so the mock must be a function that
// carries a method.
vi.mock('sonner', () => ({ toast: Object.assign(vi.fn(), { dismiss: vi.fn() }) }))
// With the stream reported as heard, the hook's timer keeps to its longest spacing, so the calls
// counted here come from the tests themselves.
vi.mock('../../core/live', () => ({ startLiveSync: vi.fn(), liveHeard: () => true }))

/**
 * Browsers return a promise from `play`, so the mock does as well.
 */
const played = vi.fn(() => Promise.resolve())
const go = vi.fn()
const user = userEvent.setup()

/**
 * The id doubles as the last digit of the seconds, so '2' came a second after '1'. Only single
 * digits give a valid time.
 */
const item = (id: string, change: Partial<NotifyItem> = {}): NotifyItem => ({
  id,
  kind: 'time',
  text: `Leave ${id}`,
  by: 'Imran Khan',
  at: `2026-12-01T08:00:0${id}.000Z`,
  read: false,
  link: `time.leave?id=${id}`,
  ...change,
})

/**
 * Counts the unread from the items unless `change` says otherwise, as when the service knows of
 * more than it lists.
 */
const listed = (items: NotifyItem[], change: Partial<NotifyList> = {}): Reply => ({
  ok: true,
  data: { items, unread: items.filter(({ read }) => !read).length, delta: false, ...change },
})

const bell = () => screen.getByRole('button', { name: /^Notifications/ })
const settled = () => act(() => new Promise(resolve => setTimeout(resolve, 20)))
/**
 * The read cache is emptied first, so that the event leads to a real call and not to an earlier
 * answer.
 */
const ring = async () => {
  act(() => {
    clearReadCache()
    raise('vkx:bell')
  })
  await settled()
}

async function open(items: NotifyItem[], change?: Partial<NotifyList>) {
  const service = fakeService(() => listed(items, change))
  render(<NotificationBell go={go} />)
  await settled()
  return service
}

beforeEach(() => {
  // Clears recorded calls but keeps implementations, so `played` still returns its promise.
  vi.clearAllMocks()
  localStorage.clear()
  clearReadCache()
  vi.stubGlobal(
    'Audio',
    class {
      play = played
    },
  )
  fakeScreen()
})

test('what was there at the start is counted but rings for nobody', async () => {
  await open([item('2'), item('1')], { unread: 100 })
  expect(bell().getAttribute('aria-label')).toBe('Notifications, 100 unread')
  // The badge is capped, while the label and the heading in the list give the full number.
  expect(bell().textContent).toBe('99+')
  expect(toast).not.toHaveBeenCalled()
  expect(played).not.toHaveBeenCalled()
  await user.click(bell())
  expect(screen.getByRole('heading', { name: 'Notifications' }).nextSibling?.textContent).toBe('100')
})

test('new ones ring, and come together in one toast', async () => {
  const service = await open([item('1')])
  // A delta carries only what is newer, and the hook merges it with item 1, which it already
  // holds.
  service.reply = () => listed([item('3'), item('2')], { unread: 3, delta: true })
  await ring()
  // The second argument is the time of the newest item held, from which the service is asked to go
  // on.
  expect(service.sent.at(-1)).toMatchObject({ fn: 'notify.list', args: [30, item('1').at] })
  expect(played).toHaveBeenCalledOnce()
  expect(toast).toHaveBeenCalledExactlyOnceWith(
    '2 new updates',
    expect.objectContaining({ description: 'Leave 3' }),
  )
  await user.click(bell())
  // The click asks for the list again and gets the same two items, which must not show up twice.
  expect(screen.getAllByRole('button', { name: /Leave/ })).toHaveLength(1 + 2)
})

test('one that was read elsewhere already is no news', async () => {
  const service = await open([item('1')])
  service.reply = () => listed([item('2', { read: true })], { unread: 1, delta: true })
  await ring()
  expect(played).not.toHaveBeenCalled()
})

test('whoever looks at the list needs no toast', async () => {
  const service = await open([item('1')])
  await user.click(bell())
  // Only the toast depends on the list being closed; the sound plays either way.
  service.reply = () => listed([item('2')], { unread: 2, delta: true })
  await ring()
  expect(played).toHaveBeenCalledOnce()
  expect(toast).not.toHaveBeenCalled()
})

test('opening one marks it read and goes to its page, whatever an answer under way says', async () => {
  const service = await open([item('2'), item('1')])
  await user.click(bell())
  await user.click(screen.getByRole('button', { name: /Leave 2/ }))
  expect(go).toHaveBeenCalledWith('time.leave', { id: '2' })
  expect(service.sent.at(-1)).toMatchObject({ fn: 'notify.read', args: [['2']] })
  // The service still answers with both items unread. The hook applies the ids opened here on top
  // of that, which leaves 1 of 2.
  await ring()
  expect(bell().getAttribute('aria-label')).toBe('Notifications, 1 unread')
})

test('an older answer never takes the place of a newer one', async () => {
  const service = await open([item('1')])
  // Does nothing until the promise below hands over its resolver.
  let answerLate = (_: Response) => {}
  const late = new Promise<Response>(resolve => {
    answerLate = resolve
  })
  vi.stubGlobal('fetch', () => late)
  await ring()
  // This third call is answered before the second. When the second answer comes at last, its
  // number is lower than the one shown, so it is dropped and the count stays at 3.
  fakeService(() => listed([item('3'), item('2'), item('1')]))
  await ring()
  answerLate(Response.json({ ok: true, data: { items: [item('2')], unread: 2, delta: true } }))
  await settled()
  expect(bell().getAttribute('aria-label')).toBe('Notifications, 3 unread')
  // The first fake service saw only the opening call, as the later two went to its replacements.
  expect(service.sent).toHaveLength(1)
})

// The two widths on either side of the phone limit.
test.each([
  [639, 'opens the page'],
  [640, 'opens the list'],
])('on a screen %i px wide it %s', async (screenWidth, _) => {
  fakeScreen(screenWidth)
  await open([item('1')])
  await user.click(bell())
  const opensPage = screenWidth < 640
  expect(go.mock.calls).toEqual(opensPage ? [['notify.inbox']] : [])
  expect(Boolean(screen.queryByRole('dialog'))).toBe(!opensPage)
})

test('all are marked read at once', async () => {
  const service = await open([item('2'), item('1')])
  await user.click(bell())
  // The answer to "mark all" is itself a list and is taken like any other, with no further call
  // needed.
  service.reply = () => listed([item('2', { read: true }), item('1', { read: true })])
  await user.click(screen.getByRole('button', { name: 'Mark all read' }))
  await settled()
  expect(service.sent.at(-1)).toMatchObject({ fn: 'notify.read', args: ['all'] })
  expect(screen.queryByRole('button', { name: 'Mark all read' })).toBeNull()
  await user.click(screen.getByRole('tab', { name: 'Unread' }))
  expect(screen.getByText("You're all caught up")).toBeTruthy()
})
