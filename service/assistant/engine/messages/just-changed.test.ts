/*
 * Checks that justChanged gives one and the same sentence whether a change still waits on its card
 * or is already done. Each row builds both conversations from one title and its detail lines. Lipi
 * reads all of them, hence “yours” and “Your leave” in her rows and a name in Rafi's.
 */
import { expect, test } from 'vitest'
import { DONE, type Turn, WAITS } from '../engine'
import { justChanged } from './just-changed'

const ITEM = 'PRO-5 Fire doors'
// The last row has a title that fits none of the known kinds, so it gives undefined.
test.each([
  [
    'Make PRO-5 due Wed 10 Feb',
    [ITEM, 'Sun 31 Jan → Wed 10 Feb'],
    '“PRO-5 Fire doors” is now due Wed 10 Feb.',
  ],
  ['Move PRO-5 to Done', [ITEM, 'In progress → Done'], '“PRO-5 Fire doors” is now “Done”.'],
  ['Give PRO-5 to Lipi Akter', [ITEM, 'Rafi → Lipi'], '“PRO-5 Fire doors” is yours now.'],
  ['Give PRO-5 to Rafi Islam', [ITEM, 'Lipi → Rafi'], 'Rafi Islam has “PRO-5 Fire doors” now.'],
  [
    "Approve Rafi Islam's leave",
    ['Tue 16 Feb (1 day)', 'Sick leave'],
    'Rafi’s leave of Tue 16 Feb is approved.',
  ],
  [
    "Decline Lipi Akter's leave",
    ['Tue 16 Feb (1 day)', 'Sick leave'],
    'Your leave of Tue 16 Feb is declined.',
  ],
  ['Approve the salaries of January 2027', ['39'], 'The salaries of January 2027 are approved.'],
  ['Write to Rafi', ['Rafi Islam', 'Come at 8.'], undefined],
])('of “%s”, Lipi reads the same before and after the yes', (title, lines, read) => {
  const details = lines.join('\n')
  // This text doesn't start with DONE, so the title can only come from the card with the same
  // `use`.
  const waits = { who: 'skill', use: 'one', text: `${title}: ${WAITS}` } as const
  const done = { who: 'skill', use: 'one', text: `${DONE}${title}`, details } as const
  const turn: Turn = { messages: [waits], skills: [], cards: [{ id: '1', use: 'one', title, details }] }
  expect(justChanged(turn, 'Lipi')).toBe(read)
  expect(justChanged({ messages: [done], skills: [] }, 'Lipi')).toBe(read)
})
