/*
 * Tests the inbox page against a fake service and a clock fixed shortly after midnight, where day
 * groups are easiest to get wrong. `open` renders the page with a first reply and lets it settle;
 * a test may then swap `service.reply` before it clicks. Timers are fake, so answers arrive only
 * as the clock moves on.
 */
import { act, cleanup, render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { NotifyItem } from '../../../model/notify/methods'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService, type Reply } from '../../core/testing'
import { NotifyInboxPage } from './notify-inbox-page'

const go = vi.fn()
// The factory is hoisted above the imports. `go` is read only when `useApp` is called, by which
// time it is set.
vi.mock('../../core/app-context', () => ({ useApp: () => ({ go }) }))

// ten past midnight here, so that "yesterday" is minutes ago
const NOW = new Date(2026, 11, 23, 0, 10)
/**
 * Negative minutes give a time ahead of now.
 */
const ago = (minutes: number) => new Date(NOW.getTime() - minutes * 60_000).toISOString()
/**
 * The text is the id too, so texts must differ.
 */
const item = (text: string, kind: NotifyItem['kind'], minutes: number, link = ''): NotifyItem => ({
  id: text,
  kind,
  text,
  by: '',
  at: ago(minutes),
  read: false,
  link,
})
/**
 * One item for each group. At 00:10 on the 23rd, 40 minutes ago is 23:30 on the 22nd, hence
 * yesterday. Three days back falls within the limit of 6 for "This week", and seven is past it.
 * The time half an hour ahead still counts as today.
 */
const ITEMS = [
  item('From a fast clock', 'time', -30),
  item('Sale', 'team', 40, 'leads.lead?id=7'),
  item('Late task', 'due', 3 * 1440),
  { ...item('Old', 'review', 7 * 1440), read: true },
]
const listed = (items = ITEMS): Reply => ({
  ok: true,
  data: { items, unread: items.filter(({ read }) => !read).length, delta: false },
})

async function open(reply: Reply) {
  const service = fakeService(() => reply)
  render(<NotifyInboxPage />)
  await act(() => vi.advanceTimersByTimeAsync(20))
  return service
}
/**
 * Turns the rows under a heading back into the texts of `ITEMS`. It throws when the heading is
 * missing or has no rows.
 */
const rowsUnder = (title: string) =>
  within(screen.getByRole('heading', { name: title }).parentElement as HTMLElement)
    .getAllByRole('button')
    .map(row => ITEMS.find(({ text }) => row.textContent?.includes(text))?.text)

beforeEach(() => {
  // `shouldAdvanceTime` lets the fake clock move along with real time, so the waits inside
  // `userEvent` come to an end.
  vi.useFakeTimers({ now: NOW, shouldAdvanceTime: true })
  clearReadCache()
  go.mockClear()
  // a visit of its own, with filters of its own
  history.replaceState({ sk: crypto.randomUUID() }, '')
  fakeScreen()
})
afterEach(() => {
  // Unmounts while the fake clock is still in place, so the page clears its timers on the clock
  // that made them.
  cleanup()
  vi.useRealTimers()
})

test('groups by the days of this device', async () => {
  await open(listed())
  expect(rowsUnder('Today')).toEqual(['From a fast clock'])
  expect(rowsUnder('Yesterday')).toEqual(['Sale'])
  expect(rowsUnder('This week')).toEqual(['Late task'])
  expect(rowsUnder('Earlier')).toEqual(['Old'])
})

test('narrows to a kind, and says so when none of it is left', async () => {
  await open(listed())
  await userEvent.click(screen.getByRole('button', { name: /Kind/ }))
  // Each kind occurs once here, so the choices keep the order of the items.
  expect(screen.getAllByRole('option').map(({ textContent }) => textContent)).toEqual([
    'Every kind',
    'Approval',
    'Win',
    'Due soon',
    'Review',
  ])
  await userEvent.click(screen.getByRole('option', { name: 'Review' }))
  expect(rowsUnder('Earlier')).toEqual(['Old'])
  // The only review is already read, so both filters together leave nothing.
  await userEvent.click(screen.getByRole('radio', { name: /Unread/ }))
  expect(screen.getByText('No review notifications')).toBeTruthy()
})

test('rings for the bell once the service knows that one was opened', async () => {
  const service = await open(listed())
  const bell = vi.fn()
  addEventListener('vkx:bell', bell)
  // Answers the two calls differently: marking read returns no list, while reading again does.
  service.reply = ({ fn }) => (fn === 'notify.read' ? { ok: true, data: null } : listed())
  await userEvent.click(screen.getByRole('button', { name: /Sale/ }))
  // The page is left at once, without waiting for the service; the event follows only after its
  // answer.
  expect(go).toHaveBeenCalledWith('leads.lead', { id: '7' })
  await act(() => vi.advanceTimersByTimeAsync(20))
  expect(bell).toHaveBeenCalledOnce()
  removeEventListener('vkx:bell', bell)
})

test('keeps what it shows when marking all read fails', async () => {
  const service = await open(listed())
  const failed = vi.spyOn(toast, 'error')
  service.reply = () => ({ ok: false, code: 'error', error: 'No.' })
  await userEvent.click(screen.getByRole('button', { name: 'Mark all read' }))
  await act(() => vi.advanceTimersByTimeAsync(20))
  expect(failed).toHaveBeenCalledWith("Couldn't mark them read. Try again.")
  // Three of the four items came unread, and the failure must leave that count as it was.
  expect(screen.getByText('3 unread')).toBeTruthy()
})

test('offers to try again when nothing came', async () => {
  const service = await open({ ok: false, code: 'error', error: 'No.' })
  // Swapped before the click, so the retry succeeds with an empty list, which has to read
  // differently from a failure.
  service.reply = () => listed([])
  await userEvent.click(screen.getByRole('button', { name: 'Try again' }))
  await act(() => vi.advanceTimersByTimeAsync(20))
  expect(screen.getByText('Nothing yet')).toBeTruthy()
})
