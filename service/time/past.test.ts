/*
 * Checks that what is over stays as it was when people, departments, hours or rules change later.
 * Every test gets a fresh company that starts on Sunday 1 February 2026, with Rafi in Stores on a
 * week of five days and Mita in Sewing on the standard one of six. Most tests record something,
 * move the clock on, note the result, make a change and compare. The totals they expect follow
 * from the calendar of 2026, so the dates can't be moved without counting again.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { daysOf, weekdayOf } from '../../model/dates'
import type { LeaveType } from '../../model/time/leave'
import { People } from '../people'
import { openTestCompany, type TestCompany, trySkill } from '../testing'
import { patternOn } from './patterns/save-pattern'

let company: TestCompany
/**
 * Replaced whenever the clock moves, so the helpers read it at the time of each call instead of
 * keeping a copy.
 */
let owner: ReturnType<TestCompany['as']>
let ids: Record<'rafi' | 'mita' | 'stores' | 'sewing' | 'fiveDays' | 'standard' | 'casual', string>

/**
 * Weekdays are numbered from Sunday as 0, so these are Sunday to Thursday.
 */
const FIVE_DAYS = [0, 1, 2, 3, 4]
const [FRIDAY, SATURDAY] = [5, 6]

beforeEach(async () => {
  // This is 08:00 at +06:00, so the day is 1 February by either clock.
  company = openTestCompany({ now: '2026-02-01T02:00:00Z' })
  owner = company.as('ayesha')
  // With the setup done, later changes of the weekly days off don't refit the first pattern by
  // themselves.
  await owner.rpc('time.settings.save', { attendanceOn: true, setupDone: true })
  // Made one after the other, because department() takes the last entry of the list it gets back
  // as the new one.
  const [stores, sewing] = [await department('Stores'), await department('Sewing')]
  const worker = { role: 'member', startDate: '2020-01-05', jobTitle: 'Packer' } as const
  const { id: rafi } = company.add({ name: 'Rafi Ahmed', ...worker, departmentIds: [stores], team: 'Day' })
  const { id: mita } = company.add({ name: 'Mita Das', ...worker, departmentIds: [sewing] })
  // Read before "Five days" is saved, so patterns[0] below is the standard pattern that the
  // company began with.
  const { templates, patterns } = await owner.rpc('time.patterns.list')
  const office = templates.find(({ key }) => key === 'office')
  const { pattern } = await owner.rpc(
    'time.patterns.save',
    { ...office?.body, name: 'Five days' } as never,
    '',
  )
  const fiveDays = pattern.id
  // Stores alone gets the five days. Saturdays therefore tell the two apart: Rafi is off and Mita
  // works.
  await owner.rpc('time.patterns.assign', {
    patternId: fiveDays,
    scope: 'dept',
    keys: [stores],
    from: '2026-02-01',
    consent: [],
  })
  const { types } = await owner.rpc('time.boot')
  const casual = types.find(({ code }) => code === 'CL')?.id ?? ''
  ids = { rafi, mita, stores, sewing, fiveDays, standard: patterns[0]?.id ?? '', casual }
})
afterEach(() => company.close())

const department = async (name: string) =>
  (await owner.rpc('people.depts.save', { name, headId: '' })).at(-1)?.id ?? ''
/**
 * Sets the clock to 10:00 at +06:00 on that day. It runs nothing of the days it skips.
 */
const goTo = (day: string) => {
  company.clock.now = new Date(`${day}T10:00:00+06:00`)
  // sessions end in the meantime
  owner = company.as('ayesha')
}
/**
 * Finds people by how their name begins. Somebody who has no row in that month gives undefined,
 * which some tests expect.
 */
const rowOf = async (who: string, month: string) =>
  (await owner.rpc('time.attendance.month', month, '')).rows.find(({ name }) => name.startsWith(who))
const works = async (who: 'rafi' | 'mita', day: string) =>
  (await owner.rpc('time.schedule.cell', ids[who], day)).plan.kind === 'work'
/**
 * Without an end it is a single day, and without a personId it names nobody, as when existing
 * leave is amended.
 */
const leave = (start: string, end = start, personId?: string) => ({
  typeId: ids.casual,
  start,
  end,
  half: 'none' as const,
  reason: '',
  personId,
})
const leftOf = async (personId: string) =>
  (await owner.rpc('time.balances', personId, 0)).balances.find(({ typeId }) => typeId === ids.casual)?.left

test.each<[string, () => Promise<unknown>]>([
  ['in their profile', () => owner.rpc('people.update', ids.rafi, { department: 'Sewing' })],
  ['from the list of a department', () => owner.rpc('people.depts.members', ids.stores, [])],
  ['when it is merged into another one', () => owner.rpc('people.depts.merge', ids.stores, ids.sewing)],
])('whoever changes department %s keeps the pay of the days before', async (_how, move) => {
  // Stores is off on Saturdays, everybody else comes
  await owner.rpc('time.patterns.assign', {
    patternId: ids.standard,
    scope: 'dept',
    keys: [ids.sewing],
    from: '2026-02-01',
    consent: [],
  })
  goTo('2026-03-10')
  // February 2026 has four of each weekday, so Sunday to Thursday makes the 20 days present that
  // are expected below.
  const came = daysOf('2026-02-01', '2026-03-09').filter(day => FIVE_DAYS.includes(weekdayOf(day)))
  await owner.rpc(
    'time.attendance.import',
    came.map(day => ({ who: 'rafi@meghna.test', day, in: '09:00', out: '18:00' })),
  )
  const february = await rowOf('Rafi', '2026-02')
  expect(february?.totals).toMatchObject({ present: 20, absent: 0, deductDays: 0 })

  await move()
  expect(await rowOf('Rafi', '2026-02')).toEqual(february)
  // Both are Saturdays. The 7th lies before the move and stays free as in Stores; the 14th follows
  // the standard week of Sewing.
  expect([await works('rafi', '2026-03-07'), await works('rafi', '2026-03-14')]).toEqual([false, true])
  const whole = {
    period: 'month',
    at: '2026-02-15',
    from: '',
    to: '',
    dept: 'Stores',
    team: '',
    personId: '',
  } as const
  // Asked for Stores in February, the report still has to list Rafi, although he is in Sewing by
  // now and Stores may be merged.
  const { items } = await owner.rpc('time.hours.people', whole, { by: 'name', down: false }, {})
  expect(items.map(({ name }) => name)).toEqual(['Rafi Ahmed'])
})

test('a department that is merged takes its hours along, and had them before', async () => {
  const floor = await department('Floor')
  goTo('2026-03-10')
  await owner.rpc('people.depts.merge', ids.stores, floor)
  // Saturdays again, one before the merge and one after it. Floor was given no hours of its own,
  // so both are free just because those of Stores came along.
  expect([await works('rafi', '2026-02-28'), await works('rafi', '2026-03-14')]).toEqual([false, false])
})

test('who left is paid for their last month, also once they are taken off the directory', async () => {
  goTo('2026-03-10')
  // Writes the record directly, which allows a last day in the past without going through the
  // steps of leaving.
  company.inside(call =>
    call.records(People).change(ids.mita, { status: 'Left', lastDay: '2026-02-20', signIn: false }),
  )
  const february = await rowOf('Mita', '2026-02')
  // From the 1st to the 20th are 20 days, less the Fridays on the 6th, 13th and 20th.
  expect(february?.totals.absent).toBe(17)
  await owner.rpc('people.remove', ids.mita)
  expect(await rowOf('Mita', '2026-02')).toEqual(february)
  // March began after the last day, so there is no row at all rather than an empty one.
  expect(await rowOf('Mita', '2026-03')).toBeUndefined()
})

test('a month that is over stays as it was, whoever comes or becomes a guest since', async () => {
  goTo('2026-03-10')
  // Takes the month sheet, the hours and the hours by person together, so that a shift in any of
  // the three shows.
  const february = async () => {
    const whole = {
      period: 'month',
      at: '2026-02-15',
      from: '',
      to: '',
      dept: '',
      team: '',
      personId: '',
    } as const
    return [
      (await owner.rpc('time.attendance.month', '2026-02', '')).rows,
      await owner.rpc('time.hours', whole),
      await owner.rpc('time.hours.people', whole, { by: 'name', down: false }, {}),
    ]
  }
  const before = await february()
  // Three changes that mustn't reach back: Nila joins after February, Omar turns from guest to
  // member on 10 March, and Mita turns guest on the same day.
  company.add({ name: 'Nila Akter', role: 'member', startDate: '2026-03-01' })
  const { id: helper } = company.add({ name: 'Omar Faruk', role: 'guest' })
  await owner.rpc('people.setRole', helper, 'member')
  await owner.rpc('people.setRole', ids.mita, 'guest')
  // its weeks begin as they did
  await owner.rpc('time.settings.save', { weeklyOff: [FRIDAY, SATURDAY] })
  expect(await february()).toEqual(before)
  // Puts Friday back as the one day off, on which the counts for March below rest.
  await owner.rpc('time.settings.save', { weeklyOff: [FRIDAY] })
  goTo('2026-04-01')
  // Mita counts from the 1st to the 9th, 9 days less one Friday, which makes 8. Omar counts from
  // the 10th to the 31st, 22 days less three Fridays, which makes 19.
  const absentInMarch = async (who: string) => (await rowOf(who, '2026-03'))?.totals.absent
  // each on the days on which they belonged to the staff
  expect([await absentInMarch('Mita'), await absentInMarch('Omar')]).toEqual([8, 19])
  expect(await rowOf('Mita', '2026-04')).toBeUndefined()
})

// Runs both ways because the pattern follows the settings by itself during setup, but has to be
// stopped by hand afterwards.
test.each([true, false])('days that are over keep the week of the company (set up: %s)', async setupDone => {
  await owner.rpc('time.settings.save', { setupDone, overtimeOn: true })
  // with two Saturdays in it
  await owner.rpc('time.leave.request', leave('2026-02-05', '2026-02-14', ids.mita))
  goTo('2026-03-10')
  await owner.rpc('time.settings.save', { weeklyOff: [FRIDAY, SATURDAY] })
  // Does by hand, from the same day, what saving weeklyOff does on its own while the setup isn't
  // done.
  if (setupDone) await owner.rpc('time.patterns.stop', SATURDAY, [ids.standard], '2026-03-10')
  if (setupDone)
    expect((await owner.rpc('time.patterns.list')).patterns.map(({ name }) => name)).toContain(
      'Office 9–6, Sun–Thu',
    )
  // The leave has 10 days with two Fridays in it, so it costs 8 of 10. Were its Saturdays, the 7th
  // and 14th, freed afterwards, 4 would be left.
  expect(await leftOf(ids.mita)).toBe(2)
  expect([await works('mita', '2026-03-07'), await works('mita', '2026-03-14')]).toEqual([true, false])
  // Now the other way round: with no day off at all, the two Fridays mustn't start to cost leave.
  await owner.rpc('time.settings.save', { weeklyOff: [] })
  expect(await leftOf(ids.mita)).toBe(2)
})

test('a weekday that was closed by mistake is worked as before once it is opened again', async () => {
  goTo('2026-03-10')
  const board = async () =>
    (await owner.rpc('time.patterns.list')).patterns.find(({ id }) => id === ids.standard)
  const { name = '', body, closed } = (await board()) ?? {}
  expect(closed).toEqual([])
  const short = { on: true, segments: [{ start: '09:00', end: '13:00' }] }
  // Gives the pattern a second version from April with a short Saturday, so the test sees whether
  // closing and opening again keeps later versions apart.
  const inApril = { ...body, days: body?.days.map((day, place) => (place === SATURDAY ? short : day)) }
  await owner.rpc('time.patterns.save', { ...inApril, id: ids.standard, name } as never, '2026-04-01')
  const hours = () =>
    company.inside(call => ['2026-03-10', '2026-04-01'].map(day => patternOn(call, ids.standard, day)))
  const before = hours()
  await owner.rpc('time.patterns.stop', SATURDAY, [ids.standard], '2026-03-16')
  // One Saturday under each version: the closing from 16 March has to reach into the one that
  // starts in April.
  expect([await works('mita', '2026-03-21'), await works('mita', '2026-04-04')]).toEqual([false, false])
  // whoever opens its hours and saves them changes nothing of that
  const without = company.inside(call => patternOn(call, ids.standard, '2026-03-16'))
  // Saves the hours as they look while Saturday is closed. That mustn't turn the closing into
  // ordinary hours, or resume would have nothing to open.
  await owner.rpc('time.patterns.save', { ...without, id: ids.standard, name } as never, '2026-03-16')
  expect(await board()).toMatchObject({ closed: [SATURDAY] })
  await owner.rpc('time.patterns.resume', SATURDAY, [ids.standard], '2026-03-10')
  expect([await works('mita', '2026-03-21'), await works('mita', '2026-04-04')]).toEqual([true, true])
  // Compares both versions, so a Saturday in April has to come back with its four hours and not
  // with the full day of March.
  expect(hours()).toEqual(before)
  expect(await board()).toMatchObject({ name, closed: [] })
  // The notice names 16 March, when the closing took hold, and not the 10th that was given to
  // resume.
  const [told] = (await company.as('mita').rpc('notify.list', 1)).items
  expect(told?.text).toContain(`Your working hours from Mon 16 Mar: ${name}`)
})

test('what is told of overtime says since when it is counted', async () => {
  goTo('2026-03-10')
  // Switched on upon 10 March, yet it holds for all of March, since pastRules goes by how the
  // settings stand at the end of a month. February had ended without it.
  await owner.rpc('time.settings.save', { overtimeOn: true })
  await owner.rpc('time.attendance.import', [
    { who: 'rafi@meghna.test', day: '2026-03-02', in: '09:00', out: '21:00' },
  ])
  const told = async (from: string) => {
    const when = { from, to: '2026-03-10', label: 'then' }
    return (await trySkill(company, 'ayesha', 'overtime', { when }))?.text
  }
  // The time asked about begins in February, where overtime wasn't counted, so the answer has to
  // say since when it is. From 1 March on there is nothing to add.
  expect(await told('2026-02-09')).toContain('Overtime is counted since Sun 1 Mar 2026')
  expect(await told('2026-03-01')).not.toContain('counted since')
})

test('overtime of weeks that are over stays with them when weeks start on another day', async () => {
  const { templates } = await owner.rpc('time.patterns.list')
  const partTime = templates.find(({ key }) => key === 'part-time')
  const { pattern } = await owner.rpc(
    'time.patterns.save',
    { ...partTime?.body, name: 'Part-time' } as never,
    '',
  )
  const assigned = { patternId: pattern.id, scope: 'person' as const, keys: [ids.rafi], from: '2026-02-01' }
  await owner.rpc('time.patterns.assign', { ...assigned, consent: [] })
  await owner.rpc('time.settings.save', { overtimeOn: true })
  goTo('2026-03-10')
  // 24 of 20 hours in the week from Saturday the 14th
  const came = ['2026-02-14', '2026-02-15', '2026-02-16'].map(day => ({ day, in: '09:00', out: '17:00' }))
  await owner.rpc(
    'time.attendance.import',
    came.map(day => ({ who: 'rafi@meghna.test', ...day })),
  )
  const february = await rowOf('Rafi', '2026-02')
  // Three days of 8 hours against 20 leave 4 hours over, which is 240 minutes.
  expect(february?.totals.overtimeMin).toBe(240)
  // Moves the start of the week. If Saturday the 14th then fell into the week before, 16 hours
  // would remain and the overtime would be gone.
  await owner.rpc('time.settings.save', { weeklyOff: [FRIDAY, SATURDAY] })
  expect(await rowOf('Rafi', '2026-02')).toEqual(february)
})

test('whose own hours fall on a closed weekday can take it off, which costs a day', async () => {
  const friday = '2026-02-06'
  const { patterns } = await owner.rpc('time.patterns.list')
  const { body } = patterns.find(({ id }) => id === ids.standard) ?? {}
  // Switches on all seven days, so this pattern has hours on the Friday that the company is
  // closed.
  const days = body?.days.map(() => ({ on: true, segments: [{ start: '09:00', end: '18:00' }] }))
  const guard = { ...body, days, name: 'Every day' } as never
  const { pattern } = await owner.rpc('time.patterns.save', guard, '')
  const keys = [ids.mita]
  const assigned = { patternId: pattern.id, scope: 'person' as const, keys, from: '2026-02-01', consent: [] }
  await owner.rpc('time.patterns.assign', assigned)
  expect(await owner.rpc('time.leave.request', leave(friday, friday, ids.mita))).toMatchObject({ days: 1 })
  expect(await leftOf(ids.mita)).toBe(9)
  goTo('2026-02-07')
  // The days of a row start at 0, so place 5 is the 6th.
  expect((await rowOf('Mita', '2026-02'))?.days[5]).toBe('leave')
})

test('leave taken with pay keeps it when its kind no longer pays, or is offered no more', async () => {
  const { id } = await owner.rpc('time.leave.request', leave('2026-02-03', '2026-02-04', ids.mita))
  goTo('2026-03-10')
  const february = await rowOf('Mita', '2026-02')
  expect(february?.totals).toMatchObject({ leave: 2, unpaid: 0 })
  const casual = (await owner.rpc('time.boot')).types.find(type => type.id === ids.casual)
  // Two changes in a row, first to unpaid and then off the list. The sheet for February must show
  // neither: 2 days of leave and none unpaid.
  await owner.rpc('time.types.save', { ...casual, paid: false } as never)
  await owner.rpc('time.types.remove', ids.casual)
  expect(await rowOf('Mita', '2026-02')).toEqual(february)
  expect(await owner.rpc('time.leave.get', id)).toMatchObject({ days: 2 })
})

test('whoever removes a holiday that is over hears first how many people that makes absent', async () => {
  const day = '2026-02-10'
  const [holiday] = (
    await owner.rpc('time.holidays.save', { day, name: 'Founding day', kind: 'company' })
  ).filter(one => one.day === day)
  // Makes three people who have no leave on that day, beside Mita who has.
  company.add({ name: 'Omar Faruk', role: 'member', startDate: '2020-01-05' })
  // away before and after it: their leave covers the day as well once it is worked
  await owner.rpc('time.leave.request', leave('2026-02-09', '2026-02-11', ids.mita))
  const id = holiday?.id ?? ''
  // The holiday is still ahead, so nobody could have been absent on it yet.
  expect(await owner.rpc('time.holidays.preview', id)).toEqual({ absent: 0 })
  // on the day itself people are at home already
  goTo(day)
  expect(await owner.rpc('time.holidays.preview', id)).toEqual({ absent: 3 })
  goTo('2026-02-12')
  const absent = async () =>
    (await owner.rpc('time.attendance.month', '2026-02', '')).rows.filter(({ days }) => days[9] === 'absent')
      .length
  expect(await absent()).toBe(0)
  // Asked before the removal and compared with the sheet after it, so the preview is held to what
  // really happens.
  const told = await owner.rpc('time.holidays.preview', id)
  await owner.rpc('time.holidays.remove', id)
  expect(told).toEqual({ absent: await absent() })
  // Ayesha, Rafi and Omar
  expect(told.absent).toBe(3)
})

test('leave changed to a kind that pays nothing costs the day', async () => {
  const { id } = await owner.rpc('time.leave.request', leave('2026-02-03', '2026-02-03', ids.rafi))
  const unpaid = (await owner.rpc('time.boot')).types.find(({ code }) => code === 'UL')?.id ?? ''
  // The same day with another kind. The sheet then has to move it from leave to unpaid instead of
  // counting it in both.
  await owner.rpc('time.leave.amend', id, { ...leave('2026-02-03'), typeId: unpaid })
  goTo('2026-03-10')
  expect((await rowOf('Rafi', '2026-02'))?.totals).toMatchObject({ leave: 0, unpaid: 1 })
})

test('leave of a month that is over is taken back with a reason', async () => {
  goTo('2026-04-10')
  const { id } = await owner.rpc('time.leave.request', leave('2026-02-03', '2026-02-04', ids.mita))
  expect(await owner.rpc('time.leave.get', id)).toMatchObject({ canCancel: true })
  // The two refusals come first and must leave the leave in place: Mita may not take it back even
  // with a reason, and the owner may not without one.
  await expect(company.as('mita').rpc('time.leave.cancel', id, 'Mine')).rejects.toMatchObject({
    code: 'forbidden',
  })
  await expect(owner.rpc('time.leave.cancel', id, '')).rejects.toThrow('Say in a few words why')
  await owner.rpc('time.leave.cancel', id, 'Recorded for the wrong person')
  // Back to the full 10, so both days were returned.
  expect(await leftOf(ids.mita)).toBe(10)
})

test('who is taken on again begins with leave of their own, and what they were before stays', async () => {
  await owner.rpc('time.leave.request', leave('2026-02-07', '2026-02-15', ids.mita))
  await owner.rpc('time.balance.adjust', ids.mita, ids.casual, -2, 'Old register')
  // From the 7th to the 15th are 9 days with one Friday, so 8 are taken; with the 2 adjusted away
  // nothing is left of 10.
  expect(await leftOf(ids.mita)).toBe(0)
  company.inside(call =>
    call.records(People).change(ids.mita, { status: 'Left', lastDay: '2026-03-31', signIn: false }),
  )
  goTo('2026-07-05')
  await owner.rpc('people.restore', ids.mita, { reason: 'Rejoining', rehire: true })
  // Neither the 0 from before nor the full 10 of a year: the new time has an account of its own.
  expect(await leftOf(ids.mita)).toBe(5)
  await expect(owner.rpc('people.update', ids.mita, { startDate: '2025-01-01' })).rejects.toThrow(
    'They worked here until 31 Mar 2026 before',
  )
  await owner.rpc('people.update', ids.mita, { startDate: '2026-07-09' })
  // Entered on 5 July, before the new first day on the 9th, and it still counts: 5 and 3 make 8.
  await owner.rpc('time.balance.adjust', ids.mita, ids.casual, 3, 'Agreed before the first day')
  expect(await leftOf(ids.mita)).toBe(8)
  // Kept from before the move to Stores. 28 February and 11 July are both Saturdays, so the move
  // may change the later one alone.
  const worked = await works('mita', '2026-02-28')
  await owner.rpc('people.update', ids.mita, { department: 'Stores' })
  expect([worked, await works('mita', '2026-02-28'), await works('mita', '2026-07-11')]).toEqual([
    true,
    true,
    false,
  ])
})

test('leave of a year that is over stays as it was given and carried, whatever its kind gives today', async () => {
  const { types } = await owner.rpc('time.boot')
  const { code: _code, ...casual } = types.find(({ id }) => id === ids.casual) as LeaveType
  await owner.rpc('time.types.save', { ...casual, carryMax: 5 })
  await owner.rpc('time.leave.request', leave('2026-02-07', '2026-02-09', ids.mita))
  goTo('2027-01-10')
  const balance = async (year: number) =>
    (await owner.rpc('time.balances', ids.mita, year)).balances.find(({ typeId }) => typeId === ids.casual)
  const before = await balance(2026)
  // The 7th to the 9th are Saturday to Monday, all worked in the standard week, so 3 of 10 are
  // taken.
  expect(before).toMatchObject({ granted: 10, taken: 3, left: 7 })
  await owner.rpc('time.types.save', { ...casual, amount: 4, carryMax: 0 })
  expect(await balance(2026)).toEqual(before)
  // Of the 7 days left, 5 were carried under the old limit, and that stays. The new amount of 4
  // brings it to 9.
  expect(await balance(2027)).toMatchObject({ granted: 4, carried: 5, left: 9 })
  // What passes from 2027 into 2028 goes by the new limit of 0.
  expect(await balance(2028)).toMatchObject({ carried: 0 })
})
