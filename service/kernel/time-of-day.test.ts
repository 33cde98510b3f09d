/*
 * Checks that times said in English or Bangla, in either script, come out as 24-hour text, and
 * that `timeSaid` gives nothing where no single hour is told.
 */
import { expect, test } from 'vitest'
import { TIME_OF_DAY, timeOfDay, timeSaid } from './time-of-day'

test.each([
  ['left at 5:30 pm', '17:30'],
  ['6 tay ber hoisi', '18:00'],
  ['sare 5 tay ber hoisi', '17:30'],
  ['সাড়ে ৫টায় গেছি', '17:30'],
  ['left at quarter to 6', '17:45'],
  ['পৌনে ৬টায়', '17:45'],
  ['soya 5 tay', '17:15'],
  ['৫টা ১৫ তে গেছি', '17:15'],
  ['5 ta 15 minit e ber hoichi', '17:15'],
  ['5 tay 15 tarikh', '17:00'],
])('“%s” is %s in the evening', (text, time) => {
  // The patterns are built in NFKC, so the text needs the same form to match.
  const said = TIME_OF_DAY.exec(text.normalize('NFKC'))?.[0] ?? ''
  expect(timeOfDay('at', said, '17:30')).toBe(time)
})

test.each([
  ['after lunch', undefined],
  ['in the afternoon', undefined],
  ['25:70', undefined],
  ['half past 3', '15:30'],
])('nobody is asked what hour “%s” is', (text, time) => {
  expect(timeSaid(text, '13:00')).toBe(time)
})
