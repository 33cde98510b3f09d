/*
 * Checks that the shared list of all people keeps up with changes, both while it is first being
 * read and once it is known.
 */
import { expect, test } from 'vitest'
import { ReadCall } from '../kernel/call'
import { closeOffice, openOffice } from '../kernel/office'
import { modules } from '../modules'
import { openStaffedCompany } from '../testing'
import { everyone, readEveryoneAhead } from './everyone'
import { People } from './people'

test('whoever changes, comes or goes while all are read ahead is known as they are by then', async () => {
  const company = openStaffedCompany()
  // a process that has just started
  const office = openOffice(company.office.settings, modules)
  const call = new ReadCall(office.companies.need(company.number), office, new Date())
  // Not awaited yet, so that the changes below come while the reading is still under way.
  const reading = readEveryoneAhead(call)
  const { rafi, lipi } = company.ids
  company.inside(changing => {
    changing.records(People).change(rafi, { name: 'Rafi Karim' })
    changing.records(People).erase(lipi)
  })
  await reading
  const { byId, nameOf } = everyone(call)
  expect(nameOf(rafi)).toBe('Rafi Karim')
  // The company's own office made the changes, so its view is the measure: the erased person must
  // be missing here too.
  expect(byId).toEqual(company.inside(everyone).byId)
  closeOffice(office)
  company.close()
})

test('each change of somebody shows wherever all people are known', () => {
  const company = openStaffedCompany()
  const { rafi, lipi, farhana } = company.ids
  const now = () => company.inside(everyone)
  const change = (part: object) => company.inside(call => call.records(People).change(rafi, part))
  const before = now()

  change({ phone: '01711000001' })
  const { byId, list, ever, nameOf } = now()
  expect(list.map(({ id }) => id)).toEqual(before.list.map(({ id }) => id))
  // The same person is reached by id, in the list and among all there ever were; a stale copy in
  // one of them would fail.
  for (const found of [byId.get(rafi), ...[list, ever].map(all => all.find(({ id }) => id === rafi))])
    expect(found?.phone).toBe('01711000001')

  // Two people now share a name, and nameOf still has to tell them apart.
  change({ name: nameOf(lipi), managerId: farhana })
  expect(now().nameOf(rafi)).not.toBe(now().nameOf(lipi))
  expect(now().reports.get(farhana)).toContain(rafi)
  change({ name: 'Aaron Islam' })
  // First by the new name, so a changed name must also move them in the list.
  expect(now().list[0]?.id).toBe(rafi)
  change({ removed: true })
  expect(now().list.some(({ id }) => id === rafi)).toBe(false)
  company.close()
})
