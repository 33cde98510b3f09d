import { afterEach, beforeEach, expect, test } from 'vitest'
import { openPayingCompany, type PayingCompany } from '../testing'
import { Lines, UncountedSheets } from './month-records'

const MONTH = '2026-10'
let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

test('a month counts nowhere as soon as it is voided, and its lines are marked while others save', async () => {
  const paid = async () => {
    const { rows } = await company.as('farhana').rpc('legacy:apiPayYear', '2026-07')
    return rows.length
  }
  const marked = () => company.inside(call => call.records(Lines).count({ isVoid: true }))
  await company.save(MONTH)
  expect(await paid()).toBe(4)
  await company.as('ayesha').rpc('payroll.void', MONTH, 'The wrong month')
  expect([await paid(), marked()]).toEqual([0, 0])
  const [voided] = (await company.as('farhana').rpc('payroll.history', MONTH)).items
  expect(voided).toMatchObject({ action: 'void', reason: 'The wrong month' })
  expect(voided?.changes.map(({ name }) => name)).toContain('Rafi Islam')

  await company.save(MONTH)
  expect(await paid()).toBe(4)
  await company.pass({ minutes: 1 })
  expect([await paid(), marked()]).toEqual([4, 4])
  expect(company.inside(call => call.records(UncountedSheets).count())).toBe(0)
})
