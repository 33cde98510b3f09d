/*
 * Checks which skill answers when a kind of leave is named with a time and hardly a verb. A whole
 * month or year is looked up in leave_taken, for a colleague as well as for oneself, while a day
 * or an explicit “put” enters leave through leave_record.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

test.each([
  ['tanvir', "Rafi's sick leave this year", 'leave_taken'],
  ['tanvir', 'rafir casual leave goto mashe', 'leave_taken'],
  ['tanvir', 'রাফির সিক লিভ এই বছর', 'leave_taken'],
  ['rafi', 'sick leave this year', 'leave_taken'],
  ['rafi', 'amar casual leave ei bochor', 'leave_taken'],
  // so long somebody may be away
  ['tanvir', 'Rafi sick leave tomorrow', 'leave_record'],
  ['tanvir', 'put Rafi on sick leave this week', 'leave_record'],
])('%s’s “%s” is answered by %s', async (who, text, skill) => {
  // The list must hold this one skill and nothing else, so a second skill answering beside it
  // fails the case too.
  expect(answeredBy(company, await runVexo(company, who, text))).toEqual([skill])
})
