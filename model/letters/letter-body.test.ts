/*
 * Runs small hand-built documents through the letter writer and reads the resulting blocks back as
 * plain lines. The helpers first build nodes, then write them with one shared filling, and `read`
 * flattens the blocks so that expectations stay short. The cases cover lines dropped for want of
 * an optional detail, labels shown for missing ones, capitals and full stops around fields,
 * tables, looks and spans, and the subject line.
 */
import { expect, test } from 'vitest'
import type { Block } from '../papers/paper'
import type { RichNode } from '../rich/rich-doc'
import { softFields } from './field-values'
import { fillSubject, letterBody } from './letter-body'

const text = (text: string): RichNode => ({ type: 'text', text })
const field = (key: string): RichNode => ({ type: 'field', attrs: { key } })
const node = (type: string, ...content: RichNode[]): RichNode => ({ type, content })
const line = (...content: RichNode[]) => node('paragraph', ...content)
/**
 * Each content gets a paragraph of its own inside the cell, so a field there sits two levels below
 * its row.
 */
const cells = (type: string, ...contents: RichNode[]) => contents.map(each => node(type, line(each)))

/**
 * `spouseName`, `houseRent` and `until` are soft and have no value, so they drop their line.
 * `passport` has a label but is not soft, so it shows as missing.
 */
const filling = {
  values: { he: 'she', name: 'Mim & <b>Co</b>', grossSalary: 'BDT 85,000' },
  soft: softFields([{ key: 'until', label: 'Until', type: 'date', optional: true }]),
  labels: new Map([['passport', 'Passport number']]),
}
const write = (...content: RichNode[]) => letterBody({ type: 'doc', content }, filling)

/** What stands in blocks, a line each. */
const read = (blocks: Block[]): string[] =>
  blocks.flatMap(block => {
    if (block.kind === 'text') return block.runs.map(run => run.text).join('')
    if (block.kind === 'group') return read(block.blocks)
    // A checklist's marker is an object and reads as '[]'. The array from `read` turns into text
    // here, which joins several lines with commas.
    if (block.kind === 'list')
      return block.items.map(
        ({ marker, blocks }) => `${typeof marker === 'string' ? marker : '[]'} ${read(blocks)}`,
      )
    if (block.kind === 'table')
      return block.rows.map(row => row.cells.map(cell => read(cell.blocks).join()).join(' | '))
    // Blocks without text, such as rules and page breaks, read as their kind.
    return block.kind
  })

test('a line that only an optional detail needs is left out, with what else it misses', () => {
  const { blocks, missing } = write(
    line(text('Wife: '), field('spouseName'), field('passport')),
    node(
      'orderedList',
      node('listItem', line(text('until '), field('until'))),
      node('listItem', line(text('paid '), field('grossSalary'))),
    ),
    node('bulletList', node('listItem', line(field('until')))),
  )
  // The dropped item takes no number, so the paid one is 1. The bullet list loses its single item
  // and disappears with it.
  expect(read(blocks)).toEqual(['1. paid BDT 85,000'])
  // `passport` was noted as missing in the first line, then withdrawn when `spouseName` dropped
  // that line.
  expect(missing).toEqual([])
})

test('any other detail that is missing shows, and is told once', () => {
  const { blocks, missing } = write(
    line(field('passport'), text(' and '), field('passport')),
    line(field('toString')),
  )
  // Each object inherits a `toString`. The expected label shows that inherited members don't pass
  // for values.
  expect(read(blocks)).toEqual(['[Passport number] and [Passport number]', '[toString]'])
  expect(missing).toEqual(['Passport number', 'toString'])
})

test('a name with its own full stop ends the sentence', () => {
  const { blocks } = letterBody(
    { type: 'doc', content: [line(text('Welcome to '), field('company'), text('. Sign below.'))] },
    { values: { company: 'Meghna Ltd.' } },
  )
  // The stop in 'Ltd.' stays and the one that opens the next text goes, so the two don't stand
  // side by side.
  expect(read(blocks)).toEqual(['Welcome to Meghna Ltd. Sign below.'])
})

test('a row goes with its optional detail, and a table without rows goes too', () => {
  const head = node('tableRow', ...cells('tableHeader', text('Part'), text('Amount')))
  const rent = node('tableRow', ...cells('tableCell', text('House rent'), field('houseRent')))
  const gross = node('tableRow', ...cells('tableCell', text('Gross'), field('grossSalary')))
  expect(read(write(node('table', head, rent, gross)).blocks)).toEqual([
    'Part | Amount',
    'Gross | BDT 85,000',
  ])
  // Once the rent row is dropped just the heading row is left, which is no table.
  expect(write(node('table', head, rent)).blocks).toEqual([])
  expect(write(node('table', head)).blocks).toEqual([])
})

// A field gets a capital at the start of a line or after a sentence. The stop in 'no.' marks an
// abbreviation and leaves 'she' small. Markup in a value stays ordinary text.
test.each([
  [[field('he'), text(' works here. '), field('he'), text(' is paid.')], 'She works here. She is paid.'],
  [[text('passport no. '), field('he')], 'passport no. she'],
  [[text('Today '), field('he')], 'Today she'],
  [[field('name')], 'Mim & <b>Co</b>'],
])('a detail begins as its sentence does', (content, written) =>
  expect(read(write(line(...content)).blocks)).toEqual([written]),
)

test('only what a letter knows gets into its look', () => {
  const [centred, odd, deep, plain] = write(
    { ...line(text('a')), attrs: { textAlign: 'center' } },
    { ...line(text('b')), attrs: { textAlign: 'left;background:url(x)' } },
    { ...node('heading', text('c')), attrs: { level: 5 } },
    node('heading', text('d')),
    node('script', text('e')),
  ).blocks
  expect(centred).toMatchObject({ look: { align: 'center' } })
  // An alignment that isn't on the list falls back to left, so the rest of the string never
  // reaches the look.
  expect(odd).toMatchObject({ look: { align: 'left' } })
  // Level 5 is held to 3, which has size 10.5. A heading without a level counts as level 2, size
  // 11.5.
  expect(deep).toMatchObject({ look: { size: 10.5 }, keepsNext: true })
  expect(plain).toMatchObject({ look: { size: 11.5 } })
  // A paragraph that is bold throughout stays with what follows. One plain run, as in ' of May',
  // ends that.
  const strong = { ...text('1. Pay'), marks: [{ type: 'bold' }] }
  expect(write(line(strong), line(strong, text(' of May'))).blocks).toMatchObject([
    { keepsNext: true },
    expect.not.objectContaining({ keepsNext: true }),
  ])
})

test('cells merge as far as a table can reach', () => {
  const cell = { ...node('tableCell', line(text('a'))), attrs: { colspan: 1e9, rowspan: -2 } }
  const [table] = write(node('table', node('tableRow', cell))).blocks
  // A span of 1e9 is cut to 100, and -2 is raised to 1.
  expect(table).toMatchObject({ rows: [{ cells: [{ across: 100, down: 1 }] }] })
})

test('a subject shows every detail that it misses', () => {
  const missing: string[] = []
  const subject = fillSubject(
    '{name}: {passport} {spouseName} {1x} {a b}',
    filling.values,
    filling.labels,
    missing,
  )
  // The subject knows no soft fields, so `spouseName` shows its key where the body would drop the
  // line. `{1x}` starts with a digit and `{a b}` holds a space, so neither is a field and both
  // stay as typed.
  expect(subject).toBe('Mim & <b>Co</b>: [Passport number] [spouseName] {1x} {a b}')
  expect(missing).toEqual(['Passport number', 'spouseName'])
})
