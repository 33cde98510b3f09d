/*
 * Runs whole messages through the assistant and checks what it offers or answers about handing out
 * leads. One company is opened for all the tests, with Tanvir given access to leads and two leads
 * added that belong to nobody. The tests on handing out look at the titles of the confirmations,
 * not at the leads afterwards.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await rpc('people.access.leads', company.ids.tanvir, 'Caller')
  for (const [name, phone] of [
    ['Noor Fashion', '01711000001'],
    ['Uttara Mart', '01711000002'],
  ] as const) {
    // Both leads have to be there before the first test, because the expected titles count “2 new
    // leads”. Only an answer that holds an id can be used for the assignment that follows.
    const added = await rpc('leads.add', { name, phone, channel: 'Referral' })
    await rpc('legacy:apiAssign', { [('id' in added && added.id) || '']: '' }, '')
  }
})
afterAll(() => company.close())

test.each([
  [
    'split the new leads between Tanvir and Ayesha',
    'Split 2 new leads between Tanvir Ahmed and Ayesha Rahman',
  ],
  [
    'new leads nobody has called yet? split them between Tanvir and Ayesha',
    'Split 2 new leads between Tanvir Ahmed and Ayesha Rahman',
  ],
  [
    'notun lead gula Tanvir ar Ayesha er moddhe vag kore dao',
    'Split 2 new leads between Tanvir Ahmed and Ayesha Rahman',
  ],
  ['give the leads without an owner to Tanvir', 'Give 2 new leads to Tanvir Ahmed'],
  ['notun je lead gula karo kache nai ogula Tanvir ke diye dao', 'Give 2 new leads to Tanvir Ahmed'],
])('“%s” gives out those that nobody has', async (text, title) => {
  // Events of other kinds become empty lists and vanish in flatMap. Comparing with a list of one
  // title also fails if a second confirmation turns up.
  const { events } = await runVexo(company, 'ayesha', text)
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([title])
})

test('a lead that is taken from one seller and given to another goes there', async () => {
  await runVexo(company, 'ayesha', 'give Uttara Mart to Tanvir')
  // The message names both sellers, and only the one after “give it to” may end up in the title.
  const { events } = await runVexo(company, 'ayesha', 'take Uttara Mart from Tanvir and give it to Ayesha')
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([
    'Give Uttara Mart to Ayesha Rahman',
  ])
})

test('of two sellers who were told, both are told again, and a lead has so many tries left', async () => {
  const asked = await runVexo(company, 'ayesha', 'how many calls did Tanvir and Ayesha make this month?')
  // “Those” means nothing without the question before it, so the thread of the first answer is
  // passed along.
  const { events } = await runVexo(company, 'ayesha', {
    text: 'and how many of those picked up?',
    thread: asked.thread,
  })
  const told = JSON.stringify(events)
  expect(told).toContain('Tanvir')
  expect(told).toContain('Ayesha')
  const tries = await runVexo(company, 'ayesha', 'how many more times should i try to call Noor Fashion?')
  // No test here logs a call with Noor Fashion, hence 0 made and 5 left.
  expect(tries.reply.text).toMatch(/Noor Fashion.*: 0 made, \*\*5 more\*\* to go/)
})
