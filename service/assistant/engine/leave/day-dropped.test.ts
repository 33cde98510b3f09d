import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

test.each([
  ['cancel the monday one, only sunday', 'Sun 13 Dec'],
  ["i don't need monday, only sunday", 'Sun 13 Dec'],
  ['সোমবারেরটা বাতিল, শুধু রবিবার', 'Sun 13 Dec'],
  // what names something else of that day cancels no leave
  ["i don't need monday's report, only sunday's", undefined],
])('of leave on Sunday 13 and Monday 14, “%s” leaves %j', async (text, days) => {
  const { thread } = await runVexo(
    company,
    'rafi',
    'i need casual leave on 13 and 14 december, family matter',
  )
  const { events } = await runVexo(company, 'rafi', { text, thread })
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(cards[0]?.args?.find(({ k }) => k === 'Days')?.v).toBe(days)
})
