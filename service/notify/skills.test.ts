/*
 * Gives somebody an issue, asks in words for that person's notifications, marks them read and asks
 * again. Each test has a company of its own.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('new notifications are told with a way to what they are about, until they are read', async () => {
  const [ayesha, rafi] = [company.as('ayesha'), company.as('rafi')]
  await ayesha.rpc('projects.start')
  const { id } = await ayesha.rpc('projects.issue.save', {
    title: 'Paint the wall',
    assigneeId: company.ids.rafi,
  })
  await company.pass({ minutes: 5 })
  // A function, as the same words are asked before and after reading.
  const ask = async () => (await runVexo(company, 'rafi', 'show my notifications')).reply
  const { text, links } = await ask()
  // The count is anchored at the start, so a second unread notification would fail here.
  expect(text).toMatch(/^1 new notification:\n- .*Paint the wall/)
  expect(Object.values(links ?? {})).toContainEqual({ page: 'projects.issue', params: { id } })
  await rafi.rpc('notify.read', 'all')
  expect((await ask()).text).toMatch(/^You have read everything/)
})
