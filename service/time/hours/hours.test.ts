/*
 * Runs the hours calls against a test company in which recording begins on 1 December 2026 and
 * today is the 13th. Each test enters Rafi's attendance as needed and compares what the report,
 * the list or the record says. The expected figures rest on a week from Saturday to Friday, with
 * Friday closed, and a new company is opened for each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { Page, PageAsked } from '../../../model/page'
import type { HoursPerson, HoursQuery } from '../../../model/time/hours'
import { openTestCompany, type TestCompany } from '../../testing'

let company: TestCompany
let ids: Record<string, string>

beforeEach(async () => {
  company = openTestCompany({ now: '2026-12-01T02:00:00Z' })
  // Nusrat manages Rafi but not Mita, which the tests of who sees whom rely on.
  const { id: managerId } = company.add({ name: 'Nusrat Jahan', role: 'manager', startDate: '2020-01-05' })
  const { id: rafi } = company.add({ name: 'Rafi Ahmed', role: 'member', managerId, startDate: '2020-01-05' })
  const { id: mita } = company.add({ name: 'Mita Das', role: 'member', startDate: '2020-01-05' })
  ids = { nusrat: managerId, rafi, mita }
  // Saved while the clock stands at 1 December, before it moves on, so that days count from then
  // and not from the 13th.
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, overtimeOn: true })
  company.clock.now = new Date('2026-12-13T04:00:00Z')
})
afterEach(() => company.close())

const query = (changed: Partial<HoursQuery> = {}): HoursQuery => ({
  period: 'month',
  at: '2026-12-13',
  from: '',
  to: '',
  dept: '',
  team: '',
  personId: '',
  ...changed,
})
/**
 * Enters a day for Rafi as his manager. An empty `to` leaves the day without a check-out.
 */
const came = (day: string, from: string, to: string) =>
  company.as('nusrat').rpc('time.attendance.edit', ids.rafi as string, day, from, to, 'Kept on paper')

test('hours are counted for finished days, and flags follow the policy', async () => {
  // Nine hours from 09:20 to 18:20 count as 480 minutes, so an hour is taken off for the break.
  // Each of these four days is late.
  for (const day of ['01', '02', '03', '05']) await came(`2026-12-${day}`, '09:20', '18:20')
  // Twelve hours less the break are 660 minutes, 180 above the day's 480: all the overtime
  // expected below.
  await came('2026-12-06', '09:00', '21:00')
  await came('2026-12-07', '09:00', '')
  const report = await company.as('nusrat').rpc('time.hours', query({ personId: ids.rafi as string }))

  expect(report).toMatchObject({ scope: 'team', from: '2026-12-01', to: '2026-12-31', bucketKind: 'week' })
  // five days worked, four more without a check-in, one without a check-out that counts in neither
  expect(report.totals).toMatchObject({
    workedMin: 4 * 480 + 660,
    expectedMin: 9 * 480,
    overtimeMin: 180,
    late: 4,
    onTime: 2,
    punctuality: 33.3,
    sched: 10,
    attended: 6,
    absent: 4,
    missedOut: 1,
    longDays: 1,
  })
  // The week of 5 December has 8 and 11 hours worked. The 7th has no check-out and counts in
  // neither, which leaves five days of 8 hours expected. The absent days are the 8th, 9th, 10th
  // and 12th; the closed Friday between them doesn't break the run.
  expect(report.flags.flat().map(({ text, level }) => [text, level])).toEqual([
    ['4 absent days in December 2026 (1 allowed)', 'serious'],
    ['Absent 4 days in a row in December 2026 (1 allowed)', 'serious'],
    ['19 h of 40 h worked in the week of 5 Dec (90% at least)', 'serious'],
    ['4 late arrivals in December 2026 (3 allowed)', 'over'],
  ])
  // Four late arrivals are now just allowed, and a limit is broken only above its number. The
  // other three checks are turned off.
  await company.as('ayesha').rpc('time.policy.save', {
    ...report.policy,
    latesMonth: 4,
    off: ['absentMonth', 'absentRun', 'minWeekPct'],
  })
  expect((await company.as('nusrat').rpc('time.hours', query())).flags).toMatchObject([])
})

test('a policy is not saved over what somebody else saved since it was read', async () => {
  const owner = company.as('ayesha')
  // The second round shows that a policy read again after a save can be saved, while the copy read
  // before it is refused.
  for (const latesMonth of [5, 6]) {
    const { policy } = await owner.rpc('time.hours', query())
    await owner.rpc('time.policy.save', { ...policy, latesMonth })
    await expect(owner.rpc('time.policy.save', { ...policy, latesMonth: 1 })).rejects.toMatchObject({
      code: 'stale',
    })
    // The refused save must not have left its 1 behind.
    expect((await owner.rpc('time.hours', query())).policy.latesMonth).toBe(latesMonth)
  }
})

test('people see their own hours, managers those of their people', async () => {
  const own = await company.as('rafi').rpc('time.hours', query({ period: 'week' }))
  expect(own).toMatchObject({ scope: 'self', from: '2026-12-12', bucketKind: 'day', canSetPolicy: false })
  const { items } = await company
    .as('rafi')
    .rpc('time.hours.people', query(), { by: 'name', down: false }, {})
  expect(items.map(({ name }) => name)).toEqual(['Rafi Ahmed'])
  const all = await company.as('ayesha').rpc('time.hours', query())
  // Ayesha, who comes with the test company, and the three people added above.
  expect(all).toMatchObject({ scope: 'company', canSetPolicy: true, totals: { people: 4 } })
  await expect(company.as('rafi').rpc('time.person.record', ids.mita as string)).rejects.toMatchObject({
    code: 'forbidden',
  })
  const record = await company
    .as('nusrat')
    .rpc('time.person.record', ids.rafi as string, { from: '2026-12-01', to: '2026-12-13' })
  expect(record.period?.days).toHaveLength(13)
  expect(record.months).toHaveLength(12)
  // Nothing was entered for Rafi, so of 13 days all count as absent but the two Fridays and today,
  // which isn't over.
  expect(record.months.at(-1)?.totals.absent).toBe(10)
})

test('people come page by page, in the order of any figure, and follow what is corrected', async () => {
  const read = (asked: PageAsked) =>
    company.as('ayesha').rpc('time.hours.people', query(), { by: 'worked', down: true }, asked)
  const hours = ({ items }: Page<HoursPerson>) => items.map(({ name, totals }) => [name, totals.workedMin])
  await came('2026-12-02', '09:00', '18:00')
  const first = await read({ limit: 3 })
  // People with equal figures follow by name, which leaves Nusrat for the second page.
  expect(hours(first)).toEqual([
    ['Rafi Ahmed', 480],
    ['Ayesha Rahman', 0],
    ['Mita Das', 0],
  ])
  expect(hours(await read({ limit: 3, after: first.next }))).toEqual([['Nusrat Jahan', 0]])
  await came('2026-12-02', '09:00', '16:00')
  // Seven hours less the break are 360 minutes. Figures kept from the first reading would still
  // say 480.
  expect(hours(await read({ limit: 1 }))).toEqual([['Rafi Ahmed', 360]])
})

test('the running month comes to the same as its days until today, for everybody and for some', async () => {
  for (const day of ['01', '02', '06']) await came(`2026-12-${day}`, '09:20', '20:00')
  const { types } = await company.as('ayesha').rpc('time.boot')
  const typeId = types.find(({ code }) => code === 'CL')?.id ?? ''
  // The leave runs beyond today, so a month that also counted the 14th to the 17th could differ
  // from the days until the 13th.
  const ahead = { start: '2026-12-10', end: '2026-12-17', half: 'none' as const, reason: '' }
  await company.as('ayesha').rpc('time.leave.request', { personId: ids.mita, typeId, ...ahead })
  const totals = async (changed: Partial<HoursQuery>) => {
    const order = { by: 'worked', down: true } as const
    const { items } = await company.as('ayesha').rpc('time.hours.people', query(changed), order, {})
    return items.map(one => [one.name, one.totals])
  }
  const all = await totals({})
  expect(all[0]?.[0]).toBe('Rafi Ahmed')
  expect(await totals({ period: 'custom', at: '', from: '2026-12-01', to: '2026-12-13' })).toEqual(all)
  // Asking for one person must give the same figures as picking them out of everybody's.
  expect(await totals({ among: [ids.mita as string] })).toEqual(all.filter(([name]) => name === 'Mita Das'))
})

test('the overtime of a week is shown on the days that went beyond its hours', async () => {
  const owner = company.as('ayesha')
  const { templates } = await owner.rpc('time.patterns.list')
  const partTime = templates.find(({ key }) => key === 'part-time')
  // 900 minutes are 15 hours, agreed for the week as a whole and not day by day.
  const body = { ...partTime?.body, weekMin: 900, name: 'Fifteen a week' } as never
  const { pattern } = await owner.rpc('time.patterns.save', body, '')
  const personId = ids.rafi as string
  await owner.rpc('time.patterns.assign', {
    patternId: pattern.id,
    scope: 'person',
    keys: [personId],
    from: '2026-12-01',
    consent: [],
  })
  // closed on Friday the 11th, with which the week ends
  for (const day of ['05', '06', '07']) await came(`2026-12-${day}`, '09:00', '19:00')
  const week = await owner.rpc('time.hours', query({ period: 'week', at: '2026-12-05', personId }))
  // Ten hours a day make 10, 20 and 30 by the end of each day. Above 15 that is 0, 5 and 15 hours
  // in all, and each day shows only what it added: 0, 5 and 10.
  expect(week.series.map(({ overtimeMin }) => overtimeMin / 60)).toEqual([0, 5, 10, 0, 0, 0, 0])
  expect(week.totals.overtimeMin).toBe(900)

  // of the eleven days of the weeks that are over, not of the one that has begun
  await came('2026-12-12', '09:00', '19:00')
  const { totals, yearAvg } = await owner.rpc('time.person.record', personId)
  // 1800 minutes over 11 recorded days, 4 in the first week and 7 in the second, are 1800 / (11 /
  // 7), rounded to 1145. The ten hours of the 12th stay out, as their week isn't over.
  expect([totals.avgWeekMin, yearAvg.weekMin]).toEqual([1145, 1145])
})
