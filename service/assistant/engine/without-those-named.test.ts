/*
 * Checks how somebody or something is left out of an answer. `withoutThoseNamed` is given a
 * conversation in which a skill has already told its result, and rewrites that last text.
 * `withoutThoseFrom` works on a question not yet answered and puts longer wordings into a short
 * “but not sales”. `withoutLeavingOut` decides what a follow-up goes on from. `talk` builds the
 * conversations for all three.
 */
import { expect, test } from 'vitest'
import type { ReadCall } from '../../kernel/call'
import { Departments, People } from '../../people'
import { openStaffedCompany } from '../../testing'
import { withoutThoseFrom } from './but-not-from'
import type { Said, Turn } from './engine'
import { withoutLeavingOut, withoutThoseNamed } from './without-those-named'

/**
 * A clock and no modules are all that these tests hand over, so the names have to come from the
 * told text; the tests of departments open a company instead.
 */
const call = { now: new Date('2027-02-04T06:00:00Z'), modules: {} } as unknown as ReadCall
/**
 * One skill that changes nothing stands behind every answer here, whatever its text is about.
 */
const skills = [{ name: 'tax', module: 'payroll', takes: {}, changes: false }] as unknown as Turn['skills']

/**
 * The parts add up to the total, so what is left can be checked: 900 less Ayesha's 500 is 400 for
 * 2 people, and less Imran's 300 as well it is 100.
 */
const TAX = `**৳900** is kept back from the pay of 3 people in December 2026:
- [Ayesha Rahman](people:1): ৳500
- [Imran Khan](people:2): ৳300
- [Farhana Akter](people:3): ৳100
In all, that is **৳900** of tax.`
/**
 * The heading has both a sum and an average. Without Imran one line of ৳300 is left, and a new
 * first line takes the heading's place.
 */
const PAY = `2 people earn **৳900** in all in a usual month, before tax: **৳450** on average.
- Imran Khan: ৳600
- Nadia Islam: ৳300`
/**
 * Nakshi stands behind the link and not in it, and the answer puts the name in quotes as it was
 * typed.
 */
const INVOICES = `2 invoices are unpaid: ৳900, **৳300** of it late.
- [PG-1](money:1), Nakshi Bazar: ৳300, of 10 Oct 2026 (late)
- [PG-2](money:2), Jamuna Stores: ৳600, of 9 Jan 2027`
/**
 * The ৳2,000 isn't split by person, so no amount without Tasnim can be told; the pattern expected
 * allows no ৳ after the heading.
 */
const SOLD = `Customers won in January 2027:
- [Tasnim Ferdous](people:4): **3 customers**
- [Fahim Shahriar](people:5): **1 customer**
Together: **৳2,000** before VAT.`
/**
 * Only 2 of the 40 have a line, so the rest can't be counted anew, and `kept` gives back the name
 * that couldn't be left out.
 */
const SOME = `40 people were late:
- [Imran Khan](people:2): 3 days
- [Nadia Islam](people:6): 2 days
- and 38 more in [Attendance](time:1)`

/** Says one thing after the other, each answered by the same skill. */
const talk = (told: string, ...texts: string[]): Said[] =>
  texts.flatMap((text, at): Said[] => [
    { who: 'person', text },
    { who: 'vexo', text: '', uses: [{ id: `${at}`, skill: 'tax', values: {} }] },
    { who: 'skill', use: `${at}`, text: told },
  ])

test.each([
  [TAX, ['tax kept back without Ayesha'], /^Without Ayesha Rahman: \*\*৳400\*\* is .* 2 people in December/],
  [TAX, ['ayesha chara koto tax'], /^Without Ayesha Rahman: \*\*৳400\*\*/],
  [
    TAX,
    ['tax without Ayesha and Imran', 'and in november?'],
    /^Without Ayesha Rahman and Imran Khan: \*\*৳100\*\*/,
  ],
  [TAX, ['tax without Ayesha', 'and in november?', 'together'], /^Without Ayesha Rahman: \*\*৳400\*\*/],
  // she is asked for again
  [TAX, ['tax without Ayesha', 'and Ayesha?'], TAX],
  [PAY, ['average salary without Imran'], /^Without Imran Khan, it is \*\*৳300\*\*:\n- Nadia/],
  [INVOICES, ['unpaid invoices without Nakshi'], /^Without “Nakshi”, it is \*\*৳600\*\*:\n- \[PG-2\]/],
  [SOLD, ['who sold how much without Tasnim'], /^Without Tasnim Ferdous:\n\nCustomers won[^৳]*$/],
])('of %j, %j tells what is left', (told, texts, expected) => {
  const messages = talk(told, ...texts)
  const { turn, kept } = withoutThoseNamed(call, { messages, skills }, messages)
  expect(kept).toBeUndefined()
  // A plain string must come back unchanged, as after “and Ayesha?”; a pattern checks only the
  // part that matters.
  expect(turn.messages.at(-1)?.text).toEqual(
    typeof expected === 'string' ? expected : expect.stringMatching(expected),
  )
})

test('what some lines of a long list don’t tell, can’t be left out', () => {
  const messages = talk(SOME, 'who was late without Imran')
  expect(withoutThoseNamed(call, { messages, skills }, messages).kept).toBe('Imran')
})

/**
 * Only the first heading counts those on leave: without Imran it goes from 2 people to 1, while
 * Farhana stays under her own heading and is not added.
 */
const LEAVE = `2 people on leave next week:
- [Imran Khan](people:1): 8 Dec
- [Nadia Islam](people:2): 9 Dec
Asked for, and not answered yet:
- [Farhana Akter](people:3): 8 Dec
Days are in [Leave](time:1).`
test('whoever only asks for leave isn’t among those who have it once somebody is left out', () => {
  const messages = talk(LEAVE, 'who is on leave without Imran')
  const { turn } = withoutThoseNamed(call, { messages, skills }, messages)
  expect(turn.messages.at(-1)?.text).toBe(
    `Without Imran Khan:\n\n1 person on leave next week:\n- [Nadia Islam](people:2): 9 Dec\nAsked for, and not answered yet:\n- [Farhana Akter](people:3): 8 Dec`,
  )
})

test('whom people leave out in more words is named as by “but not sales”', () => {
  const company = openStaffedCompany()
  company.inside(call => {
    const { id } = call.records(Departments).add({ name: 'Sales', headId: '' })
    // With these two in it, “sales” is a department of the company that has people.
    for (const one of [company.ids.rafi, company.ids.lipi])
      call.records(People).change(one, { departmentIds: [id] })
  })
  const meant = (texts: string[]) =>
    company.inside(call => {
      // The asker is laid over the call in a new object, so the call that `inside` gave is not
      // changed.
      const me = call.modules.members.byEmail(call, 'ayesha@meghna.test')
      // Drops the reply and the result of the last text, so that the conversation ends in a
      // question still open; earlier ones keep their answers.
      const messages = talk(LEAVE, ...texts).slice(0, -2)
      return withoutThoseFrom(Object.create(call, { me: { value: me } }), { skills, messages }).messages.at(
        -1,
      )?.text
    })
  // Two texts are a question and its correction, which should come out as one question: “who is
  // off?” and “no, not those from sales” give “who is off, but not sales”.
  const said = [
    ['who is off but not from sales'],
    ['who was late, except people in sales?'],
    ['which people outside sales were late?'],
    ['sales er lok chara ke ke chuti te'],
    ['what did we spend, but not on rent?'],
    ['who is off?', 'no, not those from sales'],
    ['who was late in sales today?', 'no, not sales'],
    ['ke ke chuti te?', 'na, sales na'],
    // these leave out nobody
    ['what did we spend, but not on sunday?'],
    ['tell Rafi to pack all, but not those from sales'],
    ['who is in but not at lunch'],
  ]
  // The last three have one text each, so flattening them gives the very words that went in.
  expect(said.map(meant)).toEqual([
    'who is off but not sales',
    'who was late but not sales?',
    'which people were late, but not sales?',
    'sales chara ke ke chuti te',
    'what did we spend but not rent?',
    'who is off, but not sales',
    'who was late today, but not sales',
    'ke ke chuti te, but not sales',
    ...said.slice(-3).flat(),
  ])
  company.close()
})

test('“and in november?” goes on from what was asked before somebody was left out', () => {
  const company = openStaffedCompany()
  // This reply has no use of a skill behind it; it was made from the answer before.
  const left: Said[] = [
    { who: 'person', text: 'without Ayesha' },
    { who: 'vexo', text: 'Without Ayesha Rahman, these are left:\n- Imran Khan: ৳300' },
  ]
  const after = (text: string) => {
    // Three messages from `talk`, two from `left` and the new one make 6; a result of 4 means that
    // the two of `left` are gone.
    const messages: Said[] = [...talk(TAX, 'tax in december'), ...left, { who: 'person', text }]
    const { messages: read } = company.inside(call => withoutLeavingOut(call, { skills, messages }))
    return [read.length, read.at(-1)?.text]
  }
  // “And with Ayesha” brings back the first question itself, while “together” is about those left
  // and so keeps all 6.
  expect(['and in november?', 'ar november e', 'and with Ayesha', 'together'].map(after)).toEqual([
    [4, 'and in november?'],
    [4, 'ar november e'],
    [4, 'tax in december'],
    [6, 'together'],
  ])
  company.close()
})
