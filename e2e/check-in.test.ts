/*
 * Starts a check-in on a computer that gives no position and finishes it on a phone of the same
 * person. The home is set on the way, since the first check-in asks for it. The two browsers share
 * nothing but the address in the QR code and the service behind them.
 */
import { expect, test } from './sign-in'

const BANANI = { latitude: 23.7937, longitude: 90.4066, accuracy: 15 }

test('the first check-in asks for the home, and a phone finishes what a computer cannot', async ({
  page,
  browser,
  baseURL,
  signIn,
}) => {
  await signIn('jahanara', '/?go=time.home')
  const card = page.locator('[data-tour="time-checkin"]')
  await card.getByRole('button', { name: 'Check in' }).click()
  const setter = page.getByRole('dialog', { name: 'Set your home location' })
  await setter.getByRole('button', { name: /Find it on the map/ }).click()
  await setter.getByLabel('Search for a place').fill('Road 11, Banani')
  await setter.getByRole('button', { name: /Banani/ }).click()
  await setter.getByRole('button', { name: 'Save as my home' }).click()

  // this browser gives no position, so the check-in goes on to the phone
  const trouble = page.getByRole('dialog', { name: 'Allow location to check in' })
  const code = trouble.getByRole('img', { name: /^QR code for / })
  // The image's label spells out the address it encodes, so nothing has to be scanned.
  const url = (await code.getAttribute('aria-label'))?.replace('QR code for ', '') ?? ''
  // Only this context is allowed to give a position.
  const phone = await browser.newContext({
    baseURL,
    permissions: ['geolocation'],
    geolocation: BANANI,
    viewport: { width: 390, height: 844 },
  })
  const onPhone = await phone.newPage()
  const { search } = new URL(url)
  await signIn('jahanara', `/${search}`, onPhone)
  await onPhone.getByRole('button', { name: 'Check in here' }).click()
  await expect(onPhone.getByRole('heading', { name: /^Checked in at/ })).toBeVisible()

  // The computer's page wasn't reloaded: it has to hear of the phone's check-in by itself.
  await expect(page.getByText('Checked in from your phone.')).toBeVisible()
  await expect(card.getByRole('button', { name: 'Check out' })).toBeVisible()
  await expect(card).toContainText('Home · Banani')
})
