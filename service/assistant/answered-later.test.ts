/*
 * Plays short conversations in which somebody begins a request, asks something else, and then
 * answers what was left open. The helper after() sends the texts in one thread and keeps every
 * reply, but the cards of the last run alone, so a card proves that the first request was taken up
 * again.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await company.as('ayesha').rpc('projects.start')
  company.clock.now = new Date('2026-12-02T06:00:00Z')
})
afterAll(() => company.close())

/** The titles of the cards that the last of these puts up, and what each answer said. */
async function after(...texts: string[]) {
  let thread: string | undefined
  const said: string[] = []
  let cards: string[] = []
  for (const text of texts) {
    const run = await runVexo(company, 'rafi', { text, ...(thread && { thread }) })
    // Handing the thread on is what makes the next text part of the same conversation.
    thread = run.thread
    said.push(
      [run.reply.text, ...(run.reply.ask?.questions ?? []).map(({ question }) => question)].join('\n'),
    )
    cards = run.events.flatMap(event =>
      event.t === 'confirm' ? [event.title, ...(event.args ?? []).map(({ v }) => v)].join(' | ') : [],
    )
  }
  return { said, card: cards.join('\n') }
}

const BALANCE = 'how many casual do i have'

// “casual” answers the question that was repeated under the balance, and the 8 December of the
// first text is still on the card.
test('whoever looks something up first goes on with what they had begun', async () => {
  const { said, card } = await after('leave on 8 december', BALANCE, 'casual')
  expect(said[1]).toContain('“Ask for leave” isn’t done yet. Which kind of leave?')
  expect(card).toMatch(/casual leave.*8 Dec/i)
  const corrected = await after('leave on 8 december', BALANCE, 'casual', 'no, sick')
  expect(corrected.card).toMatch(/sick leave.*8 Dec/i)
  const days = await after('i need a day off', 'who is on leave monday', 'ok then monday')
  expect(days.said[2]).toContain('Which kind of leave?')
  const task = await after('add task', 'who is off sunday', 'sharpen the knives')
  expect(task.card).toContain('Add “sharpen the knives”')
})

// Here something comes between that ends the request: another lookup, a “never mind”, or words
// that answer nothing.
test.each([
  ['leave on 8 december', BALANCE, 'and sick?'],
  ['leave on 8 december', BALANCE, 'who is on leave monday', 'casual'],
  ['leave on 8 december', 'never mind', BALANCE, 'casual'],
  ['add task', 'who is off sunday', 'thanks a lot'],
  ['add task', 'who is off sunday', 'who is late today'],
])('“%s”, “%s”, “%s” leaves it behind', async (...texts) => {
  const { card, said } = await after(...texts)
  expect(card).toBe('')
  expect(said.at(-1)).not.toContain('isn’t done yet')
})
