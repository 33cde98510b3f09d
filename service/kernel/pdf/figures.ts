import { sumOf } from '../../../model/numbers'
import { rememberedOf } from '../../../model/remembered'
import type { Pdf } from './document'
import { fontOnPage, type PdfFont } from './pdf-font'

/**
 * Figures never join or move each other, so they are measured and written sign by sign. The document would shape every
 * number, and keep what came of that until it ends: of a long table, most of its time and memory.
 */
const FIGURES = /^[\d,.−]+$/

const signsOf = rememberedOf((font: PdfFont) => {
  const known = new Map<string, { code: string; width: number }>()
  return (letter: string) => {
    const found = known.get(letter)
    if (found) return found
    const [[code = ''], [position]] = font.encode(letter)
    const sign = { code, width: position?.xAdvance ?? 0 }
    known.set(letter, sign)
    return sign
  }
})

/** In a line, as the document writes just now. */
export function widthOf(pdf: Pdf, text: string) {
  if (!FIGURES.test(text)) return pdf.widthOfString(text)
  const { font, size } = fontOnPage(pdf)
  const signOf = signsOf(font)
  return (sumOf(Array.from(text), letter => signOf(letter).width) * size) / 1000
}

/** One line, with its upper left corner there. */
export function writeAt(pdf: Pdf, text: string, x: number, y: number) {
  if (!FIGURES.test(text)) return pdf.text(text, x, y, { lineBreak: false })
  const { font, size } = fontOnPage(pdf)
  const signOf = signsOf(font)
  const codes = Array.from(text, letter => signOf(letter).code).join('')
  const place = [x, y + (font.ascender * size) / 1000].map(length => length.toFixed(3)).join(' ')
  return pdf.addContent(`BT /${font.id} ${size} Tf 1 0 0 -1 ${place} Tm <${codes}> Tj ET`)
}
