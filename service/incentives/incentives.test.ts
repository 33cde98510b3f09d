import { afterEach, beforeEach, expect, test } from 'vitest'
import { emptyAudience, type SchemeBody } from '../../model/incentives/scheme'
import type { IncentiveStatement } from '../../model/incentives/statement'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeEach(async () => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('runs', async () => {
  const home = await company.as('ayesha').rpc('inc.home', '')
  expect(home).toMatchObject({ canEdit: true, total: 0 })
  expect(await outcome(company.as('adnan').rpc('inc.home', ''))).toBe('forbidden')
})
