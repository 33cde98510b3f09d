/*
 * Tests the reading of papers from both ends: what is told from bare words, and what a stored
 * upload gives to the search. The upper tests hand text or a file name straight to readFacts
 * through one helper with a fixed day, fixed people and a fixed company. The middle ones build
 * office files, spreadsheets and PDFs in memory and give them to readText, some under a limit of
 * time or memory. The last two upload to a staffed company, where time has to pass before a
 * search, as files are read by a later job.
 */
import { execFileSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { strToU8, Zip, ZipDeflate, zipSync } from 'fflate'
import { afterAll, expect, test } from 'vitest'
import type { DocumentView } from '../../../model/documents/hub'
import { MB } from '../../kernel/files/receive-file'
import { openPdf, pdfFile, write } from '../../kernel/pdf/document'
import { upgradeRecords } from '../../kernel/store/tables'
import { openStaffedCompany } from '../../testing'
import { Documents } from '../documents'
import { forgetNumbers } from '../forget-numbers'
import { readDocument } from './read-document'
import { readFacts } from './read-facts'
import { readsScans, readText } from './read-text'

/**
 * Made as the module loads, so that the cleanup finds it even on a machine where the scan test is
 * skipped.
 */
const folder = mkdtempSync(join(tmpdir(), 'vkx-scan-'))
afterAll(() => rmSync(folder, { recursive: true }))

/**
 * The day is fixed because a date after it can't be a date of issue. Both people have names of
 * several words, as a single word never identifies anybody. The same holds for the company:
 * "Padma" alone proves nothing, "Padma Garments Limited" does.
 */
const context = {
  today: '2026-12-01',
  people: [
    { id: 'rafi', name: 'Md. Rafi Islam' },
    { id: 'lipi', name: 'Lipi Akter' },
  ],
  company: ['Padma', 'Padma Garments Limited'],
}
/**
 * The default name looks like a camera's, so titleOf passes over it and takes the title from the
 * kind or the text. A test that is about file names gives its own.
 */
const told = (text: string, fileName = 'IMG_2041.jpg') =>
  readFacts({ text, scanned: false, fileName, ...context })

// Some rows rest on one detail. "Sub total 500" is passed over, so the memo comes to 575. "US$"
// becomes USD, while an amount in taka gets no currency. For "11/2026" periodIn puts "1/" in front
// and reads 1/11/2026, day first, which gives Nov 2026. In the last row two people are named, and
// no kind is found, so the confidence is exactly 0.
test.each([
  [
    'GAZIPUR CITY CORPORATION\nTrade Licence\nLicence No: GCC/2026/118\nDate of issue: 01/07/2026. Valid until 30/06/2027.',
    { type: 'trade_licence', issued: '2026-07-01', expires: '2027-06-30', title: 'Trade licence' },
  ],
  [
    'INVOICE\nInvoice No. TT-2211  Date 12 Nov 2026\nGrand total Tk 84,000.00 due by 12 Dec 2026',
    {
      type: 'invoice',
      issued: '2026-11-12',
      title: 'Invoice TT-2211',
      fields: { invoice_no: 'TT-2211', amount: '84,000.00' },
    },
  ],
  [
    'To whom it may concern. This experience certificate says that Md Rafi Islam worked here from 01/02/2020.',
    { personId: 'rafi', type: 'exit_paper' },
  ],
  [
    'গাজীপুর সিটি কর্পোরেশন ট্রেড লাইসেন্স মেয়াদ ৩০/০৬/২০২৭ পর্যন্ত',
    { type: 'trade_licence', expires: '2027-06-30', language: 'bn' },
  ],
  [
    'National Identity Card. Date of Birth: 1 Jan 1990. Issue Date: 12 Mar 2019',
    { type: 'nid', issued: '2019-03-12' },
  ],
  ['National Identity Card. Date of Birth 1 Jan 1990', { type: 'nid', title: 'NID' }],
  [
    'CASH MEMO\nMemo No. 42\nSub total 500\nVAT 75.00\nTotal Tk. 575/-',
    { type: 'bill', fields: { bill_no: '42', amount: '575' } },
  ],
  [
    'GREEN HOUSE LTD\nTIN: 123456789012\nTAX INVOICE\nGrand total Tk 1,150.00',
    { type: 'invoice', fields: { tin: '123456789012', amount: '1,150.00' } },
  ],
  ['Receipt\nAmount: 20\nTotal due: US$20.00', { fields: { amount: '20.00', currency: 'USD' } }],
  [
    'Mushak 9.1 VAT return\nTax period: November 2026\nDate 12/12/2026',
    { type: 'vat_return', fields: { period: 'Nov 2026' } },
  ],
  [
    'National Board of Revenue\nVALUE ADDED TAX RETURN FORM\nMushak-9.1\nTax period: November 2026',
    { type: 'vat_return' },
  ],
  ['গণপ্রজাতন্ত্রী বাংলাদেশ সরকার\nজাতীয় রাজস্ব বোর্ড\nমূল্য সংযোজন কর দাখিলপত্র\nমূসক-৯.১', { type: 'vat_return' }],
  ['Treasury challan\nfor the month of 11/2026', { type: 'challan', fields: { period: 'Nov 2026' } }],
  [
    'Treasury challan\nDeposit of tax deducted at source from salary for January 2027',
    { type: 'challan', fields: { period: 'Jan 2027' } },
  ],
  ['ক্যাশ মেমো\nমোট ৪৮০ টাকা', { type: 'bill', fields: { amount: '480' } }],
  ['Lipi Akter and Md. Rafi Islam had lunch', { type: 'other', confidence: 0 }],
])('%s', (text, facts) => {
  // Compares just the facts that a row names, also inside its fields: whatever else was read
  // neither helps nor fails it.
  expect(told(text)).toMatchObject(facts)
})

// The first row passes although it writes the name differently: companyWords drops "M/S" and turns
// "Limited" into "ltd" on both sides. The last row names the company as well, but "Father" tells
// of a person, which outweighs that.
test.each<[string, object, isSure: boolean]>([
  ['M/S PADMA GARMENTS LTD. is a Registered Taxpayer', { type: 'company_tin' }, true],
  ['Md. Rafi Islam is a Registered Taxpayer', { type: 'tax_paper', personId: 'rafi' }, false],
  ['Padma Rani Das is a Registered Taxpayer', { type: 'tax_paper' }, false],
  ['GREEN HOUSE LTD is a Registered Taxpayer', { type: 'tax_paper' }, false],
  ["PADMA GARMENTS LTD. is a Registered Taxpayer. Father's Name: A. Das", { type: 'tax_paper' }, false],
])('a certificate of a tax number is the company’s only where it names that: %s', (named, facts, isSure) => {
  // The heading has to stand within the first 300 letters to count as that of a certificate.
  const top =
    "National Board of Revenue\nTaxpayer's Identification Number (TIN) Certificate\nTIN : 123456789012"
  // Two traps for every row: the company's name in an address, which must not count as the
  // holder's, and the printed reminder, whose "Return of Income" would look like a paper about
  // income if PRINTED_NOTES weren't taken out first.
  const rest =
    'Address: Padma Garments Limited, Dhaka\nA Taxpayer is liable to file the Return of Income under the Income-tax Act'
  const read = told(`${top}\nThis is to certify that ${named}\n${rest}`)
  expect(read).toMatchObject(facts)
  // A company's certificate starts at 0.85 and gains 0.07 for the tax number found on it, which
  // makes 0.92.
  expect((read.confidence ?? 0) > 0.8).toBe(isSure)
})

// Each paper names the company, and some even under the right heading, yet all tell of tax, pay or
// income. Taken for the company's certificate, they would be shown to more people than they
// should.
test.each<[paper: string, fileName?: string]>([
  [
    'Certificate of tax deducted at source\nThis is to certify that Padma Garments Limited has deducted income tax of Tk 25,000 from the salary of Md. Rafi Islam.\nGross salary Tk 12,00,000',
    'Certificate.pdf',
  ],
  ['Tax certificate\nName: Padma Garments Limited\nEmployee: Md. Rafi Islam\nSalary Tk 12,00,000'],
  ['Acknowledgement of return\nMd. Rafi Islam\nEmployer name: Padma Garments Limited'],
  ['Acknowledgement of return\nName: Padma Garments Limited\nTotal income Tk 90,00,000', 'eTIN.pdf'],
  [
    'TIN Certificate\nThis is to certify that Padma Garments Limited is a Registered Taxpayer\nIts income was Tk 90,00,000',
  ],
])('a paper that tells of income is no certificate of a tax number, whomever it names: %s', (text, name) => {
  // This line holds words that TAX_OF_SOMEBODY looks for, so a paper taken for a plain certificate
  // turns into a tax paper.
  const number = "\nTaxpayer's Identification Number: 123456789012"
  expect(told(text + number, name).type).toBe('tax_paper')
  // Without the number the exact kind is left open; it just must not be one of these two.
  expect(told(text, name).type).not.toMatch(/^(company_tin|certificate)$/)
})

// Each piece feeds some pattern that could start anew at every place: dates, amounts, words, or a
// sentence that never ends.
test.each(['word ', 'a', '1', ' ', '1/2/', 'name@', 'তারিখ ', 'Date: ', 'Tk 1,'])(
  'the longest text is understood at once, also one of nothing but “%s”',
  piece => {
    // 400,000 letters are the most that readText lets through. Where the length of a piece doesn't
    // divide that evenly, repeat drops the fraction.
    const start = performance.now()
    told(piece.repeat(400_000 / piece.length))
    expect(performance.now() - start).toBeLessThan(2000)
  },
)

test.each([
  ['Tax invoice (Mushak 6.3).pdf', 'invoice'],
  ['Mushak-6.3_Green House.pdf', 'invoice'],
  ['কর চালানপত্র.pdf', 'invoice'],
  ['ট্রেজারি চালান.pdf', 'challan'],
  ['Tax certificate of a supplier.pdf', 'challan'],
  ['Income tax challan.pdf', 'challan'],
  ['Salary tax challan Oct.pdf', 'challan'],
  ['TDS certificate BTMC.pdf', 'challan'],
  ['Withholding tax return Q1.pdf', 'tax_return'],
  ['Salary tax certificate Rafi.pdf', 'pay_change'],
  ['Trade licence fee receipt.pdf', 'bill'],
  ['Trade licence.pdf', 'trade_licence'],
  ['Rental agreement of the store.pdf', 'lease'],
  ['VAT return October.pdf', 'vat_return'],
  ['Certificate of incorporation.pdf', 'incorporation'],
  ['Contract and invoice.pdf', 'contract'],
  ['Tax return 2026.pdf', 'tax_paper'],
  ['e-TIN certificate.pdf', 'tax_paper'],
])('“%s” is what its last word says, whatever that is for', (fileName, type) => {
  // With an empty text the name is all there is to weigh. It can never make a paper the company's
  // tax certificate, as that needs the company named in the text: hence the e-TIN certificate is a
  // tax paper.
  expect(told('', fileName).type).toBe(type)
})

test('a day of birth is no date of a paper, also where it stands below its title', () => {
  // The day lies in the past, so without the look at the words before it, issuedOn would fall back
  // on it as the first past date. The second text checks that a line break in between is bridged.
  for (const text of ['Date of Birth 1 Jan 1990', 'Date of Birth:\n1 Jan 1990'])
    expect(told(`Passport\n${text}`).issued).toBeUndefined()
})

test('a name that somebody gave a file stays its title', () => {
  // The text calls itself an invoice, but a given name is returned before the kind is asked for;
  // merely its ending is cut off.
  expect(told('Invoice No. 7', 'Thread for line 4.pdf').title).toBe('Thread for line 4')
})

test('a small office file that unfolds to more than it says takes no memory for that', async () => {
  const file = { name: 'Notes.docx', mime: '' }
  // A refusal counts as an empty text here, since the test is about memory and not about how the
  // file is turned down.
  const read = (parts: Buffer) => readText(parts, file).catch(() => ({ text: '' }))
  // the first one also loads what reads them
  await read(officeFile(1, 1))
  // This is the highest use so far, in kilobytes, and it never falls. Whatever is loaded or built
  // after this line counts against the limit.
  const before = process.resourceUsage().maxRSS
  expect((await read(officeFile(200, 1))).text).toBe('')
  // 100 MB, half of the 200 that the file really unfolds to.
  expect(process.resourceUsage().maxRSS - before).toBeLessThan(100 * 1024)
})

test('a Word file is read without a tree of its marks, which a small one can hold millions of', async () => {
  const read = (body: string) =>
    readText(zipped({ 'word/document.xml': `<w:document><w:body>${body}</w:body></w:document>` }), {
      name: 'Notes.docx',
      mime: '',
    })
  // The empty mark at the start must not open a text. The two numbers, one hexadecimal and one
  // decimal, are a Bangla letter and its vowel sign, and the end of the paragraph gives the line
  // break.
  const words =
    '<w:p><w:pPr><w:t/></w:pPr><w:r><w:t>Fire &amp; safety</w:t><w:tab/><w:t xml:space="preserve"> &#x9b2;&#2494;</w:t></w:r></w:p>'
  const before = process.resourceUsage().maxRSS
  // Five million marks of 6 letters are about 30 MB, which is below the limit for unfolding. The
  // words come last, so all marks have to be passed before them.
  const { text } = await read('<w:r/>'.repeat(5_000_000) + words)
  expect(text).toBe('Fire & safety\t লা\n')
  expect(process.resourceUsage().maxRSS - before).toBeLessThan(400 * 1024)
})

test('a small spreadsheet that would fill the memory is refused', async () => {
  const read = (sheets: string[], shared = '') =>
    readText(workbookOf(sheets, shared), { name: 'Sheet.xlsx', mime: '' })
  // A full table up to J400000 has 400,000 × 10 = 4,000,000 cells. One such sheet stays below
  // MOST_CELLS, three make 12,000,000 and exceed it.
  const far = '<row r="400000"><c r="J400000"><v>1</v></c></row>'
  expect((await read([far])).text).toContain('1')
  await expect(read([far, far, far])).rejects.toThrow('too large')
  // All 4,000 cells point to the same shared text of 30,000 letters: 120,000,000 written out, more
  // than the 104,857,600 that checkLetters allows.
  const shown = Array.from({ length: 4000 }, (_, at) => `<row><c r="A${at + 1}" t="s"><v>0</v></c></row>`)
  await expect(read([shown.join('')], 'long '.repeat(6000))).rejects.toThrow('repeats too much')
  // what reads it would begin these anew with each step
  for (const endless of ['<c r='.repeat(1_000_000), `<!--${'>'.repeat(1_000_000)}`])
    await expect(read([endless])).rejects.toThrow('without an end')
})

test('the attendance of ten thousand people in a month is read as far as a text goes', async () => {
  const rows = Array.from({ length: 300_000 }, (_, at) => `<row><c r="A${at + 1}"><v>${at + 1}</v></c></row>`)
  const { text } = await readText(workbookOf([rows.join('')], ''), { name: 'Attendance.xlsx', mime: '' })
  expect(text.startsWith('1\n2\n3\n')).toBe(true)
  // The limit of rows ends it, not that of letters: the numbers up to 50001 with their line breaks
  // take about 289,000 of the 400,000.
  expect(text.endsWith('\n50001')).toBe(true)
})

test('times and small rates in a spreadsheet are read as it shows them', async () => {
  // Days are counted whole and times as parts of a day: 0.3958 × 24 is 9.5, so 09:30, and 0.5972 ×
  // 24 is 14.33, so 14:20. The third cell has the same style as the second but no fraction, and
  // shows no time.
  const roster = [
    ['<v>0.395833333333333</v>', 1],
    ['<v>46392.5972222222</v>', 2],
    ['<v>46392</v>', 2],
    ['<v>0.00004</v>', 0],
  ].map(([value, style], at) => `<c r="${'ABCD'[at]}1" s="${style}">${value}</c>`)
  const { text } = await readText(workbookOf([`<row r="1">${roster.join('')}</row>`], ''), {
    ...{ name: 'Roster.xlsx', mime: '' },
  })
  expect(text).toBe('09:30\t2027-01-05 14:20\t2027-01-05\t0.00004')
})

/**
 * Every cell of type "s" that points to 0 shows the one shared text. A cell's style is its place
 * in the cellXfs list, counted from 0.
 */
function workbookOf(sheets: string[], shared: string) {
  const links = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships'
  // Numbers start at 1 and must agree in three places: the sheet's link, its relationship and the
  // name of its part.
  const each = (draw: (number: number) => string) => sheets.map((_sheet, at) => draw(at + 1)).join('')
  return zipped({
    'xl/workbook.xml': `<workbook xmlns:r="${links}"><sheets>${each(number => `<sheet name="${number}" sheetId="${number}" r:id="r${number}"/>`)}</sheets></workbook>`,
    'xl/_rels/workbook.xml.rels': `<Relationships><Relationship Id="texts" Type="${links}/sharedStrings" Target="sharedStrings.xml"/><Relationship Id="styles" Type="${links}/styles" Target="styles.xml"/>${each(number => `<Relationship Id="r${number}" Type="${links}/worksheet" Target="worksheets/sheet${number}.xml"/>`)}</Relationships>`,
    // plain, a time, a day with a time
    'xl/styles.xml':
      '<styleSheet><cellXfs><xf numFmtId="0"/><xf numFmtId="20"/><xf numFmtId="22"/></cellXfs></styleSheet>',
    'xl/sharedStrings.xml': `<sst><si><t>${shared}</t></si></sst>`,
    ...Object.fromEntries(
      sheets.map((rows, at) => [
        `xl/worksheets/sheet${at + 1}.xml`,
        `<worksheet><sheetData>${rows}</sheetData></worksheet>`,
      ]),
    ),
  })
}

const zipped = (files: Record<string, string>) =>
  Buffer.from(zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)]))))

/** Holds so many MB of spaces, and says that it is less. */
function officeFile(size: number, said: number) {
  const pieces: Uint8Array[] = []
  // Nothing here runs in the background, so the pieces are complete once the zip has ended.
  const zip = new Zip((_error, piece) => pieces.push(piece))
  const text = new ZipDeflate('word/document.xml')
  zip.add(text)
  const spaces = Buffer.alloc(MB, ' ')
  // The same 1 MB is pushed again and again, and the last push closes the part. Built in one go,
  // the spaces would themselves use up the memory that the test measures.
  for (let place = 1; place <= size; place++) text.push(spaces, place === size)
  zip.end()
  // The pieces are joined first, because the size to overwrite lies in the central directory, 24
  // bytes after the start of its entry. The packed data stays as it was.
  const file = Buffer.concat(pieces)
  // in the list at the end, which readers go by
  file.writeUInt32LE(said * MB, file.lastIndexOf('PK\x01\x02') + 24)
  return file
}

test.runIf(readsScans)('a page as large as a field is read like any other', async () => {
  // 9,000 points are 125 inches, or 25,000 dots a side at 200 dots an inch. The page has no words,
  // so pdfText takes it for a scan and draws it no longer than LONG_SIDE.
  const page = '<</Type/Page/Parent 2 0 R/MediaBox[0 0 9000 9000]>>'
  const objects = ['<</Type/Catalog/Pages 2 0 R>>', '<</Type/Pages/Kids[3 0 R]/Count 1>>', page]
  const body = objects.map((object, place) => `${place + 1} 0 obj\n${object}\nendobj\n`).join('')
  const content = Buffer.from(`%PDF-1.4\n${body}trailer<</Size 4/Root 1 0 R>>\n%%EOF`)
  expect(await readText(content, { name: 'a.pdf', mime: 'application/pdf' })).toMatchObject({ scanned: true })
})

test.runIf(readsScans)('a scanned page is read in both languages', async () => {
  const pdf = openPdf({ title: 'Scan', now: new Date() })
  write(pdf, 18).text('Fire Licence of Padma Garments').moveDown().text('ঢাকা জেলা প্রশাসকের কার্যালয়')
  const file = await pdfFile(pdf, 'scan')
  writeFileSync(join(folder, 'page.pdf'), Buffer.from(file.b64, 'base64'))
  // Drawing the page as a picture takes its text away, so the words can come from recognition
  // alone. With -singlefile the picture is named page.png, without a page number.
  execFileSync('pdftoppm', [
    '-r',
    '170',
    '-png',
    '-singlefile',
    join(folder, 'page.pdf'),
    join(folder, 'page'),
  ])
  const scan = { name: 'scan.png', mime: 'image/png', content: readFileSync(join(folder, 'page.png')) }
  const { text, facts } = await readDocument(scan, context)
  expect(text).toContain('Fire Licence of Padma Garments')
  expect(text).toContain('জেলা')
  expect(facts).toMatchObject({ type: 'fire_licence' })
})

test('an upload is found by a word inside it, and identity papers by none', async () => {
  const company = openStaffedCompany()
  const send = (name: string, text: string) =>
    company
      .as('farhana')
      .rpc('documents.upload', { name, mime: 'text/plain', b64: Buffer.from(text).toString('base64') })
  await send('notes.txt', 'Minutes of the canteen committee: more lentils')
  await send('NID Rafi.txt', 'National ID 1990123456789')
  await send('IMG_7.txt', 'National Identity Card of Somebody 1990123450000')
  // Lets the reading job run; until then an upload has no words to be found by.
  await company.pass({ minutes: 1 })
  const farhana = company.as('farhana')
  const find = async (q: string, view: DocumentView = 'review') =>
    (await farhana.rpc('documents.list', { view, q })).items.map(({ title }) => title)
  // The beginning of a word is enough to find "lentils", and the title is the file's name without
  // its ending.
  expect(await find('lentil')).toEqual(['notes'])
  expect(await find('nid')).toEqual(['NID Rafi'])
  expect(await find('1990123')).toEqual([])
  const { items } = await farhana.rpc('documents.list', { view: 'review' })
  await farhana.rpc(
    'documents.accept',
    items.map(({ id }) => id),
  )
  // Accepting the papers changes nothing about this, so the search now covers all of them and not
  // just those to be sorted.
  expect(await find('1990123', 'all')).toEqual([])

  // one that only looked like an identity paper is read after all
  const scan = items.find(({ file }) => file?.name === 'IMG_7.txt')?.id ?? ''
  await farhana.rpc('documents.save', { id: scan, type: 'policy' })
  await company.pass({ minutes: 1 })
  // The word stands in the text and not in the name, so finding it shows that the change of type
  // had the file read.
  expect(await find('somebody', 'all')).toHaveLength(1)
  company.close()
})

test('no number of somebody’s stays in what was read of their papers, also by an earlier version', async () => {
  const company = openStaffedCompany()
  const farhana = company.as('farhana')
  const send = (name: string, text: string) =>
    farhana.rpc('documents.upload', { name, mime: 'text/plain', b64: Buffer.from(text).toString('base64') })
  const slip =
    'Pay slip for December 2026. Konabari. TIN: 4820-1642-9190, account 1017379590, bKash 01712-345678, passport EA0123456'
  await send('Pay slip.txt', slip)
  await send('Contract.txt', 'Truck to Chattogram 7700112233')
  await company.pass({ minutes: 1 })
  const find = async (q: string) => (await farhana.rpc('documents.list', { view: 'review', q })).items
  const [paid] = await find('konabari 2026')
  // Looks at the stored rows themselves, as a search that finds nothing wouldn't show what is
  // still kept in a document or its history.
  const kept = () =>
    company.inside(({ company: { db } }) =>
      JSON.stringify([
        db.all('SELECT doc FROM rec_document'),
        db.all("SELECT change FROM history WHERE kind = 'document'"),
      ]),
    )
  // Parts of the numbers, because words are split at hyphens: 4820-1642-9190 would be kept as
  // 4820, 1642 and 9190.
  const numbers = /1642|9190|1017379590|345678|0123456|7700112233/
  // Shows that the slip was read at all; otherwise the next check would pass on empty records.
  expect(kept()).toContain('konabari')
  expect(kept()).not.toMatch(numbers)

  // which kept every word
  company.inside(call => {
    const { db } = call.company
    const words = slip
      .toLowerCase()
      .match(/\w{2,}/g)
      ?.join(' ')
    db.run(
      "UPDATE rec_document SET doc = json_set(doc, '$.words', ?, '$.fields', json(?))",
      words,
      '{"tin":"482016429190"}',
    )
    db.run("UPDATE history SET change = json_set(change, '$.words', json(?))", JSON.stringify([null, words]))
    // The records are marked as older before upgradeRecords runs, so that it has something to
    // upgrade.
    db.run('UPDATE kind SET version = 2 WHERE name = ?', Documents.name)
    upgradeRecords(db, call.modules.kinds)
    forgetNumbers(call)
  })
  expect(kept()).not.toMatch(numbers)
  expect(await find('9190')).toEqual([])
  // The update above gave the slip's words to every document, so others may be found too. The slip
  // itself has to come back just as it was before.
  expect(await find('konabari 2026')).toContainEqual(paid)

  // a bill is found by its number, also where nobody knew that it was one
  const [bill] = await find('Contract')
  // As a contract its number was left out of the words; saved as a bill, the file is read again
  // and the number kept.
  await farhana.rpc('documents.save', { id: bill?.id ?? '', type: 'bill' })
  await company.pass({ minutes: 1 })
  expect((await company.as('ayesha').rpc('documents.list', { q: '7700112233' })).items).toMatchObject([
    { title: 'Contract' },
  ])
  company.close()
})
