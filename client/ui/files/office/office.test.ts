/*
 * Checks the functions behind the document viewers without drawing a component: choosing a kind,
 * reading tables, writing cells, mending fonts and indenting JSON. The last test packs tiny
 * archives that unfold to far too much, and expects both readers to reject them.
 */
import { Blob } from 'node:buffer'
import { strToU8, zipSync } from 'fflate'
import { expect, test } from 'vitest'
import { cellText } from '../../../../model/kernel/cell-text'
import { parseCsv } from '../../../../model/parse-csv'
import { indented } from './indented'
import { officeKindOf } from './office-kind'
import { renderWord } from './render-word'
import { columnLetters, readSheets } from './sheets'
import { fixStyles } from './word-fonts'

// An extension decides even when it is unknown, so export.bin stays unread although its type is
// CSV. The type counts for notes, which has none.
test.each([
  ['Contract.DOCX', '', 'docx'],
  ['notes', 'text/markdown', 'text'],
  ['export.bin', 'text/csv', undefined],
  ['old.doc', 'application/msword', undefined],
])('%s of type %j is read as %s', (name, mime, kind) => expect(officeKindOf(name, mime)).toBe(kind))

// In the first table semicolons split, so 1,2 stays one cell; in the second, with one of each in
// its first line, the comma does. A blank line is a row with one empty cell, while a final line
// break adds no row.
test.each([
  ['a,b;c;d\n1,2', [['a,b', 'c', 'd'], ['1,2']]],
  ['a,b;c\r\n\r\n1,2\r\n', [['a', 'b;c'], [''], ['1', '2']]],
  ['"line\none ""x""",it"s', [['line\none "x"', 'it"s']]],
  ['', []],
])('a table in text %j', (text, rows) => expect(parseCsv(text, 9)).toEqual(rows))

test('a table of endless lines is read as far as it is wanted', () =>
  expect(parseCsv('a\n'.repeat(20_000_000), 3)).toEqual([['a'], ['a'], ['a']]))

test('cells read as a spreadsheet writes them', () => {
  // The day 1899-12-30 stands for a time alone, midnight for a date alone, and 14:04:59.999 is
  // rounded up to the next minute.
  const cells = [
    0.1 + 0.2,
    true,
    null,
    ...['1899-12-30T09:30', '2026-03-01T00:00', '2026-03-01T14:04:59.999'].map(utc),
  ]
  expect(cells.map(cellText)).toEqual(['0.3', 'TRUE', '', '09:30', '2026-03-01', '2026-03-01 14:05'])
  // Two letters start at 26 and three at 26 + 26 × 26 = 702.
  expect([0, 25, 26, 701, 702].map(columnLetters)).toEqual(['A', 'Z', 'AA', 'ZZ', 'AAA'])
})

/**
 * The Z fixes the moment to UTC, so the results don't depend on the time zone of the machine.
 */
const utc = (moment: string) => new Date(`${moment}Z`)

test('fonts that a device lacks have one to fall back to, and bullets are drawn without them', () => {
  expect(
    fixStyles('p{font-family: Cambria;} .x{--docx-minor-font: Consolas} li::before{content:"\uf0b7"}'),
  ).toBe('p{font-family: Cambria, serif;} .x{--docx-minor-font: Consolas, monospace} li::before{content:"•"}')
  expect(fixStyles('p{font-family: var(--a)}')).toBe('p{font-family: var(--a)}')
})

test('JSON is indented, unless the spaces would fill the memory', () => {
  expect(indented('{"a":[1]}')).toBe('{\n  "a": [\n    1\n  ]\n}')
  expect(indented('{"a":')).toBe('{"a":')
  // About 302,000 characters nested 1,000 deep: their product of some 302 million is over the
  // bound of 200 million, so the text comes back as it was.
  const deep = `${'['.repeat(1000)}${'1,'.repeat(150_000)}1${']'.repeat(1000)}`
  expect(indented(deep) === deep).toBe(true)
})

test('a small file that unfolds to more than a page can show is left alone', async () => {
  const packed = (name: string, text: string) =>
    new Blob([zipSync({ [name]: strToU8(text) })]) as globalThis.Blob
  // A single cell in the last row and last column that a sheet can have; filling the gaps before
  // it would take about 17 billion cells.
  const far = packed('xl/worksheets/sheet1.xml', '<row r="1048576"><c r="XFD1048576"><v>1</v></c></row>')
  await expect(readSheets('a.xlsx', far, false)).rejects.toThrow('too large')
  // One mark more than the million that renderWord lets through.
  const endless = packed('word/document.xml', '<w:p/>'.repeat(1_000_001))
  await expect(renderWord(endless)).rejects.toThrow('too long')
})
