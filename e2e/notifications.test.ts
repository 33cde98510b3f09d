/*
 * Follows news from the person who causes it to the one it is meant for. The first two tests use a
 * page for each person and check that the news arrives and leads to the right place. The third
 * changes which kinds are mailed, and the last hands a push message straight to the service worker
 * through the browser's developer protocol.
 */
import { expect, test } from './sign-in'

test('the bell rings within seconds for what a colleague asks, and leads there', async ({
  page,
  browser,
  baseURL,
  signIn,
}) => {
  // Waiting begins before the sign-in that sets off the request. It is awaited before the
  // colleague acts, so that the page is already listening by then.
  const listening = page.waitForRequest('**/live/stream')
  await signIn('imran')
  await listening
  // The name matches any number, so the same locator holds while the count goes up and down again.
  const bell = page.getByLabel(/^Notifications, \d+ unread$/)
  const before = Number(await bell.textContent())

  const colleague = await browser.newPage({ baseURL })
  await signIn('nadia', '/?go=time.leave', colleague)
  await colleague.getByRole('button', { name: 'Ask for time off' }).first().click()
  await colleague.getByRole('button', { name: 'Send request' }).click()
  // With 3 unread before, the bell must show 4 within two seconds, and 3 again once the
  // notification has been opened.
  await expect(bell).toHaveText(String(before + 1), { timeout: 2_000 })
  await expect(page.getByText('Nadia Islam asks for casual leave')).toBeVisible()

  await bell.click()
  await page
    .getByRole('dialog', { name: 'Notifications' })
    .getByRole('button', { name: /Nadia Islam asks/ })
    .first()
    .click()
  await expect(page.locator('main[data-page="time.leave"]')).toBeVisible()
  await expect(bell).toHaveText(String(before))
})

test('whoever gets a warning is led to it on their phone, past all else on their profile', async ({
  page,
  browser,
  baseURL,
  signIn,
}) => {
  await signIn('nusrat', '/?go=people.directory')
  await page.getByRole('button', { name: /^Sumi Rani Das/ }).click()
  await page.getByRole('button', { name: 'Send warning' }).click()
  await page.getByLabel("What it's about").fill('Left the line twice without a word.')
  await page.getByRole('dialog').getByRole('button', { name: 'Send warning' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page.getByText('Left the line twice').first()).toBeVisible()

  const phone = await browser.newPage({ baseURL, viewport: { width: 360, height: 740 } })
  await signIn('sumi', '/?go=projects.mywork', phone)
  await phone.getByText('Nusrat Jahan sent you a written warning').first().click()
  const answer = phone.getByRole('button', { name: 'Acknowledge' }).first()
  // Being on the page isn't enough: the profile has to be scrolled to the warning by itself.
  await expect(answer).toBeInViewport()

  // whoever comes back is where they were
  const name = phone.getByRole('heading', { level: 1 })
  // The wheel acts where the pointer is, so the pointer is first put over the middle of the
  // content.
  await phone.mouse.move(180, 400)
  await expect(async () => {
    // Far more than the page's height, to end at the top. It is repeated in case the page is still
    // moving by itself.
    await phone.mouse.wheel(0, -20_000)
    await expect(name).toBeInViewport({ timeout: 1_000 })
  }).toPass()
  await phone.getByRole('button', { name: 'Home', exact: true }).click()
  await expect(phone.locator('main[data-page=home]')).toBeVisible()
  await phone.goBack()
  await expect(answer).toBeAttached()
  // The warning is there again but the top of the page is in view: coming back keeps the scroll
  // position and doesn't lead to the warning a second time.
  await expect(name).toBeInViewport()
})

test('what reaches somebody is chosen by keyboard, and stays chosen', async ({ page, signIn }) => {
  await signIn('jahanara', '/?go=notify.prefs')
  const email = page.getByRole('switch', { name: 'Leave and attendance: Email' })
  await expect(email).toBeChecked()
  await email.focus()
  await page.keyboard.press('Space')
  // Waits for the save to be confirmed, since a reload could cut the request off.
  await expect(page.getByRole('status').filter({ hasText: 'Saved' })).toBeVisible()
  await page.reload()
  await expect(email).not.toBeChecked()
})

test('a message to this browser is shown', async ({ page, signIn, context, baseURL }) => {
  await context.grantPermissions(['notifications'], { origin: baseURL ?? '' })
  await signIn('imran')
  // Just the waiting matters here; the registration belongs to the page and is of no use to the
  // test.
  await page.evaluate(() => navigator.serviceWorker.ready.then(() => undefined))
  const devTools = await context.newCDPSession(page)
  // The listener stands before `ServiceWorker.enable`, which sets off the reports. The first
  // registration settles the promise, and later ones change nothing.
  const worker = new Promise<string>(found =>
    devTools.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
      if (registrations[0]) found(registrations[0].registrationId)
    }),
  )
  await devTools.send('ServiceWorker.enable')
  const message = { title: 'Nadia Islam', body: 'Asks for leave', link: '/' }
  const shown = () =>
    page.evaluate(async () => {
      const worker = await navigator.serviceWorker.ready
      // Notifications can't leave the page as they are, so each becomes a text such as "Nadia
      // Islam: Asks for leave".
      return (await worker.getNotifications()).map(({ title, body }) => `${title}: ${body}`)
    })
  // a worker that only just began may miss the first one
  await expect(async () => {
    // Each try sends the message anew, and `toContain` doesn't mind if it is shown more than once.
    await devTools.send('ServiceWorker.deliverPushMessage', {
      origin: baseURL ?? '',
      registrationId: await worker,
      data: JSON.stringify(message),
    })
    expect(await shown()).toContain('Nadia Islam: Asks for leave')
  }).toPass()
})
