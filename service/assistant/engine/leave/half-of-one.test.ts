/*
 * Checks that making one day of a waiting two-day request a half day yields two cards, with the
 * other day still whole.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

// Whole days come first whatever the calendar says: with Sunday halved, Monday's card leads.
test.each([
  ['oh wait monday only till lunch', ['Sun 13 Dec', 'Mon 14 Dec, first half']],
  ['sunday only in the afternoon', ['Mon 14 Dec', 'Sun 13 Dec, second half']],
  ['14 tarikh dupur porjonto', ['Sun 13 Dec', 'Mon 14 Dec, first half']],
])('of leave on Sunday 13 and Monday 14, “%s” leaves the other day whole', async (text, days) => {
  const { thread } = await runVexo(company, 'rafi', 'i need casual leave on 13 and 14 december')
  const { events } = await runVexo(company, 'rafi', { text, thread })
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  // Comparing the full list also fails on a card too many, such as one for both days.
  expect(cards.map(({ args }) => args?.find(({ k }) => k === 'Days')?.v)).toEqual(days)
})
