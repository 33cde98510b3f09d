/*
 * Checks what the assistant's skills answer about attendance, leave, holidays and approvals, and
 * who may hear it. A test either calls a skill directly with ready values through trySkill, or
 * sends a sentence through runVexo, which has to find the skill itself. A skill returns text and,
 * where something is to be changed, acts that take effect once yes is given. Each test gets its
 * own company, whose clock is moved by hand, so the order of clock moves, punches and requests
 * within a test decides what the later answers contain.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { addDays } from '../../../model/dates'
import { People } from '../../people'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
  company.inside(call => {
    // An early start date for each person keeps the days used below from falling before somebody
    // was hired.
    for (const id of Object.values(company.ids)) call.records(People).change(id, { startDate: '2020-01-05' })
  })
})
afterEach(() => company.close())

/**
 * The offset is written out, so 09:20 is the same moment whatever time zone the tests run in.
 * Moving the clock back is allowed, and one test does so.
 */
const at = (day: string, time: string) => {
  company.clock.now = new Date(`${day}T${time}:00+06:00`)
}
/**
 * A period of a single day. The label is wording that an answer may repeat, as "since Tuesday" is
 * further down, while from and to decide which days count.
 */
const on = (day: string) => ({ from: day, to: day, label: `on ${day}` })
/**
 * Gives the wording alone and never says yes, so a change that the skill prepares is not carried
 * out by asking through this helper.
 */
const textOf = async (who: string, skill: string, values = {}) =>
  (await trySkill(company, who, skill, values))?.text

test('whoever is late hears it, and their manager sees who was', async () => {
  // Attendance is still switched off here, so the answer must say that nothing is recorded instead
  // of calling somebody late or absent.
  expect(await textOf('rafi', 'attendance_mine')).toMatch(/^Your check-ins aren't recorded/)
  expect(await textOf('tanvir', 'attendance_problems')).toMatch(/^Nobody's attendance is recorded/)
  // The settings are saved before the working day starts at 9:00. This is also the day from which
  // attendance is kept, which the answer about October relies on later.
  at('2026-12-01', '08:30')
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  expect(await textOf('rafi', 'attendance_mine')).toMatch(
    /^You haven't checked in yet. You're not late: your day starts at 9:00/,
  )
  // At 08:30 nobody can be late yet, so the answer counts those whose day is still to begin
  // instead of reporting two people missing.
  expect(await textOf('tanvir', 'attendance_late')).toMatch(
    /^Nobody is late or absent today yet: the day of \d people still begins/,
  )
  at('2026-12-01', '09:20')
  expect(await textOf('rafi', 'attendance_mine')).toMatch(/^You haven't checked in yet, .* started at 9:00/)
  // once it has begun, whoever isn't there is missing, though nobody else came either
  expect(await textOf('tanvir', 'attendance_late')).toMatch(/^0 late and 2 not here yet today/)
  expect(await textOf('tanvir', 'attendance_in', { about: 'missing' })).toMatch(
    /^2 people haven't checked in, and aren't on leave:\n/,
  )
  // The clock stands at 09:20 and the day starts at 9:00, which gives the 20m expected below. The
  // ts of 0 has no influence on the time that is reported.
  await company.as('rafi').rpc('time.punch', 'in', { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'phone' })
  expect(await textOf('rafi', 'attendance_mine')).toMatch(/^You're 20m late today: you checked in at 9:20/)
  // Rafi is already in on 1 Dec, so his next shift is tomorrow's and not the one that is running.
  for (const text of ['when do i work next', 'when is my next shift', 'পরের ডিউটি কয়টায়?'])
    expect((await runVexo(company, 'rafi', text)).reply.text, text).toContain('on Wed 2 Dec')

  // A dot doesn't match a line break, so this fixes the order: the heading with both counts, then
  // Rafi who is late, then Tanvir who is missing.
  expect(await textOf('tanvir', 'attendance_late')).toMatch(
    /^1 late and 1 not here yet today.*\n.*Rafi Islam.*9:20.*\n.*Tanvir Ahmed.*not checked in yet/,
  )
  expect(await textOf('tanvir', 'attendance_late', { about: 'absent' })).toMatch(/^1 not here yet today/)
  expect(await textOf('tanvir', 'attendance_late', { about: 'late' })).toMatch(/^1 late today/)
  // Tanvir gets to see Rafi's lateness, Lipi does not: the same question must not give her his
  // name.
  expect(await textOf('lipi', 'attendance_late')).not.toContain('Rafi')

  // Two days on, 2 Dec is over without a punch from Rafi. What would have been "not here yet" on
  // the day itself has become "absent".
  at('2026-12-03', '12:00')
  expect(await textOf('tanvir', 'attendance_late', { when: on('2026-12-02') })).toMatch(
    /Rafi Islam.*: absent/,
  )
  const came = await textOf('tanvir', 'attendance_in', { day: '2026-12-02' })
  // The repeated group skips other people's lines, so the test depends on Rafi being listed and
  // not on his place in the list.
  expect(came).toMatch(/^0 people came on Wed 2 Dec 2026.*Not there:\n(- .*\n)*.*Rafi Islam.*: absent/)
  // Asked about the missing, the answer turns round: those who didn't come lead, and the count of
  // those who came closes it.
  expect(await textOf('tanvir', 'attendance_in', { day: '2026-12-02', about: 'missing' })).toMatch(
    /^\d people didn't come on Wed 2 Dec 2026.*\n(- .*\n)*.*Rafi Islam.*: absent\n(- .*\n)*0 people came\.$/,
  )
  expect(await textOf('tanvir', 'attendance_in', { day: '2026-12-01' })).toMatch(
    /^1 person came on Tue 1 Dec/,
  )
  const holiday = { day: '2026-12-16', name: 'Victory Day', kind: 'general' } as const
  await company.as('ayesha').rpc('time.holidays.save', holiday)
  // The holiday has to lie in the past, so that a day without punches could be mistaken for
  // absence. The answer must name the holiday instead.
  at('2026-12-17', '12:00')
  expect(await textOf('tanvir', 'attendance_late', { when: on('2026-12-16') })).toMatch(
    /was a holiday: Victory Day/,
  )
  // Back to 3 Dec, so that the period below ends today and the days up to the holiday play no part
  // in the counts.
  at('2026-12-03', '12:00')
  // Of these three days Rafi was late on the 1st and absent on the 2nd. He hasn't punched on the
  // 3rd either, but that day is still running and adds no second absence.
  const since = { from: '2026-12-01', to: '2026-12-03', label: 'since Tuesday' }
  expect(await textOf('tanvir', 'attendance_late', { when: since })).toMatch(
    /since Tuesday.*\n(.*\n)*.*Rafi Islam.*: absent on 1 day, late on 1 day/,
  )
  // Tanvir was absent more often than Rafi was late
  expect(await textOf('tanvir', 'attendance_late', { when: since, about: 'late' })).toMatch(
    /^1 person was late since Tuesday.*\n- .*Rafi Islam/,
  )
  // Rafi is refused the list of who was late, yet the next question gives him the same facts about
  // himself.
  expect(await textOf('rafi', 'attendance_late', { when: since })).toMatch(/^You see only your own days/)
  expect(await textOf('rafi', 'hours_worked', { when: since })).toMatch(
    /^Your attendance since Tuesday:\n- Present: on \*\*1 day\*\*\n(.*\n)+- Late: on 1 day, 20m in all \(Tue 1 Dec\)\n- Absent: on 1 day \(Wed 2 Dec\)\n/,
  )
  // who forgot to check out worked as well, with overtime or without
  expect(await textOf('tanvir', 'overtime', { when: on('2026-12-01'), all: 'who worked' })).toMatch(
    /^\*\*1 person\*\* worked .*\n- .*Rafi Islam.*: no check-out/,
  )
  const rafi = { id: company.ids.rafi, name: 'Rafi Islam' }
  // what was planned isn't what happened, and where nothing is recorded there is no nought
  expect(await textOf('tanvir', 'person_day', { who: rafi, when: on('2026-12-02') })).toMatch(/was absent/)
  // The whole month lies before attendance was first kept on 1 Dec, so the answer names that date
  // and gives no totals.
  const october = { from: '2026-10-01', to: '2026-10-31', label: 'in October' }
  expect(await textOf('tanvir', 'hours_worked', { who: rafi, when: october })).toBe(
    'No check-ins of Rafi Islam are recorded in October.\nAttendance is kept since Tue 1 Dec 2026: no day before that counts.',
  )
  // The time comes as the person's own words, and 18:10 has to be read out of them.
  const forgotten = { who: rafi, day: '2026-12-01', which: 'out', at: 'left at 18:10' }
  // Lipi may not correct Rafi's day. She gets no bare refusal but the name of the person who can.
  expect(await textOf('lipi', 'attendance_correct_theirs', forgotten)).toMatch(
    /^Rafi Islam's attendance is corrected by \*\*Tanvir Ahmed\*\*/,
  )
  const correction = await trySkill(company, 'tanvir', 'attendance_correct_theirs', forgotten)
  // Only the check-out was named, so the recorded 09:20 is passed along unchanged. No reason was
  // given, so one is filled in. The last argument holds what was recorded when the card was made:
  // in at 09:20 and no check-out.
  expect(correction?.acts).toMatchObject([
    { args: [rafi.id, '2026-12-01', '09:20', '18:10', 'Forgot to check out', { in: '09:20', out: '' }] },
  ])
  // Nobody said yes to the correction above, so the missing check-out still counts as a problem.
  const problems = await textOf('tanvir', 'attendance_problems')
  expect(problems).toMatch(/Rafi Islam.*: absent on 1 day, late on 1 day and no check-out on 1 day/)
  const who = { id: company.ids.lipi, name: 'Lipi Akter' }
  expect(await textOf('tanvir', 'attendance_problems', { who })).toBe(
    "You can't see Lipi Akter's attendance: whoever leads them does, and People admins.",
  )
})

test('whether somebody is there, and since or until when, as far as whoever asks may know', async () => {
  const { rafi } = company.ids
  const who = { id: rafi, name: 'Rafi Islam' }
  // Without a day the values contain no period at all, and the skill then has to take today.
  const today = (viewer: string, day?: string) =>
    textOf(viewer, 'person_day', { who, ...(day && { when: on(day) }) })
  expect(await today('tanvir')).toMatch(/^\[Rafi Islam\].* works today, 9:00–18:00\. /)
  expect(await today('rafi', '2026-12-04')).toMatch(/^You don't work on Fri 4 Dec/)
  const days = { from: '2026-12-03', to: '2026-12-04', label: 'then' }
  expect(await textOf('rafi', 'person_day', { when: days })).toMatch(
    /^Your days then:\n- Thu 3 Dec: 9:00–18:00\n- Fri 4 Dec: off\n/,
  )

  const { types } = await company.as('rafi').rpc('time.boot')
  const typeId = types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
  // Wed 2 to Thu 3 Dec. The Friday after is a day off, so the return must fall on Saturday or
  // Sunday and not on the day after the leave ends.
  const leave = { typeId, start: '2026-12-02', end: '2026-12-03', half: 'none', reason: 'Family' } as const
  const { id, rev } = await company.as('rafi').rpc('time.leave.request', leave)
  // The decision passes on the rev that the request returned, as the state which the manager has
  // seen.
  await company.as('tanvir').rpc('time.leave.decide', id, 'approve', '', { seen: rev })
  // it ends before the weekend
  const away = / is away on Wed 2 Dec 2026 \(casual leave\), and back on (Sat 5|Sun 6) Dec 2026\./
  expect(await today('tanvir', '2026-12-02')).toMatch(away)
  // still here today
  expect(await textOf('tanvir', 'person_day', { who, back: 'back' })).toMatch(
    / is on leave from Wed 2 Dec 2026, and back on (Sat 5|Sun 6) Dec 2026\./,
  )
  // With this setting Lipi learns that Rafi is away, but not why: the comma must follow the year
  // directly, where Tanvir's answer had "(casual leave)".
  await company.as('ayesha').rpc('time.settings.save', { scheduleAll: true })
  expect(await today('lipi', '2026-12-02')).toMatch(/ is away on Wed 2 Dec 2026, and back/)
})

test('birthdays are those that people share, holidays those of the days that were asked about', async () => {
  expect(await textOf('lipi', 'birthdays')).toMatch(/^No birthday/)
  // A birthday is shared as month and day without a year. From 1 Dec 2026 the next 20 December is
  // a Sunday of the same year.
  await company.as('rafi').rpc('time.birthday.share', '12-20')
  expect(await textOf('ayesha', 'birthdays')).toContain('**Rafi Islam**: Sun 20 Dec')

  const holiday = { day: '2027-01-10', name: 'Founding day', kind: 'company' } as const
  await company.as('ayesha').rpc('time.holidays.save', holiday)
  // The period crosses the new year, so dates in it belong to two different years.
  const when = { from: '2026-12-28', to: '2027-01-15', label: 'then' }
  expect(await textOf('rafi', 'holidays', { when })).toContain('Sun 10 Jan 2027**: Founding day')
  const january = { from: '2027-01-01', to: '2027-01-31', label: 'in January' }
  // January 2027 has 31 days. Its five Fridays, the 1st, 8th, 15th, 22nd and 29th, leave 26, and
  // the holiday on Sunday the 10th leaves 25.
  expect(await textOf('rafi', 'open_days', { when: january })).toMatch(
    /^\*\*25 working days\*\* in January\. Closed on:\n(- Fri .*\n)+- Sun 10 Jan 2027: Founding day\n/,
  )
  const year = { from: '2026-01-01', to: '2026-12-31', label: 'this year' }
  // "left" keeps only what is still to come, so from December on May Day must be gone although the
  // period covers the whole year.
  expect(await textOf('rafi', 'holidays', { when: year, about: 'left' })).not.toContain('May Day')
  await company.as('rafi').rpc('time.birthday.share', '01-03')
  // The period begins in 2026, but 3 January falls into it only in 2027, so the year can't be
  // taken from its first day.
  expect(await textOf('ayesha', 'birthdays', { when })).toContain('**Rafi Islam**: Sun 3 Jan')
})

test('what waits for an answer is told to whoever can give it', async () => {
  await company.as('rafi').rpc('docs.request.ask', 'custom', { what: 'Letter to the bank' }, '')
  expect(await textOf('farhana', 'approvals_waiting')).toMatch(/^1 thing waits.*\n.*Rafi Islam/)
  expect(await textOf('rafi', 'approvals_waiting')).toMatch(/^Nothing waits for your answer\./)
  // The thread is kept because the questions that follow, such as "which is the oldest?", make
  // sense only after this list.
  const { thread } = await runVexo(company, 'farhana', 'what waits for my approval')
  for (const text of ['which is the oldest?', 'sob cheye purono ta ke pathaise'])
    expect((await runVexo(company, 'farhana', { thread, text })).reply.text).toMatch(
      /^Waiting the longest, since .*\n.*Rafi Islam/,
    )
  // Declining is not done from the chat: the answer points to the request, which has to be opened
  // for that.
  for (const said of ["reject Rafi's letter", 'Rafi er letter ta batil koro']) {
    const { reply } = await runVexo(company, 'farhana', said)
    expect(reply.text).toMatch(/^Open it to decline it.*\n.*Rafi Islam/)
  }
  // no applicants
  for (const [said, told] of [
    ['decline the overtime request of Rafi', /^Nothing of Rafi Islam about overtime waits/],
    ['reject the bill from Jamuna', /^Nothing about bills, expenses or payments waits/],
    [
      "reject Rafi's accrual of 25000, there is no bill attached",
      /^Nothing of Rafi Islam about bills, expenses/,
    ],
    [
      'can u reject the expense claims above 10k that have no receipt',
      /^No expense claims of staff are kept/,
    ],
    ['turn down the quotation', /^I changed nothing/],
  ] as const)
    expect((await runVexo(company, 'farhana', said)).reply.text).toMatch(told)

  at('2026-12-01', '08:30')
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  at('2026-12-03', '12:00')
  await company.as('rafi').rpc('time.fix.request', '2026-12-02', '09:00', '18:00', 'Forgot my phone')
  // Both get the same name, so the id alone decides whose request is meant.
  const [rafi, lipi] = [company.ids.rafi, company.ids.lipi].map(id => ({ who: { id, name: 'They' } }))
  // Lipi has asked for nothing, so there must be no card, rather than one for Rafi's request.
  expect(await trySkill(company, 'tanvir', 'approvals_approve', lipi)).not.toHaveProperty('acts')
  // The right person with the wrong day: his request is about 2 Dec, and asking for 1 Dec must not
  // approve it.
  const another = { ...rafi, when: on('2026-12-01') }
  expect(await trySkill(company, 'tanvir', 'approvals_approve', another)).not.toHaveProperty('acts')
  const approval = await trySkill(company, 'tanvir', 'approvals_approve', { ...rafi, when: on('2026-12-02') })
  expect(approval?.acts).toMatchObject([{ fn: 'time.fix.decide', weight: 'danger' }])
  // Until this call the request is only proposed for approval. Rafi's own list then shows that the
  // decision reached him.
  await approval?.yes()
  expect(await company.as('rafi').rpc('time.fix.mine')).toMatchObject([{ status: 'approved' }])
})

test.each([
  ['friday off?', /^No holiday .* Fri 4 Dec.* It is a Friday, when you are closed\.$/],
  ['robibar chuti?', /^No holiday .* Sun 6 Dec.* You are open then\.$/],
  ['শুক্রবার ছুটি?', /when you are closed\.$/],
  ['when is eid ul adha', /^The Eid-ul-Azha holiday begins in /],
  ['ঈদুল ফিতরের ছুটি কবে থেকে', /^The Eid-ul-Fitr holiday begins in /],
  ['২০২৭ এ রোজার ঈদের ছুটি কবে থেকে', /^The Eid-ul-Fitr holiday begins in /],
  ['২০২৭ সালের ঈদের ছুটি কবে', /^2 Eid holidays in 2027:/],
  ['kurbani eid er chuti kobe', /^The Eid-ul-Azha holiday begins in /],
  ['pohela boishakh kobe', /^The Bengali New Year holiday begins in /],
  ['পহেলা বৈশাখে কি বন্ধ?', /^The Bengali New Year holiday begins in /],
])('“%s” is about days on which all are off', async (asked, told) => {
  // Eid-e-Miladunnabi is there as a decoy: its name begins with Eid too, but "2 Eid holidays in
  // 2027" counts only Eid-ul-Fitr and Eid-ul-Azha.
  for (const [day, name] of [
    ['2027-03-10', 'Eid-ul-Fitr'],
    ['2027-04-14', 'Bengali New Year'],
    ['2027-05-17', 'Eid-ul-Azha'],
    ['2027-08-15', 'Eid-e-Miladunnabi'],
  ] as const)
    await company.as('ayesha').rpc('time.holidays.save', { day, name, kind: 'company' })
  expect((await runVexo(company, 'rafi', asked)).reply.text).toMatch(told)
})

test('whoever does such work and is in on that day could stand in', async () => {
  const { rafi, lipi, tanvir } = company.ids
  company.inside(call => call.records(People).change(lipi, { managerId: tanvir }))
  const away = { who: { id: rafi, name: 'Rafi Islam' }, when: on('2026-12-02') }
  expect(await textOf('nila', 'stand_in', away)).toMatch(
    /Tanvir Ahmed.*decides who does(?:.*\n)+.*Lipi Akter/,
  )
  const leave = { who: { id: lipi, name: 'Lipi Akter' }, when: on('2026-12-02'), kind: 'sick leave' }
  // Recording the leave takes effect only with yes. With Lipi away on the same day nobody is left
  // to propose.
  await (await trySkill(company, 'farhana', 'leave_record', leave))?.yes()
  expect(await textOf('nila', 'stand_in', away)).toMatch(/Nobody with such work is to be there/)
})

test('of more than somebody reads at once the rest is told, and nobody far down the list is missed', async () => {
  at('2026-12-01', '08:30')
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  // All days asked about below must already lie behind, the last of them being 29 Dec.
  at('2026-12-30', '12:00')
  const { rafi, lipi, tanvir } = company.ids
  company.inside(call => call.records(People).change(lipi, { managerId: tanvir }))
  const askFor = (who: string, day: string) =>
    company.as(who).rpc('time.fix.request', day, '09:00', '18:00', 'Forgot my phone')
  // Adds 0 to 21 days to 1 Dec, which makes 22 requests from Rafi up to 22 Dec. With the one from
  // Lipi, 23 things wait for Tanvir.
  for (let day = 0; day < 22; day++) await askFor('rafi', addDays('2026-12-01', day))
  await askFor('lipi', '2026-12-29')
  const approvals = (who?: string) =>
    trySkill(company, 'tanvir', 'approvals_approve', {
      all: 'all',
      ...(who && { who: { id: who, name: 'They' } }),
    })
  // Without a word on which one is meant the skill asks back. 15 of the 23 are only counted, so
  // the question itself names eight.
  await expect(trySkill(company, 'tanvir', 'approvals_approve', {})).rejects.toMatchObject({
    slot: 'which',
    question: { question: expect.stringContaining('15 more things wait in Approvals') },
  })
  // Asked for all, one answer takes 20: 23 less 20 leaves 3, and for Rafi alone 22 less 20 leaves
  // 2. Lipi's single request must be found although it is the latest, so people are filtered
  // before the list is cut.
  expect(await approvals()).toMatchObject({ text: expect.stringMatching(/^3 more things wait in/) })
  expect((await approvals(lipi))?.acts).toHaveLength(1)
  expect((await approvals(rafi))?.text).toMatch(/^2 more things wait in/)
})

test.each([
  // an entry is no applicant
  ['ayesha', "reject rafi's repairs and upkeep entry, there is no voucher", /^Nothing of Rafi.*waits/],
])('%s hears of “%s” whose answer it waits for', async (who, text, answer) => {
  expect((await runVexo(company, who, text)).reply.text).toMatch(answer)
})

test('nobody corrects when they left on a day on which they never came', async () => {
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  // 27 Nov 2026 is a Friday, so there is neither a shift nor a check-in to which a check-out could
  // belong.
  const asked = { day: '2026-11-27', which: 'out', at: '18:00' }
  const told = await trySkill(company, 'rafi', 'attendance_correct', asked)
  expect(told?.text).toContain('you have no check-in on Fri 27 Nov 2026, a day off')
  expect(told?.acts).toBeUndefined()
})

test('a second correction of a day leaves what the first asked for, and says what it replaces', async () => {
  at('2026-12-01', '08:30')
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  at('2026-12-02', '12:00')
  const [rafi, tanvir, day] = [company.as('rafi'), company.as('tanvir'), '2026-12-01']
  // Tanvir enters a check-in at 08:46 and leaves the check-out empty. Each "in place of 08:46"
  // below goes back to this entry.
  await tanvir.rpc('time.attendance.edit', company.ids.rafi, day, '08:46', '', 'Gate log')
  // Prepares a correction, says yes to it and returns what its card showed. Day and Reason are
  // left out because they are the same each time.
  const correct = async (which: 'in' | 'out' | 'both', time: string) => {
    const asked = { day, which, at: time, why: 'The gate was closed' }
    const card = await trySkill(company, 'rafi', 'attendance_correct', asked)
    await card?.yes()
    return card?.acts?.[0]?.details.flatMap(({ k, v }) => (k === 'Day' || k === 'Reason' ? [] : `${k} ${v}`))
  }
  // Keeps only the part of each title after the date, and sorts it so that the order of the list
  // doesn't matter.
  const waiting = async () =>
    (await tanvir.rpc('waits.list', 'time.fix', {})).items.map(({ title }) => title.split('Dec: ')[1]).sort()

  const forgotten = trySkill(company, 'rafi', 'attendance_correct', { day, which: 'in', at: '09:00' })
  // whoever says that it is missing hears so before a time is asked for
  const missing = trySkill(company, 'rafi', 'attendance_correct', { day, which: 'in' })
  await expect(missing).rejects.toThrow('You did check in on 1 Dec, at 08:46, so nothing is missing.')
  await expect(forgotten).rejects.toThrow('You did check in on 1 Dec, at 08:46. To have that changed to')
  // a machine that has an earlier time took it: a card would only cost them that
  const why = "the machine didn't take it"
  // 09:00 is later than the recorded 08:46, so the machine did take a check-in and no card is
  // made. With 08:00, which is earlier, there is something to correct and a card comes.
  const there = await trySkill(company, 'rafi', 'attendance_correct', { day, which: 'in', at: '09:00', why })
  expect([there?.text, there?.acts]).toEqual([
    expect.stringMatching(/^Nothing is missing .* in at 08:46/),
    undefined,
  ])
  expect(
    (await trySkill(company, 'rafi', 'attendance_correct', { day, which: 'in', at: '08:00', why }))?.acts,
  ).toHaveLength(1)
  // No check-out was recorded, so nothing is named as replaced, unlike the check-in that follows.
  expect(await correct('out', '18:10')).toEqual(['Left 18:10'])
  expect(await correct('in', '08:00')).toEqual(['Came 08:00 in place of 08:46'])
  // The two corrections touch different halves of the day and wait side by side. Neither pushes
  // out the other.
  expect(await waiting()).toEqual(['in 08:00 in place of 08:46', 'out 18:10'])
  // This one covers both halves, so it takes the place of both waiting requests, and the card has
  // to say so for each.
  expect(await correct('both', 'came at 08:05 and left at 18:20')).toEqual([
    ...['Came 08:05 in place of 08:46', 'Left 18:20'],
    ...['Replaces in 08:00, asked for before', 'Replaces out 18:10, asked for before'],
  ])
  // Only the check-in changes now. The 18:20 from the request being replaced must be carried over,
  // or the check-out would be lost.
  await correct('in', '08:10')
  expect(await waiting()).toEqual(['in 08:10 in place of 08:46, out 18:20'])
  const last = (await rafi.rpc('time.fix.mine')).find(({ status }) => status === 'pending')
  // Withdrawn with undo, the last request gives way to the one it had replaced, so 08:05 is back
  // and 18:20 still stands.
  await rafi.rpc('time.fix.withdraw', last?.id as string, { undo: true })
  expect(await waiting()).toEqual(['in 08:05 in place of 08:46, out 18:20'])
})

test('what was prepared elsewhere and still waits for a yes is named with what waits', async () => {
  // The card is left without a yes. The questions below pass no thread, so they have to find it
  // from outside this conversation.
  const { thread } = await runVexo(company, 'rafi', 'I need casual leave from 6 to 10 December')
  const answered = async (text: string) => (await runVexo(company, 'rafi', text)).reply.text
  expect(await answered('what needs my yes?')).toMatch(
    /once you say yes on its card:\n- Ask for \d days of casual leave, in the conversation “I need casual/,
  )
  // Dropping the matter in its own thread must also take it off the list that is seen elsewhere.
  await runVexo(company, 'rafi', { thread, text: 'never mind' })
  expect(await answered('what needs my yes?')).not.toContain('Ask for')
})

test.each([
  ['only till tuesday', '6 Dec – 8 Dec'],
  ['sudhu monday', 'Mon 7 Dec'],
  ['till tuesday', '6 Dec – 8 Dec'],
  ['monday instead', 'Mon 7 Dec'],
  ['তার বদলে সোমবার', 'Mon 7 Dec'],
])('leave that was asked for is changed by “%s”', async (text, days) => {
  // 6 Dec 2026 is a Sunday and 10 Dec a Thursday. "Till tuesday" therefore keeps the start and
  // ends on 8 Dec, while a lone Monday becomes 7 Dec for both ends.
  const { thread, events } = await runVexo(company, 'rafi', 'I need casual leave from 6 to 10 December')
  const ids = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
  // The request has to be sent first. The next message then changes leave that exists, and not a
  // card still open.
  await runVexo(company, 'rafi', { thread, confirm: { ids, yes: true } })
  const { events: after } = await runVexo(company, 'rafi', { thread, text })
  // Exactly one card may come. A second one would mean that new leave is asked for beside the
  // change.
  const [card, ...others] = after.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(others).toEqual([])
  expect(card?.title).toMatch(/^Change your leave to/)
  expect(card?.args?.find(({ k }) => k === 'Days')?.v).toBe(days)
})

test('of whoever has left, attendance is that of their last month, and nothing of them is called secret', async () => {
  const { lipi } = company.ids
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  // In January, more than a month after Lipi's last day. A question without a period would
  // otherwise fall into a month in which she no longer worked.
  at('2027-01-12', '12:00')
  company.inside(call =>
    call.records(People).change(lipi ?? '', { status: 'Left', lastDay: '2026-12-03', signIn: false }),
  )
  const told = async (who: string, text: string) => (await runVexo(company, who, text)).reply.text
  expect(await told('farhana', 'how many days was Lipi absent?')).toMatch(
    /attendance in December 2026, their last month here:\n(- .*\n)*- Absent: on \d days/,
  )
  // Yesterday is 11 Jan, long after 3 Dec, so the true answer is that she has left and not that
  // she was absent or on time.
  for (const text of [
    'was Lipi late yesterday?',
    'when did Lipi leave?',
    'how much leave does Lipi have left?',
  ])
    expect(await told('farhana', text)).toMatch(/no longer works here: their last day was \*\*Thu 3 Dec 2026/)
  // Rafi hears that she has left, but in place of the date he is told who may see her attendance.
  expect(await told('rafi', 'was Lipi late yesterday?')).toMatch(
    /no longer works here\. Their attendance until then is for People admins to see/,
  )
})
