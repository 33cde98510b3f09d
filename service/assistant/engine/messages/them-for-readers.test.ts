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
  const last = { id: 'one', skill: 'money_owed_to_us', values: {} }
  const messages = [
    { who: 'person', text: 'before' },
    { who: 'vexo', text: '', uses: [last] },
    { who: 'skill', use: 'one', text },
    { who: 'person', text: 'tell mahmud' },
  ]
  const turn = { messages, skills: [{ name: last.skill, changes: false }] }
  const thinking = { call: {}, turn, last } as unknown as Thinking
  const use = { id: 'two', skill: 'message_send', values: { who: 'Mahmud Hasan', what } }
  expect(withThemNamed(thinking, use)?.values.what).toBe(read)
})
