/*
 * Goes through the pages that the navigation offers two people, on a computer and on a phone, and
 * checks each for faults, barriers and squeezed content. The list of pages comes from the running
 * app, so a new page is covered without a change here. Faults are gathered by listeners from
 * before sign-in on. A second set of tests opens things on top of each other with the keyboard and
 * closes them again.
 */
import type { Page } from '@playwright/test'
import { findBarriers } from './barriers'
import { expect, test } from './sign-in'
import { findSqueezed } from './squeezed'

const SCREENS = {
  computer: { width: 1280, height: 820, colorScheme: 'light' },
  phone: { width: 390, height: 844, colorScheme: 'dark' },
} as const

/** Opens every page that the navigation offers this person, as it grows with the modules. */
for (const who of ['ayesha', 'jahanara'])
  for (const [screen, { colorScheme, ...viewport }] of Object.entries(SCREENS))
    test(`${who} opens every page on a ${screen}`, async ({ page, signIn }) => {
      test.setTimeout(900_000)
      await page.setViewportSize(viewport)
      // colours are judged as they are at rest
      await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' })
      // Listens before the first page loads, so trouble during sign-in counts too. The same array
      // goes on filling afterwards.
      const faults = watchFaults(page)
      await signIn(who)
      await expect(page.locator('main h1')).toBeVisible()
      const pages = await page.evaluate(() => window.vkxPages?.() ?? [])
      // Without this an empty list would pass, as the loop would have nothing to check.
      expect(pages).toContain('people.directory')
      for (const key of pages) {
        await page.goto(`/?go=${key}`)
        await expect(page.locator(`main[data-page="${key}"]`), key).toBeVisible()
        await expect(page.locator('main h1, main h2').first(), key).toBeVisible()
        // Nothing may still be loading, or the checks below would judge a half-filled page.
        await expect(page.locator('main [aria-busy=true]'), key).toHaveCount(0)
        // The list is never emptied, so the run stops at the first page after which a fault is
        // known, and `key` names it.
        expect(faults, key).toEqual([])
        expect(await findBarriers(page), key).toEqual([])
        expect(await findSqueezed(page), key).toEqual([])
        if (screen === 'computer') await expectRoomBesideAssistant(page, key)
      }
    })

/**
 * Opens the assistant, checks the page beside it at full width and at 1100 px, and puts everything
 * back: the next page is to be judged at the old size with the panel closed.
 */
async function expectRoomBesideAssistant(page: Page, key: string) {
  const screen = page.viewportSize() ?? SCREENS.computer
  await page.keyboard.press('Control+j')
  await expect(page.locator('[data-vexo-panel]')).toBeVisible()
  for (const width of [screen.width, 1100]) {
    await page.setViewportSize({ ...screen, width })
    // Polled, because the page may take a moment to settle after each change of width.
    await expect.poll(() => findSqueezed(page), `${key} beside the assistant at ${width} px`).toEqual([])
  }
  await page.setViewportSize(screen)
  await page.keyboard.press('Control+j')
  // what was a step into the page while there was less room is one no more: until then, going elsewhere is called off
  await expect.poll(() => page.evaluate(() => history.state?.layer ?? 0), key).toBe(0)
}

/** A page, what opens on it, and what opens on top of that. */
const OVERLAYS = [
  ['time.leave', 'Ask for time off', 'Open the calendar'],
  ['projects.list', 'New project', 'Ayesha Rahman'],
  ['documents.hub', /^Fire drill on Thursday/, 'More actions'],
] as const

for (const [screen, { colorScheme, ...viewport }] of Object.entries(SCREENS))
  test(`what opens on a ${screen} is for everybody, and Escape leads back step by step`, async ({
    page,
    signIn,
  }) => {
    await page.setViewportSize(viewport)
    await page.emulateMedia({ colorScheme, reducedMotion: 'reduce' })
    await signIn()
    await expect(page.locator('main h1')).toBeVisible()
    for (const [key, first, second] of OVERLAYS) {
      await page.goto(`/?go=${key}`)
      const opener = page.locator('main').getByRole('button', { name: first }).first()
      // `press` focuses the button first, which is what lets the last check ask for the focus back
      // there.
      await opener.press('Enter')
      const panel = page.getByRole('dialog').first()
      const inner = panel.getByRole('button', { name: second }).first()
      await inner.press('Enter')
      // Radix puts what floats, such as a menu or a popover, into this wrapper.
      const top = page.locator('[data-radix-popper-content-wrapper]')
      await expect(top, key).toBeVisible()
      expect(await findBarriers(page), key).toEqual([])
      // One Escape closes one layer: the floating part goes and the focus returns to the button
      // inside the panel. The second Escape does the same for the panel and its opener.
      await page.keyboard.press('Escape')
      await expect(top, key).toBeHidden()
      await expect(inner, key).toBeFocused()
      expect(await findBarriers(page), key).toEqual([])
      await page.keyboard.press('Escape')
      await expect(panel, key).toBeHidden()
      await expect(opener, key).toBeFocused()
    }
  })

/** A crashed page, an error in the console, or a call that the service doesn't know. */
function watchFaults(page: Page) {
  const faults: string[] = []
  page.on('pageerror', error => faults.push(error.message))
  page.on('console', message => message.type() === 'error' && faults.push(message.text()))
  page.on('response', async response => {
    if (!response.url().endsWith('/api')) return
    // An answer that isn't JSON becomes undefined and is passed over here.
    const answer = await response.json().catch(() => undefined)
    // The start of the request, up to 200 characters, tells which call it was.
    if (answer?.code === 'unknown') faults.push(`unknown: ${response.request().postData()?.slice(0, 200)}`)
  })
  return faults
}
