import type { Page } from '@playwright/test'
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
  const finger = { x: x + 9, y: y + 9 }
  const secondTap = await tapWhatComesNext(page, finger)
  await page.mouse.click(finger.x, finger.y)
  expect(await secondTap.evaluate(({ hit }) => hit)).toMatch(/^Mark done/)
  await expect(ticks).toHaveCount(waiting - 1)
  // a moment after the list came to rest, the next row hears as ever
  await page.evaluate(() => new Promise(drawn => requestAnimationFrame(() => requestAnimationFrame(drawn))))
  await page.waitForTimeout(500)
  await page.mouse.click(finger.x, finger.y)
  await expect(ticks).toHaveCount(waiting - 2)
})

/** Taps in the page itself, as a busy machine sends a second tap too late to be one; answers the name of what was hit. */
const tapWhatComesNext = (page: Page, finger: { x: number; y: number }) =>
  page.evaluateHandle(({ x, y }) => {
    const first = document.elementFromPoint(x, y)?.closest('button')
    const hit = new Promise<string>(done => {
      const look = () => {
        const next = document.elementFromPoint(x, y)?.closest('button')
        if (!next || next === first) return requestAnimationFrame(look)
        const tap = { bubbles: true, cancelable: true, clientX: x, clientY: y, detail: 1 }
        next.dispatchEvent(new PointerEvent('pointerdown', tap))
        next.dispatchEvent(new PointerEvent('click', tap))
        return done(next.ariaLabel ?? '')
      }
      look()
    })
    return { hit }
  }, finger)
