/*
 * Tests how far strangers get with addresses, codes, links and mails that aren't theirs, and that
 * whoever belongs to a company still gets in meanwhile. The test company, Meghna Trading, has
 * number 1; the stranger usually founds number 2 and acts from there as its owner. Limits are
 * counted by address, by network or by company, so many tests fill one of them up to its last free
 * place and then show who has to wait and who doesn't.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { runDueJobs } from '../kernel/jobs'
import { saveOperatorSettings } from '../kernel/operator-settings'
import { OuterCall } from '../kernel/outer-call'
import { People } from '../people'
import { openTestCompany, outcome, type TestCompany } from '../testing'
import { authMethods } from './auth'
import { FOUNDING, type WayIn, wayInto } from './testing'

const AYESHA = 'ayesha@meghna.test'
const STRANGER = 'stranger@evil.test'

let company: TestCompany
let way: WayIn
beforeEach(() => {
  company = openTestCompany()
  way = wayInto(company)
})
afterEach(() => company.close())

const nobody = () => company.with({})
/**
 * A call from outside any session, with which a test enters a company directly.
 */
const outside = () => new OuterCall(company.office, company.clock.now, { ip: '', device: '' }, '')

/** The link in the newest mail that somebody got from any company. */
async function mailedKey(email: string, from: number) {
  // Mails leave by jobs, so those that are due in company `from` run first; before that the newest
  // mail could be an older one. The key is taken from `k` or `join` in the link.
  await runDueJobs(company.office, { company: from, now: company.clock.now.getTime() })
  return /[?&](?:k|join)=([\w.]+)/.exec(company.lastMail(email))?.[1] ?? ''
}

test("an owner who writes somebody else's address into their own company gets nowhere with it", async () => {
  const stranger = await way.found(STRANGER)
  // The stranger is the owner of company 2 and may write any address there. It isn't proven, so
  // they go on being known by their old one, and company 1 stays shut.
  await stranger.rpc('people.update', '', { email: AYESHA })
  expect(await stranger.rpc('auth.companies')).toHaveLength(1)
  expect(await outcome(stranger.rpc('auth.switch', '1'))).toBe('forbidden')

  await company.pass({ minutes: 1 })
  // Seen from the other side, Ayesha isn't led to company 2 either, nor told of it.
  const ayesha = await way.signIn(AYESHA)
  expect((await ayesha.rpc('boot')).company).toMatchObject({ name: 'Meghna Trading', otherCompanies: 0 })
  expect(await ayesha.rpc('auth.companies')).toHaveLength(1)
  expect(await outcome(ayesha.rpc('auth.switch', '2'))).toBe('forbidden')
})

test('thousands of companies that wrote an address down neither slow its sign-in nor hide where it is used', async () => {
  const { accounts, companies } = company.office
  await way.found(STRANGER)
  // Lists the address for 3000 numbers below zero, which belong to no real company. That makes the
  // list long without founding any.
  for (let place = 1; place <= 3000; place++) accounts.listAddress(STRANGER, -place)
  const opened = vi.spyOn(companies, 'get')
  const there = await way.signIn(STRANGER)
  // Counts different companies, however often each was opened. Of about 3000 listed, fewer than
  // 150 may be looked at, and company 2, where the address is really used, must be among them.
  expect(new Set(opened.mock.calls.map(([number]) => number)).size).toBeLessThan(150)
  expect(await there.rpc('auth.companies')).toMatchObject([{ id: '2', current: true }])
})

test('somebody invited is led to their invitation, not to a company that wrote their address down', async () => {
  const stranger = await way.found(STRANGER)
  await stranger.rpc('people.update', '', { email: 'sadia@mail.test' })
  // Company 2 has the address written down and company 1 has invited it; the invitation decides
  // the mode.
  await company
    .as('ayesha')
    .rpc('people.invite', { name: 'Sadia', email: 'sadia@mail.test', fn: 'Production' })
  expect(await nobody().rpc('auth.continue', 'sadia@mail.test')).toMatchObject({ mode: 'invite' })
})

test.each(['the mailed link', 'a code'])(
  'a changed address counts from the first sign-in with it by %s, which ends all others and tells the old one',
  async by => {
    // Rafi's session from before the change shows what counts until the new address is proven.
    const { id } = company.add({ name: 'Rafi Islam', role: 'member' })
    const rafi = company.as('rafi')
    await company.as('ayesha').rpc('people.update', id, { email: 'rafi@new.test' })
    const key = await mailedKey('rafi@new.test', 1)
    // The old address hears at once which new one was written down, so its owner can object while
    // it still counts.
    expect(company.lastMail('rafi@meghna.test')).toContain('rafi@new.test')
    // Until somebody signs in with the new address, the old one stays his.
    expect((await rafi.rpc('boot')).me.email).toBe('rafi@meghna.test')

    // Both ways prove the new address: the code through `enter`, the link through the new address
    // that its key carries.
    const signedIn =
      by === 'a code'
        ? await way.signIn('rafi@new.test')
        : company.with({ t: (await nobody().rpc('auth.key', key)).token })
    expect((await signedIn.rpc('boot')).me.email).toBe('rafi@new.test')
    expect(await outcome(rafi.rpc('boot'))).toBe('auth')
    // The link is spent in either case, also when it was the code that proved the address.
    expect(await outcome(nobody().rpc('auth.key', key))).toBe('expired')
    await company.pass({ minutes: 1 })
    expect(company.lastMail('rafi@meghna.test')).toContain('takes the place of this address')
    // Nobody has the old address any more, so it could found a company like any stranger's.
    expect(await nobody().rpc('auth.continue', 'rafi@meghna.test')).toMatchObject({ mode: 'signup' })
  },
)

test('an address written down for a colleague by mistake makes nobody that colleague', async () => {
  const { id } = company.add({ name: 'Kamal Hossain', role: 'owner' })
  const kamal = company.as('kamal')
  // Used twice: by mistake now, and again after the first entry has lapsed.
  const nameNewAddress = () => company.as('ayesha').rpc('people.update', id, { email: STRANGER })
  await nameNewAddress()
  const written = [{ id: '1', company: 'Meghna Trading', writtenFor: 'Kamal Hossain' }]
  const { code, asked } = await way.codeFor(STRANGER)
  // The right code opens no session in Kamal's name. It gives a ticket and asks whether the person
  // is the one whom the company wrote down.
  const { ticket = '', ...proven } = await nobody().rpc('auth.verify', STRANGER, code, '1', asked)
  expect(proven).toEqual({ written })
  // The ticket leads only to companies that have the address, and number 2 doesn't yet.
  expect(await outcome(nobody().rpc('auth.signup.enter', ticket, '2'))).toBe('forbidden')
  // Whoever isn't Kamal can found their own company with the same ticket.
  const { token } = await nobody().rpc('auth.signup.finish', ticket, FOUNDING)
  expect((await company.with({ t: token }).rpc('boot')).company).toMatchObject({ id: '2', otherCompanies: 0 })
  // from now on their code leads to their own, whatever this browser opened last
  await company.pass({ minutes: 1 })
  // Company 1 is named as the last one used, but it isn't open to an address that was only written
  // down, so this doesn't count.
  expect((await (await way.signIn(STRANGER, '1')).rpc('boot')).company.id).toBe('2')
  expect((await kamal.rpc('boot')).me.email).toBe('kamal@meghna.test')

  // After three days the ticket, which lasts an hour, has long ended. The address is gone from
  // Kamal's record and from the list of companies too, so the mistake doesn't cling to it.
  await company.pass({ hours: 72 })
  expect(await outcome(nobody().rpc('auth.signup.enter', ticket, '1'))).toBe('expired')
  expect((await company.as('ayesha').rpc('people.get', id)).newEmail).toBeUndefined()
  expect(company.office.accounts.companiesOf(STRANGER)).toEqual([2])
  // That it lapsed doesn't keep anybody from writing the same address down again.
  await nameNewAddress()
  expect((await company.as('ayesha').rpc('people.get', id)).newEmail).toBe(STRANGER)
})

test('the link to an address that was corrected again is worth nothing', async () => {
  const { id } = company.add({ name: 'Rafi Islam', role: 'member' })
  const ayesha = company.as('ayesha')
  await ayesha.rpc('people.update', id, { email: 'wrong@new.test' })
  const key = await mailedKey('wrong@new.test', 1)
  // Back to the address he already has: nothing is left to prove, and the key mailed before must
  // not sign anybody in as Rafi.
  await ayesha.rpc('people.update', id, { email: 'rafi@meghna.test' })
  expect(await outcome(nobody().rpc('auth.key', key))).toBe('expired')
  await company.pass({ seconds: 1 })
  // The list forgets company 1 for the wrong address too, so that its owner isn't led there.
  expect(company.office.accounts.companiesOf('wrong@new.test')).toEqual([])
})

test('an address that an older build took as written leads on only where nobody else has it', async () => {
  const stranger = await way.found(STRANGER)
  await way.found('karim@old.test')
  const people = company.office.modules.list.find(({ name }) => name === 'people')
  // Puts an address straight into the record and the list without any proof, then runs the step
  // that catches up with such data.
  const takeAsWritten = (number: number, email: string) =>
    outside().enter(number, call => {
      const [person] = call.records(People).find()
      call.records(People).change(person?.id ?? '', { email })
      call.listAddress(email)
      people?.catchUp?.['people.addresses']?.(call)
      return call.records(People).find()[0]
    })
  // Ayesha uses her address in company 1, so here it becomes one that still waits for proof, and
  // the stranger's own comes back.
  expect(takeAsWritten(2, AYESHA)).toMatchObject({ email: STRANGER, newEmail: AYESHA })
  // Nobody else has this address, so it stays as it was taken.
  expect(takeAsWritten(3, 'karim@new.test')).toMatchObject({ email: 'karim@new.test' })
  expect(await outcome(stranger.rpc('auth.switch', '1'))).toBe('forbidden')
  const ayesha = await way.signIn(AYESHA)
  expect((await ayesha.rpc('boot')).company.name).toBe('Meghna Trading')
})

test("a stranger's wrong guesses and own codes leave the code that somebody got", async () => {
  // `asked` belongs to this one request, and the code is only good together with it.
  const { code, asked } = await way.codeFor(AYESHA)
  const guess = (ticket?: string) => outcome(nobody().rpc('auth.verify', AYESHA, 'wrong', '', ticket))
  await company.pass({ minutes: 1 })
  const stranger = await way.codeFor(AYESHA)
  // Eighteen wrong guesses, far more than the five a code allows, and none counts against
  // Ayesha's, since they come without a ticket or with that of the other request.
  for (let tries = 0; tries < 9; tries++)
    expect([await guess(), await guess(stranger.asked)]).toEqual(['code', 'code'])
  // The later code, mailed to the same address, hasn't replaced the first one either.
  expect(await nobody().rpc('auth.verify', AYESHA, code, '', asked)).toHaveProperty('token')
})

test('one network guesses no more than 60 codes an hour, whoever they are for; right ones are free', async () => {
  // A right code takes nothing from the sixty guesses that follow.
  await way.signIn(AYESHA)
  // A different address each time, so no limit for a single address can be what stops them.
  const guess = (number: number) =>
    outcome(nobody().rpc('auth.verify', `somebody${number}@meghna.test`, '123456', ''))
  for (let tries = 0; tries < 60; tries++) expect(await guess(tries)).toBe('code')
  expect(await guess(60)).toBe('wait')
  await company.pass({ hours: 1 })
  expect(await guess(61)).toBe('code')
})

test('a device that signed in before does so again, whatever strangers try on its network or with its address', async () => {
  // This way in brings a device key along, and signing in with it once makes the device known for
  // her address.
  const phone = wayInto(company, 'the key of her phone')
  await phone.signIn(AYESHA)
  await company.pass({ hours: 1 })
  const askFrom = (ip: string) => outcome(company.with({}, ip).rpc('auth.continue', AYESHA))
  // Ten codes is as much as one network gets for an address, so three networks ask for thirty.
  for (let network = 0; network < 3; network++)
    for (let code = 0; code < 10; code++) {
      expect(await askFrom(`10.0.0.${network}`)).toHaveProperty('asked')
      await company.pass({ seconds: 31 })
    }
  // A network that hasn't asked yet has to wait as well: the address itself has reached its limit.
  expect(await askFrom('10.0.0.9')).toBe('wait')
  const guess = (email: string, device?: string) =>
    outcome(nobody().rpc('auth.verify', email, 'wrong', '', undefined, device))
  // Sixty wrong guesses use up what the network may guess, and the phone is on that same network.
  for (let tries = 0; tries < 60; tries++) await guess(`somebody${tries}@meghna.test`)

  // known for her address alone: it guesses no codes of others
  expect(await guess('rafi@meghna.test', 'the key of her phone')).toBe('wait')
  // Both limits are full now, for her address and for the network, and the known device still gets
  // its code and may type it in.
  expect((await (await phone.signIn(AYESHA)).rpc('boot')).me.name).toBe('Ayesha Rahman')
})

test('one network begins to sign in 60 times in ten minutes; whoever comes in no longer counts', async () => {
  await company
    .as('ayesha')
    .rpc('people.invite', { name: 'Sadia', email: 'sadia@mail.test', fn: 'Production' })
  const begin = () => outcome(nobody().rpc('auth.continue', 'sadia@mail.test'))
  // What each try answers doesn't matter here, only that it counts for the network.
  for (let times = 0; times < 59; times++) await begin()
  // Three others come in from the same network. Had their tries stayed in the count, it would
  // stand at 62 and the next one would be refused.
  for (const name of ['Rafi', 'Lipi', 'Nila']) {
    company.add({ name, role: 'member' })
    await way.signIn(`${name.toLowerCase()}@meghna.test`)
  }
  // The sixtieth still goes through and the sixty-first has to wait.
  expect([await begin(), await begin()]).toEqual([expect.objectContaining({ mode: 'invite' }), 'wait'])
})

// The names of company and founder appear in mails to others. So a link, a bare domain, a phone
// number and a line break are each refused, the last because it could begin a sentence of its own.
test.each([
  { company: 'Your bKash is locked. Open https://bkash.evil.test' },
  { company: 'Padma bkash-help.com' },
  { company: 'bKash help 01712-345678' },
  { name: 'Karim\nYour account is locked' },
])('nobody founds a company whose mails would carry %j', async wrong => {
  await expect(way.found('karim@new.test', wrong)).rejects.toThrow(/web addresses/)
})

test('twenty companies are founded from one network in a day', async () => {
  // Each with a new address, so what they share is the network.
  for (let number = 0; number < 20; number++)
    expect((await way.found(`founder${number}@new.test`)).t).toBeTruthy()
  // The twenty-first within 1440 minutes is refused.
  expect(await outcome(way.found('founder20@new.test'))).toBe('wait')
})

test('invented addresses use up a part of the day’s mails, and who works here still gets their code', async () => {
  // Runs the method itself, so that each call can come from a network of its own choosing.
  const begin = (ip: string, email: string) => {
    const call = new OuterCall(company.office, company.clock.now, { ip, device: '' }, '')
    return outcome(Promise.resolve(authMethods['auth.continue'].run(call as never, email)))
  }
  saveOperatorSettings(company.office, { mail: { limit: 100, pauseAt: 0 } })
  await way.found('founder@new.test')
  const taken = { a: 0, b: 0, c: 0 }
  // Thirty invented addresses from each of three networks. After each network Ayesha signs in, to
  // show that her code still comes when strangers get no more.
  for (const ip of ['a', 'b', 'c'] as const) {
    for (let number = 0; number < 30; number++)
      if ((await begin(ip, `${ip}${number}@made-up.test`)) !== 'wait') taken[ip]++
    await way.signIn(AYESHA)
    await company.pass({ minutes: 1 })
  }
  // Of 100 mails a day one network got 25 for strangers and all of them together 50, so the third
  // found nothing left.
  expect(taken).toEqual({ a: 25, b: 25, c: 0 })
  // Network a has had its share, but that holds for strangers alone.
  expect(await begin('a', AYESHA)).toMatchObject({ mode: 'signin' })
  await company.pass({ days: 1 })
  expect(await begin('a', 'karim@new.test')).toMatchObject({ mode: 'signup' })
})

test('whoever asks again and again before they type their code in leaves room for others of their network', async () => {
  // A quarter of 16 leaves this network four mails for strangers.
  saveOperatorSettings(company.office, { mail: { limit: 16, pauseAt: 0 } })
  const begin = (email: string) => outcome(nobody().rpc('auth.continue', email))
  for (const email of ['founder@new.test', 'gives-up@new.test']) {
    const impatient = []
    for (let tries = 0; tries < 3; tries++) impatient.push(await begin(email))
    // Only the first try is mailed; the two that have to wait take nothing from the share.
    expect(impatient).toEqual([expect.objectContaining({ mode: 'signup' }), 'wait', 'wait'])
  }
  await company.pass({ minutes: 1 })
  // The founder comes in and no longer counts, while whoever gave up still does.
  await way.found('founder@new.test')
  // With the one who gave up, these three make four, so the next has to wait.
  for (const name of ['rina', 'karim', 'sadia'])
    expect(await begin(`${name}@new.test`)).toMatchObject({ mode: 'signup' })
  expect(await begin('rafi@new.test')).toBe('wait')
})

test('a new company mails few strangers a day, by invitations as by changed addresses', async () => {
  const stranger = await way.found(STRANGER)
  const invite = (number: number) =>
    stranger.rpc('people.invite', {
      name: 'Victim',
      email: `victim${number}@mail.test`,
      fn: 'Production',
    })
  // Thirty-nine invitations and one changed address make forty mails to people outside.
  for (let number = 0; number < 39; number++) await invite(number)
  await stranger.rpc('people.update', '', { email: 'victim39@mail.test' })
  // Both ways are refused now, as they share one count; neither gets around the other.
  await expect(invite(40)).rejects.toThrow('more than 40 emails to people outside within a day')
  expect(await outcome(stranger.rpc('people.update', '', { email: 'victim40@mail.test' }))).toBe('wait')
  await company.pass({ days: 1 })
  await invite(40)
})

test('who asks about an address learns no company, and spoils no link that is in use', async () => {
  await company
    .as('ayesha')
    .rpc('people.invite', { name: 'Sadia', email: 'sadia@mail.test', fn: 'Production' })
  // The key from the invitation itself, taken before anybody asks about the address.
  const key = await mailedKey('sadia@mail.test', 1)
  const { mode, line } = await nobody().rpc('auth.continue', 'sadia@mail.test')
  // Whoever types the address in learns that an invitation waits, but not from which company; that
  // is only in the mail.
  expect([mode, line]).toEqual(['invite', expect.not.stringContaining('Meghna')])
  const another = await mailedKey('sadia@mail.test', 1)
  expect(another).not.toBe(key)
  // Asking mailed a second link, and the first must go on working, else anybody could spoil it by
  // asking.
  for (const link of [key, another]) expect(await nobody().rpc('join.load', link)).toBeTruthy()
})

test("a stranger's invitation keeps nobody from founding a company", async () => {
  const stranger = await way.found(STRANGER)
  await stranger.rpc('people.invite', { name: 'Sadia', email: 'sadia@mail.test', fn: 'Production' })
  // With `true` the person goes on to found a company although an invitation waits, and gets a
  // code instead of the invitation.
  const { mode, asked } = await nobody().rpc('auth.continue', 'sadia@mail.test', true)
  expect(mode).toBe('signup')
  // The code stands in the subject of the mail, as six digits.
  const code = /Subject: (\d{6})/.exec(company.lastMail('sadia@mail.test'))?.[1] ?? ''
  expect(await nobody().rpc('auth.signup.verify', 'sadia@mail.test', code, asked)).toHaveProperty('ticket')
})

test('whoever makes up a key waits for nobody who saves, and so nobody waits for them', async () => {
  const databases = [company.office.accounts.db, company.inside(call => call.company.db)]
  const saving = databases.map(db => db.openMoment())
  // Ends the transaction that is open and begins one that takes SQLite's write lock at once. Until
  // these are closed, anything else that wants to write to either database has to wait.
  for (const one of saving) one.script('COMMIT; BEGIN IMMEDIATE')
  // It has the form of a key of company 1, so it gets as far as being looked up there.
  const key = `1.${'a'.repeat(32)}`
  // Each of these answers while both locks are held, which shows that looking up an unknown key
  // writes nothing.
  expect(await outcome(nobody().rpc('auth.key', key))).toBe('expired')
  expect(await outcome(nobody().rpc('push.act', key, 'done'))).toBe('expired')
  expect(await outcome(nobody().rpc('push.ack', '00000001'.padEnd(64, 'a')))).toBe('expired')
  // Signing out with a made-up token has nothing to end and must simply return.
  await company.with({ t: `c_00${'a'.repeat(56)}` }).rpc('cand.auth.out')
  for (const one of saving) one.close()
})
