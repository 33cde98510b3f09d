import type { Pdf } from './document'
import { widthOf } from './figures'

/** The lines of a text in a width, as the document writes just now; a word too long for one is broken. */
export function wrapText(pdf: Pdf, text: string, width: number): string[] {
  const fits = (line: string) => widthOf(pdf, line) <= width + 0.01
  return text
    .split(/\r?\n/)
    .flatMap(paragraph => (fits(paragraph) ? paragraph : wrapParagraph(paragraph, fits)))
}

function wrapParagraph(paragraph: string, fits: (line: string) => boolean) {
  const lines: string[] = []
  let line = ''
  for (const word of paragraph.split(/\s+/).flatMap(word => (fits(word) ? word : breakWord(word, fits)))) {
    const longer = line ? `${line} ${word}` : word
    if (line && !fits(longer)) {
      lines.push(line)
      line = word
    } else line = longer
  }
  return [...lines, line]
}

/** Between letters with all their signs, never inside one. */
function breakWord(word: string, fits: (line: string) => boolean) {
  const pieces = ['']
  for (const { segment } of LETTERS.segment(word)) {
    const longer = pieces.at(-1) + segment
    if (pieces.at(-1) && !fits(longer)) pieces.push(segment)
    else pieces[pieces.length - 1] = longer
  }
  return pieces
}

const LETTERS = new Intl.Segmenter('bn')
