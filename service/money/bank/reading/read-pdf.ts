import { mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setImmediate as others } from 'node:timers/promises'
import { readBankAmount } from '../../../../model/money/bank-amount'
import { NO_SUCH_TOOL, runTool } from '../../../kernel/run-tool'
import { columnsOf, findTitles, LOOKED_AT, titlesOf } from './find-columns'
import { readDay } from './read-day'
import { MOST_COLUMNS, MOST_ROWS } from './read-table'

const MOST_PAGES = 2000
const TOO_LONG = { why: 'This PDF has more than 50,000 lines. Upload it in parts.' }

interface Box {
  text: string
  left: number
  right: number
  top: number
  bottom: number
}

export interface Unread {
  why: string
  /** the words of each page, for a model to find the rows in; none of a scan */
  pages?: string[]
}

/** The table in a PDF, cut into cells by where its words stand below the titles; or why there is none. */
export async function readPdf(content: Buffer): Promise<string[][] | Unread> {
  const lines = await linesIn(content)
  if ('why' in lines) return lines
  if (!lines.some(line => line.length))
    return {
      why: 'This PDF is a scan (pictures of the pages, no text).',
      pages: [],
    }
  if (lines.length > MOST_ROWS) return TOO_LONG
  const header = findTitles(lines.slice(0, LOOKED_AT).map(line => phrasesOf(line).map(({ text }) => text)))
  const titles = phrasesOf(lines[header - 1] ?? [])
  if (!header || titles.length > MOST_COLUMNS)
    return { why: "VexoKX doesn't know this bank's PDF layout yet.", pages: pagesIn(lines) }
  const columns = columnsUnder(titles)
  const table = [titles.map(({ text }) => text)]
  for (const line of withGaps(lines.slice(header))) {
    table.push(cellsOf(line, columns))
    if (table.length % 100 === 0) await others()
  }
  return table
}

/** Their lines, with what stands apart kept apart. */
function pagesIn(lines: Box[][]) {
  const pages = ['']
  for (const line of lines) {
    const text = phrasesOf(line).map(phrase => phrase.text)
    if (text.length) pages.push(`${pages.pop()}${text.join(' | ')}\n`)
    else pages.push('')
  }
  return pages.filter(Boolean)
}

/** From all pages, with an empty one behind each. */
async function linesIn(content: Buffer): Promise<Box[][] | { why: string }> {
  const folder = await mkdtemp(join(tmpdir(), 'vkx-statement-'))
  try {
    const file = join(folder, 'file')
    await writeFile(file, content, { mode: 0o600 })
    const form = ['-bbox', '-enc', 'UTF-8', '-l', String(MOST_PAGES + 1)]
    const written = await runTool('pdftotext', [...form, file, '-'], {
      ...{ timeout: 60_000, maxBuffer: 64 * 1024 * 1024 },
    })
    const [, ...pages] = written.split('<page ')
    if (pages.length > MOST_PAGES) return TOO_LONG
    const lines: Box[][] = []
    for (const page of pages) {
      lines.push(...linesOf([...page.matchAll(WORD)].map(boxOf)), [])
      await others()
    }
    return lines
  } catch (failure) {
    const { code, stderr = '' } = failure as { code?: string | number; stderr?: string }
    if (code === 'ERR_CHILD_PROCESS_STDIO_MAXBUFFER') return TOO_LONG
    if (code === NO_SUCH_TOOL)
      return { why: "PDFs aren't read on this service. Upload the CSV or Excel export." }
    if (/password/i.test(stderr))
      return {
        why: 'This PDF is locked with a password. Open it, print it to a new PDF, and upload that one.',
      }
    return { why: "This PDF can't be opened. Download it again, or upload the CSV or Excel export." }
  } finally {
    await rm(folder, { recursive: true, force: true })
  }
}

const WORD = /<word xMin="([\d.-]+)" yMin="([\d.-]+)" xMax="([\d.-]+)" yMax="([\d.-]+)">([^<]*)<\/word>/g
const ENTITIES: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'", apos: "'" }

const boxOf = ([, left, top, right, bottom, text = '']: RegExpMatchArray): Box => ({
  ...{ left: Number(left), top: Number(top), right: Number(right), bottom: Number(bottom) },
  text: text.replaceAll(/&(#?\w+);/g, (whole, name) => ENTITIES[name] ?? whole),
})

const middle = ({ top, bottom }: Box) => (top + bottom) / 2

function linesOf(words: Box[]) {
  const lines: Box[][] = []
  for (const word of words.toSorted((one, other) => middle(one) - middle(other))) {
    const [first] = lines.at(-1) ?? []
    if (first && middle(word) - middle(first) < (first.bottom - first.top) / 2) lines.at(-1)?.push(word)
    else lines.push([word])
  }
  return lines.map(line => line.sort((one, other) => one.left - other.left))
}

/** An empty line where the page leaves room: what follows doesn't belong to the row above. */
const withGaps = (lines: Box[][]) =>
  lines.flatMap((line, at) => {
    const [first, before] = [line[0], lines[at - 1]?.[0]]
    const isApart = first && before && first.top - before.bottom > (first.bottom - first.top) * 1.2
    return isApart ? [[], line] : [line]
  })

/** Words with no more than a space between them. */
function phrasesOf(line: Box[]) {
  const phrases: Box[] = []
  for (const word of line) {
    const last = phrases.at(-1)
    if (last && word.left - last.right < (word.bottom - word.top) * 0.45)
      Object.assign(last, { text: `${last.text} ${word.text}`, right: word.right })
    else phrases.push({ ...word })
  }
  return phrases
}

function columnsUnder(titles: Box[]) {
  const names = titlesOf(titles.map(({ text }) => text))
  const { date, money_out, money_in, signed, running, drcr } = columnsOf(names)
  const among = (...wanted: (string | undefined)[]) =>
    titles.flatMap((title, at) => (wanted.includes(names[at]) ? [{ ...title, at }] : []))
  const money = among(money_out, money_in, signed, running)
  const days = titles.flatMap((title, at) =>
    /date/i.test(title.text) || names[at] === date ? [{ ...title, at }] : [],
  )
  const texts = titles.flatMap((title, at) =>
    [...money, ...days].some(other => other.at === at) ? [] : [{ ...title, at }],
  )
  return { count: titles.length, money, days, texts, drcr }
}

/** Amounts stand under their title's end or middle, days under theirs; the rest is text, from its title's left on. */
function cellsOf(line: Box[], { count, money, days, texts, drcr }: ReturnType<typeof columnsUnder>) {
  const cells = Array.from({ length: count }, () => '')
  const put = (at: number | undefined, text: string) => {
    if (at !== undefined) cells[at] = cells[at] ? `${cells[at]} ${text}` : text
  }
  for (let place = 0; place < line.length; place++) {
    const word = line[place] as Box
    const under = days.find(title => meets(title, word, 25))
    const dayWords = under && !cells[under.at] && daysAt(line, place)
    if (under && dayWords) {
      put(
        under.at,
        line
          .slice(place, place + dayWords)
          .map(({ text }) => text)
          .join(' '),
      )
      place += dayWords - 1
      continue
    }
    const column = isFigure(word.text) ? nearest(money, word) : undefined
    const isMark = /^(dr|cr)\.?$/i.test(word.text) && !drcr
    // a description holds numbers of its own
    if (column && meets(column, word, 4)) put(column.at, word.text)
    else if (isMark && place && isFigure(line[place - 1]?.text ?? ''))
      put(nearest(money, word)?.at, word.text)
    else put((texts.findLast(title => title.left - 8 <= word.left) ?? texts[0])?.at, word.text)
  }
  return cells
}

const isFigure = (text: string) => /\d/.test(text) && readBankAmount(text) !== undefined

const meets = (title: Box, word: Box, room: number) =>
  word.right > title.left - room && word.left < title.right + room

const nearest = <Title extends Box>(titles: Title[], word: Box) => {
  const apart = (title: Title) =>
    Math.min(
      Math.abs(title.right - word.right),
      Math.abs(title.left + title.right - word.left - word.right) / 2,
    )
  return titles.reduce<Title | undefined>(
    (best, title) => (!best || apart(title) < apart(best) ? title : best),
    undefined,
  )
}

/** How many words from here on make a day: "01/02/2026" is one, "1 Feb 2026" three. */
function daysAt(line: Box[], place: number) {
  return [1, 3, 2].find(count => {
    const text = line
      .slice(place, place + count)
      .map(word => word.text)
      .join(' ')
    return (
      /\d/.test(text) &&
      (readDay(text, 'DD/MM/YYYY') || readDay(text, 'YYYY-MM-DD') || readDay(text, 'MM/DD/YYYY'))
    )
  })
}
