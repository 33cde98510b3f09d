/*
 * Checks what a short correction does to leave of several days, in one shared company. The first
 * table speaks while the request still waits for a yes, the second after that yes, where the leave
 * has to be withdrawn, shortened or changed instead. The second one clears the leave after each
 * case.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

// The last column is the days on the new card; undefined means that no card with days may come.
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

const WITHDRAWN = 'Withdraw your leave of 13 Dec – 15 Dec'
// 13 December is a Sunday, so “only until sunday” leaves one day of the three, and “one day less”
// takes off the 15th.
test.each([
  ['no not the 15th', 'Shorten your leave', '13 Dec – 14 Dec'],
  ['১৫ তারিখ না', 'Shorten your leave', '13 Dec – 14 Dec'],
  ['no, not those days', WITHDRAWN, undefined],
  ['no not that day', WITHDRAWN, undefined],
  ['sorry only till 14', 'Change your leave to 2 days of casual leave', '13 Dec – 14 Dec'],
  ['sudhu 14 tarikh porjonto', 'Change your leave to 2 days of casual leave', '13 Dec – 14 Dec'],
  ['only until sunday', 'Change your leave to 1 day of casual leave', 'Sun 13 Dec'],
  ['one day less', 'Change your leave to 2 days of casual leave', '13 Dec – 14 Dec'],
  ['ek din kom', 'Change your leave to 2 days of casual leave', '13 Dec – 14 Dec'],
  // the 11th is a Friday
  ['no not then, only friday 11 december', WITHDRAWN, undefined],
])('once leave from 13 to 15 December is asked for, “%s” prepares %j', async (text, title, days) => {
  const { thread, events: asked } = await runVexo(company, 'lipi', 'casual leave 13 to 15 december')
  const ids = asked.flatMap(event => (event.t === 'confirm' ? event.id : []))
  // Without this yes the leave would still be a waiting card, and the correction would be read as
  // in the table above.
  await runVexo(company, 'lipi', { thread, confirm: { ids, yes: true } })
  const { events } = await runVexo(company, 'lipi', { thread, text })
  const [card] = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(card?.title).toBe(title)
  // A withdrawal has no days to compare; on other cards they stand under `Days` or `Then`.
  if (days) expect(card?.args?.find(({ k }) => k === 'Days' || k === 'Then')?.v).toBe(days)
  const { rpc } = company.as('lipi')
  const { me } = await rpc('time.boot')
  // The cases share a person and the same dates, so leave that stayed behind would meet the next
  // request.
  for (const { id } of me.upcoming) await rpc('time.leave.cancel', id, '')
})
