/*
 * Checks both halves of the skill: which sentences it takes for a question about how something is
 * done, and what different people are then told. The first two tables hand bare text to hears; the
 * later ones run the skill, or a whole exchange, as one person of a staffed company. That company
 * is opened once and closed at the end, so those cases share its state.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany, trySkill } from '../testing'
import { wayToDo } from './way-skill'

/**
 * Filled in beforeAll, which runs after the tables below are read: rows hold people by name, and
 * the test bodies alone touch the company.
 */
let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

test.each([
  ['can I tell everybody that we start at 7 tomorrow?', 'tell everybody something'],
  ['kamne sobaire janamu kal chuti', 'tell everybody something'],
  ['should I write to Rubel about it?', 'tell a colleague something'],
  ['how do I remind them?', 'tell a colleague something'],
  ['আমি কি নিজের ছুটি নিজে অনুমোদন করতে পারি?', 'approve own requests'],
  ['hajira ke bodlate pare?', 'correct attendance'],
  ['how do I remove an employee?', 'take somebody off the staff'],
  ["how do I remove somebody's access?", 'give roles and access'],
  ['পে স্লিপ কীভাবে পাঠাব?', 'hand out pay slips'],
  ['হাসিনাকে ওর ডিসেম্বরের পে স্লিপটা পাঠিয়ে দিন', 'hand out pay slips'],
  ['send hasina her november payslip', 'hand out pay slips'],
  ['beton certificate ke dite pare', 'issue a salary certificate'],
  ['who can write a warning letter', 'write a letter about somebody'],
  ['how do i see who looked at my NID and bank details', 'list openings of locked details'],
  ['amar nid ke ke dekhse', 'list openings of locked details'],
])('“%s” wants to know, and nothing to be done', (text, act) => {
  // A loose match: a question of who, or of whether one should, also brings asks, which isn’t
  // compared here.
  expect(wayToDo.hears?.(text)).toMatchObject({ act })
})

// Near misses that share words with the ways: “send everybody their pay slip” names a slip, but
// SLIP_TO_ONE turns down “every…”.
test.each([
  'tell everybody that we start at 7',
  'can you tell everybody that we start at 7?',
  'ask Rubel if I can change the shift',
  'can I have tomorrow off?',
  'how do I give notice that I resign?',
  'how do I get my pay slip?',
  'amake pay slip ta pathiye den',
  'send everybody their pay slip',
  'how do I add somebody to the group?',
  'how do I upload my national ID card?',
  'who changed my attendance yesterday?',
  'who can see my bank details',
  'machine er guard venge gese, karo hat katte pare. kothay janabo',
  'মেশিনে হাত কাটতে পারে, কাকে জানাব',
])('“%s” is something else', text => {
  expect(wayToDo.hears?.(text)).toBeUndefined()
})

// The act is given outright, so hearing plays no part: the same act has to come out differently by
// role and by rights.
test.each([
  ['rafi', 'tell everybody something', 'Notices are posted by whoever leads others'],
  ['tanvir', 'tell everybody something', 'to those who report to you: it goes out once an owner approves it'],
  ['ayesha', 'tell everybody something', 'post a notice to everybody. Tell me'],
  ['rafi', 'approve own requests', 'No, nobody but an owner approves'],
  ['ayesha', 'approve own requests', 'Yes: nobody else has to'],
  ['rafi', 'approve an entry of the books', 'are approved by [Ayesha Rahman]'],
  ['tanvir', 'take somebody off the staff', '[Farhana Akter]'],
])('%s hears their own way to %s', async (who, act, text) => {
  expect((await trySkill(company, who, 'way_to_do', { act }))?.text).toContain(text)
})

// No question is asked here; the sentence gets through because the entry for holidays is marked
// isByHand.
test.each([
  ['farhana', 'ekta holiday add korte chai', 'You enter and change holidays in'],
  ['rafi', 'ekta holiday add korte chai', 'Holidays are entered by'],
])('%s, who wants what is done on a page, hears who may do it: “%s”', async (who, text, told) => {
  expect((await runVexo(company, who, text)).reply.text).toContain(told)
})

test.each([
  ['tanvir', 'can I tell everybody that we start at 7?'],
  ['tanvir', 'should I tell Rafi that his leave is approved?'],
  ['tanvir', 'how do I approve it?'],
])('%s gets an answer to “%s”, and no card', async (who, text) => {
  const run = await runVexo(company, who, text)
  expect(answeredBy(company, run)).toEqual(['way_to_do'])
  // A confirm event would mean that the question was taken for an order.
  expect(run.events.some(({ t }) => t === 'confirm')).toBe(false)
})
