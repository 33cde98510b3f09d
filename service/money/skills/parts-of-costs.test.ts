import { afterEach, beforeEach, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'
import { addPlace, openBooks } from '../testing'

let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  const { rpc } = company.as('ayesha')
  const place_id = await addPlace(company)
  const { id: party_id } = await rpc('acc.party.add', { name: 'Green House', role: 'supplier' })
  const rent = { place_id, party_id, amount_p: poisha(57_000_00), tds_p: poisha(3000_00) }
  await rpc('acc.quick.post', 'rent', rent, '2026-10-05', { ref: '' })
})
afterEach(() => company.close())

test.each([
  ['what did we spend from 1 to 7 october?', /^No costs are recorded .*\n.*for a whole month.*rent ৳60,000/],
  ['what did we spend in october?', /^The company spent \*\*৳60,000\*\*/],
  ['how much of our costs was rent in october?', /^Rent: \*\*100\.0%\*\*/],
  ['how much tax did we take off the rent in october?', /\*\*৳3,000\*\* of tax was kept back/],
  ['how much tax do we have to keep back from rent in october?', /\*\*৳3,000\*\* of tax was kept back/],
  ['bhara theke october e koto tax kete rakhte hobe?', /\*\*৳3,000\*\* of tax was kept back/],
  ['how much did we spend on diesel in october?', /^The books don’t keep “diesel” apart from other travel/],
  ['october e diesel e koto khoroch hoise', /^The books don’t keep “diesel” apart from other travel/],
  ['rent for october', /don’t keep which month/],
  ['travel cost in october', /^No cost is recorded for travel and transport/],
])('“%s”', async (text, told) => {
  expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(told)
})
