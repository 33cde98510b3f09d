/*
 * Puts questions that join or compare two things to runVexo, and checks both which skills answered
 * and what the reply says. One company with its books opened serves all the tests, and every
 * question is asked as ayesha.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openBooks } from './money/testing'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from './testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await openBooks(company)
})
afterAll(() => company.close())

// The skills must match exactly and in this order. One skill may cover both halves of a question,
// while applicants and interviews need two.
test.each([
  ['whose contract or document expires in the next 30 days', ['documents_expiring'], 'document'],
  ['kar contract ba document er meyad shesh hocche', ['documents_expiring'], 'document'],
  ['whose contract expires in the next 30 days', ['documents_expiring'], 'contract'],
  ['how many sick or casual leaves do i have left', ['leave_left'], 'Earned leave'],
  ['how much did we spend on rent or electricity last month', ['money_spent'], 'electricity'],
  ['any applicants or interviews today', ['hiring_applied', 'hiring_calls'], ''],
  ['any leave or sick today?', ['leave_off'], 'on leave'],
])('“%s” is answered for both', async (text, skills, said) => {
  const answer = await runVexo(company, 'ayesha', text)
  expect(answeredBy(company, answer)).toEqual(skills)
  expect(answer.reply.text).toContain(said)
})

test.each([
  ['গত মাসের চেয়ে লাভ বেশি না কম', 'Profit'],
  ['did we earn more than last month', 'Profit'],
  ['khoroch ki goto masher cheye beshi', 'Costs'],
])('“%s” says which of both is more', async (text, what) => {
  const answer = await runVexo(company, 'ayesha', text)
  expect(answeredBy(company, answer)).toEqual(['money_compare'])
  // The reply must open with what is compared, then list December before November, each on a line
  // of its own, and end with a verdict or with why there is none yet.
  expect(answer.reply.text).toMatch(
    new RegExp(`^${what}.*\n- December.*\n- November.*\n(?:The first is|Both are|Only 1 day of the first)`),
  )
})
