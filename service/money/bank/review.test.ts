/*
 * Takes bank lines through their whole life in a test company: a statement is uploaded, its lines
 * wait in the inbox, a decision books or links them, and undoing brings them back. The hooks open
 * a new company with a bank and a wallet for each test and close it afterwards, so the shared
 * variables hold the current test's places. `arrive` has to run before `decide`, which finds its
 * line by the description. Statement lines and account totals are in taka, while most amounts
 * given to the calls are in poisha, a hundredth of that. In the totals debits are positive and
 * credits negative.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { BankDecision } from '../../../model/money/bank-review'
import { spreadPayment } from '../../../model/money/open-items'
import { PAY_HEADS, type PayHead } from '../../../model/payroll/salary-line'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { Months } from '../close/month-records'
import { post } from '../ledger/post'
import { accountTotals, addPlace, bookJournal, openBooks } from '../testing'
import { type Rule, RuleEvents, Rules } from './bank-records'
import { sent } from './statement-files'

let company: StaffedCompany
let bank: string
let wallet: string
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  bank = await place('City Bank')
  wallet = await place('bKash', { kind: 'bkash' })
})
afterEach(() => company.close())

const owner = () => company.as('ayesha')
const place = (name: string, more = {}) => addPlace(company, { name, ...more })

/** Lines of a day in November and what moved, in taka, with balances that fit. */
async function arrive(at: string, lines: [day: number, text: string, amount: number][], month = '11') {
  // Every statement starts from 1,000,000 and adds up from there: after -45,000 the printed
  // balance is 955,000. The test of a closed month relies on this start, as it opens the books
  // with the same sum.
  let held = 1_000_000
  const rows = lines.map(([day, text, amount]) => {
    held += amount
    // The text goes into the CSV without quotes, so a description with a comma in it would shift
    // the cells behind it.
    return `${String(day).padStart(2, '0')}/${month}/2026,${text},${amount},${held}`
  })
  const file = sent(`${at}.csv`, ['Date,Details,Amount,Balance', ...rows].join('\n'))
  // The upload uses the layout that the preview guessed, as somebody would who accepts it
  // unchanged. The count is checked at once, so a statement whose lines aren't all taken as new
  // fails here and not at some later total.
  const preview = await owner().rpc('acc.import.preview', file)
  const spec = preview.kind === 'table' ? preview.guess : undefined
  expect(await owner().rpc('acc.import.upload', { place_id: at, profile: { spec } }, file)).toMatchObject({
    new_lines: lines.length,
  })
}

const waiting = async () => (await owner().rpc('acc.review.inbox', 'all')).lines
/**
 * The description has to match exactly, and of several lines with the same text the first in the
 * inbox is meant. Without a match the call goes out with an empty id, so a misspelt text shows in
 * what the call answers, not here.
 */
async function decide(text: string, decision: BankDecision, more = {}) {
  const line = (await waiting()).find(({ description }) => description === text)
  return owner().rpc('acc.bank.decide', line?.id ?? '', decision, more)
}
/**
 * Gives description, confidence and label of each waiting line. A line without a suggestion shows
 * `undefined` twice, which tests use to prove that nothing is proposed.
 */
const suggested = async (who = 'ayesha') =>
  (await company.as(who).rpc('acc.review.inbox', 'all')).lines.map(({ description, suggestion }) => [
    description,
    suggestion?.confidence,
    suggestion?.proposal.label,
  ])

/**
 * Accounts that come back to zero are missing from the result, so a `toEqual` on it also proves
 * that nothing is left on any other account.
 */
const accounts = () => accountTotals(company)

test('each way a line can go books it once, and undoing brings the line back', async () => {
  const director = company.ids.ayesha
  // 500,000 poisha are the 5,000 taka of the audit line, and the reference stands in that line's
  // text. Both fit, so the line is booked when it arrives and is found in the done list without a
  // decision.
  await owner().rpc('acc.openitem.add', {
    ...{ dir: 'out', amount_p: 500_000, account_id: '6110', label: 'Auditor', ref: 'A-17', expected_on: '' },
  })
  await arrive(bank, [
    [2, 'Rent', -45_000],
    [3, 'NORDIC KNIT', 90_000],
    [4, 'From Ayesha', 200_000],
    [5, 'NBR A-CHALLAN', -2000],
    [6, 'Audit fee A-17', -5000],
    [7, 'To bKash', -10_000],
  ])
  await arrive(wallet, [[8, 'From bank', 10_000]])
  await decide('Rent', { kind: 'category', account_id: '6020' })
  await decide('NORDIC KNIT', { kind: 'category', account_id: '4010', vat_bp: 0 })
  await decide('From Ayesha', {
    kind: 'founder',
    new: { kind: 'director_loan', person_id: director, name: '' },
  })
  await decide('NBR A-CHALLAN', { kind: 'tax', what: 'salary_tds', challan: 'T-1' })
  // it names what was expected, so nobody had to
  expect((await owner().rpc('acc.done.list', 't1', {})).items).toMatchObject([
    { description: 'Audit fee A-17' },
  ])
  // Read before the transfer is decided, because the lines leave the inbox then and undoing needs
  // the id of one of them.
  const all = await waiting()
  await decide('To bKash', { kind: 'transfer', place_id: wallet })
  // both sides at once
  expect(await waiting()).toEqual([])
  // The bank holds -45,000 + 90,000 + 200,000 - 2,000 - 5,000 - 10,000 = 228,000, and the wallet
  // the 10,000 that left it. A transfer booked once for each statement would show here as 218,000
  // and 20,000.
  expect(accounts()).toEqual({
    ...{ 1110: 228_000, 1120: 10_000, 2030: -200_000, 2140: 2000, 4010: -90_000, 6020: 45_000, 6110: 5000 },
  })
  expect((await owner().rpc('acc.openitems.list')).items).toEqual([])

  // Undoing one side of the transfer frees the line on the other statement too. The bank is back
  // at 238,000, since the 10,000 no longer left it.
  await owner().rpc('acc.done.undo', [all[0]?.id ?? ''], 'It was something else')
  expect((await waiting()).map(({ description }) => description).sort()).toEqual(['From bank', 'To bKash'])
  expect(accounts()).toMatchObject({ 1110: 238_000 })
  const { lines } = await owner().rpc('acc.place.get', bank, null, { changes: false })
  const audit = lines.find(({ amount_p }) => amount_p === -500_000)
  expect((await owner().rpc('acc.entry.get', audit?.journal_id ?? '')).source).toMatchObject({
    words: 'From a bank statement',
    bank: [
      { description: 'Audit fee A-17', place: 'City Bank', value_date: '2026-11-06', amount_p: -500_000 },
    ],
  })
  // Deleting the entry instead of undoing the line has the same effect on both ends: the expected
  // payment is open again, and the audit line joins the two lines of the transfer in the inbox.
  await owner().rpc('acc.entry.delete', audit?.journal_id ?? '', 'Not ours')
  expect((await owner().rpc('acc.openitems.list')).items).toHaveLength(1)
  expect(await waiting()).toHaveLength(3)
})

/** Worked out on paper first: 1,15,000 with 15 % in it is 1,00,000 sold and 15,000 of VAT. */
test('a sale has the VAT in it that the line says, by hand, by a rule and as expected', async () => {
  // Expects 230,000 taka, twice what the line “A PART” brings, so that matching it settles one
  // half and has to split the VAT of that half alone.
  await owner().rpc('acc.openitem.add', {
    ...{ dir: 'in', amount_p: 23_000_000, account_id: '4010', label: 'Support', ref: '', expected_on: '' },
  })
  await arrive(bank, [
    [2, 'AARONG', 115_000],
    [3, 'NORDIC KNIT', 50_000],
    [4, 'A PART', 115_000],
  ])
  await decide('AARONG', { kind: 'category', account_id: '4010' })
  expect(accounts()).toMatchObject({ 4010: -100_000, 2110: -15_000 })
  // The whole 50,000 goes to sales because the decision names a rate of zero; the one before it
  // named none and got 15 %. `always` makes a rule of it, which the suggestions further down
  // depend on.
  await decide('NORDIC KNIT', { kind: 'category', account_id: '4010', vat_bp: 0 }, { always: true })
  expect(accounts()).toMatchObject({ 4010: -150_000, 2110: -15_000 })
  const [{ key = '' } = {}] = (await owner().rpc('acc.openitems.list')).items
  const part = { amount_p: poisha(11_500_000), vds_p: poisha(0), tds_p: poisha(0) }
  await decide('A PART', { kind: 'match', keys: [key], parts: { [key]: part } })
  // The 115,000 matched to the expected income split like a direct sale: another 100,000 sold and
  // 15,000 of VAT.
  expect(accounts()).toMatchObject({ 4010: -250_000, 2110: -30_000 })

  const own = await place('Ayesha', { kind: 'personal', holder_person_id: company.ids.ayesha })
  await arrive(own, [
    [5, 'CUSTOMER', 115_000],
    [6, 'ADVANCE', 10_000],
  ])
  await decide('CUSTOMER', { kind: 'category', account_id: '4010' })
  await decide('ADVANCE', { kind: 'category', account_id: '2210' })
  // A sale that lands on a director's own account has VAT in it as well. The 10,000 on 2210 are
  // money paid ahead and stay whole.
  expect(accounts()).toMatchObject({ 4010: -350_000, 2110: -45_000, 2210: -10_000 })

  await arrive(bank, [
    [10, 'NORDIC KNIT 2', 60_000],
    [11, 'AARONG 2', 60_000],
  ])
  const [nordic, aarong] = await waiting()
  // `vat_bp` counts hundredths of a percent, so 1500 is 15 %. The first rate comes from the rule;
  // the second line gets the usual one, as the earlier sale named none.
  expect(nordic?.suggestion?.proposal.decision).toMatchObject({ account_id: '4010', vat_bp: 0 })
  expect(aarong?.suggestion?.proposal.decision).toMatchObject({ account_id: '4010', vat_bp: 1500 })
  // what somebody typed of a cost can name a rate too, which says nothing
  const cost = { place_id: bank, amount_p: poisha(900_000), account_id: '6110', vat_bp: 1500 }
  await owner().rpc('acc.quick.post', 'cost', cost, '2026-11-12', { ref: '' })
  await arrive(bank, [[12, 'SHAHID AND CO', -9000]])
  const audit = (await waiting()).find(({ amount_p }) => amount_p < 0)
  await decide('SHAHID AND CO', audit?.suggestion?.proposal.decision as BankDecision)
  await arrive(bank, [[14, 'SHAHID AND CO', -8000]])
  const again = (await waiting()).find(({ amount_p }) => amount_p < 0)
  // `toEqual` is needed here: it fails if the suggestion for a cost carries a `vat_bp`, which
  // `toMatchObject` would let pass.
  expect(again?.suggestion?.proposal.decision).toEqual({ kind: 'category', account_id: '6110' })
  // a rule isn't confirmed by a line with other VAT in it
  await decide('NORDIC KNIT 2', { kind: 'category', account_id: '4010', vat_bp: 500 })
  // The line was booked with 5 % where the rule says none. Counting that as a confirmation would
  // strengthen a rule that somebody has just departed from.
  expect((await owner().rpc('acc.rule.list')).items).toMatchObject([{ vat_bp: 0, confirmations: 0 }])
})

/** Worked out on paper first: sales of November are exempt, those of December have 15 % in them. */
test('rules and earlier lines say nothing of VAT that nobody chose, whichever month they are from', async () => {
  // The exemption ends with November. The same kind of sale is therefore without VAT in the first
  // statement and has 15 % in it in the second, which shows whether a rate was remembered or
  // looked up for the day.
  const exemption = { sro: '147/2026', registration: '', from: '2026-11-01', to: '2026-11-30' }
  await owner().rpc('acc.vat.profile', { status: 'registered', kind: 'service', exemption })
  const goods = { kind: 'category' as const, account_id: '4020' }
  await arrive(bank, [
    [2, 'AARONG', 50_000],
    [3, 'NORDIC KNIT', 40_000],
    [4, 'BOOK FAIR', 30_000],
  ])
  // screens say of such a sale that it has none
  await decide('AARONG', { ...goods, vat_bp: 0 }, { always: true })
  await decide('NORDIC KNIT', { ...goods, vat_bp: 0 })
  await decide('BOOK FAIR', goods, { always: true })
  // 50,000 + 40,000 + 30,000 are all sales, and that holds for the line that named no rate as well
  // as for the two that named zero.
  expect(accounts()).toMatchObject({ 4020: -120_000 })

  await company.pass({ days: 30 })
  const december: [number, string, number][] = [
    [7, 'AARONG 2', 115_000],
    [8, 'NORDIC KNIT 2', 115_000],
    [9, 'BOOK FAIR 2', 11_500],
  ]
  await arrive(bank, december, '12')
  const lines = await waiting()
  // All three suggestions carry 15 %, though two of the November decisions said zero. Zero was the
  // usual rate on those days, so it counts as nothing chosen.
  expect(lines.map(({ suggestion }) => suggestion?.proposal.decision)).toMatchObject(
    december.map(() => ({ ...goods, vat_bp: 1500 })),
  )
  for (const { description, suggestion } of lines)
    await decide(description, suggestion?.proposal.decision as BankDecision)
  // 115,000 + 115,000 + 11,500 = 241,500, of which 210,000 are sales and 31,500 VAT. With the
  // 120,000 of November that makes 330,000.
  expect(accounts()).toMatchObject({ 4020: -330_000, 2110: -31_500 })
  const rules = async () =>
    (await owner().rpc('acc.rule.list')).items.map(({ vat_bp, confirmations }) => [vat_bp, confirmations])
  // Neither rule keeps a rate, not even the one made with a zero. Both count one confirmation,
  // because the December lines were booked as suggested.
  expect(await rules()).toEqual([
    [undefined, 1],
    [undefined, 1],
  ])

  // books without VAT are sold next to others, which somebody says once
  await arrive(bank, [[10, 'BOOK FAIR 3', 20_000]], '12')
  await decide('BOOK FAIR 3', { ...goods, vat_bp: 0 }, { always: true })
  // In December zero differs from the usual 15 %, so this time it is a choice. It makes a third
  // rule with the rate in it and leaves the two others as they were.
  expect(await rules()).toEqual([
    [undefined, 1],
    [undefined, 1],
    [0, 0],
  ])
})

// Four rules in the older shape, in which each had a rate, are brought up to date. A rate survives
// where it differs from the usual one on the day the rule was made: zero inside the exemption and
// 15 % before it are dropped, zero and 5 % before it are kept.
test('a rule of an earlier version keeps the VAT that somebody chose, not what was usual as it was made', async () => {
  const exemption = { sro: '147/2026', registration: '', from: '2026-11-01', to: '2026-11-30' }
  await owner().rpc('acc.vat.profile', { status: 'registered', kind: 'service', exemption })
  const madeOn = (day: string, vat_bp: number) =>
    company.inside(call => {
      const before = { name: day, words: [day], dir: 'in', account_id: '4020', vat_bp }
      const counts = { confirmations: 5, active: true, auto: true, posted: 3 }
      // Runs the latest upgrade step by hand on the old shape, since `add` expects a rule as it is
      // today.
      const rule = Rules.upgrades?.at(-1)?.({ ...before, ...counts }) as Rule
      const { id } = call.records(Rules).add(rule)
      // The event gives the day on which the rule was made. Without it that day would stand only
      // in the rule's name and words, and the usual rate of that time couldn't be told.
      call.records(RuleEvents).add({ rule: id, action: 'created', by: '', at: `${day}T09:00:00.000Z` })
    })
  madeOn('2026-11-10', 0)
  madeOn('2026-10-10', 0)
  madeOn('2026-10-11', 1500)
  madeOn('2026-10-12', 500)
  const { items } = await owner().rpc('acc.rule.list')
  expect(items.map(({ vat_bp }) => vat_bp)).toEqual([undefined, 0, undefined, 500])
  const [first] = items
  // The same zero that was dropped above is kept when somebody saves it on purpose. The rule goes
  // back to learning, although it came with five confirmations.
  await owner().rpc('acc.rule.save', first?.id ?? '', { ...EMPTY_RULE, words: ['2026-11-10'], vat_bp: 0 })
  expect((await owner().rpc('acc.rule.list')).items[0]).toMatchObject({ vat_bp: 0, status: 'learning' })
})

/**
 * Stands below the test that uses it, which works because the test's function runs only after the
 * whole module has been loaded.
 */
const EMPTY_RULE = { name: 'Exempt goods', dir: 'in', account_id: '4020' } as const

/**
 * Worked out on paper first: a bill of 23,000 is 20,000 and 3,000 of VAT. Of 5,750 that comes back, 5,000 comes off
 * the cost and 750 off the VAT to claim; half of 11,500 that was expected does the same.
 */
test('what a supplier pays back takes along the VAT that was claimed on their bill', async () => {
  const { id: party_id } = await owner().rpc('acc.party.add', { name: 'Karim Traders', role: 'supplier' })
  const bill = { place_id: bank, amount_p: poisha(2_300_000), account_id: '5010', vat_p: poisha(300_000) }
  await owner().rpc('acc.quick.post', 'paid_bill', { ...bill, party_id }, '2026-10-20', { ref: 'K-1' })
  const goods = { kind: 'category' as const, account_id: '5010' }
  await owner().rpc('acc.openitem.add', {
    ...{
      dir: 'in',
      amount_p: 1_150_000,
      account_id: '5010',
      label: 'Karim Traders',
      ref: '',
      expected_on: '',
    },
  })
  await arrive(bank, [
    [3, 'KARIM TRADERS RETURNED', 5750],
    [4, 'A HALF', 5750],
    [5, 'A SHOP', 1000],
  ])
  const [returned, half, shop] = await waiting()
  // Asks for the usual VAT before anything is decided. The line that names the supplier gets the
  // 15 % of their bill, and the shop, of which no bill is known, gets none.
  const usual = await Promise.all(
    [returned, shop].map(async line => (await owner().rpc('acc.bank.options', line?.id ?? '')).refund_vat_bp),
  )
  expect(usual).toEqual([1500, 0])
  await decide('KARIM TRADERS RETURNED', goods, { always: true })
  // The bill left 20,000 of cost and 3,000 of VAT to claim. The 5,750 take 5,000 and 750 off them,
  // which leaves 15,000 and 2,250.
  expect(accounts()).toMatchObject({ 5010: 15_000, 1310: 2250 })
  const [{ key = '' } = {}] = (await owner().rpc('acc.openitems.list')).items
  const part = { amount_p: poisha(575_000), vds_p: poisha(0), tds_p: poisha(0) }
  await decide(half?.description ?? '', { kind: 'match', keys: [key], parts: { [key]: part } })
  expect(accounts()).toMatchObject({ 5010: 10_000, 1310: 1500 })
  await decide('A SHOP', goods)
  // All of the shop's 1,000 comes off the cost, so the VAT to claim stays at 1,500.
  expect(accounts()).toMatchObject({ 5010: 9000, 1310: 1500 })

  await arrive(bank, [[7, 'KARIM TRADERS RETURNED 2', 2300]])
  const [again] = await waiting()
  expect(again?.suggestion?.proposal.decision).toMatchObject({ ...goods, vat_bp: 1500 })
  await decide('KARIM TRADERS RETURNED 2', { ...goods, vat_bp: 0 })
  // The suggestion offered 15 %, but the decision says zero, and the decision counts: 9,000 -
  // 2,300 = 6,700, with the VAT untouched.
  expect(accounts()).toMatchObject({ 5010: 6700, 1310: 1500 })
})

/** On paper: 57,500 for an old machine are 50,000 and 7,500 of VAT; a second one is sold for a price without VAT. */
test('a machine that is sold has VAT in its bank line, unless somebody says otherwise', async () => {
  await arrive(bank, [
    [3, 'OLD MACHINE', 57_500],
    [4, 'ANOTHER ONE', 1000],
  ])
  await decide('OLD MACHINE', { kind: 'category', account_id: '1030' })
  await decide('ANOTHER ONE', { kind: 'category', account_id: '1030', vat_bp: 0 })
  // 50,000 and the whole 1,000 make 51,000 on the machine's account. The VAT of 7,500 comes from
  // the first sale alone.
  expect(accounts()).toMatchObject({ 1030: -51_000, 2110: -7500 })
})

/** Worked out on paper first: half of 23,000 that a customer gets back is 10,000 sold less, and 1,500 of VAT. */
test('a part of what a customer is expected to get back takes its VAT along', async () => {
  await owner().rpc('acc.openitem.add', {
    ...{ dir: 'out', amount_p: 2_300_000, account_id: '4020', label: 'Returned', ref: '', expected_on: '' },
  })
  await arrive(bank, [[3, 'A HALF', -11_500]])
  const [{ key = '' } = {}] = (await owner().rpc('acc.openitems.list')).items
  // 1,150,000 poisha are the line's 11,500 taka and half of the expected 23,000. Nothing is
  // withheld, so part and line are equal.
  const part = { amount_p: poisha(1_150_000), vds_p: poisha(0), tds_p: poisha(0) }
  await decide('A HALF', { kind: 'match', keys: [key], parts: { [key]: part } })
  expect(accounts()).toEqual({ 1110: -11_500, 4020: 10_000, 2110: 1500 })
})

test('a line that pays an invoice settles it, with what the customer kept, and earns nothing once more', async () => {
  const { id } = await owner().rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-0042', issued_on: '2026-10-01', party_id: null, party_name: 'Aarong' },
    ...{
      account_id: '4010',
      value_p: poisha(10_000_000),
      vat_bp: 1500,
      service_from: null,
      service_to: null,
    },
  })
  // 1,15,000 less 15,000 VAT and 10,000 tax: the rate of today came later
  await owner().rpc('acc.tax.ruleSave', {
    ...{
      key: 'tds_services',
      setting: '500',
      effective_from: '2026-12-01',
      source: 'An SRO',
      verified: true,
    },
  })
  await arrive(bank, [[3, 'AARONG inv 0042', 90_000]])
  const [line] = await waiting()
  // Sure, because number and amount both fit, even though the line writes the invoice's number
  // without its hyphen and in small letters.
  expect(line?.suggestion).toMatchObject({
    confidence: 'sure',
    proposal: { label: 'Pays invoice INV-0042 · Aarong' },
  })
  await decide('AARONG inv 0042', line?.suggestion?.proposal.decision as BankDecision)
  expect(await owner().rpc('acc.invoice.get', id)).toMatchObject({ owed_p: 0, vds_kept_p: 1_500_000 })
  // Sales stay at the 100,000 of the invoice. Had the line been booked as income instead of
  // settling it, they would have grown by the 90,000 received.
  expect(accounts()).toMatchObject({ 4010: -100_000, 1110: 90_000, 1320: 15_000 })
  await owner().rpc('acc.done.undo', [line?.id ?? ''], 'It was another one')
  expect(await owner().rpc('acc.invoice.get', id)).toMatchObject({ owed_p: 11_500_000, receipts: [] })
  expect(await waiting()).toHaveLength(1)
})

// A cancellation that waits for approval leaves the invoice in the books, so it still looks owed.
// Proposing it to a payment that names it would settle what may be gone a moment later.
test('nothing proposes to pay an invoice while its cancellation waits for approval', async () => {
  const { id } = await owner().rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-0042', issued_on: '2026-10-05', party_id: null, party_name: 'Aarong' },
    ...{ account_id: '4010', value_p: poisha(10_000_000), vat_bp: 0, service_from: null, service_to: null },
  })
  // With October closed, taking back an invoice of that month needs a second person. In an open
  // month the call would not wait, and the state under test wouldn't arise.
  company.inside(call =>
    call.records(Months).put({ id: '2026-10', status: 'closed', fingerprint: '', closesAgain: '' }),
  )
  await owner().rpc('undo.now', 'acc.invoice', id, 'It was for somebody else')
  await arrive(bank, [[20, 'EFT INV-0042', 100_000]])
  const [line] = await waiting()
  // Looks at both ways to an invoice, the suggestion in the inbox and the list of items to choose
  // from, so that neither can offer it while the other is silent.
  const proposed = async () => [
    (await suggested()).map(([, , label]) => label),
    (await owner().rpc('acc.bank.options', line?.id ?? '')).items.length,
  ]
  expect(await proposed()).toEqual([[undefined], 0])
  const { farhana } = company.ids
  await owner().rpc('people.access.rules', farhana, { areas: { accounting: 'admin' }, deny: [] })
  const { items } = await company.as('farhana').rpc('waits.list', 'money.approval', {})
  // Turned down by somebody other than the one who asked. The invoice stands again, and both ways
  // offer it at once.
  await company.as('farhana').rpc('acc.review.discard', items[0]?.id ?? '', 'It was right')
  expect(await proposed()).toEqual([['Pays invoice INV-0042 · Aarong'], 1])
})

test('a part payment goes to the invoice it names, and an amount that fits by chance is a guess', async () => {
  const record = (mushak_no: string) =>
    owner().rpc('acc.invoice.record', {
      ...{ mushak_no, issued_on: '2026-10-01', party_id: null, party_name: 'Aarong', account_id: '4020' },
      ...{ value_p: poisha(10_000_000), vat_bp: 1500, service_from: null, service_to: null },
    })
  const { id } = await record('SK-0001')
  // The second text holds the invoice's number with one more digit behind it and must not match.
  // The third names no invoice; its 100,000 happen to be 115,000 less the VAT of 15,000, which is
  // worth a guess and no more.
  await arrive(bank, [
    [3, 'EFT AARONG/INV SK 0001', 50_000],
    [4, 'EFT AARONG/INV SK 00012', 50_000],
    // what is owed, less its VAT
    [5, 'A LOAN', 100_000],
  ])
  const [part] = await waiting()
  expect(await suggested()).toEqual([
    ['EFT AARONG/INV SK 0001', 'likely', 'Pays invoice SK-0001 · Aarong'],
    ['EFT AARONG/INV SK 00012', undefined, undefined],
    ['A LOAN', 'guess', 'Pays invoice SK-0001 · Aarong'],
  ])
  await decide('EFT AARONG/INV SK 0001', part?.suggestion?.proposal.decision as BankDecision)
  // A part payment leaves the rest open: 115,000 - 50,000 = 65,000 taka.
  expect(await owner().rpc('acc.invoice.get', id)).toMatchObject({ owed_p: 6_500_000 })
  // what goes beyond it pays their next one
  await record('SK-0002')
  await arrive(wallet, [[6, 'SK 0001 AND MORE', 90_000]])
  // Of the 90,000, 65,000 close the first invoice and 25,000 remain for the second, so the label
  // names both. It arrives in the wallet, which shows that invoices aren't tied to one place.
  expect(await suggested()).toContainEqual([
    ...['SK 0001 AND MORE', 'likely'],
    'Pays invoice SK-0001 · Aarong + invoice SK-0002 · Aarong',
  ])
})

test('a customer gets back what they paid for goods that they returned', async () => {
  const { id } = await owner().rpc('acc.invoice.record', {
    ...{ mushak_no: 'SK-0003', issued_on: '2026-10-01', party_id: null, party_name: 'Aarong' },
    ...{
      account_id: '4020',
      value_p: poisha(10_000_000),
      vat_bp: 1500,
      service_from: null,
      service_to: null,
    },
  })
  const paid = { place_id: bank, received_on: '2026-10-20', gross_p: poisha(11_500_000) }
  await owner().rpc('acc.invoice.receive', id, { ...paid, vds_p: poisha(0), tds_p: poisha(0) })
  // The credit is 10,000 taka of value with 1,500 of VAT. As the invoice was paid in full, these
  // 11,500 are owed to the customer, and the line's amount matches them without naming anybody.
  await owner().rpc('acc.invoice.credit', id, {
    ...{ mushak_no: 'CN-1', issued_on: '2026-10-26', value_p: poisha(1_000_000), reason: 'Wrong sizes' },
  })
  await arrive(bank, [[3, 'CHEQUE 18', -11_500]])
  const [line] = await waiting()
  expect(await suggested()).toEqual([['CHEQUE 18', 'likely', 'Pays back: invoice SK-0003 · Aarong']])
  await decide('CHEQUE 18', line?.suggestion?.proposal.decision as BankDecision)
  expect(await owner().rpc('acc.invoice.get', id)).toMatchObject({ owed_p: 0 })
  // The bank keeps 115,000 - 11,500 = 103,500, the VAT falls from 15,000 to 13,500 and the sales
  // from 100,000 to 90,000.
  expect(accounts()).toEqual({ 1110: 103_500, 2110: -13_500, 4020: -90_000 })
  await owner().rpc('acc.done.undo', [line?.id ?? ''], 'It was another one')
  // A negative amount means that the company owes the customer, here the 11,500 again after
  // undoing.
  expect(await owner().rpc('acc.invoice.get', id)).toMatchObject({ owed_p: -1_150_000 })
})

/** On paper: of 50,000 that came ahead 20,000 went back, so 10,000 of the 40,000 are owed. Another 5,000 that go back weren't theirs. */
test('what a customer pays ahead, and gets back, is theirs by the name on the line', async () => {
  const { id: party_id } = await owner().rpc('acc.party.add', { name: 'Aarong Ltd', role: 'customer' })
  const ahead: BankDecision = { kind: 'category', account_id: '2210' }
  await arrive(bank, [
    [2, 'BEFTN AARONG', 50_000],
    [3, 'EFT TO AARONG', -20_000],
    [4, 'PAYMENT', 5000],
    [8, 'EFT TO AARONG 2', -5000],
  ])
  // The contact is found by the first word of its name, although the line leaves out the “Ltd”.
  // “PAYMENT” names nobody, so its money is booked with a warning that asks for the customer.
  expect(await decide('BEFTN AARONG', ahead)).not.toHaveProperty('warning')
  expect(await decide('EFT TO AARONG', ahead)).not.toHaveProperty('warning')
  expect((await decide('PAYMENT', ahead)).warning).toContain('which customer')
  const { id } = await owner().rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-1', issued_on: '2026-11-05', party_id, party_name: '', account_id: '4010' },
    ...{ value_p: poisha(40_000_00), vat_bp: 0, service_from: null, service_to: null },
  })
  expect((await owner().rpc('acc.invoice.get', id)).owed_p).toBe(10_000_00)
  // The 30,000 left of the advance went into the invoice of 40,000, so nothing is theirs to get
  // back when this line is decided. It is booked all the same, with a warning.
  expect((await decide('EFT TO AARONG 2', ahead)).warning).toContain('৳0.00 is theirs to get back')
})

/** On paper: the customer kept the VAT of 15,000, so 1,00,000 came, left again, and are owed. */
test.each([
  ['CHEQUE', 'RETURNED'],
  ['RETURNED', 'CHEQUE'],
])('a cheque that bounced leaves its invoice open, with %s sorted first', async (...sorted) => {
  const { id: party_id } = await owner().rpc('acc.party.add', { name: 'Aarong', role: 'customer' })
  const { id } = await owner().rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-1', issued_on: '2026-11-01', party_id, party_name: '', account_id: '4010' },
    ...{ value_p: poisha(100_000_00), vat_bp: 1500, service_from: null, service_to: null },
  })
  const owed = async () => (await owner().rpc('acc.invoice.get', id)).owed_p / 100
  // The part settles more than the line brings: 100,000 received and the VAT kept make 115,000.
  // The replacement cheque passes zero, as the VAT was kept with the first one.
  const pays = (vds_p: number): BankDecision => ({
    ...{ kind: 'match', keys: [`inv:${id}`] },
    parts: {
      [`inv:${id}`]: { amount_p: poisha(100_000_00 + vds_p), vds_p: poisha(vds_p), tds_p: poisha(0) },
    },
  })
  await arrive(bank, [
    [2, 'CHEQUE', 100_000],
    [3, 'RETURNED', -100_000],
    [5, 'NEW CHEQUE', 100_000],
  ])
  const returned = (await waiting()).find(({ description }) => description === 'RETURNED')
  const leaves: BankDecision = { kind: 'category', account_id: '2210', party_id }
  // Decides in the order that the test is given. Both orders must end alike, because nobody can be
  // expected to sort the cheque before its return.
  for (const line of sorted) await decide(line, line === 'CHEQUE' ? pays(15_000_00) : leaves)
  expect(await owed()).toBe(100_000)
  expect(accounts()).toMatchObject({ 1210: 100_000, 1320: 15_000 })
  // Without the return the first cheque counts again and the invoice is paid. Deciding the return
  // a second time has to reopen it and say so.
  await owner().rpc('acc.done.undo', [returned?.id ?? ''], 'It was another customer')
  expect(await owed()).toBe(0)
  expect((await decide('RETURNED', leaves)).warning).toContain('invoice INV-1 is open')
  await decide('NEW CHEQUE', pays(0))
  expect(await owed()).toBe(0)
  // The three lines leave 100,000 at the bank. Nothing remains on 1210 or 2210, which a return
  // left lying as an advance would show.
  expect(accounts()).toEqual({ 1110: 100_000, 1320: 15_000, 2110: -15_000, 4010: -100_000 })
})

test('money ahead is a customer’s only where no other contact can be meant', async () => {
  const customers = ['Rahman', 'Rahman Traders', 'Rahman & Sons', 'Karim', 'Karim & Co']
  for (const name of customers) await owner().rpc('acc.party.add', { name, role: 'customer' })
  await owner().rpc('acc.party.add', { name: 'Rahman Steel', role: 'supplier' })
  await owner().rpc('acc.party.add', { name: 'City Bank', role: 'lender' })
  // Maps each text to the customer it should be booked for. The longer name wins over “Rahman”
  // alone, and “AND” reads like “&”. No customer is taken where a supplier is named, where two
  // customers are, or where “KARIM CO” could be either of two.
  const lines = {
    'RAHMAN TRADERS LTD': 'Rahman Traders',
    'FROM RAHMAN AND SONS': 'Rahman & Sons',
    'CITY BANK RAHMAN': 'Rahman',
    'RAHMAN STEEL': undefined,
    'RAHMAN TRADERS FOR RAHMAN SONS': undefined,
    'KARIM CO': undefined,
  }
  await arrive(
    bank,
    Object.keys(lines).map((text, at) => [at + 2, text, 1000 + at]),
  )
  for (const [text, customer] of Object.entries(lines)) {
    const { customer: found, warning } = await decide(text, { kind: 'category', account_id: '2210' })
    // Compares customer and warning together with the text, so a failure names its line. A warning
    // has to appear exactly where no customer was found.
    expect([text, found, Boolean(warning)]).toEqual([text, customer, !customer])
  }
})

/** Worked out on paper first: 1,15,000 each, of which 15,000 is VAT and 10,000 the tax that customers keep. */
test('one line pays several invoices and parts of them; what is left stays owed, and undoing gives all of it back', async () => {
  const record = async (number: string, party_name = 'Aarong') => {
    const { id } = await owner().rpc('acc.invoice.record', {
      ...{ mushak_no: number, issued_on: '2026-10-01', party_id: null, party_name, account_id: '4010' },
      ...{ value_p: poisha(10_000_000), vat_bp: 1500, service_from: null, service_to: null },
    })
    return `inv:${id}`
  }
  const [one, two, three, other] = [
    await record('A-1'),
    await record('A-2'),
    await record('A-3'),
    await record('B-1', 'Bata'),
  ]
  const owed = () =>
    Promise.all(
      [one, two, three].map(
        async key => (await owner().rpc('acc.invoice.get', key.replace('inv:', ''))).owed_p / 100,
      ),
    )
  await arrive(bank, [
    [3, 'HALF OF A1', 45_000],
    [4, 'THE REST', 250_000],
  ])
  const ways = await owner().rpc('acc.bank.options', (await waiting())[0]?.id ?? '')
  // Works in taka and lets `spreadPayment` divide the money over the items in the order of `keys`.
  // With `keeps` the customer is taken to have held back VAT and tax, so less money settles more.
  const pay = (text: string, moved: number, keys: string[], keeps: boolean) => {
    const items = keys.flatMap(key => ways.items.find(item => item.key === key) ?? [])
    return decide(text, { kind: 'match', keys, parts: spreadPayment(moved * 100, items, { keeps }) })
  }
  await pay('HALF OF A1', 45_000, [one], true)
  // An invoice of 115,000 is paid with 90,000 when 15,000 of VAT and 10,000 of tax are kept. The
  // 45,000 are half of that, so they settle 57,500, with 7,500 and 5,000 kept.
  expect(await owed()).toEqual([57_500, 115_000, 115_000])
  expect(accounts()).toMatchObject({ 1110: 45_000, 1320: 7500, 1330: 5000 })

  const rest = (await waiting())[0]?.id ?? ''
  // what is owed on the first is less by now
  expect(await outcome(pay('THE REST', 250_000, [one, two, three], false))).toBe('error')
  // Refused for another reason: 230,000 would fit the two invoices exactly, but they belong to two
  // customers.
  expect(await outcome(pay('THE REST', 230_000, [two, other], false))).toBe('error')
  ways.items = (await owner().rpc('acc.bank.options', rest)).items
  await pay('THE REST', 250_000, [one, two, three], false)
  // With fresh options the 250,000 fill 57,500 and 115,000, and 77,500 go to the third invoice,
  // which leaves 37,500.
  expect(await owed()).toEqual([0, 0, 37_500])
  // Of the 152,500 still owed, 37,500 are this customer's and 115,000 the other's, whose invoice
  // wasn't touched. The report below shows the first part alone.
  expect(accounts()).toMatchObject({ 1110: 295_000, 1210: 152_500 })
  const { lines } = await owner().rpc('acc.report.get', 'owed_us', { to: '2026-12-01' })
  expect(lines.find(({ label }) => label === 'Aarong')?.values_p.slice(0, 4)).toEqual([
    ...[3_750_000, null, null, 3_750_000],
  ])

  await owner().rpc('acc.done.undo', [rest], 'It was another one')
  expect(await owed()).toEqual([57_500, 115_000, 115_000])
  // Undoing gives back the 250,000 and leaves the earlier half payment in place: 460,000 - 57,500
  // = 402,500.
  expect(accounts()).toMatchObject({ 1110: 45_000, 1210: 402_500 })
})

test('what we owe is paid in parts as well, whether a supplier billed it or it was expected', async () => {
  const { id: mill } = await owner().rpc('acc.party.add', { name: 'Yarn Mills', role: 'supplier' })
  // Posted straight to the ledger because one of its lines names no party. The three have to come
  // to zero: 80,500 - 80,000 - 500.
  company.inside(call =>
    post(call, { date: '2026-10-02', shape: 'manual', what: 'Yarn', amount: poisha(8_050_000) }, [
      { account: '5010', net: poisha(8_050_000) },
      { account: '2010', party: mill, net: poisha(-8_000_000) },
      // written down before bills had to name whom they are from
      { account: '2010', net: poisha(-50_000) },
    ]),
  )
  await owner().rpc('acc.openitem.add', {
    ...{ dir: 'out', amount_p: 4_500_000, account_id: '6020', label: 'Rent', ref: '', expected_on: '' },
  })
  const expected = async () =>
    (await owner().rpc('acc.openitems.list')).items.map(({ remaining_p }) => remaining_p / 100)
  await arrive(bank, [[3, 'CHEQUE 17', -48_000]])
  const [line] = await waiting()
  const { items } = await owner().rpc('acc.bank.options', line?.id ?? '')
  expect(items.map(({ label, remaining_p }) => [label, remaining_p / 100])).toEqual([
    ['Rent', 45_000],
    ['what we owe suppliers, nobody named', 500],
    ['what we owe Yarn Mills', 80_000],
  ])
  const [rent, , yarn] = items.map(({ key }) => key) as [string, string, string]
  const part = (amount: number, tds = 0) => ({
    ...{ amount_p: poisha(amount * 100), vds_p: poisha(0), tds_p: poisha(tds * 100) },
  })
  // The rent takes 20,000 of its 45,000. The 30,000 of the mill include 2,000 of tax held back, so
  // 28,000 leave the bank, and both together are the 48,000 of the line.
  const parts = { [rent]: part(20_000), [yarn]: part(30_000, 2000) }
  await decide('CHEQUE 17', { kind: 'match', keys: [rent, yarn], parts })
  expect(await expected()).toEqual([25_000])
  // The debt falls by the full 30,000 to 50,500, while the 2,000 held back are now owed on 2130.
  // The yarn is no new cost: 5010 stays at 80,500.
  expect(accounts()).toEqual({ 1110: -48_000, 2010: -50_500, 2130: -2000, 5010: 80_500, 6020: 20_000 })
  await owner().rpc('acc.done.undo', [line?.id ?? ''], 'It was another one')
  expect(await expected()).toEqual([45_000])
  expect(accounts()).toEqual({ 2010: -80_500, 5010: 80_500 })
})

test('what a line has beyond the open items, or lacks, goes where somebody says it belongs', async () => {
  const abroad = async (mushak_no: string, value: number, issued_on = '2026-08-10') => {
    const { id } = await owner().rpc('acc.invoice.record', {
      ...{ mushak_no, issued_on, party_id: null, party_name: 'H&M', account_id: '4020', vat_bp: 0 },
      ...{ value_p: poisha(value * 100), service_from: null, service_to: null },
    })
    return id
  }
  const [first, second] = [await abroad('X-1', 1_220_000), await abroad('X-2', 100_000)]
  const { id: lender } = await owner().rpc('acc.party.add', { name: 'Padma Finance', role: 'lender' })
  const loan = { place_id: wallet, amount_p: poisha(50_000_000), party_id: lender }
  await owner().rpc('acc.quick.post', 'loan_in', loan, '2026-10-05', { ref: '' })
  await arrive(bank, [
    [2, 'HALF', 615_000],
    [3, 'BETTER RATE', 607_500],
    [4, 'LESS CHARGES AND MORE', 99_000],
    [5, 'INSTALMENT', -50_000],
  ])
  // `rest` names only the account for the difference. The sum isn't passed, as it follows from the
  // line and the part.
  const pays = (text: string, key: string, amount: number, rest?: string) => {
    const part = { amount_p: poisha(amount * 100), vds_p: poisha(0), tds_p: poisha(0) }
    return decide(text, { kind: 'match', keys: [key], parts: { [key]: part }, rest })
  }
  await pays('HALF', `inv:${first}`, 615_000)
  // After the first half 605,000 are open, and the line brings 607,500. The 2,500 beyond them need
  // an account; without one the call is refused, and an account for rent isn't accepted either.
  await expect(pays('BETTER RATE', `inv:${first}`, 605_000)).rejects.toThrow('Say what the rest is')
  expect(await outcome(pays('BETTER RATE', `inv:${first}`, 605_000, '6020'))).toBe('error')
  await pays('BETTER RATE', `inv:${first}`, 605_000, '7030')
  // The opposite case: the line brings 99,000, yet the invoice of 100,000 is closed, and the
  // missing 1,000 are booked as charges on 7010.
  await pays('LESS CHARGES AND MORE', `inv:${second}`, 100_000, '7010')
  // The key is made of the account of the debt and its lender. Of the 50,000 paid, 45,000 lower
  // the loan and 5,000 go to 7020.
  await pays('INSTALMENT', `owe:2040:${lender}`, 45_000, '7020')
  expect(accounts()).toEqual({
    ...{ 1110: 1_271_500, 1120: 500_000, 2040: -455_000, 4020: -1_320_000 },
    ...{ 7010: 1000, 7020: 5000, 7030: -2500 },
  })

  // what they paid ahead pays their next invoice, until the line is undone
  const third = await abroad('X-3', 100_000)
  await arrive(wallet, [[6, 'WITH AN ADVANCE', 150_000]])
  await pays('WITH AN ADVANCE', `inv:${third}`, 100_000, '2210')
  const next = await abroad('X-4', 80_000, '2026-11-20')
  await company.pass({ seconds: 1 })
  const owed = async () => (await owner().rpc('acc.invoice.get', next)).owed_p / 100
  // The line of 150,000 paid the third invoice and left 50,000 ahead. They go into the next one of
  // 80,000 without anybody's doing, and 30,000 stay owed.
  expect(await owed()).toBe(30_000)
  const { items } = await owner().rpc('acc.done.list', 'hand', {})
  const line = items.find(({ description }) => description === 'WITH AN ADVANCE')
  await owner().rpc('acc.done.undo', [line?.id ?? ''], 'It was another one')
  await company.pass({ seconds: 1 })
  // Undoing takes the advance away with the payment: 80,000 are owed on the later invoice, 180,000
  // on both, and 2210 is empty, so it's missing from the totals.
  expect([await owed(), accounts()[1210], accounts()[2210]]).toEqual([80_000, 180_000, undefined])
})

test('an instalment of a loan is sorted like a debt to a supplier', async () => {
  const { id: lender } = await owner().rpc('acc.party.add', { name: 'Padma Finance', role: 'lender' })
  const loan = { place_id: bank, amount_p: poisha(100_000_000), party_id: lender }
  await owner().rpc('acc.quick.post', 'loan_in', loan, '2026-10-05', { ref: '' })
  await arrive(bank, [[3, 'LOAN INST 1', -28_000]])
  const [line] = await waiting()
  const { items } = await owner().rpc('acc.bank.options', line?.id ?? '')
  expect(items.map(({ label, remaining_p }) => [label, remaining_p / 100])).toEqual([
    ['the loan from Padma Finance', 1_000_000],
  ])
  const [{ key = '' } = {}] = items
  const part = { amount_p: poisha(2_800_000), vds_p: poisha(0), tds_p: poisha(0) }
  // Fits the line's 28,000, as 29,000 less 1,000 of tax. It is refused all the same: tax can be
  // held back from a supplier's bill, but not from the repayment of a loan.
  const taxed = { ...part, amount_p: poisha(2_900_000), tds_p: poisha(100_000) }
  const pay = (paid: typeof part) =>
    decide('LOAN INST 1', { kind: 'match', keys: [key], parts: { [key]: paid } })
  expect(await outcome(pay(taxed))).toBe('error')
  await pay(part)
  expect(accounts()).toEqual({ 1110: 972_000, 2040: -972_000 })
})

// The loan was recorded through the founder's form and not with a contact as lender, and still has
// to show up among the options. Of 500,000 taka 50,000 go back, which leaves 450,000 on 2030.
test('a loan that a director gets back is sorted like one of a bank', async () => {
  const loan = { kind: 'director_loan' as const, person_id: company.ids.ayesha, date: '2026-10-05' }
  await owner().rpc('acc.founder.capture', { ...loan, place_id: bank, amount_p: poisha(50_000_000) })
  await arrive(bank, [[3, 'IBFT AYESHA RAHMAN', -50_000]])
  const [line] = await waiting()
  const [{ key = '', label } = {}] = (await owner().rpc('acc.bank.options', line?.id ?? '')).items
  expect(label).toBe('the loan from Ayesha Rahman')
  const part = { amount_p: poisha(5_000_000), vds_p: poisha(0), tds_p: poisha(0) }
  await decide('IBFT AYESHA RAHMAN', { kind: 'match', keys: [key], parts: { [key]: part } })
  expect(accounts()).toEqual({ 1110: 450_000, 2030: -450_000 })
})

test('whoever was paid for something before is paid what we owe them first, so that it is no cost twice', async () => {
  const { id: mill } = await owner().rpc('acc.party.add', { name: 'Yarn Mills', role: 'supplier' })
  await arrive(bank, [[3, 'BEFTN YARN MILLS BILL 1', -20_000]])
  const yarn: BankDecision = { kind: 'category', account_id: '5010', party_id: mill }
  // `always` makes a rule that books this supplier's lines as a cost. Once a bill is in the books,
  // following the rule would count the same yarn a second time.
  await decide('BEFTN YARN MILLS BILL 1', yarn, { always: true })
  company.inside(call =>
    post(call, { date: '2026-11-04', shape: 'manual', what: 'Yarn', amount: poisha(5_000_000) }, [
      { account: '5010', net: poisha(5_000_000) },
      { account: '2010', party: mill, net: poisha(-5_000_000) },
    ]),
  )
  await arrive(bank, [
    [5, 'BEFTN YARN MILLS BILL 2', -30_000],
    [6, 'BEFTN YARN MILLS BILL 3', -60_000],
    [7, 'CHEQUE 17', -50_000],
  ])
  // 50,000 are owed. The 30,000 fit into that and pay the debt; 60,000 are more than it, so the
  // rule's category stays. The cheque names nobody, but its amount is exactly the debt.
  expect(await suggested()).toEqual([
    ['BEFTN YARN MILLS BILL 2', 'likely', 'Pays what we owe Yarn Mills'],
    ['BEFTN YARN MILLS BILL 3', 'likely', 'Goods and materials'],
    ['CHEQUE 17', 'likely', 'Pays what we owe Yarn Mills'],
  ])
  const [line] = await waiting()
  await decide('BEFTN YARN MILLS BILL 2', line?.suggestion?.proposal.decision as BankDecision)
  // The cost is the first 20,000 and the bill's 50,000. The payment of 30,000 lowers the debt to
  // 20,000 and adds nothing to 5010.
  expect(accounts()).toEqual({ 1110: -50_000, 2010: -20_000, 5010: 70_000 })
})

test('what is in the books already is linked, or booked again only by somebody who means it', async () => {
  // Hides the imported `post` within this test. It records a cost as a person would who types it
  // before the statement arrives.
  const post = (amount: number, date: string) =>
    owner().rpc(
      'acc.quick.post',
      'cost',
      { place_id: bank, amount_p: poisha(amount * 100), account_id: '6090' },
      date,
      { ref: '' },
    )
  const typed = await post(700, '2026-11-09')
  await arrive(bank, [
    [10, 'PAPER SHOP', -700],
    [11, 'PAPER SHOP', -700],
  ])
  // One entry fits two equal lines, so it is offered to both. Linking the first uses it up, after
  // which the second falls back to a guess at its category.
  expect(await suggested()).toEqual([
    ['PAPER SHOP', 'sure', 'In the books: Office supplies'],
    ['PAPER SHOP', 'sure', 'In the books: Office supplies'],
  ])
  const paper = { kind: 'category' as const, account_id: '6090' }
  const refusal = await decide('PAPER SHOP', paper).catch(error => error.message)
  expect(refusal).toContain('already in the books for this amount')
  expect(await decide('PAPER SHOP', { kind: 'link', journal_id: typed.id })).toEqual({ linked: typed.no })
  // the other one isn't there yet, and reads like the first
  expect(await suggested()).toEqual([['PAPER SHOP', 'guess', 'Office supplies']])
  await decide('PAPER SHOP', paper)
  expect(accounts()).toEqual({ 1110: -1400, 6090: 1400 })

  // two of the same day are offered to a line each
  const parts = [await post(900, '2026-11-12'), await post(900, '2026-11-12')]
  await arrive(bank, [
    [12, 'PART ONE', -900],
    [12, 'PART TWO', -900],
  ])
  const offered = (await waiting()).map(({ suggestion }) => suggestion?.proposal.decision as BankDecision)
  const ids = offered.flatMap(decision => (decision.kind === 'link' ? decision.journal_id : []))
  // Sorted on both sides, since which line gets which entry doesn't matter. Offering one entry to
  // both lines would put the same id in the list twice.
  expect(ids.sort()).toEqual(parts.map(({ id }) => id).sort())
  for (const [at, text] of ['PART ONE', 'PART TWO'].entries()) await decide(text, offered[at] as BankDecision)

  // a correction that still says what the bank says keeps its line; another amount frees it
  const change = (amount: number) => ({
    ...{ reason: 'Another account', intent: 'cost' as const, date: '2026-11-09', ref: '' },
    card: { place_id: bank, amount_p: poisha(amount * 100), account_id: '6050' },
  })
  // Changes the account from 6090 to 6050 and keeps the 700, so entry and line still agree and the
  // inbox stays empty.
  await owner().rpc('acc.entry.amend', typed.id, change(700))
  expect(await waiting()).toEqual([])
  const { lines } = await owner().rpc('acc.place.get', bank, null, { changes: false })
  // The correction is an entry with an id of its own. The next change has to go to that one, not
  // to the entry it replaced.
  const corrected = lines.find(({ corrects }) => corrects)?.journal_id ?? ''
  await owner().rpc('acc.entry.amend', corrected, change(800))
  expect(await waiting()).toHaveLength(1)
})

const cost = (amount: number, account_id: string) =>
  owner().rpc(
    ...(['acc.quick.post', 'cost', { place_id: bank, amount_p: poisha(amount * 100), account_id }] as const),
    ...(['2026-11-19', { ref: '' }] as const),
  )

// The line of 15,000 equals 5,000 + 10,000 of unrelated costs. What was decided for the same payee
// before is the better evidence, so it stays the proposal and the sum becomes an alternative.
test('costs that come to a line’s amount by chance leave what else is known of it', async () => {
  await arrive(bank, [[3, 'KONABARI DYEING', -12_000]])
  const [known] = await waiting()
  await owner().rpc('acc.bank.decide', known?.id ?? '', { kind: 'category', account_id: '5030' }, {})
  await cost(5000, '6030')
  await cost(10_000, '6040')
  await arrive(bank, [[18, 'KONABARI DYEING', -15_000]])
  const [line] = await waiting()
  const { proposal, alternatives = [] } = line?.suggestion ?? {}
  expect([proposal?.decision, alternatives.map(({ label }) => label)]).toMatchObject([
    { kind: 'category', account_id: '5030' },
    ['In the books: Electricity, gas and water + Phone and internet'],
  ])
})

test('a line is linked to costs that were recorded one by one and paid together', async () => {
  const [, gas] = [await cost(60_000, '6020'), await cost(30_000, '6030'), await cost(10_000, '6040')]
  await cost(20_000, '6060')
  await arrive(bank, [
    [20, 'CHEQUE 17', -100_000],
    [20, 'POS', -20_000],
  ])
  const books = accounts()
  const costs = 'In the books: Rent + Electricity, gas and water + Phone and internet'
  // 60,000 + 30,000 + 10,000 make the cheque's 100,000, which is likely. One entry with the very
  // amount, like the 20,000, is sure.
  expect(await suggested()).toEqual([
    ['CHEQUE 17', 'likely', costs],
    ['POS', 'sure', 'In the books: Marketing'],
  ])
  const [line] = await waiting()
  const id = line?.id ?? ''
  const again = owner().rpc('acc.bank.decide', id, { kind: 'category', account_id: '6020' }, {})
  // Booking the line as a new cost is refused for a sum of entries just as for a single one, or
  // the 100,000 would be counted twice.
  await expect(again).rejects.toThrow('already in the books for this amount')
  const [{ id: journal_id = '', others = [] } = {}] = (await owner().rpc('acc.bank.options', id)).links
  await owner().rpc('acc.bank.decide', id, { kind: 'link', journal_id, others }, {})
  // Linking only points to entries that are there: the totals are the same as before, and one line
  // has left the inbox.
  expect([accounts(), (await waiting()).length]).toEqual([books, 1])

  // another account leaves the line where it is, another amount doesn't
  const amend = async (entry: string, account_id: string, amount: number) => {
    const card = { place_id: bank, amount_p: poisha(amount * 100), account_id }
    const why = { date: '2026-11-19', ref: '', reason: 'Typed wrong' }
    return owner().rpc('acc.entry.amend', entry, { intent: 'cost', card, ...why })
  }
  await amend(gas.id, '6100', 30_000)
  expect(await waiting()).toHaveLength(1)
  const { items } = await owner().rpc('acc.done.list', 'hand', {})
  expect(items).toMatchObject([{ label: 'Rent + Repairs and upkeep + Phone and internet', linked: true }])
  // With 50,000 in this entry the three no longer come to 100,000, so the link is dropped and the
  // line waits again beside the other one.
  await amend(journal_id, '6020', 50_000)
  expect(await waiting()).toHaveLength(2)
})

test('lines of a closed month wait for a second person, and come back when that one says no', async () => {
  await owner().rpc(
    'acc.setup.opening',
    [{ place_id: bank, amount_p: poisha(100_000_000) }],
    'earned',
    '',
    '',
  )
  await owner().rpc('acc.setup.finish', 'no')
  const { farhana } = company.ids
  await owner().rpc('people.access.rules', farhana, { areas: { accounting: 'admin' }, deny: [] })
  // The statement ends at 1,000,000 - 100 = 999,900, while the books still say 1,000,000. So
  // closing meets two problems, the unsorted line and the difference, and booking the rent clears
  // both.
  await arrive(bank, [[2, 'Rent', -100]], '07')
  const close = () => owner().rpc('acc.close.run', '2026-07', 'full')
  expect(await close()).toMatchObject({
    problems: [{ problems: [expect.stringContaining('1 line of bank'), expect.stringContaining('differ')] }],
  })
  const [rent] = await waiting()
  await decide('Rent', { kind: 'category', account_id: '6020' })
  expect((await close()).ok).toBe(true)

  const request = async () =>
    (await company.as('farhana').rpc('waits.list', 'money.approval', {})).items[0]?.id ?? ''
  // The month is closed now, so undoing becomes a request. Until it is answered the line isn't in
  // the inbox, where it could be decided a second time.
  expect(await owner().rpc('acc.done.undo', [rent?.id ?? ''], 'Another account')).toEqual({ waits: 1 })
  expect(await waiting()).toEqual([])
  await company.as('farhana').rpc('acc.review.approve', await request())
  expect(await waiting()).toHaveLength(1)
  expect(await decide('Rent', { kind: 'category', account_id: '6090' })).toMatchObject({ waits: true })
  // While the decision waits, the line is out of the inbox and the books hold just the opening
  // balance. The 100 are posted only on approval.
  expect([await waiting(), accounts()]).toEqual([[], { 1110: 1_000_000, 3040: -1_000_000 }])
  await company.as('farhana').rpc('acc.review.discard', await request(), 'It was rent')
  // Turning the request down must not lose the line: it was booked nowhere, so it has to come back
  // to be sorted.
  expect(await waiting()).toHaveLength(1)
})

test('a director’s own account in dollars', async () => {
  const more = { kind: 'personal', currency: 'USD', holder_person_id: company.ids.ayesha }
  const card = await place('Ayesha’s card', more)
  const rate = { cur: 'USD' as const, on_date: '2026-11-02', rate: '122.50', reason: 'On the statement' }
  await owner().rpc('acc.fx.override', rate)
  await arrive(card, [
    [2, 'DESIGN TOOL', -20],
    [3, 'From the company', 100],
    [4, 'Customer abroad', 10],
  ])
  await decide('DESIGN TOOL', { kind: 'category', account_id: '6050' })
  await decide('Customer abroad', { kind: 'category', account_id: '4010', vat_bp: 0 })
  // the bank took more than the rate of the day
  await decide('From the company', { kind: 'transfer', place_id: bank, cur_amount_p: poisha(1_230_000) })
  // The tool leaves 20 dollars owed at 2,450, and the customer's 10 bring that down to 1,225. Of
  // the 100 dollars bought at 123.00, 10 cover the rest for 1,230, which is 5 more, and 90 stay at
  // 11,070.
  expect(accounts()).toEqual({ 1110: -12_300, 1170: 11_070, 4010: -1225, 6050: 2450, 7030: 5 })
  const { places } = await owner().rpc('acc.places.summary')
  expect(places.find(({ id }) => id === card)?.fc_p).toBe(9000)
  // the company's statement says the same: it only points there
  await arrive(bank, [[3, 'CARD AYESHA', -12_300]])
  // The transfer already took the 12,300 out of the bank. Any suggestion but a link would book
  // them twice.
  expect((await waiting())[0]?.suggestion?.proposal.decision.kind).toBe('link')
})

test('a sender whose number is known, and rights', async () => {
  const add = () => owner().rpc('acc.party.add', { name: 'Nordic Knit AB', role: 'customer' })
  const { id: mistake } = await add()
  // Stored with spaces, while the statement prints the number without them; both have to be read
  // as the same number.
  await owner().rpc('acc.party.keyAdd', mistake, '0012 3456 7890')
  await owner().rpc('acc.party.remove', mistake, 'They are no customer yet')
  await arrive(bank, [[1, 'IBFT 001234567890', 50]])
  // it is nobody's by now, and stops no line
  expect(await decide('IBFT 001234567890', { kind: 'category', account_id: '2210' })).toHaveProperty(
    'warning',
  )

  const { id } = await add()
  // The number can be given again because the contact that had it was removed. The new one has the
  // same name but is another record.
  await owner().rpc('acc.party.keyAdd', id, '0012 3456 7890')
  expect(await outcome(owner().rpc('acc.party.keyAdd', id, '12345'))).toBe('error')
  await arrive(bank, [
    [2, 'IBFT 001234567890 A', 100],
    [3, 'NPSB 001234567890 B', 300],
    [4, 'HOLD', -5],
  ])
  await decide('IBFT 001234567890 A', { kind: 'category', account_id: '4010', party_id: id })
  // The number settles whose money it is, so the category of the line decided just before is
  // proposed as sure.
  expect((await suggested())[0]).toEqual(['NPSB 001234567890 B', 'sure', 'Services · Nordic Knit AB'])
  // what they owe comes first: it was income when it was invoiced
  const { id: invoice } = await owner().rpc('acc.invoice.record', {
    ...{ mushak_no: 'N-1', issued_on: '2026-10-01', party_id: id, party_name: '', account_id: '4010' },
    ...{ value_p: poisha(100_000), vat_bp: 0, service_from: null, service_to: null },
  })
  // An invoice of 1,000 taka now stands open, and the 300 are a part of it. Paying it goes before
  // the category, or the same income would be booked twice; 700 stay owed.
  expect((await suggested())[0]).toEqual([
    ...['NPSB 001234567890 B', 'likely', 'Pays invoice N-1 · Nordic Knit AB'],
  ])
  const [sent] = await waiting()
  await decide('NPSB 001234567890 B', sent?.suggestion?.proposal.decision as BankDecision)
  expect(await owner().rpc('acc.invoice.get', invoice)).toMatchObject({ owed_p: 70_000 })
  const hold = (await waiting())[0]?.id ?? ''
  await owner().rpc('people.access.rules', company.ids.rafi, { areas: { accounting: 'lead' }, deny: [] })
  // Setting a line aside takes more than the right to record money, so a lead is refused where the
  // owner isn't. Without any right to the accounts even the inbox stays shut.
  expect(await outcome(company.as('rafi').rpc('acc.bank.exclude', hold, 'A hold'))).toBe('forbidden')
  await owner().rpc('acc.bank.exclude', hold, 'A hold that was released')
  expect(await waiting()).toEqual([])
  expect(await outcome(company.as('farhana').rpc('acc.review.inbox', 'all'))).toBe('forbidden')
})

test('a wallet line that pays a salary which is owed is no other cost', async () => {
  const { emps } = await owner().rpc('legacy:apiPayLoad', '2026-10')
  const none = Object.fromEntries(Object.keys(PAY_HEADS).map(head => [head, 0])) as Record<PayHead, number>
  const pay: Record<string, number> = { 'Rafi Islam': 20_000, 'Lipi Akter': 21_000 }
  const paid = emps.filter(({ name }) => pay[name])
  // Gives both people a basic salary and zero under every other head, so what the run owes is
  // known: 20,000 and 21,000, together 41,000.
  const profiles = paid.map(one => ({ ...one, a: { ...none, basic: pay[one.name] ?? 0 } }))
  await owner().rpc('legacy:apiPayEmpSave', profiles)
  const { lines } = await owner().rpc('legacy:apiPayLoad', '2026-10')
  const { run } = await owner().rpc('legacy:apiPaySave', '2026-10', {
    run: 0,
    lines,
    off: [],
    make: false,
  })
  await owner().rpc('payroll.approve', '2026-10', run?.seq ?? 0)
  await company.pass({ minutes: 1 })
  await arrive(wallet, [
    [5, 'Send Money RAFI ISLAM 01711000001', -20_000],
    [5, 'Send Money KARIM STORE 01711000002', -21_000],
    [6, 'Disbursement', -41_000],
  ])
  // The first line has a name and the amount owed to that person. The second has the amount of the
  // other salary but a stranger's name, so nothing is said. The third is the whole run.
  expect(await suggested()).toEqual([
    ['Send Money RAFI ISLAM 01711000001', 'likely', 'Salaries'],
    ['Send Money KARIM STORE 01711000002', undefined, undefined],
    ['Disbursement', 'likely', 'Salaries'],
  ])
  // who keeps the books and sees no salaries can't find one by trying amounts
  await arrive(bank, [[7, 'Transfer RAFI ISLAM', -19_999]])
  const bookkeeper = { areas: { accounting: 'admin' as const }, deny: [] }
  await owner().rpc('people.access.rules', company.ids.tanvir, bookkeeper)
  const toRafi = async (who: string) =>
    (await suggested(who)).flatMap(([text, , label]) => (text?.includes('RAFI') ? [label] : []))
  // The bookkeeper gets the same answer for 19,999 as for the true 20,000, so the suggestion gives
  // no salary away. The owner, who may see salaries, gets it only where the amount fits.
  expect(await toRafi('tanvir')).toEqual(['Salaries', 'Salaries'])
  expect(await toRafi('ayesha')).toEqual(['Salaries', undefined])
  await decide('Disbursement', { kind: 'category', account_id: '6010' })
  // nothing is owed any more
  expect((await suggested())[0]).toEqual(['Send Money RAFI ISLAM 01711000001', undefined, undefined])
})

test('a line that pays salaries which an accountant accrued is no other cost', async () => {
  // Entered as a journal and not by a payroll run: 300,000 of cost, of which 12,000 are held back
  // and 288,000 owed to the staff.
  await bookJournal(company, '2026-10-31', { 6010: 300_000, 2140: -12_000, 2020: -288_000 })
  await arrive(bank, [[5, 'SALARY DISBURSEMENT', -288_000]])
  expect(await suggested()).toEqual([['SALARY DISBURSEMENT', 'likely', 'Salaries']])
  await decide('SALARY DISBURSEMENT', { kind: 'category', account_id: '6010' })
  // Although the decision names the cost account, the payment clears the 288,000 on 2020. Booked
  // as a cost, it would have raised 6010 to 588,000.
  expect(accounts()).toEqual({ 1110: -288_000, 2140: -12_000, 6010: 300_000 })
})

test('the money home tells whoever records money what waits to be sorted, and what is late', async () => {
  await owner().rpc('people.access.rules', company.ids.rafi, { areas: { accounting: 'lead' }, deny: [] })
  const home = () => company.as('rafi').rpc('acc.overview.get')
  expect(await home()).toMatchObject({ needs: [], owed: { to_us_overdue_p: 0, we_owe_overdue_p: 0 } })
  await arrive(bank, [[5, 'Rent', -45_000]])
  const { id: supplier } = await owner().rpc('acc.party.add', { name: 'Green House', role: 'supplier' })
  await bookJournal(company, '2026-10-31', { 6020: 900, 2010: -900 }, supplier)
  for (const [mushak_no, issued_on] of [
    ['N-1', '2026-10-01'],
    ['N-2', '2026-11-20'],
  ] as const)
    await owner().rpc('acc.invoice.record', {
      ...{ mushak_no, issued_on, party_id: null, party_name: 'Nordic Knit', account_id: '4010' },
      ...{ value_p: poisha(100_000), vat_bp: 1500, service_from: null, service_to: null },
    })
  // The invoice of 1 October is late with its 1,150 taka, VAT included, and the one of 20 November
  // isn't. So 230,000 poisha are owed in all and 115,000 of them are overdue.
  expect(await home()).toMatchObject({
    needs: [
      { key: 'bank-lines', money_p: 4_500_000 },
      { key: 'late-invoices', money_p: 115_000, urgency: 3 },
      { key: 'late-bills', money_p: 90_000, urgency: 3 },
    ],
    owed: { to_us_p: 230_000, to_us_overdue_p: 115_000, we_owe_overdue_p: 90_000 },
  })
  const { places, to_sort } = await owner().rpc('acc.setup.get')
  // The date is that of the last line in the bank's statement. The wallet has had none and shows
  // an empty text.
  expect([to_sort, places.map(({ name, statement_to }) => [name, statement_to])]).toEqual([
    1,
    [
      ['City Bank', '2026-11-05'],
      ['bKash', ''],
    ],
  ])
})
