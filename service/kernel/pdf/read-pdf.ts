import { setImmediate as others } from 'node:timers/promises'
import type { PDFPageProxy } from 'pdfjs-dist'
import { pdfjs } from './pdfjs'

/** A word where it stands on its page, in points from the upper left corner. */
export interface Word {
  text: string
  left: number
  right: number
  top: number
  bottom: number
}

/** Milliseconds, after which no more pages are read. */
const LONGEST = 60_000

/** The lines of a PDF's words, page by page; whoever has enough of them stops. */
export async function* pagesOf(content: Buffer) {
  const end = performance.now() + LONGEST
  const { getDocument, VerbosityLevel } = await pdfjs()
  const opening = getDocument({ data: Uint8Array.from(content), verbosity: VerbosityLevel.ERRORS })
  try {
    const pdf = await opening.promise
    for (let number = 1; number <= pdf.numPages; number++) {
      if (performance.now() > end) throw new Error('A PDF takes too long to read.')
      const page = await pdf.getPage(number)
      yield linesOf(await wordsOn(page))
      page.cleanup()
      await others()
    }
  } finally {
    await opening.destroy()
  }
}

/** Whoever sent it locked it, or sent only a part of it: no fault of ours. */
export const isLocked = (error: unknown) => (error as Error).name === 'PasswordException'
export const isBroken = (error: unknown) => (error as Error).name === 'InvalidPDFException'

/** A PDF keeps runs of text, not words: where one stands in its run follows from how wide letters usually are. */
async function wordsOn(page: PDFPageProxy) {
  const { Util } = await pdfjs()
  const { transform } = page.getViewport({ scale: 1 })
  const { items, styles } = await page.getTextContent()
  return items.flatMap(item => {
    if (!('str' in item) || !item.str.trim()) return []
    const { str, width, height, fontName } = item
    const [, , , , start, base] = Util.transform(transform, item.transform)
    const widthOf = styles[fontName]?.fontFamily === 'monospace' ? lengthOf : usualWidth
    const scale = width / widthOf(str)
    return [...str.matchAll(/\S+/g)].map(({ 0: text, index }): Word => {
      const left = start + widthOf(str.slice(0, index)) * scale
      const right = left + widthOf(text) * scale
      return { text, left, right, top: base - height * 0.8, bottom: base + height * 0.2 }
    })
  })
}

const lengthOf = (text: string) => text.length

/** How wide letters are beside each other in most fonts. */
const WIDTHS: [letters: RegExp, width: number][] = [
  [/[ijl'|]/g, 2.2],
  [/[\sft.,:;/!I[\]]/g, 2.8],
  [/[r()-]/g, 3.3],
  [/[mwMW]/g, 8.3],
  [/[A-HJ-LN-VX-Z&]/g, 6.9],
]

const usualWidth = (text: string) =>
  WIDTHS.reduce(
    (width, [letters, each]) => width + (text.match(letters)?.length ?? 0) * (each - 5.5),
    text.length * 5.5,
  )

const middle = ({ top, bottom }: Word) => (top + bottom) / 2

function linesOf(words: Word[]) {
  const lines: Word[][] = []
  for (const word of words.toSorted((one, other) => middle(one) - middle(other))) {
    const [first] = lines.at(-1) ?? []
    if (first && middle(word) - middle(first) < (first.bottom - first.top) / 2) lines.at(-1)?.push(word)
    else lines.push([word])
  }
  return lines.map(line => joined(line.sort((one, other) => one.left - other.left)))
}

/** A word in two fonts comes in two pieces. */
function joined(line: Word[]) {
  const words: Word[] = []
  for (const word of line) {
    const last = words.at(-1)
    if (last && word.left - last.right < (word.bottom - word.top) * 0.05)
      Object.assign(last, { text: last.text + word.text, right: word.right })
    else words.push(word)
  }
  return words
}

/** Words with no more than a space between them. */
export function phrasesOf(line: Word[]) {
  const phrases: Word[] = []
  for (const word of line) {
    const last = phrases.at(-1)
    if (last && word.left - last.right < (word.bottom - word.top) * 0.65)
      Object.assign(last, { text: `${last.text} ${word.text}`, right: word.right })
    else phrases.push({ ...word })
  }
  return phrases
}
