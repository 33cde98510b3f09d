/*
 * Checks which decision, if any, `secondThought` hears in a short reply, be it in English, Bangla
 * script or Bangla in Latin letters. Each row pairs one expected result with the texts that must
 * lead to it.
 */
import { expect, test } from 'vitest'
import { secondThought } from './second-thoughts'

test.each([
  ['approves', ['ok approve', 'no i mean approve', 'never mind, approve him', 'approve koro', 'না, মঞ্জুর করো']],
  ['lets', ["it's fine let him go", 'accha dao', 'chuti dao', 'যেতে দাও']],
  [
    'drops',
    [
      'nvm',
      'ignore that',
      'changed my mind',
      'let it be',
      'ok leave it then',
      'baad den',
      'thak lagbe na',
      'বাদ দেন',
    ],
  ],
  ['mistaken', ['wrong person sorry', 'my mistake', 'vul', 'bhul hoise', 'ভুল হইছে']],
  ['unclear', ["don't approve", 'approve koro na', 'his mistake', 'wrong day', 'he changed his mind']],
  [
    undefined,
    [
      'wrong dates on the form',
      'is my leave approved',
      'my leave approved?',
      'too many are off, approve next month',
      'somebody else is off',
      'he changed the day',
      'not allowed this month',
      'bhul tarikh dise',
      'ফর্মে ভুল তারিখ',
    ],
  ],
])('%s: %j', (thought, texts) => {
  // Each text stands beside its result, so that a failure shows which one of the row was read
  // otherwise, and as what.
  expect(texts.map(text => [text, secondThought(text)])).toEqual(texts.map(text => [text, thought]))
})
