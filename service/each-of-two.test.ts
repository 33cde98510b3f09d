/*
 * Puts two things into one sentence, in several languages and spellings, and checks that the
 * answer covers both. One company serves all the cases, set up with the customers, leads and
 * issues they name. `answerTo` asks as Ayesha and joins the reply with the titles that wait for a
 * yes, so one pattern can check either.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openBooks } from './money/testing'
import { openStaffedCompany, runVexo, type StaffedCompany } from './testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  const { rpc } = company.as('ayesha')
  for (const name of ['Jamuna Stores', 'Nakshi Bazar']) await rpc('acc.party.add', { name, role: 'customer' })
  for (const [name, phone] of [
    ['Rokhsana Parvin', '01711000001'],
    ['Faisal Chowdhury', '01711000002'],
  ] as const)
    await rpc('leads.add', { name, phone, channel: 'Referral' })
  const { id: teamId } = await rpc('projects.team.save', { name: 'Operations', key: 'OPS' })
  // Saved one after another, since the patterns count on the numbers: the care labels are OPS-1,
  // the fire doors OPS-3.
  for (const title of [
    'Care labels in Norwegian',
    'Packing list and carton marks',
    'Fire doors and exit signs',
  ])
    await rpc('projects.issue.save', { teamId, title })
})
afterAll(() => company.close())

async function answerTo(text: string) {
  const { reply, events } = await runVexo(company, 'ayesha', text)
  // Titles go on lines of their own, which the line breaks in the patterns rely on.
  return [reply.text, ...events.flatMap(event => (event.t === 'confirm' ? event.title : []))].join('\n')
}

test.each([
  ['what do jamuna and nakshi owe us together', /Jamuna Stores.*Nakshi Bazar/s],
  ['jamuna ar nakshi er kache koto pai', /Jamuna Stores.*Nakshi Bazar/s],
  ['জামুনা আর নকশীর কাছে কত টাকা পাই', /Jamuna Stores.*Nakshi Bazar/s],
  ['does jamuna or nakshi owe us more', /Jamuna Stores.*Nakshi Bazar/s],
  ['what do jamuna and aarong owe us', /Jamuna Stores.*can't find “aarong”/s],
  ['number of rokhsana and faisal', /01711000001.*01711000002/s],
  ['travel e koto gelo november e, ar rent e', /travel.*rent/is],
  ['give the care labels and the packing list to rafi', /Give OPS-1 to Rafi Islam\nGive OPS-2 to Rafi Islam/],
  [
    'move the care labels and the packing list to 10 january',
    /OPS-1 due Sun 10 Jan 2027\n.*OPS-2 due Sun 10 Jan/,
  ],
])('“%s” is about both', async (text, both) => expect(await answerTo(text)).toMatch(both))

// The `$` has no `m` flag, so a second title after OPS-3 would fail this.
test('one name with “and” in it is one thing', async () =>
  expect(await answerTo('give fire doors and exit signs to rafi')).toMatch(/Give OPS-3 to Rafi Islam$/))
