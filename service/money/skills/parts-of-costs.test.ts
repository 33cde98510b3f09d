/*
 * Puts questions in plain words to the assistant and checks what it says about costs, a share of
 * them, tax kept back and profit. Before each test a new company gets one rent payment, which the
 * table of questions relies on. The last test adds bank lines and checks that answers warn of
 * those not sorted yet.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'
import { addPlace, bankSends, openBooks } from '../testing'

let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  const { rpc } = company.as('ayesha')
  const place_id = await addPlace(company)
  const { id: party_id } = await rpc('acc.party.add', { name: 'Green House', role: 'supplier' })
  // The landlord gets 57,000 taka and 3,000 are kept back as tax, so the cost of the rent is the
  // ৳60,000 that the answers below tell.
  const rent = { place_id, party_id, amount_p: poisha(57_000_00), tds_p: poisha(3000_00) }
  await rpc('acc.quick.post', 'rent', rent, '2026-10-05', { ref: '' })
})
afterEach(() => company.close())

// Each row is a question and the pattern its answer has to fit. The first seven days of October
// don’t count the rent but mention it as booked then; the whole month counts it. As rent is the
// one cost, its share is 100.0%, and profit without it is zero.
test.each([
  ['what did we spend from 1 to 7 october?', /^No costs are recorded .*\n.*for a whole month.*rent ৳60,000/],
  ['what did we spend in october?', /^The company spent \*\*৳60,000\*\*/],
  ['how much of our costs was rent in october?', /^Rent: \*\*100\.0%\*\*/],
  ['what percent of october costs was rent?', /^Rent: \*\*100\.0%\*\*/],
  ['what share of costs in october was rent?', /^Rent: \*\*100\.0%\*\*/],
  ['how much tax did we take off the rent in october?', /\*\*৳3,000\*\* of tax was kept back/],
  ['how much tax do we have to keep back from rent in october?', /\*\*৳3,000\*\* of tax was kept back/],
  ['bhara theke october e koto tax kete rakhte hobe?', /\*\*৳3,000\*\* of tax was kept back/],
  ['how much did we spend on diesel in october?', /^The books don’t keep “diesel” apart from other travel/],
  ['october e diesel e koto khoroch hoise', /^The books don’t keep “diesel” apart from other travel/],
  // no yarn
  ['how much did we earn in interest in october?', /^The company got \*\*৳0\*\* of bank interest/],
  ['profit in october without rent', /^Without rent, it is a profit of \*\*৳0\*\*/],
  ['rent for october', /don’t keep which month/],
  ['travel cost in october', /^No cost is recorded for travel and transport/],
  ['অক্টোবরে ট্রেনিংয়ে কত খরচ হয়েছে', /^No cost is recorded for training/],
])('“%s”', async (text, told) => {
  expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(told)
})

test('costs, sales and profit say what they may lack until bank lines of their month are sorted', async () => {
  const owner = company.as('ayesha')
  const place = await addPlace(company, { name: 'City Bank' })
  await bankSends(owner, place, ['05/09/2026,CHQ TITAS GAS,-4000,96000'])
  // September’s line is booked as a cost by hand, so a line with the same words in October can be
  // taken for a cost as well.
  const [line] = (await owner.rpc('acc.review.inbox', 'all')).lines
  await owner.rpc('acc.bank.decide', line?.id ?? '', { kind: 'category', account_id: '6030' }, {})
  await bankSends(owner, place, ['05/10/2026,CHQ TITAS GAS,-5000,91000', '06/10/2026,NOBODY KNOWS,700,91700'])
  const told = async (text: string) => (await runVexo(company, 'ayesha', text)).reply.text
  // Both October lines wait, but only the 5,000 that went out look like a cost; the 700 from an
  // unknown payer add to the count alone.
  const waits = '2 bank lines of October 2026 still wait to be sorted'
  for (const text of [
    'how much did we spend in october?',
    'how much did we spend on gas in october?',
    'did costs go up in october compared to september?',
    'which costs went up in october?',
    'what was our profit in october?',
  ])
    expect(await told(text)).toContain(`${waits}: until then, the books most likely lack ৳5,000 of costs`)
  // The full stop right after the count makes sure that an answer about sales says nothing of
  // costs that may be lacking.
  expect(await told('how much did we sell in october?')).toContain(`${waits}.`)
  // September’s line was sorted above, so there is nothing to warn of.
  expect(await told('how much did we spend in september?')).not.toContain('sorted')
})
