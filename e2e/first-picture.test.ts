/*
 * Looks at what a visitor sees while the app itself can't run, because its files hang, fail to
 * load or meet a browser that can't read them. Each obstacle is put in place before the `goto` it
 * is meant for.
 */
import { expect, test } from './sign-in'

test('the first picture waits for nothing but the page itself', async ({ page }) => {
  const isPage = (url: URL) => url.pathname === '/'
  // a line so slow that no script, look or font ever comes
  await page.route(
    url => !isPage(url),
    () => {},
  )
  // The default would wait for the load event, which the requests left hanging above hold back.
  await page.goto('/', { waitUntil: 'commit' })
  await expect(page.getByRole('img', { name: 'Opening VexoKX' })).toBeVisible()
  const isPainted = () => performance.getEntriesByName('first-contentful-paint').length > 0
  // Being visible is a matter of layout; this entry appears once the browser has really painted
  // something.
  await page.waitForFunction(isPainted)
})

test('who can’t open the app reads why, in English and Bangla', async ({ page }) => {
  const told = page.getByRole('alert')
  const script = /\/assets\/index-.*\.js/
  await page.route(script, route => route.abort())
  await page.goto('/')
  await expect(told).toHaveText([/^VexoKX didn't open\. Load this page again\./, /^VexoKX খোলেনি।/])

  // as Safari before 16.4, which can't read some of the app's patterns
  await page.addInitScript(() => {
    // The trap catches `new RegExp(...)` with a negative lookbehind and passes other patterns on.
    // Literals in the code don't go through it.
    window.RegExp = new Proxy(RegExp, {
      construct(Own, [pattern, flags]) {
        if (String(pattern).includes('(?<!')) throw new SyntaxError('invalid group specifier name')
        return new Own(pattern, flags)
      },
    })
  })
  await page.goto('/', { waitUntil: 'commit' })
  await expect(told).toHaveText([/^This browser is too old/, /^এই ব্রাউজারটি/], { timeout: 3000 })
})
