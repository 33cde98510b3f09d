/*
 * Follows approved commission through its two ways of being paid, by itself or with a month's
 * salary, and checks that the books, the sheets, the tax and the income of the year have it once.
 * Every test starts from a paying company whose October commission is approved. In the account
 * totals a debt and money that left the bank are negative and a cost is positive, so a full set
 * adds up to 0. After marks are set or taken back, the tests of the books let the clock run on
 * before they read the totals.
 */
import { readSheet } from 'read-excel-file/node'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { incomeOf } from '../model/payroll/pay-year'
import { netPay } from '../model/payroll/salary-line'
import { inWords } from '../model/payroll/short-names'
import { FixedStatements } from './incentives/statements/month-records'
import { Rules } from './money/bank/bank-records'
import { Months } from './money/close/month-records'
import { accountTotals, addPlace, bankSends, openBooks } from './money/testing'
import { commissionApart } from './payroll/months/commission-apart'
import { Runs } from './payroll/months/month-records'
import { Profiles } from './payroll/profiles/profile-records'
import { lineOf, openPayingCompany, type PayingCompany, sheetOf } from './payroll/testing'
import { People } from './people'
import { outcome, trySkill } from './testing'

/** The clock stands in December 2026, and October is over: Rafi earned ৳5,000 in it, Lipi ৳2,000. */
const MONTH = '2026-10'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
  await openBooks(company)
  const owner = company.as('ayesha')
  for (const [name, amount] of [
    [company.ids.rafi, 5000],
    [company.ids.lipi, 2000],
  ] as const)
    await owner.rpc('inc.entry.save', { month: MONTH, name, kind: 'adjustment', amount, note: 'Best seller' })
  // The books go by the approval: from here on 5,000 + 2,000 = 7,000 are a cost and owed, which is
  // where the first test begins.
  await owner.rpc('inc.approve', MONTH)
  await company.pass({ seconds: 1 })
})
afterEach(() => company.close())

test('commission is owed from its approval on, and a payment settles it once', async () => {
  const owner = company.as('ayesha')
  expect(accountTotals(company)).toEqual({ 2027: -7000, 6013: 7000 })

  // until somebody says from which account, the payment waits, and the books say so
  await owner.rpc('inc.paid', MONTH, company.ids.rafi, '9JK4L2M8QX')
  await company.pass({ seconds: 1 })
  // Marking alone moves nothing: without an account that it is paid from, the 7,000 stay owed in
  // full and the summary lists the month as waiting.
  expect(accountTotals(company)).toEqual({ 2027: -7000, 6013: 7000 })
  expect(await owner.rpc('acc.sync.summary')).toMatchObject({
    items: [{ source: 'commission', months: [MONTH], why: expect.stringContaining('Choose the account') }],
  })
  const needs = async () => (await owner.rpc('acc.overview.get')).needs.map(({ text }) => text)
  const asked = 'Say which account commission is paid from'
  expect(await needs()).toContain(asked)
  const bank = await addPlace(company)
  await owner.rpc('acc.settings.save', { incentives_paid_from: bank })
  await company.pass({ seconds: 1 })
  expect(await needs()).not.toContain(asked)
  // Rafi's 5,000 leave the bank (1110) and the debt falls from 7,000 to 2,000, which is Lipi's;
  // the cost stays at 7,000, as it was booked with the approval.
  const paid = { 1110: -5000, 2027: -2000, 6013: 7000 }
  expect(accountTotals(company)).toEqual(paid)
  expect(await owner.rpc('acc.sync.summary')).toEqual({ items: [] })
  await expect(owner.rpc('inc.paid', MONTH, company.ids.rafi, '')).rejects.toThrow('marked paid already')
  // One seller paid separately blocks the whole month from going with the salaries, as Rafi would
  // get his 5,000 twice.
  await expect(owner.rpc('inc.payWithSalary', MONTH, true)).rejects.toThrow('already paid separately')

  await owner.rpc('inc.unpaid', MONTH, company.ids.rafi, 'Sent to the other Rafi')
  await company.pass({ seconds: 1 })
  expect(accountTotals(company)).toEqual({ 2027: -7000, 6013: 7000 })
  await owner.rpc('inc.reopen', MONTH, 'A sale was missing')
  await company.pass({ seconds: 1 })
  // Reopening takes back cost and debt together; accounts that come to 0 don't show up in the
  // totals at all.
  expect(accountTotals(company)).toEqual({})
})

test('the month’s salaries pay it instead, on a sheet that was saved already, and can’t leave it out', async () => {
  const owner = company.as('ayesha')
  await company.save(MONTH)
  await owner.rpc('inc.payWithSalary', MONTH, true)
  const rafi = async () => (await company.load(MONTH)).lines.find(({ name }) => name === 'Rafi Islam')
  expect((await trySkill(company, 'rafi', 'incentives_earned', { month: MONTH }))?.text).toContain(
    'comes with that month’s salary',
  )
  const before = await rafi()
  expect(before).toMatchObject({ incentive: 5000, bs: { comm: 5000 } })
  // The lines go back with their commission emptied: bs loses comm, and the bonus is set to 0.
  // Saving that is refused, as the sellers would otherwise lose what was approved for them.
  expect(
    await outcome(
      company.save(MONTH, lines => lines.map(line => ({ ...line, bs: {}, a: { ...line.a, bonus: 0 } }))),
    ),
  ).toBe('error')

  await company.approve(MONTH)
  await company.pass({ seconds: 1 })
  const totals = accountTotals(company)
  // the cost stands there once, and nothing is owed beside the salaries
  expect(totals).toMatchObject({ 6013: 7000 })
  expect(totals[2027]).toBeUndefined()
  await expect(owner.rpc('inc.payWithSalary', MONTH, false)).rejects.toThrow('are paid with them')
  await expect(owner.rpc('inc.reopen', MONTH, 'A sale was missing')).rejects.toThrow(
    'incentives can’t change',
  )
})

test('taken off the salaries again, their sheet is as it was', async () => {
  await company.save(MONTH)
  const lines = async () => (await company.load(MONTH)).lines.map(({ rev: _rev, ...line }) => line)
  const before = await lines()
  await company.as('ayesha').rpc('inc.payWithSalary', MONTH, true)
  expect(await lines()).not.toEqual(before)
  await company.as('ayesha').rpc('inc.payWithSalary', MONTH, false)
  expect(await lines()).toEqual(before)
})

test('opened again, a month’s incentives leave the sheet that was to pay them', async () => {
  await company.save(MONTH)
  const lines = async () => (await company.load(MONTH)).lines.map(({ rev: _rev, ...line }) => line)
  const before = await lines()
  await company.as('ayesha').rpc('inc.payWithSalary', MONTH, true)
  await company.as('ayesha').rpc('inc.reopen', MONTH, 'A sale was missing')
  expect(await lines()).toEqual(before)
})

test('commission that was sent by itself is taxed on the first sheet that can still change', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  await company.pay(rafi, 80_000, '2026-07-01')
  // ৳24,000 for the year over nine payments, and ৳333 more for what he earned beside it
  const ofRafi = async (month: string) => {
    const { tax, paidApart, rev: _rev, ...line } = lineOf(await company.load(month), 'Rafi')
    return { tax, apart: paidApart?.amount, net: netPay({ ...inWords(line), tax }) }
  }
  // 24,000 / 9 rounds to 2,667, and 80,000 - 2,667 = 77,333. With the commission 24,333 / 9 rounds
  // to 2,704, so the net falls by 37; the 5,000 themselves are no part of it, as they were sent
  // already.
  const before = { tax: 2667, apart: undefined, net: 77_333 }
  const told = { tax: 2704, apart: 5000, net: 77_296 }
  await company.save(MONTH)
  expect(await ofRafi(MONTH)).toEqual(before)
  await owner.rpc('inc.paid', MONTH, rafi, '')
  expect(await ofRafi(MONTH)).toEqual(told)
  await owner.rpc('inc.unpaid', MONTH, rafi, 'Sent to the other Rafi')
  expect(await ofRafi(MONTH)).toEqual(before)

  await company.approve(MONTH)
  // October is approved by now and keeps its figures, so the mark shows on November's sheet. Once
  // that one is approved too, it has told of the 5,000, and December must not tell of them again.
  await owner.rpc('inc.paid', MONTH, rafi, '')
  expect([await ofRafi(MONTH), (await ofRafi('2026-11')).apart]).toEqual([before, 5000])
  await company.save('2026-11')
  await company.approve('2026-11')
  expect((await ofRafi('2026-12')).apart).toBeUndefined()
})

// June's sheet is filled at 04:00 on 28 June in this test. Commission sent at 03:00 was there for
// it to tell of, so July has no note; sent on the 29th, it came too late and falls to July with
// 5,000.
test.each([
  ['before June’s sheet was made, the year before told of it', '2026-06-28T03:00:00Z', undefined],
  ['after that, it is income of July', '2026-06-29T04:00:00Z', 5000],
])('what was sent %s', (_when, paidAt, amount) => {
  const { rafi } = company.ids
  company.inside(call => {
    const statement = call.records(FixedStatements).first({ person: rafi, month: MONTH })
    // The clock stands in December, so a payment of June is written straight into the records: the
    // October statement is made one of May, and an approved run of June is put beside it.
    call.records(FixedStatements).change(statement?.id ?? '', { month: '2026-05', paidAt })
    const approved = { by: rafi, at: '2026-06-28T10:00:00Z', alone: false }
    const june = { month: '2026-06', run: 1, status: 'approved', changedIn: 1, version: 1 } as const
    call.records(Runs).add({ ...june, approved, filledAt: '2026-06-28T04:00:00Z', preparedBy: [] })
    const profile = call.records(Profiles).first({ person: rafi })
    expect(profile && commissionApart(call, '2026-07').noteOf(profile)?.amount).toBe(amount)
  })
})

test('what a later sheet told of as paid by itself isn’t paid with its own month’s salary', async () => {
  const owner = company.as('ayesha')
  await owner.rpc('inc.paid', MONTH, company.ids.rafi, '')
  await company.save('2026-11')
  await company.approve('2026-11')
  await owner.rpc('inc.unpaid', MONTH, company.ids.rafi, 'Sent to the other Rafi')
  // November's approved sheet has told of the 5,000 as paid apart and keeps doing so after the
  // mark is gone. With October's salary they would be taxed a second time, hence the refusal.
  await expect(owner.rpc('inc.payWithSalary', MONTH, true)).rejects.toThrow('taxed twice')
})

test('opened again, a sheet tells no more of commission that never came', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  await company.pay(rafi, 80_000, '2026-07-01')
  const ofRafi = async () => {
    const { tax, paidApart } = lineOf(await company.load('2026-11'), 'Rafi')
    return [tax, paidApart?.amount]
  }
  await owner.rpc('inc.paid', MONTH, rafi, '')
  await company.save('2026-11')
  await company.approve('2026-11')
  await owner.rpc('inc.unpaid', MONTH, rafi, 'Never sent')
  // The mark is gone, yet the approved sheet holds on to it: from November on there are 8 payments
  // in the year, and 24,333 / 8 rounds to 3,042. Undoing the approval lets the sheet be worked out
  // afresh: 24,000 / 8 = 3,000.
  expect(await ofRafi()).toEqual([3042, 5000])
  await owner.rpc('undo.now', 'payroll.approval', '2026-11', 'The commission never came')
  expect(await ofRafi()).toEqual([3000, undefined])
})

test('who stands on a sheet for their commission alone leaves it where that is taken back', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  // With 31 October as his last day he has no salary in November, so the commission alone puts him
  // on that sheet.
  company.inside(call => call.records(People).change(rafi, { status: 'Left', lastDay: '2026-10-31' }))
  await owner.rpc('inc.paid', MONTH, rafi, '')
  await company.save('2026-11')
  const names = async () => (await company.load('2026-11')).lines.map(({ name }) => name)
  expect(await names()).toContain('Rafi Islam')
  await owner.rpc('inc.unpaid', MONTH, rafi, 'Never sent')
  // the tax office takes no row of nothing
  expect(await names()).not.toContain('Rafi Islam')
})

test('who earns nothing but commission has it on a sheet, as the tax office is to know of it', async () => {
  const { nila } = company.ids
  const owner = company.as('ayesha')
  const entry = { kind: 'adjustment', amount: 3000, note: 'Sold' } as const
  await owner.rpc('inc.entry.save', { ...entry, month: '2026-11', name: nila })
  await owner.rpc('inc.approve', '2026-11')
  await owner.rpc('inc.paid', '2026-11', nila, '')
  await company.save('2026-11')
  const { rows } = await company.as('farhana').rpc('legacy:apiPayYear', '2026-07')
  expect(rows.filter(row => row.name === 'Nila Das').map(incomeOf)).toEqual([3000])
})

test('a bank’s line of commission is known by what was marked paid weeks later', async () => {
  const owner = company.as('ayesha')
  const place_id = await addPlace(company)
  await owner.rpc('acc.settings.save', { incentives_paid_from: place_id })
  // The line is dated 12 November and the mark is set in December, so the two have to be matched
  // across the weeks between them.
  await bankSends(owner, place_id, ['12/11/2026,BEFTN RAFI,-5000,95000'])
  await owner.rpc('inc.paid', MONTH, company.ids.rafi, '')
  await company.pass({ seconds: 1 })
  const { lines } = await owner.rpc('acc.review.inbox', 'all')
  // sorted as commission once more, it would be a cost twice
  expect(lines.map(({ suggestion }) => suggestion?.proposal.label)).toEqual([
    'In the books: Incentives of October 2026',
  ])
})

test('sorted as commission before anybody marked it paid, it is a cost once, and left the bank once', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  const place_id = await addPlace(company)
  await owner.rpc('acc.settings.save', { incentives_paid_from: place_id })
  await owner.rpc('acc.rule.create', { name: '', words: ['BEFTN'], dir: 'out', account_id: '6013' })
  company.inside(call => {
    const [rule] = call.records(Rules).find()
    // Raised here to a rule that sorts by itself, so that the line is booked as commission when it
    // comes in, before any mark.
    call.records(Rules).change(rule?.id ?? '', { confirmations: 5, auto: true })
  })
  await bankSends(owner, place_id, ['12/11/2026,BEFTN RAFI,-5000,95000'])
  // The rule books the bank's 5,000 as a cost on top of the 7,000 from the approval: 12,000, with
  // all 7,000 still owed.
  const asSorted = { 1110: -5000, 2027: -7000, 6013: 12_000 }
  expect(accountTotals(company)).toEqual(asSorted)

  const mark = async () => {
    await owner.rpc('inc.paid', MONTH, rafi, '9JK4L2M8QX')
    await company.pass({ seconds: 1 })
  }
  const waiting = async () => (await owner.rpc('acc.review.inbox', 'all')).lines
  await mark()
  // Now the transfer is known to be Rafi's commission: its 5,000 come off the cost, 12,000 - 5,000
  // = 7,000, and off the debt, 7,000 - 5,000 = 2,000. The bank stays at -5,000, as the money left
  // it once.
  const paid = { 1110: -5000, 2027: -2000, 6013: 7000 }
  expect([accountTotals(company), await waiting()]).toEqual([paid, []])
  await owner.rpc('inc.unpaid', MONTH, rafi, 'It was for the agent')
  await company.pass({ seconds: 1 })
  // the bank sent it all the same
  expect([accountTotals(company), await waiting()]).toEqual([asSorted, []])
  await mark()
  expect(accountTotals(company)).toEqual(paid)
  expect(await owner.rpc('acc.sync.summary')).toEqual({ items: [] })
  // it was right each time
  expect((await owner.rpc('acc.rule.list')).items).toMatchObject([{ status: 'live' }])

  const { items } = await owner.rpc('acc.done.list', 'rule', {})
  await owner.rpc('acc.done.undo', [items[0]?.id ?? ''], 'Sorted by mistake')
  await company.pass({ seconds: 1 })
  // Undoing the sorting changes no total, since the mark as paid carries the same amounts. The
  // line itself waits again, now with the payment in the books as its suggestion.
  expect(accountTotals(company)).toEqual(paid)
  expect((await waiting()).map(({ suggestion }) => suggestion?.proposal.label)).toEqual([
    'In the books: Incentives of October 2026',
  ])
})

// The numbers are the order of the steps built below: 0 sorts the bank line, 1 marks Rafi and 2
// marks Lipi. In 'between', [1, 0, 2], the line of 7,000 is sorted while just 5,000 are marked.
test.each([
  ['before', [0, 1, 2]],
  ['between', [1, 0, 2]],
  ['after', [1, 2, 0]],
])(
  'one transfer for several sellers, sorted as commission %s they are marked paid, is a cost once',
  async (_when, order) => {
    const { rafi, lipi } = company.ids
    const owner = company.as('ayesha')
    const place_id = await addPlace(company)
    await owner.rpc('acc.settings.save', { incentives_paid_from: place_id })
    await bankSends(owner, place_id, ['12/11/2026,BEFTN BULK,-7000,93000'])
    const waiting = async () => (await owner.rpc('acc.review.inbox', 'all')).lines
    const [line] = await waiting()
    const sort = () =>
      owner.rpc('acc.bank.decide', line?.id ?? '', { kind: 'category', account_id: '6013' }, {})
    const steps = [
      sort,
      () => owner.rpc('inc.paid', MONTH, rafi, ''),
      () => owner.rpc('inc.paid', MONTH, lipi, ''),
    ]
    for (const step of order) {
      await steps[step]?.()
      await company.pass({ days: 1 })
    }
    // Whatever the order, one transfer of 7,000 settles 5,000 + 2,000: nothing is owed, so 2027
    // isn't there, and the cost stays what was approved.
    const paid = { 1110: -7000, 6013: 7000 }
    expect([accountTotals(company), await waiting()]).toEqual([paid, []])

    // Lipi's 2,000 turn back into a plain cost of the transfer and are owed again: 7,000 + 2,000 =
    // 9,000 in 6013.
    await owner.rpc('inc.unpaid', MONTH, lipi, 'It was for the agent')
    await company.pass({ seconds: 1 })
    // the bank sent it all the same, and she is owed hers
    expect([accountTotals(company), await waiting()]).toEqual([{ 1110: -7000, 2027: -2000, 6013: 9000 }, []])
    await owner.rpc('inc.paid', MONTH, lipi, '')
    await company.pass({ seconds: 1 })
    expect([accountTotals(company), await waiting()]).toEqual([paid, []])

    const { items } = await owner.rpc('acc.done.list', 'hand', {})
    await owner.rpc('acc.done.undo', [items[0]?.id ?? ''], 'Sorted by mistake')
    await company.pass({ seconds: 1 })
    // The payments hold the totals up without the sorting; what comes back is the one bank line,
    // which waits in the inbox until it is sorted again.
    expect([accountTotals(company), (await waiting()).length]).toEqual([paid, 1])
    await sort()
    await company.pass({ seconds: 1 })
    expect([accountTotals(company), await waiting()]).toEqual([paid, []])

    for (const who of [rafi, lipi]) await owner.rpc('inc.unpaid', MONTH, who, 'It was for the agent')
    await company.pass({ seconds: 1 })
    expect(accountTotals(company)).toEqual({ 1110: -7000, 2027: -7000, 6013: 14_000 })
    expect(await owner.rpc('acc.sync.summary')).toEqual({ items: [] })
  },
)

test('what a closed month holds as commission is put right once somebody approves it', async () => {
  const owner = company.as('ayesha')
  const place_id = await addPlace(company)
  await owner.rpc('acc.settings.save', { incentives_paid_from: place_id })
  await bankSends(owner, place_id, ['12/11/2026,BEFTN RAFI,-5000,95000', '12/11/2026,BEFTN LIPI,-2000,93000'])
  const { lines } = await owner.rpc('acc.review.inbox', 'all')
  for (const { id } of lines)
    await owner.rpc('acc.bank.decide', id, { kind: 'category', account_id: '6013' }, {})
  const close = (id: string) =>
    company.inside(call =>
      call.records(Months).put({ id, status: 'closed', fingerprint: '', closesAgain: '' }),
    )
  close('2026-11')
  const sellers = [company.ids.rafi, company.ids.lipi]
  for (const who of sellers) {
    await owner.rpc('inc.paid', MONTH, who, '')
    await company.pass({ seconds: 1 })
  }
  const asSorted = { 1110: -7000, 2027: -7000, 6013: 14_000 }
  // November is closed, and the correction belongs there, so the marks change no total yet. They
  // leave one request for each seller, and approving both brings the cost from 14,000 down to
  // 7,000.
  expect(accountTotals(company)).toEqual(asSorted)
  const { items } = await owner.rpc('waits.list', 'money.approval', {})
  expect(items.map(({ title }) => title)).toEqual([
    'VexoKX asks to record ৳5,000 in November 2026: incentives of October 2026',
    'VexoKX asks to record ৳2,000 in November 2026: incentives of October 2026',
  ])
  for (const { id } of items) await owner.rpc('acc.review.approve', id)
  expect(accountTotals(company)).toEqual({ 1110: -7000, 6013: 7000 })

  // The marks are taken back in December, which is closed now as well, so whatever waits is
  // approved before the totals are read. These must land where they were before the first mark.
  close('2026-12')
  for (const who of sellers) {
    await owner.rpc('inc.unpaid', MONTH, who, 'It was for the agent')
    await company.pass({ seconds: 1 })
  }
  const taken = await owner.rpc('waits.list', 'money.approval', {})
  for (const { id } of taken.items) await owner.rpc('acc.review.approve', id)
  expect(accountTotals(company)).toEqual(asSorted)
})

test('one transfer of a closed month pays several once it is approved, also where one was taken back by then', async () => {
  const { rafi, lipi } = company.ids
  const owner = company.as('ayesha')
  const place_id = await addPlace(company)
  await owner.rpc('acc.settings.save', { incentives_paid_from: place_id })
  await bankSends(owner, place_id, ['12/11/2026,BEFTN BULK,-7000,93000'])
  const { lines } = await owner.rpc('acc.review.inbox', 'all')
  await owner.rpc('acc.bank.decide', lines[0]?.id ?? '', { kind: 'category', account_id: '6013' }, {})
  company.inside(call =>
    call.records(Months).put({ id: '2026-11', status: 'closed', fingerprint: '', closesAgain: '' }),
  )
  const mark = async (who: string) => {
    await owner.rpc('inc.paid', MONTH, who, '')
    await company.pass({ seconds: 1 })
  }
  const approve = async () => {
    const { items } = await owner.rpc('waits.list', 'money.approval', {})
    for (const { id } of items) await owner.rpc('acc.review.approve', id)
    await company.pass({ seconds: 1 })
  }
  await mark(rafi)
  await mark(lipi)
  await owner.rpc('inc.unpaid', MONTH, lipi, 'It was for the agent')
  await company.pass({ seconds: 1 })
  await approve()
  // Lipi's mark came and went before anybody approved, so the approval settles Rafi's 5,000 alone:
  // she is owed 2,000, and the transfer's other 2,000 stay a cost, 7,000 + 2,000 = 9,000.
  expect(accountTotals(company)).toEqual({ 1110: -7000, 2027: -2000, 6013: 9000 })
  await mark(lipi)
  await approve()
  expect(accountTotals(company)).toEqual({ 1110: -7000, 6013: 7000 })
})

// Both rows end 34 days after the start, as 29 + 5 or 9 + 25; what differs is the day of the marks
// and the bank's date, 2 January 2027 or 12 December 2026. December is closed before the bank line
// arrives.
test.each([
  ['after the month closed', 29, '02/01/2027'],
  ['in it, as its statement came late', 9, '12/12/2026'],
])(
  'one transfer is a cost once where people were marked paid in a closed month, and the bank sent it %s',
  async (_when, days, sentOn) => {
    const owner = company.as('ayesha')
    const place_id = await addPlace(company)
    await owner.rpc('acc.settings.save', { incentives_paid_from: place_id })
    await company.pass({ days })
    for (const who of [company.ids.rafi, company.ids.lipi]) await owner.rpc('inc.paid', MONTH, who, '')
    await company.pass({ days: 34 - days })
    company.inside(call =>
      call.records(Months).put({ id: '2026-12', status: 'closed', fingerprint: '', closesAgain: '' }),
    )
    await bankSends(owner, place_id, [`${sentOn},BEFTN BULK,-7000,93000`])
    const { lines } = await owner.rpc('acc.review.inbox', 'all')
    await owner.rpc('acc.bank.decide', lines[0]?.id ?? '', { kind: 'category', account_id: '6013' }, {})
    const { items } = await owner.rpc('waits.list', 'money.approval', {})
    for (const { id } of items) await owner.rpc('acc.review.approve', id)
    await company.pass({ seconds: 1 })
    expect(accountTotals(company)).toEqual({ 1110: -7000, 6013: 7000 })
    expect((await owner.rpc('acc.review.inbox', 'all')).lines).toEqual([])
  },
)

// The ways to pay are functions because company is set by beforeEach, after this table has been
// built.
test.each([
  ['with the salary', () => company.as('ayesha').rpc('inc.payWithSalary', MONTH, true)],
  ['by itself', () => company.as('ayesha').rpc('inc.paid', MONTH, company.ids.rafi, '')],
])('paid %s while a page shows a month that nobody saved yet, its tax is withheld', async (_how, pay) => {
  await company.pay(company.ids.rafi, 80_000, '2026-07-01')
  const sheet = await company.load(MONTH)
  await pay()
  // Sends the lines as they were loaded before the payment, so they know nothing of the
  // commission. The tax must be worked out anew all the same: (24,000 + 333) / 9 gives 2,704 and
  // not 2,667.
  await company.as('farhana').rpc('legacy:apiPaySave', MONTH, { ...sheetOf(sheet), lines: sheet.lines })
  expect(lineOf(await company.load(MONTH), 'Rafi').tax).toBe(2704)
})

test('who left before their commission was sent has it among their income all the same', async () => {
  const { rafi } = company.ids
  await company.save(MONTH)
  await company.approve(MONTH)
  company.inside(call => call.records(People).change(rafi, { status: 'Left', lastDay: '2026-10-31' }))
  await company.as('ayesha').rpc('inc.paid', MONTH, rafi, '')
  await company.save('2026-11', lines => lines.map(line => ({ ...line, tin: tinOf(line) })))
  await company.approve('2026-11')
  await company.pass({ seconds: 1 })

  const farhana = company.as('farhana')
  const { id } = lineOf(await company.load('2026-11'), 'Rafi')
  const { rows } = await farhana.rpc('legacy:apiPayYear', '2026-07')
  // October has his salary of 42,000 without the commission, which came apart, and November has
  // the 5,000 alone, after his last day.
  const his = rows.filter(row => row.id === id).map(row => [row.m, incomeOf(row)])
  expect(his).toEqual([
    [MONTH, 42_000],
    ['2026-11', 5000],
  ])
  const { made } = await farhana.rpc('legacy:apiPaySave', '2026-11', {
    run: 1,
    lines: [],
    off: [],
    make: true,
  })
  expect(made?.n).toBe(4)
  // The 5,000 were sent already: his row stands on the sheet for the sake of his income, but the
  // file for the bank must not send the money again.
  const { b64 } = await farhana.rpc('payroll.bank.file', '2026-11')
  expect((await readSheet(Buffer.from(b64, 'base64'))).map(([name]) => name)).not.toContain('Rafi Islam')
})

/**
 * 10 + code % 90 lies between 10 and 99, so the number has twelve digits for any name that isn't
 * empty: R is 82 and gives 92. Names with the same first letter share a number.
 */
const tinOf = ({ name }: { name: string }) => `4812003501${10 + (name.charCodeAt(0) % 90)}`
