/*
 * Checks that a message sent right after a question about another day carries that day. For a day
 * gone by, it is added to what was so; for a coming one, to whether somebody can come. Both texts
 * go on one thread, since the day is taken from the turn before.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true })
})
afterAll(() => company.close())

test.each([
  ['tell tanvir I was here, he even saw me', 'I was here on 29 Nov, you even saw me.'],
  ['tell tanvir there was a traffic jam', 'There was a traffic jam on 29 Nov.'],
  ['tanvir ke bolo ami to chilam', '29 Nov: ami to chilam.'],
  // these say themselves when it was, or are about now
  ['tell tanvir I was here on Monday', 'I was here on Monday.'],
  ['tell tanvir I need thread', 'I need thread'],
])('after a question about 29 November, “%s” reads “%s”', async (text, message) => {
  const { thread } = await runVexo(company, 'rafi', 'was I absent on 29 november?')
  const { events } = await runVexo(company, 'rafi', { thread, text })
  const said = events.flatMap(event =>
    event.t === 'confirm' ? event.args?.find(({ k }) => k === 'Message')?.v : [],
  )
  // A list of exactly one: a second confirmation, or one without a message, would fail here too.
  expect(said).toEqual([message])
})

// The date goes in where the first clause ends, so before “, my son is ill”. In Bangla it stands
// in front with a colon. “On Monday” names its own day and gets no second one.
test.each([
  [
    "tell tanvir I can't come that early, my son is ill",
    "I can't come that early on 7 Mar 2027, my son is ill.",
  ],
  ['tanvir ke bolo ami ashte parbo na', '7 Mar 2027: ami ashte parbo na.'],
  ["tell tanvir I can't come on Monday", "I can't come on Monday."],
  ["tell tanvir I'll be there in 5 minutes", "I'll be there in 5 minutes."],
])('after a question about 7 March, “%s” reads “%s”', async (text, message) => {
  const { thread } = await runVexo(company, 'rafi', 'do I work on 7 march 2027?')
  const { events } = await runVexo(company, 'rafi', { thread, text })
  const said = events.flatMap(event =>
    event.t === 'confirm' ? event.args?.find(({ k }) => k === 'Message')?.v : [],
  )
  expect(said).toEqual([message])
})
