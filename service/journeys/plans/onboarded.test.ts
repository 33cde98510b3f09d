/*
 * Checks through `hiring.analytics` that a plan is counted only for the hiring it belongs to, also
 * when somebody was hired twice. Hires are stored as approved applications and plans are put
 * straight into `Plans`, so no journey has to exist, and the figures are read again after each
 * change.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../../people'
import { openStaffedCompany } from '../../testing'
import { openJob, someApplication } from '../../testing-hiring'
import { Plans, type StoredPlan } from './plans'

let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('hiring counts how far its hires came in their onboarding, each time that they were hired', async () => {
  const { nila, rafi, lipi } = company.ids
  const job = await openJob(company, nila)
  const hire = (personId: string, decidedAt: string) =>
    someApplication(company, job.id, { status: 'approved', personId, decidedAt, submittedAt: decidedAt })
  await hire(rafi, '2026-11-10T04:00:00.000Z')
  await hire(lipi, '2026-11-10T04:00:00.000Z')
  const plan = (person: string, approvedOn: string, more: Partial<StoredPlan>) =>
    company.inside(call =>
      call.records(Plans).add({
        ...{ person, approvedOn, status: 'Active', signed: {}, journey: '', buddy: '', reviewer: '' },
        ...{ endedOn: '', closedUntil: '' },
        ...more,
      } as StoredPlan),
    )
  const { id } = plan(rafi, '2026-11-12', { signed: { L: '2026-11-20' } })
  // from the time that she worked here before
  plan(lipi, '2025-01-01', { status: 'Done' })
  const counted = async () => {
    const { quality } = await company.as('ayesha').rpc('hiring.analytics', {}, job.id, '')
    const [all] = quality.bySource
    return [all?.hires, all?.gateL, all?.planDone]
  }
  // Rafi's signed L makes the 1. Lipi's finished plan began on 2025-01-01, before her hiring of
  // 2026-11-10, so it adds nothing to the last figure.
  expect(await counted()).toEqual([2, 1, 0])
  company.inside(call => call.records(Plans).change(id, { status: 'Done' }))
  expect(await counted()).toEqual([2, 1, 1])

  // an earlier time, when nobody had a plan, has no part in it
  const formerStays = [{ from: '2025-02-01', to: '2025-12-31' }]
  company.inside(call => call.records(People).change(rafi, { formerStays, startDate: '2026-11-15' }))
  await hire(rafi, '2025-01-20T04:00:00.000Z')
  // Only the hires go from 2 to 3: Rafi's plan of 2026-11-12 began after the stay that ended on
  // 2025-12-31, so his hiring of January 2025 has no claim to it.
  expect(await counted()).toEqual([3, 1, 1])
})
