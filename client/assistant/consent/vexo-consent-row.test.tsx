/*
 * Checks the consent row together with its dialog against a faked service: the text for each
 * status, the way from allowing to withdrawing, and what stays after a failure. Screen, token and
 * service are set up for each test and cleared after it, so that no test sees another's state.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { VexoConsent } from '../../../model/assistant/consent'
import { setToken } from '../../core/identity'
import { fakeScreen, fakeService } from '../../core/testing'
import { VexoConsentRow } from './vexo-consent-row'

const user = userEvent.setup()
const provider = (id: string, name: string) => ({ id, name, what: 'a model' })
const three = [
  provider('google', 'Google'),
  provider('deepinfra', 'DeepInfra'),
  provider('anthropic', 'Anthropic'),
]

beforeEach(() => {
  fakeScreen()
  setToken('ayesha')
})
afterEach(() => {
  cleanup()
  setToken('')
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

// In the first case 20:00 UTC on 2 March has to read as 3 March, so the row may not simply cut the
// day out of the timestamp. The second has no providers and still has to name Google.
test.each<[VexoConsent, RegExp]>([
  [
    { status: 'allowed', providers: three, grantedAt: '2026-03-02T20:00:00Z' },
    /your uploads to Google, DeepInfra and Anthropic, since 3 Mar 2026\./,
  ],
  [{ status: 'allowed', providers: [] }, /your uploads to Google\./],
  [{ status: 'changed', providers: three }, /so Vexo will ask again/],
  [{ status: 'none', providers: three }, /Nothing of yours is sent/],
])('says where consent stands: %j', async (consent, text) => {
  fakeService(() => ({ ok: true, data: consent }))
  render(<VexoConsentRow />)
  await screen.findByText(text)
})

test('it is given for the providers that were shown, and withdrawn again', async () => {
  // Stands in for what the service has stored: the handler below changes it, and each call gets
  // its current value back.
  let consent: VexoConsent = { status: 'none', providers: three }
  const heard = vi.fn()
  addEventListener('vkx:vexo-consent', heard)
  const service = fakeService(({ fn }) => {
    if (fn === 'vexo.consent.allow') consent = { ...consent, status: 'allowed' }
    if (fn === 'vexo.consent.withdraw') consent = { ...consent, status: 'none' }
    return { ok: true, data: consent }
  })
  render(<VexoConsentRow />)
  await user.click(await screen.findByRole('button', { name: 'Allow' }))
  // Waits for the dialog, where this sentence appears only because 'anthropic' is among the three.
  await screen.findByText(/Anthropic works under your company's own agreement/)
  // `getByRole` throws on two matches, so this also relies on the row's own Allow being hidden
  // from the accessibility tree while the dialog is open.
  await user.click(screen.getByRole('button', { name: 'Allow' }))
  await user.click(await screen.findByRole('button', { name: 'Withdraw' }))
  await screen.findByRole('button', { name: 'Allow' })
  // The first call is the row's read on mount, hence `slice(1)`. The platform is 'ios' because
  // everything that isn't Android counts as that.
  expect(service.sent.slice(1).map(({ fn, args }) => [fn, ...args])).toEqual([
    ['vexo.consent.allow', ['google', 'deepinfra', 'anthropic'], 'ios'],
    ['vexo.consent.withdraw'],
  ])
  // One event for allowing and one for withdrawing; the read on mount raises none.
  expect(heard).toHaveBeenCalledTimes(2)
  removeEventListener('vkx:vexo-consent', heard)
})

test('a failure keeps what is known, and offers another try', async () => {
  // Switched during the test: the first read fails, the second works, and the withdrawal fails
  // again.
  let fails = true
  fakeService(() =>
    fails
      ? { ok: false, code: 'error', error: 'Busy.' }
      : { ok: true, data: { status: 'allowed', providers: [] } },
  )
  render(<VexoConsentRow />)
  const again = await screen.findByRole('button', { name: 'Try again' })
  fails = false
  await user.click(again)
  const withdraw = await screen.findByRole('button', { name: 'Withdraw' })
  fails = true
  const told = vi.spyOn(toast, 'error')
  await user.click(withdraw)
  expect(told).toHaveBeenCalledWith('Busy.')
  // `getByText` matches the whole text, so "Not allowed" wouldn't pass: the badge has to be as it
  // was before the failed withdrawal.
  screen.getByText('Allowed')
})
