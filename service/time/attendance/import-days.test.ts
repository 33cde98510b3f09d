/*
 * Runs a 601-row import through its background steps, once to the end and back again, and once
 * with a step that can't succeed. The tests share a company opened afresh for each, and move its
 * clock forward to let the queued steps run.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { addDays } from '../../../model/dates'
import { openTestCompany, type TestCompany } from '../../testing'
import { Attendances } from './attendance-records'

let company: TestCompany
const FIRST = '2026-01-01'
const EACH = 200
/** Three people with 200 days each, and a row of nobody: twelve steps. */
const rows = ['rafi', 'mita', 'lipi']
  .flatMap(name =>
    Array.from({ length: EACH }, (_, at) => ({
      ...{ who: `${name}@meghna.test`, day: addDays(FIRST, at), in: '09:00', out: '17:00' },
    })),
  )
  .toSpliced(10, 0, { who: 'Nobody', day: FIRST, in: '09:00', out: '17:00' })

beforeEach(async () => {
  // It is 08:55 in Dhaka, and the last imported day is 19 July, so the whole file lies in the
  // past.
  company = openTestCompany({ now: '2026-12-01T02:55:00Z' })
  for (const name of ['Rafi Ahmed', 'Mita Das', 'Lipi Akter'])
    company.add({ name, role: 'member', startDate: '2020-01-05' })
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true })
})
afterEach(() => company.close())

const startImport = () => company.as('ayesha').rpc('time.attendance.import', rows)
const stateOf = (batch = '') => company.as('ayesha').rpc('time.attendance.import.get', batch)
const daysThere = () => company.inside(call => call.records(Attendances).count())

test('a long file comes in step by step, is told of whole, and is undone the same way', async () => {
  const { batch = '', ...started } = await startImport()
  // The total is 600, not 601: the row of nobody was set aside before the steps were made, and is
  // named once they are over.
  expect(started).toEqual({ saved: 0, skipped: [], coming: { done: 0, total: 600 } })
  expect(daysThere()).toBe(0)
  const undo = () => company.as('ayesha').rpc('time.attendance.import.undo', batch)
  await expect(undo()).rejects.toMatchObject({ code: 'conflict' })

  await company.pass({ seconds: 1 })
  // Rows count from 1, so the one inserted at index 10 is row 11.
  const nobody = { row: 11, why: 'Nobody here is “Nobody”.' }
  expect(await stateOf(batch)).toEqual({ batch, saved: 600, skipped: [nobody] })
  expect(daysThere()).toBe(600)

  const [changed] = company.inside(call => call.records(Attendances).find({ day: FIRST }))
  const { personId = '' } = changed ?? {}
  // Saving the day again changes its rev, so the undo leaves this one alone: 599 restored, 1 kept.
  await company.as('ayesha').rpc('time.attendance.edit', personId, FIRST, '10:00', '17:00', 'Came later')
  expect(await undo()).toMatchObject({ coming: { done: 0 } })
  await company.pass({ seconds: 1 })
  expect(await stateOf(batch)).toMatchObject({ saved: 600, undone: { restored: 599, kept: 1 } })
  expect(daysThere()).toBe(1)
  await expect(undo()).rejects.toThrow('undone already')
})

test('rows of a step that keeps failing are named, the others come in', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const { batch } = await startImport()
  // Takes the punches from the last of steps 0 to 11, so it throws on each try.
  company.inside(({ company: { db } }) =>
    db.run("UPDATE job SET data = json_remove(data, '$.punches') WHERE key LIKE 'time.import_days:%#11'"),
  )
  await company.pass({ seconds: 1 })
  // Eleven of twelve steps are over, and 11 / 12 of 600 is 550.
  expect(await stateOf(batch)).toMatchObject({ coming: { done: 550, total: 600 } })
  // Leaves time for the retries to run out; until the step counts as failed, the import is still
  // under way.
  for (let count = 0; count < 5; count++) await company.pass({ hours: 1 })
  const { saved, skipped, coming } = await stateOf(batch)
  expect({ saved, coming }).toEqual({ saved: 550, coming: undefined })
  // The row of nobody and the 50 of the failed step, which end with row 601.
  expect(skipped).toHaveLength(51)
  expect(skipped.at(-1)).toEqual({ row: 601, why: expect.stringContaining('Import this row again') })
})
