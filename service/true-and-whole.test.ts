/*
 * Asks skills of one company as an employee or its owner and checks that the deciding fact is in
 * the answer. The company is opened and filled once, before the cases, and the cases share it, so
 * a case that changed its records would change what later ones read.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { drawLetter } from './kernel/sample-letter'
import { openPayingCompany } from './payroll/testing'
import { trySkill } from './testing'

let company: Awaited<ReturnType<typeof openPayingCompany>>
beforeAll(async () => {
  company = await openPayingCompany()
  const { rpc } = company.as('ayesha')
  // The bonus cases expect an answer that names an Eid and its day, so the holidays have to be
  // there first.
  for (const year of [2026, 2027]) await rpc('time.holidays.seed', year)
  const policy = await drawLetter({
    ...{ title: 'Leave policy', from: 'Meghna', day: '2026-11-01' },
    text: 'Sick leave of more than two days needs a note from a doctor.',
  })
  const added = await rpc('documents.upload', { ...policy, type: 'policy' })
  // The first case has rafi read a quote from this policy, which ayesha uploads, so it is opened
  // to everyone.
  if ('id' in added) await rpc('documents.save', { id: added.id, access: 'everyone' })
  await company.pass({ minutes: 5 })
})
afterAll(() => company.close())

// what decides is said, first, and nothing that a page or a paper of the company says otherwise
test.each([
  [
    'rafi',
    'leave_kinds',
    { kind: 'sick leave' },
    /^.*Leave policy.* says: “Sick leave of more than two days/,
  ],
  ['rafi', 'leave_kinds', { kind: 'casual leave' }, /No paper is needed/],
  [
    'rafi',
    'own_pay_parts',
    { part: 'gratuity' },
    /\*\*: ৳25,200 for each of 6 full years\. .* first full year/,
  ],
  ['rafi', 'notice_period', { pay: 'what will i get' }, /^If you left today, gratuity would be/],
  ['ayesha', 'final_settlement', {}, /^A final settlement is .*\nGratuity is due from the first full year/],
  [
    'rafi',
    'salary_slip',
    { about: 'bonus' },
    /before the festival: Eid-ul-\w+ is (?:expected )?on \*\*.*৳25,200/,
  ],
  ['rafi', 'salary_slip', { about: 'bonus', got: 'got' }, /^What you got would stand on a pay slip/],
  [
    'ayesha',
    'salary_bonus',
    {},
    /who will have been here for a year\. It is to be paid before the festival: Eid/,
  ],
  ['ayesha', 'salary_slips_sent', { month: '2026-11' }, /^There are no pay slips of November 2026 yet/],
  ['rafi', 'own_raise', { promotion: 'promotion' }, /^No promotion of yours is recorded/],
  ['ayesha', 'grade_changes', { decides: 'who approves' }, /^Promotions and increments are approved by you/],
  ['rafi', 'documents_asked', { own: 'i asked' }, /^No document that you asked somebody for/],
  ['rafi', 'own_papers', { what: 'note' }, /^A doctor’s note for leave goes with the request/],
  ['rafi', 'own_papers', {}, /^(?!.*(?:doctor|NID))Open /],
])('to %s, %s %j says what decides', async (who, skill, values, told) => {
  // Where a pattern starts with ^, the words must open the answer, and as a dot stops at a line
  // break, /^.*Leave policy/ must be met in the first line. A skill without an answer fails too,
  // as no pattern fits a missing text.
  expect((await trySkill(company, who, skill, values))?.text).toMatch(told)
})
