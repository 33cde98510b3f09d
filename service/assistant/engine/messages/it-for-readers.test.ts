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

const APPLICANT = '- [Asma Khatun](hiring:2), Sewing operator: new, 01710068124'

test.each([
  [APPLICANT, 'call korar kotha', 'Asma Khatun ke call korar kotha'],
  [APPLICANT, 'call her', 'call Asma Khatun'],
  ['[Sewing operator](hiring:2) is open: 8 applicants', 'call korar kotha', undefined],
  [
    '2 documents expire:\n- [Trade licence](documents:1): 21 Jan\n- [Fire licence](documents:2): 25 Jan',
    'নবায়নের',
    undefined,
  ],
])('after “%s”, the work item “%s” is called %j', (text, title, named) => {
  const { values } = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    const messages: Said[] = [
      { who: 'person', text: 'show it' },
      { who: 'skill', use: 'one', text },
      { who: 'person', text: 'remind me' },
    ]
    const wish: Use = { id: '1', skill: 'item_add', values: { title } }
    return withItForReaders(call.inNameOf(me), { messages, skills: call.modules.skills }, wish)
  })
  expect(values.it ? undefined : values.title).toBe(named)
})

test.each([
  ['what is late with its reader', FLOOR, "when they'll be in", 'when “PRO-5 Fire doors” will be in'],
  ['nothing where people may be meant', FLOOR, 'if they need help', 'if they need help'],
  ['what was just told', COURSE, 'finish it by Sunday', 'finish “Needle safety” by Sunday'],
  ['nothing known, so they are asked', 'Nobody was late today.', 'I did it', undefined],
  ['no “biggest one” that nothing tells', 'The company made a loss.', 'explain the biggest one', undefined],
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
