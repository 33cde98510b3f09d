/*
 * Writes in a channel under awkward conditions: with no line and a closed tab, and on a narrow
 * phone. The first test compares three screens, one of another person and two tabs of the writer,
 * which have to agree on the same two messages. The others measure whether the message box and its
 * buttons keep to the small screen.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './sign-in'

const GENERAL = '/?go=chat&c=general'

test('what is written without a line outlives its tab, and arrives once and in order', async ({
  page,
  context,
  browser,
  signIn,
}) => {
  // A context of its own, so the reader stays online while the writer's is cut off.
  const reader = await browser.newPage()
  await signIn('tanvir', GENERAL, reader)
  await signIn('nadia', GENERAL)
  await expect(composer(page)).toBeVisible()
  await context.setOffline(true)
  for (const text of ['The lift is stuck', 'It works again']) {
    await composer(page).fill(text)
    await composer(page).press('Control+Enter')
  }
  await expect(said(page)).toHaveText([/The lift is stuck/, /It works again/])
  // The tab closes before the line is back, so the messages can't have left from it; only what the
  // browser context keeps can bring them back.
  await page.close()
  await context.setOffline(false)

  // Two tabs open at once, and both find the messages that wait. If each sent them, the exact
  // lists below would be too long.
  const tabs = [await context.newPage(), await context.newPage()]
  await Promise.all(tabs.map(tab => tab.goto(GENERAL)))
  for (const screen of [reader, ...tabs]) {
    await expect(said(screen)).toHaveText([/The lift is stuck/, /It works again/])
    await expect(screen.locator('[data-local]')).toHaveCount(0)
  }
})

test('a long message that somebody answers on a phone leaves them the way out of it', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 360, height: 640 })
  await signIn('rokeya', GENERAL)
  await composer(page).fill(
    'The gate at the back stays closed until the new guard is here, so come in at the front',
  )
  await composer(page).press('Control+Enter')
  await page.locator('[data-mid]', { hasText: 'The gate at the back' }).hover()
  await page.getByRole('button', { name: 'Quote and reply' }).last().click()
  await expect(page.getByRole('button', { name: "Don't quote" })).toBeInViewport({ ratio: 1 })
})

test('an empty message box is one line high on a phone, however long the name of the conversation', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 360, height: 640 })
  await signIn('imran', '/?go=chat')
  await page.getByText('November shipment').first().click()
  const box = page.getByRole('textbox', { name: 'Message #November shipment' })
  await expect(box).toBeVisible()
  // The order matters: the box is measured empty first, and again only after the fill. A label
  // that wraps onto a second line would make the empty one higher.
  const [empty, filled] = [await box.boundingBox(), await box.fill('Hello').then(() => box.boundingBox())]
  expect(empty?.height).toBe(filled?.height)
})

const composer = (page: Page) => page.getByRole('textbox', { name: 'Message #General' })

/**
 * Leaves out whatever else the channel holds, so order and number concern these two messages
 * alone.
 */
const said = (page: Page) =>
  page.locator('[data-mid]').filter({ hasText: /The lift is stuck|It works again/ })
