/*
 * Checks what a money entry fills in by itself and what it gives up when a choice changes. States
 * start from `firstState`, some pass through `withIntent`, `withDir` or `withPlace`, and defaults
 * come last with `withDefaults`. The intents and VAT rules are the real ones from the model, so a
 * change there can fail these tests too.
 */
import { expect, test } from 'vitest'
import type { EntryOptions } from '../../../model/money/entry'
import { poisha } from '../../../model/poisha'
import { type EntryState, firstState, withDefaults, withDir, withIntent, withPlace } from './entry-state'

/**
 * Shared by the tests, which spread it and override what they need. With no places in it, the
 * currency falls back to taka.
 */
const options: EntryOptions = {
  ...{ today: '2026-12-01', last_place_id: '', places: [], parties: [], depts: [], people: [] },
  ...{ owner: false, usual_vat: [{ from: '', vat_bp: 1500 }], receipt_over_p: poisha(0), salary_challan: '' },
  sold_account: '4020',
}

test('a new sale has the company’s VAT in it, a recorded one what it was recorded with', () => {
  const card = { place_id: 'bank', amount_p: poisha(100) }
  const recorded = { id: 'a', no: 'JV/2026/0001', intent: 'sale' as const, date: '2026-11-01', ref: '', card }
  // Amending sets `saysVat`, so the usual 1500 isn't applied. A recorded card without VAT gets 0,
  // and one with 500 keeps it.
  const vatOf = (start: Parameters<typeof firstState>[0]) =>
    withDefaults(firstState(start), options).card.vat_bp
  expect([
    vatOf({ mode: 'in' }),
    vatOf({ mode: 'in', amend: recorded }),
    vatOf({ mode: 'in', amend: { ...recorded, card: { ...card, vat_bp: 500 } } }),
  ]).toEqual([1500, 0, 500])
})

test('a new sale is of what the company sells, a recorded one stays what it was, and so does what somebody picked', () => {
  const card = { place_id: 'bank', amount_p: poisha(100) }
  const recorded = { id: 'a', no: 'JV/2026/0001', intent: 'sale' as const, date: '2026-11-01', ref: '', card }
  const sale = withIntent(firstState({ mode: 'in' }), 'sale', [])
  // Set after `withIntent`, which would have dropped the account.
  const picked = { ...sale, card: { ...sale.card, account_id: '4080' } }
  // 4020 is the `sold_account`, 4010 is what a recorded sale without an account falls back to, and
  // 4080 wins because the card is spread over the default.
  const accounts = [sale, firstState({ mode: 'in', amend: recorded }), picked].map(
    state => withDefaults(state, options).card.account_id,
  )
  expect(accounts).toEqual(['4020', '4010', '4080'])
})

test('a sale for foreign money is an export without VAT, until somebody says otherwise', () => {
  const place = (id: string, currency: string) => ({ id, name: id, kind: 'personal' as const, currency })
  const places = [place('taka', 'BDT'), place('card', 'USD')].map(one => ({
    ...{ ...one, holder_name: '', holder_party_id: '' },
  }))
  const state = withIntent(firstState({ mode: 'in' }), 'personal_account_in', places)
  // `more` goes into both the state and the card because `saysVat` is read from the one and
  // `vat_bp` from the other.
  const vatAt = (place_id: string, more = {}) =>
    withDefaults({ ...state, ...more, card: { ...state.card, ...more, place_id } }, { ...options, places })
      .card.vat_bp
  expect([vatAt('taka'), vatAt('card'), vatAt('card', { saysVat: true, vat_bp: 1500 })]).toEqual([
    1500, 0, 1500,
  ])
})

test('an amount is never taken for one in another currency', () => {
  const place = (id: string, kind: 'bank' | 'personal', currency = 'BDT') => ({
    ...{ id, name: id, kind, currency, holder_name: '', holder_party_id: '' },
  })
  // Order matters: 'card' comes before 'own', so it is the first personal place to be found.
  const places = [place('bank', 'bank'), place('card', 'personal', 'USD'), place('own', 'personal')]
  const typed = (dir: 'in' | 'out', place_id: string) =>
    firstState({ mode: dir, place_id, amount_p: poisha(10_000) })
  const said = ({ card, note }: EntryState) => [card.place_id, card.amount_p, note]
  // The card can't pay a bill, so the bank takes over. USD becomes taka, which drops the 10,000.
  expect(said(withIntent(typed('out', 'card'), 'paid_bill', places))).toEqual([
    'bank',
    undefined,
    expect.stringMatching(/^With card, pick “A director paid .*For this, type the amount in taka.$/),
  ])
  expect(said(withIntent(typed('out', 'card'), 'personal_account', places))).toEqual([
    'card',
    10_000,
    undefined,
  ])
  // The bank wasn't a personal choice, so the note speaks only of the currency.
  expect(said(withIntent(typed('out', 'bank'), 'personal_account', places))).toEqual([
    ...['card', undefined, 'Type the amount in USD.'],
  ])
  // The place stays the same, yet the currency changes: incoming money is typed in taka, outgoing
  // money in that of the account.
  expect(said(withDir(typed('in', 'card'), 'out', places))).toEqual([
    ...['card', undefined, 'Type the amount in USD.'],
  ])
  // money that came in was typed in taka
  expect(said(withIntent(typed('in', 'card'), 'sale', places))).toEqual([
    ...['bank', 10_000, expect.stringMatching(/^With card, pick “Company money .*This is on bank now.$/)],
  ])
  expect(said(withPlace(typed('out', 'card'), 'own', places))).toEqual([
    ...['own', undefined, 'Type the amount in taka.'],
  ])
})

test('a sale has the VAT of its own day in it, whatever applies today', () => {
  const usual_vat = [
    { from: '', vat_bp: 1500 },
    { from: '2026-11-01', vat_bp: 0 },
    { from: '2026-12-01', vat_bp: 1500 },
    { from: '2026-12-25', vat_bp: 0 },
  ]
  const vatOn = (date: string) =>
    withDefaults(firstState({ mode: 'in', date }), { ...options, usual_vat, today: '2026-12-25' }).card.vat_bp
  // The latest rule that has begun by the day counts: 20 November falls under the one from 1
  // November, so 0. Without a date, today's 25 December gives 0.
  expect(['2026-10-31', '2026-11-20', '2026-12-15', ''].map(vatOn)).toEqual([1500, 0, 1500, 0])
})

test('money that was moved from a place nobody named comes from none until somebody chooses it', () => {
  const places = ['bank', 'cash'].map(id => ({
    ...{ id, name: id, kind: 'cash' as const, currency: 'BDT', holder_name: '', holder_party_id: '' },
  }))
  const draft = { dir: 'move', intent: 'move', to_place_id: 'bank', date: '2026-12-01' } as const
  const fromOf = (start: Parameters<typeof firstState>[0]) =>
    withDefaults(firstState(start), { ...options, places }).card.place_id
  // A plain move defaults to the first place that isn't personal. The draft's empty `place_id`
  // counts as an answer, so neither the default nor `fitting` replaces it.
  expect([fromOf({ mode: 'move' }), fromOf({ mode: 'move', draft })]).toEqual(['bank', ''])
})
