/*
 * Checks that a director’s own card counts as a debt between them and the company and not as
 * company money. A cost paid by that card and then a larger repayment turn the balance from one
 * side to the other.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, type StaffedCompany, useSkill as trySkill } from '../../testing'
import { addPlace, openBooks } from '../testing'

let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
})
afterEach(() => company.close())

const answer = async (name: string) => (await trySkill(company, 'ayesha', name))?.text

test('what a director paid is owed to them, what they got ahead of it is owed by them, and their card is no company money', async () => {
  const { ayesha: holder_person_id } = company.ids
  const bank = await addPlace(company)
  const card = await addPlace(company, { kind: 'personal', name: "Ayesha's card", holder_person_id })
  const owner = company.as('ayesha')
  // 30,000 poisha are ৳300, paid from a personal place, so the company owes that much.
  const cost = { place_id: card, amount_p: poisha(30_000), account_id: '6050' }
  await owner.rpc('acc.quick.post', 'personal_account', cost, '2026-10-05', { ref: '' })
  expect(await answer('money_directors')).toMatch(/^The company owes its directors \*\*৳300\*\*/)
  expect(await answer('money_cash')).toMatch(/City Bank(?!.*Ayesha's card)/s)

  const party_id = (await owner.rpc('acc.director.get')).rows[0]?.party_id ?? ''
  // ৳500 goes back for the ৳300 that was owed, so the director is now ৳200 ahead.
  const back = { place_id: bank, amount_p: poisha(50_000), party_id, who: 'director' as const }
  await owner.rpc('acc.quick.post', 'paid_back', back, '2026-10-06', { ref: '' })
  expect(await answer('money_directors')).toMatch(/^The directors owe the company \*\*৳200\*\*/)
})
