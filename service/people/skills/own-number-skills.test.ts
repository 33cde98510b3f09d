import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('somebody changes their own number, typed in either script, and takes it back', async () => {
  const phoneOf = async () => (await company.as('rafi').rpc('people.get', company.ids.rafi)).phone
  await (await trySkill(company, 'rafi', 'own_number', { phone: '01711000001' }))?.yes()
  const changed = await trySkill(company, 'rafi', 'own_number', { phone: '০১৭১১০০০৩৩৩' })
  await changed?.yes()
  expect(await phoneOf()).toBe('01711000333')
  expect(changed?.acts?.[0]?.undo?.args).toEqual([company.ids.rafi, { phone: '01711000001' }])
})

test('a number that pay goes to is never taken for that of a phone', () => {
  const hears = (text: string) =>
    company.inside(call => call.modules.skills.find(({ name }) => name === 'own_number')?.hears?.(text))
  expect(hears('amar notun number 01711000333, profile e bosai dao')).toEqual({ phone: '01711000333' })
  expect(hears('amar notun bkash number 01711000333')).toBeUndefined()
  expect(hears('my new customer, phone 01711000333')).toBeUndefined()
})
