/*
 * Runs account deletion from the request to the day of erasure and beyond, against a whole company
 * opened afresh for each test. Tests act as people do, through `rpc` in somebody's name, and reach
 * into the records only for states that are awkward to get that way. Nothing happens until
 * `company.pass` moves the clock on, so mails, bells and erasures are checked only after a pass.
 * Deletions are asked for before the clock has moved, and each is then followed to one of three
 * ends: erased, kept because the person came back, or stopped by somebody.
 */
import { readdirSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { inWords } from '../../../model/payroll/short-names'
import type { PayoutAccount } from '../../../model/people/payout'
import { backUp, restore } from '../../kernel/backup'
import type { ChangeCall } from '../../kernel/call'
import type { Member } from '../../kernel/caller'
import { repeatDeletions } from '../../kernel/deletions'
import { mail } from '../../kernel/mail'
import type { Module } from '../../kernel/module'
import { closeOffice, openOffice } from '../../kernel/office'
import { noteOutlines } from '../../kernel/outlines'
import { notify } from '../../notify'
import { openStaffedCompany, outcome, type StaffedCompany, wayInto } from '../../testing'
import { callOffJoining, takeOn } from '../joining/take-on'
import { LockedFiles } from '../locked-file'
import { People } from '../people'
import { stopDeletion } from './delete-account'
import { keepEarlierReturns } from './keep-account'

/**
 * Passes with spaces around it and in lower case, while the first test has "yes" refused, so what
 * is typed is compared without regard to either.
 */
const YES = { confirm: ' delete ', reason: 'Moving abroad' }
/**
 * The 30 days counted from where the clock starts, 1 December 2026. It holds only for requests
 * made before a test passes any time; one made after a pass of two days would be due on 2 January.
 */
const DUE = '2026-12-31'
const LEFT = { status: 'Left', lastDay: '2026-12-01' } as const
/**
 * The number is the one that a later test also sets as the phone, so a single search for it there
 * covers both the contact details and the payout account.
 */
const WALLET: PayoutAccount = {
  ...{ mfsProvider: 'bKash', mfsNumber: '01712345678', accountName: 'Rafi Islam' },
  ...{ method: 'mfs', bank: '', branch: '', routing: '', accountNumber: '' },
}
const PNG = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

/**
 * Shared by all tests and set anew before each. `isOwed` and `work` are how a test steers the
 * `till` module, which has no methods of its own.
 */
let company: StaffedCompany
let isOwed: boolean
let work: NonNullable<Module['handOvers']>
// The array must exist before the company opens, as the module is given that very array: a test
// pushes into it later and the open company sees what was added. Assigning a new array in a test
// would have no effect. `owes` is different: it reads `isOwed` at the time it is called, so a
// plain assignment is enough.
beforeEach(() => {
  work = []
  company = openStaffedCompany([{ name: 'till', methods: {}, owes: () => isOwed, handOvers: work }])
  isOwed = false
})
afterEach(() => company.close())

/**
 * Reads the record anew at each call, and `need` is for people who must exist. Keep the result
 * only to compare with an earlier state; after a pass or a change, call it again.
 */
const personOf = (id: string) => company.inside(call => call.records(People).need(id))
/**
 * For changes that no `rpc` is used for here, made in one call in the owner's name. The `work` it
 * takes hides the outer `work` of the hand-overs.
 */
const asOwner = <T>(work: (call: ChangeCall) => T) =>
  company.inside(call => work(call.inNameOf(call.member(company.ids.ayesha) as Member)))
/**
 * Has the same email as the person who asked for deletion, so taking them on lands in their old
 * record and not in a second one. Spread it and replace name and email to hire somebody else.
 */
const hired = () => ({
  ...{
    name: 'Rafi Islam',
    email: 'rafi@meghna.test',
    phone: '',
    jobTitle: 'Cutter',
    function: '',
    employmentType: '',
  },
  ...{ startDate: '2026-12-20', managerId: company.ids.tanvir, otherManagerIds: [], earlier: '' },
})
const bellsOf = async (who: string) =>
  (await company.as(who).rpc('notify.list')).items.map(({ text }) => text)

// Both sessions end with the request, so a phone that lost the answer could never learn the due
// day. Repeating the call under the same `idem` gives the same answer even though the session is
// closed, whereas the same token with another `idem`, or another session, gets `auth`. The attempt
// with "yes" used the same key before and was refused, which shows that a refusal doesn't use the
// key up.
test('a request closes every session at once, and whoever heard no answer gets it again', async () => {
  const phone = company.as('rafi')
  const rafi = company.as('rafi', { idem: 'once' })
  expect(await rafi.rpc('account.delete.info')).toEqual({
    ...{ email: 'rafi@meghna.test', days: 30, soleOwner: false, pending: '', worksOn: true },
  })
  await expect(rafi.rpc('account.delete.request', { confirm: 'yes', reason: '' })).rejects.toThrow('DELETE')
  expect(await rafi.rpc('account.delete.request', YES)).toEqual({ due: DUE })
  expect(await rafi.rpc('account.delete.request', YES)).toEqual({ due: DUE })
  for (const session of [phone, company.with({ t: rafi.t, idem: 'another' })])
    expect(await outcome(session.rpc('account.delete.request', YES))).toBe('auth')

  await company.pass({ minutes: 1 })
  expect(company.lastMail('rafi@meghna.test')).toContain('erased by 31 December 2026')
  for (const told of ['ayesha', 'farhana'])
    expect(await bellsOf(told)).toContainEqual(
      expect.stringContaining('Rafi Islam is deleting their account'),
    )
  expect(await bellsOf('nila')).toEqual([])
})

// The person's own page names the address to write to even in a suspended company. The two
// sign-ins differ in whom they send people to: after a member's request an owner remains to be
// asked, after the only owner's request nobody in the company does, so the message gives the
// support address.
test('whoever alone owns the company hears whom to ask while it is paused, and once they are out', async () => {
  company.office.settings.supportEmail = 'help@vexokx.test'
  const alone = { soleOwner: true, writeTo: 'help@vexokx.test' }
  company.become('suspended')
  expect(await company.as('ayesha').rpc('account.delete.info')).toMatchObject(alone)
  company.become('active')
  const signIn = (who: string) => wayInto(company).signIn(`${who}@meghna.test`)
  await company.as('rafi').rpc('account.delete.request', YES)
  await expect(signIn('rafi')).rejects.toThrow('Ask an owner')
  await company.as('ayesha').rpc('account.delete.request', YES)
  await expect(signIn('ayesha')).rejects.toThrow('Ask help@vexokx.test')
})

// Only an owner who can sign in may follow, so of the two owners added the one without sign-in is
// missing from `heirs`. Naming nobody, a member or oneself is refused. The founder changes with
// the request itself and not on the due day, which is why the new one can start ending her job
// straight away.
test('a founder who deletes their account names the owner who follows them', async () => {
  const rahim = company.add({ name: 'Rahim Uddin', role: 'owner' }).id
  company.add({ name: 'Sadia Noor', role: 'owner', signIn: false })
  const ayesha = company.as('ayesha')
  expect((await ayesha.rpc('account.delete.info')).heirs).toEqual([{ id: rahim, name: 'Rahim Uddin' }])
  for (const founder of [undefined, company.ids.rafi, company.ids.ayesha])
    await expect(ayesha.rpc('account.delete.request', { ...YES, founder })).rejects.toThrow(
      'founder after you',
    )
  await ayesha.rpc('account.delete.request', { ...YES, founder: rahim })
  expect([personOf(rahim).founder, personOf(company.ids.ayesha).founder]).toEqual([true, false])
  // whoever is left can end her job at once
  await company.as('rahim').rpc('people.offboard.start', company.ids.ayesha, '2026-12-31', 'Resigned')
})

// Follows two deletions due on the same day, one of them of the other's manager. After 29 days the
// name still stands and only the sign-in is closed; the 30th day erases. The status stays `Active`
// with no last day, because deleting an account doesn't end a job.
test('on its day, what tells who they are is gone; what they did stays, and so does their job', async () => {
  const { rafi, tanvir, nila } = company.ids
  const owner = company.as('ayesha')
  await owner.rpc('people.update', rafi, {
    ...{ nid: '1998269254321', tin: '123456789012', jobTitle: 'Cutter', phone: '01712345678' },
  })
  await company.as('rafi').rpc('time.leave.request', {
    ...{ start: '2026-12-15', end: '2026-12-15', half: 'none', reason: '' },
    typeId: (await owner.rpc('time.boot')).types[0]?.id ?? '',
  })
  await company.as('rafi').rpc('people.payout.request', '', WALLET)
  await company.as('rafi').rpc('docs.request.ask', 'employment', {}, '')
  for (const who of ['rafi', 'tanvir']) await company.as(who).rpc('account.delete.request', YES)
  await company.pass({ days: 29 })
  expect(personOf(rafi)).toMatchObject({ name: 'Rafi Islam', signIn: false })

  await company.pass({ days: 1 })
  const erased = personOf(rafi)
  expect(erased).toMatchObject({
    name: expect.stringMatching(/^Colleague EMP-/),
    status: 'Active',
    lastDay: '',
    role: 'member',
  })
  // Goes to the tables directly, since a record read the usual way shows only its present state.
  // Earlier versions in `history` would still give the name, email, job title or phone away if
  // erasing changed the current row alone.
  const kept = company.inside(({ company: { db } }) =>
    JSON.stringify([
      db.all('SELECT * FROM rec_person WHERE id = ?', rafi),
      db.all("SELECT * FROM history WHERE id = ? AND kind IN ('person', 'locked_file')", rafi),
    ]),
  )
  for (const told of ['Rafi', 'Islam', 'rafi@', 'Cutter', '01712345678']) expect(kept).not.toContain(told)
  await company.pass({ seconds: 1 })
  const bells = (await bellsOf('ayesha')).join()
  expect(bells).toMatch(/Colleague EMP-.* asks for/)
  expect(bells).not.toMatch(/Rafi|is deleting/)
  expect(await owner.rpc('people.payouts')).toEqual([])
  expect(company.lastMail('rafi@meghna.test')).toContain('is deleted')
  expect(company.office.accounts.companiesOf('rafi@meghna.test')).toEqual([])

  // Tanvir led Rafi, and Nila Tanvir
  expect(erased.managerId).toBe(nila)
  expect(await owner.rpc('people.dir')).toContainEqual(expect.objectContaining({ id: tanvir, email: '' }))
  // An erased person isn't among those taken off and can't be restored, with or without a rehire.
  // Otherwise the record could come back into use without a name.
  expect(await owner.rpc('people.removed')).toEqual([])
  for (const rehire of [true, false])
    await expect(owner.rpc('people.restore', rafi, { reason: 'Back again', rehire })).rejects.toThrow()
})

// The chain above him is walked, not the list of takers. For `jobs` the first taker listed is a
// colleague who doesn't lead him, and his own manager isn't listed, so it goes to the manager's
// manager. For `links` nobody on the way up qualifies, and the owner gets it.
test('what only they could hand on goes to the next above them who can take it, or to an owner', async () => {
  const { rafi, lipi, nila, ayesha } = company.ids
  const has = { jobs: rafi, links: rafi }
  // A hand-over backed by `has` alone. `count` is 1 only while the person still holds the key, so
  // once `pass` has moved it, nothing is left to report or to hand on again.
  const handOver = (key: keyof typeof has, takers: string[]) => ({
    ...{ key, label: `Their ${key}`, takers: () => takers },
    count: (_call: unknown, person: string) => (has[key] === person ? 1 : 0),
    pass(_call: unknown, _from: string, to: string) {
      has[key] = to
    },
  })
  work.push(handOver('jobs', [lipi, nila, ayesha]), handOver('links', [lipi, ayesha]))
  await company.as('rafi').rpc('account.delete.request', YES)
  await company.pass({ minutes: 1 })
  // his manager hears as well
  expect((await bellsOf('tanvir'))[0]).toContain('Still open: Their jobs (1) · Their links (1).')
  // The request only lists what is open, to give people the time to sort it out themselves.
  // Nothing changes hands before the due day.
  expect(has).toEqual({ jobs: rafi, links: rafi })
  await company.pass({ days: 30 })
  expect(has).toEqual({ jobs: nila, links: ayesha })
})

// Opening the sign-in again is itself what calls the deletion off. The final pass takes the clock
// to day 32, beyond the due day, to prove that no erasure is still waiting. The operators' list
// keeps the entry, with who cancelled it and an empty `done_at`.
test('whom the company lets back in meanwhile keeps their account, and everybody hears so', async () => {
  company.office.settings.operators = ['ayesha@meghna.test']
  await company.as('rafi').rpc('account.delete.request', YES)
  await company.pass({ days: 2 })
  const owner = company.as('ayesha')
  const inList = async () => (await owner.rpc('people.access')).find(({ id }) => id === company.ids.rafi)
  expect(await inList()).toMatchObject({ signIn: false, deletion: DUE })
  await owner.rpc('legacy:apiTeamLink', company.ids.rafi)
  expect((await inList())?.deletion).toBeUndefined()
  expect((await company.as('rafi').rpc('account.delete.info')).pending).toBe('')

  await company.pass({ days: 30 })
  expect(personOf(company.ids.rafi)).toMatchObject({ name: 'Rafi Islam', signIn: true })
  expect(company.lastMail('rafi@meghna.test')).toContain('nothing is erased')
  expect(await bellsOf('farhana')).toContainEqual(expect.stringContaining('isn’t deleted'))
  const operator = await wayInto(company).signIn('ayesha@meghna.test')
  expect(await operator.rpc('ops.deletions')).toMatchObject([
    { name: 'Rafi Islam', cancelled_by: 'their company', done_at: '' },
  ])
})

/**
 * Writes the leaving straight into the record, with no checklist. Like `bringBack`, it is a
 * function to be run later: the table below is built when the file loads, before `beforeEach` has
 * opened any company.
 */
const hasLeft = () => asOwner(call => call.records(People).change(company.ids.rafi, LEFT))
const bringBack = (rehire: boolean) => () =>
  company.as('ayesha').rpc('people.restore', company.ids.rafi, { reason: 'Back again', rehire })

// Each row gives a way out of the company and the matching way back. What they share is that the
// person works there again before the due day. Past that day the name is still there but `signIn`
// is false: coming back saves the account, while letting them in remains a step of its own, as in
// the test above.
test.each([
  ['is rehired', 'back to working here', hasLeft, bringBack(true)],
  [
    'stays after all',
    'back to working here',
    () => company.as('ayesha').rpc('people.offboard.start', company.ids.rafi, DUE, ''),
    () => company.as('ayesha').rpc('people.offboard.cancel', company.ids.rafi, 'They changed their mind'),
  ],
  [
    'was taken off as a duplicate',
    'back to working here',
    () => company.as('ayesha').rpc('people.remove', company.ids.rafi, { notReal: true }),
    bringBack(false),
  ],
])('whoever %s keeps their account, and all hear what holds for them', async (_who, told, go, comeBack) => {
  await company.as('rafi').rpc('account.delete.request', YES)
  await go()
  await company.pass({ days: 2 })
  await comeBack()
  await company.pass({ minutes: 1 })
  expect(await bellsOf('farhana')).toContainEqual(expect.stringContaining(told))
  // The `s` flag lets the pattern run across line breaks, as the two phrases stand in different
  // parts of the mail.
  expect(company.lastMail('rafi@meghna.test')).toMatch(/taken you back.*once Meghna Trading has opened/s)

  await company.pass({ days: 30 })
  expect(personOf(company.ids.rafi)).toMatchObject({ name: 'Rafi Islam', signIn: false })
})

// Being hired again isn't yet a return, as they may never turn up. So a pending hire holds the
// erasure back, even on day 32 with the due day behind it, but doesn't cancel it. Joining then
// cancels it; calling the hire off puts back `Left` with the earlier last day, and the overdue
// erasure follows within a day.
test('whoever is hired for another job keeps their account once they join, and is erased if they never do', async () => {
  const { rafi, lipi } = company.ids
  for (const who of ['rafi', 'lipi']) await company.as(who).rpc('account.delete.request', YES)
  asOwner(call => {
    for (const id of [rafi, lipi]) call.records(People).change(id, LEFT)
    takeOn(call, hired())
    takeOn(call, { ...hired(), name: 'Lipi Akter', email: 'lipi@meghna.test' })
    keepEarlierReturns(call)
  })
  await company.pass({ days: 32 })
  expect([rafi, lipi].map(id => personOf(id))).toMatchObject([
    { name: 'Rafi Islam', deletion: { due: DUE } },
    { status: 'Invited', deletion: { due: DUE } },
  ])

  // `rev` is taken from the last change to the record, as the approval is given for that state.
  // Approving with a number read before the change would name an outdated one.
  const { rev } = asOwner(call => {
    callOffJoining(call, lipi)
    return call.records(People).change(rafi, { status: 'Submitted' })
  })
  await company.as('farhana').rpc('people.approve', rafi, rev)
  await company.pass({ days: 1 })
  expect([rafi, lipi].map(id => personOf(id))).toMatchObject([
    { name: 'Rafi Islam', status: 'Active', signIn: true },
    { status: 'Left', lastDay: LEFT.lastDay, isForgotten: true },
  ])
  expect(personOf(rafi).deletion).toBeUndefined()
})

// Restoring undoes only the removal, so he is back at `Left` and the deletion runs on. In the
// table above the same restore without a rehire keeps the account, because that person was still
// working when taken off.
test('whoever only stands among those who left again is still erased on their day', async () => {
  const { rafi } = company.ids
  await company.as('rafi').rpc('account.delete.request', YES)
  hasLeft()
  const owner = company.as('ayesha')
  await owner.rpc('people.remove', rafi)
  await owner.rpc('people.restore', rafi, { reason: 'By mistake', rehire: false })
  await company.pass({ days: 30 })
  expect(personOf(rafi).isForgotten).toBe(true)
})

// `keepEarlierReturns` has to tell a return from the course of the record: `Left` followed by
// `Active` is one, `Leaving` on its own isn't, as that person never stopped working there.
test('an account is kept as well of who came back before that kept it, and of nobody who only leaves', async () => {
  const { rafi, lipi } = company.ids
  for (const who of ['rafi', 'lipi']) await company.as(who).rpc('account.delete.request', YES)
  company.inside(call => {
    const people = call.records(People)
    people.change(rafi, LEFT)
    people.change(rafi, { status: 'Active' })
    people.change(lipi, { status: 'Leaving' })
    keepEarlierReturns(call)
  })
  expect([rafi, lipi].map(id => Boolean(personOf(id).deletion))).toEqual([false, true])
})

test.each(['active', 'suspended'] as const)(
  'in a company that is %s, nothing is left that tells of them but what it pays by',
  async state => {
    const { rafi, lipi } = company.ids
    const owner = company.as('ayesha')
    const channel = { name: 'cutting', about: '', private: false, members: [lipi] }
    const { id: cutting } = await owner.rpc('chat.channel.create', channel)
    await owner.rpc('chat.channel.members', cutting, [rafi], [])
    await company.as('rafi').rpc('chat.send', {
      ...{
        channelId: 'general',
        body: 'Good morning',
        clientId: 'client-1',
        mentions: [],
        files: [],
        cards: [],
      },
      ...{ secs: {}, dims: {}, quoteId: null, parentId: null, alsoChannel: false },
    })
    for (const draft of [false, true])
      await owner.rpc('notices.save', {
        ...{ title: 'Fire drill', body: 'Walk to the gate.', kind: 'safety', level: 'important', ackBy: '' },
        ...{ audience: { people: [rafi, lipi] }, startsAt: '', endsAt: '2026-12-08T04:00:00.000Z', draft },
        ...{ needsSign: false, sendEmail: false, pinned: false, eventAt: '', eventPlace: '', holidayDay: '' },
      })
    // Searches every table for a text, whatever the column, so a table added later is covered
    // without touching this test. It also finds copies inside stored JSON and in waiting jobs.
    const tablesWith = (text: string) =>
      company.inside(({ company: { db } }) =>
        db
          .all<{ name: string }>("SELECT name FROM sqlite_master WHERE type = 'table'")
          .map(({ name }) => name)
          .filter(name => db.all(`SELECT * FROM ${name}`).some(row => JSON.stringify(row).includes(text))),
      )
    expect(tablesWith('Rafi Islam')).toEqual(expect.arrayContaining(['rec_chat_message', 'rec_notice']))
    await company.as('rafi').rpc('people.upload', '', 'photo', 'me.png', PNG, 'image/png')
    const files = () => readdirSync(company.inside(call => call.company.files))
    expect(files()).toHaveLength(1)
    company.inside(call => {
      const notice = {
        kind: 'general',
        event: 'people.deleting',
        text: 'Rafi Islam is away',
        about: rafi,
      } as const
      // more than are mailed in an hour
      for (let count = 0; count < 14; count++) notify(call, { to: company.ids.ayesha, ...notice })
      // One subject names the person who is erased and one doesn't, both to the same reader. The
      // first must disappear and the second survive, so that erasing can't pass this test by
      // dropping all waiting mail.
      for (const subject of ['Meet Rafi Islam', 'Meet Nila'])
        mail(call, { to: 'lipi@meghna.test', subject, lines: [] })
      mail(call, { to: 'rafi@meghna.test', subject: 'Hello', lines: [] })
    })

    company.become(state)
    await company.as('rafi').rpc('account.delete.request', YES)
    await company.pass({ days: 30 })
    await company.pass({ days: 1 })
    // An exact list, unlike the `arrayContaining` before the request: one more table that holds
    // the name fails the test. A new kind of record that copies names must be erased too.
    expect(tablesWith('Rafi Islam')).toEqual(['history', 'rec_pay_profile'])
    expect(files()).toEqual([])
    expect(company.office.accounts.companiesOf('rafi@meghna.test')).toEqual([])
    // what tells others of somebody else has left, or still waits
    if (state === 'active') expect(company.lastMail('lipi@meghna.test')).toContain('Meet Nila')
    else expect(tablesWith('Meet Nila')).toEqual(['job'])
    company.become('active')
    await company.pass({ seconds: 1 })
    const { channels } = await owner.rpc('chat.boot')
    expect(channels.find(({ id }) => id === 'general')?.last?.author).toMatch(/^Colleague EMP-/)
  },
)

// The copy is made before the request, so the restored company knows nothing of the deletion and
// has the name back. `repeatDeletions` therefore can't go by the copy. It erases the record at
// once, while the link from the email to the company goes only with the next pass.
test('who an older copy brings back is erased again', async () => {
  const { office, clock, ids } = company
  const copy = await backUp(office, join(office.settings.data, 'copy'))
  await company.as('rafi').rpc('account.delete.request', YES)
  await company.pass({ days: 30 })

  closeOffice(office)
  restore(office.settings, copy, clock.now)
  // Fills the existing object instead of replacing it, because `company` and its helpers go on
  // using that one. The old office is closed before its files are overwritten.
  Object.assign(office, openOffice(office.settings, office.modules.list))
  expect(personOf(ids.rafi).name).toBe('Rafi Islam')
  await repeatDeletions(office)
  expect(personOf(ids.rafi).name).toMatch(/^Colleague EMP-/)
  expect(office.accounts.companiesOf('rafi@meghna.test')).toEqual([1])
  await company.pass({ minutes: 1 })
  expect(office.accounts.companiesOf('rafi@meghna.test')).toEqual([])
})

test('operators stop one that nobody asked for, or carry it out at once, and then know only its company and days', async () => {
  company.office.settings.operators = ['ayesha@meghna.test']
  const operator = await wayInto(company).signIn('ayesha@meghna.test')
  for (const who of ['rafi', 'lipi']) await company.as(who).rpc('account.delete.request', YES)
  await company.pass({ minutes: 1 })
  noteOutlines(company.office, { companies: [1], now: company.clock.now.getTime() })
  const requestOf = async (who: string) =>
    (await operator.rpc('ops.deletions')).find(({ name }) => name.startsWith(who))
  // Both ids are fetched while the list can still be searched by name. Once a deletion is carried
  // out its name is blank, and `requestOf` would no longer find it.
  const [rafi, lipi] = [await requestOf('Rafi'), await requestOf('Lipi')]
  expect(rafi).toMatchObject({ company: 'Meghna Trading', role: 'member', reason: 'Moving abroad', due: DUE })
  await expect(company.as('farhana').rpc('ops.deletions')).rejects.toMatchObject({ code: 'forbidden' })

  // Stopping a deletion leaves the sign-in closed, and somebody in the company has to open it. The
  // other one is erased ahead of its day, and its entry keeps company, due day and who did it, but
  // no name, email, role or reason. Erasing it a second time is a `conflict`.
  await operator.rpc('ops.deletions.cancel', rafi?.id ?? '', 'They replied that they never asked')
  expect(personOf(company.ids.rafi)).toMatchObject({ name: 'Rafi Islam', signIn: false })
  await operator.rpc('ops.deletions.erase', lipi?.id ?? '', 'Their lawyer wrote')
  await company.pass({ days: 40 })
  expect(personOf(company.ids.rafi).name).toBe('Rafi Islam')
  expect(await operator.rpc('ops.deletions')).toEqual([
    expect.objectContaining({ name: 'Rafi Islam', cancel_reason: 'They replied that they never asked' }),
    expect.objectContaining({
      ...{ company: 'Meghna Trading', due: DUE, done_by: 'Ayesha Rahman' },
      ...{ name: '', email: '', role: '', reason: '' },
    }),
  ])
  await expect(operator.rpc('ops.deletions.erase', lipi?.id ?? '')).rejects.toMatchObject({
    code: 'conflict',
  })

  // a People admin lets back in who never asked, and nobody whose sign-in an owner closed
  const [owner, admin] = [company.as('ayesha'), company.as('farhana')]
  expect(await bellsOf('farhana')).toContainEqual(expect.stringContaining('Rafi Islam isn’t deleting'))
  // Asked twice, as the answer depends on why the sign-in is closed. After a stopped deletion the
  // People admin may open it; after the owner switched it off, the same call is `forbidden` to
  // them.
  const canReopen = async () => (await admin.rpc('people.get', company.ids.rafi)).can?.reopen
  expect(await canReopen()).toBe(true)
  await admin.rpc('legacy:apiTeamLink', company.ids.rafi)
  expect(personOf(company.ids.rafi).signIn).toBe(true)
  await owner.rpc('legacy:apiTeamOff', company.ids.rafi)
  expect(await canReopen()).toBe(false)
  expect(await outcome(admin.rpc('legacy:apiTeamLink', company.ids.rafi))).toBe('forbidden')

  // nobody else could open the sign-in of the only owner
  await operator.rpc('account.delete.request', YES)
  await company.pass({ minutes: 1 })
  company.inside(call => stopDeletion(call, company.ids.ayesha))
  expect(personOf(company.ids.ayesha).signIn).toBe(true)
})

// Erasing takes the `nid` from the locked file but leaves the `tin`, which pay still needs. Day 38
// is 8 January and the last day is the 10th. Eight days on, 16 January, they have left but
// `isOwed` still holds the file; with that false, the next week clears it. `kept` gives an empty
// list once there is no file at all.
test('whoever works on is paid until they have left and have all their pay', async () => {
  const { rafi } = company.ids
  const admin = company.as('farhana')
  await company.as('ayesha').rpc('people.update', rafi, { nid: '1998269254321', tin: '123456789012' })
  const kept = () => Object.keys(company.inside(call => call.records(LockedFiles).get(rafi)) ?? {})
  const paidAs = async () =>
    (await company.as('ayesha').rpc('payroll.profiles')).emps
      .map(inWords)
      .find(({ person }) => person === rafi)
  await company.as('rafi').rpc('account.delete.request', YES)
  await company.pass({ days: 38 })
  expect(kept()).toEqual(['tin', 'id', 'rev', 'seq'])
  expect(await paidAs()).toMatchObject({ name: 'Rafi Islam', status: 'Active' })

  // a fingerprint machine goes on knowing them by their number
  const punches = ['EMP-0005', 'Rafi Islam'].map(who => ({
    who,
    day: '2027-01-04',
    in: '09:00',
    out: '17:00',
  }))
  // The staff number still finds the person after erasure and the name doesn't, so the first row
  // is saved and the second skipped. Rows are counted from 1.
  expect(await admin.rpc('time.attendance.import', punches)).toMatchObject({
    saved: 1,
    skipped: [{ row: 2, why: expect.stringContaining('use their staff ID') }],
  })

  const { items } = await admin.rpc('people.offboard.start', rafi, '2027-01-10', '')
  for (const { key, auto } of items) if (!auto) await admin.rpc('people.offboard.tick', rafi, key, true)
  await admin.rpc('people.offboard.finish', rafi)
  isOwed = true
  await company.pass({ days: 8 })
  expect(kept()).toEqual(['tin', 'id', 'rev', 'seq'])
  isOwed = false
  await company.pass({ days: 7 })
  expect(kept()).toEqual([])
  expect(personOf(rafi)).toMatchObject({ status: 'Left', lastDay: '2027-01-10' })
})

// The checklist is read before the erasure and ticked after it, so its keys must outlast the
// deletion. On 1 January the last day is long past, yet the status stays `Leaving` until somebody
// finishes the list.
test('what is open on a leaving checklist is finished also after the account was deleted', async () => {
  const { rafi } = company.ids
  const admin = company.as('farhana')
  const { items } = await admin.rpc('people.offboard.start', rafi, '2026-12-20', '')
  await company.as('rafi').rpc('account.delete.request', YES)
  await company.pass({ days: 31 })
  expect(personOf(rafi)).toMatchObject({ isForgotten: true, status: 'Leaving', lastDay: '2026-12-20' })
  for (const { key, auto } of items) if (!auto) await admin.rpc('people.offboard.tick', rafi, key, true)
  await admin.rpc('people.offboard.finish', rafi)
  expect(personOf(rafi)).toMatchObject({ status: 'Left', lastDay: '2026-12-20' })
})

test('whoever is given an account again with an address of another company of theirs comes in by the mailed link', async () => {
  const { lipi } = company.ids
  const [owner, way, email] = [company.as('ayesha'), wayInto(company), 'lipi@home.test']
  await way.found(email, { company: 'Lipi Boutique' })
  await company.as('lipi').rpc('account.delete.request', YES)
  await company.pass({ days: 31 })
  await owner.rpc('people.rename', lipi, 'Lipi Akter')
  await owner.rpc('people.update', lipi, { email: 'lpi@home.test' })
  await owner.rpc('legacy:apiTeamLink', lipi)
  await company.pass({ minutes: 1 })
  // Takes the key out of the link in the latest mail to that address, or gives an empty string
  // where there is none.
  const keyTo = (address: string) => /[?&]k=([\w.]+)/.exec(company.lastMail(address))?.[1] ?? ''
  const wrong = keyTo('lpi@home.test')
  // Correcting the address makes the key sent to the wrong one expire, though it was never used. A
  // link nobody uses closes the sign-in again after 72 hours, which is why it is opened a second
  // time below.
  await owner.rpc('people.update', lipi, { email })
  await company.pass({ minutes: 1 })
  expect(await outcome(company.with({}).rpc('auth.key', wrong))).toBe('expired')
  // whoever has a mailbox that was named by mistake isn't let in for ever
  await company.pass({ hours: 72 })
  expect(personOf(lipi).signIn).toBe(false)
  expect((await bellsOf('ayesha'))[0]).toContain('Nobody has signed in as Lipi Akter')
  await owner.rpc('legacy:apiTeamLink', lipi)
  await company.pass({ minutes: 1 })
  // The time without an account stays open-ended while the link is only sent. It gets its `to`
  // when somebody comes in by it, not when the sign-in is switched on.
  expect(personOf(lipi).withoutAccount).toEqual([{ from: expect.any(String) }])
  const { token } = await company.with({}).rpc('auth.key', keyTo(email))
  expect((await company.with({ t: token }).rpc('boot')).me.name).toBe('Lipi Akter')
  expect(personOf(lipi).withoutAccount).toEqual([{ from: expect.any(String), to: expect.any(String) }])
  expect(await (await way.signIn(email, '2')).rpc('auth.companies')).toHaveLength(2)
})

// The record is reused rather than doubled, so an invitation under the old name is refused and
// points to the nameless record. Opening the sign-in asks first for a name, then for an email. The
// other person gets only a name and phone, to show that details entered after an erasure last
// without an account too.
test('whoever works on gets an account again in their own record, which no older deletion takes back', async () => {
  const { office, clock, ids } = company
  const owner = company.as('ayesha')
  for (const who of ['rafi', 'lipi']) await company.as(who).rpc('account.delete.request', YES)
  await company.pass({ days: 31 })
  const anew = { name: 'Rafi Islam', email: 'rafi@meghna.test', fn: 'Sales' } as const
  await expect(company.as('farhana').rpc('people.invite', anew)).rejects.toThrow('as “Colleague EMP-0005”')
  // she wants no app
  await owner.rpc('people.rename', ids.lipi, 'Lipi Akter')
  await owner.rpc('people.update', ids.lipi, { phone: '01711000000' })
  const open = () => owner.rpc('legacy:apiTeamLink', ids.rafi)
  await expect(open()).rejects.toThrow('name and email again')
  await owner.rpc('people.rename', ids.rafi, 'Rafi Islam')
  await expect(open()).rejects.toThrow('have no email')
  await owner.rpc('people.update', ids.rafi, { email: 'rafi@home.test' })
  await open()
  await company.pass({ minutes: 1 })
  // it may be anybody's, as it was only typed in
  const way = wayInto(company)
  const { code, asked } = await way.codeFor('rafi@home.test')
  const proven = await company.with({}).rpc('auth.verify', 'rafi@home.test', code, '', asked)
  // Proving the mailbox isn't enough to get in: the answer says for whom the address was written
  // down, and `enter` takes that up. Only then does the mark of an unproven email go.
  expect(proven.written).toMatchObject([{ writtenFor: 'Rafi Islam' }])
  await way.enter(proven)
  await company.pass({ minutes: 1 })
  expect((await (await way.signIn('rafi@home.test', '2')).rpc('boot')).me.name).toBe('Rafi Islam')
  expect(personOf(ids.rafi).isEmailUnproven).toBeUndefined()
  await owner.rpc('people.update', ids.rafi, { nid: '1998269254321' })
  // Eight days is as long as the paid test above waits before it finds the `nid` gone. Here it was
  // entered after the account was opened again, so it must stay.
  await company.pass({ days: 8 })
  expect(company.inside(call => call.records(LockedFiles).need(ids.rafi))).toHaveProperty('nid')

  const copy = await backUp(office, join(office.settings.data, 'copy'))
  closeOffice(office)
  restore(office.settings, copy, clock.now)
  Object.assign(office, openOffice(office.settings, office.modules.list))
  // This copy is younger than the deletions, the reverse of the earlier restore. Repeating them
  // must spare what was entered since, both for the person with a new account and for the one
  // without.
  await repeatDeletions(office)
  expect(personOf(ids.rafi)).toMatchObject({ name: 'Rafi Islam', email: 'rafi@home.test', signIn: true })
  expect(personOf(ids.lipi)).toMatchObject({ name: 'Lipi Akter', phone: expect.stringContaining('1711') })
})
