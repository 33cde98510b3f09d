/*
 * Holds the assistant's list of pages against the navigation of the app. One test looks for pages
 * that the list lacks; the other asks the assistant to open each listed page as various people,
 * and compares its answer with what the app's own access check says of their boot data. All cases
 * share one staffed company.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { modules } from '../client/modules'
import { allows } from '../client/shell/navigation/access'
import { assembleNavigation } from '../client/shell/navigation/navigation'
import type { AccessRules } from '../model/access'
import { PAGES } from '../service/assistant/pages'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../service/testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const navigation = assembleNavigation(modules)

test('the assistant knows every page of the navigation by its name', () => {
  // nobody of a company asks for what operators alone open
  const entries = navigation.entries.filter(({ page }) => page !== 'ops')
  const rows = entries.flatMap(entry => [entry, ...(entry.children ?? [])])
  // Entries without a page of their own pass; the others are collected by name, so that a failure
  // shows which are missing.
  const unnamed = rows.flatMap(({ page }) => (page && !PAGES[page] ? page : []))
  expect(unnamed).toEqual([])
})

/** What somebody may do beside what their role says. */
const RULES: [who: keyof StaffedCompany['ids'] | 'adnan', areas: AccessRules['areas']][] = [
  ['ayesha', {}],
  ['farhana', {}],
  ['tanvir', {}],
  ['rafi', {}],
  ['adnan', {}],
  ['lipi', { accounting: 'view', time: 'off', people: 'admin' }],
  ['lipi', { accounting: 'admin', projects: 'off', insights: 'lead' }],
  ['lipi', { people: 'lead', time: 'lead', docs: 'off' }],
]

test.each(RULES)(
  'the assistant leads %s, with %j, to those pages that the app opens for them',
  async (who, areas) => {
    // The rules must be saved before lipi's boot is read, since the expected answers are worked
    // out from it.
    if (who === 'lipi')
      await company.as('ayesha').rpc('people.access.rules', company.ids.lipi, { areas, deny: [] })
    const boot = await company.as(who).rpc('boot')
    for (const page of Object.keys(PAGES)) {
      const { text } = (await trySkill(company, who, 'open_page', { page })) ?? {}
      // The page stands in both pairs so that a failure names it. An answer without text gives
      // undefined, which matches neither true nor false and so fails.
      expect([page, text?.startsWith('Here it is')]).toEqual([page, allows(navigation, boot, page)])
    }
  },
)
