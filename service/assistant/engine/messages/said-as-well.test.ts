/*
 * Runs pairs of messages through the assistant in one thread and checks the text of the cards that
 * the second leaves to be confirmed. A follow-up may join the waiting text as part of its sentence
 * or as a new one, set a task's priority, or begin a card of its own. Every case shares one
 * company, opened before the first and closed after the last.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/** What stands on the cards that the last of these puts up */
async function onCards(...texts: string[]) {
  let run: Awaited<ReturnType<typeof runVexo>> | undefined
  // Each text goes into the thread of the run before it, so the second is read as a follow-up;
  // only the last run's cards are kept.
  for (const text of texts)
    run = await runVexo(company, 'ayesha', { text, ...(run && { thread: run.thread }) })
  const cards = run?.events.flatMap(event => (event.t === 'confirm' ? event : [])) ?? []
  return cards.flatMap(({ args = [] }) => {
    // A message gives its text, a task its item and priority: “order needles” with “Urgent” reads
    // “order needles, Urgent”. A card with none of these is dropped.
    const said = Object.fromEntries(args.map(({ k, v }) => [k, v]))
    // with a first task, Projects begins
    return (said.Message ?? [said.Item, said.Priority].filter(Boolean).join(', ')) || []
  })
}

test.each([
  [
    'tell rafi the lift is broken',
    'add that it’s only till lunch',
    'The lift is broken. It’s only till lunch.',
  ],
  ['tell rafi to come at 4pm', 'add: bring the file', 'Come at 4pm. Bring the file.'],
  ['ask rafi if he can come at 4', 'add: bring the file', 'Can you come at 4? Bring the file.'],
  ['tell rafi to bring the samples', 'and the price list', 'Bring the samples and the price list.'],
  ['tell rafi to meet me at 3pm', 'in the canteen', 'Meet me at 3pm in the canteen.'],
  [
    'tell rafi to come to the office',
    'also tell him to bring the samples',
    'Come to the office. Bring the samples.',
  ],
  ['tell rafi to call me', 'tomorrow', 'Call me tomorrow'],
  ['tell rafi to come', 'at 5pm', 'Come at 5pm'],
  ['rafi ke bolo lift noshto', 'aro bolo je lunch er por thik hobe', 'Lift noshto. Lunch er por thik hobe.'],
  ['rafi ke bolo kal 4 tay ashte', 'ar file ta niye ashte bolo', 'Kal 4 tay ashben ar file ta niye ashben.'],
  ['রাফিকে বলো লিফট নষ্ট', 'সাথে বলো যে দুপুরের পরে ঠিক হবে', 'লিফট নষ্ট। দুপুরের পরে ঠিক হবে।'],
  ['add a task to order needles', 'add that it’s urgent', 'order needles, Urgent'],
  // another is a task of its own
  ['remind me to call the bank tomorrow', 'and call the courier too', 'call the courier'],
])('“%s”, “%s” puts up “%s”', async (first, more, anew) => {
  // The whole list is compared, so a second card fails the case too. Both sides are normalized, as
  // Bangla letters can be encoded in more than one way.
  expect((await onCards(first, more)).map(text => text.normalize('NFKC').replaceAll("'", '’'))).toEqual([
    anew.normalize('NFKC'),
  ])
})

test('a meeting says where it is, and when somebody only names the morning', async () => {
  const [asked = ''] = await onCards('i need to meet rafi tomorrow morning', 'in the canteen')
  // The day depends on when the test runs, so any wording of it passes.
  expect(asked).toMatch(/^Can we meet on .+ in the morning in the canteen\?$/)
})

test('what is for somebody else, or a question, is no part of it', async () => {
  expect(await onCards('tell rafi to come at 4', 'also tell tanvir to bring the samples')).toEqual([
    'Bring the samples',
  ])
  // An empty list means that the question put up no card at all.
  expect(await onCards('tell rafi to bring the samples', 'and the invoices?')).toEqual([])
})
