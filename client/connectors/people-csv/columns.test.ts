/*
 * Tests the way from a file's content to people: readPeopleFile splits it into a header and rows,
 * matchColumns finds the columns, and personRow turns a row into a person. The files are built in
 * memory, with the separators, encodings and stray lines that spreadsheets produce.
 */
import { File } from 'node:buffer'
import { expect, test } from 'vitest'
import { employmentTypeOf, matchColumns, personRow } from './columns'
import { PEOPLE_CSV_TEMPLATE, readPeopleFile } from './people-file'

const fileOf = (content: string | Buffer, name = 'people.csv') =>
  readPeopleFile(new File([content], name) as never)

test('our own template is taken as it is', async () => {
  const { header, rows } = await fileOf(`\uFEFF${PEOPLE_CSV_TEMPLATE}`)
  const map = matchColumns(header)
  // The template has no column for the pay basis, hence the -1.
  expect(map).toEqual({
    ...{ name: 0, email: 1, fn: 2, title: 3, phone: 4, start: 5, reportsTo: 6, type: 7, basis: -1 },
  })
  expect(personRow(rows[0] ?? [], map, {})).toMatchObject({ fn: 'Sales', type: 'Full-time', reportsTo: '' })
})

// The places follow the order of PEOPLE_CSV_COLUMNS, from name to basis. In the second header
// "Manager Name" also holds the word "name", but that column is already settled by the exact
// "Name".
test.each([
  [
    'Employee Name;E-mail;Department;Designation;Mobile;Joining Date;Manager;Type',
    [0, 1, 2, 3, 4, 5, 6, 7, -1],
  ],
  ['Name;Manager Name', [0, -1, -1, -1, -1, -1, 1, -1, -1]],
])('%s', (header, places) => expect(Object.values(matchColumns(header.split(';')))).toEqual(places))

// "Manager" in the title line is one known word, while the real header has three and wins.
test('a title above the columns and a total below them are nobody', async () => {
  const list = [
    ...['Rahman Garments Ltd.,,,', 'Employee List as on 25 Dec 2026,,Manager,', ',,,'],
    ...['ক্রমিক,নাম,ইমেইল,বিভাগ', '1,"রহিমা\nখাতুন",rahima@example.com,Stitching', 'Total: 1,,,'],
  ]
  const { header, rows } = await fileOf(list.join('\r\n'))
  const map = matchColumns(header)
  expect(rows.map(cells => personRow(cells, map, { stitching: 'Production' }))).toEqual([
    { name: 'রহিমা খাতুন', email: 'rahima@example.com', fn: 'Production', department: 'Stitching' },
  ])
  // nobody knows these words
  expect((await fileOf('Liste\n\nNom,Courriel,Poste\nKarim,k@example.com,Manager')).header[0]).toBe('Nom')
})

// The name holds a semicolon inside quotes, which must neither split the cell nor pass for the
// separator of the tabbed file.
test.each([
  ['semicolons, as Excel writes them here', 'নাম;Name\r\n;\r\n"করিম; উদ্দিন";Karim\r\n'],
  [
    'UTF-16 with tabs, which Excel calls Unicode text',
    Buffer.from('\uFEFFনাম\tName\r\n"করিম; উদ্দিন"\tKarim', 'utf16le'),
  ],
])('%s', async (_what, content) => {
  expect(await fileOf(content, 'people.txt')).toMatchObject({
    ...{ header: ['নাম', 'Name'], rows: [['করিম; উদ্দিন', 'Karim']] },
  })
})

test.each([
  ['Name,Email\n , \n', 'people.csv', /no rows under the header/],
  ['PK', 'people.xlsx', /Pick a \.csv file/],
  ['a'.repeat(2_000_001), 'people.csv', /over 2 MB/],
])('a file that says why it can’t be taken: %#', (content, name, why) =>
  expect(fileOf(content, name)).rejects.toThrow(why),
)

// Other names have to match as a whole: "Apprenticeship" only contains "apprentice", so it stays
// unknown.
test.each([
  ['probationer', 'Full-time'],
  ['FULL_TIME', 'Full-time'],
  [' Badli', 'Substitute (badli)'],
  ['Apprenticeship', undefined],
])('%s is %s', (cell, type) => expect(employmentTypeOf(cell)).toBe(type))
