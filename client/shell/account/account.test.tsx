/*
 * Checks the time zone card and the naming of the data file. The card is rendered alone inside a
 * hand-made session, and a fake service records what it sends, so the tests can compare calls as
 * well as what is on screen.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { AuthContext, type AuthSession } from '../../core/auth'
import { fakeService } from '../../core/testing'
import { dataFileName } from './data-download-card'
import { TimeZoneCard } from './time-zone-card'

// Stubs browser features before each test, so that the components find them in the test
// environment.
beforeEach(() => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
      unobserve() {}
    },
  )
  // Two zones keep the list of options short and independent of the machine's own time zone data.
  vi.spyOn(Intl, 'supportedValuesOf').mockReturnValue(['Asia/Dhaka', 'Europe/London'])
})

/**
 * The viewAs key is added only when asked for, so its mere presence, even as an empty object,
 * marks looking as somebody else.
 */
function show({ tz = '', clock = '', viewAs = false }) {
  const boot = {
    me: { tz, clock },
    server: { tz: 'Asia/Dhaka' },
    company: { name: 'Meghna Trading' },
    ...(viewAs && { viewAs: {} }),
  }
  const auth = { boot, reload: async () => {} } as unknown as AuthSession
  render(
    <AuthContext value={auth}>
      <TimeZoneCard />
    </AuthContext>,
  )
}

test('a choice is sent once it differs; the zone of the company as none', async () => {
  const service = fakeService()
  // Flattens each call to its name followed by its arguments, for example ['me.tz.save', ''].
  const sent = () => service.sent.map(({ fn, args }) => [fn, ...args])
  const pick = async (zone: string) => {
    await userEvent.click(screen.getByRole('button', { name: /^Choose your time zone/ }))
    await userEvent.click(
      (await screen.findAllByRole('option', { name: new RegExp(zone) }))[0] as HTMLElement,
    )
  }
  show({ tz: 'Europe/London', clock: '24' })
  expect(screen.getByText('Meghna Trading time')).toBeTruthy()
  await userEvent.click(screen.getByRole('radio', { name: /24-hour/ }))
  await pick('London')
  // Choosing the 24-hour clock and London again matches what was already saved, so no call may
  // have gone out.
  expect(sent()).toEqual([])
  await pick('Dhaka')
  // Dhaka is the server's zone in this session, so it is saved as an empty string and not by name.
  expect(sent()).toEqual([['me.tz.save', '']])
})

test('who looks with the eyes of somebody else changes nothing', () => {
  show({ viewAs: true })
  expect(screen.queryByText('Meghna Trading time')).toBeNull()
  expect((screen.getByRole('button', { name: /^Choose your time zone/ }) as HTMLButtonElement).disabled).toBe(
    true,
  )
  expect(screen.getByRole('radiogroup', { name: 'Clock' }).getAttribute('aria-disabled')).toBe('true')
})

// The cases cover a trailing dot that is dropped, a name with no ASCII letters that falls back to
// "company", and slashes, colons and quotes removed while underscore and hyphen stay.
test.each([
  ['Rupa Foods Ltd.', 'Rupa Foods Ltd VexoKX data 2026-12-20.json'],
  ['রূপা', 'company VexoKX data 2026-12-20.json'],
  ['A/B: "C"_1-2', 'AB C_1-2 VexoKX data 2026-12-20.json'],
])('the data of %s has a safe file name', (company, name) => {
  // 01:00 on the 21st in Dhaka
  expect(dataFileName(company, new Date('2026-12-20T19:00:00Z'))).toBe(name)
})
