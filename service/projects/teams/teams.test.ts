/*
 * Checks that people keep their sight of a team's work when the department or profile that gave it
 * to them is deleted. One team is tied to the Sales department, the other opens its work to that
 * department, a profile and one named person. The test compares who sees each team before and
 * after both are removed.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { NO_RULES } from '../../../model/access'
import { openStaffedCompany, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('whoever sees work through a department or a role still does when that is removed', async () => {
  const { rafi, lipi, tanvir } = company.ids
  const owner = company.as('ayesha')
  const depts = await owner.rpc('people.depts.save', { name: 'Sales', headId: '' })
  const sales = depts.at(-1)?.id ?? ''
  await owner.rpc('people.depts.members', sales, [rafi])
  const { profiles } = await owner.rpc('people.profile.save', {
    name: 'Engineer',
    about: '',
    color: 'blue',
    baseRole: 'member',
    leads: 'Off',
    compliance: 'off',
    caps: [],
    rules: NO_RULES,
  })
  const engineer = profiles[0]?.id ?? ''
  await owner.rpc('people.profile.apply', [lipi], engineer)

  // Tanvir is named directly, beside the two indirect ways, so the Website team covers all three.
  const see = { mode: 'custom' as const, depts: [], roles: [], profiles: [], people: [tanvir] }
  const { id: own } = await owner.rpc('projects.team.save', { name: 'Sales', key: 'SAL', dept: 'Sales' })
  const { id: open } = await owner.rpc('projects.team.save', {
    name: 'Website',
    key: 'WEB',
    see: { ...see, depts: ['Sales'], profiles: [engineer] },
  })
  // Sorted, so that the later comparison is about who sees a team and not about the order they are
  // listed in.
  const seenBy = async () => {
    const { teams } = await owner.rpc('projects.visibility')
    return Object.fromEntries(teams.map(({ id, seenBy }) => [id, [...seenBy].sort()]))
  }
  const before = await seenBy()
  // Makes sure that both indirect ways work to begin with; otherwise two equally empty lists would
  // pass below.
  expect([before[own], before[open]]).toMatchObject([
    expect.arrayContaining([rafi]),
    expect.arrayContaining([rafi, lipi, tanvir]),
  ])
  expect(await owner.rpc('people.depts')).toMatchObject([{ name: 'Sales', teamName: 'Sales' }])

  await owner.rpc('people.depts.remove', sales)
  await owner.rpc('people.profile.delete', engineer)
  expect(await seenBy()).toEqual(before)
  const { teams } = await owner.rpc('projects.visibility')
  // The audience names neither any more, so the unchanged result above can't come from leftover
  // references to them.
  expect(teams.find(({ id }) => id === open)?.see).toMatchObject({ depts: [], profiles: [] })
})
