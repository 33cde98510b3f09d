/*
 * Checks which year the leave balance is told for when the question follows a request for leave.
 * Leave in January moves it to 2027, unless the question names a year itself; leave in December
 * keeps it at this year.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

test.each([
  ['casual leave from 4 to 6 January', 'how many casual days will I have left?', 'in 2027'],
  ['casual leave from 4 to 6 January', 'amar ar koy din chuti thakbe?', 'in 2027'],
  ['casual leave on 14 December', 'how many casual days will I have left?', 'this year'],
  ['casual leave from 4 to 6 January', 'how many casual days do I have left this year?', 'this year'],
])('after “%s”, “%s” is about what is left %s', async (asked, next, year) => {
  const { thread } = await runVexo(company, 'rafi', { text: asked })
  // The thread of the first run is passed on, as the second can only refer to that leave within
  // the same conversation.
  const { reply } = await runVexo(company, 'rafi', { text: next, ...(thread && { thread }) })
  expect(reply.text).toContain(year)
})
