/*
 * Builds a short chat in which somebody asks to remind or ask Rafi without saying of what, and
 * checks the text filled in from what was told or asked just before. Each case passes through the
 * helper, which runs the function in Ayesha's name and hands back the filled text, or undefined
 * where nothing fits. One staffed company, opened before the first case, serves them all, since
 * names are looked up among its people.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { type Said, WHOM_TO_ASK } from '../engine'
import { withTextLeftOut } from './text-left-out'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/** What Rafi reads, where nothing was said of that but `wish`. */
function read(asked: string, answer: { skill: string; text: string }, wish: string, skill: string) {
  // The order matters: the wish must be the last thing the person said, and the question is looked
  // for among the messages before it. The skill's answer is tied to its use by the id "one".
  const messages: Said[] = [
    { who: 'person', text: asked },
    { who: 'vexo', text: '', uses: [{ id: 'one', skill: answer.skill, values: {} }] },
    { who: 'skill', use: 'one', text: answer.text },
    { who: 'person', text: wish },
  ]
  // The use names a reader but has no text of its own, as a text already given would be kept
  // unless it were only a reason.
  const { values } = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    const use = { id: '1', skill, values: { who: 'Rafi Islam' } }
    return withTextLeftOut(call.inNameOf(me), { messages, skills: call.modules.skills }, use)
  })
  return values.what
}

const COURSE = { skill: 'courses', text: 'Rafi Islam has not passed [Needle safety](training:2) yet.' }
const LATE = { skill: 'late', text: '[Rafi Islam](people:2) was late today.' }
/**
 * The words "waits for an answer" and the reader's full name in bold are both needed for "your
 * answer"; with another name in bold it would read "an answer".
 */
const LEAVE = {
  skill: 'leave_mine',
  text: '- [12 Feb – 14 Feb](time:1): casual leave, waits for an answer\nThe answer comes from **Rafi Islam**.',
}
// What follows the comma in "remind him please, the audit is coming" is only the reason, so it
// goes behind the topic after a colon.
test.each([
  [LEAVE, 'remind rafi', 'my casual leave on 12 Feb – 14 Feb waits for your answer'],
  [COURSE, 'remind him', '“Needle safety”'],
  [COURSE, 'oke mone koriye dao', '“Needle safety”'],
  [COURSE, 'remind him please, the audit is coming', '“Needle safety”: the audit is coming'],
  [LATE, 'remind him', undefined],
])('after %j, “%s” is of %j', (answer, wish, what) => {
  expect(read('did rafi do it?', answer, wish, 'message_remind')).toBe(what)
})

const NOT_KNOWN = { skill: WHOM_TO_ASK, text: 'Ask **Tanvir Ahmed**, your manager.' }
// A question about the reader is turned to him: "when will rafi bhai fix the spreader" splits into
// "when", "will", the name and the rest, and becomes "When will you fix the spreader?". If his
// name stands again in the rest, nothing is filled in.
test.each([
  ['did the generators come', NOT_KNOWN, 'ask rafi', 'did the generators come?'],
  ['generator er dam koto', NOT_KNOWN, 'rafi ke jiggesh koro', 'generator er dam koto?'],
  // whom to ask, the assistant was to tell
  ['the lift is stuck, who do i call?', NOT_KNOWN, 'ask rafi', 'The lift is stuck'],
  ['fan ta cholena, kake bolbo', NOT_KNOWN, 'rafi ke jiggesh koro', 'Fan ta cholena'],
  ['who do i ask about the lift?', NOT_KNOWN, 'ask rafi', undefined],
  // he saw nothing of what “it” is, and is no “Rafi” to himself
  ['is it ready?', NOT_KNOWN, 'ask rafi', undefined],
  ['is rafi in dhaka?', NOT_KNOWN, 'ask rafi', 'Are you in dhaka?'],
  ['when will rafi bhai fix the spreader', NOT_KNOWN, 'ask him', 'When will you fix the spreader?'],
  ['does rafi like rafi’s machine?', NOT_KNOWN, 'ask him', undefined],
  // what was answered, they want to hear from him as well
  ['when does lipi start?', { skill: 'starts', text: 'On Monday.' }, 'ask rafi', 'when does lipi start?'],
])('“%s” was told by %j, so “%s” asks %j', (asked, answer, wish, what) => {
  expect(read(asked, answer, wish, 'message_send')).toBe(what)
})
