/*
 * Checks what the money skills tell about a small set of books, in two ways: `answer` hands a
 * skill its values directly, while `runVexo` takes a typed sentence through to a reply. Before
 * each test a fresh company gets open books, one bank account, one supplier and two rents, and the
 * expected amounts are built from those rents plus whatever the test posts itself. Follow-up
 * questions pass on the thread that the run before them returned. The expectations take today to
 * be 1 December 2026, so November is the last full month and December has had one day.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'
import { addPlace, openBooks } from '../testing'

/**
 * Set anew for each test, each row of a `test.each` included. The helpers below read these at the
 * moment they are called, so they can't be used before the setup has filled them.
 */
let company: StaffedCompany
let bank: string
let supplier: string
// The order matters: the rents need both the account and the supplier, since `payRent` reads their
// ids. It is a `const` declared further down, which works because this callback runs after the
// whole module has been evaluated.
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  bank = await addPlace(company)
  supplier = (await company.as('ayesha').rpc('acc.party.add', { name: 'Green House', role: 'supplier' })).id
  // No money comes in first, so the account falls below zero: −45,000 after October, −92,000 after
  // November. As the two rents differ, a figure shows by itself which days were read: 45,000,
  // 47,000, or 92,000 for both.
  await payRent(45_000, '2026-10-05')
  await payRent(47_000, '2026-11-05')
})
afterEach(() => company.close())

/**
 * Takes taka and posts poisha, so 45_000 becomes 4_500_000. The promise resolves to the posted
 * entry, whose id one test needs to delete it again.
 */
const payRent = (amount: number, day: string) => {
  const card = { place_id: bank, party_id: supplier, amount_p: poisha(amount * 100) }
  return company.as('ayesha').rpc('acc.quick.post', 'rent', card, day, { ref: '' })
}
/**
 * Skips the reading of a sentence: the values are given as if already understood. The result can
 * be undefined, as `money_cash` is for `rafi`, hence the `?.` where a field of it is read.
 */
const answer = (name: string, values = {}, who = 'ayesha') => trySkill(company, who, name, values)
/**
 * The label comes back word for word in answers such as “paid ৳92,000 in autumn”, so changing one
 * breaks patterns below. August lies after the books begin on 1 July but has no rent: it is a
 * month that is kept and empty, unlike June further down.
 */
const MONTHS = {
  october: { from: '2026-10-01', to: '2026-10-31', label: 'in October' },
  autumn: { from: '2026-10-01', to: '2026-11-30', label: 'in autumn' },
  august: { from: '2026-08-01', to: '2026-08-31', label: 'in August' },
}

// Without a time the last full month counts, so “ভাড়া” alone gives November's 47,000, neither
// December's nothing nor the 92,000 of both. Several costs in one question are added up, and those
// without entries add nothing. A month with no such cost gives no `found` at all, rather than ৳0.
test.each([
  ['rent', MONTHS.october, '৳45,000'],
  ['office rent', MONTHS.autumn, '৳92,000'],
  ['ভাড়া', undefined, '৳47,000'],
  ['rent, electricity, and transport', MONTHS.october, '৳45,000'],
  [undefined, undefined, '৳47,000'],
  ['rent', MONTHS.august, undefined],
])('what was spent on %s is that of the days asked for', async (what, when, found) => {
  expect((await answer('money_spent', { what, when }))?.found).toBe(found)
})

// Naming the company or the factory as the one who spends must not narrow the question. The
// pattern ties the amount to “on rent”, so an answer about costs in general fails, even though
// October's total is 45,000 too.
test.each([
  'how much did the company spend on rent in october',
  'how much has our factory spent on rent in october',
  'amader company october e bhara te koto khoroch korse',
  'কোম্পানি অক্টোবরে ভাড়ায় কত খরচ করেছে',
])('“%s” asks for the rent alone', async text => {
  const { reply } = await runVexo(company, 'ayesha', text)
  expect(reply.text).toMatch(/^The company spent \*\*৳45,000\*\* on rent/)
})

const NOVEMBER = { from: '2026-11-01', to: '2026-11-30', label: 'in November' }

// With `other`, just the two times are compared: 45,000 − 47,000 makes the first 2,000 lower.
// Without it, October is set beside the months around it, November and September. A range that
// runs from one month into the next, 1 November to 1 December, is split into its two months. With
// no sales, each month's profit is its rent with a minus.
test.each([
  [
    { what: 'rent', when: MONTHS.october, other: NOVEMBER },
    ['৳45,000**', '৳47,000**', 'first is ৳2,000 lower'],
  ],
  [
    { what: 'rent', when: MONTHS.october },
    ['November 2026: **৳47,000', 'October 2026: **৳45,000', 'September'],
  ],
  // "since last month"
  [
    { what: 'rent', when: { from: '2026-11-01', to: '2026-12-01', label: 'from 1 Nov to 1 Dec' } },
    ['December 2026 so far: **৳0', 'November 2026: **৳47,000'],
  ],
  [{ about: 'profit' }, ['November 2026: **−৳47,000**', 'October 2026: **−৳45,000**', 'July 2026: **৳0**']],
])('%o is compared with the time named or beside it, as far as the books go', async (values, said) => {
  // An undefined answer becomes an empty text, so the row fails on the first part it should
  // contain.
  const text = (await answer('money_compare', values))?.text ?? ''
  for (const part of said) expect(text).toContain(part)
  // June is the month before the books begin, so a list of months has to stop at July instead of
  // going on with zeros.
  expect(text).not.toContain('June')
})

// The side named first is listed first: “October and November” starts with October, “last month
// with the month before” with November. `.` doesn't match a line break, so each `\n` in a pattern
// pins the next row of the reply. The start of November is told as the balance of 31 October. VAT
// paid “for” a month is what that month owes, VAT paid “in” it is money that left during it. The
// overdrawn bank account counts among what is owed, which is where the 92,000 comes from.
test.each([
  [
    'Compare our rent this month with last month',
    /^Spent on rent.*\n- Dec.*৳0\*\*\n- Nov.*৳47,000\*\*\nOnly 1 day of the first is over/,
  ],
  ['Compare last month with the month before', /^Sales.*\n- November.*\n- October.*\nBoth/],
  ["were last month's costs higher than the month before?", /^Costs.*\n- November.*\n- October/],
  ['গত মাসের খরচ তার আগের মাসের চেয়ে বেশি না কম?', /^Costs.*\n- November.*\n- October/],
  [
    'Compare our costs in October with September',
    /^Costs.*\n- October.*৳45,000\*\*\n- September.*\nThe first/,
  ],
  [
    'Compare October and November costs',
    /^Costs.*\n- October.*৳45,000\*\*\n- November.*৳47,000\*\*\nThe first/,
  ],
  ['How much do we spend on average a month?', /^Costs.*\n- December.*\n- November/],
  ['Did we sell more than last month?', /^Sales.*\n- December.*\n- November/],
  ['How much cash did we have at the start of November?', /^The company had \*\*−৳45,000\*\* on 31 Oct/],
  ['How much tax must we pay this month?', /^By the books(?:, no tax is to be paid| as they stand now)/],
  [
    'How much did we spend on production rent in October?',
    /^The books don’t keep .* production:\nThe .*৳45,000/,
  ],
  ['How much VAT did we pay for November?', /^By the books, in November 2026:\n- VAT to pay/],
  ['How much VAT did we pay on purchases in November?', /^The VAT on purchases was \*\*৳[\d,.]+\*\* in Nov/],
  ['How much VAT did we pay on sales in November?', /^The VAT on sales was \*\*৳[\d,.]+\*\* in Nov/],
  ['How much VAT did we pay in November?', /^By the books, no VAT was paid in November 2026/],
  ['How much did we pay suppliers in October?', /^The company paid its suppliers \*\*৳45,000\*\* in October/],
  ['How much did customers pay in October?', /^No payment from a customer is recorded in October/],
  ['অক্টোবর মাসে কত খরচ হয়েছে', /^The company spent \*\*৳45,000\*\* in October/],
  ['total staff costs in october', /^No cost is recorded for staff in October/],
  ['expenses without rent in october', /^No costs are recorded in October 2026, without rent/],
  ['how much did we spend from bkash in october', /^I can't find “bkash” among the /],
  ['how much money did we have on 31 october', /^The company had \*\*−৳45,000\*\* on 31 Oct/],
  ['who still has to be paid', /^The company owes \*\*৳92,000\*\*.\n- City Bank, overdrawn/],
])('“%s” is told of just that time', async (text, told) => {
  // A plain string is sent without a thread, so each sentence has to be understood by itself.
  // Patterns match to the character: the minus is “−” and not a hyphen, and replies contain both
  // “can't” and “can’t”, so a new row needs the exact signs of its reply.
  expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(told)
})

test.each(['money_cash', 'money_profit', 'money_owed_to_us', 'money_payments'])(
  'before the books begin, %s tells how they do',
  async name => {
    // The shared company already has open books, so this test needs one of its own for which
    // `openBooks` is not called. `afterEach` doesn't know of it, so it is closed here.
    const young = openStaffedCompany()
    const { text, links } = (await trySkill(young, 'ayesha', name)) ?? {}
    expect(text).toContain('isn’t set up yet')
    // `toMatchObject` also compares the length of an array, so exactly one link is expected, and
    // it leads to where the books are set up from.
    expect(Object.values(links ?? {})).toMatchObject([{ page: 'money.home' }])
    young.close()
  },
)

// An unknown cost is no empty answer but a rejection that names the value in doubt and carries a
// question. The single option is Rent, the one kind of cost the setup has posted; a second kind
// posted there would change this list.
test('a cost that the books don’t know is asked about', async () => {
  await expect(answer('money_spent', { what: 'unicorns' })).rejects.toMatchObject({
    slot: 'what',
    question: { options: [{ label: 'Rent' }] },
  })
})

test('what there is and what is owed are the figures of the books, for who may see them', async () => {
  // The figure is read from the books first, in poisha: −9,200,000 is −৳92,000. The skill must
  // then come to the same amount.
  const { cash_p } = await company.as('ayesha').rpc('acc.places.summary')
  expect(cash_p).toBe(-9_200_000)
  expect(await answer('money_cash')).toMatchObject({
    found: '−৳92,000',
    text: expect.stringContaining('City Bank'),
  })
  // The bank's statement says 500,000 poisha, ৳5,000, while the books say −৳92,000. The books'
  // figure stays the answer and the statement is told beside it; it doesn't replace or correct it.
  const statement = { place_id: bank, as_of: '2026-11-30', balance_p: 500_000 }
  await company.as('ayesha').rpc('acc.assertion.add', statement)
  expect((await answer('money_cash'))?.text).toMatch(
    /City Bank.*: −৳92,000 by the books \(statement 30 Nov: ৳5,000, the books differ from it\)/,
  )
  expect((await answer('money_owed_to_us'))?.text).toBe('Nobody owes the company anything.')
  // Without access the skill gives no answer at all, not even a text that says so.
  expect(await answer('money_cash', {}, 'rafi')).toBeUndefined()
})

test('what several customers owe is said of the name they share, not of one of them', async () => {
  // With `party_id` null, the customer is known by the name on the invoice alone, so finding
  // “Karim” rests on names and not on contacts. Each invoice is for 100,000 poisha, which is
  // ৳1,000.
  const invoice = (mushak_no: string, party_name: string) =>
    company.as('ayesha').rpc('acc.invoice.record', {
      ...{ mushak_no, party_name, party_id: null, issued_on: '2026-11-03', account_id: '4010' },
      ...{ value_p: poisha(100_000), vat_bp: null, service_from: null, service_to: null },
    })
  // The same question is asked before and after the second invoice. While “Karim” fits one
  // customer the full name is told; once it fits two, the reply quotes what was typed, since
  // either full name would be wrong for both.
  await invoice('INV-1', 'Karim Traders')
  expect((await answer('money_invoices_unpaid', { customer: 'Karim' }))?.text).toMatch(
    /^1 invoice to Karim Traders is unpaid/,
  )
  await invoice('INV-2', 'Karim Stores')
  expect((await answer('money_invoices_unpaid', { customer: 'Karim' }))?.text).toMatch(
    /^2 invoices to “Karim” are unpaid/,
  )
  const sent = { customer: 'Karim Stores', when: NOVEMBER }
  expect((await answer('money_invoices_sent', sent))?.text).toMatch(
    /^\*\*1 invoice\*\* to Karim Stores in Nov/,
  )
  expect((await answer('money_invoices_sent', { ...sent, when: MONTHS.october }))?.text).toMatch(
    /^No invoice to Karim Stores in October/,
  )
  // The next sentence says just “that one”, so it can be answered only through the thread, which
  // has to remember INV-2.
  const thread = (await runVexo(company, 'ayesha', 'last invoice to Karim Stores')).thread
  const isPaid = await runVexo(company, 'ayesha', { thread, text: 'ওটার টাকা কি পেয়েছি' })
  expect(isPaid.reply.text).toMatch(/INV-2.* isn’t paid/)
  // theirs, and not the last of all
  const theirs = await runVexo(company, 'ayesha', 'Karim Traders er shesh invoice koto taka')
  // The lookahead refuses INV-2 in the first line of the reply, which must also name Karim
  // Traders. INV-2 was recorded later, so an answer that took the last invoice of the company
  // would fail.
  expect(theirs.reply.text).toMatch(/^(?!.*INV-2).*Karim Traders/)
  expect((await answer('money_invoices_unpaid', { draft: 'draft' }))?.text).toMatch(/^There are no drafts/)
  // From 3 November to 1 December is 28 days, so both invoices are past 20 days and neither is
  // past 30.
  expect((await answer('money_invoices_unpaid', { age: 'over 20 days' }))?.found).toBe('2 invoices')
  expect((await answer('money_invoices_unpaid', { age: 'over 30 days' }))?.found).toBeUndefined()
})

test('of a day that is over, the books of that day count, and nothing is made up from before them', async () => {
  // By 31 October just the first rent had left the account. Today's balance would be −৳92,000.
  expect((await answer('money_cash', { when: MONTHS.october }))?.found).toBe('−৳45,000')
  // All of June lies before 1 July, so these skills say when the books begin instead of telling a
  // zero that nobody recorded.
  const june = { from: '2026-06-01', to: '2026-06-30', label: 'in June' }
  for (const skill of ['money_cash', 'money_profit', 'money_spent', 'money_customers'])
    expect((await answer(skill, { when: june }))?.text).toMatch(/^The books begin on 1 Jul 2026/)
  // A single day has the same date as `from` and `to`. This one lies ahead of 1 December, so no
  // profit is told for it.
  const january = { from: '2027-01-14', to: '2027-01-14', label: 'on 14 Jan' }
  expect((await answer('money_profit', { when: january }))?.text).toMatch(/^14 Jan 2027 is still to come/)
})

test('a supplier stands as the books say, with what was paid to them in the days asked for', async () => {
  // “green” finds Green House by part of its name and in small letters. Two standings follow the
  // payments, one for the end of the days asked for and one for now, and the closing `$` leaves no
  // room for a further line.
  expect((await answer('money_party', { party: 'green', when: MONTHS.october }))?.text).toMatch(
    /^\*\*Payments in October:\*\*\n- 5 Oct 2026.*: ৳45,000 paid\n\nNothing was open between Green House.* on 31 Oct 2026\.\nNothing is open.*$/,
  )
  expect((await answer('money_party', { party: 'Blue House' }))?.text).toContain('find “Blue House”')
  // The third rent is posted and deleted again, so the sum must stay 45,000 + 47,000 and not
  // become 101,000. The pattern allows exactly two payments, the later one first.
  const { id } = await payRent(9000, '2026-11-06')
  await company.as('ayesha').rpc('acc.entry.delete', id, 'Written by mistake')
  expect((await answer('money_payments', { when: MONTHS.autumn, way: 'out' }))?.text).toMatch(
    /^The company paid \*\*৳92,000\*\* in autumn:\n.*৳47,000 paid\n.*৳45,000 paid$/,
  )
})

// The second question mostly names no time and takes over that of the first. The last three rows
// mark the limits: a month of its own wins, and questions about what is in the bank or who owes
// are about now. The bank shows it by its figure, −92,000 today against −45,000 at the end of
// October.
test.each([
  ['How much did we earn in October?', 'what were the expenses?', /\*\*৳45,000\*\* in October/],
  ['sales in october', 'and the costs?', /\*\*৳45,000\*\* in October/],
  ['expenses in october', 'and profit?', /a loss of \*\*৳45,000\*\* in October/],
  ['how much did we spend in october?', 'how much of that was rent?', /৳45,000\*\* on rent in October/],
  ['october er khoroch koto?', 'r lav?', /a loss of \*\*৳45,000\*\* in October/],
  ['Profit in November?', 'how much was that in October?', /a loss of \*\*৳45,000\*\* in October/],
  ['How much VAT in October?', 'and the sales?', /revenue in October/],
  ['expenses in october', 'and salaries?', /salaries.* October/],
  ['expenses in november', 'compare with october', /^Costs.*October.*(?:lower|higher)/s],
  ['salaries in october?', 'how much tax?', /salaries of October.*kept back/],
  [
    'How much did we pay Green House in October?',
    'what did they get?',
    /Payments in October.*\n.*Green House.*৳45,000/s,
  ],
  ['how much money came in in october', 'kar theke', /^No money that came in is recorded in October/],
  // with a time of its own, or of now
  ['profit in october', 'expenses in november?', /\*\*৳47,000\*\* in November/],
  ['expenses in october', 'how much is in the bank?', /^\*\*−৳92,000\*\* is in City Bank/],
  ['expenses in october', 'and who owes us money?', /^Nobody owes/],
])('after “%s”, “%s” is about the same time, unless it says otherwise', async (text, next, told) => {
  const { thread } = await runVexo(company, 'ayesha', text)
  expect((await runVexo(company, 'ayesha', { thread, text: next })).reply.text).toMatch(told)
})

test('of two months that are asked for, both are told, also where they come to as much', async () => {
  // October becomes 45,000 + 2,000 = 47,000, the same as November. Two equal figures must still be
  // told as two answers and not be taken for one said twice. The part without a time falls to
  // November.
  await payRent(2_000, '2026-10-20')
  const { reply } = await runVexo(
    company,
    'ayesha',
    'how much did we spend on rent, and how much in October?',
  )
  expect(reply.text).toMatch(/৳47,000\*\* on rent in November(.|\n)*৳47,000\*\* on rent in October/)
})

test('what moves from the bank into the cash box leaves the one and comes into the other', async () => {
  const to_place_id = await addPlace(company, { kind: 'cash', name: 'Cash box' })
  // The digits are grouped as taka and then poisha: `5_000_00` is 500,000 poisha, or ৳5,000.
  const card = { place_id: bank, to_place_id, amount_p: poisha(5_000_00) }
  await company.as('ayesha').rpc('acc.quick.post', 'move', card, '2026-10-08', { ref: '' })
  const told = async (text: string) => (await runVexo(company, 'ayesha', text)).reply.text
  // Seen from one account, a move counts as money that went out: 45,000 rent + 5,000 moved =
  // 50,000. For the company as a whole the last check leaves it out, as nothing was paid to
  // anybody, and 45,000 remains.
  expect(await told('How much went out of the bank in October?')).toMatch(
    /^\*\*৳50,000\*\* went out of City Bank/,
  )
  expect(await told('How much came into the cash box in October?')).toMatch(
    /^\*\*৳5,000\*\* came into Cash box/,
  )
  expect(await told('How much money went out in October?')).toMatch(/^The company paid \*\*৳45,000\*\*/)
})

test('whoever is no contact is said to be none, also where the name is that of a cost', async () => {
  const standing = async (party: string) => (await answer('money_party', { party }))?.text
  // “Dhaka Power” sounds like an electricity cost but is asked for as a contact, so the answer
  // must say there is none. The name of a cost itself, as in the next line, must not be met with
  // that sentence.
  expect(await standing('Dhaka Power')).toMatch(/^I can't find “Dhaka Power” among the .*Contacts/)
  expect(await standing('factory electricity')).not.toContain("I can't find")
})

test('payments of one account or one contact are told without the others', async () => {
  // This account has no payments, so asking for it gives an empty result by its full name. An
  // account that doesn't exist, “nagad”, is said not to be found; the two must not be mixed up.
  await addPlace(company, { kind: 'bkash', name: 'bKash merchant' })
  const paid = async (values: object) =>
    (await answer('money_payments', { ...values, when: MONTHS.autumn, way: 'out' }))?.text
  expect(await paid({ place: 'bkash' })).toBe('No payment is recorded in autumn through bKash merchant.')
  expect(await paid({ place: 'city bank' })).toMatch(/^\*\*৳92,000\*\* went out of City Bank in autumn:/)
  expect(await paid({ place: 'nagad' })).toMatch(/^I can't find “nagad”/)
  const told = async (text: string) => (await runVexo(company, 'ayesha', text)).reply.text
  expect(await told('payments over 40,000 in October')).toMatch(/: ৳[4-9]\d,\d{3} (?:paid|came in)/)
  // Amounts are written with lakh grouping, so 4 lakh is ৳4,00,000 and not ৳400,000.
  expect(await told('payments over 4 lakh in October')).toMatch(/^I find no payment of more than ৳4,00,000/)
  expect(await paid({ party: 'Green House' })).toMatch(
    /^The company paid \*\*৳92,000\*\* in autumn to Green House/,
  )
})

test('of all months, the one that still runs may be the highest by now', async () => {
  // 50,000 on the first day of December already beats November's 47,000. July, August and
  // September all have no rent, and the first of them is named the lowest. For profit, December
  // stands at −50,000 and may still change, so the months that are over are also judged by
  // themselves.
  await payRent(50_000, '2026-12-01')
  const when = { from: '2026-01-01', to: '2026-12-31', label: 'this year' }
  const best = async (values: object) =>
    (await answer('money_compare', { ...values, by: 'each_month', when }))?.text
  expect(await best({ what: 'rent' })).toContain(
    'December 2026 so far was the highest, July 2026 the lowest.',
  )
  expect(await best({ about: 'profit' })).toContain('Of those that are over, ')
})

test('the VAT of a month that is over is that month’s, not what is due next', async () => {
  // The amount includes the VAT: 1500 basis points are 15%, so 11,500 splits into 10,000 and
  // 1,500. The 1,500 belongs to October, the day of the sale, and November's own VAT is 0.
  const card = { place_id: bank, amount_p: poisha(11_500_00), account_id: '4010', vat_bp: 1500 }
  await company.as('ayesha').rpc('acc.quick.post', 'sale', card, '2026-10-12', { ref: '' })
  const vatOf = async (when: object) => (await answer('money_tax_due', { tax: 'VAT', when }))?.text
  expect(await vatOf(MONTHS.october)).toMatch(/^By the books, in October 2026:\n- VAT to pay: \*\*৳1,500\*\*/)
  expect(await vatOf({ from: '2026-11-01', to: '2026-11-30', label: 'in November' })).toMatch(
    /^By the books, in November 2026:\n- VAT to pay: \*\*৳0\*\*/,
  )
  // a note stands in the ledger in place of what it was for
  const note = { challan: 'T-1', text: 'Mushak of October' }
  const challan = { place_id: bank, amount_p: poisha(1_500_00), what: 'vat' as const, ...note }
  await company.as('ayesha').rpc('acc.quick.post', 'tax', challan, '2026-11-15', { ref: '' })
  // what came in with the VAT is the customer's payment
  expect((await answer('money_payments', { side: 'customers', when: MONTHS.october }))?.found).toBe('৳11,500')
  // `tells: 'payments'` turns the question from what a month owes to what was paid during it. The
  // challan is for October's VAT but dated 15 November, so October shows no payment and November
  // shows 1,500.
  const paidIn = async (when: object) =>
    (await answer('money_tax_due', { tax: 'VAT', when, tells: 'payments' }))?.text
  expect(await paidIn(MONTHS.october)).toBe('By the books, no VAT was paid in October 2026.')
  expect(await paidIn(NOVEMBER)).toMatch(
    /^The company paid \*\*৳1,500\*\* of VAT in November 2026:\n- 15 Nov/,
  )
})

test('the result of more than a month is that of all its days, as far as the books go', async () => {
  const year = { from: '2026-01-01', to: '2026-12-31', label: 'this year' }
  const text = (await answer('money_profit', { when: year }))?.text
  // The end of the year is cut back to today, while the start stays at 1 January and a sentence
  // adds when the books begin. The loss is the two rents, 45,000 + 47,000.
  expect(text).toContain('a loss of **৳92,000** from 1 Jan 2026 to 1 Dec 2026')
  expect(text).toContain('The books begin on 1 Jul 2026.')
})

/**
 * These are openings of a conversation. Rows below spread them and add the follow-up they test, so
 * a change here reaches several rows.
 */
const RENT = ['how much did we spend on rent in October?', 'and in November?']
const CASH = ['how much cash did we have at the end of October?']
const ROSE = ['how much did our costs rise from September to October?']
/**
 * Rows that reach this by different ways must end at the same comparison: November's costs first,
 * October's second, 2,000 apart. It stops before “higher”, so that word isn't checked here.
 */
const IN_NOVEMBER =
  /^Costs, .*\n- November 2026: \*\*৳47,000\*\*\n- October 2026: \*\*৳45,000\*\*\nThe first is ৳2,000 /
// Amounts of separate months can be added, 45,000 + 47,000 = 92,000, or averaged, 46,000. Balances
// can't be, since the later one already contains the earlier, but their difference can be told: 0
// at the end of September is 92,000 more than −92,000 now. The rise is measured against the
// earlier month: 2,000 of 45,000 is 4.4%. Leaving out rent applies to what was summed before, so
// the total drops to 0. Unlike things, such as rent and earnings, are refused.
test.each([
  [
    [...RENT, 'how much is that together?'],
    /^Together: \*\*৳92,000\*\*\n\nThe company spent \*\*৳45,000\*\*/,
  ],
  [['october e bhara koto?', 'ar november e?', 'dui mash mile koto?'], /^Together: \*\*৳92,000\*\*/],
  [
    [...RENT, 'which month was more?'],
    /^Spent on rent.*\n- November.*\n- October.*\nThe first is ৳2,000 higher/,
  ],
  [
    ['what did we pay Green House in October?', 'and in November?', 'together?'],
    /^Together: \*\*৳92,000\*\* \(paid to them\)/,
  ],
  [
    ['october e koto labh hoyeche?', 'ar november e?', 'kon mashe beshi?', 'koto beshi?'],
    /^Profit, by .*\n- November.*\n- October.*\nThe first is ৳2,000 lower/,
  ],
  [[...RENT, 'and what did we earn?', 'how much is that together?'], /^I can’t add up or compare/],
  [
    ['expenses in october', 'and sales?', 'and profit?'],
    /^The company made a loss of \*\*৳45,000\*\* in Oct/,
  ],
  [['revenue in october', 'costs?'], /^The company spent \*\*৳45,000\*\* in October/],
  [
    ['expenses in october', 'and in november?', 'on average'],
    /^October 2026 and November 2026 on average: \*\*৳46,000\*\*$/,
  ],
  [['how much money did we have on 31 october', 'and now?', 'how much less'], /^I can’t tell which of these/],
  // a year is no figure of whatever follows it
  [['costs in october without electricity', 'and in november', 'together'], /^Together: \*\*৳92,000\*\*\n/],
  [
    ['costs in october', 'and in november', 'together', 'without rent'],
    /^Together: \*\*৳0\*\*\n\nNo costs are recorded in October 2026, without rent/,
  ],
  [['profit in october without rent', 'and with rent'], /^The company made a loss of \*\*৳45,000\*\*/],
  [['profit in october', 'and in november', 'without october'], /^I can't leave “october” out here/],
  [['profit in october', 'and in november', 'why less'], /can’t tell.*\n.*\n- November.*\n- October/],
  [['sales in october', 'how much of it is VAT'], /^The VAT on sales was \*\*৳[\d,.]+\*\* in October 2026/],
  [['what did we spend on Fridays in october'], /^I can't take “on Fridays” into account here/i],
  // what there was at the end of two months is no sum
  [
    [...CASH, 'and at the end of November?', 'how much is that together?'],
    /^I can’t add these up.*−৳45,000/s,
  ],
  [
    [...CASH, 'how much more do we have now than at the end of September?'],
    /^30 Sep 2026: \*\*৳92,000\*\* more than 1 Dec 2026\n\nThe company has \*\*−৳92,000/,
  ],
  [[...ROSE, 'and from October to November?'], IN_NOVEMBER],
  [[...ROSE, 'how much did they rise from October to November?'], IN_NOVEMBER],
  [['sales in October versus September', 'were our costs higher in November than in October?'], IN_NOVEMBER],
  [
    [...ROSE, 'and from October to November?', 'by how many percent?'],
    /^November 2026: \*\*4\.4%\*\* higher/,
  ],
  [['what did we spend in October?', 'koto percent beshi?'], /^I can’t tell that in percent/],
  [['what did we spend in October?', 'which month did we spend the most?'], /November.*October.*September/s],
  [['how many invoices did we send in October?', 'ar November e koyta?'], /invoice.*November 2026/],
  [
    ['how much tax did we pay in October?', 'what VAT did we pay in November?'],
    / VAT was paid in November 2026/,
  ],
])('%j goes on with all that was asked before', async (texts, told) => {
  // The sentences run one after another because each needs the thread of the one before. On the
  // first turn `run` is undefined and the spread adds no thread. Just the last reply is checked,
  // so a wrong turn in between shows up only through it.
  let run: Awaited<ReturnType<typeof runVexo>> | undefined
  for (const text of texts)
    run = await runVexo(company, 'ayesha', { text, ...(run && { thread: run.thread }) })
  expect(run?.reply.text).toMatch(told)
})
