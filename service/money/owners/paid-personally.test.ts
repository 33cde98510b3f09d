/*
 * Runs whole requests against a staffed company to see how costs paid from personal accounts
 * become loans, and who may bring that about. Every test gets a new company with open books and a
 * bank, and closes it afterwards. Ayesha acts as the owner and Farhana as an accounting admin, so
 * the same request can be tried with both. Results are read from the lists that the requests
 * return and from the ledger balances themselves.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { balances, netOf } from '../ledger/balances'
import { addPlace, openBooks } from '../testing'

let company: StaffedCompany
let bank: string
beforeEach(async () => {
  company = openStaffedCompany()
  const owner = company.as('ayesha')
  await openBooks(company)
  // Farhana has full access to accounting, so where she is refused below, it is for not being an
  // owner and not for lacking the area.
  await owner.rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'admin' }, deny: [] })
  bank = await place({ kind: 'bank', name: 'City Bank' })
})
afterEach(() => company.close())

/**
 * Taka to poisha: 400 becomes 40,000.
 */
const taka = (amount: number) => poisha(amount * 100)

type OwnPlace = { kind: 'bank' | 'personal'; name: string; currency?: string; holder?: string }
const place = ({ holder = '', ...own }: OwnPlace) => addPlace(company, { ...own, holder_person_id: holder })

/**
 * Takes the amount in the smallest unit, unlike the helper above: 30,000 is 300 taka, or 100 times
 * less than it looks. Costs are recorded by Ayesha, whoever holds the place.
 */
const spend = (place_id: string, amount_p: number, date: string, spot_rate?: string) =>
  company
    .as('ayesha')
    .rpc(
      'acc.quick.post',
      'personal_account',
      { place_id, amount_p: poisha(amount_p), account_id: '6050', spot_rate },
      date,
      { ref: '' },
    )

/**
 * Gives whole taka with the ledger's sign, so a loan of 400 reads as -400.
 */
const net = (account: string) =>
  company.inside(call => netOf(balances(call).filter(row => row.account === account)) / 100)

/**
 * The first one waiting, or undefined when nothing is left to convert.
 */
const pending = async (who = 'ayesha') => (await company.as(who).rpc('acc.tranches.list')).pending[0]

/** Farhana's, in the books. */
async function ownParty() {
  const { rows } = await company.as('ayesha').rpc('acc.director.get')
  return rows.find(({ name }) => name === 'Farhana Akter')?.party_id ?? ''
}

test('what a director paid becomes their loan, but for what was paid back, and again once that is undone', async () => {
  const owner = company.as('ayesha')
  const card = await place({ kind: 'personal', name: "Farhana's card", holder: company.ids.farhana })
  await spend(card, 30_000, '2026-10-05')
  // Costs of 300 and 500 stand once the 900 is deleted. The 400 paid back covers the older 300 and
  // 100 of this one, which leaves 400 of it open.
  const { id: cost } = await spend(card, 50_000, '2026-10-20')
  const mistake = await spend(card, 90_000, '2026-10-25')
  await owner.rpc('acc.entry.delete', mistake.id, 'It was their own')
  const party = (await pending())?.party_id ?? ''
  await owner.rpc(
    'acc.quick.post',
    'paid_back',
    { place_id: bank, amount_p: taka(400), party_id: party, who: 'director' },
    '2026-11-02',
    { ref: '' },
  )
  expect(await pending()).toMatchObject({
    ...{ total_p: taka(400), obstacle: '', rates: [] },
    entries: [{ journal_id: cost, amount_p: taka(400) }],
  })

  expect((await pending('farhana'))?.obstacle).toBeTruthy()
  const convert = (who: string, total: number) =>
    company.as(who).rpc('acc.tranche.convert', party, taka(total))
  // Farhana may not convert at all. Ayesha may, but 800 isn't the total that waits, so her request
  // counts as stale.
  expect([await outcome(convert('farhana', 400)), await outcome(convert('ayesha', 800))]).toEqual([
    'error',
    'stale',
  ])
  const loan = await convert('ayesha', 400)
  expect([net('1170'), net('2030'), await pending()]).toEqual([0, -400, undefined])
  const { converted } = await owner.rpc('acc.tranches.list')
  expect(converted).toMatchObject([{ no: loan.no, costs: 1, total_p: taka(400), by_name: 'Ayesha Rahman' }])
  expect((await owner.rpc('acc.founder.list')).instruments).toMatchObject([
    { kind: 'director_loan', received_p: taka(400) },
  ])

  // Dated before the costs that were converted but recorded after them. It has to wait alone,
  // without reopening what the loan covers.
  const late = await spend(card, 10_000, '2026-10-02')
  expect((await pending())?.entries.map(({ journal_id }) => journal_id)).toEqual([late.id])
  await owner.rpc('acc.entry.delete', late.id, 'It was their own')
  // A cost can't be deleted while a loan rests on it. Once the loan is deleted, its 400 waits
  // again, and then the same request goes through.
  expect(await outcome(owner.rpc('acc.entry.delete', cost, 'A mistake'))).toBe('error')
  await owner.rpc('acc.entry.delete', loan.id, 'The board said no')
  expect([net('2030'), (await pending())?.total_p]).toEqual([0, taka(400)])
  await owner.rpc('acc.entry.delete', cost, 'A mistake')
})

test('nobody but an owner says that what was there as the books began is lent by themselves', async () => {
  await place({ kind: 'personal', name: "Farhana's card", holder: company.ids.farhana })
  const own = await ownParty()
  const open = (who: string, held: number, source: 'not_sure' | 'loan') => {
    // With nothing held, no lines are sent, so the request changes just what the opening money is
    // said to be.
    const lines = held ? [{ place_id: bank, amount_p: taka(held) }] : []
    return outcome(company.as(who).rpc('acc.setup.opening', lines, source, source === 'loan' ? own : '', ''))
  }
  expect(await open('farhana', 5000, 'loan')).toBe('forbidden')
  // An admin may record the 5000 as long as its source is left open; calling it a loan is what is
  // forbidden.
  await open('farhana', 5000, 'not_sure')
  // nor by saying so afterwards
  expect(await open('farhana', 0, 'loan')).toBe('forbidden')
  expect(net('2030')).toBe(0)
  // No lines this time, yet the loan is 5000: the answer applies to the amount Farhana recorded
  // before.
  await open('ayesha', 0, 'loan')
  expect(net('2030')).toBe(-5000)
})

test('nobody but an owner takes over what the company owes another contact', async () => {
  await place({ kind: 'personal', name: "Farhana's card", holder: company.ids.farhana })
  const { id: twin } = await company
    .as('farhana')
    .rpc('acc.party.add', { name: 'F. Akter', role: 'director' })
  const own = await ownParty()
  const { blocked = '' } = await company.as('farhana').rpc('acc.party.mergePreview', twin, own)
  expect(blocked).toContain('the company owes them')
  const merge = (who: string) => company.as(who).rpc('acc.party.merge', twin, own, 'The same person')
  // The merge is refused with the very words the preview gave.
  await expect(merge('farhana')).rejects.toThrow(blocked)
  // No expectation follows, as the test fails by itself if this is refused.
  await merge('ayesha')
})

test('foreign costs are lent at the rate of the day, and the account’s own statement still agrees', async () => {
  const owner = company.as('ayesha')
  const card = await place({
    ...{ kind: 'personal', name: "Ayesha's card", currency: 'USD', holder: company.ids.ayesha },
  })
  // 100 dollars at 120 make a cost of 12,000 taka.
  await spend(card, 10_000, '2026-10-05', '120')
  const held = async () => (await owner.rpc('acc.holder.mine')).items[0]
  const convert = async () => {
    const { party_id = '', total_p = taka(0) } = (await pending()) ?? {}
    return owner.rpc('acc.tranche.convert', party_id, total_p)
  }
  // Fails while the day has no rate; the same call works after the rate is entered below.
  expect(await outcome(convert())).toBe('error')
  // Taken from the company's own clock, which the requests go by as well.
  const today = company.inside(call => call.now.toISOString().slice(0, 10))
  await owner.rpc('acc.fx.override', { cur: 'USD', on_date: today, rate: '122.5', reason: 'The sheet' })
  await owner.rpc('acc.place.confirm', card, today)
  await convert()
  // At 122.5 the 100 dollars are lent as 12,250 taka. The cost was booked at 12,000, so the 250
  // between them goes to 7030.
  expect([net('1170'), net('7030'), net('2030')]).toEqual([0, 250, -12_250])
  // The holder's statement keeps its 12,000 and shows the conversion apart, so the balance
  // confirmed before it still agrees.
  expect(await held()).toMatchObject({
    balance_p: taka(-12_000),
    after_conversions_p: 0,
    last_confirmed: { as_of: today },
  })
  const { places } = await owner.rpc('acc.places.summary')
  expect(places.find(({ id }) => id === card)).toMatchObject({ matches: true, fc_p: 0, balance_p: 0 })
})
