/*
 * Checks, end to end, what the program answers about debts, invoices and money in hand. Each test
 * starts from a company of its own with opened books, puts a few entries into them over rpc, then
 * matches the text of the reply. Replies are had in two ways: by running a skill by name with
 * ready values, or by sending a sentence through runVexo, where the words must first lead to the
 * right skill. Where a thread is handed on, the question leans on what was said before in it. The
 * steps within a test build on one another, so most expectations hold only at their place in the
 * order.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { firstAnswers } from '../../../model/compliance/setup'
import type { EntryCard } from '../../../model/money/entry'
import type { IntentId } from '../../../model/money/intents'
import { poisha } from '../../../model/poisha'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'
import { addPlace, bookJournal, openBooks } from '../testing'

/**
 * Replaced before each test, so no entry of one test can change the sums of another. The helpers
 * below read it when they are called, not when they are defined.
 */
let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
})
afterEach(() => company.close())

/**
 * Skips the reading of a sentence, so a failure here lies in the skill or the books and not in how
 * words are understood. Gives undefined when trySkill gives nothing.
 */
const answer = async (name: string, values = {}) => (await trySkill(company, 'ayesha', name, values))?.text
/**
 * Amounts are kept in poisha, a hundred to the taka: taka(900) is 90,000 poisha and shows as ৳900.
 * Where a test calls poisha itself, the number is already in the small unit, so poisha(30_000) is
 * ৳300.
 */
const taka = (amount: number) => poisha(amount * 100)
const post = (intent: IntentId, card: EntryCard, day: string) =>
  company.as('ayesha').rpc('acc.quick.post', intent, card, day, { ref: '' })

test('what a director paid is owed to them, what they got ahead of it is owed by them, and their card is no company money', async () => {
  const { ayesha: holder_person_id } = company.ids
  const bank = await addPlace(company)
  const card = await addPlace(company, { kind: 'personal', name: "Ayesha's card", holder_person_id })
  const owner = company.as('ayesha')
  // The place is her own card, so this ৳300 leaves no company money and becomes a debt to her
  // instead.
  const cost = { place_id: card, amount_p: poisha(30_000), account_id: '6050' }
  await post('personal_account', cost, '2026-10-05')
  expect(await answer('money_directors')).toMatch(/^The company owes its directors \*\*৳300\*\*/)
  expect(await answer('money_party', { party: 'Ayesha' })).toMatch(/^The company owes Ayesha.* \*\*৳300\*\*/)
  // The thread is kept, as “and Tanvir” and “together” mean nothing without the question before
  // them. Tanvir has nothing open, so both together still come to ৳300.
  const { thread } = await runVexo(company, 'ayesha', 'how much does the company owe me')
  expect((await runVexo(company, 'ayesha', { thread, text: 'and Tanvir' })).reply.text).toMatch(
    /^Nothing is open between the company and Tanvir .*as a director/,
  )
  expect((await runVexo(company, 'ayesha', { thread, text: 'together' })).reply.text).toMatch(
    /^Together: \*\*৳300\*\*/,
  )
  // The s flag lets the lookahead run over line ends, so the card may not be named on any line
  // after the bank.
  expect(await answer('money_cash')).toMatch(/City Bank(?!.*Ayesha's card)/s)

  // The card entry knew its holder through the place alone; the two entries below have to name the
  // party themselves, so its id is read back here.
  const party_id = (await owner.rpc('acc.director.get')).rows[0]?.party_id ?? ''
  const back = { place_id: bank, amount_p: poisha(30_000), party_id, who: 'director' as const }
  // Paying back ৳300 brings the debt to nothing, and the ৳200 taken next turns it round: 300 − 300
  // − 200 = −200, so now the directors owe. Without this entry the company would still owe ৳100.
  await post('paid_back', back, '2026-10-06')
  await post('director_took', { place_id: bank, amount_p: poisha(20_000), party_id }, '2026-10-06')
  expect(await answer('money_directors')).toMatch(/^The directors owe the company \*\*৳200\*\*/)
})

// Nothing is posted here, so every place holds ৳0 and only the names in a reply show which places
// were picked.
test('whoever asks about the cash box or a wallet is told of that, and not of all the money', async () => {
  await addPlace(company)
  await addPlace(company, { kind: 'bkash', name: 'Shop wallet' })
  await addPlace(company, { kind: 'cash', name: 'Till' })
  const told = async (asked: string) => (await runVexo(company, 'ayesha', asked)).reply.text
  for (const asked of ['How much cash is in the box?', 'box e koto cash ache', 'ক্যাশ বাক্সে কত টাকা আছে?'])
    expect(await told(asked), asked).toMatch(/^\*\*৳0\*\* is in Till, /)
  expect(await told('How much is in bKash?')).toMatch(/^\*\*৳0\*\* is in Shop wallet, of ৳0(?!.*City Bank)/s)
  expect(await told('bank e koto taka ache')).toMatch(/^\*\*৳0\*\* is in City Bank(?!.*Shop wallet)/s)
  // Either order of the places will do, as long as all three are named.
  expect(await told('how much money is there in total, bank cash and bkash')).toMatch(
    /City Bank.*Shop wallet.*Till|Till.*City Bank/s,
  )
  // A wallet that isn't in the books is said to be missing first, and then the whole is told, so
  // that the ৳0 of another wallet isn't taken for it.
  expect(await told('How much is in Nagad?')).toMatch(/^No “Nagad” is in the books\.\nThe company has/)
  expect(await told('How much money do we have?')).toMatch(/^The company has/)
})

test('places are added up or left out as they say', async () => {
  // The amounts are chosen so that each mix has a sum of its own: bank and bKash make 120, bank
  // and cash 103, all three 123. The total alone shows what was counted.
  for (const [kind, name, amount] of [
    ['bank', 'City Bank', 100],
    ['bkash', 'Shop wallet', 20],
    ['cash', 'Till', 3],
  ] as const) {
    const place_id = await addPlace(company, { kind, name })
    await post('interest_in', { place_id, amount_p: taka(amount) }, '2026-10-05')
  }
  const told = async (asked: string) => (await runVexo(company, 'ayesha', asked)).reply.text
  // “Soho” adds a place and “chara” leaves one out: without cash, 100 + 20 = 120. In the last
  // question “cash” only means money, so the till's ৳3 stays out and the sum is 100, not 103.
  for (const [asked, total] of [
    ['bank e ekhon koto taka ache, bkash soho', 120],
    ['how much is in the bank including bkash', 120],
    ['how much is in the bank and in bkash', 120],
    ['ব্যাংক আর বিকাশ মিলে কত টাকা আছে', 120],
    ['cash chara koto taka ache', 120],
    ['how much money do we have except bkash', 103],
    ['how much cash is in the bank', 100],
  ] as const)
    expect(await told(asked), asked).toContain(`**৳${total}** is in`)
  // and by how much it became more, month by month
  expect(await told('did our money in the bank go up in october?')).toMatch(
    /^৳100 was in bank accounts on 31 Oct 2026, \*\*৳100 more\*\* than on 30 Sept? 2026:\n- October 2026: ৳100 more, ৳100 at its end$/,
  )
  // No month is named here, and a month without entries is still listed: November keeps the ৳100
  // that October ended with.
  expect(await told('ব্যাংকে টাকা বেড়েছে না কমেছে')).toMatch(/\n- November 2026: no change, ৳100 at its end\n/)
})

test('what somebody lends the company or paid for it goes into the books, and is no advance on their salary', async () => {
  // Compares which skills answered and not their words, so the wording of replies can change
  // without touching this test.
  const skills = async (asked: string) => answeredBy(company, await runVexo(company, 'ayesha', asked))
  // Toward the company, or paid for it, is an entry for the books. The exact list also rules out a
  // second skill answering beside it.
  for (const asked of [
    'we got 5 lakh from Farhana as a loan',
    'Farhana lent the company 5 lakh',
    'Farhana 5 lakh taka loan dilo company ke',
    'ফারহানা কোম্পানিকে ৫ লাখ টাকা ধার দিয়েছে',
    'meghna yarn er bill ta aj bank theke pay korlam',
    'কারেন্ট বিল আজ পরিশোধ করেছি',
    'i paid meghna yarn from the bank today',
  ])
    expect(await skills(asked), asked).toEqual(['money_record'])
  // The same “pay korlam” as in a statement above, but “koto” makes it a question, and a question
  // must not lead to an entry.
  expect(await skills('ei mashe koto taka bill pay korlam')).not.toContain('money_record')
  // The same words for a loan with the direction turned: here the money goes to Farhana, which
  // makes it an advance.
  for (const asked of ['Give Farhana an advance of 5000', 'Farhana ke 5000 taka loan dilam'])
    expect(await skills(asked), asked).toEqual(['salary_advance'])
})

test('an invoice that isn’t paid is owed to the company, and late after its days', async () => {
  // With vat_bp left null, 15% is added: 1,00,000 + 15,000 = ৳1,15,000, the sum seen in all
  // replies about this invoice.
  await company.as('ayesha').rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-1', issued_on: '2026-10-05', party_id: null, party_name: 'Aarong' },
    ...{ account_id: '4010', value_p: taka(100_000), vat_bp: null, service_from: null, service_to: null },
  })
  expect(await answer('money_invoices_unpaid')).toMatch(
    /^1 invoice is unpaid: ৳1,15,000, \*\*৳1,15,000\*\* of it late\.\n.*INV-1.*, Aarong.*\(late\)$/,
  )
  // and not when salaries are
  const unpaid = await runVexo(company, 'ayesha', 'which invoices are unpaid?')
  // “This” can be understood only from the thread, whose last reply listed a single invoice.
  const sent = await runVexo(company, 'ayesha', { thread: unpaid.thread, text: 'when was this sent?' })
  expect(sent.reply.text).toMatch(/INV-1.*, of 5 Oct 2026/)
  expect(await answer('money_owed_to_us')).toMatch(
    /^The company is owed \*\*৳1,15,000\*\*, \*\*৳1,15,000\*\* of it late\.\n.*Aarong/,
  )
  expect(await answer('money_party', { party: 'Aarong' })).toMatch(
    /^Aarong owes the company \*\*৳1,15,000\*\*, .*late/,
  )
  const owes = await runVexo(company, 'ayesha', 'how much does Aarong owe us?')
  // Each of these follows on the question about Aarong, so the reply has to stay with that
  // customer and not list everybody's invoices.
  for (const text of ['which invoices are those?', 'keno barse?', 'kon kon invoice?']) {
    const those = await runVexo(company, 'ayesha', { thread: owes.thread, text })
    expect(those.reply.text, text).toMatch(/1 invoice to Aarong is unpaid/)
  }
  const { thread, reply } = await runVexo(company, 'ayesha', 'which customers havent paid us yet')
  expect(reply.text).toMatch(/^Customers owe/)
  // With one customer in debt, the one who owes most is the whole list, hence the very same text.
  const most = await runVexo(company, 'ayesha', { thread, text: 'who owes the most' })
  expect(most.reply.text).toBe(reply.text)
  // nothing comes of “hm”, so it is still about the same
  for (const text of ['since when', 'hm', 'how long has it been?', 'কবে থেকে']) {
    const since = await runVexo(company, 'ayesha', { thread, text })
    if (text !== 'hm') expect(since.reply.text, text).toContain('since an invoice of 5 Oct 2026')
  }
  const oldest = await runVexo(company, 'ayesha', { thread, text: 'sobcheye purano ta kar' })
  expect(oldest.reply.text).toMatch(/^The oldest unpaid invoice is .*INV-1/)
  // A period before the invoice has nothing open, and one still to come can't be known. Both
  // replies say so first and then go on to how things stand now.
  const november = { from: '2026-11-01', to: '2026-11-30', label: 'in November' }
  const september = { from: '2026-09-01', to: '2026-09-30', label: 'in September' }
  expect(await answer('money_party', { party: 'Aarong', when: september })).toMatch(
    /^Nothing was open between Aarong.* on 30 Sep 2026\.\nAarong owes/,
  )
  const january = { from: '2027-01-01', to: '2027-01-31', label: 'in January 2027' }
  expect(await answer('money_party', { party: 'Aarong', when: january })).toMatch(
    /^What is paid in January 2027 isn’t known yet.*\nAarong owes/,
  )
  expect(await answer('money_owed_to_us', { when: september })).toMatch(/^As it was on 30 Sep.*\nNobody owes/)
  // “For October” goes by the month in which an invoice was sent, not by when money came.
  for (const text of [
    'Which customers haven’t paid for October?',
    'october er taka kon customer ekhono dey nai',
  ])
    expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(
      /^1 invoice that was sent in October 2026 is unpaid: \*\*৳1,15,000/,
    )
  // “In December” goes by when money came: Aarong is named for paying nothing that month, though
  // the invoice is from October. “Ei mase”, this month, is December here.
  for (const text of ["who hasn't paid us in december", 'ei mase kon customer taka dey nai'])
    expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(
      /^Of the customers who owe the company money, \*\*1\*\* paid nothing in December 2026.*\n- Aarong/,
    )
  // Has to come before INV-3 is recorded, as that one is dated in November and would be found.
  expect(await answer('money_owed_to_us', { when: november, still: 'unpaid' })).toMatch(
    /^No invoice that was/,
  )
  expect(await answer('money_remind', { customer: 'Aarong' })).toMatch(
    /^I can't write to customers.*\n1 invoice to Aarong is unpaid/,
  )
  await company.as('ayesha').rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-3', issued_on: '2026-11-20', party_id: null, party_name: 'Yellow' },
    ...{ account_id: '4010', value_p: taka(200_000), vat_bp: null, service_from: null, service_to: null },
  })
  // INV-1 was due on 4 Nov, 30 days after 5 Oct, and 27 days late makes today 1 Dec 2026. INV-3 of
  // 20 Nov has until 20 Dec, so it is counted apart as not late yet.
  expect((await runVexo(company, 'ayesha', 'Which customer invoices are overdue?')).reply.text).toMatch(
    /^1 invoice is late.*\*\*৳1,15,000\*\*\.\n- \[INV-1\]\(money:\d+\), Aarong: ৳1,15,000, 27 days late\n1 other is unpaid, and not late yet\.$/,
  )
  // by its due day, and not by the day on which it was sent
  for (const [text, late] of [
    ['invoices more than 26 days late', /^1 invoice is late by more than 26 days/],
    ['invoices late by more than 27 days', /^No invoice is late by more than 27 days/],
    ['who hasnt paid us for over 2 weeks', /more than 14 days late.*\n- Aarong/],
  ] as const)
    expect((await runVexo(company, 'ayesha', text)).reply.text, text).toMatch(late)
  expect((await runVexo(company, 'ayesha', 'send the oldest one a reminder')).reply.text).toMatch(
    /^I can't write to customers.*\n.*oldest/,
  )
  for (const text of ['send a reminder to the biggest one', 'sobcheye boro ta ke reminder pathao'])
    expect((await runVexo(company, 'ayesha', text)).reply.text, text).toMatch(
      /^I can't write to customers.*\n.* owes most: /,
    )
  // Found though typed in small letters. INV-2 was never recorded, so the next line must say it
  // can't be found rather than offer a neighbour.
  expect(await answer('money_invoice', { number: 'inv-1' })).toContain('isn’t paid: **৳1,15,000**')
  expect(await answer('money_invoice', { number: 'INV-2' })).toContain('find an invoice “INV-2”')
  // A number of another shape is still read as an invoice's, in either script, and named in the
  // reply when there is none.
  for (const text of ['PG-2612-2 er koto taka baki', 'PG-2612-2 এর কত টাকা বাকি?', 'when is PG-2612-2 due?'])
    expect((await runVexo(company, 'ayesha', text)).reply.text, text).toMatch(/find an invoice “PG-2612-2”/i)
  // of what a customer owes, only the late part is late
  const { items } = await company.as('ayesha').rpc('acc.parties.list')
  // Given the id of the party that INV-1 made, so both invoices count for one customer.
  await company.as('ayesha').rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-4', issued_on: '2026-11-20', party_name: 'Aarong' },
    ...{ account_id: '4010', value_p: taka(50_000), vat_bp: null, service_from: null, service_to: null },
    party_id: items.find(({ name }) => name === 'Aarong')?.id ?? null,
  })
  // Aarong now owes 1,15,000 + 57,500 = ৳1,72,500, but INV-4 isn't due before 20 Dec, so only the
  // first sum is late. The end of the pattern lets no other customer follow, such as Yellow, who
  // has nothing late.
  expect(await answer('money_owed_to_us', { kind: 'late' })).toMatch(/\n- Aarong: ৳1,15,000 late[^\n]*$/)
})

test('what is asked of a customer goes on about them, though their name has a word for the stores', async () => {
  await company.as('ayesha').rpc('acc.invoice.record', {
    ...{ mushak_no: 'INV-1', issued_on: '2026-10-05', party_id: null, party_name: 'Jamuna Stores' },
    ...{ account_id: '4010', value_p: taka(100_000), vat_bp: null, service_from: null, service_to: null },
  })
  const { thread } = await runVexo(company, 'ayesha', 'what does Jamuna Stores owe us')
  for (const [text, said] of [
    ['have they paid any of it yet', /^None of it is paid, and \*\*৳1,15,000\*\* is open:\n- \[INV-1\]/],
    ['when is it due', /was due Wed 4 Nov$/],
    ['how old is the oldest', /^The oldest unpaid invoice is \[INV-1\]/],
    ['এর মধ্যে সবচেয়ে পুরানোটা কোনটা', /^The oldest unpaid invoice is \[INV-1\]/],
    [
      'write to them that we need it by Thursday',
      /^I can't write to customers.*\n1 invoice to Jamuna Stores/,
    ],
  ] as const)
    expect((await runVexo(company, 'ayesha', { thread, text })).reply.text, text).toMatch(said)
  // These start without a thread, so the customer or the invoice has to be found in the sentence
  // itself. Cancelling and correcting are answered with the button to press.
  for (const [text, said] of [
    ['jamuna stores er taka kobe dewar kotha', /^Each invoice is due .*was due Wed 4 Nov$/s],
    ['have Jamuna Stores paid any of it yet', /^None of it is paid/],
    ['cancel the invoice INV-1, it was a mistake', /press “Cancel this invoice”/],
    ['how do i correct a bill i entered wrong', /press “Change” or “Delete”/],
    ['kar kar kache advance er taka baki ache', /^By the books, no colleague has an advance/],
  ] as const)
    expect((await runVexo(company, 'ayesha', text)).reply.text, text).toMatch(said)
  // An invoice number in place of a name leads to the customer it was sent to.
  expect(await answer('money_remind', { customer: 'INV-1' })).toMatch(
    /\n1 invoice to Jamuna Stores is unpaid/,
  )
})

test('how long the money lasts follows from what is spent, unless what comes in covers it', async () => {
  const place_id = await addPlace(company)
  const month = async (intent: 'cost' | 'sale', account_id: string, amount: number) => {
    for (const day of ['2026-09-10', '2026-10-10', '2026-11-10'])
      await post(intent, { place_id, account_id, amount_p: taka(amount) }, day)
  }
  // Dated before the months of spending, so it counts as money in hand and not as income that
  // covers costs. Averaged over those months it would outweigh the ৳10,000 spent in each, and no
  // number of months would be told.
  const before = { place_id, account_id: '4010', amount_p: taka(90_000) }
  await post('sale', before, '2026-08-10')
  expect(await answer('money_runway')).toContain('once the books hold what the company spends')
  // Three months of ৳10,000 leave 90,000 − 30,000 = ৳60,000, which lasts 6 months at that pace.
  await month('cost', '6050', 10_000)
  expect(await answer('money_runway')).toContain('lasts **about 6 months**')
  // Adds 3 × 20,000, so ৳1,20,000 is there, and ৳20,000 a month coming in is more than the ৳10,000
  // going out.
  await month('sale', '4010', 20_000)
  expect(await answer('money_runway')).toMatch(/^There is ৳1,20,000 now, and the money coming in covers/)
})

test('a debt is owed by whoever has it', async () => {
  const owner = company.as('ayesha')
  // Farhana has to have these rights before she looks for the draft and approves it further down;
  // the draft itself is made by the owner.
  await owner.rpc('people.access.rules', company.ids.farhana, { areas: { accounting: 'admin' }, deny: [] })
  const { id: party_id } = await owner.rpc('acc.party.add', { name: 'Konabari Estates', role: 'supplier' })
  const line = { amount_p: taka(900), text: '' }
  // Both lines carry the same ৳900, one debit and one credit, so the entry balances. The credit on
  // 2010, with the party on it, is what later shows as owed to Konabari Estates.
  await owner.rpc('acc.manual.draft', {
    ...{ date: '2026-11-30', kind: 'accrual', memo: 'Rent accrued' },
    lines: [
      { ...line, account_id: '6020', dc: 'D', party_id },
      { ...line, account_id: '2010', dc: 'C', party_id },
    ],
  })
  // Asked before the approval, while the draft counts for nothing in the books but must still be
  // found. The amount asked for is in taka, though the lines hold poisha.
  expect((await trySkill(company, 'farhana', 'money_payments', { amount: 900 }))?.text).toMatch(
    /^\*\*Not in the books yet.*\n- .*৳900 in November/,
  )
  // asked for in December, and about November
  const november = { when: { from: '2026-11-01', to: '2026-11-30', label: 'in November' } }
  expect((await trySkill(company, 'farhana', 'approvals_approve', november))?.text).toContain(
    '৳900 in November',
  )
  // The draft is the one thing waiting, so the first item is it. Only after its approval do the
  // answers below count the ৳900 as a debt.
  const [item] = (await company.as('farhana').rpc('waits.list', 'money.approval', {})).items
  await company.as('farhana').rpc('acc.manual.approve', item?.id ?? '')
  expect(await answer('money_party', { party: 'Konabari' })).toMatch(
    /^The company owes Konabari Estates \*\*৳900/,
  )
  expect(await answer('money_we_owe')).toMatch(/^The company owes \*\*৳900\*\*\.\n.*Konabari/)
})

test('salaries to pay are owed once, and are no tax', async () => {
  // Plus is debit and minus is credit, in whole taka, and the two must cancel out.
  await bookJournal(company, '2026-11-30', { 6010: 900, 2020: -900 })
  // The lookahead lets ৳900 appear only once after the total, so the same debt can't be listed
  // again under another heading.
  expect(await answer('money_we_owe')).toMatch(/ \*\*৳900\*\*\.\n- Salaries to pay: ৳900(?!.*৳900)/s)
  expect(await answer('money_we_owe', { about: 'suppliers' })).toMatch(/^No supplier waits for money/)
  expect(await answer('money_tax_due')).not.toContain('৳900')
})

test('a loan from nobody named is no salary', async () => {
  // Has to be asked before the entry below, while there is no loan at all.
  expect(await answer('money_we_owe', { about: 'loan' })).toMatch(/^No loan from a bank/)
  // Differs from the salaries in the test above only by its credit account, 2040 for 2020. That
  // side decides what kind of debt it is, even though the debit is again on 6010.
  await bookJournal(company, '2026-11-30', { 6010: 900, 2040: -900 })
  expect(await answer('money_we_owe')).toMatch(/^The company owes \*\*৳900\*\*\.\n- Nobody named/)
  expect(await answer('money_we_owe', { about: 'loan' })).toMatch(/^The company owes \*\*৳900\*\* of loans/)
})

test('what is due is named with its day though nobody knows its amount, and salaries have one day everywhere', async () => {
  // The later keys win over the first answers, so the company is a private limited one with 40
  // employees on salaries, which brings both the tax and the payday into the list.
  await company.as('ayesha').rpc('legacy:apiKxSetup', {
    ...{ ...firstAnswers('2026-12-01'), type: 'Private limited company', incorporated: '2026-07-01' },
    ...{ employees: 40, salaries: true },
  })
  const told = async (asked: string) => (await runVexo(company, 'ayesha', asked)).reply.text
  const toPay = await told('Which bills do we have to pay by the end of January?')
  expect(toPay).toMatch(/- Advance income tax · Q2 .*: due Tue 15 Dec; its amount isn’t known/)
  // with which no money goes
  expect(toPay).not.toMatch(/Remind|Withholding tax return/)
  // December's salaries fall due in January, so the month asked for is the one worked and not the
  // one of the payday.
  const salaries = await answer('salary_month', { about: 'payday', month: '2026-12' })
  // Both replies must give the same day, and neither may name 9 Jan after it.
  for (const text of [toPay, salaries]) expect(text).toMatch(/Thu 7 Jan 2027(?!.*9 Jan)/s)
})
