/*
 * Prints pages to PDF and judges them by their sheets. `sheets` gives one word for each sheet, so
 * its length is the number of sheets.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './sign-in'

const sheets = async (page: Page) => {
  // Latin-1 turns each byte into one character, so a pattern can search the binary file. A box of
  // 842 by 595 counts as wide.
  const pdf = (await page.pdf({ preferCSSPageSize: true })).toString('latin1')
  const sizes = [...pdf.matchAll(/\/MediaBox \[0 0 (\S+) (\S+)\]/g)]
  return sizes.map(([, width, height]) => (Number(width) > Number(height) ? 'wide' : 'tall'))
}

test('a page is printed to its end, a certificate alone on its sheet', async ({ page, signIn }) => {
  await signIn('ayesha', '/?go=people.directory')
  const row = page.getByText('Hasina Banu')
  await expect(row).toBeVisible()
  expect((await sheets(page)).length).toBeGreaterThan(1)

  await row.click()
  await page.getByText('Needle safety on the line').click()
  await expect(page.getByRole('document', { name: /page 1 of 1/ })).toBeVisible()
  expect(await sheets(page)).toEqual(['wide'])
})
