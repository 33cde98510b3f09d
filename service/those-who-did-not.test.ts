/*
 * Puts questions with a “not” in them to the assistant, in English, Bangla and Bangla in Latin
 * letters, and checks the reply by pattern. All cases share one company, set up once: Rafi gets
 * leave for 2 December while Lipi gets none, so a right answer names her and leaves him out.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from './testing'

// Tue 1 Dec 2026
let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name === 'Casual leave')?.id ?? ''
  // Must be the day after the test clock's, which stands at 10:00 in Dhaka on 1 December.
  const tomorrow = { start: '2026-12-02', end: '2026-12-02', half: 'none', reason: '' } as const
  await rpc('time.leave.request', { ...tomorrow, typeId, personId: company.ids.rafi })
  for (const who of [
    { id: company.ids.rafi, name: 'Rafi Islam' },
    { id: company.ids.lipi, name: 'Lipi Akter' },
  ])
    await (await trySkill(company, 'ayesha', 'item_add', { title: 'Count the cartons', who }))?.yes()
})
afterAll(() => company.close())

test.each(["who isn't on leave tomorrow?", 'kal ke chutite nai?', 'কাল কারা ছুটিতে থাকবে না?'])(
  '“%s” lists those who are here',
  async text => {
    const { reply } = await runVexo(company, 'ayesha', text)
    expect(reply.text).toMatch(/^\d+ people are without leave (?:tomorrow|on 2 Dec 2026)/)
    expect(reply.text).toContain('Lipi Akter')
    expect(reply.text).not.toContain('Rafi Islam')
  },
)

test.each([
  ['who has no work?', /^Open work, the least first/],
  ['who has no access to salaries?', /^I can’t list those of whom that isn’t so/],
])('after “%s”, “them” are never the others', async (text, answer) => {
  const { reply, thread } = await runVexo(company, 'ayesha', text)
  expect(reply.text).toMatch(answer)
  // Goes into the same thread, where “them” could be taken for the people just spoken of; no event
  // may then ask to confirm a message.
  const { events } = await runVexo(company, 'ayesha', { thread, text: 'tell them to come at 7' })
  expect(events).not.toContainEqual(expect.objectContaining({ t: 'confirm' }))
})
