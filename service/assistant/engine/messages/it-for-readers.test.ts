import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import type { Said, Use } from '../engine'
import { withItForReaders } from './it-for-readers'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const FLOOR =
  '[Open the sixth floor](projects:1): 1 late item.\n- Late: [PRO-5 Fire doors](projects:2), with Rafi Islam'
const COURSE = '[Needle safety](training:2): 1 of 3 passed.\n\nStill to finish:\n- Rafi Islam\n- Lipi Akter'

test.each([
  ['what is late with its reader', FLOOR, "when they'll be in", 'when “PRO-5 Fire doors” will be in'],
  ['nothing where people may be meant', FLOOR, 'if they need help', 'if they need help'],
  ['what was just told', COURSE, 'finish it by Sunday', 'finish “Needle safety” by Sunday'],
  ['nothing known, so they are asked', 'Nobody was late today.', 'I did it', undefined],
])('names %s', (_, text, what, read) => {
  const { values } = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    const messages: Said[] = [
      { who: 'person', text: 'who has not done it' },
      { who: 'skill', use: 'one', text },
      { who: 'person', text: 'tell them' },
    ]
    const wish: Use = {
      id: '1',
      skill: 'message_send',
      values: { who: 'Rafi Islam', others: 'Lipi Akter', what },
    }
    return withItForReaders(call.inNameOf(me), { messages, skills: call.modules.skills }, wish)
  })
  expect(values.it ? undefined : values.what).toBe(read)
})

test('asks what “it” is also where the question in between wasn’t understood', () => {
  const { values } = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    const messages: Said[] = [
      { who: 'person', text: 'what does Nakshi owe us' },
      { who: 'skill', use: 'one', text: 'Nakshi Bazar owes the company **৳500**.' },
      { who: 'person', text: 'since when the oldest' },
      { who: 'vexo', text: 'I’m not sure what you mean.' },
      { who: 'person', text: 'tell Rafi' },
    ]
    const what = 'কাল না, রবিবার সকালে ওটা তৈরি রাখবেন'
    const wish: Use = { id: '1', skill: 'message_send', values: { who: 'Rafi Islam', what } }
    return withItForReaders(call.inNameOf(me), { messages, skills: call.modules.skills }, wish)
  })
  expect(values.it).toBe('unsaid')
})
