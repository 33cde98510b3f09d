/*
 * Checks that lists can be worked without a mouse: filtering and opening items, walking a list
 * with a bar over its foot, and approving and taking back a request. Much of it is about where the
 * focus lands after each step, because the next key goes to whatever has it.
 */
import { expect, test } from './sign-in'

test('a list of work is filtered, walked and opened by keys alone', async ({ page, signIn }) => {
  await signIn('imran', '/?go=projects.issues')
  await expect(page.getByRole('list', { name: 'Items' })).toBeVisible()
  await page.keyboard.press('f')
  await page.getByPlaceholder('Filter by…').fill('nadia')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('status').filter({ hasText: '2 items' })).toBeVisible()

  await expect(page.getByPlaceholder('Filter by…')).toBeHidden()
  // When the filter closes, the focus must return to its button and not get lost, or the keys that
  // follow would have no place to start from.
  await expect(page.getByRole('button', { name: 'Filter', exact: true })).toBeFocused()
  await page.keyboard.press('j')
  await page.keyboard.press('Space')
  const peek = page.getByRole('dialog', { name: 'Item' })
  await peek.getByLabel('Add an item').fill('A half-written step')
  // The first Escape only leaves the field and puts the focus on the peek; it takes a second one
  // to close it.
  await page.keyboard.press('Escape')
  await expect(peek).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(peek).toBeHidden()

  // The item that was peeked at is still the current one, so Enter opens it in full.
  await page.keyboard.press('Enter')
  await expect(page.getByRole('textbox', { name: 'Title' })).toHaveValue('Answer the comments on the collar')
})

test('what is ticked by keys never lies under the bar that says how many', async ({ page, signIn }) => {
  await signIn('ayesha', '/?go=compliance.tasks')
  await page.getByRole('tab', { name: 'All open' }).click()
  await page.getByRole('button', { name: 'Select', exact: true }).click()
  await page.getByRole('checkbox').first().focus()
  // The text is looked up anew at each use. The loop below only moves the focus, so the bar goes
  // on reading "0 selected" and is still found.
  const bar = page.getByText('0 selected').locator('..')
  for (let row = 0; row < 15; row++) {
    // Two Tabs lead from one row's checkbox to the next.
    await page.keyboard.press('Tab')
    await page.keyboard.press('Tab')
    const [ticked, over] = await Promise.all([page.locator(':focus').boundingBox(), bar.boundingBox()])
    // The lower edge of what has the focus must be above the bar's upper edge: at y 600 and 20
    // high it ends at 620, which is fine for a bar at 700.
    expect(ticked && ticked.y + ticked.height).toBeLessThan(over?.y ?? 0)
  }
})

test('an approval is taken back by keys, and the focus stays in the list', async ({ page, signIn }) => {
  await signIn('ayesha', '/?go=projects.mywork')
  const waiting = page.getByRole('region', { name: 'Waiting on you' })
  const leave = waiting.getByRole('listitem').filter({ hasText: 'Imran Khan asks for casual leave' })
  await expect(leave).toBeVisible()
  // which row comes next depends on the day
  const rows = await waiting.getByRole('listitem').allInnerTexts()
  // Only the first line of the following row is kept, enough to know it by after the list has
  // changed.
  const [next = ''] = rows[rows.findIndex(row => row.includes('Imran Khan asks')) + 1]?.split('\n') ?? []
  await leave.getByRole('button', { name: 'Approve' }).press('Enter')
  await expect(page.getByText("Imran Khan's leave is approved.")).toBeVisible()
  await expect(leave).toBeHidden()
  const focused = waiting.locator(':focus')
  // The approved row is gone together with the button that had the focus, so the focus must have
  // moved on to the row after it.
  await expect(focused).toContainText(next)

  // Takes the approval back from the message by keys alone. The row returns, yet the focus stays
  // on the row it had moved to.
  for (const key of ['Alt+t', 'Tab', 'Tab', 'Enter']) await page.keyboard.press(key)
  await expect(leave).toBeVisible()
  await expect(focused).toContainText(next)
})
