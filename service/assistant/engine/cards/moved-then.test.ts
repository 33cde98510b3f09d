/*
 * Holds two-step talks with the assistant, the second message sent in the thread of the first, and
 * checks which cards then ask for a yes. One company serves all the tests here, so what one adds
 * is there for the next. Sunday is expected to be 6 December, which ties the results to the clock
 * that company runs on.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const MEETING = 'set up a meeting with tanvir on sunday at 11'
const MESSAGE = 'tanvir ke bolo robibar 11 tay ashte'
const TASK = 'add a task: count the needles by sunday'

test.each([
  [MEETING, 'eta 3 tay nao', 'Can we meet on Sun 6 Dec at 15:00?'],
  [MEETING, 'ওটা ৩টায় নিয়ে যাও', 'Can we meet on Sun 6 Dec at 15:00?'],
  [MEETING, 'move it to 3pm', 'Can we meet on Sun 6 Dec at 15:00?'],
  [MEETING, 'oita monday te nao', 'Can we meet on Mon 7 Dec at 11:00?'],
  [MESSAGE, 'oita 12 tay koro', 'Robibar 12 tay ashben.'],
  [MESSAGE, 'move it to monday', 'Shombar 11 tay ashben.'],
  [TASK, 'oita monday te niye jao', 'Mon 7 Dec'],
  [TASK, 'ওটা সোমবারে নাও', 'Mon 7 Dec'],
  // the day of a task is put right by its number alone
  [TASK, 'no, the 9th', 'Wed 9 Dec'],
  [TASK, '9 tarikh koro, 6 tarikh e ami thakbo na', 'Wed 9 Dec'],
  // of an hour that isn't said, nothing is an hour later
  ['remind me after lunch to call the bank', 'make it an hour later', undefined],
  // to take something home moves nothing
  [MEETING, 'eta bari niye jao', undefined],
])('after “%s”, “%s” comes to %j', async (first, then, moved) => {
  const { thread } = await runVexo(company, 'ayesha', first)
  const { events } = await runVexo(company, 'ayesha', { text: then, thread })
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  // Only the lines that carry the new day or hour are compared; titles and other lines may change
  // freely.
  const told = cards.flatMap(({ args = [] }) =>
    args.flatMap(({ k, v }) => (/^(?:Message|Due)$/.test(k) ? v : [])),
  )
  // The whole list is compared, so a second card with such a line fails too. Undefined asks for no
  // Message or Due line at all.
  expect(told).toEqual(moved ? [moved] : [])
})

test('after what was told of a lead, “it” is their meeting, or else the call to them', async () => {
  const { rpc } = company.as('ayesha')
  await rpc('leads.add', { name: 'Nasrin Akter', phone: '01711000009', channel: 'Referral' })
  const titleOf = async (text: string, thread?: string) =>
    (await runVexo(company, 'ayesha', thread ? { text, thread } : text)).events.flatMap(event =>
      event.t === 'confirm' ? event.title : [],
    )
  const { thread } = await runVexo(company, 'ayesha', 'how does the lead nasrin akter stand?')
  // No meeting with her was told of, so “it” falls to the call.
  expect(await titleOf('move it to monday 3pm', thread)).toEqual(['Call Nasrin Akter on Mon 7 Dec'])
  // Asked again without a thread, so that the answer about the lead, and not the card just made,
  // stands right before the next wish.
  const { thread: other } = await runVexo(company, 'ayesha', 'how does the lead nasrin akter stand?')
  // This one has no word for “it”: a day and an hour with a verb are enough after a lead was told
  // of.
  expect(await titleOf('সোমবার বিকাল ৩টায় করে দাও', other)).toEqual(['Call Nasrin Akter on Mon 7 Dec'])
})
