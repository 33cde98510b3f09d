/*
 * Pins down the wording of the audience summary: the two biggest groups by name, then how many are
 * left.
 */
import { expect, test } from 'vitest'
import { audienceSummary } from './audience-field'

test('people are summed up by team, or by department without one', () => {
  const person = (team: string, ...departmentIds: string[]) => ({
    ...{ id: '', name: '', title: '', team, departmentIds },
  })
  // Two people without a team fall under Sewing through 'd1'. The last one has neither team nor
  // department and makes up the third group, the "1 more team".
  const people = [person('Line 3', 'd1'), person('', 'd1'), person('', 'd1', 'd2'), person('')]
  expect(audienceSummary(people, [{ id: 'd1', name: 'Sewing', n: 3 }])).toBe(
    'Sewing 2, Line 3 1 and 1 more team',
  )
})
