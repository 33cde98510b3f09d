/*
 * Puts questions to the leave and attendance skills as several members of one staffed company, and
 * checks both the wording and the structured parts of the answers. trySkill asks in a person's
 * name, company.as gives the rpc calls for steps such as deciding on a request, and company.inside
 * reaches the records and the skills' own hears functions. The company is opened once and shared,
 * so requests, patterns and changed kinds of leave stay for the tests that follow. Their order
 * therefore matters: maternity leave is asked about before a later test switches it off.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../../testing'
import { LeaveTypes } from '../leave/leave-records'

/**
 * Filled by beforeAll, so it's still undefined while the tests are being declared. A test.each
 * table can't read from it.
 */
let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/**
 * With one argument the range is a single day: days('2026-12-20') begins and ends on the 20th. The
 * label is what answers repeat as the time asked about, hence the “then” in the patterns below.
 */
const days = (from: string, to = from) => ({ from, to, label: 'then' })

test('leave is asked for as it would be on its page, and seen by whoever may see it', async () => {
  const when = days('2026-12-06', '2026-12-07')
  // Without a kind the skill rejects and names the slot it lacks, instead of picking a kind
  // itself.
  await expect(trySkill(company, 'rafi', 'leave_request', { when })).rejects.toMatchObject({ slot: 'kind' })
  const asked = await trySkill(company, 'rafi', 'leave_request', { when, kind: 'casual', reason: 'Wedding' })
  expect(asked).toMatchObject({ acts: [{ title: 'Ask for 2 days of casual leave' }] })
  // Accepting the proposed act files the request. Everything below about 6 and 7 December builds
  // on it.
  await asked?.yes()

  expect(await trySkill(company, 'rafi', 'leave_left')).toMatchObject({
    text: expect.stringContaining('2 days asked for'),
  })

  const tanvir = company.as('tanvir')
  // Both id and rev are kept from this reading, as the decision further down has to name the
  // request and the revision that was seen.
  const [request] = (await tanvir.rpc('time.approvals')).leave
  expect(await trySkill(company, 'lipi', 'leave_off', { when })).not.toHaveProperty('found')
  // whoever answers for it hears of it before it's approved
  expect((await trySkill(company, 'tanvir', 'leave_off', { when }))?.text).toMatch(
    /^Nobody .*\nAsked for, and not answered yet:\n- .*Rafi Islam.*: 6 Dec – 7 Dec/,
  )
  // and whoever asked sees that theirs still waits
  expect((await trySkill(company, 'rafi', 'leave_off', { when }))?.text).toMatch(
    /not answered yet:\n- .*Rafi Islam.* \(you\): 6 Dec – 7 Dec/,
  )
  // From here on the two days are approved leave. The questions above needed them waiting, those
  // below need them granted, so this call can't move.
  await tanvir.rpc('time.leave.decide', request?.id ?? '', 'approve', '', { seen: request?.rev })
  expect(await trySkill(company, 'tanvir', 'leave_off', { when })).toMatchObject({ found: '1 person' })
  // Overlaps the approved leave on one day only: 6–7 December against 7–8 December leaves the 7th,
  // hence “1 day” and not 2.
  const part = { when: days('2026-12-07', '2026-12-08') }
  expect(await trySkill(company, 'tanvir', 'leave_total', part)).toMatchObject({ found: '1 day' })
  // A second request, made to be declined, so that leave_mine is seen both with an open request
  // and with a refused one.
  const later = days('2026-12-20')
  await (await trySkill(company, 'rafi', 'leave_request', { when: later, kind: 'casual' }))?.yes()
  const waits = /20 Dec.*waits for an answer\nThe answer comes from \*\*Tanvir Ahmed\*\*/
  expect((await trySkill(company, 'rafi', 'leave_mine'))?.text).toMatch(waits)
  // The first request is already decided, so the first one in the list is now that for 20
  // December.
  const next = (await tanvir.rpc('time.approvals')).leave[0]
  await tanvir.rpc('time.leave.decide', next?.id ?? '', 'reject', 'Shipment', { seen: next?.rev })
  expect((await trySkill(company, 'rafi', 'leave_mine'))?.text).toMatch(
    /20 Dec.*declined by Tanvir Ahmed: “Shipment”/,
  )
  // Same days and same asker as before, but narrowed to a kind Rafi didn't take: his casual leave
  // must not count as sick leave.
  const sick = await trySkill(company, 'tanvir', 'leave_off', { when, kind: 'sick leave' })
  expect(sick?.text).toMatch(/^Nobody whose leave you can see is on sick leave then/)
  // Both calls cover 6–7 December and differ in kind alone, so one finds nobody and the other
  // finds Rafi with 2 days.
  const most = async (kind: string) => (await trySkill(company, 'tanvir', 'leave_most', { when, kind }))?.text
  expect(await most('sick leave')).toMatch(/^Nobody took sick leave then/)
  expect(await most('casual leave')).toMatch(
    /^Casual leave taken then by \*\*1 person\*\*.*\n.*Rafi Islam.*: 2 days$/,
  )
  const rafi = { id: company.ids.rafi, name: 'Rafi Islam' }
  // Leaving out who asks about the asker's own leave, which is why Tanvir's bare question is
  // answered with “No leave of yours”.
  const taken = (who: string, values = {}) => trySkill(company, who, 'leave_taken', values)
  expect((await taken('tanvir', { who: rafi, when }))?.text).toMatch(
    /Rafi Islam.*\n- 6 Dec – 7 Dec: casual leave/,
  )
  expect((await taken('tanvir'))?.text).toMatch(/^No leave of yours/)
  expect((await taken('lipi', { who: rafi }))?.text).toMatch(/^You can't see Rafi Islam's leave/)
  // Hasina is put under Tanvir too, and stands between the two askers above: she learns on which
  // days Rafi is away but not the kind of leave, while Lipi is told nothing. She leads nobody, so
  // the team questions below give her no figures.
  company.add({ name: 'Hasina Banu', role: 'member', managerId: company.ids.tanvir })
  // also late in a year of which the calendar shows some months at a time
  for (const values of [{}, { when: days('2026-01-01', '2026-12-31') }])
    expect((await taken('hasina', { who: rafi, ...values }))?.text).toMatch(
      /Rafi Islam.*, away .*\(you can’t see why\):\n- 6 Dec – 7 Dec$/,
    )
  // days away are no sick days
  expect((await taken('hasina', { who: rafi, kind: 'sick leave' }))?.text).toMatch(
    /^You can’t see why .*Rafi Islam.* is away, so any of these days .* may be sick leave, or none:\n- 6 Dec – 7 Dec$/,
  )
  // their own days aren't those of a team
  for (const name of [
    'leave_total',
    'leave_most',
    'leave_none',
    'team_hours',
    'attendance_no_out',
    'attendance_early',
  ])
    expect((await trySkill(company, 'hasina', name))?.text).toMatch(/^You see nobody else's/)
  // Here the refusal is a rejection with a code, unlike leave_taken, which told Lipi in a sentence
  // that she can't see it.
  await expect(
    trySkill(company, 'lipi', 'leave_left', { who: { id: company.ids.rafi, name: 'Rafi Islam' } }),
  ).rejects.toMatchObject({ code: expect.any(String) })
})

// Has to run before the next test, which makes this kind inactive.
test('what is left of leave that has no number of days a year is how long it may be', async () => {
  const left = await trySkill(company, 'rafi', 'leave_left', { kind: 'maternity leave' })
  expect(left?.text).toMatch(/nothing taken this year\. Maternity leave is up to \*\*120 days/)
})

test('what kinds of leave give and carry over is read from how they are set up', async () => {
  const carried = async () => (await trySkill(company, 'rafi', 'leave_carried'))?.text
  const birth = async () => (await trySkill(company, 'rafi', 'leave_maternity'))?.text
  // The repeated group lets other kinds stand between casual and earned leave, so the test doesn't
  // depend on which ones are listed there.
  expect(await carried()).toMatch(
    /Casual leave\*\*: is lost \(you have \d+ days left\)\n(.+\n)*- \*\*Earned leave\*\*: up to 40 days/,
  )
  expect(await birth()).toMatch(/up to \*\*120 days\*\* .*, paid, for whoever has worked here for 180 days/)
  // Maternity leave is switched off and each other kind may now carry over 5 days, so casual leave
  // goes from “is lost” to “up to 5 days”. Nothing sets this back, and later tests see these kinds
  // as they are left here.
  company.inside(call => {
    for (const { id, code } of call.records(LeaveTypes).find())
      call.records(LeaveTypes).change(id, code === 'ML' ? { active: false } : { carryMax: 5 })
  })
  expect(await carried()).toMatch(/Casual leave\*\*: up to 5 days/)
  expect(await birth()).toMatch(/^I can’t find maternity leave among/)
  // Casual leave gets a Bengali name for maternity leave but keeps its code CL. That the skill now
  // finds it shows that it recognises such leave by name, not just by the code ML.
  company.inside(call => {
    const any = call
      .records(LeaveTypes)
      .find()
      .find(({ code }) => code === 'CL')
    call.records(LeaveTypes).change(any?.id ?? '', { name: 'মাতৃত্বকালীন ছুটি' })
  })
  expect(await birth()).toMatch(/^In this company: মাতৃত্বকালীন ছুটি is/)
})

// The last column is the time that must be filled in. It differs from what was typed in three
// rows: 5:30 becomes 17:30 and 8:10 becomes 20:10, near the end of those shifts, while 12:10 after
// a shift until 23:00 is ten past midnight.
test.each([
  ['09:00', '18:00', 'out', '17:30', '17:30'],
  ['09:00', '18:00', 'out', '5:30', '17:30'],
  ['09:00', '18:00', 'in', '12:15', '12:15'],
  ['09:00', '13:00', 'out', '12:30', '12:30'],
  ['08:00', '20:00', 'out', '08:00', '08:00'],
  ['08:00', '20:00', 'out', '8:10', '20:10'],
  ['14:00', '23:00', 'out', '12:10', '00:10'],
] as const)('planned from %s to %s, “%s” at %s is %s', async (from, to, which, at, time) => {
  const { rpc } = company.as('ayesha')
  const [template] = (await rpc('time.patterns.list')).templates
  if (!template) throw new Error('No pattern to begin with')
  // Every day is switched on with one segment, so 1 December is a working day whatever the
  // template says. This days hides the helper of that name.
  const days = template.body.days.map(day => ({ ...day, on: true, segments: [{ start: from, end: to }] }))
  const { pattern } = await rpc(
    'time.patterns.save',
    { ...template.body, name: `${from} ${to} ${at}`, days },
    '',
  )
  const rafi = [company.ids.rafi]
  const day = '2026-12-01'
  // Each row assigns its pattern from the same date, so it has to take the place of the one from
  // the row before.
  await rpc('time.patterns.assign', {
    patternId: pattern.id,
    scope: 'person',
    keys: rafi,
    from: day,
    consent: rafi,
  })
  const asked = await trySkill(company, 'rafi', 'attendance_correct', { day, which, at })
  // The second and third arguments are the times in and out. The side that wasn't asked about must
  // stay empty.
  expect(asked?.acts?.[0]?.args.slice(1, 3)).toEqual(which === 'in' ? [time, ''] : ['', time])
})

test('whoever asked for other days than those that are asked about is told of with them', async () => {
  const when = { from: '2026-12-08', to: '2026-12-09', label: 'then' }
  // The request is left waiting for 8–9 December, while the question below is about the 10th. The
  // answer has to deny leave on that day and still mention the open request.
  await (await trySkill(company, 'rafi', 'leave_request', { when, kind: 'sick' }))?.yes()
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const thursday = { from: '2026-12-10', to: '2026-12-10', label: 'on Thursday' }
  expect((await trySkill(company, 'tanvir', 'leave_taken', { who, when: thursday }))?.text).toMatch(
    /^No leave of .*Rafi Islam.* on Thursday.*\n[\s\S]*- 8 Dec – 9 Dec: sick leave, 2 days, waits for an answer/,
  )
})

test("a relative's illness is the reason for leave, and no sick leave of whoever stays at home", () => {
  // Calls hears directly, so only the reading of the sentence is tested and no leave is looked up.
  const heard = (text: string) =>
    company.inside(call => call.modules.skills.find(({ name }) => name === 'leave_how')?.hears?.(text))
  // toEqual also fails on an extra key, so a kind of “sick” heard from the son's illness would
  // break this.
  expect(heard('আমি কাল আসতে পারব না, ছেলে অসুস্থ')).toEqual({ when: 'কাল', reason: 'ছেলে অসুস্থ' })
  expect(heard('My son is sick, I cannot come tomorrow')).toEqual({
    ...{ when: 'tomorrow', reason: 'My son is sick' },
  })
  // without a comma
  expect(heard('কালকে আসতে পারব না বাচ্চার জ্বর, ছুটি লাগবে')).toEqual({ when: 'কালকে', reason: 'বাচ্চার জ্বর' })
  expect(heard('kalke ashte parbo na meyer jor chuti lagbe')).toEqual({ when: 'kalke', reason: 'meyer jor' })
  expect(heard('i cant come tomorrow my kid has fever, need leave')).toEqual({
    ...{ when: 'tomorrow', reason: 'my kid has fever' },
  })
  // No relative is named here, so the fever is the speaker's own and the kind is sick.
  expect(heard('kal ashte parbo na, jor')).toEqual({ when: 'kal', reason: 'jor', kind: 'sick' })
  // A bad stomach is kept as the reason, but sets no kind.
  expect(heard('pet kharap ajke jaite parum na')).toEqual({ when: 'ajke', reason: 'pet kharap' })
  const today = { when: 'আজকে', reason: 'জ্বর', kind: 'sick' }
  expect(heard('আমি আজকে আসতে পারি নাই জ্বর')).toEqual(today)
})

test.each([
  ["Sorry, I can't come on Monday", 'on Monday'],
  ["I'm sick, I won't come today and tomorrow", 'today and tomorrow'],
  ["I can't come on 5 January because my son is ill", 'on 5 January'],
  ["I can't come until Monday", 'until Monday'],
  ['aste parbo na sombar, jor', 'sombar'],
  ["I can't come, I have fever", 'today'],
  // what else they say tells the days, or that they mean no day off
  ['aste parbo na, sombar porikkha', undefined],
  ["I can't come to the meeting", undefined],
])('“%s”: away %s', (text, when) => {
  const skill = company.inside(call => call.modules.skills.find(({ name }) => name === 'leave_how'))
  // The day is expected in the words that were typed, and “today” where none is said. The
  // undefined rows pass whether hears returns nothing or an object without when.
  expect(skill?.hears?.(text)?.when).toBe(when)
})

test('the rules for one kind of leave say how long it is, and that probation is no obstacle', async () => {
  expect((await trySkill(company, 'rafi', 'leave_kinds'))?.text).toContain('Earned leave is')
  // Compared as a whole, so any further line, such as one on another kind of leave, would fail.
  expect((await trySkill(company, 'rafi', 'leave_kinds', { kind: 'sick leave' }))?.text).toBe(
    'Leave in this company:\n- Sick leave is **14 days** a year, paid. No paper is needed for it.\nIt can be taken from the first day on, also during probation.',
  )
})
