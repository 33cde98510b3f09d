/*
 * Checks how attendance is counted for pay against figures worked out by hand: days present, late,
 * absent and on leave, overtime minutes, and days' pay deducted. It also covers leave refused for
 * days that were worked and the flags for absences in a row. Each test starts from a fresh company
 * on the morning of 1 February 2026, with the listed templates saved as patterns. It hires people,
 * gives them patterns, imports their times and reads the totals back by name. The clock is shared
 * by all calls, so the order in which a test moves it decides from which day a change counts.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { daysOf, weekdayOf } from '../../../model/dates'
import type { WorkPattern } from '../../../model/time/work-pattern'
import { DETAILS_ID, Details } from '../../kernel/company-details'
import { People } from '../../people'
import { openTestCompany, type TestCompany } from '../../testing'

// February 2026: 28 days from a Sunday on, closed on Fridays and on the 21st, a Saturday
const [FRIDAY, SATURDAY] = [5, 6]

let company: TestCompany
/**
 * Maps a template's key to the id of the pattern saved from it, while bodies keeps the content
 * under the same key for building variants. Tests add their own patterns here under further keys,
 * which is how give finds them.
 */
let templates: Record<string, string>
let bodies: Record<string, WorkPattern>

beforeEach(async () => {
  // This is 08:00 on the 1st at +06:00, the offset that goTo uses.
  company = openTestCompany({ now: '2026-02-01T02:00:00Z' })
  await owner().rpc('time.settings.save', {
    attendanceOn: true,
    setupDone: true,
    overtimeOn: true,
    latesPerDay: 3,
  })
  // With this holiday February has 23 open days: 28 less four Fridays and the 21st. The counts
  // below rest on that number.
  await owner().rpc('time.holidays.save', { day: '2026-02-21', name: 'Mother Language Day', kind: 'general' })
  templates = {}
  bodies = {}
  for (const { key, name, body } of (await owner().rpc('time.patterns.list')).templates) {
    bodies[key] = body
    templates[key] = (await owner().rpc('time.patterns.save', { ...body, name }, '')).pattern.id
  }
})
afterEach(() => company.close())

const owner = () => company.as('ayesha')
/**
 * Takes local time without seconds. At +06:00 the first six hours of a day are still the day
 * before in UTC, so tests about midnight depend on this offset.
 */
const goTo = (moment: string) => {
  company.clock.now = new Date(`${moment}:00+06:00`)
}
/**
 * Changes the company's state with the clock set to each end of the pause, and leaves the clock at
 * the later one. A test has to call goTo again before it imports or reads anything later.
 */
const pause = (from: string, to: string) => {
  for (const [at, state] of [
    [from, 'suspended'],
    [to, 'active'],
  ] as const) {
    goTo(at)
    company.inside(call => call.records(Details).change(DETAILS_ID, { state }))
  }
}
/**
 * The default start lies years back, so that the whole month counts. Pass undefined for it to keep
 * that date while giving further fields.
 */
const hire = (name: string, startDate = '2020-01-05', more = {}) =>
  company.add({ name, role: 'member', startDate, ...more }).id
/**
 * Needs the template's key in templates, so a test must save a pattern of its own before giving
 * it. The rule may begin before the person does.
 */
const give = (template: string, person: string, from = '2026-02-01') =>
  owner().rpc('time.patterns.assign', {
    patternId: templates[template] ?? '',
    scope: 'person',
    keys: [person],
    from,
    consent: [person],
  })
/**
 * Saves over the template's pattern by its id, from 1 February on, so that hours missing from a
 * week cost pay in proportion. The copy in bodies stays as it was.
 */
const letShortWeeksCost = (template: string) => {
  const body = { ...(bodies[template] as WorkPattern), id: templates[template], shortCostsPay: 'prorata' }
  return owner().rpc('time.patterns.save', { ...body, name: template } as never, '2026-02-01')
}
/**
 * Takes the first name in lower case, so people in one test need different first names. Importing
 * a day a second time replaces its times, which is how the tests correct them.
 */
const worked = (who: string, days: string[], times = { in: '09:00', out: '18:00' }) =>
  owner().rpc(
    'time.attendance.import',
    days.map(day => ({ who: `${who}@meghna.test`, day, ...times })),
  )
/**
 * The empty last argument asks for everyone at once rather than for a page of people.
 */
const february = async () => (await owner().rpc('time.attendance.month', '2026-02', '')).rows
const totals = async () => Object.fromEntries((await february()).map(row => [row.name, row.totals]))
const without = (days: string[], ...missed: string[]) => days.filter(day => !missed.includes(day))
/**
 * Lists the days on which somebody is expected; further weekdays can be closed for patterns with a
 * shorter week.
 */
const open = (from: string, to: string, ...closed: number[]) =>
  daysOf(`2026-02-${from}`, `2026-02-${to}`).filter(
    day => ![FRIDAY, ...closed].includes(weekdayOf(day)) && day !== '2026-02-21',
  )

test('a month of people whose time is no usual one comes out as on paper, and stays so', async () => {
  await owner().rpc('people.depts.save', { name: 'Sewing', headId: '' })
  // Saving answers the whole list of departments with the new one at its end, hence the last id.
  const stores = (await owner().rpc('people.depts.save', { name: 'Stores', headId: '' })).at(-1)?.id ?? ''
  hire('Joined Midweek', '2026-02-11')
  const moved = hire('Moved Department', undefined, { departmentIds: [stores] })
  const returned = hire('Returned Later')
  const night = hire('Night Guard')
  hire('Corrected Later')
  await give('night', night)
  // Only Stores gets the office pattern, which is closed on Saturdays. Sewing has no rule of its
  // own, so the company's usual week holds there, with Saturdays open.
  await owner().rpc('time.patterns.assign', {
    patternId: templates.office ?? '',
    scope: 'dept',
    keys: [stores],
    from: '2026-02-01',
    consent: [],
  })

  goTo('2026-02-08T09:00')
  company.inside(call =>
    call.records(People).change(returned, { status: 'Left', lastDay: '2026-02-07', signIn: false }),
  )
  // The move falls between the Saturdays: the 7th and the 14th are judged by the old department,
  // the 28th by the new one, and the 21st is a holiday in both.
  goTo('2026-02-16T09:00')
  await owner().rpc('people.update', moved, { department: 'Sewing' })
  goTo('2026-02-18T08:00')
  // The days from the 8th to the 17th lie outside the employment, so they are neither present nor
  // absent.
  await owner().rpc('people.restore', returned, { reason: 'Rejoining', rehire: true })

  // Imports come after the last night of February has ended, on the morning of 1 March.
  goTo('2026-03-05T10:00')
  // misses one day
  await worked('joined', without(open('11', '28'), '2026-02-25'))
  // stays at home on Saturdays, also on the 28th, when the new department works
  await worked('moved', open('01', '28', SATURDAY))
  // was away for ten days, misses one before
  await worked('returned', without([...open('01', '07'), ...open('18', '28')], '2026-02-04'))
  // goes home the next morning, also from the last night; came after midnight once, and half an hour late thrice
  const nights = open('01', '28')
  await worked('night', nights.slice(4), { in: '22:00', out: '06:00' })
  await worked('night', nights.slice(1, 4), { in: '22:30', out: '06:00' })
  // A time after midnight belongs to the night of the day it is filed under, here the 1st, and
  // such a night counts as half.
  await worked('night', nights.slice(0, 1), { in: '00:10', out: '06:00' })
  // nobody knows when they left on the 10th, nor that they came on the 11th
  await worked('corrected', without(open('01', '28'), '2026-02-10', '2026-02-11'))
  // A day without a leaving time still counts as present, so 21 full days and this one make 22,
  // and only the 11th is absent.
  await worked('corrected', ['2026-02-10'], { in: '09:00', out: '' })

  const onPaper = { late: 0, half: 0, leave: 0, unpaid: 0, overtimeMin: 0 }
  // Joined has 14 open days from the 11th on, less one. Moved has 20 days from Sunday to Thursday
  // and misses Saturday the 28th. Returned has 5 days up to the 7th and 8 from the 18th on. The
  // guard's 22 present nights include the three late ones; at three lates per day these cost 1,
  // and the half night 0.5, which makes 1.5.
  const expected = {
    'Joined Midweek': { ...onPaper, present: 13, absent: 1, deductDays: 1 },
    'Moved Department': { ...onPaper, present: 20, absent: 1, deductDays: 1 },
    'Returned Later': { ...onPaper, present: 13, absent: 1, deductDays: 1 },
    'Night Guard': { ...onPaper, present: 22, late: 3, half: 1, absent: 0, deductDays: 1.5 },
    'Corrected Later': { ...onPaper, present: 22, absent: 1, deductDays: 1 },
  }
  expect(await totals()).toMatchObject(expected)

  goTo('2026-03-28T10:00')
  // Both days now run an hour past 18:00, so 2 × 60 = 120 minutes of overtime, and the absence is
  // gone.
  await worked('corrected', ['2026-02-10', '2026-02-11'], { in: '09:00', out: '19:00' })
  expect(await totals()).toMatchObject({
    ...expected,
    'Corrected Later': { ...onPaper, present: 23, absent: 0, overtimeMin: 120, deductDays: 0 },
  })

  const paid = await february()
  // February must keep the rules it was worked under. Without them the 120 minutes of overtime
  // would vanish and the Fridays would open. Three lates cost one day at two per day as well,
  // since the division rounds down, so the rule itself is compared separately below.
  await owner().rpc('time.settings.save', { latesPerDay: 2, overtimeOn: false, weeklyOff: [] })
  expect(await february()).toEqual(paid)
  expect((await owner().rpc('time.attendance.month', '2026-02', '')).latesPerDay).toBe(3)
  await owner().rpc('time.settings.save', { attendanceOn: false })
  expect(await february()).toEqual(paid)
})

test('nobody is absent for the days on which attendance was switched off, but unpaid leave costs them', async () => {
  const personId = hire('Stays Home')
  const { types } = await owner().rpc('time.boot')
  const typeId = types.find(({ paid }) => !paid)?.id ?? ''
  const unpaid = { start: '2026-02-15', end: '2026-02-16', half: 'none', reason: '' } as const
  // Requested while the clock still stands on the 1st, before attendance is switched off; the
  // leave itself lies within the gap.
  await owner().rpc('time.leave.request', { personId, typeId, ...unpaid })
  goTo('2026-02-10T10:00')
  // The day of switching off isn't counted, while the day of switching on is. That leaves the 1st
  // to the 5th and the 7th to the 9th before the gap, then the 24th to the 26th and the 28th after
  // it.
  await owner().rpc('time.settings.save', { attendanceOn: false })
  goTo('2026-02-24T08:00')
  await owner().rpc('time.settings.save', { attendanceOn: true })
  goTo('2026-03-28T10:00')
  // eight days before, four after
  expect((await totals())['Stays Home']).toMatchObject({ absent: 12, unpaid: 2, deductDays: 14 })
  // an owner may still count from a day within
  await owner().rpc('time.settings.save', { attendanceFrom: '2026-02-22' })
  // The 22nd and 23rd now count too and everything before them drops out, which leaves the 22nd to
  // the 26th and the 28th. The leave lies before the new start but still costs its 2 days, so 6 +
  // 2 = 8.
  expect((await totals())['Stays Home']).toMatchObject({ absent: 6, unpaid: 2, deductDays: 8 })
})

test('rules for people in two departments change places from today on', async () => {
  // Both saves run at once, so each looks its department up by name: the last one in the answer
  // could be the other's.
  const departments = await Promise.all(
    ['Stores', 'Sewing'].map(
      async name =>
        (await owner().rpc('people.depts.save', { name, headId: '' })).find(one => one.name === name)?.id ??
        '',
    ),
  )
  hire('Works Inboth', undefined, { departmentIds: departments })
  for (const [index, template] of ['office', 'factory'].entries())
    await owner().rpc('time.patterns.assign', {
      patternId: templates[template] ?? '',
      scope: 'dept',
      keys: [departments[index] ?? ''],
      from: '2026-02-01',
      consent: [],
    })
  goTo('2026-03-28T10:00')
  // No times are imported, and the two patterns differ on Saturdays. A new order that reached back
  // into February could therefore show up in this month.
  const before = await february()
  const ids = async () =>
    (await owner().rpc('time.patterns.list')).rules
      .filter(({ scope }) => scope === 'dept')
      .map(({ key }) => key)
  const { rules } = await owner().rpc('time.patterns.list')
  const order = rules.filter(({ scope }) => scope === 'dept').map(({ id }) => id)
  const keys = await ids()
  // Reversing works in place, so order and keys each change themselves; neither can be used
  // afterwards as the earlier order.
  await owner().rpc('time.patterns.rules.order', order.reverse())
  expect(await ids()).toEqual(keys.reverse())
  expect(await february()).toEqual(before)
})

test("time taken off a day of free hours isn't charged to its week once more", async () => {
  const flexible = hire('Works Flexibly')
  await letShortWeeksCost('flexible')
  await give('flexible', flexible)
  goTo('2026-03-05T10:00')
  await worked('works', open('01', '28', SATURDAY), { in: '09:00', out: '17:00' })
  const before = (await totals())['Works Flexibly']?.deductDays
  const taken = { personId: flexible, day: '2026-02-17', minutes: 240, reason: 'Left for the afternoon' }
  await owner().rpc('time.deductions.add', taken)
  // 240 minutes are half of an eight-hour day. If the week were charged for the same missing hours
  // as well, the result would be 1.
  expect([before, (await totals())['Works Flexibly']?.deductDays]).toEqual([0, 0.5])
})

test('overtime of a cycle begins above the hours of each of its weeks', async () => {
  const week = (template: string) => (bodies[template] as WorkPattern).days.slice(0, 7)
  // five days and six by turns, and the other way round
  const cycles = {
    'Works Asplanned': [...week('office'), ...week('factory')],
    'Comes Oftener': [...week('factory'), ...week('office')],
  }
  for (const [name, days] of Object.entries(cycles)) {
    // The anchor is a Saturday, on which the week begins here, so the first half of a cycle covers
    // 31 January to 6 February and the second begins on the 7th.
    const cycle = { arrangement: 'rotating', cycleWeeks: 2, anchor: '2026-01-31', overtime: 'week' } as const
    const body = { ...(bodies.factory as WorkPattern), ...cycle, days, name }
    templates[name] = (await owner().rpc('time.patterns.save', body, '')).pattern.id
    await give(name, hire(name))
  }
  goTo('2026-03-05T10:00')
  // the Saturday of the 7th is planned for the one, and one more for the other
  for (const who of ['works', 'comes']) await worked(who, without(open('01', '27'), '2026-02-14'))
  const { 'Works Asplanned': planned, 'Comes Oftener': oftener } = await totals()
  // From the 7th to the 12th both work six days, and 09:00 to 18:00 counts as eight hours, so 48
  // in all. That is what the six-day week asks for, but 480 minutes above the five-day one. The
  // 14th is left out because it would be an extra day for the first person.
  expect([planned?.overtimeMin, oftener?.overtimeMin]).toEqual([0, 480])
})

test('overtime by the week begins above its hours, less holidays, and is paid to whoever leaves within it', async () => {
  const { templates: all } = await owner().rpc('time.patterns.list')
  const office = all.find(({ key }) => key === 'office')
  const byTheWeek = { ...office?.body, name: 'Office, by the week', overtime: 'week' }
  templates.byTheWeek = (await owner().rpc('time.patterns.save', byTheWeek as never, '')).pattern.id
  await give('byTheWeek', hire('Works Long'))
  const leaver = hire('Leaves Midweek')
  await give('byTheWeek', leaver)

  goTo('2026-04-20T10:00')
  // The holiday is entered long after its week, yet still lowers that week's hours from 40 to 32.
  await owner().rpc('time.holidays.save', { day: '2026-02-23', name: 'Company day', kind: 'company' })
  // nine hours a day: 45 of 40 hours, then 36 of the 32 that a holiday leaves
  await worked('works', daysOf('2026-02-08', '2026-02-12'), { in: '09:00', out: '19:00' })
  await worked(
    'works',
    ['22', '24', '25', '26'].map(day => `2026-02-${day}`),
    { in: '09:00', out: '19:00' },
  )
  // thirteen hours a day until Tuesday: 52 of 40
  await worked('leaves', daysOf('2026-03-28', '2026-03-31'), { in: '09:00', out: '23:00' })
  // Leaving on Tuesday ends a week that would otherwise run to Friday 3 April.
  company.inside(call =>
    call.records(People).change(leaver, { status: 'Left', lastDay: '2026-03-31', signIn: false }),
  )
  expect((await totals())['Works Long']?.overtimeMin).toBe((5 + 4) * 60)
  const overtimeIn = async (month: string) =>
    (await owner().rpc('time.attendance.month', month, '')).rows.find(({ name }) => name === 'Leaves Midweek')
      ?.totals.overtimeMin
  // The whole 40 hours are taken off, not just a share for the days up to the 31st, and the 12
  // that remain fall in March, the month of the last day.
  expect(await overtimeIn('2026-03')).toBe(12 * 60)
  const { months } = await owner().rpc('time.person.record', leaver, null)
  expect(months.slice(-2).map(({ totals }) => totals.overtimeMin)).toEqual([12 * 60, 0])

  // what they were paid when they left isn't paid again when they are back
  await owner().rpc('people.restore', leaver, { reason: 'Rejoining', rehire: true })
  // The return reopens the week for the calendar but must not move its overtime into April, nor
  // count it there again.
  expect([await overtimeIn('2026-03'), await overtimeIn('2026-04')]).toEqual([12 * 60, 0])
})

test('nobody else enters leave for days that were worked, of whichever kind, until their times are put right', async () => {
  const { types } = await owner().rpc('time.boot')
  const personId = hire('Works Anyway')
  // The owner enters the leave for somebody else, hence the personId in each request. A single day
  // needs no end.
  const byAnother = (code: string, half: 'none' | 'first' | 'second', start: string, end = start) => {
    const typeId = types.find(type => type.code === code)?.id ?? ''
    return { typeId, start, end, half, reason: '', personId }
  }
  await give('factory', personId)
  goTo('2026-02-05T08:00')
  // Sunday to Tuesday twelve hours each, Wednesday a morning
  await worked('works', daysOf('2026-02-01', '2026-02-03'), { in: '08:00', out: '20:00' })
  await worked('works', ['2026-02-04'], { in: '08:00', out: '12:30' })
  const before = (await totals())['Works Anyway']
  // Makes sure that there is overtime to lose; otherwise the comparison after the refusals would
  // prove less.
  expect(before?.overtimeMin).toBeGreaterThan(0)

  const days = 'Sun 1 Feb (08:00 to 20:00), Mon 2 Feb (08:00 to 20:00) and Tue 3 Feb (08:00 to 20:00)'
  const refused = `Works was at work on ${days}. Leave these days out, or correct their times first.`
  // Preview and request must agree: the preview answers the text as a warning, the request fails
  // with it.
  for (const code of ['UL', 'CL']) {
    const leave = byAnother(code, 'none', '2026-02-01', '2026-02-03')
    expect(await owner().rpc('time.leave.preview', leave)).toMatchObject({ ok: false, warnings: [refused] })
    await expect(owner().rpc('time.leave.request', leave)).rejects.toThrow(refused)
    await expect(owner().rpc('time.leave.request', byAnother(code, 'first', '2026-02-04'))).rejects.toThrow(
      'Leave this day out, or correct its times first',
    )
  }
  expect((await totals())['Works Anyway']).toEqual(before)

  // Work on the 4th ended at 12:30, so the second half of the day is free for leave although the
  // first was refused.
  const afternoon = await owner().rpc('time.leave.request', byAnother('CL', 'second', '2026-02-04'))
  expect(afternoon.status).toBe('approved')
  // Empty times take the attendance off the 3rd, after which the same kind of leave that was
  // refused before goes through.
  await owner().rpc('time.attendance.edit', personId, '2026-02-03', '', '', 'It was somebody else’s card')
  const away = await owner().rpc('time.leave.request', byAnother('UL', 'none', '2026-02-03'))
  expect(away.status).toBe('approved')
})

test('whoever came late after half a day of leave pays for the missed hours or for the lateness, not for both', async () => {
  const { types } = await owner().rpc('time.boot')
  const typeId = types.find(({ code }) => code === 'CL')?.id ?? ''
  const personId = hire('Comes Later')
  const mornings = ['2026-02-01', '2026-02-02', '2026-02-03']
  for (const day of mornings)
    await owner().rpc('time.leave.request', {
      personId,
      typeId,
      start: day,
      end: day,
      half: 'first',
      reason: '',
    })
  goTo('2026-03-05T10:00')
  await worked('comes', without(open('01', '28'), ...mornings))
  // Each quarter missed costs 0.25, so three days cost 0.75. If they were lates as well, three of
  // them would cost one more day, 1.75 in all.
  await worked('comes', mornings, { in: '15:45', out: '18:00' })
  // a quarter of each day is missed
  expect((await totals())['Comes Later']).toMatchObject({ late: 0, leave: 1.5, deductDays: 0.75 })
})

test('a week in which recording stops ends with its last recorded day, and in that month', async () => {
  await give('part-time', hire('Works Longer'))
  // 24 of 20 hours from Saturday to Tuesday
  goTo('2026-04-01T08:00')
  await worked('works', daysOf('2026-03-28', '2026-03-31'), { in: '09:00', out: '15:00' })
  // Switching off on the morning of 1 April leaves 31 March as the last recorded day. The week
  // would otherwise end on Friday 3 April, and its 4 hours would be April's.
  await owner().rpc('time.settings.save', { attendanceOn: false })
  goTo('2026-04-20T10:00')
  const { rows } = await owner().rpc('time.attendance.month', '2026-03', '')
  expect(rows.find(({ name }) => name === 'Works Longer')?.totals.overtimeMin).toBe(4 * 60)
})

// Overtime is given in hours here. A pause from 00:30 leaves nobody time to come on the 1st, so
// the week ends on 31 March with 24 - 20 = 4. From 14:00 somebody could have come, so the week
// ends in April: 4 without the 1st, 32 - 20 = 12 with it.
test.each([
  { pauseBegins: '2026-04-01T00:30', lastDay: [], march: 4, april: 0 },
  // a day that is recorded late moves nothing into another month, where March may be paid by then: it counts in its own
  { pauseBegins: '2026-04-01T00:30', lastDay: ['2026-04-01'], march: 4, april: 8 },
  { pauseBegins: '2026-03-27T20:00', lastDay: ['2026-04-01'], march: 4, april: 8 },
  { pauseBegins: '2026-04-01T14:00', lastDay: [], march: 0, april: 4 },
  { pauseBegins: '2026-04-01T14:00', lastDay: ['2026-04-01'], march: 0, april: 12 },
])(
  'a week that a pause from $pauseBegins cuts short ends with the last day on which somebody could come',
  async ({ pauseBegins, lastDay, march, april }) => {
    await give('part-time', hire('Works Longer'))
    // The pause outlasts Friday 3 April, the end of the week, so no later day of that week is open
    // again.
    pause(pauseBegins, '2026-04-05T08:00')
    goTo('2026-05-02T10:00')
    // 24 of 20 hours from Saturday to Monday, and 8 more on the 1st
    await worked('works', [...daysOf('2026-03-28', '2026-03-30'), ...lastDay], { in: '06:00', out: '14:00' })
    const overtimeIn = async (month: string) => {
      const { rows } = await owner().rpc('time.attendance.month', month, '')
      return (rows.find(({ name }) => name === 'Works Longer')?.totals.overtimeMin ?? 0) / 60
    }
    expect([await overtimeIn('2026-03'), await overtimeIn('2026-04')]).toEqual([march, april])
  },
)

test('what is worked on a paused day makes up for no other day of the week', async () => {
  const personId = hire('Misses One')
  await letShortWeeksCost('part-time')
  await give('part-time', personId)
  // The first pause starts after two hours of work and covers the rest of that week. The second
  // lasts ten minutes, late on the day before the one that is missed.
  pause('2026-02-07T11:00', '2026-02-14T00:00')
  pause('2026-02-17T23:00', '2026-02-17T23:10')
  goTo('2026-03-05T10:00')
  // 20 hours a week are 3:20 on each of its six open days
  await worked('misses', ['2026-02-07'], { in: '09:00', out: '11:00' })
  const others = [...open('01', '06'), ...open('14', '28')]
  await worked('misses', without(others, '2026-02-18'), { in: '09:00', out: '12:20' })
  // Only the 18th costs anything. Neither the two hours of the 7th nor the work on the 17th is set
  // off against it.
  expect((await totals())['Misses One']?.deductDays).toBe(1)
  const taken = { personId, day: '2026-02-07', minutes: 120, reason: 'Was not there' }
  await owner().rpc('time.deductions.add', taken)
  // The two hours taken off are 120 of the 200 minutes of a day, so 0.6 is added, although the 7th
  // was paused.
  expect((await totals())['Misses One']?.deductDays).toBe(1.6)
})

test.each([
  {
    paused: 'the working days between',
    from: '2026-02-10T08:00',
    to: '2026-02-16T20:00',
    missed: ['09', '17'],
    run: 1,
  },
  {
    paused: 'some of a day off',
    from: '2026-02-13T12:00',
    to: '2026-02-13T12:10',
    missed: ['12', '14'],
    run: 2,
  },
])('absences are $run in a row with a pause of $paused', async ({ from, to, missed, run }) => {
  const personId = hire('Misses Two')
  pause(from, to)
  goTo('2026-03-05T10:00')
  const away = missed.map(day => `2026-02-${day}`)
  // In the first case the days of the pause go unworked too. Those working days separate the 9th
  // from the 17th, while the Friday in the second case doesn't separate the 12th from the 14th.
  await worked('misses', without(open('01', '28'), ...away, ...(run === 1 ? open('10', '16') : [])))
  const february = {
    period: 'month',
    at: '2026-02-01',
    from: '',
    to: '',
    dept: '',
    team: '',
    personId,
  } as const
  const { flags } = await owner().rpc('time.hours', february)
  const inARow = flags.flat().filter(({ text }) => text.includes('in a row'))
  // One day in a row is allowed, so a run of 1 raises no flag.
  expect(inARow.map(({ text }) => text)).toEqual(
    run === 1 ? [] : ['Absent 2 days in a row in February 2026 (1 allowed)'],
  )
})

// Each change takes effect on Thursday the 12th, in the middle of the week in which the person
// joined on the 10th.
test.each([
  { change: 'its hours are edited', weeklyOff: [FRIDAY], edited: { graceMin: 5 } },
  { change: 'the company opens on Saturdays', weeklyOff: [FRIDAY, SATURDAY], edited: undefined },
])(
  'whoever joins in a week in which $change earns overtime above the whole week',
  async ({ weeklyOff, edited }) => {
    await owner().rpc('time.settings.save', { weeklyOff })
    await give('part-time', hire('Joins Midweek', '2026-02-10'))
    goTo('2026-02-12T08:00')
    const id = templates['part-time']
    const body = { ...(bodies['part-time'] as WorkPattern), ...edited, id, name: 'Part-time' }
    if (edited) await owner().rpc('time.patterns.save', body, '2026-02-12')
    else await owner().rpc('time.settings.save', { weeklyOff: [FRIDAY] })

    goTo('2026-03-05T10:00')
    const overtime = async () => (await totals())['Joins Midweek']?.overtimeMin
    // 18 of 20 hours, then 22
    await worked('joins', open('10', '12'), { in: '09:00', out: '15:00' })
    // If the 20 hours were shared out over the days since joining, three of six would owe 10, and
    // these 18 would already contain overtime.
    expect(await overtime()).toBe(0)
    // Replaces the 6 hours of the 12th with 10, so the week has 6 + 6 + 10 = 22.
    await worked('joins', ['2026-02-12'], { in: '09:00', out: '19:00' })
    expect(await overtime()).toBe(120)
  },
)

test.each([
  // Saturday the 25th to Thursday: 40 hours are all that is owed; nobody was expected on the 1st
  { closes: 'Saturdays as well', was: [FRIDAY], is: [FRIDAY, SATURDAY], from: '25', overtime: [0, 8 * 60] },
  // Sunday the 26th to Thursday, and the next week begins on the 1st, a Saturday
  { closes: 'Fridays only', was: [FRIDAY, SATURDAY], is: [FRIDAY], from: '26', overtime: [0, 0] },
])('whoever owes 40 hours a week owes them when the company closes $closes within it', async change => {
  goTo('2026-07-01T10:00')
  await owner().rpc('time.settings.save', { weeklyOff: change.was })
  // No grace and pay in proportion mean that a single minute short of 2400 would show in
  // deductDays.
  const weekly = { arrangement: 'weekly', weekMin: 2400, weekGraceMin: 0, shortCostsPay: 'prorata' } as const
  const body = { ...(bodies.flexible as WorkPattern), ...weekly, overtime: 'week' as const, name: 'Weekly' }
  templates.weekly = (await owner().rpc('time.patterns.save', body, '')).pattern.id
  await give('weekly', hire('Works Weekly', `2026-07-${change.from}`), '2026-07-01')
  goTo('2026-07-29T10:00')
  await owner().rpc('time.settings.save', { weeklyOff: change.is })

  goTo('2026-08-20T10:00')
  const days = daysOf(`2026-07-${change.from}`, '2026-07-30')
  // Spreads exactly 40 hours over the days: six days give 400 minutes, until 15:40, and five give
  // 480, until 17:00.
  const minutes = 2400 / days.length
  const out = `${9 + Math.floor(minutes / 60)}:${String(minutes % 60).padStart(2, '0')}`
  await worked('works', days, { in: '09:00', out })
  await worked('works', ['2026-08-01'], { in: '09:00', out: '17:00' })
  const totalsIn = async (month: string) =>
    (await owner().rpc('time.attendance.month', month, '')).rows.find(({ name }) => name === 'Works Weekly')
      ?.totals
  const [july, august] = [await totalsIn('2026-07'), await totalsIn('2026-08')]
  expect([july?.overtimeMin, august?.overtimeMin]).toEqual(change.overtime)
  expect(july?.deductDays).toBe(0)

  // an hour more on the last day is overtime of the week, which ends with July
  const [hours = '', rest] = out.split(':')
  // Only the hour is raised, to 16:40 or 18:00, so the week comes to 41 hours, one above what is
  // owed.
  await worked('works', ['2026-07-30'], { in: '09:00', out: `${Number(hours) + 1}:${rest}` })
  expect((await totalsIn('2026-07'))?.overtimeMin).toBe(60)
})
