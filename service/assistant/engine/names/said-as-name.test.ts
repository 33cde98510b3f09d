/*
 * Checks whether a word shared with a project title narrows a question about late work to that
 * project. Two late tasks are saved, one inside the project and one outside it, so the outside one
 * shows in the reply exactly when no project was read into the question.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const { id: teamId } = await rpc('projects.team.save', { name: 'Operations', key: 'OPS' })
  const { id: projectId } = await rpc('projects.project.save', { name: 'Open the sixth floor', teamId })
  const late = { teamId, assigneeId: company.ids.rafi, due: '2026-11-20' }
  await rpc('projects.issue.save', { ...late, title: 'Fire doors', projectId })
  await rpc('projects.issue.save', { ...late, title: 'Care labels' })
})
afterAll(() => company.close())

// A lone “open” is one common word out of a longer title and leaves the question about all work,
// while “sixth floor” gives two telling words and counts as the name.
test.each([
  ['which open tasks are overdue', true],
  ['any open work that is late?', true],
  ['কোন কোন কাজের সময় পার হয়ে গেছে?', true],
  ['which tasks of the sixth floor are late', false],
  ['which tasks of Open the sixth floor are overdue', false],
])('“%s” is about all late work: %s', async (text, isAll) => {
  const { reply } = await runVexo(company, 'ayesha', text)
  expect(reply.text).toContain('Fire doors')
  expect(reply.text.includes('Care labels')).toBe(isAll)
})
