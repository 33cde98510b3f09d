import { expect, test } from 'vitest'
import { openStaffedCompany } from '../testing'
import { everyone } from './everyone'
import { People } from './people'

test('each change of somebody shows wherever all people are known', () => {
  const company = openStaffedCompany()
  const { rafi, lipi, farhana } = company.ids
  const now = () => company.inside(everyone)
  const change = (part: object) => company.inside(call => call.records(People).change(rafi, part))
  const before = now()

  change({ phone: '01711000001' })
  const { byId, list, ever, nameOf } = now()
  expect(list.map(({ id }) => id)).toEqual(before.list.map(({ id }) => id))
  for (const found of [byId.get(rafi), ...[list, ever].map(all => all.find(({ id }) => id === rafi))])
    expect(found?.phone).toBe('01711000001')

  change({ name: nameOf(lipi), managerId: farhana })
  expect(now().nameOf(rafi)).not.toBe(now().nameOf(lipi))
  expect(now().reports.get(farhana)).toContain(rafi)
  change({ name: 'Aaron Islam' })
  expect(now().list[0]?.id).toBe(rafi)
  change({ removed: true })
  expect(now().list.some(({ id }) => id === rafi)).toBe(false)
  company.close()
})
