/*
 * Runs the reviews of weeks and months end to end in a test company whose clock is set by hand.
 * Before each test a new company gets a manager, Nusrat, with Rafi and Mita under her, and Ayesha
 * saves settings and policy. A test then sets its limits, moves the clock, brings in attendance
 * and reads the waiting reviews as Nusrat. The hour matters: at 10:00 lastClosedDay moves on to
 * the day before.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { daysOf, weekdayOf } from '../../../model/dates'
import { type TimePolicy, USUAL_POLICY } from '../../../model/time/policy'
import type { NewWarning } from '../../../model/time/warnings'
import { openTestCompany, type TestCompany } from '../../testing'

let company: TestCompany
let rafi: string
let mita: string

beforeEach(async () => {
  company = openTestCompany({ now: '2026-11-01T02:00:00Z' })
  const { id: managerId } = company.add({ name: 'Nusrat Jahan', role: 'manager', startDate: '2020-01-05' })
  rafi = company.add({ name: 'Rafi Ahmed', role: 'member', managerId, startDate: '2020-01-05' }).id
  mita = company.add({ name: 'Mita Das', role: 'member', managerId, startDate: '2020-01-05' }).id
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  await allow({})
})
afterEach(() => company.close())

/** Absences are left out where a test doesn't set them. */
const allow = (policy: Partial<TimePolicy>) =>
  company
    .as('ayesha')
    .rpc('time.policy.save', { ...USUAL_POLICY, off: ['absentMonth', 'absentRun'], ...policy })

/**
 * Takes local time and adds the offset itself: '2026-11-14T10:00' is 04:00 UTC.
 */
async function moveTo(moment: string) {
  company.clock.now = new Date(`${moment}+06:00`)
  await company.pass({ seconds: 1 })
}
const importDays = async (who: string, days: string[], from: string, to: string) => {
  const rows = days.map(day => ({ who, day, in: from, out: to }))
  expect(await company.as('ayesha').rpc('time.attendance.import', rows)).toMatchObject({ skipped: [] })
  await company.pass({ seconds: 1 })
}
/**
 * One line for each review, in the order of the list, so that comparing the whole array also shows
 * that nothing else is waiting.
 */
const waiting = async () =>
  (await company.as('nusrat').rpc('time.reviews.list', {})).items.map(({ period, day, name, reason }) =>
    [name.split(' ')[0], period, day, reason].join(' | '),
  )
const bellOf = async (who: string) =>
  (await company.as(who).rpc('notify.list', 99)).items.map(({ text }) => text)

const FRIDAY = 5
/** Saturday to Thursday */
const WEEK = ['07', '08', '09', '10', '11', '12'].map(day => `2026-11-${day}`)
/**
 * Six days from 08:00 to 20:00 span 72 hours; 66 means that one hour of each day doesn't count.
 */
const TOO_LONG = 'Rafi | week | 2026-11-07 | 66 h worked in the week of 7 Nov (58 h at most).'

test('a week over the limit is reviewed once it is over, and closes itself when its hours are put right', async () => {
  await allow({ weekMaxH: 58 })
  await moveTo('2026-11-12T21:00')
  await importDays('Rafi Ahmed', WEEK, '08:00', '20:00')
  // The week ends with this Friday, but at 23:00 lastClosedDay still gives the 12th: ten hours
  // back is the 13th, less a day. At 10:00 on the 14th it gives the 13th, and the week is
  // finished.
  await moveTo('2026-11-13T23:00')
  expect(await waiting()).toEqual([])
  await moveTo('2026-11-14T10:00')
  expect(await waiting()).toEqual([TOO_LONG])
  await moveTo('2026-11-15T10:00')
  expect(await waiting()).toEqual([TOO_LONG])

  const [{ id } = { id: '' }] = (await company.as('nusrat').rpc('time.reviews.list', {})).items
  const review = await company.as('nusrat').rpc('time.reviews.get', id)
  expect(review).toMatchObject({ timeline: [], legs: null, mismatch: false, can: { deduct: false } })
  expect(review.reasons?.map(({ label }) => label)).toEqual(['Over 58 hours this week'])
  expect(review.days).toHaveLength(6)
  expect(await bellOf('rafi')).toContain(
    '66 h worked in the week of 7 Nov (58 h at most). Tell your manager what happened.',
  )

  // 600 minutes off 66 h leave 56 h, under the 58 h allowed, so the only reason is cleared and the
  // review closes itself. The week doesn't turn short instead, as weekFindings adds deducted
  // minutes back.
  const deduction = { personId: rafi, day: '2026-11-10', minutes: 600, reason: 'Another person checked in' }
  const { id: taken } = await company.as('ayesha').rpc('time.deductions.add', deduction)
  await company.pass({ seconds: 1 })
  expect(await waiting()).toEqual([])
  expect((await company.as('nusrat').rpc('time.reviews.get', id)).thread).toMatchObject([
    { role: 'system', text: 'The week was put right, so nothing is left to review.' },
  ])
  // The 66 h hold again, and as nobody closed the review by hand, it comes back with the same
  // reason.
  await company.as('ayesha').rpc('time.deductions.withdraw', taken, 'It was them')
  await company.pass({ seconds: 1 })
  expect(await waiting()).toEqual([TOO_LONG])
})

test("a month tells what went past its limits, unless a day's review has told it", async () => {
  // One late arrival a month is free: before the 10th there was none, before the 11th one, before
  // the 12th two, so the last two days each get a review.
  await allow({ latesMonth: 1 })
  // punched, so that the second late day is asked about at once
  for (const day of ['10', '11', '12']) {
    company.clock.now = new Date(`2026-11-${day}T09:40:00+06:00`)
    await company
      .as('mita')
      .rpc('time.punch', 'in', { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'computer' })
    await company.pass({ seconds: 1 })
    await moveTo(`2026-11-${day}T18:05`)
    await company
      .as('mita')
      .rpc('time.punch', 'out', { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'computer' })
  }
  await moveTo('2026-11-29T18:00')
  // from the machine at the gate, weeks later
  await importDays('Rafi Ahmed', ['2026-11-10', '2026-11-11', '2026-11-12'], '09:30', '18:00')
  // Rafi was late on the same three dates, but imported this long afterwards they bring no review
  // of a day; it is left to the month to tell them.
  const ofDays = ['12', '11'].map(day => `Mita | day | 2026-11-${day} | In at 09:40, 40m after the start.`)
  expect(await waiting()).toEqual(ofDays)

  // From this hour November is closed. Mita has three late arrivals as well, yet gets no review of
  // the month, since those of her days have told it.
  await moveTo('2026-12-01T10:00')
  const ofMonth = 'Rafi | month | 2026-11-01 | 3 late arrivals in November 2026 (1 allowed).'
  expect(await waiting()).toEqual([...ofDays, ofMonth])

  const id = (await company.as('nusrat').rpc('time.reviews.list', {})).items.at(-1)?.id ?? ''
  await company.as('rafi').rpc('time.reviews.reply', id, 'The ferry')
  expect(await bellOf('nusrat')).toContain('Rafi Ahmed explained November 2026: The ferry')
  await company.as('nusrat').rpc('time.reviews.record', id, '')
  expect(await bellOf('rafi')).toContain('November 2026 is on your attendance record. You can add your side.')
  const { items } = await company.as('nusrat').rpc('time.reviews.record_for', rafi)
  expect(items).toMatchObject([{ period: 'month', day: '2026-11-01', labels: ['Late check-in'] }])
  expect(items[0]?.days).toEqual([
    { day: '2026-11-10', text: '30 min late' },
    { day: '2026-11-11', text: '30 min late' },
    { day: '2026-11-12', text: '30 min late' },
  ])

  const warning = {
    personId: rafi,
    topic: 'attendance',
    level: 'notice',
    reason: 'Late in November',
    facts: [],
  }
  const { id: warned } = await company
    .as('nusrat')
    .rpc('warnings.issue', { ...warning, reviews: [id] } as NewWarning)
  await expect(company.as('nusrat').rpc('time.reviews.reopen', id)).rejects.toMatchObject({
    code: 'forbidden',
  })
  await company.as('nusrat').rpc('warnings.withdraw', warned, 'The ferry was late')
  expect((await company.as('nusrat').rpc('time.reviews.get', id)).can).toMatchObject({ reopen: true })

  // what comes to light afterwards is marked, and never told by a day as well
  await company.as('nusrat').rpc('time.attendance.edit', rafi, '2026-11-15', '09:50', '', 'Gate log')
  await company.as('nusrat').rpc('time.attendance.edit', rafi, '2026-11-16', '09:50', '16:00', 'Gate log')
  await company.pass({ seconds: 1 })
  expect(await waiting()).toEqual(ofDays)
  // The finding has the key of the recorded one, so updateReview replaces its fact instead of
  // adding a second reason: 3 late days and 2 more make 5.
  const { reasons } = await company.as('nusrat').rpc('time.reviews.get', id)
  expect(reasons?.map(({ facts }) => facts)).toEqual([['5 late arrivals in November 2026 (1 allowed)']])
})

test('leave recorded afterwards clears absences, and nobody is asked about a month long past', async () => {
  // No month has 40 days, so only the run can go past its limit. The empty off is needed because
  // allow switches both absence checks off by default.
  await allow({ absentMonth: 40, absentRun: 2, off: [] })
  const { types } = await company.as('ayesha').rpc('time.boot')
  const typeId = types.find(({ rule }) => rule === 'yearly')?.id ?? ''
  const open = daysOf('2026-11-01', '2026-11-30').filter(day => weekdayOf(day) !== FRIDAY)
  await moveTo('2026-12-01T09:00')
  for (const who of ['Mita Das', 'Nusrat Jahan', 'Ayesha Rahman'])
    await importDays(who, open, '09:00', '18:00')
  // Leaves out the 28th, 29th and 30th: three open days in a row where two are allowed.
  await importDays('Rafi Ahmed', open.slice(0, -3), '09:00', '18:00')
  await moveTo('2026-12-01T10:00')
  expect(await waiting()).toEqual([
    'Rafi | month | 2026-11-01 | Absent 3 days in a row in November 2026 (2 allowed).',
  ])
  // A month's review carries the first of the month as its day, and the schedule mustn't show it
  // as a flag on that date.
  const firstDay = { from: '2026-11-01', to: '2026-11-01', show: 'all', group: 'none' } as const
  expect((await company.as('nusrat').rpc('time.schedule', firstDay)).flags).toEqual([])
  // Covers the 29th and 30th and runs on into December. The 28th stays an absence, but a run of
  // one is within the limit.
  const leave = {
    personId: rafi,
    typeId,
    start: '2026-11-29',
    end: '2026-12-02',
    half: 'none',
    reason: 'Ill',
  } as const
  const { id } = await company.as('nusrat').rpc('time.leave.request', leave)
  await company.pass({ seconds: 1 })
  expect(await waiting()).toEqual([])
  await company.as('nusrat').rpc('time.leave.cancel', id, 'Was at work elsewhere')
  await company.pass({ seconds: 1 })
  expect(await waiting()).toHaveLength(1)

  await moveTo('2027-01-20T10:00')
  // Compared with the list just before the import, as the weeks since November may have brought
  // reviews of their own.
  const before = await waiting()
  await importDays('Mita Das', open.slice(0, 5), '10:30', '18:00')
  expect(await waiting()).toEqual(before)
})

test('weekly hours are looked at when the week ends, and a day only for its least hours', async () => {
  const { templates } = await company.as('ayesha').rpc('time.patterns.list')
  const body = templates.find(({ body }) => body.arrangement === 'weekly')?.body
  if (!body) throw new Error('There is no template for weekly hours')
  // In minutes: 20 h a week with 30 min of grace, so a week is short below 19 h 30 min, and 5 h is
  // the least for a day.
  const named = { ...body, name: '20 hours', weekMin: 1200, weekGraceMin: 30, dailyMin: 300 }
  const { pattern } = await company.as('ayesha').rpc('time.patterns.save', named, '')
  await company.as('ayesha').rpc('time.patterns.assign', {
    patternId: pattern.id,
    scope: 'person',
    keys: [mita],
    from: '2026-11-02',
    consent: [],
  })
  await moveTo('2026-11-13T10:00')
  await importDays('Mita Das', WEEK.slice(0, 2), '09:00', '18:00')
  await moveTo('2026-11-14T10:00')
  // the first week with new hours is only noted
  expect(await waiting()).toEqual([])
  await moveTo('2026-11-20T10:00')
  // Two days of 9 h make 18 h, which is below the 19 h 30 min that the grace still lets pass.
  await importDays('Mita Das', ['2026-11-15', '2026-11-16'], '09:00', '18:00')
  await moveTo('2026-11-21T10:00')
  const short = 'Mita | week | 2026-11-14 | 18h of 20h worked in the week of 14 Nov.'
  expect(await waiting()).toEqual([short])
  await moveTo('2026-11-22T09:00')
  // 2 h is under the day's least of 5 h, but time.short_day waits until the day is closed, at
  // 10:00 on the 22nd.
  await importDays('Mita Das', ['2026-11-21'], '09:00', '11:00')
  await moveTo('2026-11-22T10:00')
  expect(await waiting()).toEqual(['Mita | day | 2026-11-21 | 2h worked, 5h at least.', short])
})
