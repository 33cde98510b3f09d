/*
 * Checks how pasted text becomes rows, and how these rows are merged into a list of people. The
 * texts are built by column number, then go through the parser even in the merging tests, so both
 * steps are tried together.
 */
import { expect, test } from 'vitest'
import { type PastedRow, parsePastedRows, withPasted } from './parse-pasted-rows'

/**
 * Digits alone, the form in which the parser returns a TIN, even when it was pasted with hyphens.
 */
const TIN = '445566778899'
/**
 * Makes the full 16 cells, empty where none is given: 0 is the name, 1 the TIN, 2 to 12 the pay
 * heads, 13 the total, 14 the tax and 15 the comment.
 */
const row = (cells: Record<number, string>, sign = '\t') =>
  Array.from({ length: 16 }, (_, place) => cells[place] ?? '').join(sign)

test('rows of a spreadsheet are read column by column, and what is no row is left out', () => {
  const text = [
    row({ 0: 'Name', 1: 'TIN' }),
    row({ 0: 'This is a sample set of data' }),
    row({
      0: 'Rahim Uddin',
      1: '4455-6677-8899',
      2: '৳ 30,000',
      12: '500',
      13: '30,500',
      14: '1,250',
      15: 'Late',
    }),
    row({ 1: '1', 2: '100' }),
    '',
    `${row({ 0: 'One cell too many' })}\t9`,
  ].join('\r\n')
  const { rows, nameless, tooLong } = parsePastedRows(text)
  expect(rows).toMatchObject([
    {
      name: 'Rahim Uddin',
      tin: TIN,
      amounts: { basic: '30000', np: '500', hra: '0' },
      tax: '1250',
      comment: 'Late',
    },
  ])
  // Places count every line from 1, also those skipped without a word: heading 1, sample 2, Rahim
  // 3, no name 4, blank 5, and 17 cells on 6.
  expect([nameless, tooLong]).toEqual([[4], [6]])
})

test('an amount in quotes keeps its commas; without quotes its row is too long to be trusted', () => {
  const quoted = row({ 0: '"Uddin, Rahim"', 2: '"1,20,000"' }, ',')
  expect(parsePastedRows(quoted).rows).toMatchObject([
    { name: 'Uddin, Rahim', amounts: { basic: '120000', bonus: '0' } },
  ])
  // Without quotes the name splits into one cell more and the amount into two more: 19 cells, over
  // the limit of 16.
  expect(parsePastedRows(quoted.replaceAll('"', ''))).toMatchObject({ rows: [], tooLong: [1] })
})

test('a pasted row finds its person by the whole TIN, or by the name where only four digits are known', () => {
  const list = [
    { name: 'Rahim Uddin', tin: TIN },
    { name: 'Karim Mia', tin: '•••• 1234' },
  ]
  const paste = (name: string, tin: string) =>
    withPasted(list, parsePastedRows(row({ 0: name, 1: tin })).rows, {
      // The exclamation mark shows that the row was renewed and not added, and that the pasted
      // name reached it.
      renew: (known, { name: pasted }) => ({ ...known, name: `${pasted}!` }),
      add: ({ name: pasted }) => ({ name: pasted, tin }),
    })
  expect(paste('R. Uddin', TIN)).toMatchObject({ updated: 1, added: 0, list: [{ name: 'R. Uddin!' }, {}] })
  expect(paste('Karim Mia', '111122221234')).toMatchObject({ updated: 1, list: [{}, { name: 'Karim Mia!' }] })
  // The last four digits fit Karim's hidden TIN, but the name doesn't, so this is a new person.
  expect(paste('Somebody Else', '111122221234')).toMatchObject({ updated: 0, added: 1 })
})

test('who has no TIN is found by name, so that nobody is paid twice; namesakes only where it makes no difference', () => {
  const list = ['Rahima Begum', 'Asma Bibi', 'Asma Bibi', 'Nur Miah'].map(name => ({
    ...{ name, tin: '', basic: '' },
    status: name === 'Nur Miah' ? 'Left' : 'Active',
  }))
  const paste = (...people: [name: string, basic: string, tin?: string][]) => {
    const text = people.map(([name, basic, tin = '']) => row({ 0: name, 1: tin, 2: basic })).join('\n')
    const renew = (known: (typeof list)[0], { tin, amounts }: PastedRow) => ({
      ...known,
      tin,
      basic: String(amounts.basic),
    })
    const add = ({ name, tin, amounts }: PastedRow) => ({
      name,
      tin,
      basic: String(amounts.basic),
      status: 'Active',
    })
    const { list: after, ...did } = withPasted(list, parsePastedRows(text).rows, { renew, add })
    return [after.map(({ basic }) => basic), did]
  }
  // Case and double spaces don't matter to the name, and a pasted TIN is no obstacle where the
  // list has none. Nur Miah has left, so the old row stays blank and a new one comes at the end.
  expect(paste(['rahima  begum', '8000', TIN], ['Nur Miah', '9000'])).toEqual([
    ['8000', '', '', '', '9000'],
    { added: 1, updated: 1, unclear: [] },
  ])
  // Two rows for two namesakes with equal pay: whichever is whose, the result is the same, so each
  // gets one.
  expect(paste(['Asma Bibi', '8000'], ['Asma Bibi', '8000'])).toMatchObject([
    ['', '8000', '8000', ''],
    { added: 0 },
  ])
  // One row for two people, or two rows that differ, can't be assigned. Nothing changes, and the
  // name is reported once.
  for (const several of [
    [['Asma Bibi', '1']],
    [
      ['Asma Bibi', '1'],
      ['Asma Bibi', '2'],
    ],
  ] as [string, string][][])
    expect(paste(...several)).toEqual([['', '', '', ''], { added: 0, updated: 0, unclear: ['Asma Bibi'] }])
})
