/*
 * Opens every page the app lists, for two people on two screen sizes, while each service method
 * answers after a delay of its own. A script put into the page records layout shifts, answerApart
 * tells when the calls have come to rest, and the sum of the shifts must then stay under the
 * limit.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './sign-in'

const SCREENS = { computer: { width: 1280, height: 820 }, phone: { width: 390, height: 844 } }
const MOST_MOVED = 0.05

for (const who of ['ayesha', 'jahanara'])
  for (const [screen, viewport] of Object.entries(SCREENS))
    test(`nothing jumps on a ${screen} while ${who}'s pages load, whichever answer is slow`, async ({
      page,
      signIn,
    }) => {
      test.setTimeout(900_000)
      await page.setViewportSize(viewport)
      await signIn(who)
      await expect(page.locator('main h1')).toBeVisible()
      const pages = await page.evaluate(() => window.vkxPages?.() ?? [])
      // The delays begin only after the sign-in, so they slow the pages measured below and not the
      // way in.
      const answered = await answerApart(page)
      // Runs anew before the scripts of each page opened from here on, so every goto starts with
      // an empty list of shifts.
      await page.addInitScript(noteShifts)
      for (const key of pages) {
        await page.goto(`/?go=${key}`)
        await expect(page.locator(`main[data-page="${key}"]`), key).toBeVisible()
        await answered()
        const shifts = await page.evaluate(() => window.shifts)
        const moved = shifts.reduce((sum, { value }) => sum + value, 0)
        // A soft expectation notes the failure and lets the loop go on, so one run names all the
        // pages that jump.
        expect.soft(moved, `${key}: ${JSON.stringify(shifts)}`).toBeLessThan(MOST_MOVED)
      }
    })

/** Each method takes its own time, the same one in every run. Answers how to wait until all is quiet. */
async function answerApart(page: Page) {
  let waiting = 0
  let quietSince = 0
  await page.route('**/api', async route => {
    waiting++
    const { fn = '', args = [] } = route.request().postDataJSON() ?? {}
    // A legacy call carries the real method as its first argument, and the delay goes by that one.
    await new Promise(resolve => setTimeout(resolve, delayOf(fn === 'legacy' ? args[0] : fn)))
    // a page that was left takes its calls along
    await route
      .fetch()
      .then(response => route.fulfill({ response }))
      .catch(() => {})
    waiting--
    quietSince = Date.now()
  })
  // Quiet means no call under way and none finished in the last 300 ms, which leaves time for a
  // call that follows from an answer.
  return () => expect.poll(() => !waiting && Date.now() - quietSince > 300, { intervals: [100] }).toBe(true)
}

/**
 * Gives 0 to 400 ms. For the name "ab" it goes from 7 to (7 × 31 + 97) % 401 = 314, then to (314 ×
 * 31 + 98) % 401 = 208.
 */
const delayOf = (method: string) =>
  [...method].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 401, 7)

interface Shift {
  value: number
  of: string[]
}

declare global {
  interface Window {
    shifts: Shift[]
  }
}

/**
 * Sent to the browser as text, so it can use nothing from outside its own body.
 */
function noteShifts() {
  window.shifts = []
  const note = (entry: PerformanceEntry & Partial<LayoutShift>) => {
    const { value = 0, hadRecentInput, sources = [] } = entry
    const of = sources.map(({ node }) => node?.textContent?.slice(0, 40) ?? '')
    // Shifts right after a click or key are marked by the browser as expected and don't count.
    if (!hadRecentInput) window.shifts.push({ value, of })
  }
  new PerformanceObserver(list => list.getEntries().forEach(note)).observe({
    type: 'layout-shift',
    buffered: true,
  })
}

/** Not among the types of every browser. */
interface LayoutShift {
  value: number
  hadRecentInput: boolean
  sources: { node: Node | null }[]
}
