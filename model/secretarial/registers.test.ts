/*
 * Checks the registers of a test company in their three forms: the table of raw cells, the paper
 * text with its heading, and the printed page. The book behind them holds a transfer, a voided
 * allotment and an address full of table and emphasis signs, so the tests show what a register
 * keeps and how typed text survives each form.
 */
import { expect, test } from 'vitest'
import { registerPaper } from './register-paper'
import { type RegisterKey, registerTable, registerText } from './registers'
import { testView } from './testing'

/**
 * Cells are joined unescaped, so a bar that somebody typed looks like a column: "#4 | *Court*
 * Road" is one cell.
 */
const rowsOf = (key: RegisterKey) => registerTable(testView(), key).rows.map(cells => cells.join(' | '))

test('the register of members keeps the page of whoever left', () => {
  // Karim transferred all his shares and nabil's allotment was voided, yet both keep their folios,
  // with a holding of 0. The voided 500 shares aren't counted as issued: 60,000 + 40,000 =
  // 1,00,000, at Tk 10 each Tk 10,00,000.
  expect(registerText(testView(), 'members', '2026-12-24').split('\n')).toEqual([
    ':: **REGISTER OF MEMBERS**',
    '',
    ':: Shapla Software Limited, registration no. C-1712/2021 · Companies Act 1994 s.34 · as at 24 December 2026',
    '',
    '| Folio | Member | Address and occupation | Shares held | Distinctive numbers | Paid up | Member since | Ceased |',
    '|---|---|---|---|---|---|---|---|',
    '| 1 | ayesha | 12 Road 5 Dhaka | 60,000 | 1 to 60,000 | Tk 6,00,000 | 3 February 2021 |   |',
    '| 2 | karim | Engineer | 0 |   |   | 3 February 2021 | 9 May 2023 |',
    '| 3 | salma | \\#4 \\| \\*Court\\* Road | 40,000 | 60,001 to 1,00,000 | Tk 4,00,000 | 9 May 2023 |   |',
    '| 4 | nabil |   | 0 |   |   |   |   |',
    '',
    'Authorised capital Tk 1,00,00,000; issued 1,00,000 shares of Tk 10 each (Tk 10,00,000).',
  ])
})

test('the register of directors has a line for each office', () => {
  // Karim's two offices overlap, so each has its own dates: he ceased as Director in 2024 but is
  // still Chairman.
  expect(rowsOf('directors')).toEqual([
    'karim (Father/Husband: Jalal Uddin) |  | Bangladeshi, Engineer | Director | 3 February 2021 | 30 June 2024 | ',
    'karim (Father/Husband: Jalal Uddin) |  | Bangladeshi, Engineer | Chairman | 1 January 2022 |  | ',
    'salma (W/o Rafiq Hasan) | #4 | *Court* Road |  | Director | 9 May 2023 |  | ',
    'ayesha (D/o Abdur Rahman) | 12 Road 5\nDhaka |  | Managing Director | 3 February 2021 |  | ',
  ])
})

test('the ledger and the register of certificates keep what was voided, marked', () => {
  // Leaves out the first two entries. The one transfer makes two lines, in and out, with the same
  // distinctive numbers.
  expect(rowsOf('ledger').slice(2)).toEqual([
    '9 May 2023 | Transfer in | salma | 40,000 | 60,001 to 1,00,000 | 3 | karim | Tk 9,00,000',
    '9 May 2023 | Transfer out | karim | 40,000 | 60,001 to 1,00,000 |  | salma | Tk 9,00,000',
    '7 January 2024 | Allotment (void) | nabil | 500 | 1,00,001 to 1,00,500 | 4 |  | ',
  ])
  // Certificates 2 and 3 cover the same shares, so only the later one is valid.
  expect(rowsOf('certificates')).toEqual([
    '1 | ayesha | 60,000 | 1 to 60,000 | 3 February 2021 | Valid',
    '2 | karim | 40,000 | 60,001 to 1,00,000 | 3 February 2021 | Cancelled',
    '3 | salma | 40,000 | 60,001 to 1,00,000 | 9 May 2023 | Valid',
    '4 | nabil | 500 | 1,00,001 to 1,00,500 | 7 January 2024 | Cancelled',
  ])
})

test('on its page a register keeps its columns, whatever people typed', () => {
  const { blocks } = registerPaper(testView(), 'members')
  const rows = blocks.flatMap(block => (block.kind === 'table' ? block.rows : []))
  // The heading and four members make five rows; a typed bar taken for a column would give salma's
  // row a ninth cell.
  expect(rows.map(({ cells }) => cells.length)).toEqual([8, 8, 8, 8, 8])
  // The escapes are gone again on the page, and the empty `look` shows that the asterisks were not
  // read as emphasis.
  expect(rows[3]?.cells[2]?.blocks).toEqual([
    { kind: 'text', runs: [{ text: '#4 | *Court* Road', look: {} }] },
  ])
  expect(JSON.stringify(registerPaper(testView(), 'charges'))).toContain('No entries.')
})
