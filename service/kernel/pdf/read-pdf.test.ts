/*
 * Compares built-in functions by identity before and after a PDF is read, because the reader loads
 * a library into the process that all its other code shares.
 */
import PDFDocument from 'pdfkit'
import { expect, test } from 'vitest'
import { pagesOf } from './read-pdf'

test('reading a PDF replaces nothing that the rest of its process works with', async () => {
  const builtIn = () => [JSON.stringify, JSON.parse, Array.prototype.push, Function.prototype.toString]
  const before = builtIn()
  const pdf = new PDFDocument()
  pdf.text('Trade licence').end()
  const words = []
  for await (const lines of pagesOf(Buffer.concat(await pdf.toArray())))
    words.push(lines.flat().map(({ text }) => text))
  // One page with one line, cut at its space.
  expect(words).toEqual([['Trade', 'licence']])
  expect(builtIn().map((own, at) => own === before[at])).toEqual([true, true, true, true])
})
