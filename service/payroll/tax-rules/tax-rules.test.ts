/*
 * Takes one income year through a read, refused saves, a save, a stale save and a reset, in a
 * company opened anew for the test. Tanvir has the payroll right and Rafi just see_all, so the
 * same calls show who may change the rules and who may only read them.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('whoever looks after pay changes a year of tax rules, for everybody and until they go back', async () => {
  const { tanvir, rafi } = company.ids
  company.inside(call => {
    call.records(People).change(tanvir, { compliance: ['payroll'] })
    call.records(People).change(rafi, { compliance: ['see_all'] })
  })
  const [pay, other] = [company.as('tanvir'), company.as('rafi')]
  const { years, current, canEdit } = await pay.rpc('payroll.tds.rules')
  expect([current, canEdit]).toEqual(['2026-27', true])
  const rules = years.find(({ fy }) => fy === '2026-27')
  if (!rules) throw new Error('The current year is missing')
  // The fraction of 1 is there to be ignored: the saved year is expected to keep 1 / 3 and to take
  // the new cap.
  const next = {
    ...rules,
    thresholds: { ...rules.thresholds, general: 450_000 },
    exemption: { fraction: 1, cap: 600_000 },
  }
  expect(await outcome(other.rpc('payroll.tds.rules.save', '2026-27', next))).toBe('forbidden')
  // The last slab gets a width of 1, which leaves none to take the rest.
  const openEnded = { ...next, slabs: [...rules.slabs.slice(0, -1), [1, 0.3] as const] }
  expect(await outcome(pay.rpc('payroll.tds.rules.save', '2026-27', openEnded))).toBe('error')
  expect(await outcome(pay.rpc('payroll.tds.rules.save', '2026-13', next))).toBe('error')

  await pay.rpc('payroll.tds.rules.save', '2026-27', next)
  // Reads as Rafi, so the change is seen by somebody other than who saved it.
  const seen = async () => (await other.rpc('payroll.tds.rules')).years
  expect((await seen()).slice(0, 2)).toMatchObject([
    { fy: '2025-26', thresholds: { general: 350_000 } },
    {
      fy: '2026-27',
      thresholds: { general: 450_000 },
      exemption: { fraction: 1 / 3, cap: 600_000 },
      editedBy: 'Tanvir Ahmed',
    },
  ])
  // another screen that had been open since before
  expect(await outcome(pay.rpc('payroll.tds.rules.save', '2026-27', rules))).toBe('stale')
  expect(await outcome(other.rpc('payroll.tds.rules.reset', '2026-27'))).toBe('forbidden')
  await pay.rpc('payroll.tds.rules.reset', '2026-27')
  // The years were read before the first save, so being equal means the reset left nothing of the
  // edit.
  expect(await seen()).toEqual(years)
})
