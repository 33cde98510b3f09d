/*
 * Checks that “the late one”, asked right after a project, means its overdue item and not a person
 * who came late. The project holds one item past its due date and one that is not, and the reply
 * has to name the first alone.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  const { tanvir, rafi } = company.ids
  const { id: teamId } = await rpc('projects.team.save', {
    ...{ name: 'Operations', key: 'OPS', extra: [rafi], leadId: tanvir },
  })
  const { id: projectId } = await rpc('projects.project.save', { name: 'Nordhem order', teamId })
  const add = (title: string, due: string) =>
    rpc('projects.issue.save', { teamId, projectId, title, due, assigneeId: rafi })
  // The dates lie far in the past and far ahead, so which item is late hardly depends on the day
  // the test takes for today.
  await add('Send the size set by courier', '2020-01-05')
  await add('Book the vessel', '2099-01-05')
})
afterAll(() => company.close())

test.each(['late ta kar kache', 'who has the late one', 'লেট কাজটা কার কাছে?'])(
  'after how a project stands, “%s” is about its late item, and nobody who came late',
  async text => {
    const { thread } = await runVexo(company, 'ayesha', { text: 'How is the project Nordhem order going?' })
    const { reply } = await runVexo(company, 'ayesha', { thread, text })
    expect(reply.text).toContain('Send the size set by courier')
    expect(reply.text).not.toContain('Book the vessel')
  },
)
