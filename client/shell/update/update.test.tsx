/*
 * Runs the update card and the strip against an offer passed in through `offerUpdate`. The offer
 * outlives a render, so after each test the screen is unmounted and the offer then withdrawn.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test, vi } from 'vitest'
import { UpdateCard } from './update-card'
import { offerUpdate, type UpdateOffer } from './update-offer'
import { UpdateStrip } from './update-strip'

vi.mock('../../ui/backdrop/dither-band', () => ({ DitherBand: () => null }))

afterEach(() => {
  cleanup()
  offerUpdate()
})

/**
 * Wrapped in `act` so that whatever listens to the offer has rendered before the next line looks
 * at the screen.
 */
const offer = (changes: Partial<UpdateOffer> = {}) =>
  act(() => offerUpdate({ kind: 'apk', version: '2.4.1', act: async () => undefined, ...changes }))

test('an update starts once however often it is pressed, and can be tried again when it fails', async () => {
  // Holds the reject of the latest `start`, which stays pending until this is called, so the
  // second press lands while the first still runs.
  let fail = () => {}
  const start = vi.fn(() => new Promise<undefined>((_, reject) => (fail = () => reject(new Error('no')))))
  render(<UpdateCard />)
  expect(screen.queryByRole('button')).toBeNull()
  offer({ act: start, notes: 'Faster on slow phones.' })
  const card = screen.getByRole('button', { name: /Update VexoKX.*Version 2\.4\.1 is ready/ })
  await userEvent.dblClick(card)
  expect(start).toHaveBeenCalledTimes(1)
  await act(async () => fail())
  expect(screen.getByRole('status').textContent).toBe("That didn't start. Try again in a moment.")
  await userEvent.click(card)
  expect(start).toHaveBeenCalledTimes(2)
})

test('a strip that somebody hid comes back with the next version', async () => {
  const strip = () => screen.queryByRole('region', { name: 'Update' })?.textContent
  const { dataset } = document.documentElement
  render(<UpdateStrip />)
  offer()
  expect([strip(), dataset.ustrip]).toEqual(['Version 2.4.1 is readyUpdate', ''])
  await userEvent.click(screen.getByRole('button', { name: 'Hide until the next update' }))
  // The same version again: the strip stays hidden and the attribute on the root element stays
  // away.
  offer()
  expect([strip(), dataset.ustrip]).toEqual([undefined, undefined])
  offer({ kind: 'web', version: undefined })
  expect(strip()).toBe('A new version is readyRefresh')
})
