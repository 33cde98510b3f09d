/*
 * Checks that everyday questions of an owner, in English, Bangla and Bangla in Latin letters,
 * reach the skill that is meant for them, and that money answers admit which salaries the books
 * still lack. The first tests read the events of a conversation for the skills that ran; the last
 * two read the reply itself. One company is opened for the whole run and shared, while the two
 * salary tests open their own, because they save and approve payrolls and move the clock.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { formatTaka } from '../model/money-text'
import { openBooks } from './money/testing'
import { openPayingCompany } from './payroll/testing'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from './testing'

let company: StaffedCompany
/**
 * From the title of a skill to its name. Events carry the title that people see, while the tables
 * here use the name, so two skills with one title would be mixed up.
 */
let titles: Map<string, string>
beforeAll(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  // The questions about Jamuna need a party of that name in the books, which have to be open
  // before it can be added.
  await company.as('ayesha').rpc('acc.party.add', { name: 'Jamuna Stores', role: 'customer' })
  // Read from the company's own modules, so a skill that gets a new title needs no change in the
  // table.
  titles = company.inside(call => new Map(call.modules.skills.map(({ title, name }) => [title, name])))
})
afterAll(() => company.close())

// what an owner and her accountant type on a Monday
test.each([
  ['how much money in bank', 'money_cash'],
  ['total salary of production in november', 'salary_all'],
  ['did we make money last month', 'money_profit'],
  ['revenue this year', 'money_profit'],
  ['how much rent did we pay this year', 'money_spent'],
  ['biggest expense last month', 'money_spent'],
  ['how much does Jamuna owe us', 'money_party'],
  ['did jamuna pay', 'money_party'],
  ['how much did we sell to Jamuna this month', 'money_customers'],
  ['what did we pay yesterday', 'money_payments'],
  ['which bills did we pay this week', 'money_payments'],
  ['who hasn’t paid', 'money_owed_to_us'],
  ['who hasn’t been paid', 'salary_month'],
  ['unpaid invoices', 'money_invoices_unpaid'],
  ['how much vat do we have to pay', 'money_tax_due'],
  ['how much advance income tax is due', 'money_tax_due'],
  ['how much do we owe the directors', 'money_directors'],
  ['is november closed', 'money_month'],
  ['is the bank reconciled', 'money_needs'],
  ['balance sheet', 'money_report'],
  ['are salaries paid', 'salary_month'],
  ['how much does rafi earn', 'salary_person'],
  ['what do we pay tanvir', 'salary_person'],
  ['did we file VAT', 'filing_done'],
  ['have we paid the salary tax', 'filing_done'],
  ['when does the trade licence expire', 'filing_day'],
  ['are we compliant', 'compliance_health'],
  ['what is our BIN', 'company_detail'],
  ['paid up capital', 'company_capital'],
  ['when is the next board meeting', 'company_next_meeting'],
  ['when was the last board meeting', 'company_decisions'],
  ["what's due tomorrow", 'work_due'],
  ['what is nila working on', 'person_work'],
  ['did we pay the rent', 'money_party'],
  ['how much do we owe the bank', 'money_we_owe'],
  ['how much is our electricity bill', 'money_spent'],
  ['when is the costing due', 'filing_day'],
  ['did everyone get their payslip', 'salary_slips_sent'],
  ['record a bill', 'money_record'],
  ['who has too much work', 'team_load'],
  ['any project late?', 'projects_list'],
  ['how is the company doing', 'company_week'],
  ['compare sales of november and october', 'money_compare'],
  ['did we spend more on electricity in november than october', 'money_compare'],
  ['what was our best month for sales', 'money_compare'],
  ['which customer owes the most', 'money_owed_to_us'],
  ['kon customer er kache beshi taka pawna', 'money_owed_to_us'],
  ['is jamuna late with their payment', 'money_party'],
  ['what did jamuna buy from us in november', 'money_customers'],
  ['invoice PG-2612-1 paid?', 'money_invoice'],
  ['what was the vat in august', 'money_tax_due'],
  ['next vat return kobe', 'filing_day'],
  ['is any filing late', 'compliance_health'],
  ['what happens if we file vat late', 'obligation_guide'],
  ['average salary', 'salary_all'],
  ['who earns the most', 'salary_all'],
  ['salary koy tarikhe dibo', 'salary_slip'],
  ['tax return er last date kobe', 'filing_day'],
  ['what’s on the agenda of the next meeting', 'company_next_meeting'],
  ['is the winter order on time', 'project_standing'],
  ['total sales this financial year', 'money_profit'],
  ['was september better than august', 'money_compare'],
  ['which invoices of jamuna are late', 'money_invoices_unpaid'],
  ['which months are not closed yet', 'money_month'],
  ['how much cash came in in november', 'money_payments'],
  ['beton dite koto taka lagbe', 'salary_month'],
  // what has to be there, and not what is
  ['payroll er jonno bank e koto taka rakhte hobe', 'salary_month'],
  ['how much do we need in the bank for payroll', 'salary_month'],
  // no notice on the board
  ['who are the people on notice', 'team_leaving'],
  ['notice period e ke ke ache', 'team_leaving'],
  ['absent dile koto taka katbe', 'late_rules'],
  ['how much is cut if i am absent a day', 'late_rules'],
  // why they ask is no question
  ['কবে বেতন পাব, বাড়ি ভাড়া দিতে হবে', 'salary_slip'],
  ['what did rafi earn in november', 'salary_person'],
  ['tds of november joma dise?', 'filing_done'],
  ['who filed the october vat return', 'filing_done'],
  ['advance income tax kobe dite hobe', 'filing_day'],
  ['penalty for late tds', 'obligation_guide'],
  ['how many directors do we have', 'company_directors'],
  ['did we reach our goal for this year', 'goals_standing'],
  ['was the rent paid in december', 'money_spent'],
  ['how much money is overdue', 'money_invoices_unpaid'],
  ['kar kache koto taka pabo', 'money_owed_to_us'],
  ['which filings did we miss', 'compliance_health'],
  ['is there an agm this year', 'company_next_meeting'],
  ['what did the board approve in november', 'company_decisions'],
  ['which projects end in january', 'projects_list'],
  ['how much tds do we have to pay this month', 'money_tax_due'],
  ['how much did jamuna pay us this year', 'money_party'],
  ['did we make a loss in july', 'money_profit'],
  ['can i see the cash flow', 'money_report'],
  ['total salary of september', 'salary_month'],
  ['what is the total salary of production', 'salary_all'],
  ['how much does production cost us in salaries', 'salary_all'],
  ['how much do we spend on merchandising salaries', 'salary_all'],
  ['are we late with vat', 'filing_day'],
  ['which tax do we pay in march', 'filings_due'],
  ['who has the most shares', 'company_shares'],
  ['how much did we invoice in november', 'money_invoices_sent'],
  ['who paid us this month', 'money_payments'],
  ['which month had the highest costs', 'money_compare'],
  ['how much vat did we pay in total this year', 'money_tax_due'],
  ['has the tds of suppliers been paid for november', 'filing_done'],
  ['how much do we spend on salaries every month', 'salary_all'],
  ['is the winter order late', 'project_standing'],
  ['show me late tasks', 'work_behind'],
  ['is kamal a director', 'company_directors'],
  ['how much do customers owe us in total', 'money_owed_to_us'],
  ['which supplier do we pay the most', 'money_suppliers'],
  ['how much money went out in december', 'money_payments'],
  ['what is our website', 'company_detail'],
  ['company phone number', 'company_detail'],
  ['who are the top earners', 'salary_all'],
  ['what did we earn last month', 'money_profit'],
  ['october salary total koto', 'salary_month'],
  ['how many tasks does rafi have', 'person_work'],
  ['how much cash is left', 'money_cash'],
  ['november er beton koto', 'salary_month'],
  ['list customers with overdue payments', 'money_owed_to_us'],
  ['how much did salaries cost us this year', 'salary_month'],
  ['highest paid in production', 'salary_all'],
  ['how much does the merchandising department cost per month', 'salary_all'],
  ['how is the winter order doing', 'project_standing'],
  ['is anything late with the government', 'compliance_health'],
  ['who owes us the most money right now', 'money_owed_to_us'],
  ['cash box e koto ase', 'money_cash'],
  ['last bank statement kobe', 'money_cash'],
  ['how many invoices did we send in december', 'money_invoices_sent'],
  ['what is our biggest cost', 'money_spent'],
  ['did we lose money in any month', 'money_compare'],
  ['show profit and loss for november', 'money_report'],
  ['when do i have to pay the salary tax', 'filing_day'],
  ['who does the withholding tax return', 'filing_day'],
  ['when does our financial year end', 'company_detail'],
  ['how many people got paid in october', 'salary_month'],
  ['can we pay salaries this month', 'money_runway'],
  ['who in production earns the most', 'salary_all'],
  ['salary cost of production in november', 'salary_all'],
  ['how much salary do we owe', 'salary_month'],
  ['how much bonus did we pay this year', 'salary_bonus'],
  ['how much salary tax is due', 'salary_kept_back'],
  ['kamal er koto share', 'company_shares'],
  ['who signs at the bank', 'company_banks'],
  ['what was decided at the 42nd board meeting', 'company_decisions'],
  ['how much did ayesha lend the company', 'money_directors'],
  ['how much does the company owe', 'money_we_owe'],
  ['how much does Jamuna owe the company', 'money_party'],
  ['how much did the company earn from Jamuna', 'money_customers'],
  ['how much advance did we give Jamuna', 'money_party'],
  ['how much did customers pay last month', 'money_payments'],
  ['ayesha ke koto taka dite hobe', 'money_party'],
  ['kake koto taka dite hobe', 'money_we_owe'],
  ['গত মাসে সাপ্লায়ারদের কত টাকা দিয়েছি', 'money_payments'],
])('“%s” reaches %s', async (text, skill) => {
  // No thread is given, so each question opens a conversation of its own and can't lean on the one
  // before.
  const { events } = await runVexo(company, 'ayesha', text)
  // Only the first step counts: a question that reaches the right skill second still fails.
  const step = events.find(event => event.t === 'step')
  // Without a step the lookup gives undefined, so the test fails on the comparison and shows which
  // skill was expected.
  expect(titles.get(step?.label ?? '')).toBe(skill)
})

test('“and in …?” goes on with the same, about another place', async () => {
  const { thread } = await runVexo(company, 'ayesha', 'how much cash do we have right now')
  // The thread of the first question goes along; “and in bkash?” alone doesn't say what is asked
  // about.
  const { events } = await runVexo(company, 'ayesha', { thread, text: 'and in bkash?' })
  // Compared by title here, and other steps may stand beside it.
  expect(events.flatMap(event => (event.t === 'step' ? event.label : []))).toContain(
    'Look how much money there is',
  )
})

test('what was sold is told by the books, and to whoever may not see those by what sellers won', async () => {
  // Tanvir now sees what the sellers won but not the books. He keeps this access in the shared
  // company for the tests that follow.
  await company.as('ayesha').rpc('people.access.leads', company.ids.tanvir, 'Manager')
  // Four wordings for two people make eight conversations. The list must hold the one skill and no
  // other, and the message names person and wording, as a failure inside the loop couldn't be
  // placed otherwise.
  for (const text of [
    'how much did we sell last month',
    'goto mashe koto bikri hoise',
    'গত মাসে কত বিক্রি হয়েছে',
    'এই মাসে বিক্রি কত',
  ])
    for (const [who, skill] of [
      ['ayesha', 'money_profit'],
      ['tanvir', 'leads_revenue'],
    ] as const)
      expect(answeredBy(company, await runVexo(company, who, text)), `${who}: ${text}`).toEqual([skill])
})

test('a question is no answer to what the assistant wanted to know', async () => {
  // The question leaves open which filing is meant, so the conversation now waits for an answer.
  const { thread, reply } = await runVexo(company, 'ayesha', 'is everything filed for november')
  expect(reply.ask?.questions).toMatchObject([{ question: 'Which filing?' }])
  // Sent into the waiting conversation. Taken for the name of a filing, it would make filing_done
  // answer, which is what the next line rules out.
  const next = await runVexo(company, 'ayesha', { thread, text: 'how do i renew the moon' })
  expect(answeredBy(company, next)).not.toContain('filing_done')
})

test('a month’s result says so while it lacks the salaries', async () => {
  // A company of its own, as approving payrolls and letting time pass would change the answers in
  // the shared one.
  const paying = await openPayingCompany()
  await openBooks(paying)
  // Saving comes first, since it makes the run of that month that is then approved.
  const approve = async (month: string) => {
    await paying.save(month)
    await paying.approve(month)
  }
  // It takes the text alone. results.map(ask) below also hands over the place in the list, which a
  // second parameter would pick up by accident.
  const ask = async (text = 'did we make money last month') =>
    (await runVexo(paying, 'ayesha', text)).reply.text
  // Left without its ending, because what follows differs: the salaries may wait for approval or
  // not be approved at all.
  const isMissing = 'The salaries of November 2026 aren’t in the books yet'
  // With October approved, November is the month that is still open; “last month” means November
  // throughout this test.
  await approve('2026-10')
  expect(await ask()).toContain(isMissing)
  // Saved but not approved: from here on the run has an amount, and the reply can name it.
  await paying.save('2026-11')
  // The sum is taken from the run itself, so the test holds whatever the people of this company
  // earn.
  const { cash } = (await paying.load('2026-11')).run?.totals ?? {}
  expect(await ask('how much did we spend on salaries last month')).toContain(
    `${isMissing}: they wait for approval, with **${formatTaka(cash ?? 0)}** before tax`,
  )
  // they are for the whole month, so a few days never have them
  for (const [days, has] of [
    ['between 1 and 15 november', false],
    ['on 29 november', false],
    ['on 30 november', false],
    ['since 1 october', true],
    ['today', false],
  ] as const)
    expect([days, (await ask(`how much did we spend ${days}`)).includes('aren’t in the books yet')]).toEqual([
      days,
      has,
    ])
  // This range begins within November and reaches into the current month. The reply has to tell
  // the two apart: what is known from before December is still to come in, and December's own
  // salaries are left out of the sum.
  const sinceThen = await ask('how much did we spend since 2 november')
  expect(sinceThen).toContain('once the known salaries before December 2026 are in')
  expect(sinceThen).toContain('The salaries of December 2026 aren’t counted here')
  // Picks the first bold amount without its sign: “**৳1,250,000**” gives “1,250,000”. The words
  // around it change once the salaries are booked, so only the amounts can be compared.
  const amountIn = (text: string) => /\*\*৳([\d,]+)/.exec(text)?.[1]
  const results = ['did we make money last month', 'how much did we spend last month']
  // Kept from before the approval, to be held against the same two questions after it.
  const before = await Promise.all(results.map(ask))
  // The loss is told as “about”, because it already reckons with salaries that the books don't
  // have yet.
  expect(before[0]).toMatch(/^The company made a loss of about \*\*.*once the known salaries are in/)
  // else goods or the rent would pass for the biggest cost
  expect(before[1]).toMatch(/^The company spent about .*\n- Salaries that aren’t in the books yet: ৳/)
  await approve('2026-11')
  // The salaries are looked for in the books only after the clock has gone on by a minute since
  // the approval.
  await paying.pass({ minutes: 1 })
  expect(await ask()).not.toContain(isMissing)
  // what was told ahead is what the books say since
  expect((await Promise.all(results.map(ask))).map(amountIn)).toEqual(before.map(amountIn))
  // a month that has hardly begun isn't charged with all of them
  expect(await ask('did we make money this month')).toContain(
    'The salaries of December 2026 aren’t counted here',
  )
  // Closed by hand, as afterAll knows only the shared company.
  paying.close()
})

test('in January, last year’s result has neither month whose salaries wait', async () => {
  const paying = await openPayingCompany()
  await openBooks(paying)
  // Both months are saved and only October is approved below, while December never gets a run.
  // That leaves two months open, each for a different reason.
  for (const month of ['2026-10', '2026-11']) await paying.save(month)
  await paying.approve('2026-10')
  // The clock starts in December 2026, and 35 days carry it into the new year. “Last year” then
  // takes in both open months.
  await paying.pass({ days: 35 })
  const ask = async (text: string) => (await runVexo(paying, 'ayesha', text)).reply.text
  const year = await ask('what profit did we make last year')
  // November has a run that nobody has approved, so it waits for approval. December has none, and
  // the next line expects the plainer wording for it.
  expect(year).toContain('The salaries of November 2026 aren’t in the books yet: they wait for approval')
  expect(year).toContain('The salaries of December 2026 aren’t in the books yet: they aren’t approved')
  // A dot doesn't match a line break, so the two months have to stand on lines that follow each
  // other, the older one first.
  expect(await ask('how much do we owe?')).toMatch(/salaries of November 2026.*\n.*salaries of December 2026/)
  paying.close()
})
