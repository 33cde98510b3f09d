/*
 * Checks the yearly count of joiners against a company whose clock stands at 20 December 2026, and
 * that guests get no such count.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openTestCompany, type TestCompany } from '../testing'
import { People } from './people'

let company: TestCompany
beforeEach(() => {
  company = openTestCompany({ now: '2026-12-20T04:00:00Z' })
})
afterEach(() => company.close())

test('a year tells who joined in it so far, and tells guests nothing of the company', async () => {
  // One day too early, the first day of the year, today, and a day still to come: only Rafi and
  // Lipi count, which makes 2.
  const starts = { nila: '2025-12-31', rafi: '2026-01-01', lipi: '2026-12-20', kamal: '2026-12-28' }
  for (const [name, startDate] of Object.entries(starts)) {
    const { id } = company.add({ name, role: 'member' })
    company.inside(call => call.records(People).change(id, { startDate, status: 'Active' }))
  }
  company.add({ name: 'Auditor', role: 'guest' })
  expect(await company.as('nila').rpc('year.summary', 2026)).toMatchObject({ company: { joined: 2 } })
  expect(await company.as('auditor').rpc('year.summary', 2026)).not.toHaveProperty('company')
})
