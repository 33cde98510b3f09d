/*
 * Keeps one profile open for two people in separate contexts and lets their edits cross. The first
 * stops in the middle of an address, the second saves a job title, and the first then types on and
 * saves.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './sign-in'

const SOON = { timeout: 3_000 }

test('what one person saves shows at another, who goes on typing undisturbed', async ({
  page,
  browser,
  signIn,
}) => {
  const other = await browser.newPage()
  await signIn('farhana', '/?go=people.directory', page)
  await signIn('ayesha', '/?go=people.directory', other)
  await openProfile(page)
  await openProfile(other)
  // A property of the window is lost on a reload. Finding it at the end proves that the page was
  // updated in place.
  await page.evaluate(() => Object.assign(window, { isSame: true }))

  await page.getByRole('button', { name: 'Edit contact' }).click()
  await page.getByLabel('Present address').fill('House 7, ')

  await other.getByRole('button', { name: 'Edit work' }).click()
  await other.getByLabel('Job title').fill('Lead cutter')
  await other.getByRole('button', { name: 'Save' }).click()
  await expect(page.getByText('Lead cutter').first()).toBeVisible(SOON)

  // Goes to whatever has the focus, without naming a field. Had the other's save moved the focus
  // or reset the text, "House 7, Savar" couldn't come out whole.
  await page.keyboard.type('Savar')
  await page.getByRole('button', { name: 'Save' }).click()
  await expect(other.getByText('House 7, Savar')).toBeVisible(SOON)
  expect(await page.evaluate(() => 'isSame' in window)).toBe(true)
})

async function openProfile(page: Page) {
  await page.getByPlaceholder(/^Search by/).fill('delwar')
  await page.getByRole('button', { name: /^Delwar Hossain/ }).click()
  await expect(page.getByRole('heading', { name: 'Delwar Hossain' })).toBeVisible()
}
