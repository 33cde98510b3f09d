/*
 * Checks how wrong or forgotten attendance times are put right, mostly through whole chat messages
 * and in places by calling a skill directly. Each test starts on 3 Dec 2026 with one entry for
 * Rafi on the day before, 09:15 to 15:00, which many of the messages refer to. A message leads
 * either to a question for what is still lacking, which a later message in the same thread can
 * answer, or to a card whose rows show the day, the time and the reason.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ArgsOf } from '../../../model/rpc'
import { openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../../testing'

let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
  // Has to come before the messages, since “yesterday” must mean 2 Dec, the day that gets the
  // entry below.
  company.clock.now = new Date('2026-12-03T06:00:00Z')
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  const { rafi } = company.ids
  await company.as('tanvir').rpc('time.attendance.edit', rafi, '2026-12-02', '09:15', '15:00', 'Gate log')
})
afterEach(() => company.close())

// Each message holds two times, and the one that agrees with the entry is the wrong one. In “from
// 3:00 to 6:45”, 3:00 is the 15:00 on record, so 6:45 is the new check-out and is read as 18:45.
test.each([
  ['my check in yesterday says 9:15 but I came at 8, correct it', '08:00'],
  ['my out time yesterday shows 3 pm, i worked until 5', '17:00'],
  ['yesterday my out time shows 3:00 but i stayed till 6:10 for the alteration work, fix it', '18:10'],
  ['system says i was late yesterday at 9:15, actually i was in at 7:55', '07:55'],
  ['correct my check out of yesterday from 3:00 to 6:45', '18:45'],
  ['amar kalker out time 3:00 dekhay, kintu ami 7 tay ber hoichi', '19:00'],
])('of “%s”, the time that was noted is the wrong one', async (asked, time) => {
  const { reply } = await runVexo(company, 'rafi', asked)
  // The question already names the corrected time, so only the reason is still open.
  expect(reply.ask?.questions[0]?.question).toContain(`To have that changed to ${time}, tell me why`)
})

// Today has no entry, so the first two are asked for a time. Yesterday has a check-in, so the
// third is told of it instead of being treated as if nothing were there.
test.each([
  ['gate e card marte bhule gechi ajke, ekhon ki korbo', /^At what time/],
  ['গেটে কার্ড মারতে ভুলে গেছি আজকে, এখন কী করবো', /^At what time/],
  ['i forgot to punch in yesterday, what should i do?', /^You did check in on 2 Dec, at 09:15/],
])('“%s” is a wish to have it put right', async (asked, question) => {
  const { reply, thread } = await runVexo(company, 'rafi', asked)
  expect(reply.ask?.questions[0]?.question).toMatch(question)
  if (!asked.includes('yesterday')) {
    // The answer gives only a time; that it is about today's check-in comes from the thread.
    const { events } = await runVexo(company, 'rafi', { text: '৮টায় ঢুকছিলাম, ঠিক করে দেন', thread })
    const [card] = events.flatMap(event => (event.t === 'confirm' ? [event.args] : []))
    expect(card).toContainEqual({ k: 'Came', v: '08:00' })
  }
})

// With the entry added below, 1 Dec has a check-in and no check-out, 2 Dec has both and 3 Dec has
// neither. A missing check-in therefore belongs to 3 Dec, while “left at 6” goes back to 1 Dec,
// the last day that was begun and not ended.
test.each([
  ['rafi', 'forgot my card, came at 8', 'Thu 3 Dec 2026'],
  ['rafi', "the machine didn't take my finger today, came at 8", 'Thu 3 Dec 2026'],
  ['rafi', 'card basay rekhe aschi, 8 tay dhuksi', 'Thu 3 Dec 2026'],
  ['rafi', 'আজ মেশিন ফিঙ্গার নেয় নাই, ৮টায় এসেছি', 'Thu 3 Dec 2026'],
  ['rafi', 'forgot to check out, left at 6', 'Tue 1 Dec 2026'],
  ['tanvir', 'rafi is here, his card is broken, put him in from 8', 'Thu 3 Dec 2026'],
])('%s says “%s”, which is of the last day that lacks it', async (who, asked, day) => {
  await company
    .as('tanvir')
    .rpc('time.attendance.edit', company.ids.rafi, '2026-12-01', '09:00', '', 'Gate log')
  const { events } = await runVexo(company, who, asked)
  const [card] = events.flatMap(event => (event.t === 'confirm' ? [event.args] : []))
  expect(card).toContainEqual({ k: 'Day', v: day })
})

// These say that a time is on record, so the search for a day without one doesn't apply. No day is
// named either, so it has to be asked for.
test.each([
  ['rafi', 'i was in at 8 but it shows 9:15, please correct it'],
  ['tanvir', 'rafi came at 8:05 but the machine says 9:15, please correct it'],
])('%s says “%s”, which is no day that lacks a time', async (who, asked) => {
  const { reply } = await runVexo(company, who, asked)
  expect(reply.ask?.questions[0]?.question).toBe('Which day?')
})

test('a correction that was withdrawn is told as such', async () => {
  const { rpc } = company.as('rafi')
  const { id } = await rpc('time.fix.request', '2026-12-02', '', '18:00', 'The phone was empty')
  // Withdrawing doesn't remove the correction from the list; it stays there with its new state.
  await rpc('time.fix.withdraw', id)
  const told = await trySkill(company, 'rafi', 'attendance_corrections', {})
  expect(told?.text).toMatch(/2 Dec.*18:00: withdrawn/)
})

// The reason is what follows the comma or “because”, without the request around it. “Please fix
// it” is a request too, so it must not end up as the reason.
test.each([
  ['correct my check-in yesterday to 8:00, I forgot my card', 'I forgot my card'],
  ['correct my check-in yesterday to 8:00 because the gate was closed', 'the gate was closed'],
  ['আমার গতকালের চেক ইন ৮টা করে দাও, কার্ড হারিয়ে গেছে', 'কার্ড হারিয়ে গেছে'],
  ['correct my check-in yesterday to 8:00, please fix it', undefined],
])('“%s” tells why', async (asked, reason) => {
  const { events } = await runVexo(company, 'rafi', asked)
  const [card] = events.flatMap(event => (event.t === 'confirm' ? [event.args] : []))
  // The card holds normalised text, and Bengali letters such as য় are stored differently before
  // and after NFKC, so the expected words are normalised as well.
  expect(card?.find(({ k }) => k === 'Reason')?.v).toBe(reason?.normalize('NFKC'))
})

test('what somebody was doing is why, and no question', async () => {
  // Gives day and time but no reason, so the thread is left waiting for one.
  const { thread } = await runVexo(
    company,
    'rafi',
    'my check in yesterday says 9:15 but I came at 8, correct it',
  )
  // It opens with “was”, as a question might, yet the whole sentence has to be kept as the reason.
  const text = 'was finishing the last bundle, machine was off at the gate'
  const { events } = await runVexo(company, 'rafi', { text, thread })
  const [card] = events.flatMap(event => (event.t === 'confirm' ? [event.args] : []))
  expect(card).toContainEqual({ k: 'Reason', v: text })
})

test('whoever is asked why may tell the right time instead', async () => {
  const { thread } = await runVexo(company, 'rafi', 'my check in yesterday says 9:15 but I came at 8, fix it')
  // The thread waits for a reason and gets a time. 07:50 replaces the 8 that was said before,
  // while “in place of” still names the 09:15 on record.
  const { events } = await runVexo(company, 'rafi', { text: 'ঠিক করে দেন, আমি ৭:৫০ এ এসেছি', thread })
  const [card] = events.flatMap(event => (event.t === 'confirm' ? [event.args] : []))
  expect(card).toContainEqual({ k: 'Came', v: '07:50 in place of 09:15' })
})

test('“before 8” is no time that anybody could enter', async () => {
  // “Before 8” gives a limit and not a time, so 08:00 must not be filled in; the question has to
  // come back to the exact time.
  const { reply } = await runVexo(company, 'rafi', 'গতকাল আমি ৮টার আগেই এসেছিলাম, কিন্তু দেরি দেখাচ্ছে')
  expect(reply.ask?.questions[0]?.question).toMatch(/^You did check in on 2 Dec.*what time was it\?$/)
})

test('an owner corrects their own times at once, and is offered to undo that where there is a time to put back', async () => {
  const { rpc } = company.as('ayesha')
  const day = '2026-12-02'
  // Reads the check-in as it stands on record, to tell what was really changed from what was only
  // proposed.
  const timeThen = async () => (await rpc('time.schedule.cell', company.ids.ayesha, day)).actual?.in
  const asked = { day, which: 'in', why: 'The machine was broken' }
  const first = await trySkill(company, 'ayesha', 'attendance_correct', { ...asked, at: '9:15' })
  // Ayesha has no check-in on that day yet, so there is no earlier time to go back to and no undo.
  expect(first?.acts?.map(({ title, undo }) => [title, undo])).toEqual([['Correct your check-in', undefined]])
  await first?.yes()
  // Now 09:15 is on record, so this second correction can offer to put it back.
  const second = await trySkill(company, 'ayesha', 'attendance_correct', { ...asked, at: '8:00' })
  await second?.yes()
  expect(await timeThen()).toBe('08:00')
  // The undo is data: the name of a procedure and its arguments. Calling it here does what
  // accepting the undo would do, and the check-in goes from 08:00 back to 09:15.
  const { fn, args } = second?.acts?.[0]?.undo ?? {}
  await rpc(fn as 'time.fix.request', ...(args as ArgsOf<'time.fix.request'>))
  expect(await timeThen()).toBe('09:15')
})

test('what is there already needs no correction', async () => {
  // “9:15” and the recorded 09:15 are the same time, so they must be compared as times and not as
  // they are written. The answer is then text alone, with no act to confirm.
  const asked = { day: '2026-12-02', which: 'in', at: '9:15', why: 'The gate was closed' }
  const told = await trySkill(company, 'rafi', 'attendance_correct', asked)
  expect([told?.text, told?.acts]).toEqual([
    expect.stringMatching(/^Nothing is missing .* in at 09:15/),
    undefined,
  ])
})

test('who could stand in is told with the leave that still waits for an answer', async () => {
  const when = { from: '2026-12-08', to: '2026-12-08', label: 'then' }
  // The yes only sends the request. Tanvir never decides on it, so it is still waiting when he
  // asks who could stand in.
  await (await trySkill(company, 'rafi', 'leave_request', { when, kind: 'casual' }))?.yes()
  const who = { id: company.ids.rafi, name: 'Rafi Islam' }
  const told = await trySkill(company, 'tanvir', 'stand_in', { who, when })
  expect(told?.text).toMatch(
    /^Rafi Islam asked for leave on Tue 8 Dec 2026, which still waits for an answer\./,
  )
  // A waiting request must not be reported as no leave at all.
  expect(told?.text).not.toContain('No leave of')
})
