/*
 * Gives said sentences to `withRepeatApart` and compares the text that is left and how often it
 * repeats. A first day, such as “4 january”, has to stay in that text.
 */
import { expect, test } from 'vitest'
import { withRepeatApart } from './repeat-said'

test.each([
  ['check the generator every Thursday', 'check the generator Thursday', 'weekly'],
  ['pay the rent on the 5th of every month', 'pay the rent on the 5th', 'monthly'],
  ['proti robibar report pathate mone koriye dio', 'robibar report pathate mone koriye dio', 'weekly'],
  ['প্রতি মাসের ৫ তারিখে ভাড়া', '৫ তারিখে ভাড়া', 'monthly'],
  ['protidin machine check', 'machine check', 'daily'],
  ['clean the tables every day', 'clean the tables', 'daily'],
  ['check the thread stock every monday, first time 4 january', 'check the thread stock 4 january', 'weekly'],
  [
    'check the needle box every morning, starts on saturday',
    'check the needle box in the morning saturday',
    'daily',
  ],
  ['remind me every night to lock the store', 'remind me to lock the store at night', 'daily'],
  // nothing here comes again
  ['weekly stock report', 'weekly stock report', undefined],
  ["put every month's sales in one sheet", "put every month's sales in one sheet", undefined],
  ['check every machine', 'check every machine', undefined],
])('“%s” repeats %s %s', (said, text, repeat) => {
  // Where `repeat` is undefined the spread adds no key, so the text alone is expected, unchanged:
  // “check every machine” has “every” in it and still repeats nothing.
  expect(withRepeatApart(said)).toEqual({ text, ...(repeat && { repeat }) })
})
