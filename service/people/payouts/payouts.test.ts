/*
 * Plays payout account changes through the RPC methods as the people of a staffed company, from
 * request over phone check and approval to the moment the account counts. Each test signs in as
 * several people, because what a step answers depends on who asked, who checked and who is paid.
 * `outcome` turns a call into its result or its refusal code, so that refusals compare like
 * values. Time moves only through `company.pass`, which is how the 72 hour wait and the standing
 * of new numbers and addresses are reached.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { AccessRules } from '../../../model/access'
import type { PayoutAccount } from '../../../model/people/payout'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { openPayNumbers, payoutAccountOf } from '../locked-file'
import { People } from '../people'

/**
 * The number is typed with a dash on purpose: the request strips it, so the tests expect
 * 01712345678 in force and 5678 as the visible end.
 */
const WALLET: PayoutAccount = {
  method: 'mfs',
  mfsProvider: 'bKash',
  mfsNumber: '01712-345678',
  bank: '',
  branch: '',
  routing: '',
  accountNumber: '',
  accountName: 'Rafi Islam',
}

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * Reads the locked file and not the change, so it stays undefined until the `switchPayout` job has
 * written the account there.
 */
const inForce = () => company.inside(call => payoutAccountOf(call, company.ids.rafi)?.mfsNumber)

/** What the badge at Joining says. */
const countFor = async (who: string) => (await company.as(who).rpc('badges.summary')).pages['people.joining']

/**
 * The empty person stands for the caller, so Rafi asks for himself. That counts as his agreement,
 * and no separate agree step is needed.
 */
async function request() {
  const [change] = await company.as('rafi').rpc('people.payout.request', '', WALLET)
  return change?.id ?? ''
}

test('a new account counts 72 hours after an owner approved what was checked by phone', async () => {
  const id = await request()
  // Approval takes a change that is Verified, and this one is still Requested.
  expect(await outcome(company.as('ayesha').rpc('people.payout.approve', id))).toBe('stale')
  await company.as('farhana').rpc('people.payout.verify', id, 'Called him')
  expect(await outcome(company.as('farhana').rpc('people.payout.approve', id))).toBe('forbidden')
  // Approved on 1 December, it counts from 4 December, 72 hours on. There is no phone among the
  // fields because Rafi's history holds no number.
  expect(await company.as('ayesha').rpc('people.payout.approve', id)).toEqual([
    {
      id,
      pid: company.ids.rafi,
      name: 'Rafi Islam',
      where: 'bKash •••• 5678',
      accountName: 'Rafi Islam',
      by: 'Rafi Islam',
      at: '2026-12-01',
      status: 'Approved',
      verifiedBy: 'Farhana Akter',
      verifyNote: 'Called him',
      effective: '2026-12-04',
      agreed: true,
      alone: false,
      sharedWith: '',
      waits: '',
    },
  ])
  // The two steps pin the edge: nothing at 71 hours, in force at exactly 72.
  await company.pass({ hours: 71 })
  expect(inForce()).toBeUndefined()
  await company.pass({ hours: 1 })
  expect(inForce()).toBe('01712345678')
  // as the bank file and slips have it
  expect(company.inside(call => openPayNumbers(call, company.ids.rafi).account)).toBe('01712345678')
  // Once the job has run the change is Done, which is no longer an open status, so it leaves the
  // list.
  expect(await company.as('rafi').rpc('people.payouts')).toEqual([])
})

test('whoever is paid hears of a change that others asked for, and of each approval', async () => {
  const farhana = company.as('farhana')
  const [change] = await farhana.rpc('people.payout.request', company.ids.rafi, WALLET)
  const id = change?.id ?? ''
  // Farhana asked, so she can't be the one who checks as well.
  expect(await outcome(farhana.rpc('people.payout.verify', id, 'Called him'))).toBe('forbidden')
  await company.as('ayesha').rpc('people.payout.verify', id, 'Called him')
  // the only owner checked it, so that nobody but him can say that it is his
  expect(await outcome(company.as('ayesha').rpc('people.payout.approve', id))).toBe('forbidden')
  // Only whoever is paid can agree. Others get the answer for something that doesn't exist, even
  // the one who asked.
  expect(await outcome(farhana.rpc('people.payout.agree', id))).toBe('notfound')
  await company.as('rafi').rpc('people.payout.agree', id)
  const [approved] = await company.as('ayesha').rpc('people.payout.approve', id)
  // Rafi's word is what lets the only owner take the second step too, and `alone` keeps on record
  // that she took both.
  expect(approved).toMatchObject({ agreed: true, alone: true })
  const { items } = await company.as('rafi').rpc('notify.list')
  expect(items.map(({ kind, text }) => [kind, text])).toEqual([
    ['security', expect.stringMatching(/^From 4 Dec you are paid into bKash •••• 5678/)],
    ['security', 'Farhana Akter asked to pay you into a new account: bKash •••• 5678.'],
  ])
})

// Each row names who takes which step, and `ends` says where it stops. With `agrees` Rafi first
// confirms the account; with `second` Karim joins as another owner. Rows five and six differ in
// Karim alone: Ayesha asks and approves in both, which passes while she is the only owner and is
// refused once he could approve instead.
test.each([
  { asks: 'rafi', checks: 'farhana', approves: 'ayesha', ends: 'approved' },
  { asks: 'farhana', checks: 'farhana', ends: 'not checked' },
  { asks: 'ayesha', checks: 'ayesha', agrees: true, ends: 'not checked' },
  { asks: 'ayesha', checks: 'farhana', approves: 'ayesha', ends: 'not approved' },
  { asks: 'ayesha', checks: 'farhana', approves: 'ayesha', agrees: true, ends: 'approved alone' },
  { asks: 'ayesha', checks: 'farhana', approves: 'ayesha', agrees: true, second: true, ends: 'not approved' },
  { asks: 'ayesha', checks: 'farhana', approves: 'karim', second: true, ends: 'approved' },
  { asks: 'farhana', checks: 'karim', approves: 'karim', second: true, ends: 'not approved' },
])("Rafi's pay moves only through several hands: %j", async hands => {
  const { asks, checks, approves = '', agrees, second, ends } = hands
  if (second) company.add({ name: 'Karim Uddin', role: 'owner' })
  const [change] = await company.as(asks).rpc('people.payout.request', company.ids.rafi, WALLET)
  const id = change?.id ?? ''
  if (agrees) await company.as('rafi').rpc('people.payout.agree', id)

  // For People admins `waits` holds text while the next step is for somebody else, and is empty
  // when they can take it themselves.
  const waits = async (who: string) => Boolean((await company.as(who).rpc('people.payouts'))[0]?.waits)
  expect(await waits(checks)).toBe(ends === 'not checked')
  // List, badge and method must agree: whoever would be refused sees a count of 0, whoever can act
  // sees 1.
  expect(await countFor(checks)).toBe(ends === 'not checked' ? 0 : 1)
  const checked = await outcome(company.as(checks).rpc('people.payout.verify', id, 'Called him'))
  if (ends === 'not checked') return expect(checked).toBe('forbidden')
  // Rows without `approves` have returned at the check above, so nobody signs in under its empty
  // default.
  expect(await waits(approves)).toBe(ends === 'not approved')
  expect(await countFor(approves)).toBe(ends === 'not approved' ? 0 : 1)
  const approved = await outcome(company.as(approves).rpc('people.payout.approve', id))
  if (ends === 'not approved') return expect(approved).toBe('forbidden')
  expect(approved).toMatchObject([{ status: 'Approved', alone: ends.includes('alone') }])
})

// Three ways to leave Farhana unable to check: off the team, with a mere view of People, or with
// this one method denied.
test.each<[AccessRules | 'left']>([
  ['left'],
  [{ areas: { people: 'view' }, deny: [] }],
  [{ areas: {}, deny: ['people.payout.verify'] }],
])('a founder beside whom nobody else can check it is paid elsewhere too: %j', async farhana => {
  const ayesha = company.as('ayesha')
  if (farhana === 'left') await ayesha.rpc('legacy:apiTeamOff', company.ids.farhana)
  else await ayesha.rpc('people.access.rules', company.ids.farhana, farhana)
  // Ayesha is paid, asks, checks and approves here. It passes only because nobody else can check
  // or approve, and is marked `alone`.
  const id = (await ayesha.rpc('people.payout.request', '', WALLET))[0]?.id ?? ''
  await ayesha.rpc('people.payout.verify', id, 'My own')
  expect(await ayesha.rpc('people.payout.approve', id)).toMatchObject([{ alone: true }])
})

test('nobody checks where they are paid themselves, whoever asked and whatever they agreed to', async () => {
  // With Karim there is somebody left who neither asked nor is paid, so Farhana's own check is not
  // needed.
  company.add({ name: 'Karim Uddin', role: 'owner' })
  const { farhana } = company.ids
  const id = (await company.as('ayesha').rpc('people.payout.request', farhana, WALLET))[0]?.id ?? ''
  await company.as('farhana').rpc('people.payout.agree', id)
  expect(await outcome(company.as('farhana').rpc('people.payout.verify', id, 'It is mine'))).toBe('forbidden')
  expect(await countFor('farhana')).toBe(0)
})

test('the number to call is one that stood before anybody asked, and new ones hold pay back', async () => {
  const { rafi } = company.ids
  const ayesha = company.as('ayesha')
  await ayesha.rpc('people.update', rafi, { phone: '01711111111' })
  await company.pass({ days: 30 })
  await company.as('farhana').rpc('people.update', rafi, { phone: '01799999999' })
  const id = await request()
  // A number has to have stood 14 days before the request. The one Farhana wrote on the day of the
  // request is passed over, and the one from 30 days earlier is shown.
  expect(await ayesha.rpc('people.payouts')).toMatchObject([
    { phone: '01711111111', phoneSince: '2026-12-01' },
  ])

  // neither of whoever is paid, nor of whoever decides
  for (const who of [rafi, company.ids.ayesha]) {
    // Sets the address as new from this moment, first for Rafi and then for Ayesha. Either one
    // holds the check back, and 73 hours clear the 72 hour wait.
    company.inside(call => call.records(People).change(who, { emailSince: call.now.toISOString() }))
    expect(await outcome(ayesha.rpc('people.payout.verify', id, 'Called him'))).toBe('wait')
    expect(await countFor('ayesha')).toBe(0)
    await company.pass({ hours: 73 })
    expect(await countFor('ayesha')).toBe(1)
  }
  expect(await outcome(ayesha.rpc('people.payout.verify', id, 'Called him'))).toHaveLength(1)

  // the first number that lipi ever had was written yesterday by whoever asks
  const farhana = company.as('farhana')
  // Lipi has no number that stood 14 days, so her first one is used, and its own age decides. It
  // is 24 hours old at the first try, and 73 after the further 49.
  await farhana.rpc('people.update', company.ids.lipi, { phone: '01799999999' })
  await company.pass({ hours: 24 })
  const hers = (await farhana.rpc('people.payout.request', company.ids.lipi, WALLET)).at(-1)?.id ?? ''
  expect(await outcome(ayesha.rpc('people.payout.verify', hers, 'Called her'))).toBe('wait')
  await company.pass({ hours: 49 })
  // Two changes come back, as Rafi's is checked but still open.
  expect(await outcome(ayesha.rpc('people.payout.verify', hers, 'Called her'))).toHaveLength(2)
})

test('every People admin hears of a request, also who is one in People alone', async () => {
  const { lipi } = company.ids
  // Lipi gets her rights through access rules and not through her role, so this shows that notices
  // go by what somebody may do.
  await company.as('ayesha').rpc('people.access.rules', lipi, { areas: { people: 'admin' }, deny: [] })
  await request()
  const hears = async (who: string) => (await company.as(who).rpc('notify.list')).unread
  expect(await Promise.all(['farhana', 'lipi', 'ayesha', 'tanvir'].map(hears))).toEqual([1, 1, 1, 0])
})

test('an approved change can be stopped by an owner until it counts', async () => {
  const id = await request()
  await company.as('farhana').rpc('people.payout.verify', id, 'Called him')
  await company.as('ayesha').rpc('people.payout.approve', id)
  // Approval takes the right to stop it from the person paid and from admins who aren't owners.
  for (const who of ['rafi', 'farhana'])
    expect(await outcome(company.as(who).rpc('people.payout.cancel', id, 'No'))).toBe('forbidden')
  await company.as('ayesha').rpc('people.payout.cancel', id, 'He never asked')
  // 100 hours are well past the 72, so an account still missing shows that cancelling also dropped
  // the scheduled switch.
  await company.pass({ hours: 100 })
  expect(inForce()).toBeUndefined()
})

test('one change a person is under way, seen by them and by People admins alone', async () => {
  const id = await request()
  const seenBy = async (who: string) => (await company.as(who).rpc('people.payouts')).map(change => change.id)
  expect(await Promise.all(['rafi', 'farhana', 'tanvir', 'lipi'].map(seenBy))).toEqual([[id], [id], [], []])
  await expect(request()).rejects.toThrow(/already on its way/)
  expect(await outcome(company.as('lipi').rpc('people.payout.request', company.ids.rafi, WALLET))).toBe(
    'forbidden',
  )
  // Lipi may not know of the change, so she gets `notfound` where a plain `forbidden` would tell
  // her that it exists.
  expect(await outcome(company.as('lipi').rpc('people.payout.cancel', id, 'Mine'))).toBe('notfound')
  expect(await company.as('rafi').rpc('people.payout.cancel', id, 'Cancelled by the person')).toEqual([])
  // A cancelled change no longer blocks the next one, so this must not throw.
  await request()
})

test('Rocket adds a digit to the mobile number', async () => {
  const rocket = { ...WALLET, mfsProvider: 'Rocket', mfsNumber: '01712-3456785' }
  const [change] = await company.as('rafi').rpc('people.payout.request', '', rocket)
  expect(change?.where).toBe('Rocket •••• 6785')
})

// Each row spoils an otherwise valid account. The second number has 11 digits but starts with 1,
// Rocket is given a number one digit short, and the blank holder is trimmed to nothing before it
// is judged.
test.each<[Partial<PayoutAccount>, RegExp]>([
  [{ mfsNumber: '1234' }, /11 digits/],
  [{ mfsNumber: '11712-345678' }, /11 digits/],
  [{ mfsProvider: 'Rocket' }, /12 digits/],
  [{ mfsProvider: 'Other' }, /wallet/],
  [{ accountName: ' ' }, /holder/],
  [{ method: 'bank', bank: 'Shapla Bank', accountNumber: '12a' }, /digits/],
])('refuses an account with %j', async (wrong, sentence) => {
  await expect(company.as('rafi').rpc('people.payout.request', '', { ...WALLET, ...wrong })).rejects.toThrow(
    sentence,
  )
})
