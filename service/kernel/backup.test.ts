/*
 * Takes an office's data through copies, losses and restores, on real files and SQLite databases.
 * Most tests follow one path: copy with `backUp`, change or destroy something, put the copy back
 * with `restore` or by moving folders by hand, then open the office anew and look at what people
 * still get from their calls. A reopened office is assigned into the same `office` object, because
 * the helpers of the test company hold on to that one. A `restore` that is meant to go through
 * runs on a closed office. Sign-ins made before a copy are in it, so much here turns on what
 * happened between copy and return.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import {
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { firstAnswers } from '../../model/compliance/setup'
import { openTestCompany, outcome, type TestCompany } from '../testing'
import { backUp, backUpNightly, backupsOf, finishRestore, restore } from './backup'
import { findCandidate, signInCandidate, signOutCandidate } from './candidates'
import { sealCompanyKey } from './company-key'
import { claimData } from './data-claim'
import { repeatDeletions } from './deletions'
import { closeOffice, openOffice } from './office'
import { noteOutlines } from './outlines'
import { makePrivateKey } from './private-keys'
import { rebuildAccounts } from './rebuild-accounts'
import { Database } from './store/database'

test('a copy brings everything back, and the accounts can be made anew from the companies', async () => {
  const company = openTestCompany()
  const { office, clock } = company
  const { data } = office.settings
  const { t } = company.as('ayesha')
  const copy = await backUp(office, join(data, 'copy'))
  await expect(backUp(office, copy)).rejects.toThrow('is there already')
  // Joins after the copy, so the restored directory has to show Ayesha alone.
  company.add({ name: 'Rafi Islam', role: 'member' })
  closeOffice(office)

  restore(office.settings, copy, clock.now)
  // SQLite may keep recent writes in the `-wal` file beside the database, so all three go, or old
  // accounts could come back through it. `force` lets the last two be absent.
  for (const end of ['', '-wal', '-shm']) rmSync(join(data, `accounts.db${end}`), { force: true })
  const reopened = openOffice(office.settings, office.modules.list)
  rebuildAccounts(reopened, clock.now)
  expect(reopened.accounts.companiesOf('ayesha@meghna.test')).toEqual([1])
  // Number 1 was found in the company's folder, so the next one given is 2.
  expect(reopened.accounts.addCompany()).toBe(2)
  Object.assign(office, reopened)
  const { rpc } = company.with({ t })
  expect((await rpc('people.dir')).map(person => person.name)).toEqual(['Ayesha Rahman'])
  // by which open pages know that they have to load anew
  expect(await rpc('versions')).toMatchObject({ 'brought back': clock.now.getTime() })
  company.close()
})

test.each([
  ['a copy', false],
  ['another disk', true],
])(
  'a missing company that is brought back from %s waits for the next start, untouched',
  async (_, isWhole) => {
    const company = openTestCompany()
    const { office } = company
    const { data } = office.settings
    const folder = join(data, 'companies', '1')
    const { t } = company.as('ayesha')
    const from = join(await backUp(office, join(data, 'copy')), 'companies', '1')
    // The file `at-home` makes the folder pass for the company's own one on a disk that was away.
    // Without it the folder counts as fetched from a copy.
    if (isWhole) writeFileSync(join(from, 'at-home'), '')
    const start = () => restart(company)
    const boot = () => outcome(company.with({ t }).rpc('boot'))
    await start()
    // the one disk was missing at a start, the other folder went while the service ran
    if (!isWhole) office.companies.closeAll()
    // In the case of a copy the databases were closed just before. In the other case the start
    // that follows finds no folder.
    rmSync(folder, { recursive: true })
    if (isWhole) await start()

    mkdirSync(folder)
    // Reverse order of names puts `key` before `company.db` and `at-home` at the very end. After
    // each piece the company still has to answer `away`, so a folder that is half there isn't
    // opened by a call that comes in between.
    for (const name of readdirSync(from).sort((one, other) => other.localeCompare(one))) {
      cpSync(join(from, name), join(folder, name), { recursive: true })
      expect(await boot()).toBe('away')
    }
    // Opening the database could have left files of its own here, so the same list of names shows
    // that nobody touched the folder.
    expect(readdirSync(folder).sort()).toEqual(readdirSync(from).sort())
    // A company that waits must not make the backup of the whole office fail.
    await backUp(office, join(data, 'meanwhile'))
    await start()
    expect(company.inside(call => call.modules.members.emails(call))).toEqual(['ayesha@meghna.test'])
    company.close()
  },
)

test('a company that was brought back and can’t be opened is named, and its people try again', async () => {
  const company = openTestCompany()
  const { office, clock } = company
  const { data } = office.settings
  const { t, rpc } = company.as('ayesha')
  await company.pass({ minutes: 1 })
  noteOutlines(office, { companies: [1], now: clock.now.getTime() })
  const copy = await backUp(office, join(data, 'copy'))
  closeOffice(office)
  restore(office.settings, copy, clock.now)
  const key = join(data, 'companies', '1', 'key')
  // as where it belongs to somebody else
  renameSync(key, `${key}-`)
  const told = vi.spyOn(console, 'log').mockReturnValue()
  await restart(company)
  // The message ends with the number of the company, here 1.
  expect(told).toHaveBeenCalledWith(expect.stringMatching(/can't be opened.*: 1$/))
  told.mockRestore()
  // Both who is signed in already and who begins to sign in hear `away`, not that they are unknown
  // or signed out.
  expect(await outcome(rpc('boot'))).toBe('away')
  expect(await outcome(company.with({}).rpc('auth.continue', 'ayesha@meghna.test'))).toBe('away')

  // With the key back in its place, one more start opens the company, and the token from before
  // the copy works again.
  renameSync(`${key}-`, key)
  await restart(company)
  expect((await company.with({ t }).rpc('boot')).me.name).toBe('Ayesha Rahman')
  company.close()
})

test('nobody gets the number of a company that can’t be opened, also once the accounts are lost', async () => {
  const company = openTestCompany()
  const { office } = company
  const { data } = office.settings
  closeOffice(office)
  // Without the accounts, the numbers in use have to come from the folders, and this one can't be
  // opened to ask. It still counts: the next number is 2, not 1.
  rmSync(join(data, 'accounts.db'))
  const key = join(data, 'companies', '1', 'key')
  renameSync(key, `${key}-`)
  const told = vi.spyOn(console, 'log').mockReturnValue()
  await restart(company)
  told.mockRestore()
  expect(office.accounts.addCompany()).toBe(2)
  renameSync(`${key}-`, key)
  company.close()
})

test('a folder that was fetched from a copy lets nobody in who left since, and an update signs nobody out', async () => {
  const company = openTestCompany()
  const { office } = company
  const { data } = office.settings
  const folder = join(data, 'companies', '1')
  const ayesha = company.as('ayesha')
  // Made before the copy, so the copy holds this sign-in key as still unused.
  const key = company.inside(call =>
    makePrivateKey(call, 'sign-in', call.modules.members.byEmail(call, 'ayesha@meghna.test')?.id ?? '', {
      hours: 24,
    }),
  )
  const copy = await backUp(office, join(data, 'copy'))
  // as older versions left it
  rmSync(join(folder, 'at-home'))
  // The first start meets the folder without `at-home`, the second as the first one left it.
  // Neither may end Ayesha's session.
  for (const _ of ['update', 'later']) {
    await restart(company)
    expect((await ayesha.rpc('boot')).me.name).toBe('Ayesha Rahman')
  }
  // Key and session are both used up after the copy was made, while the copy still has them as
  // good. Putting the folder back must not revive them.
  await company.with({}).rpc('auth.key', key)
  await ayesha.rpc('auth.out')

  office.companies.closeAll()
  rmSync(folder, { recursive: true })
  cpSync(join(copy, 'companies', '1'), folder, { recursive: true })
  await restart(company)
  expect(await outcome(ayesha.rpc('boot'))).toBe('auth')
  expect(await outcome(company.with({}).rpc('auth.key', key))).toBe('expired')
  // Sessions are ended once, when the fetched folder is first met. A sign-in made after that has
  // to outlast the next start.
  const { t } = company.as('ayesha')
  await restart(company)
  expect((await company.with({ t }).rpc('boot')).me.name).toBe('Ayesha Rahman')
  company.close()
})

/**
 * Does what a start does, in this order: close, open, repeat the deletions, then rebuild the
 * accounts. The clock stands still meanwhile, and tokens the test already holds are tried against
 * the new office.
 */
async function restart({ office, clock }: TestCompany) {
  closeOffice(office)
  Object.assign(office, openOffice(office.settings, office.modules.list))
  await repeatDeletions(office)
  rebuildAccounts(office, clock.now)
}

test('a copy that a newer build makes leaves the company to the service that is at work in it', async () => {
  const company = openTestCompany()
  const { office } = company
  const { data } = office.settings
  // Reads the number straight from the file, as opening it through an office could change it.
  const buildOf = (folder: string) => {
    const db = new Database(join(folder, 'companies', '1', 'company.db'))
    const build = db.get('PRAGMA user_version')
    db.close()
    return build
  }
  // The inner `company` is the one of the call, with its database, not the test company around it.
  // If the backup brought either file up to its own build, the 7 would be gone from it.
  company.inside(({ company }) => company.db.script('PRAGMA user_version = 7'))
  closeOffice(office)
  const newer = openOffice(office.settings, office.modules.list)
  const copy = await backUp(newer, join(data, 'copy'))
  expect([buildOf(data), buildOf(copy)]).toEqual([{ user_version: 7 }, { user_version: 7 }])
  closeOffice(newer)
  rmSync(data, { recursive: true })
})

test('a start opens only companies that the accounts don’t know', () => {
  const company = openTestCompany()
  const { office, clock } = company
  // The spy still calls through, so the rebuild does its real work and the visits are merely
  // counted: none while the accounts know company 1, one after they forgot it.
  const opened = vi.spyOn(office.companies, 'visit')
  rebuildAccounts(office, clock.now)
  expect(opened).not.toHaveBeenCalled()
  office.accounts.forgetCompany(1)
  rebuildAccounts(office, clock.now)
  expect(opened).toHaveBeenCalledOnce()
  company.close()
})

test('a restore that was stopped half-way is finished by the next start, and what was there can come back', async () => {
  const company = openTestCompany()
  const { office, clock } = company
  const { data } = office.settings
  const copy = await backUp(office, join(data, '.vexokx-restored-today'))
  company.add({ name: 'Rafi Islam', role: 'member' })
  // Read while the office is open, because closing it may move the `-wal` file into the database
  // and delete it. Written back after the close, the two files look as a killed process leaves
  // them.
  const accounts = ['accounts.db', 'accounts.db-wal'].map(name => join(data, name))
  const asKilled = accounts.map(file => readFileSync(file))
  closeOffice(office)
  for (const [index, file] of accounts.entries()) writeFileSync(file, asKilled[index] ?? '')
  const aside = join(data, 'before-restore-today')
  mkdirSync(aside)
  // The stop lies between two moves: the companies are set aside already, the accounts are still
  // in place.
  renameSync(join(data, 'companies'), join(aside, 'companies'))

  // Tells whether Rafi is in the company and in the accounts, in that order. It doesn't rebuild
  // the accounts, so the second answer comes from the accounts file itself. It closes the office
  // again, which the restore between the two uses needs.
  const isRafiThere = () => {
    Object.assign(office, openOffice(office.settings, office.modules.list))
    const people = company.inside(call => call.modules.members.emails(call))
    const { length } = office.accounts.companiesOf('rafi@meghna.test')
    closeOffice(office)
    return [people.includes('rafi@meghna.test'), length > 0]
  }
  expect(finishRestore(data)).toBe(aside)
  expect(existsSync(copy)).toBe(false)
  expect(isRafiThere()).toEqual([false, false])
  // What was set aside serves as a copy in its turn. Rafi is back in both places, so the accounts
  // were set aside together with what their `-wal` file held.
  restore(office.settings, aside, clock.now)
  expect(isRafiThere()).toEqual([true, true])
  rmSync(data, { recursive: true })
})

test('whoever joined while the copy was made signs in after it was restored', async () => {
  const company = openTestCompany()
  const { office, clock } = company
  const { data } = office.settings
  const begun = await backUp(office, join(data, 'begun'))
  company.add({ name: 'Rafi Islam', role: 'member' })
  const copy = await backUp(office, join(data, 'copy'))
  // Accounts from before Rafi joined, next to a company that has him: what a copy holds if
  // somebody joins between its two parts. The rebuild has to add him to the accounts from the
  // company.
  renameSync(join(begun, 'accounts.db'), join(copy, 'accounts.db'))
  closeOffice(office)
  restore(office.settings, copy, clock.now)
  Object.assign(office, openOffice(office.settings, office.modules.list))
  rebuildAccounts(office, clock.now)
  expect(office.accounts.companiesOf('rafi@meghna.test')).toEqual([1])
  expect(office.accounts.addCompany()).toBe(2)
  company.close()
})

test('numbers and careers addresses that were given after a copy was made stay taken once it is brought back', async () => {
  const company = openTestCompany()
  const { office, clock } = company
  const { data } = office.settings
  const copy = await backUp(office, join(data, 'copy'))
  // Leaves the office open and moves the clock on by a second, so that two restores don't fall on
  // the same moment.
  const bringBack = async () => {
    closeOffice(office)
    restore(office.settings, copy, clock.now)
    await restart(company)
    clock.now = new Date(clock.now.getTime() + 1000)
  }
  // The copy knows of company 1 alone. Numbers 2 and 3 and the address `padma` are known to the
  // accounts that the restore replaces, and have to be carried over from them.
  expect([office.accounts.addCompany(), office.accounts.addCompany()]).toEqual([2, 3])
  office.accounts.claimSite('padma', 3)
  await bringBack()
  expect(office.accounts.claimSite('padma', 1)).toBe(false)
  expect(office.accounts.addCompany()).toBe(4)

  // where the accounts are lost as well, by the folders and by who moved to another cell
  closeOffice(office)
  damage(join(data, 'accounts.db'))
  // With the accounts unreadable, the highest folder decides: 5 is there, so 6 is next. An empty
  // folder is enough to keep a number taken.
  mkdirSync(join(data, 'companies', '5'))
  await bringBack()
  expect(office.accounts.addCompany()).toBe(6)
  mkdirSync(join(data, 'moved'))
  // The name of the file counts, not its content: 7 is taken, so the next number is 8.
  writeFileSync(join(data, 'moved', '7.key'), '')
  await restart(company)
  expect(office.accounts.addCompany()).toBe(8)
  company.close()
})

test('companies have their numbers and careers addresses again, though others had them on a new machine before the copy came', async () => {
  const company = openTestCompany()
  const { office, clock } = company
  const { data } = office.settings
  // Founds a company as the next in line, and fails if it gets another number or an address is
  // taken.
  const found = (number: number, ...sites: string[]) => {
    expect(office.accounts.addCompany()).toBe(number)
    office.companies.create(number)
    for (const site of sites) expect(office.accounts.claimSite(site, number)).toBe(true)
  }
  found(2, 'padma')
  const copy = await backUp(office, join(data, 'copy'))
  closeOffice(office)
  // A new machine starts from nothing, so its first company gets number 1 and can claim `padma`,
  // both of which the copy has given to others.
  for (const name of ['accounts.db', 'companies']) rmSync(join(data, name), { recursive: true })
  Object.assign(office, openOffice(office.settings, office.modules.list))
  found(1, 'padma', 'early')
  closeOffice(office)

  const told = vi.spyOn(console, 'log').mockReturnValue()
  const before = restore(office.settings, copy, clock.now) ?? ''
  // The copy brings companies 1 and 2, so the company that had number 1 on the new machine is to
  // move to 3, the first number free in both.
  const place = join(data, 'companies', '3')
  expect(told).toHaveBeenCalledWith(expect.stringContaining(`to ${place} `))
  told.mockRestore()
  await restart(company)
  // `padma` goes back to company 2 of the copy. `early` leads nowhere, as its company is still set
  // aside.
  expect(['padma', 'early'].map(site => office.accounts.companyOfSite(site))).toEqual([2, undefined])
  // Number 3 stays reserved for the company that was set aside, though no folder is there yet.
  expect(office.accounts.addCompany()).toBe(4)
  renameSync(join(before, 'companies', '1'), place)
  await restart(company)
  expect(office.companies.get(3)).toBeDefined()
  company.close()
})

// The middle entry is what happens to the old `company.db` before the restore. That file tells
// which sessions ended since the copy. If it is gone or can't be read, nobody can tell them apart,
// so all of them end.
test.each([
  ['what people ended since stays ended', () => {}, { stays: 'Ayesha Rahman', ended: 'auth' }],
  ['all sign in anew where the old data is gone', remove, { stays: 'auth', ended: 'auth' }],
  ['all sign in anew where the old data is damaged', damage, { stays: 'auth', ended: 'auth' }],
])('after a copy was brought back, %s', async (_, happen, expected) => {
  const company = openTestCompany()
  const { office, clock } = company
  const { data } = office.settings
  const key = company.inside(call =>
    makePrivateKey(call, 'sign-in', call.modules.members.byEmail(call, 'ayesha@meghna.test')?.id ?? '', {
      hours: 24,
    }),
  )
  // Two sessions of the same person, so that ending one shows whether the other is left alone.
  const [stays, ended] = [company.as('ayesha'), company.as('ayesha')]
  const copy = await backUp(office, join(data, 'copy'))
  await ended.rpc('auth.out')
  await ended.rpc('auth.key', key)
  closeOffice(office)
  happen(join(data, 'companies', '1', 'company.db'))

  restore(office.settings, copy, clock.now)
  Object.assign(office, openOffice(office.settings, office.modules.list))
  const nameOf = ({ rpc }: typeof stays) => outcome(rpc('boot').then(boot => boot.me.name))
  expect({ stays: await nameOf(stays), ended: await nameOf(ended) }).toEqual(expected)
  // Spent after the copy was made, the key stays of no use in all three cases, also where the old
  // data can't tell that it was spent.
  expect(await outcome(company.with({}).rpc('auth.key', key))).toBe('expired')
  company.close()
})

test('candidates who signed out stay so after a copy was brought back, and all sign in anew on a new machine', async () => {
  const company = openTestCompany()
  const { office, clock } = company
  const { data } = office.settings
  // Goes on working after each reopening, since `office` stays the same object. Its `now` is the
  // time of the beginning and doesn't follow the clock.
  const at = { office, now: clock.now }
  const tokens = ['rina@mail.test', 'shafiq@mail.test'].map(email => signInCandidate(at, email))
  const copy = await backUp(office, join(data, 'copy'))
  await signOutCandidate(office, tokens[1] as string)
  // Needs a closed office and leaves an open one behind, so each use has a close before it.
  const signedIn = () => {
    restore(office.settings, copy, clock.now)
    Object.assign(office, openOffice(office.settings, office.modules.list))
    return tokens.map(token => findCandidate(at, token)?.email)
  }
  closeOffice(office)
  expect(signedIn()).toEqual(['rina@mail.test', undefined])
  closeOffice(office)
  // The sign-outs since the copy are lost with the accounts, so nobody's session from the copy may
  // hold, Rina's neither.
  rmSync(join(data, 'accounts.db'))
  clock.now = new Date(clock.now.getTime() + 1000)
  expect(signedIn()).toEqual([undefined, undefined])
  company.close()
})

test.each([
  ['a copy on a new machine', true],
  ['a folder that was fetched from a copy', false],
])(
  '%s leaves the website’s form and call results at work, and says which keys are to be made anew',
  async (_, isWhole) => {
    const company = openTestCompany()
    const { office, clock } = company
    const { data } = office.settings
    await restart(company)
    // Signs in anew at each use, because the sessions from before the folder was replaced are
    // ended.
    const owner = () => company.as('ayesha')
    await owner().rpc('legacy:apiKxSetup', {
      ...firstAnswers('2026-12-01'),
      type: 'Private limited company',
    })
    const form = await owner().rpc('leads.form.save', { ...(await owner().rpc('leads.form.get')), on: true })
    const [agent] = await owner().rpc('outreach.channel.save', {
      ...{ kind: 'voice', provider: 'bland', name: 'Calls', config: {}, secret: 'a key' },
    })
    const makeKeys = async () => {
      await owner().rpc('connectors.inbound.rotate')
      await owner().rpc('connectors.cal.create', 'all')
    }
    // Gives whether the inbound key is set, whether it is stopped, then one flag for each calendar
    // feed. `[true, false, false]` is a key that is set and works, and one feed that works.
    const stopped = async () => {
      const { inbound, calendar } = await owner().rpc('connectors.overview')
      return [inbound.set, inbound.stopped, ...calendar.feeds.map(feed => feed.stopped)]
    }
    await makeKeys()
    expect(await stopped()).toEqual([true, false, false])

    const copy = await backUp(office, join(data, 'copy'))
    closeOffice(office)
    rmSync(join(data, 'companies', '1'), { recursive: true })
    if (isWhole) {
      // On a new machine the accounts are missing too. In the other case they stay and one folder
      // is put back by hand.
      rmSync(join(data, 'accounts.db'))
      restore(office.settings, copy, clock.now)
    } else cpSync(join(copy, 'companies', '1'), join(data, 'companies', '1'), { recursive: true })
    await restart(company)

    const stranger = company.with({})
    // Takes what follows the last slash, so an address that ends in `/form/abc` gives `abc`. A
    // missing address gives an empty key.
    const keyIn = (url = '') => url.split('/').at(-1) ?? ''
    const enquiry = { name: 'Rina Akter', phone: '01711000001', message: 'Price of 20 chairs?' }
    const answer = await stranger.rpc('leads.form.send', keyIn(form.url), enquiry)
    expect(JSON.stringify(answer)).toContain('Thank you')
    // Nothing is compared here: the test fails if the call is refused.
    await stranger.rpc('outreach.call.result', keyIn(agent?.hook), { body: '{}', headers: {} })
    // The inbound key is still set but marked as stopped, which is how the owner learns that it
    // has to be made anew.
    expect(await stopped()).toEqual([true, true, true])
    await makeKeys()
    // Still a single feed: the new one took the place of the stopped one.
    expect(await stopped()).toEqual([true, false, false])
    company.close()
  },
)

function remove(file: string) {
  rmSync(file)
}

/**
 * Overwrites the file with 18,000 bytes that lack the header of an SQLite database, so it exists
 * but can't be read as one.
 */
function damage(file: string) {
  writeFileSync(file, 'no database at all'.repeat(1000))
}

test('a copy that is sealed with a master key says so before anything is replaced', async () => {
  const company = openTestCompany()
  const { settings } = company.office
  const copy = await backUp(company.office, join(settings.data, 'copy'))
  // Sealed after the copy was made, and in the copy alone. The settings of the test have no master
  // key to open it with.
  sealCompanyKey(join(copy, 'companies', '1'), 'the master key')
  expect(() => restore(settings, copy, company.clock.now)).toThrow('Set VKX_MASTER_KEY')
  // The office was left open on purpose of this check: a sign-in still works, so the refusal came
  // before any data was moved.
  expect(company.as('ayesha').t).toBeTruthy()
  company.close()
})

test('the nightly copies of two weeks stay, and what people named themselves', async () => {
  const company = openTestCompany()
  const { office } = company
  const folder = backupsOf(office.settings.data)
  await backUp(office, join(folder, 'before-the-move'))
  // Day 0 is the evening of 2026-12-01, and each further day adds 86,400,000 milliseconds.
  const night = (day: number) => Date.parse('2026-12-01T20:00:00Z') + day * 86_400_000
  // Sixteen nights, 2026-12-01 to 2026-12-16. The first is cleared away and fifteen stay, which
  // with `before-the-move` makes the 16 entries expected below.
  for (let day = 0; day < 16; day++) await backUpNightly(office, { now: night(day) })
  expect(readdirSync(folder)).toHaveLength(16)
  expect(readdirSync(folder)).toContain('before-the-move')
  expect(readdirSync(folder)).not.toContain('2026-12-01')
  company.close()
})

test('a company that nobody changed shares last night’s copy, and one that was changed has its own', async () => {
  const company = openTestCompany()
  const { office } = company
  const folder = backupsOf(office.settings.data)
  const night = (day: number) => Date.parse('2026-12-01T20:00:00Z') + day * 86_400_000
  // The same inode number means that both nights hold one file under two names, not two equal
  // files.
  const copyOf = (day: string) => statSync(join(folder, day, 'companies', '1', 'company.db')).ino
  const hourAgo = new Date(Date.now() - 3_600_000)
  // The test has only just written this file. Set back by an hour, it looks like one that nobody
  // has touched of late.
  utimesSync(join(office.settings.data, 'companies', '1', 'company.db'), hourAgo, hourAgo)
  for (const day of [0, 1]) await backUpNightly(office, { now: night(day) })
  expect(copyOf('2026-12-02')).toBe(copyOf('2026-12-01'))
  company.add({ name: 'Rafi Islam', role: 'member' })
  await backUpNightly(office, { now: night(2) })
  expect(copyOf('2026-12-03')).not.toBe(copyOf('2026-12-02'))
  const copy = new Database(join(folder, '2026-12-03', 'companies', '1', 'company.db'))
  // A different file alone would prove little: the row has to be in the night's own `company.db`,
  // readable without the live folder.
  expect(copy.get("SELECT 1 FROM rec_person WHERE name = 'Rafi Islam'")).toBeTruthy()
  copy.close()
  company.close()
})

test('a folder that was moved out of a copy is written to without changing the copies of other nights', async () => {
  const company = openTestCompany()
  const { office } = company
  const { data } = office.settings
  const folder = join(data, 'companies', '1')
  const file = join(folder, 'company.db')
  const hourAgo = new Date(Date.now() - 3_600_000)
  await restart(company)
  // Closed before the time is set, as closing may write to the file and make it look changed
  // again.
  office.companies.closeAll()
  utimesSync(file, hourAgo, hourAgo)
  const copies = backupsOf(data)
  const [first, second] = ['2026-12-01', '2026-12-02'].map(night =>
    join(copies, night, 'companies', '1'),
  ) as [string, string]
  for (const night of ['2026-12-01', '2026-12-02'])
    await backUpNightly(office, { now: Date.parse(`${night}T20:00:00Z`) })
  const before = readFileSync(join(first, 'company.db'))
  // Two names for one file: the precondition of this test. Without it the comparison at the end
  // would pass for nothing.
  expect(statSync(join(second, 'company.db')).nlink).toBe(2)

  office.companies.closeAll()
  rmSync(folder, { recursive: true })
  // A rename keeps the link, so the live `company.db` is now the very file that the first night
  // holds. Writing to it in place would change that copy too.
  renameSync(second, folder)
  await restart(company)
  company.add({ name: 'Rafi Islam', role: 'member' })
  // Closing brings writes that still wait in the `-wal` file into the database, so the comparison
  // sees what the change did to the file.
  office.companies.closeAll()
  expect(readFileSync(join(first, 'company.db')).equals(before)).toBe(true)
  company.close()
})

test('one process at a time serves the data, until it is gone', async () => {
  const data = mkdtempSync(join(tmpdir(), 'vkx-'))
  // A second process is needed, since the claim is held against other processes and has to end
  // with the one that made it.
  const other = spawn('node', ['--import', 'tsx', '--input-type=module', '-e', CLAIMS_THE_DATA, data])
  expect(String(await once(other.stdout, 'data'))).toContain('true')
  // With a `patience` of 0 it answers at once and doesn't wait for the other to let go.
  expect(claimData(data, { patience: 0 })).toBe(false)
  // SIGKILL leaves the process no chance to tidy up, so the claim has to lapse by itself. The exit
  // is awaited before the next try.
  other.kill('SIGKILL')
  await once(other, 'exit')
  expect(claimData(data, { patience: 0 })).toBe(true)
  rmSync(data, { recursive: true })
})

/**
 * Run with `-e`, so the data folder is `process.argv[1]` and the import is resolved from the
 * working directory, which has to be the root of the project. The idle interval keeps the process,
 * and with it the claim, alive until it is killed.
 */
const CLAIMS_THE_DATA = `
  import { claimData } from './service/kernel/data-claim.ts'
  console.log(claimData(process.argv[1]))
  setInterval(() => {}, 1000)
`
