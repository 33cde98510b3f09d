/*
 * Uses the assistant's panel from the outside: it asks, accepts what is offered, and looks for the
 * effect on the page next to it or under it. The tests share two helpers, one that finds the panel
 * and one that opens it if need be and sends a question. Phone and computer sizes both occur,
 * because the panel and the page compete for room.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './sign-in'

test('a yes changes the open page, and what an answer names is one tap away', async ({ page, signIn }) => {
  await signIn('rokeya', '/?go=projects.mywork')
  await ask(page, 'Add a task: Check the fire doors')
  await panel(page).getByRole('button', { name: 'Yes, do it' }).click()
  // Nothing is reloaded in between, so the open page has to take up the new task by itself.
  await expect(page.locator('main').getByText('Check the fire doors').first()).toBeVisible()
  await page.getByRole('button', { name: 'Close Vexo' }).click()

  await page.setViewportSize({ width: 390, height: 844 })
  await ask(page, 'Find “fire doors”')
  await panel(page)
    .getByRole('link', { name: /Check the fire doors/ })
    .first()
    .click()
  await expect(panel(page)).toBeHidden()
  await expect(page.locator('main[data-page="projects.issue"]')).toContainText('Check the fire doors')
  // the button that opened the panel has the focus again, but nothing to say
  await expect(page.getByRole('tooltip')).toHaveCount(0)
})

test('what was drafted on a phone goes from the message box to everybody, and says so', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 390, height: 844 })
  await signIn('rokeya', '/?go=chat&c=general')
  const box = page.getByRole('textbox', { name: 'Message #General' })
  await box.fill('pls use the side gate tomorow')
  await page.getByRole('button', { name: 'Improve with Vexo' }).click()
  await panel(page).getByRole('button', { name: 'Put in the message box' }).click()
  const message = 'Please use the side gate tomorrow.'
  // The draft has to replace what was typed, not follow it: the box must hold exactly this text.
  await expect(box).toHaveValue(message)
  await page.getByRole('button', { name: 'Send', exact: true }).click()
  await expect(page.locator('[data-mid]').filter({ hasText: message }).last()).toContainText(
    'drafted with Vexo',
  )
})

test('beside the assistant a notice keeps all its buttons', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 1024, height: 768 })
  await signIn('hasina')
  await page.getByRole('button', { name: 'Vexo', exact: true }).click()
  const hide = page.getByRole('button', { name: 'Hide until tomorrow' }).first()
  // Without a box the edge counts as 0, which no visible button lies left of, so the check below
  // can't pass before the panel is there.
  const edge = async () => (await panel(page).boundingBox())?.x ?? 0
  // Both boxes are measured anew on each try, as the page may still be making room. A button at
  // 600 that is 120 wide ends at 720: it passes with the panel at 730, not at 700.
  await expect
    .poll(async () => {
      const box = await hide.boundingBox()
      return box && box.x + box.width < (await edge())
    })
    .toBe(true)
})

/** Asks once the assistant has finished with what came before. */
async function ask(page: Page, question: string) {
  if (await panel(page).isHidden()) await page.getByRole('button', { name: 'Vexo', exact: true }).click()
  await panel(page).getByRole('textbox', { name: 'Message Vexo' }).fill(question)
  // The click itself waits until a button called Send is there and enabled.
  await panel(page).getByRole('button', { name: 'Send' }).click()
}

const panel = (page: Page) => page.locator('[data-vexo-panel]')
