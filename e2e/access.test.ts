/*
 * Follows access changes from an owner's sheet to what they do for the person concerned. The first
 * test keeps asking the API with a token taken before the changes, so it proves that the server
 * refuses, not merely that a screen hides something. The second gives somebody rights and then
 * signs in as them to see the pages open.
 */
import { expect, test } from './sign-in'

// both change Moriom's access, and of two changes at once the second is refused
test.describe.configure({ mode: 'default' })

test('what an owner switches off is refused at once, whatever the other one has open', async ({
  page,
  signIn,
}) => {
  await signIn('moriom')
  await expect(page.locator('main h1')).toBeVisible()
  // Taken before the owner signs in on the same page, so it still stands for the first person
  // later on.
  const token = await page.evaluate(() => localStorage.getItem('vkx.t') ?? '')
  // Gives the `ok` of a direct call: true when the directory may be read, false when it is
  // refused.
  const directory = async () => {
    const answer = await page.request.post('/api', { data: { t: token, fn: 'people.dir', args: [] } })
    return (await answer.json()).ok
  }
  expect(await directory()).toBe(true)

  await signIn('ayesha', '/?go=access')
  const save = page.getByRole('button', { name: 'Save', exact: true })
  const setPeople = async (level: string) => {
    // The button's name depends on the present setting, so both names match and the helper works
    // for switching off as well as back.
    await page.getByRole('button', { name: /^(As their role|Customised)/ }).click()
    await page.getByRole('radiogroup', { name: 'People level' }).getByText(level, { exact: true }).click()
    await save.click()
    // Save goes away once the change is through; asking the API sooner could still meet the old
    // access.
    await expect(save).toBeHidden()
  }
  await page.getByRole('button', { name: /^Moriom Akter/ }).click()
  await setPeople('Off')
  expect(await directory()).toBe(false)
  await expect(page.getByText('People: off')).toBeVisible()
  await setPeople('As their role')
  expect(await directory()).toBe(true)

  await page.getByRole('switch', { name: 'Sign-in for Moriom Akter' }).click()
  await expect(page.getByText("Nothing: they can't sign in")).toBeVisible()
  // Shutting off sign-in has to stop the token already in use, not just the next sign-in.
  expect(await directory()).toBe(false)
  // Switched on again, as the next test signs the same person in.
  await page.getByRole('switch', { name: 'Sign-in for Moriom Akter' }).click()
  await expect(page.getByText('Moriom can sign in again.')).toBeVisible()
})

test('an accountant gets salaries and the books from their access sheet alone', async ({ page, signIn }) => {
  await signIn('ayesha', '/?go=access')
  await page.getByRole('button', { name: /^Moriom Akter/ }).click()
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('radio', { name: 'Custom' }).click()
  // Waits for the notice of each change before making the next, as two at once would be refused.
  await expect(page.getByText('Moriom: Compliance own tasks.')).toBeVisible()
  await sheet.getByRole('switch', { name: 'Salary for Moriom Akter' }).click()
  await expect(page.getByText('Salary on for Moriom.')).toBeVisible()
  await sheet.getByRole('button', { name: /^As their role/ }).click()
  await page
    .getByRole('radiogroup', { name: 'Money level' })
    .getByText('As People admin', { exact: true })
    .click()
  await page.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(page.getByText('Money: as People admin')).toBeVisible()

  // A fresh sign-in as the accountant, who should now find the pay check and the books.
  await signIn('moriom', '/?go=compliance.salary')
  await expect(page.getByRole('button', { name: /^Check .* pay$/ })).toBeVisible()
  await signIn('moriom', '/?go=money.home')
  await expect(page.getByRole('heading', { name: 'Where the money went' })).toBeVisible()
})
