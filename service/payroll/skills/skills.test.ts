/*
 * Checks what the payroll skills answer, each test on a paying company that it opens for itself
 * and closes at the end. trySkill calls one skill by name with ready values and may come back with
 * nothing, while runVexo sends a whole sentence, and handing its thread back continues the same
 * conversation. Months are saved, approved or voided and the clock is moved between the
 * expectations, so the order of steps within a test matters. Patterns that start with ^ also hold
 * what the answer says first.
 */
import { expect, test } from 'vitest'
import { fileDocument } from '../../documents'
import { Departments, People } from '../../people'
import { runVexo, trySkill } from '../../testing'
import { openPayingCompany } from '../testing'

// One month goes through its states in turn: not saved, saved, approved, voided and saved again.
// Each expectation rests on the step just before it, so none of them can be moved alone.
test('a month’s salaries stand where its sheet says, for those alone who see salaries', async () => {
  const company = await openPayingCompany()
  // A skill that gives nothing becomes empty text here, so the empty string expected for Rafi at
  // the end means no answer at all, not a refusal in words.
  const standing = async (month?: string, who = 'ayesha') =>
    (await trySkill(company, who, 'salary_month', { month }))?.text ?? ''
  expect(await standing('2026-11')).toContain('Nobody has saved the salaries of November 2026')
  await company.save('2026-11')
  // No month is given, and the answer is about November: the company's clock starts on 1 December
  // 2026, as the approval date further down shows.
  expect(await standing()).toContain('November 2026 aren’t approved yet')
  const { thread } = await runVexo(company, 'ayesha', 'december er total salary koto')
  // The second sentence names a month but not what is being totalled. Only the thread of the
  // question before tells that salaries are meant.
  const before = await runVexo(company, 'ayesha', { thread, text: 'november er ta koto chilo total' })
  expect(before.reply.text).toMatch(/^The salaries of November 2026 come to \*\*.*\nThey aren’t approved yet/)
  await company.approve('2026-11')
  expect(await standing('2026-11')).toMatch(/November 2026 are approved: Ayesha Rahman, 1 Dec 2026/)
  expect(await standing('2026-10')).toContain('Nobody has saved')
  // Asked in the past or the future tense, the answer is when the pay is due, since an approval
  // doesn't show that money went out.
  for (const text of [
    'november er beton kobe dewa hoise',
    'নভেম্বরের বেতন কবে দেওয়া হবে',
    'when were the november salaries paid',
  ])
    expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(
      /^The salary of November 2026 is to be paid/,
    )
  await company.as('ayesha').rpc('payroll.void', '2026-11', 'Wrong attendance')
  const voided =
    /^Ayesha Rahman approved the salaries of November 2026 on 1 Dec 2026, and Ayesha Rahman voided/
  expect(await standing('2026-11')).toMatch(voided)
  // Saving once more after the void starts a new round, yet the void and its reason must still be
  // told first, with the missing approval on the line after it.
  await company.save('2026-11')
  expect(await standing('2026-11')).toMatch(
    /^Ayesha Rahman voided .*“Wrong attendance”\.\n.* aren’t approved/,
  )
  // In a conversation Rafi is told why he gets no figure, whereas the skill called directly gives
  // him nothing.
  expect((await runVexo(company, 'rafi', 'How much were salaries in October?')).reply.text).toMatch(
    /^Only some people here can see/,
  )
  // not offered to those who may not read it
  expect(await standing('2026-11', 'rafi')).toBe('')
  company.close()
})

test('who earns more than an amount is told by the whole of it, however it is said', async () => {
  const company = await openPayingCompany()
  // Gives the question when the assistant asks back, and otherwise the first line with an amount
  // in it, so one table can hold both kinds of outcome.
  const said = async (asked: string) => {
    const { ask, text } = (await runVexo(company, 'ayesha', asked)).reply
    return ask?.questions[0]?.question ?? text.split('\n').find(line => line.includes('৳'))
  }
  // Everybody on the payroll gets ৳42,000, so the amounts lie close to it on both sides. “41 hajar
  // 900” is 41 × 1,000 + 900 = 41,900, which all 4 exceed, while 42,100 is exceeded by nobody. “At
  // least 42,000” includes the equal amount. “1 lakh 20” could be 1,00,020 or 1,20,000, so it has
  // to be asked back and not guessed.
  for (const [asked, answer] of [
    ['Who earns more than 41 hajar 900?', '**4 people earn** more than ৳41,900 a month'],
    ['Who earns more than 42 thousand 100?', 'Nobody earns more than ৳42,100 a month'],
    ['Who earns more than 1 lakh?', 'Nobody earns more than ৳1,00,000 a month'],
    ['৪১ হাজারের বেশি বেতন কে পায়?', '**4 people earn** more than ৳41,000 a month'],
    ['who earns between 40 and 50 thousand', '**4 people earn** between ৳40,000 and ৳50,000 a month'],
    ['who earns more than 1.2 lakh', 'Nobody earns more than ৳1,20,000 a month'],
    ['how many people earn at least 42,000', '**4 people earn** at least ৳42,000 a month'],
    ['who earns 42000', '**4 people earn** exactly ৳42,000 a month'],
    ['Who earns more than 1 lakh 20?', 'What do you mean by “1 lakh 20”?'],
  ] as const)
    expect(await said(asked), asked).toContain(answer)
  company.close()
})

test('of a month ahead, the tax is told only once the months before it are saved', async () => {
  const company = await openPayingCompany()
  // The higher pay from July on gives Rafi a salary with tax on it; without it the ৳3,350 expected
  // for December would have nothing to come from.
  await company.pay(company.ids.rafi, 96_000, '2026-07-01')
  // July to November are saved one after another, which leaves December as the first month that
  // isn't. That is why the open answer names December 2026 as the month from which saving is
  // needed.
  for (const month of ['2026-07', '2026-08', '2026-09', '2026-10', '2026-11']) await company.save(month)
  const said = async (asked: string) => (await runVexo(company, 'ayesha', asked)).reply.text
  const isOpen = /isn’t known before the months until then are saved, from December 2026 on/
  // Asked in December, “will” and “do we need” point to the June ahead, with the months from
  // December to May still unsaved before it.
  for (const asked of [
    "What will Rafi's salary be in June?",
    'How much money do we need for salaries in June?',
  ])
    expect(await said(asked), asked).toMatch(isOpen)
  // All the months before December are saved, so its tax can be told as an amount.
  expect(await said("What will Rafi's salary be in December?")).toMatch(/৳3,350\*\* of tax kept back/)
  expect(await said('রাফির গত মাসের বেতন থেকে কত কাটা হয়েছে আর কেন?')).toMatch(/kept back, .* to pay out/)
  // without a word of what is to come, it is the last one
  expect(await said('Salaries in June')).toMatch(/salaries of June 2026, so that nothing tells/)
  company.close()
})

test('an account is changed in People, where it counts', async () => {
  const company = await openPayingCompany()
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  // The name is matched inside square brackets because the answer writes it as a link to the
  // profile.
  const told = await trySkill(company, 'ayesha', 'salary_without_account', { who })
  expect(told?.text).toMatch(/You change that on the profile of \[Rafi Islam\]/)
  company.close()
})

test('once a pay day is past, the next one is told as well', async () => {
  const company = await openPayingCompany()
  const payday = async (month?: string, due?: string) =>
    (await trySkill(company, 'rafi', 'salary_slip', { about: 'payday', month, due }))?.text
  const next = /That of December 2026 is to be paid by/
  // On 1 December the pay day for November is still ahead, so the month after it isn't mentioned.
  expect(await payday()).not.toMatch(next)
  // early in a month, the last one's is still to come
  expect(await payday('2026-12', 'month’s')).toMatch(/^The salary of November 2026 is to be paid by/)
  // Here December itself was named, so its own pay day has to follow after that of November,
  // although no pay day has passed yet.
  expect(await payday('2026-12', 'month’s')).toMatch(next)
  // Twenty days on it is 21 December and November's pay day is over, so a question without a month
  // now hears of the next one too.
  await company.pass({ days: 20 })
  expect(await payday()).toMatch(next)
  // Whoever names November hears of November alone, even after its pay day.
  expect(await payday('2026-11')).not.toMatch(next)
  company.close()
})

test('what somebody earns and whose slip isn’t sent is told as it stands', async () => {
  const company = await openPayingCompany()
  const ask = async (name: string, values = {}) => (await trySkill(company, 'ayesha', name, values))?.text
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  expect(await ask('salary_person', { who })).toMatch(/^Rafi Islam earns \*\*৳42,000\*\*/)

  await company.save('2026-10')
  await company.approve('2026-10')
  // Approving a month doesn't send its slips: all 4 still count as unsent right after the
  // approval.
  expect(await ask('salary_slips_sent', { month: '2026-10' })).toMatch(
    /^4 of 4 pay slips .* weren’t sent yet/,
  )

  const { emps } = await company.load('2026-12')
  // Only Rafi's entry is sent back, changed to Left and otherwise as it was loaded. That leaves 3
  // × ৳42,000 = ৳1,26,000 for the sum below, and the average stays at ৳42,000.
  const left = emps.filter(({ person }) => person === who.id).map(one => ({ ...one, st: 'Left' as const }))
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', left)
  expect(await ask('salary_person', { who })).toMatch(/^Rafi Islam left the payroll/)
  expect(await ask('salary_all')).toMatch(
    /^3 people earn \*\*৳1,26,000\*\* in all .*\*\*৳42,000\*\* on average/,
  )
  // The start date is moved to December so that September lies before it. The answer should then
  // give the first month as the reason, and not just say that Lipi is missing from the sheet.
  company.inside(call => call.records(People).change(company.ids.lipi, { startDate: '2026-12-01' }))
  const lipi = { id: company.ids.lipi, name: 'Lipi Akter' }
  expect(await ask('salary_person', { who: lipi, month: '2026-09' })).toMatch(
    /^Lipi Akter isn’t on the sheet of September 2026: their first month is December 2026/,
  )
  company.close()
})

test('a past month’s pay stays with the departments that bore it, whoever moved since', async () => {
  const company = await openPayingCompany()
  // Adds a new department and puts everybody into it alone, as the list of departments is replaced
  // and not added to. Calling it a second time is therefore a move for the whole company.
  const everybodyIn = (name: string) =>
    company.inside(call => {
      const { id } = call.records(Departments).add({ name, headId: '' })
      for (const person of Object.values(company.ids))
        call.records(People).change(person, { departmentIds: [id] })
    })
  const costs = async (month?: string) =>
    (await trySkill(company, 'ayesha', 'salary_all', { month, by: 'department' }))?.text
  everybodyIn('Sales')
  // From 1 December, 33 days lead to 3 January 2027. December has then become a past month before
  // everybody moves to Stores.
  await company.pass({ days: 33 })
  everybodyIn('Stores')
  const month = '2026-12'
  // The sum is 4 × ৳42,000 = ৳1,68,000. Whoever has no pay set is named apart, so that they don't
  // pull the average down.
  const inSales = /:\n- Sales: ৳1,68,000, ৳42,000 on average\nNot counted, as no pay is set/
  // The same split is expected three times, before December is saved, once it is saved and once it
  // is approved, because the departments must not shift with the state of the sheet.
  expect(await costs(month)).toMatch(inSales)
  await company.save(month)
  expect(await costs(month)).toMatch(inSales)
  await company.approve(month)
  expect(await costs(month)).toMatch(inSales)
  // Without a month the present one counts, and there everybody is already in Stores.
  expect(await costs()).toMatch(/:\n- Stores: ৳1,68,000/)
  company.close()
})

// The only slip of September belongs to Lipi. Rafi asking for that month must come away with none,
// which shows that slips are looked up by their owner and not by month alone.
test('somebody finds their own pay slip of the month they ask for', async () => {
  const company = await openPayingCompany()
  for (const [name, month] of [
    ['rafi', 'Oct 2026'],
    ['rafi', 'Nov 2026'],
    ['lipi', 'Sep 2026'],
  ] as const)
    company.inside(call =>
      fileDocument(call, {
        ...{ module: 'payroll', type: 'payslip', access: 'owners' },
        ...{ personId: company.ids[name], title: `Pay slip - ${name} - ${month}` },
      }),
    )
  const slip = (month?: string) => trySkill(company, 'rafi', 'salary_slip', { month })
  expect(await slip('2026-10')).toMatchObject({ found: 'Pay slip - rafi - Oct 2026' })
  // With no month given, the latest of Rafi's own slips is opened: November before October.
  expect(await slip()).toMatchObject({ found: 'Pay slip - rafi - Nov 2026' })
  expect(await slip('2026-09')).not.toHaveProperty('found')
  const payday = await trySkill(company, 'rafi', 'salary_slip', { about: 'payday' })
  const attendance = await trySkill(company, 'rafi', 'salary_slip', { month: '2026-12', about: 'attendance' })
  expect(attendance?.text).toMatch(/^Whether you get an attendance bonus isn’t kept here/)
  // This answer was fetched while Rafi wasn't leaving yet, so it may still promise a whole month's
  // gross. The one for December below is asked after his leaving has started.
  expect(payday?.text).toMatch(/within seven working days after the month.*\*\*৳42,000\*\* gross a month/)
  // no whole month, where they leave within it
  await company.as('ayesha').rpc('people.offboard.start', company.ids.rafi, '2026-12-15', 'Resigned')
  expect((await slip('2026-12'))?.text).toMatch(
    /gross a month\. As you are leaving, you are paid until your last/,
  )
  company.close()
})

test('a pay slip is that of whoever is meant, also beside a namesake and under their earlier name', async () => {
  const company = await openPayingCompany()
  const { rafi, lipi } = company.ids
  // Both slips carry the same title, with a name that neither person goes by now. Only the
  // person's id on the document tells them apart.
  const slips = [rafi, lipi].map(personId =>
    company.inside(call => {
      const title = 'Pay slip - Md Karim Uddin - Nov 2026'
      return fileDocument(call, { module: 'payroll', type: 'payslip', access: 'owners', personId, title }).id
    }),
  )
  const opened = async (id: string) => {
    const values = { who: { id, name: 'Md Karim' }, month: '2026-11' }
    const found = await trySkill(company, 'ayesha', 'salary_slips_sent', values)
    // Collects the ids of the documents that the answer links to; a link without an id adds
    // nothing to the list.
    return Object.values(found?.links ?? {}).flatMap(({ params }) => params.id ?? [])
  }
  // The two lists joined have to equal the slips in the order they were filed, so a missing link,
  // an extra one or a swap would show.
  expect([...(await opened(rafi)), ...(await opened(lipi))]).toEqual(slips)
  company.close()
})

test('whoever asks whether they are paid hears of the month that is owed before an earlier one', async () => {
  const company = await openPayingCompany()
  // Files a slip for Rafi without saving or approving any month. The documents alone decide what
  // he hears in this test.
  const paid = (month: string) =>
    company.inside(call =>
      fileDocument(call, {
        ...{ module: 'payroll', type: 'payslip', access: 'owners' },
        ...{ personId: company.ids.rafi, title: `Pay slip - rafi - ${month}` },
      }),
    )
  paid('Oct 2026')
  // Short questions in English, in Bangla written with Latin letters and in Bangla script all have
  // to lead to the same answer. November is owed and comes first, and the October slip is only
  // mentioned after it.
  for (const said of [
    ...['am i paid yet', 'was i paid?', 'salary came?', 'got salary?', 'has my salary been paid?'],
    ...['betan hoise?', 'beton paisi?', 'বেতন হইছে?', 'বেতন দিছে?'],
  ])
    expect((await runVexo(company, 'rafi', said)).reply.text, said).toMatch(
      /^Not for November 2026 yet.* is to be paid by \*\*Mon 7 Dec 2026\*\*.*Pay slip - rafi - Oct 2026/,
    )
  // Once the November slip is filed, the answer turns from “not yet” to “approved”. It still has
  // to say that nobody can see here whether the money was sent, as a slip is no proof of payment.
  paid('Nov 2026')
  const { reply } = await runVexo(company, 'rafi', 'am i paid yet')
  expect(reply.text).toMatch(
    /^Your pay of November 2026 is approved\. What you get .*Pay slip - rafi - Nov 2026.* Whether the money is sent, I can’t see/,
  )
  company.close()
})

test('a month is approved by whoever may, and a year is the sum of what was approved', async () => {
  const company = await openPayingCompany()
  await company.save('2026-10')
  const ask = (who: string, name: string, values = {}) => trySkill(company, who, name, values)
  // whoever prepared it hears who approves it
  const prepared = await ask('farhana', 'salary_approve', { month: '2026-10' })
  // Farhana gets the state of the month in words but no action to confirm, so the approval isn't
  // offered to her.
  expect(prepared).not.toHaveProperty('acts')
  expect(prepared?.text).toContain('aren’t approved yet')
  const approval = await ask('ayesha', 'salary_approve', { month: '2026-10' })
  expect(approval?.acts?.[0]).toMatchObject({ title: 'Approve the salaries of October 2026' })
  // Confirming the offered action is what approves October. The sums for the year further down
  // count on it, since nothing else in this test approves that month.
  await approval?.yes()
  expect((await ask('ayesha', 'salary_month', { month: '2026-10' }))?.text).toContain('are approved')

  // November is saved but deliberately left unapproved. The year then comes to October's ৳1,68,000
  // alone, and November has to be named as not yet in it, for the whole company, for one person
  // and for what is kept back.
  await company.save('2026-11')
  const when = { from: '2026-01-01', to: '2026-12-31', label: 'this year' }
  expect((await ask('ayesha', 'salary_month', { when }))?.text).toMatch(
    /come to \*\*৳1,68,000\*\*.*\n- October 2026: ৳1,68,000 for 4 people\nThe salaries of November 2026 aren’t in it yet/,
  )
  const rafi = { id: company.ids.rafi, name: 'Rafi Islam' }
  expect((await ask('ayesha', 'salary_person', { who: rafi, when }))?.text).toMatch(
    /^Rafi Islam: \*\*৳42,000\*\* before tax.* this year:\n- .*October 2026.*৳42,000.*\nThe salaries of November 2026 aren’t/,
  )
  expect((await ask('ayesha', 'salary_kept_back', { when }))?.text).toMatch(
    /- .*October 2026.*\nThe salaries of November 2026 aren’t/,
  )
  await company.approve('2026-11')
  // A year with nothing saved and a year with a month waiting for approval get different endings.
  // The first expectation has to come before October 2025 is saved.
  const before = { from: '2025-01-01', to: '2025-12-31', label: 'in 2025' }
  expect((await ask('ayesha', 'salary_person', { who: rafi, when: before }))?.text).toMatch(
    /^No salaries in 2025/,
  )
  await company.save('2025-10')
  expect((await ask('ayesha', 'salary_month', { when: before }))?.text).toMatch(
    /^No salaries in 2025 are approved yet. Those of October 2025 wait/,
  )
  // Now three months are approved, October 2025 and October and November 2026: 3 × ৳1,68,000 =
  // ৳5,04,000 over the two years.
  await company.approve('2025-10')
  const longer = { from: '2025-01-01', to: '2026-12-31', label: 'in two years' }
  expect((await ask('ayesha', 'salary_month', { when: longer }))?.text).toMatch(
    /come to \*\*৳5,04,000\*\*.*\n- October 2025/,
  )
  company.close()
})

/**
 * Rafi's pay is the same in both months, so a question that takes it for less is answered with “as
 * much” instead of with a reason for a drop.
 */
const AS_IN_SEPTEMBER = /^Rafi Islam gets as much in October 2026 as in September 2026, ৳42,000/
// Each row has a first question, the one that follows it and what the second answer must look
// like. The follow-up takes over what it leaves out, the person or the month, and replaces what it
// names. “The month before” counts from the month talked about, so after October it is September,
// while “last month” counts from today and gives November against October. Later months roll into
// 2027, but November after January goes back to November 2026. After a question about headcount
// there is no salary to compare, and that is said.
test.each([
  [
    'Rafi er october er beton koto?',
    'tax koto kata hoyeche?',
    /^Rafi Islam: \*\*nothing is cut\*\* \(no tax,.* of October/,
  ],
  ['Rafi er october er beton koto?', 'who pays tax?', /from the pay of anybody with the salaries of October/],
  ['Rafi er october er beton koto?', 'how much was deducted?', /^Rafi Islam: .* kept back, .*of October/],
  ['Rafi er october er beton koto?', 'koto taka katse?', /^Rafi Islam: .* kept back, .*of October/],
  ['Rafi er october er beton koto?', 'কত টাকা কাটছে কেন কাটছে', /^Rafi Islam: .* kept back, .*of October/],
  // whoever does the salaries learns that November's aren't saved
  ['what is my salary', 'koto taka katse, keno?', /^Farhana Akter: .*Nobody saved the .*November/],
  ['what is my salary', 'আমার বেতন এত কম আসছে কেন', /^Farhana Akter: .*Nobody saved the .*November/],
  ['Rafi er october er beton koto?', 'why less than September?', AS_IN_SEPTEMBER],
  ['Rafi er october er beton koto?', 'keno september er cheye kom', AS_IN_SEPTEMBER],
  ['Rafi er october er beton koto?', 'সেপ্টেম্বরের চেয়ে কম কেন', AS_IN_SEPTEMBER],
  ['salaries in october', 'why less than September?', /of October 2026 come to .* in September/],
  ['salaries in october', 'and Rafi?', /^Rafi Islam: \*\*৳42,000.*Salary of October/],
  ['salaries in october', 'আর গত মাসের থেকে কত বেশি?', /of November 2026 come to .* in October 2026/],
  ['salaries in october', 'tar ager masher cheye beshi na kom?', /of October 2026 come to .* in September/],
  ['salaries in october', 'is it more than the month before?', /of October 2026 come to .* in September/],
  ['salaries in october', 'and last year?', /^No salaries last year are saved/],
  ['How many people work here?', 'is it more than last month?', /^I can't compare that with “last month”/],
  ['What does Rafi earn?', 'and in January?', /Salary of January 2027.*Nobody has saved it yet/],
  ['How much will Rafi earn in January?', 'and in February?', /Salary of February 2027/],
  ['How much will we pay in salaries in January?', 'ar March e?', /salaries of March 2027/],
  ['How much will Rafi earn in January?', 'and in November?', /Salary of November 2026/],
  [
    'What does Rafi earn?',
    '২০২৫ সালের ডিসেম্বরে রাফির বেতন কত ছিল?',
    /৳42,000.* in December 2025, by the pay that/,
  ],
])('after “%s”, “%s” is about whom and when it was', async (text, next, told) => {
  const company = await openPayingCompany()
  // Only October is saved, in a new company for every row. Questions that land on November
  // therefore hear that nobody saved it.
  await company.save('2026-10')
  // Farhana asks in all the rows, so “my” means her own pay, while she can also ask about Rafi and
  // about the whole company.
  const { thread } = await runVexo(company, 'farhana', text)
  expect((await runVexo(company, 'farhana', { thread, text: next })).reply.text).toMatch(told)
  company.close()
})

test('who lacks something that a salary needs is told, of one person as well', async () => {
  const company = await openPayingCompany()
  // Without a word on what is lacking, the skill looks at the account to pay into; a TIN or the
  // pay itself has to be asked for.
  const lacks = async (values = {}) =>
    (await trySkill(company, 'ayesha', 'salary_without_account', values))?.text
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  expect(await lacks({ what: 'tin' })).toMatch(/no TIN on file:(.|\n)*- Rafi Islam/)
  expect(await lacks({ who, what: 'tin' })).toMatch(/^Rafi Islam has \*\*no TIN\*\* on file/)
  // Rafi does have a pay on file, so the answer gives the amount and doesn't report a gap.
  expect(await lacks({ who, what: 'pay' })).toMatch(/^Rafi Islam has \*\*৳42,000\*\* a month on file/)
  for (const text of ['whose salary is missing', 'whose salary is not set', 'কার বেতন বসানো হয়নি?'])
    expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(/ pay on file/)
  await company.as('rafi').rpc('people.payout.request', '', {
    ...{ method: 'mfs', mfsProvider: 'bKash', mfsNumber: '01712-345678', accountName: 'Rafi Islam' },
    ...{ bank: '', branch: '', routing: '', accountNumber: '' },
  })
  // Rafi handed in a mobile account himself just above. Until somebody checks it, that has to be
  // told first, and not as if there were no account or a settled one.
  expect(await lacks({ who })).toMatch(/^\*\*Their new account isn’t checked yet\*\*/)
  expect((await trySkill(company, 'rafi', 'salary_tax_rules'))?.text).toMatch(
    /^In the income year 2026-27, \*\*৳4,00,000\*\* a year is free of tax/,
  )
  company.close()
})

test('an advance is entered by whoever does the salaries, and what is kept back shows from whom', async () => {
  const company = await openPayingCompany()
  await company.save('2026-11')
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const told = async (by: string, name: string, values = {}) =>
    (await trySkill(company, by, name, values))?.text
  // The kind is given along with the amount. The next call but one leaves it out, and then the
  // same ৳5,000 must not be taken for an advance.
  const advance = { who, amount: 5000, what: 'advance' }
  expect(await told('ayesha', 'salary_advance', advance)).toMatch(/^You enter ৳5,000 yourself/)
  // a fine is no loan that they pay back
  expect(await told('ayesha', 'salary_advance', { who, amount: 5000 })).toMatch(/^I changed nothing.*a fine/)
  // Lipi doesn't do the salaries and is sent to somebody who does, without any step to take in the
  // sheet.
  expect(await told('lipi', 'salary_advance', { who })).toMatch(/^Tell /)
  expect(await told('ayesha', 'salary_kept_back', { month: '2026-11', what: 'loan' })).toMatch(
    /^Nothing is kept back for a loan/,
  )
  // For one person the answer also has to say that the salaries don't hold what is still owed.
  // “Nothing kept back” could otherwise be read as “nothing left to pay”.
  expect(await told('ayesha', 'salary_kept_back', { who, month: '2026-11' })).toMatch(
    /^Nothing is kept back for a loan or an advance from the pay of Rafi Islam .* What is still to be paid back isn’t in the salaries/,
  )
  // Asked by Lipi without a person or a month, the skill gives nothing at all.
  expect(await told('lipi', 'salary_kept_back')).toBeUndefined()
  for (const asked of ['Who pays no salary tax in November?', 'november e kar kar tax kate na'])
    expect((await runVexo(company, 'ayesha', asked)).reply.text, asked).toMatch(
      /^Nothing is kept back for tax from the pay of \*\*4 people\*\*(.|\n)*- Rafi Islam/,
    )
  company.close()
})

test('“my” is one’s own, and without it whoever does the salaries asks about all of them', async () => {
  const company = await openPayingCompany()
  await company.save('2026-11')
  // The look-ahead after the first words, with the s flag to reach across lines, makes sure that
  // no count of people follows anywhere in an answer about one's own pay. Farhana's questions
  // without “my” are about everybody, and with “my” or “mine” about her. Rafi needs no such word,
  // as he hears only of his own pay.
  for (const [who, text, answer] of [
    ['farhana', 'What is my salary?', /^Your pay is \*\*৳42,000\*\*(?!.*people)/s],
    ['ayesha', 'amar beton koto', /^No pay of yours is recorded(?!.*people)/s],
    ['farhana', 'How much tax was deducted in November?', /tax from the pay of/],
    ['farhana', 'How much do we pay for provident fund?', /provident fund from the pay of/],
    ['farhana', 'How much of my tax was deducted in November?', /^Farhana Akter: \*\*nothing is cut/],
    ['farhana', 'How much tax of mine was cut in November?', /^Farhana Akter: \*\*nothing is cut/],
    ['rafi', 'How much tax was deducted in November?', /kept back from your pay/],
  ] as const)
    expect((await runVexo(company, who, text)).reply.text, `${who}: ${text}`).toMatch(answer)
  company.close()
})

test('bonuses, overtime and advances are told apart, as the sheets hold them', async () => {
  const company = await openPayingCompany()
  // Rafi's bonus column holds 9,000, split into 3,000 for the festival, 2,000 as an advance and
  // 4,000 for other things. Lipi pays back 700 of a loan. The answers below have to keep these
  // apart, although the first three share one column.
  await company.save('2026-11', lines =>
    lines.map(line =>
      line.name.startsWith('Rafi')
        ? { ...line, a: { ...line.a, bonus: 9000 }, bs: { fest: 3000, adv: 2000, other: 4000 } }
        : line.name.startsWith('Lipi')
          ? { ...line, loan: 700 }
          : line,
    ),
  )
  const ask = async (name: string, values = {}) => (await trySkill(company, 'ayesha', name, values))?.text
  // Only the festival part counts as a bonus, so ৳3,000 is expected and not the ৳9,000 of the
  // column.
  const bonus = /^\*\*৳3,000\*\* of bonus .*\n- Rafi Islam: ৳3,000.*, not approved yet$/
  expect(await ask('salary_bonus', { month: '2026-11' })).toMatch(bonus)
  expect(await ask('salary_bonus', { got: 'got' })).toMatch(bonus)
  // what one would cost now is nothing that they got
  const when = { from: '2026-11-01', to: '2026-11-30', label: 'last month' }
  expect(await ask('salary_bonus', { when })).toMatch(bonus)
  const wanted = 'add 2000 taka bonus for rafi in november salary'
  // Asking for a bonus in a sentence must not change the sheet. The answer says so and names the
  // column and the month where the amount is to be entered.
  expect((await runVexo(company, 'ayesha', wanted)).reply.text).toMatch(
    /nothing was added. Enter the ৳2,000 for Rafi Islam in the Bonus column of November 2026/,
  )
  // The advance is read from the split of the bonus column. Lipi's ৳700 goes the other way and has
  // no place in what was given.
  expect(await ask('salary_kept_back', { month: '2026-11', what: 'loan', given: 'given' })).toMatch(
    /^\*\*৳2,000\*\* is given as an advance to 1 person/,
  )
  // whoever takes one comes before whoever pays one back
  for (const asked of ['november e koyjon advance niyeche?', 'Who took an advance in November?'])
    expect((await runVexo(company, 'ayesha', asked)).reply.text).toMatch(
      /\*\*৳2,000\*\* is given as .*\n- Rafi Islam: ৳2,000\n\*\*৳700\*\* is kept back .*\n- Lipi Akter: ৳700\n/,
    )
  // The total is 4 × ৳42,000 + ৳9,000 = ৳1,77,000. Lipi's repayment isn't taken off, as this is
  // what people earn and not what is paid out.
  expect(await ask('salary_all', { month: '2026-11' })).toMatch(
    /^4 people earn \*\*৳1,77,000\*\* in all in November 2026/,
  )
  company.close()
})

test('a festival bonus is counted for whoever has been here for a year, and a month is compared with another', async () => {
  const company = await openPayingCompany()
  const ask = async (name: string, values = {}) => (await trySkill(company, 'ayesha', name, values))?.text
  expect(await ask('salary_bonus')).toMatch(
    /^A festival bonus is usually a month’s basic.*\*\*৳.* who will have been here for a year/,
  )
  expect(await trySkill(company, 'rafi', 'salary_bonus')).toBeUndefined()
  // The group holds Rafi alone. The pattern accepts none or one, so it checks that the count is
  // narrowed to the group and leaves open whether he has been here for a year.
  const group = { has: (id: string) => id === company.ids.rafi, people: () => [], label: 'in Sales' }
  expect(await ask('salary_bonus', { group })).toMatch(/ for the (?:0 people|1 person) in Sales who /)

  const { emps } = await company.load('2026-12')
  const left = emps
    .filter(({ person }) => person === company.ids.rafi)
    .map(one => ({ ...one, st: 'Left' as const }))
  // November has to be saved before Rafi is marked as Left, so that it keeps all 4 people.
  // December then has 3, and ৳1,68,000 − ৳1,26,000 gives the ৳42,000 less that the answer puts
  // down to him. The order in which the months are passed must not turn that around.
  await company.save('2026-11')
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', left)
  // whichever is named first, and never a month with itself
  for (const months of [
    { month: '2026-12' },
    { month: '2026-11', other: '2026-12' },
    { month: '2026-12', other: '2026-12' },
  ])
    expect(await ask('salary_difference', months)).toMatch(
      /December 2026 come to \*\*৳1,26,000\*\* before tax, ৳42,000 less than in November 2026\.\nLess than in November 2026, 1 person:\n- Rafi Islam: no longer on the sheet, ৳42,000 before/,
    )
  company.close()
})

test('what a colleague earns isn’t told by a name that only sounds like theirs', async () => {
  const company = await openPayingCompany()
  const { rafi, lipi } = company.ids
  company.inside(call => {
    call.records(People).change(rafi, { name: 'Imran Khan' })
    call.records(People).change(lipi, { name: 'Salma Akter' })
  })
  // A doubled letter, as in “Imrann”, or a case ending in Bangla still counts as the name itself.
  // “Imrana” and “Salim” are names of their own that merely sound close, so the pay is held back
  // until the asker says who is meant.
  for (const [asked, whose] of [
    ["Imran's salary", 'Imran Khan'],
    ["Imrann's salary", 'Imran Khan'],
    ['ইমরানের বেতন কত?', 'Imran Khan'],
    ['সালমা আক্তারের বেতন কত?', 'Salma Akter'],
    ['Imrana er beton koto', 'Do you mean Imran Khan?'],
    ["Salim's salary", 'Do you mean Salma Akter?'],
    ['সেলিমের বেতন কত?', 'Do you mean Salma Akter?'],
  ] as const) {
    const { ask, text } = (await runVexo(company, 'farhana', asked)).reply
    // Either the question asked back is compared, or the answer cut off from “ earns ” on, which
    // leaves just the name. The s flag makes the cut take the following lines along.
    expect(ask?.questions[0]?.question ?? text.replace(/ earns .*/s, ''), asked).toBe(whose)
  }
  company.close()
})

test('what is due in a month is the pay of the one before', async () => {
  const company = await openPayingCompany()
  // “Pay salaries in January” is about when money is due, and that is the pay of December. “The
  // salary of January” names the month worked, so it stays January 2027. The last row stops after
  // “June 20”, so it holds the month and leaves the year open.
  for (const [text, month] of [
    ['when do we have to pay salaries in january', 'December 2026'],
    ['january te beton kobe dite hobe', 'December 2026'],
    ['জানুয়ারিতে বেতন কবে দিতে হবে', 'December 2026'],
    ['ডিসেম্বরের বেতন কবের মধ্যে দিতে হবে', 'December 2026'],
    ['when is the salary of january paid', 'January 2027'],
    ['january masher beton kobe pabo', 'January 2027'],
    ['when is the june salary paid', 'June 20'],
  ] as const)
    expect((await runVexo(company, 'farhana', text)).reply.text, text).toContain(`The salary of ${month}`)
  company.close()
})
