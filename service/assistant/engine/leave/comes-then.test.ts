import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { withoutDaysAtWork } from './comes-then'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const meant = (text: string) => company.inside(call => withoutDaysAtWork(call, text))

test.each([
  ['na robibar ashbo, shombar ashbo na', 'na I need leave on shombar'],
  ['রবিবার আসতে পারব, সোমবার পারব না', 'I need leave on সোমবার'],
  ['no, i can come on sunday but not on monday', 'no, I need leave on monday'],
  ['i am off monday not sunday', 'I need leave on monday'],
  ['ami kal ashbo na, porshu ashbo', 'I need leave on kal'],
  ['i dont come on sunday', 'I need leave on sunday'],
])('“%s” asks for leave on the days off alone', (text, wish) => {
  expect(meant(text)).toBe(wish)
})

test.each([
  'tell nusrat i come on sunday, not monday',
  'robibar ashbo, shombar ashbo',
  'robibar na, shombar ashbo na',
  'i come on sunday, not monday?',
  'i dont come on fridays',
  'i can come at 9 on sunday, not at 8',
])('“%s” stays as it was said', text => {
  expect(meant(text)).toBe(text)
})
