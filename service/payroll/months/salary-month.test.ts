/*
 * Checks that a month read piecemeal comes to the same as one read whole. The first test keeps a
 * copy up to date by its mark, through a chain of changes in which each step builds on the one
 * before; the second puts a sheet together from parts of two people.
 */
import { expect, test } from 'vitest'
import type { SentMonth } from '../../../model/payroll/short-names'
import { People } from '../../people'
import { lineOf, openPayingCompany, sheetOf } from '../testing'
import { sheetPart } from './sheet-parts'

/**
 * September, which is changed below as well, lies in the same income year.
 */
const MONTH = '2026-10'

test('whoever knows a month is told what changed, and then knows all of it', async () => {
  const company = await openPayingCompany()
  const { rafi, lipi } = company.ids
  const { rpc } = company.as('farhana')
  await company.save('2026-09')
  await company.save(MONTH)
  // An empty mark stands for knowing nothing yet, so these first answers are the base for all
  // later merging.
  let known = await rpc('legacy:apiPayLoad', MONTH, '')
  let people = await rpc('payroll.profiles', '')

  /** How many lines, and profiles, came anew. */
  async function learn() {
    const sheet = await rpc('legacy:apiPayLoad', MONTH, known.mark)
    const profiles = await rpc('payroll.profiles', people.mark)
    // The new mark comes in with `sheet` either way, so the next call asks only for what changed
    // after this one.
    known = sheet.isPart ? { ...sheet, hist: known.hist, lines: merged(known.lines, sheet.lines) } : sheet
    people = { ...profiles, emps: profiles.gone ? merged(people.emps, profiles.emps) : profiles.emps }
    const whole = await company.load(MONTH)
    // Comparing with a fresh load would show a change that was left out of the news.
    expect(people.emps).toEqual(whole.emps)
    const { hist, lines, run } = known
    expect({ hist, lines, run }).toEqual({ hist: whole.hist, lines: whole.lines, run: whole.run })
    // A number counts what came as a part; 'all' means that the whole list was sent again.
    return [sheet.isPart ? sheet.lines.length : 'all', profiles.gone ? profiles.emps.length : 'all']
  }
  const saveLine = async (month: string, change: object, name = 'Rafi') => {
    const answer = await company.load(month)
    const lines = [{ ...lineOf(answer, name), ...change }]
    await rpc('legacy:apiPaySave', month, { ...sheetOf(answer), lines }, true)
  }
  const profileOf = (person: string) => people.emps.find(one => one.person === person) as SentMonth['emps'][0]

  expect(await learn()).toEqual([0, 0])
  await saveLine(MONTH, { loan: 500 })
  expect(await learn()).toEqual([1, 0])
  // Only the profile is saved, yet its line comes too, as changedSince picks lines by written
  // profiles as well.
  await rpc('legacy:apiPayEmpSave', [{ ...profileOf(lipi), etds: true }], true)
  expect(await learn()).toEqual([1, 1])
  // what the year came to so far
  await saveLine('2026-09', { tax: 700 })
  // A line of another run was written, and that may change what people were paid so far, so no
  // part is given.
  expect(await learn()).toEqual(['all', 0])
  company.inside(call => call.records(People).change(rafi, { name: 'Rafiul Islam' }))
  expect(await learn()).toEqual(['all', 'all'])
  // The `rev` comes from the merged copy, so learn has to run before this.
  const off = [{ id: profileOf(lipi).id, rev: lineOf(known, 'Lipi').rev }]
  await rpc('legacy:apiPaySave', MONTH, { ...sheetOf(known), off }, true)
  expect(await learn()).toEqual(['all', 0])
  await company.approve(MONTH)
  // The status is part of what the mark covers, so approving brings the whole sheet.
  expect((await learn())[0]).toBe('all')
  company.close()
})

test('the parts of a sheet are all of it, in its order, saved or not', async () => {
  const company = await openPayingCompany()
  const parts = () =>
    company.inside(call => {
      const first = sheetPart(call, MONTH, 0, 2)
      // `rest` holds where each further part begins; without it, the first part is all there is.
      const found = [first, ...(first.rest ?? []).map(from => sheetPart(call, MONTH, Number(from), 2))]
      return {
        lengths: found.map(({ lines, missing = [] }) => lines.length + missing.length),
        lines: found.flatMap(({ lines }) => lines.map(({ name }) => name)),
        missing: found.flatMap(({ missing = [] }) => missing.map(({ name }) => name)),
      }
    })
  const whole = async () => {
    const { lines, missing = [] } = await company.load(MONTH)
    return { lines: lines.map(({ name }) => name), missing: missing.map(({ name }) => name) }
  }
  expect(parts()).toMatchObject(await whole())
  // Keeps the comparison above from passing on two empty lists.
  expect(parts().lines).toHaveLength(4)
  await company.save(MONTH, lines => lines.filter(({ name }) => !name.startsWith('Rafi')))
  expect(parts()).toMatchObject(await whole())
  expect(parts().missing).toContain('Rafi Islam')
  // Saved and missing people count together towards the two that a part may hold.
  expect(Math.max(...parts().lengths)).toBe(2)
  company.close()
})

function merged<Row extends { id: string }>(known: Row[], news: Row[]) {
  // A Map keeps a known id in its old place when its row is replaced and puts new ids last, so the
  // order stays comparable with a whole load.
  const rows = new Map([...known, ...news].map(row => [row.id, row]))
  return [...rows.values()]
}
