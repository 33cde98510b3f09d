/*
 * Reads the plain text in which papers are drafted and turns it into a rich document. `paperToDoc`
 * sorts each line into a kind by the patterns in `STARTS`, gathers neighbouring lines that belong
 * together, and hands them to the builder for that kind in `BLOCKS`. The builders strip the line's
 * opening sign and pass the rest to `inlineMarks`, which finds bold, underlined and italic pieces
 * and resolves backslashes.
 */
import type { RichDoc, RichNode } from '../rich/rich-doc'
import { ROOM_TO_SIGN } from './paper-text'

/** Paper text as a document, which the letter editor opens and `letterBody` puts on pages. */
export function paperToDoc(text: string): RichDoc {
  const lines = text.split(/\r\n|\r|\n/)
  const blocks: RichNode[] = []
  // `at` moves inside the body: each pass takes at least one line, so the loop ends.
  for (let at = 0; at < lines.length; ) {
    const kind = kindOf(lines[at] as string)
    const taken = [lines[at++] as string]
    while (at < lines.length && goesOn(kind, lines[at] as string)) taken.push(lines[at++] as string)
    if (kind !== 'blank') blocks.push(BLOCKS[kind](taken))
  }
  // Empty or blank text still gives one empty paragraph, so the document has at least one block.
  return { type: 'doc', content: blocks.length ? blocks : [line('')] }
}

/** A line as pieces that look alike. Marks don't nest. */
export function inlineMarks(text: string): RichNode[] {
  const pieces: RichNode[] = []
  for (const { groups = {} } of text.matchAll(PIECES)) {
    const { escaped, bold, underline, italic, plain } = groups
    // Escaped and plain matches are single characters and are taken as they stand; marked text may
    // still hold backslashes.
    const content = escaped ?? plain ?? unescapePaper((bold ?? underline ?? italic) as string)
    const mark = bold ? 'bold' : underline ? 'underline' : italic ? 'italic' : undefined
    const last = pieces.at(-1)
    // Plain text is matched one character at a time, so neighbours with the same mark, or with
    // none, are joined: "abc" becomes one piece, not three.
    if (last && last.marks?.[0]?.type === mark) last.text += content
    else pieces.push({ type: 'text', text: content, ...(mark && { marks: [{ type: mark }] }) })
  }
  return pieces
}

export const unescapePaper = (text: string) => text.replaceAll(/\\(.)/g, '$1')

/** A row of underscores is a blank to fill in, and underlines nothing. */
const PIECES =
  /\\(?<escaped>.)|\*\*(?<bold>(?:\\.|[^*\\])+)\*\*|(?<!_)__(?!_)(?<underline>(?:\\.|[^_\\])+)__(?!_)|\*(?![\s*])(?<italic>(?:\\.|[^*\\])+)\*|(?<plain>.)/gu

const STARTS = {
  blank: /^\s*$/,
  heading: /^\s*(#{1,3})\s+(?=\S)/,
  centred: /^\s*::\s+(?=\S)/,
  rule: /^\s*---\s*$/,
  newPage: /^\s*<<page>>\s*$/,
  table: /^\s*\|(?:.*(?<!\\))?\|\s*$/,
  bullets: /^\s*-\s+(?=\S)/,
  numbers: /^\s*(\d+)\.\s+(?=\S)/,
}
type Kind = keyof typeof STARTS | 'text'

const kindOf = (text: string) =>
  (Object.keys(STARTS) as (keyof typeof STARTS)[]).find(kind => STARTS[kind].test(text)) ?? 'text'

/**
 * Headings, centred lines, rules and page breaks take one line each, even when the next is of the
 * same kind.
 */
const goesOn = (kind: Kind, next: string) =>
  ['table', 'bullets', 'numbers', 'text'].includes(kind) && kindOf(next) === kind

const BLOCKS: Record<Exclude<Kind, 'blank'>, (lines: string[]) => RichNode> = {
  heading: ([text = '']) => ({
    type: 'heading',
    attrs: { level: STARTS.heading.exec(text)?.[1]?.length },
    ...holding(text.replace(STARTS.heading, '')),
  }),
  centred: ([text = '']) => ({
    type: 'paragraph',
    attrs: { textAlign: 'center' },
    ...holding(text.replace(STARTS.centred, '')),
  }),
  rule: () => ({ type: 'horizontalRule' }),
  newPage: () => ({ type: 'pageBreak' }),
  table: tableOf,
  bullets: lines => ({ type: 'bulletList', content: itemsOf(lines, STARTS.bullets) }),
  numbers: lines => {
    // The first line's number starts the list and later ones aren't read: "2." then "3." gives a
    // list from 2. A start of 1 needs no attribute.
    const start = Number(STARTS.numbers.exec(lines[0] as string)?.[1])
    return {
      type: 'orderedList',
      ...(start > 1 && { attrs: { start } }),
      content: itemsOf(lines, STARTS.numbers),
    }
  },
  text: lines => ({
    type: 'paragraph',
    content: lines.flatMap((text, place) => [
      ...(place ? [{ type: 'hardBreak' }] : []),
      ...inlineMarks(text.trim()),
    ]),
  }),
}

function tableOf(lines: string[]): RichNode {
  const [first, second = '', ...rest] = lines
  // The second line marks a head if it has nothing but spaces, colons, bars and hyphens, with at
  // least one hyphen. It's then dropped from the rows.
  const hasHead = /^[\s:|-]+$/.test(second) && second.includes('-')
  const rows = hasHead ? [first, ...rest] : lines
  return {
    type: 'table',
    content: rows.map((row = '', place) => ({
      type: 'tableRow',
      content: cellsOf(row).map(cell => ({
        type: hasHead && !place ? 'tableHeader' : 'tableCell',
        content: cell === ROOM_TO_SIGN ? Array.from({ length: 4 }, () => line('')) : [line(cell)],
      })),
    })),
  }
}

/** What stands between the bars; an escaped one belongs to its cell. */
const cellsOf = (row: string) =>
  [
    ...row
      .trim()
      .slice(1)
      .matchAll(/((?:\\.|[^|\\])*)\|/g),
  ].map(([, cell = '']) => cell.trim())

const itemsOf = (lines: string[], start: RegExp) =>
  lines.map(text => ({ type: 'listItem', content: [line(text.replace(start, ''))] }))

const line = (text: string): RichNode => ({ type: 'paragraph', ...holding(text) })

/**
 * Leaves `content` out for empty text, rather than giving an empty array.
 */
const holding = (text: string) => {
  const content = inlineMarks(text.trim())
  return content.length ? { content } : {}
}
