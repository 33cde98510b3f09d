/*
 * Types wishes to be left alone into the assistant and looks at what it offers to confirm or asks
 * back. All tests share one company and stop before anything is confirmed, so none of them puts a
 * number on the list for the next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  // The two leads share a surname on purpose: “Kabir Khan” leads to one number, “Khan” to two.
  await rpc('leads.add', { name: 'Kabir Khan', phone: '01711000001', channel: 'Referral' })
  await rpc('leads.add', { name: 'Lina Khan', phone: '01711000002', channel: 'Referral' })
})
afterAll(() => company.close())

test.each([
  'never call 01918870342 again',
  "don't write to 01918870342 any more",
  "please don't call 01918870342 anymore",
  "don't send 01918870342 any more messages",
  'stop calling 01918870342',
  '01918870342 ke ar call diben na',
  '01918870342 e ar call korben na',
  '01918870342 নম্বরে আর ফোন দিও না',
])('“%s” is a wish to be kept', async text => {
  // A typed number isn't looked up among people, so the title repeats it as it is. Comparing the
  // whole list also proves that just one thing is offered.
  const { events } = await runVexo(company, 'ayesha', text)
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([
    'Never call or write to 01918870342 again',
  ])
})

test('whoever is named is left alone by their number, and nobody where it isn’t known', async () => {
  const named = await runVexo(company, 'ayesha', 'never call Kabir Khan again')
  expect(named.events).toContainEqual(
    expect.objectContaining({
      t: 'confirm',
      title: 'Never call or write to Kabir Khan again',
      args: [{ k: 'Phone number or e-mail', v: '01711000001' }],
    }),
  )
  // Sorted, so that the order in which the leads are found doesn't matter.
  const both = await runVexo(company, 'ayesha', 'never call Khan again')
  expect(both.reply.ask?.questions[0]?.options.map(({ label }) => label).sort()).toEqual([
    '01711000001',
    '01711000002',
  ])
  const unknown = await runVexo(company, 'ayesha', 'never call Zenith Mills again')
  expect(unknown.reply.ask?.questions[0]?.question).toMatch(/^I can't find “Zenith Mills”/)
  // who can't put them on the list hears that they aren't
  const { reply } = await runVexo(company, 'rafi', 'never call Kabir Khan again')
  expect(reply.text).toMatch(/^I noted nothing/)
})
