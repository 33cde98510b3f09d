/*
 * Plays leaving through from start to rehire by the same calls a client makes, in a company opened
 * anew for each test. The clock starts on 1 Dec 2026 and moves only with company.pass, so the
 * dates in the tests are chosen around that day. Farhana mostly acts as the People admin and
 * Ayesha as an owner. A small sales module adds an automatic item whose count the tests set
 * themselves.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { Module } from '../../kernel/module'
import { openStaffedCompany, outcome, runVexo, type StaffedCompany } from '../../testing'
import { People } from '../people'

/**
 * `count` reads this each time it is called, so a test can change it between two calls. It is set
 * back to 0 before each test, or leads left from one would keep the next from finishing a
 * checklist.
 */
let openLeads = 0
const sales: Module = {
  name: 'sales',
  methods: {},
  handOvers: [{ key: 'leads', label: 'Hand over their leads', count: () => openLeads }],
}

/**
 * Details for a payout to a mobile wallet, with the bank fields empty. They leave an open request
 * with somebody who is then deleted.
 */
const WALLET = {
  method: 'mfs',
  mfsProvider: 'bKash',
  mfsNumber: '01712345678',
  bank: '',
  branch: '',
  routing: '',
  accountNumber: '',
  accountName: 'Lipi Akter',
} as const

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany([sales])
  openLeads = 0
})
afterEach(() => company.close())

/**
 * Ticks rafi's list as the admin, whoever else a test is about. Automatic items are left out,
 * since ticking one is refused.
 */
async function tickAll() {
  const admin = company.as('farhana')
  const { items } = await admin.rpc('people.offboard', company.ids.rafi)
  for (const { key } of items.filter(({ auto }) => !auto))
    await admin.rpc('people.offboard.tick', company.ids.rafi, key, true)
}

test('somebody leaves: each item is ticked, then their access ends at once, and a rehire opens a new stay', async () => {
  const { rafi } = company.ids
  const admin = company.as('farhana')
  // Two lines of equipment have to become two items to return, and the start date gives the next
  // step a day to be measured against.
  await admin.rpc('people.update', rafi, { equipment: 'Laptop HP 14\nSIM card', startDate: '2020-02-02' })
  const start = (lastDay: string) => admin.rpc('people.offboard.start', rafi, lastDay, 'Resigned')
  // checkLastDay lets the day before the first one pass, so this refusal, with its other wording,
  // doesn't come from there.
  await expect(start('2020-02-01')).rejects.toThrow('Rafi Islam started on 2 Feb 2020.')
  const started = await start('2026-11-30')
  expect(started).toMatchObject({
    status: 'Leaving',
    lastDay: '2026-11-30',
    reason: 'Resigned',
    ready: false,
  })
  expect(started.items.map(item => item.label)).toEqual(
    expect.arrayContaining(['Return of Laptop HP 14', 'Return of SIM card']),
  )
  await expect(admin.rpc('people.offboard.finish', rafi)).rejects.toThrow('Every item has to be done first.')

  // Opened before the finish, so that one and the same session is seen working with all items
  // ticked and cut off right after it.
  const session = company.as('rafi')
  await tickAll()
  expect(await session.rpc('people.get', '')).toMatchObject({ status: 'Leaving' })
  const finished = await admin.rpc('people.offboard.finish', rafi)
  expect(finished).toMatchObject({ status: 'Left', ready: true })
  // Tasks ticked by hand come after the automatic ones, so the last item is the final pay. It
  // shows the name of whoever ticked it, not their id.
  expect(finished.items.at(-1)).toMatchObject({ done: true, by: 'Farhana Akter' })
  expect(await outcome(session.rpc('people.get', ''))).toBe('auth')
  // The checklist is still on record, but the status is 'Left', and that alone closes it to
  // further ticks.
  await expect(admin.rpc('people.offboard.tick', rafi, 'task1', false)).rejects.toThrow(/isn't leaving/)

  // The last day, 30 Nov, is over, so the new stay starts today, on 1 Dec, and not in 2020.
  await admin.rpc('people.restore', rafi, { reason: 'Rejoining', rehire: true })
  expect(await admin.rpc('people.get', rafi)).toMatchObject({ status: 'Active', startDate: '2026-12-01' })
  const planOf = async (day: string) => (await admin.rpc('time.schedule.cell', rafi, day)).plan.kind
  // From 1 to 8 Dec, the last day of the second stay; another week then makes the third stay begin
  // on 15 Dec.
  await company.pass({ days: 7 })
  await admin.rpc('people.offboard.start', rafi, '2026-12-08', '')
  await tickAll()
  await admin.rpc('people.offboard.finish', rafi)
  await company.pass({ days: 7 })
  await admin.rpc('people.restore', rafi, { reason: 'Rejoining', rehire: true })
  // 1 Feb 2020 lies before the first stay, 30 Nov is its last day and 7 Dec falls in the second.
  // 13 Dec lies between the second and the third, when they were away.
  expect(await Promise.all(['2020-02-01', '2026-11-30', '2026-12-07', '2026-12-13'].map(planOf))).toEqual([
    'pre',
    'work',
    'work',
    'pre',
  ])
  // A rehire doesn't revive the old session. They get in with a new one, after an owner has sent
  // for a link.
  expect(await outcome(session.rpc('people.get', ''))).toBe('auth')
  await company.as('ayesha').rpc('legacy:apiTeamLink', rafi)
  expect(await company.as('rafi').rpc('people.get', '')).toMatchObject({ scope: 'self' })
})

test('who is taken back before their last day was never away', async () => {
  const { rafi } = company.ids
  const admin = company.as('farhana')
  await admin.rpc('people.update', rafi, { startDate: '2020-02-02' })
  // The last day is 30 days ahead, so finishing and taking back both happen before it, and the
  // start date of 2020 has to survive.
  await admin.rpc('people.offboard.start', rafi, '2026-12-31', '')
  await tickAll()
  await admin.rpc('people.offboard.finish', rafi)
  await admin.rpc('people.restore', rafi, { reason: 'A wrong click', rehire: true })
  expect(await admin.rpc('people.get', rafi)).toMatchObject({ status: 'Active', startDate: '2020-02-02' })
})

test('work in their name ticks itself once it is with others', async () => {
  const { rafi } = company.ids
  const admin = company.as('farhana')
  openLeads = 3
  const { items } = await admin.rpc('people.offboard.start', rafi, '2026-12-31', '')
  expect(items).toContainEqual({
    key: 'leads',
    label: 'Hand over their leads',
    auto: true,
    done: false,
    count: 3,
  })
  await expect(admin.rpc('people.offboard.tick', rafi, 'leads', true)).rejects.toThrow(/ticks itself/)
  // With every task ticked by hand, the three leads alone still hold up the finish.
  await tickAll()
  await expect(admin.rpc('people.offboard.finish', rafi)).rejects.toThrow(/Every item/)
  // Nobody ticks anything here: the next look at the checklist counts 0 and takes the item as
  // done.
  openLeads = 0
  expect((await admin.rpc('people.offboard', rafi)).ready).toBe(true)
})

test('a team gets another manager before theirs goes, also one of their own', async () => {
  const { tanvir, rafi, lipi, ayesha } = company.ids
  const admin = company.as('farhana')
  await admin.rpc('people.update', tanvir, { reportsTo: ayesha })
  // Lipi has tanvir only as a further manager and still counts as one of his team, which makes two
  // together with rafi.
  await admin.rpc('people.update', lipi, { reportsTo: ayesha, alsoReportsTo: tanvir })
  const { items } = await admin.rpc('people.offboard.start', tanvir, '2026-12-31', '')
  expect(items).toContainEqual(expect.objectContaining({ key: 'team', done: false, count: 2 }))
  await expect(admin.rpc('people.offboard.pass', tanvir, 'team', tanvir)).rejects.toThrow(
    'Choose somebody who stays.',
  )

  // Rafi is in the team he takes over, so he moves up to tanvir's manager. Lipi keeps her main
  // manager and has only the further one replaced.
  const handedOver = await admin.rpc('people.offboard.pass', tanvir, 'team', rafi)
  expect(handedOver.items).toContainEqual(expect.objectContaining({ key: 'team', done: true }))
  expect(await admin.rpc('people.get', rafi)).toMatchObject({ reportsTo: 'Ayesha Rahman' })
  expect(await admin.rpc('people.get', lipi)).toMatchObject({
    reportsTo: 'Ayesha Rahman',
    alsoReportsTo: 'Rafi Islam',
  })
})

test('a People admin whose own manager leaves is told who can hand over the team', async () => {
  const { tanvir, nila, farhana } = company.ids
  // Farhana now belongs to the team that is handed over. Being an admin isn't enough for that,
  // while the owner can do it for her.
  await company.as('ayesha').rpc('people.update', farhana, { reportsTo: tanvir })
  const handOver = (who: string) => company.as(who).rpc('people.offboard.pass', tanvir, 'team', nila)
  await expect(handOver('farhana')).rejects.toThrow('You report to them yourself.')
  await handOver('ayesha')
  expect(await company.as('ayesha').rpc('people.get', farhana)).toMatchObject({ reportsTo: 'Nila Das' })
})

// An owner can start it for an admin and an admin for a member, but an admin neither for
// themselves nor for an owner. Managing somebody gives no right to it either, as the last row
// shows.
test.each([
  ['ayesha', 'farhana', 'started'],
  ['farhana', 'rafi', 'started'],
  ['farhana', 'farhana', 'forbidden'],
  ['farhana', 'ayesha', 'forbidden'],
  ['tanvir', 'rafi', 'forbidden'],
] as const)('%s starts the leaving of %s: %s', async (who, leaver, expected) => {
  const start = company.as(who).rpc('people.offboard.start', company.ids[leaver], '2026-12-31', '')
  expect(await outcome(start.then(() => 'started'))).toBe(expected)
})

test('who still signs in after their last day is known to owners, and whoever runs the checklist is reminded', async () => {
  const { rafi, lipi, nila } = company.ids
  const [admin, owner] = [company.as('farhana'), company.as('ayesha')]
  // Three cases side by side: rafi's day is moved forward from 20 to 3 Dec, lipi's was over before
  // the start, and nila's checklist is cleared before her day.
  await admin.rpc('people.offboard.start', rafi, '2026-12-20', '')
  await admin.rpc('people.offboard.update', rafi, { lastDay: '2026-12-03', reason: '' })
  await admin.rpc('people.offboard.start', lipi, '2026-11-20', '')
  await admin.rpc('people.offboard.start', nila, '2026-12-03', '')
  await admin.rpc('people.offboard.cancel', nila, 'Resignation withdrawn')
  const told = async () =>
    (await company.as('farhana').rpc('notify.list')).items.flatMap(({ text }) =>
      text.includes('last day') ? text.slice(0, text.indexOf(', and')) : [],
    )
  const gone = async () =>
    (await owner.rpc('people.access')).flatMap(({ name, isGone, signIn }) => (isGone && signIn ? name : []))
  // Lipi counts as gone at once, but the reminder for a day already past waits for the next
  // morning.
  expect([await told(), await gone()]).toEqual([[], ['Lipi Akter']])
  await company.pass({ days: 1 })
  expect(await told()).toEqual(['Lipi Akter’s last day was 20 Nov 2026'])
  await company.pass({ days: 1 })
  expect(await told()).toEqual(['Rafi Islam’s last day is today', 'Lipi Akter’s last day was 20 Nov 2026'])
  // Now it is 23 Dec, past the day first set for rafi. Still only two reminders: his first booking
  // and nila's sent nothing.
  await company.pass({ days: 20 })
  expect([(await told()).length, await gone()]).toEqual([2, ['Lipi Akter', 'Rafi Islam']])
  expect((await runVexo(company, 'farhana', 'Who is leaving?')).reply.text).toContain(
    'checklist isn’t finished',
  )
})

test('who stays after all has no checklist and is active again', async () => {
  const admin = company.as('farhana')
  await admin.rpc('people.offboard.start', company.ids.rafi, '2026-12-31', '')
  // Clearing takes the checklist off the record, so opening it gives the empty one of somebody who
  // isn't leaving.
  await admin.rpc('people.offboard.cancel', company.ids.rafi, 'Resignation withdrawn')
  expect(await admin.rpc('people.offboard', company.ids.rafi)).toEqual({
    name: 'Rafi Islam',
    status: 'Active',
    lastDay: '',
    reason: '',
    items: [],
    ready: false,
  })
})

test('who was approved and does not come is taken off by People, before their first day', async () => {
  const { lipi } = company.ids
  // Written straight to the record, to get somebody who is approved but starts only in 19 days.
  company.inside(call => call.records(People).change(lipi, { startDate: '2026-12-20' }))
  const admin = company.as('farhana')
  await expect(admin.rpc('people.offboard.start', lipi, '2026-12-10', '')).rejects.toThrow(/aren't coming/)
  await admin.rpc('people.remove', lipi, { notReal: true })
  expect(await outcome(company.as('lipi').rpc('people.dir'))).not.toBe('ok')
  // By 31 Dec the planned first day has passed, and the reason on the list still has to be that
  // they never came.
  await company.pass({ days: 30 })
  expect(await admin.rpc('people.removed')).toMatchObject([{ id: lipi, reason: 'Never came' }])
})

test('a duplicate is taken off every list by an owner, once it can not sign in, and can be brought back', async () => {
  const { lipi } = company.ids
  const owner = company.as('ayesha')
  const listed = async () => (await owner.rpc('people.dir')).some(({ id }) => id === lipi)
  // Three refusals in turn: a real person needs a checklist, an admin may not call somebody who
  // has started not real, and even an owner must end the sign-in first.
  await expect(company.as('farhana').rpc('people.remove', lipi)).rejects.toThrow(/leaving checklist/)
  expect(await outcome(company.as('farhana').rpc('people.remove', lipi, { notReal: true }))).toBe('forbidden')
  await expect(owner.rpc('people.remove', lipi, { notReal: true })).rejects.toThrow(/sign-in off first/)

  const { types } = await owner.rpc('time.boot')
  const day = { start: '2026-12-15', end: '2026-12-15', half: 'none', reason: '' } as const
  // Leaves requests open in several modules, so that the empty counts and payouts below show that
  // a deletion takes them out of view.
  await company.as('lipi').rpc('time.leave.request', { ...day, typeId: types[0]?.id ?? '' })
  await company.as('lipi').rpc('people.payout.request', '', WALLET)
  await company.as('lipi').rpc('docs.request.ask', 'employment', {}, '')
  await owner.rpc('legacy:apiTeamOff', lipi)
  await owner.rpc('people.remove', lipi, { notReal: true })
  expect(await listed()).toBe(false)
  expect((await owner.rpc('badges.summary')).pages).toMatchObject({
    'people.joining': 0,
    'time.approvals': 0,
  })
  expect(await owner.rpc('people.payouts')).toEqual([])
  await expect(owner.rpc('people.remove', lipi)).rejects.toThrow(/already/)
  expect(await owner.rpc('people.removed')).toMatchObject([{ id: lipi, reason: 'Test or duplicate record' }])
  // Without `rehire` the record is brought back as it was, not given a new stay.
  await owner.rpc('people.restore', lipi, { reason: 'Taken off by mistake', rehire: false })
  expect(await listed()).toBe(true)
  expect(await owner.rpc('people.get', lipi)).toMatchObject({ status: 'Active' })
})
