/*
 * Asks for reports through `export.pdf` in a test company and reads the PDFs back with pdfjs, so
 * the checks concern what stands on the pages: texts, their order, their right edges and the page
 * width. Two tests go another way: one asks a font which glyphs it gives, and one counts the turns
 * of the event loop while a table is drawn. Every test gets a company of its own, closed
 * afterwards.
 */
import { setImmediate } from 'node:timers/promises'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { PdfReport } from '../../../model/kernel/methods'
import { openTestCompany, type TestCompany } from '../../testing'
import { fontOf } from './fonts'
import { pdfjs } from './pdfjs'

let company: TestCompany
beforeEach(() => {
  company = openTestCompany({
    more: [{ name: 'time', methods: {}, reports: { 'time.leave': 'Time off' } }],
  })
})
afterEach(() => company.close())

/** What stands on each page, and how wide the page is. */
async function pagesOf(report: PdfReport) {
  const { name, mime, b64 } = await company.as('ayesha').rpc('export.pdf', report)
  expect(mime).toBe('application/pdf')
  const { getDocument } = await pdfjs()
  const pdf = await getDocument({ data: Uint8Array.from(Buffer.from(b64, 'base64')), verbosity: 0 }).promise
  const pages = await Promise.all(Array.from({ length: pdf.numPages }, (_, index) => pdf.getPage(index + 1)))
  // A page's `view` is its box as left, bottom, right and top, so the third number is the width
  // where the box begins at 0. Items without `str` carry no text and are dropped.
  return Promise.all(
    pages.map(async page => ({
      name,
      width: Math.round(page.view[2] as number),
      texts: (await page.getTextContent()).items.flatMap(item => ('str' in item ? [item] : [])),
    })),
  )
}

const lines = ({ texts }: { texts: { str: string }[] }) =>
  texts.map(text => text.str).filter(text => text.trim())

test('a report has its title, period, headings and figures as people here read them', async () => {
  const before = company.inside(call => call.company.areaVersions())
  const [page, ...more] = await pagesOf({
    kind: 'time.leave',
    period: '1 Dec 2026 to 31 Dec 2026',
    subtitle: 'Team: Sales',
    tables: [
      {
        key: 'byTeam2',
        columns: ['Name', 'Pay', 'Change'],
        rows: [
          ['Rahim', 1234567.5, -20],
          ['Mim', null, 3],
        ],
      },
      { key: '', columns: ['Empty'], rows: [] },
    ],
  })
  expect(more).toEqual([])
  expect(page).toMatchObject({ name: 'Time off 1 Dec 2026 to 31 Dec 2026.pdf', width: 595 })
  // The key "byTeam2" becomes a heading, figures are grouped the Indian way, and Mim's null leaves
  // no text at all, so "3" follows the name directly.
  expect(page && lines(page)).toEqual(
    ['Time off', 'Meghna Trading', '1 Dec 2026 to 31 Dec 2026', 'Team: Sales', 'By team 2'].concat([
      ...['Name', 'Pay', 'Change'],
      'Rahim',
      '12,34,567.5',
      '−20',
      'Mim',
      '3',
      'Empty',
    ]),
  )
  // The fifth number of a text's transform is its left edge; with the width added it gives the
  // right one.
  const right = (str: string) => {
    const text = page?.texts.find(text => text.str === str)
    return text && Math.round(text.transform[4] + text.width)
  }
  expect([right('−20'), right('3')]).toEqual([right('Change'), right('Change')])
  // Making a report is a read: no area may get a new version from it.
  expect(company.inside(call => call.company.areaVersions())).toEqual(before)
})

test('a long, wide table lies across, repeats its header, and loses nothing', async () => {
  const note = 'Came late as the bridge was closed, and told the manager so. '.repeat(80)
  const names = Array.from({ length: 150 }, (_, index) => `Person-${index}`)
  const pages = await pagesOf({
    kind: 'time.days',
    tables: [
      {
        key: '',
        columns: ['Name', 'Note', 'Long word', 'Team', 'Manager'],
        rows: names.map((name, index) => [
          name,
          index === 70 ? note : 'On time',
          'x'.repeat(90),
          'Sales',
          'Ayesha',
        ]),
      },
    ],
  })
  expect(pages.length).toBeGreaterThan(4)
  for (const [index, page] of pages.entries()) {
    // The columns count 10, 40, 40, 5 and 7 letters, with 3 more for each: 117, above the 105 that
    // an upright page takes.
    expect(page.width).toBe(842)
    expect(lines(page)).toContain('Manager')
    expect(lines(page)).toContain(`${index + 1} of ${pages.length}`)
    for (const { transform, width } of page.texts) expect(transform[4] + width).toBeLessThan(842 - 39)
  }
  const all = pages.flatMap(lines)
  // Each name once and in order: rows are neither lost nor repeated where a page turns.
  expect(all.filter(text => text.startsWith('Person-'))).toEqual(names)
  // The note has the word once in each of its 80 sentences, so a line lost from this tall row
  // would show in the count.
  expect(all.join(' ').match(/bridge/g)).toHaveLength(80)
})

test('titles of any length leave room for the rows under them', async () => {
  const columns = Array.from({ length: 30 }, (_, at) => `${at} ${'long title '.repeat(40)}`)
  const rows = Array.from({ length: 40 }, (_, at) => [`Row-${at}`])
  const pages = await pagesOf({ kind: 'time.days', tables: [{ key: '', columns, rows }] })
  // Titles are cut to twelve lines. In full, the header repeated on each page would push the rows
  // out.
  expect(pages.length).toBeLessThan(10)
  // Thirty columns with gaps of 12 leave less than 17 points for each, so "Row-12" is broken into
  // pieces. Only joining without a space makes it whole again.
  const all = pages.flatMap(lines).join('')
  for (const [row] of rows) expect(all).toContain(row)
})

test('Bengali letters join, also behind English ones', () => {
  const glyphs = (text: string) =>
    fontOf('regular')
      .layout(text)
      .glyphs.map(glyph => glyph.id)
  // Three typed characters melt into a single glyph.
  expect(glyphs('ক্ষ')).toHaveLength(1)
  // This vowel sign is typed after its consonant and stands before it.
  expect(glyphs('কে').at(-1)).toBe(glyphs('ক')[0])
  expect(glyphs('HR-কে')).toEqual([...glyphs('HR-'), ...glyphs('কে')])
  // Glyph 0 is what a font gives for a character that it lacks.
  expect(glyphs('৳')).not.toContain(0)
})

test('a table whose rows fill pages leaves others their turn, and ends before it fills the memory', async () => {
  const columns = Array.from({ length: 30 }, (_, place) => `${place} ${'long title '.repeat(40)}`)
  const draw = (rows: number) => {
    const tables = [{ key: '', columns, rows: Array(rows).fill(['many words '.repeat(25)]) }]
    return company.as('ayesha').rpc('export.pdf', { kind: 'time.leave', tables })
  }
  let [turns, isDone] = [0, false]
  const drawn = draw(45).finally(() => {
    isDone = true
  })
  // Each round waits for one turn of the event loop, so the count shows how often the drawing let
  // go of the process.
  while (!isDone) {
    await setImmediate()
    turns++
  }
  await drawn
  // Without a pause between rows there is one turn; how many there are with them depends on the machine.
  expect(turns).toBeGreaterThan(4)
  await expect(draw(3000)).rejects.toThrow('too long for a PDF')
})
