/*
 * Walks a new founder from the mailed code through the welcome and the compliance questions, then
 * gives the same address to somebody in the sample company and moves between the two companies on
 * a phone. A second test enters through a link and expects its target once the welcome is gone.
 * Both sign in with enterWithCode. The steps of the first test build on each other and can't be
 * reordered.
 */
import type { Page } from '@playwright/test'
import { findBarriers } from './barriers'
import { mailed, mailedCode } from './mailed'
import { expect, test } from './sign-in'
import { findSqueezed } from './squeezed'

/**
 * The first founder signs up with this address, giveAddress hands it to a second person, and the
 * mail for both is looked up by it.
 */
const EMAIL = 'karim@textiles.example'

test('a founder opens their company, comes back on their phone, and goes to the other one they work for', async ({
  page,
  browser,
  signIn,
}) => {
  // it answers every question on its way
  test.slow()
  // A page made from the browser has a context of its own, so the founder, the owner on the page
  // fixture and the phone share no cookies or storage, and three sign-ins can stand side by side.
  const founder = await browser.newPage()
  await enterWithCode(founder)
  await founder.getByLabel('Your full name').fill('Karim Uddin')
  await founder.getByLabel('Company name').fill('Karim Textiles')
  await founder.getByRole('checkbox').click()
  await founder.getByRole('button', { name: 'Create Karim Textiles' }).click()

  const welcome = founder.getByRole('dialog', { name: 'Welcome to VexoKX' })
  // What follows the creation of a company gets up to a minute here, far more than an ordinary
  // expectation waits.
  await expect(welcome.getByRole('heading', { name: 'Welcome, Karim.' })).toBeVisible({ timeout: 60_000 })
  await founder.keyboard.press('Enter')
  await welcome.getByRole('button', { name: 'Restaurant' }).click()
  await welcome.getByRole('button', { name: 'Continue' }).click()
  await welcome.getByRole('button', { name: /^Filings and deadlines/ }).click()
  await welcome.getByRole('button', { name: 'Continue' }).click()
  await welcome.getByRole('button', { name: "I'll do this later" }).click()
  // The words in the list only tell the reader which step is passed; the loop presses Next once
  // for each, so twice.
  for (const _ of ['in one place', 'the search']) await welcome.getByRole('button', { name: 'Next' }).click()
  await welcome.getByRole('button', { name: 'Get started' }).click()
  await expect(welcome).toBeHidden()

  await setUpCompliance(founder)
  await expect(founder.getByRole('heading', { name: 'Compliance', exact: true })).toBeInViewport()
  await founder.goto('/?go=home')
  await expect(founder.locator('main h1')).toContainText('Karim')

  // Opening the search is itself one of the six steps, so the count must go from 0 to 1 after
  // nothing more than a look at it.
  await founder.getByRole('button', { name: /^Getting started 0 of 6 done/ }).click()
  await founder.getByRole('button', { name: /^Find anything/ }).click()
  await expect(founder.getByRole('dialog', { name: 'Search' })).toBeVisible()
  await founder.keyboard.press('Escape')
  await expect(founder.getByRole('button', { name: /^Getting started 1 of 6 done/ })).toBeVisible()

  await signIn('ayesha')
  // This has to come after the founder signed up and before the phone enters: from here on the
  // address belongs to two people, and the code must still lead to Karim's company, with no
  // welcome shown again.
  await giveAddress(page, 'Babul Miah')
  const phone = await browser.newPage({ viewport: { width: 390, height: 844 } })
  await enterWithCode(phone)
  await expect(phone.locator('main h1')).toContainText('Karim')
  await expect(phone.getByRole('dialog')).toBeHidden()

  // The mailed link carries a key of its own, and opening it switches the phone from Karim to
  // Babul. The menu then has to lead back without another sign-in.
  await phone.goto(await mailed(EMAIL, /\/\?k=[\w.]+/))
  await expect(phone.locator('main h1')).toContainText('Babul')
  await phone.getByRole('button', { name: 'Open menu' }).click()
  await phone.getByRole('button', { name: /^Babul Miah/ }).click()
  await phone.getByRole('menuitem', { name: 'Karim Textiles' }).click()
  await expect(phone.locator('main h1')).toContainText('Karim')
})

test('a founder who came by a link is greeted first, and then finds what it opens', async ({ page }) => {
  // The link asks for a page and for something to open on it. Both must outlast the code, the
  // sign-up form and the welcome, as the last expectation shows.
  await enterWithCode(page, 'salma@textiles.example', '/?go=settings.connectors&open=csv')
  await page.getByLabel('Your full name').fill('Salma Begum')
  await page.getByLabel('Company name').fill('Salma Textiles')
  await page.getByRole('checkbox').click()
  await page.getByRole('button', { name: 'Create Salma Textiles' }).click()
  const welcome = page.getByRole('dialog', { name: 'Welcome to VexoKX' })
  await welcome.getByRole('button', { name: "Let's set it up" }).click({ timeout: 60_000 })
  await welcome.getByRole('button', { name: 'Restaurant' }).click()
  await welcome.getByRole('button', { name: 'Skip', exact: true }).click()
  await expect(welcome).toBeHidden()
  await expect(page.getByRole('dialog', { name: /CSV/ })).toBeVisible()
})

/** Each answer brings the next question, and the last one opens it. */
async function setUpCompliance(founder: Page) {
  // Before it goes on, each press checks the question on screen for barriers and for squeezed
  // texts. The button's name is passed as the message, so a failure tells at which question it
  // happened.
  const press = async (name: string) => {
    const button = founder.getByRole('button', { name, exact: true })
    await expect(button).toBeVisible()
    // what is drawn step by step may still be on its way in
    await expect(async () => expect(await findBarriers(founder), name).toEqual([])).toPass()
    // One look is enough here, because the retried check above has already waited for the drawing
    // to settle.
    expect(await findSqueezed(founder), name).toEqual([])
    await button.click()
  }
  await press('Continue')
  await founder.getByRole('radio', { name: /^Not registered/ }).click()
  await press('Continue')
  await press('Later')
  await founder.getByRole('heading', { name: /^What does the company sell/ }).waitFor()
  await press('Continue')
  await press("I don't have this")
  await founder.getByRole('button', { name: /^I don't know any of this/ }).click()
  await founder.getByText("You're not registered for VAT").waitFor()
  await press('Continue')
  await press("Doesn't apply to us")
  await press('Make my compliance calendar')
  await press('Open Compliance')
}

/**
 * The code is read only after the button asked for it, since mailedCode looks for what was sent to
 * this address.
 */
async function enterWithCode(page: Page, email = EMAIL, link = '/') {
  await page.goto(link)
  await page.getByLabel('Work email').fill(email)
  await page.getByRole('button', { name: 'Continue with email' }).click()
  await page.getByLabel('6-digit code').fill(await mailedCode(email))
}

/** An owner makes the founder's address that of somebody in the sample company. */
async function giveAddress(owner: Page, name: string) {
  // The token is read from the page's storage, so the app must have started first; the heading is
  // the sign that it has.
  await expect(owner.locator('main h1')).toBeVisible()
  const t = await owner.evaluate(() => localStorage.getItem('vkx.t') ?? '')
  // Calls the service directly with the owner's token, past the screens, and unwraps the data
  // field of the answer.
  const call = async (fn: string, ...args: unknown[]) =>
    (await (await owner.request.post('/api', { data: { t, fn, args } })).json()).data
  const people: { id: string; name: string }[] = await call('people.dir')
  await call('people.update', people.find(person => person.name === name)?.id, { email: EMAIL })
}
