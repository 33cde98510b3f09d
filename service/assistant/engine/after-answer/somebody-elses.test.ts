/*
 * Checks that a follow-up naming somebody else asks the same about them. Both messages run in one
 * thread as tanvir, and only the skills that answered the second are compared; an empty list means
 * that none did, as with another's salary.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

test.each([
  ['what tasks of mine are overdue', "and rafi's?", ['person_work']],
  ['amar kon kon kaj late', 'ar rafi r?', ['person_work']],
  ['how much leave do i have left', 'what about rafi', ['leave_left']],
  // nothing tells it of others: no other subject with her name in it
  ['what is my salary', "and nila's?", []],
])('“%s”, “%s” is answered by %j', async (first, next, skills) => {
  const { thread } = await runVexo(company, 'tanvir', first)
  const answer = await runVexo(company, 'tanvir', { thread, text: next })
  expect(answeredBy(company, answer)).toEqual(skills)
})
