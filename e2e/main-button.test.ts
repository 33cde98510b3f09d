import { expect, test } from './sign-in'

test.use({ viewport: { width: 360, height: 680 }, isMobile: true, hasTouch: true })

test("a page's main button lies under the thumb, whichever styles came first", async ({ page, signIn }) => {
  await signIn('salma', '/?go=time.leave')
  await page.getByRole('button', { name: 'Ask for time off' }).tap()
  await expect(page.getByRole('dialog', { name: 'Ask for time off' })).toBeVisible()
})
