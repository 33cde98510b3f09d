import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const LEAVE = 'leave_request'
const MESSAGE = 'message_send'

test.each([
  ['when is salary? my phone number changed to 01711223344', ['salary_slip', 'own_number']],
  ['when is salary? i need monday off', ['salary_slip', LEAVE]],
  ['i need monday off, when is salary?', [LEAVE, 'salary_slip']],
  ['how much leave do i have left and tell lipi to come', ['leave_left', MESSAGE]],
  ['lipi koi? oke bolo line 2 te ashte', ['person_day', MESSAGE]],
  ['remind me to count thread at 4 and tell lipi break is over', ['item_add', MESSAGE]],
  ["remind me to count thread at 4 and tell lipi that i'm late", ['item_add', MESSAGE]],
  ['add a lead karim 01711223344, referral, and remind me to call him on sunday', ['lead_add', 'item_add']],
  ['suta shesh lipi ke bolo, robibar chuti lagbe', [MESSAGE, LEAVE]],
  // what is to be done here is nothing to read, and what the reader is to do is
  ['tell lipi the machine is repaired and cancel my leave', [MESSAGE, 'leave_withdraw']],
  ['lipi ke bolo machine thik ar PRO-1 tanvir ke dao', [MESSAGE, 'item_assign']],
  ['tell lipi the machine is repaired and take sunday off', [MESSAGE]],
  ['tell lipi the machine is repaired and PRO-1 is done', [MESSAGE]],
  ['comment on PRO-1 that needles are late and tell tanvir the same', ['item_note', MESSAGE]],
  ['comment on PRO-1 that needles are late and the supplier is closed', ['item_note']],
  // what the second reads is what the first does, or what came of the order
  ['tell tanvir the lift is broken and tell lipi too', [MESSAGE, MESSAGE]],
  ['tanvir ke bolo lift nosto, ar lipi keo janao', [MESSAGE, MESSAGE]],
  ['message lipi and tell her to come at 8', [MESSAGE]],
  ["i can't come on sunday, tell tanvir and ask him who takes over", ['leave_how', MESSAGE]],
  ['make tasks for lipi and tanvir to check the labels', ['item_add', 'item_add']],
  // it isn't known yet what she would read
  ['how much leave do i have left and tell lipi', ['leave_left']],
  // why they ask, and what hangs on the first, is no wish of its own
  ['when will i get my salary? i have to pay house rent', ['salary_slip']],
  ['remind me to call the bank tomorrow and tell lipi the rate', ['item_add']],
])('“%s” comes to %j', async (text, skills) => {
  expect(answeredBy(company, await runVexo(company, 'rafi', text))).toEqual(skills)
})
