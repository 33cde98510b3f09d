import { expect, test } from './sign-in'

test('a double tap answers one row, not the next one that slides under the finger', async ({
  page,
  signIn,
}) => {
  await signIn('ayesha', '/?go=compliance.tasks')
  const ticks = page.getByRole('button', { name: /^Mark done/ })
  await expect(ticks.first()).toBeVisible()
  const waiting = await ticks.count()
  const { x = 0, y = 0 } = (await ticks.first().boundingBox()) ?? {}
  for (const _tap of ['first', 'second']) await page.mouse.click(x + 9, y + 9)
  await expect(ticks).toHaveCount(waiting - 1)
  // a moment later the next row hears as ever
  await page.waitForTimeout(500)
  await page.mouse.click(x + 9, y + 9)
  await expect(ticks).toHaveCount(waiting - 2)
})
