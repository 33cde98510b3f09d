/*
 * Checks how `parseReplyBlocks` cuts a text into blocks, with one table of cases and one
 * comparison for all. `read` flattens each block into a string, so a whole parse can be compared
 * as a plain list of strings.
 */
import { expect, test } from 'vitest'
import { parseReplyBlocks } from './reply-blocks'

/** Each block in one text: `#` heading, `•` bullets, `1` numbers. */
const MARKS = { heading: '# ', bullets: '• ', numbers: '1 ', paragraph: '' }
/**
 * Lines of one block are joined by a slash while separate blocks stay separate entries: two
 * bullets give `• Casual / Sick`, but two paragraphs give two strings.
 */
const read = (text: string) =>
  parseReplyBlocks(text).map(({ kind, lines }) => MARKS[kind] + lines.join(' / '))

// Each row holds the name shown for `%s`, the text and the expected blocks. Several rows guard
// against their neighbours: an asterisk between names begins an item, but between digits it
// multiplies and stays. In the table case the rule line and empty cells vanish, so the row of
// Rahim keeps two cells and that of Salma three.
test.each([
  [
    'lines of a paragraph stay together, an empty one parts them',
    'One\ntwo\r\n\nthree',
    ['One / two', 'three'],
  ],
  [
    'hashes and a bold line of its own make headings',
    '### Leave\n**Rules:**\n**Who** may',
    ['# Leave', '# Rules:', '**Who** may'],
  ],
  ['a colon after the bold words goes', '**Rules**:\nAll may', ['# Rules', 'All may']],
  [
    'a table is a list of its rows',
    '| Name | Days | |\n|:---|---:|---|\n| Rahim | 3 | |\n| Salma | 5 | x |',
    ['• Name · Days / Rahim · 3 / Salma · 5 · x'],
  ],
  ['bullets within a line', 'Rahim * Karim * Salma', ['Rahim', '• Karim / Salma']],
  ['bullets within an item', '* Rahim * Karim', ['• Rahim / Karim']],
  ['numbers that are multiplied stay', '6 * 4 = 24\n৳500 * 12 * ৩', ['6 * 4 = 24 / ৳500 * 12 * ৩']],
  ['an asterisk beside open bold words is no bullet', '**Rahim * Karim', ['**Rahim * Karim']],
  [
    'a number over bullets is their heading',
    '1. Leave\n- Casual\n- Sick\n2) Pay',
    ['# Leave', '• Casual / Sick', '1 Pay'],
  ],
  ['two numbers are a list', '1. Leave\n2. Pay\n- Bonus', ['1 Leave / Pay', '• Bonus']],
  ['an empty line begins a new list', '1. Leave\n\n2. Pay', ['1 Leave', '1 Pay']],
  ['three hyphens vanish', 'One\n---\ntwo', ['One / two']],
  ['three asterisks or underscores part', 'One\n***\ntwo\n_ _ _\nthree', ['One', 'two', 'three']],
  [
    'a line that begins with hyphens and says something stays',
    '-- Rahim\n--- see below',
    ['-- Rahim / --- see below'],
  ],
  ['quotation marks and double underscores', '> It is __due__', ['It is **due**']],
  ['nothing', ' \n\n', []],
])('%s', (_, text, blocks) => expect(read(text)).toEqual(blocks))
