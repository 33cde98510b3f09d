/*
 * Runs the import and the downloads of people through the same calls that the owner makes, against
 * a staffed company opened for each test. The import tests compare what a check says of each row
 * with who is then invited, and move the clock on where mails or a new day matter. The download
 * tests read the files back and count the notes on disclosed details, so the order of their calls
 * matters: each count builds on the downloads before it.
 */
import { readSheet } from 'read-excel-file/node'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { PersonRow } from '../../../model/connectors/people-csv'
import { BLANK_FIELD } from '../../../model/fields/custom-field'
import { parseCsv } from '../../../model/parse-csv'
import { changeLockedFile, Disclosures } from '../../people'
import { openStaffedCompany, outcome } from '../../testing'

/**
 * Opened anew before each test, so people, mails and notes of one don't reach the next.
 */
let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * A function, as `company` is another one in each test and isn't there yet when this line is read.
 */
const owner = () => company.as('ayesha')
/**
 * `more` is spread last, so a test can replace the function as well as add columns.
 */
const person = (name: string, email: string, more: PersonRow = {}): PersonRow => ({
  ...{ name, email, fn: 'Production' },
  ...more,
})
/**
 * Names of those invited who haven't started, sorted so that the order of the directory doesn't
 * matter.
 */
const joining = async () => (await owner().rpc('people.joining')).map(({ name }) => name).sort()

test('people come in as their spreadsheet has them, and nobody twice', async () => {
  // Rahima's manager stands in the row after hers, so a list needn't name managers first. Her
  // phone lacks the leading zero, as a spreadsheet drops it, and her start date is in Bengali
  // digits.
  const rows = [
    person('রহিমা খাতুন', 'Rahima@Example.com', {
      ...{ fn: ' production ', phone: '1711000000', start: '০১/১১/২০২৬', reportsTo: 'Karim Uddin' },
      ...{ type: 'Full-time', basis: 'monthly salary', title: 'Operator' },
    }),
    person('Karim Uddin', 'karim@example.com', { reportsTo: 'tanvir@meghna.test', start: '5 Nov 2026' }),
  ]
  expect(await owner().rpc('connectors.people.check', rows)).toMatchObject({ ok: 2 })
  // The check alone has invited nobody.
  expect(await joining()).toEqual([])
  expect(await owner().rpc('connectors.people.import', rows)).toMatchObject({ invited: 2 })
  // The mail goes out after the call, so the clock has to move first. It's found under the address
  // in small letters, though the row had capitals.
  await company.pass({ seconds: 1 })
  expect(company.lastMail('rahima@example.com')).toContain('Ayesha Rahman invites you to join')

  const people = await owner().rpc('people.dir')
  const rahima = people.find(({ email }) => email === 'rahima@example.com')
  expect(await owner().rpc('people.get', rahima?.id ?? '')).toMatchObject({
    ...{ name: 'রহিমা খাতুন', phone: '01711000000', startDate: '2026-11-01', reportsTo: 'Karim Uddin' },
    ...{ function: 'Production', employmentType: 'Full-time', payBasis: 'Monthly salary' },
  })
  // The manager was given by email here and by name in the other row; both lead to a person.
  expect(people.find(({ name }) => name === 'Karim Uddin')).toMatchObject({
    ...{ reportsTo: 'Tanvir Ahmed', startDate: '2026-11-05' },
  })

  // The same list again finds both there already, so nobody is added and the joining stay 2.
  expect(await owner().rpc('connectors.people.import', rows)).toMatchObject({ invited: 0 })
  expect(await joining()).toHaveLength(2)
  // The repeat that invited nobody hasn't overwritten the 2. Those who are still joining aren't
  // part of the 6.
  expect((await owner().rpc('connectors.overview')).people).toMatchObject({
    ...{ lastImportN: 2, count: 6, joining: 2 },
  })
})

test('each row says all that is wrong with it, and keeps no other back', async () => {
  // Rows are numbered from 1 in the errors. The first has several faults at once, and the later
  // ones mostly have one each.
  const { ok, rows } = await owner().rpc('connectors.people.check', [
    { name: '', email: 'nobody', fn: 'Juggling', phone: '8.80171E+12', start: '13/13/2026' },
    person('Karim Uddin', 'karim@example.com'),
    person('Another Karim', 'KARIM@example.com'),
    person('Rafi Two', 'rafi@meghna.test'),
    person('Lipi  Akter', 'lipi2@example.com'),
    person('Sumi', 'sumi@example.com', { type: 'Apprenticeship' }),
    person('One', 'one@example.com', { reportsTo: 'Two' }),
    person('Two', 'two@example.com', { reportsTo: 'one@example.com' }),
    person('Three', 'three@example.com', { reportsTo: 'Nobody Known' }),
    person('Four', 'four@example.com', { reportsTo: 'Three' }),
    person('Five', 'five@example.com', { phone: '123' }),
  ])
  // Just row 2 passes. Row 3 has its email in capitals, which counts as the same address.
  expect(ok).toBe(1)
  // One and Two name each other as managers, so Two would end up under themselves and One falls
  // with them. Four falls in the same way with Three, whose manager is unknown.
  expect(rows.map(({ row, error }) => `${row} ${error}`)).toEqual([
    expect.stringMatching(/^1 Add a name\. Write an email.*one of Sales, .*phone number.*2026-11-01/),
    '2 ',
    '3 Row 2 has this email already.',
    '4 Rafi Islam already has this address.',
    expect.stringMatching(/^5 A colleague is called Lipi Akter/),
    expect.stringMatching(/^6 The employment type has to be one of Full-time, /),
    '7 Two, their manager, can’t be invited yet.',
    '8 They would report to themselves.',
    '9 Nobody is called just Nobody Known. Write their manager’s email.',
    '10 Three, their manager, can’t be invited yet.',
    expect.stringMatching(/^11 Write a phone number/),
  ])
})

test('start dates are read as their whole list writes them, and come in as the check showed them', async () => {
  // Gives for each row the date as it was read, or the error where there is none. Names and emails
  // are numbered so that no row fails as a duplicate.
  const startsOf = async (...starts: string[]) => {
    const rows = starts.map((start, place) => person(`Worker ${place}`, `w${place}@example.com`, { start }))
    const checked = await owner().rpc('connectors.people.check', rows)
    return checked.rows.map(({ start, error }) => start || error)
  }
  // 12/25/2026 can only have the month first, so 1/5/2027 beside it is read as 5 January.
  expect(await startsOf('1/5/2027', '12/25/2026', '2026-11-01')).toEqual([
    ...['2027-01-05', '2026-12-25', '2026-11-01'],
  ])
  // With 25/12/2026 beside it, the same text is 1 May.
  expect(await startsOf('1/5/2027', '25/12/2026')).toEqual(['2027-05-01', '2026-12-25'])
  // Now the list speaks for both ways, so the row that could be either is asked about, while the
  // other two can be read in one way alone.
  expect(await startsOf('1/5/2027', '12/25/2026', '25/12/2026')).toEqual([
    expect.stringContaining('Write this one like 2026-11-01'),
    ...['2026-12-25', '2026-12-25'],
  ])
})

test('what a file lost isn’t invited, and what factories call their departments is known', async () => {
  // Question marks are what is left of letters that a file couldn't hold, here once in a name and
  // once in a manager.
  const { rows } = await owner().rpc('connectors.people.check', [
    person('???? ????', 'abdul@example.com'),
    person('Md. Karim', 'karim@example.com', { reportsTo: '???? ?????' }),
    person('Salma Begum', 'salma@example.com', { fn: 'Accounts Dept.', title: 'Senior\nofficer' }),
    person('Rafiq Miah', 'rafiq@example.com', { fn: 'উৎপাদন বিভাগ' }),
    person('Nadia Islam', 'nadia@example.com', { fn: 'HR & Admin', title: 'Head of evil.com' }),
    person('Jamal Uddin', 'jamal@example.com', { fn: 'Juggling' }),
  ])
  // The two empty errors are Salma and Rafiq: “Accounts Dept.” and the Bengali name of a
  // department are understood as functions, and a line break in a title does no harm.
  expect(rows.map(({ error }) => error)).toEqual([
    expect.stringContaining('“CSV UTF-8'),
    expect.stringContaining('“CSV UTF-8'),
    ...['', ''],
    expect.stringContaining('out of the job title'),
    expect.stringContaining('one of Sales, '),
  ])
})

test('whoever comes in from a list is in the department that it names', async () => {
  for (const name of ['Sewing', 'Production']) await owner().rpc('people.depts.save', { name, headId: '' })
  await owner().rpc('connectors.people.import', [
    person('Karim Uddin', 'karim@example.com', { department: 'Sewing Dept.' }),
    person('Salma Begum', 'salma@example.com'),
    person('Rafiq Miah', 'rafiq@example.com', { department: 'Washing' }),
  ])
  const people = await owner().rpc('people.dir')
  const departmentOf = (name: string) => people.find(one => one.name === name)?.department
  // Karim's “Sewing Dept.” finds Sewing. Salma names none and gets the department called like her
  // function, but Rafiq's unknown Washing leaves his empty instead of falling back to Production.
  expect(['Karim Uddin', 'Salma Begum', 'Rafiq Miah'].map(departmentOf)).toEqual(['Sewing', 'Production', ''])
})

test('a list goes only as far as the mails of the day, and the rest comes in tomorrow', async () => {
  await owner().rpc('connectors.people.import', [person('Karim Uddin', 'karim@example.com')])
  await company.pass({ seconds: 1 })
  // Numbered from 0 in the order of the list, so if 60 were invited, the last of them is w59.
  const rows = Array.from({ length: 100 }, (_, place) => person(`Worker ${place}`, `w${place}@example.com`))
  const first = await owner().rpc('connectors.people.import', rows)
  expect(first.invited).toBeLessThan(100)
  expect(first.results.at(-1)?.error).toContain('Import this row again then.')
  await company.pass({ seconds: 1 })
  expect(company.lastMail(`w${first.invited - 1}@example.com`)).not.toBe('')
  // Still the same day: neither those already in nor those left over are invited.
  expect(await owner().rpc('connectors.people.import', rows)).toMatchObject({ invited: 0 })
  await company.pass({ days: 1 })
  const second = await owner().rpc('connectors.people.import', rows)
  // Both rounds make exactly 100, so the second took just the rest.
  expect(first.invited + second.invited).toBe(100)
  // Someone who isn't the owner is turned away before the rows matter.
  expect(await outcome(company.as('farhana').rpc('connectors.people.import', rows))).toBe('forbidden')
})

test('sealed details leave with a reason alone, which is noted for each person they are about', async () => {
  // Rafi has both numbers and Lipi one, which looks like a formula to a spreadsheet.
  company.inside(call => {
    changeLockedFile(call, company.ids.rafi, { nid: call.seal('1234567890'), tin: call.seal('555') })
    changeLockedFile(call, company.ids.lipi, { tin: call.seal('=1+1') })
  })
  const noted = () => company.inside(call => call.records(Disclosures).find())
  const columns = ['Name', 'TIN', 'NID number']
  // The second reason has five characters with its spaces but two letters without them, which is
  // too short.
  for (const reason of ['', ' ab  '])
    expect(await outcome(owner().rpc('connectors.people.export', columns, reason))).toBe('error')
  // A good reason doesn't help with a column that isn't offered.
  expect(await outcome(owner().rpc('connectors.people.export', ['Salary'], 'because'))).toBe('error')
  // Refused downloads leave no note on anybody.
  expect(noted()).toEqual([])

  const { csv, count } = await owner().rpc('connectors.people.export', columns, 'bank')
  const table = parseCsv(csv, 99)
  // One line more than people, for the headings.
  expect(table).toHaveLength(count + 1)
  expect(table).toContainEqual(['Rafi Islam', '555', '1234567890'])
  // no spreadsheet runs it, and the import takes it as it was
  expect(csv).toContain(`"'=1+1"`)
  expect(table).toContainEqual(['Lipi Akter', '=1+1', ''])
  // A note names just the sealed columns in which that person has something, so Lipi's leaves out
  // the NID number, and those without either get no note.
  expect(
    noted()
      .map(({ person, what, reason }) => [person, what, reason])
      .sort(),
  ).toEqual(
    [
      [company.ids.rafi, 'TIN, NID number', 'bank'],
      [company.ids.lipi, 'TIN', 'bank'],
    ].sort(),
  )
  const pdf = await owner().rpc('connectors.people.pdf', ['Name', 'Start date'], '')
  expect(pdf).toMatchObject({ mime: 'application/pdf' })
  // Plain columns went out with an empty reason and added no note.
  expect(noted()).toHaveLength(2)

  // texts, of which a spreadsheet changes no digit
  const { b64 } = await owner().rpc('connectors.people.xlsx', columns, 'bank')
  expect(await readSheet(Buffer.from(b64, 'base64'))).toContainEqual(['Rafi Islam', '555', '1234567890'])
  // Two notes from the CSV and two more from the Excel file: each download is noted anew.
  expect(noted()).toHaveLength(4)
})

test('a download holds grades and the company’s own fields, also one that is called like a column of ours', async () => {
  await owner().rpc('grades.preset.adopt', 'company')
  await owner().rpc('grades.person.set', company.ids.rafi, {
    ...{ level: 'S2', reason: 'hire', effective: '2024-01-01', gross: 42_000, note: '' },
  })
  // A field with several choices, one named like a built-in column, and one that is archived.
  const { defs } = await owner().rpc('fields.save', 'person', [
    { ...BLANK_FIELD, label: 'Line', type: 'multi', options: ['A', 'B'] },
    { ...BLANK_FIELD, label: 'Team' },
    { ...BLANK_FIELD, label: 'Old', archived: true },
  ])
  const [line, team] = defs.map(({ id }) => id) as [string, string]
  await owner().rpc('fields.set', 'person', company.ids.rafi, { [line]: ['A', 'B'], [team]: 'Football' })
  const { plain } = (await owner().rpc('connectors.overview')).people
  // The built-in Team keeps its name and the company's own gets an addition, so a heading leads to
  // one column. The archived field isn't at the end of the list.
  expect(plain.slice(-2)).toEqual(['Line', 'Team (own field)'])
  const { csv } = await owner().rpc(
    'connectors.people.export',
    ['Name', 'Grade', 'Team', ...plain.slice(-2)],
    '',
  )
  // The built-in Team is empty for Rafi while his own-field Team says Football, so the two aren't
  // mixed up. Several choices share one cell.
  expect(parseCsv(csv, 99)).toContainEqual(['Rafi Islam', 'S2', '', 'A, B', 'Football'])
  expect(parseCsv(csv, 99)).toContainEqual(['Lipi Akter', '', '', '', ''])
  expect(await outcome(owner().rpc('connectors.people.export', ['Old'], ''))).toBe('error')
})
