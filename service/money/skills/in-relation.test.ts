/*
 * Checks that questions which set one sum beside another (the month before, a share, a span up to
 * today) get the right figures in the reply. One company with open books and six quick entries is
 * set up before the tests, and the cases all read it, so a change to one entry can shift the
 * figures of several cases. A case is a list of messages in one thread and a pattern for the last
 * reply.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'
import { addPlace, openBooks } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  const { rpc } = company.as('ayesha')
  const place_id = await addPlace(company)
  const contact = async (name: string, role: 'customer' | 'supplier') =>
    (await rpc('acc.party.add', { name, role })).id
  const [jamuna, nakshi, titas, landlord] = [
    await contact('Jamuna Stores', 'customer'),
    await contact('Nakshi Bazar', 'customer'),
    await contact('Titas Gas', 'supplier'),
    await contact('Green House', 'supplier'),
  ]
  // Amounts are given in taka and posted in poisha: 3000 here is posted as 300000.
  const record = (intent: 'sale' | 'cost', party_id: string, account_id: string, taka: number, day: string) =>
    rpc('acc.quick.post', intent, { place_id, party_id, account_id, amount_p: poisha(taka * 100) }, day, {
      ref: '',
    })
  // November sales are 3,000 + 1,000 = 4,000 and October's 2,000, together 6,000. November costs
  // are 1,000 for gas + 3,000 for rent = 4,000, so rent is 75% of them, just as Jamuna's 3,000 is
  // 75% of the sales.
  await record('sale', jamuna, '4010', 3000, '2026-11-10')
  await record('sale', nakshi, '4010', 1000, '2026-11-11')
  await record('sale', jamuna, '4010', 2000, '2026-10-10')
  await record('cost', titas, '6030', 1000, '2026-11-06')
  await record('cost', titas, '6030', 500, '2026-10-06')
  await record('cost', landlord, '6020', 3000, '2026-11-02')
})
afterAll(() => company.close())

/**
 * 4,000 less 2,000 is 2,000 more, which is 100% of October. The pattern ends right after “100”, so
 * it leaves open how the percentage goes on.
 */
const NOVEMBER_BESIDE_OCTOBER =
  /- November 2026: \*\*৳4,000\*\*\n- October 2026: \*\*৳2,000\*\*\nThe first is ৳2,000 higher \(100/

test.each([
  // the month before the one that was asked about
  [['how much did we sell in november, is that more than the month before?'], NOVEMBER_BESIDE_OCTOBER],
  [['november e koto sell holo, ager masher cheye beshi na kom?'], NOVEMBER_BESIDE_OCTOBER],
  [['নভেম্বরে কত বিক্রি হয়েছে, আগের মাসের চেয়ে বেশি?'], NOVEMBER_BESIDE_OCTOBER],
  [['what did we sell in november, up or down?'], NOVEMBER_BESIDE_OCTOBER],
  [['november e koto sell holo', 'barlo na komlo?'], NOVEMBER_BESIDE_OCTOBER],
  // the same of another time, and not the money that there was by then
  [['november e gas e koto khoroch holo, r october e koto chilo'], /৳1,000(.|\n)*৳500/],
  // shares
  [
    ['how much rent did we pay in november, what percent of all costs is that?'],
    /^৳3,000 is \*\*75\.0%\*\* of “costs”, ৳4,000\.\n\nThe company spent \*\*৳3,000\*\* on rent/,
  ],
  [['november e jamuna r kache koto sell korlam, mot sell er koto percent'], /^৳3,000 is \*\*75\.0%\*\* of/],
  [['নভেম্বরে ভাড়া কত দিলাম, মোট খরচের কত ভাগ?'], /^৳3,000 is \*\*75\.0%\*\* of/],
  [
    ['how much rent did we pay in november?', 'what percent of all costs is that?'],
    /^৳3,000 is \*\*75\.0%\*\*[^\n]*$/,
  ],
  [
    ['how much rent did we pay in november?', 'what percent of the budget is that?'],
    /^I can’t tell what part of “budget”/,
  ],
  // what was only looked up for the share isn't spoken of later on
  [['rent as % of total costs in november', 'and gas?'], /৳1,000/],
  // until now
  [['october theke ekhon porjonto mot sell koto'], /from 1 Oct 2026 to 1 Dec 2026 was \*\*৳6,000\*\*/],
  [['kon khate khoroch shobcheye beshi barse november e'], /^Costs of November 2026, beside October 2026/],
])('%j', async (texts, told) => {
  // Undefined for the first message, which therefore names no thread; a later one goes into the
  // thread of the run before it. “and gas?” can be understood only that way.
  let run: Awaited<ReturnType<typeof runVexo>> | undefined
  for (const text of texts)
    run = await runVexo(company, 'ayesha', { text, ...(run && { thread: run.thread }) })
  expect(run?.reply.text).toMatch(told)
})
