import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  company.add({ name: 'Moriom Akter', role: 'member', managerId: company.ids.tanvir })
  const { rpc } = company.as('ayesha')
  const { types } = await rpc('time.boot')
  const off = { start: '2026-11-10', end: '2026-11-10', half: 'none', reason: '' } as const
  for (const [personId, kind] of [
    [company.ids.rafi, 'Sick leave'],
    [company.ids.lipi, 'Casual leave'],
  ] as const)
    await rpc('time.leave.request', {
      ...{ ...off, personId },
      typeId: types.find(({ name }) => name === kind)?.id ?? '',
    })
})
afterAll(() => company.close())

const [SICK, ON_CASUAL] = ['Rafi Islam', 'Lipi Akter']
test.each([
  ['who was sick in November?', SICK],
  ['who was ill last month?', SICK],
  ['november e ke ke osustho chilo?', SICK],
  ['নভেম্বরে কারা অসুস্থ ছিল?', SICK],
  ['who took casual leave in November?', ON_CASUAL],
  ['november e ke ke casual leave niyeche?', ON_CASUAL],
])('“%s” is %s alone', async (text, who) => {
  const { reply } = await runVexo(company, 'ayesha', { text })
  expect(reply.text).toContain(who)
  expect(reply.text).not.toContain(who === SICK ? ON_CASUAL : SICK)
})

test('who sees that a colleague was away, but not why, is told so', async () => {
  const { reply } = await runVexo(company, 'moriom', { text: 'who was sick in November?' })
  expect(reply.text).toMatch(/^You can’t see why 1 colleague was away in November 2026/)
  expect(reply.text).not.toContain(SICK)
})
