import { afterEach, beforeEach, expect, test } from 'vitest'
import { outcome } from '../../testing'
import { type FilingCompany, openFilingCompany } from '../testing'

let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
})
afterEach(() => company.close())

test('moving a task or giving it away is no way to change what was paid', async () => {
  const { tanvir, rafi } = company.ids
  company.allow(tanvir, 'see_all', 'dates', 'assign')
  company.allow(rafi, 'upload')
  const task = await company.addTask(rafi)
  const change = (more: object) => outcome(company.as('tanvir').rpc('legacy:apiKxTask', task, more))
  expect(await change({ due: '2026-12-22', amt: 5 })).toBe('forbidden')
  expect(await change({ owner: tanvir, amt: 5 })).toBe('forbidden')
  expect(await change({ due: '2026-12-22', owner: rafi })).toBeNull()
})
