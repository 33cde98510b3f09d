/*
 * Tests sorting from end to end, through the same calls a user makes: statements are uploaded,
 * proposals listed, previewed, approved or rejected, and the account totals compared. Each test
 * starts with a new company that has a bank account and a director's own card. Helpers fill it and
 * find proposals by how their text begins, since an id is made from the proposal and can't be
 * written down beforehand. Amounts in calls are in poisha, those in statements and totals in taka.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { SortRequest } from '../../../model/money/sorting'
import { poisha } from '../../../model/poisha'
import { fileDocument } from '../../documents'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { sent } from '../bank/statement-files'
import { Lines } from '../ledger/ledger-records'
import { accountTotals, addPlace, openBooks } from '../testing'

let company: StaffedCompany
let bank: string
let card: string
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  bank = await addPlace(company)
  const { ayesha, farhana, rafi } = company.ids
  card = await addPlace(company, { kind: 'personal', name: 'Own card', holder_person_id: ayesha })
  // The two differ in what they may do: Farhana can record, Rafi can only look. Lipi gets nothing
  // here, which a later test relies on.
  for (const [person, accounting] of [
    [farhana, 'lead'],
    [rafi, 'view'],
  ] as const)
    await company.as('ayesha').rpc('people.access.rules', person, { areas: { accounting }, deny: [] })
})
afterEach(() => company.close())

const accountant = () => company.as('farhana')

/** Lines of November, in taka. */
async function arrive(at: string, lines: [day: number, text: string, amount: number][]) {
  // The balance column has to follow from the amounts: after a line of -45,000 it says 955,000.
  let held = 1_000_000
  const rows = lines.map(([day, text, amount]) => {
    held += amount
    return `${String(day).padStart(2, '0')}/11/2026,${text},${amount},${held}`
  })
  const file = sent(`${at}.csv`, ['Date,Details,Amount,Balance', ...rows].join('\n'))
  const preview = await accountant().rpc('acc.import.preview', file)
  // The upload takes the columns as the preview guessed them, so these tests also rest on that
  // guess being right.
  const spec = preview.kind === 'table' ? preview.guess : undefined
  await accountant().rpc('acc.import.upload', { place_id: at, profile: { spec } }, file)
}

const listed = (request: SortRequest = { scope: 'all' }, who = 'farhana') =>
  company.as(who).rpc('acc.sort.list', request)
const proposed = async (request?: SortRequest) => (await listed(request)).items.map(({ view }) => view.what)
/**
 * Where nothing begins so, the empty id is sent on and gets refused as stale, which fails the test
 * at the call that uses it.
 */
const idOf = async (what: string) =>
  (await listed()).items.find(({ view }) => view.what.startsWith(what))?.id ?? ''

/** Rent was paid and sorted in October's way, a customer owes 50,000, and Ayesha's card paid for ink. */
async function aMonthToSort() {
  const owner = company.as('ayesha')
  // The word RENT in this rule is what turns the line “OFFICE RENT” into “Sort to Rent”.
  await owner.rpc('acc.rule.create', { name: 'Rent', dir: 'out', account_id: '6020', words: ['RENT'] })
  // 5,000,000 poisha are the 50,000 taka that arrive from Nordic on the 4th, so that line can be
  // matched with this item.
  await owner.rpc('acc.openitem.add', {
    ...{ dir: 'in', amount_p: 5_000_000, account_id: '4010', label: 'Nordic', ref: '', expected_on: '' },
    vat_bp: 0,
  })
  // 900,000 poisha are 9,000 taka, the amount on Bill 12 below. This one cost therefore brings two
  // proposals: the bill as its proof, and the loan from Ayesha, who holds the card.
  const ink = { place_id: card, amount_p: poisha(900_000), account_id: '6090' }
  await accountant().rpc('acc.quick.post', 'personal_account', ink, '2026-11-02', { ref: '' })
  // The third line fits neither the rule nor what Nordic owes, so no list of proposals may contain
  // it.
  await arrive(bank, [
    [3, 'OFFICE RENT', -45_000],
    [4, 'FROM NORDIC', 50_000],
    [5, 'NOBODY KNOWS', -700],
  ])
  company.inside(call =>
    fileDocument(call, {
      ...{ title: 'Bill 12', type: 'bill', personId: '', module: 'hub', access: 'owners' },
      ...{ by: company.ids.farhana, issued: '2026-11-01', fields: { amount: '9,000' } },
    }),
  )
}

test('what is proposed is listed where it belongs, and only as far as somebody may approve it', async () => {
  await aMonthToSort()
  const [rent, nordic, proof, loan] = [
    ...['Sort to Rent', 'Pays Nordic', 'Proof for Entry JV/2026/0001, 2 Nov 2026: Office supplies'],
    "Make it part of Ayesha Rahman's loan to the company",
  ]
  expect(await proposed()).toEqual([rent, nordic, proof, loan])
  expect(await proposed({ scope: 'bank', place_id: bank })).toEqual([rent, nordic])
  // The card is a personal account, which the bank scope leaves out even when it is asked for by
  // id.
  expect(await proposed({ scope: 'bank', place_id: card })).toEqual([])
  expect(await proposed({ scope: 'directors', place_id: card })).toEqual([loan])
  expect(await proposed({ scope: 'documents' })).toEqual([proof])
  expect(await proposed({ scope: 'bills' })).toEqual([proof])
  // The loan is missing because month's end isn't among the scopes that loanProposals answers.
  expect(await proposed({ scope: 'close' })).toEqual([rent, nordic, proof])
  const allowed = async (who: string) => (await listed(undefined, who)).items.map(one => one.can_confirm)
  // The last one is the loan: it needs FINANCE, which Farhana's role doesn't bring.
  expect(await allowed('farhana')).toEqual([true, true, true, false])
  // the bill isn't Money's yet, nor theirs
  expect(await allowed('rafi')).toEqual([false, false, false])
  expect(await outcome(listed(undefined, 'lipi'))).toBe('forbidden')
  // Rafi can list this proposal and read its id, but approving needs the right to record money.
  expect(await outcome(company.as('rafi').rpc('acc.suggestions.approve', [await idOf('Pays')]))).toBe(
    'forbidden',
  )
})

test('a payment of tax is known by its challan, where it is what was owed', async () => {
  const supplier = await company.as('ayesha').rpc('acc.party.add', { name: 'Meghna', role: 'supplier' })
  // 1,900,000 poisha are paid and 100,000 held back as tax, so 1,000 taka are owed to the tax
  // office.
  const bill = { place_id: bank, amount_p: poisha(1_900_000), account_id: '6090', party_id: supplier.id }
  await accountant().rpc('acc.quick.post', 'cost', { ...bill, tds_p: poisha(100_000) }, '2026-10-20', {
    ref: '',
  })
  const lines: [number, string, number][] = [
    [9, 'NBR', -1000],
    [10, 'NBR', -900],
  ]
  await arrive(bank, lines)
  company.inside(call => {
    // Both lines get a challan of their own amount, so having a challan can't be what tells them
    // apart.
    for (const [day, , amount] of lines)
      fileDocument(call, {
        ...{ title: 'Challan', type: 'challan', personId: '', module: 'hub', access: 'owners' },
        ...{ by: company.ids.farhana, issued: '2026-11-08' },
        fields: { amount: String(-amount), challan_no: `T-${day}` },
      })
  })
  // Only the line of 1,000 equals the tax that is owed; the one of 900 has its challan and still
  // gets no proposal.
  expect(await proposed({ scope: 'bank' })).toEqual(['Paid Supplier tax (TDS)'])
  await accountant().rpc('acc.suggestions.approve', [await idOf('Paid')])
  // The cost stays at 19,000 + 1,000 = 20,000: paying the tax settles a debt and adds no cost.
  expect(accountTotals(company)).toMatchObject({ 6090: 20_000 })
  // With the 1,000 paid nothing is left on 2130, and the totals don't name it any more.
  expect(accountTotals(company)).not.toHaveProperty('2130')
})

test('month’s end offers the paper that proves a payment', async () => {
  const paid = { place_id: bank, amount_p: poisha(900_000), account_id: '6090' }
  const { id } = await accountant().rpc('acc.quick.post', 'cost', paid, '2026-11-02', { ref: '' })
  company.inside(call =>
    fileDocument(call, {
      ...{ title: 'Bill 12', type: 'bill', personId: '', module: 'hub', access: 'owners' },
      ...{ by: company.ids.farhana, issued: '2026-11-01', fields: { amount: '9,000' } },
    }),
  )
  // The bill is from the day before the payment and has the same 9,000 taka. Nobody has linked the
  // two yet: the month's view offers the match by itself.
  const [line] = (await accountant().rpc('acc.place.month.get', bank, '2026-11')).lines
  expect(line).toMatchObject({ journal_id: id, match: { title: 'Bill 12' } })
})

test('a cost that a bank line brings is a department’s, where somebody says so', async () => {
  // No rule knows PAPER, so the line is found in the inbox and decided by hand below.
  await arrive(bank, [[3, 'PAPER', -500]])
  const [line] = (await accountant().rpc('acc.review.inbox', 'all')).lines
  const { depts } = await accountant().rpc('acc.bank.options', line?.id ?? '')
  const dept_id = depts[0]?.id ?? 'sales'
  await accountant().rpc(
    'acc.bank.decide',
    line?.id ?? '',
    { kind: 'category', account_id: '6090', dept_id },
    {},
  )
  const found = company.inside(call => call.records(Lines).find({ account: '6090' }))
  // The list must match in length as well: one ledger line on this account, with the department
  // that was chosen.
  expect(found).toMatchObject([{ dept: dept_id }])
})

test('a preview shows the very entry that approving posts, and leaves nothing behind', async () => {
  await aMonthToSort()
  const before = accountTotals(company)
  const id = await idOf('Sort to Rent')
  // Rafi can't approve, yet may see what approving would post.
  const preview = await company.as('rafi').rpc('acc.sort.preview', id)
  // The number is 0002 because the cost on the card already took 0001.
  expect(preview).toMatchObject({
    error: '',
    entries: [
      {
        ...{ no: 'JV/2026/0002', date: '2026-11-03', waits: false },
        lines: [
          { label: 'City Bank', dc: 'C', amount_p: 4_500_000 },
          { label: 'Rent', dc: 'D', amount_p: 4_500_000 },
        ],
      },
    ],
  })
  // The id holds the whole proposal, so getting the same one again shows that the line is still
  // unsorted and its proposal unchanged.
  expect([accountTotals(company), await idOf('Sort to Rent')]).toEqual([before, id])

  expect(await accountant().rpc('acc.suggestions.approve', [id])).toEqual({ approved: 1, skipped: [] })
  const { lines } = await accountant().rpc('acc.place.get', bank, null, { changes: false })
  const entry = await accountant().rpc('acc.entry.get', lines[0]?.journal_id ?? '')
  // The number is compared too: the rehearsal must not have used up 0002.
  expect([entry.no, entry.lines]).toEqual([preview.entries[0]?.no, preview.entries[0]?.lines])
  // The id can still be read, but its line is sorted by now. As it is the only id sent, the whole
  // call is refused and doesn't answer with a skipped item.
  expect(await outcome(accountant().rpc('acc.suggestions.approve', [id]))).toBe('stale')
  expect(await accountant().rpc('acc.sort.preview', id)).toMatchObject({
    error: /sorted this line/,
    entries: [],
  })
})

test('what can’t be approved stays and says why, and what was refused isn’t proposed again', async () => {
  await aMonthToSort()
  const loan = await idOf('Make it')
  const ids = [await idOf('Pays'), await idOf('Proof'), loan]
  // The loan fails for want of FINANCE, and the two before it go through all the same: 3 - 1 = 2.
  expect(await accountant().rpc('acc.suggestions.approve', ids)).toMatchObject({
    approved: 2,
    skipped: [{ why: 'This needs Finance. Ask an owner for it.' }],
  })
  await accountant().rpc('acc.suggestions.reject', await idOf('Sort to Rent'))
  // Two were approved and the rent was rejected, so the loan is all that still waits.
  expect((await proposed()).map(what => what.slice(0, 4))).toEqual(['Make'])
  expect((await accountant().rpc('acc.review.inbox', 'suggested')).lines).toEqual([])
  // A loan can't be rejected, not even by somebody who may reject other proposals.
  expect(await outcome(accountant().rpc('acc.suggestions.reject', loan))).toBe('error')
  expect(await company.as('ayesha').rpc('acc.suggestions.approve', [loan])).toMatchObject({ approved: 1 })
  // Debits count as plus and credits as minus. The bank has Nordic's 50,000 and no rent, since a
  // rejected proposal posts nothing; the 9,000 for ink is now owed to Ayesha as a loan.
  expect(accountTotals(company)).toMatchObject({ 1110: 50_000, 2030: -9000, 4010: -50_000 })
})

test('whoever approves money ahead that tells no customer is told so, as where they sort it by hand', async () => {
  const rule = { name: 'Ahead', dir: 'in', account_id: '2210', words: ['ADVANCE'] } as const
  // `as const` makes the words read-only, and the copy gives the call an ordinary list.
  await company.as('ayesha').rpc('acc.rule.create', { ...rule, words: [...rule.words] })
  await arrive(bank, [[3, 'ADVANCE', 5000]])
  const { warnings } = await accountant().rpc('acc.suggestions.approve', [await idOf('Sort to')])
  // The warning comes from decideLine, passes through carryOut and is collected by
  // approveProposals, so this covers the whole way.
  expect(warnings).toEqual([expect.stringContaining('which customer')])
})
