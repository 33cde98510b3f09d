/*
 * Checks who is shown papers that other modules filed, and that opening somebody's slip leaves a
 * trace. The setup files one paper per module into a company that all tests share, and then gives
 * out rights. The second test leans on the payroll paper from that setup, which is about nila.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { DocumentSource } from '../../model/documents/document'
import type { CompliancePermission } from '../../model/people/access-levels'
import type { Member } from '../kernel/caller'
import { Disclosures, People } from '../people'
import { openStaffedCompany, type StaffedCompany } from '../testing'
import { fileDocument } from './file-document'
import { logOpened } from './log-opened'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { ids } = company
  const modules: [DocumentSource, string][] = [
    ['accounting', ''],
    ['compliance', ''],
    ['payroll', ids.nila],
    ['hub', ''],
  ]
  company.inside(call => {
    // `owners` is the narrowest access, so a reader below owner gets these through a right in the
    // module, not through the access level. The title repeats the module, which lets the tests
    // compare titles.
    for (const [module, personId] of modules)
      fileDocument(call, { title: module, type: 'bill', access: 'owners', personId, module })
  })
  const may = (person: string, ...compliance: CompliancePermission[]) =>
    company.inside(call => call.records(People).change(person, { compliance }))
  may(ids.rafi, 'payroll')
  may(ids.tanvir, 'payroll')
  may(ids.lipi, 'see_all', 'records')
  const rules = (person: string, areas: object) =>
    company.as('ayesha').rpc('people.access.rules', person, { areas, deny: [] })
  await rules(ids.tanvir, { payroll: 'view' })
  await rules(ids.farhana, { accounting: 'view' })
})
afterAll(() => company.close())

test.each([
  ['farhana', ['accounting']],
  ['lipi', ['compliance']],
  ['rafi', ['payroll']],
  // whoever only looks at salaries sees no whole numbers, in files neither
  ['tanvir', []],
  ['ayesha', ['accounting', 'compliance', 'hub', 'payroll']],
])('%s sees papers of other modules as there', async (who, expected) => {
  const { items } = await company.as(who).rpc('documents.list', { type: 'bill' })
  expect(items.map(({ title }) => title).sort()).toEqual(expected)
})

test('whoever opens somebody’s slip is noted, as in Salary', async () => {
  const { items } = await company.as('rafi').rpc('documents.list', { module: 'payroll' })
  const { rafi, nila } = company.ids
  // Opens the paper as `who` and then counts all disclosures about nila, so counts add up from
  // call to call.
  const noted = (who: string) =>
    company.inside(call => {
      logOpened(call.inNameOf(call.member(who) as Member), items[0]?.id ?? '')
      return call.records(Disclosures).count({ person: nila })
    })
  // The order matters: nila opening her own slip adds nothing, then rafi adds one. The other way
  // round both counts would be 1.
  expect([noted(nila), noted(rafi)]).toEqual([0, 1])
})
