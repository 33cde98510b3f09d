import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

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
  expect(reply.text.includes('Dentist')).toBe(isTold)
})
