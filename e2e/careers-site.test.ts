/*
 * Checks that a job's public page can be read and pressed while its scripts are held back, that
 * little script is needed for the first step, and that a stranger can then start an application. A
 * signed-in page publishes the job through the service. The applicant's page has a context of its
 * own, whose scripts wait for a promise that the test resolves.
 */
import type { Page, Request } from '@playwright/test'
import { sumOf } from '../model/numbers'
import { mailedCode } from './mailed'
import { expect, test } from './sign-in'

const RINA = 'rina.akter@mail.example'
/** bytes, packed: the app's own first script alone has more */
const MOST_SCRIPT = 130_000

/** Opens a job of the role library for applications; answers its page's address. */
async function openJob(page: Page) {
  const t = await page.evaluate(() => localStorage.getItem('vkx.t'))
  // The token goes in the body of each call, because it is kept in `localStorage`, which
  // `page.request` doesn't send.
  const ask = async (fn: string, ...args: unknown[]) =>
    (await (await page.request.post('/api', { data: { t, fn, args } })).json()).data
  const [role] = await ask('hiring.templates')
  const [manager] = await ask('hiring.team')
  // The order counts: the empty `id` comes after the role's fields and so replaces any that the
  // template has.
  const { id } = await ask('hiring.job.save', { ...role, id: '', managerId: manager.id, location: 'Gazipur' })
  const { url, title } = await ask('hiring.job.publish', id)
  return { path: new URL(url).pathname, title }
}

test('a stranger reads a job before any script has come, and applies on their phone', async ({
  page,
  signIn,
  browser,
}) => {
  await signIn()
  // By now the session is there, which `openJob` reads its token from.
  await expect(page.getByRole('button', { name: 'Ayesha Rahman' }).first()).toBeVisible()
  const { path, title } = await openJob(page)

  const phone = await browser.newPage({ viewport: { width: 360, height: 740 } })
  const scripts: ReturnType<Request['sizes']>[] = []
  phone.on('requestfinished', request => {
    if (request.resourceType() === 'script') scripts.push(request.sizes())
  })
  // The promise runs its function at once, so `letCome` already is the real resolver when the
  // route is set.
  let letCome = () => {}
  const held = new Promise<void>(resolve => {
    letCome = resolve
  })
  await phone.route('**/*.js', async route => {
    await held
    await route.continue()
  })
  // The default would wait for the load event, which scripts held back can delay until the test
  // times out.
  await phone.goto(path, { waitUntil: 'commit' })
  await expect(phone.getByRole('heading', { name: title })).toBeVisible()
  await expect(phone.getByRole('heading', { name: 'How applying works' })).toBeVisible()
  // a press isn't lost while the script is on its way
  await phone.getByRole('link', { name: /^Apply ·/ }).click()
  letCome()
  await phone.getByRole('button', { name: 'Yes, I am' }).click()
  // Adds up the scripts that have finished by the time the first step answers. Bodies of 90,000
  // and 30,000 bytes pass; another 10,000 would reach the limit and fail.
  expect(sumOf(await Promise.all(scripts), ({ responseBodySize }) => responseBodySize)).toBeLessThan(
    MOST_SCRIPT,
  )

  await phone.getByRole('textbox', { name: 'Email' }).fill(RINA)
  await phone.getByRole('button', { name: 'Email me a code' }).click()
  await phone.getByRole('textbox', { name: '6-digit code' }).fill(await mailedCode(RINA))
  await phone.getByLabel('Full name').fill('Rina Akter')
  await phone.getByLabel('Mobile number').fill('01712345678')
  await phone.getByRole('button', { name: 'Continue' }).click()
  await phone.getByRole('checkbox', { name: /I agree/ }).check()
  await phone.getByRole('button', { name: 'Start my application' }).click()
  // The 36 characters are the length of a UUID with its hyphens.
  await expect(phone).toHaveURL(/\/apply\/[0-9a-f-]{36}$/)

  await phone.goto('/me')
  await expect(phone.getByRole('link', { name: title })).toContainText('In progress')
})
