/*
 * Checks what is made of a sentence that leans on the answer right before it: a reminder counted
 * back from a date, somebody's share of a list, the other end of a ranking, or whom "him" means.
 * Each test goes through `after`, which builds the conversation, has it thought over and hands the
 * result to the function under test. That one returns undefined when the sentence isn't about the
 * answer. All share one company, opened once, whose clock stands still at 30 Dec 2026, and the
 * expected dates rest on that.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import { theirsAmongThose } from './among-those'
import type { Turn } from './engine'
import { fromOtherEnd } from './most-of-those'
import { remindedBefore } from './reminded-before'
import { remindedOfIt } from './reminded-of-it'
import { type Thinking, think } from './thinking'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  // Moving this day changes results below: "a month before" 20 Jan 2027 is 20 Dec 2026, which has
  // passed only because today is later than that.
  company.clock.now = new Date('2026-12-30T10:00:00+06:00')
})
afterAll(() => company.close())

/** What comes of a text right after an answer. */
const after = <T>(
  told: string,
  text: string,
  read: (thinking: Thinking) => T,
  question = 'What is it?',
  skill = 'work_behind',
) =>
  company.inside(office => {
    const call = office.inNameOf(office.modules.members.byEmail(office, 'ayesha@meghna.test') as Member)
    const { skills } = call.modules
    const asked = { who: 'person' as const, text }
    const uses = [{ id: 'one', skill, values: {} }]
    // The answer points to its skill through the id "one", the same as in `uses`; with different
    // ids nothing would link the told text to `skill`.
    const before: Turn['messages'] = [
      { who: 'person', text: question },
      { who: 'vexo', text: '', uses },
      { who: 'skill', use: 'one', text: told },
    ]
    // The same `asked` object ends the messages and is passed on its own, so both are one and the
    // same turn.
    return read(think(call, { messages: [...before, asked], skills }, asked))
  })

const LICENCE = '- [Fire licence](documents:1): valid until **20 Jan 2027**'
// Counted back from 20 Jan 2027, 2 weeks give 6 Jan, 3 days give 17 Jan and "the day before" gives
// 19 Jan. Two dates in an answer leave open which one is meant, so a text says so instead of an
// item being added. "The audit" is something else than what was told, and gives nothing.
test.each([
  [LICENCE, 'remind me 2 weeks before that', '6 Jan 2027'],
  [LICENCE, 'Remind me a week before it expires.', '13 Jan 2027'],
  [LICENCE, 'তার ২ সপ্তাহ আগে মনে করিয়ে দিও', '6 Jan 2027'],
  [LICENCE, 'amake 3 din age mone koriye dien', '17 Jan 2027'],
  [LICENCE, 'remind me the day before', '19 Jan 2027'],
  [LICENCE, 'tar ager din amake mone koray dio', '19 Jan 2027'],
  [LICENCE, 'তার আগের দিন আমাকে মনে করিয়ে দিও', '19 Jan 2027'],
  [
    'It ends on **4 Jan 2027**, in 5 days.',
    'remind me the day before',
    '3 Jan 2027',
    'It ends on 4 Jan 2027',
  ],
  [LICENCE, 'remind me a month before that', /^I added nothing: .*has passed/],
  [`${LICENCE}\n- Trade licence: until 30 Jun 2027`, 'remind me 2 weeks before that', /several days/],
  [LICENCE, 'remind me 2 weeks before the audit', undefined],
  ['Nothing ends soon.', 'remind me 2 weeks before that', undefined],
])('after “%s”, “%s” is for %s', (told, text, expected, title = 'Fire licence: valid until 20 Jan 2027') => {
  const piece = after(told, text, remindedBefore)
  if (expected instanceof RegExp) return expect(piece).toEqual({ text: expect.stringMatching(expected) })
  const values = { title, day: expected, who: 'me' }
  // Without an expected day this compares with undefined, so the last two rows demand that nothing
  // comes back at all.
  expect(piece).toEqual(expected && { use: expect.objectContaining({ skill: 'item_add', values }) })
})

const LATE =
  '**2 items are late:**\n- [OPS-1 Rafi Islam’s desk](projects:1): Lipi Akter\n- [OPS-2 Count](projects:2): Nila Das'
// A sentence has to point at the list, as "of them" or "egula" do, to be answered from it. Asking
// for Lipi's tasks in general, or for what she finished last month, goes beyond these two lines
// and gives undefined.
test.each([
  ['egula r moddhe lipi apa r koyta?', /^1 of those has Lipi Akter’s name on it:\n- OPS-1/],
  ["which of them are Nila's?", /^1 of those .*\n- OPS-2/],
  // what an item is called isn't whose it is
  ["how many of those are Rafi's?", /^None of those has Rafi Islam’s name/],
  ['which of them did Lipi finish late last month?', undefined],
  ["what are Lipi's tasks?", undefined],
])('of a list of work, “%s” tells %s', (text, expected) => {
  // `toMatch` takes only strings, so the rows that expect no answer need a check of their own.
  const told = after(LATE, text, theirsAmongThose)
  if (expected) expect(told).toMatch(expected)
  else expect(told).toBeUndefined()
})

// "Him" and "her" both lead to Nila Das, who has 2 customers against 1: the question asked for the
// most, and that settles it. "Who sold something?" singles out nobody, so no person may be filled
// in.
test.each([
  ['who sold the most?', 'congratulate him', ['Nila Das']],
  ['ke sobcheye beshi sell korse?', 'congratulate her', ['Nila Das']],
  ['who sold something?', 'congratulate him', []],
])('after “%s”, “%s” is for %j', (question, text, people) => {
  const told = '- [Nila Das](people:1): 2 customers\n- [Rafi Islam](people:2): 1 customer'
  const named = after(told, text, ({ request }) => request.people.map(one => one.text), question)
  expect(named).toEqual(people)
})

test.each([
  ['who has the most', 'leave_left_team', { first: 'most' }],
  ['and the least?', 'leave_left_team', {}],
  ['and the least?', 'salary_all', { first: 'least' }],
])('of a list that goes on, “%s” asks %s for that end', (text, skill, values) => {
  // One line is shown and 9 more are not, so who has the least can't be read from this text: the
  // skill has to be asked again, with `first` for the end that is wanted.
  const told = '- [Nila Das](people:1): 2 days\n- and 9 more in [Directory](people:2)'
  expect(after(told, text, fromOtherEnd, 'Who has it?', skill)).toMatchObject({ skill, values })
})

/**
 * Only Nila Das has a date here. Rafi Islam stands under the heading for those without one, and
 * must not get into the title of the reminder.
 */
const PROBATION =
  'Probation ends:\n- [Nila Das](people:1): Mon 4 Jan\nNone is entered for:\n- [Rafi Islam](people:2)'
const OWED = 'We are owed **৳9,000**.\n- Nakshi Bazar: ৳5,000\n- Jamuna Stores: ৳4,000'
const WHOSE = 'whose probation ends in january?'
// A day that is said goes into the item as it was typed, such as "robibar"; without one the day
// comes from the list, so "Mon 4 Jan" becomes 4 Jan 2027. The question before it, put in brackets,
// tells why somebody is on the list.
test.each([
  [PROBATION, 'remind me about it on sunday', 'Nila Das (whose probation ends in January 2027)', 'on sunday'],
  [PROBATION, 'remind me about him', 'Nila Das (whose probation ends in January 2027)', '4 Jan 2027'],
  [LICENCE, 'eta robibar mone koriye dio', 'Fire licence: valid until 20 Jan 2027', 'robibar'],
  // whoever reads the title may not know what they owe
  [OWED, 'দ্বিতীয়টার কথা রবিবার মনে করিয়ে দিও', 'Jamuna Stores (who owes us)', 'রবিবার', 'who owes us?'],
  [
    OWED,
    'remind me about it sunday',
    'Nakshi Bazar and Jamuna Stores (who owes us)',
    'sunday',
    'who owes us?',
  ],
])('after %j, “%s” is called “%s” and due %s', (told, text, title, day, question = WHOSE) => {
  const piece = after(told, text, remindedOfIt, question)
  expect(piece).toEqual({ use: expect.objectContaining({ values: { title, day, who: 'me' } }) })
})

// Tea and the rent are matters of their own, though a list with a date stands right before them.
// The last two answers hold an amount or a time of day, but no day to be reminded of.
test.each([
  [PROBATION, 'remind me to buy tea on sunday'],
  [PROBATION, 'remind me about the rent on sunday'],
  ['Nila Das earns **৳45,600**.', 'remind me about it on sunday'],
  ['Rafi Islam has been in since 8:00.', 'remind me'],
])('after %j, “%s” isn’t about that', (told, text) => {
  expect(after(told, text, remindedOfIt)).toBeUndefined()
})
