/*
 * Puts questions to the assistant as different people and matches its replies against patterns.
 * The rows share one company that is set up once, and several hold only because of what is
 * prepared there, so a change to the setup can break a row far below.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from './testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  // Somebody who left, for the row in which a task is meant for Jubayer.
  company.add({ name: 'Jubayer Alam', role: 'member', status: 'Left' })
  company.add({ name: 'Mita Das', role: 'member', gender: 'Female' })
  const { rpc } = company.as('ayesha')
  await rpc('time.settings.save', { attendanceOn: true })
  // The rows about yesterday rest on this day: Lipi is the one person in time, and leaves at
  // 18:00.
  await rpc('time.attendance.edit', company.ids.lipi, '2026-11-30', '09:00', '18:00', 'The clock was wrong')
  // The notice asks to be acknowledged by a day, which is what Rafi finds when he asks what he has
  // to sign or read.
  await rpc('notices.save', {
    ...{
      title: 'Visitors sign in',
      body: 'At the gate',
      kind: 'general',
      level: 'important',
      audience: { everyone: true },
    },
    ...{
      startsAt: '',
      endsAt: '2026-12-08T04:00:00.000Z',
      ackBy: '2026-12-05',
      needsSign: false,
      sendEmail: false,
    },
    ...{ pinned: false, eventAt: '', eventPlace: '', holidayDay: '', draft: false },
  })
})
afterAll(() => company.close())

// what was told was untrue for whoever asks, left out what decides, or answered something else
test.each([
  ['lipi', 'how do i check in in the morning?', /press “Check in”(?!(?:.|\n)*your manager)/],
  ['lipi', 'can i check in from home?', /tell your manager before/],
  ['lipi', 'what if i forget to check in?', /^If you forget, tell me/],
  ['rafi', 'i want to complain about tanvir', /^I'm sorry(?:.|\n)*Farhana Akter/],
  ['rafi', 'who do i ask about harassment?', /^I'm sorry/],
  ['rafi', 'how many days before do i have to ask for leave?', /^No rule here/],
  ['rafi', 'is there anything i have to sign or read?', /Visitors sign in\S*, a notice/],
  ['ayesha', 'who leads other people here?', /^\*\*2 people\*\* lead others:\n.*Nila Das.*\n.*Tanvir Ahmed/],
  ['ayesha', 'when did lipi leave yesterday?', /left at 18:00/],
  ['ayesha', 'how many people came on time yesterday?', /^1 person came in time/],
  ['ayesha', 'make a task for jubayer to check the lights', /^\S+ ?\S+ no longer works here/],
  ['ayesha', 'how many tasks were finished next week?', /^Nobody has finished anything next week yet/],
  ['ayesha', 'how many women work here?', /^\*\*\d+\*\* of the \d+ people/],
])('%s hears on “%s” what holds for them', async (who, text, told) => {
  // Some patterns also say what must be absent: the first fails if “your manager” follows anywhere
  // after “Check in”, even on a later line.
  expect((await runVexo(company, who, text)).reply.text).toMatch(told)
})
