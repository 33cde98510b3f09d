import { expect, test } from './sign-in'

test('a phone that has no view of its own for documents shows their pages', async ({ page, signIn }) => {
  await page.addInitScript(() =>
    Object.defineProperty(Navigator.prototype, 'pdfViewerEnabled', { get: () => false }),
  )
  await signIn('ayesha', '/?go=time.leave')
  await page.getByRole('button', { name: 'Download as PDF' }).click()
  const first = page.getByRole('img', { name: /\.pdf, page 1 of \d/ })
  await expect(first).toBeVisible()
  const hasInk = await first.evaluate((canvas: HTMLCanvasElement) => {
    const { data } = canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height) ?? {}
    return data?.some((value, index) => index % 4 < 3 && value < 100)
  })
  expect(hasInk).toBe(true)

  await page.goBack()
  await expect(first).toBeHidden()
  await expect(page).toHaveURL(/go=time\.leave/)
})
