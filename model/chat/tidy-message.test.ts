/*
 * Checks that tidyMessage mends spelling, capitals and stops while leaving links, code and meaning
 * alone, and that doubtfulDay notices a weekday which doesn't fit its date.
 */
import { expect, test } from 'vitest'
import { doubtfulDay, tidyMessage } from './tidy-message'

/**
 * Joy and Happy are also in ALSO_WORDS, so they lose their capitals inside a sentence; Nila keeps
 * hers.
 */
const NAMES = ['Nila', 'Joy', 'Happy']

test.each([
  ['i cant come tmrw , pls tell nila', "I can't come tomorrow, please tell Nila."],
  ['can u send the challan asap', 'Can you send the challan ASAP?'],
  ['send the the list to to nila befor noon', 'Send the list to Nila before noon.'],
  ['ok', 'Ok'],
  [
    'hello!!!  how are u??\n\n\n\nsee https://padma.example/i/u?x=i ,ok',
    'Hello! How are you?\n\nSee https://padma.example/i/u?x=i, ok',
  ],
  ['pay 1,500.50 to md. rahim e.g. today', 'Pay 1,500.50 to md. rahim e.g. today.'],
  ['it is 3.5 tk. per piece', 'It is 3.5 tk. per piece.'],
  ['- first thing\n- i did it', '- First thing\n- I did it'],
  ['@nila run `npm i` and write to i@u.test', '@nila run `npm i` and write to i@u.test.'],
  ['আমি কাল আসতে পারব না', 'আমি কাল আসতে পারব না।'],
  ['আপনি কি কাল আসবেন', 'আপনি কি কাল আসবেন?'],
  ['happy birthday to joy and nila', 'Happy birthday to joy and Nila.'],
  ['ur late, call ur manager', 'Ur late, call your manager.'],
  ['the samples r ready for size r', 'The samples are ready for size r.'],
  ['sample ta aj i pathaben', 'Sample ta aj i pathaben.'],
  ["sorry i'm late", "Sorry I'm late"],
  ['did rubel come today', 'Did rubel come today?'],
  ['did not come today again', 'Did not come today again'],
  ['do not open gate 2', 'Do not open gate 2'],
  ['have the boxes ready at 4', 'Have the boxes ready at 4'],
  ['when the truck comes call me', 'When the truck comes call me'],
  ['কোন সমস্যা নেই আমাদের', 'কোন সমস্যা নেই আমাদের'],
  ['u r late, r u at the u-turn or in r&d', 'You are late, are you at the u-turn or in r&d.'],
  ["We'll ship 40 cartons on Sunday.", "We'll ship 40 cartons on Sunday."],
  ['', ''],
])('%j is tidied without changing what it says', (typed, tidy) => {
  expect(tidyMessage(typed, NAMES)).toBe(tidy)
  // Tidying finished text must change nothing, or repeated passes would pile up stops.
  expect(tidyMessage(tidy, NAMES)).toBe(tidy)
})

test.each(['a', ',.!?', '`a', 'a@', '\n'])('%j pasted thousands of times holds up no key press', piece => {
  const began = performance.now()
  // About 100,000 characters whatever the piece, so “`a” comes 50,000 times. A pattern that
  // rescans the rest from each position would need billions of steps.
  tidyMessage(piece.repeat(100_000 / piece.length))
  expect(performance.now() - began).toBeLessThan(1000)
})

test('a weekday that is not that of its date is a question', () => {
  const doubt = (text: string) => doubtfulDay(text, '2026-12-24')
  // 26 December 2026 is a Saturday. Friday lies one day before: ((5 - 6 + 10) % 7) - 3 is -1,
  // which gives the 25th as the second choice.
  expect(doubt('Let us meet on Friday 26 Dec at 3')).toEqual({
    said: 'Friday 26 Dec',
    meant: ['Saturday 26 Dec', 'Friday 25 Dec'],
  })
  // January of the next year is 11 days away, so nearest() takes 2027 and not 2026.
  expect(doubt('Sunday, January 4th')?.meant).toEqual(['Monday 4 Jan', 'Sunday 3 Jan'])
  expect(doubt('Saturday 26 December, then Sunday the 27th')).toBeUndefined()
  // No year has a 31 November, so nearest() finds no day and the match is skipped.
  expect(doubt('Monday 31 Nov')).toBeUndefined()
  // A written year overrides the nearest one: in 2025 the 26th was a Friday, so only the
  // “Saturday” below is in doubt.
  expect(doubt('The invoice of Friday, 26 December 2025')).toBeUndefined()
  expect(doubt('The invoice of Saturday 26 December, 2025')?.meant).toEqual([
    'Friday 26 Dec',
    'Saturday 27 Dec',
  ])
})
