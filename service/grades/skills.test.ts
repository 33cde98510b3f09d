/*
 * Checks what the assistant says about grades and pay, and to whom. Each test opens a company of
 * its own, changes its data where needed, asks through trySkill with ready values or through
 * runVexo with plain text, and matches the words of the answer. Most of them build on Rafi, who is
 * on S2 with 42,000 gross since 1 January 2024. Within a test the steps depend on each other, as
 * later answers rest on what was recorded before. The company is closed at the end.
 */
import { expect, test } from 'vitest'
import { People } from '../people'
import { runVexo, trySkill } from '../testing'
import { openGradedCompany } from './testing'

test("a grade is told to its person and their manager, without what they earn, and a colleague's isn't", async () => {
  const company = await openGradedCompany()
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  expect((await trySkill(company, 'rafi', 'person_grade'))?.text).toMatch(
    /^You are on \*\*S2\*\*.*since 1 Jan 2024\.$/,
  )
  // The time ends before Rafi's first entry of January 2024, so the skill looks into his history
  // and finds nothing that counted by then.
  const when = { from: '2023-01-01', to: '2023-12-31', label: 'in 2023' }
  expect((await trySkill(company, 'rafi', 'person_grade', { when }))?.text).toContain('No grade of yours')
  const told = (await trySkill(company, 'tanvir', 'person_grade', { who }))?.text
  expect(told).toContain('is on **S2**')
  // Two digits are enough to catch 42,000 however it is written.
  expect(told).not.toContain('42')
  expect((await trySkill(company, 'lipi', 'person_grade', { who }))?.text).toMatch(
    /^Rafi Islam's grade is for/,
  )
  expect((await trySkill(company, 'nila', 'person_grade'))?.text).toContain('have no grade yet')
  // whoever records grades isn't sent to others for pay that only waits for one
  const nila = { who: { id: company.ids.nila, name: 'Nila' }, pay: 'earn' }
  expect((await trySkill(company, 'ayesha', 'person_grade', nila))?.text).toContain('once their grade')

  // The code is typed in small letters and still finds S2, as the skill compares both sides
  // through normText.
  const level = async (viewer: string) =>
    (await trySkill(company, viewer, 'grade_level', { level: 's2' }))?.text
  expect(await level('ayesha')).toMatch(/^\*\*S2\*\*.* gross a month\.\n(.*\n)*.*Rafi Islam/)
  // Without amounts in the framework payText adds nothing, so no taka sign may turn up for a
  // manager.
  expect(await level('tanvir')).not.toContain('৳')
  company.close()
})

// Three viewers get three answers to one question: the amount, a grade whose pay isn't open, and a
// refusal that also says who sees pay. The last comes from the branch for a grade that can't be
// looked up, which adds its second sentence only when pay was asked for.
test('what somebody earns is told by their grade to whoever may see it there, and no own pay in its place', async () => {
  const company = await openGradedCompany()
  const answer = async (who: string, text: string) => (await runVexo(company, who, { text })).reply.text
  for (const text of ['What does Rafi earn?', 'rafi er beton koto']) {
    expect(await answer('farhana', text)).toMatch(/Rafi Islam.* earns \*\*৳[\d,]+\*\* gross a month/)
    expect(await answer('tanvir', text)).toMatch(/earns isn't open to you/)
    expect(await answer('lipi', text)).toMatch(
      /^Rafi Islam's grade is for .* What they earn is seen by those who do/,
    )
  }
  // Asking for both must stay with Rafi: the manager gets the grade, and not their own pay in
  // place of the one that is closed.
  const both = await answer('tanvir', "Rafi's grade and salary")
  expect(both).toMatch(/Rafi Islam.* is on \*\*S2/)
  expect(both).not.toMatch(/your pay/i)
  company.close()
})

test('what somebody earned last year isn’t what they earn now', async () => {
  const company = await openGradedCompany()
  // With this raise the pay of 2025 and of 2026 differ, so an answer that takes today's pay for
  // last year's shows up as 46,000.
  await company.record(company.ids.rafi, { reason: 'increment', effective: '2026-01-01', gross: 46_000 })
  for (const [who, text] of [
    ['rafi', 'what was my salary last year'],
    ['rafi', 'amar 2025 er betan koto chilo'],
    ['rafi', 'গত বছর আমার বেতন কত ছিল?'],
    ['farhana', "what was rafi's salary last year"],
    ['ayesha', 'rafi er beton goto bochor koto chilo'],
  ] as const) {
    const { reply } = await runVexo(company, who, text)
    // The second argument of expect is shown on failure, and tells which of the phrases went
    // wrong.
    expect(reply.text, text).toContain('**৳42,000**')
    expect(reply.text, text).not.toContain('46,000')
  }
  // A second raise makes first, previous and present pay three different amounts: 42,000, 46,000
  // and 50,000. Each question below can then be right in one way only.
  await company.record(company.ids.rafi, { reason: 'increment', effective: '2026-06-01', gross: 50_000 })
  const told = async (text: string) => (await runVexo(company, 'rafi', text)).reply.text
  for (const text of ['What was my previous salary?', 'amar ager beton koto chilo', 'আমার বেতন আগে কত ছিল?'])
    expect(await told(text), text).toMatch(/from ৳46,000 to \*\*৳50,000/)
  for (const text of ['What was my salary when I joined?', 'amar prothom beton koto chilo'])
    expect(await told(text), text).toMatch(/^The first pay .* is \*\*৳42,000\*\*/)
  company.close()
})

test('raises of several people are looked at one by one before anybody approves them', async () => {
  const company = await openGradedCompany()
  const { rafi, lipi, nila } = company.ids
  // Nila becomes Lipi's manager before she hands in the raises, as managing somebody is one of the
  // two ways to the promote right in gradeRightsOver.
  company.inside(call => call.records(People).change(lipi, { managerId: nila }))
  const year = { effective: '2027-01-01', pct: 10 }
  const rows = [{ personId: rafi }, { personId: lipi }]
  expect(await company.as('nila').rpc('grades.increments.submit', { ...year, rows })).toMatchObject({
    pending: 2,
  })
  // The time is matched with the day from which a raise counts. Both count from 1 January 2027, so
  // October finds none and January finds two.
  const of = (from: string, to: string) => ({ when: { from, to, label: 'then' } })
  const october = await trySkill(company, 'ayesha', 'approvals_approve', of('2026-10-01', '2026-10-31'))
  expect(october?.text).toMatch(/^Nothing then waits/)
  const approval = await trySkill(company, 'ayesha', 'approvals_approve', of('2027-01-01', '2027-01-31'))
  // The empty acts are the point here: for several raises the skill offers nothing to confirm, and
  // sends the reader to look into them first.
  expect(approval).toMatchObject({
    acts: [],
    text: expect.stringMatching(/^Look into these.*\n.*2 yearly increments/),
  })
  company.close()
})

test('how much somebody’s pay goes up is told by the raise that waits, and not by what they earn', async () => {
  const company = await openGradedCompany()
  const { rafi, lipi } = company.ids
  company.inside(call => call.records(People).change(lipi, { managerId: company.ids.nila }))
  const rows = [{ personId: rafi }, { personId: lipi }]
  // Ten percent on 42,000 makes the 46,200 that the answers below must name, while Rafi still
  // earns the old amount.
  await company.as('nila').rpc('grades.increments.submit', { effective: '2027-01-01', pct: 10, rows })
  for (const text of [
    "how much is rafi's salary going up?",
    'rafi er beton koto barbe?',
    'রাফির বেতন কত বাড়ছে?',
  ])
    expect((await runVexo(company, 'ayesha', { text })).reply.text, text).toMatch(
      /Increment to S2 from 1 Jan 2027 waits for approval: from ৳42,000 to \*\*৳46,200\*\* gross/,
    )
  company.close()
})

test('the last raise is none that took pay back, and one that is decided shows before it counts', async () => {
  const company = await openGradedCompany()
  const told = async () => (await trySkill(company, 'rafi', 'own_raise'))?.text
  const set = (reason: 'demotion' | 'increment', effective: string, gross: number) =>
    company
      .as('ayesha')
      .rpc('grades.person.set', company.ids.rafi, { level: 'S2', reason, effective, gross, note: '' })
  // The level stays S2 and the pay falls to 40,000. The entry is the newest in his history, yet it
  // mustn't be told as his last raise.
  await set('demotion', '2026-11-01', 40_000)
  expect(await told()).toMatch(/^No raise or promotion/)
  // Recorded straight away and not proposed, so it is decided, but its day is still to come.
  await set('increment', '2027-01-01', 46_000)
  expect(await told()).toMatch(/^The next is decided, and counts from 1 Jan 2027: increment.*46,000/)
  company.close()
})

test('what goes by somebody’s basic is told as an amount of theirs', async () => {
  const company = await openGradedCompany()
  const told = async (part?: string) => (await trySkill(company, 'rafi', 'own_pay_parts', { part }))?.text
  // 25,200 is 60 percent of 42,000, the share of basic in standardSplit. The amounts further down
  // are worked out from this basic and not from gross.
  expect(await told()).toMatch(/^Your pay is \*\*৳42,000\*\* gross a month:\n- Basic: ৳25,200/)
  expect(await told('overtime')).toMatch(/^Overtime isn’t counted here/)
  // The same question about overtime gets an amount only after this setting is on. 25,200 / 208 ×
  // 2 is 242.3, told as 242.
  await company.as('ayesha').rpc('time.settings.save', { overtimeOn: true })
  // 25,200 for 208 hours, twice
  expect(await told('overtime')).toContain('**৳242**')
  // 6 × 25,200 is 151,200, written with the digits grouped in lakhs.
  expect(await told('gratuity')).toContain('**৳1,51,200**: ৳25,200 for each of 6 full years')
  expect(await told('fund')).toMatch(/provident fund/)
  company.close()
})

test('people are told of what their sheets and their grade really give them', async () => {
  const company = await openGradedCompany()
  const { rafi } = company.ids
  const told = async (part: string) => (await trySkill(company, 'rafi', 'own_pay_parts', { part }))?.text
  // Writes the change into the benefits of every level on every track, so it reaches Rafi
  // whichever level he is on. Benefits that aren't named in the change stay as they are.
  const benefits = (change: object) =>
    company.save(({ data }) => {
      for (const { levels } of data.tracks) for (const level of levels) Object.assign(level.benefits, change)
    })
  // The grade now promises a fund, while his pay profile keeps nothing back. The answer must go by
  // the profile and just mention the grade. The check on his grade names what 8 percent would be:
  // 2,016 of 25,200.
  await benefits({ pf: true, pfPct: 8 })
  expect(await told('fund')).toMatch(/^Nothing is kept back .* though one goes with your grade/)
  const { checks } = await company.as('ayesha').rpc('grades.person.get', rafi)
  expect(checks.map(({ text }) => text).join()).toContain('৳2,016 a month goes into their provident fund')

  const { rpc } = company.as('ayesha')
  const profile = (await rpc('payroll.profiles', '')).emps.find(({ person }) => person === rafi)
  if (!profile) throw new Error('Rafi has no pay profile')
  // The profile is sent back whole with two amounts changed, and the inner spread keeps its other
  // allowances. 1,500 and 1,000 differ from each other and from 2,016, so the answer shows where
  // each figure was taken from.
  await rpc('legacy:apiPayEmpSave', [{ ...profile, pfe: 1500, a: { ...profile.a, pf: 1000 } }])
  expect(await told('fund')).toMatch(/^\*\*৳1,500\*\* a month .* the company adds ৳1,000\./)

  await benefits({ gratuity: false, festival: false })
  expect(await told('gratuity')).toMatch(/^No gratuity goes with your grade/)
  const bonus = await trySkill(company, 'rafi', 'salary_slip', { about: 'bonus' })
  expect(bonus?.text).toContain('No festival bonus goes with your grade')
  // Besides the text for Rafi, the profile itself has to give his grade as the reason for no
  // bonus.
  const { noBonus } = await rpc('payroll.profiles.get', profile.id)
  expect(noBonus).toBe('grade')
  company.close()
})

/** On paper: here since 20 February 2017 with 25,200 basic, 9 years are full on 4 February 2027, and the tenth on the 20th. */
test('everybody who may know hears of the same gratuity, and the leaving checklist names it', async () => {
  const company = await openGradedCompany()
  // Ten in the morning in Dhaka on 4 February 2027, sixteen days before the tenth year would be
  // full.
  company.clock.now = new Date('2027-02-04T04:00:00Z')
  const { rafi, farhana } = company.ids
  company.inside(call => {
    call.records(People).change(rafi, { startDate: '2017-02-20' })
    call.records(People).change(farhana, { compliance: ['payroll'] })
  })
  const told = async (who: string) =>
    (await trySkill(company, who, 'final_settlement', { who: { id: rafi, name: 'Rafi Islam' } }))?.text
  // 9 × 25,200 is 226,800. Admin, payroll and Rafi himself must read the same sum.
  for (const who of ['ayesha', 'farhana', 'rafi'])
    expect(await told(who), who).toContain('**৳2,26,800**: ৳25,200 for each of 9 full years')
  const { rpc } = company.as('ayesha')
  // Starts the leaving with that last day and then reads the checklist, so it changes the company
  // as well as asking it. With ten years the sum is 378,000, which is 10 × 25,200 × 1.5, where
  // nine years gave one basic for each.
  const dues = async (lastDay: string) => {
    await rpc('people.offboard.start', rafi, lastDay, 'Resigned')
    return (await rpc('people.offboard', rafi)).items.flatMap(item => item.dues ?? [])
  }
  // the last day is worked, and fills the tenth year
  expect(await dues('2027-02-19')).toContain('৳3,78,000 of gratuity for 10 full years')
  // The leaving has begun by now, so the years are counted to the last day and no longer to the
  // clock's today.
  expect(await told('farhana')).toMatch(/^With Rafi Islam’s last day, 19 Feb 2027, gratuity is \*\*৳3,78,000/)
  company.close()
})

test('raises are listed however they were recorded, and so is who got none', async () => {
  const company = await openGradedCompany()
  const { rafi, lipi } = company.ids
  await company.record(rafi, { reason: 'increment', effective: '2026-01-01', gross: 46_000 })
  // Lipi has an entry this year too, but one that lowers her pay, so she belongs with those who
  // got no raise.
  await company.record(lipi, { reason: 'demotion', effective: '2026-03-01', gross: 40_000 })
  const told = async (who: string, text: string) => (await runVexo(company, who, { text })).reply.text
  // The same question in English, in Bangla with Latin letters and in Bangla script must give one
  // and the same list.
  for (const asked of [
    'Who got a raise this year?',
    'ei bochor kar kar beton barse',
    'এ বছর কার বেতন বেড়েছে?',
  ])
    expect(await told('ayesha', asked), asked).toMatch(
      /^\*\*1 person\*\* with .*\n- .*Rafi.* from 1 Jan 2026$/,
    )
  // The s flag lets the dot run over line ends, so the pattern rules out Rafi anywhere after
  // "without" and wants Lipi somewhere in the list.
  for (const asked of [
    'Who got no raise this year?',
    "Whose salary wasn't raised this year?",
    'ei bochor kar beton bareni',
    'এ বছর কার বেতন বাড়েনি?',
  ])
    expect(await told('ayesha', asked), asked).toMatch(/^\*\*5 people\*\* without (?!.*Rafi).*Lipi/s)
  // of those alone whom they answer for
  expect(await told('tanvir', 'Who got no raise this year?')).toMatch(
    /^\*\*1 person\*\* without .*\n- .*Tanvir/,
  )
  company.close()
})
