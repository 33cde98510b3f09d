/*
 * Checks which pay is filled into letters, and for whom. It opens a graded company afresh for each
 * test, records raises on both sides of the present, and reads the values for the letters as two
 * different people.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../people'
import { type GradedCompany, openGradedCompany } from './testing'

let company: GradedCompany
beforeEach(async () => {
  company = await openGradedCompany()
})
afterEach(() => company.close())

test('an appointment letter knows what each of its readers earns, for those alone who see salaries', async () => {
  const { rafi, lipi } = company.ids
  await company.record(lipi, { gross: 45_000, reason: 'increment', effective: '2026-11-01' })
  await company.record(rafi, { gross: 50_000, reason: 'increment', effective: '2027-01-01' })
  const payFor = async (who: string) => {
    const values = await company.as(who).rpc('docs.private', 'appointment', [rafi, lipi])
    return [values[rafi]?.grossSalary, values[lipi]?.grossSalary]
  }
  // Lipi's raise from November counts already, while Rafi's from January doesn't yet.
  expect(await payFor('ayesha')).toEqual(['42000', '45000'])
  // whoever starts later reads what they will earn then
  company.inside(call => call.records(People).change(rafi, { startDate: '2027-01-05' }))
  // Rafi now begins on 5 January 2027, after the raise of 1 January, so the letter takes the pay
  // of that first day.
  expect(await payFor('ayesha')).toEqual(['50000', '45000'])

  // a People admin without a hand in salaries writes other letters, and finds no pay in them
  const { farhana } = company.ids
  const payInHers = async () => {
    const values = await company.as('farhana').rpc('docs.private', 'appreciation', [rafi], ['grossSalary'])
    return values[rafi]
  }
  expect(await payInHers()).toEqual({})
  company.inside(call => call.records(People).change(farhana, { compliance: ['payroll'] }))
  // The payroll duty alone opens the pay to her. It is 50000 because Rafi's later first day from
  // above still holds.
  expect(await payInHers()).toEqual({ grossSalary: '50000' })
  // Switching the payroll area off for her wins over the duty, which she still has.
  await company.as('ayesha').rpc('people.access.rules', farhana, { areas: { payroll: 'off' }, deny: [] })
  expect(await payInHers()).toEqual({})
})
