/*
 * Runs the operator methods from outside, by rpc, against a fresh test company whose owner is also
 * the operator. That company is number 1, and those founded through way.found count on from 2,
 * which is where the ids in the calls come from. Time stands still until company.pass moves the
 * clock, and mails or other put-off work are looked for after such a step. Some tests write to the
 * accounts database or the data folder directly, to reach states that calls alone would bring
 * about slowly or not at all.
 */
import { cpSync, mkdirSync, readdirSync, renameSync, writeFileSync } from 'node:fs'
import type { IncomingMessage } from 'node:http'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { backUp, restore } from '../kernel/backup'
import { noteClientError } from '../kernel/client-errors'
import { DETAILS_ID, Details } from '../kernel/company-details'
import { repeatDeletions, takeBackDeletion } from '../kernel/deletions'
import { runDueJobs } from '../kernel/jobs'
import { closeOffice, openOffice } from '../kernel/office'
import { OuterCall } from '../kernel/outer-call'
import { noteOutlines } from '../kernel/outlines'
import { rebuildAccounts } from '../kernel/rebuild-accounts'
import { noteRefusedBuilds } from '../kernel/refused-builds'
import { requiredRelease } from '../kernel/releases'
import { addPerson, People } from '../people'
import { openSampleCompany } from '../sample-company'
import { openTestCompany, outcome, type TestCompany, type WayIn, wayInto } from '../testing'

/**
 * Listed as operator and at the same time an owner in company 1, so “own company” rules apply to
 * this caller.
 */
const OPERATOR = 'ayesha@meghna.test'
/**
 * A save takes the whole set of rules, so tests spread this and replace what they need. Without as
 * const, mode would widen to string and no longer fit the method's type.
 */
const RULES = { mode: 'open', blockedDomains: '', blockedEmails: '', allowDomains: '' } as const

let company: TestCompany
let way: WayIn
let operator: Awaited<ReturnType<WayIn['signIn']>>
// The list of operators can be set on the open office because operatorOf reads it at each call;
// several tests replace it later on.
beforeEach(async () => {
  company = openTestCompany()
  company.office.settings.operators = [OPERATOR]
  way = wayInto(company)
  operator = await way.signIn(OPERATOR)
})
afterEach(() => company.close())

/**
 * Notes the outlines at the test clock's time, not the machine's. Tests call it before they expect
 * a company's name or status in an operator's answer.
 */
const look = (...companies: number[]) =>
  noteOutlines(company.office, { companies, now: company.clock.now.getTime() })

test('only who proved an operator’s address in this very session gets in', async () => {
  expect((await operator.rpc('boot')).operator).toBe(true)
  await operator.rpc('ops.overview')

  // a colleague whose address an owner changed to it, and sessions that were opened in another way
  const rahim = company.add({ name: 'Rahim Uddin', role: 'admin' })
  // Rahim signs in before the addresses change, so what this session proved is the old address,
  // whatever his record says later.
  const other = await way.signIn(rahim.email)
  company.inside(call => {
    // The operator's own record gives the address up first, so at no moment do two people hold it.
    const { id } = call.records(People).first({ email: OPERATOR }) ?? { id: '' }
    call.records(People).change(id, { email: 'was@meghna.test' })
    call.records(People).change(rahim.id, { email: OPERATOR })
  })
  for (const caller of [other, company.with({}), company.as(OPERATOR)]) {
    for (const fn of ['ops.overview', 'ops.push', 'ops.clientErrors'] as const)
      await expect(caller.rpc(fn)).rejects.toMatchObject({ code: expect.stringMatching(/auth|forbidden/) })
  }
  // Emptying the list shuts out a session that is already open, with no new sign-in in between.
  company.office.settings.operators = []
  await expect(operator.rpc('ops.overview')).rejects.toMatchObject({ code: 'forbidden' })
})

test('a company waits until it is approved, and its owner hears either way', async () => {
  await operator.rpc('ops.signup.save', { ...RULES, mode: 'approval' })
  // Karim's company becomes number 2 and Sadia's number 3; the approvals below rely on that order.
  const karim = await way.found('karim@new.test')
  await way.found('sadia@new.test', { company: 'Sadia  Crafts' })
  look(1)
  const { companies } = await operator.rpc('ops.overview')
  // The newest company comes first, and the two spaces typed in “Sadia  Crafts” have become one.
  expect(companies.map(({ name, status, own }) => [name, status, own])).toEqual([
    ['Sadia Crafts', 'pending', false],
    ['Karim Textiles', 'pending', false],
    ['Meghna Trading', 'active', true],
  ])
  await expect(karim.rpc('people.dir')).rejects.toMatchObject({ code: 'closed' })

  await operator.rpc('ops.company.approve', '2')
  await operator.rpc('ops.company.reject', '3', 'We couldn’t find you online.')
  // In the order 3, 2, 1: Sadia's was rejected, Karim's approved, and the operator's own was open
  // from the start.
  expect((await operator.rpc('ops.overview')).companies.map(({ status }) => status)).toEqual([
    'closed',
    'active',
    'active',
  ])
  await karim.rpc('people.dir')
  // Company 2 is active by now, so there is nothing left to approve.
  await expect(operator.rpc('ops.company.approve', '2')).rejects.toMatchObject({ code: 'conflict' })
  await expect(operator.rpc('ops.company.suspend', '1', '')).rejects.toThrow('stays open')
  await expect(way.signIn('sadia@new.test')).rejects.toMatchObject({ code: 'closed' })

  // rejected by mistake
  await operator.rpc('ops.company.reactivate', '3')
  // The mail is a job of company 3, so it has to run before lastMail can find it.
  await runDueJobs(company.office, { company: 3, now: company.clock.now.getTime() })
  expect(company.lastMail('sadia@new.test')).toContain('Sadia Crafts is ready on VexoKX')
  await operator.rpc('ops.company.suspend', '2', '')
  expect(await outcome(karim.rpc('people.dir'))).toBe('closed')
  // A paused company refuses everyday calls, but its owner can still take the data out.
  expect(await karim.rpc('export.all')).toMatchObject({ company: 'Karim Textiles' })
})

test('an address that is blocked, temporary or not on the list founds nothing, and a full day no company', async () => {
  // Turns success and refusal into one word each, so that several attempts can be compared in a
  // single list.
  const founds = (email: string) =>
    way.found(email).then(
      () => 'founded',
      error => error.code,
    )
  // The stray spaces, the capital and the blank lines are deliberate: the entry still has to match
  // bad.test.
  await operator.rpc('ops.signup.save', {
    ...RULES,
    blockedDomains: ' Bad.test \n\n',
    blockedEmails: 'one@new.test',
  })
  // One case for each reason: the blocked domain, a subdomain of it, a blocked address, and a
  // domain that counts as temporary without being listed here.
  expect(
    await Promise.all(['a@bad.test', 'a@x.bad.test', 'one@new.test', 'a@mailinator.com'].map(founds)),
  ).toEqual(Array(4).fill('forbidden'))
  expect(await founds('two@new.test')).toBe('founded')
  await expect(operator.rpc('ops.signup.save', { ...RULES, allowDomains: 'no domain' })).rejects.toThrow(
    'no domain',
  )
  // A list of allowed domains works both ways: it lets in a domain that was refused as temporary
  // and shuts out new.test, which was fine before.
  await operator.rpc('ops.signup.save', { ...RULES, allowDomains: 'mailinator.com' })
  expect([await founds('a@mailinator.com'), await founds('three@new.test')]).toEqual(['founded', 'forbidden'])

  // With the plain rules back, the refusal that follows can only come from the mail limit.
  await operator.rpc('ops.signup.save', RULES)
  // The mails sent so far today already reach a mark of 1, so sign-ups pause although the limit of
  // 100 is far off.
  await operator.rpc('ops.mail.save', { limit: 100, pauseAt: 1 })
  expect(await company.with({}).rpc('auth.config')).toMatchObject({ signup: false, paused: true })
  expect(await founds('four@new.test')).toBe('wait')
  // The pause holds back new companies only; somebody who has one still signs in.
  await way.signIn('two@new.test')
  await expect(operator.rpc('ops.mail.save', { limit: 0, pauseAt: 0 })).rejects.toThrow('mail plan')
})

test('an operator without a company lets back in one who deleted the only owner’s account, their own', async () => {
  company.office.settings.operators = [OPERATOR, 'second@ops.test']
  // Sign-up is closed to show that an operator can found a company even then; otherwise nobody
  // could undo the deletion below.
  await operator.rpc('ops.signup.save', { ...RULES, mode: 'closed' })
  await operator.rpc('account.delete.request', { confirm: 'DELETE', reason: '' })
  // The request takes effect in the second that passes here, after which the address no longer
  // signs in.
  await company.pass({ seconds: 1 })
  await expect(way.signIn(OPERATOR)).rejects.toMatchObject({ code: 'auth' })
  const second = await way.found('second@ops.test', { company: 'Second' })
  const [request] = await second.rpc('ops.deletions')
  await second.rpc('ops.deletions.cancel', request?.id ?? '', 'By mistake')
  await (await way.signIn(OPERATOR)).rpc('ops.overview')
})

test('a new founder is another owner who can sign in, and both hear of it', async () => {
  const rahim = company.add({ name: 'Rahim Uddin', role: 'owner' }).id
  // An owner by role who can't sign in, which is what makes this person unfit as founder.
  const off = company.add({ name: 'Nadia Islam', role: 'owner', signIn: false }).id
  const { owners, founderId } = await operator.rpc('ops.company.owners', '1')
  expect(owners.find(({ id }) => id === rahim)).toMatchObject({ active: true, joined: '1 Dec 2026' })
  await expect(operator.rpc('ops.company.founder', '1', off, 'They asked')).rejects.toThrow('another owner')
  expect(await operator.rpc('ops.company.founder', '1', rahim, 'They asked')).toEqual({
    founder: 'Rahim Uddin',
  })
  expect((await operator.rpc('ops.company.owners', '1')).founderId).toBe(rahim)
  // founderId was read before the change, so this shows that the founder really moved.
  expect(founderId).not.toBe(rahim)
  // The mails leave after the call, so the clock has to move before they can be read.
  await company.pass({ minutes: 1 })
  for (const email of [OPERATOR, 'rahim@meghna.test'])
    expect(company.lastMail(email)).toContain('Rahim Uddin is now the founder')
})

test('faults of the app are gathered by what went wrong, without what people typed', async () => {
  const report = (msg: string, t = operator.t) =>
    noteClientError(company.office, {
      body: { t, kind: 'crash', msg, page: 'home', platform: 'web', build: 'b1', stack: '', ua: '' },
      ip: '1.2.3.4',
      now: company.clock.now.getTime(),
    })
  look(1)
  // The two messages differ only in the address. Once that is replaced by “(email)” they are the
  // same fault and count together.
  for (const who of ['a@b.test', 'c@d.test']) report(`No name for ${who}`)
  await company.pass({ minutes: 1 })
  report('No name for x@y.test', '')
  report('Other')
  // Bengali digits and an @ written as %40 have to be recognised too.
  report('Call ০১৭১১-২২৩৩৪৪ or rahim%40padma.com')
  // The total is 3 + 1 + 1 = 5. The first fault has n 3 but one person: two reports came from the
  // operator's session and the third from none, which adds to the count but not to the people.
  expect(await operator.rpc('ops.clientErrors')).toMatchObject({
    total7: 5,
    items: expect.arrayContaining([
      expect.objectContaining({ msg: 'No name for (email)', n: 3, people: 1, company: 'Meghna Trading' }),
      expect.objectContaining({ msg: 'Other', n: 1, people: 1, company: 'Meghna Trading' }),
      expect.objectContaining({ msg: 'Call (number) or (email)' }),
    ]),
  })
})

test.each([
  ['a phone number', 'Call (01711) 223344', 'Call (number)'],
  ['one with a slash', 'Call 01711/223344 or +880 (1711) 22-33-44', 'Call (number) or (number)'],
  ['one in an address', '/find?phone=01711%20223344', '/find?phone=(number)'],
  ['passports', 'A12345678, AB1234567 or ab1234567', '(number), (number) or (number)'],
  ['no place in the code', 'at go (assets/index-B4x81Qz7.js:12:3456789)', undefined],
  ['no place in a long text', 'Unexpected token } in JSON at position 12345678', undefined],
])('what a fault quotes is taken out: %s', async (_, msg, kept = msg) => {
  // The same text goes in as message and as stack, so both have to be cleaned alike. A row without
  // a third column expects its text back unchanged, through the default of kept.
  const body = { t: operator.t, kind: 'crash', msg, stack: msg }
  noteClientError(company.office, { body, ip: '1.2.3.4', now: company.clock.now.getTime() })
  expect((await operator.rpc('ops.clientErrors')).items).toMatchObject([{ msg: kept, stack: kept }])
})

test('a flood from an address hides no fault of a colleague there', async () => {
  const report = (msg: string, t: string) =>
    noteClientError(company.office, {
      body: { t, kind: 'crash', msg },
      ip: '1.2.3.4',
      now: company.clock.now.getTime(),
    })
  // Of these 70 reports, 60 are kept and 10 dropped. The operator's comes from the same address
  // but has a session, so it isn't held against that limit: 60 + 1 = 61.
  for (let n = 0; n < 70; n++) report(`invented ${n}`, '')
  report('Ours', operator.t)
  const told = (await operator.rpc('ops.clientErrors')).items.map(({ msg }) => msg)
  expect(told).toHaveLength(61)
  expect(told).toContain('Ours')
})

test('made-up builds keep no real one from being listed and counted', async () => {
  const note = (build: string, ip: string) =>
    noteRefusedBuilds(company.office, {
      refused: [{ build, ip, times: 1 }],
      now: company.clock.now.getTime(),
    })
  const listed = async () =>
    Object.fromEntries((await operator.rpc('ops.appgate.get')).refused.map(({ client, n }) => [client, n]))
  note('android/56', '5.6.7.8')
  // Padded to five digits, the 56th of these is android/00056. Leading zeros don't count, so it
  // adds to android/56, which then stands at 2.
  for (let n = 1; n <= 600; n++) note(`android/${String(n).padStart(5, '0')}`, '1.2.3.4')
  note('ios/119', '5.6.7.8')
  expect(await listed()).toMatchObject({ 'android/56': 2, 'ios/119': 1 })

  // however many addresses they have, what is listed goes on counting
  for (let n = 1; n <= 600; n++) note(`play/${n}`, `10.0.${n}.1`)
  note('android/56', '5.6.7.8')
  await company.pass({ hours: 1 })
  note('android/0056', '5.6.7.8')
  // 1 at first, 1 as 00056, 1 before the hour passed and 1 as 0056 make 4.
  expect(await listed()).toMatchObject({ 'android/56': 4 })
  // The list stops at 500, though far more builds than that were reported.
  expect(Object.keys(await listed())).toHaveLength(500)
})

test.each([
  ['strangers', '', 0],
  ['people of a company that was founded for it', 'karim@new.test', 2],
])('%s who invent faults hide none that others had', async (_, founder, number) => {
  // A stranger has no session; the other case reports from company 2, whose number the copied rows
  // are given below.
  const { t } = founder ? await way.found(founder) : { t: '' }
  look(1)
  const { office, clock } = company
  const { db } = office.accounts
  const report = (msg: string, t: string) =>
    noteClientError(office, { body: { t, kind: 'crash', msg }, ip: '1.2.3.4', now: clock.now.getTime() })
  report('Ours before', operator.t)
  report('invented', t)
  // Copies the one invented row 6000 times, far quicker than reporting them. Each copy gets its
  // own key and message and, when it belongs to a company, its own person, so no limit for one
  // person applies. The date “2999” sorts after the real ones, so dropping whatever is oldest
  // would hit the genuine faults first.
  db.run(
    `WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 6000)
     INSERT INTO client_error SELECT 'invented' || i, day, ?, IIF(company, i, ''), kind, msg, stack, page, build, platform, ua, first,
       '2999', 1 FROM client_error, n WHERE msg = 'invented'`,
    number,
  )
  report('Ours since', operator.t)
  const kept = () =>
    db.get("SELECT COUNT(*) AS all_of, SUM(msg = 'New among them') AS found FROM client_error")
  // 6000 copies, the row they came from and the two of the operator make 6003.
  expect(kept()).toEqual({ all_of: 6003, found: 0 })
  report('New among them', t)
  // The new fault is in but the total is the same, so one row gave way to it. The next check shows
  // that it was none of the operator's.
  expect(kept()).toEqual({ all_of: 6003, found: 1 })
  const told = (await operator.rpc('ops.clientErrors')).items.map(({ msg }) => msg)
  expect(told).toEqual(expect.arrayContaining(['Ours before', 'Ours since']))
  db.run('DELETE FROM client_error')
})

test('a fault that a whole company has met still counts, and leaves room for the next', async () => {
  const { office, clock } = company
  const { db } = office.accounts
  const report = (msg: string) =>
    noteClientError(office, {
      body: { t: operator.t, kind: 'crash', msg },
      ip: '',
      now: clock.now.getTime(),
    })
  const counted = (msg: string) =>
    db.get<{ n: number }>('SELECT SUM(count) AS n FROM client_error WHERE msg = ?', msg)?.n
  report('Failed to fetch')
  // as each of them reported it
  const { person } = db.get<{ person: string }>('SELECT person FROM client_error') ?? { person: '' }
  // A single transaction spares the loop hundreds of commits.
  db.transaction(() => {
    for (let n = 0; n < 600; n++) {
      // Handing the row to a made-up colleague makes the operator's next report look like that of
      // somebody who hasn't met this fault yet.
      db.run('UPDATE client_error SET person = ? WHERE person = ?', `colleague ${n}`, person)
      // Clears the running count of reports; otherwise the limit on them could end the loop early.
      office.accounts.forgetCounts('client errors')
      report('Failed to fetch')
    }
  })
  // The first report and 600 in the loop. The sum goes over the rows, so it holds however the
  // reports are spread among them.
  expect(counted('Failed to fetch')).toBe(601)
  office.accounts.forgetCounts('client errors')
  report('ledger is undefined')
  report('ledger is undefined')
  // The second report adds to the first, so a new fault finds room and is counted even after so
  // many rows for another one.
  expect(counted('ledger is undefined')).toBe(2)
})

test('one person who invents faults leaves room for those of their colleagues', async () => {
  const { office, clock } = company
  const { db } = office.accounts
  company.add({ name: 'Rafi Islam', role: 'member' })
  const report = (msg: string, t: string, ip: string) =>
    noteClientError(office, { body: { t, kind: 'crash', msg }, ip, now: clock.now.getTime() })
  const { t } = company.as('rafi')
  db.transaction(() => {
    // The address changes with each report, so only a limit that goes by the person or the company
    // can hold these back.
    for (let n = 0; n < 600; n++) report(`invented ${n}`, t, `10.0.0.${n}`)
  })
  report('Ours', operator.t, '1.2.3.4')
  expect(db.get("SELECT 1 FROM client_error WHERE msg = 'Ours'")).toBeTruthy()
})

test('an operator’s word on old builds counts before the release’s, and never locks out the newest one', async () => {
  const { settings } = company.office
  mkdirSync(join(settings.data, 'app'))
  const release = { versionCode: 125, versionName: '1.25', minVersionCode: 122 }
  writeFileSync(join(settings.data, 'app', 'ios.json'), JSON.stringify(release))
  // Cut off on purpose: a release file that can't be read has to end in a warning, not break the
  // answer.
  writeFileSync(join(settings.data, 'app', 'play.json'), 'half a fi')
  const ios = async () => (await operator.rpc('ops.appgate.get')).platforms[2]
  // Only the header with the build matters here, so a bare object stands in for the request.
  const isRefused = (build: string) =>
    Boolean(requiredRelease(settings, { headers: { 'x-vkx-app': build } } as never as IncomingMessage))
  expect(await ios()).toMatchObject({ latest: 125, min: 122, source: 'release', ops: null })
  // 121 is below the 122 that ios.json asks for. Android has no such file here, so the same number
  // passes.
  expect([isRefused('ios/121'), isRefused('android/121')]).toEqual([true, false])
  // The operator's 120 replaces the release's 122 even though it is lower, so build 121 gets in
  // again.
  await operator.rpc('ops.appgate.save', { platform: 'ios', min: 120 })
  expect([await ios(), isRefused('ios/121')]).toMatchObject([
    { min: 120, source: 'ops', release: 122 },
    false,
  ])
  const { platforms } = await operator.rpc('ops.appgate.save', { platform: 'ios', min: 900 })
  // 900 is above the latest build, so it is cut to 125; otherwise even the newest app would be
  // refused.
  expect(platforms[2]?.min).toBe(125)
  expect([await ios(), isRefused('ios/125')]).toMatchObject([{ min: 125, clamped: true }, false])
  // With null the operator's word is gone and 122 from the release is back, as the last check
  // shows. The switch for the web is kept apart from it.
  await operator.rpc('ops.appgate.save', { platform: 'ios', min: null })
  await operator.rpc('ops.appgate.save', { web: false })
  const { warnings, web } = await operator.rpc('ops.appgate.get')
  expect([warnings, web.ops, (await ios())?.min]).toEqual([
    [expect.stringContaining('play.json')],
    false,
    122,
  ])
})

test('a banner is up until its last day is over, in place of the one that the service started with', async () => {
  const { settings } = company.office
  settings.announcement = 'From the start'
  // First what operators see as kept, then what people are shown when the app starts; the two part
  // once the last day is over.
  const read = async () => [
    (await operator.rpc('ops.overview')).announcement.text,
    (await operator.rpc('boot')).announcement?.text,
  ]
  expect(await read()).toEqual(['From the start', 'From the start'])
  const banner = { text: 'Down tonight', link: '' }
  // The test clock stands at 1 December 2026, so 30 November has passed, while the first of
  // December, as a last day, still counts in full.
  await expect(operator.rpc('ops.announce.save', { ...banner, until: '2026-11-30' })).rejects.toThrow(
    'is over',
  )
  await operator.rpc('ops.announce.save', { ...banner, until: '2026-12-01' })
  expect(await read()).toEqual(['Down tonight', 'Down tonight'])
  await company.pass({ hours: 24 })
  expect(await read()).toEqual(['Down tonight', undefined])
  // A cleared banner stays cleared: the announcement from the settings doesn't come back in its
  // place.
  await operator.rpc('ops.announce.save', { text: '', link: '', until: '' })
  expect(await read()).toEqual(['', undefined])
})

test('a company that wrote an operator’s address down as its owner’s doesn’t become theirs', async () => {
  const karim = await way.found('karim@new.test')
  company.office.settings.operators = ['sadia@new.test']
  const sadia = await way.found('sadia@new.test', { company: 'Belvane' })
  // Outlines are noted anew before each reading, so an owner added a moment ago would show if it
  // counted.
  const rows = async () => {
    look(1, 2, 3)
    return (await sadia.rpc('ops.overview')).companies.filter(({ own }) => own).map(({ name }) => name)
  }
  await karim.rpc('people.dir')
  // This adds her address to company 1 as an owner's, without her having any part in it.
  company.inside(call => addPerson(call, { name: 'Sadia', role: 'owner', email: 'sadia@new.test' }))
  expect(await rows()).toEqual(['Belvane'])
  // Company 1 can be paused although it lists her as an owner; the rule that one's own stays open
  // protects only company 3, which she founded.
  await sadia.rpc('ops.company.suspend', '1', '')
  await expect(sadia.rpc('ops.company.suspend', '3', '')).rejects.toThrow('stays open')
})

test('a deleted company is gone with its files, and doesn’t come back with an older copy', async () => {
  const { office, clock } = company
  const { data } = office.settings
  const karim = await way.found('karim@new.test')
  // names were once kept as they were typed
  new OuterCall(office, clock.now, { ip: '', device: '' }, '').enter(2, call =>
    call.records(Details).change(DETAILS_ID, { name: 'Karim  Textiles' }),
  )
  look(1, 2)
  // Taken while company 2 still exists, so restoring it later brings the deleted folder back.
  const copy = await backUp(office, join(data, 'copy'))
  // Capitals have to match, but the two spaces in the stored name don't: it is asked for, and
  // accepted, with one.
  await expect(operator.rpc('ops.company.delete', '2', 'karim textiles')).rejects.toThrow(
    'exact name: Karim Textiles',
  )
  await expect(operator.rpc('ops.company.delete', '1', 'Meghna Trading')).rejects.toThrow('it stays')
  await operator.rpc('ops.company.delete', '2', 'Karim Textiles')
  await expect(karim.rpc('people.dir')).rejects.toThrow()
  await company.pass({ seconds: 1 })
  expect(company.lastMail('karim@new.test')).toContain('name company 2')
  expect((await operator.rpc('ops.overview')).companies.map(({ id }) => id)).toEqual(['1'])
  expect(readdirSync(join(data, 'companies'))).toEqual(['1'])
  // it is still open here, as in other processes, and in the list of another operator
  for (const again of [
    operator.rpc('ops.company.delete', '2', 'Karim Textiles'),
    operator.rpc('ops.company.suspend', '2', ''),
  ])
    expect(await outcome(again)).toBe('notfound')

  // The office has to be closed before files are swapped underneath it.
  closeOffice(office)
  restore(office.settings, copy, clock.now)
  expect(readdirSync(join(data, 'companies'))).toEqual(['1', '2'])
  // Copied into the same object, because company and the signed-in callers go on using it.
  Object.assign(office, openOffice(office.settings, office.modules.list))
  // Deletes again what the older copy brought back; the folders listed below show it.
  await repeatDeletions(office)
  // nor does the sample company
  expect(await openSampleCompany(office)).toBeUndefined()
  expect(readdirSync(join(data, 'companies'))).toEqual(['1'])
  expect(office.accounts.companiesOf('karim@new.test')).toEqual([])

  // unless it was a mistake
  closeOffice(office)
  // Gives true only if there was a deletion to take back: company 3 never had one. Without this
  // step the next repeatDeletions would remove the folder again.
  expect([await takeBackDeletion(data, 3), await takeBackDeletion(data, 2)]).toEqual([false, true])
  cpSync(join(copy, 'companies', '2'), join(data, 'companies', '2'), { recursive: true })
  Object.assign(office, openOffice(office.settings, office.modules.list))
  await repeatDeletions(office)
  // The accounts no longer knew Karim, so they have to be built again from the company's folder
  // before he can sign in.
  rebuildAccounts(office, clock.now)
  await company.pass({ hours: 1 })
  expect((await (await way.signIn('karim@new.test')).rpc('boot')).company.name).toBe('Karim  Textiles')
})

test('a company whose folder is lost can be deleted, and its people begin anew', async () => {
  const { office, clock } = company
  const { data } = office.settings
  await way.found('karim@new.test')
  look(1, 2)
  const copy = await backUp(office, join(data, 'backups', 'copy'))
  // Deletions are repeated before the accounts are rebuilt, so a folder that has to go can't put
  // its people back into them.
  const reopen = async () => {
    Object.assign(office, openOffice(office.settings, office.modules.list))
    await repeatDeletions(office)
    rebuildAccounts(office, clock.now)
  }
  const folder = join(data, 'companies', '2')
  closeOffice(office)
  renameSync(folder, join(data, 'unmounted'))
  await reopen()
  // The outline is noted while the folder is missing, and the name has to survive that: the
  // deletion below still asks for it.
  look(2)
  const begin = () => outcome(company.with({}).rpc('auth.continue', 'karim@new.test'))
  // While the folder is missing, its people are told so and not offered a new company; the offer
  // comes once the old one is deleted.
  expect(await begin()).toBe('away')
  await expect(operator.rpc('ops.company.suspend', '2', '')).rejects.toThrow('or delete the company')
  await expect(operator.rpc('ops.company.delete', '2', 'Karim')).rejects.toThrow('exact name: Karim Textiles')
  await operator.rpc('ops.company.delete', '2', 'Karim Textiles')
  expect((await operator.rpc('ops.overview')).companies.map(({ id }) => id)).toEqual(['1'])
  expect(await begin()).toMatchObject({ mode: 'signup' })

  // Two ways for the folder to return after the deletion: the lost one turns up again, or a backup
  // that holds it is restored.
  const bringBack = [
    () => renameSync(join(data, 'unmounted'), folder),
    () => restore(office.settings, copy, clock.now),
  ]
  for (const bring of bringBack) {
    closeOffice(office)
    bring()
    await reopen()
    expect(readdirSync(join(data, 'companies'))).toEqual(['1'])
  }
})
