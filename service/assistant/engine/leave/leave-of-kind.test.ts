/*
 * Checks how an answer to the casual leave question turns into a full request once the leave left
 * was just looked up. Names of days and the reason must come through as typed, while idle words
 * and a refusal stay untouched.
 */
import { expect, test } from 'vitest'
import { withLeaveOfKind } from './leave-of-kind'

const clock = { today: '2027-02-04', weekStart: (day: string) => day, isOpen: () => true }
const told = { id: 'u1', skill: 'leave_left', values: { kind: 'casual' } }

test.each([
  ['রবি সোম দুইদিন নিব, বোনের বিয়া', 'I need casual leave রবি সোম because বোনের বিয়া'],
  ['robi som nibo', 'I need casual leave robi som'],
  ['take sunday, my sister gets married', 'I need casual leave sunday because my sister gets married'],
  ['take it easy', 'take it easy'],
  ['robibar nibo na', 'robibar nibo na'],
])('after how much casual leave is left, “%s” asks for it', (text, wish) => {
  // Bangla letters such as “য়” can be typed as one character or two; NFKC brings the text and the
  // wish to one form, else equal words would compare as different.
  const read = text.normalize('NFKC')
  expect(withLeaveOfKind(read, clock, told)).toBe(wish.normalize('NFKC'))
  // With no skill used before, the same words must come back unchanged.
  expect(withLeaveOfKind(read, clock, undefined)).toBe(read)
})
