/*
 * Checks who hears the reason for a leave and who is merely told by whom it is seen. The tests
 * share one company, in which Rafi's request for 14 December is made before they run. The first
 * test sends typed questions through runVexo, while the last calls two skills by name with the
 * person already filled in.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { People } from '../../people'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('rafi')
  const { types } = await rpc('time.boot')
  const typeId = types.find(({ name }) => name === 'Casual leave')?.id ?? ''
  const days = { start: '2026-12-14', end: '2026-12-14', half: 'none' } as const
  await rpc('time.leave.request', { ...days, typeId, reason: 'Dentist' })
})
afterAll(() => company.close())

test.each([
  ['tanvir', 'why does Rafi want leave on 14 December?', true],
  ['tanvir', 'rafi 14 tarikh chuti chaise keno?', true],
  ['ayesha', 'রাফির ছুটির কারণ কী?', true],
  ['lipi', 'why does Rafi want leave on 14 December?', false],
])('%s, asking “%s”, hears the reason: %s', async (who, text, isTold) => {
  const { reply } = await runVexo(company, who, { text })
  expect(reply.text).toContain(isTold ? '“Dentist”' : 'seen by')
  // The line above would pass for a refusal that also gave the reason away; this one rules that
  // out.
  expect(reply.text.includes('Dentist')).toBe(isTold)
})

test('an admin is sent to no other about somebody who still joins', async () => {
  company.inside(call => call.records(People).change(company.ids.nila, { status: 'Submitted' }))
  for (const skill of ['leave_approve', 'leave_why']) {
    const found = await trySkill(company, 'ayesha', skill, { who: { id: company.ids.nila, name: 'Nila' } })
    // Either wording will do, as the two skills say differently that there is no leave.
    expect(found?.text).toMatch(/^No leave|asked for no leave/)
    expect(found?.text).not.toContain('admin')
  }
})
