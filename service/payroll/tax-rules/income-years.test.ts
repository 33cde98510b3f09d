/*
 * Checks that tax rules can be saved for 2026-27 but not for 2077-13, where 13 isn't the year that
 * follows 77.
 */
import { expect, test } from 'vitest'
import { openTestCompany, outcome } from '../../testing'

test('rules are kept for income years alone', async () => {
  const company = openTestCompany()
  const owner = company.as('ayesha')
  const rules = (await owner.rpc('payroll.tds.rules')).years.at(-1)
  const save = (fy: string) => outcome(owner.rpc('payroll.tds.rules.save', fy, rules as never))
  expect(await save('2077-13')).toBe('error')
  expect(await save('2026-27')).toMatchObject({ current: '2026-27' })
  company.close()
})
