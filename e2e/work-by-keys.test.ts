import { expect, test } from './sign-in'

test('a list of work is filtered, walked and opened by keys alone', async ({ page, signIn }) => {
  await signIn('imran', '/?go=projects.issues')
  await expect(page.getByRole('list', { name: 'Items' })).toBeVisible()
  await page.keyboard.press('f')
  await page.getByPlaceholder('Filter by…').fill('nadia')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('status').filter({ hasText: '2 items' })).toBeVisible()

  await expect(page.getByPlaceholder('Filter by…')).toBeHidden()
  await expect(page.getByRole('button', { name: 'Filter', exact: true })).toBeFocused()
  await page.keyboard.press('j')
  await page.keyboard.press('Space')
  const peek = page.getByRole('dialog', { name: 'Item' })
  await peek.getByLabel('Add an item').fill('A half-written step')
  await page.keyboard.press('Escape')
  await expect(peek).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(peek).toBeHidden()

  await page.keyboard.press('Enter')
  await expect(page.getByRole('textbox', { name: 'Title' })).toHaveValue('Answer the comments on the collar')
})
