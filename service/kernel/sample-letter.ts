/*
 * Lays out one letter as a PDF, head first and then the text, with the letter's own day passed as
 * `now`.
 */
import { shortDate } from '../../model/dates'
import { drawHead, openPdf, pdfFile, write } from './pdf/document'

interface Letter {
  title: string
  from: string
  day: string
  text: string
}

export function drawLetter({ title, from, day, text }: Letter) {
  const pdf = openPdf({ title, now: new Date(day) })
  drawHead(pdf, title, [from, shortDate(day)])
  write(pdf, 11).text(text)
  return pdfFile(pdf, title)
}
