/*
 * Checks how a bare “who has read it?” is rewritten after Vexo's last message: one notice told
 * gives a question with its title, several give the question for all unread ones. A question that
 * names its own subject, or follows something other than a notice, must come back word for word.
 */
import { expect, test } from 'vitest'
import { withNoticeTold } from './notice-told'

const DONE = 'Done: Approve: Rafi Islam wants to post a notice to his team (6 people): Lunch is at 2.'
/**
 * The link must open its line to count, so one title comes out: “Lunch is at 2”.
 */
const LISTED = 'Sent, the latest first:\n- [Lunch is at 2](notices:2): Thu 31 Dec, read by 0 of 6'
const OF_LUNCH = 'Who has read the notice “Lunch is at 2”?'

test.each([
  [DONE, 'who has read it?', OF_LUNCH],
  [DONE, 'koyjon porse?', OF_LUNCH],
  [LISTED, 'কে কে পড়েছে?', OF_LUNCH],
  [
    `${LISTED}\n- [Fire drill](notices:3): read by 1`,
    'who has seen it?',
    'Which notices haven’t been read yet?',
  ],
  // what says itself of what it is, or comes after something else
  [DONE, 'who has read the leave policy?', 'who has read the leave policy?'],
  [
    'No notice waits for you. Earlier ones are in [Notices](notices:1).',
    'who has read it?',
    'who has read it?',
  ],
  ['[Leave policy](documents:2): unread by 4', 'who has read it?', 'who has read it?'],
])('after “%s”, “%s” asks “%s”', (text, asked, read) => {
  const said = { who: 'person' as const, text: asked }
  const turn = { messages: [{ who: 'skill' as const, use: '1', text }, said], skills: [] }
  expect(withNoticeTold(turn, said).text).toBe(read)
})
