/*
 * Runs People insights against a small test company through the same calls that a client makes.
 * The company is opened afresh before each test with the clock at 10 December 2026, and the
 * expected numbers follow from that day and the start and last days given here. Several tests
 * count, change something and count again, to show that remembered figures are renewed when they
 * have to be, and that months gone by keep theirs.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { CourseBlock } from '../../model/training/blocks'
import { newCourse } from '../../model/training/course'
import { openTestCompany, type TestCompany } from '../testing'

let company: TestCompany
// Ayesha, as whom most tests ask, isn't added here: she comes with the company and is its fourth
// current colleague, next to Nusrat, Rafi and Mita.
beforeEach(() => {
  company = openTestCompany({ now: '2026-12-10T04:00:00Z' })
  const nusrat = company.add({
    name: 'Nusrat Jahan',
    role: 'manager',
    team: 'Sewing',
    startDate: '2016-12-20',
  })
  const sewing = { role: 'member', team: 'Sewing', managerId: nusrat.id } as const
  company.add({ name: 'Rafi Ahmed', ...sewing, startDate: '2026-12-01', probationEnd: '2026-12-31' })
  company.add({ name: 'Mita Das', ...sewing, startDate: '2020-03-01' })
  company.add({
    name: 'Omar Faruk',
    role: 'member',
    team: 'Sales',
    startDate: '2020-03-01',
    status: 'Left',
    lastDay: '2026-11-20',
  })
  // Only invited: she is in no headcount below, though her first day has passed.
  company.add({ name: 'Sumi Rani', role: 'member', status: 'Invited', startDate: '2026-12-08' })
})
afterEach(() => company.close())

test('who is here, came and left, month by month', async () => {
  const all = await company.as('ayesha').rpc('insights.people', { months: 3 })
  expect(all.scope).toBe('company')
  // October has Ayesha, Nusrat, Mita and Omar. Omar leaves on 20 November, which makes three, and
  // Rafi makes it four again on 1 December.
  expect(all.headcount).toEqual([
    { month: '2026-10', headcount: 4, joined: 0, left: 0 },
    { month: '2026-11', headcount: 3, joined: 0, left: 1 },
    { month: '2026-12', headcount: 4, joined: 1, left: 0 },
  ])
  expect(all.kpis).toMatchObject({ headcount: 4, headcountPrev: 3, joinedThisMonth: 1, attrition: 26 })
  expect(all.coming.probation.map(({ name }) => name)).toEqual(['Rafi Ahmed'])
  // Nusrat began on 2016-12-20, so her ten years are full ten days after the clock's today.
  expect(all.coming.anniversaries).toMatchObject([{ name: 'Nusrat Jahan', day: '2026-12-20', years: 10 }])
})

test('each month follows from the one before, also when people leave on its last day', async () => {
  const left = { role: 'member', team: 'Stores', status: 'Left' } as const
  company.add({ name: 'Asha', ...left, startDate: '2026-09-30', lastDay: '2026-10-31' })
  company.add({ name: 'Bina', ...left, startDate: '2026-10-01', lastDay: '2026-11-30' })
  company.add({ name: 'Chaya', ...left, startDate: '2026-11-30', lastDay: '2026-12-10' })
  const { headcount, kpis } = await company.as('ayesha').rpc('insights.people', { months: 4, team: 'Stores' })
  // September to December, where a month's headcount is the one before plus joined minus left.
  // Asha's last day is 31 October: she counts as left in October and is no longer in its
  // headcount. In that month Bina has come, so it stays at one.
  expect(headcount.map(month => [month.joined, month.left, month.headcount])).toEqual([
    [1, 0, 1],
    [1, 1, 1],
    [1, 1, 1],
    [0, 0, 1],
  ])
  // Chaya's last day is today. Until it is over she is still here and hasn't left.
  expect(kpis).toMatchObject({ headcount: 1, headcountPrev: 1, leftThisMonth: 0 })
})

test('a founder without a first day makes a young company no older', async () => {
  const young = openTestCompany({ now: '2026-12-10T04:00:00Z' })
  const staff = { role: 'member', startDate: '2026-11-01' } as const
  for (const name of ['Asha', 'Bina', 'Chaya']) young.add({ name, ...staff })
  young.add({ name: 'Dipa', ...staff, status: 'Left', lastDay: '2026-12-05' })
  const { headcount, kpis } = await young.as('ayesha').rpc('insights.people', { months: 3 })
  young.close()
  // The founder is counted from November on, when the first others began, which makes five joined
  // with the four added here. October has nobody and must stay out of the average: 5 and 4 make
  // 4.5, and one leaver is 22% of that. With October it would be 33%.
  expect(headcount.map(month => [month.joined, month.left, month.headcount])).toEqual([
    [0, 0, 0],
    [5, 0, 5],
    [0, 1, 4],
  ])
  // one of four and a half
  expect(kpis.attrition).toBe(22)
})

// Asks for the year 2020 as well, since Omar and Mita both began in it: taking Omar off the
// directory mustn't change who joined then.
test('who left is still counted once they are taken off the directory, a duplicate never', async () => {
  const owner = company.as('ayesha')
  const numbers = async () => {
    const { headcount, kpis } = await owner.rpc('insights.people', { months: 3 })
    return { headcount, kpis, year: await owner.rpc('year.summary', 2020) }
  }
  const before = await numbers()
  const people = await owner.rpc('people.dir')
  await owner.rpc('people.remove', people.find(({ name }) => name === 'Omar Faruk')?.id ?? '')
  expect(await numbers()).toEqual(before)

  const { id } = company.add({ name: 'Mita D', email: 'twice@meghna.test', role: 'member', signIn: false })
  // With notReal the entry is taken back as a mistake, so that it counts neither as somebody who
  // joined nor as somebody who left.
  await owner.rpc('people.remove', id, { notReal: true })
  expect(await numbers()).toEqual(before)
})

test('who becomes a guest leaves the staff, and who was one joins it; the months before stay', async () => {
  const owner = company.as('ayesha')
  const { id: auditor } = company.add({ name: 'Karim Uddin', role: 'guest', startDate: '2026-10-01' })
  const numbers = async () => {
    const { headcount } = await owner.rpc('insights.people', { months: 3 })
    const { company: year } = await owner.rpc('year.summary', 2020)
    return { months: headcount.map(month => [month.joined, month.left, month.headcount]), year }
  }
  const before = await numbers()
  // The auditor is a guest since October and isn't in these four.
  expect(before.months.at(-1)).toEqual([1, 0, 4])
  const mita = (await owner.rpc('people.dir')).find(({ name }) => name === 'Mita Das')?.id ?? ''
  await owner.rpc('people.setRole', mita, 'guest')
  // Mita counts as having left in December, the month of the change, and the headcount falls to
  // three. October, November and the year 2020 keep her.
  expect(await numbers()).toEqual({ ...before, months: [...before.months.slice(0, 2), [1, 1, 3]] })
  await owner.rpc('people.setRole', auditor, 'member')
  // The auditor joins the staff in December, when his role changes, and not in October, which is
  // his start date.
  expect(await numbers()).toEqual({ ...before, months: [...before.months.slice(0, 2), [2, 1, 4]] })
})

test('a level in Insights alone decides whom somebody counts', async () => {
  const owner = company.as('ayesha')
  const mita = (await owner.rpc('people.dir')).find(({ name }) => name === 'Mita Das')?.id ?? ''
  // Mita stays a member without people of her own. The level in this one area is what lets her
  // count the whole company.
  await owner.rpc('people.access.rules', mita, { areas: { insights: 'admin' }, deny: [] })
  expect(await company.as('mita').rpc('insights.people', { months: 1 })).toMatchObject({
    scope: 'company',
    kpis: { headcount: 4 },
  })
})

test('a manager counts their own people; members see none of it', async () => {
  const team = await company.as('nusrat').rpc('insights.people', { months: 1 })
  // Rafi and Mita: Nusrat herself isn't among her own people.
  expect(team).toMatchObject({
    scope: 'team',
    kpis: { headcount: 2 },
    byTeam: [{ label: 'Sewing', count: 2 }],
  })
  // The method asks for the role of manager in its area, so the call is refused instead of giving
  // an empty answer.
  await expect(company.as('rafi').rpc('insights.people', { months: 1 })).rejects.toMatchObject({
    code: 'forbidden',
  })
})

test('leave counts by kind, month and team', async () => {
  const { types } = await company.as('ayesha').rpc('time.boot')
  const typeId = types.find(({ code }) => code === 'CL')?.id ?? ''
  // Four days on the calendar but three of leave, as 11 December is a Friday and a day off.
  const ask = { typeId, start: '2026-12-10', end: '2026-12-13', half: 'none' as const, reason: '' }
  const { id } = await company.as('mita').rpc('time.leave.request', ask)
  await company
    .as('rafi')
    .rpc('time.leave.request', { ...ask, start: '2026-12-20', end: '2026-12-20', half: 'first' })
  await company.as('nusrat').rpc('time.leave.decide', id, 'approve', '', { seen: 1 })
  // Goes on to the 15th, so that the approved leave is over: its three days count in full, and
  // nobody is on leave today.
  await company.pass({ days: 5 })
  const { leave, kpis } = await company.as('ayesha').rpc('insights.people', { months: 1 })
  expect(leave).toMatchObject({
    types: [{ name: 'Casual leave' }],
    byMonth: [{ month: '2026-12', byType: [3] }],
    byTeam: [{ team: 'Sewing', byType: [3] }],
  })
  // Rafi's half day was never decided. It is the one pending request and adds nothing to the days
  // above.
  expect(kpis).toMatchObject({ pendingLeave: 1, onLeaveToday: 0 })
  const team = await company.as('nusrat').rpc('insights.people', { months: 1 })
  expect(team.kpis.pendingLeave).toBe(1)
})

test('courses and leave count anew once one is passed, and once a day is over', async () => {
  const owner = company.as('ayesha')
  const people = await owner.rpc('people.dir')
  const [rafi = '', mita = ''] = ['Rafi Ahmed', 'Mita Das'].map(
    who => people.find(one => one.name === who)?.id,
  )
  const typeId = (await owner.rpc('time.boot')).types.find(({ code }) => code === 'CL')?.id ?? ''
  const days = { start: '2026-12-10', end: '2026-12-13', half: 'none' as const }
  // Asked for by the owner on Mita's behalf, this leave counts without a separate approval.
  await owner.rpc('time.leave.request', { personId: mita, typeId, ...days, reason: '' })
  const reading: CourseBlock = { id: 'r', lesson: 'l1', type: 'reading', data: { t: 'Read this.' } }
  const draft = { ...newCourse(), title: 'Safe sewing' }
  const { course } = await owner.rpc('training.course.save', draft, [reading], true, false, false)
  await owner.rpc('training.assign', { courseId: course.id, due: '2026-12-10', pids: [rafi, mita] })
  const counted = async () => {
    const { training, leave } = await owner.rpc('insights.people', { months: 1 })
    return { ...training, leave: leave.byMonth[0]?.byType }
  }
  // Leave counts up to today, so the 10th is one day of the span. A course due today isn't overdue
  // yet.
  expect(await counted()).toEqual({ done: 0, open: 2, overdue: 0, leave: [1] })

  const { rpc } = company.as('rafi')
  const id = (await rpc('training.mine')).assignments[0]?.id ?? ''
  await rpc('training.answer', id, 'r', { seen: true })
  await rpc('training.submit', id)
  expect(await counted()).toEqual({ done: 1, open: 1, overdue: 0, leave: [1] })
  // nothing is written meanwhile; the 11th is a Friday
  company.clock.now = new Date('2026-12-12T04:00:00Z')
  // The clock is set by hand, so that a new day is the only thing that can renew the remembered
  // figures. Leave grows by the 12th alone, and Mita's course is now overdue while it still counts
  // as open.
  expect(await counted()).toEqual({ done: 1, open: 1, overdue: 1, leave: [2] })
})

test('attendance is counted once the company records it, for the days asked for', async () => {
  const owner = company.as('ayesha')
  expect((await owner.rpc('insights.people', { months: 3 })).attendance).toBeUndefined()
  await owner.rpc('time.settings.save', { attendanceOn: true })
  // the day on which it is switched on counts for nobody whose shift had begun
  await company.pass({ days: 2 })
  const today = company.clock.now.toISOString().slice(0, 10)
  const { attendance } = await owner.rpc('insights.people', { months: 3, att: { from: today, to: today } })
  expect(attendance?.chosen).toBe(true)
  expect(attendance?.daily).toHaveLength(1)
  // Nobody has come in on that day, and weekdays without arrivals get no row.
  expect(attendance?.lateHeat.rows).toEqual([])
  // From 1 August to 12 December are 133 days, beyond the limit of 107. The answer then covers the
  // usual days and says so through chosen.
  const tooLong = { from: '2026-08-01', to: today }
  expect((await owner.rpc('insights.people', { months: 3, att: tooLong })).attendance?.chosen).toBe(false)
})

test("people's absences, lates and pay are those of the month's sheet", async () => {
  const owner = company.as('ayesha')
  await owner.rpc('time.settings.save', { attendanceOn: true, latesPerDay: 2 })
  const mita = (await owner.rpc('people.dir')).find(({ name }) => name === 'Mita Das')?.id ?? ''
  const typeId = (await owner.rpc('time.boot')).types.find(({ code }) => code === 'CL')?.id ?? ''
  const morning = { start: '2026-12-12', end: '2026-12-12', half: 'first' as const, reason: '' }
  await owner.rpc('time.leave.request', { personId: mita, typeId, ...morning })
  await company.pass({ days: 6 })
  // after a morning off, so late that it is half a day, and late on a whole day
  const came = { '2026-12-12': '14:00', '2026-12-13': '12:00', '2026-12-14': '09:30' }
  for (const [day, time] of Object.entries(came))
    await owner.rpc('time.attendance.edit', mita, day, time, '18:00', 'Kept on paper')
  const { attendance } = await owner.rpc('insights.people', { months: 1 })
  const { rows } = await owner.rpc('time.attendance.month', '2026-12', '')
  const { absent, late, deductDays: deduct } = rows.find(({ personId }) => personId === mita)?.totals ?? {}
  // The deduction is one day of absence, half a day for coming at 12:00, and one more day for two
  // lates at latesPerDay 2.
  expect([absent, late, deduct]).toEqual([1, 2, 2.5])
  expect(attendance?.people.find(({ personId }) => personId === mita)).toMatchObject({ absent, late, deduct })
  // Sunday shows a late arrival though it isn't one of the two lates: the heat map goes by when
  // people came, not by how the day was judged. The column is the Saturday on which the week
  // begins, and the rates are 1 because Mita alone came.
  expect(attendance?.lateHeat).toEqual({
    rows: ['Saturday', 'Sunday', 'Monday'],
    cols: ['2026-12-12'],
    values: [[1], [1], [1]],
    rates: [[1], [1], [1]],
  })
  // A brief answer leaves out the list of people and nothing else; rates and tallies must stay the
  // same.
  const home = (await owner.rpc('insights.people', { months: 1, brief: true })).attendance
  expect(home).toEqual({ ...attendance, people: [] })
  const { attendance: uncounted } = await owner.rpc('insights.people', { months: 1, heads: true })
  expect(uncounted).toBeUndefined()
  // a day that is over, and was counted already
  await owner.rpc('time.attendance.edit', mita, '2026-12-14', '09:00', '18:00', 'The clock was wrong')
  // Tallies of days that are over are kept between calls, so a correction has to make them be
  // added up anew. Monday the 14th is no longer late.
  const corrected = (await owner.rpc('insights.people', { months: 1 })).attendance
  expect(corrected?.lateHeat.values).toEqual([[1], [1], [0]])
})

test('length of service goes by anniversaries, and leaves out whoever has no start date', async () => {
  const starts = { Asha: '2025-12-10', Bina: '2025-12-11', Chaya: '2024-02-29', Dola: '2016-12-10' }
  for (const [name, startDate] of Object.entries(starts))
    company.add({ name, role: 'member', team: 'Stores', startDate })
  company.add({ name: 'Esha', role: 'member', team: 'Stores' })
  const { tenure, kpis } = await company.as('ayesha').rpc('insights.people', { months: 1, team: 'Stores' })
  // Bina is a day short of her first year and Asha completes hers today, so they fall into
  // different groups. Chaya has two full years and Dola ten. Esha has no start date and is in
  // none.
  expect(tenure.map(({ count }) => count)).toEqual([1, 1, 1, 0, 1])
  // Parts of years count in the average: about 14.8 years over the four with a start date give
  // 3.7. Esha is in the headcount of five, but not in this division.
  expect(kpis).toMatchObject({ headcount: 5, avgTenure: 3.7 })
})

test('a month counts people and their leave for the team in which they were then', async () => {
  const owner = company.as('ayesha')
  const mita = (await owner.rpc('people.dir')).find(({ name }) => name === 'Mita Das')?.id ?? ''
  const { types } = await owner.rpc('time.boot')
  const typeId = types.find(({ code }) => code === 'CL')?.id ?? ''
  const span = { start: '2026-12-02', end: '2026-12-03', half: 'none' as const }
  await owner.rpc('time.leave.request', { personId: mita, typeId, ...span, reason: '' })
  // Moves Mita as of today, 10 December, after the leave she took on the 2nd and 3rd.
  await owner.rpc('people.update', mita, { team: 'Stores' })
  const headcounts = async (team: string) =>
    (await owner.rpc('insights.people', { months: 3, team })).headcount.map(month => month.headcount)
  // Sewing has Nusrat and Mita in October and November, then Nusrat and Rafi in December. Mita
  // adds to Stores only from December on.
  expect([await headcounts('Sewing'), await headcounts('Stores')]).toEqual([
    [2, 2, 2],
    [0, 0, 1],
  ])
  const { leave } = await owner.rpc('insights.people', { months: 1 })
  // Both days were taken while Mita was still in Sewing, so they stay there although she is in
  // Stores when the question is asked.
  expect(leave.byTeam).toEqual([{ team: 'Sewing', byType: [2] }])
})
