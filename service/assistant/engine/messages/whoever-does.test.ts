/*
 * Checks that a message addressed to a kind of work, such as maintenance or HR, ends in a card for
 * the one person who does it. Two people are added before the tests. The last test adds a second
 * maintenance worker to the shared company, so it has to stay behind the table, whose rows count
 * on Mizanur being alone.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  company.add({ name: 'Mizanur Rahman', role: 'member', jobTitle: 'Maintenance engineer' })
  company.add({ name: 'Parul Begum', role: 'member', jobTitle: 'Head of people' })
})
afterAll(() => company.close())

test.each([
  ['rafi', 'a machine is broken, tell maintenance', 'Write to Mizanur'],
  ['rafi', 'amader ekta machine nosto hoye geche, maintenance ke janan', 'Write to Mizanur'],
  ['rafi', 'tell the maintenance engineer that line 3 stands', 'Write to Mizanur'],
  // nobody's title is “mechanic”
  ['rafi', 'sui bhenge gese, mechanic ke bolen dekhte', 'Write to Mizanur'],
  // where no department is called so, and she leads those who are there
  ['rafi', 'ask HR if I can get an advance', 'Write to Parul'],
  ['rafi', 'hr ke bolo amar card harai gese', 'Write to Parul'],
  ['tanvir', 'একটা মেশিন নষ্ট, মেইনটেন্যান্সকে জানান', 'Write to Mizanur'],
])('%s: “%s” goes to whoever alone looks after it', async (who, text, title) => {
  const { events } = await runVexo(company, who, text)
  // Every confirm card adds its title, so a second card beside the expected one fails the row too.
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([title])
})

test('where several do that, none of them is chosen', async () => {
  company.add({ name: 'Babul Miah', role: 'member', jobTitle: 'Maintenance technician' })
  const { events } = await runVexo(company, 'rafi', 'a machine is broken, tell maintenance')
  expect(events.some(event => event.t === 'confirm')).toBe(false)
})
