/*
 * Plays working days through the calls for punches, corrections, fixes and imports, then reads
 * back the day, somebody's own state or the month sheet. A test sets the clock with `at` before it
 * acts, and may set it back as well. Company and people are made anew before each test, so nothing
 * carries over. Nusrat is Rafi's manager but not Mita's, which is why Mita's days are read as
 * Ayesha, the owner.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { MonthPart } from '../../../model/time/attendance'
import { Departments, People } from '../../people'
import { openTestCompany, type TestCompany } from '../../testing'

const HERE = { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'phone' } as const

let company: TestCompany
/**
 * By first name in lower case, the same word that `company.as` turns into an e-mail address, so
 * one `who` serves for both.
 */
let ids: Record<string, string>

beforeEach(async () => {
  // 08:55 in Dhaka, five minutes before the usual shift begins at 09:00.
  company = openTestCompany({ now: '2026-12-01T02:55:00Z' })
  // The start dates lie years back, so that no day used here is from before these people came; an
  // import refuses such days.
  const { id: managerId } = company.add({ name: 'Nusrat Jahan', role: 'manager', startDate: '2020-01-05' })
  const { id: rafi } = company.add({ name: 'Rafi Ahmed', role: 'member', managerId, startDate: '2020-01-05' })
  const { id: mita } = company.add({ name: 'Mita Das', role: 'member', startDate: '2020-01-05' })
  ids = { nusrat: managerId, rafi, mita }
  // Switched on before the shift of 1 December begins, so that day counts already: the month
  // sheets below have it as absent for whoever didn't come.
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
})
// Closing also throws if a query that ran in the test had no fitting index, so a test can fail
// here although all it expected came true.
afterEach(() => company.close())

/** Moves the clock to a time in Dhaka. */
const at = (day: string, time: string) => {
  // The offset is written out, so the zone of the machine doesn't matter: 09:20 becomes 03:20 UTC.
  // The day is that of the calendar; for half past midnight in a shift of the 1st, pass the 2nd.
  company.clock.now = new Date(`${day}T${time}:00+06:00`)
}
const punch = (who: string, direction: 'in' | 'out' | 'break' | 'back') =>
  company.as(who).rpc('time.punch', direction, HERE)
const stateOf = async (who: string) => (await company.as(who).rpc('time.boot')).me.punch
/**
 * Gives undefined where the viewer gets no row for that person, so whoever is asked about must be
 * somebody the viewer may see.
 */
const dayOf = async (who: string, day: string, viewer = 'nusrat') =>
  (await company.as(viewer).rpc('time.attendance.day', day)).rows.find(
    ({ personId }) => personId === ids[who],
  )

test('a day from check-in to check-out, with a break and coming back', async () => {
  at('2026-12-01', '09:20')
  expect(await punch('rafi', 'in')).toMatchObject({
    in: '09:20',
    lateMin: 20,
    status: 'late',
    start: '09:00',
  })
  await expect(punch('rafi', 'in')).rejects.toThrow('already')
  await expect(punch('rafi', 'back')).rejects.toThrow("aren't on a break")
  at('2026-12-01', '13:00')
  expect(await punch('rafi', 'break')).toMatchObject({ onBreak: true, breakSince: '13:00' })
  at('2026-12-01', '13:40')
  // The break took 40 minutes of the 60 allowed, and yet the whole 60 come off below: 09:20 to
  // 17:00 is 460 minutes, of which 400 count as worked.
  expect(await punch('rafi', 'back')).toMatchObject({ onBreak: false, breakMin: 40, breakAllow: 60 })
  at('2026-12-01', '17:00')
  expect(await punch('rafi', 'out')).toMatchObject({ out: '17:00', workedMin: 400 })
  at('2026-12-01', '17:30')
  // Coming back after a check-out takes that check-out away and makes the gap a break: 40 and 30
  // minutes are 70. That is more than the 60 allowed, so the real length comes off now: 520 less
  // 70 is 450.
  expect(await punch('rafi', 'in')).toMatchObject({ out: '', breakMin: 70 })
  at('2026-12-01', '18:00')
  expect(await punch('rafi', 'out')).toMatchObject({ out: '18:00', workedMin: 450 })

  expect(await dayOf('rafi', '2026-12-01')).toMatchObject({ in: '09:20', out: '18:00', workedMin: 450 })
  const own = await company.as('rafi').rpc('time.attendance.day', '2026-12-01')
  expect(own.rows.map(({ name }) => name)).toEqual(['Rafi Ahmed'])
  // With `others` the caller is left out. Rafi, a member with nobody reporting to him, then gets
  // an empty overview, while without it he finds his own late row.
  const overview = (others: boolean) =>
    company.as('rafi').rpc('time.attendance.overview', '2026-12-01', others)
  expect(await overview(false)).toMatchObject({ counts: { late: 1 }, late: own.rows, away: [] })
  expect(await overview(true)).toEqual({ counts: {}, late: [], away: [] })
})

test('a check-out forgotten is asked about, fixed by request and counts once approved', async () => {
  at('2026-12-01', '09:00')
  await punch('rafi', 'in')
  // Ten past midnight still belongs to the open day; by 08:55 the next one has taken over and the
  // open check-in has become `stale`.
  at('2026-12-02', '00:10')
  expect(await stateOf('rafi')).toMatchObject({ in: '09:00' })
  at('2026-12-02', '08:55')
  expect(await stateOf('rafi')).toMatchObject({
    in: '',
    stale: { day: '2026-12-01', in: '09:00', more: 0, pending: false },
  })

  // The time of coming stays empty: the request adds a check-out to the 09:00 on record. With both
  // times empty it is refused.
  const ask = (left: string, why: string) =>
    company.as('rafi').rpc('time.fix.request', '2026-12-01', '', left, why)
  await expect(ask('', 'Forgot to check out')).rejects.toThrow('Give the time')
  await expect(ask('18:30', ' ')).rejects.toThrow('Say what happened')
  const fix = await ask('18:30', 'Forgot to check out')
  expect(fix).toMatchObject({ status: 'pending' })
  expect((await stateOf('rafi'))?.stale?.pending).toBe(true)
  // Mita doesn't answer for Rafi, and is told that there is no such request rather than that she
  // may not decide it.
  await expect(company.as('mita').rpc('time.fix.decide', fix.id, 'approve', '')).rejects.toMatchObject({
    code: 'notfound',
  })
  expect((await company.as('nusrat').rpc('time.approvals')).fixes).toMatchObject([{ out: '18:30' }])
  await company.as('nusrat').rpc('time.fix.decide', fix.id, 'approve', '')
  // 09:00 to 18:30 is 570 minutes, less the hour of break.
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject({ in: '09:00', out: '18:30', workedMin: 510 })
  expect((await stateOf('rafi'))?.stale).toBeUndefined()
})

test('a day left after midnight stays the day at work until the next one may begin', async () => {
  at('2026-12-01', '14:00')
  await punch('rafi', 'in')
  at('2026-12-02', '00:30')
  expect(await punch('rafi', 'out')).toMatchObject({ in: '14:00', out: '00:30' })
  expect(await stateOf('rafi')).toMatchObject({ in: '14:00', out: '00:30' })
  at('2026-12-02', '01:00')
  // Still the working day of the 1st: the half hour since 00:30 becomes a break, and no new day
  // begins.
  expect(await punch('rafi', 'in')).toMatchObject({ in: '14:00', out: '', breakMin: 30 })
  at('2026-12-02', '04:00')
  await punch('rafi', 'out')
  at('2026-12-02', '06:59')
  expect(await stateOf('rafi')).toMatchObject({ in: '14:00', out: '04:00' })
  // A day that was left gives way at 07:00, two hours before the next shift. One still open lasts
  // longer, as the next test shows with 07:59 and 08:00.
  at('2026-12-02', '07:00')
  expect(await stateOf('rafi')).toMatchObject({ in: '', out: '' })
  at('2026-12-02', '08:55')
  expect(await punch('rafi', 'in')).toMatchObject({ in: '08:55', lateMin: 0 })
})

test('a long day can be left in the night, until the next one may begin', async () => {
  at('2026-12-01', '08:02')
  await punch('rafi', 'in')
  at('2026-12-02', '07:59')
  expect(await stateOf('rafi')).toMatchObject({ in: '08:02', out: '', mayBeginNext: true })
  at('2026-12-02', '08:00')
  expect(await stateOf('rafi')).toMatchObject({ in: '', stale: { day: '2026-12-01' } })
  // Back in time, to try an earlier check-out on the same open check-in. That works as long as
  // nothing but reading came in between.
  at('2026-12-02', '00:30')
  expect(await punch('rafi', 'out')).toMatchObject({ in: '08:02', out: '00:30' })
  expect(await dayOf('rafi', '2026-12-02')).toMatchObject({ in: '' })
})

test('a night over midnight is one working day', async () => {
  const { pattern } = await company.as('ayesha').rpc('time.patterns.save', await templateOf('night'), '')
  await company.as('ayesha').rpc('time.patterns.assign', {
    patternId: pattern.id,
    scope: 'person',
    keys: [ids.rafi as string],
    from: '2026-12-01',
    consent: [ids.rafi as string],
  })
  // The night of the 1st begins at 22:00, so five past midnight is 125 minutes late, though the
  // calendar says the 2nd. Until 06:00 that makes 355 minutes, of which 325 count as worked.
  at('2026-12-02', '00:05')
  expect(await punch('rafi', 'in')).toMatchObject({ in: '00:05', lateMin: 125 })
  at('2026-12-02', '06:00')
  expect(await punch('rafi', 'out')).toMatchObject({ out: '06:00' })
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject({ in: '00:05', out: '06:00', workedMin: 325 })
  // Ten minutes before the next night: this must open the working day of the 2nd and not reopen
  // the one left at 06:00.
  at('2026-12-02', '21:50')
  expect(await punch('rafi', 'in')).toMatchObject({ in: '21:50', lateMin: 0, out: '' })
})

test('a night begun after midnight stays that night when its times are corrected', async () => {
  const { pattern } = await company.as('ayesha').rpc('time.patterns.save', await templateOf('night'), '')
  const keys = [ids.rafi as string]
  const night = { patternId: pattern.id, scope: 'person' as const, keys, from: '2026-12-01', consent: keys }
  await company.as('ayesha').rpc('time.patterns.assign', night)
  at('2026-12-02', '00:10')
  await punch('rafi', 'in')
  at('2026-12-03', '10:00')
  // The times carry no date. For a night from 22:00, “00:10” has to be read as after midnight, 130
  // minutes late, and not as the first minutes of 1 December.
  const correct = (came: string, left: string) =>
    company.as('nusrat').rpc('time.attendance.edit', ids.rafi as string, '2026-12-01', came, left, 'On paper')
  const late = { status: 'half', in: '00:10', out: '06:00', lateMin: 130 }
  await correct('00:10', '06:00')
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject(late)
  // Empties the day first, so that the second correction finds no earlier times to go by and has
  // to place 00:10 by the pattern alone.
  await correct('', '')
  await correct('00:10', '06:00')
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject(late)
})

test('whoever stays for a second shift checks out of both', async () => {
  const { pattern } = await company.as('ayesha').rpc('time.patterns.save', await templateOf('night'), '')
  const keys = [ids.rafi as string]
  const night = { patternId: pattern.id, scope: 'person' as const, keys, from: '2026-12-01', consent: keys }
  await company.as('ayesha').rpc('time.patterns.assign', night)
  // Rafi's night runs on through the day, once into a Friday; Mita comes back for a night after her day
  at('2026-12-01', '09:00')
  await punch('mita', 'in')
  at('2026-12-01', '17:00')
  await punch('mita', 'out')
  at('2026-12-01', '21:50')
  await punch('rafi', 'in')
  at('2026-12-01', '22:00')
  await punch('mita', 'in')
  // Past 07:00, when a day already left would have given way, but Mita came back at 22:00 and is
  // still in: this ends her 1 December. Her check-in at 08:55 then opens the 2nd.
  at('2026-12-02', '07:05')
  expect(await punch('mita', 'out')).toMatchObject({ out: '07:05' })
  at('2026-12-02', '08:55')
  expect(await punch('mita', 'in')).toMatchObject({ in: '08:55', out: '' })
  // Over sixteen hours after he came, and this still closes the night of the 1st. The same is
  // tried again from the 3rd into Friday, a day off.
  at('2026-12-02', '14:05')
  expect(await punch('rafi', 'out')).toMatchObject({ out: '14:05' })
  at('2026-12-03', '22:00')
  await punch('rafi', 'in')
  at('2026-12-04', '14:05')
  expect(await punch('rafi', 'out')).toMatchObject({ out: '14:05' })
  // 8 hours of the day and 9:05 of the night; 16 hours less the break of an hour
  expect(await dayOf('mita', '2026-12-01', 'ayesha')).toMatchObject({ out: '07:05', workedMin: 1025 })
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject({ out: '14:05' })
  expect(await dayOf('rafi', '2026-12-03')).toMatchObject({ out: '14:05' })
})

// Steps read “day time direction”, with the day of December as one digit. The last column has the
// first day and the one after as “came–left”: nothing behind the dash is a missing check-out, a
// dash alone a day without times. In “back in the evening” the check-in at 21:30 reopens the day,
// so its 18:00 is gone and the day ends up open.
test.each([
  // Rafi works at night, Mita by day; Friday is the 4th
  ['rafi', 'a night, then the day', '1 21:50 in, 2 06:05 out, 2 07:55 in, 2 17:05 out', ['21:50–17:05', '–']],
  ['rafi', 'both without a check-out between', '1 21:50 in, 2 18:05 out', ['21:50–18:05', '–']],
  ['mita', 'the day, then a night', '1 09:00 in, 2 07:05 out, 2 08:55 in', ['09:00–07:05', '08:55–']],
  ['mita', 'forgotten, and early the next morning', '1 09:00 in, 2 07:10 in', ['09:00–', '07:10–']],
  ['mita', 'back in the evening', '1 09:00 in, 1 18:00 out, 1 21:30 in, 2 08:50 in', ['09:00–', '08:50–']],
  ['mita', 'a night for somebody else', '1 22:00 in, 2 07:30 in, 2 17:00 out', ['22:00–', '07:30–17:00']],
  [
    'mita',
    'before a day off',
    '3 09:00 in, 3 17:00 out, 3 19:30 in, 4 10:00 in, 4 17:00 out',
    ['09:00–', '10:00–17:00'],
  ],
  [
    'rafi',
    'forgotten at night, there for a day',
    '1 22:00 in, 2 10:30 in, 2 18:00 out',
    ['22:00–', '10:30–18:00'],
  ],
])(
  'whoever forgot to check out can check in, and a double shift ends: %s, %s',
  async (who, _, steps, days) => {
    const { pattern } = await company.as('ayesha').rpc('time.patterns.save', await templateOf('night'), '')
    const keys = [ids.rafi as string]
    const night = { patternId: pattern.id, scope: 'person' as const, keys, from: '2026-12-01', consent: keys }
    await company.as('ayesha').rpc('time.patterns.assign', night)
    // A refused punch would reject and fail the case, so the steps also show that all these
    // check-ins and check-outs are let through, in this order.
    for (const step of steps.split(', ')) {
      const [day, time = '', direction] = step.split(' ')
      at(`2026-12-0${day}`, time)
      await punch(who, direction as 'in' | 'out')
    }
    // The first character of the text, which is the day of the first step; it works for days of
    // one digit.
    const first = Number(steps[0])
    const times = [first, first + 1].map(async day => {
      const one = await dayOf(who, `2026-12-0${day}`, 'ayesha')
      return `${one?.in}–${one?.out}`
    })
    expect(await Promise.all(times)).toEqual(days)
  },
)

test("a check-in left open in the evening is in nobody's way the next morning", async () => {
  at('2026-12-01', '18:30')
  await punch('rafi', 'in')
  // Twenty minutes before the shift, the check-in from 18:30 has turned `stale` and the new one
  // starts its own day. The old day stays without a check-out and counts no work.
  at('2026-12-02', '08:40')
  expect(await stateOf('rafi')).toMatchObject({ in: '', stale: { day: '2026-12-01', in: '18:30' } })
  expect(await punch('rafi', 'in')).toMatchObject({ in: '08:40' })
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject({ out: '', workedMin: 0 })
})

test('a manager corrects a day with its history; nobody their own', async () => {
  at('2026-12-02', '10:00')
  const edit = [
    'time.attendance.edit',
    ids.rafi as string,
    '2026-12-01',
    '09:00',
    '18:00',
    'Phone broken',
  ] as const
  await company.as('nusrat').rpc(...edit)
  // 09:00 to 18:00 is 540 minutes, less the hour of break.
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject({ status: 'present', workedMin: 480 })
  expect(
    await company.as('rafi').rpc('time.attendance.history', ids.rafi as string, '2026-12-01'),
  ).toMatchObject([{ by: 'Nusrat Jahan', text: '09:00 to 18:00 (before: not in). Phone broken' }])
  // Being a manager doesn't help with one's own day.
  await expect(
    company.as('nusrat').rpc('time.attendance.edit', ids.nusrat as string, '2026-12-01', '09:00', '', 'Me'),
  ).rejects.toMatchObject({ code: 'forbidden' })
  // At 10:00 on the 2nd, 18:00 of that day is still to come, so the correction is refused.
  await expect(
    company
      .as('nusrat')
      .rpc('time.attendance.edit', ids.rafi as string, '2026-12-02', '09:00', '18:00', 'Later'),
  ).rejects.toThrow("haven't come")
  // Two empty times take the day back to “not in”. It counts as absent again, and the notice to
  // Rafi names what stood there before.
  await company
    .as('nusrat')
    .rpc('time.attendance.edit', ids.rafi as string, '2026-12-01', '', '', 'Not there')
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject({ status: 'absent', in: '' })
  expect((await company.as('rafi').rpc('notify.list', 1)).items[0]?.text).toBe(
    'Nusrat Jahan corrected your Tue 1 Dec: not in (before: 09:00 to 18:00). Not there',
  )
})

test('a request from before a correction no longer replaces it, but still adds to it', async () => {
  at('2026-12-02', '10:00')
  const rafi = company.as('rafi')
  const nusrat = company.as('nusrat')
  const correct = async (came: string, left: string) => {
    // A minute passes before each correction, so that it is plainly later than the request, which
    // is what makes the request outdated.
    company.clock.now = new Date(company.clock.now.getTime() + 60_000)
    await company
      .as('ayesha')
      .rpc('time.attendance.edit', ids.rafi as string, '2026-12-01', came, left, 'Gate log')
  }
  const { id } = await rafi.rpc('time.fix.request', '2026-12-01', '07:00', '21:00', 'Stayed')
  await correct('09:00', '18:00')
  await expect(nusrat.rpc('time.fix.decide', id, 'approve', '')).rejects.toThrow(
    'Ayesha Rahman corrected this day after they asked.',
  )
  // Emptying the day is a correction too: although no times are left to overwrite, the old request
  // stays refused.
  await correct('', '')
  await expect(nusrat.rpc('time.fix.decide', id, 'approve', '')).rejects.toMatchObject({ code: 'stale' })
  // Now the day agrees with the request on 07:00 and lacks a check-out, so approving replaces
  // nothing and just adds 21:00.
  await correct('07:00', '')
  await nusrat.rpc('time.fix.decide', id, 'approve', '')
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject({ in: '07:00', out: '21:00' })
})

test('an import saves what it can, and its undo leaves what changed since', async () => {
  at('2026-12-03', '10:00')
  const row = (who: string, day: string, times = ['09:00', '18:00']) => ({
    who,
    day,
    in: times[0] ?? '',
    out: times[1] ?? '',
  })
  await company
    .as('nusrat')
    .rpc('time.attendance.edit', ids.rafi as string, '2026-12-01', '09:10', '', 'Came to me')
  // The first two rows show that capitals in an address and double spaces in a name don't matter.
  // Then come an unknown name, a thirteenth month, a day still ahead, a missing arrival, two
  // malformed times and a day of 20 hours.
  const rows = [
    row('RAFI@meghna.test', '2026-12-01'),
    row('mita  das', '2026-12-01', ['09:30']),
    row('Nobody', '2026-12-01'),
    row('Rafi Ahmed', '2026-13-01'),
    row('Rafi Ahmed', '2026-12-05'),
    row('Rafi Ahmed', '2026-12-02', ['', '18:00']),
    row('Rafi Ahmed', '2026-12-02', ['9.00', '18:00']),
    row('Rafi Ahmed', '2026-12-02', ['09:00', '28:00']),
    row('Rafi Ahmed', '2026-12-02', ['09:00', '05:00']),
    row('Rafi Ahmed', '2026-12-02', ['09:00', '09:00']),
  ]
  const { saved, skipped, batch = '' } = await company.as('ayesha').rpc('time.attendance.import', rows)
  expect(saved).toBe(3)
  // Rows are counted from 1. The tenth isn't among the skipped: it came and left at 09:00, and is
  // saved as a check-in without a check-out.
  expect(skipped.map(({ row }) => row)).toEqual([3, 4, 5, 6, 7, 8, 9])
  expect(skipped.at(-1)?.why).toContain('09:00 to 05:00 would be a day of 20h.')
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject({ in: '09:00', out: '18:00' })
  expect(await dayOf('rafi', '2026-12-02')).toMatchObject({ in: '09:00', out: '', workedMin: 0 })
  // Changes a day after the import wrote it. The undo must keep this one and put back Rafi's two:
  // the 1st to the 09:10 from before, the 2nd to nothing.
  await company
    .as('ayesha')
    .rpc('time.attendance.edit', ids.mita as string, '2026-12-01', '09:30', '17:00', 'Told')
  expect(await company.as('ayesha').rpc('time.attendance.import.undo', batch)).toEqual({
    restored: 2,
    kept: 1,
  })
  expect(await dayOf('rafi', '2026-12-01')).toMatchObject({ in: '09:10', out: '' })
  expect(await dayOf('rafi', '2026-12-02')).toMatchObject({ status: 'absent', in: '' })
  expect(await dayOf('mita', '2026-12-01', 'ayesha')).toMatchObject({ out: '17:00' })
  const [undone] = await company.as('ayesha').rpc('time.attendance.history', ids.rafi as string, '2026-12-02')
  expect(undone?.text).toBe('not in (before: 09:00 to no check-out). Import undone')
})

test("an import sets nobody's own hours and none from before they came, and knows people by their phone", async () => {
  at('2026-12-03', '10:00')
  const started = { startDate: '2026-12-02', phone: '+880 1712-345678' }
  company.add({ name: 'Farhana Akter', role: 'admin', ...started })
  const times = { in: '09:00', out: '18:00' }
  // Written without country code, space or dash, and still found as the number that Farhana was
  // added with. The first of the two days is from before she started.
  const rows = ['2026-12-01', '2026-12-02'].map(day => ({ who: '01712345678', day, ...times }))
  const whyNot = async (who: string) =>
    (await company.as(who).rpc('time.attendance.import', rows)).skipped.map(({ why }) => why)
  expect(await whyNot('ayesha')).toEqual(['Farhana Akter started on 2 Dec 2026.'])
  expect(await whyNot('farhana')).toEqual([expect.stringMatching(/own hours/), expect.stringMatching(/own/)])

  // nor does undoing what somebody else imported
  const { batch = '' } = await company.as('ayesha').rpc('time.attendance.import', rows)
  // One row with the caller's own hours is enough to refuse the whole undo; another admin or the
  // owner has to do it.
  const undo = (who: string) => company.as(who).rpc('time.attendance.import.undo', batch)
  await expect(undo('farhana')).rejects.toThrow('Your own hours are in this import')
  expect(await undo('ayesha')).toMatchObject({ restored: 1 })
})

test('the month sheet counts what comes off pay', async () => {
  await company.as('ayesha').rpc('time.settings.save', { latesPerDay: 2, overtimeOn: true })
  at('2026-12-13', '10:00')
  const days = {
    '2026-12-01': ['09:20', '18:00'],
    '2026-12-02': ['09:30', '18:00'],
    '2026-12-03': ['09:00', '14:00'],
    '2026-12-05': ['09:00', '20:00'],
  }
  for (const [day, [came = '', left = '']] of Object.entries(days))
    await company
      .as('nusrat')
      .rpc('time.attendance.edit', ids.rafi as string, day, came, left, 'Kept on paper')
  const sheet = await company.as('nusrat').rpc('time.attendance.month', '2026-12', '')
  const row = sheet.rows.find(({ personId }) => personId === ids.rafi)
  // The list starts with the 1st, so its fourth entry is Friday the 4th. Days marked late count
  // under `present` as well, which makes 3 with the 5th. That day ran from 09:00 to 20:00: 11
  // hours less one of break and 8 of shift leave the 120 minutes of overtime.
  expect(row?.days.slice(0, 6)).toEqual(['late', 'late', 'half', 'off', 'present', 'absent'])
  // 6 to 10 and 12 December are absent; two lates cost a day, the half day half of one
  expect(row?.totals).toEqual({
    present: 3,
    late: 2,
    half: 1,
    absent: 6,
    leave: 0,
    unpaid: 0,
    overtimeMin: 120,
    deductDays: 7.5,
  })
})

// A row gives the patterns with their first days, the times by day of December, the totals and
// perhaps a day from which attendance counts. The part-time numbers fit 20 hours over six days,
// Saturday to Thursday: 15 hours fall 5 short, at 3h20 a day 1.5 days. Where the pattern changes
// on Tuesday, each half of the week answers for its own share: 12 hours against 10 give 120
// minutes, next to 120 from the factory's Monday.
test.each<[string, [string, string][], Record<string, [string, string]>, object, string?]>([
  [
    'hours a week: what is short comes off pay',
    [['part-time', '2026-12-05']],
    { '05': ['10:00', '15:00'], '06': ['10:00', '15:00'], '07': ['10:00', '15:00'] },
    { overtimeMin: 0, deductDays: 1.5 },
  ],
  [
    'hours a week: what is more is overtime, on whatever day',
    [['part-time', '2026-12-05']],
    { '05': ['08:00', '20:00'], '11': ['08:00', '20:00'] },
    { overtimeMin: 240, deductDays: 0 },
  ],
  [
    'hours a week, recorded from a Wednesday: below the agreed week nothing is overtime, nor is it docked',
    [['part-time', '2026-12-05']],
    { '09': ['08:00', '20:00'], '10': ['08:00', '12:00'] },
    { overtimeMin: 0, deductDays: 0 },
    '2026-12-09',
  ],
  [
    'from set hours to hours a week on a Tuesday: each counts its own overtime',
    [
      ['factory', '2026-12-05'],
      ['part-time', '2026-12-08'],
    ],
    {
      '05': ['08:00', '17:00'],
      '06': ['08:00', '17:00'],
      '07': ['08:00', '19:00'],
      '08': ['08:00', '14:00'],
      '09': ['08:00', '14:00'],
    },
    { overtimeMin: 120 + 120, deductDays: 0 },
  ],
  [
    'from hours a week to set hours on a Tuesday: none is counted twice',
    [
      ['part-time', '2026-12-05'],
      ['factory', '2026-12-08'],
    ],
    {
      '05': ['08:00', '18:00'],
      '08': ['08:00', '19:00'],
      '09': ['08:00', '17:00'],
      '10': ['08:00', '17:00'],
    },
    { overtimeMin: 120, deductDays: 0 },
  ],
])('%s', async (_, patterns, times, totals, attendanceFrom = '2026-12-05') => {
  const ayesha = company.as('ayesha')
  // Leaves out 1 to 4 December, which would otherwise be absences and add to the days deducted.
  await ayesha.rpc('time.settings.save', { overtimeOn: true, attendanceFrom })
  // Assigned in the order of their first days: the second takes over from its own day on, and the
  // days before stay with the first.
  for (const [key, from] of patterns) {
    const body = { ...(await templateOf(key)), shortCostsPay: 'prorata' as const }
    const { pattern } = await ayesha.rpc('time.patterns.save', body, '')
    const keys = [ids.rafi as string]
    await ayesha.rpc('time.patterns.assign', {
      patternId: pattern.id,
      scope: 'person',
      keys,
      from,
      consent: [],
    })
  }
  // Saturday morning before work: the week from the 5th to the 11th is over and the next has not
  // added anything.
  at('2026-12-12', '07:00')
  for (const [day, [came, left]] of Object.entries(times))
    await company
      .as('nusrat')
      .rpc('time.attendance.edit', ids.rafi as string, `2026-12-${day}`, came, left, 'Kept on paper')
  const { rows } = await company.as('nusrat').rpc('time.attendance.month', '2026-12', '')
  expect(rows.find(({ personId }) => personId === ids.rafi)?.totals).toMatchObject(totals)
})

test('a shift that had begun when attendance was switched on is neither missed nor late', async () => {
  const owner = company.as('ayesha')
  const totalsOf = async (who: string) =>
    (await owner.rpc('time.attendance.month', '2026-12', '')).rows.find(
      ({ personId }) => personId === ids[who],
    )?.totals
  at('2026-12-02', '07:00')
  await owner.rpc('time.settings.save', { attendanceOn: false })
  // Half past two, in the middle of a shift from 09:00. Rafi comes at once and isn't late; Mita
  // doesn't come and has not missed the day.
  at('2026-12-08', '14:30')
  await owner.rpc('time.settings.save', { attendanceOn: true })
  expect(await punch('rafi', 'in')).toMatchObject({ lateMin: 0 })
  at('2026-12-08', '18:00')
  await punch('rafi', 'out')
  at('2026-12-10', '08:00')
  // the first, before it was switched off, and the ninth
  for (const who of ['rafi', 'mita']) expect(await totalsOf(who)).toMatchObject({ absent: 2, deductDays: 2 })

  // an owner who counts from an earlier day counts this one whole
  await owner.rpc('time.settings.save', { attendanceFrom: '2026-12-07' })
  // The 7th, 8th and 9th. The 1st has dropped out, as it lies before the day chosen.
  expect(await totalsOf('mita')).toMatchObject({ absent: 3 })
})

test('whoever is let in after their first day hasn’t missed the days before, and is there on those that others wrote down', async () => {
  const owner = company.as('ayesha')
  const join = (name: string) =>
    company.add({ name, role: 'member', status: 'Submitted', signIn: false, startDate: '2026-12-06' })
  // Both start on the 6th but can't sign in until approved: Rina is let in before that day's
  // shift, Sultana in the afternoon of the 8th.
  const [early, late] = [join('Rina Akter'), join('Sultana Begum')]
  at('2026-12-06', '07:00')
  await owner.rpc('people.approve', early.id, early.rev)
  at('2026-12-08', '14:30')
  await owner.rpc('people.approve', late.id, late.rev)
  await owner.rpc('time.attendance.import', [{ who: late.id, day: '2026-12-07', in: '09:00', out: '18:00' }])
  at('2026-12-10', '08:00')
  const { rows } = await owner.rpc('time.attendance.month', '2026-12', '')
  const totalsOf = ({ id }: { id: string }) => rows.find(({ personId }) => personId === id)?.totals
  // The 6th to the 9th, since she could have come on all four.
  expect(totalsOf(early)).toMatchObject({ present: 0, absent: 4 })
  // the ninth
  expect(totalsOf(late)).toMatchObject({ present: 1, absent: 1 })
})

test('whoever is let in while their shift goes on and comes at once is neither late nor paid for less than the day', async () => {
  const { id, rev } = company.add({
    ...{ name: 'Sultana Begum', role: 'member', status: 'Submitted' },
    ...{ signIn: false, startDate: '2026-12-08' },
  })
  at('2026-12-08', '14:30')
  await company.as('ayesha').rpc('people.approve', id, rev)
  at('2026-12-08', '14:40')
  // Rafi is there for comparison: he works the same 14:40 to 18:00, but could have come at 09:00,
  // so his day doesn't count as present while Sultana's does.
  await punch('rafi', 'in')
  await punch('sultana', 'in')
  at('2026-12-08', '18:00')
  await punch('rafi', 'out')
  await punch('sultana', 'out')
  const { rows } = await company.as('ayesha').rpc('time.attendance.month', '2026-12', '')
  const totalsOf = (person?: string) => rows.find(({ personId }) => personId === person)?.totals
  expect(totalsOf(id)).toMatchObject({ present: 1, late: 0, absent: 0, deductDays: 0 })
  // the same hours of somebody who could have come
  expect(totalsOf(ids.rafi)).toMatchObject({ present: 0 })
})

test('who leaves within a month is on its sheet until their last day', async () => {
  at('2026-12-13', '10:00')
  company.inside(call =>
    call.records(People).change(ids.rafi as string, { status: 'Left', lastDay: '2026-12-02' }),
  )
  const rowOf = async (month: string) =>
    (await company.as('nusrat').rpc('time.attendance.month', month, '')).rows.find(
      ({ personId }) => personId === ids.rafi,
    )
  // The 1st and the 2nd, his last day; nothing after it counts, though the sheet is read on the
  // 13th. An import can still fill in a day from before he left.
  expect((await rowOf('2026-12'))?.totals).toMatchObject({ absent: 2, deductDays: 2 })
  const kept = [{ who: 'Rafi Ahmed', day: '2026-12-01', in: '09:00', out: '18:00' }]
  expect(await company.as('ayesha').rpc('time.attendance.import', kept)).toMatchObject({ saved: 1 })
  expect((await rowOf('2026-12'))?.totals).toMatchObject({ present: 1, absent: 1 })
  expect(await rowOf('2027-01')).toBeUndefined()
})

test('whoever loses their access before their last day misses none of the days left', async () => {
  at('2026-12-02', '09:00')
  await punch('rafi', 'in')
  at('2026-12-02', '15:00')
  // Access ends on the 2nd, while he is checked in, but the last day is the 8th. The days between
  // can't be held against him, as he can no longer check in.
  company.inside(call =>
    call.records(People).change(ids.rafi as string, { status: 'Left', signIn: false, lastDay: '2026-12-08' }),
  )
  at('2026-12-13', '10:00')
  const { rows } = await company.as('nusrat').rpc('time.attendance.month', '2026-12', '')
  // the first was theirs to miss
  expect(rows.find(({ personId }) => personId === ids.rafi)?.totals).toMatchObject({
    absent: 1,
    deductDays: 1,
  })
})

test('the month sheet comes in parts that say what the whole does, also of one team', async () => {
  at('2026-12-13', '10:00')
  company.inside(call => {
    call.records(People).change(ids.rafi as string, { team: 'Stores' })
    const { id } = call.records(Departments).add({ name: 'Finishing', headId: '' })
    call.records(People).change(ids.nusrat as string, { departmentIds: [id] })
  })
  await company
    .as('nusrat')
    .rpc('time.attendance.edit', ids.rafi as string, '2026-12-05', '09:30', '18:00', 'Kept on paper')
  // An empty part asks for the whole sheet at once. The parts are held against it, so a row must
  // come out the same, and in the same place, whichever way it is read.
  const read = (part: '' | MonthPart) => company.as('ayesha').rpc('time.attendance.month', '2026-12', part)
  const everybody = { dept: '', team: '', personId: '' }
  const { rows } = await read('')
  const first = await read({ ...everybody, limit: 2 })
  // `next` of one part is `after` for the following one; the last part has none.
  const rest = await read({ ...everybody, after: first.next })
  expect([first.rows.length, rest.next]).toEqual([2, undefined])
  expect([...first.rows, ...rest.rows]).toEqual(rows)
  // whoever has no team is told by their department
  expect(rows.find(({ personId }) => personId === ids.nusrat)?.team).toBe('Finishing')
  expect((await read({ ...everybody, team: 'Stores' })).rows).toEqual(
    rows.filter(({ personId }) => personId === ids.rafi),
  )
})

/**
 * Makes a ready pattern into what `time.patterns.save` takes, its name included. An unknown key
 * throws here, so a misspelt one shows as such and not as a refusal from the save.
 */
async function templateOf(key: string) {
  const { templates } = await company.as('ayesha').rpc('time.patterns.list')
  const template = templates.find(one => one.key === key)
  if (!template) throw new Error(`There is no pattern ${key}`)
  return { ...template.body, name: template.name }
}

test('nobody is sent their own wish to fix a day, also where they answer for everybody', async () => {
  company.add({ name: 'Farhana Akter', role: 'admin', startDate: '2020-01-05' })
  at('2026-12-02', '10:00')
  const farhana = company.as('farhana')
  const { id, status } = await farhana.rpc('time.fix.request', '2026-12-01', '09:00', '18:00', 'Forgot')
  expect([status, (await farhana.rpc('time.approvals')).fixes]).toEqual(['pending', []])
  // An admin answers for everybody else, yet her own request is as good as not there for her. The
  // owner decides it, and a second decision is refused.
  await expect(farhana.rpc('time.fix.decide', id, 'approve', '')).rejects.toMatchObject({ code: 'notfound' })
  await company.as('ayesha').rpc('time.fix.decide', id, 'approve', '')
  await expect(company.as('ayesha').rpc('time.fix.decide', id, 'reject', 'No')).rejects.toThrow('already')
})
