import { expect, test } from 'vitest'
import type { Thinking } from '../thinking'
import { withThemNamed } from './them-for-readers'

const OWED = '- Nakshi Bazar: ৳5,15,200, some of it late\n- [Jamuna Stores](money:1): ৳3,58,800'

test.each([
  [`**Nakshi Bazar** owes most: **৳5,15,200**.\n${OWED}`, 'call them today', 'call Nakshi Bazar today'],
  [`The company is owed **৳8,74,000**.\n${OWED}`, 'visit them', 'visit Nakshi Bazar and Jamuna Stores'],
  [OWED, 'pack the samples and send them', 'pack the samples and send them'],
  // nobody could tell whom, or which
  ['The salaries aren’t approved yet.', 'prepare them by Sunday', undefined],
  [`${OWED}\n- and 7 more in Money`, 'call them', undefined],
])('after “%s”, “%s” reads as %j', (text, what, read) => {
  expect(asRead(text, { who: 'Mahmud Hasan', what }).what).toBe(read)
})

const CALLS =
  '- Tue 29 Dec, 11:15: [Mehedi](leads:1): ✓ Connected\n- Mon 28 Dec, 10:15: [Mehedi](leads:2): ✕ Busy'
test.each([
  [OWED, 'call them at 10', 'call Nakshi Bazar and Jamuna Stores at 10'],
  [OWED, 'talk to them', 'talk to Nakshi Bazar and Jamuna Stores'],
  [OWED, 'oder phone dite', 'Nakshi Bazar and Jamuna Stores phone dite'],
  [OWED, 'ওদেরকে ফোন দিতে', 'Nakshi Bazar and Jamuna Storesকে ফোন দিতে'],
  [CALLS, 'call them', 'call Mehedi'],
])('after “%s”, a reminder to “%s” is to %j', (text, title, read) => {
  expect(asRead(text, { title }, 'item_add').title).toBe(read)
})

function asRead(text: string, values: Record<string, string>, skill = 'message_send') {
  const last = { id: 'one', skill: 'money_owed_to_us', values: {} }
  const messages = [
    { who: 'person', text: 'who owes us?' },
    { who: 'vexo', text: '', uses: [last] },
    { who: 'skill', use: 'one', text },
    { who: 'person', text: 'tell mahmud' },
  ]
  const turn = { messages, skills: [{ name: last.skill, changes: false }] }
  const thinking = { call: {}, turn, last } as unknown as Thinking
  return withThemNamed(thinking, { id: 'two', skill, values })?.values ?? {}
}
