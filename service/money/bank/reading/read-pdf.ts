import { setImmediate as others } from 'node:timers/promises'
import { readBankAmount } from '../../../../model/money/bank-amount'
import { isLocked, pagesOf, phrasesOf, type Word } from '../../../kernel/pdf/read-pdf'
import { columnsOf, findTitles, LOOKED_AT, titlesOf } from './find-columns'
import { readDay } from './read-day'
import { MOST_COLUMNS, MOST_ROWS } from './read-table'

const TOO_LONG = { why: 'This PDF has more than 50,000 lines. Upload it in parts.' }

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
function pagesIn(lines: Word[][]) {
  const pages = ['']
  for (const line of lines) {
    const text = phrasesOf(line).map(phrase => phrase.text)
    if (text.length) pages.push(`${pages.pop()}${text.join(' | ')}\n`)
    else pages.push('')
  }
  return pages.filter(Boolean)
}

/** From all pages, with an empty one behind each. */
async function linesIn(content: Buffer): Promise<Word[][] | { why: string }> {
  const lines: Word[][] = []
  try {
    for await (const page of pagesOf(content)) {
      lines.push(...page, [])
      if (lines.length > MOST_ROWS) return TOO_LONG
    }
    return lines
  } catch (failure) {
    if (isLocked(failure))
      return {
        why: 'This PDF is locked with a password. Open it, print it to a new PDF, and upload that one.',
      }
    return { why: "This PDF can't be opened. Download it again, or upload the CSV or Excel export." }
  }
}

/** An empty line where the page leaves room: what follows doesn't belong to the row above. */
const withGaps = (lines: Word[][]) =>
  lines.flatMap((line, at) => {
    const [first, before] = [line[0], lines[at - 1]?.[0]]
    const isApart = first && before && first.top - before.bottom > (first.bottom - first.top) * 1.2
    return isApart ? [[], line] : [line]
  })

function columnsUnder(titles: Word[]) {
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
function cellsOf(line: Word[], { count, money, days, texts, drcr }: ReturnType<typeof columnsUnder>) {
  const cells = Array.from({ length: count }, () => '')
  const put = (at: number | undefined, text: string) => {
    if (at !== undefined) cells[at] = cells[at] ? `${cells[at]} ${text}` : text
  }
  for (let place = 0; place < line.length; place++) {
    const word = line[place] as Word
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

const meets = (title: Word, word: Word, room: number) =>
  word.right > title.left - room && word.left < title.right + room

const nearest = <Title extends Word>(titles: Title[], word: Word) => {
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
function daysAt(line: Word[], place: number) {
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
