/*
 * Plays reviews through from outside, with a test company whose clock is set by hand. People punch
 * or are absent, some time is passed so that the queued work gets done, and then the reviewer's
 * list, the bell or a single review is compared. The setup allows one late a month and no absence,
 * so two late days or one missed day are enough; tests about other rules save the policy again
 * with their own limit. Local times carry +06:00, while those ending in Z are six hours behind
 * them.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { WorkPattern } from '../../../model/time/work-pattern'
import { DETAILS_ID, Details } from '../../kernel/company-details'
import { People } from '../../people'
import { openTestCompany, type TestCompany } from '../../testing'
import { PersonPlaces } from '../places/place-records'

const WEEK = { period: 'week', from: '', to: '', dept: '', team: '', personId: '' } as const
/** Each time a little different, as a phone finds it. */
const here = () => ({ lat: 23.79 + Math.random() / 1e4, lng: 90.41, acc: 20, ts: 0, dev: 'phone' }) as const

let company: TestCompany
let rafi: string

beforeEach(async () => {
  // This is 08:00 local time on a Tuesday, before work starts.
  company = openTestCompany({ now: '2026-12-01T02:00:00Z' })
  // Start dates years back keep both out of the quiet first seven days.
  const { id: managerId } = company.add({ name: 'Nusrat Jahan', role: 'manager', startDate: '2020-01-05' })
  rafi = company.add({ name: 'Rafi Ahmed', role: 'member', managerId, startDate: '2020-01-05' }).id
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  // The policy is read first and saved back with two limits changed, so the other rules stay as
  // they were.
  const { policy } = await company.as('ayesha').rpc('time.hours', { ...WEEK, at: '2026-12-01' })
  await company.as('ayesha').rpc('time.policy.save', { ...policy, latesMonth: 1, absentMonth: 0 })
})
afterEach(() => company.close())

async function checkIn(day: string, time: string) {
  company.clock.now = new Date(`${day}T${time}:00+06:00`)
  await company.as('rafi').rpc('time.punch', 'in', here())
  // The punch only queues the look at the day; passing a second lets it run before anything is
  // compared.
  await company.pass({ seconds: 1 })
}
/**
 * Called without a filter, so only active reviews come back: one that is dismissed drops out of
 * this list.
 */
const open = async (who = 'nusrat') => (await company.as(who).rpc('time.reviews.list', {})).items
const bellOf = async (who: string) =>
  (await company.as(who).rpc('notify.list', 9)).items.map(({ text }) => text)

test('one late more than allowed opens a review, which goes from asked to recorded', async () => {
  // 40 minutes late, but it is the first of the month and one is allowed.
  await checkIn('2026-12-01', '09:40')
  expect(await open()).toEqual([])
  // The second late of the month goes over the limit, though it is shorter than the first.
  await checkIn('2026-12-02', '09:30')
  const [review] = await open()
  const id = review?.id ?? ''
  expect(review).toMatchObject({ status: 'open', reason: 'In at 09:30, 30m after the start.' })
  // The bell puts the day before the sentence, which the review's own reason doesn't.
  expect(await bellOf('rafi')).toContain(
    'Wed 2 Dec: In at 09:30, 30m after the start. Tell your manager what happened.',
  )
  // The question goes to the bell alone, not out by mail.
  expect(company.mailsTo('rafi@meghna.test')).toEqual([])

  const { ask } = await company.as('nusrat').rpc('time.reviews.get', id)
  expect(ask).toBe('Can you tell me why you started late on Wed 2 Dec?')
  const own = await company.as('rafi').rpc('time.reviews.get', id)
  // The person under review doesn't get the findings, not even as an empty list.
  expect(own.reasons).toBeUndefined()
  expect(own.can).toMatchObject({ reply: true, dismiss: false, record: false })
  // The refusal has to come from the method too, not just from the can flags that steer the
  // screen.
  await expect(company.as('rafi').rpc('time.reviews.dismiss', id, 'explained', '')).rejects.toMatchObject({
    code: 'forbidden',
  })
  await company.as('rafi').rpc('time.reviews.reply', id, 'The bridge was closed')
  expect(await bellOf('nusrat')).toContain('Rafi Ahmed explained Wed 2 Dec: The bridge was closed')

  expect((await company.as('nusrat').rpc('time.reviews.record', id, 'Second time')).status).toBe('recorded')
  const { items } = await company.as('rafi').rpc('time.reviews.record_for', rafi)
  // Only the second day is on record, and the reply comes along with it.
  expect(items).toMatchObject([{ kinds: ['time.late_in'], reply: 'The bridge was closed', canReply: true }])
  // Reopened after an explanation, it goes back to replied and not to open.
  expect((await company.as('nusrat').rpc('time.reviews.reopen', id)).status).toBe('replied')
})

test.each([
  { pausedAt: '16:00', when: 'within their hours' },
  { pausedAt: '18:20', when: 'while they were still there' },
])('nobody is asked about days on which the company was paused $when', async ({ pausedAt }) => {
  const { policy } = await company.as('ayesha').rpc('time.hours', { ...WEEK, at: '2026-12-01' })
  // With no missed check-out allowed, the open day of 1 December would be asked about if the pause
  // didn't count.
  await company.as('ayesha').rpc('time.policy.save', { ...policy, missedOutMonth: 0 })
  const turn = async (state: 'active' | 'suspended', at: string) => {
    company.clock.now = new Date(`${at}:00+06:00`)
    // The state is changed in the records directly, and the second that follows lets the service
    // take notice.
    company.inside(call => call.records(Details).change(DETAILS_ID, { state }))
    await company.pass({ seconds: 1 })
  }
  // Checked in and never out: the company is paused either before the hours end or after them,
  // with the person still in.
  await checkIn('2026-12-01', '09:00')
  await turn('suspended', `2026-12-01T${pausedAt}`)
  // These four days pass during the pause and have no check-in either.
  await company.pass({ days: 4 })
  await turn('active', '2026-12-06T12:00')
  await company.pass({ days: 2 })
  // The 6th doesn't count, as the company came back only at noon. The 7th is the first full day
  // without a check-in, and it is closed on the morning of the 8th.
  expect((await open()).map(({ day }) => day)).toEqual(['2026-12-07'])
})

test('who leaves for lunch has not left early: that is known only once the day is closed', async () => {
  const { policy } = await company.as('ayesha').rpc('time.hours', { ...WEEK, at: '2026-12-01' })
  // Not a single early leave is allowed, so the very first one has to show.
  await company.as('ayesha').rpc('time.policy.save', { ...policy, earlyMonth: 0 })
  const punch = async (direction: 'in' | 'out', at: string) => {
    company.clock.now = new Date(`${at}:00+06:00`)
    await company.as('rafi').rpc('time.punch', direction, here())
    await company.pass({ seconds: 1 })
  }
  // The first day runs to 18:00, the second stops at 15:00. Both have a gap from 13:00 to 13:50
  // that looks like leaving early while it lasts.
  for (const [day, last] of [
    ['2026-12-01', '18:00'],
    ['2026-12-02', '15:00'],
  ]) {
    await punch('in', `${day}T09:00`)
    await punch('out', `${day}T13:00`)
    await punch('in', `${day}T13:50`)
    await punch('out', `${day}T${last}`)
    // Even after the last check-out at 15:00 nothing is open, since the person could still come
    // back that day.
    expect(await open()).toEqual([])
  }
  // 10:00 local time, the hour at which the day before is closed.
  company.clock.now = new Date('2026-12-03T04:00:00Z')
  await company.pass({ seconds: 1 })
  // Closing looks at the whole staff, so the list is searched for this person. The 3 hours run
  // from 15:00 to 18:00.
  expect((await open()).find(({ personId }) => personId === rafi)).toMatchObject({
    reason: 'Out at 15:00, 3h before the end.',
  })
})

test('who comes on a day of leave is asked about it, not who goes home and asks for the day then', async () => {
  const { types } = await company.as('rafi').rpc('time.boot')
  const typeId = types.find(({ name }) => name === 'Sick leave')?.id ?? ''
  const takeLeave = async (day: string) => {
    const wish = { typeId, start: day, end: day, half: 'none', reason: 'My child has a fever' } as const
    const { id, rev } = await company.as('rafi').rpc('time.leave.request', wish)
    // The approval names the revision that the request returned.
    await company.as('nusrat').rpc('time.leave.decide', id, 'approve', '', { seen: rev })
    await company.pass({ seconds: 1 })
  }
  await checkIn('2026-12-01', '09:00')
  company.clock.now = new Date('2026-12-01T10:30:00+06:00')
  await company.as('rafi').rpc('time.punch', 'out', here())
  // The leave comes after the check-in and check-out, so the morning's work is no breach.
  await takeLeave('2026-12-01')
  expect(await open()).toEqual([])

  // Here the order is turned round: the leave is approved first, and the check-in comes on top of
  // it.
  await takeLeave('2026-12-02')
  await checkIn('2026-12-02', '09:00')
  expect(await open()).toMatchObject([{ day: '2026-12-02', reason: 'In at 09:00 on a day of leave.' }])
})

test('a day without a check-in is found in the morning after, and closes itself when it is put right', async () => {
  // 11:00 local time, past the hour of closing. The 24 hours that follow take in 10:00 on the 2nd,
  // when the 1st is closed.
  company.clock.now = new Date('2026-12-01T05:00:00Z')
  await company.pass({ hours: 24 })
  const [review] = await open()
  expect(review).toMatchObject({ day: '2026-12-01', level: 'serious' })
  // The manager enters the missing times, which removes the only finding.
  await company.as('nusrat').rpc('time.attendance.edit', rafi, '2026-12-01', '09:00', '18:00', 'Phone broken')
  await company.pass({ seconds: 1 })
  expect(await open()).toEqual([])
  // Nobody dismissed it, so the view shows the service as the one who closed it.
  expect(await company.as('nusrat').rpc('time.reviews.get', review?.id ?? '')).toMatchObject({
    status: 'dismissed',
    closedBy: 'VexoKX',
  })

  // One more morning passes and brings up the 2nd, which has no check-in either.
  await company.pass({ hours: 24 })
  expect(await open()).toMatchObject([{ day: '2026-12-02' }])
  const holiday = { day: '2026-12-02', name: 'Flood', kind: 'company' } as const
  // A holiday entered afterwards clears the day just as corrected times do.
  await company.as('ayesha').rpc('time.holidays.save', holiday)
  await company.pass({ seconds: 1 })
  expect(await open()).toEqual([])
})

test('who checks in as the day before is closed doesn’t put that off', async () => {
  await company.pass({ hours: 3 })
  // One second before the 1st is closed. The check-in sets off a look at the 2nd, which plans the
  // daily run as well.
  company.clock.now = new Date('2026-12-02T09:59:59+06:00')
  await company.as('rafi').rpc('time.punch', 'in', here())
  // Two seconds lead past 10:00, so both the look at the new day and the daily run come due.
  await company.pass({ seconds: 2 })
  // Had the check-in moved the daily run to the next morning, the 1st would be missing here.
  expect((await open()).map(({ day }) => day)).toContain('2026-12-01')
})

test('who answers for a team hears once of all who didn’t come, less those whose day was put right', async () => {
  const { managerId } = company.inside(call => call.records(People).need(rafi))
  // With the three added here, four people of the team stay away.
  for (const name of ['Lipi Akter', 'Karim Uddin', 'Mina Das'])
    company.add({ name, role: 'member', managerId, startDate: '2020-01-05' })
  const nextMorning = async () => {
    company.clock.now = new Date(company.clock.now.getTime() + 86_400_000)
    await company.pass({ seconds: 1 })
  }
  // Five seconds past 10:00 local time, so a step of one day lands just after the closing of the
  // day before.
  company.clock.now = new Date('2026-12-01T04:00:05Z')
  await nextMorning()
  // The manager was absent as well, but her own review isn't in her list.
  expect(await open()).toHaveLength(4)
  const ownQuestion = 'Tue 1 Dec: No check-in on a working day and no leave. Tell your manager what happened.'
  // Right after closing she has only the question about her own day; the word about her team isn't
  // there yet.
  expect(await bellOf('nusrat')).toEqual([ownQuestion])
  // Put right before the team's message goes out, so the message has to leave this person out:
  // four less one makes three.
  await company.as('nusrat').rpc('time.attendance.edit', rafi, '2026-12-01', '09:00', '18:00', 'Phone broken')
  await company.pass({ hours: 1 })
  const { items } = await company.as('nusrat').rpc('notify.list', 9)
  // The latest comes first, and the message about three people is a single one.
  expect(items).toMatchObject([
    { text: "3 people of your team didn't check in on Tue 1 Dec.", link: 'time.approvals' },
    { text: ownQuestion },
  ])
})

test("somebody's first week on another pattern is quiet, not that of a rule that only moved", async () => {
  const owner = company.as('ayesha')
  const { templates } = await owner.rpc('time.patterns.list')
  // The job title decides which of the two patterns below applies.
  company.inside(call => call.records(People).change(rafi, { jobTitle: 'Operator' }))
  for (const [key, title] of [
    ['factory', 'Operator'],
    ['office', 'Driver'],
  ]) {
    const { body, name = '' } = templates.find(one => one.key === key) ?? {}
    const { pattern } = await owner.rpc('time.patterns.save', { ...(body as WorkPattern), name }, '')
    // Both patterns start on 1 December, so the 7th is the last quiet day.
    const given = { patternId: pattern.id, scope: 'title' as const, keys: [title ?? ''], from: '2026-12-01' }
    await owner.rpc('time.patterns.assign', { ...given, consent: [] })
  }
  for (const day of ['2026-12-01', '2026-12-02', '2026-12-07']) await checkIn(day, '08:40')
  // Three late days would be over the limit of one, but all fall within the first seven days on
  // the pattern, as do the days missed between them.
  expect(await open()).toEqual([])

  company.clock.now = new Date('2026-12-08T07:00:00+06:00')
  const { rules } = await company.as('ayesha').rpc('time.patterns.list')
  const order = rules.filter(({ scope }) => scope === 'title').map(({ id }) => id)
  // Turning the order round moves the rules without giving the person another pattern.
  await company.as('ayesha').rpc('time.patterns.rules.order', order.reverse())
  await checkIn('2026-12-08', '08:40')
  // Seven days back is 1 December, on the same pattern, so the quiet time is over. The moved rule
  // doesn't start it anew.
  expect(await open()).toMatchObject([{ day: '2026-12-08' }])

  company.inside(call => {
    // The old position is kept up to the 8th, so that looking back seven days from the 9th still
    // finds the Operator's pattern.
    const before = { ...call.records(People).need(rafi), to: '2026-12-08' }
    call.records(People).change(rafi, { jobTitle: 'Driver', formerPositions: [before] })
  })
  await checkIn('2026-12-09', '09:40')
  // The 9th is late as well, but it is the first day on the Driver's pattern and stays quiet.
  expect(await open()).toMatchObject([{ day: '2026-12-08' }])
})

// The first break lies within the window of 13:00 to 14:30; the second starts 20 minutes too soon,
// though it ends inside.
test.each([
  ['13:10', '13:50', []],
  ['12:40', '13:20', ['Break at 12:40–13:20, meant between 13:00 and 14:30.']],
])('a break at %s is asked about where hours are kept for it', async (from, to, reasons) => {
  const ayesha = company.as('ayesha')
  const { patterns } = await ayesha.rpc('time.patterns.list')
  const { id = '', name = '', body } = patterns[0] ?? {}
  const breakWindow = { start: '13:00', end: '14:30' }
  // Saved under its own id, so the pattern already in use gets the window from 1 December on.
  await ayesha.rpc('time.patterns.save', { ...(body as WorkPattern), id, name, breakWindow }, '2026-12-01')
  await checkIn('2026-12-02', '09:00')
  for (const [direction, time] of [
    ['break', from],
    ['back', to],
  ] as const) {
    company.clock.now = new Date(`2026-12-02T${time}:00+06:00`)
    await company.as('rafi').rpc('time.punch', direction, here())
  }
  await company.pass({ seconds: 1 })
  // The 1st had no check-in and may be open too, so only reviews of the 2nd are compared.
  expect((await open()).filter(({ day }) => day === '2026-12-02').map(({ reason }) => reason)).toEqual(
    reasons,
  )
})

test('positions that no phone would give open a review', async () => {
  const punch = async (direction: 'in' | 'out', time: string, changed = {}) => {
    company.clock.now = new Date(`${time}:00+06:00`)
    await company.as('rafi').rpc('time.punch', direction, { ...here(), ...changed })
    await company.pass({ seconds: 1 })
  }
  // One fixed position, unlike here(), which varies a little each time.
  const pin = { lat: 23.7512345, lng: 90.4123456 }
  await punch('in', '2026-12-01T09:00', pin)
  await punch('out', '2026-12-01T18:00', pin)
  // The same position twice within one day isn't held against anybody yet.
  expect(await open()).toEqual([])

  await punch('in', '2026-12-02T09:00', pin)
  // Ten minutes later the position is more than a degree of latitude away, well over 100 km, with
  // an accuracy of one metre.
  await punch('out', '2026-12-02T09:10', { lat: 24.9, acc: 1 })
  const [review] = await open()
  const { reasons, mismatch, ask } = await company.as('nusrat').rpc('time.reviews.get', review?.id ?? '')
  // Each finding names the punches it rests on: the repeated position the check-in, the impossible
  // trip both, the perfect accuracy the check-out.
  expect(reasons?.map(({ key, eventIds }) => [key, ...eventIds])).toEqual([
    ['pin.repeat', 'in'],
    ['loc.travel.impossible', 'in', 'out'],
    ['pin.perfect', 'out'],
  ])
  // Findings about places mark the review as a mismatch, and no first question is suggested for
  // them.
  expect([mismatch, ask]).toEqual([true, ''])
})

test('the service asks people while they work, and once a day', async () => {
  // Takes the day in front of the first colon from messages that ask for an explanation, and drops
  // all others.
  const asked = async () =>
    (await bellOf('rafi')).flatMap(text => text.match(/^(.*?): .* Tell your manager/)?.[1] ?? [])
  const at = async (time: string) => {
    company.clock.now = new Date(`${time}:00+06:00`)
    await company.pass({ seconds: 1 })
    return asked()
  }
  const owner = company.as('ayesha')
  // The finding below concerns the position, so it would not be asked about without this setting.
  await owner.rpc('time.settings.save', { autoAskLocation: true })
  const { types } = await owner.rpc('time.boot')
  const [saturday, typeId = ''] = ['2026-12-05', types.find(({ rule }) => rule !== 'none')?.id]
  // Leave on the Saturday adds a second free day, after the Friday.
  const leave = {
    personId: rafi,
    typeId,
    start: saturday,
    end: saturday,
    half: 'none',
    reason: 'Family',
  } as const
  await owner.rpc('time.leave.request', leave)
  const { policy } = await owner.rpc('time.hours', { ...WEEK, at: '2026-12-01' })
  await owner.rpc('time.policy.save', { ...policy, latesMonth: 0 })

  for (const day of ['2026-12-01', '2026-12-02', '2026-12-03']) await checkIn(day, '09:00')
  company.clock.now = new Date('2026-12-03T18:05:00+06:00')
  // Only the accuracy is out of the ordinary, and at 18:05 the working day is over.
  await company.as('rafi').rpc('time.punch', 'out', { ...here(), acc: 1 })
  // The review exists by now, but the question waits for working time.
  expect(await at('2026-12-03T18:06')).toEqual([])
  const [review] = (await open()).filter(({ day }) => day === '2026-12-03')
  // As long as nobody has asked, the review can't be recorded either.
  expect(await company.as('nusrat').rpc('time.reviews.get', review?.id ?? '')).toMatchObject({
    personAskedAt: '',
    can: { record: false },
  })
  // Neither the day off nor the day of leave brings the question.
  expect(await at('2026-12-04T12:00')).toEqual([])
  expect(await at('2026-12-05T12:00')).toEqual([])
  // One minute before work starts it is still held back; at 09:00 it goes out.
  expect(await at('2026-12-06T08:59')).toEqual([])
  expect(await at('2026-12-06T09:00')).toEqual(['Thu 3 Dec'])
  // The late check-in opens another review on a day on which a question was already put.
  await checkIn('2026-12-06', '09:30')
  expect((await open()).map(({ day }) => day)).toContain('2026-12-06')
  // The new review has to wait: one question a day is the limit, even during working hours.
  expect(await at('2026-12-06T17:00')).toEqual(['Thu 3 Dec'])
  // The second question follows the next morning and is listed first, being the latest.
  expect(await at('2026-12-07T09:00')).toEqual(['Sun 6 Dec', 'Thu 3 Dec'])
})

test('whoever came back under review is asked then; whoever left meanwhile never is', async () => {
  const at = async (time: string) => {
    company.clock.now = new Date(`${time}:00+06:00`)
    await company.pass({ seconds: 1 })
  }
  const owner = company.as('ayesha')
  const { managerId } = company.inside(call => call.records(People).need(rafi))
  const { id: lipi } = company.add({ name: 'Lipi Akter', role: 'member', managerId, startDate: '2020-01-05' })
  await checkIn('2026-12-02', '09:00')
  // both stayed away on Thursday, which is found on their day off
  await at('2026-12-04T10:00')
  const reviews = (await open()).filter(({ day }) => day === '2026-12-03')
  // Looks a review up by its id, as it may have left the list of active ones by then.
  const askedAt = async (person: string) => {
    const { id = '' } = reviews.find(({ personId }) => personId === person) ?? {}
    return (await company.as('nusrat').rpc('time.reviews.get', id)).personAskedAt
  }
  const { types } = await owner.rpc('time.boot')
  const leave = { start: '2026-12-03', end: '2026-12-03', half: 'none', reason: 'Ill' } as const
  const typeId = types.find(({ rule }) => rule !== 'none')?.id ?? ''
  // The leave covers the missed Thursday afterwards; its id is kept so that it can be cancelled
  // further down.
  const { id } = await owner.rpc('time.leave.request', { ...leave, personId: rafi, typeId })
  company.inside(call => call.records(People).change(lipi, { status: 'Left', lastDay: '2026-12-04' }))
  await at('2026-12-05T09:00')
  // Work has started, but the leave explains the one absence and the other person has left, so
  // neither is asked.
  expect([await askedAt(rafi), await askedAt(lipi)]).toEqual(['', ''])
  await at('2026-12-05T12:00')
  // Without the leave the absence is unexplained again, and this happens in the middle of working
  // time.
  await owner.rpc('time.leave.cancel', id, 'Not ill after all')
  await company.pass({ seconds: 1 })
  // 06:00 in UTC is 12:00 local time: the question goes out at once and doesn't wait for the next
  // morning.
  expect(await askedAt(rafi)).toMatch(/^2026-12-05T06:00/)
})

test.each([
  ['Office 9–6, Sun–Thu', 1],
  ['Paid for results', 0],
])('on “%s”, a check-in away from home and office opens %i reviews', async (name, count) => {
  const owner = company.as('ayesha')
  const { policy } = await owner.rpc('time.hours', { ...WEEK, at: '2026-12-01' })
  // The first check-in elsewhere counts, while 40 missed check-outs are more than a month has
  // days, so the missing one can't add a finding.
  await owner.rpc('time.policy.save', { ...policy, elsewhereMonth: 0, missedOutMonth: 40 })
  // The pattern is new from 1 December, and its first days would be quiet otherwise.
  await owner.rpc('time.settings.save', { settlingIn: false })
  const { templates } = await owner.rpc('time.patterns.list')
  const body = templates.find(template => template.name === name)?.body as WorkPattern
  const { pattern } = await owner.rpc('time.patterns.save', { ...body, name: 'Theirs' }, '')
  const given = { patternId: pattern.id, scope: 'person' as const, keys: [rafi], from: '2026-12-01' }
  await owner.rpc('time.patterns.assign', { ...given, consent: [] })
  // Home is about one and a half degrees of latitude from where here() puts the phone, far too
  // much to pass for the same place.
  company.inside(call =>
    call
      .records(PersonPlaces)
      .add({ personId: rafi, kind: 'home', src: 'map', lat: 22.3, lng: 91.8, place: '' }),
  )
  await checkIn('2026-12-01', '09:00')
  const own = { ...WEEK, period: 'month', at: '2026-12-01', personId: rafi } as const
  const { flags } = await company.as('nusrat').rpc('time.hours', own)
  // The reviewer's list and the flags in the month's hours have to agree: one each on fixed hours,
  // none where results are paid.
  expect([(await open()).length, flags.flat().length]).toEqual([count, count])
})
