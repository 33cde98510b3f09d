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
  const thinking = {
    call: {},
    turn,
    last,
    request: { text: `tell mahmud to ${what}` },
  } as unknown as Thinking
  const use = { id: 'two', skill: 'message_send', values: { who: 'Mahmud Hasan', what } }
  expect(withThemNamed(thinking, use)?.values.what).toBe(read)
})

test.each([
  ['approve the salaries and tell tahmina to pay them on monday', 'pay the salaries on monday'],
  ['approve the salaries, tell tahmina she can pay them', 'she can pay the salaries'],
  ['tell imran to pack the samples and ask tahmina to send them', 'send the samples'],
  ['beton approve koro ar tahmina ke bolo shombar egula dite', 'shombar beton dite'],
  // those are people
  ['approve the leaves and tell tahmina to call them', 'call them'],
])('of “%s”, she reads “%s”', (text, read) => {
  const what = /(?:tahmina(?: to| ke bolo)?) (.*)$/.exec(text)?.[1]
  const thinking = { call: {}, turn: { messages: [], skills: [] }, request: { text } } as unknown as Thinking
  const use = { id: 'one', skill: 'message_send', values: { who: 'Tahmina Begum', what } }
  expect(withThemNamed(thinking, use)?.values.what).toBe(read)
})
