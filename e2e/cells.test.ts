/*
 * Runs two cells of the service behind HAProxy and kills them in turn, to see what people in the
 * other one notice and what becomes of messages on their way. Each cell gets a company before the
 * tests, and the sessions of its founder are shared by them. The tests build on each other: cells
 * are killed and started again, and an address changed in one test matters to the next. Load comes
 * from `talkIn`, which keeps its own list of acknowledged messages to compare with what the
 * service has.
 */
import { randomUUID } from 'node:crypto'
import { expect, type Page, test } from '@playwright/test'
import { which } from '../scripts/find-chromium.mjs'
import { mailed, mailedCode } from './mailed'
import { openCells } from './open-cells'

const KARIM = 'karim@textiles.example'
const FOUNDING = { title: 'Owner', size: '1-10', heard: '', agreed: true } as const

// The tests share the cells and change them, so they run in order, and after a failure the rest is
// skipped.
test.describe.configure({ mode: 'serial' })
test.skip(!which('haproxy'), 'HAProxy is not installed here')

let cells: Awaited<ReturnType<typeof openCells>>
/** Sessions in a company of each cell. */
let sessions: { a: string; b: string }

test.beforeAll(async () => {
  test.setTimeout(600_000)
  // The port is part of the folder's name, so runs on different ports keep their data apart.
  cells = await openCells(`dist/cells-${process.env.E2E_PORT ?? 8471}`, KARIM)
  await Promise.all([cells.start('a'), cells.start('b'), cells.openProxy()])
  sessions = {
    a: await found('a', KARIM, 'Karim Textiles'),
    b: await found('b', 'sadia@crafts.example', 'Sadia Crafts'),
  }
})
// `cells` is still undefined when opening them failed.
test.afterAll(() => cells?.close())

/** Founds a company in this very cell, as operators may: through HAProxy all come to the newest. */
async function found(cell: 'a' | 'b', email: string, company: string) {
  const call = cells.direct(cell)
  // Each step needs the one before: `asked` and the mailed code give the ticket, and the ticket
  // founds the company. The code is looked for in this cell's own outbox.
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

test('one cell dies under load: nothing acknowledged is lost or doubled, and the other never notices', async () => {
  test.setTimeout(600_000)
  const [a, b] = await Promise.all([talkIn(sessions.a), talkIn(sessions.b)])
  // Not patient: a single failed call in cell b rejects `inB`, and with it the test. That is the
  // proof that b never notices.
  const inB = b.talk({ patient: false })
  const inA = a.talk({ patient: true })
  // More than 50 acknowledged messages make sure that the cell dies in the middle of the work.
  await expect.poll(() => a.said.length, { timeout: 120_000 }).toBeGreaterThan(50)
  await cells.kill('a')
  // Counted after the kill, so the 50 more asked of b below are sent while a is away, and those of
  // a need its restart.
  const before = { a: a.said.length, b: b.said.length }

  // whoever may belong to the one that is away is no stranger, and nobody waits for it
  await expect(cells.call('', 'auth.continue', 'new@textiles.example')).rejects.toThrow('away')
  expect(await cells.call(sessions.b, 'auth.elsewhere')).toEqual({ companies: [], isAway: true })
  expect((await cells.call(sessions.b, 'boot')).company.name).toBe('Sadia Crafts')
  await expect.poll(() => b.said.length, { timeout: 120_000 }).toBeGreaterThan(before.b + 50)

  await cells.start('a')
  await expect.poll(() => a.said.length, { timeout: 120_000 }).toBeGreaterThan(before.a + 50)
  for (const cell of [a, b]) cell.stop()
  // `stop` only raises a flag. Each speaker still finishes the message it is at, so `said` is
  // complete only after this.
  await Promise.all([inA, inB])
  // Eight speakers mix their messages, so both lists are sorted. A lost message is then one entry
  // too few, a doubled one an entry too many.
  expect(await a.heard()).toEqual([...a.said].sort())
  expect(await b.heard()).toEqual([...b.said].sort())
})

test('somebody who works in two cells comes by a mailed link and goes from one company to the other', async ({
  page,
}) => {
  test.slow()
  // Sadia Crafts is to be Karim's as well: the link that proves it leads to its cell
  const { me } = await cells.call(sessions.b, 'boot')
  for (const session of Object.values(sessions)) await cells.call(session, 'start.save', { welcome: true })
  // From here on the same address stands for somebody in both cells.
  await cells.call(sessions.b, 'people.update', me.id, { email: KARIM })
  await page.goto(await mailed(KARIM, /http:\S+\?k=[\w.]+/, cells.outbox('b')))
  await expect(page.locator('main h1')).toContainText('Sadia')

  await page.getByRole('button', { name: 'Sadia Sadia Crafts' }).click()
  await page.getByRole('menuitem', { name: 'Karim Textiles' }).click()
  await expect(page.locator('main h1')).toContainText('Karim')

  // A page straight from the browser has a context of its own, so nobody is signed in on it.
  const other = (await page.context().browser()?.newPage()) as Page
  await other.goto(cells.origin)
  await other.getByLabel('Work email').fill(KARIM)
  await other.getByRole('button', { name: 'Continue with email' }).click()
  await other.getByLabel('6-digit code').fill(await mailedCode(KARIM, cells.outbox('b')))
  await expect(other.locator('main h1')).toContainText('Karim')
})

test('while the newest cell is away, people sign in to the others, and strangers wait', async () => {
  // This comes last, as nothing starts b again.
  await cells.kill('b')
  expect(await cells.call('', 'auth.continue', KARIM)).toMatchObject({ mode: 'signin' })
  await expect(cells.call('', 'auth.continue', 'new@textiles.example')).rejects.toThrow('away')
})

/** Eight people's worth of messages in a channel of its own, each sent until it is acknowledged. */
async function talkIn(session: string) {
  const channel = { name: 'under-load', about: '', private: false, members: [] }
  const { id } = await cells.call(session, 'chat.channel.create', channel)
  const said: string[] = []
  let isOver = false
  return {
    said,
    stop() {
      isOver = true
    },
    /** `patient` ones try again when nobody answers; the others may not have to */
    talk: ({ patient }: { patient: boolean }) =>
      Promise.all(
        Array.from({ length: 8 }, async (_, speaker) => {
          // The cap ends a run that nobody stops: eight speakers with 2,000 messages each make
          // 16,000 at most.
          for (let n = 0; n < 2_000 && !isOver; n++) {
            const body = `${speaker} says ${n}`
            await send(body, patient)
            // Noted only once `send` has returned, so `said` holds acknowledged messages and no
            // others.
            said.push(body)
          }
        }),
      ),
    async heard() {
      const bodies: string[] = []
      let before: number | undefined
      for (;;) {
        const { messages } = await cells.call(session, 'chat.messages', id, { before })
        if (!messages.length) return bodies.sort()
        bodies.push(...messages.map(({ body }) => body).filter(body => body.includes(' says ')))
        // Reads backwards page by page: after a page with the ids 41 to 90 the next is asked for
        // before 41, until an empty one comes.
        before = Math.min(...messages.map(({ id }) => id))
      }
    },
  }

  async function send(body: string, patient: boolean) {
    // `clientId` is made once, outside the loop, so every try carries the same one. With a new one
    // per try, a message that was stored but whose answer got lost couldn't be told from a second
    // message.
    const message = { channelId: id, body, clientId: randomUUID(), ...NOTHING_ELSE }
    for (;;)
      try {
        return await cells.call(session, 'chat.send', message)
      } catch (error) {
        if (!patient) throw error
        await new Promise(resolve => setTimeout(resolve, 200))
      }
  }
}

/**
 * What a plain message leaves empty. It may stand below its use, because `send` reads it only when
 * it runs.
 */
const NOTHING_ELSE = {
  ...{ files: [], secs: {}, dims: {}, cards: [], mentions: [] },
  ...{ quoteId: null, parentId: null, alsoChannel: false },
}
