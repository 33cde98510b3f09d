/*
 * Plays whole talks through the assistant as one person and checks what the last answer puts on
 * its cards, asks or tells. The rows share one company, so what an earlier row confirmed stays
 * there for later ones, but each row begins a thread of its own. Within a row, the thread and the
 * ids of the waiting cards pass from one message to the next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await company.as('ayesha').rpc('projects.start')
})
afterAll(() => company.close())

/** What stands on the cards of the last answer, or what it asks or tells; “yes” is to all that waits. */
async function last(...texts: string[]) {
  let thread: string | undefined
  let ids: string[] = []
  let told: string[] = []
  for (const text of texts) {
    // A yes is sent as a confirmation of the ids from the answer before, not as typed text, so it
    // needs a message ahead of it that left cards.
    const said = text === 'yes' ? { confirm: { ids, yes: true } } : { text }
    const { events, reply, ...run } = await runVexo(company, 'ayesha', { ...said, ...(thread && { thread }) })
    thread = run.thread
    // The ids and what was told stay as they were before the yes.
    if (text === 'yes') continue
    const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
    ids = cards.map(({ id }) => id)
    // Other arguments of a card are left out, so a row pins down its title, message, due date and
    // days alone.
    told = cards.map(({ title, args = [] }) =>
      [title, ...args.flatMap(({ k, v }) => (['Message', 'Due', 'Days'].includes(k) ? v : []))].join(' | '),
    )
    // Without a card, the first question it asks counts, or else the first line of its text.
    if (!told.length) told = [reply.ask?.questions[0]?.question ?? reply.text.split('\n')[0] ?? '']
  }
  return told
}

const MEETING = 'Ask Rafi for a meeting on Sunday at 11 about prices'
test.each<[string[], string]>([
  // looked up for what waits, which then changes
  [
    ['Tell Rafi to come at 8 on Sunday', 'who is on leave today?', 'make it Monday'],
    'Write to Rafi | Come at 8 on Monday.',
  ],
  [['রাফিকে বলো রবিবার ৮টায় আসতে', 'আজ কে কে ছুটিতে?', 'না, সোমবার ৯টায়'], 'Write to Rafi | সোমবার ৯টায় আসবেন'],
  [
    ['I need casual leave on 14 December', 'is that a working day?', 'no, the 15th'],
    'Ask for 1 day of casual leave | Tue 15 Dec',
  ],
  [
    [MEETING, 'is he in on Sunday?', 'then Monday'],
    'Write to Rafi | Can I have a meeting on Monday at 11 about prices, please?',
  ],
  // another day is asked of what was asked last
  [
    ['Tell Rafi to come on Sunday', 'who is off on Monday?', 'no, Tuesday'],
    'Nobody whose leave you can see is on leave on 8 Dec 2026.',
  ],
  // both times are new
  [['Remind me on Monday to call the bank', 'Tuesday at 3'], 'Add “call the bank at 3” | Tue 8 Dec'],
  [['Remind me on Monday to call the bank', 'at 4'], 'Add “call the bank at 4” | Mon 7 Dec'],
  [
    [MEETING, 'and add Tanvir'],
    'Write to Tanvir | Can I have a meeting on Sunday at 11 about prices, please?',
  ],
  // one of two things is taken back
  [
    [
      'Tell Rafi to check line 2, and remind me on Sunday to count the needles',
      'yes',
      'take the reminder back',
    ],
    'Undo: Add “count the needles”',
  ],
  [
    ['Add a task: oil the knife', 'yes', 'actually delete it, it is done already'],
    'Undo: Add “oil the knife”',
  ],
])('%j', async (texts, card) => {
  // One entry is expected, so a second card beside the right one fails the row as well.
  expect(await last(...texts)).toEqual([card])
})
