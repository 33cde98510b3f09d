/*
 * Checks when the strip that leads to the check-in shows on Home, and when it stays away. Each
 * case builds a boot for today, puts it in the session cache if it has a punch, and looks for the
 * strip's title straight after the first render.
 */
import { render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { todayBd } from '../../../model/dates'
import { sessionCacheSet } from '../../core/session-cache'
import { fakeService } from '../../core/testing'
import { ToCheckIn } from './to-check-in'

const morning = { in: '', status: 'upcoming', start: '08:00', end: '17:00' }
vi.mock('../../core/app-context', () => ({ useApp: () => ({ go: vi.fn(), allows: () => true }) }))
// Vitest lifts vi.mock above the imports. Reading morning is still fine, as the inner function
// runs only at render.
vi.mock('../../core/auth', () => ({ useAuth: () => ({ boot: { time: { punch: morning } } }) }))

test.each([
  ['as the app opens', undefined, true],
  ['late', { ...morning, status: 'late' }, true],
  ['here', { ...morning, in: '07:55', status: 'present' }, false],
  ['on leave', { ...morning, status: 'leave' }, false],
])('Home leads to the check-in whoever is still to come: %s', (_, punch, leads) => {
  // Has to be dated today, or the component would use the punch from auth instead.
  const boot = { today: todayBd(), me: { punch } }
  fakeService(() => ({ ok: true, data: boot }))
  if (punch) sessionCacheSet('time.boot', boot, true)
  render(<ToCheckIn />)
  expect(Boolean(screen.queryByText('Not checked in yet'))).toBe(leads)
})
