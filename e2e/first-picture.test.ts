import { expect, test } from './sign-in'

test('the first picture waits for nothing but the page itself', async ({ page }) => {
  const isPage = (url: URL) => url.pathname === '/'
  // a line so slow that no script, look or font ever comes
  await page.route(
    url => !isPage(url),
    () => {},
  )
  await page.goto('/', { waitUntil: 'commit' })
  await expect(page.getByRole('img', { name: 'Opening VexoKX' })).toBeVisible()
  const isPainted = () => performance.getEntriesByName('first-contentful-paint').length > 0
  await page.waitForFunction(isPainted)
})
