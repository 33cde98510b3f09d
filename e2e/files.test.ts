/*
 * Opens documents inside the app and watches both what is drawn and what is requested. One test
 * takes away the browser's own PDF view and looks for dark pixels on a canvas. The other runs once
 * for each of two Word files built by `outsideWord`, whose styles point at a made-up origin. A
 * route on that origin notes each requested path in `asked`, so the list must be empty while the
 * document is merely open and hold one path once its link is followed.
 */
import { outsideWord } from './outside-word'
import { expect, test } from './sign-in'

test('a phone that has no view of its own for documents shows their pages', async ({ page, signIn }) => {
  // Init scripts run before a page's own scripts, but just on loads that come later, so this must
  // stand before `signIn`.
  await page.addInitScript(() =>
    Object.defineProperty(Navigator.prototype, 'pdfViewerEnabled', { get: () => false }),
  )
  await signIn('ayesha', '/?go=time.leave')
  await page.getByRole('button', { name: 'Download as PDF' }).click()
  const first = page.getByRole('img', { name: /\.pdf, page 1 of \d/ })
  await expect(first).toBeVisible()
  const hasInk = await first.evaluate((canvas: HTMLCanvasElement) => {
    const { data } = canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height) ?? {}
    // Each pixel takes four values: red, green, blue and alpha. The remainder leaves out alpha:
    // index 6 gives 2 and counts, index 7 gives 3 and doesn't. A page of nothing but white holds
    // 255 throughout and fails.
    return data?.some((value, index) => index % 4 < 3 && value < 100)
  })
  expect(hasInk).toBe(true)

  await page.goBack()
  await expect(first).toBeHidden()
  await expect(page).toHaveURL(/go=time\.leave/)
})

const ELSEWHERE = 'https://elsewhere.example'
const links = { 'Read on': 'javascript:alert(1)', 'Sign in again': `${ELSEWHERE}/sign-in` }
/**
 * The `body::after` rule would cover the window in white, and the link would lie above even that,
 * with the higher z-index. Were either to reach beyond the document's frame, the trial click on
 * Download would fail.
 */
const styles = `
  @import url(${ELSEWHERE}/styles);
  @font-face { font-family: far; src: url(${ELSEWHERE}/font) }
  body { font-family: far; background: url(${ELSEWHERE}/picture) }
  button[class], a[href*=sign] { background: url(${ELSEWHERE}/told) }
  body::after { position: fixed; inset: 0; z-index: 9999999; background: white; content: '' }
  a { position: fixed; inset: 0; z-index: 99999999 }`

/** Makes the pages' own styles unreadable, so that the text is drawn plainly, as this other part wants it. */
const plain = {
  'word/theme.xml': '<',
  'mammoth/style-map': `p => img[src='${ELSEWHERE}/plain']`,
}

for (const [name, parts] of Object.entries({ 'Application.docx': {}, 'Plain application.docx': plain }))
  test(`${name} from outside keeps to its place and asks nobody for anything`, async ({ page, signIn }) => {
    const asked: string[] = []
    // Set on the context rather than the page, so that it also answers the tab which the link
    // opens later.
    await page.context().route(`${ELSEWHERE}/**`, route => {
      asked.push(new URL(route.request().url()).pathname)
      return route.fulfill({ contentType: 'text/html', body: '<p>Elsewhere</p>' })
    })
    await signIn('ayesha', '/?go=documents.hub')
    await page.locator('main input[type=file]').setInputFiles({
      name,
      mimeType: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
      buffer: outsideWord({ links, styles, parts }),
    })
    await page.getByRole('button', { name: /^To sort/ }).click()
    // a second try finds the first one's beside its own
    await page.getByRole('button', { name, exact: true }).first().click()
    // a notice may offer the same
    const open = page.getByRole('dialog').getByRole('button', { name: 'Open', exact: true })
    await open.click()
    const link = page.frameLocator(`iframe[title="${name}"]`).getByRole('link', { name: 'Sign in again' })
    await expect(link).toBeVisible()
    // fails where something lies over it
    await page.getByRole('button', { name: 'Download' }).click({ trial: true })
    // Checked after the link is visible: before the document is drawn, an empty list would prove
    // nothing.
    expect(asked).toEqual([])

    // The wait starts before the key is pressed, since a tab that opened sooner would be missed.
    const opened = page.context().waitForEvent('page')
    await link.press('Enter')
    const tab = await opened
    await expect(tab.getByText('Elsewhere')).toBeVisible()
    // A null opener means that the new tab has no hold on the app's window.
    expect(await tab.evaluate(() => opener)).toBeNull()
    expect(asked).toEqual(['/sign-in'])

    // The new tab may be in front, and Escape is meant for the app. It has to close the document
    // but leave the dialog beneath, whose Open button is looked for last.
    await page.bringToFront()
    await page.keyboard.press('Escape')
    await expect(link).toBeHidden()
    await expect(open).toBeVisible()
  })
