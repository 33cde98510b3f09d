/*
 * Checks how a short text is understood when it comes right after an answer: who or what "it",
 * "them" or "the second one" means, and which day or hour is reckoned from it. Each case goes
 * through one helper, which builds a conversation of a question, a use, its answer and the new
 * text, and hands the resulting thinking to the reader under test. Some tests call a single
 * reader, others the whole of understanding. They share one company and one fixed clock, on which
 * the expected dates depend.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import type { Turn } from '../engine'
import { remindedBefore } from '../tasks/reminded-before'
import { remindedOfIt } from '../tasks/reminded-of-it'
import { type Thinking, think } from '../thinking'
import { understand } from '../understand'
import { theirsAmongThose } from './among-those'
import { fromOtherEnd } from './most-of-those'
import { noneOfThose } from './none-of-those'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  // A Wednesday, 10:00 in the company's morning. Days told without a year are read from here, so
  // "Tue 29 Dec" is over and "Sat 2 Jan" lies in 2027. Moving the clock changes which reminders
  // are refused as passed.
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
    // The id has to be the same as in the skill's message below, since an answer is matched to its
    // use by it. The skill's name matters where a reader asks the same skill again.
    const uses = [{ id: 'one', skill, values: {} }]
    const before: Turn['messages'] = [
      { who: 'person', text: question },
      { who: 'vexo', text: '', uses },
      { who: 'skill', use: 'one', text: told },
    ]
    // The new text stands last in the conversation and is also handed over by itself, as the
    // message to think about.
    return read(think(call, { messages: [...before, asked], skills }, asked))
  })

// The reader may give no answer at all, which counts as false here, just like an answer that
// doesn't say "there is nobody".
test.each([
  ['Nobody who works here started this month.', 'oder appointment letter deya hoise', true],
  ['Nobody who works here started this month.', 'have they signed their contracts?', true],
  ['No interview is planned, as you see in [Interviews](hiring:1).', 'ওরা কোন পদের জন্য', true],
  ['Nobody covers for Lipi Akter.', 'do they know that?', false],
  ['Nobody who works here started this month.', 'do we have any openings?', false],
])('after “%s”, “%s” is about nobody: %s', (told, text, isOfNobody) =>
  expect(after(told, text, noneOfThose)?.includes('there is nobody') ?? false).toBe(isOfNobody),
)

const LICENCE = '- [Fire licence](documents:1): valid until **20 Jan 2027**'
// Reckoned from 20 Jan 2027: two weeks before is 6 Jan, three days before is 17 Jan. A month
// before would be 20 Dec 2026, already behind the clock, so nothing is added. The salary answer
// holds two dates, and the bold one counts: 8 Jan less two days is 6 Jan. Two licences with a date
// each are too many to choose from, and "before the audit" is about something the answer doesn't
// tell.
test.each([
  [LICENCE, 'remind me 2 weeks before that', '6 Jan 2027'],
  [LICENCE, 'Remind me a week before it expires.', '13 Jan 2027'],
  [LICENCE, 'তার ২ সপ্তাহ আগে মনে করিয়ে দিও', '6 Jan 2027'],
  [LICENCE, 'amake 3 din age mone koriye dien', '17 Jan 2027'],
  [LICENCE, 'remind me the day before', '19 Jan 2027'],
  [LICENCE, 'remind me on that day', '20 Jan 2027'],
  [LICENCE, 'oi din sokale amake mone koriye dio', '20 Jan 2027'],
  [
    'The salary is to be paid by **Fri 8 Jan 2027**. The calendar has it on Thu 7 Jan 2027. Your pay is **৳39,400** a month.',
    'remind me two days before',
    '6 Jan 2027',
    'The salary is to be paid by Fri 8 Jan 2027',
  ],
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
  // A pattern stands for a refusal, which has to be a text and nothing besides. An expected
  // undefined passes through the && below, so then the reader must give nothing.
  if (expected instanceof RegExp) return expect(piece).toEqual({ text: expect.stringMatching(expected) })
  const values = { title, day: expected, who: 'me' }
  expect(piece).toEqual(expected && { use: expect.objectContaining({ skill: 'item_add', values }) })
})

// A first name in any of the three wordings becomes the full name of the member. One week before
// 20 Jan is 13 Jan.
test.each([
  ['remind rafi a week before', '13 Jan 2027'],
  ['rafi ke ek soptaho age mone koray dio', '13 Jan 2027'],
  ['রাফিকে মনে করিয়ে দাও এক সপ্তাহ আগে', '13 Jan 2027'],
])('“%s” is for his list', (text, day) =>
  expect(after(LICENCE, text, remindedBefore)).toMatchObject({
    use: { skill: 'item_add', values: { who: 'Rafi Islam', day } },
  }),
)

const MET = '- [Azad Rahman](leads:1): a meeting on Tue 29 Dec at 11:00, 1 call, the last on 27 Dec'
/**
 * Made from the line above by replacing its words, so both have to change together: if the words
 * aren't found, this stays the meeting that is over.
 */
const MEETS = MET.replace('a meeting on Tue 29 Dec', 'to be met on Sat 2 Jan')
const APPOINTMENT =
  'You have 1 appointment in the next 7 days:\n- Sat 2 Jan, 11:00: [Meeting with Azad Rahman](leads:1)'
// An hour before 11:00 is 10:00, and 30 minutes before is 10:30. The last row is a meeting still
// ahead at 10:30 today, but its reminder would fall at 09:30, before the clock's 10:00, and is
// refused. A cancelled meeting gets none either.
test.each([
  [
    MEETS,
    'remind me an hour before the meeting',
    /^10:00, 1 hour before: Meeting with Azad Rahman, Sat 2 Jan/,
  ],
  [APPOINTMENT, 'meeting er 1 ghonta age mone koraio', /^10:00, 1 hour before: .*Meeting with Azad Rahman$/],
  [APPOINTMENT, 'মিটিংয়ের ৩০ মিনিট আগে মনে করিয়ে দিও', /^10:30, 30 minutes before: /],
  [MET, 'remind me an hour before that', /^I added nothing: .*29 Dec 2026 at 11:00” is over/],
  [MEETS.replace('11:00', '11:00 was cancelled'), 'remind me an hour before it', /nothing: .*cancelled/],
  [APPOINTMENT.replace('Sat 2 Jan, 11:00', 'Wed 30 Dec, 10:30'), 'remind me an hour before', /09:30.*passed/],
])('after “%s”, “%s” is reckoned from the hour of the meeting', (told, text, expected) => {
  const piece = after(told, text, remindedBefore, 'When is the meeting?')
  // The hour has no value of its own here but opens the title. Title and refusal are therefore
  // read into one variable and held against one pattern; if the reader gives nothing, the match
  // fails.
  const said = piece && ('use' in piece ? piece.use.values.title : 'text' in piece && piece.text)
  expect(said).toMatch(expected)
})

/**
 * Two dates stand in this answer: the meeting that is called, on 13 Jan, and the latest day for
 * another one by law, on 30 Mar. Reckoning from the wrong one would give a day in March.
 */
const BOARD =
  '**4th board meeting**: Wed 13 Jan 2027\n- Budget\nTo be held by law:\n- [Board meeting · Q3](compliance:2): by Tue 30 Mar'
// An errand named in the text becomes the title; without one, the title is the meeting and its
// date.
test.each([
  ['remind me the day before the meeting', '12 Jan 2027', '4th board meeting: Wed 13 Jan 2027'],
  ['remind me the day after the meeting to send the minutes', '14 Jan 2027', 'send the minutes'],
])('“%s” means the one that is called, and not by when the next has to be', (text, day, title) => {
  const piece = after(BOARD, text, remindedBefore, 'When is the board meeting?')
  expect(piece).toMatchObject({ use: { values: { title, day } } })
})

const TRIAL = 'On probation:\n- [Rafi Islam](people:1): Mon 4 Jan\n- [Nila Das](people:2): Fri 30 Apr'
// A row is picked by its place or by the name on it: "nila's" means the second, and a week before
// 30 Apr is 23 Apr. The title gains the year and, from the question, "(on trial)". In an errand,
// "him" is replaced by the name. A week before 4 Jan is 28 Dec 2026, which has passed.
test.each([
  ['remind me a week before the second one', '23 Apr 2027', 'Nila Das: Fri 30 Apr 2027 (on trial)'],
  ['remind me about the first one a day before', '3 Jan 2027', 'Rafi Islam: Mon 4 Jan 2027 (on trial)'],
  ["remind me a day before the first one's probation ends to call him", '3 Jan 2027', 'call Rafi Islam'],
  ['prothomtar 2 din age mone koriye dio', '2 Jan 2027', 'Rafi Islam: Mon 4 Jan 2027 (on trial)'],
  ["remind me a week before nila's", '23 Apr 2027', 'Nila Das: Fri 30 Apr 2027 (on trial)'],
  ['nilar tar ek soptaho age mone koriye dio', '23 Apr 2027', 'Nila Das: Fri 30 Apr 2027 (on trial)'],
  ['remind me a week before the first one', /“Rafi Islam: .*28 Dec 2026, which has passed/],
])('of a list, “%s” is for %s', (text, expected, title = '') => {
  const piece = after(TRIAL, text, remindedBefore, 'who is on trial and when does it end')
  if (expected instanceof RegExp) return expect(piece).toEqual({ text: expect.stringMatching(expected) })
  const values = { title, day: expected, who: 'me' }
  expect(piece).toEqual({ use: expect.objectContaining({ skill: 'item_add', values }) })
})

const ENDS = 'Fire licence: valid until 20 Jan 2027'
// The day is kept in the words it was said in, such as "on 3 january". Without a day, what it is
// about comes as "what" and not as a title.
test.each([
  [LICENCE, 'remind rafi about this on 3 january', { who: 'Rafi Islam', day: 'on 3 january', title: ENDS }],
  [LICENCE, 'eta niye rafi ke 3 tarikhe mone koray dio', { day: '3 tarikhe', title: ENDS }],
  [LICENCE, 'এটা নিয়ে রাফিকে রোববার মনে করিয়ে দিও', { day: 'রোববার', title: ENDS }],
  [LICENCE, 'remind rafi about this', { what: ENDS }],
  // what only fits whoever asked, or is too long to read at a glance, they are asked for
  ['You have **3 days** left.', 'remind rafi about this on 3 january', { day: 'on 3 january' }],
  ['You have **3 days** left.', 'remind me about this on 3 january', { title: 'You have 3 days left' }],
  [
    `${LICENCE}\n- and 12 more [there](documents:2)`,
    'remind rafi about this on sunday',
    { day: 'on sunday' },
  ],
])('after “%s”, “%s” is for whoever is named, on that day', (told, text, values) => {
  const [use] = after(told, text, thinking => understand(thinking))
  expect(use?.values).toMatchObject(values)
  // A match of some values says nothing of the others, so rows that expect no title need this
  // check of their own.
  if (!('title' in values || 'what' in values)) expect(use?.values.title).toBeUndefined()
})

const LEADS = '**2 leads** have nobody yet.\n- [Mina Shop](leads:2), since today\n- [Karim & Co](leads:3)'
/**
 * Lipi has the first of these and nobody the other two. By their dates the order is 2 Dec, 5 Dec,
 * 12 Dec, so the oldest two are the second and third in the list.
 */
const QUIET =
  '**3 open leads** had no call:\n- [Mina Shop](leads:2), Lipi Akter: last called on 12 Dec\n- [Karim & Co](leads:3), nobody has it yet: came in on 2 Dec\n- [Old Town](leads:4), nobody has it yet: came in on 5 Dec'
const WORK = '- [OPS-1 Count](projects:1): Lipi Akter\n- [OPS-2 Paint](projects:2): Nila Das'
// One use is expected for each item, in the order of the list. "The first two" can be done
// although more leads aren't shown, since both are in sight, but "them" can't, and one use without
// known items is left. When split, the leads go to the people in the order they are named.
test.each([
  [LEADS, 'give them to Rafi', 'lead_assign', [{ lead: 'Mina Shop' }, { lead: 'Karim & Co' }]],
  [LEADS, 'egula rafi ke dao', 'lead_assign', [{ lead: 'Mina Shop' }, { lead: 'Karim & Co' }]],
  [LEADS, 'rafi ke dao', 'lead_assign', [{ lead: 'Mina Shop' }, { lead: 'Karim & Co' }]],
  [WORK, 'রাফিকে এগুলো দাও', 'item_assign', [{ item: 'OPS-1' }, { item: 'OPS-2' }]],
  [LEADS, 'give the last 2 to Rafi', 'lead_assign', [{ lead: 'Mina Shop' }, { lead: 'Karim & Co' }]],
  [
    `${LEADS}\n- and 4 more in [Leads](leads:9)`,
    'প্রথম দুইটা রাফিকে দাও',
    'lead_assign',
    [{ lead: 'Mina Shop' }, { lead: 'Karim & Co' }],
  ],
  [WORK, 'move them to Sunday', 'item_due', [{ item: 'OPS-1' }, { item: 'OPS-2' }]],
  // what stands below is something else
  [`${WORK}\n**Waiting:**\n- [OPS-3 Lamps](projects:3)`, 'move them to Sunday', 'item_due', [{}, {}]],
  [QUIET, 'give the oldest two to Rafi', 'lead_assign', [{ lead: 'Karim & Co' }, { lead: 'Old Town' }]],
  ...[
    'split them evenly between Rafi and Nila',
    'rafi ar nila ke bhag kore dao',
    'give one to rafi and the other to nila',
    'রাফি আর নিলার মধ্যে ভাগ করে দাও',
  ].map(
    text =>
      [
        ...[LEADS, text, 'lead_assign'],
        [
          { lead: 'Mina Shop', who: 'Rafi Islam' },
          { lead: 'Karim & Co', who: 'Nila Das' },
        ],
      ] as [string, string, string, object[]],
  ),
  // Lipi has one of them, and keeps it
  [
    QUIET,
    'split them between Lipi and Nila',
    'lead_assign',
    [
      { lead: 'Karim & Co', who: 'Nila Das' },
      { lead: 'Old Town', who: 'Lipi Akter' },
    ],
  ],
  // what isn't all there is asked for
  [`${WORK}\n- and 4 more in [Work](projects:3)`, 'give them to Rafi', 'item_assign', [{}]],
])('of “%s”, “%s” is done to each', (told, text, skill, each) => {
  const uses = after(told, text, thinking => understand(thinking))
  // Lists have to be equally long to match, so this also checks how many uses there are. An empty
  // object in a row matches whatever values the use holds, and then just the number and the skill
  // are checked.
  expect(uses).toMatchObject(each.map(values => ({ skill, values })))
})

// With two days in the sentence, the one beside the task is its day, whichever half comes first.
// In the last row "monday morning" stands in front too, but tells of nothing else, so it is the
// day of the task.
test.each([
  ['the buyer visits monday, add a task to clean the room by sunday', 'clean the room', 'sunday'],
  ['add a task to clean the room by sunday, the buyer is visiting monday', 'clean the room', 'sunday'],
  ['সোমবার বায়ার আসবে, রোববার রুম গুছাতে মনে করিয়ে দিও', 'রুম গুছাতে', 'রোববার'],
  ['monday morning, add a task to call the bank', 'call the bank', 'monday morning'],
])('“%s” is due on the day that belongs to it', (text, title, day) => {
  const uses = after('Nothing.', text, thinking => understand(thinking))
  expect(uses).toMatchObject([{ skill: 'item_add', values: { title, day } }])
})

// In "fire licence niye rafi ke", the subject comes first and the person after it. The name
// mustn't end up in the title.
test('whom to remind may stand behind of what', () => {
  const [use] = after('Nothing.', 'fire licence niye rafi ke robibar mone koriye dio', understand)
  expect(use).toMatchObject({ skill: 'item_add', values: { title: 'fire licence', day: 'robibar' } })
})

/**
 * The first item has Rafi in its title but Lipi as the one who has it, so a search for names in
 * the whole line would give him one.
 */
const LATE =
  '**2 items are late:**\n- [OPS-1 Rafi Islam’s desk](projects:1): Lipi Akter\n- [OPS-2 Count](projects:2): Nila Das'
// The dot in these patterns doesn't cross a line break, so the item named has to be the first one
// listed. Questions that bring in something new, like last month, or don't point back at the list
// give undefined.
test.each([
  ['egula r moddhe lipi apa r koyta?', /^1 of those has Lipi Akter’s name on it:\n- OPS-1/],
  ["which of them are Nila's?", /^1 of those .*\n- OPS-2/],
  ['egular moddhe kongula nila r', /^1 of those .*\n- OPS-2/],
  ["which ones are Nila's?", /^1 of those .*\n- OPS-2/],
  ['ওইগুলার মধ্যে কোনগুলা নিলার?', /^1 of those .*\n- OPS-2/],
  // what an item is called isn't whose it is
  ["how many of those are Rafi's?", /^None of those has Rafi Islam’s name/],
  ['which of them did Lipi finish late last month?', undefined],
  ["what are Lipi's tasks?", undefined],
])('of a list of work, “%s” tells %s', (text, expected) => {
  const told = after(LATE, text, theirsAmongThose)
  if (expected) expect(told).toMatch(expected)
  else expect(told).toBeUndefined()
})

// The same list is told each time, and the question decides: after "the most", "him" or "her" is
// whoever stands first, while "who sold something?" singles out nobody.
test.each([
  ['who sold the most?', 'congratulate him', ['Nila Das']],
  ['ke sobcheye beshi sell korse?', 'congratulate her', ['Nila Das']],
  ['who sold something?', 'congratulate him', []],
])('after “%s”, “%s” is for %j', (question, text, people) => {
  const told = '- [Nila Das](people:1): 2 customers\n- [Rafi Islam](people:2): 1 customer'
  // The people are read from the request that thinking has made, so "him" has to be resolved
  // before any reader runs.
  const named = after(told, text, ({ request }) => request.people.map(one => one.text), question)
  expect(named).toEqual(people)
})

// Nine more aren't shown, so the end asked for can't be read off the answer and the skill is asked
// again. Empty values here hold the result to the skill alone.
test.each([
  ['who has the most', 'leave_left_team', { first: 'most' }],
  ['and the least?', 'leave_left_team', {}],
  ['and the least?', 'salary_all', { first: 'least' }],
  ['who least', 'team_hours', { first: 'least' }],
])('of a list that goes on, “%s” asks %s for that end', (text, skill, values) => {
  const told = '- [Nila Das](people:1): 2 days\n- and 9 more in [Directory](people:2)'
  expect(after(told, text, fromOtherEnd, 'Who has it?', skill)).toMatchObject({ skill, values })
})

/**
 * Rafi stands under those without a date, so "it" and "him" can mean Nila alone.
 */
const PROBATION =
  'Probation ends:\n- [Nila Das](people:1): Mon 4 Jan\nNone is entered for:\n- [Rafi Islam](people:2)'
/**
 * Both filings have to do with salaries, yet "বেতনেরটা" has to find the first and "the tax one"
 * the second.
 */
const FILINGS =
  '- [Pay salaries](compliance:1): due Thu 7 Jan\n- [Pay the salary tax](compliance:2): due Thu 14 Jan'
const OWED = 'We are owed **৳9,000**.\n- Nakshi Bazar: ৳5,000\n- Jamuna Stores: ৳4,000'
const WHOSE = 'whose probation ends in january?'
// Without a day in the text, the date in the answer is taken, as with 4 Jan 2027 for "about him".
// An hour goes into the title, as in "reminder at 4", with today as the day if none is said. What
// is already done is passed over, so the tax returns give way to the salary tax. The default
// question is about probation, and the titles of the licence rows take nothing from it.
test.each([
  [PROBATION, 'remind me about it on sunday', 'Nila Das (whose probation ends in January 2027)', 'on sunday'],
  [PROBATION, 'remind me about him', 'Nila Das (whose probation ends in January 2027)', '4 Jan 2027'],
  [LICENCE, 'eta robibar mone koriye dio', 'Fire licence: valid until 20 Jan 2027', 'robibar'],
  [LICENCE, 'remind me about it at 4', 'Fire licence: valid until 20 Jan 2027, reminder at 4', 'today'],
  [
    LICENCE,
    'remind me of it in an hour',
    'Fire licence: valid until 20 Jan 2027, reminder in an hour',
    'today',
  ],
  [
    LICENCE,
    'kal sokal 10 tay eta mone koriye dio',
    'Fire licence: valid until 20 Jan 2027, reminder sokal 10 tay',
    'kal sokal',
  ],
  [
    '- [Tax returns](compliance:1): was due Thu 31 Dec, done on 29 Dec by Nila Das\n- [Salary tax](compliance:2): due Thu 14 Jan, Nila Das',
    '10 tarikh sokale mone koraye dio',
    'Salary tax, reminder sokale',
    '10 tarikh sokale',
  ],
  // what it is called names it
  [FILINGS, 'বেতনেরটা ৬ তারিখ মনে করায়ে দিও', 'Pay salaries', '৬ তারিখ'],
  [FILINGS, 'remind me of the tax one on sunday', 'Pay the salary tax', 'on sunday'],
  // how it stands now is wrong by then
  [
    'In progress:\n- [New floor](projects:1): at risk, 1 late item\n- [Audit](projects:2): no update yet, 4% done',
    'remind me about the second one on sunday',
    'Audit',
    'on sunday',
  ],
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
  // The values are compared as a whole, so one more than title, day and who would fail.
  expect(piece).toEqual({ use: expect.objectContaining({ values: { title, day, who: 'me' } }) })
})

// Tea and the rent are matters of their own, not found in the answer told before. The row about
// pay has both "it" and a day, and still has to give nothing.
test.each([
  [PROBATION, 'remind me to buy tea on sunday'],
  [PROBATION, 'remind me about the rent on sunday'],
  ['Nila Das earns **৳45,600**.', 'remind me about it on sunday'],
  ['Rafi Islam has been in since 8:00.', 'remind me'],
])('after %j, “%s” isn’t about that', (told, text) => {
  expect(after(told, text, remindedOfIt)).toBeUndefined()
})
