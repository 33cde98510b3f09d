/*
 * Posts, reverses and breaks off random payments, and compares the balances with sums made afresh
 * from the ledger lines. check() does the comparing; it runs after each of the 60 rounds, in a
 * change call and in a new read call, and at the end on a second Company opened from the same
 * folder. Halfway through, July is closed, and its fingerprint has to stay the same from then on.
 */
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { groupBy } from '../../../model/group-by'
import { poisha } from '../../../model/poisha'
import { type ChangeCall, ReadCall } from '../../kernel/call'
import { Company } from '../../kernel/company'
import { openStaffedCompany, randomNumbers } from '../../testing'
import { Months } from '../close/month-records'
import { addPlace, openBooks } from '../testing'
import {
  balances,
  balancesWith,
  contactBalances,
  contactSums,
  fingerprintOf,
  netOf,
  placeTotals,
} from './balances'
import { type Balance, Balances, Journals, Lines } from './ledger-records'
import { post, reverse } from './post'
import { undoingOf } from './requests'

test('whatever is posted, undone or fails halfway, balances are what a new reading of all lines comes to', async () => {
  const company = openStaffedCompany()
  await openBooks(company)
  const places = [await addPlace(company), await addPlace(company, { name: 'Second account' })]
  const parties = ['', 'one', 'two', 'three']
  const random = randomNumbers(11)
  const oneOf = <T>(list: T[]) => list[random(list.length)] as T

  const pay = (call: ChangeCall) => {
    const net = poisha(100 * (1 + random(5000)))
    const date = `2026-${oneOf(['07', '08', '09', '10', '11'])}-${10 + random(18)}`
    post(call, { date, shape: 'quick', what: 'Paid', amount: net }, [
      { account: '1110', net: poisha(-net), place: oneOf(places) },
      { account: oneOf(['5010', '6030', '2010']), net, party: oneOf(parties) },
    ])
  }
  const undo = (call: ChangeCall) => {
    const journal = oneOf(call.records(Journals).find())
    // An entry is reversed when it is posted, neither reverses another nor was reversed, and has
    // no undoing waiting; otherwise the round changes nothing.
    const isInBooks = journal.posted && !journal.reverses && !journal.reversedBy
    if (isInBooks && !undoingOf(call, journal.id)) reverse(call, journal, 'it was never paid')
  }
  const fail = (call: ChangeCall) => {
    pay(call)
    // Checks inside the call that is about to fail, so the balances are read with the new payment
    // in them; after the throw, the next check has to find them without it.
    check(call)
    throw new Error('it fails after all')
  }
  // what is dated in it afterwards waits for approval
  const close = (call: ChangeCall) => {
    const fingerprint = fingerprintOf(call, '2026-07')
    call.records(Months).put({ id: '2026-07', status: 'closed', fingerprint, closesAgain: '' })
  }
  company.inside(pay)
  for (let round = 0; round < 60; round++) {
    // pay stands twice in the list, so the books grow faster than they are undone.
    const change = round === 30 ? close : oneOf([pay, pay, undo, fail])
    if (change === fail) expect(() => company.inside(fail)).toThrow('after all')
    else company.inside(change)
    company.inside(check)
    company.inside(({ company, office, now }) => check(new ReadCall(company, office, now)))
  }
  const { number, folder } = company.inside(call => call.company)
  // Starts without what the first Company held in memory, so the check rests on what was stored.
  const restarted = new Company(number, folder, undefined)
  check(new ReadCall(restarted, company.office, company.clock.now))
  restarted.db.close()
  company.close()
})

type Row = Pick<Balance, 'month' | 'account' | 'place' | 'cash' | 'net'> & Partial<Pick<Balance, 'party'>>

function check(call: ReadCall) {
  for (const { id, fingerprint } of call.records(Months).find({ status: 'closed' }))
    expect(fingerprintOf(call, id)).toBe(fingerprint)
  // closed months carry it for ever
  const written = call
    .records(Balances)
    .find()
    .filter(({ month }) => month === '2026-08')
    .map(({ id, net, fc, lines }) => [id, net, fc, lines].join('|'))
    .sort()
  // Rebuilds the hash by hand from id, net, fc and lines joined by '|', sorted and put one to a
  // line. Changing this form in fingerprintOf would make fingerprints already stored for closed
  // months differ.
  expect(fingerprintOf(call, '2026-08')).toBe(createHash('sha256').update(written.join('\n')).digest('hex'))

  const lines = call
    .records(Lines)
    .find()
    .map(line => ({ ...line, month: line.date.slice(0, 7) }))
  // Rows with the same key are summed. A missing party joins as empty text, so rows without that
  // field still get a key of the same form.
  const sums = (rows: readonly Row[]) =>
    Object.fromEntries(
      [
        ...groupBy(rows, ({ month, account, place, cash, party }) =>
          [month, account, place, cash, party].join(),
        ),
      ].map(([key, own]) => [key, netOf(own)]),
    )
  const nameless = (rows: typeof lines) => rows.map(({ party: _party, ...line }) => line)

  expect(sums(balances(call))).toEqual(sums(nameless(lines)))
  const asked = { accounts: ['1110', '5010'], from: '2026-08', to: '2026-10' }
  // Both end months are taken in; written as '2026-08', months sort as text in their order in
  // time.
  const fits = lines.filter(
    ({ account, month }) => asked.accounts.includes(account) && month >= asked.from && month <= asked.to,
  )
  expect(sums(balances(call, asked))).toEqual(sums(nameless(fits)))
  expect(sums(contactBalances(call, {}))).toEqual(sums(lines))
  // Month and place are blanked on both sides, so that sums over the whole span get the same keys
  // as the lines.
  const overall = (rows: readonly Omit<Row, 'month' | 'place'>[]) =>
    sums(rows.map(row => ({ ...row, month: '', place: '' })))
  expect(overall(contactSums(call, {}))).toEqual(overall(lines))
  expect(overall(contactSums(call, asked))).toEqual(overall(fits))
  const theirs = lines.filter(({ party }) => party === 'one' || party === 'two')
  expect(sums(balancesWith(call, ['one', 'two']))).toEqual(sums(theirs))
  for (const [place, { net, lines: count, last }] of placeTotals(call)) {
    const own = lines.filter(line => line.place === place)
    expect([net, count, last]).toEqual([
      netOf(own),
      own.length,
      own
        .map(({ date }) => date)
        .sort()
        .at(-1),
    ])
  }
}
