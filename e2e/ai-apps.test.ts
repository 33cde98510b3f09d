/*
 * Takes an outside AI app through its whole first day: sign-in, consent in the browser, then a
 * message it wants to send for somebody. A small local server answers at the app's callback
 * address, so the browser has somewhere to land after consent. The app asks for the same message
 * before and after the approval, and the two answers show whether the approval made the
 * difference.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { outsideApp } from '../service/ai-apps/testing'
import { findBarriers } from './barriers'
import { expect, test } from './sign-in'
import { findSqueezed } from './squeezed'

test('somebody signs in for their AI app, lets it in, and says yes to what it asks for', async ({
  page,
  signIn,
  baseURL,
}) => {
  // Port 0 lets the system pick a free port, so the callback address is put together from what the
  // server got.
  const server = createServer((_request, response) => response.end('Back in the app')).listen(0)
  const home = `http://localhost:${(server.address() as AddressInfo).port}/callback`
  const app = outsideApp(baseURL ?? '', home, 'Tally')
  await app.signIn()
  await page.goto(app.kept.asks.href)
  await expect(page.getByText('Sign in to connect your AI app to VexoKX.')).toBeVisible()
  await signIn('tanvir')
  await expect(page.getByRole('heading', { name: '“Tally” wants to work in VexoKX as you' })).toBeVisible()
  for (const colorScheme of ['light', 'dark'] as const) {
    await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' })
    expect(await findBarriers(page)).toEqual([])
  }
  await page.getByRole('button', { name: 'Allow and go back' }).click()
  await page.waitForURL(url => url.href.startsWith(home))
  // The app gets the landing address whole, with whatever consent added to its query.
  await app.connect(new URL(page.url()))
  server.close()

  const tell = () => app.use('message_send', { who: 'Imran', what: 'The samples are here' })
  expect(await tell()).toContain('not done yet')
  // The request stays open while both screens show it; approving comes after the loop, on the wide
  // light one.
  for (const [width, colorScheme] of [
    [390, 'dark'],
    [1280, 'light'],
  ] as const) {
    await page.setViewportSize({ width, height: 820 })
    await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' })
    await page.goto('/?go=ai')
    await expect(page.getByText('The samples are here')).toBeVisible()
    expect([await findBarriers(page), await findSqueezed(page)]).toEqual([[], []])
  }
  await page.getByRole('button', { name: /^Approve/ }).click()
  await expect(page.getByText('Approved. Go back to the app on this computer to carry on.')).toBeVisible()
  expect(await tell()).toMatch(/^Approved and done/)
})
