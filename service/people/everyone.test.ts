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
  const reading = readEveryoneAhead(call)
  const { rafi, lipi } = company.ids
  company.inside(changing => {
    changing.records(People).change(rafi, { name: 'Rafi Karim' })
    changing.records(People).erase(lipi)
  })
  await reading
  const { byId, nameOf } = everyone(call)
  expect(nameOf(rafi)).toBe('Rafi Karim')
  expect(byId).toEqual(company.inside(everyone).byId)
  closeOffice(office)
  company.close()
})
