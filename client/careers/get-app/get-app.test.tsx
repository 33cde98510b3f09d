/*
 * Renders the get-app page for a chosen browser identity and release answer, then checks which way
 * of installing it offers. `open` swaps the user agent and `fetch` before it renders, so the page
 * meets both on its first draw. The hooks set up the screen before a test and clear page, spies
 * and globals after it.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakeScreen } from '../../core/testing'
import { GetAppPage } from './get-app-page'

const ANDROID = 'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 Chrome/131.0 Mobile Safari/537.36'
const IPAD =
  'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 Version/17.0 Safari/605.1.15'

beforeEach(() => fakeScreen(390))
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

/**
 * Unless a release is passed, the promise never settles, so the fetch stays pending and the page
 * is held in its checking state.
 */
function open(device: string, release: Promise<unknown> = new Promise(() => {})) {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(device)
  vi.stubGlobal('fetch', async () => Response.json(await release))
  const onDone = vi.fn()
  render(<GetAppPage company={null} email="rina@mail.test" onDone={onDone} />)
  return onDone
}

test('an Android phone downloads the app once there is one, and is told another way until then', async () => {
  open(ANDROID)
  expect(screen.getByText(/^Your team works in VexoKX/).textContent).toContain('rina@mail.test')
  const download = screen.getByRole('link', { name: 'Download for Android' })
  expect(download.getAttribute('aria-disabled')).toBe('true')

  // Two pages in one document would make the queries ambiguous, and the hook cleans up only after
  // the whole test.
  cleanup()
  open(ANDROID, Promise.resolve({ versionCode: 3, versionName: '1.4', size: 24_600_000 }))
  expect(await screen.findByText('Version 1.4, 24.6 MB')).toBeTruthy()

  cleanup()
  // A size without a version doesn't count as a release.
  open(ANDROID, Promise.resolve({ size: 24_600_000 }))
  expect(await screen.findByText('The Android app is almost ready.')).toBeTruthy()
})

test('an iPad that calls itself a Mac gets the steps of an iPhone, and leaving is remembered', async () => {
  // The hooks don't undo `defineProperty`, so the last line puts 0 back; `configurable` is what
  // allows that second definition.
  Object.defineProperty(navigator, 'maxTouchPoints', { configurable: true, value: 5 })
  const onDone = open(IPAD)
  expect(screen.getByText('Add VexoKX to your Home Screen')).toBeTruthy()
  await userEvent.click(screen.getByRole('button', { name: 'Skip for now' }))
  expect(onDone).toHaveBeenCalledOnce()
  expect(localStorage.getItem('vkx.getapp.seen')).toBe('1')
  Object.defineProperty(navigator, 'maxTouchPoints', { configurable: true, value: 0 })
})
