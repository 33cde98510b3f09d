/*
 * Builds small files for tests to upload: any content wrapped as a sent file, a spreadsheet, a PDF
 * laid out in columns, and a PDF of many equal pages. The spreadsheet and the second PDF are
 * written by hand from their bare parts, which keeps them small and lets a test shape them freely.
 * The builders return a Buffer, which can be passed to sent to get the name, type and base64 text
 * of an upload.
 */
import { strToU8, zipSync } from 'fflate'
import PDFDocument from 'pdfkit'

/** Statements for tests, as banks and wallets hand them out. */

export const sent = (name: string, content: Buffer | string, encoding: BufferEncoding = 'utf8') => ({
  ...{ name, mime: 'application/octet-stream' },
  b64: (typeof content === 'string' ? Buffer.from(content, encoding) : content).toString('base64'),
})

/** `far` is the address of one more cell. */
export function sheetFile(rows: (string | number)[][], far = '') {
  const main = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main'
  const links = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
  const type = 'application/vnd.openxmlformats-officedocument.spreadsheetml'
  const cells = rows.map((row, at) => {
    const drawn = row.map((cell, column) => {
      // Row 0 and column 0 give A1. A single letter reaches to Z, so a row has 26 cells at most.
      const place = `r="${String.fromCharCode(65 + column)}${at + 1}"`
      // Numbers stay numbers. Text is written inside its cell, which spares the file a separate
      // table of shared strings.
      return typeof cell === 'number'
        ? `<c ${place}><v>${cell}</v></c>`
        : `<c ${place} t="inlineStr"><is><t>${cell}</t></is></c>`
    })
    return `<row r="${at + 1}">${drawn.join('')}</row>`
  })
  // One cell at an address like XFD1048576 makes the sheet claim an enormous size while the file
  // stays tiny.
  if (far) cells.push(`<row><c r="${far}"><v>1</v></c></row>`)
  // The least a workbook consists of: the types, the workbook, its one sheet, and the relations
  // that lead from one to the next by the id r1.
  const files = {
    '[Content_Types].xml': `<Types xmlns="http://schemas.openxmlformats.org/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="${type}.sheet.main+xml"/><Override PartName="/xl/worksheets/sheet1.xml" ContentType="${type}.worksheet+xml"/></Types>`,
    '_rels/.rels': `<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships"><Relationship Id="r1" Type="${links}/officeDocument" Target="xl/workbook.xml"/></Relationships>`,
    'xl/workbook.xml': `<workbook xmlns="${main}" xmlns:r="${links}"><sheets><sheet name="Sheet1" sheetId="1" r:id="r1"/></sheets></workbook>`,
    'xl/_rels/workbook.xml.rels': `<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships"><Relationship Id="r1" Type="${links}/worksheet" Target="worksheets/sheet1.xml"/></Relationships>`,
    'xl/worksheets/sheet1.xml': `<worksheet xmlns="${main}"><sheetData>${cells.join('')}</sheetData></worksheet>`,
  }
  return Buffer.from(
    zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)]))),
  )
}

/** A page with words at the places where columns stand; amounts end at theirs, as banks print them. */
export async function pdfFile(rows: string[][], columns: { at: number; ends?: true }[], size = 9) {
  const pdf = new PDFDocument({ size: 'A4', margin: 40 })
  const parts: Buffer[] = []
  // Both listeners are set before anything is drawn, so no part is missed and the end can't pass
  // unnoticed.
  pdf.on('data', part => parts.push(part))
  const done = new Promise(resolve => pdf.on('end', resolve))
  pdf.fontSize(14).text('Padma Bank PLC', 40, 40).fontSize(9).text('Account 0012 3456 7890 · BDT', 40, 60)
  pdf.fontSize(size)
  rows.forEach((row, line) => {
    // Forty rows to a page, 16 points apart: row 39 stands at 714, and row 40 is back at 90 on a
    // new page.
    const top = 90 + (line % 40) * 16
    // Row 0 is excepted, or the first page would hold nothing but the heading.
    if (line && line % 40 === 0) pdf.addPage()
    row.forEach((text, place) => {
      const { at, ends } = columns[place] as { at: number; ends?: true }
      // Where a column ends at 500, a text 30 wide starts at 470. Without the line break option a
      // long text could wrap into the row below.
      if (text) pdf.text(text, ends ? at - pdf.widthOfString(text) : at, top, { lineBreak: false })
    })
  })
  // The last parts come after the end is asked for, so the Buffer is put together only when the
  // stream has finished.
  pdf.end()
  await done
  return Buffer.concat(parts)
}

/** So many pages that show the same line again and again: a small file, however many they are. */
export function repeatedPage(pages: number, line = '01/11/2026 Rent 100.00', size = 9) {
  // Sixty lines, each 12 points below the other, from 780 down to 72 on a page 800 high.
  const lines = `BT /F ${size} Tf 40 780 Td ${`(${line}) Tj 0 -12 Td `.repeat(60)}ET`
  // All pages point to object 4 for their content, so one more page costs a short entry and not
  // another sixty lines.
  const drawn = Array.from(
    { length: pages },
    () => '<</Type/Page/Parent 2 0 R/MediaBox[0 0 600 800]/Resources<</Font<</F 3 0 R>>>>/Contents 4 0 R>>',
  )
  // The order is fixed, as objects are numbered by their place from 1: catalog, page list, font,
  // content, then the pages from 5 on. The length counts characters, which equals bytes as long as
  // the line is plain ASCII.
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Count ${pages}/Kids[${drawn.map((_, place) => `${place + 5} 0 R`).join(' ')}]>>`,
    '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>',
    `<</Length ${lines.length}>>stream\n${lines}\nendstream`,
    ...drawn,
  ]
  const body = objects.map((object, place) => `${place + 1} 0 obj${object}endobj\n`)
  // There is no table of offsets, so a reader has to find the objects by going through the file.
  // The size is one more than the objects, because numbering begins at 0.
  return Buffer.from(`%PDF-1.4\n${body.join('')}trailer<</Size ${objects.length + 1}/Root 1 0 R>>\n%%EOF`)
}
