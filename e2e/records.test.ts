/*
 * Walks through pages that have places of their own inside them, the folders of a record and the
 * editor of a job. Back has to leave these in the right order and without losing anything unasked.
 * The middle test takes one file through its whole life: added, opened, moved and withdrawn.
 */
import { expect, test } from './sign-in'

test.use({ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true })

test('on a phone Back leads out of the folders of a record, then off its page', async ({ page, signIn }) => {
  await signIn('jahanara', '/?go=people.me')
  const heading = (name: string) => page.getByRole('heading', { name, exact: true })
  // The person's own page is visited first, so that Back has somewhere to arrive at the end.
  await expect(heading('Jahanara Khatun')).toBeVisible()
  await page.goto('/?go=people.records')
  await page.getByRole('button', { name: /^Training/ }).click()
  await page.getByRole('button', { name: /^Certificates/ }).click()
  await expect(page.getByText('Fire safety training')).toBeVisible()
  await page.goBack()
  await expect(heading('Training')).toBeVisible()
  // From Training, Back goes straight to the page before the records, with no stop at the list of
  // folders.
  await page.goBack()
  await expect(page).toHaveURL(/people\.me/)
})

test('a file is added where its name belongs, opened, moved and withdrawn', async ({ page, signIn }) => {
  await signIn('jahanara', '/?go=people.records')
  await expect(page.getByRole('heading', { name: 'Your records' })).toBeVisible()
  // The suggestion rests on this name: "Passport" is what leads to ID scans. The ending is dropped
  // where the file is listed.
  const name = 'Passport.png'
  await page.locator('input[type=file]').setInputFiles({
    name,
    mimeType: 'image/png',
    buffer: Buffer.from(
      'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
      'base64',
    ),
  })
  await expect(page.getByText('Suggested from the file name')).toBeVisible()
  await page.getByRole('button', { name: 'Add to ID scans' }).click()
  await expect(page.getByText('Added to Identity › ID scans')).toBeVisible()

  await page.getByRole('button', { name: 'Passport', exact: true }).click()
  await expect(page.getByRole('dialog').getByRole('img', { name: /Passport/ })).toBeVisible()
  await page.keyboard.press('Escape')

  // Opens the file's menu anew for each step, as choosing an item closes it.
  const more = (step: string) =>
    page
      .getByRole('button', { name: 'More for Passport' })
      .click()
      .then(() => page.getByRole('menuitem', { name: step }).click())
  await more('Move to…')
  await page.getByRole('radio', { name: 'Other' }).check()
  await page.getByRole('button', { name: 'Move', exact: true }).click()
  await expect(page.getByText('Moved to Other')).toBeVisible()
  // The file now lies in Other, so the test leaves Identity for the view of all folders, where its
  // menu can be reached again.
  await page.getByRole('button', { name: 'Identity' }).click()
  await page.getByRole('button', { name: 'All folders' }).click()
  await more('Withdraw…')
  await page.getByLabel('Why').fill('Uploaded twice')
  await page.getByRole('button', { name: 'Withdraw', exact: true }).click()
  await expect(page.getByText("Withdrawn. It's kept, read only.")).toBeVisible()
  // Withdrawing takes the file out of this list, although the message says that it's kept.
  await expect(page.getByRole('button', { name: 'Passport', exact: true })).toBeHidden()
})

test('the copy of a job stands in its editor, not the job that people apply for', async ({
  page,
  signIn,
}) => {
  // Replaces the phone's size set for this file, before the page first loads. Touch stays switched
  // on.
  await page.setViewportSize({ width: 1280, height: 820 })
  await signIn('ayesha', '/?go=hiring.jobs')
  await page.getByRole('button', { name: 'Accounts officer', exact: true }).click()
  await expect(page.getByLabel('Job title')).toHaveValue('Accounts officer')
  // Looks in the page's header alone and for the exact word, so that an "Open" elsewhere doesn't
  // count.
  const state = (name: string) => page.locator('main header').getByText(name, { exact: true })
  await expect(state('Open')).toBeVisible()
  await page.locator('main header').getByRole('button', { name: 'More', exact: true }).click()
  await page.getByRole('menuitem', { name: 'Copy as a new job' }).click()
  await expect(state('Draft')).toBeVisible()
  await page.getByLabel('Job title').fill('Cost accountant')
  await page.goBack()
  await page.getByRole('button', { name: 'Leave without saving' }).click()
  // "Open" is the state of the job that was copied. Seeing it again shows that Back left the copy
  // and that copying didn't turn the job itself into a draft.
  await expect(state('Open')).toBeVisible()
})
