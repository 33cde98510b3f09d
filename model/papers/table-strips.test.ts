/*
 * Lays out extreme papers and checks that short words stay whole, that the end of a long text is
 * still there, and that the work comes to an end. The measure given to `layOut` goes by the number
 * of letters alone, so widths don't hang on a font.
 */
import { expect, test } from 'vitest'
import { layOut } from './lay-out'
import { type Block, mm, type Paper } from './paper'

const cell = (text: string) => ({ blocks: [{ kind: 'text', runs: [{ text }] }] as Block[] })

test('in a narrow table the words stay whole, whatever stands beside them', () => {
  // The sentence has 324 letters, the longest of the other words 13: sharing the width by length
  // would leave those too little.
  const words = ['Folio', 'directorships', 'a long sentence of many short words '.repeat(9), 'occupation']
  const paper: Paper = {
    title: 'Register',
    look: { family: 'sans', size: 10, weight: 400, ink: '#000000', lead: 1.5 },
    margins: { left: mm(62), right: mm(62), top: 0, bottom: 0 },
    blocks: [
      {
        kind: 'table',
        lines: 'grid',
        rows: [{ cells: words.map(cell) }],
        widths: words.map(() => undefined),
      },
    ],
  }
  // JSON turns each undefined width into null, which has to count as no width as well.
  const kept = JSON.parse(JSON.stringify(paper))
  const marks = layOut(kept, text => text.length / 2).flatMap(page => page.marks)
  // Trimmed, as a text mark can end in the space before its neighbour.
  const texts = marks.flatMap(mark => (mark.kind === 'text' ? [mark.text.trim()] : []))
  expect(texts).toEqual(expect.arrayContaining(['Folio', 'directorships', 'occupation']))
  // Of 210 mm the right margin takes 62, so the outermost box has to end at 148: the columns
  // neither run over nor fall short.
  const edges = marks.flatMap(mark => (mark.kind === 'box' ? [mark.x + mark.width] : []))
  expect(Math.max(...edges)).toBeCloseTo(mm(148))
})

/** What grows without end takes for ever; a busy machine is only slow. */
const PATIENCE = 30_000

test(
  'a table of endless columns, such as a line of nothing but bars, holds nobody up',
  () => {
    // Each column gets about 595 / 25,000 = 0.024 points, far less than its padding.
    const paper: Paper = {
      title: 'Minutes',
      look: { family: 'sans', size: 10, weight: 400, ink: '#000000', lead: 1.5 },
      margins: { left: 0, right: 0, top: 0, bottom: 0 },
      blocks: [
        { kind: 'table', lines: 'grid', rows: [{ cells: Array.from({ length: 25_000 }, () => cell('a')) }] },
      ],
    }
    expect(layOut(paper, text => text.length / 2)).toHaveLength(1)
  },
  PATIENCE,
)

test(
  'neither do tables in tables, as pasted mails hold them',
  () => {
    const inTable = (blocks: Block[]): Block[] => [
      { kind: 'table', lines: 'grid', rows: [{ cells: [{ blocks }] }] },
    ]
    let { blocks } = cell('innermost')
    // If each level doubled the work for what is in it, 25 levels would lay out the innermost text
    // over 33 million times.
    for (let depth = 0; depth < 25; depth++) blocks = inTable(blocks)
    const paper: Paper = {
      title: 'Mail',
      look: { family: 'sans', size: 10, weight: 400, ink: '#000000', lead: 1.5 },
      margins: { left: 0, right: 0, top: 0, bottom: 0 },
      blocks,
    }
    expect(layOut(paper, text => text.length / 2)).toHaveLength(1)
  },
  PATIENCE,
)

test.each(['1', ' '])(
  'neither does an endless row of "%s"',
  sign => {
    const paper: Paper = {
      title: 'Minutes',
      look: { family: 'sans', size: 10, weight: 400, ink: '#000000', lead: 1.5 },
      margins: { left: 0, right: 0, top: 0, bottom: 0 },
      blocks: [{ kind: 'text', runs: [{ text: `a${sign.repeat(150_000)}b` }] }],
    }
    // The number of pages doesn't matter here, only that the layout ends with some.
    expect(layOut(paper, text => text.length / 2).length).toBeGreaterThan(0)
  },
  PATIENCE,
)

test.each([
  ['of a hundred pages', 0],
  ['as narrow as a word', 60],
])('neither does a cell %s', (_, beside) => {
  // With 60 cells beside it, 61 columns share about 595 points, less than 10 for each.
  const cells = [...Array.from({ length: beside }, () => cell('1')), cell(`${'ab '.repeat(20_000)}z`)]
  const paper: Paper = {
    title: 'Terms',
    look: { family: 'sans', size: 10, weight: 400, ink: '#000000', lead: 1.5 },
    margins: { left: 0, right: 0, top: 0, bottom: 0 },
    blocks: [{ kind: 'table', lines: 'grid', rows: [{ cells }] }],
  }
  const marks = layOut(paper, text => text.length / 2).at(-1)?.marks
  // The "z" is the last letter of the cell, so it must survive every cut and come out on the last
  // page.
  expect(marks?.some(mark => mark.kind === 'text' && mark.text.endsWith('z'))).toBe(true)
})
