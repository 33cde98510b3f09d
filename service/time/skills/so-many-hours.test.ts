/*
 * Checks which sentences count as asking who worked more or less than some hours, and what limit
 * is then read from them.
 */
import { expect, test } from 'vitest'
import { asksWhoWorkedSoLong, hoursMeant, SO_MANY_HOURS } from './so-many-hours'

test.each([
  ['who worked more than 60 hours this week', 'more than 60 hours', [61]],
  ['ei shoptahe 60 ghontar beshi kaj korse keu', 'more than 60 hours', [61]],
  ['এই সপ্তাহে ৬০ ঘণ্টার বেশি কে কাজ করেছে', 'more than 60 hours', [61]],
  ['who worked at least 60 hours', 'at least 60 hours', [60, 61]],
  ['how many people worked less than 60 hours', 'less than 60 hours', [59]],
  ['ke 60 ghontar kom kaj korse', 'less than 60 hours', [59]],
])('“%s” asks for %s', (text, said, kept) => {
  const typed = text.normalize('NFKC')
  expect(asksWhoWorkedSoLong(typed)).toBe(true)
  const meant = hoursMeant(SO_MANY_HOURS.exec(typed)?.[0] ?? '')
  expect(meant.said).toBe(said)
  // Worked time is in minutes, hence 60 * hours. “More than 60” drops 3600 and keeps 3660, while
  // “at least 60” keeps both.
  expect([59, 60, 61].filter(hours => meant.isMeant(60 * hours))).toEqual(kept)
})

test.each(['who did more than 10 hours of overtime', 'did i work more than 40 hours', 'who worked 8 hours'])(
  '“%s” asks for something else',
  text => expect(asksWhoWorkedSoLong(text)).toBe(false),
)
