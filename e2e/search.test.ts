/*
 * Uses the search box and the directory's quick view largely by keyboard. Results are judged by
 * which option comes first and by the heading of the page that Enter leads to. The tests wait for
 * a main heading before the first shortcut, as keys pressed before the app is up would be lost.
 * Later keys go to whatever has the focus, so the order of steps matters.
 */
import { expect, test } from './sign-in'

test('a colleague is found, opened and found again by keys alone', async ({ page, signIn }) => {
  await signIn('shirin')
  await expect(page.locator('main h1')).toBeVisible()
  const searchFor = async (text: string) => {
    await page.keyboard.press('Control+k')
    await page.keyboard.type(text)
  }
  const found = page.getByRole('option', { name: /Nusrat Jahan/ })

  // The spaces are on purpose: they mustn't spoil the match, and the search is remembered further
  // down as "nusrat", without them.
  await searchFor(' nusrat ')
  await expect(found).toBeVisible()
  await page.keyboard.press('Enter')
  await expect(page.locator('main h1')).toHaveText('Nusrat Jahan')

  // Types nothing, so the box opens with what was searched for before.
  await searchFor('')
  await expect(page.getByRole('option').first()).toHaveText('nusrat')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Enter')
  // Had Enter run the remembered search, the colleague would be listed again.
  await expect(found).toBeHidden()
  // No field is named, so this also shows that the focus is back in the search box.
  await page.keyboard.type('holid')
  await page.keyboard.press('Enter')
  await expect(page.locator('main h1')).toHaveText('Holidays')
})

test('everyday words lead to what people mean by them', async ({ page, signIn }) => {
  await signIn('ayesha')
  await expect(page.locator('main h1')).toBeVisible()
  await page.keyboard.press('Control+k')
  const box = page.getByRole('combobox')
  for (const [word, first] of [
    ['salary', 'Salary'],
    ['payslip', 'See my pay slips'],
    ['certificate', 'New letter or send a file'],
    ['password', 'My account'],
    ['new employee', 'Invite someone'],
    ['new notice', 'Post a notice'],
    ['leave request', 'Ask for time off'],
    ['department', 'Departments'],
    ['company address', 'Company details'],
    ['letterhead', 'Letter templates and letterhead'],
    ['working week', 'Working week and office hours'],
    ['expense', 'Record money out'],
  ] as const) {
    await box.fill(word)
    // A plain text has to match the whole option, so "Salary" wouldn't be met by a longer title
    // that contains it.
    await expect(page.getByRole('option').first()).toHaveText(first)
  }
  // The box still holds the last word of the list, "expense", and Enter opens its first option. A
  // pair added at the end would change what is opened here.
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog', { name: 'Money out' })).toBeVisible()
  await expect(page.getByRole('textbox', { name: 'Amount' })).toBeFocused()
})

test('a search that gets no answer says so and still leads to pages', async ({ page, signIn }) => {
  await signIn('shirin')
  await expect(page.locator('main h1')).toBeVisible()
  await page.route('**/api', async (route, request) => {
    // Fails the search alone and lets other calls through, so that the rest of the app works as
    // usual.
    if (!request.postData()?.includes('search.all')) return route.continue()
    await route.fulfill({ json: { ok: false, code: 'error', error: 'Something went wrong on our side.' } })
  })
  await page.keyboard.press('Control+k')
  await page.keyboard.type('leave')
  await expect(page.getByText("Search didn't answer. Something went wrong on our side.")).toBeVisible()
  // A search that failed mustn't look like one that found nothing.
  await expect(page.getByText('Nothing matches')).toBeHidden()
  await expect(page.getByRole('option', { name: 'Leave', exact: true })).toBeVisible()
})

test('Space shows a profile over the directory, which stays as it is', async ({ page, signIn }) => {
  await signIn('ayesha', '/?go=people.directory')
  const row = page.getByRole('button', { name: /^Tahmina Begum/ })
  const panel = page.getByRole('dialog', { name: 'Peek' })
  // The pointer alone picks the row; it is neither clicked nor given the focus.
  await row.hover()
  await page.keyboard.press('Space')
  await expect(panel.getByRole('heading', { name: 'Tahmina Begum' })).toBeVisible()
  await page.keyboard.press('Space')
  await expect(panel).toBeHidden()
  await expect(page.locator('main h1')).toHaveText('People')

  // The pointer hasn't moved, so Space shows the same person again.
  await page.keyboard.press('Space')
  await panel.getByRole('button', { name: 'Open full page' }).click()
  await expect(page.locator('main h1')).toHaveText('Tahmina Begum')
  await page.goBack()
  await expect(page.locator('main h1')).toHaveText('People')
})
