/*
 * Runs whole messages through the assistant against one shared company, to see that finished work
 * is offered as a change to Done while almost finished work is not.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await rpc('projects.team.save', { name: 'Operations', key: 'OPS', extra: [company.ids.rafi] })
  await company.as('rafi').rpc('projects.issue.save', { title: 'Count the cartons' })
})
afterAll(() => company.close())

// The titles after the text are the confirmations expected, in order; a row without them expects
// none. The last two only pass on the words "almost done", so they must still go through.
test.each([
  ['I finished OPS-1', 'Move OPS-1 to Done'],
  ['OPS-1 shesh', 'Move OPS-1 to Done'],
  ['I almost finished OPS-1'],
  ["I'm nearly done with OPS-1"],
  ["I've finished most of OPS-1"],
  ['I thought OPS-1 was done'],
  ['OPS-1 pray shesh'],
  ['OPS-1 ajke shesh korte parbo na'],
  ['OPS-1 প্রায় শেষ'],
  ['OPS-1 shesh hoy nai'],
  ['comment on OPS-1: almost done', 'Comment on OPS-1'],
  ['tell Lipi that OPS-1 is almost done', 'Write to Lipi'],
])('“%s” prepares: %s', async (text, ...titles) => {
  const { events, reply } = await runVexo(company, 'rafi', { text })
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(titles)
  // No confirmation could also mean the message wasn't understood, so the reply is checked as
  // well.
  if (!titles.length) expect(reply.text).toMatch(/doesn't sound done yet/)
})
