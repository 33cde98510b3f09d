/*
 * Draws a paper into a PDF and returns the bytes as base64. The layout decides the pages and the
 * place of every mark; the pictures are prepared next, so that the drawing itself runs through
 * without waiting. All marks go to one document whose settings carry over from mark to mark, so
 * whatever turns, scales or fades is enclosed in save and restore.
 */
import { buffer } from 'node:stream/consumers'
import PDFDocument from 'pdfkit'
import { safeFileName } from '../../../model/file-names'
import type { FileData } from '../../../model/kernel/files'
import { layOut } from '../../../model/papers/lay-out'
import type { BoxMark, PictureMark, ShapeMark, TextMark } from '../../../model/papers/page'
import type { Gradient, Paper } from '../../../model/papers/paper'
import type { Pdf } from './document'
import { EVEN_FIGURES, measure, paperFont } from './paper-fonts'
import { printablePictures } from './printable-pictures'
import { writeBengali } from './write-bengali'

/** The pages that the screen shows, with their text as text. */
export async function writePaper(paper: Paper, name: string, now: Date): Promise<FileData> {
  const pages = layOut(paper, measure)
  const pictures = await printablePictures(pages)
  const pdf: Pdf = new PDFDocument({
    autoFirstPage: false,
    lang: 'en-GB',
    displayTitle: true,
    info: { Title: paper.title, Creator: 'VexoKX', CreationDate: now },
  })
  for (const { width, height, marks } of pages) {
    pdf.addPage({ size: [width, height], margin: 0 })
    // Marks are painted in their order, so a later one covers an earlier one.
    for (const mark of marks)
      if (mark.kind === 'text') writeText(pdf, mark)
      else if (mark.kind === 'box') drawBox(pdf, mark)
      else if (mark.kind === 'shape') drawShape(pdf, mark)
      else drawPicture(pdf, mark, pictures.get(mark.source))
  }
  // The stream has to be ended first, or collecting its bytes would never finish.
  pdf.end()
  const bytes = await buffer(pdf)
  return { name: safeFileName(`${name}.pdf`), mime: 'application/pdf', b64: bytes.toString('base64') }
}

/**
 * The range includes the sign ৳, so an amount with it is also written by `writeBengali`, the whole
 * mark at once.
 */
const IS_BENGALI = /[\u0980-\u09ff]/

function writeText(pdf: Pdf, mark: TextMark) {
  const { face, size, ink, turned } = mark
  // An opened font will do as well, which the types don't know.
  pdf.font(paperFont(face) as unknown as ArrayBuffer, size).fillColor(ink)
  if (turned) pdf.save().rotate(turned.by, { origin: [turned.x, turned.y] })
  if (IS_BENGALI.test(mark.text)) writeBengali(pdf, mark)
  else writeLatin(pdf, mark)
  if (turned) pdf.restore()
}

const writeLatin = (pdf: Pdf, { text, x, y, spread, stretch, hasEvenFigures }: TextMark) =>
  pdf.text(text, x, y, {
    lineBreak: false,
    baseline: 'alphabetic',
    ...(hasEvenFigures && { features: EVEN_FIGURES }),
    ...(spread && { characterSpacing: spread }),
    ...(stretch && { wordSpacing: stretch }),
  })

function drawBox(pdf: Pdf, { x, y, width, height, fill, line, radius = 0 }: BoxMark) {
  // Painting uses up a path, so the fill and the border each need a new one. The border comes
  // second and lies on top.
  const outline = () =>
    radius ? pdf.roundedRect(x, y, width, height, radius) : pdf.rect(x, y, width, height)
  if (fill) outline().fill(fill)
  if (line) outline().lineWidth(line.thickness).stroke(line.ink)
}

function drawShape(pdf: Pdf, { x, y, scale, outline, ink, thickness }: ShapeMark) {
  // The scale applies to the line as well: a thickness of 2 at a scale of 0.5 is drawn 1 point
  // wide.
  pdf.save().translate(x, y).scale(scale).path(outline)
  const paint = typeof ink === 'string' ? ink : gradient(pdf, ink)
  if (thickness) pdf.lineWidth(thickness).lineCap('round').lineJoin('round').stroke(paint)
  else pdf.fill(paint)
  pdf.restore()
}

function gradient(pdf: Pdf, { from, to, isRound, stops }: Gradient) {
  // A round gradient starts at `from` and reaches as far as `to`: from 0, 0 to 3, 4 the radius is
  // 5.
  const reach = Math.hypot(to[0] - from[0], to[1] - from[1])
  const colours = isRound
    ? pdf.radialGradient(...from, 0, ...from, reach)
    : pdf.linearGradient(...from, ...to)
  for (const stop of stops) colours.stop(...stop)
  return colours
}

function drawPicture(pdf: Pdf, { x, y, width, height, opacity = 1 }: PictureMark, picture?: string) {
  // Without a printable form of the picture its place stays empty, and the rest of the page is
  // still drawn.
  if (!picture) return
  pdf.save().opacity(opacity)
  pdf.image(picture, x, y, { fit: [width, height], align: 'center', valign: 'center' })
  pdf.restore()
}
