/*
 * Checks that lines written ahead of a salary sheet's run stay without effect until that run
 * exists. Each test opens a company of its own and closes it afterwards. Counting stored lines
 * directly shows leftovers that a loaded month would hide.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { SheetSave } from '../../../model/payroll/salary-month'
import { inWords } from '../../../model/payroll/short-names'
import { openPayingCompany, type PayingCompany, preparing, sheetOf } from '../testing'
import { writeSheet } from './first-save'
import { Lines } from './month-records'

const MONTH = '2026-10'
let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/** Writes its lines, and no more: as when the service stops there, or somebody else saved the month first. */
async function breakOff(month: string) {
  const answer = await company.load(month)
  const sheet: SheetSave = { ...sheetOf(answer), lines: answer.lines.map(inWords) }
  // beginRun never follows, so these lines have no run, and the forgetSheet job that writeSheet
  // planned stays due.
  await writeSheet(preparing(company, company.ids.farhana), month, sheet)
}
const storedLines = () => company.inside(call => call.records(Lines).count())

test('a month whose first save broke off is as if nobody had saved it, and its lines go', async () => {
  const before = await company.load('2026-11')
  await breakOff(MONTH)
  expect(await storedLines()).toBe(4)
  expect(await company.load('2026-11')).toEqual(before)
  expect((await company.load(MONTH)).saved).toBe(false)
  const { rows } = await company.as('farhana').rpc('legacy:apiPayYear', '2026-07')
  expect(rows).toEqual([])

  await company.save(MONTH)
  const history = await company.as('farhana').rpc('payroll.history', MONTH)
  // The broken-off attempt noted the same four names in History, yet they must show up once.
  expect(history.items.map(({ changes }) => changes.map(({ name }) => name))).toEqual([
    ['Farhana Akter', 'Lipi Akter', 'Rafi Islam', 'Tanvir Ahmed'],
  ])
  // Four left over from the broken-off attempt plus four that count.
  expect(await storedLines()).toBe(8)
  // forgetSheet falls due one hour after the write began; beginRun cancels it for the sheet it
  // makes count, so just the leftovers go.
  await company.pass({ hours: 2 })
  expect(await storedLines()).toBe(4)
  expect((await company.load(MONTH)).lines).toHaveLength(4)
})

test('a first save that is sent twice counts once, and another one that comes later is refused', async () => {
  const answer = await company.load(MONTH)
  const save = (idem: string) =>
    company
      .as('farhana', { idem })
      .rpc('legacy:apiPaySave', MONTH, { ...sheetOf(answer), lines: answer.lines }, true)
  const first = await save('k1')
  expect(await save('k1')).toEqual(first)
  await expect(save('k2')).rejects.toThrow('Somebody else saved this month meanwhile')
  expect((await company.load(MONTH)).lines).toHaveLength(4)
  // The refused save must leave no lines of its own behind.
  expect(await storedLines()).toBe(4)
})
