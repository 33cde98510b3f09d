import type { TextMark } from '../../../model/papers/page'
import type { Pdf } from './document'
import { fontOnPage } from './pdf-font'

/**
 * Writes with the font that is set. Some Bengali vowels stand before the letter that they are read after, and letters
 * melt into one: so each word also says how it is read, for searching and copying.
 */
export function writeBengali(pdf: Pdf, { text, x, y, size, stretch = 0 }: TextMark) {
  const { font } = fontOnPage(pdf)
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
