/*
 * Checks that three ways to ask who sees whom agree: `scopeOf` for one person, `reachOf` as a
 * list, and `seeing` from the other side. Before each test a small company is built, with a circle
 * of managers, a second manager and an admin, and the test then takes each of them as the caller.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { ReadCall } from '../kernel/call'
import { openTestCompany, type TestCompany } from '../testing'
import { People } from './people'
import { reachOf, scopeOf, seeing } from './scope'

let company: TestCompany
let ids: Record<string, string>

beforeEach(() => {
  company = openTestCompany()
  const add = (name: string, role: 'admin' | 'manager' | 'member', managerId = '') =>
    company.add({ name, role, managerId }).id
  const nusrat = add('Nusrat Jahan', 'manager')
  const mita = add('Mita Das', 'manager', nusrat)
  const rafi = add('Rafi Ahmed', 'member', mita)
  ids = {
    nusrat,
    mita,
    rafi,
    omar: add('Omar Faruk', 'member', rafi),
    farhana: add('Farhana Islam', 'admin'),
  }
  // The circle can be closed only now, as both ids must exist first.
  company.inside(call => {
    // a circle, and somebody who also reports elsewhere
    call.records(People).change(nusrat, { managerId: mita })
    call.records(People).change(rafi, { otherManagerIds: [ids.farhana as string] })
  })
})
afterEach(() => company.close())

test('whose records somebody reaches is what their scope of each person says', () => {
  for (const id of Object.values(ids))
    company.inside(inner => {
      const person = inner.member(id)
      if (!person) throw new Error('Nobody')
      const call = new ReadCall(inner.company, inner.office, inner.now, {
        way: 'member',
        person,
        session: '',
      })
      const everybody = inner.records(People).find()
      const reach = reachOf(call)
      // Both sides are listed in the order of `everybody`, so `toEqual` compares who is in them
      // and not how they were found.
      const names = (reaches: (id: string) => boolean) =>
        everybody.filter(one => reaches(one.id)).map(one => one.name)
      expect(names(one => !reach || reach.in.includes(one))).toEqual(
        names(one => scopeOf(call, one) !== 'directory'),
      )
      // and whose pages hear of a change in their records
      expect(names(one => seeing(call, [one], 'people').has(id))).toEqual(
        expect.arrayContaining(names(one => !reach || reach.in.includes(one))),
      )
      // Omar stands below Nusrat, and `seeing` climbs only to managers and adds admins.
      expect([...seeing(call, [ids.nusrat as string], 'people')]).not.toContain(ids.omar)
    })
})
