import type { TextMark } from '../../../model/papers/page'
import type { Pdf } from './document'

/** The document's own fonts, which its types keep to themselves; lengths are thousandths of the size. */
interface PdfFont {
  id: string
  ref(): unknown
  encode(text: string): [codes: string[], positions: { xAdvance: number; xOffset: number; yOffset: number }[]]
}

/**
 * Writes with the font that is set. Some Bengali vowels stand before the letter that they are read after, and letters
 * melt into one: so each word also says how it is read, for searching and copying.
 */
export function writeBengali(pdf: Pdf, { text, x, y, size, stretch = 0 }: TextMark) {
  const { _font: font, page } = pdf as unknown as { _font: PdfFont; page: { fonts: Record<string, unknown> } }
  page.fonts[font.id] ??= font.ref()
  const { height } = pdf.page
  pdf.save().transform(1, 0, 0, -1, 0, height)
  let left = x
  for (const word of text.match(/\S*\s|\S+$/g) ?? []) {
    const [codes, positions] = font.encode(word)
    pdf.markContent('Span', { actual: word }).addContent(`BT /${font.id} ${size.toFixed(3)} Tf`)
    for (const [index, { xAdvance, xOffset, yOffset }] of positions.entries()) {
      const place = [left + (xOffset * size) / 1000, height - y + (yOffset * size) / 1000]
      pdf.addContent(`1 0 0 1 ${place.map(length => length.toFixed(3)).join(' ')} Tm <${codes[index]}> Tj`)
      left += (xAdvance * size) / 1000
    }
    pdf.addContent('ET').endMarkedContent()
    if (/\s$/.test(word)) left += stretch
  }
  pdf.restore()
}
