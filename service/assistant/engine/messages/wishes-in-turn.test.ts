import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

test.each([
  ['make the salary certificate for Rafi and tell him its ready', []],
  ['make the holiday list and tell Lipi it is done', []],
  // this doesn't hang on anything
  ['tell Lipi the list is ready', ['Write to Lipi']],
])('“%s” prepares %j', async (text, titles) => {
  const { events } = await runVexo(company, 'ayesha', text)
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(titles)
})
