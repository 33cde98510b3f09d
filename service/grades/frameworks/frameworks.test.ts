/*
 * Runs the framework methods against a graded company that is opened anew for each test, mostly by
 * rpc calls in the name of some person. The tests follow a framework through saving, renaming,
 * emptying a level, adopting a preset and migrating, and check the refusals by a piece of their
 * sentence. Where a state can't be reached by a save, company.inside works on the records
 * directly.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { GradeFramework, GradeLevel } from '../../../model/grades/framework'
import { findLevel } from '../../../model/grades/levels'
import { outcome } from '../../testing'
import { gradedPayOn } from '../history/graded-pay'
import { type GradedCompany, openGradedCompany } from '../testing'
import { Frameworks, FrameworkVersions } from './frameworks'

let company: GradedCompany
beforeEach(async () => {
  company = await openGradedCompany()
})
afterEach(() => company.close())

/**
 * Returns the level object inside the framework itself, so assigning to it edits what is then
 * saved.
 */
const level = ({ data }: GradeFramework, code: string) => findLevel(data, code)?.level as GradeLevel
const drop = (framework: GradeFramework, code: string) => {
  for (const track of framework.data.tracks) track.levels = track.levels.filter(one => one.code !== code)
}

// Each edit breaks one rule of saveFramework. The code s1 collides because codes are put in upper
// case before they are compared, and 90 percent gives 125 because the other percentages of that
// split come to 35.
test.each<[string, (framework: GradeFramework) => void, string]>([
  [
    'a code twice, in another letter case',
    it => Object.assign(level(it, 'M1'), { code: 's1' }),
    'S1 is taken',
  ],
  ['a level that people are on', it => drop(it, 'S2'), '4 people are on S2'],
  ['a band upside down', it => Object.assign(level(it, 'S1').pay, { min: 50_000 }), 'must rise'],
  [
    'a split that no framework has',
    it => Object.assign(level(it, 'S1'), { split: 'gone' }),
    'pay of S1 splits',
  ],
  [
    'more than all of the gross',
    it => Object.assign(it.data.splits[0]?.components[0] ?? {}, { value: 90 }),
    '125 percent',
  ],
  ['an older version', it => Object.assign(it, { version: 1 }), 'Somebody else changed'],
])('no save with %s', async (_, edit, sentence) => {
  await expect(company.save(edit)).rejects.toThrow(sentence)
})

test('under a new code, people and their history go along; what a day earned stays readable', async () => {
  const { rafi } = company.ids
  // The renames entry ties E2 to the former S2. Without it E2 would get a fresh id, and the save
  // would be refused because the level with four people on it had gone.
  await company.save(framework => Object.assign(level(framework, 'S2'), { code: 'E2' }), { S2: 'E2' })
  // the old code is free for somebody else
  await company.save(framework => Object.assign(level(framework, 'S5'), { code: 'S2' }), { S5: 'S2' })
  const { current, history, level: place } = await company.as('ayesha').rpc('grades.person.get', rafi)
  expect([current?.level, history[0]?.level, place?.rank]).toEqual(['E2', 'E2', 2])
  // S2 now names the former S5, which nobody is on, so it has no entry here: people are counted by
  // level id, not by code.
  expect(company.framework().usage.people).toEqual({ E2: 4 })
  const kept = company.inside(call =>
    call
      .records(FrameworkVersions)
      .find()
      .map(({ version }) => version),
  )
  // The two saves above made versions 3 and 4, so the framework was at version 2 when the company
  // opened.
  expect(kept).toEqual([1, 2, 3, 4])
})

test('a level goes once its people are on another one, with their pay as it was', async () => {
  const { id } = company.framework()
  expect(await company.as('ayesha').rpc('grades.level.move', id, 'S2', 'S3')).toEqual({ people: 4, jobs: 0 })
  // The same edit is refused in the table above while people are on S2; the move has just emptied
  // it.
  await company.save(framework => drop(framework, 'S2'))
  const { history } = await company.as('ayesha').rpc('grades.person.get', company.ids.rafi)
  // The regrade adds an entry on top and leaves the hire as it was, still readable under the code
  // of a level that is gone.
  expect(history.map(({ level, gross, reason }) => [level, gross, reason])).toEqual([
    ['S3', 42_000, 'regrade'],
    ['S2', 42_000, 'hire'],
  ])
})

test('every preset can be saved as it is', async () => {
  const ayesha = company.as('ayesha')
  for (const { key, data } of await ayesha.rpc('grades.presets')) {
    const framework = await ayesha.rpc('grades.preset.adopt', key)
    expect(framework.data.tracks).toEqual(data?.tracks)
    // Adopting stores version 1 and a save adds one. Getting to 2 means that the preset passes the
    // checks on levels, bands and splits.
    expect((await ayesha.rpc('grades.framework.save', framework)).version).toBe(2)
  }
})

test('managers see the ladder without its bands', async () => {
  const { current } = await company.as('nila').rpc('grades.boot')
  expect(current?.amounts).toBe(false)
  // Searching the whole answer as text would also catch an amount outside the bands, for instance
  // in a check.
  expect(JSON.stringify(current)).not.toContain('40000')
  const people = await company.as('nila').rpc('grades.level.people', current?.id ?? '', 'S2')
  expect(people.people.items.map(({ name, gross }) => [name, gross])).toEqual([
    ['Rafi Islam', null],
    ['Tanvir Ahmed', null],
  ])
})

test('bands are suggested from pay, evenly spaced between what is known, or not at all', async () => {
  const { id } = company.framework()
  const ayesha = company.as('ayesha')
  // Gives S4 a salary of its own, so that S3 lies between two known levels.
  await company.record(company.ids.lipi, { level: 'S4', reason: 'promotion', gross: 62_000, effective: '' })
  const staff = await ayesha.rpc('grades.suggest', id, 'staff')
  expect(staff.basedOn).toBe(4)
  // S3 comes out halfway between its neighbours: (42,000 + 62,000) / 2 = 52,000.
  expect(staff.suggestions.map(({ code, mid, from }) => [code, mid, from])).toEqual([
    ['S2', 42_000, 'salaries'],
    ['S3', 52_000, 'spaced'],
    ['S4', 62_000, 'salaries'],
  ])
  // With no salaries to go by, the track needs an entry and a top amount; its five levels then run
  // from the bottom of the first to the top of the last.
  expect((await ayesha.rpc('grades.suggest', id, 'management')).empty).toContain('Nobody on this track')
  const { suggestions } = await ayesha.rpc('grades.suggest', id, 'management', {
    entry: 50_000,
    top: 170_000,
  })
  expect([suggestions.length, suggestions[0]?.min, suggestions.at(-1)?.max]).toEqual([5, 50_000, 170_000])
})

test('legal minimums are never undercut, and a newer gazette raises whoever is below', async () => {
  const { rafi, lipi } = company.ids
  const ayesha = company.as('ayesha')
  const older = await ayesha.rpc('grades.preset.adopt', 'garments')
  await expect(company.record(rafi, { level: 'G4', gross: 12_000, effective: '' })).rejects.toThrow(
    '৳12,000 is under the legal minimum of G4, ৳17,000 gross',
  )
  // lawful on its day, and not on the days after that follow
  await expect(company.record(rafi, { level: 'G4', gross: 12_500, effective: '2026-11-01' })).rejects.toThrow(
    'That holds from 1 Dec 2026: first put down what they earn since then.',
  )
  // Taking the floor out of the copy has no effect, because keptByLaw puts the stored one back.
  // The band from 12,500 is therefore still held against it and refused.
  const lower = structuredClone(older)
  Object.assign(level(lower, 'G4'), { floor: null, pay: { ...level(lower, 'G4').pay, min: 12_500 } })
  await expect(ayesha.rpc('grades.framework.save', lower)).rejects.toThrow("can't pay less")

  // as if it had been adopted from the gazette before
  company.inside(call => {
    // Written straight to the record, since a save would restore the floors. Version 2023 of the
    // same preset is what later makes the adopted one count as a newer gazette.
    const { data } = call.records(Frameworks).need(older.id)
    for (const one of data.tracks[0]?.levels ?? [])
      if (one.floor) one.floor = { gross: 12_500, basic: 6_700, ref: '' }
    call.records(Frameworks).change(older.id, { data, presetVersion: '2023' })
  })
  await company.record(rafi, { level: 'G4', gross: 16_200, effective: '' })
  await company.record(lipi, { level: 'G3', gross: 20_000, effective: '' })
  // A raise that is decided but lies after the migration day, at a gross that the newer minimum of
  // G2 will overtake.
  await company.record(rafi, { level: 'G2', gross: 16_500, effective: '2027-01-01' })
  expect((await ayesha.rpc('grades.boot')).current?.newer?.version).toBe('2026')

  const newer = await ayesha.rpc('grades.preset.adopt', 'garments')
  // No target is named, so the plan takes the current framework, which is the one just adopted.
  const plan = await ayesha.rpc('grades.framework.migration', older.id)
  // G2 is listed with nobody on it because Rafi is about to come to it; levels without people,
  // jobs or anybody on the way are left out.
  expect(plan).toMatchObject({
    wageBoard: true,
    people: 2,
    rows: [
      { code: 'G4', to: 'G4' },
      { code: 'G3', to: 'G3' },
      { code: 'G2', to: 'G2', people: 0 },
    ],
  })
  // Covers the levels that people are on now but leaves out G2, which is enough for the migration
  // to be refused.
  const map = { G4: 'G4', G3: 'G3' }
  const move = { map: { ...map, G2: 'G2' }, effective: '2026-12-01' }
  await expect(ayesha.rpc('grades.framework.migrate', older.id, newer.id, { ...move, map })).rejects.toThrow(
    'about to come to G2',
  )
  // Rafi's 16,200 on G4 is lifted to the minimum of 17,000, while Lipi's 20,000 on G3 is enough
  // already: two moved, one raised.
  expect(await ayesha.rpc('grades.framework.migrate', older.id, newer.id, move)).toMatchObject({
    people: 2,
    raised: 1,
  })
  expect((await ayesha.rpc('grades.person.get', rafi)).money?.split).toMatchObject({
    gross: 17_000,
    basic: 9_700,
  })
  const [ahead] = (await ayesha.rpc('grades.person.get', rafi)).history
  expect(ahead).toMatchObject({ level: 'G2', upcoming: true })
  // The 16,500 decided for January was lifted as well, to the floor of the new G2.
  expect(ahead?.gross).toBe(level(newer, 'G2').floor?.gross)
  // what somebody earned before the gazette was lawful then
  const { warnings } = await company.record(rafi, { level: 'G4', gross: 12_500, effective: '2024-06-01' })
  expect(warnings).toEqual([])
  await expect(company.record(rafi, { level: 'G4', gross: 12_000, effective: '2024-05-01' })).rejects.toThrow(
    '৳12,000 is under the legal minimum of G4, ৳12,500 gross',
  )
  // Texts of the pay checks for Rafi on a given day. The raise to 17,000 starts in December, so a
  // day in October is held against the minimum of its own time.
  const checksOn = (day: string) =>
    company.inside(call => gradedPayOn(call, rafi, day)?.checks.map(({ text }) => text))
  expect(checksOn('2026-10-31')).toEqual([])
  await expect(company.record(lipi, { level: 'G4', gross: 12_500, effective: '2026-12-01' })).rejects.toThrow(
    'under the legal minimum',
  )
  // After this save the floor of W4 remembers that it was G4, and the older minimum of 12,500 is
  // still found for a day in 2024.
  const renamed = structuredClone(newer)
  level(renamed, 'G4').code = 'W4'
  await ayesha.rpc('grades.framework.save', { ...renamed, renames: { G4: 'W4' } })
  await expect(company.record(rafi, { level: 'W4', gross: 12_000, effective: '2024-05-01' })).rejects.toThrow(
    '৳12,000 is under the legal minimum of W4, ৳12,500 gross',
  )
  await ayesha.rpc('grades.framework.archive', older.id)
  // The company's first framework is no longer the current one since the presets were adopted, so
  // it is the people on it that stop the archiving.
  await expect(ayesha.rpc('grades.framework.archive', company.framework().id)).rejects.toThrow('still on')
})

test('whoever runs People gets to no other level by moving everybody on their own', async () => {
  const { id } = company.framework()
  const farhana = company.as('farhana')
  expect(await outcome(farhana.rpc('grades.level.move', id, 'S2', 'S5'))).toBe('forbidden')
  const { id: next } = await farhana.rpc('grades.preset.adopt', 'company')
  const migrate = (S2: string) =>
    outcome(farhana.rpc('grades.framework.migrate', id, next, { map: { S2 }, effective: '2026-12-01' }))
  // S2 exists in both frameworks and is therefore the proposed level, which whoever migrates may
  // take too. S5 differs from the proposal, so the check against moving oneself applies.
  expect(await migrate('S5')).toBe('forbidden')
  expect(await migrate('S2')).toMatchObject({ people: 4 })
})
