/*
 * Sends whole orders through the assistant as Tanvir and checks that “before that”, “then” or
 * “that day” becomes a real time for a reader who gets only her own message. The read helper
 * collects the message texts waiting to be confirmed, in the order they come.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/**
 * A confirm event without a Message still adds an undefined entry, while other events add nothing.
 */
const read = async (text: string) => {
  const { events } = await runVexo(company, 'tanvir', text)
  return events.flatMap(event =>
    event.t === 'confirm' ? event.args?.find(({ k }) => k === 'Message')?.v : [],
  )
}

// The first message is Rafi's, so index 1 is Lipi's. “At 4” loses its “at” behind “after”, but
// “then” alone takes over “at 7 tomorrow” whole.
test.each([
  [
    'tell rafi the buyer comes Sunday at 10 and ask lipi to clean up before that',
    'Clean up before Sunday at 10.',
  ],
  ['tell rafi line 3 starts at 7 tomorrow and ask lipi to be there then', 'Be there at 7 tomorrow.'],
  [
    'rafi ke bolo buyer robibar 10 tay ashbe ar lipi ke bolo tar age porishkar korte',
    'Robibar 10 tar age porishkar korben.',
  ],
  ['রাফিকে বলো বায়ার রবিবার ১০টায় আসবে আর লিপিকে বলো তার আগে পরিষ্কার করতে', 'রবিবার ১০টার আগে পরিষ্কার করবেন।'],
  ['tell rafi the buyer leaves at 4 and tell lipi she can go home after that', 'You can go home after 4.'],
  ['tell rafi the buyer comes Sunday at 10 and ask lipi to clean up before', 'Clean up before Sunday at 10.'],
  // nobody could tell before when, or on which day
  ['tell rafi his leave is approved and ask lipi to cover that day', undefined],
  ['tell rafi the buyer comes and ask lipi to clean up before that', undefined],
])('“%s”: the second reads “%s”', async (text, second) => {
  expect((await read(text))[1]).toBe(second)
})

// English gets the day rewritten as “on 10 Dec”, Bangla keeps it as typed. Comparing the whole
// list also proves that no other message is waiting.
test.each([
  ['ask for leave on 10 december and ask lipi to call my customers that day', 'Call my customers on 10 Dec.'],
  [
    '10 december chuti lagbe ar lipi ke bolo oi din amar customer der call korte',
    '10 December amar customer der call korben.',
  ],
])('“%s” tells on which day', async (text, message) => {
  expect(await read(text)).toEqual([message])
})

// “And” before “after that” means the point in time is in the message already, and “that meeting”
// or “like the day before” points at no earlier time.
test.each([
  ['tell lipi to finish line 3 and call me after that', 'Finish line 3 and call me after that.'],
  ['tell lipi to call me before that meeting', 'Call me before that meeting.'],
  ['tell lipi to count the rolls like the day before', 'Count the rolls like the day before.'],
])('“%s” says itself what is meant', async (text, message) => {
  expect(await read(text)).toEqual([message])
})
