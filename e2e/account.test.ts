/*
 * Runs one account in two separate browser sessions. The choice of clock has to reach both, while
 * signing out may end only the session it was made in.
 */
import { expect, test } from './sign-in'

test('somebody reads times their way on every device, and signs out of one of them', async ({
  page,
  browser,
  signIn,
}) => {
  // A page from `browser` has its own storage, so its sign-in is a second session.
  const other = await browser.newPage()
  await signIn('lipi', '/?go=settings.account')
  await signIn('lipi', '/?go=settings.account', other)
  await page.getByRole('radio', { name: /12-hour/ }).click()
  await expect(page.getByText(/^\d{1,2}:\d\d [ap]m$/).first()).toBeVisible()
  await other.reload()
  await expect(other.getByText(/^\d{1,2}:\d\d [ap]m$/).first()).toBeVisible()

  // Read before signing out, to show afterwards that the server refuses it too.
  const token = await page.evaluate(() => localStorage.getItem('vkx.t') ?? '')
  await page.locator('main').getByRole('button', { name: 'Sign out', exact: true }).click()
  await expect(page.getByLabel('Work email')).toBeVisible()
  const answer = await page.request.post('/api', { data: { t: token, fn: 'boot', args: [] } })
  expect((await answer.json()).code).toBe('auth')
  await other.reload()
  await expect(other.getByRole('heading', { name: 'My account' })).toBeVisible()
})
