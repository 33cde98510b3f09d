import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const extra = Object.values(company.ids)
  await company.as('ayesha').rpc('projects.team.save', { name: 'Operations', key: 'OPS', extra })
})
afterAll(() => company.close())

const dueOf = async (text: string) => {
  const { events } = await runVexo(company, 'rafi', text)
  return events
    .flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
    .find(({ k }) => k === 'Due')?.v
}

test.each([
  ['amake bikale mone koraia dio report dekhte', 'amake aj mone koraia dio report dekhte'],
  ['আমাকে এক ঘণ্টা পর মনে করিয়ে দিও রিপোর্ট দেখতে', 'amake aj mone koraia dio report dekhte'],
  ['amake shokale mone koraia dio report dekhte', 'remind me tomorrow to read the report'],
])('“%s” is due as “%s” is', async (text, withDay) => {
  const due = await dueOf(text)
  expect(due).toMatch(/\d/)
  expect(due).toBe(await dueOf(withDay))
})
