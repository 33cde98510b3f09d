/*
 * Checks how sure provenBy is of a record for papers of many kinds, against one set of books made
 * beforehand. Records are kept under short names, and found turns the results back into those
 * names with their confidence. The books are shared, so the order counts: the last test gives the
 * tea its bill, which lowers what the table before it expects.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { RecordLink } from '../../../model/money/papers'
import { poisha } from '../../../model/poisha'
import { type Document, Documents, fileDocument } from '../../documents'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import { addPlace, openBooks } from '../testing'
import { provenBy } from './proven-entry'

const taka = (amount: number) => poisha(amount * 100)

let company: StaffedCompany
const records: Record<string, RecordLink> = {}

beforeAll(async () => {
  company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company, { books_from: '2026-10-01' })
  const place_id = await addPlace(company)
  const supplier = await owner.rpc('acc.party.add', { name: 'Meghna Paper Mills Ltd', role: 'supplier' })
  // A reference is left empty unless given, so only the entry named numbered can be found by its
  // number.
  const pay = async (key: string, date: string, amount: number, more = {}, ref = '') => {
    const card = { place_id, amount_p: taka(amount), account_id: '6090', ...more }
    const { id } = await owner.rpc('acc.quick.post', 'cost', card, date, { ref })
    records[key] = `acc_journal:${id}`
  }
  await pay('tea', '2026-11-10', 480)
  await pay('rent of October', '2026-10-05', 30_000)
  await pay('rent of November', '2026-11-05', 30_000)
  await pay('numbered', '2026-11-12', 9000, { party_id: supplier.id }, 'B-118')
  // 9,500 was paid and 500 kept as tax, so the bill to match it says 10,000.
  await pay('tax kept', '2026-11-14', 9500, { tds_p: taka(500), party_id: supplier.id })
  const invoice = await owner.rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-7', issued_on: '2026-11-03', party_id: null, party_name: 'Aarong' },
    ...{ account_id: '4010', value_p: taka(1000), vat_bp: null, service_from: null, service_to: null },
  })
  // An invoice is proven through its journal entry, so it is that id, not the invoice's, that
  // provenBy gives back.
  const { journal } = await owner.rpc('acc.invoice.get', invoice.id)
  records.invoice = `acc_journal:${journal.id}`
  await owner.rpc('acc.founder.capture', {
    ...{ kind: 'director_loan', person_id: company.ids.farhana, place_id },
    ...{ amount_p: taka(70_000), date: '2026-11-02' },
  })
  const [loan] = (await owner.rpc('acc.founder.list')).instruments
  records.loan = `acc_instrument:${loan?.id}`
})
afterAll(() => company.close())

/**
 * Files a new paper each time, dated 11 November unless the case says otherwise. These papers are
 * never linked, so they don't change the next result.
 */
const found = (paper: Partial<Document>) =>
  company.inside(call => {
    const filed = { title: 'Scan', type: 'bill', personId: '', module: 'hub', issued: '2026-11-11' } as const
    const nameOf = (record: string) => Object.keys(records).find(key => records[key] === record)
    return provenBy(call, fileDocument(call, { ...filed, ...paper })).map(({ record, confidence }) => [
      nameOf(record),
      confidence,
    ])
  })

// The amount alone gives 70 less a point for each day, up to 10: tea is 1 day away and gets 69,
// the rent of November 6 days and gets 64, while October's is beyond the 20 days. With the name it
// starts from 85, so 3 days leave 82. The number with the amount gives 95, but a number with
// another amount and no name gives nothing.
test.each<[what: string, paper: Partial<Document>, expected: [string, number][]]>([
  ['a bill by its amount', { fields: { amount: '480.00' } }, [['tea', 69]]],
  ['the nearest of each month', { fields: { amount: '30,000' } }, [['rent of November', 64]]],
  [
    'its number and amount, however typed',
    { fields: { amount: '9,000', bill_no: 'b-118' } },
    [['numbered', 95]],
  ],
  [
    'a bill of which tax was kept',
    { fields: { amount: '10,000' }, words: 'meghna paper mills' },
    [['tax kept', 82]],
  ],
  [
    'an invoice of the company',
    { type: 'invoice', fields: { amount: '1,150', invoice_no: 'INV-7' } },
    [['invoice', 95]],
  ],
  ['an agreement by the name in it', { type: 'deal', words: 'loan farhana akter' }, [['loan', 65]]],
  ['another amount', { fields: { amount: '481' } }, []],
  ['the number of another supplier', { fields: { amount: '12', bill_no: 'B-118' } }, []],
  ['a paper of another sort', { type: 'policy', fields: { amount: '480' } }, []],
])('what a paper proves is found by %s', (_what, paper, expected) => {
  // The whole list is compared, so a second, less likely record would fail a case too.
  expect(found(paper)).toEqual(expected)
})

test('what has a bill already is less likely, and waits for none', async () => {
  const bill = { type: 'bill', fields: { amount: '480' } } as const
  const { id } = company.inside(call =>
    fileDocument(call, { title: 'Tea', personId: '', module: 'hub', issued: '2026-11-10', ...bill }),
  )
  await company.as('ayesha').rpc('acc.docs.link', records.tea as RecordLink, { doc_id: id })
  // 70 less 1 day is 69, and the bill it has by now takes off another 20.
  expect(found(bill)).toEqual([['tea', 49]])
  // nor is it suggested for what it proves by now
  company.inside(call => expect(provenBy(call, call.records(Documents).need(id))).toEqual([]))
})
