/*
 * Checks how an answer is fitted to “of them”: kept, narrowed to the people listed just before, or
 * replaced by a sentence saying it can't be told of them alone. The helper builds a talk of one
 * list and one question, and passes the new answer in.
 */
import { expect, test } from 'vitest'
import type { Said } from '../engine'
import { withThoseBefore } from './among-those'

const listed = '2 people applied:\n- [Ruma Akter](hiring:1): new\n- [Mou Dutta](hiring:2): new'
const after = (text: string, answer: string, list = listed) => {
  const messages: Said[] = [
    { who: 'skill', use: 'one', text: list },
    { who: 'person', text },
  ]
  // The last argument reads a name from a line without a link; the linked lines of the usual list
  // don't match it.
  return withThoseBefore(messages, answer, line => /^- (Imran Khan):/.exec(line)?.[1])
}

// Ruma is on the list before and Asma isn't, so the rows cover one listed, one of each, one not
// listed, a bare total and nobody.
test.each([
  ['- [Ruma Akter](hiring:3): Sunday', /^- \[Ruma/],
  [
    '- [Ruma Akter](hiring:3) and [Asma Khatun](hiring:4)',
    /^Of those that I listed before, Ruma Akter is on/,
  ],
  ['- [Asma Khatun](hiring:4): Sunday', /^None of those that I listed before/],
  ['**40 people** in the company', /^I can only tell this of all/],
  ['Nobody has an interview.', /^Nobody/],
])('asked who “of them”, “%s” says which of them it tells of', (answer, told) => {
  expect(after('তাদের মধ্যে ইন্টারভিউ কার কার বাকি?', answer)).toMatch(told)
  expect(after('tader moddhe kar interview baki', answer)).toMatch(told)
  // Without “of them” the same answer must come back unchanged.
  expect(after('who has an interview?', answer)).toBe(answer)
})

test('of a list that went on, nobody is said to be missing', () => {
  // Asma could be one of the 5 not shown, so “none of those” can't be said here as it is above.
  const more = `${listed}\n- and 5 more in Candidates`
  expect(after('among them, who has an interview?', '- [Asma Khatun](hiring:4): Sunday', more)).toMatch(
    /^I can only tell this of all/,
  )
})

test('those of a list without links, such as of pay, aren’t taken for everybody either', () => {
  const pay = '1 person earns more:\n- Imran Khan: ৳1,43,500'
  expect(after('how many of them are women', '**40 people** in the company', pay)).toMatch(
    /^I can only tell this of all/,
  )
})
