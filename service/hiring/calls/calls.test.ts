/*
 * Plays live calls and single interview invites through a staffed test company, by the same
 * methods that its pages call. Most tests start from one applicant and a valid request, change a
 * detail, and then read what each side got: mails with their calendar events, tasks, notifications
 * and lists. Mails go out with a delay, so a test lets the clock run a second before it reads
 * them. The clock starts at 10:00 in Dhaka on 1 December 2026, and the dates in the tests count
 * from there.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { CallSaveRequest } from '../../../model/hiring/call-methods'
import { openStaffedCompany, trySkill } from '../../testing'
import { applied, openJob } from '../../testing-hiring'
import { Holidays } from '../../time'
import { Applications } from '../applications/applications'
import { interviewFor } from './interview-facts'

const RINA = 'rina@mail.test'

/**
 * Opened anew before each test and closed after it, so that neither mails nor the moved clock
 * reach the next one.
 */
let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/** Nila manages the job and Rafi is to meet whoever applies; it is 10:00 in Dhaka on 1 December. */
async function withApplicant({ blind = false } = {}) {
  // One criterion and one reviewer are enough here; `blind` is what the tests vary.
  const review = {
    criteria: [{ id: 'c1', t: 'Clear', anchors: ['', '', ''] }],
    blind,
    minReviewers: 1,
    passScore: 70,
  }
  const job = await openJob(company, company.ids.nila, {
    form: [],
    steps: [{ id: 's1', t: 'Video call', kind: 'call', blocks: [] }],
    review: review as never,
  })
  // What comes back is the applicant's own session, through which the tests answer and withdraw as
  // her.
  const rina = await applied(company, job.slug, { email: RINA, name: 'Rina Akter' })
  // Nobody else has applied yet, so the first application is hers. Tests that add others do so
  // after this.
  const [application] = company.inside(call => call.records(Applications).find())
  // A request that goes through as it stands. Without an id it books a call; spread together with
  // the id of a booked one, it moves that call.
  const wanted: CallSaveRequest = {
    ...{ jobId: job.id, stepId: 's1', startsAt: '2026-12-03T15:00', minutes: 30, mode: 'video' },
    ...{ link: 'https://meet.example.com/abc', place: '', groupName: '', panel: [company.ids.rafi] },
    ...{ extraEmails: ['guest@partner.test'], applicationIds: [application?.id ?? ''] },
  }
  return { job, rina, application: application?.id ?? '', wanted }
}

/**
 * Reads the event from the raw mail by its iCalendar names. A mail without an event gives
 * undefined fields and a revision that isn't a number, so comparisons with it fail.
 */
const calendarIn = (mail: string) => ({
  id: /UID:(\S+)/.exec(mail)?.[1],
  method: /METHOD:(\w+)/.exec(mail)?.[1],
  revision: Number(/SEQUENCE:(\d+)/.exec(mail)?.[1]),
  start: /DTSTART:(\w+)/.exec(mail)?.[1],
})

test('whoever asks of one applicant reads of her interview alone, so that “her number” is hers', async () => {
  const { job, wanted } = await withApplicant()
  await applied(company, job.slug, { email: 'mou@mail.test', name: 'Mou Dutta' })
  // Both applicants go into one group call, in which asking for one of them has to single her out.
  const applicationIds = company.inside(call => call.records(Applications).find()).map(({ id }) => id)
  await company.as('nila').rpc('hiring.call.save', { ...wanted, applicationIds })
  const told = async (whose: string) => (await trySkill(company, 'nila', 'hiring_calls', { whose }))?.text
  // Rina is in the same call but shows up as “1 other” only, without her name.
  expect(await told('Mou')).toMatch(/: \[Mou Dutta\]\S+ \(no answer yet\) and 1 other, /)
  // Without a name both are listed; the order isn't fixed, so either one passes.
  expect(await told('')).toMatch(/\[Rina Akter\].*\[Mou Dutta\]|\[Mou Dutta\].*\[Rina Akter\]/)
})

test('everybody invited hears of a call, of its new time and of its end, in one event of their calendar', async () => {
  const { rina, wanted } = await withApplicant()
  const nila = company.as('nila')
  const { id } = await nila.rpc('hiring.call.save', wanted)
  await company.pass({ seconds: 1 })
  // One of each kind that is written to: the applicant, a colleague on the panel and a guest from
  // outside.
  const everybody = [RINA, 'rafi@meghna.test', 'guest@partner.test']
  const first = everybody.map(to => calendarIn(company.lastMail(to)))
  // Dhaka is six hours ahead of UTC, so 15:00 there is 09:00 in the event.
  expect(first[0]).toMatchObject({ method: 'REQUEST', start: '20261203T090000Z' })
  expect(company.lastMail(RINA)).toContain('Thursday 3 December, 3:00 pm to 3:30 pm (Dhaka time)')

  // Her wish for another time has to reach the manager's list before the move wipes it.
  await rina.rpc('cand.call.rsvp', id, 'reschedule', 'After 5 pm')
  const { items } = await nila.rpc('hiring.calls', { which: 'upcoming' })
  expect(items[0]?.people).toMatchObject([
    { name: 'Rina Akter', rsvp: 'reschedule', rescheduleNote: 'After 5 pm' },
  ])

  // The same id makes this a move, to 17:30 in Dhaka or 11:30 UTC. Her earlier answer was for the
  // old time and falls back to pending.
  const moved = await nila.rpc('hiring.call.save', { ...wanted, id, startsAt: '2026-12-03T17:30' })
  expect(moved.people).toMatchObject([{ rsvp: 'pending' }])
  await company.pass({ seconds: 1 })
  const second = everybody.map(to => calendarIn(company.lastMail(to)))
  await nila.rpc('hiring.call.cancel', id, 'We call you next week.')
  await company.pass({ seconds: 1 })
  const last = everybody.map(to => calendarIn(company.lastMail(to)))
  // For each of the three, the id stays the same and the revision rises with each mail. That is
  // what lets a calendar change its entry instead of adding a second one, and strike it out in the
  // end.
  for (const [at] of everybody.entries()) {
    expect(new Set([first[at]?.id, second[at]?.id, last[at]?.id]).size).toBe(1)
    expect(second[at]).toMatchObject({ method: 'REQUEST', start: '20261203T113000Z' })
    expect(second[at]?.revision).toBeGreaterThan(first[at]?.revision ?? 0)
    expect(last[at]?.revision).toBeGreaterThan(second[at]?.revision ?? 0)
    expect(last[at]?.method).toBe('CANCEL')
  }
  expect(company.lastMail(RINA)).toContain('We call you next week.')
})

test('whoever only sits on a panel sees that call and its applicants, and changes nothing', async () => {
  const { wanted, application } = await withApplicant()
  const nila = company.as('nila')
  const { id } = await nila.rpc('hiring.call.save', wanted)
  // A second call for the same applicant, without Rafi. It must stay out of what he sees below,
  // where just the first id is expected.
  await nila.rpc('hiring.call.save', { ...wanted, panel: [company.ids.tanvir], startsAt: '2026-12-05T11:00' })
  const rafi = company.as('rafi')
  expect((await rafi.rpc('hiring.app.get', application)).calls).toMatchObject([{ id }])
  expect((await rafi.rpc('hiring.calls', {})).items).toMatchObject([{ id, canManage: false }])
  // Sitting on a panel opens Hiring to him for that alone: he neither creates nor manages jobs.
  expect((await rafi.rpc('boot')).hiring).toEqual({ canCreate: false, canManage: false, panel: true })
  // His task follows from the call: 15:00 on 3 December, with the offset of Dhaka.
  expect((await rafi.rpc('projects.mywork')).items).toMatchObject([
    { title: 'Meet Rina Akter for Sales Executive', due: '2026-12-03', when: '2026-12-03T15:00:00+06:00' },
  ])
  // He finds the call but doesn't see its job, so he is refused as forbidden and not told that
  // there is no such call.
  await expect(rafi.rpc('hiring.call.cancel', id, '')).rejects.toMatchObject({ code: 'forbidden' })
  await expect(rafi.rpc('hiring.interview.cancel', application)).rejects.toMatchObject({ code: 'forbidden' })
  // Lipi sits on neither panel and gets an empty list, not an error.
  expect((await company.as('lipi').rpc('hiring.calls', {})).items).toEqual([])

  // Attendance can't be noted ahead of the call, not even by somebody on its panel.
  await expect(rafi.rpc('hiring.call.attend', id, application, 'yes')).rejects.toThrow(
    'once the call is over',
  )
  // Now it is 10:00 on 4 December: the first call ended at 15:30 the day before, the second is
  // still a day ahead.
  await company.pass({ days: 3 })
  expect((await rafi.rpc('projects.mywork')).items).toEqual([])
  expect((await rafi.rpc('hiring.call.attend', id, application, 'yes')).people).toMatchObject([
    { attended: true },
  ])
  expect((await rafi.rpc('hiring.calls', { which: 'past' })).total).toBe(1)
  // Having held the call, he may also score the applicant for its step.
  expect(
    (await rafi.rpc('hiring.review.save', application, { c1: 4 }, 'yes', '', 's1')).myReviews,
  ).toHaveLength(1)
})

test('that a group call is off, with what it says of the future, reaches only those who still wait', async () => {
  const { job, application, wanted } = await withApplicant()
  const nila = company.as('nila')
  const others = ['zara@mail.test', 'mim@mail.test']
  for (const email of others) await applied(company, job.slug, { email, name: 'Somebody Else' })
  const { items } = await nila.rpc('hiring.apps', {})
  // All three applicants go into one call, Rina among them.
  const { id } = await nila.rpc('hiring.call.save', { ...wanted, applicationIds: items.map(one => one.id) })
  // Turned down before the call is cancelled, she hears that it is off for her with this decision.
  await nila.rpc('hiring.decide', application, 'reject', {})
  await company.pass({ seconds: 1 })
  // her answer would read as if she had said that she can't come
  const [booked] = (await company.as('rafi').rpc('hiring.calls', {})).items
  expect(booked?.people.map(({ name }) => name)).toEqual(['Somebody Else', 'Somebody Else'])
  // Counted after the mails of her refusal went out, so any further one would show.
  const before = company.mailsTo(RINA).length
  await nila.rpc('hiring.call.cancel', id, 'We call you next week.')
  await company.pass({ seconds: 1 })
  expect(company.mailsTo(RINA)).toHaveLength(before)
  // The other two still wait for a decision, and so get the line about next week.
  for (const email of others) expect(company.lastMail(email)).toContain('We call you next week.')
})

test('what applicants are written reads whole where a company can’t send links yet', async () => {
  const { application, wanted } = await withApplicant()
  const nila = company.as('nila')
  const { id } = await nila.rpc('hiring.call.save', wanted)
  // Moves the video call to the phone, so that one set of mails covers both ways to meet.
  await nila.rpc('hiring.call.save', { ...wanted, id, mode: 'phone', startsAt: '2026-12-04T11:00' })
  // Puts the link in the text itself as well, where it has to be replaced just like in the line
  // made for it.
  await nila.rpc('hiring.interview.send', application, { ...INVITE, body: `Join here: ${INVITE.link}` })
  await nila.rpc('hiring.interview.cancel', application)
  await nila.rpc('hiring.call.cancel', id, '')
  await company.pass({ seconds: 1 })
  const mails = company.mailsTo(RINA).join('\n')
  expect(mails).toContain('Join here: from the page of your application')
  const toGuest = company.mailsTo('guest@partner.test').join('\n')
  // Guests are held to the same limit as applicants: they are sent to the first colleague on the
  // panel, who is also where their reply goes.
  expect(toGuest).toContain('Join: ask Rafi Islam for the link')
  expect(toGuest).toContain('Reply-To: rafi@meghna.test')
  expect(mails).toContain('See you soon,')
  // No gap mark and no sentence that breaks off where a link was taken out.
  expect(mails).not.toMatch(/…|before the call:/)
})

test('a call with somebody who withdrew is off for the panel, and goes from their own calendar', async () => {
  const { rina, wanted } = await withApplicant()
  await company.as('nila').rpc('hiring.call.save', wanted)
  await company.pass({ seconds: 1 })
  // She withdraws by the id that her own page gives her, not by the one that the company uses.
  await rina.rpc('cand.withdraw', (await rina.rpc('cand.me')).apps[0]?.id ?? '')
  await company.pass({ seconds: 1 })
  // She was the only one in the call, so it ends for the panel too, though nobody cancelled it by
  // hand.
  expect(company.lastMail('rafi@meghna.test')).toContain('METHOD:CANCEL')
  expect(calendarIn(company.lastMail(RINA)).method).toBe('CANCEL')
  expect((await company.as('rafi').rpc('projects.mywork')).items).toEqual([])
})

test('whoever is taken off a panel reads that others hold the call, which leaves their calendar', async () => {
  const { wanted } = await withApplicant()
  const nila = company.as('nila')
  const { id } = await nila.rpc('hiring.call.save', wanted)
  // The time stays and only the panel changes, from Rafi to Tanvir.
  await nila.rpc('hiring.call.save', { ...wanted, id, panel: [company.ids.tanvir] })
  await company.pass({ seconds: 1 })
  const mail = company.lastMail('rafi@meghna.test')
  expect(mail).toContain('Others now hold the interview with Rina Akter')
  // For Rafi alone the event is cancelled; the words must not suggest that the interview itself
  // was called off.
  expect(mail).not.toContain('is off')
  expect(calendarIn(mail).method).toBe('CANCEL')
})

test('whoever is turned down finds their call struck out of their calendar', async () => {
  const { application, wanted } = await withApplicant()
  const nila = company.as('nila')
  const { id } = await nila.rpc('hiring.call.save', wanted)
  await nila.rpc('hiring.decide', application, 'reject', {})
  await company.pass({ seconds: 1 })
  expect(company.lastMail(RINA)).toContain('we go on with other applicants')
  // The refusal and the cancelled event come in one mail. The event's id is that of the call with
  // a fixed ending.
  expect(calendarIn(company.lastMail(RINA))).toMatchObject({ id: `${id}@vexokx`, method: 'CANCEL' })
  expect((await nila.rpc('hiring.calls', { which: 'upcoming' })).total).toBe(0)
})

/**
 * An invite apart from the job's steps, for 11:00 on 2 December, which is 05:00 UTC. The name in
 * braces is filled in for each applicant.
 */
const INVITE = {
  ...{ link: 'https://meet.example.com/abc', at: '2026-12-02T11:00', subject: 'Come, {first name}' },
  body: 'Hi {first name}, we would like to meet you.',
}

// Three ways to be decided on, with the same outcome for the interviews. The silent refusal
// matters most: it leaves out the usual mail, yet the interviews still have to be called off.
test.each([
  ['turned down', 'reject', {}],
  ['turned down without the usual mail', 'reject', { silent: true }],
  ['hired', 'approve', { start: '2027-01-03' }],
] as const)('whoever is %s hears that each of their interviews is off', async (_how, decision, options) => {
  const { application, wanted } = await withApplicant()
  const nila = company.as('nila')
  await nila.rpc('hiring.call.save', wanted)
  // With the call before and the invite after it, she now has three interviews on three days.
  await nila.rpc('hiring.call.save', { ...wanted, startsAt: '2026-12-05T11:00' })
  await nila.rpc('hiring.interview.send', application, INVITE)
  await company.pass({ seconds: 1 })
  const before = company.mailsTo(RINA)
  // Nila has one task, from the invite that she sent herself; the two calls have Rafi on their
  // panel.
  expect((await nila.rpc('projects.mywork')).items).toHaveLength(1)
  await nila.rpc('hiring.decide', application, decision, options)
  await company.pass({ seconds: 1 })
  const told = company.mailsTo(RINA).filter(mail => !before.includes(mail))
  // Sorted by start, as the order of the mails doesn't matter. Exactly three means that no
  // interview is told twice and none is left out.
  expect(told.map(mail => calendarIn(mail).start).sort()).toEqual([
    '20261202T050000Z',
    '20261203T090000Z',
    '20261205T050000Z',
  ])
  for (const mail of told) expect(mail).toMatch(/METHOD:CANCEL/)
  expect(told.join()).toContain('Wednesday 2 December')
  // alone, that an interview is off reads like a refusal
  expect(told.join().includes('We would like to hire you')).toBe(decision === 'approve')
  expect((await nila.rpc('projects.mywork')).items).toEqual([])
})

test('a job that is deleted with its applicants leaves nobody waiting in an interview', async () => {
  const { job, application, wanted } = await withApplicant()
  const [nila, ayesha] = [company.as('nila'), company.as('ayesha')]
  await nila.rpc('hiring.call.save', wanted)
  await nila.rpc('hiring.interview.send', application, INVITE)
  await company.pass({ seconds: 1 })
  const before = company.mailsTo(RINA)
  // The job is closed first and then removed with its applicants, both by Ayesha rather than by
  // the manager who booked the call.
  await ayesha.rpc('hiring.job.close', job.id)
  await ayesha.rpc('hiring.job.remove', job.id, { withApplicants: true })
  await company.pass({ seconds: 1 })
  const told = company.mailsTo(RINA).filter(mail => !before.includes(mail))
  // One for the live call and one for the invite.
  expect(told.map(mail => calendarIn(mail).method)).toEqual(['CANCEL', 'CANCEL'])
  for (const to of ['rafi@meghna.test', 'guest@partner.test'])
    expect(calendarIn(company.lastMail(to)).method).toBe('CANCEL')
})

test('whoever leaves gives the interviews that they were to hold to somebody who can', async () => {
  const { application, wanted } = await withApplicant()
  const { nila, rafi, tanvir } = company.ids
  // A guest of the company may not take over interviews, and so serves as the wrong choice below.
  const auditor = company.add({ name: 'Outside Auditor', role: 'guest' }).id
  const admin = company.as('farhana')
  // Nila holds this call herself, so both the call and her invite have to find somebody else when
  // she leaves.
  await company.as('nila').rpc('hiring.call.save', { ...wanted, panel: [nila] })
  await company.as('nila').rpc('hiring.interview.send', application, INVITE)
  const { items } = await admin.rpc('people.offboard.start', nila, '2026-12-01', '')
  // Two to hand over: the call with her on its panel and the invite that she sent.
  expect(items).toContainEqual(expect.objectContaining({ key: 'hiring.interviews', count: 2 }))

  for (const item of ['hiring.jobs', 'hiring.interviews']) {
    const takers = await admin.rpc('people.offboard.takers', nila, item)
    expect(takers).toEqual(expect.arrayContaining([rafi, tanvir]))
    expect(takers).not.toContain(auditor)
    // Leaving the auditor out of the list isn't enough: naming him outright has to fail as well.
    await expect(admin.rpc('people.offboard.pass', nila, item, auditor)).rejects.toThrow('no access')
    await admin.rpc('people.offboard.pass', nila, item, tanvir)
  }
  await company.pass({ seconds: 1 })
  expect((await company.as('tanvir').rpc('projects.mywork')).items).toMatchObject([
    { title: 'Meet Rina Akter for Sales Executive' },
    { title: 'Meet Rina Akter for Sales Executive' },
  ])
  // Tanvir needs the event in his own calendar, not just the task in his list.
  expect(company.mailsTo('tanvir@meghna.test').join()).toContain('DTSTART:20261203T090000Z')
  expect((await admin.rpc('people.offboard', nila)).items).toContainEqual(
    expect.objectContaining({ key: 'hiring.interviews', done: true }),
  )
})

test('nobody learns from a call who a blind candidate is', async () => {
  const { rina, application, wanted } = await withApplicant({ blind: true })
  const { id } = await company.as('nila').rpc('hiring.call.save', wanted)
  // Her answer sets off a notification to the panel, one more place where her name could slip out.
  await rina.rpc('cand.call.rsvp', id, 'yes', '')
  await company.pass({ seconds: 1 })
  const rafi = company.as('rafi')
  // Whatever reaches Rafi about the call, on pages and by mail, and what the guest is sent.
  const told = [
    await rafi.rpc('hiring.calls', {}),
    await rafi.rpc('projects.mywork'),
    await rafi.rpc('notify.list'),
    company.mailsTo('rafi@meghna.test'),
    company.mailsTo('guest@partner.test'),
  ].map(one => JSON.stringify(one))
  for (const text of told) expect(text).not.toMatch(/Rina|rina@/)
  // A task still has to say whom he meets, so it gives the number of the application in place of
  // the name.
  expect(told[1]).toContain(`Candidate ${application}`)
})

test('whoever holds a call by phone gets the number, and nothing else of a blind candidate', async () => {
  const { application, wanted } = await withApplicant({ blind: true })
  const [nila, rafi] = [company.as('nila'), company.as('rafi')]
  const phone = '01712-345678'
  const { id } = await nila.rpc('hiring.call.save', { ...wanted, mode: 'phone' })
  await company.pass({ seconds: 1 })
  const toRing = `Call Candidate ${application} on ${phone}.`
  const toPanel = company.lastMail('rafi@meghna.test')
  // The number stands in the text of the mail and again in the event, so he has it at hand from
  // his calendar too.
  for (const place of ['\n', 'DESCRIPTION:']) expect(toPanel).toContain(place + toRing)
  // The name is empty while the number is there: ringing somebody doesn't lift the blind.
  expect((await rafi.rpc('hiring.calls', {})).items[0]?.people).toMatchObject([{ name: '', phone }])

  // a company that isn't known yet sends strangers no numbers
  expect(company.lastMail('guest@partner.test')).toContain('By phone: ask Rafi Islam for the number.')
  const invitation = company.lastMail(RINA)
  expect(invitation).toContain('We call you on the number that you gave.')
  // Advice for joining a video call has no place in an invitation to a phone call.
  expect(invitation).not.toContain('join 5 minutes early')

  // Neither the manager, who isn't on the panel, nor Rafi's other pages give the number away, and
  // searching for it doesn't bring it up.
  const others = [
    ...[await nila.rpc('hiring.calls', {}), await nila.rpc('hiring.app.get', application)],
    ...[await rafi.rpc('hiring.apps', {}), await rafi.rpc('hiring.apps', { q: phone })],
    ...[await rafi.rpc('projects.mywork'), await rafi.rpc('notify.list')],
  ]
  for (const told of others) expect(JSON.stringify(told)).not.toContain(phone)
  await nila.rpc('hiring.call.cancel', id, '')
  // With the call cancelled there is nobody to ring, so the number goes from his list as well.
  expect(JSON.stringify(await rafi.rpc('hiring.calls', {}))).not.toContain(phone)

  // Two weeks on, the company counts as known: a new call now gives the number to the applicant
  // and the guest outright.
  await company.pass({ days: 14 })
  await nila.rpc('hiring.call.save', { ...wanted, mode: 'phone', startsAt: '2026-12-20T15:00' })
  await company.pass({ seconds: 1 })
  expect(company.lastMail(RINA)).toContain(`We call you on ${phone}.`)
  expect(company.lastMail('guest@partner.test')).toContain(toRing)
})

// Each row puts one fault into a request that is otherwise fine, so the sentence proves which
// check refused it. The first start is half an hour before the test's clock.
test.each([
  ['a time that has passed', { startsAt: '2026-12-01T09:30' }, 'This time has passed'],
  ['half a link', { link: 'meet.example.com/abc' }, 'Paste the whole meeting link'],
  ['a script', { link: 'javascript:alert(1).x' }, 'Paste the whole meeting link'],
  ['nobody', { applicationIds: [] }, 'Pick who'],
  ['a step of no call', { stepId: 's9' }, 'no such call'],
])('a call with %s is refused', async (_what, fault, sentence) => {
  const { wanted } = await withApplicant()
  await expect(company.as('nila').rpc('hiring.call.save', { ...wanted, ...fault })).rejects.toThrow(sentence)
})

test('the link of an invitation confirms without signing in, until the call moves or is off', async () => {
  const { wanted } = await withApplicant()
  const nila = company.as('nila')
  const { id } = await nila.rpc('hiring.call.save', wanted)
  // Lets the mail go out and takes the key from the link in the latest one.
  const keyMailed = async () => {
    await company.pass({ seconds: 1 })
    return /rsvp\?t=([\w-]+)/.exec(company.lastMail(RINA))?.[1] ?? ''
  }
  // A session with nobody signed in, as when the link is opened straight from a mail.
  const confirm = (key: string) => company.with({}).rpc('cand.rsvp.link', key)
  const first = await keyMailed()
  expect(await confirm(first)).toEqual({
    ...{ rsvp: 'yes', company: 'Meghna Trading', job: 'Sales Executive', startsAt: '2026-12-03T15:00:00' },
  })
  await nila.rpc('hiring.call.save', { ...wanted, id, startsAt: '2026-12-04T11:00' })
  // The move ended the first key, so a press on the old mail can't confirm a time she was never
  // asked about.
  await expect(confirm(first)).rejects.toMatchObject({ code: 'notfound' })
  const second = await keyMailed()
  await nila.rpc('hiring.call.cancel', id, '')
  // The second key still opens after the cancellation, but no longer says yes.
  expect(await confirm(second)).toMatchObject({ rsvp: 'no' })
})

test('an interview apart from the steps is sent, sent anew and cancelled', async () => {
  const { rina, application } = await withApplicant({ blind: true })
  const nila = company.as('nila')
  await nila.rpc('hiring.interview.send', application, INVITE)
  // Sent again without a time: the same invite counts as sent twice, and its old time is gone.
  const { interview } = await nila.rpc('hiring.interview.send', application, { ...INVITE, at: '' })
  expect(interview).toMatchObject({ times: 2, at: '', sentBy: 'Nila Das' })
  await company.pass({ seconds: 1 })
  const [first = '', second = ''] = company.mailsTo(RINA).filter(mail => mail.includes('we would like'))
  expect(first).toContain('Subject: Come, Rina')
  // As there is no time any more, the second mail strikes the first event out of her calendar
  // under the same id.
  expect(calendarIn(second)).toMatchObject({ id: calendarIn(first).id, method: 'CANCEL' })
  const { id } = (await rina.rpc('cand.me')).apps[0] ?? { id: '' }
  expect((await rina.rpc('cand.app', id)).interview).toMatchObject({ at: '', link: INVITE.link })

  // an answer by mail would tell who they are, so they ask on their page
  await rina.rpc('cand.interview.wish', id, 'Any day after 5 pm')
  expect((await nila.rpc('hiring.app.get', application)).interview?.wish).toBe('Any day after 5 pm')
  const told = JSON.stringify(await nila.rpc('notify.list'))
  // Nila reads of the wish under the number of the application, since the job is blind.
  expect(told).toContain(`Candidate ${application} asks for another time`)
  expect(told).not.toContain('Rina')

  // Once cancelled, the invite is gone for the company and for the applicant alike.
  expect((await nila.rpc('hiring.interview.cancel', application)).interview).toBeUndefined()
  expect((await rina.rpc('cand.app', id)).interview).toBeUndefined()
})

test('an applicant who changes their answer all day long stops ringing the panel', async () => {
  const { rina, wanted, application } = await withApplicant()
  const nila = company.as('nila')
  const { id } = await nila.rpc('hiring.call.save', wanted)
  await nila.rpc('hiring.interview.send', application, INVITE)
  // Her own pages know the application by an id of their own, which a wish needs; an answer to a
  // call goes by the id of the call.
  const [{ id: uid } = { id: '' }] = (await rina.rpc('cand.me')).apps
  // Switches between yes and no, because the same answer given again would change nothing and ring
  // nobody.
  const answer = (time: number) => rina.rpc('cand.call.rsvp', id, time % 2 ? 'yes' : 'no', '')
  const wish = (time: number) => rina.rpc('cand.interview.wish', uid, `After ${time}`)
  // Ten changes go through and the eleventh has to wait. Answers and wishes are counted apart:
  // after the answers are used up, ten wishes still pass.
  for (const change of [answer, wish]) {
    for (let time = 0; time < 10; time++) await change(time)
    await expect(change(10)).rejects.toMatchObject({ code: 'wait' })
  }
  // A day and an hour later she may answer again; it is 11:00 on 2 December, and the call is still
  // ahead.
  await company.pass({ hours: 25 })
  await answer(10)
})

test('days on which the company is closed are known before a call is booked', async () => {
  // from Tuesday 1 December on, closed on Fridays
  company.inside(call => {
    // One holiday of the whole company and one that is optional. Only the first may show up below,
    // with its name.
    call.records(Holidays).add({ day: '2026-12-08', name: 'Founders’ day', kind: 'company' } as never)
    call.records(Holidays).add({ day: '2026-12-09', name: 'Optional day', kind: 'optional' } as never)
  })
  // Fridays come without a name. The list reaches past the 11th, but stops before Friday 18
  // December.
  expect(await company.as('nila').rpc('hiring.calls.closed')).toEqual([
    { day: '2026-12-04', holiday: '' },
    { day: '2026-12-08', holiday: 'Founders’ day' },
    { day: '2026-12-11', holiday: '' },
  ])
})

test('the calls of an interviewer whose account was deleted go to their manager, and no mail looks for them', async () => {
  const { wanted } = await withApplicant()
  const nila = company.as('nila')
  // Set in February, so that the call is still ahead when the account is gone after thirty days.
  const { id } = await nila.rpc('hiring.call.save', { ...wanted, startsAt: '2027-02-03T15:00' })
  await company.as('rafi').rpc('account.delete.request', { confirm: 'DELETE', reason: '' })
  await company.pass({ days: 30 })
  // Tanvir stands where Rafi was, and the guest is untouched.
  expect(company.inside(call => interviewFor(call, id)?.team)).toEqual([
    'tanvir@meghna.test',
    'guest@partner.test',
  ])
  // Reads the mails from the folder they are written to, as one without an address wouldn't turn
  // up under anybody's.
  const outbox = join(company.office.settings.data, 'outbox')
  const before = readdirSync(outbox)
  // The request still carries Rafi's id on its panel, as a page opened before the deletion would.
  await nila.rpc('hiring.call.save', { ...wanted, id, startsAt: '2027-02-04T15:00' })
  await company.pass({ seconds: 1 })
  const sent = readdirSync(outbox).filter(file => !before.includes(file))
  // an older page names him again: the applicant, the guest, the hiring manager, who stands in, and his own, who is excused
  expect(sent).toHaveLength(4)
  // No mail may go out with an empty address.
  for (const file of sent) expect(readFileSync(join(outbox, file), 'utf8')).toMatch(/^To: \S/m)
})
