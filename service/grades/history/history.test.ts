/*
 * Runs grade history through the calls that clients make, against a company opened anew for each
 * test. Entries are recorded, removed or overtaken by events, and the tests then read back what is
 * in force, what is paid and who gets to see it. Several expectations lean on history being newest
 * first, so its first item is the entry just made.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../../people'
import { outcome } from '../../testing'
import { type GradedCompany, openGradedCompany } from '../testing'

/**
 * Replaced before each test, so that entries and a moved clock don't carry over.
 */
let company: GradedCompany
beforeEach(async () => {
  company = await openGradedCompany()
})
afterEach(() => company.close())

test('an entry of long ago goes under the present one; without an amount, pay stays as it was that day', async () => {
  const { rafi } = company.ids
  await company.record(rafi, { level: 'S1', reason: 'hire', effective: '2021-06-01', gross: 25_000 })
  await company.record(rafi, { level: 'S2', reason: 'regrade', effective: '2022-06-01', gross: null })
  const { current, history } = await company.as('farhana').rpc('grades.person.get', rafi)
  expect(current?.effective).toBe('2024-01-01')
  // The regrade of 2022 was given no amount and shows the 25,000 in force on its day, not the
  // present 42,000. Basic is 60% of gross in each row.
  expect(history.map(({ level, gross, basic }) => [level, gross, basic])).toEqual([
    ['S2', 42_000, 25_200],
    ['S2', 25_000, 15_000],
    ['S1', 25_000, 15_000],
  ])
})

test('whoever is hired onto a level is on its probation, unless another was set', async () => {
  const { rafi, lipi } = company.ids
  await company.save(({ data }) => {
    for (const { levels } of data.tracks) for (const level of levels) level.probationMonths = 3
  })
  const ayesha = company.as('ayesha')
  const probationOf = async (id: string) => (await ayesha.rpc('people.get', id)).probationEnd
  // An entry from 1 February leaves probation empty, while one from 5 January ends it on 4 April:
  // three months, with the first day counted.
  await company.record(rafi, { effective: '2020-02-01' })
  expect(await probationOf(rafi)).toBe('')
  await company.record(rafi, { effective: '2020-01-05' })
  expect(await probationOf(rafi)).toBe('2020-04-04')

  // A date set by hand has to survive the same entry that gave Rafi his.
  await ayesha.rpc('people.update', lipi, { probationEnd: '2020-07-04' })
  await company.record(lipi, { effective: '2020-01-05' })
  expect(await probationOf(lipi)).toBe('2020-07-04')
})

test('many people are put on a level at once: all of them, or none', async () => {
  const { rafi, nila, ayesha } = company.ids
  const admin = company.as('farhana')
  const put = (people: string[], gross: number | null = 30_000) =>
    admin.rpc('grades.level.add', 'S1', people, { effective: '', gross })
  const gradeOf = async (id: string) => (await admin.rpc('grades.person.get', id)).current
  // Nila comes before Rafi in the list, so her grade staying null shows that the refused call left
  // nothing half done.
  await expect(put([nila, rafi])).rejects.toThrow('Rafi Islam has a grade by now.')
  expect(await gradeOf(nila)).toBeNull()
  await put([nila, ayesha])
  // The empty day that was sent has become a date, and the entry counts as a hire.
  expect(await gradeOf(nila)).toMatchObject({ level: 'S1', reasonLabel: 'Hired', effective: '2020-01-05' })
})

test('outside the band is a warning, and what was removed stays struck through', async () => {
  const { rafi } = company.ids
  const { warnings, history } = await company.record(rafi, {
    reason: 'increment',
    gross: 51_000,
    effective: '',
  })
  // The entry is in the history all the same: 51,000 against a top of 50,000 warns but doesn't
  // refuse.
  expect(warnings).toEqual([{ text: '৳51,000 gross is above the band of S2, which ends at ৳50,000.' }])
  const farhana = company.as('farhana')
  const remove = (why: string) =>
    outcome(farhana.rpc('grades.history.remove', rafi, history[0]?.id ?? '', why))
  expect(await remove(' no ')).toBe('error')
  // Grade and pay part ways here. The entry of 2024 is in force again, yet the gross stays at
  // 51,000 and now comes from the salary, since removing an entry doesn't take back pay that had
  // begun.
  expect(await remove('Typed on the wrong person')).toMatchObject({
    current: { effective: '2024-01-01' },
    money: { split: { gross: 51_000 }, from: 'salary' },
    removed: [{ gross: 51_000, removed: { by: 'Farhana Akter', why: 'Typed on the wrong person' } }],
  })
})

test('grades are told to those who answer for somebody, pay to fewer', async () => {
  const { rafi } = company.ids
  // Gives the level in the directory, the gross and the top of the band. A refused call turns into
  // undefined, which keeps it apart from a band that is told as null.
  const seenBy = async (who: string) => {
    const { rpc } = company.as(who)
    const row = (await rpc('people.dir')).find(({ id }) => id === rafi)
    const grade = await rpc('grades.person.get', rafi).catch(() => undefined)
    return [row?.grade?.level, grade?.money?.split.gross, grade?.level?.band.max]
  }
  expect(await seenBy('farhana')).toEqual(['S2', 42_000, 50_000])
  // Rafi sees his own pay but not the band around it; Tanvir sees the level alone, and Lipi not
  // even that.
  expect(await seenBy('rafi')).toEqual(['S2', 42_000, null])
  expect(await seenBy('tanvir')).toEqual(['S2', undefined, null])
  expect(await seenBy('lipi')).toEqual([undefined, undefined, undefined])

  await company.record(rafi, { effective: '2026-02-01', note: 'Fair: 42,000 as others get' })
  await company.record(rafi, { effective: '2026-03-01', note: 'Now leads line 3' })
  const notesFor = async (who: string) =>
    (await company.as(who).rpc('grades.person.get', rafi)).history.map(({ note }) => note)
  // The note that speaks of 42,000 is blank for Tanvir, while its entry still shows in his list.
  expect(await notesFor('farhana')).toEqual(['Now leads line 3', 'Fair: 42,000 as others get', ''])
  expect(await notesFor('tanvir')).toEqual(['Now leads line 3', '', ''])

  const insights = await company.as('farhana').rpc('insights.people', { months: 1 })
  expect(insights.grades).toMatchObject({
    graded: 4,
    compa: 105,
    levels: [{ level: 'S2', people: 4, compa: 105 }],
  })
  const team = (await company.as('tanvir').rpc('insights.people', { months: 1 })).grades
  expect(team).toMatchObject({ graded: 1 })
  // Searching the whole text catches the figure at whatever depth it might turn up, which
  // toMatchObject would let pass.
  expect(JSON.stringify(team)).not.toContain('compa')
})

test('a promotion removed as wrong takes the title along that it brought', async () => {
  const { rafi } = company.ids
  const farhana = company.as('farhana')
  const wrong = { kind: 'promotion', effective: '2026-11-01', gross: null, reason: '', title: '' } as const
  const { grade } = await farhana.rpc('grades.change.propose', rafi, wrong)
  // The promotion is in force as soon as it is proposed, so there is a title to take back.
  expect(grade.current).toMatchObject({ level: 'S3', title: 'Senior officer' })
  const after = await farhana.rpc('grades.history.remove', rafi, grade.history[0]?.id ?? '', 'Another Rafi')
  expect(after.current).toMatchObject({ level: 'S2', title: 'Officer' })
})

test('a raise recorded under one decided before tells that pay will fall again', async () => {
  const { rafi } = company.ids
  await company.record(rafi, { reason: 'increment', gross: 44_100, effective: '2027-01-01' })
  // 44,100 was a raise over 42,000 when it was recorded; only beside the 48,000 put down now does
  // it become a fall.
  const { warnings } = await company.record(rafi, { reason: 'correction', gross: 48_000, effective: '' })
  expect(warnings).toMatchObject([
    { text: expect.stringContaining('From 1 Jan 2027 their pay falls to ৳44,100') },
  ])
})

// Each row names what happens after the raise was struck out, and the gross that must follow.
test.each([
  ['stays after all', 48_000],
  ['leaves a month later', 48_000],
  ['is hired again', 42_000],
])('who was to leave before their raise, and %s, earns %i', async (what, gross) => {
  const { rafi } = company.ids
  const ayesha = company.as('ayesha')
  await ayesha.rpc('people.offboard.start', rafi, '2026-12-31', 'Resigned')
  await company.record(rafi, { reason: 'increment', gross: 48_000, effective: '2027-01-01' })
  // The last day, 31 December, is before the raise of 1 January, so the job for that day strikes
  // it out instead of letting it count. The clock has to pass that midnight in Dhaka first, and
  // the extra minute gives the job its turn.
  company.clock.now = new Date('2027-01-03T04:00:00Z')
  await company.pass({ minutes: 1 })
  const grade = () => ayesha.rpc('grades.person.get', rafi)
  expect(await grade()).toMatchObject({ money: { split: { gross: 42_000 } }, removed: [{ gross: 48_000 }] })
  if (what === 'stays after all') await ayesha.rpc('people.offboard.cancel', rafi, 'Stays for the raise')
  else if (what === 'leaves a month later')
    await ayesha.rpc('people.offboard.update', rafi, { lastDay: '2027-01-31', reason: 'Resigned' })
  else {
    // Puts them in the state of somebody who has left. Being hired again is a new start, so the
    // struck raise stays out.
    company.inside(call => call.records(People).change(rafi, { status: 'Left', signIn: false }))
    await ayesha.rpc('people.restore', rafi, { reason: 'Needed', rehire: true })
  }
  expect(await grade()).toMatchObject({ money: { split: { gross } } })
})
