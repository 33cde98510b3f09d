import type { Pdf } from './document'

/** The document's own fonts, which its types keep to themselves; lengths are thousandths of the size. */
export interface PdfFont {
  id: string
  ascender: number
  ref(): unknown
  encode(text: string): [codes: string[], positions: { xAdvance: number; xOffset: number; yOffset: number }[]]
}

interface OpenPdf {
  _font: PdfFont
  _fontSize: number
  page: { fonts: Record<string, unknown> }
}

/** What is set just now, for who writes with it on the open page. */
export function fontOnPage(pdf: Pdf) {
  const { _font: font, _fontSize: size, page } = pdf as unknown as OpenPdf
  page.fonts[font.id] ??= font.ref()
  return { font, size }
}
