/*
 * Plays through the life of a lead by calling methods as one colleague after another, and compares
 * what each of them sees, may do and is told. Every test starts with a freshly opened company in
 * which four people have been given a level in Leads; Farhana gets none here and stands for
 * somebody outside it, while Ayesha acts as the owner. The helpers below add leads, read the open
 * ones and fill in a call. Where a test needs a state that the methods don't offer, it reaches
 * into the records with company.inside. Time is moved on with company.pass.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { BLANK_FIELD } from '../../model/fields/custom-field'
import type { LeadCallLog } from '../../model/leads/call-log'
import type { LeadsBoot } from '../../model/leads/methods'
import type { LeadsLevel } from '../../model/people/access-levels'
import { People } from '../people'
import { openStaffedCompany, outcome, trySkill } from '../testing'
import { LeadHistory, Leads } from './leads'
import { readHanded } from './work/handed'
import { takeIn } from './work/take-in'

let company: ReturnType<typeof openStaffedCompany>

beforeEach(() => {
  // Tuesday 1 December 2026, ten in the morning
  company = openStaffedCompany()
  // Farhana is left out on purpose of the checks on strangers: several tests expect her to be
  // refused or to see nothing.
  const levels: Record<string, LeadsLevel> = {
    tanvir: 'Manager',
    nila: 'Assigner',
    rafi: 'Caller',
    lipi: 'Caller',
  }
  // Writes the levels straight into the records, so the tests don't depend on the methods that
  // grant access. The cast only satisfies the type of ids, as Object.entries gives plain strings.
  company.inside(call => {
    for (const [name, leads] of Object.entries(levels))
      call.records(People).change(company.ids[name as 'rafi'], { leads })
  })
})
afterEach(() => company.close())

/**
 * Gives the id of the new lead, or an empty string when the number belonged to a lead already.
 * Each lead in a test therefore needs a phone number of its own. Whoever adds a lead owns it,
 * unless more names another owner; an empty owner leaves it with nobody.
 */
const add = async (who: string, name: string, phone: string, more = {}) => {
  const added = await company.as(who).rpc('leads.add', { name, phone, channel: 'Referral', ...more })
  return 'id' in added && !('duplicate' in added) ? added.id : ''
}
/**
 * Without since the answer holds all open leads the person sees; with the ver of an earlier answer
 * it holds what changed after it.
 */
const boot = async (who: string, since?: string) =>
  (await company.as(who).rpc('legacy:apiBoot', { lean: true, ...(since && { since }) })) as LeadsBoot
/**
 * Sorted, so that a test compares who sees what and not the order in which leads are due.
 */
const names = async (who: string) => (await boot(who)).leads.map(({ name }) => name).sort()
/**
 * Stands for a call at ten on the first day that nobody answered. A test names only what differs,
 * and one that plays on a later day has to pass its own startedAt.
 */
const call = (more: Partial<LeadCallLog>): LeadCallLog => ({
  ...{ reached: 'no', outcome: 'na', note: '', startedAt: '2026-12-01T10:00:00', profile: {}, noSend: true },
  ...more,
})

// Three leads cover the three cases: one's own, a colleague's, and one without an owner. The
// number is also written as +880 1711-000001 further down, and has to be recognised as
// 01711000001.
test('everybody sees their own leads, and who hands them out also those of nobody', async () => {
  const kamal = await add('rafi', 'Kamal Traders', '01711000001')
  await add('lipi', 'Jamuna Mart', '01711000002')
  await add('tanvir', 'Nobody’s', '01711000003', { owner: '' })
  // The caller sees one lead, the assigner only the one without an owner, and the manager all
  // three.
  expect([await names('rafi'), await names('nila'), (await names('tanvir')).length]).toEqual([
    ['Kamal Traders'],
    ['Nobody’s'],
    3,
  ])
  // The badge counts what somebody has to work on, not what they can see: Tanvir sees three leads
  // and still gets 0, because none is his.
  const toWork = async (who: string) => (await company.as(who).rpc('badges.summary')).pages['leads.today']
  expect([await toWork('rafi'), await toWork('tanvir'), await toWork('farhana')]).toEqual([1, 0, 0])
  const farhana = company.as('farhana')
  expect(await names('farhana')).toEqual([])
  const more = { name: 'X', phone: '01711000009', channel: 'Referral' }
  expect(await outcome(farhana.rpc('leads.add', more) as Promise<unknown>)).toBe('forbidden')

  const lipi = company.as('lipi')
  const tries: Promise<unknown>[] = [
    lipi.rpc('leads.lead.get', kamal),
    lipi.rpc('legacy:apiHistory', kamal),
    lipi.rpc('legacy:apiLogCall', kamal, call({})),
    lipi.rpc('fields.get', 'lead', kamal),
  ]
  // The answer is notfound and not forbidden, which would tell Lipi that the id belongs to a lead.
  for (const tried of tries) expect(await outcome(tried)).toBe('notfound')
  expect(await lipi.rpc('leads.find.list', 'Kamal')).toEqual([])
  // that somebody works them is said, not who
  expect(await lipi.rpc('leads.add', { name: 'K', phone: '+880 1711-000001', channel: 'Referral' })).toEqual({
    duplicate: true,
  })
})

// Either a phone number or an email address is enough. The first lead has only an email and is
// stored with an empty phone; the second has neither and is refused.
test('somebody who only left an email is a lead as well, and one that nobody can reach is none', async () => {
  const id = await add('rafi', 'Kamal Traders', '', { email: 'kamal@traders.example' })
  expect(await company.as('rafi').rpc('leads.lead.get', id)).toMatchObject({
    phone: '',
    owner: company.ids.rafi,
  })
  const unreachable = { name: 'Nobody', phone: '', channel: 'Referral' }
  expect(await outcome(company.as('rafi').rpc('leads.add', unreachable) as Promise<unknown>)).toBe('error')
})

test('calls without an answer come back within calling hours until the tries are used, and can be taken back', async () => {
  const rafi = company.as('rafi')
  const id = await add('rafi', 'Kamal Traders', '01711000001')
  const first = await rafi.rpc('legacy:apiLogCall', id, call({}))
  // The call at ten wasn't answered, so the next try is set three hours later, at one. It is call
  // 2 because the first one counts.
  expect(first.written).toEqual([{ k: 'Next try', v: 'Tue 1 Dec, 1:00 pm (call 2 of 5)' }])
  expect(await rafi.rpc('leads.lead.get', id)).toMatchObject({ callsMade: 1, doBy: '2026-12-01T13:00:00' })
  expect((await boot('rafi')).doneToday).toBe(1)

  // Together with the 16 minutes at the end this pins down how long a call can be taken back:
  // after 14 minutes it still works, after 16 it is stale.
  await company.pass({ minutes: 14 })
  await rafi.rpc('legacy:apiUndo', first.undo)
  // Undoing restores everything the call had touched: the count, the time by which to call, the
  // history and the day's total.
  expect(await rafi.rpc('leads.lead.get', id)).toMatchObject({ callsMade: 0, doBy: '2026-12-01T10:05:00' })
  expect(await rafi.rpc('legacy:apiHistory', id)).toMatchObject([{ what: 'Added' }])
  expect((await boot('rafi')).doneToday).toBe(0)

  // The undone call no longer counts, so these four and the one after them make five. The fifth
  // closes the lead, and a sixth is refused because there is no open lead left to call.
  for (let made = 0; made < 4; made++) await rafi.rpc('legacy:apiLogCall', id, call({}))
  const last = await rafi.rpc('legacy:apiLogCall', id, call({}))
  expect(last.written).toEqual([{ k: 'Closed', v: 'No contact after 5 tries' }])
  expect(await rafi.rpc('leads.closed.list', { group: 'lost' })).toMatchObject({
    counts: { lost: 1, other: 0 },
  })
  expect(await outcome(rafi.rpc('legacy:apiLogCall', id, call({})))).toBe('stale')
  await company.pass({ minutes: 16 })
  expect(await outcome(rafi.rpc('legacy:apiUndo', last.undo))).toBe('stale')
})

test('from interest to a customer who leaves again; a colleague’s meeting keeps its time free', async () => {
  const [rafi, owner] = [company.as('rafi'), company.as('ayesha')]
  const product = { name: 'Pro', price: 1500, billing: 'monthly', commission: 10 } as const
  const prices = await owner.rpc('leads.settings.get')
  await owner.rpc('leads.settings.save', { ...prices, products: [product] })
  // This save still carries the prices as they were read before the first one. It has to fail, or
  // a page left open would wipe out the product that was just saved.
  expect(await outcome(owner.rpc('leads.settings.save', { ...prices, products: [] }))).toBe('stale')

  const id = await add('rafi', 'Kamal Traders', '01711000001')
  const other = await add('lipi', 'Jamuna Mart', '01711000002')
  await rafi.rpc('legacy:apiLogCall', id, call({ reached: 'yes', outcome: 'int', next: 'booked' }))
  await rafi.rpc('legacy:apiFunnel', id, 'demo', { at: '2026-12-02T11:00' })
  // Lipi is told the time and the name although the lead is Rafi's, since she has to plan around
  // his meeting.
  expect((await boot('lipi')).demos).toMatchObject([
    { name: 'Kamal Traders', at: '2026-12-02T11:00:00', biz: '' },
  ])
  // whoever doesn't sell learns nothing of whom the others meet
  expect((await boot('farhana')).demos).toEqual([])
  // The meeting at 11:00 keeps 45 minutes: 11:44 still falls within them, and 11:45 is free again.
  // The two attempts together fix the exact edge.
  await expect(
    company.as('lipi').rpc('legacy:apiFunnel', other, 'demo', { at: '2026-12-02T11:44' }),
  ).rejects.toThrow('Rafi Islam has a meeting at 11:00 am')
  await company.as('lipi').rpc('legacy:apiFunnel', other, 'demo', { at: '2026-12-02T11:45' })
  expect((await boot('lipi')).hasClosed).toBe(false)
  await company.as('lipi').rpc('legacy:apiFunnel', other, 'close', { reason: 'Duplicate' })
  // none is open, and yet they had some
  expect(await boot('lipi')).toMatchObject({ leads: [], hasClosed: true })
  // Reopening brings back the meeting as well: the lead is due at 11:45, when it was booked, and
  // not at the moment it was opened again.
  await company.as('lipi').rpc('leads.reopen', other, 'Closed by mistake')
  expect((await company.as('lipi').rpc('leads.lead.get', other)).doBy).toBe('2026-12-02T11:45:00')

  // Moves on to 3 December, so that the meeting of the 2nd is over before it is marked as
  // attended.
  await company.pass({ days: 2 })
  await rafi.rpc('legacy:apiDemoStatus', id, 'Attended')
  await rafi.rpc('legacy:apiFunnel', id, 'paid', { plan: 'Pro', at: '2026-12-03T10:00' })
  // The price goes up after the sale. Commission has to stay at 10 percent of the 1500 that was
  // agreed, which is 150; worked out from the new price it would be 900.
  await owner.rpc('leads.settings.save', {
    ...(await owner.rpc('leads.settings.get')),
    products: [{ ...product, price: 9000 }],
  })
  // Leaves only the messages about the team. Rafi isn't told of his own win, and Farhana, who
  // doesn't sell, isn't told at all.
  const wins = async (who: string) =>
    (await company.as(who).rpc('notify.list')).items.filter(({ kind }) => kind === 'team')
  expect(await wins('lipi')).toMatchObject([{ text: 'Rafi Islam won a deal.', link: 'leads.team' }])
  expect([await wins('rafi'), await wins('farhana')]).toEqual([[], []])
  const months = { from: '2026-12', to: '2026-12' }
  const earned = async () => (await rafi.rpc('leads.commission', months)).people.map(({ total }) => total)
  expect(await earned()).toEqual([150])
  // whoever sells may know for how much they did
  expect((await trySkill(company, 'rafi', 'leads_revenue'))?.text).toMatch(
    /You won \*\*1 customer\*\* this month, for \*\*৳[\d,]+\*\* before VAT/,
  )
  expect((await company.as('lipi').rpc('leads.commission', months)).people).toEqual([])
  // Cancelled on the day it was paid, the sale earns nothing, but Rafi stays in the list with 0.
  // Undoing the cancellation brings the 150 back.
  const { undo } = await rafi.rpc('leads.cancel', id, { reason: 'Too expensive', on: '2026-12-03' })
  expect(await earned()).toEqual([0])
  await rafi.rpc('legacy:apiUndo', undo)
  expect(await earned()).toEqual([150])
  // A seller may take back a cancellation of their own, so the first round goes through. In the
  // second Tanvir cancelled, and Rafi may not overrule him.
  for (const [who, taken] of [
    ['rafi', null],
    ['tanvir', 'forbidden'],
  ] as const) {
    await company.as(who).rpc('leads.cancel', id, { reason: 'Too expensive', on: '2026-12-03' })
    expect(await outcome(rafi.rpc('leads.reopen', id, 'They stay'))).toBe(taken)
  }
  // The same method takes back one step at a time. The first call lifts the cancellation, so the
  // commission is back; the second undoes the win itself, and Rafi drops out of the list
  // altogether. Between the two, Rafi is refused, because a win isn't the seller's to undo.
  await company.as('tanvir').rpc('leads.reopen', id, 'They stay')
  expect(await earned()).toEqual([150])
  expect(await outcome(rafi.rpc('leads.reopen', id, 'Paid by mistake'))).toBe('forbidden')
  await company.as('tanvir').rpc('leads.reopen', id, 'Paid by mistake')
  expect(await earned()).toEqual([])
  const ended = (await rafi.rpc('notify.list')).items.flatMap(({ text }) =>
    /taken back$/.test(text) ? text : [],
  )
  // The newest message comes first. Only Tanvir's cancellation is among them, since Rafi needn't
  // be told what he did himself.
  expect(ended).toEqual([
    expect.stringMatching(/^The win was undone: .*\. Commission on it may be taken back$/),
    expect.stringMatching(/^Marked as cancelled: /),
  ])
  const figures = await company
    .as('tanvir')
    .rpc('leads.figures.get', { from: '2026-12-01', to: '2026-12-03' })
  // One call was logged, and yet two leads count as reached: Jamuna Mart had a meeting booked
  // without a call. Only one meeting was held, and paid is back to 0 after the win was undone.
  expect(figures).toMatchObject({
    total: 1,
    answered: 1,
    funnel: { in: 2, reached: 2, booked: 2, held: 1, paid: 0 },
  })
})

test('who gets leads hears of it, and keeps Leads until others have them', async () => {
  const [nila, owner] = [company.as('nila'), company.as('ayesha')]
  const id = await add('tanvir', 'Kamal Traders', '01711000001', { owner: '' })
  // A caller can't take a lead without an owner, not even for themselves.
  expect(await outcome(company.as('rafi').rpc('legacy:apiAssign', { [id]: company.ids.rafi }, ''))).toBe(
    'forbidden',
  )
  // The id "gone" belongs to no lead. It is passed over without failing the rest, and only the one
  // that was really handed over is counted.
  expect(
    await nila.rpc('legacy:apiAssign', { [id]: company.ids.rafi, gone: company.ids.rafi }, 'Call today'),
  ).toEqual({
    per: { [company.ids.rafi]: 1 },
  })
  expect(await company.as('rafi').rpc('legacy:apiHistory', id)).toMatchObject([
    { what: 'Added' },
    { what: 'Assigned', detail: 'To Rafi Islam · Call today', who: 'Nila Das' },
  ])
  // Once the lead has an owner, the assigner who gave it away doesn't see it any more.
  expect(await names('nila')).toEqual([])
  const other = await add('rafi', 'Jamuna Mart', '01711000002')
  await company.as('tanvir').rpc('legacy:apiAssign', { [other]: company.ids.lipi }, '')
  expect((await company.as('rafi').rpc('notify.list')).items[0]?.text).toBe(
    'No longer yours: Jamuna Mart. Now with Lipi Akter',
  )
  const [lost, erased] = [
    await add('rafi', 'Padma Silk', '01711000003'),
    await add('rafi', 'Meem', '01711000004'),
  ]
  await company.as('tanvir').rpc('legacy:apiFunnel', lost, 'close', { reason: 'Price too high' })
  await company.as('tanvir').rpc('leads.erase', erased, 'They asked')
  // The two newest messages, latest first. The one about the erased lead says only that it is
  // gone, while the closed one is still named.
  const told = (await company.as('rafi').rpc('notify.list')).items.slice(0, 2).map(({ text }) => text)
  expect(told).toEqual([expect.stringContaining('is gone'), 'Closed: Padma Silk. Price too high'])
  // Nila can't see this lead now, so nothing is handed over and nothing fails. The owner's attempt
  // further down does reach the lead, and is refused because Farhana doesn't work with leads.
  await expect(nila.rpc('legacy:apiAssign', { [id]: company.ids.farhana }, '')).resolves.toEqual({ per: {} })
  // Of Rafi's four leads one went to Lipi, one was closed and one erased. The one that is left is
  // enough to keep his access from being switched off.
  await expect(owner.rpc('people.access.leads', company.ids.rafi, 'Off')).rejects.toThrow('1 open lead')
  await expect(owner.rpc('legacy:apiAssign', { [id]: company.ids.farhana }, '')).rejects.toThrow(
    'doesn’t work with leads',
  )
})

test('a lead’s history names people as they are called today, also where an earlier build wrote names', async () => {
  const manager = company.as('tanvir')
  const { rafi, lipi } = company.ids
  const id = await add('tanvir', 'Kamal Traders', '01711000001', { owner: '' })
  // Hands the lead to Rafi, then to Lipi, then to nobody, so that each form of the sentence occurs
  // once.
  for (const owner of [rafi, lipi, '']) await manager.rpc('legacy:apiAssign', { [id]: owner }, 'Call today')
  // Drops the first entry, which tells that the lead was added and names nobody it was handed to.
  const told = async () =>
    (await company.as('ayesha').rpc('legacy:apiHistory', id)).map(({ detail }) => detail).slice(1)
  const now = await told()
  expect(now).toEqual([
    'To Rafi Islam · Call today',
    'To Lipi Akter (was Rafi Islam) · Call today',
    'Lipi Akter',
  ])

  // Puts the entries back into the older form, with the names written out in the text and no
  // handed value, and then queues the job that reads them. The slice matches the one in told, so
  // that each sentence lands on its own entry.
  company.inside(call => {
    const entries = call.records(LeadHistory).find({ lead: id }, { by: 'at' }).slice(1)
    for (const [place, entry] of entries.entries())
      call.records(LeadHistory).change(entry.id, { detail: now[place] ?? '', handed: undefined })
    call.later(readHanded, {}, { key: 'all' })
  })
  await company.pass({ seconds: 1 })
  // The sentences read the same as before, but that alone would hold if the text had merely been
  // kept. Renaming Rafi afterwards proves that the names are looked up anew.
  expect(await told()).toEqual(now)
  company.inside(call => call.records(People).change(rafi, { name: 'Former colleague' }))
  expect((await told()).join()).not.toContain('Rafi')
})

test('an open page hears only what changed, and loses what is no longer its own', async () => {
  const one = await add('rafi', 'One', '01711000001')
  const two = await add('rafi', 'Two', '01711000002')
  // Taken before the note and the handover, so both have to show up in the answer that asks from
  // here on.
  const { ver } = await boot('rafi')
  expect(await boot('rafi', ver)).toEqual({ same: true })
  await company.as('rafi').rpc('legacy:apiAddNote', one, 'Likes to be called early')
  await company.as('tanvir').rpc('legacy:apiAssign', { [two]: company.ids.lipi }, '')
  // One comes again because of its note. Two now belongs to Lipi, so only its id is sent, which
  // tells the page what to drop. isWhole is false, so leads that aren't mentioned stay as they
  // are.
  expect(await boot('rafi', ver)).toMatchObject({ isWhole: false, leads: [{ name: 'One' }], gone: [two] })
})

test('an erased lead leaves its counts, and nothing that tells who it was', async () => {
  // From here on, personal words are spread over every place the test knows: the name, the first
  // note, the note of a call, the contact, and the message to the new owner.
  const id = await add('rafi', 'Kamal Uddin', '01711000001', { note: 'Sells rods' })
  const [rafi, tanvir] = [company.as('rafi'), company.as('tanvir')]
  await rafi.rpc('legacy:apiLogCall', id, call({ note: 'His wife Rina decides' }))
  const contact = { name: 'Kamal', phone: '01711000009', email: '', business: '', page: '', website: '' }
  await rafi.rpc('leads.contact.save', id, contact)
  expect(await outcome(rafi.rpc('leads.erase', id, 'He asked for it'))).toBe('forbidden')
  await tanvir.rpc('legacy:apiAssign', { [id]: company.ids.lipi }, 'Ask for Rina')
  await tanvir.rpc('leads.erase', id, 'He asked for it')
  await company.pass({ minutes: 1 })
  // Put into one string, so that a leftover is found in whichever part of the answers it sits,
  // Lipi's messages included. The 0171 in the pattern covers both phone numbers.
  const left = JSON.stringify([
    await tanvir.rpc('leads.lead.get', id),
    await tanvir.rpc('legacy:apiHistory', id),
    await tanvir.rpc('leads.find.list', 'Kamal'),
    await company.as('lipi').rpc('notify.list'),
  ])
  expect(left).not.toMatch(/Kamal|Rina|rods|0171/)
  // The call still counts on the day it was made, even though nobody can tell any longer whom it
  // was to.
  expect((await tanvir.rpc('leads.figures.get', { from: '2026-12-01', to: '2026-12-01' })).total).toBe(1)
  expect(await outcome(tanvir.rpc('leads.reopen', id, 'Call again'))).toBe('error')
})

test('figures tell of the days and the people that are asked for', async () => {
  const [rafi, tanvir] = [company.as('rafi'), company.as('tanvir')]
  const owner = company.as('ayesha')
  const prices = await owner.rpc('leads.settings.get')
  const yearly = { name: 'Pro yearly', price: 18_000, billing: 'yearly', commission: 10 } as const
  const setUp = { name: 'Set-up', price: 5000, billing: 'once', commission: null } as const
  await owner.rpc('leads.settings.save', { ...prices, products: [yearly, setUp] })
  const one = await add('rafi', 'One', '01711000001')
  const two = await add('rafi', 'Two', '01711000002')
  await add('lipi', 'Three', '01711000003')
  await add('tanvir', 'Nobody’s', '01711000004', { owner: '' })
  await rafi.rpc('legacy:apiLogCall', one, call({ reached: 'yes', outcome: 'int', next: 'booked' }))
  await company.pass({ days: 1 })
  // Needs its own startedAt, as the default would put this call on the day before.
  await rafi.rpc('legacy:apiLogCall', two, call({ startedAt: '2026-12-02T10:00:00' }))
  await rafi.rpc('legacy:apiFunnel', one, 'paid', { plan: 'Pro yearly', at: '2026-12-02T10:00' })
  await rafi.rpc('legacy:apiFunnel', two, 'paid', { plan: 'Set-up', at: '2026-12-02T10:00' })

  const first = { from: '2026-12-01', to: '2026-12-01' }
  const second = { from: '2026-12-02', to: '2026-12-02' }
  const team = await tanvir.rpc('leads.figures.get', { ...second, before: first })
  // The yearly price of 18,000 counts as 1500 a month, and the 5000 for the set-up stands apart as
  // paid once. No lead came in on the second day, so the funnel starts at 0 although two customers
  // were won.
  expect(team).toMatchObject({
    ...{ total: 1, totalBefore: 1, answered: 0, customers: { won: 2, paying: 2 } },
    ...{ funnel: { in: 0 }, revenue: { monthly: 1500, once: 5000, isRecurring: true } },
  })
  const figures = await tanvir.rpc('leads.figures.get', { ...first, to: second.to })
  // Days without new leads are listed too. The answered call belongs to the first day and the
  // unanswered one to the second.
  expect(figures.days).toEqual([
    { day: first.to, cameIn: 4, reached: 1, missed: 0 },
    { day: second.to, cameIn: 0, reached: 0, missed: 1 },
  ])
  // An empty id finds the row for leads without an owner, which is there with an empty name.
  const of = (id: string) => figures.people.find(person => person.id === id)
  expect(of(company.ids.rafi)).toMatchObject({ calls: 2, cameIn: 2, selfFound: 2, converted: 2, open: 0 })
  expect([of(company.ids.lipi), of('')]).toMatchObject([
    { open: 1, late: 1 },
    { open: 1, late: 1, name: '' },
  ])

  // a seller gets their own, whomever they ask for
  const own = await rafi.rpc('leads.figures.get', { ...second, person: company.ids.lipi })
  // Rafi asks for Lipi and gets himself. The money the company took in is left out entirely, not
  // shown as 0.
  expect(own).toMatchObject({ total: 1, worked: 1, people: [{ id: company.ids.rafi }], latest: [{}, {}] })
  expect(own.revenue).toBeUndefined()
  // The third line of the answer is the one about calls; it speaks to a seller as "you" and to a
  // manager about everybody.
  const told = async (who: string) => (await trySkill(company, who, 'leads_figures'))?.text?.split('\n')[2]
  expect([await told('rafi'), await told('tanvir')]).toEqual([
    'You made **2 calls** this month, 1 of them answered.',
    '**2 calls** were made this month, 1 of them answered.',
  ])
  expect(await outcome(company.as('farhana').rpc('leads.figures.get', first))).toBe('forbidden')
  const earned = async (time: { from: string; to: string }) =>
    (await rafi.rpc('leads.commission', time)).people
  // Commission falls on the day of the payment, so the first day has none. The second has 10
  // percent of 18,000, which is 1800: the set-up has no commission and adds nothing.
  expect([await earned(first), (await earned(second))[0]?.total]).toEqual([[], 1800])
})

test('what is due today by midnight isn’t late before the day is over', async () => {
  const id = await add('rafi', 'One', '01711000001')
  const days = { from: '2026-12-01', to: '2026-12-01' }
  const late = async () => (await company.as('rafi').rpc('leads.figures.get', days)).people[0]?.late
  // Midnight at the start of the first day, which lies ten hours back when the test begins. A
  // plain comparison with the clock would call it late at once.
  company.inside(inside => inside.records(Leads).change(id, { doBy: '2026-12-01T00:00:00' }))
  expect(await late()).toBe(0)
  await company.pass({ days: 1 })
  expect(await late()).toBe(1)
})

test('open leads with a note come by their newest one, until it is deleted', async () => {
  const rafi = company.as('rafi')
  const one = await add('rafi', 'One', '01711000001', { note: 'Sells rods' })
  const two = await add('rafi', 'Two', '01711000002')
  await add('rafi', 'Three', '01711000003')
  const notes = async () =>
    (await rafi.rpc('leads.notes.list', {})).items.map(({ lead, text, source, count }) => [
      lead,
      text,
      source,
      count,
    ])
  const { undo } = await rafi.rpc('legacy:apiLogCall', two, call({ note: 'Call after six' }))
  await company.pass({ minutes: 5 })
  const written = await rafi.rpc('legacy:apiAddNote', one, 'Has two shops')
  // The newest note decides the order and is the one shown. The count of 2 for the first lead
  // includes what was written when it was added.
  expect(await notes()).toEqual([
    [one, 'Has two shops', 'Note', 2],
    [two, 'Call after six', 'Call 1 note', 1],
  ])
  // With the newer note deleted, the first lead falls back to its older one. Undoing the call
  // takes its note along, so the second lead leaves the list.
  await rafi.rpc('leads.note.delete', one, written.id ?? '')
  await rafi.rpc('legacy:apiUndo', undo)
  expect(await notes()).toEqual([[one, 'Sells rods', 'Note on the sheet', 1]])
})

test('nobody puts words into a colleague’s mouth unseen: the history keeps who changed a note, and what it said', async () => {
  const lead = await add('rafi', 'One', '01711000001')
  const { id = '' } = await company.as('rafi').rpc('legacy:apiAddNote', lead, 'Wants to pay on Sunday')
  await company.as('rafi').rpc('leads.note.edit', lead, id, 'Pays on Sunday')
  await company.as('tanvir').rpc('leads.note.edit', lead, id, 'Was promised a discount')
  await company.as('tanvir').rpc('leads.note.delete', lead, id)
  const history = await company.as('rafi').rpc('legacy:apiHistory', lead)
  // The history holds what the note said just before Tanvir changed it, which is Rafi's second
  // wording and not his first. When the note is removed, the entry says who did it and leaves the
  // detail empty.
  expect(history.slice(-2)).toMatchObject([
    { who: 'Tanvir Ahmed', what: 'Somebody else’s note changed', detail: 'It said: Pays on Sunday' },
    { who: 'Tanvir Ahmed', what: 'Somebody else’s note removed', detail: '' },
  ])
})

test('lists show the company’s own fields of those leads alone that somebody sees', async () => {
  const { defs } = await company
    .as('ayesha')
    .rpc('fields.save', 'lead', [{ ...BLANK_FIELD, label: 'Area', listed: true }])
  const ids = []
  for (const [who, phone] of [
    ['rafi', '01711000001'],
    ['lipi', '01711000002'],
  ] as const) {
    const id = await add(who, who, phone)
    await company.as(who).rpc('fields.set', 'lead', id, { [defs[0]?.id ?? '']: 'Uttara' })
    ids.push(id)
  }
  const listed = async (who: string) =>
    Object.keys((await company.as(who).rpc('fields.listed', 'lead')).values).sort()
  expect(await listed('rafi')).toEqual([ids[0]])
  expect(await listed('tanvir')).toEqual(ids.toSorted())
  // Both leads have an owner, so the assigner sees neither of them, and gets no values either.
  expect([await listed('nila'), await listed('farhana')]).toEqual([[], []])

  // closed ones may be a hundred thousand: each comes with its own
  const lost = ids[1] as string
  await company.as('lipi').rpc('legacy:apiFunnel', lost, 'close', { reason: 'Too expensive' })
  const closed = async (who: string) =>
    (await company.as(who).rpc('leads.closed.list', {})).items.map(({ id, fields }) => [id, fields])
  // Closing the lead takes its values out of this answer; they come with the list of closed leads
  // instead, where Rafi still can't see Lipi's.
  expect(await listed('tanvir')).toEqual([ids[0]])
  expect(await closed('tanvir')).toEqual([[lost, { [defs[0]?.id ?? '']: 'Uttara' }]])
  expect(await closed('rafi')).toEqual([])
})

test('whoever Leads is switched off for reads no prices and shares either', async () => {
  // Turns a successful answer into one word, so that being allowed and being refused can be
  // compared alike.
  const read = () =>
    outcome(
      company
        .as('lipi')
        .rpc('leads.settings.get')
        .then(() => 'read'),
    )
  expect(await read()).toBe('read')
  await company
    .as('ayesha')
    .rpc('people.access.rules', company.ids.lipi, { areas: { leads: 'off' }, deny: [] })
  expect(await read()).toBe('forbidden')
})

test('closed leads are counted as they are searched for', async () => {
  const rafi = company.as('rafi')
  for (const [name, phone, reason] of [
    ['Kamal Traders', '01711000001', 'Too expensive'],
    ['Kamal Mart', '01711000002', 'Unqualified – Too small'],
    ['Jamuna Mart', '01711000003', 'Too expensive'],
  ] as const)
    await rafi.rpc('legacy:apiFunnel', await add('rafi', name, phone), 'close', { reason })
  const asked = async (typed: string) => {
    const { total, counts } = await rafi.rpc('leads.closed.list', { typed })
    return [total, counts.lost, counts.unqualified]
  }
  // Only the counts follow what was typed: "Kamal" fits one lost lead and one unqualified one,
  // "Padma" none. The total stays at 3, so it tells how many there are without a search.
  expect([await asked(''), await asked('Kamal'), await asked('Padma')]).toEqual([
    [3, 2, 1],
    [3, 1, 1],
    [3, 0, 0],
  ])
})

test('leads also come in while nobody is there', () => {
  const enquiry = {
    name: 'Kamal',
    phone: '01711000001',
    email: '',
    cameIn: '2026-12-01T09:00:00',
    cameFrom: 'Form',
  }
  // Calls takeIn with nobody signed in, as happens when leads arrive from outside.
  expect(company.inside(inside => takeIn(inside, enquiry))).toMatchObject({ isNew: true })
})

test('the assistant adds a lead once it knows how they were found, and nobody twice', async () => {
  const lead = { name: 'Nordic Knit', phone: '01711223344' }
  const asked = (values = {}) => trySkill(company, 'rafi', 'lead_add', { ...lead, ...values })
  // The missing channel is asked for by name and not guessed. Only yes() carries out what was
  // proposed, and asking again afterwards finds the lead by its number and answers with text.
  await expect(asked()).rejects.toMatchObject({ slot: 'channel' })
  await (await asked({ channel: 'referral' }))?.yes()
  expect(await names('rafi')).toEqual(['Nordic Knit'])
  expect((await asked({ channel: 'referral' }))?.text).toMatch(/Nordic Knit.*in Leads already/)
})

test('whom somebody promised to call again waits on their My work until they did', async () => {
  const kamal = await add('rafi', 'Kamal Traders', '01711000001')
  await add('rafi', 'Jamuna Mart', '01711000002')
  const rafi = company.as('rafi')
  const waiting = async (who = 'rafi') => (await company.as(who).rpc('projects.mywork')).items
  // Two new leads are there to be called, and still this list is empty: it takes only those for
  // whom a time was promised.
  expect(await waiting()).toEqual([])
  await rafi.rpc('legacy:apiCallLater', kamal, '2026-12-03T15:00:00')
  expect(await waiting()).toMatchObject([
    {
      source: 'leads',
      title: 'Follow up with Kamal Traders',
      page: 'leads.lead',
      params: { id: kamal },
      ...{ due: '2026-12-03', when: '2026-12-03T15:00:00+06:00' },
    },
  ])
  expect(await waiting('tanvir')).toEqual([])
  // the assistant tells of the others as well, and of each once
  const toDo = await trySkill(company, 'rafi', 'my_work')
  // The assistant counts both leads, the fresh one among those to call and the promised one by
  // itself. Were Kamal Traders in both groups, the number would be 3.
  expect(toDo?.text).toMatch(
    /^You have 2 things to do.*\n.*Leads to call.*\n.*Jamuna Mart.*\n.*Kamal Traders/,
  )
  expect((await trySkill(company, 'tanvir', 'my_work'))?.text).toMatch(/^You have nothing to do/)

  // closed by mistake and opened again, it is to be done now, not late by a month
  await rafi.rpc('legacy:apiLogCall', kamal, call({ reached: 'yes', outcome: 'unq', lost: 'Too small' }))
  expect(await waiting()).toEqual([])
  await company.pass({ days: 30 })
  await rafi.rpc('leads.reopen', kamal, 'Closed by mistake')
  // Thirty days after 1 December is the 31st, so the lead is due today and not on the 3rd, as was
  // promised before it was closed.
  expect(await waiting()).toMatchObject([{ due: '2026-12-31' }])
  // Trying is enough to keep the promise: nobody answered, and the lead leaves the list all the
  // same.
  await rafi.rpc('legacy:apiLogCall', kamal, call({}))
  expect(await waiting()).toEqual([])
})
