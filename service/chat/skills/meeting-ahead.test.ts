/*
 * Sends whole sentences through the assistant and checks the meeting that it proposes: its time
 * must lie ahead, and a length that was said must be read in the message.
 */
import { expect, test } from 'vitest'
import { openStaffedCompany, runVexo } from '../../testing'

test('nobody is asked to a meeting at a time that is over', async () => {
  const company = openStaffedCompany()
  // A minute past midnight is already over at almost any hour of the day.
  const late = await runVexo(company, 'ayesha', 'meet rafi today 12:01 am')
  expect(late.reply.ask?.questions[0]?.question).toBe('That time has passed. At what time?')
  const ahead = await runVexo(company, 'ayesha', 'meet rafi tomorrow at 10am')
  expect(ahead.events.filter(({ t }) => t === 'confirm')).toHaveLength(1)
  company.close()
})

// The last row gives no length: “meet on” shows that none is made up.
test.each([
  ['book 15 min with rafi tomorrow at 11 about the plan', 'for 15 minutes on'],
  ['rafir sathe kal 11 tay adha ghontar meeting dao', 'for half an hour on'],
  ['কাল সকাল দশটায় তানভীরের সাথে এক ঘণ্টার মিটিং দাও', 'for an hour on'],
  ['meet rafi tomorrow at 11', 'meet on'],
])('“%s”: they read how long', async (text, long) => {
  const company = openStaffedCompany()
  const { events } = await runVexo(company, 'ayesha', text)
  const read = events.flatMap(event => (event.t === 'confirm' ? (event.args?.map(({ v }) => v) ?? []) : []))
  expect(read).toContainEqual(expect.stringContaining(long))
  company.close()
})
