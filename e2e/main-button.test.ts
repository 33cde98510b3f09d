/*
 * Checks on a small touch screen that buttons which stay in place can be reached and don't cover
 * each other. The tests tap rather than click, and measure positions where being visible would say
 * too little.
 */
import { expect, test } from './sign-in'

test.use({ viewport: { width: 360, height: 680 }, isMobile: true, hasTouch: true })

test("a page's main button lies under the thumb, whichever styles came first", async ({ page, signIn }) => {
  await signIn('salma', '/?go=time.leave')
  // A tap waits until the button itself would receive it, so it fails where something else lies on
  // top.
  await page.getByRole('button', { name: 'Ask for time off' }).tap()
  await expect(page.getByRole('dialog', { name: 'Ask for time off' })).toBeVisible()
})

test('it lies above a bar that waits to save, not on its button', async ({ page, signIn }) => {
  await signIn('ayesha', '/?go=compliance.salary&view=people')
  await page.getByRole('button', { name: 'Tahmina Begum' }).tap()
  await page.getByLabel('Loan repayment (৳)').fill('500')
  await page.keyboard.press('Escape')
  const [add, save] = ['Add someone', 'Save profiles'].map(name => page.getByRole('button', { name }))
  await expect(async () => {
    const [above, below] = [await add?.boundingBox(), await save?.boundingBox()]
    // The lower edge of the upper button must lie above the top of the lower one: 500 + 48 = 548
    // passes against 560. While "Save profiles" has no box its top counts as 0, and the try is
    // repeated.
    expect((above?.y ?? 0) + (above?.height ?? 0)).toBeLessThan(below?.y ?? 0)
  }).toPass()
})

test('what can be done with ticked candidates stays in sight, however long their list', async ({
  page,
  signIn,
}) => {
  await signIn('farhana', '/?go=hiring.candidates&view=table')
  await page.getByRole('checkbox').first().tap()
  // Unlike `toBeVisible`, this fails for a button that is scrolled out of sight.
  await expect(page.getByRole('button', { name: 'Turn down 1' })).toBeInViewport()
})
