/*
 * Uploads a text file, files it under a new title and finds it again, then opens other documents
 * through the quick search. The first test also makes sure that such a detour leaves the search on
 * the page as it was. The second goes from a document to the request it belongs to.
 */
import { expect, test } from './sign-in'

test('an upload is sorted, found by a word inside it, and Back leads to where it was opened', async ({
  page,
  signIn,
}) => {
  await signIn('ayesha', '/?go=documents.hub')
  // `exact` counts for plain strings only; a regular expression matches by its own rules.
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true })
  // The word searched for later, "lentils", is in the text alone, not in the file's name or the
  // title given below. A hit can therefore only come from what is inside.
  await page.locator('main input[type=file]').setInputFiles({
    name: 'Canteen.txt',
    mimeType: 'text/plain',
    buffer: Buffer.from('The canteen committee wants more lentils.'),
  })
  await expect(page.getByText('1 added.')).toBeVisible()
  const justAdded = page.getByRole('region', { name: 'Just added' })
  await expect(justAdded.getByText('Waiting in To sort for you to check and file.')).toBeVisible()
  await justAdded.getByRole('button', { name: 'To sort' }).click()
  await justAdded.getByRole('button', { name: 'Close' }).click()
  await expect(button('Canteen.txt')).toBeVisible()
  await page.getByLabel('Title').first().fill('Canteen wishes')
  await button('File it').first().click()
  await expect(page.getByText('Filed.', { exact: true })).toBeVisible()

  await button(/^All documents/).click()
  await page.getByLabel('Search documents').fill('lentils')
  await expect(button('Canteen wishes')).toBeVisible()
  // That another document is gone shows that the list was really narrowed.
  await expect(button('Factory lease')).toBeHidden()

  // another one is looked up meanwhile
  await page.keyboard.press('ControlOrMeta+k')
  await page.getByRole('combobox').fill('Factory lease')
  await page.getByRole('option', { name: /Factory lease/ }).click()
  const sheet = page.getByRole('dialog', { name: 'Factory lease' })
  await expect(sheet.getByText('HR and owners')).toBeVisible()
  // Escape has to close the sheet alone: the search behind it keeps its word and its result.
  await page.keyboard.press('Escape')
  await expect(sheet).toBeHidden()
  await expect(page.getByLabel('Search documents')).toHaveValue('lentils')
  await expect(button('Canteen wishes')).toBeVisible()
})

test('a document that was looked up leads to the request it came with', async ({ page, signIn }) => {
  await signIn('ayesha', '/?go=documents.hub')
  // A key press isn't tried again, so the page has to be there before the shortcut.
  await expect(page.getByLabel('Search documents')).toBeVisible()
  await page.keyboard.press('ControlOrMeta+k')
  await page.getByRole('combobox').fill('Paper for sick leave')
  await page
    .getByRole('option', { name: /Paper for sick leave/ })
    .first()
    .click()
  await page.getByRole('button', { name: 'Open in Time' }).click()
  await expect(page.getByRole('dialog', { name: /sick leave$/ })).toBeVisible()
})
