/*
 * Checks how short follow-up questions are answered from the list that was just told: its total,
 * the one that stands out, the newest, or that there is none. `after` plays the told text and the
 * question as a conversation and hands it to the reader under test. A string is the reader's
 * answer, while undefined means that it leaves the question alone, so the undefined cases matter
 * as much as the others. `mostAsked` and `namesNoKind` take bare text, and `mostOfNoKind` gets a
 * conversation of its own. Questions come in English, romanised Bangla and Bangla script, and day
 * cases lean on the fixed clock in `after`.
 */
import { expect, test } from 'vitest'
import { wordsOf } from '../reading/read-words'
import type { Thinking } from '../thinking'
import { mostAsked } from './most-asked'
import { mostOfNoKind } from './most-of-no-kind'
import { mostOfThose, totalOfThose } from './most-of-those'
import { namesNoKind } from './names-no-kind'
import { newestOfThose } from './newest-of-those'
import { noneOfThose } from './none-of-those'

const owed = 'Customers owe **৳8,74,000**, **৳3,95,600** of it late.\n- Nakshi Bazar: ৳3,95,600 late'
const sheet =
  'Nobody approved it.\n39 people, **৳18,91,468** in all. See [Salary](pay:1).\nLeft out:\n- Kamal'
/**
 * Digits are grouped the Indian way, so ৳1,80,000.50 is 180000.50. With ৳27,640 that makes the
 * ৳2,07,640.50 expected below, paisa included.
 */
const paid = '2 payments:\n- [Rent](money:1): ৳1,80,000.50\n- [Gas](money:2): ৳27,640'

const totalAfter = (told: string, text: string) => after(told, text, totalOfThose)

/** What comes of a text right after an answer. */
function after(
  told: string,
  text: string,
  read: (thinking: Thinking) => string | undefined,
  skills: object[] = [],
) {
  // The id ties this use to the skill's message below. The same object is also passed as `last`,
  // so both ways of finding the last use agree.
  const last = { id: 'one', skill: 'money_owed_to_us', values: {} }
  const messages = [
    { who: 'person', text: 'before' },
    { who: 'vexo', text: '', uses: [last] },
    { who: 'skill', use: 'one', text: told },
    { who: 'person', text },
  ]
  // A Wednesday, one day before the year ends. Moving it changes which year “31 Dec” falls in, and
  // with it the answers of the day cases below.
  const call = { now: new Date('2026-12-30T10:00:00+06:00') }
  // The cast hides that only these fields exist. A reader that needs more, such as
  // `request.words`, has to be given it by its own test.
  return read({ call, turn: { messages, skills }, last, request: { text } } as unknown as Thinking)
}

// A total that the answer states itself is repeated as it stands, with links cut down to their
// labels. Otherwise the amounts are added up, as in ৳900 + ৳1,000.50 = ৳1,900.50, and lines
// without an amount are named. Nothing is added up where the list goes on unseen, or where its
// figures are times.
test.each([
  [owed, 'Customers owe **৳8,74,000**, **৳3,95,600** of it late.'],
  [sheet, '39 people, **৳18,91,468** in all. See Salary.'],
  [paid, 'Together, those are **৳2,07,640.50**.'],
  [
    '**Nakshi** owes most: **৳500**.\nThe company is owed **৳900**.\n- Nakshi: ৳500\n- Jamuna: ৳400',
    'The company is owed **৳900**.',
  ],
  [`${paid}\n- and 3 more in Money`, undefined],
  [
    'The company owes **৳900**.\n- Commission: ৳900\n**Besides that:**\n- [Directors](money:1): ৳1,000.50\n- The salaries of May',
    'Together, those are **৳1,900.50**, without these, which have no amount there:\n- The salaries of May',
  ],
  ['2 people are late:\n- Sumi: 20m\n- Rubel: 5m', undefined],
])('after %j the total is %j', (told, total) => {
  // The last two wordings are tried only where a total is expected, so nothing here says what they
  // do after the other answers.
  for (const text of [
    'total how much is that',
    'total koto ashlo',
    'whats the total',
    'total koto?',
    'সব মিলিয়ে কত',
    'eta mot koto taka',
    ...(total ? ['how much together', 'একসাথে কত'] : []),
  ])
    expect([text, totalAfter(told, text)]).toEqual([text, total])
  // “Rent” makes it a question about something else than the list as a whole.
  expect(totalAfter(told, 'how much is the total rent')).toBeUndefined()
})

const REFUSED = 'Only some people here can see which invoices are unpaid: ask an owner if you need it.'
test.each([
  ...['which is the biggest', 'the oldest one?', 'which is the latest'],
  ...['kon ta sobcheye boro', 'sobcheye purono ta konta', 'কোনটা সবচেয়ে বড়', 'সবচেয়ে পুরনোটা কোনটা'],
])('“%s” names no kind of thing: it is about what was just refused, or about nothing', async text => {
  const asked = async (...before: object[]) => {
    const turn = { messages: [...before, { who: 'person', text }], skills: [] }
    // With no skills there is no earlier look-up to compare with, so `mostOfNoKind` must answer
    // without calling this. The throw makes the test fail if it does.
    return mostOfNoKind({ turn, request: { text } } as unknown as Thinking, async () => {
      throw new Error('Nothing may be looked up for it.')
    })
  }
  const refused = [
    { who: 'person', text: 'which invoices are unpaid' },
    { who: 'vexo', text: `${REFUSED}\n\nDo you mean this?` },
  ]
  expect(await asked()).toEqual({ text: expect.stringMatching(/^I’m not sure which things to compare/) })
  // The refusal alone comes back, without the “Do you mean this?” that stood behind it.
  expect(await asked(...refused)).toEqual({ text: REFUSED })
})

test.each(['who is the newest', 'which is the oldest invoice', 'সবচেয়ে পুরনো কে'])('“%s” says what of', text =>
  expect(namesNoKind(text)).toBe(false),
)

/**
 * Rubel's two days of absence must not count as lateness: 2 + 2 would put him above Sumi's 3.
 * `latenessTold` cuts “absent on 2 days and ” out before it reads the figure.
 */
const LATE = `3 people were late this month:
- [Sumi Rani Das](people:1): late on 3 days
- [Rubel Mia](people:2): absent on 2 days and late on 2 days
- [Babul Miah](people:3): late on 1 day`
/**
 * Calls run against customers won, so an answer that went by the wrong figure would name the wrong
 * person.
 */
const SOLD = `Customers won this month:
- [Fahim](people:1): **1 customer**, 11 calls
- [Tasnim](people:2): **2 customers**, 9 calls`
/**
 * The bigger amount is the less late one, which keeps “biggest” (PG-2) apart from “worst” (PG-1).
 */
const OWED = `Late invoices:
- PG-1: ৳92,000, 113 days late
- PG-2: ৳1,12,700, 21 days late`
/**
 * Going by the first figure alone would pick Babul, 10 against 9. Both kinds together give Sumi 23
 * and Babul 12.
 */
const LEFT = `By person:
- [Sumi](people:1): 9 days of casual leave and 14 days of sick leave
- [Babul](people:2): 10 days of casual leave and 2 days of sick leave`
const TO_CALL = `2 leads to call:
- [Karim](leads:1): today at 9:45 am, never called
- [Mina](leads:2): late since 24 Dec at 9:00 am`
/**
 * Being at risk outweighs what is done. In `latenessTold` the sixth floor comes to 0 - 45 = -45
 * and the audit to -1000 - 40 = -1040, so the sixth floor is further behind although more of it is
 * done.
 */
const PROJECTS = `2 projects in progress:
- [Audit](projects:1): 1 late item, 40% done
- [Sixth floor](projects:2): at risk, 45% done`

test.each([
  [LATE, 'whos the worst', 'Sumi Rani Das: late on 3 days'],
  [LATE, 'সবচেয়ে খারাপ কে?', 'Sumi Rani Das: late on 3 days'],
  [LATE, 'and who is the best', 'Babul Miah: late on 1 day'],
  // more of it is better here
  [SOLD, 'who is the best?', 'Tasnim: **2 customers**, 9 calls'],
  [SOLD, 'sobcheye kharap ke', 'Fahim: **1 customer**, 11 calls'],
  [SOLD, 'top ke', 'Tasnim: **2 customers**, 9 calls'],
  [OWED, 'which one is the worst', 'PG-1: ৳92,000, 113 days late'],
  [OWED, 'the biggest one', 'PG-2: ৳1,12,700, 21 days late'],
  [OWED, 'সবচেয়ে বড়টা কোনটা', 'PG-2: ৳1,12,700, 21 days late'],
  [LEFT, 'who has the most', 'Sumi: 9 days of casual leave and 14 days of sick leave'],
  [OWED, 'who do I call first', 'PG-1: ৳92,000, 113 days late'],
  [OWED, 'kake age phone dibo', 'PG-1: ৳92,000, 113 days late'],
  ['2 leads to call, in this order:\n- Mina\n- Karim', 'which one do we call first?', 'Mina'],
  ['- Production: 13\n- Sales: 4', 'which is the biggest', 'Production: 13'],
  [OWED, 'oder moddhe shobcheye boro ta kar', 'PG-2: ৳1,12,700, 21 days late'],
  [OWED, 'সবচেয়ে কম কার কাছে', 'PG-1: ৳92,000, 113 days late'],
  [OWED, 'which of them is furthest behind', 'PG-1: ৳92,000, 113 days late'],
  [LATE, 'oder moddhe ke shobcheye beshi late', 'Sumi Rani Das: late on 3 days'],
  [TO_CALL, 'egular moddhe shobcheye beshi deri konta', 'Mina: late since 24 Dec at 9:00 am'],
  [PROJECTS, 'eder moddhe konta shobcheye pichiye', 'Sixth floor: at risk, 45% done'],
  [PROJECTS, 'এদের মধ্যে সবচেয়ে কম এগিয়ে কোনটা', 'Audit: 1 late item, 40% done'],
  [PROJECTS, 'which is the furthest along?', 'Sixth floor: at risk, 45% done'],
  ['- Production: 13\n- Sales: 4', 'oder moddhe sobcheye boro konta', 'Production: 13'],
  [
    '- Fahim: 4, 3 of them late\n- Tasnim: 5, 1 of them late',
    'who has the most',
    'Tasnim: 5, 1 of them late',
  ],
])('of %j, “%s” is %s', (told, text, line) => {
  expect(after(told, text, mostOfThose)).toBe(`Of those, it is ${line}`)
})

test('whose is the most adds up what each owes, where several lines are theirs', () => {
  // Nakshi's three invoices make 1,200 + 1,300 + 900 = ৳3,400, more than Jamuna's single ৳3,000,
  // though that is the biggest invoice. So “whose is the most” and “whose is the biggest one” must
  // differ.
  const unpaid =
    '4 invoices:\n- [PG-4](money:1), Nakshi: ৳1,200, of 10 Feb\n- [PG-3](money:2), Jamuna: ৳3,000\n'
  const all = `${unpaid}- [PG-2](money:3), Nakshi: ৳1,300 (late)\n- [PG-1](money:4), Nakshi: ৳900`
  for (const text of ['whose is the most', 'oder moddhe kar beshi'])
    expect(after(all, text, mostOfThose)).toBe(
      'Of those, it is Nakshi: **৳3,400**, 3 of them together\n- Jamuna: **৳3,000**',
    )
  expect(after(all, 'whose is the biggest one', mostOfThose)).toMatch(/^Of those, it is PG-3, Jamuna/)
  // nobody knows who owes how much of those that aren't listed
  expect(after(`${all}\n- and 3 more in Money`, 'whose is the most', mostOfThose)).toMatch(/^I listed only/)
})

test('whoever is paid best is no payment and no month', () => {
  const rent = 'Rent:\n- 2 Jan 2027, [Rent](money:1): ৳9,000\n- 2 Jan 2027, [Rent](money:2): ৳1,71,000'
  const months = 'Rent:\n- January 2027: **৳1,80,000**\n- December 2026: **৳1,71,000**'
  // `mostAsked` does read these, but “paid” and “pays” make them questions of their own, with
  // `isOfList` false. The lines here are payments and months, and neither is a “who”.
  for (const told of [rent, months])
    for (const text of ['who is the best paid', 'who got paid the most', 'who pays the most'])
      expect(after(told, text, mostOfThose)).toBeUndefined()
  expect(after(rent, 'which is the biggest', mostOfThose)).toMatch(/1,71,000$/)
  expect(after(months, 'which is the biggest', mostOfThose)).toMatch(/January 2027/)
})

test('a weekday tells which year a day is of', () => {
  // 31 Dec is a Wednesday in 2025 and a Thursday in 2026, so Mina's day is a year back and older
  // than Rafi's 8 Nov.
  const told =
    '2 customers:\n- Sultana: 100 sets, Wed 30 Dec\n- Rafi: 100 sets, Sun 8 Nov\n- Mina: caps, Wed 31 Dec'
  expect(after(told, 'the oldest one', newestOfThose)).toBe('Of those, it is Mina: caps, Wed 31 Dec')
})

test.each([
  ['who is the newest', 'Rubel, since 2 Nov 2026'],
  ['which is the oldest?', 'Sumi, since 30 Dec 2025'],
  ['and the newest one?', 'Rubel, since 2 Nov 2026'],
  ['kon ta notun', 'Rubel, since 2 Nov 2026'],
])('“%s” goes by the days of a list', (text, line) => {
  const told = '3 people:\n- [Babul](people:1), since 4 Mar 2026\n- [Sumi](people:2), since 30 Dec 2025'
  expect(after(`${told}\n- [Rubel](people:3), since 2 Nov 2026`, text, newestOfThose)).toBe(
    `Of those, it is ${line}`,
  )
  // somebody else may be the newest of all
  expect(after('2 leads:\n- Mina\n- Karim', text, newestOfThose)).toMatch(/^There is no one day/)
  expect(after(`${told}\n- and 9 more in [Leads](leads:1)`, text, newestOfThose)).toMatch(/^I listed only/)
})

// “Beton” and “project” are not among the known words, “konta late” has no word for the most, “ke
// notun” may mean several people, and how much somebody worked is not read off a list.
test.each([
  'oder moddhe kar beton shobcheye beshi',
  'which project is furthest behind',
  'konta late',
  'oder moddhe ke notun',
  'who of them worked the most',
])('“%s” isn’t only about the list', text => expect(mostAsked(text)).toBeUndefined())

test.each([
  ['No supplier waits for money.', 'None. No supplier waits for money.'],
  ['Nobody approved it.\n- Kamal', undefined],
  ['2 suppliers wait for money.', undefined],
])('asked which of them are late, after “%s”', (told, answer) => {
  // `after` leaves out `words`, so they are read from the text here.
  const asked = (thinking: Thinking) =>
    noneOfThose({ ...thinking, request: { ...thinking.request, words: wordsOf(thinking.request.text) } })
  const skills = [{ name: 'money_owed_to_us', changes: false }]
  // A list under the opening “Nobody” means that there is something to choose from, so “None”
  // would be wrong.
  expect(after(told, 'which of them are late', asked, skills)).toBe(answer)
  expect(after(told, 'who is late', asked, skills)).toBeUndefined()
})

test('a day since when something is late lies behind, though its year isn’t told', () => {
  // On 30 Dec 2026, 31 Dec of that year is still to come. Since lateness can't start in the
  // future, Karim's day is in 2025, before Mina's 4 Jan 2026.
  const late = '2 leads:\n- [Mina](leads:1): late since 4 Jan\n- [Karim](leads:2): late since 31 Dec'
  expect(after(late, 'the oldest', newestOfThose)).toBe('Of those, it is Karim: late since 31 Dec')
})

test('where no list has the days, the skill that knows the oldest tells it', () => {
  const debts = '- Jamuna: ৳900\n- Nakshi: ৳700'
  // The `next` of this skill leads to one for unpaid invoices, so the reader steps back with
  // undefined instead of saying that there is no day to go by.
  const skills = [{ name: 'money_owed_to_us', next: () => ({ skill: 'money_invoices_unpaid', values: {} }) }]
  expect(after(debts, 'which one is oldest', newestOfThose, skills)).toBeUndefined()
  expect(after(debts, 'which one is oldest', newestOfThose)).toMatch(/^There is no one day/)
})

test('a list that goes on says nothing of its other end', () => {
  // The list runs downwards, so Sumi's 20h can stand as the most of what was listed, while
  // somebody among the 9 others may have less than Rubel's 18h.
  const worked = 'Worked:\n- Sumi: 20h\n- Rubel: 18h\n- and 9 more in [Attendance](time:1)'
  expect(after(worked, 'who has the most', mostOfThose)).toBe('Of those that I listed, it is Sumi: 20h')
  expect(after(worked, 'who has the least', mostOfThose)).toMatch(/^I listed only the first/)
})

test('what has no amount yet may be more than the most of the others', () => {
  const owed =
    '- Commission: ৳900\n**Besides that:**\n- [Directors](money:1): ৳1,000.50\n- The salaries of May'
  expect(after(owed, 'sobcheye boro ta kar', mostOfThose)).toBe(
    'Of those with an amount, it is Directors: ৳1,000.50\nThese have none there, and may be more:\n- The salaries of May',
  )
  expect(after(owed, 'whats the worst one', mostOfThose)).toMatch(/^There is no one figure/)
})

test('those who are level are all told, and nothing is made up without a figure', () => {
  const level = after('Late:\n- Sumi: late on 2 days\n- Rubel: late on 2 days', 'whos the worst', mostOfThose)
  expect(level).toBe('The most of those:\n- Sumi: late on 2 days\n- Rubel: late on 2 days')
  // Neither line says how much is done, so `progressTold` gives nothing to rank them by.
  const projects = '- Sixth floor: at risk, 1 late item\n- Audit: no update yet'
  expect(after(projects, 'whats the worst one', mostOfThose)).toMatch(/^There is no one figure/)
  // a question of its own
  expect(after(projects, 'who worked the most', mostOfThose)).toBeUndefined()
})
