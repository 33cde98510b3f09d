/*
 * Tests signing in, founding a company, switching between companies and signing out by the methods
 * that a browser calls. Each test gets a fresh test company, Meghna Trading with number 1, so the
 * first one founded in a test has number 2. A call with a token acts in the session it belongs to.
 * The clock is moved by hand with `company.pass`, which lets codes, sessions and limits run out
 * without waiting.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { CompanyState } from '../../model/company/details'
import { DETAILS_ID, Details } from '../kernel/company-details'
import { OuterCall } from '../kernel/outer-call'
import { makePrivateKey } from '../kernel/private-keys'
import { People, welcomeLink } from '../people'
import { openTestCompany, outcome, type TestCompany } from '../testing'
import { FOUNDING, type WayIn, wayInto } from './testing'

let company: TestCompany
let way: WayIn
beforeEach(() => {
  company = openTestCompany()
  way = wayInto(company)
})
afterEach(() => company.close())

/**
 * Calls without a session token, as from a browser where nobody is signed in.
 */
const nobody = () => company.with({})

test('a new address founds a company with a mailed code, once, though the answer was lost', async () => {
  const { ticket = '' } = await way.proveAddress('karim@new.test')
  const first = await nobody().rpc('auth.signup.finish', ticket, FOUNDING)
  // The first call noted company 2 on the ticket, so this one finds the founder there and opens a
  // further session instead of founding company 3.
  const again = await nobody().rpc('auth.signup.finish', ticket, FOUNDING)
  const boots = await Promise.all([first, again].map(({ token }) => company.with({ t: token }).rpc('boot')))
  expect(boots.map(boot => boot.company.id)).toEqual(['2', '2'])
  expect(boots[0]).toMatchObject({
    me: { name: 'Karim Uddin', role: 'owner' },
    company: { name: 'Karim Textiles', otherCompanies: 0 },
  })
})

test('whoever asks again for the company they founded founds no second one while it is brought up to date', async () => {
  const { ticket = '' } = await way.proveAddress('karim@new.test')
  await nobody().rpc('auth.signup.finish', ticket, FOUNDING)
  const { office } = company
  // An older version number in the saved database, read anew once the companies are closed and
  // opened again, makes company 2 count as away. `find` then refuses in finishSignUp before
  // anything new is founded.
  office.companies.get(2)?.db.script('PRAGMA user_version = 7')
  office.companies.closeAll()
  office.companies = office.companies.besideOthers()
  expect(await outcome(nobody().rpc('auth.signup.finish', ticket, FOUNDING))).toBe('away')
  // Once the company is up to date, the same ticket leads to it again: the refused try used up
  // nothing.
  office.companies.bringUpToDate(2)
  const { token } = await nobody().rpc('auth.signup.finish', ticket, FOUNDING)
  expect((await company.with({ t: token }).rpc('boot')).company.id).toBe('2')
})

test('where sign-up is closed, strangers get no code, and whoever works there still does', async () => {
  // The ticket is made while sign-up is still open. Otherwise `auth.signup.finish` would fail for
  // lack of a ticket and not show that the mode is checked there too.
  const { ticket = '' } = await way.proveAddress('karim@new.test')
  company.office.settings.allowSignUp = false
  expect(await nobody().rpc('auth.config')).toMatchObject({ signup: false, mode: 'closed' })
  const closed = "New companies can't sign up here"
  await expect(nobody().rpc('auth.continue', 'rahim@new.test')).rejects.toThrow(closed)
  await expect(nobody().rpc('auth.signup.finish', ticket, FOUNDING)).rejects.toThrow(closed)
  expect(company.lastMail('rahim@new.test')).toBe('')
  // Ayesha belongs to company 1, and the mode holds back only those who would found a new one.
  expect(await nobody().rpc('auth.continue', 'ayesha@meghna.test')).toMatchObject({ mode: 'signin' })
})

test('whose founding broke off founds their company with the next try', async () => {
  const { ticket = '' } = await way.proveAddress('karim@new.test')
  const { accounts, companies } = company.office
  // This is what a founding leaves behind if it ends between noting the number on the ticket and
  // saving the founder: a company without members. The ticket names it, but membershipIn finds
  // nobody there, so finishSignUp goes on to found.
  const { number } = companies.create(accounts.addCompany())
  accounts.db.run('UPDATE ticket SET company = ?', number)
  const { token } = await nobody().rpc('auth.signup.finish', ticket, FOUNDING)
  expect((await company.with({ t: token }).rpc('boot')).company.name).toBe('Karim Textiles')
})

test('a code works once, for ten minutes, and five tries', async () => {
  const email = 'ayesha@meghna.test'
  // Gives the answer, or the code of the refusal, so that both can be compared in the same way.
  const verify = (given: string, asked?: string) =>
    nobody()
      .rpc('auth.verify', email, given, '', asked)
      .catch(error => error.code)
  const first = await way.codeFor(email)
  // A guess that surely differs from the mailed code, even if that happens to be all zeros.
  const wrong = first.code === '000000' ? '111111' : '000000'
  expect(await verify(wrong, first.asked)).toBe('code')
  // A space in the middle, as in “123 456”, doesn't matter.
  expect(await verify(`${first.code.slice(0, 3)} ${first.code.slice(3)}`, first.asked)).toHaveProperty(
    'token',
  )
  // The right code again is refused like a wrong one, since it has been used.
  expect(await verify(first.code, first.asked)).toBe('code')

  // Without a pause, asking again so soon would be answered with “wait” instead of a new code.
  await company.pass({ minutes: 1 })
  const second = await way.codeFor(email)
  // Five wrong tries use the code up, so even the right one fails as the sixth.
  for (let tries = 0; tries < 5; tries++) expect(await verify(wrong, second.asked)).toBe('code')
  expect(await verify(second.code, second.asked)).toBe('code')

  await company.pass({ minutes: 1 })
  const third = await way.codeFor(email)
  // After exactly ten minutes the code has already ended.
  await company.pass({ minutes: 10 })
  expect(await verify(third.code, third.asked)).toBe('code')
})

test('whoever works somewhere else too goes there while one of their companies waits or is paused', async () => {
  const email = 'karim@new.test'
  await way.found(email)
  company.add({ name: 'Karim Uddin', email, role: 'member' })
  // Sets the state from outside, with no session of an owner, because a company that is paused or
  // closed must still be changed here.
  const become = (number: number, state: CompanyState) =>
    new OuterCall(company.office, company.clock.now, { ip: '', device: '' }, '').enter(
      number,
      call => void call.records(Details).change(DETAILS_ID, { state }),
    )
  // Names company 2 as the one used last on this device, so it would win whenever it is open and
  // active. The minute makes room for the next code.
  const signIn = async () => {
    await company.pass({ minutes: 1 })
    return way.signIn(email, '2')
  }
  const companyOf = async (there: Awaited<ReturnType<typeof signIn>>) => (await there.rpc('boot')).company
  expect((await companyOf(await signIn())).name).toBe('Karim Textiles')
  // By `farness` a paused company 2 counts 2 although it was used last, and company 1 counts 1, so
  // Meghna Trading comes first. A company that waits is still among the others they can switch to;
  // a closed one isn't.
  for (const state of ['pending', 'suspended', 'closed'] as const) {
    become(2, state)
    expect(await companyOf(await signIn())).toMatchObject({
      name: 'Meghna Trading',
      otherCompanies: state === 'closed' ? 0 : 1,
    })
  }

  // whoever was there when it closed still gets to the other
  become(2, 'active')
  // The session begins while company 2 is active, as no new one could be opened there after it
  // closes.
  const there = await signIn()
  become(2, 'closed')
  expect(await companyOf(there)).toMatchObject({ name: 'Karim Textiles', otherCompanies: 1 })
  const { token } = await there.rpc('auth.switch', '1')
  expect((await companyOf(company.with({ t: token }))).name).toBe('Meghna Trading')

  // a company that merely wrote the address down gets nobody whose own one only waits
  become(2, 'suspended')
  // Now company 1 is closed, company 2 is paused, and company 3 has the address merely written
  // down. Being paused only puts a company last in the order, while an unproven address doesn't
  // count as a way in at all, so company 2 remains.
  become(1, 'closed')
  const stranger = await way.found('stranger@evil.test', { company: 'Evil' })
  await stranger.rpc('people.update', '', { email })
  expect((await companyOf(await signIn())).name).toBe('Karim Textiles')
})

test('a session that nobody used for months has ended', async () => {
  const ayesha = company.as('ayesha')
  await company.pass({ days: 60 })
  await ayesha.rpc('boot')
  // Day 149 since the first sign-in, but only 89 days since the last use: the time counts from
  // that, not from the start.
  await company.pass({ days: 89 })
  await ayesha.rpc('boot')
  // Ninety-one days without any use are too many.
  await company.pass({ days: 91 })
  await expect(ayesha.rpc('boot')).rejects.toMatchObject({ code: 'auth' })
})

test('a refused code says the same whether one was sent or not', async () => {
  await way.codeFor('ayesha@meghna.test')
  // Only the first address was mailed a code. If the two messages differed, the answer would tell
  // who has an account here; a set of size 1 shows that they don't.
  const refusals = ['ayesha@meghna.test', 'nobody@new.test'].map(email =>
    nobody()
      .rpc('auth.verify', email, 'no code', '')
      .catch(error => error.message),
  )
  expect(new Set(await Promise.all(refusals)).size).toBe(1)
})

test('codes are limited by address, also when the asking is refused', async () => {
  const ask = () =>
    nobody()
      .rpc('auth.continue', 'new@new.test')
      .then(
        ({ mode }) => mode,
        error => error.code,
      )
  // The second asking follows at once and has to wait, though the address has had only one code.
  expect([await ask(), await ask()]).toEqual(['signup', 'wait'])
  // Nine more codes, 31 seconds apart, make ten with the first.
  for (let sent = 1; sent < 10; sent++) {
    await company.pass({ seconds: 31 })
    expect(await ask()).toBe('signup')
  }
  await company.pass({ seconds: 31 })
  // The pause was long enough again, so this refusal comes from the number of codes and not from
  // the time between two.
  expect(await ask()).toBe('wait')
})

test('a sign-in link works once, and not for somebody whose access ended', async () => {
  // Makes a key as a sign-in link carries it, for whoever has the address in company 1.
  const keyFor = (email: string) =>
    company.inside(call =>
      makePrivateKey(call, 'sign-in', call.modules.members.byEmail(call, email)?.id ?? '', { hours: 24 }),
    )
  const key = keyFor('ayesha@meghna.test')
  const { token } = await nobody().rpc('auth.key', key)
  expect((await company.with({ t: token }).rpc('boot')).me.name).toBe('Ayesha Rahman')
  await expect(nobody().rpc('auth.key', key)).rejects.toMatchObject({ code: 'expired' })
  // Rafi's key is fresh and fits. He is refused because signInWithKey looks at `signIn` when the
  // key is used, not when it was made.
  company.add({ name: 'Rafi Islam', role: 'member', signIn: false })
  await expect(nobody().rpc('auth.key', keyFor('rafi@meghna.test'))).rejects.toThrow(/access has ended/)
  // A key that never existed gets the same answer as one that was used.
  await expect(nobody().rpc('auth.key', 'zz.nothing')).rejects.toMatchObject({ code: 'expired' })
})

test('a welcome link greets by name and signs nobody in', async () => {
  const link = company.inside(call => welcomeLink(call, { name: 'Md. Rafi Islam', email: 'rafi@mail.test' }))
  const key = new URL(link).searchParams.get('welcome') ?? ''
  // “Md.” is passed over for the first name, and the hint shows no more of the address than its
  // first letter and the domain.
  const greeting = { first: 'Rafi', company: 'Meghna Trading', hint: 'r•••@mail.test' }
  expect(await nobody().rpc('auth.welcome', key)).toEqual(greeting)
  // An unknown key gives an empty greeting, not an error.
  expect(await nobody().rpc('auth.welcome', '1.unknown')).toEqual({})
  // The key was made for another purpose than signing in, so here it counts as ended.
  await expect(nobody().rpc('auth.key', key)).rejects.toMatchObject({ code: 'expired' })
})

test('somebody whose access ended is out at once, and no code lets them in again', async () => {
  const { id } = company.add({ name: 'Rafi Islam', role: 'member' })
  const rafi = company.as('rafi')
  // The code is asked for while Rafi may still sign in. It stays right, and what refuses him later
  // is his ended access.
  const { code, asked } = await way.codeFor('rafi@meghna.test')
  // This ends the session that is open already, as well as any new sign-in.
  company.inside(call => call.records(People).change(id, { signIn: false }))
  await expect(rafi.rpc('boot')).rejects.toMatchObject({ code: 'auth' })
  await expect(nobody().rpc('auth.verify', 'rafi@meghna.test', code, '1', asked)).rejects.toThrow(/has ended/)
  await company.pass({ minutes: 1 })
  // whoever works here isn't asked to found a company; whoever left may
  const modeNow = async () => (await nobody().rpc('auth.continue', 'rafi@meghna.test')).mode
  // Without access but not yet left, he still counts as somebody who works here.
  expect(await modeNow()).toBe('signin')
  company.inside(call => call.records(People).change(id, { status: 'Left' }))
  await company.pass({ minutes: 1 })
  expect(await modeNow()).toBe('signup')
})

test('somebody in two companies goes from one to the other, and nowhere else', async () => {
  const { ticket = '' } = await way.proveAddress('karim@new.test')
  const { token } = await nobody().rpc('auth.signup.finish', ticket, FOUNDING)
  // The same address in both companies is what makes them one person's.
  company.add({ name: 'Karim Uddin', email: 'karim@new.test', role: 'member' })

  const karim = company.with({ t: token })
  expect(await karim.rpc('auth.companies')).toEqual([
    { id: '1', name: 'Meghna Trading', role: 'member', current: false },
    { id: '2', name: 'Karim Textiles', role: 'owner', current: true },
  ])
  // Switching opens a second session with a token of its own; the one in company 2 goes on beside
  // it.
  const there = company.with(await karim.rpc('auth.switch', '1').then(({ token }) => ({ t: token })))
  expect((await there.rpc('boot')).company.name).toBe('Meghna Trading')
  // Ayesha has no membership in company 2, and being signed in somewhere opens no other door.
  await expect(company.as('ayesha').rpc('auth.switch', '2')).rejects.toMatchObject({ code: 'forbidden' })
  // where one is already, no other session opens
  expect(await there.rpc('auth.switch', '1')).toEqual({ token: there.t })

  // Signing out ends this one session and leaves the one in company 2 as it was.
  await there.rpc('auth.out')
  await expect(there.rpc('boot')).rejects.toThrow('Please sign in.')
  expect(await karim.rpc('boot')).toBeTruthy()
})

test('somebody signs out all their other devices, in each of their companies, and nobody else', async () => {
  const laptop = await way.found('karim@new.test')
  const { id } = company.add({ name: 'Karim Uddin', email: 'karim@new.test', role: 'owner' })
  await company.pass({ minutes: 1 })
  // The laptop is signed in to company 2 and the phone to company 1, so signing out the others has
  // to reach beyond the laptop's own company.
  const [ayesha, phone] = [company.as('ayesha'), await way.signIn('karim@new.test', '1')]
  // whoever had the phone wanted to come back by an address of their own
  await phone.rpc('people.update', id, { email: 'thief@evil.test' })
  // A second session from the phone, this time in the laptop's own company, where only the
  // laptop's is spared.
  const stolen = company.with({ t: (await phone.rpc('auth.switch', '2')).token })
  await laptop.rpc('auth.out.others')
  for (const device of [phone, stolen]) expect(await outcome(device.rpc('boot'))).toBe('auth')
  for (const device of [laptop, ayesha]) expect(await device.rpc('boot')).toBeTruthy()
  await company.pass({ minutes: 1 })
  // The address written down from the phone went with its session: it is a stranger's again, and
  // the old address still signs in.
  expect(await nobody().rpc('auth.continue', 'thief@evil.test')).toMatchObject({ mode: 'signup' })
  expect((await (await way.signIn('karim@new.test', '1')).rpc('boot')).me.email).toBe('karim@new.test')
})

test('first steps are ticked for oneself; only owners say what the company wants first', async () => {
  company.add({ name: 'Rafi Islam', role: 'member' })
  // Reduces the steps to pairs of id and whether they are done, in the order shown.
  const stepsOf = async (who: string) =>
    (await company.as(who).rpc('start.state')).items.map(({ id, done }) => [id, done])
  // Both are sent in one call: the tick is kept for Rafi, while the focus is dropped without an
  // error, as a member can't set it.
  await company.as('rafi').rpc('start.save', { cmdk: true, focus: 'leads' })
  expect((await company.as('rafi').rpc('start.state')).focus).toBe('')
  expect(await stepsOf('rafi')).toEqual([
    ['profile', false],
    ['cmdk', true],
  ])
  await company.as('ayesha').rpc('start.save', { focus: 'people' })
  expect((await company.as('ayesha').rpc('start.state')).focus).toBe('people')
  // An owner has more steps than a member. Search is still open here although Rafi ticked it,
  // because ticks are kept for each person.
  expect(await stepsOf('ayesha')).toEqual([
    ['invite', true],
    ['import', true],
    ['profile', false],
    ['time', false],
    ['address', false],
    ['cmdk', false],
  ])
})
