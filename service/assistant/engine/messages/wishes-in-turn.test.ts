/*
 * Runs whole sentences through the assistant and checks which cards it prepares when an order and
 * a message, or several messages, stand in one turn. The tests share one company and the leave
 * requested for Rafi in the setup. Most only prepare cards and confirm nothing, so that leave is
 * still waiting for the next one. The last test cancels it and has to stay behind those that
 * approve or decline it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('rafi')
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
  // This day is a Sunday, which “Rafi asked for Sunday” below relies on.
  const day = '2026-12-06'
  await rpc('time.leave.request', { typeId, start: day, end: day, half: 'none', reason: 'Family' })
})
afterAll(() => company.close())

// An empty list means that no card may appear at all: a message that something is ready would be
// untrue where it wasn't made.
test.each([
  ['make the salary certificate for Rafi and tell him its ready', []],
  ['make the holiday list and tell Lipi it is done', []],
  // this doesn't hang on anything
  ['tell Lipi the list is ready', ['Write to Lipi']],
  // what somebody will do themselves is no wish behind it
  ["tell Lipi I'm better and I'll be there on Sunday at 8", ['Write to Lipi']],
  ["tell Lipi I'm ill and I need Sunday off", ['Write to Lipi']],
  ['ask Lipi if the list is ready, and Rafi too', ['Write to Lipi', 'Write to Rafi']],
  // a notice ends where one person is meant, also behind a colon
  [
    'post a notice to everybody: the canteen is closed on sunday. also tell lipi to check the bank',
    ['Post a notice: The canteen is closed on Sunday', 'Write to Lipi'],
  ],
  [
    'post a notice: fire drill on sunday at 11. and make me a task to prepare it',
    [
      'Post a notice: Fire drill on Sunday at 11',
      'Begin with Projects',
      'Add “prepare it (fire drill at 11)”',
    ],
  ],
  [
    'সবাইকে জানাও রবিবার ক্যান্টিন বন্ধ, আর লিপিকে বলো ব্যাংক দেখতে',
    ['Post a notice: রবিবার ক্যান্টিন বন্ধ', 'Write to Lipi'],
  ],
  ['post a notice: the app is new. ask lipi for help', ['Post a notice: The app is new']],
  // nobody reads what isn't understood
  [
    'tell everybody we are closed on monday, and approve the drill of lipi',
    ['Post a notice: We are closed on Monday'],
  ],
])('“%s” prepares %j', async (text, titles) => {
  const { events } = await runVexo(company, 'ayesha', text)
  // Bangla letters such as “য়” can be encoded in two ways, so both sides are normalized before
  // they are compared.
  expect(
    events.flatMap(event => (event.t === 'confirm' ? event.title : [])).map(title => title.normalize('NFC')),
  ).toEqual(titles.map(title => title.normalize('NFC')))
})

test('who can’t come has the question behind it asked as well', async () => {
  const { events } = await runVexo(
    company,
    'rafi',
    'i have fever, cant come tomorrow. ask tanvir if lipi can do my machine',
  )
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(cards.map(({ title }) => title)).toEqual(['Ask for 1 day of sick leave', 'Write to Tanvir'])
  expect(cards[1]?.args?.find(({ k }) => k === 'Message')?.v).toBe(
    'Can you tell me if Lipi can do my machine?',
  )
})

// Order counts here: the decision's card comes before the letter that depends on it. “Say yes”
// names no leave by itself; “asked for Sunday” in the sentence before makes it the approval of
// Rafi's.
test.each([
  [
    'Rafi asked for Sunday. Say yes and tell him I am away too so Lipi leads',
    ["Approve Rafi Islam's leave", 'Write to Rafi'],
  ],
  [
    'Rafi is sick, approve his leave and tell him get well soon',
    ["Approve Rafi Islam's leave", 'Write to Rafi'],
  ],
  [
    'I approved Rafis leave by mistake, take it back and tell him we need him',
    ["Decline Rafi Islam's leave"],
  ],
  // nobody reads of what can't be done
  ['I am off on Sunday, give my call with Tania to Lipi and tell her', []],
  ['Rafi did well, raise his salary by 2000 and tell him congratulations', []],
  // this is for its reader
  ['the meeting is at 4, bring the list and tell Lipi', ['Write to Lipi']],
])('never only tells of what “%s” wants done', async (text, titles) => {
  const { events } = await runVexo(company, 'tanvir', text)
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(titles)
})

// Two equal texts are expected because each of the two people gets a card of their own.
test.each([
  ['meeting with rafi and lipi at 3 today, let them know', 'Meeting with Rafi and Lipi at 3 today.'],
  ['meeting with rafi and lipi at 3 today, let them all know', 'Meeting with Rafi and Lipi at 3 today.'],
])('of “%s”, each reads “%s”', async (text, read) => {
  const { events } = await runVexo(company, 'ayesha', text)
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(cards.map(({ args }) => args?.find(({ k }) => k === 'Message')?.v)).toEqual([read, read])
})

// Both cards are prepared while the leave still waits, and Rafi cancels it before Ayesha says yes.
// She confirms only the approval, yet the letter has to come back as declined, since it may go out
// only after an approval that worked.
test('nobody is told of an approval that was refused', async () => {
  const { thread, events } = await runVexo(
    company,
    'ayesha',
    "approve Rafi's leave and tell him it's approved",
  )
  const [leave, letter] = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
  const { rpc } = company.as('rafi')
  for (const { id } of (await rpc('time.boot')).me.upcoming) await rpc('time.leave.cancel', id, 'I can come')
  // The same thread is passed on, as the ids belong to cards prepared in it.
  const yes = await runVexo(company, 'ayesha', { thread, confirm: { ids: [leave ?? ''], yes: true } })
  expect(yes.events).toContainEqual({ t: 'confirmed', id: letter, declined: true })
})
