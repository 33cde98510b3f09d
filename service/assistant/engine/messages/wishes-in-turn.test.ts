import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('rafi')
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
  const day = '2026-12-06'
  await rpc('time.leave.request', { typeId, start: day, end: day, half: 'none', reason: 'Family' })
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

test.each([
  [
    'Rafi asked for Sunday. Say yes and tell him I am away too so Lipi leads',
    ["Approve Rafi Islam's leave", 'Write to Rafi'],
  ],
  [
    'Rafi is sick, approve his leave and tell him get well soon',
    ["Approve Rafi Islam's leave", 'Write to Rafi'],
  ],
  [
    'I approved Rafis leave by mistake, take it back and tell him we need him',
    ["Decline Rafi Islam's leave"],
  ],
  // nobody reads of what can't be done
  ['I am off on Sunday, give my call with Tania to Lipi and tell her', []],
  ['Rafi did well, raise his salary by 2000 and tell him congratulations', []],
  // this is for its reader
  ['the meeting is at 4, bring the list and tell Lipi', ['Write to Lipi']],
])('never only tells of what “%s” wants done', async (text, titles) => {
  const { events } = await runVexo(company, 'tanvir', text)
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(titles)
})
