/*
 * Checks how a follow-up such as “approve the first one” or “move it to monday” is rewritten until
 * it names what it means. Chats are built from plain strings: a skill tells a list or an answer, a
 * person writes next, and the rewriting takes its clues from the wording and link targets of what
 * was told. A sentence expected back unchanged is one that must be left alone, often because
 * nothing told settles which record is meant. Several tables share the same lists, so a changed
 * bullet can move results in more than one test.
 */
import { expect, test } from 'vitest'
import {
  eachThatMayBeMeant,
  withItemOfList,
  withKeyOfIt,
  withNamedInPlace,
  withProjectOfIt,
} from './item-named'
import { requestSaidDone } from './request-said-done'

/**
 * “asks for … leave” makes the first a “leave”, while the check-ins line yields only “Sajid
 * Karim's request”. The rewriting reads this from the link text, so the wording matters.
 */
const LIST = [
  '- [Sumi Rani Das asks for sick leave, Mon 11 Jan](time:2)',
  "- [Sajid Karim's check-ins want a look: Mon 21 Dec](time:3)",
]

/**
 * Here each line has a day, so “oldest” can be settled: 10 Dec comes before 19 Dec, which picks
 * Nasrin Akter, the second line. A line without a day, or a tie for the earliest, would settle
 * nothing.
 */
const QUIET = [
  '- [Golam Mostafa](leads:2) (Rupsha Sports), Tasnim: last called on Sat 19 Dec',
  '- [Nasrin Akter](leads:3) (Little Star), Tasnim: last called on Thu 10 Dec',
]

/**
 * Her name alone would fit both requests, so the day is added: “Sumi Rani Das's leave on Sat 2
 * Jan”. Where the askers are joined into one sentence, she is still named once.
 */
const TWO_OF_HERS = ['casual leave, Sat 2 Jan', 'sick leave, Tue 12 Jan'].map(
  what => `- [Sumi Rani Das asks for ${what}](time:2)`,
)
/**
 * The leave stands after the link and nobody “asks for” it, so “the leave ones” passes over this
 * line as long as the list holds a real request for leave.
 */
const BABULS = '- [Babul Miah](time:3): casual leave, 8 Feb – 9 Feb, reports to Rubel Mia'
const TWO_ASK = [...LIST.slice(0, 1), '- [Babul Miah asks for casual leave, 8 Feb – 9 Feb](time:3)']
/**
 * Two bullets, but only one below the “Asked for” line. A bare “approve” counts the bullets below
 * it, finds one and takes its asker; with two there, it would stay “approve it”.
 */
const AWAY = [
  '- [Lipi Akter](people:4): Sun 7 Feb (Away)',
  'Asked for, and not answered yet:',
  '- [Sumi Rani Das](people:2): Mon 15 Feb (Sick leave)',
]
/**
 * The compliance link followed by “due” marks a filing. With a word like “mark” or “done” in the
 * sentence, the title gets “the filing” before it, or it would be looked for among work items.
 */
const FILINGS = [
  '- [Pay salaries · Jan 2027](compliance:3): due Sun 7 Feb, Tahmina Begum',
  '- [VAT return · Jan 2027](compliance:5): due Mon 15 Feb, Sharmin Nahar',
]
/**
 * No days and no figures, so neither “oldest” nor “biggest” can be settled between the two. The
 * company behind the link still counts: “the catering one” finds Rokhsana Parvin.
 */
const LEADS = ['- [Rokhsana Parvin](leads:2) (Bengal Catering)', '- [Faisal Karim](leads:3) (Tea Lounge)']
const ITEMS = ['- [MER-5 Answer the comments on the collar](projects:2)', '- [MER-6 Care labels](projects:3)']
/**
 * No bullet begins with a link, so this is no list to count in. Places count the keys named in it
 * instead: “first” is MER-4, though its line is the second.
 */
const STANDS = [
  '- 4 of 13 items done (31%)',
  '- Late: [MER-4 Send the size set](projects:4), was due Wed 30 Dec',
  '- Next milestone: First size set approved, Wed 6 Jan 2027',
]
/**
 * Same asker twice and no leave, so a pick could only be called “it”, which would lose the month.
 * The sentence therefore keeps “october”.
 */
const MONTHS = ['October', 'November'].map(
  month => `- [Sharmin Nahar asks to record ৳5,000 in ${month} 2026: accrual](time:2)`,
)
const LICENCES = ['- [Environmental clearance](documents:2): expired', '- [Fire licence](documents:3): valid']
/**
 * A line that begins with a day and links to hiring is called by its interview. Of the two who
 * come on 16 Jan, the first name stands for it.
 */
const INTERVIEWS = [
  '- Wed 13 Jan, 11:30: [Sumaiya Haque](hiring:2) (comes), Merchandiser',
  '- Sat 16 Jan, 10:00: [Nasima Akter](hiring:3) and [Asma Khatun](hiring:4), Sewing operator',
]
/**
 * Without links, the name before the colon is the title. The amounts are compared: “smallest” is
 * ৳4,000, Jamuna Stores, and “worst” counts as the highest, ৳5,000, Nakshi Bazar.
 */
const OWED = ['- Nakshi Bazar: ৳5,000', '- Jamuna Stores: ৳4,000']

// Each row holds the list, the sentence, the expected rewriting and, in some, whom they just spoke
// of. Expected Bangla is normalized too, since NFKC splits letters such as য় and the strings
// would differ otherwise.
test.each([
  [
    LICENCES,
    'prothom ta renew korar kaj ta kamal bhai ke dao',
    'kamal bhai ke ekta kaj dao: Environmental clearance renew kora',
  ],
  [ITEMS, 'prothom ta kamal ke dao', 'MER-5 kamal ke dao'],
  [ITEMS, 'প্রথমটার তারিখ রবিবারে নাও', 'MER-5 এর তারিখ রবিবারে নাও'.normalize('NFKC')],
  [ITEMS, '২য় টা রবিবার এ সরাও', 'MER-6 রবিবার এ সরাও'.normalize('NFKC')],
  [STANDS, 'first ta 7 jan e niye jao', 'MER-4 7 jan e niye jao'],
  [STANDS, 'move the first one to 7 jan', 'move MER-4 to 7 jan'],
  [TWO_OF_HERS, 'prothom ta approve kore den', "Sumi Rani Das's leave on Sat 2 Jan approve kore den"],
  [LEADS, 'প্রথম জনের নম্বরটা দাও', 'Rokhsana Parvin নম্বরটা দাও'.normalize('NFKC')],
  [OWED, 'remind me to call the second one', 'remind me to call Jamuna Stores'],
  // a date, and no place in the list
  [LEADS, 'tell tanvir that rahima starts on the 1st', 'tell tanvir that rahima starts on the 1st'],
  [
    INTERVIEWS,
    'tell nusrat the second one is at 4 pm',
    'tell nusrat the interview with Nasima Akter on Sat 16 Jan is at 4 pm',
  ],
  [MONTHS, 'approve the october one', 'approve the october one'],
  [MONTHS, 'november er ta approve koro', 'november er ta approve koro'],
  [LEADS, 'give the catering one to fahim', 'give Rokhsana Parvin to fahim'],
  [ITEMS, 'collar er ta shesh', 'MER-5 shesh'],
  [ITEMS, 'give the oldest one to fahim', 'give MER-5 to fahim'],
  [ITEMS, 'give the most urgent one to fahim', 'give MER-5, MER-6 to fahim'],
  [ITEMS, 'give one of them to priya', 'give MER-5, MER-6 to priya'],
  [ITEMS, 'একটা প্রিয়াকে দাও', 'MER-5, MER-6 প্রিয়াকে দাও'.normalize('NFKC')],
  [LEADS, 'ekta priya ke dao', 'ekta priya ke dao'],
  [LEADS, 'prothom ta fahim ke dao', 'Rokhsana Parvin lead ta fahim ke dao'],
  [LEADS, 'give the oldest one to fahim', 'give the oldest one to fahim'],
  [QUIET, 'give the oldest to fahim', 'give Nasrin Akter to fahim'],
  [QUIET, 'when did we last talk to the oldest one', 'when did we last talk to Nasrin Akter'],
  [QUIET, 'sobcheye purano tar sathe kobe kotha hoise', 'Nasrin Akter er sathe kobe kotha hoise'],
  [QUIET, 'সবচেয়ে পুরানটাকে ফোন দাও', 'Nasrin Akterকে ফোন দাও'.normalize('NFKC')],
  [LEADS.slice(1), 'give the biggest one to fahim', 'give Faisal Karim to fahim'],
  [OWED, 'tell fahim to call the smallest one', 'tell fahim to call Jamuna Stores'],
  [OWED, 'ask fahim to ring the worst one', 'ask fahim to ring Nakshi Bazar'],
  // the list itself answers that
  [OWED, 'sobcheye boro ta konta', 'sobcheye boro ta konta'],
  [ITEMS, 'zipper er ta shesh', 'zipper er ta shesh'],
  [LIST, 'reject the second one', "reject Sajid Karim's request"],
  [LIST, 'approve the first one', "approve Sumi Rani Das's leave"],
  [LIST, 'approve that', 'approve it'],
  // others may wait who aren't on that list
  [TWO_OF_HERS, 'ok approve the oldest one', 'approve the oldest leave of Sumi Rani Das'],
  [TWO_ASK, 'approve the oldest one', 'approve the oldest leave of Sumi Rani Das and Babul Miah'],
  [TWO_ASK, 'approve the leave ones', 'approve the leave of Sumi Rani Das and Babul Miah'],
  [[...LIST, BABULS], 'approve the leave ones', "approve Sumi Rani Das's leave"],
  [AWAY, 'thik ache approve kore dao', "approve Sumi Rani Das's leave"],
  // no paper to read can be moved, and what waits below isn't what is late
  [[...ITEMS, ...LICENCES], 'push the last one to sunday', 'push MER-6 to sunday'],
  [
    [...ITEMS, '**Waiting for somebody:**', '- [MER-7 Lamps](projects:4)'],
    'push the last one to sunday',
    'push MER-6 to sunday',
  ],
  [FILINGS, 'mark the first as done', 'mark the filing “Pay salaries · Jan 2027” as done'],
  [FILINGS, 'prothom ta done koro', 'the filing “Pay salaries · Jan 2027” done koro'],
  [[], 'approve that but not her check-ins', "approve Priya's request but not her check-ins", 'Priya'],
  [LIST.slice(0, 1), 'approve it', "approve Sumi Rani Das's leave"],
  [LIST.slice(0, 1), 'no, I meant to approve it', "approve Sumi Rani Das's leave"],
  [[], 'অনুমোদন করো', "approve Rakib's request", 'Rakib'],
  [[], 'approve everything', 'approve everything', 'Rakib'],
])('after %j, “%s” is “%s”', (list, text, meant, spokeOf?: string) => {
  // The list is looked for before the last message of a person, so the sentence has to follow it.
  // An empty list gives empty text, which leaves only `spokeOf` to name somebody.
  const messages = [
    { who: 'skill' as const, use: 'approvals_waiting', text: list.join('\n') },
    { who: 'person' as const, text },
  ]
  // The bullets give days without a year, so `today` is fixed to keep the order of days from
  // depending on when the test runs.
  expect(
    withItemOfList(text.normalize('NFKC'), { messages, skills: [] }, { spokeOf, today: '2026-12-30' }),
  ).toBe(meant)
})

// Several ways mean that the person has to be asked; an empty array means that there is nothing to
// choose here. The leads have no figures, so both stay possible.
test.each([
  [
    LEADS,
    'tell nila to call the biggest one',
    ['tell nila to call Rokhsana Parvin', 'tell nila to call Faisal Karim'],
  ],
  [LEADS, 'sobcheye boro ta nila ke dao', ['Rokhsana Parvin nila ke dao', 'Faisal Karim nila ke dao']],
  // one of them is, or they are asked by their keys, or it is what somebody has to do
  [OWED, 'tell nila to call the biggest one', []],
  [ITEMS, 'give the biggest one to nila', []],
  [[...LIST, ...LEADS], 'give the biggest one to nila', []],
])('after %j, “%s” may be %j', (list, text, ways) => {
  // The last message is cut off before the list is looked for, so the person's sentence must come
  // last here as well.
  const messages = [
    { who: 'skill' as const, use: 'leads', text: list.join('\n') },
    { who: 'person' as const, text },
  ]
  expect(eachThatMayBeMeant(text, { messages, skills: [] })).toEqual(ways)
})

// The later answer has no links, so its lines are matched with the told ones after their links are
// reduced to titles. If one line had no match, the whole list would count again and “first” would
// be Rokhsana Parvin.
test('of a list that was narrowed since, the first is the first that is left', () => {
  const messages = [
    { who: 'skill' as const, use: 'leads', text: LEADS.join('\n') },
    { who: 'person' as const, text: 'which of them are tea shops' },
    { who: 'vexo' as const, text: '1 of those:\n- Faisal Karim (Tea Lounge)' },
    { who: 'person' as const, text: 'tell nila to call the first one' },
  ]
  const text = 'tell nila to call the first one'
  expect(withItemOfList(text, { messages, skills: [] })).toBe('tell nila to call Faisal Karim')
})

/**
 * Both links point to projects, but PRO-5 begins with a key and is left out as a work item. That
 * leaves one project for “there”.
 */
const AUDIT = '[Pass the social audit](projects:1): In progress.\n- Late: [PRO-5 Fire doors](projects:2)'
const BOTH = '- [Pass the social audit](projects:1)\n- [Open the sixth floor](projects:2)'

// The last row stays as it is: a name set before the wish must follow “and”, “also” or “for” and
// can't contain “is”.
test.each([
  [
    AUDIT,
    'add a task there: test the alarm',
    'add a task to the Pass the social audit project: test the alarm',
  ],
  [AUDIT, 'okhane ekta task add koro: alarm', 'add a task to the Pass the social audit project: alarm'],
  [
    AUDIT,
    'post an update: half is done',
    'write an update on the Pass the social audit project: half is done',
  ],
  [AUDIT, 'আপডেট দাও: সব ঠিক আছে', 'write an update on the Pass the social audit project: সব ঠিক আছে'],
  [AUDIT, 'ota 28 feb koro', 'Pass the social audit project er deadline 28 feb koro'],
  // of two, nothing tells which
  [BOTH, 'add a task there: test the alarm', 'add a task there: test the alarm'],
  [AUDIT, 'add a task: test it', 'add a task: test it'],
  [ITEMS[0], 'move it to monday', 'move MER-5 to monday'],
  [ITEMS[0], 'push it back by 2 days', 'push MER-5 back by 2 days'],
  [ITEMS[0], 'eta ar 2 din pichao', 'MER-5 ar 2 din pichao'],
  [ITEMS[0], 'ওটা রবিবারে নিয়ে যাও', 'MER-5 রবিবারে নিয়ে যাও'],
  [ITEMS[0], 'comment on it: show me first', 'comment on MER-5: show me first'],
  [ITEMS[0], 'oitate comment koro: age amake dekhabe', 'comment on MER-5: age amake dekhabe'],
  [ITEMS.join('\n'), 'comment on it: show me first', 'comment on it: show me first'],
  [ITEMS.join('\n'), 'move it to monday', 'move it to monday'],
  [ITEMS[0], 'ok give him 2 more days', 'push MER-5 by 2 days'],
  [ITEMS[0], 'she can have till sunday', 'move MER-5 to sunday'],
  [ITEMS.join('\n'), 'give him 2 more days', 'give him 2 more days'],
  ['', 'and MER-5, mark that as done', 'mark MER-5 as done'],
  ['', 'and the collar comments, mark that as done', 'mark “collar comments” as done'],
  ['', 'the collar is done, mark it as done', 'the collar is done, mark it as done'],
])('after “%s”, “%s” is “%s”', (told = '', text, meant) => {
  const messages = [
    { who: 'skill' as const, use: 'project_standing', text: told },
    { who: 'person' as const, text },
  ]
  const turn = { messages, skills: [] }
  // The order is that of the nesting: a name set in front is moved into the wish first, then “it”
  // becomes a key or project, and last “there” or an update gets its project. After “mark MER-5 as
  // done” no “that” is left for the later steps to replace.
  expect(withProjectOfIt(withKeyOfIt(withNamedInPlace(text), turn), turn)).toBe(meant)
})

// Saying that a request for leave is done doesn't answer it, so the request is named with its day.
// A plain approval, or work that can be finished, gives undefined.
test.each([
  [LIST, 'প্রথমটা শেষ, দাগ দিয়ে দাও', "Sumi Rani Das's leave on Mon 11 Jan"],
  [LIST, 'the first one is done, tick it off', "Sumi Rani Das's leave on Mon 11 Jan"],
  [LIST, 'approve the first one', undefined],
  [ITEMS, 'finish the first one', undefined],
])('of %j, “%s” is a request that still wants an answer: %s', (list, text, request) => {
  const messages = [
    { who: 'skill' as const, use: 'own_work', text: list.join('\n') },
    { who: 'person' as const, text },
  ]
  expect(requestSaidDone(text, { messages, skills: [] })).toBe(request)
})
