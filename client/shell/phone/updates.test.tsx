/*
 * Checks the update offer from the pure choice in pickUpdate up to the sheet and the forced screen
 * on the page. Each test starts with empty storage, a new fake phone and a fetch that answers from
 * the table in answers. Tests change that table as they go to play a new release, a lost
 * connection or a gate that changes its mind.
 */
import { act, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { fakePhone } from '../../core/phone/fake-phone'
import { useUpdateOffer } from '../update/update-offer'
import { fetchAndroidRelease, pickUpdate } from './android-release'
import { isSideLoaded } from './check-for-update'
import { showForcedUpdate } from './forced-update-screen'
import { UpdateSheet } from './update-sheet'

const release = { versionCode: 121, versionName: '2.4.1', size: 12_000_000 }
/**
 * Keyed by path. beforeEach renews just the release answer, so another path keeps what a test gave
 * it until someone sets it again.
 */
const answers: Record<string, () => Response | Promise<Response>> = {}
let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  localStorage.clear()
  phone = fakePhone()
  // The address has to be absolute, since new URL without a base throws on a relative one. A path
  // that isn't in the table gives undefined in place of a response.
  vi.stubGlobal('fetch', async (url: string) => answers[new URL(url).pathname]?.())
  answers['/app/android.json'] = () => Response.json(release)
})

// The clock stands at 1 in each row. Put off until 2 is still ahead, so nothing is offered; until
// 1 has already been reached, so the release is offered again.
test.each([
  ['the same build', 121, {}, undefined],
  ['an older build', 120, {}, { release, required: false }],
  ['one that was put off', 120, { code: 121, until: 2 }, undefined],
  ['one that was put off long ago', 120, { code: 121, until: 1 }, { release, required: false }],
])('%s is offered', (_name, installed, later, offered) => {
  expect(pickUpdate(release, installed, { code: 0, until: 0, ...later }, 1)).toEqual(offered)
})

// The same put-off that hides the release in the table above has no effect here, because 120 is
// below the minimum of 121.
test('a build below the least one must move on, put off or not', () => {
  const least = { ...release, minVersionCode: 121 }
  expect(pickUpdate(least, 120, { code: 121, until: 2 }, 1)?.required).toBe(true)
})

test('an answer counts for ten minutes, and longer while there is no other', async () => {
  // Just the date is faked, so promises and real timers go on as usual.
  vi.useFakeTimers({ toFake: ['Date'] })
  expect(await fetchAndroidRelease()).toEqual(release)
  // This answer lacks the name and size, so it would show as undefined if it were used. The next
  // call still gives the first release, which proves that the kept answer counts.
  answers['/app/android.json'] = () => Response.json({ versionCode: 122 })
  expect(await fetchAndroidRelease()).toEqual(release)
  vi.advanceTimersByTime(600_000)
  // The ten minutes are over and the request fails, so the old answer is given once more. That
  // doesn't renew its time: the call after it asks again, without the clock having moved.
  answers['/app/android.json'] = () => Promise.reject(new TypeError('offline'))
  expect(await fetchAndroidRelease()).toEqual(release)
  answers['/app/android.json'] = () => Response.json({ versionCode: 122 })
  expect(await fetchAndroidRelease()).toBeUndefined()
  vi.useRealTimers()
})

test.each([
  ['com.android.vending', false],
  ['com.android.chrome', true],
])('an app that %s installed is ours to update: %s', async (installer, ours) => {
  fakePhone({ installer: async () => installer })
  expect(await isSideLoaded()).toBe(ours)
})

test('Later rests for six hours, while the frame goes on offering', async () => {
  render(
    <>
      <UpdateSheet />
      <Offer />
    </>,
  )
  await userEvent.click(await screen.findByRole('button', { name: 'Update' }))
  expect(phone.openPage).toHaveBeenCalledWith(expect.stringMatching(/\/app\/vexokx-android\.apk$/))
  expect(screen.getByText('Version 2.4.1 · 12.0 MB')).toBeTruthy()
  await userEvent.click(screen.getByRole('button', { name: 'Later' }))
  // Coming back to the app makes the sheet check again. The put-off release must not reopen it,
  // while the offer in the frame is still there.
  await act(async () => phone.happens.active(true))
  expect(screen.queryByRole('dialog')).toBeNull()
  expect(screen.getByText('Offered: 2.4.1')).toBeTruthy()
})

test('a refused build is let through only by the gate, whatever else asks for the update', async () => {
  const reload = vi.fn()
  // A copy of location with a reload that can be counted, as the real one can't be watched in the
  // test page.
  vi.stubGlobal('location', { ...location, reload })
  answers['/app/gate'] = () => Response.json({ update: true })
  await act(async () => showForcedUpdate({ platform: 'android', message: '', versionName: '2.4' }))
  // A second call while the screen stands must not add another: the lookups by role below throw if
  // they find two.
  await act(async () => showForcedUpdate({ platform: 'android', message: '' }))
  // The minimum makes the sheet's own offer a required one, so two things now want to hold back
  // the page. The forced screen has to stay within reach and the sheet has to give way.
  answers['/app/android.json'] = () => Response.json({ ...release, minVersionCode: 121 })
  const { container: sheet } = render(<UpdateSheet />)
  await screen.findByText('This update is needed to keep using VexoKX.')
  expect(sheet.inert).toBe(true)
  expect(document.getElementById('vkx-forced-update')?.inert).toBe(false)
  const tryAgain = screen.getByRole('button', { name: 'Try again' })
  await userEvent.click(tryAgain)
  expect(screen.getByRole('status').textContent).toBe('This version still needs updating.')

  // A check that fails on return to the app leaves the message as it was. The same failure after
  // pressing Try again is told to the person.
  answers['/app/gate'] = () => new Response('', { status: 502 })
  await act(async () => phone.happens.active(true))
  expect(screen.getByRole('status').textContent).toBe('This version still needs updating.')
  await userEvent.click(tryAgain)
  expect(screen.getByRole('status').textContent).toMatch(/^Can't reach VexoKX/)

  // The gate's yes removes the screen and reloads once, without a press.
  answers['/app/gate'] = () => Response.json({ update: false })
  await act(async () => phone.happens.active(true))
  expect(reload).toHaveBeenCalledOnce()
  expect(screen.queryByRole('alertdialog')).toBeNull()
  // or it would stop this build once more
  expect(localStorage.getItem('vkx.update.seen')).toBeNull()
  vi.unstubAllGlobals()
})

/**
 * Takes the place of the frame, which reads the offer through its own hook and not through the
 * sheet.
 */
const Offer = () => <p>Offered: {useUpdateOffer()?.version}</p>
