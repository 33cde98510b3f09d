/*
 * Checks that words such as “it”, “they” or “cover” reach their reader with the thing named, or
 * are marked so that the sender is asked. The table tests each build a short conversation around a
 * skill's answer, pass a wish through withItForReaders in the name of one member, and look at the
 * values that come back. The last test takes the long way, from a typed sentence through runVexo
 * to the card that waits for a yes. One company serves them all, opened before the first and
 * closed after the last.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { addDays, dayRangeText, todayBd } from '../../../../model/dates'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'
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

/**
 * The comma after the link matters: PERSON_TOLD takes a `hiring` link for a person only where “, ”
 * follows it. The job opening in the table below has none, so “call” finds nobody there.
 */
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
  // A title can stay as typed while `it` is set, so `it` is looked at first. A title that was
  // dropped gives undefined too, and both mean that the sender is asked.
  expect(values.it ? undefined : values.title).toBe(named)
})

// In the first row Rafi is the reader, “with Rafi Islam” stands behind the fire doors, and “doors”
// is a plural that “they” can stand for, so thingsOfReader picks that title. “if they need help”
// ends in none of the words ASKS looks for, so there “they” stays as people. “the biggest one” is
// caught by BIGGEST before anything told is tried as its name.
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
    // With `others` filled in, mayMeanOther says no to a plural word, so a “they” that finds no
    // name is left as typed instead of being asked about.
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
    // mayMeanOther goes through all messages but the last, so the answer about Nakshi Bazar still
    // counts as something told, although the latest reply is from `vexo` and tells nothing.
    const messages: Said[] = [
      { who: 'person', text: 'what does Nakshi owe us' },
      { who: 'skill', use: 'one', text: 'Nakshi Bazar owes the company **৳500**.' },
      { who: 'person', text: 'since when the oldest' },
      { who: 'vexo', text: 'I’m not sure what you mean.' },
      { who: 'person', text: 'tell Rafi' },
    ]
    // The word that needs a name is ওটা, “that one”: the reader learns it must be ready on Sunday
    // morning, but not what.
    const what = 'কাল না, রবিবার সকালে ওটা তৈরি রাখবেন'
    const wish: Use = { id: '1', skill: 'message_send', values: { who: 'Rafi Islam', what } }
    return withItForReaders(call.inNameOf(me), { messages, skills: call.modules.skills }, wish)
  })
  expect(values.it).toBe('unsaid')
})

const HOURS = 'Your attendance in January 2027:\n- Present: on **24 days**\n- Absent: on 1 day (Sun 17 Jan)'
const THEIRS = "[Rafi Islam](people:1)'s attendance in January 2027:\n- Absent: never"
/**
 * Only the first leave is still to come. The rows that ask for cover expect its days, 6 Feb – 8
 * Feb, and not those of the sick leave already taken.
 */
const OFF =
  '[Rafi Islam](people:1), on leave in the last twelve months or the next:\n- 6 Feb – 8 Feb: casual leave, 3 days, still to come\n- Sun 4 Oct 2026: sick leave, 1 day'
// The topic is worded in the script of the message: সামলাতে gets a Bangla topic, while Bangla in
// Latin letters, as in “ghonta kom dekhacche”, gets an English one.
test.each([
  [OFF, 'cover', 'Rafi’s leave of 6 Feb – 8 Feb'],
  [OFF, "she's in charge", 'Rafi’s leave of 6 Feb – 8 Feb'],
  [OFF, 'সামলাতে', 'Rafi-এর ছুটি, 6 Feb – 8 Feb'],
  [OFF, 'call me', undefined],
  // what is wrong was just told, and its reader saw none of it
  [HOURS, 'একদিন ভুল আছে মনে হয়, একটু দেখবেন', 'আমার হাজিরা (January 2027)'],
  [HOURS, 'ghonta kom dekhacche', 'my attendance of January 2027'],
  [THEIRS, 'one day is wrong', 'Rafi’s attendance of January 2027'],
  [HOURS, 'the lift is stuck', undefined],
  ['1 person hasn’t checked in:\n- [Rafi Islam](people:2)', 'take over', 'unsaid'],
  ['I can’t tell you that.', 'done', 'unsaid'],
])('after “%s”, “%s” is about %j', (text, what, topic) => {
  const { values } = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    const messages: Said[] = [
      { who: 'person', text: 'who is off' },
      { who: 'skill', use: 'one', text },
      { who: 'person', text: 'tell lipi' },
    ]
    const wish: Use = { id: '1', skill: 'message_send', values: { who: 'Lipi Akter', what } }
    return withItForReaders(call.inNameOf(me), { messages, skills: call.modules.skills }, wish)
  })
  // The topic wins where one was found, and “unsaid” shows where the sender has to be asked.
  // Undefined means neither, as for “call me”, which needs nothing added.
  expect(values.topic ?? values.it).toBe(topic)
})

test('whoever covers reads on which days that leave is which is approved along with it', async () => {
  const rpc = company.as('rafi').rpc
  const { types } = await rpc('time.boot')
  const typeId = types.find(({ name }) => name.startsWith('Casual'))?.id ?? ''
  // Counted from today, so the leave lies ahead whenever the test runs: on 1 March it would be 8
  // to 10 March.
  const [start, end] = [7, 9].map(days => addDays(todayBd(), days)) as [string, string]
  // The request has to be there before runVexo, as it is what Tanvir's sentence approves.
  await rpc('time.leave.request', { typeId, start, end, half: 'none', reason: 'Family' })
  const { events, reply } = await runVexo(company, 'tanvir', {
    text: "approve rafi's leave and tell lipi to cover",
  })
  const texts = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  // Without a card that has a Message line, the reply is compared instead, so a failure shows what
  // was answered.
  expect(texts.find(({ k }) => k === 'Message')?.v ?? reply).toBe(
    `Rafi’s leave of ${dayRangeText(start, end)}: cover.`,
  )
})
