/*
 * Runs whole requests against a staffed company with three work items and one lead, to see that
 * loosely named things are found and near misses are left alone. The company is opened once and
 * shared, so what one case does is there for the next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const ayesha = company.as('ayesha')
  const { id: teamId } = await ayesha.rpc('projects.team.save', { name: 'Operations', key: 'OPS' })
  await ayesha.rpc('leads.add', { name: 'Bengal Catering', phone: '01711000001', channel: 'Referral' })
  // The near misses below lean on these titles: “spring shirt costing” shares two words with the
  // first one and still has to match nothing.
  for (const title of ['Costing for the spring polo', 'Fire doors and exit signs', 'Care labels'])
    await ayesha.rpc('projects.issue.save', { teamId, title })
})
afterAll(() => company.close())

test.each([
  ['spring polo er costing ta robibar e niye jao', 'item_due', 'Costing for the spring polo'],
  ['fire door er kaj ar 2 din lagbe', 'item_due', 'Fire doors'],
  ['কেয়ার লেবেলের কাজটা শেষ', 'item_status', 'Care labels'],
  ['add a note on the fire doors thing: the officer comes back', 'item_note', 'Fire doors'],
  ['give bengal catering to ayesha', 'lead_assign', 'Bengal Catering'],
])('“%s” is about what is called so', async (text, skill, named) => {
  const run = await runVexo(company, 'ayesha', text)
  // Exactly one skill may answer; a second one beside the right one fails the case as well.
  expect(answeredBy(company, run)).toEqual([skill])
  expect(JSON.stringify(run.reply)).toContain(named)
})

// Negated, conditional and merely reported wishes, then names that fit in part: “Bengal Bakery”
// shares its first word with the lead Bengal Catering.
test.each([
  "don't move the spring polo to sunday",
  'if it rains, move the spring polo to sunday',
  'nobody has finished the fire doors',
  // others are called so
  'delete the spring shirt costing',
  'give Bengal Bakery to ayesha',
])('“%s” prepares nothing', async text => {
  const { events } = await runVexo(company, 'ayesha', text)
  // A reply in words is fine here; what must not come is a card to confirm or a deed.
  expect(events.filter(({ t }) => t === 'confirm' || t === 'act')).toEqual([])
})
