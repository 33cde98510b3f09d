/*
 * Checks how a sentence in English, Bangla or a mix of both becomes a draft of a money entry, or a
 * question back. The tests share one company with a bank, a cash box, a customer and a supplier,
 * and send their texts to the same call as Ayesha. The tables go from whole drafts to single
 * aspects: which way money went, what for and how much, what is unclear, and what isn't paid yet.
 * The last test adds a second bank to the shared company, so those that count on "the bank" being
 * a single one have to run before it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { MoneyDraft } from '../../../model/money/draft'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import { addPlace, openBooks } from '../testing'

let company: StaffedCompany
/**
 * Ids are made at run time, so the tables use keys instead: "bank" and "cash" for the places, the
 * full name for contacts.
 */
const ids: Record<string, string> = {}

// The roles matter to the rows below. Aarong is a customer, so "Aarong paid 92,000 by bank today"
// is money in; Green Tower is a supplier, so "Green Tower got 12,000 from us by cheque" is money
// out.
beforeAll(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  ids.bank = await addPlace(company, { name: 'City Bank – Current' })
  ids.cash = await addPlace(company, { kind: 'cash', name: 'Cash box' })
  for (const [name, role] of [
    ['Aarong', 'customer'],
    ['Green Tower Ltd', 'supplier'],
  ] as const)
    ids[name] = (await company.as('ayesha').rpc('acc.party.add', { name, role })).id
})
afterAll(() => company.close())

/**
 * The date that a draft should have when its text names none. "Yesterday" is therefore 2026-11-30,
 * and such rows also expect `date_from` to say that the date came from the words.
 */
const TODAY = '2026-12-01'
/**
 * Drafts hold poisha, so 850 taka is expected as 85,000.
 */
const taka = (amount: number) => poisha(amount * 100)

/** `place` and the like name what was made above. */
test.each<[string, MoneyDraft]>([
  [
    'Paid rent of 45,000 to Green Tower yesterday from the bank',
    {
      ...{ dir: 'out', intent: 'rent', amount_p: taka(45_000), date: '2026-11-30' },
      ...{ date_from: 'words', party_id: 'Green Tower Ltd', place_id: 'bank' },
    },
  ],
  [
    'Aarong paid us 1.5 lakh in cash on 28 November',
    {
      ...{ dir: 'in', intent: 'sale', amount_p: taka(150_000), date: '2026-11-28', date_from: 'words' },
      ...{ party_id: 'Aarong', place_id: 'cash' },
    },
  ],
  [
    'Lunch for guests 2 people 850 taka',
    { dir: 'out', intent: 'cost', account_id: '6080', amount_p: taka(850), date: TODAY },
  ],
  [
    'Bought a laptop 80,000 and a mouse 700',
    { dir: 'out', intent: 'asset', account_id: '1010', amount_why: 'ambiguous', date: TODAY },
  ],
  [
    'Moved 20,000 from City Bank to the cash box',
    {
      dir: 'move',
      intent: 'move',
      amount_p: taka(20_000),
      place_id: 'bank',
      to_place_id: 'cash',
      date: TODAY,
    },
  ],
  [
    'গতকাল বিদ্যুৎ বিল ৫ হাজার টাকা দিয়েছি',
    {
      dir: 'out',
      intent: 'cost',
      account_id: '6030',
      amount_p: taka(5000),
      date: '2026-11-30',
      date_from: 'words',
    },
  ],
  [
    'Rent, 45,000, from Karim Traders, yesterday',
    {
      ...{ dir: 'in', intent: 'other_in', account_id: '4090', amount_p: taka(45_000), date: '2026-11-30' },
      date_from: 'words',
    },
  ],
  ['বিক্রির টাকা ১২ হাজার পেয়েছি', { dir: 'in', intent: 'sale', amount_p: taka(12_000), date: TODAY }],
  [
    'Draft a bill from DESCO for 35,000 taka',
    { dir: 'out', intent: 'cost', account_id: '6030', amount_p: taka(35_000), date: TODAY },
  ],
  [
    'Salary advance ferot dilo Sumi 2000',
    { dir: 'in', intent: 'staff_paid_back', amount_p: taka(2000), date: TODAY },
  ],
  [
    'Cash e 2000 taka transport, bank theke 5000 rent',
    { dir: 'out', intent: 'cost', account_id: '6070', amount_why: 'ambiguous', date: TODAY },
  ],
  ['Paid 500 dollars to Alibaba for samples', { dir: 'out', amount_why: 'currency', date: TODAY }],
  ['Received 2000 USD from H&M', { dir: 'in', amount_why: 'currency', date: TODAY }],
  ['Paid $500 (61,000 taka) for samples', { dir: 'out', amount_p: taka(61_000), date: TODAY }],
  [
    'Salary of November 4,50,000 taka',
    { dir: 'out', intent: 'salary', amount_p: taka(450_000), date: TODAY },
  ],
  [
    'Advance to Green Tower 1 lakh',
    { dir: 'out', intent: 'deposit_paid', amount_p: taka(100_000), party_id: 'Green Tower Ltd', date: TODAY },
  ],
  [
    'Machine repair 5,000',
    { dir: 'out', intent: 'cost', account_id: '6100', amount_p: taka(5000), date: TODAY },
  ],
  ['Something odd', { dir: 'out', date: TODAY }],
])('%s', async (text, { ...draft }) => {
  // Swaps the keys of the table for real ids. The parameter is spread into a copy first, so the
  // row itself stays as written.
  for (const key of ['place_id', 'to_place_id', 'party_id'] as const)
    if (draft[key]) draft[key] = ids[draft[key]] as string
  // The whole draft is compared, so a guess that the row doesn't list fails as well: "Something
  // odd" may yield a direction and a date, and nothing more.
  expect(await company.as('ayesha').rpc('acc.draft.money', text)).toEqual(draft)
})

/** "from > to" of what was moved, else which way it went, and where */
test.each([
  ['Transferred 50,000 from the cash box to the bank', 'cash > bank'],
  ['Deposited 30,000 cash into the bank', 'cash > bank'],
  ['Deposited 30,000 into the bank', '? > bank'],
  ['Withdrew 20,000 from the bank', 'bank > ?'],
  ['Cash theke bank e 30000 joma dilam', 'cash > bank'],
  ['ব্যাংক থেকে ক্যাশে ২০ হাজার টাকা নিলাম', 'bank > cash'],
  ['Transferred 45,000 rent from the bank', 'out bank'],
  ['Aarong paid 92,000 by bank today', 'in bank'],
  ['Aarong transferred 50,000 to our bank', 'in bank'],
  ["Deposited Aarong's cheque of 92,000 into the bank", 'in bank'],
  ['92,000 paid by Aarong in cash', 'in cash'],
  ['Aarong 92000 taka diyeche', 'in'],
  ['Aarong ৯২ হাজার টাকা দিয়েছে', 'in'],
  ['Refunded 4,200 to Aarong', 'out'],
  ['Aarong was refunded 4,200', 'out'],
  ['Aarong ke 4200 taka ferot dilam', 'out'],
  ['Aarong কে ৪২০০ টাকা ফেরত দিয়েছি', 'out'],
  ['Green Tower refunded 4,200', 'in'],
  ['Green Tower got 12,000 from us by cheque', 'out bank'],
  ['Ayesha paid the electricity bill, 12,000', 'out'],
  ['Invoice from Rahman Textiles for 80,000', 'out'],
  ['Gave the DESCO bill, 35,000', 'out'],
  ['ডেসকো থেকে বিদ্যুৎ বিল ৩৫ হাজার টাকা', 'out'],
  ['Invoice to Aarong for 80,000', 'in'],
  ['Lunch from Star Kabab 850', 'out'],
  ['Salary advance returned 2000', 'in'],
  ['Salary advance 2000 dilam, next month ferot dibe', 'out'],
  ['Bank theke cash e 50000 nilam salary er jonno', 'bank > cash'],
  ['Rent 45,000 from Karim Traders in cash', 'in cash'],
  ['Paid bank charge 500 in cash', 'out cash'],
  ['Bank charge 500 cash e dilam', 'out cash'],
  ['Paid the gas bill, 85,000, by bank transfer', 'out bank'],
  ['Took 2,000 from petty cash for lunch', 'out cash'],
  ['1,20,000 credited to the bank by Nordic', 'in bank'],
  ['Jhut becha 18000', 'in'],
  ['Supplier gave back 3,000 for damaged buttons', 'in'],
  // who lends to the company, or invests in it
  ['Ayesha gave us 5 lakh as a loan', 'in'],
  ['Ayesha gave the company 5,00,000 as a loan in the bank', 'in bank'],
  ['director Ayesha lent the company 500000', 'in'],
  ['Ayesha has invested 5 lakh, to the bank', 'in bank'],
  ['5 lakh invested by Ayesha', 'in'],
  ['আয়েশা কোম্পানিকে ৫ লাখ টাকা ধার দিয়েছে', 'in'],
  ['Ayesha company te 5 lakh taka invest korse', 'in'],
  ['We invested 5 lakh in new machines', 'out'],
  ['5 lakh invested in an FDR', 'out'],
  ['Lent 5,000 to Karim from the cash box', 'out cash'],
  ['We paid the company 5,000 for cleaning', 'out'],
  ["Ayesha paid the company's phone bill, 1,200", 'out'],
])('“%s” is %s', async (text, way) => {
  const { dir, place_id, to_place_id } = await company.as('ayesha').rpc('acc.draft.money', text)
  // Looks the key up by its id. A missing id falls back to an empty string, which matches no key
  // and gives undefined, shown as "?" in a move and left out otherwise.
  const nameOf = (id = '') => Object.keys(ids).find(name => ids[name] === id)
  const [from, to] = [nameOf(place_id), nameOf(to_place_id)]
  // "Deposited 30,000 into the bank" reads "? > bank", as the text doesn't say where the money
  // came from. Whatever isn't a move gives its direction and, if known, its place, as in "out
  // cash" or just "in".
  expect(dir === 'move' ? `${from ?? '?'} > ${to ?? '?'}` : [dir, from].filter(Boolean).join(' ')).toBe(way)
})

// Expected is the account, or the intent where there is no account, then the amount in taka or why
// there is none. A bare "rent" means that neither an amount nor a reason was given, and a bare
// "4500" that no purpose was found. In amountIn, "2 chairs, 4,500 taka" drops the 2 as a count,
// and "Transport 2000 taka, tea 500" keeps both numbers and so is ambiguous.
test.each([
  ['Paid 1 lakh 80 hajar taka rent', 'rent 180000'],
  ['Paid 1.5L rent in November', 'rent 150000'],
  ['Tk.5000 house rent on 12 November', 'rent 5000'],
  ['Transport 2000 taka, tea 500', '6070 ambiguous'],
  ['Transport 2000 taka tea 500', '6070 ambiguous'],
  ['Paid 500 current bill', '6030 500'],
  ['Rickshaw 120 taka, tea 80', '6070 ambiguous'],
  ['Salary, Sumi 12000, Hasina 12000', 'salary ambiguous'],
  ['Rickshaw 50', '6070 50'],
  ['Paid 5,000 (5000 taka) rent', 'rent 5000'],
  ['Paid 45,000 taka rent by cheque 445566', 'rent 45000'],
  ['2 chairs, 4,500 taka', '4500'],
  ['Paid 61,000 taka for 500 needles', '61000'],
  ["Paid 3 months' rent at 45,000 taka per month", 'rent'],
  ['Rent 45,000 taka per month', 'rent 45000'],
  ['Rent 180 000', 'rent 180000'],
  ['Rent 1,80.000', 'rent'],
  ['Paid rent, half of 2 lakh', 'rent'],
  // 20 taka, or 20 thousand
  ['Paid 1 lakh 20 for rent', 'rent'],
  // what one piece costs isn't what was paid
  ['Sold 12 t-shirts at 450 taka each', 'sale'],
  ['Lunch, ২০০ টাকা করে ৫ জনকে দিলাম', '6080'],
  ['৫০০ টাকা রিকশা ভাড়া', '6070 500'],
  ['CNG bhara 300', '6070 300'],
  ['Car bhara 5000', '6070 5000'],
  ['Printer er kali 2,500', '6090 2500'],
  ['Bill of Green Tower, 1,15,000 incl. 15% VAT, for printer ink', '6090 115000'],
  ['বিদ্যুৎ বিল বিকাশ করে ৫০০ টাকা দিলাম', '6030 500'],
  ['Paid VAT of 25,000', 'tax 25000'],
])('“%s” is %s', async (text, what) => {
  // The account hides the intent when a draft has both, so rows that start with a number like 6070
  // say nothing about the intent.
  const { account_id, intent, amount_p, amount_why } = await company.as('ayesha').rpc('acc.draft.money', text)
  expect([account_id ?? intent, amount_p ? amount_p / 100 : amount_why].filter(Boolean).join(' ')).toBe(what)
})

// Here the words leave the direction open, so a question is right and a guess is wrong. Rahim
// Brothers isn't a contact of this company, so "paid 50,000" could be said of either side, whereas
// the same words about Aarong are settled by its role. The last two rows ask something else:
// whether the sales being deposited were recorded already.
test.each([
  ['Rahim Brothers paid 50,000', 'come in or go out'],
  ['Rahim 50000 taka diyeche', 'come in or go out'],
  ['Moriom paid back 2,000 of her loan', 'come in or go out'],
  ['Transport fare returned 200', 'come in or go out'],
  ['Salary advance ferot dilam 2000', 'come in or go out'],
  ['Salary advance 2000 deducted', 'come in or go out'],
  ['Green Tower bill diyeche 96400', 'come in or go out'],
  ['Machine oil from Bismillah Store 2,500', 'come in or go out'],
  ['Received yarn worth 80,000', 'come in or go out'],
  ['Ayesha lent Karim 5,000', 'come in or go out'],
  ["Deposited today's sales of 40,000 into the bank", 'recorded already'],
  ['আজকের বিক্রির ৪০ হাজার টাকা ব্যাংকে জমা দিলাম', 'recorded already'],
])('“%s” may be either, so it asks', async (text, question) => {
  // toThrow with a string looks for it inside the message, so the rows hold only a telling part of
  // each question.
  await expect(company.as('ayesha').rpc('acc.draft.money', text)).rejects.toThrow(question)
})

// Bills, debts, credit sales, bounced cheques and plans move no money, though they name an amount
// and often a contact. Drafting any of them would put a payment in the books that didn't happen. A
// date ahead is enough: "Pay rent 180000 on 2 January" is refused when today is 1 December.
test.each([
  'Bhara 1 lakh 80 hajar ekhono dei nai',
  'Rent 180000 not paid yet',
  "We haven't paid the rent of 180000",
  'Rent 180000 is due',
  'Draft a bill from DESCO for 35,000 taka due 10 January',
  'Aarong er kache 2 lakh taka pabo',
  'Aarong owes us 2 lakh',
  'আড়ং এর কাছে ২ লাখ টাকা পাওনা',
  'ভাড়া ১ লাখ ৮০ হাজার টাকা এখনো দেওয়া হয়নি',
  'Sold goods worth 3 lakh to Aarong on credit',
  'Gave Aarong goods worth 3 lakh on credit',
  'Aarong ke 3 lakh takar mal bikri korlam bakite',
  'Mal dilam Aarong ke 3 lakh takar',
  'Bought yarn for 80,000, will pay in January',
  'Received a bill of 96400 from Green Tower',
  'Green Tower er bill eseche 96400',
  'Sent an invoice to Aarong for 80,000',
  'Aarong er cheque 2 lakh bounce korse',
  'The cheque of 2 lakh that Aarong gave us bounced',
  'Expecting 2 lakh from Aarong',
  'Kal 5000 taka courier dibo',
  'কাল ৫০০০ টাকা কুরিয়ার দিব',
  'Rent 180000 tomorrow',
  'Will pay rent 180000 on 2 January',
  'Pay rent 180000 on 2 January',
])('“%s” is no payment yet', async text => {
  await expect(company.as('ayesha').rpc('acc.draft.money', text)).rejects.toThrow('not paid yet')
})

// The counterpart to the table above: words such as due, owed, credit, bounced or tomorrow appear
// here too, but the text tells of a payment that was made. "Paid 5,000 for a hotel tomorrow" is
// paid already, only the stay lies ahead. With "Paid 20,000 rent, 10,000 is still due" the
// direction is clear, and the two amounts make it ambiguous.
test.each([
  ['Paid the rent that was due, 45,000', 'out 45000'],
  ['Aarong paid the 50,000 they owed', 'in 50000'],
  ['Bakeya bhara 45000 dilam', 'out 45000'],
  ['Due bill 35000 pay korlam', 'out 35000'],
  ['বকেয়া বিল ৩৫ হাজার টাকা পরিশোধ করেছি', 'out 35000'],
  ['Aarong theke paona 50,000 taka pelam', 'in 50000'],
  ['Paid 80,000 for yarn bought on credit', 'out 80000'],
  ['Paid 20,000 rent, 10,000 is still due', 'out ambiguous'],
  ['Received the bill from DESCO and paid 35,000', 'out 35000'],
  ['Bank charge 500 for a bounced cheque', 'out 500'],
  ['Pani bill 5000', 'out 5000'],
  ['Paid 5,000 for a hotel tomorrow', 'out 5000'],
])('“%s” was paid: %s', async (text, paid) => {
  // The default of 0 makes a draft without amount or reason read "out 0", which no row expects, so
  // a lost amount shows up as a failure.
  const { dir, amount_p = 0, amount_why } = await company.as('ayesha').rpc('acc.draft.money', text)
  expect(`${dir} ${amount_why ?? amount_p / 100}`).toBe(paid)
})

// Prime Bank stays in the shared company from here on, so a test placed after this one would no
// longer find a single bank.
test('where there are several banks, “the bank” leaves open which, and not that it was moved', async () => {
  await addPlace(company, { name: 'Prime Bank' })
  const draft = (text: string) => company.as('ayesha').rpc('acc.draft.money', text)
  // The date is taken out because it isn't the point here. The exact comparison then shows that
  // `to_place_id` is absent while the direction is still a move.
  const { date: _today, ...moved } = await draft('Deposited 30,000 cash into the bank')
  expect(moved).toEqual({ dir: 'move', intent: 'move', amount_p: taka(30_000), place_id: ids.cash })
  // The opposite case: naming a bank that can't be told apart mustn't turn a plain payment into a
  // move.
  expect((await draft('Rent 45,000 from the bank')).dir).toBe('out')
})
