/*
 * Runs the whole preferences page against a fake service and checks both what it shows and what it
 * sends. Each test calls open, which loads the page with given prefs and returns the service,
 * whose sent list holds the calls made and whose reply can be swapped for later answers. The role
 * is a shared variable that must be set before the page is opened.
 */
import { act, cleanup, render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { KindPref, NotifyPrefs, SelfTestReport } from '../../../model/notify/methods'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { NotifyPrefsPage } from './notify-prefs-page'

let role = 'manager'
// Vitest lifts this above the imports. The role is read when useAuth is called, not when the mock
// is made, so a test can change it between two renders.
vi.mock('../../core/auth', () => ({ useAuth: () => ({ boot: { me: { role } } }) }))

const ON = { app: true, email: true, push: true }
/**
 * The change is spread last, so it can replace the empty events or add a lock.
 */
const kind = (label: string, change: Partial<KindPref> = {}): KindPref => ({
  label,
  ...ON,
  events: {},
  ...change,
})

/**
 * Covers three cases: security is locked though it has an event, time has two events to choose,
 * and visitors is a kind that the page's own tables don't list.
 */
const PREFS: NotifyPrefs = {
  prefs: {
    security: kind('Security', {
      locked: 'You always hear of these.',
      events: { in: { label: 'In', ...ON } },
    }),
    time: kind('Leave', { events: { ask: { label: 'Asked', ...ON }, done: { label: 'Answered', ...ON } } }),
    ...{ visitors: kind('Somebody is at the door') },
  },
  watch: ['rafi'],
  canWatch: true,
  people: [{ pid: 'rafi', name: 'Rafi', title: 'Sewer' }],
  phone: { off: false, until: '', leave: true },
  phones: 2,
  webs: 1,
}
/**
 * Differs from PREFS on purpose of the checks below: here quiet.off is true while the page's
 * phone.off is false, so the note can come only from the report.
 */
const REPORT: SelfTestReport = {
  server: { phones: true, browsers: false },
  quiet: { off: true, until: '' },
  devices: [
    {
      id: '1',
      platform: 'android',
      label: 'Android phone',
      version: '1.2.5',
      current: false,
      seen: '',
      okAt: '',
      result: { ok: false, why: 'It was wiped.', fix: 'Sign in there again.', forgotten: true },
    },
  ],
}

/**
 * Searches within one kind's row, as the same channel names appear in the others.
 */
const row = (key: string) => within(document.querySelector(`[data-kind=${key}]`) as HTMLElement)
const isOn = (element: HTMLElement) => element.getAttribute('aria-checked') === 'true'
/**
 * Waits in real time inside act, so that answers and timers that end meanwhile are drawn before
 * the next check.
 */
const settled = (ms = 20) => act(() => new Promise(resolve => setTimeout(resolve, ms)))

async function open(prefs = PREFS) {
  // Without this a later test could be shown the prefs that an earlier one had loaded.
  clearReadCache()
  // Only the first load gets data; other calls succeed with null until a test sets a reply of its
  // own.
  const service = fakeService(({ fn }) => ({ ok: true, data: fn === 'notify.prefs.get' ? prefs : null }))
  render(
    <TooltipProvider>
      <NotifyPrefsPage />
    </TooltipProvider>,
  )
  await settled()
  return service
}

beforeEach(() => {
  role = 'manager'
  fakeScreen()
})

test('a kind switches all its events, and one event of its own makes it custom', async () => {
  const service = await open()
  const time = row('time')
  await userEvent.click(time.getByRole('switch', { name: 'Leave and attendance: Email' }))
  await userEvent.click(time.getByRole('button', { name: /Leave and attendance/ }))
  // Switching email off for the kind has reached its event as well, so the two agree and "Custom"
  // stays away until "Asked" is switched back on.
  expect(isOn(time.getByRole('switch', { name: 'Answered: Email' }))).toBe(false)
  expect(time.queryByText('Custom')).toBeNull()
  await userEvent.click(time.getByRole('switch', { name: 'Asked: Email' }))
  expect(time.getByText('Custom')).toBeTruthy()

  // Nothing is pressed to save, so the page needs time to do it by itself.
  await settled(700)
  // a busy machine may click so slowly that the first change is saved alone
  const saved = service.sent.findLast(({ fn }) => fn === 'notify.prefs.save')
  const off = { ...ON, email: false }
  // Security is missing because it is locked, and the labels are gone because only switches are
  // saved. In time, ask has email on again while the kind and done keep it off. The second
  // argument is the watch list.
  expect(saved?.args).toEqual([
    { time: { ...off, events: { ask: ON, done: off } }, visitors: { ...ON, events: {} } },
    ['rafi'],
  ])
  expect(screen.getByText('Saved')).toBeTruthy()
})

test('a locked kind says why it stays; one it never heard of shows under its key', async () => {
  await open()
  const security = row('security')
  expect(security.getByText('Always on')).toBeTruthy()
  expect(security.getByText('You always hear of these.')).toBeTruthy()
  expect(security.getAllByRole('switch').every(element => (element as HTMLButtonElement).disabled)).toBe(true)
  // The channel buttons have the role of a switch, so the only button that could be found is the
  // one that opens the events. A locked kind has none, though this one has an event.
  expect(security.queryByRole('button')).toBeNull()
  expect(screen.getByText('Other').parentElement?.textContent).toContain('visitors')
})

test('only owners and admins follow everyone', async () => {
  await open()
  expect(screen.queryByRole('switch', { name: 'Watch everyone' })).toBeNull()
  expect(isOn(screen.getByRole('switch', { name: 'Watch Rafi' }))).toBe(true)
  // Takes the first page away, so the searches below can't find its elements.
  cleanup()
  role = 'admin'
  // The star in the watch list stands for everyone, and the people are then no longer listed one
  // by one.
  await open({ ...PREFS, watch: ['*'] })
  expect(isOn(screen.getByRole('switch', { name: 'Watch everyone' }))).toBe(true)
  expect(screen.queryByText('Rafi')).toBeNull()
})

test('devices are paused at once, without saving the page, and tell how a test went', async () => {
  const service = await open()
  expect(screen.getByText('Notifications go to 2 of your phones and 1 browser.')).toBeTruthy()
  // A week is 7 × 86,400,000 milliseconds. Being later than tomorrow, the end is written with its
  // weekday first, which the pattern below looks for.
  const until = new Date(Date.now() + 7 * 86_400_000).toISOString()
  service.reply = () => ({ ok: true, data: { ...PREFS, phone: { ...PREFS.phone, until } } })
  await userEvent.click(screen.getByRole('button', { name: '1 week' }))
  expect(screen.getByText(/^Paused until \w{3},? /)).toBeTruthy()
  expect(screen.getByRole('button', { name: 'Resume now' })).toBeTruthy()

  service.reply = () => ({ ok: true, data: REPORT })
  await userEvent.click(screen.getByRole('button', { name: 'Send a test' }))
  await settled(700)
  // Loading, pausing and testing are the only calls, even after the wait, so the pause didn't lead
  // to a save of the page.
  expect(service.sent.map(({ fn }) => fn)).toEqual(['notify.prefs.get', 'notify.phone', 'push.selftest'])
  expect(screen.getByText(/^Browser notifications aren't switched on/)).toBeTruthy()
  expect(screen.getByText(/^Your device notifications are switched off above/)).toBeTruthy()
  expect(screen.getByText('It was wiped. Sign in there again. VexoKX has forgotten this one.')).toBeTruthy()
  // The one device in the report failed, and the hint needs at least one that accepted.
  expect(screen.queryByText(/^Accepted but nothing showed/)).toBeNull()
})
