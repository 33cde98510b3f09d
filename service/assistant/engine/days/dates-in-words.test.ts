/*
 * Checks withDatesInFigures from both sides: day words standing where a date can become figures,
 * and ordinals that count a thing or a turn leave the text as typed. Each test loops over a plain
 * list, so the first sentence that fails ends that test.
 */
import { expect, test } from 'vitest'
import { withDatesInFigures } from './dates-in-words'

test('days of a month in words are read as figures', () => {
  const said = [
    ['casual leave on monday the eighteenth', 'casual leave on monday the 18th'],
    ['casual leave monday eighteenth', 'casual leave monday 18th'],
    ['leave on sunday the tenth for my brothers wedding', 'leave on sunday the 10th for my brothers wedding'],
    ['who was late on the twenty ninth', 'who was late on the 29th'],
    ['sharpen the knives by the tenth', 'sharpen the knives by the 10th'],
    ['remind me on the first to pay the guard', 'remind me on the 1st to pay the guard'],
    ['off from the thirtieth to the thirty-first', 'off from the 30th to the 31st'],
    ['off january tenth', 'off january 10th'],
    ['tenth and eleventh of january', '10th and 11th of january'],
    ['on the tenth rubel is off', 'on the 10th rubel is off'],
    ['and the fourteenth?', 'and the 14th?'],
    ['sombar atharo tarikhe chuti', 'sombar 18 tarikhe chuti'],
    ['আঠারো তারিখে ছুটি লাগবে', '18 তারিখে ছুটি লাগবে'],
  ]
  // The function does not normalise what it gets, while its patterns for Bangla words are in NFKC,
  // so the input is brought to that form first and the expected text with it.
  for (const [text = '', figures] of said)
    expect(withDatesInFigures(text.normalize('NFKC'))).toBe(figures?.normalize('NFKC'))
})

test('what is counted is no day', () => {
  // "the second sunday of january" stays because only sixth and later are read in front of a
  // weekday, and "monday second half is off" because half is among the nouns that THEN refuses.
  const said = [
    ...[
      'the first one',
      'the second',
      'who is on second shift',
      'sunday second shift',
      'meet on the third floor',
    ],
    ...[
      'do it first thing tomorrow',
      'late for the second time',
      'on monday first call Nadia',
      'by the first bus',
      'monday second half is off',
    ],
    ...[
      'the second sunday of january',
      'first week of january',
      'january first week',
      'you may first call him',
    ],
  ]
  for (const text of said) expect(withDatesInFigures(text)).toBe(text)
})
