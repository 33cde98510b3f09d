/*
 * With rafi's leave filed for Wed 2 December 2026 before any case runs, checks that ayesha reads
 * of it just where the message is for him and the meeting falls on that day. Thursday is one day
 * too late, and lipi isn't away.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name === 'Casual leave')?.id ?? ''
  const tomorrow = { start: '2026-12-02', end: '2026-12-02', half: 'none', reason: '' } as const
  await rpc('time.leave.request', { ...tomorrow, typeId, personId: company.ids.rafi })
})
afterAll(() => company.close())

test.each([
  ['tell rafi to meet me tomorrow at 8', true],
  ['rafi ke bolo agamikal amar sathe dekha korte', true],
  ['tell rafi to meet me on thursday at 8', false],
  ['tell lipi to meet me tomorrow at 8', false],
])('“%s”: whether they hear that he is on leave then is %s', async (text, isAway) => {
  const { reply, events } = await runVexo(company, 'ayesha', text)
  // The notice doesn't replace the message: that still comes up for confirmation, whether he is
  // away or not.
  expect(events.some(({ t }) => t === 'confirm')).toBe(true)
  expect(reply.text.includes('Rafi is on leave on Wed 2 Dec.')).toBe(isAway)
})
