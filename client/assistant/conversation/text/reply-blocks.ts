import { isTimesSign } from './times-sign'

export interface ReplyBlock {
  kind: 'paragraph' | 'heading' | 'bullets' | 'numbers'
  /** the items of a list */
  lines: string[]
}

/** What the assistant writes, in blocks; also while it is still writing. */
export function parseReplyBlocks(text: string): ReplyBlock[] {
  const blocks: ReplyBlock[] = []
  const begin = (kind: ReplyBlock['kind'], ...lines: string[]) => blocks.push({ kind, lines })
  for (const line of readableLines(text)) {
    const last = blocks.at(-1)
    const item = LIST_ITEM.exec(line)
    const heading = HASHED.exec(line) ?? BOLD_ALONE.exec(line)
    if (!line.trim() || RULE.test(line)) begin('paragraph')
    else if (item) {
      const kind = /^\d/.test(item[1] as string) ? 'numbers' : 'bullets'
      if (last?.kind === kind) last.lines.push(item[2] as string)
      else begin(kind, item[2] as string)
    } else if (heading) begin('heading', (heading[1] as string).trim())
    else if (last?.kind === 'paragraph') last.lines.push(line.trim())
    else begin('paragraph', line.trim())
  }
  return blocks.filter(({ lines }) => lines.length).map(asHeading)
}

const LIST_ITEM = /^\s*([-*•]|\d+[.)])\s+(.*)$/
const HASHED = /^\s*#{1,6} +(.*)$/
const BOLD_ALONE = /^\s*\*\*([^*]+)\*\*:?\s*$/
const RULE = /^\s*(?:(?:- *){3,}|(?:\* *){3,}|(?:_ *){3,})$/

/** A single number over bullets is what they are about. */
const asHeading = (block: ReplyBlock, place: number, blocks: ReplyBlock[]): ReplyBlock =>
  block.kind === 'numbers' && block.lines.length === 1 && blocks[place + 1]?.kind === 'bullets'
    ? { kind: 'heading', lines: block.lines }
    : block

/** The lines without tables, quotation marks and bullets within a line: all of them become lines or items. */
const readableLines = (text: string) =>
  text
    .replaceAll('\r', '')
    .replace(/__([^_\n]+)__/g, '**$1**')
    .trim()
    .split('\n')
    .filter(line => !TABLE_RULE.test(line))
    .map(line => (TABLE_ROW.test(line) ? rowAsItem(line) : line))
    .map(line => line.replace(/^\s*> ?/, ''))
    .flatMap(withItemsApart)

/** Only bars, colons and hyphens: a line that says something may begin with hyphens too. */
const TABLE_RULE = /^(?=.*(?:--|\|))(?=.*-)[\s|:-]+$/
const TABLE_ROW = /^\s*\|.*\|\s*$/

const rowAsItem = (row: string) =>
  `- ${row
    .trim()
    .slice(1, -1)
    .split('|')
    .map(cell => cell.trim())
    .filter(Boolean)
    .join(' · ')}`

function withItemsApart(line: string) {
  if (line.replace(/\*\*[^*]+\*\*/g, '').includes('**')) return line
  const cuts = [...line.matchAll(/(?<=[^\s*]) +\* +(?=[^\s*])/g)].filter(
    ({ 0: found, index }) => !isTimesSign(line, index + found.indexOf('*')),
  )
  const ends = [...cuts.map(({ index }) => index), line.length]
  return ends.map((end, place) => {
    const cut = cuts[place - 1]
    return cut ? `- ${line.slice(cut.index + cut[0].length, end)}` : line.slice(0, end)
  })
}
