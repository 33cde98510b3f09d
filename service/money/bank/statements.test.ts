/*
 * Each test gets a newly opened company with one bank account, and most send statement files to it
 * as the owner would, through preview and then upload. The helpers `upload` and `bankSends` bring
 * files in, and `lines` reads back what still waits to be sorted, so most tests compare an
 * upload's counts with the lines it left. Balances matter throughout: they decide whether a file
 * is taken, which lines are already there, and whether one statement goes on from another. Long
 * files come in by steps that run only when a test lets time pass.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import type { FileData } from '../../../model/kernel/files'
import type { StatementLayout } from '../../../model/money/bank-layout'
import type { StatementUpload } from '../../../model/money/bank-statement'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { BalanceChecks } from '../places/place-records'
import { addPlace, bankSends, openBooks } from '../testing'
import { BankLines, SharedLines } from './bank-records'
import { readPdf } from './reading/read-pdf'
import { pdfFile, repeatedPage, sent, sheetFile } from './statement-files'

/**
 * Both are set anew for each test, so no id or line carries over from one to the next.
 */
let company: StaffedCompany
let bank: string
// The books are opened before the account is added to them, and its id is the place that `upload`
// and `lines` use.
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  bank = await place('City Bank')
})
afterEach(() => company.close())

/**
 * This stands below the hook that calls it, which works because hooks run only once the whole
 * module has been evaluated.
 */
const place = (name: string, more = {}) => addPlace(company, { name, ...more })

/** As the page does it: the layout that the service found, unless it knows the file. */
async function upload(file: FileData, more: Partial<StatementUpload> = {}) {
  // A PDF goes with an empty profile, a file whose layout is known with the id of that layout, and
  // any other with the guess from the preview.
  const owner = company.as('ayesha')
  const preview = await owner.rpc('acc.import.preview', file)
  const profile =
    preview.kind === 'pdf' ? {} : preview.saved ? { id: preview.saved.id } : { spec: preview.guess }
  // `more` is spread last, so a test can put its own profile or place over the ones chosen here.
  return owner.rpc('acc.import.upload', { place_id: bank, profile, ...more }, file)
}

/**
 * Only waiting lines are read, so a line that a test sorts disappears from this list just as one
 * that was taken back does.
 */
const lines = () =>
  company.inside(call =>
    call
      .records(BankLines)
      .find({ place: bank, state: 'waiting' })
      .map(({ date, amount, description }) => [date, amount, description]),
  )

/**
 * Amounts are whole poisha, with money out negative: 45,000.00 becomes -4,500,000 and 1,23,456.50
 * becomes 12,345,650.
 */
const EXPECTED = [
  ['2026-11-03', -4_500_000, 'Rent'],
  ['2026-11-12', 12_345_650, 'Café Ltd'],
  ['2026-11-13', -30_000, 'Fee'],
]

/**
 * Only three rows here are lines. The bank's name and address, the opening balance, the total and
 * the closing sentence must not come in. The balances add up: 100,000 less 45,000 is 55,000, plus
 * 123,456.50 is 178,456.50, less 300 is 178,156.50. Tests that break or extend this text count on
 * that.
 */
const CSV = `Padma Bank PLC,,,,
"12, Motijheel, Dhaka",,,,
,,,,
Txn Date,Particulars,Withdrawal,Deposit,Balance
,Opening Balance,,,"1,00,000.00"
03/11/2026,Rent,"45,000.00",,"55,000.00"
12/11/2026,Café Ltd,,"1,23,456.50","1,78,456.50"
13/11/2026,Fee,300.00,,"1,78,156.50"
,Total,"45,300.00","1,23,456.50",
This is a computer generated statement,,,,
`

/**
 * Each form says the same three lines in another way, so one expectation serves them all. The
 * files are made by functions because the PDF has to be awaited. In the spreadsheet, dates are day
 * numbers: 46,329 is 3 November 2026. In the PDF, the row with only “Ltd” continues the words of
 * the row above it and is no line of its own.
 */
const FORMS: [string, () => Promise<FileData> | FileData][] = [
  ['a CSV with the bank’s address above it', () => sent('a.csv', CSV)],
  ['the encoding of old Windows', () => sent('a.csv', CSV, 'latin1')],
  [
    'values that a spreadsheet is told to take as texts',
    () => sent('a.csv', CSV.replaceAll(/"([\d,.]+)"/g, '="$1"')),
  ],
  ['UTF-16 that doesn’t say so', () => sent('a.csv', CSV, 'utf16le')],
  [
    'newest first, one signed column, points for thousands',
    () =>
      sent(
        'a.csv',
        'Date;Details;Amount;Balance\n13-Nov-26 10:14;Fee;-300,00;178.156,50\n12-Nov-26 09:00;Café Ltd;123.456,50;178.456,50\n03-Nov-26 18:30;Rent;(45.000,00);55.000,00\n',
      ),
  ],
  [
    'Bangla',
    () =>
      sent(
        'a.csv',
        'তারিখ\tবিবরণ\tখরচ\tজমা\tব্যালেন্স\n০৩/১১/২০২৬\tRent\t৪৫,০০০.০০\t\t৫৫,০০০.০০\n১২/১১/২০২৬\tCafé Ltd\t\t১,২৩,৪৫৬.৫০\t১,৭৮,৪৫৬.৫০\n১৩/১১/২০২৬\tFee\t৩০০\t\t১,৭৮,১৫৬.৫০\n',
      ),
  ],
  [
    'a spreadsheet with its own dates and marks of Dr and Cr',
    () =>
      sent(
        'a.xlsx',
        sheetFile([
          ['Padma Bank'],
          ['Date', 'Narration', 'Amount', 'Dr/Cr', 'Balance'],
          [46_329, 'Rent', 45_000, 'DR', 55_000],
          [46_338, 'Café Ltd', 123_456.5, 'CR', 178_456.5],
          [46_339, 'Fee', 300, 'DR', 178_156.5],
        ]),
      ),
  ],
  [
    'a PDF',
    async () =>
      sent(
        'a.pdf',
        await pdfFile(
          [
            ['Date', 'Particulars', 'Cheque No', 'Withdrawal', 'Deposit', 'Balance'],
            ['', 'Balance B/F', '', '', '', '1,00,000.00'],
            ['03 Nov 2026', 'Rent', '', '45,000.00', '', '55,000.00'],
            ['12 Nov 2026', 'Café', '', '', '1,23,456.50', '1,78,456.50'],
            ['', 'Ltd', '', '', '', ''],
            ['13 Nov 2026', 'Fee', '', '300.00', '', '1,78,156.50'],
          ],
          [
            { at: 40 },
            { at: 110 },
            { at: 240 },
            { at: 370, ends: true },
            { at: 450, ends: true },
            { at: 550, ends: true },
          ],
        ),
      ),
  ],
]

// Every form is sent twice, since a form that is read correctly but not recognised again would
// double the books.
describe('statements as banks make them', () => {
  test.each(FORMS)('%s', async (_form, file) => {
    // The file is made once and sent twice, so both uploads carry the same content.
    const sentFile = await file()
    expect(await upload(sentFile)).toMatchObject({ status: 'imported', new_lines: 3, dup_lines: 0 })
    expect(lines()).toEqual(EXPECTED)
    expect(await upload(sentFile)).toMatchObject({ status: 'imported', new_lines: 0, dup_lines: 3 })
    // The repeat leaves no second import in the list, and still three lines.
    const { items } = await company.as('ayesha').rpc('acc.import.list', {})
    expect([items.length, lines().length]).toEqual([1, 3])
  })
})

test('titles that nobody knows are found by the rows under them', async () => {
  const owner = company.as('ayesha')
  // The balances fit the guess as well: 900 and 50 in make 950.
  const short = 'Tran Dt,Remarks,Debit Amt,Credit Amt,Bal\n03/11/2026,Rent,100,,900\n04/11/2026,Tea,,50,950\n'
  expect(await upload(sent('short.csv', short))).toMatchObject({ status: 'imported', new_lines: 2 })
  // No title here is a word for a date or an amount that the layout could go by, so the rows below
  // have to show where the titles are. `headerRow` counts from 1: two rows stand above, so it is
  // 3.
  const strange = `My bank,,,\nAccount 17,,,\nQuando,Cosa,Quanto,Resto\n${short.split('\n')[1]}\n05/11/2026,Tea,1,2\n`
  const preview = await owner.rpc('acc.import.preview', sent('strange.csv', strange))
  expect(preview).toMatchObject({ header: ['Quando', 'Cosa', 'Quanto', 'Resto'], guess: { headerRow: 3 } })
})

test('a known layout is used where it reads the days of the file, and a corrected file is read anew', async () => {
  const owner = company.as('ayesha')
  const titles = 'Date,Details,Debit,Credit,Balance'
  // This upload makes the layout known. The 14 can't be a month, so the dates are read with the
  // day first.
  await upload(sent('a.csv', `${titles}\n03/11/2026,Rent,100,,900\n14/11/2026,Tea,10,,890\n`))
  // The titles are the same but the dates are written the other way round, so the layout just
  // learned must not be offered for this file.
  const other = sent('b.csv', `${titles}\n2026-11-15,Tea,10,,880\n2026-11-16,Tea,10,,870\n`)
  expect(await owner.rpc('acc.import.preview', other)).not.toHaveProperty('saved')
  expect(await upload(other)).toMatchObject({ status: 'imported', new_lines: 2 })

  // These go on from the 870 before: 50 in makes 920, and 10 out makes 910.
  const rows = `${titles}\n17/11/2026,Sale,,50,920\n18/11/2026,Tea,10,,910\n`
  const { guess } = (await owner.rpc('acc.import.preview', sent('c.csv', rows))) as { guess: StatementLayout }
  // With the two columns swapped, the second row reads as 10 in, and 920 plus 10 isn't 910, so the
  // file is set aside.
  const { money_in, money_out } = guess.columns
  const swapped = { ...guess, columns: { ...guess.columns, money_in: money_out, money_out: money_in } }
  const wrong = await upload(sent('c.csv', rows), { profile: { spec: swapped } })
  expect(wrong.status).toBe('quarantined')
  // The swapped layout is sent along once more. It could not make these rows add up, so the import
  // succeeds only if a file that replaces another is read afresh.
  const again = { profile: { spec: swapped }, replaces: wrong.import_id }
  expect(await upload(sent('d.csv', rows), again)).toMatchObject({ status: 'imported', new_lines: 2 })
})

test('a statement that doesn’t go on where the last one ended says so, unless older ones follow', async () => {
  await upload(sent('a.csv', CSV))
  // Makes a statement with a single line of 100 out on the given day, so it opened with 100 more
  // than `held`.
  const next = (name: string, day: number, held: string, more = {}) =>
    upload(sent(name, `Date,Details,Debit,Credit,Balance\n${day}/11/2026,Tea,100,,${held}\n`), more)
  // The first file ended with 178,156.50, and less 100 that is 178,056.50, so there is nothing to
  // note.
  expect((await next('b.csv', 15, '178056.50')).notes).toEqual([])
  // A file that ends with 900 opened with 1,000, which is not the 178,056.50 from before.
  expect((await next('c.csv', 16, '900')).notes).toEqual([expect.stringContaining('another account’s')])
  // This one opened with 400 where 900 was held, but `catch_up` announces older statements that
  // will fill the gap, so no note comes.
  expect((await next('d.csv', 17, '300', { catch_up: true })).notes).toEqual([])
})

test('a statement goes on where the last one ended, also after a charge that the bank dated back', async () => {
  const send = (...rows: string[]) => bankSends(company.as('ayesha'), bank, rows)
  // Rows are a date, words, an amount and the balance after it, here in taka: the account goes
  // from 1,000,000 to 955,000 and then to 935,000.
  await send('2026-10-01,Rent,-45000,955000', '2026-10-31,Gas,-20000,935000')
  const charge = '2026-10-30,Charge,-1150,953850'
  // The charge slips in before Gas, so the same Gas line now ends with 933,850 instead of 935,000.
  await send('2026-10-01,Rent,-45000,955000', charge, '2026-10-31,Gas,-20000,933850')
  // 933,850 less 50 is 933,800. The statement has to be held against the newer end of October, as
  // the older one would give a false note.
  expect(await send('2026-11-04,Fee,-50,933800')).toMatchObject({ new_lines: 1, notes: [] })
  // and within a day
  expect(await send('2026-11-04,Fee,-50,933750')).toMatchObject({ new_lines: 1, notes: [] })
})

test('what overlaps comes in once, and two equal lines are two', async () => {
  await upload(sent('a.csv', CSV))
  // The total gives way to two more fees. The first has the same day, words and amount as the fee
  // above it and differs only in its balance, 177,856.50 after 178,156.50, so it must count as a
  // line of its own.
  const later = CSV.replace(
    ',Total,"45,300.00","1,23,456.50",\n',
    '13/11/2026,Fee,300.00,,"1,77,856.50"\n14/11/2026,Fee,300.00,,"1,77,556.50"\n',
  )
  expect(await upload(sent('b.csv', later))).toMatchObject({ new_lines: 2, dup_lines: 3 })
  // without balances, words tell them apart
  const plain = 'Date,Details,Debit,Credit\n13/11/2026,FEE ,300,\n13/11/2026,Fee,300,\n13/11/2026,Tea,300,\n'
  // Without a balance column nothing shows that the file is whole, so it waits until somebody
  // types what the account held before and after.
  const kept = await upload(sent('c.csv', plain))
  expect(kept.status).toBe('quarantined')
  const owner = company.as('ayesha')
  // Both values are poisha. Three lines of 300 taka take 90,000 from 100,000, which leaves 10,000,
  // so a closing balance of 5,000 is turned down.
  const typed = (opening_p: number, closing_p: number) =>
    owner.rpc('acc.import.typed', kept.import_id, { opening_p, closing_p })
  expect((await typed(100_000, 5000)).status).toBe('quarantined')
  // The account already has two fees on the 13th. “FEE ” and “Fee” are taken for those two in
  // spite of the capitals and the space, and only Tea is new.
  expect(await typed(100_000, 10_000)).toMatchObject({
    ...{ status: 'imported', new_lines: 1, dup_lines: 2, balance_source: 'typed' },
  })
})

test('a later statement with a line in between, in another order or in other words brings only what is new', async () => {
  const owner = company.as('ayesha')
  const send = (...rows: string[]) => bankSends(owner, bank, rows)
  const fee = '2026-10-05,Fee,-500'
  // The first statement has one Fee and one Gas on the 5th. Everything after them gets another
  // balance in the next statement, so balances alone can't tell what is known.
  await send('2026-10-01,Rent,-45000,955000', `${fee},954500`, '2026-10-05,Gas,-500,954000')
  // the bank dated the cheque book back, and sorts the day by amount
  const whole = ['2026-10-01,Rent,-45000,955000', '2026-10-03,Cheque book,-575,954425']
  const day = ['2026-10-05,Sale,11500,965925', '2026-10-05,Gas,-500,965425', `${fee},964925`, `${fee},964425`]
  // Rent, Gas and one Fee are known. The cheque book, the sale and the second Fee are new,
  // although both fees look alike.
  expect(await send(...whole, ...day)).toMatchObject({ new_lines: 3, dup_lines: 3 })
  // The first three are those of the earlier statement. The rest is sorted by its words, since the
  // order among new lines is not what is tested.
  const added = lines()
    .slice(3)
    .map(([, , text]) => text)
  expect(added.sort()).toEqual(['Cheque book', 'Fee', 'Sale'])
})

test('lines that two statements have stay when one of them is taken back, sorted or not', async () => {
  const owner = company.as('ayesha')
  const half = ['2026-10-01,Rent,-45000,955000', '2026-10-05,Sale,11500,966500']
  // `half` has Rent and Sale, `whole` adds Gas, and the third upload has just Sale and Gas. So
  // each line stands in at least two of the three statements.
  const whole = [...half, '2026-10-20,Gas,-20000,946500']
  const first = await bankSends(owner, bank, half)
  const second = await bankSends(owner, bank, whole)
  const part = await bankSends(owner, bank, whole.slice(1))
  const [rent] = (await owner.rpc('acc.review.inbox', 'all')).lines
  // Rent is sorted before its first statement is taken back, which shows that a decision survives
  // as long as another statement has the line.
  await owner.rpc('acc.bank.decide', rent?.id ?? '', { kind: 'category', account_id: '6020' }, {})
  await owner.rpc('acc.import.withdraw', first.import_id, 'The whole month is there now')
  // what the account held goes only with the last statement that says so
  const heldThen = () =>
    company.inside(call =>
      call
        .records(BalanceChecks)
        .find()
        .map(({ asOf, balance }) => [asOf, balance]),
    )
  // 946,500 taka on the 20th is said by both statements that are left. What the first one said of
  // the 5th has gone with it.
  expect(heldThen()).toEqual([['2026-10-20', 94_650_000]])
  await owner.rpc('acc.import.withdraw', part.import_id, 'The whole month is there now')
  expect(heldThen()).toEqual([['2026-10-20', 94_650_000]])
  // Rent is missing here only because it is sorted and no longer waits.
  expect(lines().map(([, , text]) => text)).toEqual(['Sale', 'Gas'])
  const { items } = await owner.rpc('acc.import.list', {})
  // The statement that is left now counts all three lines as its own, though it brought only Gas
  // when it came in.
  expect(items.find(({ id }) => id === second.import_id)).toMatchObject({ new_lines: 3, missing: 0 })
  // The decision on Rent is undone first, because this time no other statement would keep the
  // line.
  await owner.rpc('acc.done.undo', [rent?.id ?? ''], 'To take the other one back too')
  await owner.rpc('acc.import.withdraw', second.import_id, 'Another account’s')
  expect([lines(), heldThen()]).toEqual([[], []])
  // earlier versions noted nothing of what overlaps: the file that has them brings them again
  await bankSends(owner, bank, half)
  const { import_id } = await bankSends(owner, bank, whole)
  // Removing the note of shared lines puts the books into the state in which nothing is known of
  // the overlap.
  company.inside(call => call.records(SharedLines).remove(import_id))
  const { items: all } = await owner.rpc('acc.import.list', {})
  // The list now has two imports that count, and the one with two lines is `half`.
  const halfAgain = all.find(({ status, new_lines }) => status === 'imported' && new_lines === 2)
  await owner.rpc('acc.import.withdraw', halfAgain?.id ?? '', 'The whole month is there now')
  // Without the note, Rent and Sale leave together with the file that brought them, and only Gas
  // stays.
  expect(lines().map(([, , text]) => text)).toEqual(['Gas'])
  // Sending the whole file again fills the gap: Rent and Sale are new, Gas is known. The next
  // sending finds nothing more to bring.
  expect(await bankSends(owner, bank, whole)).toMatchObject({ new_lines: 2, dup_lines: 1 })
  expect(await bankSends(owner, bank, whole)).toMatchObject({ new_lines: 0 })
})

test('the second of two equal charges is no twin of the first, also where an earlier version took them in', async () => {
  const owner = company.as('ayesha')
  const fee = '2026-10-05,Fee,-500'
  await bankSends(owner, bank, [`${fee},999500`])
  // The second fee differs from the first only in its balance, 998,300 against 999,500, with Gas
  // between them.
  const more = ['2026-10-05,Gas,-700,998800', `${fee},998300`]
  const { import_id } = await bankSends(owner, bank, [`${fee},999500`, ...more])
  // As above, this leaves the import without its note of what it shares, so the two fees have to
  // be told apart by other means.
  company.inside(call => call.records(SharedLines).remove(import_id))
  const found = (await owner.rpc('acc.review.inbox', 'all')).lines
  // The fees are sorted one after the other, so the second decision is made when the first is in
  // the books already.
  for (const { id } of found.filter(({ description }) => description === 'Fee'))
    await owner.rpc('acc.bank.decide', id, { kind: 'category', account_id: '7010' }, {})
  // If one fee had been left out or taken for the other, it would still be waiting next to Gas.
  expect(lines().map(([, , text]) => text)).toEqual(['Gas'])
})

test('a long statement comes in step by step; what a step lost comes with the same file', async () => {
  // A step is made to fail below, and the errors that it logs would clutter the output.
  vi.spyOn(console, 'error').mockReturnValue()
  // All 250 lines share their day, words and amount. Only the balances 10, 20 and so on up to
  // 2,500 tell them apart.
  const rows = Array.from({ length: 250 }, (_, at) => `03/11/2026,Sale,10,${10 * (at + 1)}`)
  const file = sent('long.csv', ['Date,Details,Amount,Balance', ...rows].join('\n'))
  const { import_id, ...begun } = await upload(file)
  // `new_lines` counts what the file brings in all, while `coming` tells how much of it is in,
  // which is nothing yet.
  expect(begun).toMatchObject({ new_lines: 250, dup_lines: 0, coming: { done: 0, total: 250 } })
  const next = sent('next.csv', 'Date,Details,Amount,Balance\n04/11/2026,Sale,10,2510')
  // While lines are still coming in, neither another statement nor taking this one back is
  // allowed, as both depend on which lines are there.
  expect(await outcome(upload(next))).toBe('conflict')
  const takeBack = company.as('ayesha').rpc('acc.import.withdraw', import_id, 'Not needed')
  expect(await outcome(takeBack)).toBe('conflict')

  // One step loses its rows in the stored job, so it fails each time it is tried.
  company.inside(({ company: { db } }) =>
    db.run("UPDATE job SET data = json_remove(data, '$.rows') WHERE key LIKE 'money.bank_lines:%#1'"),
  )
  await company.pass({ seconds: 1 })
  const progress = () => company.as('ayesha').rpc('acc.import.progress', import_id)
  // The other step has brought its 200 lines, and the 50 of the broken one are still outstanding.
  expect(await progress()).toEqual({ coming: { done: 200, total: 250 }, notes: [] })
  // The hours let the failing step use up its attempts. After that nothing is coming any more, and
  // a note tells what was lost.
  for (let count = 0; count < 5; count++) await company.pass({ hours: 1 })
  expect(await progress()).toEqual({ notes: [expect.stringContaining('50 lines didn’t come in')] })
  const { items } = await company.as('ayesha').rpc('acc.import.list', {})
  // The count stays at the 250 that the file has, with the lost ones told separately as `missing`.
  expect(items).toMatchObject([{ new_lines: 250, missing: 50, coming: false }])

  // Lost lines also stand in the way of closing the month, which has to end as soon as they have
  // come in.
  const blocking = async () =>
    (await company.as('ayesha').rpc('acc.close.get', '2026-11')).items.filter(({ key }) => key === 'coming')
  expect(await blocking()).toMatchObject([{ blocks: true, text: expect.stringContaining('50 lines') }])
  // Sending the same file brings just the 50 that are missing, so the account has 250 lines and
  // none twice.
  expect(await upload(file)).toMatchObject({ new_lines: 50, dup_lines: 200 })
  expect(await blocking()).toEqual([])
  expect(lines()).toHaveLength(250)
  expect(await upload(file)).toMatchObject({ new_lines: 0, dup_lines: 200 })
})

test('a statement that doesn’t add up is kept aside until it does', async () => {
  const owner = company.as('ayesha')
  // 178,456.50 less 200 is 178,256.50, but the row says 178,156.50. It is row 8 because rows count
  // from 1 and include the bank's address and the titles.
  const broken = CSV.replace('13/11/2026,Fee,300.00', '13/11/2026,Fee,200.00')
  const kept = await upload(sent('a.csv', broken))
  expect(kept).toMatchObject({ status: 'quarantined', new_lines: 0, problem: { row: 8 } })
  // One bad row holds back the whole file, also the rows above it that add up.
  expect(lines()).toEqual([])
  const shown = await owner.rpc('acc.import.get', kept.import_id)
  // `around` is an extract of the rows, so the row's number less the first number shown gives its
  // place in it.
  expect(shown.around[8 - shown.around_from]).toContain('200.00')
  // The corrected file names the one that it replaces, which then counts as superseded and no
  // longer waits for anybody.
  expect((await upload(sent('b.csv', CSV), { replaces: kept.import_id })).status).toBe('imported')
  expect((await owner.rpc('acc.import.get', kept.import_id)).status).toBe('superseded')

  // printed twice by the bank
  const twice = CSV.replaceAll('/11/2026', '/10/2026').replace(/(13\/10.*\n)/, '$1$1')
  // The fee stands in rows 8 and 9 with the same balance, so the second one is 300 off. The dates
  // are moved to October so that nothing overlaps with the lines from above.
  const doubled = await upload(sent('c.csv', twice))
  expect(doubled.problem).toMatchObject({ row: 9, cause: 'this line stands there twice' })
  const left = { row: 9, reason: 'Printed twice by the bank' }
  // Leaving out row 9 is enough for the rest to add up, and the import goes through without
  // another upload.
  expect(await owner.rpc('acc.import.exclude', doubled.import_id, left)).toMatchObject({
    ...{ status: 'imported', new_lines: 3 },
  })
})

test('a PDF of several pages, with two days a line and numbers in its words', async () => {
  const titles = [
    'SL',
    'Txn Date',
    'Value Date',
    'Description',
    'Debit (BDT)',
    'Credit (BDT)',
    'Balance (BDT)',
  ]
  // The opening balance of 1,000.00 has no date and no number, so it is no line, but the first
  // balance, 1,010.00, follows from it.
  const rows = [titles, ['', '', '', 'Balance Forward', '', '', '1,000.00 Cr']]
  for (let line = 1; line <= 90; line++) {
    const [day, held] = [String(1 + Math.floor(line / 4)).padStart(2, '0'), `${1000 + line * 10}.00 Cr`]
    rows.push([
      String(line),
      `${day}-NOV-2026`,
      `${day}-NOV-2026`,
      `Sold 2,000 of ${line}.50`,
      '0.00',
      '10.00',
      held,
    ])
    if (line % 37 === 0) rows.push(['', '', '', 'Carried Forward', '', '', held], titles)
  }
  // Figures are set by their right edge, as banks print them, so where they begin changes with
  // their length.
  const ends = [400, 475, 555].map(at => ({ at, ends: true as const }))
  const file = await pdfFile(rows, [{ at: 40 }, { at: 62 }, { at: 125 }, { at: 190 }, ...ends])
  expect(await upload(sent('a.pdf', file))).toMatchObject({ status: 'imported', new_lines: 90 })
  // The 89th line keeps 2,000 and 89.50 as part of its words, and its amount is the 10.00 from the
  // credit column, in poisha.
  expect(lines()[88]).toEqual(['2026-11-23', 1000, 'Sold 2,000 of 89.50'])
})

test('rows of a PDF are corrected as it prints them', async () => {
  const owner = company.as('ayesha')
  const file = await pdfFile(
    [
      ['Date', 'Details', 'Debit', 'Credit', 'Balance'],
      ['03/11/2026', 'Rent', '100.00', '', '900.00'],
      ['05/11/2026', 'Sale', '', '500.00', '1,300.00'],
    ],
    [{ at: 40 }, { at: 110 }, { at: 350, ends: true }, { at: 440, ends: true }, { at: 550, ends: true }],
  )
  // 900 plus 500 is 1,400, but the statement says 1,300, so a line of 100 out is missing between
  // the two.
  const { import_id, status } = await upload(sent('a.pdf', file))
  expect(status).toBe('quarantined')
  // The row goes in between Rent and Sale: 900 less 100 is 800, and 500 more is the 1,300 that is
  // printed.
  const missing = { n: 2, insert: true as const, date: '2026-11-04', description: 'Fee' }
  expect(
    await owner.rpc('acc.import.fixRow', import_id, { ...missing, amount_p: -10_000, balance_p: 80_000 }),
  ).toMatchObject({ status: 'imported', new_lines: 3 })
})

test('a file taken back leaves nothing behind, and can come in again', async () => {
  const owner = company.as('ayesha')
  const { import_id } = await upload(sent('a.csv', CSV))
  // Three things come from the file: its lines, the balance known for the account, and the
  // statement that proves the month. They are read the same way before and after.
  const checked = async () =>
    (await owner.rpc('acc.place.get', bank, null, { changes: false })).place.statement_p
  const proof = async () => (await owner.rpc('acc.place.month.get', bank, '2026-11')).statement?.title
  const title = expect.stringMatching(/^Statement up to \d+ Nov 2026 · City Bank$/)
  // 17,815,650 poisha is the last balance of the file, 178,156.50.
  expect([await checked(), await proof()]).toEqual([17_815_650, title])
  await owner.rpc('acc.import.withdraw', import_id, 'Uploaded to the wrong account')
  expect([lines(), await checked(), await proof()]).toEqual([[], null, undefined])
  // A file that was taken back must not be recognised as known, or its lines could never return.
  expect(await upload(sent('a.csv', CSV))).toMatchObject({ new_lines: 3 })
})

test('statements prove the payments of the days they cover, and those add up', async () => {
  const owner = company.as('ayesha')
  // Four costs of 700 taka are booked on the 5th, 12th, 18th and 25th, without any proof.
  for (const day of ['05', '12', '18', '25'])
    await owner.rpc(
      'acc.quick.post',
      'cost',
      { place_id: bank, amount_p: poisha(70_000), account_id: '6090' },
      `2026-11-${day}`,
      { ref: '' },
    )
  // Gives the state of the month and the days still unproven, newest first. On the way it checks
  // that the overview of all months says the same as the month itself, as both have to follow from
  // the same statements.
  const unproven = async () => {
    const { state, lines } = await owner.rpc('acc.place.month.get', bank, '2026-11')
    const [square] = (await owner.rpc('acc.evidence.grid.get')).rows[0]?.cells.slice(-2) ?? []
    expect([square?.s, square?.missing]).toEqual([state, lines.length])
    return [state, ...lines.map(({ entry_date }) => Number(entry_date.slice(8)))]
  }
  // Each row is a day, what left, and what the account held afterwards.
  const send = (name: string, rows: [day: string, out: number, held: number][]) =>
    upload(
      sent(
        name,
        [
          'Date,Details,Debit,Credit,Balance',
          ...rows.map(([day, out, held]) => `${day}/11/2026,Tea,${out},,${held}`),
        ].join('\n'),
      ),
    )
  expect(await unproven()).toEqual(['missing', 25, 18, 12, 5])
  // It covers the 25th and 26th and opened with 910, so it proves the last payment only.
  const { import_id } = await send('late.csv', [
    ['25', 10, 900],
    ['26', 10, 890],
  ])
  expect(await unproven()).toEqual(['partial', 18, 12, 5])
  // It covers the 3rd to the 10th and ends with 970, which proves the payment of the 5th. The 12th
  // lies between two statements and stays open.
  await send('early.csv', [
    ['03', 10, 990],
    ['10', 20, 970],
  ])
  expect(await unproven()).toEqual(['partial', 18, 12])
  // it goes on where the one before ended, so that nothing moved between the 10th and the 15th
  await send('middle.csv', [
    ['15', 20, 950],
    ['16', 30, 920],
  ])
  // The middle one opened with 970, where the early one ended, so the 12th counts as covered. It
  // ends with 920, but the late one opened with 910: something moved in between, and the 18th
  // stays unproven.
  expect(await unproven()).toEqual(['partial', 18])
  await owner.rpc('acc.import.withdraw', import_id, 'Uploaded to the wrong account')
  // Without the late statement the 25th is open again, while what the other two prove together
  // stays.
  expect(await unproven()).toEqual(['partial', 25, 18])
})

test('the lines of a long file that was taken back leave by and by, and nobody sorts them meanwhile', async () => {
  const owner = company.as('ayesha')
  const rows = Array.from({ length: 600 }, (_, at) => `03/11/2026,Sale,10,${10 * (at + 1)}`)
  const file = sent('long.csv', ['Date,Details,Amount,Balance', ...rows].join('\n'))
  const { import_id } = await upload(file)
  // The second lets the lines come in, as an import that is still under way can't be taken back.
  await company.pass({ seconds: 1 })
  // The id is noted while the import still stands, since the test needs a line that is on its way
  // out.
  const last = company.inside(call => call.records(BankLines).find({ import: import_id }).at(-1)?.id ?? '')
  await owner.rpc('acc.import.withdraw', import_id, 'Uploaded to the wrong account')
  const sale = { kind: 'category' as const, account_id: '4010' }
  // The line may still be stored at this moment, but no decision on it is taken any more.
  expect(await outcome(owner.rpc('acc.bank.decide', last, sale, {}))).toBe('stale')
  // The same file has to wait too, until the old lines have left.
  expect(await outcome(upload(file))).toBe('conflict')
  await company.pass({ seconds: 1 })
  expect(lines()).toEqual([])
  // Nothing of the first import is left to count as known, so all 600 are new.
  expect(await upload(file)).toMatchObject({ new_lines: 600, dup_lines: 0 })
})

test('a web page that calls itself a spreadsheet is refused with the way out', async () => {
  // The name says CSV, but the content is a web page. The message has to tell the user what to do
  // about it.
  const page = sent('a.csv', '<html><table><tr><td>Date</td><td>Debit</td></tr></table></html>')
  await expect(company.as('ayesha').rpc('acc.import.preview', page)).rejects.toThrow('save it as .xlsx')
})

test('a spreadsheet with a value a million rows away is refused before it takes any memory', async () => {
  const preview = (file: FileData) => outcome(company.as('ayesha').rpc('acc.import.preview', file))
  // XFD1048576 is the last cell that a sheet can have. The second value writes its X as a
  // character reference, and the third gives a row that reads as a thousand million if taken for a
  // number.
  for (const far of ['XFD1048576', '&#88;FD1048576', 'A1e9'])
    expect(await preview(sent('a.xlsx', sheetFile([['Date']], far)))).toBe('error')
  // The last column alone is no reason to refuse when only a few rows are spanned.
  expect(await preview(sent('a.xlsx', sheetFile([['Date']], 'XFD20')))).toBeTypeOf('object')
})

test('a line of a million values is read as far as a statement goes', async () => {
  const preview = await company
    .as('ayesha')
    .rpc('acc.import.preview', sent('a.csv', 'Date,'.repeat(1_000_000)))
  // The row is cut at 200 values. If the preview were of another kind, the expression would be
  // false and the test would fail.
  expect(preview.kind === 'table' && preview.rows[0]?.length).toBe(200)
  const titles = ['Date', 'Amount', ...Array.from({ length: 250 }, () => 'c')]
  // The first two titles stand well apart and the other 250 only 2 from each other, so the page
  // has far more columns than a statement.
  const wide = await pdfFile(
    [titles],
    titles.map((_title, place) => ({ at: place < 2 ? 1 + place * 40 : 80 + place * 2 })),
    1,
  )
  const pdf = await company.as('ayesha').rpc('acc.import.preview', sent('a.pdf', wide))
  // A PDF with too many columns isn't read, but the preview still answers instead of failing.
  expect(pdf).toMatchObject({ kind: 'pdf', pdf: { read: false } })
})

test('a PDF of endless pages is read no further than a statement goes, and says why', async () => {
  const preview = await company.as('ayesha').rpc('acc.import.preview', sent('a.pdf', repeatedPage(20_000)))
  // Reading stops at the limit, and the reason comes with the preview, so the user learns why no
  // lines are shown.
  expect(preview).toMatchObject({
    pdf: { read: false, why: expect.stringContaining('more than 50,000 lines') },
  })
})

test('a line that goes on over thousands of others is read as far as banks write', async () => {
  // None of these 45,000 rows has a date, so each continues the words of the sale above. At 225
  // characters each, they would make a description of some ten million.
  const more = `,${'and more '.repeat(25)},,\n`.repeat(45_000)
  const preview = await upload(sent('a.csv', `Date,Details,Amount,Balance\n03/11/2026,Sale,10,10\n${more}`))
  expect(preview).toMatchObject({ new_lines: 1 })
  // The words are kept up to a couple of thousand characters and the rest is dropped, while the
  // line itself comes in.
  expect(String(lines()[0]?.[2])).toMatch(/^Sale and more .{1900,2400}$/)
})

test('a small PDF of half a million words lets others have their turn', async () => {
  const figures = Array.from({ length: 60 }, (_, at) => 100 + at).join(' ')
  // Each line has two titles and 60 figures with wide gaps between them, so there are very many
  // words to place in a file that is small.
  const statement = repeatedPage(100, ['Date', 'Amount', figures].join(' '.repeat(9)), 2)
  let longest = 0
  let last = performance.now()
  // The timer can run only when the reading gives way, so the longest gap between two ticks is the
  // longest time that others had to wait.
  const watch = setInterval(() => {
    longest = Math.max(longest, performance.now() - last)
    last = performance.now()
  })
  const began = performance.now()
  expect(await readPdf(statement)).toHaveLength(11_999)
  clearInterval(watch)
  // The gap is measured against the whole time and not in milliseconds, so the test holds on slow
  // and fast machines alike.
  expect(longest).toBeLessThan((performance.now() - began) / 4)
})

test('a statement that was saved without its Bangla letters says so', async () => {
  // Question marks stand where the Bangla letters were. They can't be brought back, so the note
  // names the format that keeps them.
  const content = 'Date,Details,Amount,Balance\n03/11/2026,???? ?????,10,10\n'
  const { notes } = await upload(sent('a.csv', content))
  expect(notes).toEqual([expect.stringContaining('“CSV UTF-8”')])
})

test('lines from before the books stay out, and own accounts belong to their holder', async () => {
  // Only the first line moves, to a day before the books begin. It is left out and mentioned in a
  // note, while the other two come in.
  const early = await upload(sent('a.csv', CSV.replaceAll('03/11/2026', '30/06/2026')))
  expect(early).toMatchObject({ new_lines: 2, notes: [expect.stringContaining('1 line from before')] })
  // The account belongs to Rafi, so not even the owner may upload to it.
  const card = await place('Rafi’s card', { kind: 'personal', holder_person_id: company.ids.rafi })
  expect(await outcome(upload(sent('b.csv', CSV), { place_id: card }))).toBe('forbidden')
  // Holding an account of his own doesn't let Rafi see the company's imports.
  expect(await outcome(company.as('rafi').rpc('acc.import.list', {}))).toBe('forbidden')
})
