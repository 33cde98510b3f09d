/*
 * Sends sentences through runVexo as one of the people of a staffed company and checks that the
 * reply covers the whole of what was asked. The tests share one company, whose books are opened
 * before the first of them and which is closed after the last. They look either at the skills that
 * answered or at the wording of the reply.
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

// Order counts, as toEqual compares lists by position: the row that first asks for the total of
// the salaries expects salary_month in front, where the others begin with money_cash. A comparison
// of two months is one skill, so its rows list just that one.
test.each([
  ['how much is in the bank, can we pay the salaries?', ['money_cash', 'money_runway']],
  ['bank e koto ase, beton dite parbo to?', ['money_cash', 'money_runway']],
  ['ব্যাংকে এখন কত আছে, বেতন দিতে পারব তো?', ['money_cash', 'money_runway']],
  ['beton dite total koto lagbe, oto taka ase to?', ['salary_month', 'money_runway']],
  ['how much did we sell this month, more than last month?', ['money_compare']],
  ['ei mashe labh koto holo, goto masher cheye beshi?', ['money_compare']],
])('both halves of “%s” are answered', async (text, skills) => {
  const answer = await runVexo(company, 'ayesha', text)
  expect(answeredBy(company, answer)).toEqual(skills)
  expect(answer.reply.text).not.toContain("I can't take")
})

test('a year that is held against one before the books began is told all the same', async () => {
  const { reply } = await runVexo(company, 'ayesha', 'ei bochor labh koto holo, goto bochorer cheye beshi?')
  expect(reply.text).toMatch(/- .*2026: .*৳/)
  expect(reply.text).toContain('So I can’t tell whether that is more.')
})

test.each([
  'is december payroll ready to run or is something missing',
  'anything missing for the november payroll?',
])('“%s” is told how far the month is, and not only who is on it', async text => {
  const { reply } = await runVexo(company, 'ayesha', text)
  // Either wording passes: the test holds whether the month's salaries are still unsaved or are
  // saved and wait for approval.
  expect(reply.text).toMatch(/Nobody has saved the salaries of|aren’t approved yet/)
})

test.each([
  'do i get money for earned leave i didnt take',
  'earned chutir taka pabo?',
  'অর্জিত ছুটি না নিলে টাকা পাব?',
])('“%s” isn’t answered by whether leave is paid while it lasts', async text => {
  const { reply } = await runVexo(company, 'ayesha', text)
  expect(reply.text).toContain('paid out while you work here isn’t written down')
})

test('whoever leads nobody is told who can write to everybody', async () => {
  // Both sentences go to the same company in turn. The pattern is anchored at the start, so the
  // refusal has to open the reply.
  for (const text of [
    'tell my team: 2 hours OT today',
    'amar line er shobaike janai dao aj 2 ghonta OT hobe',
  ])
    expect((await runVexo(company, 'rafi', text)).reply.text).toMatch(/^I sent nothing: only whoever leads/)
})

test('what an hour in front or a plural behind a word adds is no part of a name', async () => {
  const reminder = await runVexo(company, 'ayesha', '১১টায় মনে করায়ে দিও কাটারের ব্লেড বদলাতে হবে')
  expect(answeredBy(company, reminder)).toEqual(['item_add'])
  expect(reminder.reply.text).toContain('Nothing rings at that hour')
})
