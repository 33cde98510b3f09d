/*
 * Runs the people skills against a staffed test company and checks the words of their answers, the
 * acts they propose and what other people are told. Most tests share the one company that is
 * opened and filled before them, and they change it as they go, so their order matters: a later
 * test may need a person whom an earlier one added. Tests whose changes would disturb the others
 * open a company of their own and close it at the end. Skills are tried either directly, with
 * their values given, or through a typed sentence that has to be understood first.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'
import { Departments } from '../departments'
import { People } from '../people'

let company: StaffedCompany
// The expected answers below take today to be 1 December 2026: a probation that ends on 31
// December is “in 30 days”, and a start on 1 October was “2 months ago”. Changing a date here
// changes several of those texts.
beforeAll(() => {
  company = openStaffedCompany()
  const { rafi, lipi, tanvir } = company.ids
  company.inside(call => {
    const people = call.records(People)
    // The departments have to exist before the profiles below can point at their ids.
    const [sales, dhaka] = ['Sales', 'Dhaka'].map(
      name => call.records(Departments).add({ name, headId: '' }).id,
    ) as [string, string]
    people.change(rafi, { departmentIds: [dhaka], startDate: '2026-10-01', probationEnd: '2026-12-31' })
    people.change(tanvir, { departmentIds: [sales, dhaka], startDate: '2020-01-01' })
    // Lipi has left, yet keeps a department and a recent first day, so that a count or a list of
    // newcomers that forgets to look at the status would show her.
    people.change(lipi, { status: 'Left', departmentIds: [sales], startDate: '2026-11-01' })
    const emergency = [{ name: 'Salma', relation: 'Sister', phone: '01811000002' }]
    people.change(rafi, {
      phone: '01711000001',
      jobTitle: 'Officer',
      emergency,
      presentAddress: 'House 4\nDhaka',
    })
  })
})
afterAll(() => company.close())

/**
 * The key, such as `rafi`, is passed as the person's name too, so answers that repeat the name
 * they were given show the key and not “Rafi Islam”. Where no skill answers, the result is
 * undefined.
 */
const textOf = async (who: string, skill: string, about?: keyof StaffedCompany['ids']) =>
  (await trySkill(company, who, skill, about ? { who: { id: company.ids[about], name: about } } : {}))?.text

// These rows need the company as it was first filled: Nila leads Tanvir, who leads Rafi. A test
// further down gives Rafi another manager, so the rows can't move below it. The “2 in all” under
// Nila are Tanvir and Rafi, and Tanvir's 6 years are the full ones since 1 January 2020.
test.each([
  ['their manager reads a number', 'tanvir', 'person_contact', 'rafi', /Mobile: \*\*01711000001/],
  ['a colleague can write instead', 'lipi', 'person_contact', 'rafi', /aren't open to you/],
  ['a missing number is said to be missing', 'tanvir', 'person_contact', 'tanvir', /Email/],
  ['whom to call for somebody', 'nila', 'person_emergency', 'rafi', /Salma \(Sister\), \*\*01811000002/],
  ['not a colleague', 'lipi', 'person_emergency', 'rafi', /^You can't see that of/],
  ['their manager', 'rafi', 'person_manager', undefined, /^Your manager is \*\*Tanvir Ahmed/],
  [
    'what they want changed isn’t known',
    'ayesha',
    'person_change',
    'rafi',
    /under Work, promotions .* under Grade/,
  ],
  ['whoever sets the grade first', 'tanvir', 'person_change', 'rafi', /^That is up to a People admin/],
  ['who else does', 'rafi', 'person_change', 'tanvir', /a People admin\.$/],
  ['their own probation', 'rafi', 'person_probation', undefined, /^Your.*Thu 31 Dec 2026\*\*, in 30 days/],
  ["not a colleague's", 'tanvir', 'person_probation', 'rafi', /for People admins to see/],
  ['their manager by name', 'rafi', 'person_position', undefined, /Reports to: \*\*Tanvir Ahmed/],
  [
    'who reports to them',
    'tanvir',
    'team_reports',
    undefined,
    /^1 person reports to you:\n.*Rafi Islam.*, Officer/,
  ],
  ['those below them', 'nila', 'team_reports', undefined, /:\n.*Tanvir Ahmed.*\nWith those .* 2 in all\.$/],
  ['nobody', 'rafi', 'team_reports', undefined, /^Nobody reports to you/],
  ['whoever left has not joined', 'ayesha', 'team_joined', undefined, /^1 person started.*:\n.*Rafi Islam/],
  ['who came first', 'rafi', 'team_longest', undefined, /^The longest here:\n.*Tanvir Ahmed.*\(6 years\)/],
  ['who leads all', 'rafi', 'team_top', undefined, /^At the top.*\n.*Nila Das/],
  ['all numbers that are open', 'tanvir', 'team_contacts', undefined, /Rafi Islam.*01711000001/],
  ['nobody joining', 'nila', 'team_joining', undefined, /^Nobody is joining/],
] as const)('%s', async (_what, who, skill, about, expected) => {
  expect(await textOf(who, skill, about)).toMatch(expected)
})

test('since when somebody is here is told by itself, and whose details are missing by name', async () => {
  const since = await trySkill(company, 'rafi', 'person_position', { about: 'start' })
  expect(since?.text).toBe('You started on **Thu 1 Oct 2026**, 2 months ago.')
  const who = { id: company.ids.lipi, name: 'Lipi Akter' }
  // Somebody who has left still gets an answer about their first day, with a remark that they are
  // gone.
  const left = await trySkill(company, 'ayesha', 'person_position', { about: 'start', who })
  expect(left?.text).toContain('and has left the company since')
  // Rafi is the one who was given an emergency contact above, so he must not be among the missing
  // while Tanvir must be.
  const missing = await trySkill(company, 'farhana', 'people_missing', { what: 'emergency' })
  expect(missing?.text).toContain('Tanvir Ahmed')
  expect(missing?.text).not.toContain('Rafi')
})

test('it says where only a part of the details is open to whoever asks', async () => {
  expect(await textOf('rafi', 'team_contacts')).toMatch(/^Their numbers aren't open to you/)
  // Five people work here. Tanvir is told that the numbers of 3 are closed to him, which leaves
  // himself and Rafi.
  expect(await textOf('tanvir', 'team_contacts')).toMatch(
    /Rafi Islam(.|\n)*Those of 3 others aren't open to you/,
  )
  const missing = async (who: string) =>
    (await trySkill(company, who, 'people_missing', { what: 'emergency' }))?.text
  // The same question gives different counts by who asks: Farhana hears of 4, which is the five
  // staff without Rafi, while Tanvir hears of 1 and is told that the count covers only the
  // profiles he can open.
  expect(await missing('tanvir')).toMatch(/^1 person .* on file, of those whose profile is open to you:/)
  expect(await missing('farhana')).toMatch(/^4 people without an emergency contact on file:/)
})

// Phone numbers and emergency contacts are typed in by people themselves, and the answer has to
// carry the `isWritten` mark that says so.
test.each(['person_contact', 'person_emergency'])('%s tells what somebody wrote themselves', async skill => {
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  expect(await trySkill(company, 'ayesha', skill, { who })).toMatchObject({ isWritten: true })
})

// The lines add up to 6 though 5 people work here, because Tanvir is in both Sales and Dhaka. Lipi
// is in Sales and isn't counted, as she left.
test('people are counted in each of their departments, and leavers in none', async () => {
  const text = await textOf('rafi', 'team_by_department')
  expect(text?.split('\n')).toEqual([
    '**5 people** work here:',
    '- Dhaka: 2',
    '- Sales: 1',
    '- in no department: 3',
  ])
})

// “Last year” is a calendar year and “in the last year” is the 365 days up to today. The two
// differ by one small word, so both are pinned here.
test.each([
  ['how many people joined last year', 'last year'],
  ['who joined this year', 'this year'],
  ['who joined in the last year', 'in the last 365 days'],
])('“%s” is about those who started %s', async (asked, days) => {
  const { events } = await runVexo(company, 'ayesha', asked)
  expect(JSON.stringify(events)).toContain(`started ${days}`)
})

// Days that are named bring back those who left again. The newest comes first, so Lipi, who began
// on 1 November, stands above Rafi, who began on 1 October.
test('whoever left again is new no more, but did join in their month', async () => {
  const when = { from: '2026-10-01', to: '2026-11-30', label: 'then' }
  expect((await trySkill(company, 'ayesha', 'team_joined', { when }))?.text).toMatch(
    /^2 people started then, and 1 of them left since:\n.*Lipi Akter.* \(left since\)\n.*Rafi Islam/,
  )
})

test('whoever is still to come has not started', async () => {
  // Mim stays in the shared company, without a department, and the next test counts on finding
  // her.
  company.add({ name: 'Mim Akter', role: 'member', startDate: '2026-12-20' })
  const joinedFrom = async (from: string) =>
    (await trySkill(company, 'ayesha', 'team_joined', { when: { from, to: '2026-12-31', label: 'then' } }))
      ?.text
  // From 1 December on, Mim is the only one found and her first day is still ahead, so nobody has
  // started. With October included, Rafi and Lipi did start, Lipi has left since, and Mim is the
  // “1 more”.
  expect(await joinedFrom('2026-12-01')).toMatch(/^Nobody started then yet, and 1 person will:\n.*Mim Akter/)
  expect(await joinedFrom('2026-10-01')).toMatch(
    /^2 people started then, and 1 of them left since; 1 more will:/,
  )
})

test('of a team that nobody joined lately, those who are still to come are told', async () => {
  // The group is built by hand and holds only Tanvir, who began in 2020. Nobody in it is new, so
  // the answer falls back on Mim, who starts within 90 days and has no department yet.
  const group = { has: (id: string) => id === company.ids.tanvir, people: () => [], label: 'in your team' }
  const { text } = (await trySkill(company, 'tanvir', 'team_joined', { group })) ?? {}
  expect(text).toMatch(/^Nobody who works here started in your team(.|\n)*isn’t entered yet:\n.*Mim Akter/)
})

test('an auditor who looks in from outside has not joined', async () => {
  // The first day lies within the last 90, so only the guest role can keep the auditor off the
  // list.
  company.add({ name: 'Outside Auditor', role: 'guest', startDate: '2026-11-15' })
  expect(await textOf('ayesha', 'team_joined')).not.toContain('Outside Auditor')
})

// Tanvir may write Rafi a warning but may not issue his salary certificate, and the payout account
// is for Rafi alone to change. Each case needs its own answer, not one general refusal.
test('a letter that somebody may not issue is said to be closed to them', async () => {
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const told = async (asks: string, what: string) =>
    (await trySkill(company, asks, 'person_change', { who, what }))?.text
  expect(await told('ayesha', 'pay')).toContain('under People: what they earn')
  expect(await told('tanvir', 'warning')).toMatch(/^\[Written warning for Rafi Islam\]\(docs/)
  expect(await told('tanvir', 'salary-cert')).toMatch(/^You can’t issue the letter “Salary certificate”/)
  expect(await told('tanvir', 'account')).toMatch(
    /Rafi Islam.* changes that in My profile, under Pay and payout/,
  )
})

test('of their own details, people hear what they asked for', async () => {
  const told = async (what: string) => (await trySkill(company, 'rafi', 'own_details', { what }))?.text
  expect(await told('nominee')).toMatch(/joining form, and no page shows it afterwards.* Ask a People admin/)
  expect(await told('account')).toMatch(/^You change the account for your pay/)
})

// Each step takes away one more person to turn to: first Rafi's manager is left out, then whoever
// the complaint is about, then Farhana once she has become his manager. With Ayesha as the one
// complained about, nobody is left, and the answer has to say so.
test('whoever is treated badly is sent to those who answer for people, never to whom it is about', async () => {
  const rafi = await textOf('rafi', 'mistreated')
  expect(rafi).toContain('Farhana Akter')
  expect(rafi).not.toContain('Tanvir')
  expect(rafi).toMatch(/talk in person, or write to them alone in \[Chat\]/)
  expect(await textOf('rafi', 'mistreated', 'farhana')).not.toContain('Farhana')
  company.inside(call => call.records(People).change(company.ids.rafi, { managerId: company.ids.farhana }))
  expect(await textOf('rafi', 'mistreated')).not.toContain('Farhana')
  expect(await textOf('rafi', 'mistreated', 'ayesha')).toContain('Nobody else here')
})

// The answer is checked before and after the period is entered, so that a missing one is never
// filled in with a usual length.
test('a notice period is told as the profile has it', async () => {
  expect(await textOf('rafi', 'notice_period')).toMatch(/isn’t on file.*ask a People admin/)
  company.inside(call => call.records(People).change(company.ids.rafi, { noticePeriod: '60 days' }))
  expect(await textOf('rafi', 'notice_period')).toContain('Your notice period is **60 days**')
})

// Access is followed as it changes: Tanvir appears once he has the admin role, and disappears
// again when that role loses payroll, though he still holds it. The rules stay changed for the
// tests after this one.
test('an owner reads who sees what people earn, also by the rules of a role', async () => {
  const { rpc } = company.as('ayesha')
  const told = async () => (await trySkill(company, 'ayesha', 'access_who', { what: 'salaries' }))?.text
  expect(await told()).toMatch(/Ayesha/)
  expect(await told()).not.toMatch(/Tanvir/)
  await rpc('people.setRole', company.ids.tanvir, 'admin')
  expect(await told()).toMatch(/Tanvir/)
  await rpc('people.builtin.rules', 'admin', { areas: { payroll: 'off' }, deny: [] })
  expect(await told()).not.toMatch(/Tanvir/)
  expect(await trySkill(company, 'rafi', 'access_who')).toBeUndefined()
  // whoever runs People sets grades and pay, whatever their role
  expect(await told()).not.toMatch(/Nila/)
  await rpc('people.access.rules', company.ids.nila, { areas: { people: 'admin' }, deny: [] })
  expect(await told()).toMatch(/Nila/)
})

test('nobody is sent to an accountant who can’t see the books', async () => {
  const { rpc } = company.as('ayesha')
  const jobTitle = 'Accounts officer'
  // Both have the same job title, so only the access rule below can tell them apart. The
  // destructuring keeps just the first id, which is Kamal's.
  const [able] = ['Kamal Uddin', 'Ashraf Ali'].map(name => company.add({ name, role: 'member', jobTitle }).id)
  await rpc('people.access.rules', able ?? '', { areas: { accounting: 'view' }, deny: [] })
  const told = await trySkill(company, 'tanvir', 'whom_to_ask', { topic: 'money' })
  expect(told?.text).toContain('Kamal Uddin')
  expect(told?.text).not.toContain('Ashraf Ali')
})

test('who leaves in a month is told by their last day, and is nobody on leave', async () => {
  // This company hides the shared one on purpose: Rafi starts to leave here, while later tests
  // need him as ordinary staff.
  const company = openStaffedCompany()
  await company.as('farhana').rpc('people.offboard.start', company.ids.rafi, '2027-01-15', 'Resigned')
  const told = async (text: string) => (await runVexo(company, 'farhana', text)).reply.text
  expect(await told('Who leaves in January?')).toMatch(
    /^1 person is leaving in January.*\n.*Rafi.* 15 Jan 2027$/,
  )
  expect(await told('Who is leaving in February?')).toMatch(/^Nobody is leaving in February/)
  // whoever can't see the day is told of no month
  const february = { from: '2027-02-01', to: '2027-02-28', label: 'in February 2027' }
  // Tanvir sees that Rafi is leaving but not on which day. The answer can therefore neither list
  // him under February nor say that nobody leaves then.
  expect((await trySkill(company, 'tanvir', 'team_leaving', { when: february }))?.text).toMatch(
    /^These are leaving, and whether it is in February 2027 isn’t open to you:\n- .*Rafi Islam.*$/,
  )
  company.close()
})

// The name in the question is the person whose pay it is, or the one who would look at it,
// depending on the wording. The first three rows ask for everybody who can see it, the last two
// whether Tanvir can.
test.each([
  ["who can see Tanvir's salary?", /can see what people earn:\n- .*Ayesha/],
  ['who can see what Rafi earns?', /can see what people earn:\n- .*Ayesha/],
  ["Rafi'r beton ke ke dekhte pare?", /can see what people earn:\n- .*Ayesha/],
  ["can Tanvir see Rafi's salary?", /^\[Tanvir Ahmed\].*can’t/],
  ['Tanvir ki Rafi er beton dekhte pare?', /^\[Tanvir Ahmed\].*can’t/],
])('“%s” asks who sees it, and not whose it is', async (text, answer) => {
  expect((await runVexo(company, 'ayesha', { text })).reply.text).toMatch(answer)
})

test('whoever sent their details in without a photo of their NID hasn’t sent all', async () => {
  const own = openStaffedCompany()
  await own.as('ayesha').rpc('people.invite', { name: 'Sadia', email: 'sadia@mail.test', fn: 'Production' })
  const [joiner] = await own.as('ayesha').rpc('people.joining')
  // The status is set directly, without the form being filled in, so the photos are missing. The
  // comma at the end of the pattern shows that they aren't the only thing missing.
  own.inside(call => call.records(People).change(joiner?.id ?? '', { status: 'Submitted' }))
  const told = await trySkill(own, 'ayesha', 'team_joining', {})
  expect(told?.text).toMatch(/Sadia\S*: sent in, waiting for approval, without photos of their NID, /)
  own.close()
})

test('of somebody who has left it says so, and why, and not that their days are secret', async () => {
  const ask = async (text: string) => (await runVexo(company, 'ayesha', { text })).reply.text
  expect(await ask('is Lipi in today?')).toBe('[Lipi Akter](people:1) no longer works here.')
  for (const text of ['why did Lipi go?', 'why did Lipi quit?', 'lipi keno gelo'])
    expect(await ask(text)).toContain(' has left. The reason')
})

/**
 * Gathers the values shown on the confirmation cards that a sentence leads to. An empty list means
 * that nothing was offered for confirmation. The cards are only read and not answered, so what
 * they propose isn't carried out.
 */
const cardsOf = async (who: string, text: string) =>
  (await runVexo(company, who, { text })).events.flatMap(event =>
    event.t === 'confirm' ? (event.args ?? []).map(({ v }) => v) : [],
  )

// A day without a year is the next one to come: seen from 1 December 2026, 31 December is in 2026
// and 15 March in 2027.
test.each([
  ['Rafi is resigning, last day 31 december, start his exit', 'Thu 31 Dec 2026', 'Resigned'],
  ['রাফি চাকরি ছেড়ে দিয়েছে, শেষ দিন ৩১ ডিসেম্বর', 'Thu 31 Dec 2026', 'Resigned'],
  ['rafi resigned, his last working day is 15 march', 'Mon 15 Mar 2027', 'Resigned'],
])('“%s” prepares the leaving checklist', async (said, ...details) => {
  expect(await cardsOf('farhana', said)).toEqual(['Rafi Islam', ...details])
})

test('their pay goes to the wallet that they name, once it was checked', async () => {
  const said = 'amar beton ekhon theke nagad e diyen 01812345678'
  expect(await cardsOf('rafi', said)).toEqual(['Nagad 01812345678', 'Rafi Islam'])
  // Asking which number is used now names the same subject, and must not prepare a change.
  expect(await cardsOf('rafi', 'which bkash number does my salary go to')).toEqual([])
})

test('a warning tells whoever reads it what they did, and of being late only what the records hold', async () => {
  const left = 'written warning for Rafi because he left the line without telling anyone'
  // What the manager wrote about “he” is turned to address the reader as “you”.
  expect(await cardsOf('tanvir', left)).toEqual(['Rafi Islam', 'You left the line without telling anyone.'])
  const late = await runVexo(company, 'tanvir', { text: 'warn Rafi for coming late' })
  // Lateness is looked up instead of taken from the request, so with no late day on record there
  // is an explanation.
  expect(late.reply.text).toMatch(/wasn’t late in the last 30 days/)
})

test('whoever goes on leave isn’t leaving', async () => {
  expect(await cardsOf('farhana', 'Rafi goes on leave tomorrow, last day thursday')).toEqual([])
})

/**
 * Returns the first argument of the act that would issue the warning, or undefined where no act is
 * proposed.
 */
const warning = async (company: StaffedCompany, why: string) => {
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const [act] =
    (await trySkill(company, 'tanvir', 'person_change', { who, what: 'warning', why }))?.acts ?? []
  return act?.args[0]
}

test('a warning says only what surely is about whoever reads it', async () => {
  // Karim has to be a known colleague: in the first sentence below, “his head” may then be Karim's
  // and not Rafi's, and no reason may be worded from it.
  company.add({ name: 'Karim Mia', role: 'member' })
  // Undefined stands for sentences that can't be reworded with certainty. The others change verb
  // and pronoun together: “he always leaves” becomes “You always leave”.
  for (const [why, reason] of [
    ['he hit Karim on his head', undefined],
    ['he shouts at people and swears', undefined],
    ['he always leaves the needle box open', 'You always leave the needle box open.'],
    ['he pushes people on the stairs', 'You push people on the stairs.'],
    ['leaving his machine on', 'This is about leaving your machine on.'],
  ])
    expect(await warning(company, String(why)), why).toEqual(
      reason ? expect.objectContaining({ reason }) : undefined,
    )
})

test('a warning for being absent holds no day on which they came, however shortly', async () => {
  const own = openStaffedCompany()
  // The early first day makes sure that Rafi already worked here on the days in question.
  own.inside(call => call.records(People).change(own.ids.rafi, { startDate: '2020-01-05' }))
  await own.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  const at = (time: string) => {
    // Takes a day of December 2026 with a time, such as `01T09:00`. The fixed offset keeps the
    // days the same wherever the test runs.
    own.clock.now = new Date(`2026-12-${time}:00+06:00`)
  }
  const here = { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'phone' } as const
  at('01T09:00')
  await own.as('rafi').rpc('time.punch', 'in', here)
  at('01T10:00')
  await own.as('rafi').rpc('time.punch', 'out', here)
  at('03T10:00')
  // Rafi came for one hour on 1 December, which is enough to count as present. The 3rd is still
  // going on, so the 2nd is the only day left to hold against him.
  expect(await warning(own, 'absent')).toMatchObject({
    reason: 'You were absent without leave on 1 day in the last 30 days.',
    facts: ['Wed 2 Dec: no check-in and no leave'],
  })
  own.close()
})

test('of a leaving checklist that was started by mistake, nobody hears anything', async () => {
  const own = openStaffedCompany()
  const who = { id: own.ids.rafi, name: 'Rafi Islam' }
  const told = async () => (await own.as('tanvir').rpc('notify.list', 20)).items.map(({ text }) => text)
  const started = await trySkill(own, 'farhana', 'person_let_go', { who, lastDay: '2026-12-31' })
  // The act carries its own undo as the name of a call and its arguments. The casts are needed
  // because that name is known only at run time.
  const { fn, args } = started?.acts?.[0]?.undo ?? {}
  await started?.yes()
  await own.as('farhana').rpc(fn as never, ...(args as never))
  expect(await told()).toEqual([])
  // The same act is confirmed a second time, and now called off with a reason. That does reach
  // Tanvir, unlike the undo, after which his list was still empty.
  await started?.yes()
  await own.as('farhana').rpc('people.offboard.cancel', who.id, 'Stays after all')
  expect(await told()).toEqual(['Rafi Islam is staying: Stays after all'])
  own.close()
})
