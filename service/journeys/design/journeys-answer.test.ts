/*
 * Checks who is told about jobs and about what they can give to new people, by asking the same
 * thing as different people before and after a job changes.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, outcome } from '../../testing'
import { aJob, openJob } from '../../testing-hiring'

let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('what a job can give is told only to those who have a part in one', async () => {
  // Reduces the answer to one word, since only whether it is given matters here.
  const options = (who: string) =>
    outcome(
      company
        .as(who)
        .rpc('hiring.onboarding.options')
        .then(() => 'told'),
    )
  expect([await options('farhana'), await options('nila')]).toEqual(['told', 'forbidden'])
  // The job gives nila a part in hiring and rafi none, so only her answer changes.
  await openJob(company, company.ids.nila)
  expect([await options('nila'), await options('rafi')]).toEqual(['told', 'forbidden'])
})

test('who builds courses hears of no job before it is published, as it may be their own', async () => {
  const { rpc } = company.as('ayesha')
  const { id } = await rpc('hiring.job.save', aJob(company.ids.nila, { title: 'Line chief' }))
  const told = async (who: string) =>
    (await company.as(who).rpc('training.jobs')).jobs.map(({ title }) => title)
  // The job is still a draft: its manager sees it, and tanvir doesn't.
  expect([await told('tanvir'), await told('nila')]).toEqual([[], ['Line chief']])
  await rpc('hiring.job.publish', id)
  expect(await told('tanvir')).toEqual(['Line chief'])
})
