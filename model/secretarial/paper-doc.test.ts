/*
 * Checks how paper text is read into a document: first whole blocks, then tables, then marks
 * within a line, and last that escaped text comes back as it was typed. `outline` shortens a
 * document to one string per block, its type followed by attributes and texts, so that a case can
 * list what it expects.
 */
import { expect, test } from 'vitest'
import { checkLetterDoc } from '../letters/letter-doc'
import { richDocToText } from '../rich/rich-doc-text'
import { inlineMarks, paperToDoc } from './paper-doc'
import { escapePaper } from './paper-text'

/** A document as short as it can be told: what each block is, and its texts. */
const outline = (text: string) =>
  paperToDoc(text).content?.map(({ type, attrs = {}, content }) =>
    [type, ...Object.values(attrs), ...(JSON.stringify(content)?.match(/(?<="text":").+?(?=")/g) ?? [])].join(
      ' ',
    ),
  )

test.each([
  ['## Quorum\n#### Four', ['heading 2 Quorum', 'paragraph #### Four']],
  [':: Centred\r\nOne\rtwo\n\nthree', ['paragraph center Centred', 'paragraph One two', 'paragraph three']],
  [
    'Text\n---\n<<page>>\n- a\n- b\n\n- c',
    ['paragraph Text', 'horizontalRule', 'pageBreak', 'bulletList a b', 'bulletList c'],
  ],
  ['2. two\n3. three\n1.5 m', ['orderedList 2 two three', 'paragraph 1.5 m']],
  ['', ['paragraph']],
])('%j is read as blocks', (text, blocks) => {
  expect(outline(text)).toEqual(blocks)
  expect(checkLetterDoc(paperToDoc(text))).toBeUndefined()
})

// `outline` takes its texts from JSON, where one backslash is written as two, so the cell that
// ends in a single backslash is expected with a pair.
test('a table has a head where a line of hyphens follows it, and bars in its cells are escaped', () => {
  const types = (text: string) => JSON.stringify(paperToDoc(text)).match(/tableHeader|tableCell/g)
  const rows = `| No | Who |\n|---|:-:|\n| 1 | ${escapePaper('A | B\\')} |`
  expect(types(rows)).toEqual(['tableHeader', 'tableHeader', 'tableCell', 'tableCell'])
  expect(outline(rows)).toEqual(['table No Who 1 A | B\\\\'])
  // An empty last cell still counts as a cell, and without a line of hyphens there's no head.
  expect(types('| 1 | |')).toEqual(['tableCell', 'tableCell'])
})

test.each([
  ['a **b \\* c** d', ['a ', 'bold: b * c', ' d']],
  ['__u__ *i* * no* 2 * 3', ['underline: u', ' ', 'italic: i', ' * no* 2 * 3']],
  ['On ____ by ____', ['On ____ by ____']],
  ['**open', ['**open']],
])('%j is marked', (text, pieces) => {
  expect(inlineMarks(text).map(({ marks, text }) => `${marks ? `${marks[0]?.type}: ` : ''}${text}`)).toEqual(
    pieces,
  )
})

// Each sample would begin a block or a mark if it weren't escaped, so each must come out as one
// unmarked paragraph with its text unchanged.
test.each(['# 1', '- 5%', '12. July', ':: x', '<<page>>', '| a |', '**x** _y_ \\', '---'])(
  '%s prints as it was typed',
  typed => {
    const doc = paperToDoc(escapePaper(typed))
    expect(doc.content?.map(({ type }) => type)).toEqual(['paragraph'])
    expect(JSON.stringify(doc)).not.toContain('marks')
    expect(richDocToText(doc).trim()).toBe(typed)
  },
)
