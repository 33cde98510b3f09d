/*
 * Follows one course through two people: Ayesha builds, publishes and assigns it, and Ashraf takes
 * it on a phone, fails the test, tries again and passes. Each half needs the one before, since the
 * phone finds only what was published and given out.
 */
import { expect, test } from './sign-in'

test('a course is built and given out, and passed after a first failed try', async ({
  page,
  signIn,
  browser,
}) => {
  await signIn('ayesha', '/?go=training.builder')
  const title = page.getByRole('textbox', { name: 'Title', exact: true })
  await title.fill('Fire drill')
  await page.getByRole('button', { name: 'Add Reading' }).click()
  await page.getByLabel('Text').fill('Leave by the nearest stairs. Never take the lift.')
  await page.getByRole('button', { name: 'Done' }).click()
  await page.getByRole('button', { name: 'Add a lesson' }).click()
  await page.getByRole('button', { name: 'Add Quiz question' }).click()
  await page.getByLabel('The question').fill('Which way out?')
  // No answer is marked as the right one here; the steps on the phone count on it being the first.
  await page.getByLabel('Answer 1', { exact: true }).fill('The stairs')
  await page.getByLabel('Answer 2', { exact: true }).fill('The lift')
  await page.getByRole('switch', { name: 'Checkpoint test' }).click()
  await page.getByRole('button', { name: 'Publish' }).click()
  await expect(page.getByText('Published v1')).toBeVisible()

  await page.getByRole('button', { name: 'Close' }).click()
  // The list can hold other courses, so the Assign button is looked for only in the row with this
  // title.
  const row = page.locator('[data-peek-to]', { hasText: 'Fire drill' })
  await row.getByRole('button', { name: 'Assign' }).click()
  const dialog = page.getByRole('dialog')
  await dialog.getByLabel('Search people').fill('Ashraf')
  await dialog.getByRole('checkbox').click()
  await dialog.getByRole('button', { name: 'Assign', exact: true }).click()
  await expect(page.getByText('Assigned to 1 person')).toBeVisible()

  const phone = await browser.newPage({ viewport: { width: 390, height: 844 } })
  // The third argument signs Ashraf in on the phone's page, which has a context of its own, so
  // Ayesha stays signed in on the first.
  await signIn('ashraf', '/?go=training.home', phone)
  await phone.getByRole('button', { name: /Fire drill/ }).click()
  await phone.getByRole('button', { name: 'Continue' }).click()
  await phone.getByRole('button', { name: 'Start the next lesson' }).click()
  // Wrong on purpose. With a single question in the test, one wrong answer makes the score 0%.
  await phone.getByRole('radio', { name: 'The lift' }).click()
  await phone.getByRole('button', { name: 'Check my answers' }).click()
  await expect(phone.getByText('You scored 0%')).toBeVisible()
  await phone.getByRole('button', { name: 'Go back to the lessons' }).click()
  await phone.getByRole('radio', { name: 'The stairs' }).click()
  // The first try was sent with the button; this one goes by Enter from the chosen answer, so both
  // ways are covered.
  await phone.keyboard.press('Enter')
  await expect(phone.getByText('Test passed')).toBeVisible()
  await phone.getByRole('button', { name: 'Continue' }).click()
  // Passing the test does not end the course: it still has to be sent in before the person is told
  // they passed.
  await phone.getByRole('button', { name: 'Send it in' }).click()
  await expect(phone.getByRole('heading', { name: 'You passed. Well done.' })).toBeVisible()
})
