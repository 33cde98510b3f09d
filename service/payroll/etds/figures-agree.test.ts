/*
 * Checks that one saved month comes to the same figures wherever it is told: the year's list, the
 * eTDS file, the salary sheet, the pay slip and the certificate. Each test opens a company anew,
 * saves November 2026 with changed lines, and reads the finished files back instead of the records
 * behind them. The second test does so for an advance, which must not count as income yet.
 */
import { readSheet } from 'read-excel-file/node'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { ofEachHead } from '../../../model/payroll/salary-line'
import { pdfjs } from '../../kernel/pdf/pdfjs'
import { lineOf, openPayingCompany, type PayingCompany } from '../testing'

const MONTH = '2026-11'
let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/**
 * Reads the first page alone. Blank pieces are dropped, so an empty cell takes up no place when
 * figures are counted from a word.
 */
const wordsOf = async (b64: string) => {
  const { getDocument } = await pdfjs()
  const pdf = await getDocument({ data: Uint8Array.from(Buffer.from(b64, 'base64')), verbosity: 0 }).promise
  const { items } = await (await pdf.getPage(1)).getTextContent()
  return items.flatMap(item => ('str' in item && item.str.trim() ? [item.str] : []))
}

test('whatever tells of a month comes to the same', async () => {
  await company.pay(company.ids.rafi, 80_000, '2026-07-01')
  await company.save(MONTH, lines =>
    lines
      .filter(({ name }) => name.startsWith('Rafi'))
      .map(line => ({
        ...line,
        a: { ...line.a, bonus: '1,234.56', pf: 2_000, noth: 500 },
        ...{ tin: '481200350117', pfe: 2_000, loan: 1_000 },
      })),
  )
  // 80,000 and a bonus; 2,500 more are income that doesn't reach him. The tax was worked out without them
  const [total, tax] = [83_735, 3_000]
  const { id } = lineOf(await company.load(MONTH), 'Rafi')
  const farhana = company.as('farhana')

  const { rows } = await farhana.rpc('legacy:apiPayYear', '2026-07')
  expect(rows).toMatchObject([{ m: MONTH, total, tax }])
  const file = await farhana.rpc('legacy:apiPayEtds', id, MONTH)
  // Name, TIN and 11 pay heads come first, which puts the total at 13 and the tax at 14.
  expect((await readSheet(Buffer.from(file.b64, 'base64')))[1]?.slice(13, 15)).toEqual([total, tax])
  const sheet = await wordsOf((await farhana.rpc('payroll.sheet.pdf', MONTH)).b64)
  const sums = sheet.slice(sheet.indexOf('Total') + 1)
  // Basic, allowances and bonus come first, so 3 to 8 run from gross to take-home. 80,000 and the
  // bonus, rounded to 1,235, make 81,235; with 2,000 and 500 that is 83,735. Take-home is 81,235
  // less 3,000 tax, 2,000 fund and 1,000 loan.
  expect(sums.slice(3, 9)).toEqual(['81,235', '2,500', '83,735', '3,000', '3,000', '75,235'])

  const order = { id, date: '2026-12-01', paid: '', seal: false, to: '', pur: '' }
  const slip = await farhana.rpc('legacy:apiPayDoc', { ...order, kind: 'slip', per: MONTH })
  expect(JSON.stringify(slip.paper)).toContain('"75,235"')
  const certificate = await farhana.rpc('legacy:apiPayDoc', { ...order, kind: 'cert', per: '2026-07' })
  expect(JSON.stringify(certificate.paper)).toContain('"83,735"')
})

test('an advance is told as income once, with the pay that it is kept back from', async () => {
  await company.save(MONTH, lines =>
    lines.map(line =>
      line.name.startsWith('Rafi')
        ? { ...line, tin: '481200350117', a: { ...line.a, bonus: 20_000 }, bs: { adv: 20_000 } }
        : // whoever gets nothing else is told of later
          { ...line, a: { ...ofEachHead(() => 0), bonus: 5_000 }, bs: { adv: 5_000 }, tax: 0 },
    ),
  )
  const { id } = lineOf(await company.load(MONTH), 'Rafi')
  const farhana = company.as('farhana')
  const { b64 } = await farhana.rpc('legacy:apiPayEtds', id, MONTH)
  const [, declared] = await readSheet(Buffer.from(b64, 'base64'))
  // Were the advance of 20,000 declared now, the total would be 62,000.
  expect([declared?.[3], declared?.[13]]).toEqual([0, 42_000])
  const order = { id, date: '2026-12-01', paid: '', seal: false, to: '', pur: '' }
  const certificate = await farhana.rpc('legacy:apiPayDoc', { ...order, kind: 'cert', per: '2026-07' })
  expect(JSON.stringify(certificate.paper)).not.toContain('62,000')
  const { made } = await farhana.rpc('legacy:apiPaySave', MONTH, { run: 1, lines: [], off: [], make: true })
  // The others have a total but no income, so no file is made for them.
  expect(made?.n).toBe(1)
})
