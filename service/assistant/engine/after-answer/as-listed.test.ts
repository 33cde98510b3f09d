/*
 * Checks that approving Imran Khan right after a list is about what the list has of his, and stays
 * unchanged where it has both kinds or nothing.
 */
import { expect, test } from 'vitest'
import type { Thinking } from '../thinking'
import { asListed } from './as-listed'

const PROMOTION = 'Imran Khan proposes promoting Rakib Hasan: ৳46,400 to ৳52,000 gross.'
const LEAVE = '[Imran Khan](time:3): casual leave, 5 Jan – 6 Jan, reports to Ayesha Rahman'

test.each([
  ['his leave', [LEAVE], { skill: 'leave_approve', values: { who: 'Imran Khan' } }],
  ['what he proposed', [`[${PROMOTION}](people:5)`], { values: { who: 'Imran Khan', which: PROMOTION } }],
  ['either', [LEAVE, `[${PROMOTION}](people:5)`], { values: { who: 'Imran Khan' } }],
  [
    'nothing of his',
    ['[Priya Saha](time:7): sick leave, reports to Imran Khan'],
    { values: { who: 'Imran Khan' } },
  ],
])('where a list has %s, “approve imran” is about that', (_, points, meant) => {
  const use = { id: '2', skill: 'approvals_approve', values: { who: 'Imran Khan' } }
  const messages = [{ who: 'skill', use: '1', text: points.map(point => `- ${point}`).join('\n') }]
  // `meant` replaces `values` as a whole, so each case repeats `who`. For leave, `when` comes back
  // undefined, which `toEqual` ignores.
  expect(asListed({ turn: { messages, skills: [] } } as unknown as Thinking, use)).toEqual({
    ...use,
    ...meant,
  })
})
