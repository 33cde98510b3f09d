/*
 * Checks who is offered the app, and what the panel does on an Android phone and on a computer.
 * The user agent stands for the device, a stubbed fetch for the release, and events sent to window
 * for the browser's install offer.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeScreen } from '../../core/testing'
import { GetAppPanel } from './get-app-panel'
import { keepInstallOffer } from './install-offer'
import { showGetApp } from './offered'

const ANDROID = 'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 Chrome/131.0 Mobile Safari/537.36'
const COMPUTER = 'Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 Chrome/131.0 Safari/537.36'
const RELEASE = { versionCode: 125, versionName: '1.2.5', size: 23_456_789 }
/**
 * Waits 20 real milliseconds inside act, so that stubbed answers arrive and their state changes
 * are drawn before the next check.
 */
const settled = () => act(() => new Promise(resolve => setTimeout(resolve, 20)))
/**
 * No React hook in spite of its name; restoreAllMocks takes the spy away after each test.
 */
const useDevice = (userAgent: string) => vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent)

beforeEach(() => fakeScreen())
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
})

test.each([
  [ANDROID, false],
  [COMPUTER, true],
])('whoever has it on a phone is offered nothing', (userAgent, offered) => {
  useDevice(userAgent)
  vi.stubGlobal('matchMedia', () => ({ matches: true }))
  expect([showGetApp(false), showGetApp(true)]).toEqual([offered, false])
})

test('a phone downloads the app, once its release is known', async () => {
  useDevice(ANDROID)
  // Takes over the promise's resolve when the panel calls fetch, so the link can be checked both
  // before and after the release arrives.
  let answer = (_: Response) => {}
  vi.stubGlobal('fetch', () => new Promise(resolve => (answer = resolve)))
  render(<GetAppPanel onDone={() => {}} />)
  const download = screen.getByRole('link', { name: 'Download for Android' })
  expect(download.getAttribute('aria-disabled')).toBe('true')
  answer(Response.json(RELEASE))
  await settled()
  expect(screen.getByText('Version 1.2.5 · 23.5 MB')).toBeTruthy()
  expect(download.getAttribute('aria-disabled')).toBe('false')
})

test("a computer installs it with the browser's offer, which can be shown once", async () => {
  useDevice(COMPUTER)
  // The 404 makes the Android card say Almost ready; the computer's card doesn't depend on it.
  vi.stubGlobal('fetch', async () => new Response('', { status: 404 }))
  const onDone = vi.fn()
  // Adds the window listeners, so it has to run before the first offer is sent.
  keepInstallOffer()
  render(<GetAppPanel onDone={onDone} />)
  await settled()
  expect(screen.getByText('Almost ready')).toBeTruthy()

  // The dismissal uses up the first offer, so the second round begins without a button and needs a
  // new event. Only the accepted round calls onDone, hence once in all.
  for (const outcome of ['dismissed', 'accepted']) {
    expect(screen.queryByRole('button', { name: 'Install VexoKX' })).toBeNull()
    const offer = new Event('beforeinstallprompt')
    act(() => void dispatchEvent(Object.assign(offer, { prompt: async () => {}, userChoice: { outcome } })))
    await userEvent.click(screen.getByRole('button', { name: 'Install VexoKX' }))
    await settled()
  }
  expect(onDone).toHaveBeenCalledOnce()
  // Accepting doesn't bring the badge by itself; this event sets installedNow, which does.
  act(() => void dispatchEvent(new Event('appinstalled')))
  expect(screen.getByText('Installed')).toBeTruthy()
})
