/*
 * Puts questions about coming days to the assistant in English, Bangla and romanised Bangla, and
 * checks which date and which kind of answer come back. The tests share one company, opened once
 * with attendance switched on, so anything a test changed would still be there for the next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

// Tue 1 Dec 2026
let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
})
afterAll(() => company.close())

const answer = async (who: string, text: string) => (await runVexo(company, who, text)).reply.text

// The pattern ends in S because the questions ask about Sunday or Saturday.
test.each(['রোববার কে কে আসবে', 'robibar ke ke asbe', 'who is coming on sunday', 'shonibar koyjon asbe'])(
  '%s: those who work then, not those on leave',
  async asked => expect(await answer('tanvir', asked)).toMatch(/^\d+ people work on S/),
)

test.each(['who is in my team on sunday?', 'amar team e robibar ke ke ache'])(
  '%s: those of the Sunday to come',
  async asked => expect(await answer('tanvir', asked)).toMatch(/^\d+ pe\S+ works? in your team on Sun 6 Dec/),
)

test.each(['robibar ke ke asbe na', 'who is off on sunday'])('%s: those on leave', async asked =>
  expect(await answer('tanvir', asked)).toMatch(/on leave/),
)

// Seen from Tue 1 Dec, the Saturday behind is 28 Nov. Without a past verb the same word means a
// day to come, for which nothing is planned.
test.each([
  ['shonibar overtime ase naki amader', /isn't planned here/],
  ['is overtime on for sunday?', /isn't planned here/],
  ['শনিবার কি আমাদের ওভারটাইম আছে?', /isn't planned here/],
  ['was there overtime on saturday?', /28 Nov/],
  ['shonibar ke ke overtime korse', /28 Nov/],
])('%s: overtime lies ahead unless a verb looks back', async (asked, told) =>
  expect(await answer('rafi', asked)).toMatch(told),
)

test('no leave on a Friday isn’t taken for work', async () => {
  expect(await answer('tanvir', 'who is off on friday')).toMatch(/You are closed that day\.$/)
  expect(await answer('rafi', 'shukrobar chuti naki')).toMatch(/Fri 4 Dec: off|closed|don.t work/)
})

// Here a past verb must not pull the date back: Saturday is 5 Dec, not 28 Nov.
test.each([
  ['did i approve rafis leave on 2 jan?', '2 Jan 2027'],
  ["was rafi's leave on saturday approved", 'Sat 5 Dec'],
  ['did rafi get leave for 2 january', '2 Jan 2027'],
  ['rafir 2 jan er chuti ki ami dichi', '2 Jan 2027'],
  ['আমি কি রাফির ২ জানুয়ারির ছুটি দিয়েছি', '2 Jan 2027'],
])('%s: leave is granted before it begins', async (asked, day) =>
  expect(await answer('tanvir', asked)).toContain(day),
)
