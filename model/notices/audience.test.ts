/*
 * Sends audiences past three sample people to see who is reached, then checks when two audiences
 * count as equal.
 */
import { expect, test } from 'vitest'
import { type NoticeAudience, namesSomebody, resolveAudience, sameAudience } from './audience'

const person = (id: string, team = '', ...departmentIds: string[]) => ({ id, team, departmentIds })
/**
 * Two of them have an empty team, so `teams: ['']` must not reach Lipi.
 */
const PEOPLE = [person('rafi', 'Line 3', 'sewing'), person('lipi', '', 'sewing', 'stores'), person('nila')]

test.each([
  [{ everyone: true, except: ['lipi'] }, ['rafi', 'nila']],
  [{ departments: ['stores'], teams: ['Line 3'] }, ['rafi', 'lipi']],
  [{ teams: [''], people: ['nila', 'somebody else'] }, ['nila']],
  [{ departments: ['sewing'], except: ['rafi', 'lipi'] }, []],
  [{ except: ['rafi'] }, []],
] satisfies [NoticeAudience, string[]][])('%o reaches %o', (audience, reached) => {
  // Reached ids keep the order of `PEOPLE`, and an unknown id such as `somebody else` drops out.
  expect(resolveAudience(audience, PEOPLE).map(({ id }) => id)).toEqual(reached)
})

test('the order of names makes no other audience, and leaving people out names nobody', () => {
  // A missing list equals an empty one, and a missing `everyone` equals false.
  expect(sameAudience({ people: ['a', 'b'], teams: [] }, { people: ['b', 'a'], everyone: false })).toBe(true)
  expect(sameAudience({ people: ['a'] }, { people: ['a'], except: ['b'] })).toBe(false)
  expect(namesSomebody({ except: ['a'] })).toBe(false)
})
