/*
 * Asks about the salaries of one company that the tests share: October 2026 is saved short of some
 * people and approved, November is saved and left unapproved. Questions go through `runVexo`,
 * which gets the earlier `thread` for a follow-up.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { runVexo } from '../../testing'
import { openPayingCompany, type PayingCompany } from '../testing'

let company: PayingCompany
beforeAll(async () => {
  company = await openPayingCompany()
  // Taking people off has to come before the approval, so that the approved sheet is the one that
  // lacks them.
  await company.save('2026-10', lines => lines.filter(({ name }) => !name.startsWith('Lipi')))
  await company.approve('2026-10')
  await company.save('2026-11')
})
afterAll(() => company.close())

test('whoever was left off a month is named once it is approved, too', async () => {
  const { reply } = await runVexo(company, 'farhana', "who is missing on October's salary sheet?")
  expect(reply.text).toMatch(/^Not on the sheet of October 2026(.|\n)*- Lipi Akter/)
})

test.each([
  ['and how much tax was in it?', 'October 2026'],
  ['and of the month before?', 'September 2026'],
])('after the salaries of October, “%s” is about %s', async (text, month) => {
  const { thread } = await runVexo(company, 'farhana', 'what did the salaries of October come to?')
  expect((await runVexo(company, 'farhana', { text, thread })).reply.text).toContain(month)
})
