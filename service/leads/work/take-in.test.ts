/*
 * Checks what becomes of a lead when the same person asks again, and who hears of it, by making
 * the app's own calls against a test company. Each test starts with a new company and one open
 * lead that belongs to rafi, shared through `company` and `lead`. Tests typically bring that lead
 * into some state (lost, paid, its seller gone or on leave), let the person ask again, and then
 * read the lead, notices, mails or figures. Mails about new leads leave with a delay, so the clock
 * has to be moved on before they can be checked.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { LeadCallLog } from '../../../model/leads/call-log'
import { mailsLeft } from '../../kernel/mail'
import { People } from '../../people'
import { openStaffedCompany, outcome } from '../../testing'
import { Leads } from '../leads'
import { Sales } from '../prices/sales'
import { takeIn } from './take-in'

let company: ReturnType<typeof openStaffedCompany>
let lead: string

beforeEach(async () => {
  // Tuesday 1 December 2026, ten in the morning
  company = openStaffedCompany()
  // The roles come first: rafi must be allowed to work leads before he can add one, and tanvir is
  // the manager whom alerts reach.
  company.inside(call => {
    call.records(People).change(company.ids.rafi, { leads: 'Caller' })
    call.records(People).change(company.ids.tanvir, { leads: 'Manager' })
  })
  const added = await company
    .as('rafi')
    .rpc('leads.add', { name: 'Kamal Traders', phone: '01711000001', channel: 'Referral' })
  // Adding can also answer with a duplicate that carries no id, hence the fallback, which the
  // types ask for.
  lead = 'id' in added ? (added.id ?? '') : ''
})
afterEach(() => company.close())

/**
 * startedAt has to lie within the day before the test clock, otherwise logging replaces it with
 * the current time.
 */
const unanswered = (startedAt: string): LeadCallLog => ({
  ...{ reached: 'no', outcome: 'na', note: '', startedAt, profile: {}, noSend: true },
})

async function asksAgain() {
  await company.pass({ days: 7 })
  // The same number as that of the lead, written with the country code, so it must be recognised
  // in either form. The shorter name shows whether a lead was kept or made anew.
  const enquiry = { name: 'Kamal', phone: '+8801711000001', email: '', cameFrom: 'Facebook' }
  company.inside(call => takeIn(call, { ...enquiry, cameIn: '2026-12-08T10:00:00' }))
}

test('who asks again is called as often as anybody new, however often they were called before', async () => {
  const rafi = company.as('rafi')
  // Five is the number of tries allowed, so the fifth unanswered call closes the lead.
  for (let made = 0; made < 5; made++)
    await rafi.rpc('legacy:apiLogCall', lead, unanswered('2026-12-01T10:00:00'))
  expect((await rafi.rpc('leads.lead.get', lead)).lost).toBe('No contact after 5 tries')
  await asksAgain()
  const first = await rafi.rpc('legacy:apiLogCall', lead, unanswered('2026-12-08T10:00:00'))
  // The number of the call goes on from five to 6, while the tries count from the new enquiry: one
  // was made, so the next is 2 of 5.
  expect(first).toMatchObject({
    ...{ k: 6, written: [{ k: 'Next try', v: 'Tue 8 Dec, 1:00 pm (call 2 of 5)' }] },
  })
  // what is known of the day on which they first came in stays as it was
  const { funnel } = await rafi.rpc('leads.figures.get', { from: '2026-12-01', to: '2026-12-01' })
  // Asking again on 8 December neither moves the lead out of the figures for 1 December nor adds a
  // second one.
  expect(funnel.in).toBe(1)
})

test('whoever is reopened after their seller stopped selling waits for a new one', async () => {
  // Closed while rafi still sells, so the lead keeps him as its owner until reopening looks at
  // whether he still does.
  await company.as('rafi').rpc('legacy:apiFunnel', lead, 'close', { reason: 'Price too high' })
  await company.as('ayesha').rpc('people.access.leads', company.ids.rafi, 'Off')
  await company.as('tanvir').rpc('leads.reopen', lead, 'They called')
  expect(await company.as('tanvir').rpc('leads.lead.get', lead)).toMatchObject({ closed: false, owner: '' })
})

test('who asks again after their seller stopped selling waits for a new one, and managers hear of it', async () => {
  await company.as('rafi').rpc('legacy:apiFunnel', lead, 'close', { reason: 'Price too high' })
  await company.as('ayesha').rpc('people.access.leads', company.ids.rafi, 'Off')
  await asksAgain()
  expect(await company.as('tanvir').rpc('leads.lead.get', lead)).toMatchObject({ closed: false, owner: '' })
  // Longer than the minute for which new leads are gathered, so the mail has left by now.
  await company.pass({ minutes: 2 })
  expect(company.lastMail('tanvir@meghna.test')).toContain('1 lead waits for an owner')
})

// The lead is still open here, unlike in the test above. In the first case the new enquiry takes
// it from the seller who is leaving; in the second nobody asks, and 30 days go by.
test.each([
  ['who ask again', asksAgain],
  ['once their details are erased', () => company.pass({ days: 30 })],
])('leads of somebody who deletes their account wait for a new seller: %s', async (_when, goOn) => {
  await company.as('rafi').rpc('account.delete.request', { confirm: 'DELETE', reason: '' })
  await company.pass({ minutes: 1 })
  const { items } = await company.as('tanvir').rpc('notify.list')
  expect(items[0]?.text).toContain('Hand over their leads (1)')
  await goOn()
  expect(await company.as('tanvir').rpc('leads.lead.get', lead)).toMatchObject({ closed: false, owner: '' })
  await company.pass({ minutes: 2 })
  expect(company.lastMail('tanvir@meghna.test')).toContain('1 lead waits for an owner')
})

test('however many ask in a day, managers hear of it, and the company goes on inviting people', async () => {
  await company.as('tanvir').rpc('legacy:apiSetupSave', 'alerts', {
    newLeadTo: 'sales@mailbox.test, tanvir@meghna.test',
    callsPerDay: 25,
  })
  // How many mails the company may still send, read before the first alert so that the end can be
  // compared with it.
  const most = company.inside(mailsLeft)
  const told = (who: string) => company.mailsTo(who).length
  // Tanvir may have had mails before, so only the difference counts.
  const before = told('tanvir@meghna.test')
  // Three more than that number, to go past the limit.
  for (let place = 0; place < most + 3; place++) {
    // Starting from 10,000 keeps the numbers equally long: the first is 01712010000. Each is
    // different, so each enquiry becomes a lead of its own.
    const phone = `017120${10_000 + place}`
    company.inside(call =>
      takeIn(call, { name: 'Lipi', phone, email: '', cameFrom: 'Website', cameIn: '2026-12-01T10:00:00' }),
    )
    // Lets the waiting mail leave before the next enquiry; closer together, several would share
    // one mail and the limit would not be reached.
    await company.pass({ minutes: 2 })
  }
  // The outside address stops at the limit, while the manager, a member of the company, gets the
  // three beyond it too.
  expect([told('sales@mailbox.test'), told('tanvir@meghna.test') - before]).toEqual([most, most + 3])
  // Alerts leave the number for other mails, such as invitations, untouched.
  expect(company.inside(mailsLeft)).toBe(most)
})

test('a customer whose seller left is heard as well', async () => {
  await company.as('rafi').rpc('legacy:apiFunnel', lead, 'paid', {})
  await company.as('ayesha').rpc('people.access.leads', company.ids.rafi, 'Off')
  await asksAgain()
  const { items } = await company.as('tanvir').rpc('notify.list')
  // With no owner left, managers are the only ones told, and no leave is mentioned.
  expect(items.map(({ text }) => text)).toContain('Kamal Traders asked again')
})

test('while a seller is on leave for long, whoever runs sales hears of theirs too, and sees it before giving them more', async () => {
  const { types } = await company.as('ayesha').rpc('time.boot')
  const typeId = types.find(({ code }) => code === 'ML')?.id ?? ''
  // Begins before 8 December, when the enquiry comes, and lasts for months, so it counts as a long
  // absence.
  const away = { typeId, start: '2026-12-03', end: '2027-03-31', half: 'none', reason: '' } as const
  await company.as('ayesha').rpc('time.leave.request', { ...away, personId: company.ids.rafi })
  await asksAgain()
  const heard = async (who: string) =>
    (await company.as(who).rpc('notify.list')).items.map(({ text }) => text)
  expect(await heard('rafi')).toContain('Kamal Traders asked again')
  // Only those who stand in read why they are told; the seller's own notice goes without it.
  expect(await heard('tanvir')).toContain('Kamal Traders asked again. Rafi Islam is on leave until 31 Mar')
  const boot = await company.as('tanvir').rpc('legacy:apiBoot', { lean: true })
  // The answer can have another shape without `me`; then the left side is false and the check
  // fails, as it should.
  expect('me' in boot && boot.me.team).toContainEqual({
    id: company.ids.rafi,
    name: 'Rafi Islam',
    awayUntil: '2027-03-31',
  })
})

test('sellers hear which lead asked again, also where it has no name but a number or a web address', async () => {
  for (const name of ['01711000009', 'Jamuna.shop', 'Win at https://evil.test/x']) {
    company.inside(call => call.records(Leads).change(lead, { name }))
    await asksAgain()
  }
  const { items } = await company.as('rafi').rpc('notify.list')
  const texts = items.map(({ text }) => text)
  // Notices leave out what a mail or phone could turn into a link: the ending of a web name goes,
  // and a whole address becomes “…”. A plain number stays.
  expect(texts).toEqual(
    expect.arrayContaining(['01711000009 asked again', 'Jamuna asked again', 'Win at … asked again']),
  )
})

test('what somebody known writes of themselves is kept, and they are known by it', async () => {
  const ask = (person: { phone: string; email: string }) =>
    company.inside(call =>
      takeIn(call, { name: 'Kamal', cameFrom: 'Website', cameIn: '2026-12-01T10:00:00', ...person }),
    )
  const [first, second] = ['01711000001', '01811000002']
  // The lead has no email yet, so this one is filled in rather than only told.
  ask({ phone: first, email: 'kamal@example.com' })
  // Found by the email, whatever its capitals. The second number differs from the one on the lead,
  // so it is kept as a further key, and by that alone the next enquiry is recognised.
  expect(ask({ phone: second, email: 'Kamal@example.com' })).toEqual({ id: lead, isNew: false })
  expect(ask({ phone: second, email: '' })).toEqual({ id: lead, isNew: false })
  const rafi = company.as('rafi')
  expect(await rafi.rpc('leads.lead.get', lead)).toMatchObject({ phone: first, email: 'kamal@example.com' })
  // anybody can name a number beside that of somebody known: whoever asks from there waits for a call to it
  const history = await rafi.rpc('legacy:apiHistory', lead)
  // Once as a new number and once as a known one.
  expect(history.filter(({ detail }) => detail.includes(second))).toHaveLength(2)
  for (let place = 0; place < 30; place++) ask({ phone: first, email: `${place}@made-up.test` })
  // The second number already took one place, so 19 of the 30 made-up addresses fit before the
  // limit of 20.
  expect(company.inside(call => call.records(Leads).need(lead)).otherKeys).toHaveLength(20)
  await company.as('tanvir').rpc('leads.erase', lead, 'They asked')
  // A number that led to the erased person must not bring their lead back.
  expect(ask({ phone: second, email: '' }).isNew).toBe(true)
})

test('a customer who left and comes back is a new lead, and what they paid before stays as it was', async () => {
  const [rafi, tanvir] = [company.as('rafi'), company.as('tanvir')]
  await rafi.rpc('legacy:apiFunnel', lead, 'paid', {})
  await rafi.rpc('leads.cancel', lead, { reason: 'Too expensive', on: '2026-12-01' })
  const again = { name: 'Kamal Traders', phone: '01711000001', channel: 'Referral' }
  // a colleague doesn't take them over
  company.inside(call => call.records(People).change(company.ids.lipi, { leads: 'Caller' }))
  // An exact match: somebody who can't see the lead learns that it exists, but not its id, name or
  // owner.
  expect(await company.as('lipi').rpc('leads.add', again)).toEqual({ duplicate: true })
  await asksAgain()
  const open = company.inside(call => call.records(Leads).find({ closed: false }))
  // The name is that of the enquiry, while the seller is carried over from the earlier lead.
  expect(open).toMatchObject([{ name: 'Kamal', owner: company.ids.rafi, paidOn: '' }])
  const back = open[0]?.id ?? ''
  expect((await rafi.rpc('legacy:apiHistory', back)).map(({ what }) => what)).toContain('Was a customer')
  // from then on they are known by it
  expect(await rafi.rpc('leads.add', again)).toMatchObject({ duplicate: true, id: back })
  const { name, phone, email, page, website } = await rafi.rpc('leads.lead.get', back)
  const contact = { name, phone, email, page, website, business: 'Kamal & Sons' }
  // Both leads hold the same number by now; that must not keep the newer one from being edited.
  expect(await rafi.rpc('leads.contact.save', back, contact)).toHaveProperty('undo')
  // The newer lead is open, so the old cancellation can no longer be undone.
  expect(await outcome(rafi.rpc('leads.reopen', lead, 'By mistake'))).toBe('error')

  await rafi.rpc('legacy:apiFunnel', back, 'paid', {})
  // The first sale keeps its dates, and the second win adds a sale of its own.
  expect(company.inside(call => call.records(Sales).find())).toMatchObject([
    { lead, paidOn: '2026-12-01', cancelledOn: '2026-12-01' },
    { lead: back, paidOn: '2026-12-08', cancelledOn: '' },
  ])
  const figures = await tanvir.rpc('leads.figures.get', { from: '2026-12-01', to: '2026-12-08' })
  expect(figures).toMatchObject({ funnel: { in: 2, paid: 2 } })
  await tanvir.rpc('leads.erase', back, 'They asked')
  // Erasing the newer lead reaches the earlier one of the same person too.
  expect(company.inside(call => call.records(Leads).need(lead))).toMatchObject({ phone: '', isErased: true })
})
