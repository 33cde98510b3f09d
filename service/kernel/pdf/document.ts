import { buffer } from 'node:stream/consumers'
import PDFDocument from 'pdfkit'
import { safeFileName } from '../../../model/file-names'
import type { FileData } from '../../../model/kernel/files'
import { fontOf, type Weight } from './fonts'

export type Pdf = PDFKit.PDFDocument

export const INK = { strong: '#151515', soft: '#5f5f66', line: '#dcdce0' }

const MARGIN = 40

/** An A4 document with its first page open. */
export function openPdf({ title, wide = false, now }: { title: string; wide?: boolean; now: Date }): Pdf {
  return new PDFDocument({
    size: 'A4',
    layout: wide ? 'landscape' : 'portrait',
    margin: MARGIN,
    bufferPages: true,
    lang: 'en-GB',
    displayTitle: true,
    info: { Title: title, Creator: 'VexoKX', CreationDate: now },
  })
}

/** Sets how the next text looks. */
export function write(pdf: Pdf, size: number, ink = INK.strong, weight: Weight = 'regular') {
  // An opened font will do as well, which the types don't know.
  return pdf.font(fontOf(weight) as unknown as ArrayBuffer, size).fillColor(ink)
}

/** The width and the lower end of what a page holds between its margins. */
export const roomOf = ({ page }: Pdf) => ({
  left: page.margins.left,
  width: page.width - page.margins.left - page.margins.right,
  bottom: page.height - page.margins.bottom,
})

/** The head of a report: its title, and lines under it that say what it covers. */
export function drawHead(pdf: Pdf, title: string, lines: (string | undefined)[] = []) {
  write(pdf, 17, INK.strong, 'bold').text(title)
  write(pdf, 9.5, INK.soft)
  for (const line of lines) if (line) pdf.text(line)
  pdf.moveDown()
}

/**
 * What stands on a page lies in thousands of pieces until the document ends, and each takes many times the memory of what it
 * says. Whoever goes on to the next page puts them together.
 */
export function packPage({ page }: Pdf) {
  const content = page.content as unknown as { buffer: Uint8Array[] }
  content.buffer = [Buffer.concat(content.buffer)]
}

/** Numbers the pages and closes the document. */
export async function pdfFile(pdf: Pdf, name: string): Promise<FileData> {
  numberPages(pdf)
  pdf.end()
  const bytes = await buffer(pdf)
  return { name: safeFileName(`${name}.pdf`), mime: 'application/pdf', b64: bytes.toString('base64') }
}

function numberPages(pdf: Pdf) {
  const { count } = pdf.bufferedPageRange()
  if (count < 2) return
  for (let page = 0; page < count; page++) {
    pdf.switchToPage(page)
    const { left, width, bottom } = roomOf(pdf)
    const text = `${page + 1} of ${count}`
    write(pdf, 8, INK.soft)
    pdf.text(text, left + width - pdf.widthOfString(text), bottom + 12, { lineBreak: false })
  }
}
