/*
 * Checks how questions about sales, costs, suppliers and money in and out are answered, for people
 * with different access. One company is filled once and shared by all tests here, so what a test
 * adds stays for those after it, and a new entry in the setup can shift sums, shares and rankings
 * in many rows. Sentences go through `told`, which gives back the thread so that a follow-up can
 * continue it. As the answers speak of December 2026 as the running month, “last month” is
 * November.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { EntryCard } from '../../../model/money/entry'
import type { IntentId } from '../../../model/money/intents'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'
import { addPlace, openBooks } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await openBooks(company)
  // The two differ in what they may see: `tanvir` works with leads and is refused the company's
  // revenue, while `farhana` leads accounting and is still refused salaries. Rows below rely on
  // both refusals.
  await rpc('people.access.leads', company.ids.tanvir, 'Manager')
  await rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'lead' }, deny: [] })
  const place_id = await addPlace(company)
  // Takes taka, so 600 is posted as 60,000 poisha. The card is spread last and could replace the
  // account or the amount. The reference is left empty, which is why the sale that needs one is
  // posted without this helper.
  const record = (intent: IntentId, taka: number, card: Partial<EntryCard>, day: string) =>
    rpc('acc.quick.post', intent, { place_id, amount_p: poisha(taka * 100), ...card }, day, { ref: '' })
  // Each bill goes to the same account, 6030, whatever the supplier does. Electricity and gas can
  // therefore be told apart only by who was paid, which several rows depend on.
  const billFrom = async (name: string, taka: number, day: string) => {
    const { id } = await rpc('acc.party.add', { name, role: 'supplier' })
    await record('cost', taka, { party_id: id, account_id: '6030' }, day)
  }
  // Of the 11,500, 1,500 is VAT at 15%. Questions about money that came in expect 11,500, those
  // about revenue 10,000. The sale names no customer.
  await record('sale', 11_500, { account_id: '4010', vat_bp: 1500 }, '2026-11-12')
  const { id: jamuna } = await rpc('acc.party.add', { name: 'Jamuna Stores', role: 'customer' })
  // Jamuna's sales come to 1,300 in all, and the two months differ so that an answer shows which
  // one it read.
  for (const [taka, day] of [
    [600, '2026-09-12'],
    [700, '2026-08-12'],
  ] as const)
    await record('sale', taka, { party_id: jamuna, account_id: '4010' }, day)
  // Jamuna's name stands in the reference but no contact is set. The 5,000 must not be added to
  // Jamuna's sales, yet an answer about 13 September should mention it. Together with the 600,
  // September's receipts are 5,600.
  const unnamed = { place_id, amount_p: poisha(5000_00), account_id: '4010' }
  await rpc('acc.quick.post', 'sale', unnamed, '2026-09-13', { ref: 'NPSB JAMUNA STORES' })
  // November's bills come to 4,000 and October's to 2,700, together 6,700. In November both names
  // tell their trade; in October “Corner shop” doesn't.
  await billFrom('Gazipur Power Supply', 3000, '2026-11-18')
  await billFrom('Titas Gas', 1000, '2026-11-06')
  await billFrom('Corner shop', 200, '2026-10-06')
  await billFrom('DESCO', 2500, '2026-10-08')
})
afterAll(() => company.close())

/**
 * Returns the thread with the text, so the result of one call can be handed to the next. Without a
 * thread the question starts a new conversation.
 */
const told = async (who: string, text: string, thread?: string) => {
  const run = await runVexo(company, who, { text, ...(thread && { thread }) })
  return { text: run.reply.text, thread: run.thread }
}

// Shares are taken of amounts before VAT: electricity is 3,000 of 10,000 revenue, 30.0%, and
// Jamuna has 1,300 of 16,300 sales, 8.0%. “Minus”, “but”, “besides”, “bade” and “except” leave
// something out, and the answer names what. “Minus what we owe” is no such part, so the reply says
// it can't be taken into account. Where one of two names is unknown, as with Aarong, that is said
// and the other is still told.
test.each([
  ['how much did jamuna buy compared to september', /December 2026(.|\n)*September 2026.*\n.*৳600/],
  [
    'which costs went up in november',
    /^Costs of November 2026, beside October 2026(.|\n)*Higher:(.|\n)*৳4,000/,
  ],
  ['which costs grew since october', /^Costs of November 2026, beside October 2026/],
  ['kon khoroch barse november e', /^Costs of November 2026, beside October 2026/],
  ['how much vat do we get back', /^By the books, no VAT comes back/],
  ['how much do we have in the bank minus what we owe', /^I can't take “minus what we owe” into account/],
  ['how much did we spend in november minus electricity', /without electricity/i],
  ['how much did we spend on everything but electricity in november', /without electricity/i],
  ['november e beton bade koto khoroch', /^The company spent \*\*৳4,000\*\*.*without salaries/],
  ['november e bidyut ar bhara bade koto khoroch', /without electricity, gas and water, rent/i],
  ['how much did we spend besides rent and electricity in november', /without rent, electricity/i],
  ['is our profit bigger than last month', /^Profit(.|\n)*December 2026(.|\n)*November 2026/],
  ['how much did rent and electricity cost in november', /on rent, electricity, gas and water in November/],
  ['what percent of revenue went into electricity in november', /\*\*30\.0%\*\* of the revenue/],
  [
    'what was the biggest payment in november',
    /each way in November 2026:\n.*৳3,000 paid\n.*৳11,500 came in$/,
  ],
  ['how much did jamuna pay us in total', /so far, ৳1,300 together/],
  ['nordic or jamuna: who bought more in september', /Jamuna Stores: ৳600/],
  ['sales without jamuna in september', /without Jamuna Stores, before VAT:\n- Without a name: ৳5,000$/],
  [
    'how much did we sell to jamuna and aarong together in september',
    /^I can't find “aarong”(.|\n)*\n- Jamuna Stores: ৳600$/i,
  ],
  [
    'did Jamuna Stores pay on 13 september',
    /recorded with them as a contact\.\n.*no contact was recorded.*\n.*৳5,000 came in/,
  ],
  ['what did Corner shop cost us this year', /^Corner shop cost the company \*\*৳200\*\*/],
  ['who buys most besides jamuna', /without Jamuna Stores(.|\n)*- Without a name: ৳15,000/],
  [
    'how much did customers except jamuna pay in september',
    /\*\*৳5,000\*\* in September 2026, without Jamuna/,
  ],
  ['what share of our sales comes from jamuna', /^\*\*8\.0%\*\* of all sales/],
  // a supplier sends the bills
  [
    'how much was the last bill of titas gas',
    /^\*\*What was paid to Titas Gas last.*\n- 6 Nov.*৳1,000 paid$/,
  ],
  ['how much did we pay Corner shop so far this year', /^\*\*Payments this year.*\n.*৳200 paid/],
  [
    'how much did we pay Corner shop in the last half year',
    /^\*\*Payments in the last 6 months.*\n.*৳200 paid/,
  ],
  // another firm of that trade
  ['নিউ লুক স্টোরস কি টাকা দিয়েছে', /^(?!.*Jamuna)/s],
  ['how much did we pay suppliers without titas in november', /\*\*৳3,000\*\* in .*, without Titas Gas/],
])('“%s” is told as it was asked', async (text, answer) => {
  expect((await told('ayesha', text)).text).toMatch(answer)
})

/**
 * Money that moved is told with its VAT, 11,500 in, against 3,000 + 1,000 in bills going out.
 * `SOLD` is the same sale without VAT.
 */
const BOTH = /^\*\*৳11,500\*\* came in and \*\*৳4,000\*\* went out/
const SOLD = /^The company’s revenue in November 2026 was \*\*৳10,000\*\*/
/**
 * Who can't see the books is told so first, and then gets the sales won in Leads, which are 0 here
 * since the setup wins none.
 */
const IN_LEADS =
  /^The company’s revenue is in its books, which aren’t open to you.*\n\*\*৳0\*\* was sold .*won in Leads/

// The electricity account can be split for November, 3,000 and 1,000, but not for October, where
// 200 went to a shop whose name tells no trade. Then the full 2,700 is told under the account's
// whole name. A comparison needs both months to split: gas against September works, as that month
// has no bills and is 0, while against October both sides fall back to 4,000 and 2,700. Q3 is
// counted in a year that starts in July, and the reply says how to ask for July to September
// instead.
test.each([
  ['ayesha', 'How much came in and went out in November?', BOTH],
  ['ayesha', 'What came in and what went out in November?', BOTH],
  ['ayesha', 'How much was paid and how much was received in November?', BOTH],
  ['ayesha', 'Money in and out last month', BOTH],
  ['ayesha', 'november e koto taka ashche ar koto geche', BOTH],
  ['ayesha', 'নভেম্বরে কত টাকা এসেছে আর কত গেছে?', BOTH],
  ['ayesha', 'How much came in in November?', /^The company got \*\*৳11,500\*\*/],
  ['ayesha', 'How much went out in November?', /^The company paid \*\*৳4,000\*\*/],
  // sellers know what was sold to those whom they won, and the books all of it
  ['ayesha', 'গত মাসে কত টাকা বিক্রি হয়েছে?', SOLD],
  ['ayesha', 'goto mase koto takar bikri holo', SOLD],
  ['ayesha', 'How are sales in November?', SOLD],
  ['tanvir', 'গত মাসে কত টাকা বিক্রি হয়েছে?', IN_LEADS],
  ['tanvir', 'How are sales this month?', IN_LEADS],
  ['tanvir', 'ei mashe bikri kemon', IN_LEADS],
  ['tanvir', 'Did we make a profit last month?', /^Only some people here can see what the company earned/],
  // who keeps the books without doing salaries hears of no customers, and of no tax, in their place
  ['farhana', 'Who earns the most?', /^Only some people here can see what everybody earns/],
  ['farhana', 'How much did we pay in salaries in November?', /^Only some people here can see/],
  // one account holds them, and whom each bill was paid to tells them apart, or doesn't
  ['ayesha', 'How much did we spend on electricity in November?', /\*\*৳3,000\*\* on electricity in Nov/],
  ['ayesha', 'current bill koto ashche november e', /\*\*৳3,000\*\* on electricity in Nov/],
  ['ayesha', 'How much was the gas bill in November?', /\*\*৳1,000\*\* on gas in Nov/],
  [
    'ayesha',
    'How much did we spend on electricity in October?',
    /\*\*৳2,700\*\* on electricity, gas and water/,
  ],
  ['ayesha', 'Did we spend more on gas in November than in September?', /on gas,.*\n.*৳1,000.*\n.*৳0\*/],
  // where the bills of one month don't tell it apart, neither month is told as gas alone
  [
    'ayesha',
    'Did we spend more on gas in November than in October?',
    /on electricity, gas.*\n.*৳4,000.*\n.*৳2,700/,
  ],
  [
    'ayesha',
    'Compare sales to Jamuna in September and August',
    /^Sales to Jamuna Stores.*\n.*৳600.*\n.*৳700/,
  ],
  [
    'ayesha',
    'Did we sell more to Jamuna in September than in August?',
    /^Sales to Jamuna Stores.*\n.*৳600.*\n.*৳700/,
  ],
  ['ayesha', 'Compare online sales in September and August', /^The books don’t keep online sales apart/],
  ['ayesha', 'How much have suppliers cost us this year?', /^Suppliers cost \*\*৳6,700\*\*/],
  ['ayesha', 'How much do we spend per month on average?', /^Costs, by.*a month on average/s],
  // two months, and not the time from one to the other
  ['ayesha', 'sales october theke november e barse na komse', /- Nov.*৳10,000.*\n- Oct.*৳0.*\n.*higher/],
  ['ayesha', 'garir bhara te koto gelo november e', /travel and transport/],
  ['ayesha', 'bill chara payment kongula', /lacks? a paper/],
  ['ayesha', 'next week e ki ki payment ashtese', /Only tax, VAT and salaries have a day/],
  ['ayesha', 'What was our revenue in Q3?', /I took Q3 as.*1 Jan 2026 to 31 Mar 2026.*“July to September”/],
])('%s asks “%s”', async (who, text, answer) => {
  expect((await told(who, text)).text).toMatch(answer)
})

// The follow-up keeps what it doesn't change: “koto gelo” turns the direction but stays in
// November, and “okhan theke” stays with City Bank. Leaving out electricity drops the whole shared
// account, gas included, so both months come to 0 instead of 1,000 and some guess for October.
// Where a part can't be left out, as Jamuna from the monthly list, the reply says so.
test.each([
  [
    'How much did customers pay us in November?',
    'and how much did we pay out',
    /^The company paid \*\*৳4,000\*\*/,
  ],
  ['november e koto taka ashlo', 'ar koto gelo?', /^The company paid \*\*৳4,000\*\*/],
  ['November e koto dilam?', 'and how much did we get in September?', /^The company got \*\*৳5,600\*\*/],
  ['Jamuna Stores koto dise september e', 'ar koto baki?', /^Nothing is open between Jamuna Stores/],
  [
    'Did we make a profit in November?',
    'why less than october',
    /^Why it is more or less, I can’t tell.*\nProfit/,
  ],
  ['What is our biggest cost?', 'is that more than usual?', /^Costs, by.*November 2026.*October 2026/s],
  [
    'how much is in City Bank?',
    'november e okhan theke koto khoroch hoise',
    /^\*\*৳4,000\*\* went out of City/,
  ],
  ['Who owes us the most?', 'how late are they', /invoice/],
  // what they leave out isn't in the figures, or the answer says so
  ['Sales in September', 'without Jamuna', /without Jamuna Stores, before VAT:\n- Without a name: ৳5,000$/],
  ['Sales month by month', 'without Jamuna', /^I can't leave “Jamuna” out here\./],
  [
    'Compare costs of November and October',
    'without electricity',
    /^Costs without electricity.*\n.*৳0\*.*\n.*৳0\*/,
  ],
  [
    'How much did we spend in November without rent and electricity?',
    'more than in October?',
    /^Costs without rent, electricity/,
  ],
  ['how do I claim the taxi fare that I paid', 'taka ta kobe pabo', /^No expense claims are kept here/],
  [
    'how do I claim the taxi fare that I paid',
    'when will i get it back?',
    /^No expense claims are kept here/,
  ],
  ['how do I claim the taxi fare that I paid', 'when do i get my salary?', /salary of/],
])('after “%s”, “%s” is about that', async (first, next, answer) => {
  // The inner call runs first, and its thread is what gives the second sentence its meaning.
  expect((await told('ayesha', next, (await told('ayesha', first)).thread)).text).toMatch(answer)
})

test('which of those just listed is the biggest is told by their amounts, or that they have none', async () => {
  // Both questions are asked by the same person in one thread, and just the second reply is
  // returned.
  const after = async (who: string, first: string, next: string) =>
    (await told(who, next, (await told(who, first)).thread)).text
  // The list holds Gazipur Power Supply with 3,000 and Titas Gas with 1,000, so the biggest and
  // the smallest have different names and a mix-up shows.
  const costs = 'What were our costs by supplier in November?'
  expect(await after('ayesha', costs, "what's the biggest one?")).toMatch(/^Of those, it is Gazipur.*৳3,000/)
  expect(await after('ayesha', costs, 'sobcheye kom konta')).toMatch(/^Of those, it is Titas Gas.*৳1,000/)
  // August has one buyer, Jamuna with 700. Calling it the biggest would suggest others, so the
  // reply says that the list has one entry.
  const buyers = 'Who bought the most from us in August?'
  expect(await after('ayesha', buyers, 'which one is the biggest?')).toMatch(
    /^There is only one on that list: .*৳/,
  )
  const { rpc } = company.as('tanvir')
  // The leads are added without any amount, so there is nothing to rank them by and the reply must
  // say that instead of picking one. They remain in the shared company after this test.
  for (const [name, phone] of [
    ['Noor Fashion', '01711000001'],
    ['Uttara Mart', '01711000002'],
  ] as const)
    await rpc('leads.add', { name, phone, channel: 'Referral' })
  expect(await after('tanvir', 'Show my leads', 'whats the biggest one')).toMatch(
    /^There is no one figure with each/,
  )
  for (const text of ['which leads will close in january', 'what deals do i hav closing in january'])
    expect((await told('tanvir', text)).text).toMatch(/^When a lead will buy isn’t/)
})

// What “them” means depends on the question before: after “which supplier the most” it is the one
// at the top, Gazipur with 3,000 against 2,500 for DESCO, and after the plain list it is all four.
// When the message is itself a question, it is answered first and the figure goes into the
// message, not the question.
test.each([
  // of a list, the one that was asked for
  [
    'which supplier do we pay the most?',
    'tell rafi we need a better price from them',
    'We need a better price from Gazipur Power Supply.',
  ],
  [
    'from whom do we buy most?',
    'রাফিকে বলো ওদের থেকে নতুন কোটেশন নিতে',
    'Gazipur Power Supply এর থেকে নতুন কোটেশন নেবেন',
  ],
  [
    'who are our suppliers?',
    'tell rafi to visit them',
    'Visit Gazipur Power Supply, DESCO, Titas Gas and Corner shop.',
  ],
  // what somebody is to be told is found out first
  [
    'hi',
    'tell rafi how much we spent on electricity in november',
    'The company spent ৳3,000 on electricity in November',
  ],
  [
    'hi',
    'rafi ke janao november e bidyut e koto khoroch hoise',
    'The company spent ৳3,000 on electricity in November',
  ],
])('after “%s”, “%s” says: %s', async (before, wish, message) => {
  const { thread } = await runVexo(company, 'ayesha', before)
  const { events } = await runVexo(company, 'ayesha', { text: wish, thread })
  // The message isn't sent here: it is read from the card that asks for confirmation. If no such
  // card appears, `card` is undefined and the check fails.
  const [card] = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(card?.args?.find(({ k }) => k === 'Message')?.v).toContain(message)
})

// Neither first question gets compared with the running month: the time held against October or
// last year is November, the one the first reply told. November 2025 is named even though the
// books begin later.
test.each([
  ['are we making money?', 'why less than october?', /November 2026(.|\n)*October 2026/],
  ['profit in november?', 'compared to last year?', /November 2026(.|\n)*November 2025/],
])('after “%s”, “%s” is held against the time that was told', async (before, asked, answer) => {
  const { thread } = await told('ayesha', before)
  expect((await told('ayesha', asked, thread)).text).toMatch(answer)
})
