/*
 * Takes the Google Calendar connection from sign-in to withdrawal against a local imitation of
 * Google, through the calls that pages make. Each test starts with a company and outside services
 * of its own; the usual course is to connect an account, plan an interview with `planCall` and let
 * the clock pass. The passing matters: a booking only queues its work, so what is expected of
 * Google comes after `company.pass`. What Google holds is read from `events()`, what it was asked
 * from `sentTo()`, and what the company knows from `connectors.gcal.get`. The tests of deleted
 * companies run due jobs by hand instead, through `openOperator`.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { CallSaveRequest } from '../../../model/hiring/call-methods'
import { Applications } from '../../hiring'
import { companyDetails } from '../../kernel/company-details'
import { runDueJobs } from '../../kernel/jobs'
import { noteOutlines } from '../../kernel/outlines'
import { eraseAccount, People } from '../../people'
import { openOutsideServices } from '../../stand-in'
import { openStaffedCompany, outcome, type StaffedCompany, wayInto } from '../../testing'
import { applied, openJob } from '../../testing-hiring'
import { connectors } from '../module'
import { comeBack } from './account'
import { GoogleAccounts, InterviewEvents } from './google-records'

let company: StaffedCompany
let services: Awaited<ReturnType<typeof openOutsideServices>>
const admin = () => company.as('farhana')

// Tuesday 1 December 2026, ten in the morning
beforeEach(async () => {
  // The services come first, as the company's settings take their addresses from them.
  services = await openOutsideServices()
  company = openStaffedCompany()
  company.office.settings.outside = services.outside
  company.office.settings.networkApps = new Map([['google', { id: 'app', secret: 'hush' }]])
})
afterEach(() => {
  services.close()
  company.close()
})

/** As a browser goes to Google and back. */
async function claimOf(who = admin()) {
  const { url } = await who.rpc('connectors.gcal.startUrl')
  // The redirect isn't followed: its `location` holds the code and state that Google hands back,
  // and `comeBack` makes the claim out of them.
  const sent = await fetch(url, { redirect: 'manual' })
  const back = new URL(sent.headers.get('location') ?? '')
  return new URL(comeBack('https://vexokx.test', back.searchParams)).searchParams.get('claim') ?? ''
}
/**
 * The same person has to fetch the claim and finish with it, as a claim is refused to anybody
 * else.
 */
const connect = async () => admin().rpc('connectors.gcal.finish', await claimOf())

/** Rina is to meet Rafi on Thursday, by video. */
async function planCall(more: Partial<CallSaveRequest> = {}, blind = false) {
  // With `blind` the reviewers aren't to know who the candidate is, which also bears on what may
  // stand in a calendar.
  const job = await openJob(company, company.ids.nila, {
    form: [],
    steps: [{ id: 's1', t: 'Video call', kind: 'call', blocks: [] }],
    review: {
      criteria: [{ id: 'c1', t: 'Clear', anchors: ['', '', ''] }],
      ...{ blind, minReviewers: 1, passScore: 70 },
    } as never,
  })
  await applied(company, job.slug, { email: 'rina@mail.test', name: 'Rina Akter' })
  const [application] = company.inside(call => call.records(Applications).find())
  // `startsAt` is the company's local time, six hours ahead of UTC: 15:00 here is 09:00Z at
  // Google. `more` is spread last, so it wins over what stands here.
  const wanted: CallSaveRequest = {
    ...{ jobId: job.id, stepId: 's1', startsAt: '2026-12-03T15:00', minutes: 30, mode: 'video', link: '' },
    ...{ place: '', groupName: '', panel: [company.ids.rafi], extraEmails: [] },
    ...{ applicationIds: [application?.id ?? ''], ...more },
  }
  // Booking is left to the test, which can change settings first or save `wanted` again with an
  // id.
  return { wanted, book: () => company.as('nila').rpc('hiring.call.save', wanted) }
}
/**
 * Deleted events are in here too, as `cancelled`, so a count of one also shows that no second
 * event was made.
 */
const events = () => [...services.google.events.values()]
/**
 * Compares the start of the path with its query, so `?sendUpdates=all` can be part of what is
 * looked for.
 */
const sentTo = (path: string) => services.asked.filter(one => one.path.startsWith(path))
const state = () => admin().rpc('connectors.gcal.get')

test('an account is connected once, by whoever started, and nobody reads what opens it', async () => {
  expect(await outcome(company.as('nila').rpc('connectors.gcal.startUrl'))).toBe('forbidden')
  const claim = await claimOf()
  // Ayesha may connect accounts as well, but didn't start this one. Her attempt doesn't use the
  // claim up: Farhana finishes with it right after.
  expect(await outcome(company.as('ayesha').rpc('connectors.gcal.finish', claim))).toBe('expired')
  const connected = await admin().rpc('connectors.gcal.finish', claim)
  expect(connected).toMatchObject({
    ...{ ready: true, connected: true, broken: false, account: 'hr@padma.example' },
    ...{ connectedBy: 'Farhana Akter', calendarId: 'primary', meet: true },
  })
  expect(await outcome(admin().rpc('connectors.gcal.finish', claim))).toBe('expired')
  // Neither the tokens nor the secret of the app may be in what a page gets.
  expect(JSON.stringify(connected)).not.toMatch(/google-token|google-refresh|hush/)
})

// An account counts as somebody's own when its address is theirs. Farhana first loses her role
// with another address, and the connection stays; then with the address of the account, and it
// goes.
test('somebody’s own account is let go with them, and a shared one stays', async () => {
  const { farhana } = company.ids
  const rank = (role: 'admin' | 'manager') => company.as('ayesha').rpc('people.setRole', farhana, role)
  const state = () => company.as('ayesha').rpc('connectors.gcal.get')
  await connect()
  const { book } = await planCall()
  await book()
  await rank('manager')
  expect(await state()).toMatchObject({ connected: true, account: 'hr@padma.example' })

  // From here the account is her own. Being an admin again changes nothing yet; the next loss of
  // the role does.
  company.inside(call => call.records(People).change(farhana, { email: 'hr@padma.example' }))
  await rank('admin')
  expect(await state()).toMatchObject({ connected: true })
  await rank('manager')
  // Not `broken`: that is for a connection that Google ended.
  expect(await state()).toMatchObject({ connected: false, broken: false })
  const { items } = await company.as('ayesha').rpc('notify.list')
  expect(items[0]?.text).toContain('as Farhana Akter, who connected it, no longer looks')

  // Both records name the account, and they outlast the connection. Erasing the person has to
  // clear her address from the two of them.
  const kept = () =>
    company.inside(call => [call.records(GoogleAccounts).find(), call.records(InterviewEvents).find()])
  expect(JSON.stringify(kept())).toContain('hr@padma.example')
  company.inside(call => eraseAccount(call, farhana))
  expect(JSON.stringify(kept())).not.toContain('hr@padma.example')
})

test('an account that a colleague connected again is theirs to keep when whoever had it is erased', async () => {
  const { farhana } = company.ids
  const whoever = admin()
  await connect()
  // Makes the shared account Farhana's own, so that her request to be deleted withdraws the
  // access.
  company.inside(call => call.records(People).change(farhana, { email: 'hr@padma.example' }))
  const { book } = await planCall()
  const { id } = await book()
  await company.pass({ seconds: 1 })
  company.become('suspended')
  await whoever.rpc('account.delete.request', { confirm: 'DELETE', reason: '' })
  await company.pass({ seconds: 1 })
  expect(sentTo('/revoke')).toHaveLength(1)
  company.become('active')
  const ayesha = company.as('ayesha')
  // Ayesha's is a new connection to the same account. Erasing Farhana afterwards must leave it
  // alone, along with the place of the event, or the cancelling below couldn't reach Google.
  await ayesha.rpc('connectors.gcal.finish', await claimOf(ayesha))

  company.inside(call => eraseAccount(call, farhana))
  await company.as('nila').rpc('hiring.call.cancel', id, '')
  await company.pass({ seconds: 1 })
  expect(events()).toMatchObject([{ status: 'cancelled' }])
  // Connecting the same account once more withdraws nothing: the one request to `/revoke` is still
  // that of Farhana's deletion.
  await ayesha.rpc('connectors.gcal.finish', await claimOf(ayesha))
  await company.pass({ seconds: 1 })
  expect(sentTo('/revoke')).toHaveLength(1)
})

test('the account of somebody who was erased before is let go, and admins hear of it', async () => {
  await connect()
  const { farhana } = company.ids
  // Set in the record directly, without `eraseAccount`, so that letting go of the account is left
  // to the catch-up.
  const erased = { email: farhana, isForgotten: true, signIn: false, role: 'member' } as const
  company.inside(call => call.records(People).change(farhana, erased))
  // Were there no catch-up of this name, the `?.` would pass over it quietly; the state expected
  // below is what shows that it ran.
  company.inside(call => connectors.catchUp?.['connectors.earlierAccount']?.(call))
  const ayesha = company.as('ayesha')
  expect(await ayesha.rpc('connectors.gcal.get')).toMatchObject({ connected: false, broken: false })
  const { items } = await ayesha.rpc('notify.list')
  expect(items[0]?.text).toContain('no longer go into Google Calendar')
})

test('who said no at Google comes back with the reason', () => {
  const back = (query: string) => new URL(comeBack('https://vexokx.test', new URLSearchParams(query)))
  expect(back('error=access_denied&state=google.1').searchParams.get('why')).toBe('cancelled')
  // A code without a state can't be matched to anybody who started, so it gives no claim.
  expect(back('code=1').searchParams.get('why')).toBe('state')
})

test('an interview has one event, which moves with it and goes with it', async () => {
  await connect()
  const { wanted, book } = await planCall()
  const { id } = await book()
  await company.pass({ seconds: 1 })
  expect(events()).toMatchObject([
    {
      summary: 'Interview: Rina Akter for Sales Executive',
      start: { dateTime: '2026-12-03T09:00:00.000Z' },
      attendees: [{ email: 'rafi@meghna.test' }],
    },
  ])
  // everybody finds the new link on their pages
  const [booked] = (await company.as('nila').rpc('hiring.calls', {})).items
  expect(booked?.link).toBe(events()[0]?.hangoutLink)

  // as the form sends it back
  const link = booked?.link ?? ''
  // With the id, the save moves the interview instead of adding one. The link that Google made
  // comes back as if typed in, and must remain the link of the same event.
  await company.as('nila').rpc('hiring.call.save', { ...wanted, id, link, startsAt: '2026-12-04T11:00' })
  await company.pass({ seconds: 1 })
  expect(events()).toMatchObject([{ start: { dateTime: '2026-12-04T05:00:00.000Z' }, hangoutLink: link }])

  await company.as('nila').rpc('hiring.call.cancel', id, '')
  await company.pass({ seconds: 1 })
  expect(events()).toMatchObject([{ status: 'cancelled' }])
})

test('what was sent before a stop of the service isn’t made twice', async () => {
  await connect()
  const { book } = await planCall()
  await book()
  // made at Google, and nobody noted it
  const { answer } = services.google
  // The real answer is worked out first, so the event exists at Google while the company is told
  // 503. Only the making is hit; other requests get through.
  services.google.answer = (method, path, body) => {
    const made = answer(method, path, body)
    return method === 'POST' && path.startsWith('/calendar') ? { status: 503 } : made
  }
  await company.pass({ seconds: 1 })
  expect(events()).toHaveLength(1)
  services.google.answer = answer
  // Five minutes are enough for the next try. It sends the id that was noted before the first one,
  // so Google still holds a single event, and its link reaches the interview after all.
  await company.pass({ minutes: 5 })
  expect(events()).toHaveLength(1)
  expect((await company.as('nila').rpc('hiring.calls', {})).items[0]?.link).toBe(events()[0]?.hangoutLink)
})

test('candidates are invited where that is wanted, and never while nobody is to know them', async () => {
  await connect()
  await admin().rpc('connectors.gcal.save', { inviteCandidate: true, notifyGuests: true })
  const { book } = await planCall()
  await book()
  await company.pass({ seconds: 1 })
  // The panel and the candidate share one event, so the guests mustn't see each other, and the
  // description says nothing.
  expect(events()[0]).toMatchObject({
    attendees: [{ email: 'rafi@meghna.test' }, { email: 'rina@mail.test' }],
    ...{ guestsCanSeeOtherGuests: false, description: '' },
  })
  expect(sentTo('/calendar/v3/calendars/primary/events?sendUpdates=all')).toHaveLength(1)
})

test('nobody is invited while the company is paused, and an erased candidate’s name still goes', async () => {
  await connect()
  await admin().rpc('connectors.gcal.save', { inviteCandidate: true, notifyGuests: true })
  const { book, wanted } = await planCall()
  await book()
  company.become('suspended')
  // The work waits through the pause and isn't lost: an hour after the company is active again,
  // the event is there.
  await company.pass({ hours: 1 })
  expect(events()).toEqual([])
  company.become('active')
  await company.pass({ hours: 1 })
  expect(events()).toMatchObject([{ summary: 'Interview: Rina Akter for Sales Executive' }])

  company.become('suspended')
  // By now it's 4 December and the interview of the 3rd is over, with the company paused again.
  // The erasing has to reach the event all the same.
  await company.pass({ days: 3 })
  company.inside(call => {
    const { uid } = call.records(Applications).need(wanted.applicationIds[0] ?? '')
    call.modules.erases.get('applicant')?.(call, uid)
  })
  await company.pass({ hours: 1 })
  expect(JSON.stringify(events())).not.toMatch(/rina/i)
})

test('a blind candidate is in no calendar by name', async () => {
  await connect()
  await admin().rpc('connectors.gcal.save', { inviteCandidate: true })
  const { book } = await planCall({}, true)
  await book()
  await company.pass({ seconds: 1 })
  // Inviting is switched on, yet a blind review goes before it: neither name nor address may
  // appear.
  expect(JSON.stringify(events())).not.toMatch(/rina/i)
})

test('once Google ends the connection, people hear of it, and the next one picks up what was missed', async () => {
  await connect()
  const { wanted, book } = await planCall()
  const { id } = await book()
  await company.pass({ seconds: 1 })
  services.google.isWithdrawn = true
  // The move is saved in the company while Google refuses it, so the event stays behind until
  // somebody connects again.
  await company.as('nila').rpc('hiring.call.save', { ...wanted, id, startsAt: '2026-12-04T11:00' })
  await company.pass({ hours: 1 })
  // The address is kept though the connection is over, so that admins see which account to connect
  // again.
  expect(await state()).toMatchObject({ connected: false, broken: true, account: 'hr@padma.example' })
  services.google.isWithdrawn = false
  await connect()
  await company.pass({ seconds: 1 })
  expect(events()).toMatchObject([{ start: { dateTime: '2026-12-04T05:00:00.000Z' } }])
  expect(await state()).toMatchObject({ connected: true, broken: false, lastError: '' })
})

test('a token that ends is renewed on the way', async () => {
  await connect()
  await company.pass({ hours: 2 })
  expect(await admin().rpc('connectors.gcal.calendars')).toHaveLength(2)
  expect(await admin().rpc('connectors.gcal.calendars')).toHaveLength(2)
  // One request is from connecting, the other from the first list after two hours. The second list
  // finds the renewed token kept and asks for none.
  expect(sentTo('/token')).toHaveLength(2)
})

test('a test leaves nothing behind, and an end withdraws the access', async () => {
  await connect()
  const tried = await admin().rpc('connectors.gcal.test')
  expect(tried).toMatchObject({ deleted: true, meet: true, meetLink: expect.stringContaining('meet.google') })
  // The trial event was made and deleted, which leaves it as `cancelled`.
  expect(events()).toMatchObject([{ status: 'cancelled' }])
  expect(await admin().rpc('connectors.gcal.disconnect')).toMatchObject({ connected: false, account: '' })
  await company.pass({ seconds: 1 })
  // The refresh token is sent, as it's the one that lasts.
  expect(sentTo('/revoke')).toMatchObject([{ body: 'token=google-refresh' }])
  await expect(admin().rpc('connectors.gcal.test')).rejects.toThrow(/isn’t connected/)
})

test('an account that another company connected as well keeps letting us in', async () => {
  const { accounts } = company.office
  await connect()
  noteOutlines(company.office, { companies: [company.number], now: company.clock.now.getTime() })
  const known = accounts.outline(company.number)
  expect(known?.calendarAccount).toBe('hr@padma.example')
  // No company of that number is open here, so its outline alone has to count as a use of the
  // account.
  accounts.noteOutlines([{ number: company.number + 1, outline: known }])
  await admin().rpc('connectors.gcal.disconnect')
  await company.pass({ seconds: 1 })
  expect(sentTo('/revoke')).toEqual([])
  // Without the outline nobody else uses the account, and the same steps now do end the access.
  accounts.noteOutlines([{ number: company.number + 1, outline: undefined }])
  await connect()
  await admin().rpc('connectors.gcal.disconnect')
  await company.pass({ seconds: 1 })
  expect(sentTo('/revoke')).toHaveLength(1)
})

/** Deletes companies, whose work outside is then done in the second one. */
async function openOperator() {
  // Has to be set before the company of the operator is founded. That one gets number 2, which is
  // why `later` runs its jobs unless told otherwise.
  company.office.settings.operators = ['rokeya@ops.test']
  const operator = await wayInto(company).found('rokeya@ops.test', { company: 'Rokeya Hosting' })
  return {
    erase: (number: number, name: string) => operator.rpc('ops.company.delete', String(number), name),
    // Runs what is due at a moment ahead without moving the clock, so `later(1)` after `later(0)`
    // is an hour on, not an hour more each time.
    later: (hours: number, number = 2) =>
      runDueJobs(company.office, {
        company: number,
        now: company.clock.now.getTime() + hours * 3_600_000,
      }),
  }
}
const ownName = () => companyDetails(company.inside(call => call)).name

test('a deleted company leaves no interview to come in a calendar, and no way into it, once Google answers', async () => {
  await connect()
  const { book } = await planCall()
  await book()
  await company.pass({ seconds: 1 })
  expect(events()).toMatchObject([{ status: 'confirmed' }])
  const { erase, later } = await openOperator()
  const name = ownName()
  // Nothing answers at this address, so the first try fails and stays waiting, with the token it
  // needs.
  company.office.settings.outside = () => 'http://localhost:1'
  await erase(company.number, name)
  await later(0)
  expect(sentTo('/revoke')).toEqual([])
  company.office.settings.outside = services.outside
  // An hour on the next try is due. The events go first and the access last, since nothing could
  // be removed without it.
  await later(1)
  expect(events()).toMatchObject([{ status: 'cancelled' }])
  expect(sentTo('/revoke')).toMatchObject([{ body: 'token=google-refresh' }])
})

test.each(['is deleted', 'disconnects it'])(
  'a deleted company’s interviews still go from an account when another company that shares it %s first',
  async how => {
    await connect()
    const { book } = await planCall()
    await book()
    await company.pass({ seconds: 1 })
    const { erase, later } = await openOperator()
    const karim = await wayInto(company).found('karim@new.test', { company: 'Karim Textiles' })
    // The imitation signs everybody in to the same account, so Karim's company now shares it with
    // the one to be deleted.
    await karim.rpc('connectors.gcal.finish', await claimOf(karim))
    noteOutlines(company.office, { companies: [3], now: company.clock.now.getTime() })
    const { answer } = services.google
    // Withdrawing too early would thus also shut out the removal that still waits, and its event
    // would stay.
    services.google.answer = (method, path, body) => {
      // for the whole account, whoever asks
      if (path.startsWith('/revoke')) services.google.isWithdrawn = true
      return answer(method, path, body)
    }

    company.office.settings.outside = () => 'http://localhost:1'
    await erase(company.number, ownName())
    await later(0)
    company.office.settings.outside = services.outside
    if (how === 'is deleted') await erase(3, 'Karim Textiles')
    else await karim.rpc('connectors.gcal.disconnect')
    await later(0, 3)
    await later(0)
    // Karim's company is done with the account, but the operator's still has interviews to take
    // out of it, so the access is kept.
    expect(sentTo('/revoke')).toEqual([])
    await later(1)
    expect(events()).toMatchObject([{ status: 'cancelled' }])
    // Whoever is last withdraws, and once is enough for both companies.
    expect(sentTo('/revoke')).toHaveLength(1)
  },
)

test('a call in a chat opens a meeting of its own while a calendar is connected', async () => {
  const rafi = company.as('rafi')
  expect((await rafi.rpc('chat.boot')).meet).toBe(false)
  await connect()
  const { meet, channels } = await rafi.rpc('chat.boot')
  expect(meet).toBe(true)
  const general = channels.find(({ auto }) => auto === 'general')?.id ?? ''
  await rafi.rpc('chat.call', general, '')
  const { messages } = await rafi.rpc('chat.messages', general, {})
  // No time has to pass here: the meeting is made within the call itself, as the link goes
  // straight into the message.
  expect(messages.at(-1)).toMatchObject({ kind: 'call', body: events()[0]?.hangoutLink })
})
