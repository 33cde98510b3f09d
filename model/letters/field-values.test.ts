/*
 * Pins down how a letter's field values are gathered, how amounts, dates and names are worded, and
 * who may issue a wording that shows pay or private details. One call with a full set of sources
 * covers the order in which they overwrite each other, and tables of typed and expected text cover
 * the wording. The last test builds small documents out of field keys and runs them against
 * different rights.
 */
import { expect, test } from 'vitest'
import { isPrivateWording, letterFieldValues, privateFieldCheck } from './field-values'
import type { LetterAsk } from './letter'
import { askDefault, firstRealName, letterDate, moneyText } from './letter-texts'

/**
 * With `team` empty, the person's own department would be `fn`, 'Operations'.
 */
const person = {
  id: '1',
  pid: 'P-0001',
  name: 'Md. Rahim Uddin',
  title: '',
  team: '',
  fn: 'Operations',
  start: '2025-01-05',
  probationEnd: '',
  type: 'Permanent',
  gender: 'Male',
}
const company = {
  name: 'Padma',
  legalName: '',
  address: 'Dhaka',
  phone: '',
  email: '',
  website: 'https://padma.example',
  logo: '',
  reg: '',
  tin: '',
}

test('details come from the person and the company, then what only some may see, then what was asked', () => {
  const values = letterFieldValues({
    person,
    audience: { company },
    asks: [
      { key: 'until', label: 'Until', type: 'date' },
      { key: 'bonus', label: 'Bonus', type: 'money' },
      { key: 'department', label: 'Department', type: 'text' },
    ],
    answers: { until: ' 2026-03-03 ', bonus: '5000' },
    privateValues: { grossSalary: '85000', spouseName: 'Salma' },
    today: '2026-12-23',
    ref: 'PTL/1',
  })
  // `department` is empty although the person has one: it's asked for as well, has no answer, and
  // asks are written last.
  expect(values).toMatchObject({
    firstName: 'Rahim',
    joinDate: '5 January 2025',
    employmentType: 'permanent, full-time',
    himself: 'himself',
    legalName: 'Padma',
    companyEmail: 'padma.example',
    grossSalary: 'BDT 85,000',
    grossSalaryWords: 'Taka Eighty-Five Thousand only',
    spouseName: 'Salma',
    until: '3 March 2026',
    bonus: 'BDT 5,000',
    department: '',
  })
})

// Digits group as lakhs do, the last three and then pairs. 85,000.50 in Bengali digits rounds up
// to 85,001, while zero and text without an amount give an empty string.
test.each([
  ['1234567', 'BDT 12,34,567'],
  ['BDT -5000', '−BDT 5,000'],
  ['৳৮৫,০০০.৫০', 'BDT 85,001'],
  ['1 lakh 20 thousand', 'BDT 1,20,000'],
  ['12 34 567', 'BDT 12,34,567'],
  ['0', ''],
  ['as agreed', ''],
])('an amount of %s reads "%s"', (typed, shown) => expect(moneyText(typed)).toBe(shown))

test('dates and names read as people say them', () => {
  expect(letterDate('2026-03-03')).toBe('3 March 2026')
  expect(letterDate('next week')).toBe('next week')
  expect(firstRealName('Engr. Md Karim')).toBe('Karim')
  expect(firstRealName('Sheikh')).toBe('Sheikh')
})

// Thirty days from 15 January are 16 to the end of that month and 14 in February. Text that merely
// starts with 'today' stays as it stands.
test.each([
  ['today', '2026-01-15'],
  ['today+30', '2026-02-14'],
  ['today or later', 'today or later'],
  [undefined, ''],
])('a detail that begins as %s is "%s"', (def, start) =>
  expect(askDefault({ def }, '2026-01-15')).toBe(start),
)

test('who may not see pay or private details may not put them into a letter', () => {
  const fields = ['grossSalary', 'passport'].map(key => ({ key, label: key, group: 'Private', sample: '' }))
  const doc = (...keys: string[]) => ({
    type: 'doc' as const,
    content: keys.map(key => ({ type: 'field', attrs: { key } })),
  })
  const check = (keys: string[], salary: boolean, passport: boolean, asks: LetterAsk[] = []) =>
    privateFieldCheck(doc(...keys), { fields, canPrivate: { salary, passport } }, asks)
  expect(check(['name', 'grossSalary'], true, false)).toEqual({ keys: ['grossSalary'], blocked: '' })
  // Both rights are missing here, and the reason about pay wins because it's tested first.
  expect(check(['grossSalary', 'passport'], false, false).blocked).toMatch(/payroll access/)
  expect(check(['passport'], true, false).blocked).toMatch(/People admins/)
  expect(check(['name'], false, false)).toEqual({ keys: [], blocked: '' })
  // an amount that its writer types is pay as well
  const asks: LetterAsk[] = [{ key: 'bonus', label: 'Bonus', type: 'money' }]
  expect(check(['bonus'], false, true, asks).blocked).toMatch(/payroll access/)
  // `fields` doesn't list `bonus`, so the same document is private with its money ask and not
  // without it.
  expect([asks, []].map(some => isPrivateWording(doc('bonus'), fields, some))).toEqual([true, false])
})
