/*
 * Checks that a loosely worded, misspelled question finds one item among thousands, and only for
 * somebody who may see it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'
import { Items } from './items'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const { tanvir, rafi } = company.ids
  const { id: teamId } = await rpc('projects.team.save', {
    ...{ name: 'Operations', key: 'OPS', extra: [rafi], leadId: tanvir, access: 'private' },
  })
  const { id } = await rpc('projects.issue.save', { teamId, title: 'Replace the boiler valve' })
  company.inside(call => {
    const items = call.records(Items)
    const { id: _, ...item } = items.need(id)
    // Numbers 2 to 2999 join OPS-1. Odd ones share "replace" with the question and even ones the
    // boiler, but only OPS-1 has the valve.
    for (let no = 2; no < 3000; no++)
      items.add({ ...item, no, title: no % 2 ? `Replace lamp ${no}` : `Clean boiler ${no}` })
  })
})
afterAll(() => company.close())

test('one item among thousands is found by its words, also misspelled, for those who may see it', async () => {
  const text = 'boilar er valve ta ki replace hoyeche?'
  // The space after the key keeps OPS-10 or OPS-1234 from passing for OPS-1.
  expect((await runVexo(company, 'tanvir', text)).reply.text).toContain('OPS-1 ')
  expect((await runVexo(company, 'lipi', text)).reply.text).not.toContain('OPS-1 ')
})
