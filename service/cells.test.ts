/*
 * Runs two real services in one process, each with its own data folder and company, and checks
 * what they do for each other over HTTP: signing in, switching companies, applying, and moving a
 * company from one to the other. The tests cut a cell off by changing its address or stopping its
 * service, and move time by hand through the clock. Those about moving and restoring follow one
 * pattern: close the office, change folders on disk, reopen it, and see who is known. Afterwards
 * both cells are closed, also where a test stopped one already.
 */
import { once } from 'node:events'
import { cpSync, existsSync, mkdirSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { clientOf, register as registerApp } from './ai-apps/sign-in/clients'
import { Accounts } from './kernel/accounts'
import { backUp, restore } from './kernel/backup'
import { signedIn } from './kernel/candidates'
import { askCell } from './kernel/cells'
import { companyFolder } from './kernel/company-folder'
import { crewOfOne } from './kernel/crew'
import { repeatDeletions } from './kernel/deletions'
import { companyToken, IN_CELL } from './kernel/ids'
import { moveAway, noteMoved } from './kernel/moving'
import { closeOffice, openOffice } from './kernel/office'
import { rebuildAccounts } from './kernel/rebuild-accounts'
import { createService } from './kernel/server'
import { People } from './people'
import { openTestCompany, outcome, type TestCompany, wayInto } from './testing'
import { openJob } from './testing-hiring'

const KEY = 'what cells know each other by'
const AYESHA = 'ayesha@meghna.test'
/** Where no cell answers. */
const NOBODY = 'http://127.0.0.1:9'

/** Two services, each with a company, that know each other. */
let a: Cell
let b: Cell
// The ports are known once both services listen, so the cells learn each other's address after
// both are open. The first starts its numbers at 0 and its company gets 1; the other's company
// gets `IN_CELL` itself.
beforeEach(async () => {
  a = await openCell('a', 0)
  b = await openCell('b', IN_CELL)
  a.office.settings.cells.set('b', b.address)
  b.office.settings.cells.set('a', a.address)
  // Ayesha works in b, and Nasima in a
  a.inside(call => {
    // Both test companies begin with the same founder. Here that person gets another name and
    // address, so that the usual address belongs to the second cell alone.
    const [founder] = call.records(People).find({ email: AYESHA })
    call.records(People).change(founder?.id ?? '', { name: 'Nasima Begum', email: 'nasima@meghna.test' })
    call.listAddress('nasima@meghna.test')
  })
})
afterEach(async () => {
  for (const cell of [a, b]) {
    // The service stops before the office under it is closed. For a cell that a test has stopped
    // already, this waits for that same stop.
    await cell.leave()
    cell.close()
  }
})

type Cell = TestCompany & { address: string; leave(): Promise<void> }

/**
 * `first` is the number from which the cell counts its companies. The cell is the test company
 * itself with two more members, so the helpers of the company keep working on it.
 */
async function openCell(name: string, first: number): Promise<Cell> {
  const settings = { VKX_CELL: name, VKX_FIRST_COMPANY: String(first), VKX_CELL_KEY: KEY }
  const company = openTestCompany({ settings })
  const { office, clock } = company
  const service = createService({
    ...{ crew: crewOfOne(office), modules: office.modules, client: '', settings: office.settings },
    // The service reads the test's clock, so time moved in a test holds for requests too.
    now: () => clock.now.getTime(),
  })
  // Port 0 lets the system choose a free one.
  await new Promise<void>(resolve => service.server.listen(0, '127.0.0.1', resolve))
  const { port } = service.server.address() as AddressInfo
  let left: Promise<void> | undefined
  // The first call closes the service and later ones get the same promise, so it is never closed
  // twice.
  const leave = () => (left ??= service.close())
  return Object.assign(company, { address: `http://127.0.0.1:${port}`, leave })
}

test('the door between cells opens for their key alone', async () => {
  const knock = async (authorization: string, body: object) => {
    const response = await fetch(`${a.address}/cell`, {
      method: 'POST',
      headers: { authorization },
      body: JSON.stringify(body),
    })
    return [response.status, await response.json()]
  }
  const question = { name: 'memberships', asked: { email: 'nasima@meghna.test' } }
  expect(await knock(`Bearer ${KEY}`, question)).toMatchObject([200, { ok: true, data: [{ number: 1 }] }])
  // A wrong key gets the answer of a page that doesn't exist, not one that tells of a door here.
  for (const wrong of ['', 'Bearer ', 'Bearer undefined', `Bearer ${KEY}!`])
    expect(await knock(wrong, question)).toMatchObject([404, { code: 'notfound' }])
  // The key is right but the question lacks its email, so the door opens and the question is
  // refused.
  expect(await knock(`Bearer ${KEY}`, { name: 'memberships', asked: {} })).toMatchObject([
    200,
    { code: 'invalid' },
  ])
})

test('a code lets somebody into their company in another cell, and works still when that was away', async () => {
  const { code, asked } = await wayInto(a).codeFor(AYESHA)
  // Kept as a function, because the same code is tried many times and must still work at the end.
  const verify = () => a.with({}).rpc('auth.verify', AYESHA, code, '', asked)
  const { settings } = b.office
  const there = a.office.settings.cells.get('b') as string
  a.office.settings.cells.set('b', NOBODY)
  // a whole office may try again and again
  for (let tries = 0; tries < 70; tries++) expect(await outcome(verify())).toBe('away')
  // With a cell out of reach, even a new address can't be called new, as its company may be over
  // there.
  for (const email of [AYESHA, 'new@new.test'])
    expect(await outcome(a.with({}).rpc('auth.continue', email))).toBe('away')
  expect(await outcome(a.with({}).rpc('auth.signup.verify', AYESHA, code, asked))).toBe('away')

  a.office.settings.cells.set('b', there)
  // The first cell checks the code and gives a token that the second one accepts: the person works
  // there and nowhere else.
  const { token } = await verify()
  expect(await b.with({ t: token }).rpc('boot')).toMatchObject({
    me: { name: 'Ayesha Rahman' },
    company: { id: String(settings.firstCompany), otherCompanies: 0, maybeElsewhere: true },
  })
})

test('somebody goes from a company to one in another cell, but not to where their address was only written down', async () => {
  // A member of the first company whose record names the other address as a new one, not yet
  // confirmed. Being listed makes it findable, but must not let anybody in.
  const { id } = a.add({ name: 'Ayesha Rahman', email: 'was@meghna.test', role: 'member' })
  a.inside(call => {
    call.records(People).change(id, { newEmail: AYESHA })
    call.listAddress(AYESHA)
  })
  // only a proven address opens the operators' console, and going to another company proves none
  for (const { office } of [a, b]) office.settings.operators = [AYESHA]
  // Two sessions of the same person in the same company: this one began with a mailed code, while
  // `ayesha` comes from the test helper.
  const proven = await wayInto(b).signIn(AYESHA)
  expect(await outcome(proven.rpc('auth.switch', '1'))).toBe('forbidden')
  const ayesha = b.as('ayesha')
  // Not away, just empty: the other cell answered and knows of no confirmed membership.
  expect(await ayesha.rpc('auth.elsewhere')).toEqual({ companies: [], isAway: false })
  expect(await outcome(ayesha.rpc('auth.switch', '1'))).toBe('forbidden')

  // Now the address is the member's own, and the same questions must find the company.
  a.inside(call => call.records(People).change(id, { email: AYESHA, newEmail: undefined }))
  expect(await ayesha.rpc('auth.elsewhere')).toEqual({
    companies: [{ id: '1', name: 'Meghna Trading', role: 'member' }],
    isAway: false,
  })
  const bootIn = async (from: typeof ayesha) => {
    const { token } = await from.rpc('auth.switch', '1')
    return a.with({ t: token }).rpc('boot')
  }
  // Both sessions get in as a member. The operators' console opens for the one that had proved its
  // address, so a switch carries that over and doesn't add it.
  expect(await bootIn(ayesha)).toMatchObject({ me: { role: 'member' }, operator: false })
  expect(await bootIn(proven)).toMatchObject({ operator: true })

  await a.leave()
  // An empty list alone would look as before; `isAway` makes the difference. The company in the
  // running cell goes on undisturbed.
  expect(await ayesha.rpc('auth.elsewhere')).toEqual({ companies: [], isAway: true })
  expect(await outcome(ayesha.rpc('auth.switch', '1'))).toBe('away')
  expect((await ayesha.rpc('boot')).company.name).toBe('Meghna Trading')
})

test('a cell that keeps silent counts as away before anybody gives up', async () => {
  // Takes connections and answers none, unlike an address where nobody listens and which fails at
  // once.
  const silent = createServer(() => {}).listen(0, '127.0.0.1')
  await once(silent, 'listening')
  a.office.settings.cells.set('b', `http://127.0.0.1:${(silent.address() as AddressInfo).port}`)
  expect(await outcome(a.with({}).rpc('auth.continue', AYESHA))).toBe('away')
  // The unanswered request may still hold its connection, and closing the server would wait for
  // it.
  silent.closeAllConnections()
  silent.close()
})

test('whoever is still joining in another cell gets their link again', async () => {
  const email = 'sumi@meghna.test'
  await b.as('ayesha').rpc('people.invite', { name: 'Sumi Khatun', email, fn: 'Production' })
  await b.pass({ minutes: 1 })
  // The service sends what is due as well: one of them may hand over what the other just did
  const sent = () => new Set(b.mailsTo(email).map(mail => /^Message-ID: .+$/im.exec(mail)?.[0])).size
  const before = sent()
  // Asked in the first cell, while the invitation was made in the second, which is the one that
  // must mail it again.
  expect(await a.with({}).rpc('auth.continue', email)).toMatchObject({ mode: 'invite' })
  await b.pass({ minutes: 1 })
  expect(sent()).toBe(before + 1)
})

test('a company in the first cell takes no careers address of a later one', async () => {
  const owner = a.as('nasima')
  const site = await owner.rpc('hiring.careers.get')
  // Two dashes before a number mark addresses from a later cell, such as 'meghna-trading--1'
  // below, so here they shrink to one.
  const { slug } = await owner.rpc('hiring.careers.save', { ...site, slug: 'padma--1' })
  expect(slug).toBe('padma-1')
})

const AGREED = { agree: true, age: true, device: 'android' }

/**
 * Goes the whole way by the mailed code. An empty name leaves the profile unsaved, for tests that
 * need a candidate without one.
 */
async function signInCandidate(cell: Cell, name: string) {
  const email = 'rina@mail.test'
  await cell.with({}).rpc('cand.auth.start', email)
  const [, code = ''] = /(\d{6}) is your/.exec(cell.lastMail(email)) ?? []
  const { token } = await cell.with({}).rpc('cand.auth.verify', email, code)
  if (name) await cell.with({ t: token }).rpc('cand.profile', name, '01712-345678')
  return token
}

/**
 * Opens a job under a new manager and returns the two pieces that make its public address.
 */
async function jobIn(cell: Cell) {
  const manager = cell.add({ name: 'Nila Das', role: 'manager' }).id
  const { slug } = await openJob(cell, manager)
  const site = (await cell.as('ayesha').rpc('hiring.careers.get')).slug
  return { slug, site }
}

test('a candidate who signed in in one cell applies in another, as they are called now, until they sign out', async () => {
  const { site, slug } = await jobIn(b)
  expect(site).toBe('meghna-trading--1')
  const t = await signInCandidate(a, '')
  // One token for both cells, though the candidate signed in at the first alone.
  const [home, there] = [a.with({ t }), b.with({ t })]
  const apply = () => there.rpc('cand.apply', site, slug, '', AGREED)
  await expect(apply()).rejects.toThrow('Add your name')
  // The name is saved in the first cell, and the second must pick it up for the next try instead
  // of going by what it saw before.
  await home.rpc('cand.profile', 'Rina Akter', '01712-345678')
  const { id } = await apply()
  expect(await home.rpc('cand.me')).toMatchObject({ apps: [{ id, careersSlug: site }] })

  const addressOfB = a.office.settings.cells.get('b') as string
  a.office.settings.cells.set('b', NOBODY)
  // The application is in the cell that can't be reached, so the list is empty but says that
  // something is missing.
  expect(await home.rpc('cand.me')).toMatchObject({ apps: [], isAway: true })
  a.office.settings.cells.set('b', addressOfB)
  await there.rpc('cand.app', id)

  // what b borrowed it vouches for to nobody, and keeps for a day
  const asked = { token: t }
  // The cell where the candidate signed in confirms the token. The other has it on loan and
  // answers null, so a loan can't be passed on.
  expect(await askCell(b, 'a', signedIn, asked)).toMatchObject({ name: 'Rina Akter' })
  expect(await askCell(a, 'b', signedIn, asked)).toBeNull()
  const addressOfA = b.office.settings.cells.get('a') as string
  b.office.settings.cells.set('a', NOBODY)
  await there.rpc('cand.app', id)
  // 25 hours is past the day: until then the loan was enough without the first cell, and now it
  // has to ask again.
  b.clock.now = new Date(b.clock.now.getTime() + 25 * 3_600_000)
  expect(await outcome(there.rpc('cand.app', id))).toBe('away')
  b.office.settings.cells.set('a', addressOfA)
  await there.rpc('cand.app', id)
  await home.rpc('cand.auth.out')
  // The loan was renewed a moment ago, and still the sign-out ends it at once.
  expect(await outcome(there.rpc('cand.app', id))).toBe('auth')
})

test('a stranger founds companies in the newest cell alone, by whose rules they sign up', async () => {
  const begin = (cell: Cell) => outcome(cell.with({}).rpc('auth.continue', 'new@new.test'))
  // The first cell tells a new address to wait, and the second, being the newest, lets it sign up.
  expect([await begin(a), await begin(b)]).toMatchObject(['wait', { mode: 'signup' }])
})

test('a cell starts with its own first number alone, and gives none twice after it once had another', () => {
  const { settings, accounts } = b.office
  // Opens a second office on the same data with another first number, and closes it even when
  // rebuilding fails, so the next try finds nothing held open.
  const startWith = (first: number) => () => {
    const office = openOffice({ ...settings, firstCompany: first }, b.office.modules.list)
    try {
      rebuildAccounts(office, b.clock.now)
    } finally {
      closeOffice(office)
    }
  }
  expect(startWith(0)).toThrow('set it to 1679616')
  expect(startWith(IN_CELL)).not.toThrow()
  // as older versions left it
  accounts.addCompany()
  // Sets the counter back by one, as if the company just added had not been counted. Counting on
  // from there would give `IN_CELL + 1` a second time, so the next must be `IN_CELL + 2`.
  accounts.db.run("UPDATE sqlite_sequence SET seq = ? WHERE name = 'company'", IN_CELL)
  expect(accounts.addCompany()).toBe(IN_CELL + 2)
})

test('a company that moves to another cell takes its sessions, careers page and applicants along', async () => {
  const { site, slug } = await jobIn(b)
  const ayesha = b.as('ayesha')
  // known in both cells before, each time by another id
  const [t] = await Promise.all([signInCandidate(a, 'Rina Akter'), signInCandidate(b, 'Rina Akter')])
  const { id } = await b.with({ t }).rpc('cand.apply', site, slug, '', AGREED)

  await b.leave()
  const folder = `companies/${IN_CELL}`
  cpSync(join(b.office.settings.data, folder), join(a.office.settings.data, folder), { recursive: true })
  // With no other cell left to ask, everything below has to come from the copied folder, once the
  // accounts are rebuilt from it.
  a.office.settings.cells.clear()
  rebuildAccounts(a.office, a.clock.now)
  expect((await a.with({ t: ayesha.t }).rpc('boot')).me.name).toBe('Ayesha Rahman')
  expect(await a.with({}).rpc('cand.careers', site)).toMatchObject({ jobs: [{ slug }] })
  expect(await a.with({ t }).rpc('cand.me')).toMatchObject({ apps: [{ id }] })
  await a.with({ t }).rpc('cand.app', id)
  // its number stands in none that follow
  expect(a.office.accounts.addCompany()).toBe(2)
})

test('a company that moved away leaves nobody behind, comes back with no older copy, and returns as it is now', async () => {
  const { office, clock } = b
  const { settings } = office
  const { site } = await jobIn(b)
  const { t } = b.as('ayesha')
  // Made while the company is still here, so restoring it later would bring the company back if
  // nothing remembered the move.
  const copy = await backUp(office, join(settings.data, 'copy'))
  await b.leave()
  // How many company folders there are, and in which companies the founder's address is known:
  // both must agree that the company is gone.
  const known = () => [office.companies.folders().length, office.accounts.companiesOf(AYESHA)]

  office.companies.closeAll()
  await expect(moveAway(office, IN_CELL, 'c')).rejects.toThrow('VKX_CELLS has a')
  // one that broke off leaves no trace by which an older copy would lose the company
  const list = join(settings.data, 'deleted.jsonl')
  // A list that can't be read makes the move break off halfway, and then no key for a moved
  // company may be left behind.
  writeFileSync(list, '{damaged}')
  await expect(moveAway(office, IN_CELL, 'a')).rejects.toThrow('JSON')
  rmSync(list)
  expect(existsSync(join(settings.data, 'moved', `${IN_CELL}.key`))).toBe(false)
  const moved = await moveAway(office, IN_CELL, 'a')
  const { waiting } = moved
  expect(moved.line).toContain(site)
  // Moving again gives the same result, so a move can be repeated when somebody isn't sure that it
  // went through.
  expect(await moveAway(office, IN_CELL, 'a')).toEqual(moved)
  expect(known()).toEqual([0, []])
  // The careers address stays with the company that left, and no other company here can claim it.
  expect(office.accounts.claimSite(site, IN_CELL + 1)).toBe(false)
  closeOffice(office)
  restore(settings, copy, clock.now)
  await reopen(b)
  expect(known()).toEqual([0, []])
  // whoever is still sent here stays signed in
  await expectAway(b, { t, site })

  // in the same stop as another restore
  closeOffice(office)
  restore(settings, copy, clock.now)
  // Putting the waiting folder back in its place is how a company returns. It must win over the
  // restore just before, which left it out.
  renameSync(waiting, companyFolder(settings.data, IN_CELL))
  await reopen(b)
  expect(known()).toEqual([1, [IN_CELL]])
  const later = await backUp(office, join(settings.data, 'later'))
  closeOffice(office)
  // A copy made after the return must not count as one from before the move.
  restore(settings, later, clock.now)
  await reopen(b)
  expect(known()).toEqual([1, [IN_CELL]])
})

test('a new machine gives nobody the number or careers address of a company that no copy tells of, once it has its line', async () => {
  const { office, clock } = b
  const { settings } = office
  const { site } = await jobIn(b)
  const withIt = await backUp(office, join(settings.data, 'with-it'))
  // A copy made by hand from before there was any company: empty accounts and an empty folder.
  const before = join(settings.data, 'before')
  mkdirSync(join(before, 'companies'), { recursive: true })
  new Accounts(before, IN_CELL).db.close()
  await b.leave()
  office.companies.closeAll()
  const { line } = await moveAway(office, IN_CELL, 'a')
  closeOffice(office)
  // Removes everything by which this machine could remember the company or its move, as on a new
  // one.
  for (const name of ['accounts.db', 'companies', 'moved'])
    rmSync(join(settings.data, name), { recursive: true })

  restore(settings, before, clock.now)
  await reopen(b)
  await expect(moveAway(office, IN_CELL, 'a')).rejects.toThrow('give its line')
  // The number alone is no line: nothing is noted, and nothing is thrown.
  expect(noteMoved(office, String(IN_CELL))).toBeUndefined()
  // one that leads here is of a company that came
  expect(() => noteMoved(office, line.replace(/a$/, 'b'))).toThrow('leads to b')
  // as it may stand in the map, in columns
  expect(noteMoved(office, line.replace(' ', '     '))).toBe(IN_CELL)
  // The note takes effect for addresses and numbers after this start: the old careers address is
  // refused and the next company gets the number after the moved one.
  await reopen(b)
  expect(office.accounts.claimSite(site, IN_CELL + 1)).toBe(false)
  expect(office.accounts.addCompany()).toBe(IN_CELL + 1)
  // also a newer copy that turns up later leaves it where it is
  closeOffice(office)
  clock.now = new Date(clock.now.getTime() + 1000)
  restore(settings, withIt, clock.now)
  await reopen(b)
  // The copy does hold the company, but the noted line keeps the restore from bringing it back.
  expect(office.companies.folders()).toEqual([])

  closeOffice(office)
  // Placing the folder by hand is a decision, unlike a restore, so this time the company is back.
  cpSync(companyFolder(withIt, IN_CELL), companyFolder(settings.data, IN_CELL), { recursive: true })
  await reopen(b)
  expect(namesIn(b)).toContain('Ayesha Rahman')
})

test('a company that came back outlives an older copy, until somebody takes it from there', async () => {
  const { office, clock } = b
  const { settings } = office
  // This person is in the copy and erased later, the next one joins after it. So the names alone
  // tell which state of the company is open.
  const sumi = b.add({ name: 'Sumi Khatun', status: 'Invited', role: 'member' }).id
  const copy = await backUp(office, join(settings.data, 'copy'))
  // as it may have gone on elsewhere
  b.add({ name: 'Rafi Islam', role: 'member' })
  await b.as('ayesha').rpc('people.remove', sumi)
  await b.pass({ minutes: 1 })
  await b.leave()
  office.companies.closeAll()
  const { waiting } = await moveAway(office, IN_CELL, 'a')
  const folder = companyFolder(settings.data, IN_CELL)
  renameSync(waiting, folder)

  // in the same stop, and again once it was at work
  let before = ''
  // The first round restores before the returned company was ever opened, the second after. Both
  // times the person added after the copy must still be there.
  for (const _ of [1, 2]) {
    closeOffice(office)
    before = restore(settings, copy, clock.now) ?? ''
    await reopen(b)
    expect(namesIn(b)).toContain('Rafi Islam')
    clock.now = new Date(clock.now.getTime() + 1000)
  }
  closeOffice(office)
  rmSync(folder, { recursive: true })
  // The restore had set the older company aside; swapping the folders by hand takes it on purpose.
  renameSync(join(before, 'older', String(IN_CELL)), folder)
  await reopen(b)
  // The later colleague is gone, as the older state is open, and the erased one is missing too,
  // because reopening repeats the deletions.
  expect(namesIn(b)).toEqual(['Ayesha Rahman'])
})

test('a company that arrived outlives an older copy of its new cell, and so does what it erased before', async () => {
  const { settings } = a.office
  const [from, to] = [b, a].map(cell => companyFolder(cell.office.settings.data, IN_CELL)) as [string, string]
  const sumi = b.add({ name: 'Sumi Khatun', status: 'Invited', role: 'member' }).id
  const before = await backUp(a.office, join(settings.data, 'before'))
  // A copy of the new cell that also holds the company as it was before the erasing, so restoring
  // it could bring the erased person back.
  const withSumi = join(settings.data, 'with-sumi')
  cpSync(before, withSumi, { recursive: true })
  cpSync(from, join(withSumi, 'companies', String(IN_CELL)), { recursive: true })
  await b.as('ayesha').rpc('people.remove', sumi)
  await b.pass({ minutes: 1 })
  for (const cell of [a, b]) await cell.leave()
  b.office.companies.closeAll()
  const { waiting } = await moveAway(b.office, IN_CELL, 'a')

  // in the same stop, and again once it was at work there
  closeOffice(a.office)
  renameSync(waiting, to)
  // The same copy twice: once right after the company arrived, and once after it was at work
  // there. That copy knows nothing of the company, which must stay both times.
  for (const copy of [before, before]) {
    restore(settings, copy, a.clock.now)
    await reopen(a)
    expect(a.office.accounts.companiesOf(AYESHA)).toContain(IN_CELL)
    expect(namesIn(a)).toContain('Ayesha Rahman')
    closeOffice(a.office)
    a.clock.now = new Date(a.clock.now.getTime() + 1000)
  }
  // Now the copy has an older state of the company itself. The people who stayed must be there,
  // and the erased one must not return.
  restore(settings, withSumi, a.clock.now)
  await reopen(a)
  expect(namesIn(a)).toContain('Ayesha Rahman')
  expect(namesIn(a)).not.toContain('Sumi Khatun')
  // for the end of this test, which looks into each cell's company
  cpSync(to, from, { recursive: true })
})

test('whoever works in a company whose folder is missing is no stranger, and goes on once it is back', async () => {
  const { office } = b
  const folder = companyFolder(office.settings.data, IN_CELL)
  const { t, rpc } = b.as('ayesha')
  const { site } = await jobIn(b)
  const copy = await backUp(office, join(office.settings.data, 'copy'))
  // she has another address since
  office.accounts.unlistAddress(AYESHA, IN_CELL)
  const begin = (cell: Cell) => outcome(cell.with({}).rpc('auth.continue', AYESHA))
  const restart = async (from: string, to: string) => {
    closeOffice(office)
    renameSync(from, to)
    await reopen(b)
  }
  await restart(folder, `${folder}-elsewhere`)
  await expectAway(b, { t, site })
  // The live stream is opened by a plain request, not a call, so its answer is checked by itself.
  const stream = await fetch(`${b.address}/live/stream`, { method: 'POST', body: JSON.stringify({ t }) })
  expect(await stream.json()).toMatchObject({ code: 'away' })

  await restart(`${folder}-elsewhere`, folder)
  expect((await rpc('boot')).me.name).toBe('Ayesha Rahman')
  // With the folder back the session works again, but the address that was taken off the list
  // stays off.
  expect(await begin(b)).toMatchObject({ mode: 'signup' })
  await restart(folder, `${folder}-elsewhere`)
  await restart(companyFolder(copy, IN_CELL), folder)
  // The copied folder is from before the address was taken off, so the address is known again, and
  // the other cell finds it by asking.
  expect(await begin(a)).toMatchObject({ mode: 'signin' })
})

/** For a session, a private link and a careers page of the company that was there. */
async function expectAway(cell: Cell, { t, site }: { t: string; site: string }) {
  const [session, stranger] = [cell.with({ t }), cell.with({})]
  for (const tried of [
    outcome(session.rpc('boot')),
    outcome(session.rpc('auth.companies')),
    outcome(stranger.rpc('auth.key', companyToken(IN_CELL))),
    outcome(stranger.rpc('cand.careers', site)),
  ])
    expect(await tried).toBe('away')
}

/**
 * Starts the office anew on the folders as they are now. The new parts go into the same object,
 * because the service and the test's helpers hold on to it. Deletions are repeated before the
 * accounts are rebuilt, so that nobody erased is listed from an old folder.
 */
async function reopen({ office, clock }: Cell) {
  Object.assign(office, openOffice(office.settings, office.modules.list))
  await repeatDeletions(office)
  rebuildAccounts(office, clock.now)
}

/**
 * Reads the names straight from the table, without a session, and leaves the visit so that the
 * company isn't held open.
 */
function namesIn({ office }: Cell) {
  const visit = office.companies.visit()
  const { db } = visit.need(IN_CELL)
  const rows = db.all<{ doc: string }>('SELECT doc FROM rec_person')
  visit.leave()
  return rows.map(({ doc }) => JSON.parse(doc).name)
}

test('an app that registered in one cell is known in all, and whichever registered before there were cells', () => {
  const register = (cell: Cell) => {
    const body = JSON.stringify({
      client_name: 'Claude',
      redirect_uris: ['https://claude.ai/api/mcp/auth_callback'],
    })
    // Returns the id that the app is given; both registrations send the same name and address, so
    // the cell's key is the one thing that differs.
    return JSON.parse(registerApp(cell.office, cell.clock.now, { body, headers: {} }).body).client_id
  }
  const knows = (cell: Cell, id: string) => Boolean(cell.inside(call => clientOf(call, id)))
  const common = register(a)
  // Without a key the cell registers as one that stands alone. With the key back, it must still
  // know that app, while the other cell can't.
  a.office.settings.cellKey = undefined
  const earlier = register(a)
  a.office.settings.cellKey = KEY
  expect([knows(a, common), knows(b, common), knows(a, earlier), knows(b, earlier)]).toEqual([
    true,
    true,
    true,
    false,
  ])
})
