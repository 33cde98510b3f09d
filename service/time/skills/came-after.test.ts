/*
 * Checks which questions, in English and in Bengali of either script, the pattern takes as asking
 * who came after a clock time; an undefined time means that nothing may match.
 */
import { expect, test } from 'vitest'
import { CAME_AFTER, clockIn } from './came-after'

test.each([
  ['who came after 9:30 today', '09:30'],
  ['who came in after half past nine', '09:30'],
  ['aj ke ke 10 tar pore asche', '10:00'],
  ['aj sare 9 tar por ke ke ashlo', '09:30'],
  ['আজ সাড়ে ৯টার পরে কে কে এসেছে', '09:30'],
  ['who came after 2 pm yesterday', '14:00'],
  ['who came late after 5 december', undefined],
  ['2 din por ke ke asbe', undefined],
  ['who came after lunch', undefined],
])('“%s” asks for those who came after %s', (text, time) => {
  // Text and pattern must both be NFKC, which splits letters such as ড় in two.
  const said = CAME_AFTER.exec(text.normalize('NFKC'))?.[0]
  expect(said && clockIn(said)).toBe(time)
})
