import { inflateSync } from 'node:zlib'
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { layOut } from '../../../model/papers/lay-out'
import { facesOf, isHeld } from '../../../model/papers/look'
import type { Mark } from '../../../model/papers/page'
import {
  type Block,
  mm,
  type Paper,
  type Row,
  type TableCell,
  type TextBlock,
} from '../../../model/papers/paper'
import { unprintableOn } from '../../../model/papers/printable'
import { measure, paperFont } from './paper-fonts'
import { paperPdf } from './paper-pdf'
import { pdfjs } from './pdfjs'

const paperOf = (...blocks: Block[]): Paper => ({
  title: 'Terms',
  look: { family: 'sans', size: 10, weight: 400, ink: '#000000', lead: 1.5 },
  margins: { left: mm(25), right: mm(25), top: mm(40), bottom: mm(34) },
  pageNumber: { right: mm(25), bottom: mm(30), look: { size: 7 } },
  blocks,
})

const text = (text: string): Block => ({ kind: 'text', runs: [{ text }] })
const cell = (content: string) => ({ blocks: [text(content)] })
const rows = (count: number, note: (row: number) => string): Block => ({
  kind: 'table',
  lines: 'grid',
  rows: [
    { isHead: true, cells: ['Part', 'Note'].map(name => ({ ...cell(name), isHead: true })) },
    ...Array.from({ length: count }, (_, row) => ({ cells: [cell(`Row-${row}`), cell(note(row))] })),
  ],
})

const open = async (paper: Paper) => {
  const { b64 } = await paperPdf(paper, 'Terms', new Date('2026-12-23T09:00:00Z'))
  return Buffer.from(b64, 'base64')
}

async function readPdf(paper: Paper) {
  const { getDocument } = await pdfjs()
  const pdf = await getDocument({ data: Uint8Array.from(await open(paper)), verbosity: 0 }).promise
  const pages = await Promise.all(Array.from({ length: pdf.numPages }, (_, index) => pdf.getPage(index + 1)))
  const texts = await Promise.all(pages.map(page => page.getTextContent()))
  return texts.map(({ items }) =>
    items.flatMap(item => ('str' in item && item.str.trim() ? [item.str.trim()] : [])),
  )
}

const textsOf = (marks: Mark[]) => marks.flatMap(mark => (mark.kind === 'text' ? [mark.text.trim()] : []))

test('a PDF holds the lines and pages of the screen, as text, with nothing lost between them', async () => {
  const long = 'Paid with the salary of the month in which it was earned. '.repeat(90)
  const paper = paperOf(
    text('Pay'),
    rows(90, row => (row === 40 ? long : 'Monthly')),
    {
      kind: 'group',
      isClosing: true,
      blocks: [text('Sincerely,'), text('Tanvir')],
    },
  )
  const pages = layOut(paper, measure)
  const written = await readPdf(paper)
  expect(written).toEqual(pages.map(({ marks }) => textsOf(marks)))
  expect(written.length).toBeGreaterThan(3)
  for (const [index, page] of written.entries()) {
    expect(page).toContain('Part')
    expect(page.at(-1)).toBe(`Page ${index + 1} of ${written.length}`)
  }
  const all = written.flat()
  expect(all.filter(line => line.startsWith('Row-'))).toEqual(
    Array.from({ length: 90 }, (_, row) => `Row-${row}`),
  )
  expect(all.join(' ').match(/earned/g)).toHaveLength(90)
  const lowest = pages.flatMap(({ marks }) =>
    marks.map(mark => (mark.kind === 'box' ? mark.y + mark.height : 0)),
  )
  expect(Math.max(...lowest)).toBeLessThanOrEqual(mm(297 - 34) + 0.1)
})

test('a merged cell that is higher than a page goes on over the next, beside the rows that it covers', () => {
  const words = Array.from({ length: 1500 }, (_, index) => `w${index}`)
  const row = (name: string, ...merged: TableCell[]) => ({ cells: [cell(name), ...merged] })
  const merged = { ...cell(words.join(' ')), down: 4 }
  const table = (below: Row[]): Block => ({
    kind: 'table',
    lines: 'grid',
    rows: [
      { isHead: true, cells: [cell('Part'), cell('Terms')] },
      row('R0', merged),
      ...below,
      row('End', cell('.')),
    ],
  })
  const long = 'Paid monthly. '.repeat(400)
  for (const below of [
    [row('R1'), row('R2'), row('R3')],
    [row('R1'), row(`R2 ${long}`), row('R3')],
  ]) {
    const pages = layOut(paperOf(text('Before'), table(below)), measure)
    const texts = pages.flatMap(({ marks }) => marks.flatMap(mark => (mark.kind === 'text' ? [mark] : [])))
    const read = texts.map(({ text }) => text).join(' ')
    expect(read.match(/\bw\d+/g)).toEqual(words)
    expect(read.match(/\b(R\d|End)\b/g)).toEqual(['R0', 'R1', 'R2', 'R3', 'End'])
    expect(read.match(/Paid/g)?.length ?? 400).toBe(400)
    const inside = texts.filter(({ text }) => !text.startsWith('Page'))
    expect(Math.max(...inside.map(({ y }) => y))).toBeLessThan(mm(297 - 34))
  }
})

test('Bengali is drawn as it is written, and read as it is spoken', async () => {
  const glyphs = (word: string) =>
    paperFont('noto-sans-bengali-bengali-400-normal')
      .layout(word)
      .glyphs.map(({ id }) => id)
  expect(glyphs('বহন')).toEqual([...glyphs('ব'), ...glyphs('হ'), ...glyphs('ন')])
  expect(glyphs('ক্ষ')).toHaveLength(1)
  const pdf = await open(paperOf(text('HR-এর কোম্পানি')))
  const spoken = Buffer.from('কোম্পানি', 'utf16le').swap16().toString('latin1')
  expect(contentOf(pdf).replaceAll('\\t', '\t')).toContain(spoken)
})

/** What the pages draw, unpacked. */
const contentOf = (pdf: Buffer) =>
  [...pdf.toString('latin1').matchAll(/FlateDecode.*?stream\r?\n(.*?)\r?\nendstream/gs)]
    .map(([, packed = '']) => inflateSync(Buffer.from(packed, 'latin1')).toString('latin1'))
    .join('\n')

test('drawings are printed too, a picture on many pages is kept once, and a broken one costs only itself', async () => {
  const drawing =
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 10"><rect width="40" height="10"/></svg>'
  const photo = await sharp({ create: { width: 300, height: 600, channels: 3, background: 'red' } })
    .jpeg()
    .toBuffer()
  const picture = (type: string, content: string | Buffer): Block => {
    const source = `data:image/${type};base64,${Buffer.from(content).toString('base64')}`
    return { kind: 'picture', source, width: 100, height: 100 }
  }
  const logo = picture('svg+xml', drawing)
  const paper = paperOf(
    logo,
    picture('jpeg', photo),
    picture('png', 'no picture'),
    { kind: 'newPage' },
    logo,
    text('End'),
  )
  const sizes = layOut(paper, measure).flatMap(({ marks }) =>
    marks.flatMap(mark => (mark.kind === 'picture' ? [[mark.width, mark.height]] : [])),
  )
  expect(sizes).toEqual([
    [100, 25],
    [50, 100],
    [100, 100],
    [100, 25],
  ])
  const pdf = (await open(paper)).toString('latin1')
  expect(pdf.match(/DCTDecode/g)).toHaveLength(1)
  expect(new Set(pdf.match(/\/Width \d+/g))).toEqual(new Set(['/Width 417', '/Width 209']))
})

test.each(['sans', 'garamond'] as const)('Bengali words take up the room that was measured: %s', family => {
  const look = { family, weight: 700 } as const
  const paper = paperOf({
    kind: 'text',
    runs: [{ text: 'মোঃ আব্দুল্লাহ আল মামুন চৌধুরী', look }, { text: ' has left' }],
  })
  const marks = layOut(paper, measure).flatMap(page => page.marks)
  const name = marks.find(mark => mark.kind === 'text' && mark.text.startsWith('মোঃ'))
  if (name?.kind !== 'text') throw new Error('The name is missing')
  expect(measure(name.text.trim(), name.face) * name.size).toBeCloseTo(name.width, 3)
})

test('no line ends within a date, an amount or a phone number', () => {
  const facts = ['5 January', 'BDT 85,000', '+880 2 5550 0101']
  const lines = layOut(paperOf(text(`${facts.join(', ')}, `.repeat(40))), measure).flatMap(({ marks }) =>
    textsOf(marks),
  )
  for (const fact of facts) expect(lines.join('\n').split(fact)).toHaveLength(41)
})

test('signs that people paste from other programs are printed as ones that our fonts hold', async () => {
  const pasted =
    'non\u2011refundable, of\u200b\ufb01ce, → see, ≥ 8 hours, CO₂, ✔\ufe0f Identity card, 5 kΩ, Nguyễn'
  const paper = paperOf(text(pasted))
  const [page = []] = await readPdf(paper)
  const printed = 'non-refundable, office, -> see, >= 8 hours, CO2, • Identity card, 5 kΩ, Nguyễn'
  expect(page.join('').replaceAll(' ', '')).toContain(printed.replaceAll(' ', ''))
  expect(unprintableOn(paper)).toEqual([])
  expect(unprintableOn(paperOf(text('Well done 🎉🎉, 李 10⁶')))).toEqual(['🎉', '李', '⁶'])
})

test('the fonts hold every letter that they are said to hold', () => {
  const look = paperOf().look
  const letters = Array.from({ length: 0xd800 }, (_, code) => String.fromCodePoint(code))
  const missing = letters
    .filter(letter => isHeld(letter) && !/[\s\p{C}\p{Default_Ignorable_Code_Point}]/u.test(letter))
    .filter(letter => {
      const face = facesOf(letter, look)[0]?.face ?? ''
      return !paperFont(face).hasGlyphForCodePoint(letter.codePointAt(0) as number)
    })
  expect(missing).toEqual([])
})

test.each([
  ['accents', 'e\u0301\u0323'.padEnd(480_000, '\u0301\u0323')],
  ['signs that join to one', '\u{e0061}'.repeat(150_000)],
])('a text of nothing but %s is printed before anybody waits for it', async (_, signs) => {
  expect((await open(paperOf(text(signs)))).subarray(0, 5).toString()).toBe('%PDF-')
})

test('a text shrinks until it is one line, and tells where it was cut short', () => {
  const linesOf = (words: number, fit: Partial<TextBlock>) => {
    const block = { kind: 'text' as const, runs: [{ text: 'Safety '.repeat(words).trim() }], ...fit }
    const marks = layOut(paperOf(block), measure).flatMap(page => page.marks)
    return marks.flatMap(mark => (mark.kind === 'text' ? [{ text: mark.text, size: mark.size }] : []))
  }
  const [one, ...more] = linesOf(16, { least: 6 })
  expect(more).toEqual([])
  expect(one?.size).toBeGreaterThan(6)
  expect(one?.size).toBeLessThan(10)
  const cut = linesOf(80, { least: 8, most: 2, tellsMore: true })
  expect(cut.map(({ size }) => size)).toEqual([8, 8])
  expect(cut.at(-1)?.text).toMatch(/ Safety…$/)
})
