/*
 * Checks what salary sheets take for days off when attendance, leave, pay or employment dates
 * change after a sheet was made: a later sheet settles the difference, and no day is settled
 * twice. Tests move the clock with `goTo`, which also records Rafi's attendance up to the day
 * before, then save months and compare his basic pay with 25,200, less or plus 840 a day. The
 * helpers share `company`, `recorded` and `atWork`, which start anew before each test. One test
 * plays random courses of events and compares everything paid with a sum worked out independently.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { addDays, daysOf, monthEnd, weekdayOf } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import { usualSum } from '../../../model/payroll/graded-pay'
import { People } from '../../people'
import { lineOf, openPayingCompany, type PayingCompany, sheetOf } from '../testing'
import { Lines, Runs } from './month-records'

/** Rafi earns 42,000, of it 25,200 basic: each day on which he isn't there costs him 840. */
let company: PayingCompany
/**
 * The last day that `goTo` has gone through. It starts on 30 November, so that the first call
 * begins with 1 December; a test can wind it back to have days imported again.
 */
let recorded: string
/** the days on which he came */
let atWork: Set<string>
beforeEach(async () => {
  company = await openPayingCompany()
  recorded = '2026-11-30'
  atWork = new Set()
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
})
afterEach(() => company.close())

/** Goes on to a moment, by which he had come on all days before it but these. */
async function goTo(moment: string, away: string[] = []) {
  company.clock.now = new Date(`${moment}:00+06:00`)
  // Both ends are dropped: the day that was recorded last and the day of the moment itself. From
  // 30 November to 10 December this leaves the 1st to the 9th, so the current day has no times
  // until a later call goes past it.
  const [, ...days] = daysOf(recorded, moment.slice(0, 10)).slice(0, -1)
  // When no day lies between, `recorded` stays as it is and nothing is imported.
  recorded = days.at(-1) ?? recorded
  const came = days.filter(day => weekdayOf(day) !== FRIDAY && !away.includes(day))
  const rows = came.map(day => ({ who: 'rafi@meghna.test', day, in: '09:00', out: '18:00' }))
  if (rows.length) await company.as('ayesha').rpc('time.attendance.import', rows)
  for (const day of came) atWork.add(day)
  await company.pass({ minutes: 1 })
}
const FRIDAY = 5

const rafi = async (month: string) => lineOf(await company.load(month), 'Rafi')
const basicIn = async (month: string) => (await rafi(month)).a.basic

async function save(...months: string[]) {
  for (const month of months) {
    await company.save(month)
    await company.pass({ minutes: 1 })
  }
}

/** Somebody types another sum into his basic. */
async function typeMore(month: string, more: number) {
  // Works on the sheet as it loads now, so `more` comes on top of what was already taken off or
  // given back. A negative sum takes pay out again.
  await company.save(month, lines =>
    lines.map(line =>
      line.name.startsWith('Rafi') ? { ...line, a: { ...line.a, basic: Number(line.a.basic) + more } } : line,
    ),
  )
  await company.pass({ minutes: 1 })
}

/** All sheets as an earlier version had them. */
function asEarlierVersion() {
  company.inside(call => {
    // Takes away what tells which days a sheet had counted: `daysKnownIn` of each run and, below,
    // `each` of the attendance on lines that aren't void. Totals such as days and cut stay.
    for (const { daysKnownIn: _known, ...run } of call.records(Runs).find()) call.records(Runs).save(run)
    for (const line of call.records(Lines).find({ isVoid: false })) {
      const { each: _each, ...attendance } = line.attendance ?? {}
      if (line.attendance) call.records(Lines).save({ ...line, attendance } as typeof line)
    }
  })
}

/** Whether he came on a day turns out to have been otherwise. */
async function putRight(day: string) {
  // Switches the day over: empty times if he had come, a full working day if he hadn't. `atWork`
  // is switched along with it, because later calls and the random test rely on it.
  const [came, left] = atWork.has(day) ? ['', ''] : ['09:00', '18:00']
  if (!atWork.delete(day)) atWork.add(day)
  await company.as('ayesha').rpc('time.attendance.edit', company.ids.rafi, day, came, left, 'Put right')
}

/** Leave for days on which he wasn't there, whatever his times said. */
async function leave(start: string, end: string, isPaid: boolean) {
  // Times are taken off first, so if the leave is cancelled later, the day counts as an absence
  // until `putRight` gives it times again.
  for (const day of daysOf(start, end)) if (atWork.has(day)) await putRight(day)
  const { types } = await company.as('rafi').rpc('time.boot')
  const typeId = types.find(({ name, paid }) => (isPaid ? /sick/i.test(name) : !paid))?.id ?? ''
  const asked = { typeId, start, end, half: 'none', reason: 'Fever' } as const
  const { id, rev, status } = await company.as('rafi').rpc('time.leave.request', asked)
  // Leave that isn't pending after the request needs no decision. Otherwise the revision from the
  // request goes along as the one that was seen.
  if (status === 'pending')
    await company.as('ayesha').rpc('time.leave.decide', id, 'approve', '', { seen: rev })
  await company.pass({ hours: 1 })
  return id
}

test('leave and fixes that are decided after the approval come with the next sheet, once', async () => {
  await goTo('2027-01-01T10:00', ['2026-12-20', '2026-12-21', '2026-12-22'])
  await save('2026-12')
  await company.approve('2026-12')
  // Three absences, the 20th to the 22nd, cost 2,520 and leave 22,680. The month is approved
  // already, so what follows can't change this sheet.
  expect(await basicIn('2026-12')).toBe(25_200 - 3 * 840)
  await leave('2026-12-20', '2026-12-21', true)
  await putRight('2026-12-22')
  const late = await leave('2026-12-28', '2026-12-29', false)

  await goTo('2027-02-01T10:00', ['2027-01-12'])
  // Two days of sick leave and the one put right bring back 3 × 840 = 2,520. One absence in
  // January and two unpaid days in December take the same sum, so basic pay comes out unchanged
  // although both sides are told.
  expect(await rafi('2027-01')).toMatchObject({
    a: { basic: 25_200 },
    att: {
      ...{ days: 3, cut: 2_520, absent: 1, unpaid: 2, earlier: '2 of them in December 2026' },
      back: { amount: 2_520, text: '৳2,520 back for 3 days in December 2026' },
    },
  })
  await save('2027-01')
  await company.as('farhana').rpc('time.leave.cancel', late, 'Was at work after all')
  // Cancelling alone would leave two absences, because `leave` had removed their times.
  for (const day of ['2026-12-28', '2026-12-29']) await putRight(day)
  await goTo('2027-03-01T10:00')
  expect(await basicIn('2027-02')).toBe(25_200 + 2 * 840)
  await save('2027-02')
  await goTo('2027-04-01T10:00')
  // February's sheet has settled the two days, so nothing is left over for March.
  expect(await basicIn('2027-03')).toBe(25_200)
})

test('whoever is back early from leave has taken the days before, and no others', async () => {
  await goTo('2027-01-01T10:00')
  const id = await leave('2026-12-27', '2026-12-31', false)
  await save('2026-12')
  expect(await basicIn('2026-12')).toBe(25_200 - 5 * 840)
  await company.as('farhana').rpc('time.leave.end', id, '2026-12-30')
  // Of the five days from the 27th to the 31st, three stay unpaid. The last two need times again
  // to count as worked, and January then gives back 2 × 840.
  for (const day of ['2026-12-30', '2026-12-31']) await putRight(day)
  await goTo('2027-02-01T10:00')
  expect(await basicIn('2027-01')).toBe(25_200 + 2 * 840)
})

test('each day is taken off once, whenever sheets are made, also anew', async () => {
  await goTo('2026-12-10T10:00')
  // January's sheet is made before any day of January has passed, so it can't take off the absence
  // of 12 January; that falls to February's.
  await save('2027-01')
  // he stays away on the very day on which the sheet is made, too
  await goTo('2026-12-28T10:00', ['2026-12-15', '2026-12-16'])
  await save('2026-12')
  // 28 December is the day on which December's sheet was made, and `goTo` records it only now.
  // With the 30th and 12 January it makes three days that no sheet has taken yet.
  await goTo('2027-03-01T10:00', ['2026-12-28', '2026-12-30', '2027-01-12'])
  expect([await basicIn('2026-12'), await basicIn('2027-01')]).toEqual([25_200 - 2 * 840, 25_200])
  expect(await basicIn('2027-02')).toBe(25_200 - 3 * 840)
  await save('2027-02')
  // Made anew, each month must come to the same sum as before. December doesn't pull in the 28th
  // and 30th, though they are known by now, since February's sheet has them; February takes its
  // three days again.
  for (const [month, basic] of [
    ['2026-12', 25_200 - 2 * 840],
    ['2027-02', 25_200 - 3 * 840],
  ] as const) {
    await company.as('ayesha').rpc('payroll.void', month, 'Overtime was forgotten')
    await company.pass({ minutes: 1 })
    await save(month)
    expect(await basicIn(month)).toBe(basic)
  }
  await goTo('2027-04-01T10:00')
  expect(await basicIn('2027-03')).toBe(25_200)
})

test('months whose sheets were all made ahead are settled once they are over', async () => {
  await goTo('2026-12-05T10:00')
  await save('2026-12', '2027-01')
  await goTo('2027-03-01T10:00', ['2026-12-15', '2027-01-12', '2027-02-09'])
  // Neither December's nor January's sheet knew of its absence when it was made. February's takes
  // both, along with its own of the 9th.
  expect(await basicIn('2027-02')).toBe(25_200 - 3 * 840)
})

test('who is often late loses a day, however many sheets it takes to count', async () => {
  await company.as('ayesha').rpc('time.settings.save', { latesPerDay: 3 })
  const late = ['2026-12-07', '2026-12-08', '2026-12-29']
  // Imports the late arrivals up to `recorded`. They are passed to `goTo` as days away, so that it
  // doesn't enter them as on time first.
  const come = () =>
    company.as('ayesha').rpc(
      'time.attendance.import',
      late
        .filter(day => day <= recorded)
        .map(day => ({ who: 'rafi@meghna.test', day, in: '09:40', out: '18:40' })),
    )
  await goTo('2026-12-20T10:00', late)
  await come()
  await save('2026-12')
  await goTo('2027-02-01T10:00', late)
  await come()
  // December's sheet sees two late days, which is fewer than three and costs nothing. The third,
  // on the 29th, completes the count after that sheet, so January loses the day; the first two
  // must not be forgotten in between.
  expect([await basicIn('2026-12'), await basicIn('2027-01')]).toEqual([25_200, 25_200 - 840])
})

test('a day costs what was earned on it, and what its officer put back stays with him', async () => {
  const away = daysOf('2026-12-06', '2026-12-10')
  await goTo('2027-01-01T10:00', away)
  // The raise starts after the days away, so they cost 840 each, 4,200 in all, and not the 1,260
  // that a day costs at 63,000.
  await company.pay(company.ids.rafi, 63_000, '2026-12-16')
  expect(await rafi('2026-12')).toMatchObject({ att: { days: 5, cut: 4_200 } })
  await save('2026-12')
  // His officer puts the whole cut back by hand. From then on the line still tells of five days,
  // but of no cost.
  await typeMore('2026-12', 4_200)
  expect((await rafi('2026-12')).att).toMatchObject({ days: 5, cut: 0 })
  await company.pass({ hours: 1 })
  // Dating the raise back and turning two days into leave must neither charge the days at the
  // higher rate nor pay them back, since nothing is withheld for them any more. Only the raise is
  // left: 21,000 × 15 / 31 = 10,161.
  await company.pay(company.ids.rafi, 63_000, '2026-12-01')
  await leave('2026-12-06', '2026-12-07', true)
  await goTo('2027-02-01T10:00')
  // 15 of December's 31 days at 21,000 more
  expect((await rafi('2027-01')).a).toMatchObject({ basic: 37_800, bonus: 10_161 })
})

test.each([
  ['before leave is approved', 25_200, 25_200],
  ['after the next sheet gave it back', 25_200 + 1_680, 25_200 - 1_680],
])('what is put back by hand %s is paid once', async (when, january, february) => {
  await goTo('2027-01-01T10:00', ['2026-12-20', '2026-12-21', '2026-12-22'])
  await save('2026-12')
  const isFirst = when.startsWith('before')
  if (isFirst) await typeMore('2026-12', 1_680)
  await leave('2026-12-20', '2026-12-21', true)
  await goTo('2027-02-01T10:00')
  await save('2027-01')
  expect(await basicIn('2027-01')).toBe(january)
  // January has given 1,680 back by now, so typing the same sum into December pays it twice, and
  // February takes it off again. In the other case the typed sum comes first, and January has
  // nothing left to give.
  if (!isFirst) await typeMore('2026-12', 1_680)
  await goTo('2027-03-01T10:00')
  expect(await basicIn('2027-02')).toBe(february)
  await save('2027-02')
  await goTo('2027-04-01T10:00')
  expect(await basicIn('2027-03')).toBe(25_200)
})

test('what is put back by hand counts for the day that turns out to be leave, whichever it is', async () => {
  await goTo('2027-01-01T10:00', ['2026-12-20', '2026-12-21', '2026-12-22'])
  await save('2026-12')
  // The 840 isn't tied to a day when it is typed. It is used up by the 22nd, the first day that
  // turns out to be leave, so January gives nothing back.
  await typeMore('2026-12', 840)
  const id = await leave('2026-12-22', '2026-12-22', true)
  await goTo('2027-02-01T10:00')
  expect(await basicIn('2027-01')).toBe(25_200)
  await save('2027-01')
  // another day is leave as well: that one still costs him
  await leave('2026-12-20', '2026-12-20', true)
  await goTo('2027-03-01T10:00')
  expect(await basicIn('2027-02')).toBe(25_200 + 840)
  await save('2027-02')
  // The 22nd is an absence again, but its cost had been put back by hand and not by a sheet. March
  // therefore takes nothing for it.
  await company.as('farhana').rpc('time.leave.cancel', id, 'Was not ill after all')
  await goTo('2027-04-01T10:00')
  expect(await basicIn('2027-03')).toBe(25_200)
})

test('what was given back and taken out again by hand isn’t taken once more', async () => {
  await goTo('2027-01-01T10:00', ['2026-12-20', '2026-12-21', '2026-12-22'])
  await save('2026-12')
  const id = await leave('2026-12-20', '2026-12-22', true)
  await goTo('2027-02-01T10:00')
  await save('2027-01')
  // January gave back 2,520, of which 1,680 is taken out by hand, so 840 counts as given back.
  // When the leave is cancelled, February can take only that much, not the full three days.
  await typeMore('2027-01', -1_680)
  expect((await rafi('2027-01')).att?.back).toMatchObject({ amount: 840 })
  await company.as('farhana').rpc('time.leave.cancel', id, 'Was not ill after all')
  await goTo('2027-03-01T10:00')
  expect(await basicIn('2027-02')).toBe(25_200 - 840)
})

test('whoever deletes their account and works on loses no day that they can’t check in for', async () => {
  const absentIn = async (month: string) => {
    const sheet = await company.load(month)
    return ['Rafi', 'Lipi', 'Tanvir'].map(name => lineOf(sheet, name).att?.absent)
  }
  // Rafi's times come from a machine, which goes on knowing him; the others use the app, and missed the 2nd
  await goTo('2026-12-03T09:30')
  for (const who of ['rafi', 'lipi', 'tanvir'])
    await company.as(who).rpc('account.delete.request', { confirm: 'DELETE', reason: '' })
  // Rafi's one absence is the 15th. The other two have the 2nd, and the days after they asked for
  // deletion don't count against them.
  await goTo('2026-12-28T08:00', ['2026-12-15'])
  expect(await absentIn('2026-12')).toEqual([1, 1, 1])
  await company.as('ayesha').rpc('legacy:apiTeamLink', company.ids.lipi)
  // By the evening the 31st counts as well, and Rafi has no times for it yet: two days. Lipi was
  // given a link on the 28th, so the 28th to the 31st join the 2nd: five. Tanvir still has only
  // the 2nd, which leaves 25,200 − 840 = 24,360.
  await goTo('2026-12-31T20:00')
  expect(await absentIn('2026-12')).toEqual([2, 5, 1])
  expect(lineOf(await company.load('2026-12'), 'Tanvir').a.basic).toBe(24_360)
  // by then the others' details are erased
  await goTo('2027-01-31T20:00')
  // January has 31 days less 5 Fridays, so Lipi misses all 26, while Tanvir has no absences told
  // at all.
  expect((await absentIn('2027-01')).slice(1)).toEqual([26, undefined])
  // given one again, nobody has it before they sign in
  const owner = company.as('ayesha')
  // Gives Tanvir a name, an address and a link again, but he doesn't sign in, so February must
  // still tell of no absences.
  await owner.rpc('people.rename', company.ids.tanvir, 'Tanvir Hasan')
  await owner.rpc('people.update', company.ids.tanvir, { email: 'tanvir@home.test' })
  await owner.rpc('legacy:apiTeamLink', company.ids.tanvir)
  await goTo('2027-02-28T20:00')
  expect((await absentIn('2027-02'))[2]).toBeUndefined()
})

test('days that a month has no pay left for go with the one after', async () => {
  await goTo('2026-12-20T10:00')
  await save('2026-12')
  // 10 working days are left in December and 26 in January. Basic pay covers 30 of them at 840,
  // which brings January to 0; the other 6 go to February, as pay isn't taken below nothing.
  await goTo('2027-02-01T10:00', daysOf('2026-12-21', '2027-01-31'))
  await save('2027-01')
  await goTo('2027-03-01T10:00')
  await save('2027-02')
  await goTo('2027-04-01T10:00')
  // 36 working days in all
  expect(await Promise.all(['2027-01', '2027-02', '2027-03'].map(basicIn))).toEqual([
    0,
    25_200 - 6 * 840,
    25_200,
  ])
})

test('what a line gave back is owed again while it is off its sheet, also where the next was open before', async () => {
  await goTo('2027-01-01T10:00', ['2026-12-20', '2026-12-21'])
  await save('2026-12')
  await leave('2026-12-20', '2026-12-21', true)
  await goTo('2027-02-01T10:00')
  // This page is opened while January's sheet doesn't exist yet, so it may still hold the 1,680
  // for the two days. Saved after January has given them back, it must not pay them again.
  const next = await company.load('2027-02')
  await company.pass({ minutes: 1 })
  await save('2027-01')
  await goTo('2027-03-01T10:00')
  await company.as('farhana').rpc('legacy:apiPaySave', '2027-02', { ...sheetOf(next), lines: next.lines })
  expect([await basicIn('2027-01'), await basicIn('2027-02')]).toEqual([25_200 + 2 * 840, 25_200])
  const saveRafi = async (change: 'lines' | 'off') => {
    const sheet = await company.load('2027-01')
    // A line that was taken off is found under `missing`, not under `lines`. Both are searched so
    // that the same helper can also put it back.
    const line = lineOf({ ...sheet, lines: [...sheet.lines, ...(sheet.missing ?? [])] }, 'Rafi')
    await company.as('farhana').rpc('legacy:apiPaySave', '2027-01', { ...sheetOf(sheet), [change]: [line] })
    await company.pass({ minutes: 1 })
  }
  await saveRafi('off')
  await goTo('2027-04-01T10:00')
  // With his line off January's sheet, nobody has given back the 1,680 any more, so March offers
  // it. Once the line is back, March drops to 25,200 again.
  expect(await basicIn('2027-03')).toBe(25_200 + 2 * 840)
  await saveRafi('lines')
  expect([await basicIn('2027-01'), await basicIn('2027-03')]).toEqual([25_200 + 2 * 840, 25_200])
})

test('a day costs what was earned on it, also where pay was lowered and raised again around its sheet', async () => {
  const { rafi: id } = company.ids
  await goTo('2027-01-01T10:00')
  await save('2026-12')
  // Lowers pay for a month that is already paid, so January has to recover 25,200 − 18,000 = 7,200
  // of basic and the rest of the 12,000 too.
  await company.pay(id, 30_000, '2026-12-01')
  for (const day of ['2026-12-20', '2026-12-21']) await putRight(day)
  await goTo('2027-02-01T10:00')
  await save('2027-01')
  // a thirtieth of 18,000 for each, and what December had paid too much
  expect(await basicIn('2027-01')).toBe(18_000 - 2 * 600 - 12_000)
  // Pay is raised again from the same date. Both months are owed 12,000 more, but the two days now
  // cost 840 instead of 600, so 2 × 240 is kept: 23,520.
  await company.pay(id, 42_000, '2026-12-01')
  await goTo('2027-03-01T10:00')
  expect((await rafi('2027-02')).arr?.amount).toBe(2 * 12_000 - 2 * 240)
})

test('of days that are paid after all, those cost something on which somebody was away', async () => {
  const { rafi: id } = company.ids
  const ayesha = company.as('ayesha')
  await goTo('2027-01-01T10:00')
  await save('2026-12')
  await ayesha.rpc('people.offboard.start', id, '2027-01-15', 'Resigned')
  // These days lie after his last day, so January's sheet neither pays them nor takes them off.
  // Cancelling makes them paid after all: 42,000 × 16 / 31 = 21,677 in arrears, less 3 × 840 from
  // basic pay.
  await goTo('2027-02-01T10:00', ['2027-01-19', '2027-01-20', '2027-01-21'])
  await save('2027-01')
  await ayesha.rpc('people.offboard.cancel', id, 'Stays')
  // 16 of January's 31 days
  expect(await rafi('2027-02')).toMatchObject({ a: { basic: 25_200 - 3 * 840 }, arr: { amount: 21_677 } })
})

test('who began earlier than was known loses days of that time only once others are recorded', async () => {
  const { rafi: id } = company.ids
  company.inside(call => call.records(People).change(id, { startDate: '2027-01-20' }))
  await goTo('2027-01-02T10:00')
  await goTo('2027-02-01T10:00')
  await save('2027-01')
  await company.as('farhana').rpc('people.update', id, { startDate: '2027-01-10' })
  const paid = async () => [await basicIn('2027-02'), (await rafi('2027-02')).arr?.amount]
  // 10 of January's 31 days
  expect(await paid()).toEqual([25_200, 13_548])
  // Winds back so that `goTo` imports from 10 January on, the day he now turns out to have begun.
  // Until then, days without times before the 20th cost nothing, and the arrears are 42,000 × 10 /
  // 31 = 13,548.
  recorded = '2027-01-09'
  await goTo('2027-03-01T10:00', ['2027-01-12', '2027-01-13'])
  expect(await paid()).toEqual([25_200 - 2 * 840, 13_548])
})

test('what is decided while a sheet is open goes with the next', async () => {
  await goTo('2027-01-01T10:00', ['2026-12-20', '2026-12-21'])
  const seen = await company.load('2026-12')
  await company.pass({ hours: 1 })
  await leave('2026-12-20', '2026-12-21', true)
  // Saves the page as it was before the leave was approved. The sheet keeps both days as absences,
  // and January gives 1,680 back instead.
  await company.as('farhana').rpc('legacy:apiPaySave', '2026-12', { ...sheetOf(seen), lines: seen.lines })
  expect(await rafi('2026-12')).toMatchObject({ a: { basic: 25_200 - 1_680 }, att: { days: 2, cut: 1_680 } })
  await goTo('2027-02-01T10:00')
  expect(await basicIn('2027-01')).toBe(25_200 + 1_680)
})

test('days that end while a page is open are taken once, also where its other lines were brought up to date', async () => {
  const away = ['2026-12-20', '2026-12-30', '2026-12-31']
  await goTo('2026-12-30T17:00', away)
  const first = await company.load('2026-12')
  // Loaded on the 30th, these lines can only know the absence of the 20th. Those loaded on 1
  // January know all three.
  const atEnd = (await company.load('2026-12')).lines
  await goTo('2027-01-01T10:00', away)
  const next = (await company.load('2026-12')).lines
  for (const [lines, basic] of [
    [atEnd, 25_200 - 840],
    [next, 25_200 - 3 * 840],
  ] as const) {
    // The number of the run is read anew each time, since the sheet is voided at the end of each
    // round. The rest of the page stays as it was first opened.
    const { run } = await company.load('2026-12')
    await company
      .as('farhana')
      .rpc('legacy:apiPaySave', '2026-12', { ...sheetOf(first), run: run?.run ?? 0, lines })
    await company.pass({ hours: 1 })
    expect(await basicIn('2026-12')).toBe(basic)
    // Both months together must lose exactly three days. If December took one, this comes to
    // 25,200 − 2 × 840 for January; if it took all three, to 25,200.
    expect(await basicIn('2027-01')).toBe(2 * 25_200 - 3 * 840 - basic)
    await company.as('ayesha').rpc('payroll.void', '2026-12', 'Once more')
    await company.pass({ hours: 1 })
  }
})

test('what a day cost comes from the service alone, whatever a page sends', async () => {
  const away = ['2026-12-20', '2026-12-21']
  await goTo('2027-01-01T10:00', away)
  const seen = await company.load('2026-12')
  const { sealed } = lineOf(seen, 'Rafi')
  const each = { '2026-12-20 day': { days: 1, cut: 100_000 } }
  // Every line is sent with a made-up cost for the 20th and with the `sealed` of Rafi's line, so
  // none of this may be taken over when the sheet is saved.
  const lines = seen.lines.map(line => ({ ...line, att: { ...line.att, each }, sealed }))
  // something of hers changes meanwhile
  const { farhana } = company.ids
  await company.as('ayesha').rpc('time.attendance.edit', farhana, '2026-12-20', '09:00', '18:00', 'Forgotten')
  await company.as('farhana').rpc('legacy:apiPaySave', '2026-12', { ...sheetOf(seen), lines })
  await company.pass({ hours: 1 })
  await leave('2026-12-20', '2026-12-20', true)
  await goTo('2027-02-01T10:00')
  // Had the sent cost been kept, January would give back 100,000 for the day that became leave. It
  // gives 840.
  expect(await basicIn('2027-01')).toBe(25_200 + 840)
  const hers = lineOf(await company.load('2026-12'), 'Farhana').att
  expect(Object.keys(hers?.each ?? {})).not.toContain('2026-12-20 day')
})

test('other rules, and months of earlier versions, change nothing for days that were counted', async () => {
  const { rpc } = company.as('ayesha')
  await rpc('time.settings.save', { latesPerDay: 3 })
  // The 20th is the dividing line of this test: December's sheet has counted the days before it,
  // and those from then on are still to be settled.
  await goTo('2026-12-20T10:00', ['2026-12-08'])
  await save('2026-12')
  const factory = (await rpc('time.patterns.list')).templates.find(({ key }) => key === 'factory')
  if (!factory) throw new Error('There are no such hours')
  // by these he came an hour late each day
  const { pattern } = await rpc('time.patterns.save', { ...factory.body, name: 'From eight' }, '2026-12-01')
  const hours = { patternId: pattern.id, scope: 'person', consent: [] as string[] } as const
  await rpc('time.patterns.assign', {
    ...hours,
    keys: [company.ids.rafi],
    from: '2026-12-01',
    to: '2026-12-19',
  })
  expect(
    (await rpc('time.attendance.month', '2026-12', '')).rows.find(({ name }) => name === 'Rafi Islam')?.totals
      .late,
  ).toBeGreaterThan(9)
  // Under the new hours he has more than nine late days, which would cost him at three a day. They
  // all lie before December's sheet was made, so January takes nothing for them.
  await goTo('2027-01-01T10:00')
  expect(await basicIn('2027-01')).toBe(25_200)

  const hintsFor = async (day: string) => {
    const typeId = (await rpc('time.boot')).types.find(({ name }) => /sick/i.test(name))?.id ?? ''
    const asked = { personId: company.ids.rafi, typeId, start: day, end: day, half: 'none' } as const
    return (await rpc('time.leave.preview', asked)).warnings.join(' ')
  }
  expect(await hintsFor('2026-12-08')).not.toContain('pay it back')

  asEarlierVersion()
  expect(await hintsFor('2026-12-08')).toContain('this doesn’t pay it back')
  // Without `each` nobody can tell what the 8th had cost, so this leave brings nothing back. The
  // unpaid day on the 27th comes after the sheet and costs 840.
  await leave('2026-12-08', '2026-12-08', true)
  await leave('2026-12-27', '2026-12-27', false)
  await goTo('2027-02-01T10:00')
  // only the days after its sheet are still to be settled
  expect(await basicIn('2027-01')).toBe(25_200 - 840)
})

test('a month of an earlier version that is made anew leaves later days to the sheet that took them off', async () => {
  const away = ['2026-12-08', '2026-12-22', '2026-12-23']
  await goTo('2026-12-20T10:00', away)
  await save('2026-12')
  await goTo('2027-02-01T10:00', away)
  await save('2027-01')
  asEarlierVersion()
  await company.as('ayesha').rpc('payroll.void', '2026-12', 'Overtime was forgotten')
  await company.pass({ minutes: 1 })
  // All three absences are known by now, yet December may take only the 8th again. The 22nd and
  // 23rd are on January's sheet, and February must find nothing left to settle.
  await save('2026-12')
  await goTo('2027-03-01T10:00')
  const months = ['2026-12', '2027-01', '2027-02']
  expect(await Promise.all(months.map(basicIn))).toEqual([25_200 - 840, 25_200 - 2 * 840, 25_200])
})

test('whoever leaves is told what their last sheet took too little or too much for days off', async () => {
  await goTo('2026-12-20T10:00', ['2026-12-08'])
  await save('2026-12')
  const { rpc } = company.as('ayesha')
  await rpc('people.offboard.start', company.ids.rafi, '2026-12-31', 'Resigned')
  await leave('2026-12-08', '2026-12-08', true)
  // The last sheet was made on the 20th, so these two absences were paid: 2 × 840 too much. The
  // 8th is the other way round, as it was taken off and then became leave. The two are told apart,
  // not offset.
  await goTo('2027-01-01T10:00', ['2026-12-22', '2026-12-23'])
  const { items } = await rpc('people.offboard', company.ids.rafi)
  expect(items.flatMap(({ dues = [] }) => dues)).toEqual(
    expect.arrayContaining([
      '৳1,680 too much on salary sheets, for 2 days off in December 2026',
      '৳840 back for 1 day in December 2026, on no salary sheet yet',
    ]),
  )
})

test.each([1, 2, 3, 4, 5, 6, 7, 8])(
  'whatever is decided late, and in which order sheets are made, each day costs once (%i)',
  async seed => {
    const random = randomFrom(seed)
    const oneOf = <One>(list: readonly One[]) => list[Math.floor(random() * list.length)] as One
    const leaves: { id: string; days: string[]; isPaid: boolean }[] = []
    const raises: [from: string, gross: number][] = [['2020-01-01', 42_000]]
    const made: string[] = []

    // Draws an absence for each day since `recorded`, at a chance of `most`. Fridays may be drawn
    // too, but `goTo` leaves them out anyway.
    const goOn = async (moment: string, most = 0.15) => {
      const days = daysOf(addDays(recorded, 1), moment.slice(0, 10)).slice(0, -1)
      await goTo(
        moment,
        days.filter(() => random() < most),
      )
    }
    const happens: Record<string, (day: string) => Promise<unknown>> = {
      // The call inside reaches the helper of the same name, not this method. Leaves take 1, 3 or
      // 10 days and are skipped where they would overlap, so that each day has at most one answer
      // to whether it is paid.
      async leave(day) {
        const days = daysOf(day, addDays(day, oneOf([0, 2, 9])))
        if (leaves.some(one => one.days.some(other => days.includes(other)))) return
        const isPaid = random() < 0.5
        leaves.push({ id: await leave(day, days.at(-1) ?? day, isPaid), days, isPaid })
      },
      // Cancels the newest leave and forgets it. Its days have no times, so `isOff` then counts
      // them as absences.
      async 'no leave after all'() {
        const { id } = leaves.pop() ?? {}
        if (id) await company.as('farhana').rpc('time.leave.cancel', id, 'Was at work after all')
      },
      fix: putRight,
      async raise(day) {
        const gross = oneOf([42_000, 48_000, 63_000])
        raises.push([day, gross])
        const raise = { level: 'S2', reason: 'increment', effective: day, gross, note: '' } as const
        await company.as('ayesha').rpc('grades.person.set', company.ids.rafi, raise)
      },
      // Some month is always made by the time this can be drawn, as sheets are saved before events
      // in each round.
      async anew() {
        const month = oneOf(made)
        await company.as('ayesha').rpc('payroll.void', month, 'Overtime was forgotten')
        await company.pass({ minutes: 1 })
        await save(month)
      },
    }

    for (const [month, next] of [
      ['2026-12', '2027-01'],
      ['2027-01', '2027-02'],
      ['2027-02', '2027-03'],
    ] as const) {
      // Sheets are made before the month ends, just after it, or a few days into the next one.
      await goOn(oneOf([`${month}-20T10:30`, `${month}-27T20:00`, `${next}-01T10:30`, `${next}-04T10:30`]))
      // In about three of ten rounds the next month's sheet is made first, which is why `made` is
      // checked before saving.
      for (const one of random() < 0.3 ? [next, month] : [month])
        if (!made.includes(one)) {
          await save(one)
          made.push(one)
        }
      for (let times = 0; times < 3; times++) {
        // Goes back up to 39 days from the last recorded one, so events reach into months that
        // have sheets already, but not before 2 December.
        const day = addDays(recorded, -Math.floor(random() * 40))
        await happens[oneOf(Object.keys(happens))]?.(day > '2026-12-02' ? day : '2026-12-02')
        await company.pass({ hours: 1 })
      }
    }
    // nothing happens any more: what is left goes with these
    for (const [month, next] of [
      ['2027-03', '2027-04'],
      ['2027-04', '2027-05'],
      ['2027-05', '2027-06'],
    ] as const) {
      // No absences are drawn here, so these sheets have only leftovers of the earlier months to
      // settle.
      await goOn(`${next}-03T10:00`, 0)
      if (made.includes(month)) continue
      await save(month)
      made.push(month)
    }

    // The raise with the latest date that isn't after the day wins. Where two share a date, the
    // one entered later does, hence `>=`.
    const grossOn = (day: string) =>
      raises.reduce((newest, one) => (one[0] <= day && one[0] >= newest[0] ? one : newest))[1]
    // Leave decides before attendance: paid leave costs nothing even if there are no times, and
    // unpaid leave costs even if times were put in.
    const isOff = (day: string) => {
      const onLeave = leaves.find(({ days }) => days.includes(day))
      return weekdayOf(day) !== FRIDAY && (onLeave ? !onLeave.isPaid : !atWork.has(day))
    }
    // A day earns its share of the month, and a day off costs 0.6 / 30 of the gross: 840 at
    // 42,000. Rates follow the raises as they stand at the end, so it doesn't matter when each
    // became known.
    const due = sumOf(made, month => {
      const days = daysOf(`${month}-01`, monthEnd(`${month}-01`))
      // three fifths are basic, of which each day off costs a thirtieth
      return sumOf(days, day => grossOn(day) * (1 / days.length - (isOff(day) ? 0.6 / 30 : 0)))
    })
    const lines = await Promise.all(made.map(rafi))
    const paid = sumOf(lines, ({ a }) => usualSum(a) + Number(a.bonus))
    // each part of a month is rounded by itself
    expect(Math.abs(paid - due)).toBeLessThan(12)
  },
)

/**
 * Gives the same numbers for the same seed, so a failing course can be played again. Results stay
 * below 1, which keeps the index in `oneOf` inside its list.
 */
function randomFrom(seed: number) {
  let last = seed * 104_729
  return () => {
    last = (last * 1_103_515_245 + 12_345) % 2_147_483_648
    return last / 2_147_483_648
  }
}

test('whose last day is dated back owes no pay for days that were taken off already', async () => {
  await goTo('2027-01-01T10:00', ['2026-12-10', '2026-12-28', '2026-12-29'])
  await save('2026-12')
  await company.approve('2026-12')
  const { rpc } = company.as('ayesha')
  // The last day is moved back into a month already paid. The 28th and 29th had been taken off, so
  // they aren't asked for again: 42,000 − 27,097 = 14,903, less 2 × 840, is 13,223.
  await rpc('people.offboard.start', company.ids.rafi, '2026-12-20', 'Stayed away')
  const { items } = await rpc('people.offboard', company.ids.rafi)
  // 39,480 were paid; 27,097 until then, less one day, are theirs
  expect(items.flatMap(({ dues = [] }) => dues)).toContain(
    '৳13,223 too much on salary sheets, for days after 20 Dec 2026',
  )
})

/** On paper: 63,000 less 3 days at 1,260 were paid, and 42,000 less 2 days at 840 are due: 18,900 too much, less 1,260 that come back. */
test('a day off that became leave lowers what a leaver owes once, though their pay was put right as well', async () => {
  const { rafi: id } = company.ids
  await company.pay(id, 63_000, '2026-12-01')
  await goTo('2027-01-01T10:00', ['2026-12-20', '2026-12-21', '2026-12-22'])
  // The sheet must be made at 63,000, before pay is lowered. The two days that stay absences then
  // cost 420 less each, so 21,000 − 840 = 20,160 was paid too much.
  await save('2026-12')
  await company.pay(id, 42_000, '2026-12-01')
  await leave('2026-12-20', '2026-12-20', true)
  const { rpc } = company.as('ayesha')
  await rpc('people.offboard.start', id, '2026-12-31', 'Resigned')
  const { items } = await rpc('people.offboard', id)
  const dues = items.flatMap(({ dues = [] }) => dues.filter(due => !due.includes('gratuity')))
  expect(dues.slice(1, -1)).toEqual([
    '৳20,160 paid too much since 1 Dec 2026, for earlier months',
    '৳1,260 back for 1 day in December 2026, on no salary sheet yet',
  ])
})
