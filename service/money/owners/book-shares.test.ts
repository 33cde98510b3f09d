/*
 * Follows shares and the money for them between the company book and the ledger, through the same
 * calls the app makes. Each test gets a fresh company with open books; shares are issued, money is
 * received or sent back, and the founder list, the reports or the account totals are compared with
 * figures worked out by hand. Amounts ending in _p are in poisha, 100 to the taka, while the
 * company book and accountTotals speak in taka. Booking is queued, so time has to pass between
 * issuing shares and looking at the books.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { BankDecision } from '../../../model/money/bank-review'
import { FIRST_TERMS, type FounderKind } from '../../../model/money/founder'
import { poisha } from '../../../model/poisha'
import { bookView } from '../../../model/secretarial/book-view'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { Journals } from '../ledger/ledger-records'
import { accountTotals, addPlace, bankSends, bookJournal, openBooks } from '../testing'

let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  // With a nominal value of 10 taka, 5,000 shares are ৳50,000, or 5,000,000 poisha. The sums below
  // rest on this.
  await owner().rpc('cosec.settings.save', { nominal: 10, authorised: 1e7 })
})
afterEach(() => company.close())

/**
 * A function and not a value, as beforeEach puts a new company in place for each test.
 */
const owner = () => company.as('ayesha')
const equity = async () => (await owner().rpc('acc.founder.list')).equity

/**
 * Issues shares whose money is still due. The holder is named after the number, so 5000 gives
 * 'Holder of 5000', the name under which later tests send in the money; a different name would not
 * match it.
 */
async function takeShares(shares: number, on: string) {
  const { id: holderId } = await owner().rpc('cosec.person.save', { name: `Holder of ${shares}` })
  await owner().rpc('cosec.setup.holding', { holderId, shares, on, subscriber: true, money: 'due' })
  // Lets the queued booking run; without it the ledger would not have the shares yet.
  await company.pass({ minutes: 1 })
  return holderId
}

test('the books take in what was issued before they were switched on, and follow their first day', async () => {
  // Needs a company of its own, since beforeEach has already opened the books of the shared one.
  const young = openStaffedCompany()
  const ayesha = young.as('ayesha')
  await ayesha.rpc('cosec.settings.save', { nominal: 10, authorised: 1e7 })
  const { id: holderId } = await ayesha.rpc('cosec.person.save', { name: 'Karim Uddin' })
  const holding = { holderId, shares: 1000, on: '2026-10-05', subscriber: true, money: 'received' as const }
  await ayesha.rpc('cosec.setup.holding', holding)
  // The news of the shares has long passed when the books open, so they must be picked up from the
  // company book.
  await young.pass({ days: 3 })
  const dates = { first_from: '2026-07-01', first_to: '2027-06-30', books_from: '2026-07-01', fy_start: 7 }
  await openBooks(young, dates)
  const capital = async () => {
    await young.pass({ minutes: 1 })
    return (await ayesha.rpc('acc.founder.list')).equity.paid_up_p
  }
  // 1,000 shares of 10 taka are ৳10,000, or 1,000,000 poisha.
  expect(await capital()).toBe(1_000_000)
  // The shares are of 5 October. Once the books begin on 1 November they are older than the first
  // day, and their capital has to leave the ledger.
  await ayesha.rpc('acc.setup.rebase', { ...dates, books_from: '2026-11-01' }, 'They begin in November')
  expect(await capital()).toBe(0)
  // afterEach closes only the shared company.
  young.close()
})

test('shares become capital once, are due until they are paid, and go when they are voided', async () => {
  await takeShares(700, '2026-06-30')
  expect(await equity()).toMatchObject({ paid_up_p: 0 })
  // older than the books, which don't know them
  const statements = await owner().rpc('acc.report.get', 'fs', {})
  expect(statements.extra?.needs).toContainEqual(
    expect.stringContaining('shares of ৳7,000.00, the books ৳0.00'),
  )
  await takeShares(5000, '2026-10-05')
  // The capital is there in full, and the share money is the same amount below zero because
  // nothing has been paid yet.
  expect(await equity()).toMatchObject({ paid_up_p: 5_000_000, share_money_p: -5_000_000 })

  // The same issue once more, by hand: share money, 3020, is debited and capital, 3010, credited
  // with the 5,000,000 poisha already booked from the company book.
  const lines = [
    { account_id: '3020', dc: 'D' as const, amount_p: poisha(5_000_000), text: '' },
    { account_id: '3010', dc: 'C' as const, amount_p: poisha(5_000_000), text: '' },
  ]
  const journal = { date: '2026-10-06', kind: 'adjusting' as const, memo: 'Shares of the founder', lines }
  // The owner drafts the journal, so somebody else with rights in accounting is set up to approve
  // it.
  await owner().rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'admin' }, deny: [] })
  await owner().rpc('acc.manual.draft', journal)
  const { items } = await company.as('farhana').rpc('waits.list', 'money.approval', {})
  await company.as('farhana').rpc('acc.manual.approve', items[0]?.id ?? '')
  const twins = async () => (await owner().rpc('acc.review.inbox', 'all')).twins
  const [twin] = await twins()
  expect(twin).toMatchObject({ amount_p: 5_000_000, matches: expect.stringContaining('5,000 shares') })
  // The sources start with 'shares:' followed by an id. As '~' sorts after letters and digits, the
  // range covers them all.
  const [issued] = company.inside(call =>
    call.records(Journals).find({ source: { from: 'shares:', to: 'shares:~' } }),
  )
  const undo = (id = '') => owner().rpc('acc.journal.undo', id, 'Counted twice')
  // The entry that came from the company book can't be undone by hand, only its twin. It goes when
  // the shares themselves are voided, as below.
  expect(await outcome(undo(issued?.id))).toBe('stale')
  await undo(twin?.journal_id)
  expect([await twins(), (await equity()).paid_up_p]).toEqual([[], 5_000_000])

  // What follows 'shares:' in the source is the id of the allotment.
  await owner().rpc('cosec.allotment.void', issued?.source.replace('shares:', '') ?? '', 'A mistake')
  expect(await equity()).toMatchObject({ paid_up_p: 0, share_money_p: 0 })
})

test('share money waits in the company book until its shares are issued', async () => {
  const place_id = await addPlace(company)
  await owner().rpc('acc.founder.capture', {
    ...{ kind: 'share_application', name: 'Holder of 5000', place_id },
    ...{ amount_p: poisha(7_000_000), date: '2026-10-02' },
  })
  const waiting = async () =>
    (await owner().rpc('cosec.boot')).applications?.map(({ name, amount, receivedOn }) => [
      name,
      amount,
      receivedOn,
    ])
  const deadline = async () => (await owner().rpc('acc.founder.list')).instruments[0]?.clock?.due_on
  // 7,000,000 poisha appear in the company book as 70,000 taka.
  expect(await waiting()).toEqual([['Holder of 5000', 70_000, '2026-10-02']])
  const holderId = await takeShares(5000, '2026-10-05')
  // The shares take 50,000 of the 70,000. The rest keeps the day it came, and its deadline is six
  // months after that day.
  expect([await waiting(), await deadline()]).toEqual([
    [['Holder of 5000', 20_000, '2026-10-02']],
    '2027-04-02',
  ])
  await owner().rpc('acc.founder.capture', {
    ...{ kind: 'share_application', name: 'Holder of 5000', place_id },
    ...{ amount_p: poisha(1_000_000), date: '2026-11-20' },
  })
  const more = { holderId, on: '2026-11-25', subscriber: true, money: 'received' as const }
  // 2,000 shares use up the 20,000 left from October. What waits now is the money of 20 November,
  // and the deadline moves with it.
  await owner().rpc('cosec.setup.holding', { ...more, shares: 2000 })
  await company.pass({ minutes: 1 })
  // shares are issued for what came first
  expect([await waiting(), await deadline()]).toEqual([
    [['Holder of 5000', 10_000, '2026-11-20']],
    '2027-05-20',
  ])
  await owner().rpc('cosec.setup.holding', { ...more, shares: 1000 })
  await company.pass({ minutes: 1 })
  // The last 1,000 shares take the last 10,000, and with nothing waiting there is no deadline.
  expect([await waiting(), await deadline()]).toEqual([[], undefined])
})

test('the register says what is paid up on shares from the day their money came, until it goes back', async () => {
  await takeShares(5000, '2026-10-05')
  await takeShares(700, '2026-10-05')
  const place_id = await addPlace(company)
  const pay = (amount: number, date: string) =>
    owner().rpc('acc.founder.capture', {
      ...{
        kind: 'share_application',
        name: 'Holder of 5000',
        place_id,
        amount_p: poisha(amount * 100),
        date,
      },
    })
  const paidOn = async (day: string) =>
    bookView(await owner().rpc('cosec.boot'), day).standing.map(({ paid }) => paid)
  await pay(20_000, '2026-11-02')
  const { id } = await pay(30_000, '2026-11-20')
  // Paid per share: nothing on the day before, 20,000 over 5,000 shares is 4, and 50,000 is the
  // full 10. The second holder paid nothing and stays at 0.
  expect(await Promise.all(['2026-11-01', '2026-11-02', '2026-11-20'].map(paidOn))).toEqual([
    [0, 0],
    [4, 0],
    [10, 0],
  ])
  await owner().rpc('acc.entry.delete', id, 'The cheque bounced')
  // Without the 30,000 the first holder is back at 4, even on a later day.
  expect(await paidOn('2026-12-01')).toEqual([4, 0])
})

test('shares that somebody kept out of a closed month are missed, and can be sent there again', async () => {
  await owner().rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'admin' }, deny: [] })
  const farhana = company.as('farhana')
  const asked = async () => (await farhana.rpc('waits.list', 'money.approval', {})).items[0]?.id ?? ''
  // Gives two views that must agree: the months the sync summary lists as lacking, and how many
  // problems monitor M4 finds.
  const missing = async () => {
    const { results } = await owner().rpc('acc.monitors.run')
    return [
      (await owner().rpc('acc.sync.summary')).items.map(({ source, months }) => [source, ...months]),
      results.find(({ monitor }) => monitor === 'M4')?.problems.length,
    ]
  }
  await owner().rpc('acc.setup.finish', 'no')
  expect(await owner().rpc('acc.close.run', '2026-07', 'full')).toMatchObject({ ok: true })
  await takeShares(5000, '2026-07-20')
  // July is closed, so the issue waits for approval. As long as it waits it doesn't count as
  // missing; only once it is discarded does it.
  expect(await missing()).toEqual([[], 0])
  await farhana.rpc('acc.review.discard', await asked(), 'They were never issued')
  expect(await missing()).toEqual([[['company book shares', '2026-07']], 1])
  expect((await owner().rpc('acc.overview.get')).needs).toContainEqual(
    expect.objectContaining({ text: '1 issue of shares isn’t in the books', money_p: 5_000_000 }),
  )
  // The one issue is sent again and waits anew; approving it brings the capital into the books.
  expect(await owner().rpc('acc.sync.retry')).toEqual({ n: 1 })
  await farhana.rpc('acc.review.approve', await asked())
  expect([await missing(), (await equity()).paid_up_p]).toEqual([[[], 0], 5_000_000])
})

/** On paper: Karim is still owed 300,000 of 500,000, and the fund has its 100,000 and 20,000 more. */
test('money for shares, and for a revenue share, goes back to whom it came from', async () => {
  const bank = await addPlace(company)
  const taka = (amount: number) => poisha(amount * 100)
  const give = (name: string, kind: FounderKind, amount: number) =>
    owner().rpc('acc.founder.capture', {
      ...{ name, kind, place_id: bank, amount_p: taka(amount), date: '2026-08-01' },
    })
  await give('Karim Uddin', 'share_application', 500_000)
  await give('Delta Fund', 'revenue_share', 100_000)
  const { items } = await owner().rpc('acc.parties.list')
  const giveBack = (name: string, amount: number) => {
    const card = {
      place_id: bank,
      amount_p: taka(amount),
      party_id: items.find(one => one.name === name)?.id,
    }
    return outcome(owner().rpc('acc.quick.post', 'founder_money_back', card, '2026-11-02', { ref: '' }))
  }
  // One taka more than Karim gave is refused.
  expect(await giveBack('Karim Uddin', 500_001)).toBe('error')
  await giveBack('Karim Uddin', 200_000)
  await giveBack('Delta Fund', 120_000)
  // The bank has 600,000 less 200,000 and 120,000. Karim is still owed 300,000, a credit and so
  // below zero, and the 20,000 beyond what the fund gave are a cost in 7020.
  expect(accountTotals(company)).toEqual({ 1110: 280_000, 2036: -300_000, 7020: 20_000 })
  const { extra } = await owner().rpc('acc.report.get', 'fs', { to: '2026-11-30' })
  expect(extra?.needs).toContainEqual(expect.stringContaining('the terms of the money from Karim Uddin:'))
  // The bank line pays out the 300,000 still owed, which takes the balance from 280,000 to 20,000
  // below zero.
  await bankSends(owner(), bank, ['2026-11-10,Karim Uddin,-300000,-20000'])
  const [line] = (await owner().rpc('acc.review.inbox', 'all')).lines
  // The suggestion is accepted just as it was made, so this also checks that the line was matched
  // to what Karim is owed.
  const decision = line?.suggestion?.proposal.decision as BankDecision
  await owner().rpc('acc.bank.decide', line?.id ?? '', decision, {})
  expect(accountTotals(company)).toEqual({ 1110: -20_000, 7020: 20_000 })
  // nobody is asked about money that went back, and it can't become share money any more
  const { needs } = await owner().rpc('acc.overview.get')
  expect(needs.filter(({ text }) => text.includes('money came in'))).toEqual([])
  expect((await owner().rpc('acc.review.inbox', 'all')).founder).toEqual([])
  const [karims] = (await owner().rpc('acc.founder.list')).instruments.filter(one =>
    one.name.startsWith('Karim'),
  )
  const forShares = { ...FIRST_TERMS, refundable: false, shares_fixed: true, price_fixed: true }
  expect(await outcome(owner().rpc('acc.instrument.answer', karims?.id ?? '', forShares))).toBe('error')
})

/** On paper: of 280,000 that are to be shares, 80,000 were sent too much; for the other 200,000 shares are issued. */
test('share money goes back though its terms are answered, unless shares were issued for it', async () => {
  const bank = await addPlace(company)
  await owner().rpc('acc.founder.capture', {
    ...{ name: 'Salma Begum', kind: 'relative_money', relation: 'Mother', place_id: bank },
    ...{ amount_p: poisha(28_000_000), date: '2026-08-01' },
  })
  // The defaults give empty ids if the list is empty, so the calls below would fail instead of the
  // destructuring.
  const [{ id = '', party_id = '' } = {}] = (await owner().rpc('acc.founder.list')).instruments
  const giveBack = (amount: number) => {
    const card = { place_id: bank, amount_p: poisha(amount * 100), party_id }
    return outcome(owner().rpc('acc.quick.post', 'founder_money_back', card, '2026-11-02', { ref: '' }))
  }
  const forShares = { ...FIRST_TERMS, refundable: false, shares_fixed: true, price_fixed: true }
  await owner().rpc('acc.instrument.answer', id, forShares)
  await giveBack(80_000)
  // Answering the terms made the money share money, in 3020. Of 280,000 there, 200,000 are left
  // after 80,000 went back.
  expect(accountTotals(company)).toEqual({ 1110: 200_000, 3020: -200_000 })
  await bookJournal(company, '2026-11-03', { 3020: 200_000, 3010: -200_000 }, party_id)
  // The journal turned the remaining 200,000 into capital, so not even one taka can be sent back.
  expect(await giveBack(1)).toBe('error')
})
