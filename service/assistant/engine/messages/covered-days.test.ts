/*
 * Checks which day lipi reads when rafi has her stand in for him. The day may come from leave he
 * has just asked for, from the message itself or from his answer when he is asked for it. Each
 * case plays its texts in order and compares only what the last one led to.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/**
 * Expected where no day is known: there is no message to confirm then, so the question is what
 * gets compared.
 */
const ASKED = 'On which days?'

test.each([
  [['i need casual leave on 14 december', 'tell lipi she covers for me'], 'You cover for me on 14 Dec.'],
  [['i need casual leave on 14 december and tell lipi she covers for me'], 'You cover for me on 14 Dec.'],
  [
    ['i need casual leave on 14 december', 'tell lipi to look after the store'],
    'Look after the store on 14 Dec.',
  ],
  // on any day, nobody says when
  [['tell lipi to look after the store'], 'Look after the store.'],
  [['tell lipi to cover for me on sunday'], 'Cover for me on Sunday.'],
  [['tell lipi she covers for me'], ASKED],
  [['ask lipi to do my interviews'], ASKED],
  [['ask lipi if she can cover for me', 'tomorrow'], 'Can you cover for me tomorrow?'],
  [['লিপিকে বলো আমার বদলে কাজ করতে', 'রবিবার'], 'রবিবার আমার বদলে কাজ করবেন।'],
  // the leave of others is no day on which somebody stands in for whoever asks
  [['who is on leave tomorrow?', 'tell lipi she covers for me'], ASKED],
])('after %j, she reads “%s”', async (texts, message) => {
  // Unset for the first text, so each case opens a thread of its own and finds no leave from the
  // case before.
  let thread: string | undefined
  let read: string | undefined
  for (const text of texts) {
    const run = await runVexo(company, 'rafi', { text, ...(thread && { thread }) })
    thread = run.thread
    const told = run.events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
    read = told.find(({ k }) => k === 'Message')?.v ?? run.reply.ask?.questions[0]?.question
  }
  expect(read).toBe(message)
})
