import { expect, type Page, test } from '@playwright/test'
import { which } from '../scripts/find-chromium.mjs'
import { mailed, mailedCode } from './mailed'
import { openCells } from './open-cells'

const KARIM = 'karim@textiles.example'
const FOUNDING = { title: 'Owner', size: '1-10', heard: '', agreed: true } as const

test.describe.configure({ mode: 'serial' })
test.skip(!which('haproxy'), 'HAProxy is not installed here')

let cells: Awaited<ReturnType<typeof openCells>>
/** Sessions in a company of each cell. */
let sessions: { a: string; b: string }

test.beforeAll(async () => {
  test.setTimeout(600_000)
  cells = await openCells(`dist/cells-${process.env.E2E_PORT ?? 8471}`)
  await Promise.all([cells.start('a', { alone: true }), cells.start('b', { alone: true })])
  sessions = {
    a: await found('a', KARIM, 'Karim Textiles'),
    b: await found('b', 'sadia@crafts.example', 'Sadia Crafts'),
  }
  await Promise.all([cells.kill('a'), cells.kill('b')])
  await Promise.all([cells.start('a'), cells.start('b'), cells.openProxy()])
})
test.afterAll(() => cells?.close())

/** Founds a company in a cell that is alone yet. */
async function found(cell: 'a' | 'b', email: string, company: string) {
  const call = cells.direct(cell)
  const { asked } = await call('', 'auth.continue', email)
  const code = await mailedCode(email, cells.outbox(cell))
  const { ticket = '' } = await call('', 'auth.signup.verify', email, code, asked)
  return (
    await call('', 'auth.signup.finish', ticket, {
      ...FOUNDING,
      name: company.split(' ')[0] as string,
      company,
    })
  ).token
}

test('somebody who works in two cells comes by a mailed link and goes from one company to the other', async ({
  page,
}) => {
  test.slow()
  // Sadia Crafts is to be Karim's as well: the link that proves it leads to its cell
  const { me } = await cells.call(sessions.b, 'boot')
  await cells.call(sessions.b, 'people.update', me.id, { email: KARIM })
  await page.goto(await mailed(KARIM, /http:\S+\?k=[\w.]+/, cells.outbox('b')))
  await expect(page.locator('main h1')).toContainText('Sadia')

  await page.getByRole('button', { name: /^Sadia/ }).click()
  await page.getByRole('menuitem', { name: 'Karim Textiles' }).click()
  await expect(page.locator('main h1')).toContainText('Karim')

  const other = (await page.context().browser()?.newPage()) as Page
  await other.goto(cells.origin)
  await other.getByLabel('Work email').fill(KARIM)
  await other.getByRole('button', { name: 'Continue with email' }).click()
  await other.getByLabel('6-digit code').fill(await mailedCode(KARIM, cells.outbox('b')))
  await expect(other.locator('main h1')).toContainText('Karim')
})
